/*
 * Runs the start of the game as a table of coroutine steps that GoOn awaits one after another.
 * OnStart enters the table at its beginning and Retry at the step that failed, because nextStep is
 * a member and moves on after a success alone. Steps hand their results on through shared services
 * such as ConfigManager and Settings, so their order matters: remote configuration comes before
 * texts and variants, and these come before the tables. The counter dataStep drives the bar of the
 * splash. At the end AccessGame asks OnFrame to fill that bar, waits for it and then opens the
 * first screen.
 */
#include "start/GameInitializer.h"

#include "ads/AdHelper.h"
#include "ads/AdsHelperV2.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/MyFireBaseAnalytic.h"
#include "analytics/SentrySDKHelper.h"
#include "analytics/consent/CMPWrapper.h"
#include "analytics/store/SQLiteDBCleaner.h"
#include "analytics/store/SQLiteEventMigration.h"
#include "analytics/store/SQLiteService.h"
#include "analytics/telemetry/FPSTracker.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/kit/WebUtils.h"
#include "app/registry/OffloadFeaturesManager.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressablesLoader.h"
#include "battle/client/SocketIOManager.h"
#include "config/ConfigManager.h"
#include "config/FireBaseConfigManager.h"
#include "config/GameConst.h"
#include "config/GameSettingInitial.h"
#include "config/LazyConfigLoader.h"
#include "config/device/GeoLocationManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/flags/RemoteConfigManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "config/remote/MenuConfig.h"
#include "config/remote/ReadSetting.h"
#include "content/LykHelper.h"
#include "devtools/channel/FirebaseDatabaseService.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "events/EventTools.h"
#include "events/parties/PartyManager.h"
#include "gameplay/effects/moods/DynamicMoodchangeLoader.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/FinishedPass.h"
#include "player/session/GlobalService.h"
#include "player/session/LogActionService.h"
#include "player/session/UserProfileServices.h"
#include "rankings/seasons/APIRankingController.h"
#include "social/FacebookSDKHelper.h"
#include "social/notifications/FirebaseMessageService.h"
#include "social/notifications/LocalPushManager.h"
#include "social/notifications/LocalPushRemoteConfig.h"
#include "songs/audio/AudioDeviceDetector.h"
#include "songs/catalogue/GenreController.h"
#include "songs/own/LocalSong.h"
#include "start/EnhanceLoadingController.h"
#include "start/IntroAnalytics.h"
#include "start/roots/RootScopes.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/SceneManager.h"

