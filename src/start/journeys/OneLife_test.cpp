// One player from the first start to the week after, by fingers alone and with all that the game brings up by itself:
// once with the stand-in behind him, once without a network.
//
//     LOOK=folder build/game_tests --file=OneLife_test.cpp  // writes pictures, and tells what came when
//     TURN=1 LOOK=folder ...                                // the phone and the tablet change places
#include "ads/testing/VideosForTests.h"
#include "battle/match/OnlineHandleManager.h"
#include "battle/results/ResultOnlineControllerSyncOp3.h"
#include "engine/data/WebRoutes.h"
#include "engine/testing/TestMusic.h"
#include "events/challenge/SongChallengeSongCardButton.h"
#include "events/challenge/SongChallengeUGUI.h"
#include "events/daily/SongOfTheDayBanner.h"
#include "events/daily/SongOfTheDayPopup.h"
#include "events/news/IngamePopupSystem.h"
#include "events/weekly/WeeklyChallengeWidgets.h"
#include "gameplay/core/scene/MusicalizationTut.h"
#include "player/wallet/CurrencyService.h"
#include "rankings/boards/UGUI_Leaderboard.h"
#include "rankings/tournaments/HomeTournamentItem.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "songs/own/LocalSong.h"
#include "start/roots/RootScopes.h"
#include "start/testing/EventPlayer.h"
#include "start/testing/EveryFrame.h"
#include "themes/core/ThemeController.h"
#include "themes/shop/ShopItem.h"
#include "themes/shop/ShopProgress.h"
#include "ui/home/bars/TopBarController.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/widgets/texts/ToastController.h"
#include "ui/songs/buttons/SongCardCoinButton.h"
#include "ui/songs/own/LocalSongPack.h"

namespace app {
namespace {

using player::GlobalService;
using songcards::SongCardUGUI;
using Names = std::vector<std::string>;

// Names for what covers the screen without being a popup or screen with a name of its own. They
// share the lists with real popup names, so one lookup serves for both.
const std::string Hand = "the hand", News = "the news", Box = "a box", Toast = "a toast", Lesson = "a lesson",
                  Home = "MergeSceneUI_3";

// All that may come in so short a life without a touch that asks for it, and how early.
struct Unasked {
    // Compared with the names that InTheWay gives, so it has to be spelled exactly like the popup.
    std::string name;
    // Both are lower limits, and both must be reached.
    int level, songStarts;
};
// The numbers are the level and then the songs begun. {"LeaderboardRankupPopup", 2, 2} fails at
// level 1, however many songs were begun. A name that is not listed fails whenever it comes
// unasked. The table copies the strings above, so it has to stay below them.
const Unasked MayComeUnasked[] = {
    {"SongOfTheDayPopup", 0, 2},      {Hand, 1, 2},
    {"LeaderboardRankupPopup", 2, 2}, {News, 3, 2},
    {"SingleRewardPopup", 0, 5},  // the song for collected notes
    {"GiveAwayRewardsPopup", 0, 8},   {"WeeklyChallengeRewardPopup", 0, 8},
    {"RateMessagePopup", 0, 15},      {Lesson, 0, 1},
};

// A popup may lie over a screen of the view stack, which was opened by hand.
bool IsOnScreen() { return *navigation::SV_Root::currentScreenView && *navigation::SV_Root::currentPopupView; }

// What covers the screen now.
Names InTheWay() {
    // The order matters, because Settle deals with the last name first. The toast comes at the
    // very end, so it is waited out before anything else is touched.
    Names names;
    const Ref<navigation::SSSceneManager> stack = *navigation::SSSceneManager::m_Instance;
    // Before the scene manager exists, nothing counts as being in the way.
    if (!stack) return names;
    if (*navigation::SV_Root::currentPopupView) names.push_back(EventPlayer::Popup());
    if (*navigation::SV_Root::currentScreenView) names.push_back(navigation::SV_Root::Instance()->CurrentScreen());
    if (navigation::TutorialStepSystem::IsRunning()) names.push_back(Hand);
    if (*events::IngamePopupSystem::IsShowing) names.push_back(News);
    if (stack->M_StackPopUp() > 0) names.push_back(Box);
    if (const auto lessons = Scenes::FindFirst<gameplay::MusicalizationTut>(); lessons && lessons->IsShowing())
        names.push_back(Lesson);
    // The controller can be there without a message, so it is the Message child that tells whether
    // a toast is showing.
    if (const auto toast = Scenes::FindFirst<navigation::ToastController>())
        if (toast->Object()->FindChild("Message")->IsActive()) names.push_back(Toast);
    std::erase(names, "");
    return names;
}

// One player's life, told in chapters that build on each other: coins, the bought song, the song
// of the day and the counts in came pass from one to the next. Watch runs on every frame beside
// the chapters. It checks whatever appears against asked, which a chapter fills before its
// touches, and against the table above. The parameter chooses between a life with servers and one
// without.
class OneLife : public testing::TestWithParam<bool>, public EventPlayer {
protected:
    OneLife() {
        meetsEvents = true;
        readsLessons = false;
        // isOnline already has its value here, since members are initialised before the body runs.
        // Without TURN the offline life gets 768 by 1024; with TURN the online one does.
        if (isOnline == (std::getenv("TURN") != nullptr)) width = 768, height = 1024;
    }

