// By how much a player's scores are multiplied: by 1, unless a test of variants brings multipliers that grow with
// battles won, and boosts on top of them.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"

namespace config {

class MultiplierSystem : public app::SingletonMono<MultiplierSystem> {
public:
    bool IsUsingMultiplier() const;
    int TotalMultiplier() const;    // of the song being played
    int CurrentMultiplier() const;  // the player's own
    int MaxCap() const;
    void IncreaseMultiplier();  // not saved here
    static void Describe(TypeBuilder<MultiplierSystem>& t);

    int BoostedMultiplier = 0;  // of one run
};

}  // namespace config
