// Where the player goes once the game is loaded.
#include "analytics/AnalyticsHelper.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Number.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/ui/Touches.h"
#include "player/profile/PlayerDataService.h"
#include "social/notifications/NotificationDeepLink.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"

namespace home {

using analytics::AnalyticsHelper;
using config::ConfigManager;
using config::GameConst;
using navigation::MergeSceneType;
using navigation::SceneManager;
using player::GlobalService;
using player::PlayerDataService;

// Logs the start, covers the screen, loads the menu and then opens either the tutorial song or the
// home tab. The result is read from this object itself: once it is no longer active in the scene,
// the next screen has taken over.
Task<bool> SplashSceneUGUI::EnterGame() {
    const bool isNew = GlobalService::Instance()->IsNewUser();
    if (isNew) Settings::SetInt(AnalyticsHelper::SONG_START_TOTAL, 0);
    CountSession();
    if (isNew) {
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_3_NEW_USER);
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_2_LOADING_END);
        AnalyticsHelper::DelayLog(AnalyticsHelper::EVENT_FUNNEL_4_GAME_START);
    }
    // The menus know one finger only; the board turns the others on again.
    if (ConfigManager::Instance()->configs->USING_CODE_ONOFF_MULTI_TOUCH) Touches::multiTouch = false;

    navigation::SmoothSwichScene::Instance()->Show(true, 0.2f);
    co_await RealSeconds(0.25, LifeToken());
    const auto scenes = SceneManager::Instance();
    scenes->LoadMenuFirst({});
    // WantsTutorial can wipe and save the player's song data, so it is asked just once here. A new
    // player for whom no tutorial song is found goes home like the others.
    const auto song = WantsTutorial() ? TutorialSong() : nullptr;
    if (song) {
        PlayTutorialSong(song);
    } else {
        scenes->OpenScene(navigation::Scenes::MergeSceneUI_3, MergeSceneType::HOME);
    }
    social::NotificationDeepLink::Activate();
    OnGameFinishedLoading->Raise();

    // The way to the next screen takes less than a second to begin; one that cannot be shown gives this one its place
    // back.
    const double begin = Time::Unscaled() + 1;
    // Both conditions are needed: within the first second the splash is still the current scene in
    // the normal case too. Unscaled time keeps the limit independent of the game's time scale.
    const auto isStuck = [=] {
        return Time::Unscaled() > begin && scenes->CurrentScene == navigation::Scenes::SplashScreen;
    };
    co_await Until([this, isStuck] { return isStuck() || !Object()->IsActiveInScene(); }, LifeToken());
    co_return !Object()->IsActiveInScene();
}

// One goes on while the player is away for a short time only.
void SplashSceneUGUI::CountSession() {
    constexpr const char* Began = "sessionTime";  // seconds since 1970
    // A missing or unreadable time becomes 0, which fails the test for at least 1 below and so
    // starts a session.
    const auto last = ParseLong(Settings::GetText(Began)).value_or(0);
    const auto now = static_cast<std::int64_t>(DateTime::UtcNow().UnixSeconds());
    if (last >= 1 && now - last < ConfigManager::Instance()->configs->sessionTime * 60) return;
    Settings::SetText(Began, ToText(now));
    Settings::Flush();
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_START_GAME);
}

// Where new players choose their first songs, the tutorial counts as begun until two have been played.
bool SplashSceneUGUI::WantsTutorial() {
    if (GlobalService::Instance()->IsNewUser()) return true;
    const auto& flow = ConfigManager::Instance()->configsFrb->TutorialFlow;
    // Without a saved value the default of -1 passes this test; only values above 1 rule the
    // tutorial out.
    if (!flow || !flow->NeedRearrange() || Settings::GetInt(GameConst::IS_NEW_USER, -1) > 1) return false;
    // This has to come before the clearing below, or progress would be lost with no song to play
    // instead.
    if (!TutorialSong()) return false;  // the start has read none, for the flow came too late
    const auto service = PlayerDataService::Instance();
    if (service->GetPlayerData()->PlayerSongCount() > 1) {
        service->SetTutorialDone(true);
        return false;
    }
    service->ClearSongData();
    service->ForceSave(true);
    return true;
}

// The song named by the feature flag goes first. If the flag is off or the lookup finds nothing,
// the first record is taken, so the result is null only when the table is absent or empty.
SplashSceneUGUI::Song SplashSceneUGUI::TutorialSong() const {
    const auto& songs = ConfigManager::Instance()->configTutorialSongData;
    if (!songs || songs->IsEmpty()) return nullptr;
    const auto flags = app::Singleton::FeatureConfig();
    const auto chosen = flags->TutorialConfig.IsEnabled()
                            ? songs->GetSongDataItemById(flags->TutorialConfig.Config().AutoPlaySongId)
                            : nullptr;
    return chosen ? chosen : songs->records.front();
}

void SplashSceneUGUI::PlayTutorialSong(const Song& song) {
    const auto session = GlobalService::Instance();
    // Taken once, so that the two funnel events below agree although the session and the saved
    // data change between them.
    const bool isNew = session->IsNewUser();
    session->CurrentSongPlayType = "tutorial";
    // The session has to hold the song before the change to the main game is asked for.
    session->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "", "");
    Guarded([&] {
        AnalyticsHelper::LogSongClick(song, "normal");
        AnalyticsHelper::LogSongReplay3StarsMM(song);
        AnalyticsHelper::LogSongStartUnique(true, song);
        const auto holder = ConfigManager::Instance();
        // The song's place in the tutorial table is logged only when the current scene type is
        // home.
        if (holder->CurrentSceneType() == MergeSceneType::HOME)
            AnalyticsHelper::LogSongReplayMM(true, holder->configTutorialSongData->GetIndexSong(song->id), song);
    });
    SceneManager::Instance()->SetSmoothChangeToMainGame();

    const auto service = PlayerDataService::Instance();
    // An assignment, not an addition: whatever stood here before is replaced by this one song, and
    // the save follows at once.
    service->GetPlayerData()->SyncLocalData()->songFirstPlayed = {song->lykID};
    service->ForceSave(true);
    if (isNew) AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_9_PERMISSION_END, "from", "onboarding");
    AnalyticsHelper::LogOnBoarding("Play Song");
    Settings::SetInt(config::GameConst::Onboading, 1);
    Settings::Flush();
    session->onBoardingStep = true;
    if (isNew)
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_9_OPEN_TO_GAMEPLAY, "from", "onboarding");
}

}  // namespace home
