/*
 * Drives today's home screen: it builds the row of tabs, chooses the first one, plays the menu
 * music, dresses the screen for a party and answers messages and the back key. OnSet must run
 * CheckOrderBotItem before InitSceneType, since the first fills the list of panels that the
 * content controller works with. Most tab changes asked for here are not made directly but
 * announced as SetSceneType on the message bus, while navigation requests go to the content
 * controller through Follow and Navigate. Listeners are bound to the enabled state, and loads and
 * routines that end late check again whether their result is still wanted.
 */
#include "ui/home/shell/MergeSceneUI_3.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/LaunchTimeTracker.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "assets/loading/Resources2.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/device/TimeHelper.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Touches.h"
#include "events/EventChallengeHelper.h"
#include "events/PartyListener.h"
#include "events/hub/EventChallengeViewBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestManager.h"
#include "player/session/GlobalService.h"
#include "rankings/RankingsAtHome.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/bars/HomeTabButton.h"
#include "ui/home/bars/LayoutController.h"
#include "ui/home/shell/ContentSceneController.h"
#include "ui/home/shell/PopupSessionController.h"
#include "ui/navigation/RuntimeData.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/layout/CanvasGroupController.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"
#include "ui/songs/SongCardUGUI.h"
#include "ui/songs/discovery/LayoutDiscovery.h"

