// What a lost run hands on: from the board's end to the chain that revives the player or ends the song.
#pragma once
#include "engine/base/Event.h"
#include "gameplay/Room.h"

namespace gameplay {

class TileBase;
class ReviveTile;

struct OnLoseContext {
    Ref<TileBase> TileFailed;
    Ref<TileBase> LowestTile;  // the next one that has to be played, or none
};

struct OnLoseProcessContext {
    Ref<TileBase> TileFail;
    Ref<TileBase> LowestTile;
    bool CanContinue = false;
    std::string ReasonGameLose;  // "wrong_note", "red_tile_note" or "tile_go_out_of_screen"
};

// Given to the continue popup.
struct ProgressLose {
    Callback<bool> callback;  // true: revive, false: give up
    Callback<> restartGameCallback;
    int numContinue = 0;  // revives used in this run
    Ref<ReviveTile> reviveTile;
    Ref<ReviveTile> extraReviveTile;
};

}  // namespace gameplay
