// Whatever hasty fingers do, on a phone that is put away, turned, switched off and filled up meanwhile: somebody calm
// then finds the way home, and from there into a song.
//
//     SEEDS=1-300 build/game_tests --file=Mishaps_test.cpp            // more journeys
//     SEEDS=309 LOOK=folder build/game_tests --file=Mishaps_test.cpp  // tells all about one, and shows its end
#include "config/ConfigManager.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Touches.h"
#include "player/SavedRecord.h"
#include "player/level/PlayerLevelModel.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Phone.h"
#include "ui/home/journey/LevelTutorialSystem.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {
namespace {

std::string Errors(const LogLines& lines) {
    std::string errors;
    for (const auto& entry : lines.Entries()) {
        const bool isError = entry.kind != LogKind::Info && entry.kind != LogKind::Warning;
        const bool isExpected = entry.text.find("No space left on device") != std::string::npos ||
                                entry.text.ends_with("Ranking  error");  // there is no server
        if (isError && !isExpected) errors += entry.text + "\n";
    }
    return errors;
}

class HastyPlayer : public Phone {
public:
    static constexpr int HighLevel = 12;

    // With servers he is somebody to whom every door is open, and servers and clock have their mishaps too.
    HastyPlayer(int seed, bool isTold, standin::StandInForTests* servers = nullptr)
        : chance(seed), isTold(isTold), servers(servers) {
        isDrawing = isTold && std::getenv("LOOK");
        Resize(sizes[0]);
        if (seed % 4 || servers) KnowTheGame();
        if (servers) ComeFar();
        TurnOn();
        Random::Seed(seed);
    }
    ~HastyPlayer() {
        TurnOff();
        WallClock::Use({});
    }
    void TurnOn() {
        Phone::TurnOn();
        if (servers)
            WallClock::Use({[this] { return today.AddSeconds(Time::Real()); }, [](DateTime) { return Span(); }});
    }

    // Some minutes of the game, mostly faster than any screen.
    void Hurry() {
        struct Act {
            int weight;  // of all
            const char* name;
            void (HastyPlayer::*run)();
        };
        static constexpr Act acts[] = {
            {500, "taps anywhere", &HastyPlayer::TapAnywhere},
            {250, "taps a button", &HastyPlayer::TapButton},
            {50, "throws", &HastyPlayer::Throw},
            {30, "leaves a finger", &HastyPlayer::LeaveFinger},
            {50, "goes back", &HastyPlayer::GoBack},
            {40, "plays well", &HastyPlayer::PlayWell},
            {30, "puts the game away", &HastyPlayer::PutAway},
            {10, "looks elsewhere", &HastyPlayer::LookElsewhere},
            {10, "turns the phone", &HastyPlayer::Turn},
            {10, "waits for the phone", &HastyPlayer::Hang},
            {8, "fills or empties the disk", &HastyPlayer::FillDisk},
            {6, "switches off", &HastyPlayer::SwitchOff},
            {6, "lets the battery die", &HastyPlayer::LetDie},
        };
        for (int i = 0; i < 300; ++i) {
            int drawn = chance.Int(0, 1000);
            const auto* act = std::begin(acts);
            for (; drawn >= act->weight; ++act) drawn -= act->weight;
            if (isTold) Log::Info(Format("{0:F2} s: {1}", Time::Unscaled(), act->name));
            (this->*act->run)();
            if (App::HasQuit()) TurnOn();
            if (servers) ChangeTheWorld();
            app->RunSeconds(chance.Float(0, chance.Chance(0.1f) ? 4 : 0.4f));
        }
        Files::PretendFree(-1);
        if (servers) servers->Heal();
        Touches::CancelAll();
        Resize(sizes[0]);
        if (App::HasQuit()) TurnOn();
    }

