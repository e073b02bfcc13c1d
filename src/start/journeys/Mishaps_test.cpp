// Whatever hasty fingers do, on a phone that is put away, turned, switched off and filled up meanwhile: somebody calm
// then finds the way home, and from there into a song.
//
//     SEEDS=1-300 build/game_tests --file=Mishaps_test.cpp            // more journeys, and tells where they went
//     SEEDS=309 LOOK=folder build/game_tests --file=Mishaps_test.cpp  // tells all about one, and shows its end
#include <numeric>

#include "ads/platform/RewardedVideos.h"
#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Touches.h"
#include "events/news/IngamePopupSystem.h"
#include "notemode/board/InGameUIControllerSyncOp3.h"
#include "notemode/scenes/NoteModeSong.h"
#include "notemode/testing/NotePlayer.h"
#include "player/SavedRecord.h"
#include "player/level/PlayerLevelModel.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/catalogue/ConfigSongData.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Books.h"
#include "start/testing/Phone.h"
#include "ui/home/bars/LayoutController.h"
#include "ui/home/journey/LevelTutorialSystem.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/stack/SSRoot.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/buttons/NavigationButtons.h"

namespace app {
namespace {

// But for those that come of a full disk or of having no servers.
std::string Errors(const LogLines& lines) {
    // Parts of log texts, compared letter by letter. The odd spelling and the double blank have to
    // stay as they are logged, or these entries count as errors again.
    static constexpr const char* expected[] = {
        "No space left on device", "it cannot be saved",   "There is no server",           "Ranking  error",
        "Api data error",          "Result PARSE failted", "can't be read for its effects"};
    std::string errors;
    for (const auto& entry : lines.Entries()) {
        // Whatever is neither information nor a warning counts, so exceptions are caught here as
        // well.
        const bool isError = entry.kind != LogKind::Info && entry.kind != LogKind::Warning;
        const auto isIn = [&](const char* text) { return entry.text.find(text) != std::string::npos; };
        if (isError && std::ranges::none_of(expected, isIn)) errors += entry.text + "\n";
    }
    return errors;
}

// One phone in two hands. Hurry draws its acts from a source fed with the seed, while FindsHome
// and StartsASong go by what the screen shows. The game's own random numbers get the seed too, so
// a journey can be repeated. Any draw added, dropped or moved changes all that follow it, and a
// known seed then leads somewhere else.
class HastyPlayer : public Phone {
public:
    // Written into the saves by ComeFar, and the least that must be left of it when an online
    // journey ends.
    static constexpr int HighLevel = 12;
    // Collecting the places after each act takes time, so it is done when seeds are asked for by
    // hand.
    static inline const bool isCounting = std::getenv("SEEDS") != nullptr;
    // Shared by all players of the process, so the table printed at the end covers every seed so
    // far.
    static inline std::map<std::string, std::set<int>> places;  // and the seeds that came there

    // With servers he is somebody to whom every door is open, and servers and clock have their mishaps too.
    HastyPlayer(int seed, bool isTold, standin::StandInForTests* servers = nullptr)
        : chance(seed), seed(seed), isTold(isTold), servers(servers) {
        isDrawing &= isTold;
        meetsEvents = servers;
        Resize(sizes[0]);
        // Without servers the seed decides who plays: 1 knows the game and has come far, 2 just
        // knows it, and 3 is new to it. With servers everybody has come far.
        if (seed % 3 || servers) KnowTheGame();
        if (seed % 3 == 1 || servers) ComeFar();
        TurnOn();
        // After the start, so what the game draws while it comes up does not shift the journey.
        Random::Seed(seed);
    }
    ~HastyPlayer() {
        // The clock reads a member of this object. The game has to be off and the clock given back
        // before that member is gone.
        TurnOff();
        WallClock::Use({});
    }
    void TurnOn() {
        // The clock is today plus the real time that has passed, with no offset for a time zone.
        // It reads today at each call, so a jump in ChangeTheWorld is felt by the running game at
        // once.
        Phone::TurnOn();
        if (servers)
            WallClock::Use({[this] { return today.AddSeconds(Time::Real()); }, [](DateTime) { return Span(); }});
        // Belongs to the books.Look that SwitchOff and LetDie do before the game ends.
        books.Open();
    }

