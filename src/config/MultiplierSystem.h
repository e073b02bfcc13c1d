// By how much a player's scores are multiplied. Until levels bring boosts, by 1.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"

namespace config {

class MultiplierSystem : public app::SingletonMono<MultiplierSystem> {
public:
    bool IsUsingMultiplier() const { return false; }
    int MaxCap() const;
    int CurrentMultiplier() const { return 1; }
    int TotalMultiplier() const { return 1; }
    void IncreaseMultiplier() {}
    static void Describe(TypeBuilder<MultiplierSystem>& t);

    int BoostedMultiplier = 0;
};

}  // namespace config