namespace home {

using analytics::AnalyticsHelper;
using app::LogV2;
using app::Message;
using app::MessageBus;
using app::MessageBusType;
using assets::Resources2;
using config::ConfigManager;
using navigation::MainMenuState;
using navigation::MergeSceneType;
using navigation::SV_Root;
using player::GlobalService;
using player::PlayerDataService;

REGISTER_COMPONENT(MergeSceneUISmoothLoading);
REGISTER_COMPONENT(MergeSceneUI_3);

void MergeSceneUISmoothLoading::Describe(TypeBuilder<MergeSceneUISmoothLoading>& t) {
    t.Base<Component>();
    t.Fields<&MergeSceneUISmoothLoading::plain, &MergeSceneUISmoothLoading::leaving>();
}

void MergeSceneUISmoothLoading::Activate() {
    // The plain picture stands in for the loading effects, so it shows only while that feature is
    // off.
    if (plain) plain->SetActive(!app::Singleton::FeatureConfig()->LoadingScreenVFX.IsEnabled());
    Object()->SetActive(true);
    if (leaving) MoveAnchoredYTo(leaving, 60, 0.2f).With(Ease::OutQuad);
}

void MergeSceneUISmoothLoading::Deactivate() {
    Object()->SetActive(false);
    if (!leaving) return;
    // The tweens are ended before the position is set back; one still running from Activate would
    // move it towards 60 again.
    KillTweens(leaving);
    leaving->SetAnchoredPosition({0, 0});
}

Routine MergeSceneUISmoothLoading::WaitForBoard() {
    const auto scenes = navigation::SceneManager::Instance();
    co_await RealSeconds(1);  // by then the change has begun
    // Without the second's wait above, this test could pass on the scene that is still current
    // before the change begins.
    co_await Until([scenes] { return scenes->CurrentScene != navigation::Scenes::GamePlay; });
    Deactivate();
}

void MergeSceneUI_3::Describe(TypeBuilder<MergeSceneUI_3>& t) {
    using M = MergeSceneUI_3;
    t.Base<SSController>();
    t.Fields<&M::controlLayout, &M::controlContentScene, &M::_groupUserProfile, &M::SmoothSceneChange,
             &M::UICanvasGroup, &M::_botBtnItems, &M::_botSceneTypes, &M::background, &M::bottomImg, &M::vfxParent,
             &M::_topUIRoot, &M::_rootContent>();
    t.Operation<&M::OnProfileClick>();
}

// ---- the screen opens

void MergeSceneUI_3::OnEnable() {
    SSController::OnEnable();
    songcards::SongCardUGUI::LetPlay();
    // Subscribed at each enabling and taken off at each disabling, so a hidden home does not react
    // to messages. Both sides build the list through Listeners, which must therefore return the
    // same entries each time.
    MessageBus::Subscribe(Listeners());
    PlayNewSongShard();
    RunRoutine(PlaySongOfTheDay());
    analytics::LaunchTimeTracker::LogLaunchTime();
    DressForParty();
}

void MergeSceneUI_3::OnDisable() { MessageBus::Unsubscribe(Listeners()); }

void MergeSceneUI_3::OnSet(const Value& data) {
    SSController::OnSet(data);
    // Comes first, because InitSceneType below needs the row of panels. The panels are moved out
    // of _botSceneTypes, so a second OnSet finds them gone and adds none twice.
    CheckOrderBotItem();
    events::EventChallengeHelper::InviteToHub();
    CountLogin();
    // Coming home ends the loading screen that OnShowLoading may have put up; while it is active,
    // OnKeyBack ignores the key.
    if (SmoothSceneChange) SmoothSceneChange->Deactivate();
    const auto config = ConfigManager::Instance();
    // A tab given with the data wins over the remembered one.
    controlContentScene->InitSceneType(data.Get<MergeSceneType>(config->CurrentSceneType()), {});
    const auto tutorial = config->configsFrb->TutorialFlow;
    if (tutorial && tutorial->NeedRearrange()) PlayerDataService::Instance()->ArrangeSongBasedOnData();
    MessageBus::Announce({MessageBusType::OnMergeSceneOpened, Ref<MergeSceneUI_3>(this)});
    rankings::RankingsAtHome::Instance()->OnHomeOpened();
    navigation::RuntimeData::Instance()->OpenHomeScreenProgress.ExecuteAllUIProgress();
}

void MergeSceneUI_3::OnStart() {
    SSController::OnStart();
    // The profile group may be absent or have no button; then there is simply no click to listen
    // to.
    if (const auto avatar = _groupUserProfile ? _groupUserProfile->GetComponent<Button>() : nullptr)
        avatar->OnClick.AddOnce(this, &MergeSceneUI_3::OnProfileClick);
    // Asked once and given to both the bars and the content, so that the two agree about the
    // bottom bar.
    const bool hidesBottom = LayoutController::HidesBottomBar();
    controlLayout->InitState(hidesBottom ? MainMenuState::ShowTopBar : MainMenuState::ShowAll);
    controlContentScene->SetStateHideBottom(hidesBottom);
    if (const auto songs = ConfigManager::Instance()->configSongData()) songs->PushUnplayedSongsToTop();
}

// A tab is there when its feature is on and the scene has a panel for it. The panels stand side by side in this order,
// with discovery as the second.
void MergeSceneUI_3::CheckOrderBotItem() {
    using enum MergeSceneType;
    const auto flags = app::Singleton::FeatureConfig();
    // The order of this table is the order of the row from left to right. A new tab needs a line
    // here, or its button is hidden with a warning.
    const std::pair<MergeSceneType, bool> tabs[] = {
        {HOME, true},
        {LEADERBOARD, flags->Leaderboard.IsEnabled()},
        {BATTLE_MODE, events::EventChallengeHelper::AvailableChallenge() > 0},
        {LEVEL_JOURNEY, flags->PlayerLevelConfig.IsEnabled()},
        {PROFILE, true}};
    // Moves the first entry for a tab out of the list and returns it, or a null reference when
    // there is none. What remains in the list afterwards is what the row does not use.
    const auto take = [](auto& from, const auto& tabOf, MergeSceneType tab) {
        const auto found = std::ranges::find(from, tab, tabOf);
        if (found == from.end()) return typename std::decay_t<decltype(from)>::value_type();
        // Copied before the erase, which makes the iterator invalid.
        const auto taken = *found;
        from.erase(found);
        return taken;
    };
    const auto tabOfPanel = [](const Ref<LayoutSceneType>& panel) { return panel->mySceneType; };
    const auto tabOfButton = [](const Ref<HomeTabButton>& button) { return button->SceneType(); };
    auto& panels = controlContentScene->listScene;
    for (const auto& [tab, isOn] : tabs) {
        // A tab that is off keeps its panel in _botSceneTypes and its button in _botBtnItems, and
        // the loop further down hides that button.
        const auto panel = isOn ? take(_botSceneTypes, tabOfPanel, tab) : Ref<LayoutSceneType>();
        if (!panel) continue;
        panels.push_back(panel);
        const auto button = take(_botBtnItems, tabOfButton, tab);
        // A panel without a button still has its place in the row.
        if (!button) continue;
        button->SetActive(true);
        button->Object()->SetActive(true);
    }
    // Only buttons that no panel claimed are left. One whose tab is in the table is hidden
    // silently, because its feature is off or its panel is lacking; the warning is for types the
    // table does not know.
    for (const auto& button : _botBtnItems) {
        button->Object()->SetActive(false);
        if (std::ranges::find(tabs, button->SceneType(), &std::pair<MergeSceneType, bool>::first) == std::end(tabs))
            LogV2::LogWarning(Format("The menu hides the tab {0}: CheckOrderBotItem lacks it", button->SceneType()));
    }
    const auto discovery = take(_botSceneTypes, tabOfPanel, DISCOVERY);
    if (!discovery) return;
    // The songs come first, also where the scene lists panels that lie behind doors.
    std::ranges::stable_partition(panels, [](const auto& panel) { return panel->mySceneType == HOME; });
    // With HOME, BATTLE_MODE and PROFILE in the row, discovery goes in at index 1 and the others
    // move right. For an empty row the minimum gives 0, so the insertion never goes past the end.
    panels.insert(panels.begin() + std::min<std::ptrdiff_t>(1, std::ssize(panels)), discovery);
}

// By the player's own clock and calendar.
void MergeSceneUI_3::CountLogin() {
    const auto player = PlayerDataService::Instance()->GetPlayerData();
    // Must come before last_login is overwritten, or each opening would look like a second one
    // today. The calendar day counts, not the hours between: 23:50 and then 00:10 are two logins.
    if (!config::TimeHelper::IsToday(DateTime(1970, 1, 1).AddSeconds(double(player->last_login))))
        player::QuestManager::Instance()->CountQuest(player::QuestType::Login, 1, true);
    // Whole seconds from 1970 to the local time, the same reckoning by which the check above turns
    // them back into a date.
    player->SetLastLogin(static_cast<int64_t>((DateTime::Now() - DateTime(1970, 1, 1)).TotalSeconds()));
}

// A song that has just been put together from shards is played at once.
void MergeSceneUI_3::PlayNewSongShard() {
    const auto session = GlobalService::Instance();
    const auto song = session->SongShardPlayCache;
    // The flag is tested last and cleared by the test, so one new song starts one game and the
    // next return home does not start it again. Where the feature is off or no song is set, the
    // flag stays as it was.
    if (!config::ABTestManager::Instance()->ABTestNextEvolution().isUsingSongShard || !song ||
        !std::exchange(session->isPlayNewSongShard, false))
        return;
    session->CurrentSongPlayType = "discovery";
    AnalyticsHelper::LogSongClick(song, "normal");
    session->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "search", "");
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
}