    // Some minutes of the game, mostly faster than any screen.
    void Hurry() {
        struct Act {
            int weight;  // of all
            const char* name;
            void (HastyPlayer::*run)();
        };
        // The weights add up to 1120, so a tap anywhere has a chance of 450 in 1120. A new act or
        // another weight gives every seed a new journey.
        static constexpr Act acts[] = {
            {450, "taps anywhere", &HastyPlayer::TapAnywhere},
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
            {120, "tries something new", &HastyPlayer::TryNew},
            {10, "writes", &HastyPlayer::Write},
            {8, "has patience", &HastyPlayer::Wait},
            {12, "wants a duel", &HastyPlayer::WantDuel},
            {20, "finds a way in", &HastyPlayer::FindWayIn},
        };
        static const int all = std::accumulate(std::begin(acts), std::end(acts), 0,
                                               [](int sum, const Act& act) { return sum + act.weight; });
        for (int i = 0; i < 300; ++i) {
            // The draw is taken down by each weight until it fits. 700 is not below 450 and leaves
            // 250, which is not below 250 and leaves 0, so he throws. It has to stay below the
            // sum, or the walk would run off the table.
            int drawn = chance.Int(0, all);
            const auto* act = std::begin(acts);
            for (; drawn >= act->weight; ++act) drawn -= act->weight;
            if (isTold) Log::Info(Format("{0:F2} s: {1}", Time::Unscaled(), act->name));
            (this->*act->run)();
            // An act may have ended the game. It must run again before anything below looks at it.
            if (App::HasQuit()) TurnOn();
            if (servers) ChangeTheWorld();
            if (isCounting)
                for (const auto& place : Places()) places[place].insert(seed);
            // One pause in ten may last up to 4 seconds, the others at most 0.4, so many acts hit
            // a screen that is still on the move.
            app->RunSeconds(chance.Float(0, chance.Chance(0.1f) ? 4 : 0.4f), 1.0 / 30);
        }
        // All mishaps end here: the disk, the servers, fingers left on the glass and the size of
        // the screen. What stands in the way after that is the game's own doing. The clock keeps
        // the day it has jumped to.
        Files::PretendFree(-1);
        books.isDiskFull = false;
        if (servers) servers->Heal();
        // LeaveFinger may have left some down, and they would disturb the calm taps that follow.
        Touches::CancelAll();
        Resize(sizes[0]);
        if (App::HasQuit()) TurnOn();
    }

