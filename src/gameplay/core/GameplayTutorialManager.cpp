#include "gameplay/core/GameplayTutorialManager.h"

namespace gameplay {

void Describe(EnumBuilder<MusicTut>& e) {
    using enum MusicTut;
    e.Values<None, SlideTile_Tutorial, CompanionTile_Tutorial, BigTile_Tutorial, FlickTile_Tutorial, WavyTile_Tutorial,
             TraceNote_Tutorial, SpamTile_Tutorial, SpamTile_ZOD_Tutorial, AllLaneFlickTile_Tutorial>();
}

}  // namespace gameplay