namespace app {

using analytics::AnalyticsHelper;
using config::ConfigManager;
using config::FireBaseConfigManager;
using config::GameConst;
using config::GameSettingInitial;
using player::GlobalService;
using player::PlayerDataService;

namespace {

// For services that the game can do without.
Task<> Optional(Task<> task) {
    // The await stands inside the try because an exception of a coroutine comes out where it is
    // awaited, not where it is called.
    try {
        co_await task;
    } catch (...) {
        LogCaught();
    }
}

}  // namespace

// Both are defined here and not in the header, where EnhanceLoadingController is just a declared
// name: a unique_ptr needs the complete type to destroy what it holds.
GameInitializer::GameInitializer() = default;
GameInitializer::~GameInitializer() = default;

// ---- from step to step

void GameInitializer::OnStart() {
    // Taken once. Retry leaves it alone, so the loading times reported to analytics include
    // earlier attempts and the time a player spent in front of the retry button.
    start = Time::Real();
    if (splashScreen) splashScreen->Initialize();
    // Nobody awaits this task. GoOn turns the failure of a step into a message on the splash by
    // itself.
    GoOn();
}

// Goes on where GoOn stopped: nextStep still points to the failed step and dataStep is back at its
// value from before that step, which is why the bar is calculated anew here.
void GameInitializer::Retry() {
    if (splashScreen) {
        splashScreen->HideRetryButton();
        splashScreen->CalculateLoadingProgress();
    }
    GoOn();
}

// Walks the table from nextStep. After a failure the index stays, so the next call repeats the
// failed step from its first line and none of the finished ones. A step must therefore stand being
// run twice, including whatever it did before it failed.
Task<> GameInitializer::GoOn() {
    using G = GameInitializer;
    static constexpr Task<> (G::* steps[])() = {
        &G::CheckFreeStorage,
        &G::Init,
        &G::FetchRemoteConfiguration,
        &G::WaitingGeoLocationAndFirebaseRemoteConfig,
        &G::Step_InitializeLocalization,
        &G::LoadCSV_Localize,
        &G::InitAdsV2,
        &G::LoadConfigTutorialSong,
        &G::OnStepDownloadSongConfig,
        &G::StepLoadConfigUserLevel,
        &G::StepLoadConfigSongPack,
        &G::StepDownloadConfigOnlineSongs,
        &G::StepArtistDiscoveryConfig,
        &G::OnStep6,
        &G::FinalStep,
        &G::AccessGame,
    };
    // Reads the old flag and sets it in one go. A second tap on the retry button while the steps
    // are running returns here instead of starting a second walk through the table.
    if (std::exchange(isRunning, true)) co_return;
    for (; nextStep < std::size(steps); ++nextStep) {
        // Kept so that the advances of a failed step don't count twice. If a step begins at 20,
        // moves the bar to 23 and throws, the counter returns to 20 and the repeated step brings
        // it to 23 again, not to 26.
        const int progress = dataStep;
        try {
            co_await (this->*steps[nextStep])();
            // Goes to the increment of nextStep. The catch branches fall through to the break
            // below, which passes the increment by.
            continue;
        } catch (const Failure& failure) {
            // Failure has to be caught before std::exception, from which it descends; otherwise
            // the words meant for the player would be lost.
            Log::Error(lastStep + ": " + failure.what());
            OnInitFailed(failure.what(), failure.told);
        } catch (const std::exception& failure) {
            // When this component has ended, the cancellation leaves the coroutine here, before a
            // failure is reported that is none and before the splash is touched.
            LifeToken().ThrowIfCancelled();
            LogCaught();
            OnInitFailed(failure.what(), "");
        }
        dataStep = progress;
        break;
    }
    // Reached after the last step and after a failed one. If the flag stayed set after a failure,
    // Retry would return without doing anything.
    isRunning = false;
}

// The step in the report is the last name given to CheckAndLogFN, which is "Splash_screen" until
// Init has logged its first event.
void GameInitializer::OnInitFailed(const std::string& errorMessage, const std::string& told) {
    LogGameOpenError(lastStep, errorMessage);
    AnalyticsHelper::LogLoadingResult(analytics::LoadingType::initial_loading, "init_loading", "init_loading",
                                      float(Time::Real() - start), "fail");
    if (!splashScreen) return;
    // A step can fail before LoadCSV_Localize has read the table of texts, so the general message
    // brings its English words along with the key.
    splashScreen->ShowMessage(!told.empty() ? told
                                            : Localization::Get("122", "The game couldn't start.\nPlease try again."));
    splashScreen->ShowRetryButton();
}

// ---- progress and reports

void GameInitializer::UpdateStepProgress() {
    // There is no upper bound here. WaitUntil and OnFrame compare with their limit before they
    // call this.
    dataStep = dataStep + 1;
    if (const auto splash = *home::SplashSceneUGUI::me) splash->CalculateLoadingProgress();
}

// Waits for the next frame only when the current one has used up its 8 ms. With a frame that began
// at 12.000 s, a call at 12.005 returns at once and a call at 12.010 waits. Many small pieces of
// work thus share a frame, while long ones still let the splash be drawn.
Task<> GameInitializer::GiveWay() {
    constexpr double enough = 0.008;
    if (Time::Real() - frameBegan > enough) co_await NextFrame(LifeToken());
}

// Not a coroutine itself: the bar moves during the call, and the returned task holds just the
// possible wait. It must be awaited for the pause to take effect.
Task<> GameInitializer::Advance() {
    UpdateStepProgress();
    return GiveWay();
}

void GameInitializer::OnFrame() {
    // Has to come before the return below, since GiveWay measures from it during the whole start
    // and not just while the bar fills.
    frameBegan = Time::Real();
    if (!needFillProgress || progressFullFilled) return;
    constexpr int AtOnce = 3;  // no faster than the bar's own pace, no slower either: somebody waits for home
    // Fills what is left of the 70 steps once AccessGame has asked for it. From 38 it takes eleven
    // frames: ten bring it to 68, and the last adds two and stops at 70. AccessGame waits for the
    // flag set after the loop.
    for (int i = 0; i < AtOnce && dataStep < totalSteps; ++i) UpdateStepProgress();
    progressFullFilled = dataStep >= totalSteps;
}

// Tests once per frame and returns without waiting if the test already holds. On each 22nd frame
// the bar moves one step while it is below the share: a ceiling of 0.4 lets it reach 28 of 70.
// There is no time limit here, so a test that might never hold must bring its own.
Task<> GameInitializer::WaitUntil(std::function<bool()> test, float ceiling) {
    for (int frame = 1; !test(); ++frame) {
        if (frame % 22 == 0 && dataStep < totalSteps * ceiling) UpdateStepProgress();
        co_await NextFrame(LifeToken());
    }
}

// The duration is the time since the previous new name. If the last one came at 3.0 s and this one
// at 4.5 s, 1.5 is sent. A repeated name, as after a retry, sends 0 and leaves lastTime as it is,
// so the next new step also counts the failed attempt. The final step sends 0 too.
void GameInitializer::CheckAndLogFN(const std::string& eventName, bool isFinalStep) {
    const double now = Time::Real();
    const bool isNew = eventName != lastStep;
    const float duration = isNew && !isFinalStep ? float(now - lastTime) : 0;
    if (isNew) {
        lastStep = eventName;
        lastTime = now;
        LogV2::LogAppend(Format("{0}: {1:0.00} s (+{2:0.00})", eventName, now, duration));
    }
    if (GlobalService::Instance()->IsNewUser()) {
        AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(eventName, {{"time", float(now)}, {"duration", duration}});
        return;
    }
    // "FN_loading_step1" becomes "loading_step1"; the prefix is also taken off when a space
    // follows it. Init stores session_id before its first event, so events of the steps carry the
    // number of the present session.
    const auto name = Replace(Replace(eventName, "FN_", ""), "FN ", "");
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        name, {{"session_id", Settings::GetInt("session_id", 2)}, {"time", float(now)}, {"duration", duration}});
}