    // Then somebody calm takes the phone, reads what the screen says, and wants to go home.
    bool FindsHome() {
        // Each round looks once and does one thing. The order of the questions matters: what lies
        // on top is asked for first, and the back key comes last, when nothing else fits. After 60
        // rounds the player counts as locked out.
        for (int i = 0; i < 60; ++i) {
            app->RunSeconds(1.5, 1.0 / 30);
            // Nothing to do but wait until the video is over.
            if (ads::RewardedVideos::Current().IsShowing()) {
            } else if (Find(Localization::Get("367"))) {
                app->Back();
            } else if (const auto way = Scenes::FindFirst<navigation::GotoScene>();
                       way && !navigation::SV_Root::Instance()->HavePopupOrScreen()) {
                Tap(way->Object());  // out of an older menu
            } else if (TapText("song.leave.yes") || TapText("endless.no") || TapText("revive.end") ||
                       TapText("CHECK AGAIN") || TapText("song.loading.home") ||
                       (IsAt("OverloadHardDisk") && TapText("answer.ok"))) {
            } else if (navigation::TutorialStepSystem::IsRunning()) {
                app->Tap({30, 600});
            } else if (*notemode::InGameUIControllerSyncOp3::Instance) {  // there the back key does nothing
                // The middles of four lanes on a screen 540 wide: 67.5, 202.5, 337.5 and 472.5.
                // Taps there keep the song going until it ends by itself.
                for (float lane = 0.5f; lane < 4; ++lane) app->Tap({lane * 135, 600});
            } else if (IsAt("MergeSceneUI_3") && !IsAwayFromSongs()) {
                app->RunSeconds(2, 1.0 / 30);  // the news come a little later
                // Asked a second time, since news may have opened during the two seconds. If so,
                // another round closes them. Home counts once the cover is gone too, as a tap
                // would come too early before that.
                if (!IsAwayFromSongs()) return app->RunUntil([] { return !IsCovered(); }, 3);
            } else {
                app->Back();
            }
        }
        return false;
    }
    static bool HasBarsInPlace() {
        // The layout has an object at each place where a bar can stand, so the heights are
        // compared and no numbers need to be known here.
        const auto isAt = [](const std::string& bar, const std::string& place) {
            const auto parts =
                (*navigation::SSSceneManager::m_Instance)->GetRoot("MergeSceneUI_3")->FindChild("Canvas/Interface");
            return std::abs(parts->FindChild(bar)->Position().y - parts->FindChild(place)->Position().y) < 0.001f;
        };
        return isAt("TopBar", "TopShown") &&
               isAt("BottomBar", home::LayoutController::HidesBottomBar() ? "BottomHidden" : "BottomShown");
    }
    // Scenes and views that are open, and the tab.
    std::vector<std::string> Places() const {
        // An empty name means that no popup or screen is open, and such names are left out.
        std::vector<std::string> names;
        for (const auto& root : Scenes::FindAll<navigation::SSRoot>(false)) names.push_back(root->Object()->Name());
        if (IsAt("MergeSceneUI_3"))
            names.push_back(Format("tab {0}", config::ConfigManager::Instance()->CurrentSceneType()));
        const auto views = navigation::SV_Root::Instance();
        for (const auto& view : {views->CurrentPopup(), views->CurrentScreen()})
            if (!view.empty()) names.push_back("view " + view);
        return names;
    }
    bool StartsASong() {
        // Needs the songs to be on screen, as after FindsHome.
        if (TapsPlay()) return WaitForSong();
        // A change of mode takes out all songs whose rights the servers do not confirm, until the next start.
        if (!Files::Exists(Files::Persistent("cache_filtered_song"))) return false;
        // The songs come back with the next start, so there is one restart and one more try.
        // Without that file a missing button is a real failure.
        SwitchOff();
        return FindsHome() && TapsPlay() && WaitForSong();
    }
    bool TapsPlay() {
        Ref<SceneObject> button;
        // Leaves the button it has found in the variable outside, for the tap at the end. The
        // height has to be between 300 and 740, clear of the bars above and below. A button that
        // is missing or hidden counts as 0 and is passed over.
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
            // Gives up after eight pulls, each with up to 3 seconds for a button to appear.
            if (pulls == 8) return false;
            Drag({270, 750}, {0, -400});
            if (const auto all = Find("All")) {
                const auto place = PlaceOf(all->Object());
                if (place.x < 30) Drag({100, place.y}, {300, 0});  // the row of filters has been pulled aside
                Tap(all->Object());
            }
        }
        // Lets the list come to rest, or the tap could miss a button that is still moving.
        app->RunSeconds(0.5);
        Tap(button);
        return true;
    }

private:
    // The first is the size for each start and for the calm player, whose fixed places are meant
    // for it. The last is the same phone on its side.
    static constexpr Vector2 sizes[] = {{540, 1170}, {540, 960}, {768, 1024}, {1170, 540}};

    // Any view, news or popup over the menu counts, and so does another tab.
    static bool IsAwayFromSongs() {
        return navigation::SV_Root::Instance()->HavePopupOrScreen() || *events::IngamePopupSystem::IsShowing ||
               (*navigation::SSSceneManager::m_Instance)->M_StackPopUp() > 0 || !Scenes::FindFirst<home::UGUI_Home>() ||
               config::ConfigManager::Instance()->CurrentSceneType() != navigation::MergeSceneType::HOME;
    }
    static bool IsCovered() {
        return navigation::SmoothSwichScene::Instance()->objBG->GetComponent<SpriteRenderer>()->IsEnabled();
    }
    static void Resize(Vector2 size) {
        Screen::Pretend(static_cast<int>(size.x), static_cast<int>(size.y));
        // Takes the numbers from the screen that was just set, so the two always agree.
        Device().SetScreen(Screen::Width(), Screen::Height());
    }
    Vector2 Anywhere() {
        return {chance.Float(0, static_cast<float>(Screen::Width())),
                chance.Float(0, static_cast<float>(Screen::Height()))};
    }

