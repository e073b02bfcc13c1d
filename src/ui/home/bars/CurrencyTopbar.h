// The profile's coins and diamonds in the top bar. A number rolls to its new value, and a tap opens the shop.
#pragma once
#include "app/MessageBus.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "ui/home/Room.h"

namespace home {

class CurrencyTopbar : public Component {
public:
    int CurrentValue = -1;  // where the number is going; -1: not shown yet

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<CurrencyTopbar>& t) { t.Base<Component>(); }

protected:
    struct Parts {
        Ref<Label> label;
        Ref<ClipPlayer> icon;
        float delay;  // seconds before the number rolls
        std::vector<app::MessageBusType> changes;
    };
    virtual Parts GetParts() const = 0;
    virtual int Owned() const = 0;

private:
    app::MessageBus::Listeners Listeners();
    void OnChanged(const app::Message& message);
    void OnUserDataChanged(const app::Message&) { Roll(CurrentValue, Owned()); }
    void Roll(int from, int to);

    Tween roll;
};

class CoinTopbar : public CurrencyTopbar {
public:
    void OnClickCoinIcon();
    static void Describe(TypeBuilder<CoinTopbar>& t);

private:
    Parts GetParts() const override { return {lbCoin, coinAnm, 0.2f, {app::MessageBusType::CoinChanged}}; }
    int Owned() const override;

    Ref<Label> lbCoin;
    Ref<ClipPlayer> coinAnm;
};

class DiamondTopbar : public CurrencyTopbar {
public:
    void OnClickDiamondIcon();
    static void Describe(TypeBuilder<DiamondTopbar>& t);

private:
    Parts GetParts() const override;
    int Owned() const override;

    Ref<Label> lbDiamond;
    Ref<ClipPlayer> diamondAnm;
};

}  // namespace home