// An event of this kind doesn't mean that the start has stopped: StepArtistDiscoveryConfig also
// sends it for a download that it can replace.
void GameInitializer::LogGameOpenError(const std::string& loadingStep, const std::string& error) {
    const bool isNew = GlobalService::Instance()->IsNewUser();
    AnalyticsHelper::LogOpenGameError(isNew ? "FN_open_game_error" : "open_game_error",
                                      {{"error", error}, {"loading_step", loadingStep}});
}

void GameInitializer::OnPauseApp(bool paused) {
    // From the moment AccessGame sets "FinishAllStep", leaving the game is ordinary and is no
    // longer reported as a stuck start.
    if (paused && _loadingState != "FinishAllStep") FireEventStuckLoadingGame();
}

void GameInitializer::FireEventStuckLoadingGame() {
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::LOADING_STUCK, "step", _loadingState);
}

void GameInitializer::DebugInfo(const std::string& message) { LogV2::Log(message); }

// ---- room on the disk

Task<> GameInitializer::CheckFreeStorage() {
    // Each answer of CHECK AGAIN measures the free space anew, so the loop ends when enough has
    // been cleared or when the player skips.
    for (;;) {
        const auto free = Files::FreeMegabytes();
        if (free >= GameSettingInitial::softLimitMB || co_await SkipsMakingRoom(free)) co_return;
    }
}

Task<bool> GameInitializer::SkipsMakingRoom(std::int64_t freeMegabytes) {
    // The handlers of the buttons hold copies of this source, and whichever is pressed completes
    // the task awaited at the end: true for SKIP, false for CHECK AGAIN.
    const TaskSource<bool> answer;
    // This is the first step, long before the table of texts is loaded, hence the English words
    // beside the key.
    const auto advice =
        Localization::Get("792",
                          "Your device is almost out of space!\nPlease clean up your storage to have at "
                          "least {0}MB to continue.");
    navigation::MessageBoxDataModel box;
    box.message = Format(advice, GameSettingInitial::softLimitMB) + Format("\n\nFree space: {0:N0} MB", freeMegabytes);
    box.messageYes = "CHECK AGAIN";
    box.OnYesButtonComplete = {this, [answer] { answer.Complete(false); }};
    // Between the hard and the soft limit the player may go on regardless. Below the hard limit
    // there is no SKIP, and the back key gets a handler that does nothing, so the box can't be
    // answered that way.
    if (freeMegabytes >= GameSettingInitial::hardLimitMB) {
        box.messageNo = "SKIP";
        box.OnNoButtonComplete = {this, [answer] { answer.Complete(true); }};
    } else {
        box.keyBack = {this, [] {}};
    }
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::MessageBoxPopup, box);
    // The token ends the wait if this component goes away while the box is still open.
    co_return co_await answer.AsTask().With(LifeToken());
}

