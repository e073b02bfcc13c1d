// What the player owns, as the bars of the menu show it.
#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "engine/draw/Camera.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "ui/home/bars/MenuCounters.h"
#include "ui/home/bars/MenuSceneUGUI.h"
#include "ui/navigation/SceneManager.h"

namespace home {

using app::ChangedData;
using app::Message;
using app::MessageBus;
using app::MessageBusType;
using player::PlayerDataService;

// Subscribing and unsubscribing both build their list here, so the two cannot drift apart.
MessageBus::Listeners MenuSceneUGUI::Listeners() {
    using M = MenuSceneUGUI;
    return {{MessageBusType::TimeLifeCountDown, {this, &M::OnTimeLifeCountDown}},
            {MessageBusType::DiamondChanged, {this, &M::OnDiamondChanged}},
            {MessageBusType::DiamondChangedDelayForMenuShow, {this, &M::OnDiamondChangedDelay}},
            {MessageBusType::CoinChanged, {this, &M::OnCoinChanged}},
            {MessageBusType::PlaySongAction, {this, &M::OnPlaySongAction}},
            {MessageBusType::UserDataChanged, {this, &M::OnUserDataChanged}},
            {MessageBusType::LogedIntoServer, {this, &M::OnLogedIntoServer}}};
}

void MenuSceneUGUI::RegisterEvent() { MessageBus::Subscribe(Listeners()); }

void MenuSceneUGUI::UnRegisterEvent() { MessageBus::Unsubscribe(Listeners()); }

// Writes the balances at once, without a count; used when the menu is enabled and when the user's
// data changes.
void MenuSceneUGUI::ShowWallet() {
    // The menu's camera draws over what is already on the screen instead of wiping it.
    if (menuCamera) menuCamera->clear = CameraClear::Nothing;
    const auto player = PlayerDataService::Instance();
    if (lbDiamond) lbDiamond->SetText(player->GetRuby());
    if (lbCoin) lbCoin->SetText(player->GetCoin());
}

// ---- diamonds

void MenuSceneUGUI::CountDiamonds(int from, int to) {
    // With no difference there is neither sound nor animation.
    if (from != to) CountInMenu(lbDiamond, diamondAnm, from, to, 0.5f);
}

void MenuSceneUGUI::OnDiamondChanged(const Message& message) {
    // The start comes from the message but the end from the player's data, so the label ends on
    // the balance held when the message arrives.
    if (const auto change = message.data.Get<ChangedData>())
        CountDiamonds(change->OldData, PlayerDataService::Instance()->GetRuby());
}

void MenuSceneUGUI::OnDiamondChangedDelay(const Message& message) {
    const auto change = message.data.Get<ChangedData>();
    if (!change) return;
    // Only the first message of a hidden spell sets the start: 100 to 110 and then 110 to 130 keep
    // 100 and add up to 30.
    if (diamondDelayShowAmount == 0) oldDiamond = change->OldData;
    diamondDelayShowAmount += change->AddedData();
}

void MenuSceneUGUI::CountDelayedDiamonds() {
    // Taking the sum also clears it, so the same diamonds are not counted twice. A sum of 0 means
    // that there is nothing to show.
    if (std::exchange(diamondDelayShowAmount, 0) == 0) return;
    const int now = PlayerDataService::Instance()->GetRuby();
    const int before = std::exchange(oldDiamond, 0);
    // Diamonds may have been spent meanwhile: from 100, with 30 won and 40 spent, the balance is
    // 90, which is written at once rather than counted down.
    if (before < now) {
        CountDiamonds(before, now);
    } else if (lbDiamond) {
        lbDiamond->SetText(now);
    }
}

// ---- coins

void MenuSceneUGUI::CountCoins(int from, int to) {
    if (from != to) CountInMenu(lbCoin, coinAnm, from, to, 0.2f);
}

void MenuSceneUGUI::OnCoinChanged(const Message&) {
    const auto player = PlayerDataService::Instance();
    const int from = player->GetOldCoin(), to = player->GetCoin();
    // Away from the result screen, or without the label that rises, the coins are counted straight
    // away.
    if (navigation::SceneManager::Instance()->CurrentScene != navigation::Scenes::ResultUI || !lblcoinAnim)
        return CountCoins(from, to);
    // The count starts once the gain has risen and gone. Both amounts are captured now, so a later
    // change does not alter this count.
    if (to > from) RaiseGain(lblcoinAnim, cachePoslblCoin, to - from, {this, [=, this] { CountCoins(from, to); }});
}

// ---- lives

void MenuSceneUGUI::OnTimeLifeCountDown(const Message& message) {
    // A message that carries no int is ignored.
    if (const auto seconds = message.data.Get<int>())
        ShowTimeToNextLife(*seconds, goLifeCountdown2, lbLifeCountdown2, lbLife2);
}

void MenuSceneUGUI::OnPlaySongAction(const Message&) {
    if (lifeAnm2) lifeAnm2->Play();
}

// ---- how the menu is uncovered

void MenuSceneUGUI::waitActiveMenu() {
    // Waits a quarter of a second, then fades the cover out within one second.
    if (BGSmooth) FadeTo(BGSmooth, 0, 1).Delay(0.25f);
}

}  // namespace home
