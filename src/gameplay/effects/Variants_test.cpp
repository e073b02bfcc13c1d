// What feature flags and A/B tests show in place of the packaged effects must not change how a song is played.
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "config/AbtestController.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "config/remote/AbTests.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/CameraOffset.h"
#include "engine/draw/ParticleSystem.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/PerfectArea.h"
#include "gameplay/effects/bars/BarVisual.h"
#include "gameplay/effects/hud/StarSongCard.h"
#include "gameplay/effects/line/PerfectZone.h"
#include "gameplay/effects/stages/ComboVFXController.h"
#include "gameplay/effects/stars/StarCrown3DController.h"
#include "gameplay/effects/tap/GamePlayTapEffect.h"
#include "gameplay/effects/tap/LongNoteHoldIdleEffect.h"
#include "gameplay/testing/SongScene.h"
#include "gameplay/tiles/short/TileShort.h"
#include "gameplay/tiles/wide/TileSpam.h"
#include "themes/core/ThemeController.h"

namespace gameplay {
namespace {

using config::FeatureConfig;

// The test has a single option.
Shared<config::AbTestModel> AbTest(const char* name, const char* option) {
    const auto test = MakeShared<config::AbTestModel>();
    test->abName = name;
    test->listData = {option};
    return test;
}

void JoinAbTest(const char* name, const char* option) {
    // Replaces the whole list, so this is the only test that the player is in.
    config::AbtestController::Instance()->listAllAbtestModel = {AbTest(name, option)};
}

void SelectThemes(FeatureConfig&) {
    JoinAbTest("AB_THEME_SELECTION", "{}");
    // `PlayWith` sets it back at the end of the song, so that the next variant does not inherit
    // it.
    Device().reachability = Reachability::Local;  // offline the test does not run
}

void Shake(FeatureConfig& flags) {
    flags.CameraShake.Set(true, {true, true, 0.3f, 0.2f});
    flags.NewUIXLongNote.Set(true);
    // A copy of the present settings, in which only the shake is changed; the rest of the wide
    // tiles' behaviour stays as it is packaged.
    auto wide = flags.AllLaneStrongConfig.Config();
    wide.CameraShakeEnabled = true;
    flags.AllLaneStrongConfig.Set(true, wide);
}

void Holds(FeatureConfig& flags, bool explosion, bool particles) {
    // `Set` takes a whole configuration, so the multiplier is carried over and the ticks keep
    // their timing.
    flags.LongNoteHoldTick.Set(true, {flags.LongNoteHoldTick.Config().TimeTickMultiplier, explosion, particles});
}

template <class T>
bool IsShown() {
    return std::ranges::any_of(Scenes::FindAll<T>(false), [](const auto& each) { return each->IsActiveAndEnabled(); });
}

// A bar counts as bouncing once it is drawn more than 1.8 times its height.
bool Bounces() {
    return std::ranges::any_of(Scenes::FindAll<BarVisual>(),
                               [](const auto& bar) { return bar->Object()->LocalScale().y > 1.8f; });
}

// Looks for particle systems by the name of their object. Five particles or fewer do not count as
// busy.
bool IsBusy(const char* name) {
    return std::ranges::any_of(Scenes::FindAll<ParticleSystem>(false), [&](const auto& particles) {
        return particles->Object()->Name() == name && particles->ParticleCount() > 5;
    });
}

// Without `set` it stands for the packaged game. Without `isSeen` there is nothing to look for
// during the song, and only the presses are compared.
struct EffectVariant {
    const char* name;
    void (*set)(FeatureConfig&);
    bool (*isSeen)();  // at some time in the song; never in the packaged game
};

using Bar = config::ProgressBarVariant;
// Each check is used twice: it must hold at some time in the song with its own variant, and at no
// sampled time in the packaged game. A check that also holds without its flag therefore fails the
// test. A new row needs names of objects that the packaged effects do not use.
const EffectVariant EffectVariants[] = {
    {"dissolve", [](auto& f) { f.NewUIXLongNote.Set(true); }, [] { return IsBusy("Gather"); }},
    {"hold", [](auto& f) { Holds(f, false, true); }, IsShown<LongNoteHoldEffectContainer>},
    {"explosion", [](auto& f) { Holds(f, true, false); }, [] { return IsBusy("Shreds"); }},
    {"stages", [](auto& f) { f.ComboVFXConfig.Set(true); }, IsShown<ComboVFXView>},
    {"bar", [](auto& f) { f.NewProgressBar.Set(true, {Bar::New_DefaultPosition, true, true}); }, IsShown<StarSongCard>},
    {"top-bar", [](auto& f) { f.NewProgressBar.Set(true, {Bar::New_TopBar}); }, IsShown<StarSongCard>},
    {"zone", [](auto& f) { f.PerfectZone.Set(true, {config::PerfectZoneType::Area, {}}); }, IsShown<PerfectZone>},
    {"buttons", [](auto& f) { f.PerfectZone.Set(true); }, [] { return !Scenes::FindFirst<PerfectArea>(); }},
    {"wave", [](auto& f) { f.TapBarVisualizer.Set(true); }, Bounces},
    {"equalizer", [](auto& f) { f.TapBarVisualizer.Set(true, {.IsWave = false}); }, Bounces},
    {"bursts", [](auto& f) { f.TapAccuracyVFX.Set(true); }, [] { return IsBusy("Splash"); }},
    {"words", [](auto& f) { f.DefaultTextEffect.Set(false); }, [] { return bool(Scenes::Find("Perfect/Word")); }},
    {"shake", Shake, [] { return CameraOffset::Of(*GamePlayCore::Instance()->cam).has_value(); }},
    {"spin", [](auto&) { JoinAbTest("AB_ANIM_STAR_CROWN_3D", "{}"); },
     [] { return Scenes::FindFirst<StarCrown3DController>()->Object()->FindChild("Sparks")->IsActive(); }},
    {"fever", [](auto&) { JoinAbTest("AB_FEVER_MODE5", "30|off"); },
     [] {
         return IsBusy("FeverTouch") &&
                std::ranges::any_of(GamePlayCore::Instance()->gamePlaySceneController->GetCurTheme()->feverLine,
                                    [](const auto& line) { return line->IsActive(); });
     }},
    {"selection", SelectThemes, config::ConfigABThemeSelection::RunSelectionTheme},
    // These change what comes before the song or after a miss, or belong to its theme.
    {"start", [](auto& f) { f.StartExplode.Set(true, {config::StartExplosionType::Default}); }, nullptr},
    {"layers", [](auto& f) { f.ProgressiveVFX.Set(true); }, nullptr},
    {"shield", [](auto&) { JoinAbTest("AB_GAMEPLAY_SHIELD_V2", ""); }, nullptr},
};

// The lane and grade of each press in a song that has every kind of tile.
std::vector<std::pair<int, HitPrecision>> PlayWith(const EffectVariant& variant) {
    SCOPED_TRACE(variant.name);
    const char* look = std::getenv("LOOK");
    SongScene scene("mountain-king", {.drawing = look != nullptr});
    scene.app.drawsAll = false;
    scene.song->ActionPhase = "DEFAULT";  // not every theme has lines for the fever
    // Flags and tests are set before the scene opens, so that it is built with them.
    if (variant.set) variant.set(*app::Singleton::FeatureConfig());
    std::vector<std::pair<int, HitPrecision>> grades;
    NoteHitPrecisionLogic::OnHitPrecisionDetermined.Add(
        scene.app.Owner(), [&](int lane, HitPrecision grade) { grades.emplace_back(lane, grade); });
    // An exception in the log fails the variant even if the song goes on as before.
    Log::OnEntry.Add(scene.app.Owner(),
                     [](const LogEntry& entry) { EXPECT_NE(entry.kind, LogKind::Exception) << entry.text; });
    if (!scene.Open()) return {};
    const auto& core = scene.core;
    scene.app.RunSeconds(2);
    scene.TapStartTile();
    scene.app.RunUntil([&] { return core->isPlaying; });
    int seen = 0;
    double apart = 0;
    for (int frame = 0; core->isPlaying; ++frame) {
        scene.player->Frame();
        // Spam tiles are left out of the measurement, and of the others only short ones are
        // compared.
        if (const auto next = core->NextTile(); next && !next.As<TileSpam>()) {
            // Compares two distances: how far the tile's middle still is from the sync line, and
            // how far the board will scroll until the note is due. Divided by the speed, their
            // difference is the time by which board and music are apart. At a speed of 10, for
            // instance, a gap of 0.05 makes 0.005 s, which is just too much for the check below.
            // The largest gap of the song is kept.
            const float ahead = next->trans->Position().y + next->tileSizeY / 2 - core->syncLine->Position().y;
            const double due = core->ScrolledBetween(core->elapsedTime, core->DueTime(*next->noteData));
            if (next.As<TileShort>()) apart = std::max(apart, std::abs(ahead - due) / core->currentCameraSpeed);
        }
        // The searches go through the whole scene, so they are made on every sixth frame only, and
        // those for the packaged game on every sixtieth.
        if (frame % 6 != 0) continue;
        for (const auto& other : EffectVariants)
            if (!variant.set && other.isSeen && frame % 60 == 0) EXPECT_FALSE(other.isSeen()) << other.name;
        // Looks from frame 901 on, and stops after the fourth sighting, which is the one that is
        // drawn if a picture is wanted. A variant without a check counts as seen at once, so the
        // expectation below holds for it as well.
        const bool isSeen = seen < 4 && frame > 900 && (!variant.isSeen || variant.isSeen());
        if (isSeen && ++seen == 4 && look) scene.app.WritePicture(Format("{0}/variant-{1}.png", look, variant.name));
    }
    EXPECT_GT(seen, 0);
    EXPECT_FALSE(core->isEnded);
    EXPECT_LT(apart, 0.005) << "seconds between board and music";
    // Gives effects that are still running time to end. The camera must then have its usual size
    // and no offset left from a shake.
    scene.app.RunSeconds(1);
    EXPECT_EQ(core->cam->orthographicSize, 9.6f);
    EXPECT_FALSE(CameraOffset::Of(*core->cam));
    EXPECT_FALSE(IsShown<GamePlayTapEffect>()) << "all are back in their pools";
    Device().reachability = Reachability::None;
    return grades;
}

TEST(EffectVariants, PlayASongAsThePackagedGameDoes) {
    const auto packaged = PlayWith({"packaged", nullptr, nullptr});
    // Without this, a packaged game that did not open would give an empty list, and variants that
    // fail in the same way would seem to match it.
    ASSERT_GT(packaged.size(), 100u);
    // Lane and grade of every press must be the same and in the same order; a single press graded
    // otherwise fails the variant.
    for (const auto& variant : EffectVariants) EXPECT_EQ(PlayWith(variant), packaged) << variant.name;
}

// It has no row above, for only a press far from the line moves it.
TEST(EffectVariants, TheMovingLineGoesToTheFirstPressAndTheSongIsPlayedThere) {
    SongScene scene("mountain-king");
    scene.song->ActionPhase = "DEFAULT";
    // The list is set as a whole because `JoinAbTest` would leave only one of the two tests in it.
    config::AbtestController::Instance()->listAllAbtestModel = {AbTest("AB_PERFECT_LINE_OPTIMIZATION3", "{}"),
                                                                AbTest("AB_MOVING_PERFECT_LINE", "{}")};
    ASSERT_TRUE(scene.Open());
    config::ConfigManager::Instance()->configsFrb->isStaticPerfectLine = false;
    const auto& core = scene.core;
    // Measured from the bottom of the board, so that its scrolling does not enter into the
    // comparison.
    const auto height = [&](const Ref<SceneObject>& which) { return which->Position().y - core->bottom->Position().y; };
    scene.app.RunSeconds(2);
    const float usual = height(core->perfectLine);
    scene.TapStartTile();
    // Waits until the middle of the first tile is less than 4 above the usual line, and presses it
    // there, much earlier than usual.
    ASSERT_TRUE(scene.app.RunUntil(
        [&] { return core->isPlaying && height(core->NextTile()->trans) + core->tileSizeY / 2 < usual + 4; }));
    scene.TapNext();
    scene.PlayFor(4);
    const float moved = height(core->perfectLine);
    // The tile moves on in steps from frame to frame, so the press is not exactly at 4 and the
    // line is given some room. The area around it must follow the line closely.
    EXPECT_NEAR(moved, usual + 4, 0.7);
    EXPECT_NEAR(height(Scenes::FindFirst<PerfectArea>()->Object()), moved, 0.01);

    // Presses so far that were not perfect. The number must be the same after the pass, which
    // means that every later press was perfect at the new height: 5 hits with 4 perfect leave 1,
    // and so do 120 with 119.
    const int imperfect = Counter::tile_hit - Counter::perfect;
    ASSERT_TRUE(scene.PlayPass());
    EXPECT_FALSE(core->isEnded);
    // Makes sure that enough tiles were hit for the comparison to mean something.
    EXPECT_GT(*Counter::tile_hit, 100);
    EXPECT_EQ(Counter::tile_hit - Counter::perfect, imperfect);
}

}  // namespace
}  // namespace gameplay
