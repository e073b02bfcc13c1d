// The first press of a pass anchors a line on the screen. When the player keeps pressing above or below it, he is out
// of step with the music by that much: notes that are not yet in sight move by his drift, and the line follows him.
#include "engine/draw/DrawTweens.h"
#include "notemode/board/Surroundings.h"
#include "notemode/notes/NoteMultiSyncOp3.h"

namespace notemode {

using NoteBoard = InGameUIControllerSyncOp3;

namespace {

// A note that has been moved takes no lane of the one before it.
void KeepOffLaneOf(NoteBase& note, const NoteBase& prev) {
    const auto& partner = note.dual_note_referen;
    // The two halves of a pair belong side by side and are not moved apart.
    if (prev.dual_note_referen.Get() == &note) return;
    // When the earlier note is one of a pair, that note is asked about the lane; otherwise the
    // later note is asked, which may be paired itself.
    const bool collides = prev.dual_note_referen ? prev.TakesLane(note.indexColumn) : note.TakesLane(prev.indexColumn);
    if (!collides) return;
    // Lanes are mirrored, 0 with 3 and 1 with 2. A pair on 0 and 2 becomes 3 and 1, so its halves
    // never fall together. ShiftDown turns the lane into a position.
    note.indexColumn = 3 - note.indexColumn;
    if (partner) partner->indexColumn = 3 - partner->indexColumn;
}

}  // namespace

// Remote lists of another length give way to the built-in ones; no distances at all switch the shifts off.
void NoteBoard::ReadSyncLevels(int option) {
    using Model = config::GameConfigModel;
    using List = std::vector<int> Model::*;
    static constexpr List sets[][3] = {
        {&Model::listDistanSyncConfig, &Model::listlimitTouchFalseUp, &Model::listlimitTouchFalseDown},
        {&Model::listDistanSyncConfig1, &Model::listlimitTouchFalseUp1, &Model::listlimitTouchFalseDown1},
        {&Model::listDistanSyncConfig2, &Model::listlimitTouchFalseUp2, &Model::listlimitTouchFalseDown2}};
    const auto& set = sets[option == 1 || option == 2 ? option : 0];
    const Model builtIn;
    // One list of the wrong length replaces all three, because distances and limits are matched by
    // index.
    const bool isSound = std::ranges::all_of(set, [](List list) { return (Config().*list).size() == Levels; });
    const Model& from = isSound ? Config() : builtIn;
    // Taken from the configured list, not from the one chosen above: if it is empty, the built-in
    // lists are copied, yet GetIndexSync returns -1 for every drift.
    hasSyncLevels = !(Config().*set[0]).empty();
    std::ranges::copy(from.*set[0], listDistanSyncConfig.begin());
    std::ranges::copy(from.*set[1], listlimitTouchFalseUp.begin());
    std::ranges::copy(from.*set[2], listlimitTouchFalseDown.begin());
}

void NoteBoard::Anchor(Vector3 touchPos) const {
    pointStart->SetPosition(touchPos.XY());
    if (smoothOption != 2) return;
    pointStartLine->Object()->SetActive(true);
    // An earlier fade would otherwise go on working against the new one.
    KillTweens(pointStartLine);
    FadeTo(pointStartLine, 0.4f, 0.3f).From(0);
}

void NoteBoard::IncreasePressSuccessSync(const NoteData& ndata, Vector3 touchPos) {
    tileOderSync = ndata.noteOrder;
    if (ndata.noteOrder == 0 || cacheForContinue) {
        distanTouchFalse = 0;
        return Anchor(touchPos);
    }
    // Positive when the press lies above the anchored line, negative when below.
    const float drift = OnBoard(touchPos).y - OnBoard(pointStart->Position()).y;
    const int level = GetIndexSync(std::abs(drift));
    // Comes before the shift and also for level -1, so that calm presses lower the count and
    // ProgressSync1 reads the limit already adjusted.
    ProgressSyncLoanxangau(level);
    if (level >= 0) return ProgressSync1(drift, level, touchPos);
    // A press close enough to the line breaks the series on both sides.
    ResetListUp();
    ResetListDown();
}

int NoteBoard::GetIndexSync(float disfalse) const {
    int level = -1;
    // The last distance reached wins, so the list has to rise. If it begins 100, 200, 300, a drift
    // of 250 gives level 1 and one of 99 gives -1.
    for (size_t i = 0; hasSyncLevels && i < Levels; ++i)
        if (float(listDistanSyncConfig[i]) <= disfalse) level = static_cast<int>(i);
    return level;
}

// One who presses wildly is followed less readily.
void NoteBoard::ProgressSyncLoanxangau(int indexFalse) {
    int& count = cacheSyncFalseMaxCount;
    // Only the highest level raises the count. Any other press first caps it at 3, so a count of 7
    // falls to 2, then 1, then 0.
    count = indexFalse == int(Levels) - 1 ? count + 1 : std::max(std::min(count, 3) - 1, 0);
    // A configured limit above 1 is left alone. A count of 1 keeps the limit as it was; 2 or more
    // makes it 1, and 0 makes it 0, which shifts at once.
    if (listlimitTouchFalseUp.back() > 1 || count == 1) return;
    listlimitTouchFalseUp.back() = listlimitTouchFalseDown.back() = count >= 2;
}

void NoteBoard::ProgressSync1(float _delta, int indexFalse, Vector3 touchPos) {
    const bool isUp = _delta > 0;
    const auto level = static_cast<size_t>(indexFalse);
    auto& counted = isUp ? listUp : listDown;
    isUp ? ResetListDown() : ResetListUp();
    // With a limit of 2, the first two presses are only counted and the third shifts the notes.
    if (counted[level] < (isUp ? listlimitTouchFalseUp : listlimitTouchFalseDown)[level]) {
        // A large drift counts for the smaller levels too, so a milder press on the same side
        // continues the series.
        for (size_t lower = 0; lower <= level; ++lower) ++counted[lower];
        return;
    }
    counted = {};
    // The next drift is measured from this press, or the same error would be corrected twice.
    Anchor(touchPos);
    distanTouchFalse += _delta;
    // ShiftUp and ShiftDown use the notes without a null check.
    std::erase(listNoteActive, nullptr);
    isUp ? ShiftUp(_delta) : ShiftDown(_delta);
}

void NoteBoard::ShiftUp(float drift) const {
    const float top = GetTopPositionY();
    for (const auto& note : listNoteActive) {
        if (note->Y() < top)
            note->isNotSyncNote = true;
        else if (note->isClickable)
            note->Object()->SetLocalPosition(Vector3{note->Object()->LocalPosition().x, note->Y() + drift, 0});
    }
}

// A hold that reaches beyond the screen gives up some of its length.
float NoteBoard::LimitAbove(const Note& lastStaying, float drift) const {
    constexpr float shortestHold = 750;
    const float top = GetTopPositionY();
    if (!lastStaying) return top;
    const float beyond = lastStaying->Y() + float(lastStaying->height) - top;
    if (const auto hold = lastStaying.As<NoteMultiSyncOp3>(); hold && beyond > 10) {
        // The cut takes no more than sticks out and no more than the drift. A hold of 1200
        // reaching 300 beyond, with a drift of -200, becomes 1000; one of 900 stops at 750.
        const float cut = std::max(float(hold->height) - std::min(beyond, std::abs(drift)), shortestHold);
        hold->ForceCut(cut);
        if (const auto partner = hold->dual_note_referen.As<NoteMultiSyncOp3>()) partner->ForceCut(cut);
    }
    // Read anew, since the cut may have changed the height.
    return lastStaying->Y() + float(lastStaying->height);
}

void NoteBoard::ShiftDown(float drift) {
    const float top = GetTopPositionY();
    std::vector<Note> coming;
    // Copied before the erase with the same condition, so each note lands in exactly one list and
    // keeps its order.
    std::ranges::copy_if(listNoteActive, std::back_inserter(coming),
                         [&](const Note& note) { return note->Y() >= top; });
    std::erase_if(listNoteActive, [&](const Note& note) { return note->Y() >= top; });
    for (const auto& note : listNoteActive) note->isNotSyncNote = true;
    Note prev = GetLastNoteActive();
    cacheLastPosLimit = LimitAbove(prev, drift);

    // Replacements are made only after the loop, when the kept notes are back in the list.
    int dropped = 0;
    for (const auto& note : coming) {
        // An overlap of 50 is allowed: with the limit at 2000, a note that would come to 1940
        // crowds and one at 1960 does not.
        const bool crowds = note->Y() + drift < cacheLastPosLimit - 50;
        if (!note->isClickable) {
            PushToPool(note);
        } else if (crowds && note->data->noteEvent > 5) {  // the chart must end
            note->isNotSyncNote = true;
            listNoteActive.push_back(note);
        } else if (crowds) {
            PushToPool(note);
            ++dropped;
        } else {
            if (prev) KeepOffLaneOf(*note, *prev);
            note->Object()->SetLocalPosition(Vector3{float(note->indexColumn) * tileWidth(), note->Y() + drift, 0});
            listNoteActive.push_back(note);
            prev = note;
        }
    }
    while (dropped-- > 0) gameplay->GenerateNextTile2();
}

}  // namespace notemode
