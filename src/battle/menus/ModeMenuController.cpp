// The menu's layouts, its buttons and its guidance.
#include "battle/menus/ModeMenuController.h"

#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/client/RoomBoxes.h"
#include "battle/match/MatchRules.h"
#include "battle/seasons/SeasonSettings.h"
#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/DefaultConfigParts.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Settings.h"
#include "engine/motion/After.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/seasons/RankingBattleUser.h"
#include "social/account/SignInWithAppleHelper.h"
#include "songs/unlock/SongGift.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/tutorials/hints/OnboardingManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace battle {

using app::MessageBus;
using app::MessageBusType;
using config::ABName;
using config::AbtestController;
using navigation::PopupID;
using navigation::SV_Root;

namespace {

const config::AbTestNextEvolution& ShardSettings() { return config::ABTestManager::Instance()->ABTestNextEvolution(); }

// Shards open songs; a player who has them all wins none.
bool WinsShards() { return ShardSettings().isUsingSongShard && songs::SongGift::IsAnyLeftForCoins(); }

}  // namespace

// ChooseLayout must come first, because Listen picks its subscriptions by the flags set there.
void ModeMenuController::OnCreate() {
    ChooseLayout();
    Listen();
    loopList->makeRow = {this, &ModeMenuController::MakeRow};
    loopList->onRefresh = {this, &ModeMenuController::Reload};
    loopList->pullsWhenEmpty = false;
}

void ModeMenuController::ChooseLayout() {
    enableRanking = IsRankingEnabled();
    // Without ranking the new layout is used whatever the test says. The old one is left for
    // players who have ranking but are not in the test.
    abtestNewUI = !enableRanking || AbtestController::IsIn(ABName::AB_BATTLE_RANKING_NEWUI);
    abtestRankIntro = IsRankingTutorialEnabled();
    leaderboardObj->SetActive(enableRanking);
    if (oldUI) oldUI->SetActive(!abtestNewUI);
    if (newUI) newUI->SetActive(abtestNewUI);
}

// Subscribes only to what the chosen layout needs: one message without ranking, four with ranking
// in the new layout, and six in the old one, which also takes the top 100 and the user's rank.
void ModeMenuController::Listen() {
    using M = ModeMenuController;
    MessageBus::Subscribe(MessageBusType::PlayerDataSyncFinished, {this, &M::OnPlayerDataSyncFinished});
    if (!enableRanking) return;
    MessageBus::Subscribe(MessageBusType::GetSeasonData, {this, &M::OnGetSeasonData});
    MessageBus::Subscribe(MessageBusType::GetUserSeason, {this, &M::OnUserSeason});
    MessageBus::Subscribe(MessageBusType::GetUserSeasonReward, {this, &M::GetUserSeasonReward});
    if (abtestNewUI) return;
    MessageBus::Subscribe(MessageBusType::GetTop100, {this, &M::OnGetTop100});
    MessageBus::Subscribe(MessageBusType::GetUserRank, {this, &M::OnUserRank});
}

void ModeMenuController::OnEnable() {
    CheckSongShardAbtest();  // songs may have been bought since
    // An enable that finds firstCreated false only sets it and stops here. Later ones go on, so
    // each of them unlocks the buttons, counts a visit and calls InitData.
    if (!std::exchange(firstCreated, true)) return;
    lockClick = false;
    OnlineAnalyticHelper::LogEventOnlineNormal(OnlineAnalyticHelper::ONLINEMODE_CLICK, {{"from", "mainmenu"}});
    OnlineAnalyticHelper::CountMenuVisit();
    InitData();
}

// Leaving may cut the ranking tutorial off between its waits, and then its closing lines never
// run. The tabs are therefore released here, while lockClick stays set until OnEnable clears it.
void ModeMenuController::OnDisable() {
    startTimer = false;
    checkShowTutorial.Stop();
    if (lockClick) MessageBus::Announce({MessageBusType::ShowBattleRankingTut, false});  // or the tabs stay locked
    MusicNoteGuideline->SetActive(false);
}

