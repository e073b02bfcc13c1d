/*
 * Keeps one tab in front and at most one tracked overlay, objTmp, above it; derived shells supply
 * the slides themselves. SwitchTab does its part within one call, while Open and Close start the
 * routines SlideIn, Replace and SlideOut. waitAnim goes up before such a routine starts and down
 * at its end, and requests made in between are dropped, not queued. StateSwichAnimControl holds
 * the marks of running slides, which are checked as well. The small components at the end pass
 * taps from panels and overlays to the shell above them.
 */
#include "ui/home/legacy/OlderShell.h"

#include "battle/menus/ModeMenuController.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/motion/After.h"
#include "engine/ui/Touches.h"
#include "rankings/RankingsAtHome.h"
#include "rankings/songs/SongLevelRanking.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/songs/SongCardUGUI.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;
using navigation::MainMenuState;
using navigation::SceneManager;
using navigation::StateSwichAnimControl;

REGISTER_COMPONENT(OlderShellButtons);
REGISTER_COMPONENT(ChallengeListSceneController);
REGISTER_COMPONENT(OnlineMenuOverlay);

// Puts a screen on the stack by its name and keeps SceneManager's record by hand: BeforeScene
// takes the scene being left, and CurrentScene stays Empty.
void OpenUnlistedScreen(const std::string& name, Value data) {
    const auto scenes = SceneManager::Instance();
    // Else the way back would be taken for a request for the screen that is current.
    scenes->BeforeScene = std::exchange(scenes->CurrentScene, navigation::Scenes::Empty);
    (*navigation::SSSceneManager::m_Instance)->Screen(name, std::move(data));
}

void OlderShell::Describe(TypeBuilder<OlderShell>& t) {
    using S = OlderShell;
    t.Base<SSController>();
    t.Fields<&S::listSceneSwich, &S::root, &S::btnTop>();
    t.Operations<&S::OpenSettingTab, &S::OpenLeaderBoard, &S::OpenChallenge, &S::OpenOnlineMenu, &S::BackToBeforeTab,
                 &S::CallLoadScene>();
}

void OlderShell::OnCreate() {
    const auto settings = config::ConfigManager::Instance()->configs;
    // Settings may be absent, and then touch is left as it was. This only ever turns multi-touch
    // off.
    if (settings && settings->USING_CODE_ONOFF_MULTI_TOUCH) *Touches::multiTouch = false;
}

MessageBus::Listeners OlderShell::Listeners() {
    return {{MessageBusType::MenuBtnLeaderBoardClick, {this, &OlderShell::CallSwichtoLeaderBoard}},
            {MessageBusType::LevelRankingClick, {this, &OlderShell::OpenLlRanking}}};
}

void OlderShell::OnEnable() {
    *current = Ref<OlderShell>(this);
    SSController::OnEnable();
    songcards::SongCardUGUI::LetPlay();
    MessageBus::Subscribe(Listeners());
}

void OlderShell::OnDisable() {
    // The next shell may be enabled before this one is disabled and is then already current; only
    // the shell's own entry may be cleared.
    if (Current().Get() == this) *current = nullptr;
    MessageBus::Unsubscribe(Listeners());
}

// ---- tabs

OlderShell::MergeSceneType OlderShell::GetBackScene() const {
    // Steps one enum value back: from SONGLIST to the value just below it. Anything lower than
    // SONGLIST ends at SHOP, so the cast does not run off the start.
    return currenTab < MergeSceneType::SONGLIST ? MergeSceneType::SHOP : MergeSceneType(int(currenTab) - 1);
}

Ref<ObjecSceneType> OlderShell::GetTabByType(MergeSceneType tab) const {
    for (const auto& panel : listSceneSwich)
        if (panel->type == tab) return panel;
    return nullptr;
}

void OlderShell::SetActive(MergeSceneType tab, bool active) {
    if (const auto panel = GetTabByType(tab)) panel->Object()->SetActive(active);
}

void OlderShell::Enter(MergeSceneType tab) {
    // On the first entry there is no tab to go back to, so SONGLIST stands in for it.
    beforeTab = currenTab == MergeSceneType::NONE ? MergeSceneType::SONGLIST : currenTab;
    currenTab = tab;
    SceneManager::Instance()->SetMenuBtn(tab);
}

void OlderShell::BeginOn(MergeSceneType target) {
    using enum MergeSceneType;
    const auto state = StateSwichAnimControl::Instance();  // a shell that was left in mid-slide has left its marks
    state->docRunning = state->ngangRunning = false;
    state->activeInScene = true;
    StateSwichAnimControl::SetCurrentSceneSwitchActive(target == SONGLIST ? SONGLIST : SOCIAL);
    Enter(target);
    // Same as the current tab, so no panel counts as the one being left.
    lastTab = target;
    rankings::RankingsAtHome::Instance()->OnHomeOpened();
}

