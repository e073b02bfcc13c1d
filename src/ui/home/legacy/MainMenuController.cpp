/*
 * Keeps the menu bars in step with the player's lives, diamonds and coins, and moves between
 * scenes. While enabled it listens on the message bus: a general change writes the totals straight
 * into the labels, while changes of diamonds or coins count up or down from the old value to the
 * new. When OnSet receives a scene, OpenNext waits for OnStart and a configured pause and then
 * opens it. The tab methods only set toggles and buttons, many of which may be none.
 */
#include "ui/home/legacy/MainMenuController.h"

#include "app/MessagePayloads.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/draw/Camera.h"
#include "engine/motion/After.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "player/profile/PlayerDataService.h"
#include "ui/home/bars/MenuCounters.h"
#include "ui/home/legacy/OlderShell.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/tutorials/hints/OlderMenuHints.h"
#include "ui/navigation/widgets/buttons/MenuBtnControll.h"

namespace home {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using navigation::SceneManager;
using player::PlayerDataService;

REGISTER_COMPONENT(MainMenuController);

DEVELOPER_ENTRY("Older menus/Menu with lives", From::Home, [] { OpenUnlistedScreen("LegacyMenu"); });

namespace {

void SetMenuToggle(const Ref<Toggle>& toggle, bool isOn) {
    if (toggle) toggle->Set(isOn);
}

}  // namespace

void MainMenuController::Describe(TypeBuilder<MainMenuController>& t) {
    using M = MainMenuController;
    t.Base<SSController>();
    t.Fields<&M::menuAnimator, &M::lbLife2, &M::lbLifeCountdown2, &M::lbDiamond, &M::lbCoin, &M::lblcoinAnim,
             &M::goLifeCountdown2, &M::btnSonglistConl, &M::btnSocialConl, &M::diamondAnm, &M::lifeAnm2,
             &M::btnSongList, &M::btnHome, &M::btnchallenge, &M::btnSongList2, &M::btnShop2, &M::btnSocial2,
             &M::menuCamera, &M::smoothScene, &M::tfHand, &M::tfTop, &M::tfBot, &M::goOnboardingOnline, &M::BGSmooth,
             &M::onboardingAnm>();
    t.Operations<&M::SwitchTab, &M::ChangeToMainGame, &M::ChangeToMainGameReplay, &M::waitActiveMenu,
                 &M::DelayedDisable, &M::OffOnboardingOnline>();
}

// ---- life

MessageBus::Listeners MainMenuController::Listeners() {
    using M = MainMenuController;
    // One list serves both Subscribe and Unsubscribe, so an entry added here is also removed again
    // on disable.
    return {{MessageBusType::TimeLifeCountDown, {this, &M::OnLifeGenerateTimeCountdown}},
            {MessageBusType::DiamondChanged, {this, &M::OnDiamondChanged}},
            {MessageBusType::CoinChanged, {this, &M::OnCoinChanged}},
            {MessageBusType::PlaySongAction, {this, &M::PlayAnmMinusLifeWhenPlaySong}},
            {MessageBusType::UserDataChanged, {this, &M::OnUserDataChanged}}};
}

void MainMenuController::OnEnable() {
    SSController::OnEnable();
    MessageBus::Subscribe(Listeners());
    // Changes made while the menu was disabled were not heard, so the labels are filled once by
    // hand. The handler ignores its message, and an empty one will do.
    OnUserDataChanged({});
}

void MainMenuController::OnDisable() {
    MessageBus::Unsubscribe(Listeners());
    currentState = MainMenuState::None;
}

void MainMenuController::OnEnableFS() {
    menuAnimator->SetTrigger("normal");
    currenTriggerMenu = "hideall";
    // Matches by part of the name, so MergeSceneUI_3 counts along with any other scene whose name
    // contains it.
    if (GetName(SceneManager::Instance()->CurrentScene).find("MergeSceneUI") != std::string::npos) SetSonglist(true);
    goLifeCountdown2->SetActive(false);
}

void MainMenuController::OnStart() {
    SSController::OnStart();
    SetMenuToggle(btnHome, true);
    // Releases OpenNext, which may have been waiting since OnSet.
    readyStart = true;
}

void MainMenuController::OnSet(const Value& data) {
    // Only data that holds exactly a scene counts. Opened with anything else, the menu stays where
    // it is.
    const auto* next = data.Exactly<navigation::Scenes>();
    if (!next) return;
    sceneNext = *next;
    // The task is not waited for, so OnSet returns at once and the scene opens later.
    OpenNext();
}

Task<> MainMenuController::OpenNext() {
    // OnSet may come before OnStart, and the scene must not change until the start is done. Both
    // waits carry the token of this component's life.
    co_await Until([this] { return readyStart; }, LifeToken());
    co_await RealSeconds(config::ConfigManager::Instance()->configsFrb->TIME_WAIT_LOAD_MENU, LifeToken());
    SceneManager::Instance()->OpenSceneNormal(sceneNext);
}

void MainMenuController::OnKeyBack() { SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3); }

