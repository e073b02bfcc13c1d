// The packaged themes in the whole gameplay scene. LOOK=folder writes pictures.
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "app/SignalBus.h"
#include "app/registry/OffloadFeaturesManager.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "app/signals/ProjectSignals.h"
#include "config/ConfigManager.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/scene/TreeReader.h"
#include "gameplay/core/Counter.h"
#include "gameplay/testing/SongScene.h"
#include "gameplay/tiles/ITileProvider.h"
#include "gameplay/tiles/TileBase.h"
#include "themes/audio/AudioReact.h"
#include "themes/audio/AudioVisualizer.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/Lake.h"
#include "themes/moods/MoodChangeController.h"
#include "themes/moods/ProgressiveMoodVFXHandler.h"
#include "themes/variants/ThemeWithVideoPlayer.h"

namespace themes {
namespace {

using ::app::MessageBus;
using ::app::MessageBusType;

// A theme counts as packaged when the config lists it and a template file with its lower-case id
// is found.
std::vector<std::string> PackagedThemeIds() {
    std::vector<std::string> ids;
    for (const auto& [id, isDefault] : ::app::Singleton::GameConfigManager()->GameInfo()->CachedThemesInfo())
        if (Files::Packaged("templates/themes/" + Lower(id), {".json"}) != "") ids.push_back(id);
    return ids;
}

// A song scene that wears the given theme. The id goes into the song's ActionPhase before the
// scene is opened, and drawing is on only when LOOK is set.
struct ThemedSong : gameplay::SongScene {
    explicit ThemedSong(const std::string& themeId, const std::string& songId = "ode-to-joy")
        : SongScene(songId, {.drawing = std::getenv("LOOK") != nullptr}) {
        app.drawsAll = false;
        song->ActionPhase = themeId;
    }
    // A failed ASSERT leaves only this method, so callers that must stop too wrap it in
    // ASSERT_NO_FATAL_FAILURE. Until it has got past Open, cosmetics is empty.
    void Begin() {
        ASSERT_TRUE(Open());
        cosmetics = Scenes::FindFirst<CosmeticController>();
        app.RunSeconds(2, 0.1);
        Look(song->ActionPhase + "-start");
        TapStartTile();
    }
    // The mood is announced first and then played, so its effects have the given seconds to show.
    void PlayMood(int mood, double seconds) {
        MessageBus::Announce({MessageBusType::MoodChange, mood});
        PlayFor(seconds);
    }
    void Look(const std::string& name) {
        if (const char* folder = std::getenv("LOOK")) app.WritePicture(folder + ("/theme-" + Lower(name) + ".png"));
    }

