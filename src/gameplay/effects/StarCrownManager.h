// Decides when a run earns its stars (1 to 3) and, in later passes, its crowns (4 to 6). Bars, effects, themes and the
// scene controller follow onStarChange.
// A face: no star is ever earned.
#pragma once
#include "engine/base/Event.h"
#include "gameplay/Room.h"
#include "gameplay/core/SceneSingleton.h"

namespace songs {
class ConfigSongDataItem;
}

namespace gameplay {

class TileBase;

class StarCrownManager : public SceneSingleton<StarCrownManager> {
public:
    static constexpr int MIN_NOTE_CHANGE_STAR = 5;

    // The new value, and whether the player's own play has brought it.
    [[clang::no_destroy]] static inline Event<int, bool> onStarChange;
    [[clang::no_destroy]] static inline Event<> onTileRemoved;  // a tile that counts was hit
    [[clang::no_destroy]] static inline Event<> onTileRemovedForSync;

    // The tiles at which stars and crowns are reached, the first entry being 0. Bars take the gaps as their segments.
    std::array<int, 7> pointToNextStar{};
    int currentStar = 0;
    int totalNote = 0;
    bool isAuto = false;

    // Marks in the notes where stars are earned. `duration` is that of the music, in seconds.
    void OnGameSetUp(const NoteList& noteDatas, const Shared<songs::ConfigSongDataItem>& songItem, float duration);
    void UpdateStar(int star, bool manual);

    static void Describe(TypeBuilder<StarCrownManager>& t);

private:
    std::vector<int> changeStartIndex;
    int cacheIndextileRemove = 0;
    int indexTrack = 0;
    int tileBefore = -1;
};

}  // namespace gameplay