    void ComeFar() {
        // A short run of the game on the same saves, just to write the level with its own code. It
        // has to come before the real start, which then finds the level there.
        app.emplace(TestApp::Options{.saves = saves});
        player::WriteSaved(player::PlayerLevelSaveData{.PlayerLevel = HighLevel},
                           player::PlayerLevelModel::SAVE_FILE_NAME);
        Settings::SetInt(home::LevelTutorialSystem::MAP_ONBOARD_TRIGGER_KEY, 1);
        Settings::Flush();
        TurnOff();
    }
    void ChangeTheWorld() {
        static constexpr standin::Fault faults[] = {{.delay = 3},      {.status = 500}, {.cut = 10},   {.stall = 10},
                                                    {.garbage = true}, {.page = true},  {.drop = true}};
        // The clock can also go back by a day.
        static constexpr double days[] = {0.05, 1, 7, 40, -1};
        // Healing is drawn before a new fault, so a fault from this round lasts. Over 300 acts
        // there are about 9 faults and 6 jumps of the clock.
        if (chance.Chance(0.1f)) servers->Heal();
        if (chance.Chance(0.03f)) servers->Fault("", chance.Pick(faults));
        if (chance.Chance(0.02f)) today = today.AddDays(chance.Pick(days));
    }

    // But for those of a screen that is about to appear: they have no place yet.
    static std::vector<Ref<Button>> Buttons() {
        auto buttons = Scenes::FindAll<Button>(false);
        std::erase_if(buttons, [](const auto& button) { return !button->template GetComponent<RectTransform>(); });
        return buttons;
    }