// ---- the ground that everything stands on

Task<> GameInitializer::Init() {
    MessageBus::Instance()->Initialize();
    co_await Advance();

    GameSettingInitial::Instance()->Initialize();
    navigation::SceneManager::Instance()->Initialize();
    co_await Advance();

    analytics::SQLiteService::SetDatabasePathNative();
    co_await Advance();

    // It stays 0 until the first song has been finished or skipped, however often that was cut off.
    const bool isFirstStart = Settings::GetInt(GameConst::IS_NEW_USER, -1) < 0;
    // The -1 for a missing value is what tells a first start. Writing 0 makes the next start an
    // ordinary one, even if this one is broken off.
    if (isFirstStart) Settings::SetInt(GameConst::IS_NEW_USER, 0);
    // The first start is session 1; a stored 4 becomes 5. It must be written before the first
    // event below, because events of returning players carry this number.
    Settings::SetInt("session_id", isFirstStart ? 1 : Settings::GetInt("session_id") + 1);
    Settings::Flush();
    CheckAndLogFN(AnalyticsHelper::EVENT_FUNNEL_0_SPLASH_SCREEN);
    songs::AudioDeviceDetector::Instance()->RegisterAudioDeviceEvents();
    co_await Advance();

    co_await Advance();
}

// ---- steps 1 and 2: remote config, and where the player is

Task<> GameInitializer::FetchRemoteConfiguration() {
    FireBaseConfigManager::Instance()->InitializeFirebase();
    const auto remote = config::RemoteConfigManager::Instance();
    const auto info = Singleton::GameConfigManager()->GameInfo();
    // Without the forced mode the fetch is merely begun, and the next step waits for its outcome
    // for a limited time. In the forced mode the game doesn't go on until the configuration has
    // arrived.
    if (!info || !info->ForceRemoteConfig()) {
        remote->FetchConfig();
        co_return;
    }
    const TaskSource<bool> fetched;
    // Registered before the fetch begins, since a fetch that ends at once would otherwise find
    // nobody listening.
    remote->OnFetchComplete({this, [fetched](bool worked) { fetched.Complete(worked); }});
    remote->FetchConfig();
    if (co_await fetched.AsTask().With(LifeToken())) co_return;

    // The start has failed by now. The check of the connection just decides which of the two
    // messages the player reads. Retry then begins this step again with a new fetch.
    const TaskSource<bool> reached;
    RunRoutine(WebUtils::CheckInternet({this, [reached](bool isReached) { reached.Complete(isReached); }}));
    const bool hasInternet = co_await reached.AsTask().With(LifeToken());
    throw Failure("no remote configuration",
                  hasInternet ? "Failed to load game. Please tap 'Retry' to try again."
                              : "No internet connection. Please check your internet connection and try again.");
}