void MainMenuController::GoTo(navigation::Scenes scene, Value data) {
    Show(smoothScene, true);
    // The cover is shown first and the scene opens a quarter of a second later. Scene and data are
    // captured by copy because GoTo has returned by then.
    After(this, 0.25, [=] { SceneManager::Instance()->OpenScene(scene, data); });
}

void MainMenuController::waitActiveMenu() {
    if (BGSmooth) FadeTo(BGSmooth, 0, 1).Delay(0.25f);
}

void MainMenuController::DelayedDisable(float delay) {
    After(this, delay, [this] { Object()->SetActive(false); });
}

Routine MainMenuController::WaitForAnimation(Ref<ClipPlayer> animation) {
    // An animation that is none, or that goes away during the wait, ends the wait instead of
    // holding it forever.
    co_await Until([animation] { return !animation || !animation->IsPlaying(); });
}

// ---- what the player owns

void MainMenuController::OnUserDataChanged(const Message&) {
    if (menuCamera) menuCamera->clear = CameraClear::Nothing;
    lbDiamond->SetText(PlayerDataService::Instance()->GetRuby());
    lbCoin->SetText(PlayerDataService::Instance()->GetCoin());
}

void MainMenuController::OnLifeGenerateTimeCountdown(const Message& message) {
    // A message without a whole number is ignored.
    if (const auto seconds = message.data.Get<int>())
        ShowTimeToNextLife(*seconds, goLifeCountdown2, lbLifeCountdown2, lbLife2);
}

void MainMenuController::OnDiamondChanged(const Message& message) {
    // A message without change data, or with a difference of 0, starts no count. From 50 to 70 the
    // label counts through the 20 in between while the clip is handed along.
    if (const auto change = message.data.Get<app::ChangedData>(); change && change->AddedData() != 0)
        CountInMenu(lbDiamond, diamondAnm, change->OldData, change->NewData, 0.5f);
}

void MainMenuController::OnCoinChanged(const Message&) {
    const int from = PlayerDataService::Instance()->GetOldCoin(), to = PlayerDataService::Instance()->GetCoin();
    // Outside the result screen the label counts at once. On the result screen a gain is raised
    // first, 30 for a step from 100 to 130, and the count follows from the callback; a change that
    // is no gain starts nothing there.
    if (SceneManager::Instance()->CurrentScene != navigation::Scenes::ResultUI) return AnimChangeCoin(from, to);
    if (to > from) RaiseGain(lblcoinAnim, cachePoslblCoin, to - from, {this, [=, this] { AnimChangeCoin(from, to); }});
}

void MainMenuController::AnimChangeCoin(int from, int to) {
    // Equal values would have nothing to count. No clip goes with the coins, hence the empty
    // second argument.
    if (from != to) CountInMenu(lbCoin, {}, from, to, 0.2f);
}

void MainMenuController::PlayAnmMinusLifeWhenPlaySong(const Message&) {
    lifeAnm2->PlayNamed("older/minuslifewhenplaysong");
}

// ---- tabs

void MainMenuController::SwitchTab(bool isSonglist) { (isSonglist ? btnSonglistConl : btnSocialConl)->OnClick(); }

// The challenge toggle is switched off in both cases, so it never stays on beside the song list.
void MainMenuController::SetSonglist(bool isSongList) {
    SetMenuToggle(btnSongList, isSongList);
    SetMenuToggle(btnchallenge, false);
}

void MainMenuController::SetMenuBtn(navigation::MergeSceneType type) {
    using enum navigation::MergeSceneType;
    if (type == SONGLIST) btnSonglistConl->SetActive();
    if (type == SOCIAL) btnSocialConl->SetActive();
    // The shop has no control of its own here and works through the second set of toggles, and
    // only if the shop option is not 0. With option 0 a call for SHOP changes nothing.
    if (type != SHOP || config::ABTestManager::Instance()->OptionABShop() == 0) return;
    SetMenuToggle(btnShop2, true);
    SetMenuToggle(btnSocial2, false);
    SetMenuToggle(btnSongList2, false);
}

std::string MainMenuController::GetStateMenuTrigger(MainMenuState state) {
    // Every state other than the two named ones gives "showall", None included.
    return state == MainMenuState::HideAll ? "hideall" : state == MainMenuState::ShowTopBar ? "showtopbar" : "showall";
}

void MainMenuController::ActiveOnboardingOnline(Vector3 top, Vector3 bottom, Vector3 target) {
    for (const auto& [edge, place] : {std::pair{tfTop, top}, std::pair{tfBot, bottom}}) {
        if (!edge) continue;
        edge->SetPosition(place);
        // The place in the world is set first to find the matching local height. Then only that
        // height is kept, with x and z back at 0, so the edge stays centred on its parent.
        edge->SetLocalPosition(Vector3{0, edge->LocalPosition().y, 0});
    }
    // The hand follows the target in height only and keeps its own x.
    if (tfHand) tfHand->SetPosition(Vector2{tfHand->Position().x, target.y});
    Show(goOnboardingOnline, true);
    // Starts one second after the hint is shown. The timer belongs to the animation object, and
    // the callback holds its own reference to it.
    if (onboardingAnm) After(onboardingAnm, 1, [hand = onboardingAnm] { hand->PlayAnimation(); });
}

}  // namespace home