// The menus' music, once after the start of the program.
Routine MergeSceneUI_3::PlaySongOfTheDay() {
    if (*PopupSessionController::firstOpenSongList) co_return;
    const auto session = GlobalService::Instance();
    // The song may not have been chosen yet when home opens, so the routine waits here rather than
    // starting without it.
    co_await Until([session] { return session->songOfTheDayID().has_value(); });
    // One that has just been chosen is on its way to the board.
    if (const auto played = session->CurrentSongPlay(); played && played->id == session->songOfTheDayID()->id)
        co_return;
    const auto song = session->GetSongByLykID(session->songOfTheDayID()->lykId);
    const auto audio = songs::AudioEffectManager::Instance();
    // The intro replaces the song only when the device is online and the setting asks for it.
    // Otherwise the song of the day plays, or nothing if its id is not found.
    if (Device().IsOnline() && ConfigManager::Instance()->configsFrb->showXmasIntro) {
        audio->KillDelayBG();
        audio->PlaySoundIntro();
    } else {
        audio->SetInIntro(false);
        if (song) audio->PlayBGwithCache(song, 0);
    }
}

void MergeSceneUI_3::DressForParty() {
    if (partyEffect) Destroy(partyEffect);
    const auto party = events::PartyListener::CurrentMainMenuFeature();
    // Loading takes time and the party may end or change meanwhile; the callbacks below use this
    // to drop a result that has come too late.
    const auto isOn = [party] { return party == events::PartyListener::CurrentMainMenuFeature(); };
    if (party && vfxParent && events::PartyListener::IsPlainName(party->sceneVfxBundle))
        Resources2::Load_AssetBundle<Template>(party->sceneVfxBundle)
            .Set_OnComplete({this, [this, isOn](const Asset<Template>& effect) {
                                 if (!isOn()) return;
                                 // Home may have been enabled again during the load, so that two
                                 // loads for the same party arrive; the earlier effect goes before
                                 // the new one is made.
                                 if (partyEffect) Destroy(partyEffect);
                                 partyEffect = Instantiate(effect->Root(), vfxParent);
                                 partyEffect->SetLocalScale(1);
                             }});

    if (!background || !bottomImg) return;
    // Kept once, at the first call, before a party has changed anything. Taken later, it could
    // hold a party's look, and there would be no plain one to return to.
    if (!plainLook) plainLook.emplace(background->sprite, bottomImg->color);
    if (!party || IsBlank(party->backgroundUrl)) {
        std::tie(background->sprite, bottomImg->color) = *plainLook;
        return;
    }
    const auto address = party->backgroundUrl;
    // The bar takes its colour at once, while the old background stays until the picture has
    // arrived.
    Resources2::Load_WebCache<Texture>(address).Set_OnComplete(
        {this, [this, isOn, address](const Asset<Texture>& picture) {
             if (isOn()) background->sprite = navigation::ImageFactory::TryGetSprite(address, picture);
         }});
    bottomImg->color = events::PartyListener::HextoColor(party->colorHexCode);
}