void OlderShell::SwitchTab(MergeSceneType type, const Value& data) {
    const auto state = StateSwichAnimControl::Instance();
    // Refused when the tab is already in front or has no panel here, while another change runs,
    // and as long as an overlay is moving or open.
    if (type == currenTab || !GetTabByType(type) || waitChange || waitAnim || objTmp || state->docRunning) return;
    // Not raised again in this call; until it is, OnKeyBack ignores the key.
    state->activeInScene = false;
    // Up only during this call, against a second switch or a back key set off by the calls below.
    waitChange = true;
    StateSwichAnimControl::SetCurrentSceneSwitchActive(type);
    SceneManager::Instance()->SetMenuState(MainMenuState::ShowAll);
    Enter(type);
    SlideToTab(data);
    waitChange = false;
    // Moved on last, because SlideToTab needs the old value to find the leaving panel.
    lastTab = type;
}

// ---- overlays

bool OlderShell::Offers(MergeSceneType overlay) const {
    using enum MergeSceneType;
    if (overlay == LVRANKING) return true;
    if (overlay == LEADERBOARD) return currenTab == SONGLIST || currenTab == SOCIAL;
    if (overlay == ONLINE) return currenTab == SONGLIST || *StateSwichAnimControl::before == SOCIAL;
    // What is left, such as SETTING and CHALLENGE, belongs to the social tab.
    return currenTab == SOCIAL;
}

Ref<SceneObject> OlderShell::Make(MergeSceneType overlay, const Value& data) {
    const auto made = Instantiate(TemplateOf(overlay), root);
    // SlideIn and Replace both take a missing overlay as a refusal and put the marks back.
    if (!made) return nullptr;
    // Only a song ranking receives the data; for other overlays it is dropped here.
    if (const auto ranking = made->GetInChildren<rankings::SongLevelRanking>()) ranking->OnSet(data);
    if (const auto duels = made->GetInChildren<battle::ModeMenuController>()) {  // its first enabling is no visit
        duels->SetEnabled(false);
        duels->SetEnabled(true);
    }
    Register(made);
    return made;
}

void OlderShell::Open(MergeSceneType overlay, const Value& data) {
    const auto state = StateSwichAnimControl::Instance();
    // The one overlay that may be opened over another: ONLINE asked for while CHALLENGE is up
    // takes its place. Any other request finds objTmp set and is refused.
    const bool replaces = objTmp && overlayType == MergeSceneType::CHALLENGE && overlay == MergeSceneType::ONLINE;
    if (waitAnim || state->ngangRunning || (objTmp && !replaces)) return;
    // Raised before the routine starts, since SlideIn may wait a frame and a second tap would
    // otherwise get through.
    waitAnim = true;
    state->activeInScene = false;
    StateSwichAnimControl::SetCurrentSceneSwitchActive(overlay);
    UnActiveBtnTop();
    RunRoutine(replaces ? Replace(overlay) : SlideIn(overlay, data));
}

void OlderShell::OpenAtOnce(MergeSceneType overlay) {
    const auto state = StateSwichAnimControl::Instance();
    // Make stands last because it creates an object: it must not run unless the other tests have
    // passed. If it fails, objTmp stays empty and nothing else has changed.
    if (waitAnim || objTmp || state->ngangRunning || !(objTmp = Make(overlay))) return;
    overlayType = overlay;
    state->activeInScene = false;
    StateSwichAnimControl::SetCurrentSceneSwitchActive(overlay);
    SceneManager::Instance()->SetMenuState(MainMenuState::HideAll);
    // The tab beneath is not slid down and isTabDown is not raised, so SlideOut will not lift the
    // tab later.
    SlideOverlay(objTmp, false);
    UnActiveBtnTop();
}

Routine OlderShell::SlideIn(MergeSceneType overlay, Value data) {
    const bool isSetting = overlay == MergeSceneType::SETTING;
    if (isSetting) co_await NextFrame();
    // Asked only now, when Open has already changed the marks. If the tab does not offer the
    // overlay or none could be made, objTmp stays empty and ReturnToTab below undoes them.
    if (Offers(overlay)) objTmp = Make(overlay, data);
    if (objTmp) {
        overlayType = overlay;
        SceneManager::Instance()->SetMenuState(MainMenuState::HideAll);
        // Assigns as well as passes: SlideOut reads isTabDown to know whether the tab has to come
        // up again.
        SlideTab(isTabDown = true);
        co_await Seconds(GetPace().between);
        SlideOverlay(objTmp, false);
    }
    if (!isSetting) co_await Seconds(0.4);
    if (!objTmp) ReturnToTab();
    waitAnim = false;
}

