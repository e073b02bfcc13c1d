// The notes that the player has collected, and where that puts him on the ladder of milestones. Each milestone asks
// for its own notes, after those before it; once all are done, the last one repeats for ever.
//
// Only the totals are saved: at a start, every milestone that they cover counts as done.
#pragma once
#include "config/flags/EventFlags.h"
#include "engine/task/Task.h"
#include "events/Room.h"

namespace events {

struct NoteCollectionData {
    int FinalLoopCount = 0;  // how often the last milestone has been given again
    int NoteCount = 0;
    int RewardCount = 0;  // only kept
    static void Describe(TypeBuilder<NoteCollectionData>& t);
};

struct MileStoneData {
    bool IsCompleted = false;
    config::NoteCollectionMileStone MileStone;
};

class NoteCollectionModel {
public:
    static constexpr const char* SERVICE_DATA = "NoteCollectionServiceData";

    NoteCollectionData Data;
    int CachePreviousProgressCount = 0;  // what the counters showed last

    void Load(std::vector<config::NoteCollectionMileStone> ladder);  // which must not be empty
    void Save() const;
    Task<> SaveAsync() const;  // is done at once: a file this small needs no worker

    const MileStoneData& GetCurrentMileStone() const;
    int GetCurrentProgressCount() const;  // towards it; more than it asks for until it is taken
    bool IsAllMileStoneCompleted() const;
    int GetTotalMilestoneCompleted() const;
    // Those that the progress has reached are done from now on; of the repeated one at most five at a time.
    std::vector<MileStoneData> TakeReached(bool onlyOne);

private:
    static constexpr int _lastLoopBuffer = 5;

    std::vector<MileStoneData> _mileStoneData;  // from the least notes to the most
};

}  // namespace events