Task<> GameInitializer::WaitingGeoLocationAndFirebaseRemoteConfig() {
    CheckAndLogFN("FN_loading_step1");
    Log::Warning("Start Waiting waitingGeoLocation");
    const double began = Time::Real();
    const auto place = config::GeoLocationManager::Instance();
    const auto remote = FireBaseConfigManager::Instance();
    // Also offline, where the fetch ends at once: the packaged A/B options come with it.
    const double limit = Time::Game() + 5;
    // Over when both the location and the remote configuration are settled, or after five seconds
    // at the latest. With the location after 1 s and the configuration after 3 s, the wait ends at
    // 3 s. Offline the location isn't waited for, as no answer can come.
    const auto isOver = [=] {
        const bool waitsForPlace = place->waitingRequest && Device().IsOnline();
        return (!waitsForPlace && remote->fetchCompleteOK) || Time::Game() >= limit;
    };
    co_await WaitUntil(isOver, 0.4f);
    Log::Warning(place->waitingRequest
                     ? "WaitingGeoLocationAndFirebaseRemoteConfig Timeout !!!!!"
                     : Format("WaitingGeoLocationAndFirebaseRemoteConfig Time:: {0}", float(Time::Real() - began)));
    co_await Advance();

    const auto holder = ConfigManager::Instance();
    // The remote variant is taken when the device is online and it has arrived; otherwise the
    // packaged JSON fills a new record. Either way holder->spinoffConfig is set for the code that
    // follows.
    if (Device().IsOnline() && holder->configsFrb->spinoffConfig) {
        holder->spinoffConfig = holder->configsFrb->spinoffConfig;
    } else {
        const auto packaged = MakeShared<config::GameSpinoffConfig>();
        ReadRecord(config::PackagedJson("piano_qx3_config1015"), *packaged);
        holder->spinoffConfig = packaged;
    }
    Guarded([] { player::UserProfileServices::Instance()->Initialize(); });
    // Logged at the end of this step and not at the start of another, so its duration is the time
    // spent waiting here since step 1.
    CheckAndLogFN("FN_loading_step2");
}

// ---- steps 3 and 4: texts

Task<> GameInitializer::Step_InitializeLocalization() {
    CheckAndLogFN("FN_loading_step3");
    co_await Advance();
    // Turns the callback into something to await. It brings no result: whether the texts are
    // usable shows in LoadCSV_Localize, when they are read.
    const TaskSource<> refreshed;
    GameSettingInitial::Instance()->RefreshLocalizationData({this, [refreshed] { refreshed.Complete(); }});
    co_await refreshed.AsTask().With(LifeToken());
}

namespace {

// The player's choice; at the first start the language of the device, if the game speaks it.
std::string ChooseLanguage() {
    if (Settings::GetInt(GameConst::CHECK_LANGUAGE) != 0) return Localization::Language();
    // Set before the language is looked up, so the device is asked just once. A language that
    // isn't supported is not tried again at later starts.
    Settings::SetInt(GameConst::CHECK_LANGUAGE, 1);
    auto language = Device().language;
    // The device and the table of texts spell the two kinds of Chinese differently; without this
    // the lookup below would miss them.
    if (language == "ChineseSimplified") language = "Chinese (Simplified)";
    if (language == "ChineseTraditional") language = "Chinese (Traditional)";
    const auto& supported = ConfigManager::Instance()->configs->supportedLanguages;
    return supported.Has(language) ? language : Localization::Language();
}

}  // namespace

Task<> GameInitializer::LoadCSV_Localize() {
    CheckAndLogFN("FN_loading_step4");
    const auto settings = GameSettingInitial::Instance();
    // An unreadable table is logged and the start goes on, so this step doesn't lead to the retry
    // button for it.
    if (!Localization::Load(settings->LocalizationData))
        LogV2::LogError(LogV2Type::LOG_CONFIG, "The table of texts can't be read");
    co_await Advance();

    Localization::Select(ChooseLanguage());
    co_await Advance();

    // Must follow Select, because the font is set up for the language that is now in effect.
    settings->SetupGameFont(Localization::Language());
    co_await Advance();
}

// ---- step 5: tests of variants, videos

Task<> GameInitializer::InitAdsV2() {
    CheckAndLogFN("FN_loading_step5");
    // Has its place between the wait for remote configuration, whose outcome it reads, and the
    // steps that load tables, whose links and file names it may replace.
    Guarded([this] { SetConfigAbTest(); });
    co_await Advance();

    // The mark holds for one start: it is removed when found, so the start after this one
    // initializes ads again.
    if (Settings::GetInt(GameSettingInitial::isAdInit) == 1) {
        Settings::Delete(GameSettingInitial::isAdInit);
    } else {
        Guarded([] {
            ads::AdHelper::Initialize();
            ads::AdsHelperV2::Init();
        });
    }
    co_await Advance();

    if (GlobalService::Instance()->IsNewUser()) analytics::SegmentationForIRS::SetUserCreationDate();
    co_await Advance();

    if (!GameSettingInitial::Instance()->bDevMode) co_return;
    Guarded([] { social::FirebaseMessageService::Init(); });
    co_await GiveWay();
}

// ---- steps 12 and 13: services