    Ref<CosmeticController> cosmetics;
};

// Gathers what a clean run must not log: errors, exceptions, and those warnings that mention a
// .json file. Other warnings are let through, so a test that compares this with an empty list
// doesn't fail on them.
std::vector<std::string> Faults(const LogLines& log) {
    auto faults = log.Texts(LogKind::Error);
    for (const auto& text : log.Texts(LogKind::Exception)) faults.push_back(text);
    for (const auto& text : log.Texts(LogKind::Warning))
        if (text.find(".json") != text.npos) faults.push_back(text);
    std::erase(faults, "FirebaseId is null or empty.");  // nobody is signed in here
    return faults;
}

// One scene per theme goes through calm play, the rising stars and moods, the end of the song and
// a replay. The log is watched from before the start, so a fault at any stage fails the theme
// named by the trace.
TEST(PackagedThemes, EachIsPlayedThroughAllMoodsAndStarsALossAndAReplay) {
    // This app is gone when the lambda returns, before the first scene makes its own.
    const auto ids = [] {
        const TestApp app;
        return PackagedThemeIds();
    }();
    EXPECT_GE(ids.size(), 31u);
    for (const auto& id : ids) {
        SCOPED_TRACE(id);
        ThemedSong run(id);
        const LogLines log;
        ASSERT_NO_FATAL_FAILURE(run.Begin());
        // Position 0 means that the object's name starts with the theme's id, which shows that
        // this theme was loaded and not another in its place.
        ASSERT_EQ(Lower(run.cosmetics->dataTheme->Object()->Name()).find(Lower(id)), 0u);
        run.core->moodMap.clear();  // the test tells them
        run.PlayFor(3.1);
        run.Look(id + "-calm");
        // Steps 1 to 4 bring a background and a mood for 0.3 s each. Steps 5 and 6 bring only a
        // background for 1.8 s, so mood 4 stays on for the pictures that follow.
        for (int step = 1; step <= 6; ++step) {
            MessageBus::Announce({MessageBusType::ActionPhaseBG, step});
            step <= 4 ? run.PlayMood(step, 0.3) : run.PlayFor(1.8);
        }
        run.Look(id + "-chorus");
        run.PlayFor(0.92);
        run.Look(id + "-held");
        ASSERT_TRUE(run.core->isPlaying);
        EXPECT_GT(*gameplay::Counter::perfect, 5);
        // The scene's play is expected to hit perfectly; a lesser hit under one theme would mean
        // that the theme disturbs the play.
        EXPECT_EQ(*gameplay::Counter::great + *gameplay::Counter::good + *gameplay::Counter::bad, 0);

        // Here the app runs without PlayFor until the song has ended, which leads to the replay
        // below.
        ASSERT_TRUE(run.app.RunUntil([&] { return run.core->isEnded; }));
        run.app.RunSeconds(0.3, 0.1);
        const auto scope = run.core->Object()->GetInParents<LifetimeScope>();
        // The signal goes out before the board restarts, through the bus of the scope that the
        // board itself lives in.
        scope->GetContainer()->Resolve<::app::SignalBus>()->Fire(::app::ReplaySignal());
        run.core->ReplayGame();
        run.app.RunSeconds(0.5, 0.1);
        EXPECT_FALSE(run.core->isEnded);
        EXPECT_EQ(Faults(log), std::vector<std::string>());
    }
}

// Checks the package as a whole: each theme has a template with a controller and an icon, and the
// songs name only themes that are there.
TEST(PackagedThemes, HoldEachKindOfThemeAndAllThatSongsName) {
    ThemedSong run("DEFAULT");
    const auto ids = PackagedThemeIds();
    std::set<std::string> kinds;
    for (const auto& id : ids) {
        const auto theme = ReadTemplateAnew("themes/" + Lower(id));
        kinds.emplace(theme->Root()->GetComponent<ThemeController>()->ComponentType().Name());
        EXPECT_TRUE(Assets::Load<Sprite>("theme_icons/" + Lower(id))) << id;
    }
    EXPECT_EQ(kinds.size(), ids.size());  // no two share a class, so none is missing
    // Exactly one match is wanted: 0 means that a song asks for a theme that isn't packaged, 2
    // that an id is listed twice.
    for (const auto& song : config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord())
        EXPECT_EQ(std::ranges::count(ids, song->ActionPhase), 1) << song->songName;
}

// Changes from CIRCULAR to THEME_08 and then to NEW_DEFAULT in one scene, comparing colours before
// and after. The star bar and the lamps belong to the board, so this shows that a theme reaches
// beyond its own objects.
TEST(PackagedThemes, MayDressTheStarBarDimLampsAndWipeFromTheHitLineOn) {
    const auto fillOfBar = [](const ThemedSong& run) {
        return run.core->Object()->FindChild("Camera/StarBar/Fill")->GetComponent<SpriteRenderer>()->color;
    };
    const auto flickLamp = [](const ThemedSong& run) {
        int count = 0;
        const auto lamps = run.core->TileProvider->GetTileByType(gameplay::NoteDataType::Single_Flick, 0, count);
        return lamps.at(0)->sprite->color;
    };
    ThemedSong run("CIRCULAR");
    ASSERT_NO_FATAL_FAILURE(run.Begin());
    const auto rosy = fillOfBar(run);
    EXPECT_EQ(flickLamp(run), Color::White);
    // Puts a theme on as the shop does. The tile set is loaded again after the theme is applied,
    // so that the lamp read afterwards comes from the new theme's set.
    const auto put = [&](const std::string& id) {
        const auto apply = [&](const Ref<IThemeLoader>& loader) {
            run.cosmetics->ApplyThemesByThemeLoader(loader, id);
            run.core->ReloadTileSet();
        };
        run.cosmetics->StartLoadThemeFromShop(id, {run.app.Owner(), apply}, {}, {});
        run.app.RunSeconds(0.3);
    };
    put("THEME_08");
    EXPECT_NE(flickLamp(run), Color::White);
    put("NEW_DEFAULT");
    EXPECT_NE(fillOfBar(run), rosy);
    // The wipe depends on where the hit line is, so the change is announced and given one frame
    // before the material is read.
    MessageBus::Announce(MessageBusType::SyncLineChanged);
    run.app.Step();
    // Viewport height runs from 0 at the bottom to 1 at the top, and the mask's offset from 1 to
    // -1. A line at 0.25 wants an offset of 0.5, one in the middle wants 0.
    const auto line = run.core->cam->WorldToViewport(run.cosmetics->dataTheme->perfectImg->Position()).y;
    EXPECT_NEAR(run.cosmetics->dataTheme->bgSprite->material->GetVector("_MaskOffset").y, 1 - 2 * line, 0.001f);
}

// The same theme is opened without and with the season's flag, so that the snow and the ice are
// shown to come from the flag alone.
TEST(PackagedThemes, HaveSnowAndIceWhileTheSeasonIsOn) {
    for (const bool isWinter : {false, true}) {
        ThemedSong run("THEME_01");
        // Set before Begin, because the theme is made while the scene opens.
        config::ConfigManager::Instance()->configsFrb->showXmasSnow2 = isWinter;
        ASSERT_NO_FATAL_FAILURE(run.Begin());
        run.PlayFor(3.1);
        if (isWinter) run.Look("winter");
        const auto& theme = run.cosmetics->dataTheme;
        EXPECT_EQ(theme->snowLayer->IsActive(), isWinter);
        std::vector<float> floes;
        for (const auto& child : theme->perfectLineObject->Children())
            if (child->Name().starts_with("Ice")) floes.push_back(child->Position().x);
        // An ASSERT, since the fifth floe is read below and a shorter list would be read past its
        // end.
        ASSERT_EQ(floes.size(), isWinter ? 5u : 0u);
        // Five floes have four gaps, so from first to last they span four tile widths.
        if (isWinter) EXPECT_NEAR(floes[4] - floes[0], 4 * run.core->tileSizeX, 0.001f);
    }
}

// Wears five themes in turn and expects the pictures of the first four to be gone at the end.
TEST(PackagedThemes, LeaveNothingBehindWhenTheyAreChanged) {
    ThemedSong run("THEME_02");
    ASSERT_TRUE(run.Open());
    const auto cosmetics = Scenes::FindFirst<CosmeticController>();
    // These references are expected not to keep a sprite alive: they read as null once it is
    // freed, and that is what the last check counts.
    std::vector<Ref<Sprite>> shores;
    for (const std::string id : {"CAT", "XMAS", "THEME_04", "DEFAULT"}) {
        // Taken before the change, so this is the shore of the theme about to go: THEME_02 first,
        // THEME_04 last. Each of these themes must have a Lake for it.
        shores.emplace_back(cosmetics->dataTheme->GetComponent<Lake>()->shore.Get());
        const auto apply = [&](const Ref<IThemeLoader>& loader) { cosmetics->ApplyThemesByThemeLoader(loader, id); };
        cosmetics->StartLoadThemeFromShop(id, {run.app.Owner(), apply}, {}, {});
        run.app.RunSeconds(0.3);
    }
    EXPECT_EQ(cosmetics->dataTheme->Object()->Name().find("default"), 0u);
    EXPECT_EQ(std::ranges::count(shores, nullptr), std::ssize(shores));
}

// Puts a broken clip and a broken picture in front of the packaged ones, and expects the song to
// play on with a still picture first and a background later.
TEST(PackagedThemes, AMissingClipOrPictureCostsOnlyItself) {
    // The process id keeps test runs that go on at the same time out of each other's folder.
    const auto folder = std::filesystem::temp_directory_path() / ("themes-" + std::to_string(getpid()));
    for (const auto* file : {"clips/videos/lights_0.webp", "shores/north.png"}) {
        std::filesystem::create_directories((folder / file).parent_path());
        std::ofstream(folder / file) << "RIFF and nothing more";
    }
    // The folder comes first in the list, so its two broken files are found before the packaged
    // ones, while everything else still comes from the usual roots.
    std::string roots = folder;
    for (const auto& root : PackagedRoots()) roots += ":" + root;
    setenv("GAME_DATA", roots.c_str(), 1);
    // Roots that were found earlier are kept, so they must be looked up again after the variable
    // changes, here and when it is unset.
    Files::FindPackagedAgain();
    {
        ThemedSong run("THEME_04");
        const LogLines log;
        // Not wrapped in an ASSERT, which would leave the test before the variable and the folder
        // are cleared away below.
        run.Begin();
        const auto theme = run.cosmetics->dataTheme.As<ThemeWithVideoPlayer>();
        // While the clip gives no picture, the placeholder must cover for it; after 12 s of play
        // the background has a sprite and the placeholder is off.
        EXPECT_TRUE(theme && theme->_videoPlaceHolder->Object()->IsActive());
        EXPECT_EQ(log.Count("Video can't be decoded"), 1);
        run.PlayFor(12);
        EXPECT_TRUE(run.core->isPlaying);
        EXPECT_TRUE(theme && theme->bgSprite->sprite && !theme->_videoPlaceHolder->Object()->IsActive());
    }
    // The scene has ended with its block, so nothing reads from the folder any more when it is
    // removed.
    unsetenv("GAME_DATA");
    Files::FindPackagedAgain();
    std::filesystem::remove_all(folder);
}

// Follows the sound from the song's player to the bars and the motes, first while it plays and
// then in a pause.
TEST(PackagedThemes, HearTheSongThatThePackagedPlayerPlays) {
    ThemedSong run("CONCERT", "the-entertainer");
    ASSERT_NO_FATAL_FAILURE(run.Begin());
    const auto bars = Scenes::FindFirst<AudioVisualizerManager>();
    const auto motes = Scenes::FindFirst<AudioReact>()->GetComponent<ParticleSystem>();
    float loudest = 0, fastest = 0;
    // Music rises and falls, so the peaks over 600 frames are kept instead of the value of a
    // single frame.
    for (int frame = 0; frame < 600; ++frame) {
        run.player->Frame();
        loudest = std::max(loudest, std::ranges::max(bars->LoudnessValues));
        fastest = std::max(fastest, motes->simulationSpeed);
    }
    EXPECT_GT(loudest, 0.7f);
    EXPECT_GT(fastest, 1.5f);
    // An upper limit as well, since too high a gain would make the motes race.
    EXPECT_LT(fastest, 6);
    run.core->Pause();
    run.app.RunSeconds(3);
    EXPECT_EQ(std::ranges::max(bars->LoudnessValues), 0);
    // Each silent reading takes a fifth off the added speed, so it never stops at once: after 20
    // readings just over 1% is left. Hence 3 s of waiting and a tolerance, where the bars above
    // must be exactly 0.
    EXPECT_NEAR(motes->simulationSpeed, 1, 0.01f);
}

// Mood 4 can show in three ways, chosen by feature flags. Each way gets a scene of its own, where
// its effect must be on and the others off, and all of them must end when the mood falls back to
// 2.
TEST(Chorus, ShowsInMoodFourAsSparksOrAsASkyOrGivesWayToTheLayers) {
    enum Look { Sparks, Sky, Layers };
    for (const Look look : {Sparks, Sky, Layers}) {
        SCOPED_TRACE(look);
        ThemedSong run("LEAVES");  // moods have an object of their own there
        const LogLines log;
        const auto flags = ::app::Singleton::FeatureConfig();
        // The config is copied, changed in one field and set back, so the other fever settings
        // stay as they were.
        auto fever = flags->FeverMode.Config();
        fever.IsEnableBackground = look == Sky;
        flags->FeverMode.Set(true, fever);
        flags->ProgressiveVFX.Set(look == Layers);
        // The services are made only if no earlier scene left them, and are kept across scenes
        // because Begin opens another one.
        const auto services = *::app::Singleton::OffloadFeaturesManager ? nullptr : Instantiate("Singleton");
        // The flags are fetched after they were set and before the scene opens, so that it is
        // built for the chosen look.
        if (services) Scenes::KeepAcrossScenes(services);
        (*::app::Singleton::OffloadFeaturesManager)->FetchFeaturesEnableStatus();
        ASSERT_NO_FATAL_FAILURE(run.Begin());
        run.core->moodMap.clear();
        const auto chorus = Scenes::FindAll<gameplay::ChorusVFX>().front();
        const auto sky = run.core->trans->FindChild("ChorusSky");
        const auto layers = Scenes::FindFirst<ProgressiveMoodVFXHandler>();
        // The handler exists only with the layers on; the checks below use it as the sign of which
        // look is there.
        ASSERT_EQ(static_cast<bool>(layers), look == Layers);

        run.PlayMood(4, 4);
        run.Look("chorus-" + std::to_string(look));
        EXPECT_EQ(chorus->Object()->IsActive(), look == Sparks);
        EXPECT_EQ(sky->IsActive(), look == Sky);
        if (look != Layers) {
            const auto moods = Scenes::FindFirst<MoodChangeController>();
            EXPECT_EQ(moods->moodEffect.back()->IsActive(), look == Sparks) << "they step aside for a sky";
            const auto scope = run.core->Object()->GetInParents<LifetimeScope>();
            const auto signals = scope->GetContainer()->Resolve<::app::SignalBus>();
            // Off comes first and on last, so the effects are visible again for the checks that
            // follow.
            for (const bool on : {false, true}) {
                signals->Fire(::app::VfxToggleSignal{::app::VfxId::MoodEffect, on});
                EXPECT_EQ(moods->_moodEffectParent->IsActive(), on);
                signals->Fire(::app::VfxToggleSignal{::app::VfxId::BGEffect, on});
                EXPECT_EQ(moods->_bgEffect->IsActive(), on);
            }
        }
        if (look == Sparks) {
            // The sparks are placed by the board's own marks: the left root at its left edge, the
            // line's content at its bottom.
            EXPECT_EQ(chorus->_leftRoot->Position().x, run.core->left->Position().x);
            EXPECT_NEAR(chorus->_perfectLineContent[0]->Position().y, run.core->bottom->Position().y, 0.001f);
            // The condition itself moves the player on by a frame each time it is asked, and a hit
            // effect must come alive within 2 s.
            EXPECT_TRUE(run.app.RunUntil([&] { return run.player->Frame(), chorus->_hitEffect[0]->IsAlive(); }, 2));
        }
        if (layers) {
            // Scale times sprite height is the height in the world, so the picture must fill 19.2
            // units whatever its own size is.
            EXPECT_NEAR(layers->Object()->Scale().y * layers->_vfxMainSprite->Size().y, 19.2f, 0.001f);
            // A mood without an entry must leave the layers as the last known mood set them, not
            // clear them.
            run.PlayMood(7, 0.1);  // has no entry
            EXPECT_TRUE(layers->_sideLayer->Object()->IsActive());
        }
        run.PlayMood(2, 0.1);
        EXPECT_FALSE(chorus->Object()->IsActive() || sky->IsActive());
        if (layers) {
            EXPECT_FALSE(layers->_sideLayer->Object()->IsActive());
            EXPECT_EQ(layers->_topLayer->Object()->GetInChildren<ParticleSystem>()->Object()->Name(), "Star");
            // A level far past the end of the list must play the last effect.
            layers->_topLayer->TryPlaying(99);
            EXPECT_TRUE(layers->_topLayer->_layerEffects.back()->IsActive());
        }
        EXPECT_EQ(Faults(log), std::vector<std::string>());
    }
}

}  // namespace
}  // namespace themes
