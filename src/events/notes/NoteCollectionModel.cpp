/*
 * Works out milestones from two saved numbers, the notes collected and the notes spent; progress
 * is their difference. Load rebuilds the completed flags from the spent notes, and TakeReached
 * moves notes from progress to spent. TakeReached doesn't write the file, so its caller has to
 * save afterwards.
 */
#include "events/notes/NoteCollectionModel.h"

#include "player/SavedRecord.h"

namespace events {

void NoteCollectionData::Describe(TypeBuilder<NoteCollectionData>& t) {
    using D = NoteCollectionData;
    t.Fields<&D::FinalLoopCount, &D::NoteCount, &D::RewardCount, &D::SpentCount>();
}

void NoteCollectionModel::Load(std::vector<config::NoteCollectionMileStone> ladder) {
    Data = player::LoadSaved<NoteCollectionData>(SERVICE_DATA);
    std::ranges::stable_sort(ladder, {}, &config::NoteCollectionMileStone::NoteCount);
    _mileStoneData.clear();
    for (const auto& milestone : ladder) _mileStoneData.push_back({false, milestone});
    auto left = CompleteWith(Data.SpentCount.value_or(Data.NoteCount));
    if (!Data.SpentCount) {
        // An older file has its repeats deducted as well: with a ladder of 100 and 200, 750 notes
        // and 2 repeats, 450 are left after the ladder and 50 after the repeats, so 700 count as
        // spent. The min keeps the rest from going below zero.
        if (IsAllMileStoneCompleted()) left -= std::min(left, int64_t{Data.FinalLoopCount} * ladder.back().NoteCount);
        Data.SpentCount = static_cast<int>(Data.NoteCount - left);
    }
    CachePreviousProgressCount = GetCurrentProgressCount();
}

// Those that so many notes have paid for; answers how many notes are left.
int64_t NoteCollectionModel::CompleteWith(int64_t notes) {
    // No early stop is needed: the ladder is sorted, so once the notes fall short of one milestone
    // they fall short of those after it.
    for (auto& one : _mileStoneData) {
        one.IsCompleted = notes >= one.MileStone.NoteCount;
        if (one.IsCompleted) notes -= one.MileStone.NoteCount;
    }
    return notes;
}

void NoteCollectionModel::Save() const { player::WriteSaved(Data, SERVICE_DATA); }

Task<> NoteCollectionModel::SaveAsync() const {
    Save();
    return ReadyTask();
}

const MileStoneData& NoteCollectionModel::GetCurrentMileStone() const {
    const auto open = std::ranges::find(_mileStoneData, false, &MileStoneData::IsCompleted);
    return open != _mileStoneData.end() ? *open : _mileStoneData.back();
}

int NoteCollectionModel::GetCurrentProgressCount() const {
    // The subtraction is done in double, where two ints can't overflow.
    return ToInt(double(Data.NoteCount) - Data.SpentCount.value_or(0));
}

bool NoteCollectionModel::IsAllMileStoneCompleted() const {
    return std::ranges::all_of(_mileStoneData, &MileStoneData::IsCompleted);
}

int NoteCollectionModel::GetTotalMilestoneCompleted() const {
    return static_cast<int>(std::ranges::count(_mileStoneData, true, &MileStoneData::IsCompleted)) +
           Data.FinalLoopCount;
}

std::vector<MileStoneData> NoteCollectionModel::TakeReached(bool onlyOne) {
    std::vector<MileStoneData> reached;
    const auto take = [&](const MileStoneData& one) {
        if (GetCurrentProgressCount() < one.MileStone.NoteCount || (onlyOne && !reached.empty())) return false;
        Data.SpentCount = Data.SpentCount.value_or(0) + one.MileStone.NoteCount;
        reached.push_back(one);
        return true;
    };
    for (auto& one : _mileStoneData) {
        if (one.IsCompleted) continue;
        if (!take(one)) return reached;
        one.IsCompleted = true;
    }
    // The bound also ends the loop for a milestone of 0 notes, which any progress from 0 up would
    // reach for ever.
    for (int loop = 0; loop < _lastLoopBuffer && take(_mileStoneData.back()); ++loop) ++Data.FinalLoopCount;
    return reached;
}

}  // namespace events