Task<> GameInitializer::OnStep6() {
    CheckAndLogFN("FN_loading_step12");
    co_await Advance();

    // Comes before the rest of this step because it initializes PlayerDataService, which
    // LoadBeforeGameplay uses.
    PrepareServices();
    co_await Advance();

    co_await Optional(InitializeAnalyticService());
    co_await Advance();

    CheckAndLogFN("FN_loading_step13");
    // From here until AccessGame finishes, this is the state reported when the player leaves the
    // game.
    _loadingState = "loadingState_21_OnStep6_TapStream";
    co_await LoadBeforeGameplay();
    co_await Advance();

    Guarded([] { player::LogActionService::Instance()->Init(); });
    co_await Advance();

    // Not guarded like the calls around it: an exception here ends the step and brings up the
    // retry button.
    GlobalService::Instance()->Initial();
    co_await Advance();

    if (songs::LocalSong::IsActiveLocalSong()) Guarded([] { songs::LocalSong::Init(); });
}

void GameInitializer::PrepareServices() {
    // Each service has its own guard, so that one failing doesn't keep the following ones from
    // being initialized. Those reached through Singleton may be absent and are tested first.
    Guarded([] {
        if (const auto features = *Singleton::OffloadFeaturesManager) features->FetchFeaturesEnableStatus();
    });
    Guarded([] {
        if (const auto network = *Singleton::FacebookSDKHelper) network->Initialize();
    });
    Guarded([] {
        if (const auto loader = *Singleton::AddressablesLoader) loader->Initialize();
    });
    Guarded([] { analytics::SentrySDKHelper::Initialize(); });
    Guarded([] {
        battle::SocketIOManager::Instance()->Initialize({.url = ConfigManager::Instance()->configsFrb->newBattleUrl});
    });

    const auto service = PlayerDataService::Instance();
    // The data of the player is needed by the steps that follow, so this call stands outside the
    // guards and a failure stops the start.
    service->Init();
    if (service->forceTutorial) service->SetTutorialState(false);
    Guarded([] {
        const auto& remote = *ConfigManager::Instance()->configsFrb;
        rankings::APIRankingController::Instance()->Initialize(remote.newRankingUrl, remote.tournamentUrl,
                                                               remote.defaultConfig->access_key_ranking);
    });
    const auto& player = *service->GetPlayerData();
    Guarded([] { songs::GenreController::SortedGenre(); });
    Guarded([] { content::LykHelper::Instance()->SignIn(); });
    // A missing id and an empty one are treated alike. An id that the profile already has is kept.
    if (player.appsflyer_id.value_or("").empty())
        service->GetPlayerData()->appsflyer_id = AnalyticsHelper::GetAppsFlyerId();
}

Task<> GameInitializer::InitializeAnalyticService() {
    // A consent form that breaks leaves attribution waiting for good; the game goes on without it.
    using analytics::CMPWrapper;
    const auto started = AnalyticsHelper::Initialize();
    // Keeps waiting while the form is open, or while consent has been given and the initialization
    // is still running. When the form is gone without consent, it stops waiting although the task
    // isn't done.
    const auto isOver = [started] {
        return started.Done() || !(CMPWrapper::IsAsking() || CMPWrapper::ConsentCheckPassed());
    };
    if (!isOver()) co_await Until(isOver, LifeToken());
    // Awaited only when finished, to bring out its exception, which Optional then logs. Awaiting
    // an unfinished task here would undo the way out above.
    if (started.Done()) co_await started;
    CheckAndLogFN(AnalyticsHelper::EVENT_FUNNEL_1_LOADING_START);
    const auto source = Settings::GetText(GameConst::TRACKING_REFERER_SOURCE);
    // The source is sent once per installation. While it is still empty the mark stays 0, so a
    // later start can send it.
    if (Settings::GetInt(GameConst::TRACKING_REFERER_LOGED_EVENT) == 0 && !source.empty()) {
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_REFERER_SOURCE, AnalyticsHelper::EVENT_REFERER_SOURCE,
                                           source);
        Settings::SetInt(GameConst::TRACKING_REFERER_LOGED_EVENT, 1);
    }
    IntroAnalytics::Instance()->LogEventSplashScreenInfo();
}

