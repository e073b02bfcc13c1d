/*
 * Builds the root scopes and the scenes below them in a small test game, then resolves services
 * from their containers to see what was registered. RootsTest opens the scope of all scenes and
 * hangs scenes written as JSON beneath whatever GetRoot returns, as the scene stack would.
 * PlayScopeTest adds a play scene whose flags can be changed, and FeaturesTest runs the real stack
 * to look at scene changes and at features that refuse to join. Flags, play mode and song counts
 * are read while a scene is being built, so the tests set them first and then build a fresh scene.
 */
#include "analytics/AnalyticsHelper.h"
#include "app/kit/FileUtils.h"
#include "app/kit/GenericLogger.h"
#include "app/registry/Singleton.h"
#include "app/scopes/AppStateCallBack.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "app/signals/GameplaySignals.h"
#include "app/signals/ProjectSignals.h"
#include "config/ConfigManager.h"
#include "config/GameSettingInitial.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "config/flags/RemoteConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/device/Device.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"
#include "engine/testing/TestApp.h"
#include "events/challenge/SongChallengeResult.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/LoseProcesses.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/tiles/IStarCrownBar.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "results/ISongResultProcessor.h"
#include "songs/Session.h"
#include "start/roots/RootScopes.h"
#include "themes/IThemeManager.h"
#include "ui/home/songlist/SongFilters.h"
#include "ui/navigation/stack/SSApplication.h"
#include "ui/navigation/testing/StackForTests.h"

namespace app {
namespace {

using config::ConfigManager;
using config::RemoteConfigManager;
using player::GlobalService;
using player::PlayerDataService;

// A progress bar that does nothing. It is both a component, so that a scene can hold it, and the
// interface that the play scope offers, so that a test can tell which bar was chosen.
class PlainBar : public Component, public gameplay::IStarCrownBar {
public:
    float GetPercentByStar(int) const override { return 0; }
    void UpdateProgress(float, bool) override {}
    void UpdateProgress(float, float, float) override {}
    void SetDefaultSprites() override {}
    void SetCustomSprites(const gameplay::ProgressBarAssets&) override {}
    void SetActive(bool) override {}
};
REGISTER_COMPONENT(PlainBar);

class RootsTest : public testing::Test {
protected:
    // The reachability belongs to the device and outlasts a test. Left online, it would make the
    // next test's root wait for a fetch that nobody starts.
    ~RootsTest() override { Device().reachability = Reachability::None; }

    // A scene as the scene stack loads it.
    Ref<Container> Scene(const std::string& json) {
        // The scope in the JSON takes its parent from here: the game's scope once that is built,
        // else the scope of all scenes.
        const ParentOverride within(scenes->GetRoot());
        scene = BuildTree(ReadJson(json).value(), "test");
        // BuildTree alone only makes the objects; the scope has its container after they have
        // begun.
        World::Get().Begin(*scene, nullptr);
        return scene->GetComponent<LifetimeScope>()->GetContainer();
    }
    void OpenRoot() { scenes = game.Instantiate<ScenesRootLifetimeScope>("services/scenes_root"); }
    // GetRoot returns the scope of all scenes itself while the game's container is missing, so a
    // different answer means that the features are in.
    bool HasFeatures() const { return scenes->GetRoot() != Ref<LifetimeScope>(scenes); }