bool ModeMenuController::useLogin() {
    return config::ConfigManager::Instance()->configsFrb->useFacebookLogin() ||
           social::SignInWithAppleHelper::IsActive();
}

// ---- shards

void ModeMenuController::ShowPrizes() {
    const bool winsShards = WinsShards();
    SongShardTag->SetActive(winsShards);
    textShard->SetActive(winsShards);
    quickBattleDesc->SetActive(!winsShards);
    const auto& prizes = ShardSettings().shardClaimPerRank;
    // The shorter of the two lists sets the limit; labels without a prize keep the text they had.
    for (std::size_t i = 0; i < std::min(textPrizes.size(), prizes.size()); ++i)
        textPrizes[i]->SetText("+" + ToText(prizes[i]));
}

// Refreshes the prize display, then caps today's count at the daily limit. The cap depends on the
// shard setting alone, so it also applies to a player who has no songs left to win.
void ModeMenuController::CheckSongShardAbtest() {
    ShowPrizes();
    const auto& settings = ShardSettings();
    if (!settings.isUsingSongShard) return;
    // A reference, so the cap changes the stored count itself: 12 with a limit of 10 becomes 10,
    // while 7 stays 7.
    int& today = ShardsOfToday();
    today = std::min(today, settings.dailyShard);
}

// ---- buttons

void ModeMenuController::QuickMatch() { EnterMatch(false); }
void ModeMenuController::CustomMatch() { EnterMatch(true); }
void ModeMenuController::OnBackMenu() { OpenHome(); }

// Common path of both match buttons; it does nothing while the tutorial holds lockClick. A custom
// match opens the room scene, a quick one the lobby with ROOM_TYPE::RANK.
void ModeMenuController::EnterMatch(bool isCustom) {
    using O = OnlineAnalyticHelper;
    if (lockClick) return;
    // Onboarding is held back just for the call that opens the scene and allowed again below. A
    // return added in between would leave it off.
    navigation::OnboardingManager::SetCanShowOnboarding(false);
    O::LogEventOnlineWithType(O::ONLINEMODE_TYPEMODE_CLICK, isCustom);
    O::location = isCustom ? O::LOCATION::login_cm : O::LOCATION::login_qm;
    const auto scenes = navigation::SceneManager::Instance();
    isCustom ? scenes->OpenScene(navigation::Scenes::RoomPlayer)
             : scenes->OpenScene(navigation::Scenes::Lobby, ROOM_TYPE::RANK);
    navigation::OnboardingManager::SetCanShowOnboarding(true);
}

void ModeMenuController::OnLeaderboardClicked() {
    if (lockClick) return;
    OnlineAnalyticHelper::LogEventOnlineNormal(LEADERBOARD_CLICK);
    SV_Root::Instance()->LoadScreen(PopupID::RankingLeaderboardScreen);
}

void ModeMenuController::ShowInfo() {
    OnlineAnalyticHelper::LogEventOnlineNormal(OnlineAnalyticHelper::BATTLERANKING_INFO_CLICK);
    SV_Root::Instance()->LoadPopup(PopupID::BattleRankingSeasonRulePopup);
}

void ModeMenuController::Navigate(const navigation::NavigateData& data) {
    // An empty path means that this menu was itself the goal. The only further step known here is
    // CUSTOM_MATCH; anything else is reported as a failure.
    if (data.paths.empty()) return data.onSuccess();
    if (data.paths.front() != "CUSTOM_MATCH") return data.onFail();
    CustomMatch();
    // The splash may already be gone, so the Ref is tested first. If it is there, it is removed a
    // second later, over the scene that is being opened.
    if (const Ref<home::SplashSceneUGUI> splash = *home::SplashSceneUGUI::me)
        AfterReal(splash, 1, [splash] { Destroy(splash->Object()); });
    data.onSuccess();
}

// ---- the first visit