Task<> GameInitializer::LoadBeforeGameplay() {
    if (ConfigManager::Instance()->configs->enableTapStream) {
        Guarded([] { AnalyticsHelper::InitializeTapStream(); });
        LogV2::Log("Init TapStream");
    }
    const auto player = PlayerDataService::Instance();
    const auto loader = config::LazyConfigLoader::Instance();
    // With the lazy loader the cache is handed over to be built later; otherwise it is built here,
    // before the game is entered.
    if (loader->IsUsingLazyConfigLoader) {
        loader->NextLazyParseConfig.Add(player, &PlayerDataService::BuildCacheCategoryPosition);
    } else {
        Guarded([&] { player->BuildCacheCategoryPosition(); });
    }
    // Held as a member because loading may go on after this method has returned.
    _enhanceLoadingController = std::make_unique<EnhanceLoadingController>();
    _enhanceLoadingController->RegisterLoader<gameplay::DynamicMoodchangeLoader>(false);
    // Added before LoadAllAsync is called, so that a loading that completes at once isn't missed.
    _enhanceLoadingController->OnPreGameplayLoadingCompleted.Add(this, [this] { _isPreGameplayLoaded = true; });
    const auto loading = _enhanceLoadingController->LoadAllAsync();
    // Whichever comes first ends the wait. If the loading finishes without the event, the start
    // still goes on.
    co_await Until([this, loading] { return _isPreGameplayLoaded || loading.Done(); }, LifeToken());
}

// ---- step 14: marks of this start

Task<> GameInitializer::FinalStep() {
    constexpr const char* Opened = GameConst::GAME_OPEN_SESSION_COUNT;
    const int opened = Settings::GetInt(Opened);
    // A new player goes from 0 to 1 and a returning one from 3 to 4. A returning player with 0 has
    // played without being counted and starts at 5.
    const bool isCounted = opened != 0 || GlobalService::Instance()->IsNewUser();
    Settings::SetInt(Opened, isCounted ? opened + 1 : 5);  // older versions did not count
    CheckAndLogFN("FN_loading_step14");
    Guarded([] { social::LocalPushManager::Instance()->Init(); });
    Guarded([] { social::LocalPushRemoteConfig::Instance()->Initialize(); });
    Guarded([] { analytics::FPSTracker::Instance()->Init(); });
    devtools::FirebaseDatabaseService::StartWhenReady();
    Guarded([] { analytics::SQLiteDBCleaner::CheckCleanDB(); });
    Guarded([] { analytics::SQLiteEventMigration::Instance()->MigrateEvents(); });
    Guarded([] {
        if (const auto parties = events::PartyManager::Instance()) parties->Init(events::GameTimeNow);
    });

    const auto& settings = *ConfigManager::Instance()->configsFrb;
    // Build 120 is outdated when the remote configuration asks for 125, and is not when it asks
    // for 120. A build number that can't be parsed counts as 0.
    const bool isOutdated = ParseLong(GameConst::BUILD_NUMBER).value_or(0) < settings.versionCodeForceUpdate;
    if (!isOutdated) {
        UpdateStepProgress();
        const auto player = PlayerDataService::Instance()->GetPlayerData();
        // The token is fetched when the profile has none, and again at each start once this device
        // has stored one. A profile with an id but no stored Push_id is left alone.
        if (player->push_id.value_or("").empty() || !Settings::GetText("Push_id").empty()) {
            const auto token = social::FirebaseMessageService::GetToken();
            player->SetPush_id(token);
            Settings::SetText("Push_id", token);
        }
    }

    if (Device().reachability == Reachability::Local)
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::SEP2_Wifi_Connection);
    if (Device().reachability == Reachability::Mobile)
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::SEP2_Cecullar_Connection);

    constexpr const char* Returned = AnalyticsHelper::EVENT_APPF_RR1;
    // The value has three meanings: -1 for no start so far, -2 for already reported, and otherwise
    // the day of the month of the first start. Starting on the 14th stores 14, another start that
    // day changes nothing, and one on the 15th sends the event and stores -2.
    const int firstDay = Settings::GetInt(Returned, -1);
    const int today = DateTime::Today().Day();
    if (firstDay == -1) {
        Settings::SetInt(Returned, today);
    } else if (firstDay != -2 && firstDay != today) {
        AnalyticsHelper::LogAFAnalyticNotDic(Returned);
        Settings::SetInt(Returned, -2);
    }
    CheckAndLogRetention();
    // Asked last, so that the marks of this start are recorded for outdated builds too.
    // AskForUpdate doesn't return, and AccessGame is therefore not reached.
    if (isOutdated) co_await AskForUpdate();
}

