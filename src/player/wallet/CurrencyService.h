// The wallet: how many coins the player has, and what he pays with them.
// Stub: nothing offers one yet, so ask before use.
#pragma once
#include "player/Room.h"

namespace player {

enum class CurrencyType : int { Coin = 0 };

// Goes along with every change.
struct CurrencyModifyContext {
    Ref<SceneObject> ModifySourceTransform;  // where on the screen the coins come from or fly to
    std::string ModifyReason;                // "revive_with_coin" and the like
    std::string ModifySourceId;              // what was paid for
    bool AutoPlayEffects = false;
    bool InstanceUpdate = false;  // the new balance shows at once
};

struct CurrencyBalanceChangedSignal {
    player::CurrencyType CurrencyType{};
    int ChangedAmount = 0;
    int FinalBalance = 0;
    CurrencyModifyContext ModifyContext;
};

class CurrencyService : public Tracked {
public:
    virtual int GetCurrencyBalance(CurrencyType) const { return 0; }
    // False when there are too few.
    virtual bool TrySpendCurrency(CurrencyType, int, const CurrencyModifyContext&) { return false; }
};

}  // namespace player