void ModeMenuController::CheckShowMusicNoteGuideline() {
    if (!WinsShards() || Settings::GetInt(GUIDELINE_SHOWN) != 0) return CheckAndShowRankingTut();
    OnClickMusicNoteGuideline(true);
    Settings::SetInt(GUIDELINE_SHOWN, 1);
}

void ModeMenuController::OnClickMusicNoteGuideline(bool isOn) {
    MusicNoteGuideline->GetComponent<RectTransform>()->SetAnchoredPosition({});
    const auto sheet = MusicNoteGuideline->Children().front();
    // A closing tween still under way would work against the new one and, at its end, hide a
    // guideline that has just been reopened.
    KillTweens(sheet);
    if (isOn) {
        MusicNoteGuideline->SetActive(true);
        ScaleTo(sheet, Vector3{0.55f, 0.55f, 1}, 0.2f).From(Vector3{0, 0, 1});
    } else {
        // The object is hidden only after the shrinking, or the animation would not be seen.
        ScaleTo(sheet, Vector3{}, 0.2f).OnComplete(this, [this] { MusicNoteGuideline->SetActive(false); });
        // Does not wait for the 0.2 seconds of shrinking. ShowRankingTut pauses 0.35 seconds
        // before it loads its popup, so the sheet has gone by then.
        CheckAndShowRankingTut();
    }
}

// Starts the ranking tutorial if the player is in its test and it is not already running;
// lockClick also keeps a second routine from starting.
void ModeMenuController::CheckAndShowRankingTut() {
    if (!abtestRankIntro || lockClick) return;
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    // A linked account with ranking history marks a player who knows the mode. Writing step 2
    // makes the test for step 0 below fail, so he gets no tutorial.
    if (!profile->facebook_id.empty() && !profile->BattleModeRanking()->history.empty())
        Settings::SetInt(TUTORIAL_STEP, 2);
    if (Settings::GetInt(TUTORIAL_STEP) == 0) checkShowTutorial = RunRoutine(ShowRankingTut());
}

// Locks this menu's match and leaderboard buttons, and announces the same to the tabs, for about
// 0.35 + 1.35 = 1.7 seconds around the popup's opening. The announcements of true and false belong
// together; if the routine is stopped in between, OnDisable sends the second one.
Routine ModeMenuController::ShowRankingTut() {
    lockClick = true;
    MessageBus::Announce({MessageBusType::ShowBattleRankingTut, true});
    co_await Seconds(0.35);
    using Targets = std::vector<Ref<RectTransform>>;
    SV_Root::Instance()->LoadPopup(PopupID::BattleRankingTutorial,
                                   abtestNewUI ? Targets{newRankBtn, newLeaderboardBtn} : Targets{rankBtnRect});
    co_await Seconds(1.35);
    lockClick = false;
    MessageBus::Announce({MessageBusType::ShowBattleRankingTut, false});
}

void ModeMenuController::Describe(TypeBuilder<ModeMenuController>& t) {
    using M = ModeMenuController;
    t.Base<Component>();
    t.Fields<&M::oldUI, &M::newUI, &M::leaderboardObj, &M::seasonTxt, &M::countDownTimer, &M::newTimer, &M::rankBtnRect,
             &M::newRankBtn, &M::newLeaderboardBtn, &M::SongShardTag, &M::textShard, &M::quickBattleDesc>();
    t.Fields<&M::textPrizes, &M::MusicNoteGuideline, &M::loopList, &M::loading, &M::fbObj, &M::dataObj, &M::userUI>();
    // OnClickMusicNoteGuideline is listed because closing comes from outside this code: the call
    // here only ever passes true.
    t.Operations<&M::QuickMatch, &M::CustomMatch, &M::OnBackMenu, &M::OnLeaderboardClicked, &M::ShowInfo,
                 &M::OnClickMusicNoteGuideline>();
}
REGISTER_COMPONENT(ModeMenuController);

}  // namespace battle
