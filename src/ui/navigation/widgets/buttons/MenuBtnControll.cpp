/*
 * Turns taps on the tab buttons into changes of the older shell, and fits both bars to screens
 * with a notch. A tap must pass the lock, which arrives over the message bus, and the timer that
 * buttons may share. ChangeScene then compares the button's type with the shell's current tab and
 * opens the shell, changes its tab or starts a quick match. The two bars stand apart from that
 * path: they choose their form in OnStart, and MenuButtonBarX marks a tab when SetTab or one of
 * its click operations is called.
 */
#include "ui/navigation/widgets/buttons/MenuBtnControll.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/client/RoomServerData.h"
#include "battle/menus/OnboardingOnlineController.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "engine/base/Time.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/home/legacy/MergeSceneUI.h"
#include "ui/home/shell/MergeSceneUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/widgets/buttons/ScaleAnimBar.h"
#include "ui/navigation/widgets/effects/UITweener.h"

namespace navigation {

REGISTER_COMPONENT(TimerSwichBtnMenu);
REGISTER_COMPONENT(MenuBtnControll);
REGISTER_COMPONENT(MenuButtonBarX);
REGISTER_COMPONENT(MenuTopBarX);

namespace {

// Index 0 is the form without a notch and 1 the one with it. Of three forms on a notched screen, 0
// and 2 are hidden and 1 is shown; a lone form is hidden there.
void ShowFormFor(bool hasNotch, const std::vector<Ref<SceneObject>>& forms) {
    for (size_t form = 0; form < forms.size(); ++form) Show(forms[form], form == (hasNotch ? 1u : 0u));
}

}  // namespace

void TimerSwichBtnMenu::Describe(TypeBuilder<TimerSwichBtnMenu>& t) {
    t.Base<Component>();
    t.Field<&TimerSwichBtnMenu::deltaTime>();
}

bool TimerSwichBtnMenu::StartTimer() {
    // With deltaTime at 0.25, a tap 0.1 seconds after an accepted one is refused and does not
    // restart the count.
    if (timerState && timelc > 0 && timelc < deltaTime) return false;
    timelc = 0;
    return timerState = true;
}

void TimerSwichBtnMenu::OnFrame() {
    // The state is tested first, so nothing is added to timelc while the timer is idle.
    if (!timerState || (timelc += Time::SmoothDelta()) < deltaTime) return;
    timerState = false;
    timelc = 0;
}

// ---- a tab's button

void MenuBtnControll::Describe(TypeBuilder<MenuBtnControll>& t) {
    using M = MenuBtnControll;
    t.Base<Component>();
    t.Fields<&M::type, &M::objActiveBar, &M::objIcon, &M::myTimer, &M::myTxt, &M::disableColor, &M::enableColor>();
    t.Operations<&M::OnClick, &M::ToggleBtn>();
}

void MenuBtnControll::OnCreate() {
    myBtnMenu = GetComponent<Button>();
    app::MessageBus::Subscribe(app::MessageBusType::LockSwapMainMenu, {this, &MenuBtnControll::OnLockSwap});
}

void MenuBtnControll::OnDestroy() {
    app::MessageBus::Unsubscribe(app::MessageBusType::LockSwapMainMenu, {this, &MenuBtnControll::OnLockSwap});
}

void MenuBtnControll::OnLockSwap(const app::Message& message) { lockSwap = message.data.Get<bool>(lockSwap); }

void MenuBtnControll::OnClick() {
    // The lock comes first so that a tap on a locked button does not start the shared timer and
    // hold up its neighbours.
    if (lockSwap || (myTimer && !myTimer->StartTimer())) return;
    songs::AudioEffectManager::Instance()->PlayTabChange();
    ChangeScene();
}

void MenuBtnControll::ChangeScene() {
    using enum MergeSceneType;
    const auto holder = config::ConfigManager::Instance();
    // NONE has no screen: the choice is recorded and nothing opens.
    if (type == NONE) return holder->SetCurrentSceneType(type);
    const Dictionary<MergeSceneType, std::string> placements = {
        {SONGLIST, "home"}, {SOCIAL, "social"}, {ONLINE, "onlinemode"}, {SEARCH, "search"}};
    const auto* placement = placements.Find(type);
    if (!placement) return;
    const auto shell = home::OlderShell::Current();
    // Taken before the shell moves, because the lines below need the tab as it was at the tap.
    // Without a shell it is false, so a tap that opens the shell is not logged as a bottom_click.
    const bool changesTab = shell && shell->GetCurrenTab() != type;
    if (changesTab && type == SEARCH) Assets::Trim();
    if (!shell || changesTab) type == ONLINE ? EnterOnline() : OpenShell();
    if (changesTab && shell->GetCurrenTab() == SEARCH) SetActive();  // the menu marks only the other three
    if (changesTab) analytics::AnalyticsHelper::LogNormalAnalytic("bottom_click", "placement", *placement);
    if (changesTab || type == ONLINE) holder->SetCurrentSceneType(type);
}

void MenuBtnControll::OpenShell() const {
    const auto oldest = home::MergeSceneUI::Instance();
    // The oldest shell is used only if it exists and has a tab of this type. Otherwise the type
    // goes along as data to the scene that is opened.
    if (oldest && oldest->GetTabByType(type)) return oldest->OpenObjectScene(type, {});
    SceneManager::Instance()->OpenSceneNormal(Scenes::MergeSceneUI_1, type);
}

void MenuBtnControll::EnterOnline() {
    // Only a player in the test group, with GetTotalOnline() at 0 and the yes button not clicked,
    // goes straight to a quick match. One of these being different is enough to open the shell.
    const bool mayChoose = !config::AbtestController::IsIn(config::ABName::AB_FORCE_BATTLE) ||
                           player::PlayerDataService::Instance()->GetTotalOnline() > 0 ||
                           *battle::OnboardingOnlineController::isClickYesBtn;
    mayChoose ? OpenShell() : OnQuickMatch();
}

void MenuBtnControll::OnQuickMatch() {
    using O = battle::OnlineAnalyticHelper;
    O::LogEventOnlineWithType(O::ONLINEMODE_TYPEMODE_CLICK, false);
    O::location = O::LOCATION::login_qm;
    SceneManager::Instance()->OpenScene(Scenes::Lobby, battle::ROOM_TYPE::RANK);
}

void MenuBtnControll::ToggleBtn(bool isOn) {
    if (myBtnMenu) myBtnMenu->interactable = isOn;
    if (myTxt) myTxt->color = isOn ? enableColor : disableColor;
}

void MenuBtnControll::SetActive() {
    // The position within the button's parent is handed over unchanged, so the bar's parent must
    // use the same coordinates.
    if (objActiveBar) objActiveBar->PlayAnim(Object()->LocalPosition().XY());
    if (objIcon) objIcon->Restart();
}

// ---- screens with a notch

void MenuButtonBarX::Describe(TypeBuilder<MenuButtonBarX>& t) {
    using M = MenuButtonBarX;
    t.Base<Component>();
    t.Fields<&M::AlwaysActive, &M::GameOrientation, &M::SongList, &M::Social, &M::Online, &M::btnSearchConl,
             &M::btnOnlineConl, &M::btnSonglistConl, &M::SongListAnimator, &M::AnimSocialAnimator,
             &M::AnimOnlineAnimator, &M::SongListGos, &M::SocialGos, &M::OnlineGos, &M::ActiveBarGo,
             &M::SongListBackground, &M::SocialBackground, &M::OnlineBackground>();
    t.Operations<&M::OnSongListClick, &M::OnSocialClick, &M::OnOnlineClick, &M::OnSearchClick>();
}

void MenuButtonBarX::OnStart() {
    IsNotchScreen = AlwaysActive || NotchScreenUtils::IsNotchScreen(GameOrientation);
    for (const auto* forms : {&SongListGos, &SocialGos, &OnlineGos}) ShowFormFor(IsNotchScreen, *forms);
    for (const auto& button : {btnSearchConl, btnOnlineConl, btnSonglistConl})
        if (button) button->Object()->SetActive(false);
    for (const auto& button : {SongList, Social, Online})
        if (button) button->Object()->SetActive(true);
    if (!ActiveBarGo) return;
    // Only the image is switched off with a notch; the bar's object stays active either way.
    ActiveBarGo->SetEnabled(!IsNotchScreen);
    ActiveBarGo->Object()->SetActive(true);
}

void MenuButtonBarX::SetTab(MergeSceneType type) {
    using enum MergeSceneType;
    if (type == SONGLIST) OnSongListClick();
    if (type == SOCIAL) OnSocialClick();
    if (type == ONLINE) OnOnlineClick();
    if (type == SEARCH) OnSearchClick();
}

void MenuButtonBarX::Mark(const Ref<Animator>& current, float songList, float social, float online) {
    // IsNotchScreen is false until OnStart sets it, so a SetTab before that marks nothing.
    if (!IsNotchScreen) return;
    // Exactly the animator that equals `current` is set active. Search passes none, which clears
    // all three.
    for (const auto& animator : {SongListAnimator, AnimSocialAnimator, AnimOnlineAnimator})
        if (animator) animator->SetBool("IsActive", animator == current);
    SetAlphaBackground(songList, social, online);
}

void MenuButtonBarX::SetAlphaBackground(float songList, float social, float online) {
    const std::pair<Ref<Image>, float> fades[] = {
        {SongListBackground, songList}, {SocialBackground, social}, {OnlineBackground, online}};
    for (const auto& [background, alpha] : fades) {
        if (!background) continue;
        // A fade still running from the previous tab would pull the same alpha towards another
        // value.
        KillTweens(background);
        FadeTo(background, alpha, 0.3f);
    }
}

void MenuTopBarX::Describe(TypeBuilder<MenuTopBarX>& t) {
    t.Base<Component>();
    t.Fields<&MenuTopBarX::GroupLevelGos, &MenuTopBarX::GameOrientation>();
}

void MenuTopBarX::OnStart() {
    // Unlike the button bar, this one has no setting that forces the notch form.
    IsNotchScreen = NotchScreenUtils::IsNotchScreen(GameOrientation);
    ShowFormFor(IsNotchScreen, GroupLevelGos);
}

}  // namespace navigation