    // --- what comes by itself

    void Watch() {
        // Works on changes only: a cover is judged in the frame in which it first appears and not
        // again while it stays.
        const auto shown = InTheWay();
        if (shown == wasShown) return;
        // One cover at a time. A popup over a screen that was opened by hand gives two names but
        // counts as one: 2 - 1 = 1.
        EXPECT_LE(shown.size() - IsOnScreen(), 1u) << Join(shown, " and ") << " at once, in " << chapter;
        for (const auto& name : shown) {
            if (std::ranges::count(wasShown, name)) continue;
            const int songStarts = GlobalService::Instance()->CountSongStart();
            // erase returns how many it removed, so one entry in asked permits one appearance. If
            // the same popup comes again, it counts as unasked unless the chapter has named it
            // anew.
            const bool isAsked = asked.erase(name) > 0;
            const auto when = Format("{0}, in {1}: level {2}, {3} songs begun", name, chapter, Level(), songStarts);
            if (isDrawing) std::printf("%s %s\n", isAsked ? "asked:  " : "unasked:", when.c_str());
            if (isAsked) continue;
            ++came[name];
            const auto rule = std::ranges::find(MayComeUnasked, name, &Unasked::name);
            // The end is tested first, so an unknown name fails without a rule being read.
            EXPECT_TRUE(rule != std::end(MayComeUnasked) && Level() >= rule->level && songStarts >= rule->songStarts)
                << "nobody asked for " << when;
            EXPECT_FALSE(IsPlaying()) << "it fell into a song: " << when;
        }
        wasShown = shown;
    }
    bool Comes(double seconds) {
        return app->RunUntil([] { return !InTheWay().empty(); }, seconds);
    }
    // He follows the hand and declines the rest, until nothing has come for that long.
    void Settle(double quiet = 1.5) {
        // Ends as soon as the quiet time passes with nothing on the screen. Ten turns are the
        // limit, so something that keeps coming back ends in the expectation below and not in an
        // endless loop.
        for (int turn = 0; turn < 10 && Comes(quiet); ++turn) {
            // Gives the cover time to open fully. It may also have gone by itself meanwhile, so
            // the list is read again.
            app->RunSeconds(1.6);
            const auto shown = InTheWay();
            if (shown.empty()) continue;
            See(shown.back());
            // A toast leaves by itself and needs no touch.
            if (shown.back() == Toast) continue;
            // The hand is followed with a tap; everything else is declined with Back.
            shown.back() == Hand ? app->Tap({30, 600}) : app->Back();
            app->RunSeconds(0.6);
        }
        EXPECT_THAT(InTheWay(), testing::IsEmpty()) << "it stays, in " << chapter;
    }

    // --- the device