    // Then somebody calm takes the phone, reads what the screen says, and wants to go home.
    bool FindsHome() {
        for (int i = 0; i < 60; ++i) {
            app->RunSeconds(1.5);
            if (Find(Localization::Get("367"))) {
                app->Back();
            } else if (TapText("song.leave.yes") || TapText("endless.no") || TapText("CHECK AGAIN")) {
            } else if (navigation::TutorialStepSystem::IsRunning()) {
                app->Tap({30, 600});
            } else if (IsAt("MergeSceneUI_3") && !IsAwayFromSongs()) {
                return app->RunUntil([] { return !IsCovered(); }, 3);
            } else {
                app->Back();
            }
        }
        return false;
    }
    void Look(const std::string& name) {
        if (isDrawing) app->WritePicture(std::getenv("LOOK") + ("/" + name + ".png"));
    }
    bool StartsASong() { return TapsPlay() && WaitForSong(); }
    bool TapsPlay() {
        Ref<SceneObject> button;
        const auto isThere = [&] {
            for (const auto& card : Scenes::FindAll<songcards::SongCardUGUI>(false)) {
                button = card->Object()->FindChild("Hanging/Play");
                const float height = button && button->IsActiveInScene() ? PlaceOf(button).y : 0;
                if (height > 300 && height < 740) return true;
            }
            return false;
        };
        // The list may have been left among songs that are locked.
        for (int pulls = 0; !app->RunUntil(isThere, 3); ++pulls) {
            if (pulls == 8) return false;
            Drag({270, 750}, {0, -400});
            if (const auto all = Find("All")) Tap(all->Object());
        }
        app->RunSeconds(0.5);
        Tap(button);
        return true;
    }

private:
    static constexpr Vector2 sizes[] = {{540, 1170}, {540, 960}, {768, 1024}, {1170, 540}};

    static bool IsAwayFromSongs() {
        return navigation::SV_Root::Instance()->HavePopupOrScreen() || !Scenes::FindFirst<home::UGUI_Home>() ||
               config::ConfigManager::Instance()->CurrentSceneType() != navigation::MergeSceneType::HOME;
    }
    static bool IsCovered() {
        return navigation::SmoothSwichScene::Instance()->objBG->GetComponent<SpriteRenderer>()->IsEnabled();
    }
    static void Resize(Vector2 size) {
        Screen::Pretend(static_cast<int>(size.x), static_cast<int>(size.y));
        Device().SetScreen(Screen::Width(), Screen::Height());
    }
    Vector2 Anywhere() {
        return {chance.Float(0, static_cast<float>(Screen::Width())),
                chance.Float(0, static_cast<float>(Screen::Height()))};
    }

    void ComeFar() {
        app.emplace(TestApp::Options{.saves = saves});
        player::WriteSaved(player::PlayerLevelSaveData{.PlayerLevel = HighLevel},
                           player::PlayerLevelModel::SAVE_FILE_NAME);
        Settings::SetInt(home::LevelTutorialSystem::MAP_ONBOARD_TRIGGER_KEY, 1);
        Settings::Flush();
        TurnOff();
    }
    void ChangeTheWorld() {
        static constexpr standin::Fault faults[] = {{.delay = 3},  {.status = 500},   {.cut = 10},
                                                    {.stall = 10}, {.garbage = true}, {.drop = true}};
        static constexpr double days[] = {0.05, 1, 7, 40, -1};
        if (chance.Chance(0.1f)) servers->Heal();
        if (chance.Chance(0.03f)) servers->Fault("", chance.Pick(faults));
        if (chance.Chance(0.02f)) today = today.AddDays(chance.Pick(days));
    }

    void TapAnywhere() {
        const auto place = Anywhere();
        for (int taps = chance.Int(1, 4); taps > 0; --taps) app->Tap(place);
    }
    void TapButton() {
        auto buttons = Scenes::FindAll<Button>(false);
        if (buttons.empty()) return;
        const auto place = PlaceOf(chance.Pick(buttons)->Object());
        for (int taps = chance.Int(1, 3); taps > 0; --taps) app->Tap(place);
    }
    void Throw() {
        const auto from = Anywhere(), to = Anywhere();
        app->Press(from);
        for (int i = 1; i <= 5; ++i) {
            app->Step();
            app->Move(from + (to - from) * (static_cast<float>(i) / 5));
        }
        app->Release();
    }
    void LeaveFinger() {
        const int finger = chance.Int(1, 5);
        chance.Chance(0.5f) ? app->Press(Anywhere(), finger) : app->Release(finger);
    }
    void GoBack() { app->Back(); }
    void PlayWell() {
        core = gameplay::GamePlayCore::Instance();
        play = core ? core->gamePlaySceneController : nullptr;
        if (!play || !play->startTile) return;
        player.emplace(*app, core);
        if (!core->isPlaying) TapStartTile();
        const double seconds = chance.Chance(0.2f) ? 90 : chance.Float(0, 10);
        for (int frame = 0; frame < seconds * 60 && IsPlaying(); ++frame) player->Frame();
        player.reset();
    }
    void PutAway() {
        App::PauseApp(true);
        if (chance.Chance(0.2f)) return SwitchOff();
        App::PauseApp(false);
    }
    void LookElsewhere() {
        App::FocusApp(false);
        app->RunSeconds(chance.Float(0, 2));
        App::FocusApp(true);
    }
    void Turn() { Resize(chance.Pick(sizes)); }
    void Hang() { app->Step(chance.Float(0.1f, 5)); }
    void FillDisk() { Files::PretendFree(chance.Chance(0.5f) ? 0 : -1); }
    void SwitchOff() {
        TurnOff();
        TurnOn();
    }
    void LetDie() {
        Kill();
        TurnOn();
    }