    TestApp game;
    Ref<ScenesRootLifetimeScope> scenes;
    Ref<SceneObject> scene;
};

TEST_F(RootsTest, EachRootFindsWhatTheOnesAboveItOffer) {
    OpenRoot();
    ASSERT_TRUE(HasFeatures()) << "without a network nothing is waited for";
    const auto root = scenes->GetRoot()->GetContainer();
    EXPECT_TRUE(root->Resolve<AppStateCallBack>());
    EXPECT_EQ(root->Resolve<config::GameSettingInitial>(), config::GameSettingInitial::Instance());
    EXPECT_EQ(root->Resolve<PlayerDataService>(), PlayerDataService::Instance());
    EXPECT_EQ(root->Resolve<GlobalService>(), GlobalService::Instance());
    EXPECT_TRUE(root->Resolve<analytics::AnalyticsHelper>());
    EXPECT_TRUE(root->Resolve<IFileUtility>());
    // Has to stand before the warning is logged, because it counts the lines that come while it
    // lives.
    const LogLines lines;
    root->Resolve<kit::ILogger>()->LogWarning("low on lamps");
    EXPECT_EQ(lines.Count("[WARNING]</color>low on lamps"), 1);

    // Signals climb from a scene to the project.
    std::string heard;
    const auto project = LifetimeScope::ProjectScope()->GetContainer()->Resolve<SignalBus>();
    // The listener sits on the project's bus, while the signal is fired on the bus of a home scene
    // two scopes further down. The project declares ToastSignal, the home scene does not.
    project->Subscribe<ToastSignal>({game.Owner(), [&](const ToastSignal& toast) { heard += toast.Message; }});
    const auto bus = Scene(R"({ "components": [{ "is": "HomeSceneLifetimeScope" }] })")->Resolve<SignalBus>();
    bus->Fire(ToastSignal{.Message = "saved"});
    EXPECT_EQ(heard, "saved");
}

TEST_F(RootsTest, WithANetworkFeaturesWaitForTheirSwitches) {
    const auto service = std::make_shared<RemoteConfigurationStandIn>();
    service->delay = 0.5;
    // A fetch that fails also ends, and the end is what InstallAsync waits for.
    service->failing = true;
    RemoteConfiguration::Use(service);
    Device().reachability = Reachability::Local;
    OpenRoot();
    EXPECT_EQ(scenes->GetRoot(), Ref<LifetimeScope>(scenes));
    // InstallAsync also waits until this instance is valid, so it is called up here although its
    // result is not used.
    ConfigManager::Instance();
    RemoteConfigManager::Instance()->FetchConfig();
    // Shorter than the delay of 0.5 seconds, so the fetch is still under way and the features must
    // still be missing.
    game.RunSeconds(0.4);
    EXPECT_FALSE(HasFeatures());
    EXPECT_TRUE(game.RunUntil([&] { return HasFeatures(); }, 3)) << "also after a fetch that failed";
    // The service is shared by the whole process and would otherwise answer the tests that follow.
    RemoteConfiguration::Use(nullptr);
}

// --- play

class PlayScopeTest : public RootsTest {
protected:
    PlayScopeTest() {
        // Kept in a field, so that a test can change single flags between two scenes.
        flags = Singleton::UseCodeDefaults();
        flags->ReviveVisual.Set(true, {.ReviveVisual = config::ReviveVisual::Mascot});
    }
    Ref<Container> Play() {
        // The names with @ point to the objects with that id further down. All three bars start
        // inactive, so a bar that is active later was switched on by the scope. The fields for
        // grades and combo are not filled, which the scope has to bear.
        return Scene(R"({
            "components": [{ "is": "GameplayLifetimeScope",
                "_gamePlayCore": "@board", "_gamePlaySceneController": "@play",
                "_cosmeticController": "@play", "_themeShop": "@play", "_oldProgressBarObject": "@old",
                "_newDefaultPositionProgressBarObject": "@new", "_newTopPositionProgressBarObject": "@top" }],
            "children": [
                { "template": "gameplay/board", "id": "board" },
                { "id": "play", "components": [
                    { "is": "CosmeticController" }, { "is": "GamePlaySceneController" }, { "is": "ThemeShop" }] },
                { "name": "old", "id": "old", "active": false, "components": [{ "is": "PlainBar" }] },
                { "name": "new", "id": "new", "active": false, "components": [{ "is": "PlainBar" }] },
                { "name": "top", "id": "top", "active": false, "components": [{ "is": "PlainBar" }] }] })");
    }
    // Plays a fresh scene and writes down who answers a lost song, as a word for the kind of each
    // link and then its priority, in the order in which the container gives them. The scene is
    // destroyed again, so that the next call sees changed flags.
    std::string Chain() {
        std::string chain;
        using Link = gameplay::IGameplayProcessChain<gameplay::OnLoseProcessContext>;
        for (const auto& link : Play()->ResolveAll<Link>()) {
            if (link.As<gameplay::GameplayTutorialReviveProcess>()) chain += "free ";
            if (link.As<gameplay::GameplayMechanicReviveProcess>()) chain += "lesson ";
            if (link.As<gameplay::GameplayReviveProcess>()) chain += "offer ";
            if (link.As<gameplay::GameplayOldReviveVisualProcess>()) chain += "old ";
            chain += Value(link->Priority()).ToText() + " ";
        }
        DestroyNow(scene);
        return chain;
    }