    void Start(DateTime time) {
        // Used for the first start and for each later one. The cleared list makes Watch treat
        // whatever the new run shows as new. The network, the clock, the video length and the
        // watcher are set after TurnOn, and set again each time.
        TurnOff();
        wasShown.clear();
        TurnOn();
        if (!isOnline) WebRoutes::Use({.isOffline = true});
        // The clock begins at the given time and goes on with the real seconds of the run, so 90
        // seconds in it shows a minute and a half more.
        WallClock::Use({[time] { return time.AddSeconds(Time::Real()); }, [](DateTime) { return Span(); }});
        ads::Videos().script.length = 0.5;
        EveryFrame::Run([this] { Watch(); });
    }
    // The days add up, because now itself is moved: calls with 0.1, 1 and 7 end 8.1 days after the
    // first start.
    void ComeBackAfter(double days) {
        // The next run has only what was saved, so the game gets a moment before it is killed.
        app->RunSeconds(2.5);
        Kill();
        Start(now = now.AddDays(days));
        ASSERT_TRUE(WaitFor(Home, 60));
        Settle(3);
        See("home");
    }
    // The running number keeps the pictures in the order of the life. The second one of the online
    // run, taken of the hand, ends in "02-the-hand".
    void See(const std::string& name) {
        Look(Format("life-{0}-{1}-{2:D2}-{3}", isOnline ? "online" : "offline", width, ++pictures,
                    Replace(name, " ", "-")));
    }

    // --- fingers

    bool Says(const std::string& key, double seconds = 1) {
        // With 0 seconds it asks about the present moment and does not wait for the text.
        return app->RunUntil([&] { return Find(Localization::Get(key)) != nullptr; }, seconds, 0.05);
    }
    // Like Choose, but a missing text is a failure. It returns the result as well, so a chapter
    // can stop there with ASSERT_TRUE or go on.
    bool Enter(const std::string& key, double seconds = 1.2) {
        const bool isThere = Choose(key, seconds);
        EXPECT_TRUE(isThere) << key << ", in " << chapter;
        return isThere;
    }
    // Scrolls down until it is clear of the bottom bar.
    bool Reach(const std::function<Ref<SceneObject>()>& find) {
        // The object is looked up anew after each drag. Being found is not enough: it has to lie
        // above the lowest 13 percent of the screen, which is 133 pixels on a height of 1024, or
        // the bar would take the touch.
        for (int drag = 0; drag < 12; ++drag) {
            if (const auto object = find(); object && PlaceOf(object).y > float(height) * 0.13f) return true;
            Drag({float(width) / 2, float(height) / 5}, {0, float(height) / 4});
        }
        return false;
    }
    void GoBack() {
        app->Back();
        app->RunSeconds(1);
    }
    // Chapters end here and the next ones start from here: the song list, scrolled to its top.
    // GoHome may lead back to another screen, such as the challenge, so Back is pressed up to four
    // times until the list is there.
    void BackToSongs() {
        ASSERT_TRUE(GoHome());
        Settle();
        for (int tries = 0; tries < 4 && !Scenes::FindFirst<home::UGUI_Home>(); ++tries) GoBack();
        // Drags the opposite way to Reach until the doors at the top are found. One more drag
        // follows, because a text can be found before it is fully in view.
        for (int drag = 0; drag < 4 && !Says("door.discover", 0.1); ++drag)
            Drag({float(width) / 2, float(height) * 0.8f}, {0, float(height) * -0.6f});
        Drag({float(width) / 2, float(height) * 0.8f}, {0, float(height) * -0.6f});
        ASSERT_TRUE(Says("door.discover")) << chapter;
    }
    // The song that is loading, up to its result.
    void Play(const std::string& picture) {
        ASSERT_TRUE(WaitForSong()) << picture;
        if (Says("lesson.got_it", 0)) {
            // Counts the songs that were preceded by a lesson. The chapters compare it with an
            // earlier value to see whether a new kind of tile was explained.
            ++lessons;
            See("lesson");
            Choose("lesson.got_it", 1.2);
            EXPECT_FALSE(Says("lesson.got_it", 0)) << "two new kinds of tile before " << picture;
            // Clears what lessons are left, so that the life can go on even if the expectation
            // above has failed.
            while (Choose("lesson.got_it", 1.2)) {
            }
            ASSERT_TRUE(WaitForSong());
        }
        // Kept for the chapters, which check after the song which one was played and in which
        // theme. By then the song's own scene has been left.
        song = GlobalService::Instance()->CurrentSongPlay()->id;
        theme = Upper(play->GetCurTheme()->Object()->Name());
        TapStartTile();
        PlayFor(9);
        See(picture);
        ASSERT_TRUE(IsPlaying() && PlayPass()) << picture;
        app->RunSeconds(2);
        // The result is not checked: the question is answered only where it is asked.
        TapText("endless.no");
        ASSERT_TRUE(WaitFor("ResultUI")) << picture;
        EXPECT_EQ(*gameplay::Counter::star, 3) << picture;
        // If something covers the result, Settle takes the picture of it, so the plain result is
        // drawn only when nothing comes within five seconds.
        if (!Comes(5)) See(picture + "-result");
        Settle(2);
    }
    // Starts from the song list and ends there, so calls can follow one another.
    void PlayFromList(const std::string& title) {
        ASSERT_TRUE(Reach([&] { return Card(title) ? Card(title)->Object() : nullptr; })) << title;
        Tap(Card(title)->Object()->FindChild("Hanging/Play"));
        ASSERT_NO_FATAL_FAILURE(Play(title));
        BackToSongs();
    }