    RandomSource chance;
    const bool isTold;
    standin::StandInForTests* const servers;
    DateTime today = DateTime(2027, 1, 7).AddDays(0.5).As(DateTime::Kind::Utc);
};

void HurryWithEachSeed(bool isOnline, int last) {
    const char* seeds = std::getenv("SEEDS");
    int first = 1;
    if (seeds && std::sscanf(seeds, "%d-%d", &first, &last) == 1) last = first;
    for (int seed = first; seed <= last; ++seed) {
        SCOPED_TRACE(seed);
        std::optional<LogLines> lines;
        const bool isTold = seeds && first == last;
        if (!isTold) lines.emplace();
        std::optional<standin::StandInForTests> servers;
        if (isOnline) servers.emplace();
        HastyPlayer somebody(seed, isTold, servers ? &*servers : nullptr);
        somebody.Hurry();
        somebody.Look("1-haste");
        EXPECT_TRUE(somebody.FindsHome());
        somebody.Look("2-home");
        EXPECT_TRUE(somebody.StartsASong());
        somebody.Look("3-song");
        if (isOnline)
            EXPECT_GE(player::PlayerDataService::Instance()->GetPlayerData()->LevelNew(), HastyPlayer::HighLevel);
        // Servers that fail are logged as errors; nothing may throw.
        if (lines && isOnline) EXPECT_THAT(lines->Texts(LogKind::Exception), testing::IsEmpty());
        if (lines && !isOnline) EXPECT_EQ(Errors(*lines), "");
    }
}

TEST(Mishaps, HastyFingersNeverLockAnybodyOut) { HurryWithEachSeed(false, 4); }
TEST(Mishaps, NorDoFailingServersAndAClockThatJumps) { HurryWithEachSeed(true, 2); }

TEST(Mishaps, WhoLeavesASongAtOnceCanBeginAnother) {
    HastyPlayer somebody(1, false);
    ASSERT_TRUE(somebody.FindsHome());
    for (int time = 0; time < 2; ++time) {
        ASSERT_TRUE(somebody.TapsPlay());
        ASSERT_TRUE(somebody.WaitFor("GamePlay", 2));
        for (int i = 0; i < 10 && !somebody.IsAt("MergeSceneUI_3"); ++i) {
            somebody.app->Back();
            somebody.app->RunSeconds(0.1);
        }
        ASSERT_TRUE(somebody.IsAt("MergeSceneUI_3"));
    }
}

// Songs are played from the package, and what found no room is written as soon as there is some.
TEST(Mishaps, AFullDiskKeepsNobodyFromPlaying) {
    HastyPlayer somebody(1, false);
    ASSERT_TRUE(somebody.FindsHome());
    Files::PretendFree(0);
    ASSERT_TRUE(somebody.StartsASong());
    somebody.TapStartTile();
    ASSERT_TRUE(somebody.PlayPass());
    somebody.app->RunSeconds(3);
    ASSERT_TRUE(somebody.TapText("endless.no"));
    ASSERT_TRUE(somebody.WaitFor("ResultUI"));
    const int song = player::GlobalService::Instance()->CurrentSongPlay()->id;
    const auto score = [&] {
        const auto record = player::PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData(ToText(song));
        return record ? record->score : 0;
    };
    const int best = score();
    EXPECT_GT(best, 0);

    Files::PretendFree(-1);
    somebody.app->RunSeconds(25);
    somebody.Kill();
    somebody.TurnOn();
    ASSERT_TRUE(somebody.FindsHome());
    EXPECT_EQ(score(), best);
}

}  // namespace
}  // namespace app