    Asset<config::FeatureConfig> flags;
};

TEST_F(PlayScopeTest, OnlyANewPlayerIsRevivedForFree) {
    // A reference into the live configuration: the changes to freeRevive below reach the next
    // scene without being set again.
    auto& flow = ConfigManager::Instance()->configsFrb->TutorialFlow;
    flow = MakeShared<config::TutorialFlowConfig>();
    OpenRoot();
    EXPECT_EQ(Chain(), "free 100 lesson 10 offer -100 ");
    flow->freeRevive = false;
    EXPECT_EQ(Chain(), "lesson 10 offer -100 ");
    flow->freeRevive = true;
    // The free revive is switched on again, yet it is gone from the chain, because the tutorial is
    // done. With ReviveVisual off the old picture takes the place of the offer, at the same
    // priority of -100.
    PlayerDataService::Instance()->SetTutorialDone(true);
    flags->ReviveVisual.Set(false);
    EXPECT_EQ(Chain(), "lesson 10 old -100 ");
}

TEST_F(PlayScopeTest, TheSceneGetsItsServicesBeforeItBegins) {
    OpenRoot();
    const auto container = Play();
    const auto core = container->Resolve<gameplay::GamePlayCore>();
    // The core must have been handed the very controller that the container offers, not a second
    // one.
    EXPECT_EQ(core->gamePlaySceneController, container->Resolve<gameplay::GamePlaySceneController>());
    EXPECT_EQ(container->Resolve<gameplay::ISceneController>().As<gameplay::GamePlaySceneController>(),
              core->gamePlaySceneController);
    EXPECT_TRUE(container->Resolve<gameplay::ICheckHitTile>());
    // Two interfaces, one object: both are turned into the component behind them before they are
    // compared.
    EXPECT_EQ(container->Resolve<themes::IThemeManager>().As<Component>(),
              container->Resolve<themes::IThemeMoodProvider>().As<Component>());

    int offers = 0;
    container->Resolve<SignalBus>()->Subscribe<ShowReviveAdsPopupSignal>(
        {game.Owner(), [&](const ShowReviveAdsPopupSignal&) { ++offers; }});
    // The free revive is for players in the tutorial; with it done, the loss leads to the offer,
    // whose signal is counted here.
    PlayerDataService::Instance()->SetTutorialDone(true);
    core->gamePlaySceneController->ProgressWhenGameLose({});
    EXPECT_EQ(offers, 1);
}

TEST_F(PlayScopeTest, OneProgressBarStays) {
    using enum config::ProgressBarVariant;
    struct Case {
        bool isNew;
        config::ProgressBarVariant variant;
        std::string stays;
    };
    OpenRoot();
    // The variant counts only while the flag is on: the first case names the top bar and still
    // keeps the old one.
    for (const auto& [isNew, variant, stays] :
         {Case{false, New_TopBar, "old"}, Case{true, Old, "old"}, Case{true, New_DefaultPosition, "new"},
          Case{true, New_TopBar, "top"}}) {
        // The scope picks its bar when the scene is created, so a change after Play would come too
        // late.
        flags->NewProgressBar.Set(isNew, {.Variant = variant});
        const auto bar = Play()->Resolve<gameplay::IStarCrownBar>().As<PlainBar>();
        EXPECT_EQ(bar->Object()->Name(), stays);
        EXPECT_TRUE(bar->Object()->IsActive());
        // Inactive bars are counted too, so a result of 1 shows that the other two were destroyed
        // and not just hidden.
        EXPECT_EQ(scene->GetAllInChildren<PlainBar>(true).size(), 1u);
        DestroyNow(scene);
    }
}

// --- menus

TEST_F(RootsTest, TabsForThePlayersOwnSongsComeAfterSomeSongs) {
    const auto flags = Singleton::UseCodeDefaults();
    flags->SongResult.Set(true);
    // The tabs need five started songs and a song played in this session; the three checks below
    // take away one of these at a time.
    flags->CustomSongCategory.Set(true, {.SongStartRequirement = 5, .CustomCategories = config::CustomSongCategory(3)});
    OpenRoot();
    const auto tabs = [&] {
        const auto container = Scene(R"({ "components": [{ "is": "HomeSceneLifetimeScope" }] })");
        EXPECT_TRUE(container->Resolve<home::DefaultSongFilterStrategy>());
        std::string keys;
        // A comma follows each key, so the text shows the number of filters as well as their
        // order.
        for (const auto& filter : container->ResolveAll<home::ISongFilterStrategy>()) keys += filter->Key() + ",";
        DestroyNow(scene);
        return keys;
    };
    GlobalService::Instance()->SetCountSongStart(5);
    EXPECT_EQ(tabs(), ",") << "nothing was played since the start";
    // With five starts already counted, this session is the one thing that was missing, and both
    // tabs appear before the default one.
    GlobalService::Instance()->SetCurrentSessionSongPlay(
        MakeShared<songs::Session>("", "", "", nullptr, 0.0f, 1.0f, 1));
    EXPECT_EQ(tabs(), "Suggested,Your Song,,");
    // One start below the requirement of 5 takes the tabs away again, although the session is
    // still there.
    GlobalService::Instance()->SetCountSongStart(4);
    EXPECT_EQ(tabs(), ",");
}

TEST_F(RootsTest, ChallengesBookTheirResultsThemselves) {
    OpenRoot();
    for (const auto mode : {player::GAME_PLAY_MODE::NORMAL, player::GAME_PLAY_MODE::SONG_CHALLENGE}) {
        // ResultSceneContext reads the mode while it gathers its installers, so it is set before
        // the scene is made.
        GlobalService::Instance()->playmode = mode;
        const auto container =
            Scene(R"({ "components": [{ "is": "ResultSceneLifetimeScope" }, { "is": "ResultSceneContext" }] })");
        const auto processor = container->Resolve<results::ISongResultProcessor>();
        // The cast gives null for the default processor, so the two sides agree in both modes.
        EXPECT_EQ(static_cast<bool>(processor.As<events::SongChallengeSongResultProcessor>()),
                  mode == player::GAME_PLAY_MODE::SONG_CHALLENGE);
        DestroyNow(scene);
    }
}

// --- features

std::string plan;  // what the feature does when it is asked to join

// An installer that joins, declines or throws, as the variable above tells it. When it joins it
// registers itself, so that the test can find it in the container.
class PlannedFeature : public ScriptableObjectInstaller, public IGameLifetimeInstaller {
public:
    bool CanInstall() const override { return plan != "off"; }
    bool TryInstall(ContainerBuilder& builder) override {
        if (plan == "fails") throw std::runtime_error("as planned");
        if (CanInstall()) builder.RegisterInstance(Ref(this));
        return CanInstall();
    }
    static void Describe(TypeBuilder<PlannedFeature>& t) { t.Base<ScriptableObjectInstaller>(); }
};
REGISTER_TYPE(PlannedFeature);

class FeaturesTest : public navigation::StackTest {};

TEST_F(FeaturesTest, ServicesOutliveTheSceneThatBroughtThem) {
    // The mark "keep" carries the root scopes over the change to the second scene; without it they
    // would go with the first.
    File("First", R"({ "children": [{ "template": "services/scenes_root", "keep": true }] })");
    File("Second",
         R"({ "components": [{ "is": "SSRoot" }, { "is": "SSController" }, { "is": "HomeSceneLifetimeScope" }] })");
    Scenes::Load("First");
    app->Step();
    PlayerDataService::Instance()->GetPlayerData()->username = "Ada";
    Ref<LifetimeScope> scope;
    // The scene arrives some frames later, so its scope is taken in the callback and the loop
    // below runs until it is there.
    navigation::SSApplication::LoadLevel("Second", true, false, {app->Owner(), [&](const Ref<SceneObject>& root) {
                                                                     scope = root->GetComponent<LifetimeScope>();
                                                                 }});
    app->RunUntil([&] { return static_cast<bool>(scope); });
    ASSERT_TRUE(scope);
    // The second scene brings no root of its own, so this parent can only be the one that came
    // with the first.
    EXPECT_TRUE(scope->Parent().As<GameRootLifetimeScope>());
    EXPECT_EQ(scope->GetContainer()->Resolve<PlayerDataService>()->GetPlayerData()->username, "Ada");
}

TEST_F(FeaturesTest, AFeatureThatCannotJoinCostsTheOthersNothing) {
    Files::Write(folder + "/settings/planned.json", R"({ "is": "PlannedFeature" })");
    // The settings file was written just now, and the installer list finds it by name only after a
    // new search.
    Files::FindPackagedAgain();
    for (const std::string now : {"on", "off", "fails"}) {
        plan = now;
        const LogLines lines;
        const auto json = ReadJson(R"({ "components": [
            { "is": "GameRootLifetimeScope", "_installers": ["StateViewSignalInstaller", "planned"] }] })");
        const Ref<SceneObject> root = BuildTree(*json, "test");
        World::Get().Begin(*root, nullptr);
        const auto container = root->GetComponent<LifetimeScope>()->GetContainer();
        ASSERT_TRUE(container);
        EXPECT_EQ(static_cast<bool>(container->TryResolve<PlannedFeature>()), now == "on");
        // StateViewSignalInstaller cannot join here and gives one warning each time. The planned
        // feature adds a second when it declines or throws: 1 for "on", 2 for "off" and "fails".
        // As it stands second in the list, it also shows that a refusal before it does no harm.
        EXPECT_EQ(lines.Count("cannot install its dependencies."), now == "on" ? 1 : 2);
    }
}

}  // namespace
}  // namespace app