// There is no way past it.
Task<> GameInitializer::AskForUpdate() {
    navigation::MessageBoxDataModel box;
    box.message = Localization::Get("239");
    box.messageYes = Localization::Get("answer.update");
    box.keyBack = {this, [] {}};
    // After the address has been opened the box comes up again, because a player who returns
    // without updating still has the old build. Only the end of this component breaks the loop.
    for (;;) {
        // A new source for each round, as the one already completed would end the next wait at
        // once.
        const TaskSource<> answer;
        box.OnYesButtonComplete = {this, [answer] { answer.Complete(); }};
        navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::MessageBoxPopup, box);
        co_await answer.AsTask().With(LifeToken());
        OpenAddress(ConfigManager::Instance()->configsFrb->linkUpdateGame);
    }
}

void GameInitializer::CheckAndLogRetention() {
    const auto player = PlayerDataService::Instance();
    if (player->session_in_day_0h != 1) return;
    const int day = player->install_day_0h;
    const auto& days = ConfigManager::Instance()->configsFrb->retentionLogDay;
    // The event is sent just for days on the remote list. If that contains 3, the first session on
    // install day 3 sends "retention_r3".
    if (!std::ranges::count(days, day)) return;
    AnalyticsHelper::LogNormalAnalyticParamInt(Format("retention_r{0}", day), "level",
                                               player->GetPlayerData()->Level());
}

// ---- step 15: into the game

Task<> GameInitializer::AccessGame() {
    CheckAndLogFN("FN_loading_step15");
    // The flag is static and outlives this component, so a second initializer in the same run
    // doesn't enter the game again.
    if (accessGame) co_return;
    Settings::SetText(GameConst::LAST_GAME_VERSION, GameConst::BUILD_NUMBER);
    // Hands the bar over to OnFrame, which fills it during the wait below. The game is entered
    // when the bar is full and the root of the game is no longer pending.
    needFillProgress = true;
    progressFullFilled = false;
    co_await Until([this] { return progressFullFilled && !ScenesRootLifetimeScope::IsGameRootPending(); }, LifeToken());
    Guarded(player::FinishedPass::BookLeftOver);

    CheckAndLogFN("FN_loading_step_enterGame", true);
    _loadingState = "FinishAllStep";
    // Started here but awaited at the end, so that the reports and the remaining setup are done
    // while the first screen is being prepared.
    const auto entered = splashScreen->EnterGame();
    AnalyticsHelper::InitFirebaseSegment();
    const float time = float(Time::Real() - start);
    LogV2::Log(LogV2Type::LOG_CONFIG, Format("Total Loading Time:: {0}", time));
    LogV2::LogEnd(LogKind::Info, LogV2Type::LOADING_TIME);
    AnalyticsHelper::LogLoadingResult(analytics::LoadingType::initial_loading, "init_loading", "init_loading", time,
                                      "success");
    Guarded([] { GlobalService::Instance()->LoadGenreData(); });
    auto& settings = *ConfigManager::Instance()->configsFrb;
    // The exchange takes the configuration out of the settings and leaves an empty one behind.
    Guarded([&] { content::LykHelper::UpdateObservability(std::exchange(settings.ObserveConfig, {})); });
    if (settings.showCMPPopup && !analytics::CMPWrapper::ConsentCheckPassed())
        Guarded([] { analytics::CMPWrapper::TryLoadConsentForm(); });
    // Set before the await, so code of the first screen that asks for it already finds the game
    // open.
    accessGame = true;
    if (co_await entered) co_return;
    // Taken back before the throw. Otherwise the repeated step would return at its first test and
    // the player would stay on the splash.
    accessGame = false;
    throw Failure("the first screen can't be shown");
}

void GameInitializer::Describe(TypeBuilder<GameInitializer>& t) {
    using G = GameInitializer;
    t.Base<Component>();
    // Just what is set from outside is described; the counters and flags of a run are left out.
    t.Fields<&G::splashScreen, &G::forceLoadOffline>();
    t.Operation<&G::Retry>();
}
REGISTER_COMPONENT(GameInitializer);

}  // namespace app
