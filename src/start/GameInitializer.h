// Brings the game from its splash to the first screen: one step after the other prepares services and configuration,
// tells analytics how far this player has come ("FN_loading_step1" to 15) and moves the bar of the splash.
//
// What the game can do without is logged when it fails, and passed over. When a step fails that it needs, the splash
// says so and offers a button, which goes on with that step.
#pragma once
#include <stdexcept>

#include "app/Room.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace home {
class SplashSceneUGUI;
}

namespace app {

class EnhanceLoadingController;

struct ConfigCallBack {
    bool result = false;
    std::string data;
    bool isLocal = false;  // the copy of an earlier download
};

class GameInitializer : public Component {
public:
    GameInitializer();
    ~GameInitializer() override;

    // 0 to 1. Services that act on a loaded game wait for 1.
    static float dataProgress() { return static_cast<float>(*dataStep) / totalSteps; }
    static inline Static<bool> accessGame{false};  // the first screen has been there in this run

    void Retry();  // the button of the splash

    void UpdateStepProgress();
    // Returning players are told apart: "loading_step1", and how often they have started the game.
    void CheckAndLogFN(const std::string& eventName, bool isFinalStep = false);
    void LogGameOpenError(const std::string& loadingStep, const std::string& error);
    void FireEventStuckLoadingGame();
    // Of a player who is here for the first time today.
    static void CheckAndLogRetention();

    // A table from its copy on this device, else from its link.
    Task<ConfigCallBack> DownloadGameConfig(bool isSameVersion, std::string localLink, std::string remoteLink);
    // A test of variants may put other tables in the place of the usual ones.
    void SetConfigAbTest();

    void OnStart() override;
    void OnFrame() override;
    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<GameInitializer>& t);

private:
    // Thrown by a step that cannot do what the game needs.
    struct Failure : std::runtime_error {
        // `told` is what the player reads; "" is that the game couldn't start.
        explicit Failure(const std::string& error, std::string told = "")
            : std::runtime_error(error), told(std::move(told)) {}
        std::string told;
    };

    Task<> GoOn();
    void OnInitFailed(const std::string& errorMessage, const std::string& told);
    void DebugInfo(const std::string& message);

    // --- in their order
    Task<> CheckFreeStorage();
    Task<> Init();
    Task<> FetchRemoteConfiguration();
    Task<> WaitingGeoLocationAndFirebaseRemoteConfig();
    Task<> Step_InitializeLocalization();
    Task<> LoadCSV_Localize();
    Task<> InitAdsV2();
    Task<> LoadConfigTutorialSong();
    Task<> OnStepDownloadSongConfig();
    Task<> StepLoadConfigUserLevel();
    Task<> StepLoadConfigSongPack();
    Task<> StepDownloadConfigOnlineSongs();
    Task<> StepArtistDiscoveryConfig();
    Task<> OnStep6();
    Task<> FinalStep();
    Task<> AccessGame();

    void PrepareServices();
    Task<> InitializeAnalyticService();
    Task<> LoadBeforeGameplay();
    Task<bool> SkipsMakingRoom(std::int64_t freeMegabytes);
    Task<> AskForUpdate();
    // Between two pieces of work: lets the splash move when this frame has had enough of them.
    Task<> GiveWay();
    Task<> Advance();  // the same, with the bar one step further
    // The bar moves a little now and then, up to this share of the whole.
    Task<> WaitUntil(std::function<bool()> test, float ceiling);

    Ref<home::SplashSceneUGUI> splashScreen;
    bool forceLoadOffline = false;  // tables come from this device alone

    static constexpr float totalSteps = 70;
    static inline Static<int> dataStep{0};
    std::size_t nextStep = 0;
    bool isRunning = false;

    std::string _loadingState;  // what analytics hear when the player leaves before the end
    double start = 0;           // in seconds since the program began, as the next two
    double lastTime = 0;
    double frameBegan = 0;
    std::string lastStep = "Splash_screen";
    std::string lang = "DEFAULT";  // which variant of the song tables
    std::unique_ptr<EnhanceLoadingController> _enhanceLoadingController;
    bool _isPreGameplayLoaded = false;
    bool needFillProgress = false;
    bool progressFullFilled = false;
};

}  // namespace app