// ---- messages

MessageBus::Listeners MergeSceneUI_3::Listeners() {
    using M = MergeSceneUI_3;
    return {{MessageBusType::OnMergeSceneShowLoading, {this, &M::OnShowLoading}},
            {MessageBusType::OnHideMergeSceneUI, {this, &M::OnHideMergeSceneUI}},
            {MessageBusType::OnShowMergeSceneUI, {this, &M::OnShowMergeSceneUI}},
            {MessageBusType::SwitchGameMode, {this, &M::OnSwitchGameMode}},
            {MessageBusType::OnPopupClose, {this, &M::OnPopupClose}},
            {MessageBusType::OnClickSongsBanner, {this, &M::OnClickSongsBanner}},
            {MessageBusType::OnChangeSceneType, {this, &M::OnChangeSceneType}},
            {MessageBusType::OnMergeSceneNavigate, {this, &M::OnMergeSceneNavigate}}};
}

void MergeSceneUI_3::OnShowLoading(const Message&) {
    GlobalService::Instance()->RandomLoadingIcon();
    if (SmoothSceneChange) SmoothSceneChange->Activate();
}

// At once when the message says "true".
void MergeSceneUI_3::ShowInterface(bool isShown, const Message& message) {
    if (!UICanvasGroup) return;
    // Both spellings count as true; any other text, or none, gives the fade of 0.1 seconds.
    if (message.data.ToText() == "True" || message.data.ToText() == "true") {
        UICanvasGroup->ToggleOnOff(isShown, false);
    } else {
        UICanvasGroup->ToggleFadeOnOff(isShown, 0.1f, false);
    }
}

void MergeSceneUI_3::OnSwitchGameMode(const Message&) {
    using enum MergeSceneType;
    // Read once before the loop, so a tab change caused by the announcement cannot make a second
    // entry match. Tabs outside this list stay open when the mode is switched.
    const auto current = controlContentScene->CurrentSceneType();
    for (const auto tab : {LEADERBOARD, ONLINE, QUEST, PROFILE, BATTLE_MODE})
        if (tab == current) MessageBus::Announce({MessageBusType::SetSceneType, HOME});
}