    // --- what he has

    static Ref<Container> Root() { return Scenes::FindFirst<GameRootLifetimeScope>()->GetContainer(); }
    static int Coins() {
        return Root()->Resolve<player::CurrencyService>()->GetCurrencyBalance(player::CurrencyType::Coin);
    }
    static int Level() { return Profile().LevelNew(); }
    static int ChallengeStars() { return events::SongChallengeController::Of(Root())->GetPlayerCurrentStar(); }
    // One string for all that has to outlast a restart; comparing it before and after shows any
    // loss at once. Only songs with a score above zero are listed, as id:score/stars. Challenge
    // stars are left out, since they are meant to go back to zero.
    std::string Belongings() {
        auto all =
            Format("level {0}, {1} coins, {2} diamonds, theme {3}, {4} duels, bought {5}, records", Level(), Coins(),
                   player::PlayerDataService::Instance()->GetRuby(), themes::ShopDataOfPlayer().currentThemeId,
                   Profile().online_win + Profile().online_lose, int(IsOpen(bought)));
        for (const auto& row : events::ChallengeSongs::All())
            if (const auto record = Profile().GetPlayerSongData(row->GetCorrectSongId()); record && record->Score() > 0)
                all += Format(" {0}:{1}/{2}", row->id, record->Score(), record->Star());
        return all;
    }

    // --- the chapters

    void Live(const std::string& name, const std::function<void()>& steps) {
        chapter = name;
        // A permission that was not used up must not excuse a popup in a later chapter.
        asked.clear();
        steps();
        // The picture shows where the life stopped; it is taken only while the app is still there.
        if (HasFatalFailure() && app) See("stuck");
    }

