/*
 * Holds the current tab and carries out changes between panels, requests from the message bus and
 * paths into a tab. InitSceneType records the wanted tab and starts RegisterPanels, which loads
 * that one panel, fills listSceneOrder and ends in BeReady. isInit divides the two phases: before
 * it SetCurrentSceneType just records a tab, afterwards it also announces the change and has
 * SwitchSceneType move the two panels. NavigateIE changes the tab first and then lets FollowPath
 * pass the request to a component inside the panel. The message handlers are subscribed while the
 * component is enabled.
 */
#include "ui/home/shell/ContentSceneController.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/ScenePopupTracking.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "battle/menus/ModeMenuController.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "engine/ui/RectTransform.h"
#include "events/hub/UGUI_Battle.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "ui/home/bars/LayoutController.h"
#include "ui/home/quests/QuestInfoPopup.h"
#include "ui/home/songlist/UGUI_Home.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/tutorials/hints/OnboardingManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/songs/discovery/DiscoveryScrollview.h"

namespace home {

using analytics::ScenePopupTracking;
using app::LogV2;
using app::Message;
using app::MessageBus;
using app::MessageBusType;
using navigation::MainMenuState;
using navigation::MergeSceneType;

REGISTER_COMPONENT(ContentSceneController);

void ContentSceneController::Describe(TypeBuilder<ContentSceneController>& t) {
    using C = ContentSceneController;
    t.Base<Component>();
    t.Fields<&C::listScene, &C::Center, &C::Top, &C::Bot, &C::Left, &C::Right>();
    t.Property<&C::BotOffset, &C::SetBotOffset>("BotOffset");
}

// ---- the start

void ContentSceneController::InitSceneType(MergeSceneType sceneType, Callback<> OnFinishInit) {
    if (isInit) {
        // NONE keeps the current tab here, while at the first start TabFor turns it into HOME.
        if (sceneType != MergeSceneType::NONE) SetCurrentSceneType(TabFor(sceneType));
        GoOn();
        return OnFinishInit();
    }
    // Another call before the panels are ready replaces the tab and the callback, but
    // RegisterPanels is started once.
    SetCurrentSceneType(TabFor(sceneType));
    OnFinishInitScene = OnFinishInit;
    if (!std::exchange(isRegistering, true)) RegisterPanels();
}

MergeSceneType ContentSceneController::TabFor(MergeSceneType wanted) const {
    if (PanelOf(wanted)) return wanted;
    if (wanted != MergeSceneType::NONE) LogV2::LogWarning("No panel for the tab " + ToText(wanted));
    return MergeSceneType::HOME;
}

// A task, for another screen may cover this one meanwhile.
Task<> ContentSceneController::RegisterPanels() {
    co_await FrameEnd(LifeToken());
    // Empty entries go first, so that MyOrder counts without gaps: two panels with an empty entry
    // between them get 0 and 1.
    std::erase(listScene, nullptr);
    for (int i = 0; i < static_cast<int>(listScene.size()); ++i) listScene[i]->MyOrder = i;

    // Kept from before the wait, since _currentSceneType may change while the content loads.
    // BeReady compares the two.
    const auto first = _currentSceneType;
    if (const auto panel = PanelOf(first)) {
        const TaskSource<> loaded;
        panel->LoadContent({this, [loaded] { loaded.Complete(); }});
        // Nothing below runs until the panel answers, so LoadContent has to call back even when it
        // has nothing to load.
        co_await loaded.AsTask().With(LifeToken());
        panel->InitAnimStatus(panel->MyOrder, Anchors());
        // Only its second enabling is a visit. A panel that slides in has been hidden in between; this one has not.
        if (const auto menu = panel->Object()->GetInChildren<battle::ModeMenuController>(true)) {
            menu->Object()->SetActive(false);
            menu->Object()->SetActive(true);
        }
    }
    // The orders have to be known before BeReady sets isInit, because SwitchSceneType refuses a
    // tab without one.
    for (const auto& panel : listScene) RegisterPanel(panel);
    BeReady(first);
}

void ContentSceneController::RegisterPanel(const Ref<LayoutSceneType>& panel) {
    listSceneOrder.Set(panel->mySceneType, panel->MyOrder);
    TellVisibility(panel);
}

void ContentSceneController::TellVisibility(const Ref<LayoutSceneType>& panel) {
    MessageBus::Announce(
        {MessageBusType::SetVisibilityBotBtn, std::vector<Value>{panel->mySceneType, panel->Object()->IsActive()}});
}

void ContentSceneController::BeReady(MergeSceneType loaded) {
    // Called while isInit is still false, so a tab chosen in the callback is just recorded and
    // then dealt with below.
    OnFinishInitScene();
    isInit = true;
    MessageBus::Announce({MessageBusType::OnChangeSceneType, _currentSceneType});
    // SwitchSceneType is called directly, since _currentSceneType already holds the target and
    // SetCurrentSceneType would see no change. With HOME loaded and PROFILE asked for meanwhile,
    // PROFILE is announced and the panels go from HOME to PROFILE.
    if (_currentSceneType != loaded) {
        SwitchSceneType(loaded, _currentSceneType);  // the player was quicker than the content
    } else if (const auto panel = PanelOf(loaded)) {
        panel->TriggerOpenEvent();
        if (loaded == MergeSceneType::ONLINE) EnterOnline();
    }
    GoOn();
}

void ContentSceneController::GoOn() {
    if (navigation::SmoothSwichScene::IsInstanceValid()) navigation::SmoothSwichScene::Instance()->Hide(0.1f, {});
    // The exchange empties navigateData before the request runs, so it is carried out once.
    if (navigateData) NavigateIE(*std::exchange(navigateData, {}));
}

Ref<LayoutSceneType> ContentSceneController::PanelOf(MergeSceneType tab) const {
    // The first match counts. Empty entries are skipped, because InitSceneType gets here before
    // RegisterPanels has removed them.
    for (const auto& panel : listScene)
        if (panel && panel->mySceneType == tab) return panel;
    return {};
}

// ---- from tab to tab

void ContentSceneController::SetCurrentSceneType(MergeSceneType value) {
    // SwitchSceneType needs the old tab and so runs before it is overwritten. Asking for the
    // current tab again moves nothing, but still passes it to ConfigManager.
    if (isInit && value != _currentSceneType) {
        MessageBus::Announce({MessageBusType::OnChangeSceneType, value});
        SwitchSceneType(_currentSceneType, value);
    }
    _currentSceneType = value;
    config::ConfigManager::Instance()->SetCurrentSceneType(value);
}

void ContentSceneController::SwitchSceneType(MergeSceneType current, MergeSceneType next) {
    const auto* order = listSceneOrder.Find(next);
    if (!order) return LogV2::LogError("Fail to init current Scene Type: " + ToText(next));
    for (const auto& panel : listScene) {
        // Going from order 0 to order 3 leaves panels 1 and 2 untouched. The two that move are
        // both given 3, the order of the next tab.
        if (!panel || (panel->mySceneType != current && panel->mySceneType != next)) continue;
        const bool comes = panel->mySceneType == next;
        // Goes ahead of StartAnim and carries the order of the old tab. Where that tab has none,
        // the new order is used in its place.
        if (comes) panel->ComeFrom(listSceneOrder.Get(current, *order));
        panel->StartAnim(*order, Anchors());
        comes ? panel->TriggerOpenEvent() : panel->TriggerCloseEvent();
    }
    if (next == MergeSceneType::ONLINE) EnterOnline();
    if (next == MergeSceneType::HOME) MessageBus::Announce({MessageBusType::SwitchBackToHome});
    if (next == MergeSceneType::QUEST) EnterQuest();
    SetStateHideBottom(LayoutController::HidesBottomBar());
}

void ContentSceneController::SetStateHideBottom(bool isHide) {
    // A value given to SetBotOffset is applied here, at the next call, and not when it is set.
    if (const auto area = GetComponent<RectTransform>())
        area->SetOffsetMin({area->OffsetMin().x, isHide ? 0 : _botOffset});
    MessageBus::Announce(
        {MessageBusType::SetMainMenuState, isHide ? MainMenuState::ShowTopBar : MainMenuState::ShowAll});
}

Task<> ContentSceneController::EnterOnline() {
    const auto panel = PanelOf(MergeSceneType::ONLINE);
    const auto find = [panel] { return panel->Object()->GetInChildren<battle::ModeMenuController>(true); };
    co_await NextFrame(LifeToken());  // by then it is the current tab
    // Ends on either condition, since a player who leaves before the menu has loaded would
    // otherwise keep this waiting. The check below finds out which one it was.
    co_await Until([&] { return _currentSceneType != MergeSceneType::ONLINE || find(); }, LifeToken());
    if (_currentSceneType != MergeSceneType::ONLINE || player::GlobalService::Instance()->isPrivateRoomOnboarding)
        co_return;
    // Where the overlay of hints is off for good, its switch never goes on and says nothing about the menu's guides.
    using Hints = navigation::OnboardingManager;
    if (*Hints::ENABLE_ONBOARDING && !Hints::CanShowOnboarding()) co_return;
    const auto menu = find();
    menu->CheckShowMusicNoteGuideline();
    if (config::ABTestManager::Instance()->IsOnboardingEnabled()) menu->CheckShowOnboarding();
}

// Missions are explained once.
void ContentSceneController::EnterQuest() {
    using analytics::AnalyticsHelper;
    const auto player = player::PlayerDataService::Instance();
    // Tested before the flag is touched, so a player without missions still gets the explanation
    // once they are switched on.
    if (!config::ABTestManager::Instance()->ABTestNextEvolution().isUsingMission) return;
    // Tests and marks in one step; the mark is saved before the popup opens.
    if (std::exchange(player->GetPlayerData()->isQuestTutDone, true)) return;
    AnalyticsHelper::LogNormal(AnalyticsHelper::MISSION_FIRST_SHOWN);
    player->ForceSave(true);
    QuestInfoPopup::Show();
    MessageBus::Announce({MessageBusType::UpdateQuest});
}

// ---- what others ask for

MessageBus::Listeners ContentSceneController::Listeners() {
    using C = ContentSceneController;
    // Built anew for Subscribe and for Unsubscribe, so a handler added here is also removed in
    // OnDisable.
    return {{MessageBusType::SetSceneType, {this, &C::OnSetSceneType}},
            {MessageBusType::JumpToDiscovery, {this, &C::OnJumpToDiscovery}},
            {MessageBusType::ShowBattleRankingTut, {this, &C::OnShowBattleRankingTut}},
            {MessageBusType::SwitchGameMode, {this, &C::OnSwitchGameMode}}};
}

void ContentSceneController::OnEnable() { MessageBus::Subscribe(Listeners()); }

void ContentSceneController::OnDisable() {
    MessageBus::Unsubscribe(Listeners());
    stopSwitch = false;  // it would not hear the introduction's end
}

void ContentSceneController::OnSetSceneType(const Message& message) {
    // A request during an introduction is dropped, not kept for later, and so is a message whose
    // data is no tab.
    if (const auto tab = message.data.Get<MergeSceneType>(); tab && !stopSwitch) SetCurrentSceneType(TabFor(*tab));
}

void ContentSceneController::OnShowBattleRankingTut(const Message& message) {
    // A message without a bool counts as the end of the introduction.
    stopSwitch = message.data.Get<bool>(false);
}

void ContentSceneController::OnJumpToDiscovery(const Message& message) {
    navigation::SV_Root::Instance()->CloseAllPopup();
    SetCurrentSceneType(MergeSceneType::DISCOVERY);
    const auto* category = message.data.Exactly<std::vector<Value>>();
    // The first three values are passed on; with fewer than three the tab opens without a
    // category. They are copied, since ShowCategory waits and may outlast the message.
    if (category && category->size() >= 3) ShowCategory(std::vector<Value>(category->begin(), category->begin() + 3));
}

Task<> ContentSceneController::ShowCategory(std::vector<Value> category) {
    MessageBus::Announce({MessageBusType::ClearStateDiscovery});
    co_await Seconds(config::GameConst::TIME_JUMP_CATEGORY, LifeToken());
    MessageBus::Announce({MessageBusType::ShowCategory, category});
}

// Missions and the shop come and go with the mode; all other tabs stay.
void ContentSceneController::OnSwitchGameMode(const Message&) {
    const auto tests = config::ABTestManager::Instance();
    for (const auto& panel : listScene) {
        if (!panel) continue;
        const auto object = panel->Object();
        // The two groups are recognised by the names of their objects, so renaming one takes it
        // out of this rule.
        if (object->Name() == "QuestGroup") object->SetActive(tests->ABTestNextEvolution().isUsingMission);
        if (object->Name() == "ShopGroup") object->SetActive(tests->EnableCosmeticShop());
        TellVisibility(panel);
    }
}

// ---- to a place inside a tab

Task<> ContentSceneController::Navigate(NavigateData data) {
    if (isInit && Object()->IsActiveInScene()) return NavigateIE(std::move(data));
    // One request can wait. A newer one takes its place, and the older gets onFail so that its
    // sender has an answer. GoOn carries out the one that is left, after loading or when
    // InitSceneType is called again.
    if (const auto replaced = std::exchange(navigateData, std::move(data))) replaced->onFail();
    return ReadyTask();
}

Task<> ContentSceneController::NavigateIE(NavigateData data) {
    const auto target = data.mergeScene;
    // Taken before the tab changes, as the comparison would be false afterwards.
    const bool isElsewhere = target != _currentSceneType;
    if (target == MergeSceneType::DISCOVERY)
        MessageBus::AnnouceHighPriorityMessage({MessageBusType::ClearStateDiscovery});

    const auto panel = PanelOf(target);
    // Comes before the change of tab, so a request without a panel leaves the player on the tab
    // they were on.
    if (!panel) co_return data.onFail();
    // From HOME to PROFILE without a path this stores HOME, with a path PROFILE. From HOME to HOME
    // without a path it stores nothing.
    if (!data.paths.empty() || isElsewhere)
        ScenePopupTracking::StoreCurrentScene(Value(data.paths.empty() ? _currentSceneType : target).ToText());
    if (isElsewhere) {
        SetCurrentSceneType(target);
        co_await Seconds(0.25, LifeToken());
    }
    if (data.paths.empty()) {
        data.onSuccess();
    } else if (!Object()->IsActiveInScene() || !FollowPath(panel, data)) {  // the player may have left home meanwhile
        data.onFail();
        // Else the player would be left on the loading screen.
        if (const auto splash = *SplashSceneUGUI::me) Destroy(splash->Object());
    }
}

// False when nobody in the panel knows the way.
bool ContentSceneController::FollowPath(const Ref<LayoutSceneType>& panel, const NavigateData& data) {
    const auto object = panel->Object();
    // Gives true as soon as there is a guide. The answer is then left to the guide, which finds
    // both callbacks in data.
    const auto hand = [&](const auto& guide) {
        if (guide) guide->Navigate(data);
        return static_cast<bool>(guide);
    };
    switch (data.mergeScene) {
        case MergeSceneType::LEADERBOARD:
        case MergeSceneType::ONLINE:
        case MergeSceneType::PROFILE:
            return hand(object->GetInChildren<battle::ModeMenuController>(true));
        case MergeSceneType::BATTLE_MODE:
            // The content may be loaded after NavigateIE has ended, so object and data are
            // captured by copy. True means here that the answer follows later, from the hub or as
            // onFail.
            panel->LoadContent({this, [object, data] {
                                    const auto hub = object->GetInChildren<events::UGUI_Battle>(true);
                                    hub ? hub->Navigate(data) : data.onFail();
                                }});
            return true;
        case MergeSceneType::HOME:
            return hand(object->GetInChildren<UGUI_Home>(true));
        case MergeSceneType::DISCOVERY: {
            const auto list = object->GetInChildren<songcards::DiscoveryScrollview>(true);
            // The list reports by its return value, so success is called here and not by the
            // guide.
            if (!list || !list->Navigate(data.paths, data.mergeScene != _currentSceneType)) return false;
            data.onSuccess();
            return true;
        }
        default:
            // Tabs not named above, such as QUEST and SHOP, take no path, and NavigateIE answers
            // with onFail.
            return false;
    }
}

}  // namespace home