    void TapAnywhere() {
        const auto place = Anywhere();
        for (int taps = chance.Int(1, 4); taps > 0; --taps) app->Tap(place);
    }
    void TapButton() {
        const auto buttons = Buttons();
        if (buttons.empty()) return;
        // Kept for all taps of this act: if the first one opens something, the others land on
        // whatever has come up there.
        const auto place = PlaceOf(chance.Pick(buttons)->Object());
        for (int taps = chance.Int(1, 3); taps > 0; --taps) app->Tap(place);
    }
    // Of some buttons the one that he has touched least.
    void TryNew() {
        const auto buttons = Buttons();
        if (buttons.empty()) return;
        Ref<SceneObject> newest;
        // Many buttons have the same name, so the parent's is added. As names are counted and not
        // objects, the counts outlast a change of scene and a restart.
        const auto nameOf = [](const Ref<SceneObject>& object) {
            return object->Name() + (object->Parent() ? object->Parent()->Name() : "");
        };
        // Six draws, and the one with the lowest count wins. With counts of 3, 1 and 1, the first
        // with 1 stays, as an equal one does not replace it. A button not seen before starts at 0.
        for (int look = 0; look < 6; ++look)
            if (const auto object = chance.Pick(buttons)->Object();
                !newest || tried[nameOf(object)] < tried[nameOf(newest)])
                newest = object;
        ++tried[nameOf(newest)];
        app->Tap(PlaceOf(newest));
    }
    void Write() { app->Type(chance.Chance(0.5f) ? "1" : "Für "); }
    void Wait() { app->RunSeconds(chance.Float(5, 20), 0.05); }
    void WantDuel() {
        // The second caption is looked for even if the first is not there, since he may be among
        // the duels already.
        if (TapText("door.duels")) app->RunSeconds(2);
        if (TapText("duel.quick")) app->RunUntil([&] { return IsAt("GamePlayOnline"); }, 25, 0.05);
    }
    // To older menus, offers and the note board, which only developers are shown.
    void FindWayIn() {
        static const std::set<std::string> headings{"Account",  "Home",   "Older menus", "Quests",
                                                    "Rankings", "Revive", "Rewards",     "Shop"};
        if (!servers) return;
        // In the menu, about one try in seven goes straight to the note board with some song.
        if (IsAt("MergeSceneUI_3") && chance.Chance(0.15f))
            return notemode::PlayNoteSong(
                notemode::ForNoteBoard(
                    *chance.Pick(config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord()), ""),
                player::GAME_PLAY_MODE::NORMAL);
        const auto& entry = chance.Pick(devtools::DeveloperEntry::All());
        // An entry that does not fit is not replaced by another draw; the act just passes.
        if (!headings.contains(entry.Heading()) || entry.Caption() == "Widgets" || !entry.IsAvailable()) return;
        // The name of the act alone would not tell which door it was.
        if (isTold) Log::Info(entry.title);
        devtools::RunEntry(entry.title);
    }
    void Throw() {
        const auto from = Anywhere(), to = Anywhere();
        app->Press(from);
        // From x = 100 to 350 the finger goes 50 a frame. It is let go right after the last move,
        // with no frame between, so it is still moving when it leaves the glass.
        for (int i = 1; i <= 5; ++i) {
            app->Step();
            app->Move(from + (to - from) * (static_cast<float>(i) / 5));
        }
        app->Release();
    }
    void LeaveFinger() {
        // Presses or lets go, perhaps a finger that is not down at all. A pressed one stays
        // through the following acts.
        const int finger = chance.Int(1, 5);
        chance.Chance(0.5f) ? app->Press(Anywhere(), finger) : app->Release(finger);
    }
    void GoBack() { app->Back(); }
    void PlayWell() {
        if (*notemode::InGameUIControllerSyncOp3::Instance) return PlayNotes();
        core = gameplay::GamePlayCore::Instance();
        play = core ? core->gamePlaySceneController : nullptr;
        const bool isWaiting = core && !core->isPlaying;
        // A board that waits without a start tile cannot be begun yet, so this act leaves it
        // alone.
        if (!core || (isWaiting && (!play || !play->startTile))) return;
        player.emplace(*app, core);
        if (isWaiting) TapStartTile();
        // One time in five he plays up to 90 seconds, 5400 frames, to get well into a song; else
        // he stops within 10.
        const double seconds = chance.Chance(0.2f) ? 90 : chance.Float(0, 10);
        for (int frame = 0; frame < seconds * 60 && IsPlaying(); ++frame) player->Frame();
        // The player is tied to this core, which the next act may take away.
        player.reset();
    }
    void PlayNotes() {
        notemode::NotePlayer hand(*app);
        if (!notemode::Board().gameplay->IsRunning() && notemode::Board().startObj) hand.TapStart();
        // Asked again before each frame, as the board may close while he plays.
        for (int frame = chance.Int(0, 1000); frame > 0 && *notemode::InGameUIControllerSyncOp3::Instance; --frame)
            hand.Frame();
    }
    void PutAway() {
        App::PauseApp(true);
        // Switched off without coming back to the front, as when a system ends a game in the
        // background.
        if (chance.Chance(0.2f)) return SwitchOff();
        App::PauseApp(false);
    }
    void LookElsewhere() {
        App::FocusApp(false);
        app->RunSeconds(chance.Float(0, 2));
        App::FocusApp(true);
    }
    void Turn() { Resize(chance.Pick(sizes)); }
    // One single frame that lasts up to 5 seconds, so everything that counts time gets it in one
    // leap.
    void Hang() { app->Step(chance.Float(0.1f, 5)); }
    void FillDisk() {
        books.isDiskFull = chance.Chance(0.5f);
        // 0 leaves no room at all, and -1 ends the pretence. The books are told as well, so that
        // they know what could not be written.
        Files::PretendFree(books.isDiskFull ? 0 : -1);
    }
    void SwitchOff() {
        // Has to come before TurnOff, while the game still knows what it holds.
        books.Look();
        TurnOff();
        TurnOn();
    }
    void LetDie() {
        books.Look();
        // Tells the books that the game had no orderly end.
        books.wasKilled = true;
        Kill();
        TurnOn();
    }