Routine OlderShell::Replace(MergeSceneType overlay) {
    // The new overlay is made before the old one moves, so a failure leaves the old one in place
    // and only the marks need restoring.
    if (const auto next = Make(overlay)) {
        SlideOverlay(objTmp, true);
        co_await Seconds(GetPace().between);
        StateSwichAnimControl::SetCurrentSceneSwitchActive(overlay);
        SlideOverlay(next, false);
        co_await Seconds(GetPace().between);
        // Swaps and removes in one step, after both slides had their time. objTmp is not empty in
        // between, so the shell goes on counting as covered.
        Remove(std::exchange(objTmp, next));
        overlayType = overlay;
        if (overlay == MergeSceneType::ONLINE) co_await Seconds(0.4);
    } else {
        StateSwichAnimControl::SetCurrentSceneSwitchActive(overlayType);
        StateSwichAnimControl::Instance()->activeInScene = true;
    }
    waitAnim = false;
}

void OlderShell::Close(MergeSceneType overlay) {
    // The type must match too: a close button of some other overlay does nothing to the one that
    // is open.
    if (waitAnim || !objTmp || overlayType != overlay || !HasArrived(objTmp)) return;
    waitAnim = true;
    StateSwichAnimControl::Instance()->activeInScene = false;
    // Duels reached from the challenge list lead back to it, not to the tab.
    const bool leadsToChallenges =
        overlay == MergeSceneType::ONLINE && *StateSwichAnimControl::before == MergeSceneType::CHALLENGE;
    RunRoutine(leadsToChallenges ? Replace(MergeSceneType::CHALLENGE) : SlideOut());
}

Routine OlderShell::SlideOut() {
    using enum MergeSceneType;
    co_await NextFrame();
    StateSwichAnimControl::SetCurrentSceneSwitchActive(currenTab);
    SlideOverlay(objTmp, true);
    co_await Seconds(GetPace().between);
    SceneManager::Instance()->SetMenuState(MainMenuState::ShowAll);
    if (std::exchange(isTabDown, false)) SlideTab(false);
    // Remove destroys the overlay, so its slide needs this time to get out of sight first.
    co_await Seconds(overlayType == LEADERBOARD || overlayType == LVRANKING ? 0.4f : GetPace().afterLong);
    Remove(std::exchange(objTmp, nullptr));
    ReturnToTab();
    waitAnim = false;
}

// Shared by SlideOut and a SlideIn that came to nothing. Raising activeInScene lets the back key
// through again.
void OlderShell::ReturnToTab() {
    overlayType = MergeSceneType::NONE;
    StateSwichAnimControl::SetCurrentSceneSwitchActive(currenTab);
    StateSwichAnimControl::Instance()->activeInScene = true;
    ActiveBtnTop();
}

void OlderShell::CallLoadScene() {
    After(this, 0, [this] { Instantiate(TemplateOf(MergeSceneType::LVRANKING), root); });
}

void OlderShell::OnKeyBack() {
    const auto state = StateSwichAnimControl::Instance();
    // Anything still moving swallows the key. Otherwise one layer goes at a time: with CHALLENGE
    // open over SOCIAL, the first press closes the overlay, the second slides to SONGLIST, and the
    // third reaches LeaveSongList.
    if (waitChange || waitAnim || state->docRunning || state->ngangRunning || !state->activeInScene) return;
    if (objTmp) return Close(overlayType);
    if (currenTab != MergeSceneType::SONGLIST) return SwitchTab(MergeSceneType::SONGLIST, {});
    LeaveSongList();
}

// ---- what panels and overlays ask of the shell

void OlderShellButtons::Describe(TypeBuilder<OlderShellButtons>& t) {
    using B = OlderShellButtons;
    t.Base<Component>();
    t.Operations<&B::OpenSettingTab, &B::OpenLeaderBoard, &B::OpenChallenge>();
}

void ChallengeListSceneController::Describe(TypeBuilder<ChallengeListSceneController>& t) {
    using C = ChallengeListSceneController;
    t.Base<Component>();
    t.Operations<&C::CloseScene, &C::OpenOnlineMenu, &C::OpenEvents>();
}

// Finds the shell by walking up the parents, so the overlay has to hang below it, as those made
// under root do.
void ChallengeListSceneController::CloseScene() { Object()->GetInParents<OlderShell>()->ChallengeBack(); }
void ChallengeListSceneController::OpenOnlineMenu() { Object()->GetInParents<OlderShell>()->OpenOnlineMenu(); }

void ChallengeListSceneController::OpenEvents() {
    SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3, navigation::MergeSceneType::BATTLE_MODE);
}

void OnlineMenuOverlay::Describe(TypeBuilder<OnlineMenuOverlay>& t) {
    t.Base<Component>();
    t.Operation<&OnlineMenuOverlay::CloseScene>();
}

void OnlineMenuOverlay::CloseScene() { Object()->GetInParents<OlderShell>()->OnlineMenuBack(); }

}  // namespace home
