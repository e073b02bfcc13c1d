#include "events/notes/NoteCollectionModel.h"

#include "player/SavedRecord.h"

namespace events {

void NoteCollectionData::Describe(TypeBuilder<NoteCollectionData>& t) {
    t.Fields<&NoteCollectionData::FinalLoopCount, &NoteCollectionData::NoteCount, &NoteCollectionData::RewardCount>();
}

void NoteCollectionModel::Load(std::vector<config::NoteCollectionMileStone> ladder) {
    Data = player::LoadSaved<NoteCollectionData>(SERVICE_DATA);
    std::ranges::stable_sort(ladder, {}, &config::NoteCollectionMileStone::NoteCount);
    _mileStoneData.clear();
    int64_t left = Data.NoteCount;
    for (const auto& milestone : ladder) {
        _mileStoneData.push_back({left >= milestone.NoteCount, milestone});
        if (_mileStoneData.back().IsCompleted) left -= milestone.NoteCount;
    }
    CachePreviousProgressCount = GetCurrentProgressCount();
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
    double progress = Data.NoteCount;
    for (const auto& one : _mileStoneData)
        if (one.IsCompleted) progress -= one.MileStone.NoteCount;
    if (IsAllMileStoneCompleted()) progress -= double(Data.FinalLoopCount) * _mileStoneData.back().MileStone.NoteCount;
    return ToInt(progress);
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
    const auto isDue = [&](const MileStoneData& one) {
        return GetCurrentProgressCount() >= one.MileStone.NoteCount && !(onlyOne && !reached.empty());
    };
    for (auto& one : _mileStoneData) {
        if (one.IsCompleted) continue;
        if (!isDue(one)) return reached;
        one.IsCompleted = true;
        reached.push_back(one);
    }
    for (int loop = 0; loop < _lastLoopBuffer && isDue(_mileStoneData.back()); ++loop) {
        ++Data.FinalLoopCount;
        reached.push_back(_mileStoneData.back());
    }
    return reached;
}

}  // namespace events