    RandomSource chance;
    const int seed;
    const bool isTold;
    Books books;
    std::map<std::string, int> tried;
    standin::StandInForTests* const servers;
    // Always noon in UTC on the same day, so a seed does not lead elsewhere because of the day it
    // is run on.
    DateTime today = DateTime(2027, 1, 7).AddDays(0.5).As(DateTime::Kind::Utc);
};

void HurryWithEachSeed(bool isOnline, int last) {
    const char* seeds = std::getenv("SEEDS");
    int first = 1;
    // "1-300" fills both numbers. "309" fills one, and the last then becomes the first. Without
    // SEEDS it runs from 1 to the number given by the test.
    if (seeds && std::sscanf(seeds, "%d-%d", &first, &last) == 1) last = first;
    for (int seed = first; seed <= last; ++seed) {
        SCOPED_TRACE(seed);
        std::optional<LogLines> lines;
        // For one seed asked for by hand the log is not collected but goes out in full, and the
        // checks of the log below are left out.
        const bool isTold = seeds && first == last;
        if (!isTold) lines.emplace();
        // Made before the player and so destroyed after him: the game is off before its servers
        // go.
        std::optional<standin::StandInForTests> servers;
        if (isOnline) servers.emplace();
        HastyPlayer somebody(seed, isTold, servers ? &*servers : nullptr);
        somebody.Hurry();
        somebody.Look("1-haste");
        // Not an ASSERT, so the pictures and the try for a song still follow and tell more about
        // the failure.
        EXPECT_TRUE(somebody.FindsHome()) << "but stays at " << Join(somebody.Places(), ", ");
        somebody.Look("2-home");
        if (somebody.IsAt("MergeSceneUI_3")) EXPECT_TRUE(somebody.HasBarsInPlace());
        EXPECT_TRUE(somebody.StartsASong()) << "at " << Join(somebody.Places(), ", ");
        somebody.Look("3-song");
        // Neither failing servers nor jumps of the clock may cost the player his level.
        if (isOnline)
            EXPECT_GE(player::PlayerDataService::Instance()->GetPlayerData()->LevelNew(), HastyPlayer::HighLevel);
        // Servers that fail are logged as errors; nothing may throw.
        if (lines && isOnline) EXPECT_THAT(lines->Texts(LogKind::Exception), testing::IsEmpty());
        if (lines && !isOnline) EXPECT_EQ(Errors(*lines), "");
    }
    for (const auto& [place, by] : HastyPlayer::places) std::printf("%5zu %s\n", by.size(), place.c_str());
}

// Seeds 1 to 3 take in all three kinds of player: far ahead, familiar with the game, and new.
TEST(Mishaps, HastyFingersNeverLockAnybodyOut) { HurryWithEachSeed(false, 3); }
TEST(Mishaps, NorDoFailingServersAndAClockThatJumps) { HurryWithEachSeed(true, 2); }

TEST(Mishaps, WhoLeavesASongAtOnceCanBeginAnother) {
    HastyPlayer somebody(1, false);
    ASSERT_TRUE(somebody.FindsHome());
    // The second round shows that the first hasty way out left nothing behind that blocks a song.
    for (int time = 0; time < 2; ++time) {
        ASSERT_TRUE(somebody.TapsPlay());
        // Stops as soon as the scene is there, well before the song could begin, so the back key
        // meets a board that is still being set up.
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
    // Full from here on, with the menu already open, so neither the song nor its result can be
    // written.
    Files::PretendFree(0);
    ASSERT_TRUE(somebody.StartsASong());
    somebody.TapStartTile();
    ASSERT_TRUE(somebody.PlayPass());
    somebody.app->RunSeconds(3);
    ASSERT_TRUE(somebody.TapText("endless.no"));
    ASSERT_TRUE(somebody.WaitFor("ResultUI"));
    // Kept as a number, since the objects of this run are gone after the restart.
    const int song = player::GlobalService::Instance()->CurrentSongPlay()->id;
    // Goes through the service at each call, so it reads the game that is running then. No record
    // counts as 0.
    const auto score = [&] {
        const auto record = player::PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData(ToText(song));
        return record ? record->score : 0;
    };
    const int best = score();
    EXPECT_GT(best, 0);

    Files::PretendFree(-1);
    // Nobody touches the game in this time, so it has to write the result by itself. Then it is
    // killed, so an orderly end cannot be what saved it.
    somebody.app->RunSeconds(25);
    somebody.Kill();
    somebody.TurnOn();
    ASSERT_TRUE(somebody.FindsHome());
    EXPECT_EQ(score(), best);
}

}  // namespace
}  // namespace app