    void FirstSong() {
        Start(now);
        ASSERT_NO_FATAL_FAILURE(Play("first-song"));
        // Holds only because nothing has read came before: looking up a name with [] adds it with
        // a count of zero, and the map would no longer be empty.
        EXPECT_THAT(came, testing::IsEmpty());
        EXPECT_EQ(lessons, 0);
        // The next chapter buys a song, so the first one has to earn its price.
        ASSERT_GE(Coins(), SongPrice());
    }
    void ASongIsBoughtAndTheFirstGiftComes() {
        const int coins = Coins();
        // The second card on the result screen. It is kept for the whole purchase: its price
        // button is touched first and its play button afterwards.
        const auto card = Scenes::Root("ResultUI")->GetAllInChildren<SongCardUGUI>().at(1);
        const auto price = card->Object()->GetInChildren<songcards::SongCardCoinButton>();
        bought = card->ConfigSongModel()->id;
        ASSERT_TRUE(price && !IsOpen(bought));
        Drag({float(width) / 2, 300}, {0, float(height) / 2});
        Touch(price->Object(), 1.2);
        See("bought");
        ASSERT_TRUE(IsOpen(bought));
        EXPECT_EQ(Coins(), coins - SongPrice());

        Tap(card->Object()->FindChild("Hanging/Play"));
        ASSERT_NO_FATAL_FAILURE(Play("bought-song"));
        EXPECT_EQ(lessons, 1) << "the first song that he pays for is no course";
        // Two songs may not be enough for level 1, which the gift depends on, so the song is
        // played once more if needed.
        if (Level() == 0) {
            Enter("result.again");
            ASSERT_NO_FATAL_FAILURE(Play("again"));
        }
        ASSERT_EQ(Level(), 1);
        EXPECT_TRUE(came[Hand] > 0 && IsAt(Home));
        if (Says("journey.collect", 0)) Enter("journey.collect");
        See("journey");
        // With 100 coins and a price of 50, for example, at least 100 - 50 + 40 + 50 = 140 must be
        // there.
        EXPECT_GE(Coins(), coins - SongPrice() + 40 + 50) << "three stars, and the gift";
        BackToSongs();
        See("home");
    }
    void AThemeAndANewTile() {
        // Set before the door is touched, because the popup opens by itself on entering.
        asked = {"RewardCosmeticShop"};  // what the door's dot has promised
        ASSERT_TRUE(Enter("door.themes"));
        See("themes-gift");
        ASSERT_TRUE(Enter("cosmetics.equip") && Enter("cosmetics.backgrounds"));
        // Returns null while the item is not there, which makes Reach scroll on. It is called
        // again for the touch, so the item is fresh after the scrolling.
        const auto winter = []() -> Ref<SceneObject> {
            for (const auto& item : Scenes::FindAll<themes::ShopItem>(false))
                if (item->getItemId() == 209) return item->Object();
            return nullptr;
        };
        ASSERT_TRUE(Reach(winter));
        Touch(winter());
        See("themes");
        ASSERT_NO_FATAL_FAILURE(BackToSongs());
        const int known = lessons;
        ASSERT_NO_FATAL_FAILURE(PlayFromList("Für Elise"));
        // Play stores the name in capitals, so the spelling of the object's name does not matter.
        EXPECT_EQ(theme, "XMAS");
        EXPECT_EQ(lessons, known + 1) << "big lamps";
    }
    void TheBoards() {
        ASSERT_TRUE(Enter("tab.ranking", 2));
        Settle(0.5);
        const auto boards = Scenes::FindFirst<rankings::UGUI_Leaderboard>();
        ASSERT_TRUE(boards);
        See("boards");
        EXPECT_FALSE(boards->Shown().empty());
        Enter("ranking.alltime", 2);
        See("boards-alltime");
        // The first board has rows in both lives. The all-time board needs the servers: without a
        // network it stays empty and says so.
        EXPECT_EQ(boards->Shown().empty(), !isOnline);
        EXPECT_EQ(Says("part.offline", 0), !isOnline);
        BackToSongs();
    }
    void TheSongOfTheDay() {
        asked = {"SongOfTheDayPopup"};
        const auto banner = [] {
            const auto found = Scenes::FindFirst<events::SongOfTheDayBanner>();
            return found ? found->Object() : nullptr;
        };
        ASSERT_TRUE(Reach(banner));
        Touch(banner());
        ASSERT_EQ(Popup(), "SongOfTheDayPopup");
        See("day");
        const auto card = Scenes::FindFirst<events::SongOfTheDayPopup>()->Object()->GetInChildren<SongCardUGUI>();
        // Remembered for the chapter of the week, which checks that the song stays open on the
        // same day and is closed on the next.
        ofTheDay = card->ConfigSongModel()->id;
        EXPECT_FALSE(IsOpen(ofTheDay));
        Tap(card->Object()->FindChild("Hanging/Play"));
        ASSERT_NO_FATAL_FAILURE(Play("day-song"));
        EXPECT_TRUE(song == ofTheDay && IsOpen(ofTheDay));
        BackToSongs();
    }
    void AChallenge() {
        ASSERT_TRUE(Enter("tab.events"));
        See("events");
        // Two steps in a row: the challenge opens with its guide, and the guide's button leads on
        // to the songs.
        asked = {"SongChallengeOnBoardPopup"};  // its guide
        ASSERT_TRUE(Enter("challenge.title", 1.5) && Enter("challenge.help.go"));
        See("challenge");
        const auto screen = Scenes::FindFirst<events::SongChallengeUGUI>()->Object();
        Tap(screen->GetInChildren<events::SongChallengeSongCardButton>()->Object()->FindChild("Go"));
        ASSERT_NO_FATAL_FAILURE(Play("challenge-song"));
        EXPECT_EQ(ChallengeStars(), 3);
        ASSERT_TRUE(GoHome());
        Settle();
        const auto again = Scenes::FindFirst<events::SongChallengeUGUI>();
        ASSERT_TRUE(again) << "the way home leads back to it";
        Touch(again->Object()->FindChild("Header/Back"));
        ASSERT_TRUE(Says("weekly.title"));
        ASSERT_TRUE(Reach([&] { return Find(Localization::Get("weekly.title"))->Object(); }));
        Enter("weekly.title", 2);
        See("weekly");
        // Offline the weekly challenge only says that it is waiting, so that life ends the chapter
        // here.
        EXPECT_EQ(Says("weekly.waiting", 0), !isOnline);
        if (!isOnline) return BackToSongs();
        // Only a disc that can be played has an active button, so the others are passed over.
        for (const auto& disc : Scenes::FindAll<events::WeeklyChallengeSongUGUI>(false))
            if (const auto button = disc->Object()->FindChild("Play"); button->IsActive()) Tap(button);
        ASSERT_NO_FATAL_FAILURE(Play("weekly-song"));
        ASSERT_TRUE(GoHome());
        Settle();
        EXPECT_TRUE(Scenes::FindFirst<events::WeeklyChallengeMainUI>()) << "the way home leads back to it";
        BackToSongs();
    }
    void ADuel() {
        asked = {"BattleRankingTutorial"};
        ASSERT_TRUE(Enter("door.duels", 2));
        // Turns the pages until the button is gone, four at most.
        for (int page = 0; page < 4 && Says("lesson.got_it", 0); ++page) {
            See("duels-guide");
            Choose("lesson.got_it", 2);
        }
        Settle(0.5);
        See("duels");
        if (!isOnline) {
            for (const char* button : {"duel.rooms", "duel.quick"}) {
                // Filled again for each button, because Watch removes the entry as soon as the
                // first box appears.
                asked = {Box};
                EXPECT_TRUE(Enter(button) && Says("142", 2)) << button;
                Settle(1);
            }
            return BackToSongs();
        }
        ASSERT_TRUE(Enter("duel.quick", 4));
        See("lobby");
        ASSERT_TRUE(WaitFor("GamePlayOnline", 30));
        const auto match = Scenes::FindFirst<battle::OnlineHandleManager>();
        // The duel is not entered through WaitForSong, so the core and the player that belongs to
        // it are fetched here. PlayFor would otherwise still work on the song before.
        core = gameplay::GamePlayCore::Instance();
        player.emplace(*app, core);
        ASSERT_TRUE(app->RunUntil([&] { return IsPlaying(); }, 20));
        PlayFor(12);
        See("duel");
        // The entry from the start of the chapter was used up by the guide, so the popup has to be
        // permitted again for the way back from the match.
        asked = {"BattleRankingTutorial"};
        // A finger may still be holding a long tile when PlayFor ends. All ten are lifted, and the
        // match then runs to its end without him; 300 seconds are the limit for that.
        for (int finger = 0; finger < 10; ++finger) app->Release(finger);
        ASSERT_TRUE(app->RunUntil([&] { return match->result->isFinishRoom; }, 300, 0.1));
        Settle(4);
        See("duel-result");
        BackToSongs();
        EXPECT_EQ(Profile().online_win + Profile().online_lose, 1);
    }
    void AnOwnSong() {
        // The device's storage is a folder inside the test's saves. The list of roots and the file
        // itself are written before the screen is opened, so the browser finds them when it looks.
        const auto music = saves + "/device";
        Files::Write(Files::Persistent("platform/storage.json"),
                     Json::Object({{"roots", Json::List({music})}}).Write());
        Files::Write(music + "/Music/Drums.mp3", test_sounds::Mp3File(*test_sounds::DrumPattern(121, 31).sound));
        ASSERT_TRUE(Enter("door.discover"));
        See("discover");
        asked = {"FileBrowsePopup", "MessagePopup"};
        for (const char* text : {"own.add", "Drums.mp3", "answer.import"}) ASSERT_TRUE(Enter(text));
        // Time for the import before the cards are counted.
        app->RunSeconds(2);
        const auto cards = Scenes::FindFirst<songcards::LocalSongPack>()->ShownCards();
        ASSERT_EQ(cards.size(), 1u);
        Tap(cards[0]->Object()->FindChild("Hanging/Play"));
        ASSERT_NO_FATAL_FAILURE(Play("own-song"));
        BackToSongs();
    }
    void ATournamentsGift() {
        ASSERT_TRUE(Enter("tab.ranking", 2));
        asked = {"TournamentPopup", "TournamentRewardPopup"};
        Touch(Scenes::FindFirst<rankings::HomeTournamentItem>()->Object()->FindChild("Card"), 1.5);
        See("tournament");
        const auto screen = Scenes::FindFirst<rankings::TournamentPopup>();
        ASSERT_TRUE(screen);
        // The first gift on the milestone bar. The four seconds let its reward open before it is
        // claimed.
        Touch(screen->Object()->FindChild("Page/Milestones/Progress/Gift1"), 4);
        See("tournament-gift");
        EXPECT_TRUE(Choose("reward.claim"));
        EXPECT_GT(Profile().SyncLocalData()->CurrentSongShard, 0);
        BackToSongs();
    }
    void TheShops() {
        const auto diamonds = [] { return player::PlayerDataService::Instance()->GetRuby(); };
        // Both balances are noted before the first touch, so the two videos are measured exactly:
        // 5 diamonds and 25 coins.
        const int had = diamonds(), coins = Coins();
        const auto bar = Scenes::FindFirst<home::TopBarController>()->Object();
        asked = {"ShopPopup", "GetMoreCoinsPopup"};
        Touch(bar->FindChild("Meta/Wallet/Diamonds"));
        ASSERT_EQ(Popup(), "ShopPopup");
        See("shop");
        Touch(Scenes::Find("FreeDiamonds/Card/Watch"), 2);
        EXPECT_EQ(diamonds(), had + 5);
        GoBack();
        Touch(bar->FindChild("Meta/Wallet/WalletCoins"));
        ASSERT_EQ(Popup(), "GetMoreCoinsPopup");
        See("more-coins");
        Enter("coins.more.watch", 3);
        EXPECT_EQ(Coins(), coins + 25);
        // The popup may have closed by itself after the video, and a Back without it would leave
        // the home screen.
        if (!Popup().empty()) GoBack();
    }
    // Watches a claim by its effect: the diamonds must grow, whatever the quest pays.
    void TheOtherDoors() {
        asked = {"DailyAchivement"};
        ASSERT_TRUE(Enter("door.quests"));
        const int diamonds = player::PlayerDataService::Instance()->GetRuby();
        See("quests");
        Enter("part.claim", 2);
        EXPECT_GT(player::PlayerDataService::Instance()->GetRuby(), diamonds);
        Settle(0.5);
        for (const char* tab : {"tab.journey", "tab.player"}) {
            Enter(tab);
            See(tab);
        }
        BackToSongs();
    }
    // First a return on the same day, 2.4 hours later: everything is kept, and the song of the day
    // is not offered again. Then one day and seven more: his belongings stay, while the song of
    // the day is closed again and the challenge stars start at zero.
    void ANightAndAWeekPass() {
        const auto his = Belongings();
        if (isDrawing) std::printf("%s\n", his.c_str());
        const int choices = came["SongOfTheDayPopup"];
        ASSERT_NO_FATAL_FAILURE(ComeBackAfter(0.1));
        EXPECT_EQ(Belongings(), his);
        EXPECT_TRUE(IsOpen(ofTheDay) && ChallengeStars() == 3);
        EXPECT_EQ(came["SongOfTheDayPopup"], choices) << "today's is chosen";

        for (const double days : {1, 7}) {
            ASSERT_NO_FATAL_FAILURE(ComeBackAfter(days));
            EXPECT_EQ(Belongings(), his) << days;
            EXPECT_FALSE(IsOpen(ofTheDay));
            Enter("tab.events", 2);
            Settle(0.5);
            See("events");
            EXPECT_EQ(ChallengeStars(), 0);
        }
        // One offer for each of the two new days; the return on the same day brought none.
        EXPECT_EQ(came["SongOfTheDayPopup"], choices + 2);

        ASSERT_NO_FATAL_FAILURE(BackToSongs());
        ASSERT_TRUE(Enter("door.discover") && Enter("own.title"));
        const auto cards = Scenes::FindFirst<songcards::LocalSongPack>()->ShownCards();
        ASSERT_EQ(cards.size(), 1u);
        // The stars of an imported song are read from its own card, as Belongings covers only the
        // challenge list.
        EXPECT_EQ(cards[0]->model->Star(), 3);
        See("own-song-kept");
    }

