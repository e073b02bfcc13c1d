/*
 * Drives the menu's bars and tabs and leads from one screen to the next. A Data given to OnSet
 * starts OpenNext, which waits for the menu's start and a set time before SceneManager opens the
 * scene. SetMenuState passes the wanted bars to menuAnimator and then refreshes the top bar, which
 * may in turn ask for another state. Popups and songs are opened through SceneManager too.
 */
#include "ui/home/bars/MenuSceneUGUI.h"

#include "ads/ShopItemType.h"
#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/draw/Camera.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "themes/UseCurrencyWithConfig.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/widgets/buttons/MenuBtnControll.h"

namespace home {

using app::LogV2;
using navigation::SceneManager;
using navigation::Scenes;

REGISTER_COMPONENT(MenuSceneUGUI);

void MenuSceneUGUI::Describe(TypeBuilder<MenuSceneUGUI>& t) {
    using M = MenuSceneUGUI;
    t.Base<SSController>();
    t.Fields<&M::topbar, &M::botbar, &M::menuAnimator, &M::paneleffect, &M::menuCamera, &M::BGSmooth, &M::smoothScene,
             &M::lbCoin, &M::lbDiamond, &M::lblcoinAnim, &M::lbLife2, &M::lbLifeCountdown2, &M::goLifeCountdown2,
             &M::coinAnm, &M::diamondAnm, &M::lifeAnm2, &M::btnSonglistConl, &M::btnSocialConl, &M::btnOnlineConl,
             &M::MenuBarX, &M::listWinParticle, &M::useCurrencyWithConfig>();
    t.Operations<&M::ChangeToMainGame, &M::ChangeToMainGameReplay, &M::OpenLivePopup, &M::OpenCoinPopup,
                 &M::OpenDiamondPopup, &M::RegisterEvent, &M::UnRegisterEvent, &M::waitActiveMenu,
                 &M::DelayedDisable>();
}

// ---- life

void MenuSceneUGUI::OnCreate() {
    // Both bars start switched off.
    for (const auto& bar : {topbar, botbar})
        if (bar) bar->SetActive(false);
}

void MenuSceneUGUI::OnStart() {
    // OpenNext polls this flag, so a Data that came before the start is held until now.
    readyStart = true;
    SSController::OnStart();
    UpdateTopBarUI();
}

void MenuSceneUGUI::OnEnable() {
    SSController::OnEnable();
    ShowWallet();
}

void MenuSceneUGUI::OnEnableFS() {
    for (const auto& particles : listWinParticle)
        if (particles) particles->SetActive(true);
    SceneManager::Instance()->RegisterMenu(Ref<MenuSceneUGUI>(this));
    if (goLifeCountdown2) goLifeCountdown2->SetActive(false);
}

void MenuSceneUGUI::DelayedDisable(float delay) {
    After(this, delay, [this] { Object()->SetActive(false); });
}

// ---- between a song and the next screen

void MenuSceneUGUI::OnSet(const Value& data) {
    // Anything other than a Data is ignored, so the menu can also be opened with no next scene.
    const auto* next = data.Exactly<Data>();
    if (!next) return;
    sceneNext = next->nextScene;
    OpenNext(*next);
}

// In real time, for the game may stand still while a song is left; and as a task, for the menu may be hidden meanwhile.
Task<> MenuSceneUGUI::OpenNext(Data next) {
    co_await Until([this] { return readyStart; }, LifeToken());
    const auto settings = config::ConfigManager::Instance()->configsFrb;
    // One second when the remote settings are not there.
    co_await RealSeconds(settings ? settings->TIME_WAIT_LOAD_MENU : 1, LifeToken());
    SceneManager::Instance()->OpenSceneNormal(next.nextScene, next.data, false, false, next.onNextSceneLoaded);
}

void MenuSceneUGUI::GoToMainGame(Value data) {
    if (smoothScene) smoothScene->SetActive(true);
    // The quarter of a second lets the cover be seen before the scene changes; data is copied into
    // the call, since this method has returned by then.
    After(this, 0.25, [data] { SceneManager::Instance()->OpenScene(Scenes::GamePlay, data); });
}

// ---- bars

void MenuSceneUGUI::SetMenuState(MainMenuState next) {
    using enum MainMenuState;
    // This also ends the loop with UpdateTopBarUI: on the result screen it asks for HideTopBar,
    // whose own update asks again and stops here.
    if (next == currentState) return;
    // Diamonds won while everything was hidden are counted now that the menu leaves that state.
    if (currentState == HideAll) CountDelayedDiamonds();
    if (next == HideAll || next == ShowTopBar || next == ShowAll || next == HideTopBar) {
        const bool isTopShown = next == ShowTopBar || next == ShowAll;
        if (isTopShown && paneleffect) paneleffect->SetActive(true);
        if (menuAnimator) menuAnimator->SetTop(isTopShown);
        // HideTopBar leaves the bottom bar as it is; of the other three states, only ShowAll
        // brings it in.
        if (menuAnimator && next != HideTopBar) menuAnimator->SetBot(next == ShowAll);
    } else {
        LogV2::Log("???");
    }
    // Must be set before the update below, which can call back into this method and compares
    // against it. A state that moves no bar is stored as well.
    currentState = next;
    UpdateTopBarUI();
}

void MenuSceneUGUI::UpdateTopBarUI() {
    // In the song suggestion test the result screen has no top bar, whatever state was asked for.
    if (config::ConfigManager::Instance()->SongSuggestionOption().isInAbtest &&
        SceneManager::Instance()->CurrentScene == Scenes::ResultUI)
        SetMenuState(MainMenuState::HideTopBar);
    if (useCurrencyWithConfig) useCurrencyWithConfig->Refresh();
}

void MenuSceneUGUI::SetMenuBtn(MergeSceneType type) {
    // The bar for notched screens marks its own tabs, so the single buttons are left alone.
    if (MenuBarX && MenuBarX->IsNotchScreen) return MenuBarX->SetTab(type);
    const std::pair<MergeSceneType, Ref<navigation::MenuBtnControll>> buttons[] = {
        {MergeSceneType::ONLINE, btnOnlineConl},
        {MergeSceneType::SOCIAL, btnSocialConl},
        {MergeSceneType::SONGLIST, btnSonglistConl}};
    // A type without a button here marks nothing.
    for (const auto& [tab, button] : buttons)
        if (tab == type && button) button->SetActive();
}

void MenuSceneUGUI::SwitchTab(bool isSonglist) {
    SwitchTab(isSonglist ? MergeSceneType::SONGLIST : MergeSceneType::SOCIAL);
}

// Goes through the button's own click, unlike SetMenuBtn. Every type other than ONLINE and SOCIAL
// ends at the song list.
void MenuSceneUGUI::SwitchTab(MergeSceneType type) {
    const auto button = type == MergeSceneType::ONLINE   ? btnOnlineConl
                        : type == MergeSceneType::SOCIAL ? btnSocialConl
                                                         : btnSonglistConl;
    if (button) button->OnClick();
}

void MenuSceneUGUI::OpenLivePopup() {
    SceneManager::Instance()->OpenPopup(Scenes::ShopPopup, ads::ShopItemType::Lives);
}
void MenuSceneUGUI::OpenCoinPopup() { SceneManager::Instance()->OpenPopup(Scenes::ShopPopup, ads::ShopItemType::Coin); }
void MenuSceneUGUI::OpenDiamondPopup() {
    SceneManager::Instance()->OpenPopup(Scenes::ShopPopup, ads::ShopItemType::Diamond);
}

}  // namespace home