void MergeSceneUI_3::OnPopupClose(const Message&) {
    if (player::QuestManager::Instance()->isChanged) SV_Root::Instance()->LoadOverlay(navigation::PopupID::QuestNoti);
}

void MergeSceneUI_3::OnChangeSceneType(const Message& message) {
    const auto tab = message.data.Get<MergeSceneType>();
    // The group with the avatar is hidden on the two tabs named here and comes back on any other.
    Show(_groupUserProfile, tab != MergeSceneType::PROFILE && tab != MergeSceneType::LEVEL_JOURNEY);
}

void MergeSceneUI_3::OnClickSongsBanner(const Message& message) {
    Follow(message.data, "[MergeaSceneUI_3] Fail to navigate when click song banner with exception: ");
}

void MergeSceneUI_3::OnMergeSceneNavigate(const Message& message) {
    Follow(message.data, "[MergeaSceneUI_3] Fail to navigate with exception: ");
}

Task<> MergeSceneUI_3::Follow(Value data, std::string complaint) {
    // way points into data, which is taken by value so that it lives as long as this coroutine,
    // even after the message is gone. Data of another type is ignored.
    const auto* way = data.Exactly<NavigateData>();
    if (!way) co_return;
    try {
        // The message handlers do not wait for the task, so failures have to be caught and logged
        // here. A cancelled navigation has its own handler, ahead of the general one, and is not
        // logged.
        co_await Navigate(*way);
    } catch (const Cancelled&) {  // the screen has gone
    } catch (const std::exception& failure) {
        LogV2::LogError(complaint + failure.what());
    }
}

Task<> MergeSceneUI_3::Navigate(NavigateData data) {
    if (controlContentScene) return controlContentScene->Navigate(std::move(data));
    // Without a content controller the sender still gets its answer, through onFail, and the task
    // is already finished.
    data.onFail();
    return ReadyTask();
}

// ---- the player

void MergeSceneUI_3::OnKeyBack() {
    if (SmoothSceneChange && SmoothSceneChange->Object()->IsActive()) return;  // on the way to a song
    const auto tab = controlContentScene->CurrentSceneType();
    // The key goes back one step: home offers to quit, discovery and an open challenge handle it
    // themselves, and everything else returns to HOME. If the discovery layout or the challenge
    // view is not found, the tab falls through to that last step.
    if (tab == MergeSceneType::HOME) {
        navigation::SceneManager::Instance()->QuitGame();
        return AnalyticsHelper::LogNormalAnalytic("ExitGame_Popup_Show");
    }
    if (tab == MergeSceneType::DISCOVERY)
        if (const auto discovery = Object()->GetInChildren<songcards::LayoutDiscovery>())
            return discovery->PressedBackKey();
    if (tab == MergeSceneType::BATTLE_MODE)  // from a challenge's screen to the cards, like its arrow
        if (const auto challenge = Object()->GetInChildren<events::EventChallengeViewBase>()) return challenge->Close();
    MessageBus::Announce({MessageBusType::SetSceneType, MergeSceneType::HOME});
}

void MergeSceneUI_3::OnProfileClick() {
    if (LayoutController::IsHomeHidden()) return;
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::AVATAR_HOME_CLICK);
    MessageBus::Announce({MessageBusType::SetSceneType, MergeSceneType::PROFILE});
}

void MergeSceneUI_3::OnFocusApp(bool focused) {
    const auto runtime = navigation::RuntimeData::Instance();
    // A copy of the list, so that a listener may add or remove entries while it is being called.
    const auto listeners = runtime->ApplicationFocusHomeScreenListeners;
    for (const auto& listener : listeners)
        if (listener) listener->OnAppFocus(focused);
    runtime->HomeFocusFromBackgroundProgress.ExecuteAllUIProgress();
}

void MergeSceneUI_3::OnFrame() {
    // A shortcut for developers; the player's data is asked for only once the key has been
    // pressed.
    if (Touches::WasKeyPressed(Key::F1) && PlayerDataService::Instance()->GetDevMode())
        MessageBus::Announce({MessageBusType::EndWeeklyChallengeEvent});
}

}  // namespace home