    // Past the eighth song's give-away, until the fifteenth asks for a rating, and the news of the next start.
    void HePlaysOn() {
        ASSERT_NO_FATAL_FAILURE(BackToSongs());
        // Stops at the song that brings the rating, nine at most. The three titles take turns:
        // turn 4 plays titles[1], "Prelude in C".
        for (int turn = 0; turn < 9 && !came["RateMessagePopup"]; ++turn) {
            constexpr const char* titles[] = {"Ode to Joy", "Prelude in C", "Lullaby"};
            ASSERT_NO_FATAL_FAILURE(PlayFromList(titles[turn % 3]));
        }
        EXPECT_EQ(came["RateMessagePopup"], 1);
        EXPECT_EQ(came["GiveAwayRewardsPopup"], isOnline ? 2 : 1) << "declined, it comes again on another day";
        // Read again, because the songs since the last chapter have changed scores and coins.
        const auto his = Belongings();
        ASSERT_NO_FATAL_FAILURE(ComeBackAfter(0.1));
        EXPECT_EQ(Belongings(), his);
        EXPECT_EQ(came[News] > 0, isOnline);
        // Counted over the whole life: a fourth hand would mean that a guide was repeated after a
        // restart.
        EXPECT_EQ(came[Hand], 3) << "home, the journey, the gift";
        for (const char* once : {"LeaderboardRankupPopup", "SingleRewardPopup"}) EXPECT_EQ(came[once], 1) << once;
    }

