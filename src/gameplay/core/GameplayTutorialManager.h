// Explains each kind of tile when a song first brings it, and revives the player for free who then loses on one.
// Stub: nothing is ever explained, and every loss goes on to the next in the chain.
#pragma once
#include "engine/base/Event.h"
#include "gameplay/Room.h"

namespace gameplay {

class TileBase;

// Numbers stand in GlobalService's music_tut_list and in the settings store.
enum class MusicTut : int {
    None = 0,
    SlideTile_Tutorial = 1,
    CompanionTile_Tutorial = 2,
    BigTile_Tutorial = 3,
    FlickTile_Tutorial = 4,
    WavyTile_Tutorial = 5,
    TraceNote_Tutorial = 6,
    SpamTile_Tutorial = 7,
    SpamTile_ZOD_Tutorial = 8,
    AllLaneFlickTile_Tutorial = 9,
};
void Describe(EnumBuilder<MusicTut>& e);

class GameplayTutorialManager : public Tracked {
public:
    void InitializeTutorials(const std::vector<MusicTut>&) {}
    // Whether a loss on this tile is the player's first since its kind was explained.
    bool CheckShowTutorial(const Ref<TileBase>&, MusicTut& kind) const {
        kind = MusicTut::None;
        return false;
    }
    void ShowTutorial(MusicTut, const Callback<>& callBack) { callBack(); }
};

}  // namespace gameplay
