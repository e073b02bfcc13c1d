// The notes that the player has collected, and where that puts him on the ladder of milestones. Each milestone asks
// for its own notes, after those before it; once all are done, the last one repeats for ever.
//
// Saved are the notes that were collected and those that have paid for milestones. What is reached and not given yet
// thus outlives the game, and remote config may change the ladder.
#pragma once
#include "config/flags/EventFlags.h"
#include "engine/task/Task.h"
#include "events/Room.h"

namespace events {

struct NoteCollectionData {
    int FinalLoopCount = 0;  // how often the last milestone has been given again
    int NoteCount = 0;
    int RewardCount = 0;            // only kept
    std::optional<int> SpentCount;  // of the notes; older files lack it, and all that their notes cover has been given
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

    int64_t CompleteWith(int64_t notes);

    std::vector<MileStoneData> _mileStoneData;  // from the least notes to the most
};

}  // namespace events