    // Has to be a member with an initialiser, since the constructor body already reads it.
    const bool isOnline = GetParam();
    std::string chapter, theme;
    // Filled by the chapters and emptied by Watch, one name for each appearance.
    std::set<std::string> asked;      // what his next touches open
    // Never reset between chapters or restarts, so the last chapters can check the totals.
    std::map<std::string, int> came;  // unasked, and how often
    // The covers of the frame before, against which Watch compares.
    Names wasShown;
    // The last three are song ids and stay 0 until a chapter sets them: song at each play, bought
    // and ofTheDay once.
    int pictures = 0, lessons = 0, song = 0, bought = 0, ofTheDay = 0;
};

// The order is fixed: the purchase needs the first song's coins, and the week needs the song of
// the day, the challenge and the own song. Each chapter is wrapped, so a fatal failure ends the
// life there and the later ones do not run on a broken state.
TEST_P(OneLife, FromTheFirstStartToTheWeekAfter) {
    ASSERT_NO_FATAL_FAILURE(Live("the first song", [&] { FirstSong(); }));
    ASSERT_NO_FATAL_FAILURE(Live("the first gift", [&] { ASongIsBoughtAndTheFirstGiftComes(); }));
    ASSERT_NO_FATAL_FAILURE(Live("a theme", [&] { AThemeAndANewTile(); }));
    ASSERT_NO_FATAL_FAILURE(Live("the boards", [&] { TheBoards(); }));
    ASSERT_NO_FATAL_FAILURE(Live("the song of the day", [&] { TheSongOfTheDay(); }));
    ASSERT_NO_FATAL_FAILURE(Live("a challenge", [&] { AChallenge(); }));
    ASSERT_NO_FATAL_FAILURE(Live("a duel", [&] { ADuel(); }));
    ASSERT_NO_FATAL_FAILURE(Live("an own song", [&] { AnOwnSong(); }));
    ASSERT_NO_FATAL_FAILURE(Live("the shops", [&] { TheShops(); }));
    ASSERT_NO_FATAL_FAILURE(Live("the other doors", [&] { TheOtherDoors(); }));
    ASSERT_NO_FATAL_FAILURE(Live("the week", [&] { ANightAndAWeekPass(); }));
    ASSERT_NO_FATAL_FAILURE(Live("the days after", [&] { HePlaysOn(); }));
    // Comes last and only with servers, after the comparisons of belongings are done.
    if (isOnline) ASSERT_NO_FATAL_FAILURE(Live("a tournament's gift", [&] { ATournamentsGift(); }));
    // The offline life must not have made a single call, and the online one must have made some.
    EXPECT_EQ(servers.Calls().empty(), !isOnline);
}

// Bool() gives false and true, and the function turns them into readable names for the two runs.
INSTANTIATE_TEST_SUITE_P(, OneLife, testing::Bool(), [](const auto& run) { return run.param ? "Online" : "Offline"; });

}  // namespace
}  // namespace app
