// The shop's exchange: three rows that trade diamonds for the profile's coins, at one tap. Prices come from the remote
// config, amounts from the game's settings; both are read each time it is shown.
#pragma once
#include "ads/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ads {

class CoinShopItem : public Component {
public:
    Ref<Label> txtCoin, txtRubyBuy;
    Ref<Image> imgCoin;

    void OnEnable() override;
    static void Describe(TypeBuilder<CoinShopItem>& t);
};

class CoinShopController : public Component {
public:
    void Op1Click() { OnBuyCoin(0); }
    void Op2Click() { OnBuyCoin(1); }
    void Op3Click() { OnBuyCoin(2); }
    void OnBuyCoin(std::size_t index);

    void OnEnable() override;
    static void Describe(TypeBuilder<CoinShopController>& t);

private:
    std::vector<Ref<CoinShopItem>> items;
    std::vector<int> opRuby, opCoin;
};

}  // namespace ads
