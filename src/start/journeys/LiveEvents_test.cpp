// Parties, news, the song of the day and give-aways, as a returning player meets them on a clock that runs.
#include "analytics/store/SQLiteTableEvent.h"
#include "analytics/testing/SentEvents.h"
#include "app/actions/ActionSystem.h"
#include "app/registry/Singleton.h"
#include "config/device/TimeManager.h"
#include "config/flags/FeatureConfig.h"
#include "devtools/DeveloperEntry.h"
#include "engine/ui/Image.h"
#include "events/AlbumPromoFeature.h"
#include "events/PartyListener.h"
#include "events/SOTDFeature.h"
#include "events/SOTDService.h"
#include "events/daily/SongOfTheDayBanner.h"
#include "events/daily/SongOfTheDayPopup.h"
#include "events/giveaway/GiveAwayRewardsService.h"
#include "events/news/CarouselViewController.h"
#include "events/news/IngamePopupItem.h"
#include "events/news/IngamePopupSystem.h"
#include "events/parties/PartyManager.h"
#include "player/quests/DailyQuestService.h"
#include "player/session/GlobalService.h"
#include "rankings/friends/LeaderboardPopup.h"
#include "results/ResultSceneController.h"
#include "results/RewardSongUINew.h"
#include "songs/unlock/SongUtilities.h"
#include "start/roots/SceneRoots.h"
#include "start/testing/RankedPlayer.h"
#include "ui/home/quests/AchivementInHomeItem.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/songs/LitSongCard.h"

namespace app {
namespace {

using namespace events;
using player::GlobalService;

// Starts the game at chosen dates and lets the clock run on, so that parties, news and daily songs
// begin and end as they would for a player who returns. TurnOnAt begins a run, Arrive waits for
// the home screen, and PlayToResult and GoHome lead through a song and back. The profile lasts
// from run to run within a test, which is how a test sees what is remembered. Dates late in the
// evening let a run of thirty seconds pass midnight.
class LiveEvents : public testing::Test, protected RankedPlayer {
protected:
    // Begins a run of the game at that time of day.
    void TurnOnAt(DateTime time) {
        // The old run has to end first, so that the next one starts from what was stored.
        TurnOff();
        meetsEvents = true;
        TurnOn();
        // The clock adds the running time to the given one: from 23:59:30, thirty seconds of play
        // reach the next day. The time spent on the way to the home screen counts too.
        WallClock::Use({[time] { return time.AddSeconds(Time::Real()).As(DateTime::Kind::Utc); },
                        [](DateTime) { return Span(); }});
    }
    // A test that must act between the start and the home screen calls TurnOnAt and Arrive itself.
    void ComeHomeAt(DateTime time) {
        TurnOnAt(time);
        Arrive();
    }
    void Arrive() {
        ASSERT_TRUE(WaitFor("MergeSceneUI_3", 60));
        // The popups that greet the player come up in these three seconds. Tests that need to be
        // quicker wait for the scene themselves.
        app->RunSeconds(3);
    }
    // Expects a song that is about to begin. Its assertions end just this helper, so callers wrap
    // it in ASSERT_NO_FATAL_FAILURE to stop as well.
    void PlayToResult() {
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        PlayFor(5);
        ASSERT_TRUE(Miss());
        // Something may stand between the miss and the result. Back dismisses it, with up to ten
        // tries of two seconds each.
        for (int tries = 0; tries < 10 && !WaitFor("ResultUI", 2); ++tries) app->Back();
        ASSERT_TRUE(IsAt("ResultUI"));
    }
    // Works from the result screen alone, as it goes through that screen's controller.
    void GoHome() {
        results::ResultSceneController::Instance()->OnClickHome();
        Arrive();
    }
    void Go(const std::string& path) {
        // The path is put into the JSON text as it is, so it must not contain quotes or
        // backslashes. DISCOVERY becomes the value of "path".
        ActionSystem::ExecuteAction(R"({"type": "Navigate", "param": {"path": ")" + path + R"("}})");
        app->RunSeconds(2);
    }
    static std::string Popup() { return navigation::SV_Root::Instance()->CurrentPopup(); }
    static bool IsOpen(int id) { return songs::SongUtilities::IsSongUnlock(CatalogueSong(id)); }
    // Reads the data behind the list and not the visible rows, so songs that are scrolled out of
    // view count too and the order is the list's own. Without a type every song cell is taken;
    // cells without a song are passed over.
    static std::vector<int> IdsIn(const Ref<Component>& holder, std::optional<navigation::TypeCell> type = {}) {
        std::vector<int> ids;
        for (const auto& cell : holder->Object()->GetInChildren<navigation::ScrollerController>()->Data())
            if (const auto song = cell.As<navigation::DataCellSong>(); song && song->configSongDataItem)
                if (!type || cell->Type == type) ids.push_back(song->configSongDataItem->id);
        return ids;
    }
    // The popup must be open, since its list is read directly.
    static std::vector<int> Suggested() { return IdsIn(Scenes::FindFirst<SongOfTheDayPopup>()); }
    // The set sorts the ids and drops repeated ones, so the expected text has "album" before
    // "feast" whatever order the manager keeps. No active party gives an empty text.
    static std::string Parties() {
        std::set<std::string> ids;
        for (const auto& party : PartyManager::Instance()->Parties())
            if (party->IsActivated()) ids.insert(party->Id);
        return Join(std::vector(ids.begin(), ids.end()), " ");
    }
    // Writes the events straight into the table instead of playing the songs, then waits until the
    // count can have been noticed.
    void CountSongStarts(int count) {
        for (int i = 0; i < count; ++i) analytics::SQLiteTableEvent::Insert("song_start", {{"song_id", 1}});
        app->RunSeconds(2.5);
    }
    static Asset<Sprite> SkyOfBoard() {
        const auto board = Scenes::FindFirst<rankings::LeaderboardPopup>();
        return board->Object()->FindChild("Scenery/Sky")->GetComponent<Image>()->sprite;
    }
    // The splash is the party's, or the game's own.
    bool HasPartySplash() {
        bool isSeen = false;
        app->RunUntil([&] {
            // There may be no splash yet, or no longer, so the pointer is tested before the sky is
            // looked up.
            const auto splash = *home::SplashSceneUGUI::me;
            const auto sky = splash ? splash->Object()->FindChild("Canvas/Lake/Sky") : nullptr;
            const auto own = Assets::Load<Sprite>("backgrounds/splash");
            // exchange remembers the first sight of the party's picture and keeps Look from being
            // called again on later steps.
            if (sky && sky->GetComponent<Image>()->sprite != own && !std::exchange(isSeen, true)) Look("party-splash");
            return IsAt("MergeSceneUI_3");
        });
        return isSeen;
    }
};

TEST_F(LiveEvents, TheTenthSongStartBringsThePartiesOfAnyMonth) {
    ASSERT_TRUE(Install());
    // One short of the ten that the parties need, so the next start must show none.
    CountSongStarts(9);
    ComeHomeAt(DateTime(2027, 1, 3, 12));
    EXPECT_EQ(Parties(), "");
    Scenes::FindFirst<songcards::LitSongCard>()->OnBtnUnlockAds();
    ASSERT_NO_FATAL_FAILURE(PlayToResult());
    // The song just played was the tenth start. The wait gives the parties time to begin in the
    // same run.
    app->RunSeconds(2.5);
    EXPECT_EQ(Parties(), "album-2027-01 feast-2027-01");
    GoHome();
    EXPECT_TRUE(Scenes::Find("party_winter"));
    Look("party-winter");
    ASSERT_TRUE(devtools::RunEntry("Rankings/Crowns"));
    app->RunSeconds(1.5);
    EXPECT_NE(SkyOfBoard(), Assets::Load<Sprite>("backgrounds/home"));
    Look("party-crowns");
    app->Back();
    app->RunSeconds(1);
    Go("DISCOVERY");
    Look("party-discover");
    EXPECT_TRUE(Scenes::Find("CrossPromoCard") && Scenes::Find("PartyHeader"));

    // January has no look because its feast was already seen above; just its later date is
    // checked. The other rows take another month and another year.
    for (const auto& [year, month, look] : {std::tuple(2027, 1, ""), {2027, 4, "spring"}, {2037, 7, "summer"}}) {
        const auto name = ToText(DateTime(year, month, 1), "yyyy-MM");
        if (*look) {
            ComeHomeAt(DateTime(year, month, 3, 12));
            EXPECT_EQ(Parties(), "album-" + name + " feast-" + name);
            Look(std::string("party-") + look);
        }
        // On the 20th the feast is over and the album remains, so the home screen has no party
        // look either.
        ComeHomeAt(DateTime(year, month, 20, 12));
        EXPECT_EQ(Parties(), "album-" + name);
        EXPECT_FALSE(PartyListener::CurrentMainMenuFeature());
    }
}

TEST_F(LiveEvents, TheFeastEndsWhileTheGameRunsAndTakesItsLookAlong) {
    ASSERT_TRUE(Install());
    CountSongStarts(10);
    ComeHomeAt(DateTime(2027, 10, 7, 20));
    // The game is started a second time within the feast, half a minute before its end, to see the
    // splash and then the end in one run.
    TurnOnAt(DateTime(2027, 10, 7, 23, 59, 30));
    EXPECT_TRUE(HasPartySplash());
    Arrive();
    Look("party-autumn");
    const auto shell = Scenes::Root("MergeSceneUI_3");
    // Switching the shell off and on makes the home scenery set itself up again. The effect must
    // then be there once, not twice, and after the feast not at all.
    const auto effects = [&] {
        shell->SetActive(false);
        shell->SetActive(true);
        app->RunSeconds(1);
        return std::ranges::count(Scenes::Find("Scenery")->Children(), "party_autumn", &SceneObject::Name);
    };
    const auto openBoard = [&] {
        ASSERT_TRUE(devtools::RunEntry("Rankings/Crowns"));
        app->RunSeconds(1);
    };
    EXPECT_EQ(effects(), 1);
    openBoard();
    const auto feastSky = SkyOfBoard();
    app->Back();
    // Passes midnight with the game open; no new start helps the party to end.
    app->RunSeconds(30, 0.1);
    EXPECT_EQ(Parties(), "album-2027-10");
    EXPECT_EQ(effects(), 0);
    openBoard();
    // The board is opened anew and compared with the picture taken during the feast.
    EXPECT_NE(SkyOfBoard(), feastSky);
    TurnOnAt(DateTime(2027, 10, 8, 9));
    EXPECT_FALSE(HasPartySplash());
}

TEST_F(LiveEvents, TheDevelopersPartyHasEverything) {
    ASSERT_TRUE(Install());
    PartyManager::Instance()->SetTestPartyEnabled(2);
    // On the 20th the ordinary feast would be over and no song starts were counted, so what shows
    // here comes from the test party.
    ComeHomeAt(DateTime(2027, 4, 20));
    EXPECT_EQ(Parties(), "all-2027-04");
    EXPECT_TRUE(Scenes::Find("party_spring") && Find("Festival song of the day"));
    EXPECT_TRUE(PartyListener::CurrentAPFeature() && PartyListener::CurrentResultFeature());
}

TEST_F(LiveEvents, NewsComeOnceADayAndLeadToTheirAlbum) {
    ASSERT_TRUE(Install(3));
    ComeHomeAt(DateTime(2027, 4, 3, 12));
    ASSERT_TRUE(*IngamePopupSystem::IsShowing);
    // Made after the arrival, so it is in place before the tap whose event is checked below.
    analytics::SentEvents sent;
    const auto carousel = IngamePopupSystem::Instance()->carousel;
    EXPECT_EQ(carousel->Current()->popupId(), "feast-2027-04");
    Look("news-feast");
    // The feast comes first and the album second, so one step to the right reaches the news that
    // leads to the album.
    Tap(Scenes::Find("Indicator")->FindChild("Right"));
    app->RunSeconds(1);
    Look("news-album");
    Tap(carousel->Current()->confirmBtn);
    app->RunSeconds(2);
    EXPECT_FALSE(*IngamePopupSystem::IsShowing);
    EXPECT_TRUE(Find("Quiet Evening") && Find("Moonlight Sonata"));
    EXPECT_EQ(sent.Last("igpopup_click")["action"].ToText(), "discover.album_single");

    // Six hours later on the same day the news must not return.
    ComeHomeAt(DateTime(2027, 4, 3, 18));
    EXPECT_FALSE(*IngamePopupSystem::IsShowing);
    ComeHomeAt(DateTime(2027, 4, 20, 12));
    // The feast has ended by the 20th, which leaves the album's news alone.
    EXPECT_EQ(IngamePopupSystem::Instance()->carousel->PopupsCount(), 1);
    app->Back();
    EXPECT_FALSE(*IngamePopupSystem::IsShowing);
    EXPECT_EQ(Popup(), "");
}

// As on a phone that lies beside the bed with the game still open.
TEST_F(LiveEvents, ANightInTheBackgroundRenewsWhatEndsAtMidnight) {
    ASSERT_TRUE(Install());
    ComeHomeAt(DateTime(2027, 1, 7, 20));
    const auto tap = [&](const char* key) {
        ASSERT_TRUE(TapText(key)) << key;
        app->RunSeconds(1.5);
    };
    const auto timer = [] { return Scenes::Find("Card/Timer/Time")->GetComponent<Label>()->Text(); };
    player::DailyQuestService::Instance()->GMResetDailyQuest();
    tap("tab.events");
    // From 20:00 to midnight is four hours, less the time already run. The four characters accept
    // 03:50 to 03:59.
    EXPECT_EQ(timer().substr(0, 4), "03:5") << "the song challenge ends at midnight";
    tap("tab.home");
    tap("door.quests");
    const auto done = Localization::Get("daily.done");
    ASSERT_TRUE(Find(done));

    App::PauseApp(true);
    // Twelve hours pass while the game is paused, from 20:00 to 08:00. Sixteen hours then remain
    // until midnight, which is the 15:5 expected below.
    Time::Spend(12 * 3600);
    App::PauseApp(false);
    app->RunSeconds(2.5);
    EXPECT_FALSE(Find(done)) << "the sheet shows the quests that can be claimed";
    app->Back();
    app->RunSeconds(1);
    EXPECT_FALSE(Scenes::FindFirst<home::AchivementInHomeItem>()->Object()->FindChild("Badge")->IsActive());
    tap("tab.events");
    EXPECT_EQ(timer().substr(0, 4), "15:5") << "a new one has begun";
}

TEST_F(LiveEvents, NewsDoNotFollowThePlayerIntoASong) {
    ASSERT_TRUE(Install(3));
    // Stops as soon as the home screen is there, without the three seconds of Arrive, because the
    // frames after that moment are counted.
    const auto begin = [this](DateTime time) {
        TurnOnAt(time);
        return WaitFor("MergeSceneUI_3", 60);
    };
    ASSERT_TRUE(begin(DateTime(2027, 4, 3, 12)));
    int frames = 0;
    // Measures how many frames the news take to appear. The limit of 600 ends the loop if they do
    // not come.
    for (; !*IngamePopupSystem::IsShowing && frames < 600; ++frames) app->Step();
    ASSERT_LT(frames, 600);

    // A day later the news are due again, so the frame count of the first run holds for this one.
    ASSERT_TRUE(begin(DateTime(2027, 4, 4, 12)));
    // Stops ten frames before the news are due, so that the song begins just ahead of them.
    for (int i = 0; i < frames - 10; ++i) app->Step();
    ASSERT_FALSE(*IngamePopupSystem::IsShowing);
    ActionSystem::ExecuteAction(R"({"type": "PlaySong", "param": {"songID": "2"}})");
    ASSERT_TRUE(WaitFor("GamePlay"));
    EXPECT_FALSE(*IngamePopupSystem::IsShowing);
}

TEST_F(LiveEvents, AChoiceThatIsOpenForTheSecondTimeIsNewAtMidnight) {
    ASSERT_TRUE(Install());
    // With two song starts counted, the choice opens by itself on the next arrival.
    GlobalService::Instance()->SetCountSongStart(2);
    ComeHomeAt(DateTime(2027, 1, 20, 23, 59, 30));
    ASSERT_EQ(Popup(), "SongOfTheDayPopup");
    const auto three = Suggested();
    app->Back();
    app->RunSeconds(1);
    // The popup that came by itself has been closed; the banner opens it for the second time,
    // still with the same three songs.
    Tap(Scenes::FindFirst<SongOfTheDayBanner>()->Object());
    app->RunSeconds(1);
    ASSERT_EQ(Popup(), "SongOfTheDayPopup");
    EXPECT_EQ(Suggested(), three);
    // The popup stays open across midnight and has to replace its songs by itself.
    app->RunSeconds(30, 0.1);
    EXPECT_NE(Suggested(), three);
}

TEST_F(LiveEvents, TheChosenSongIsOpenUntilMidnight) {
    ASSERT_TRUE(Install());
    GlobalService::Instance()->SetCountSongStart(2);
    ComeHomeAt(DateTime(2027, 1, 20, 12));
    ASSERT_EQ(Popup(), "SongOfTheDayPopup");
    Look("daily-choice");
    const auto three = Suggested();
    // A set drops repeated ids, so a size of three means three different songs.
    ASSERT_EQ(std::set(three.begin(), three.end()).size(), 3u);
    EXPECT_TRUE(std::ranges::none_of(three, IsOpen));
    app->Back();
    app->RunSeconds(1);
    Look("daily-banner");

    ComeHomeAt(DateTime(2027, 1, 20, 13));
    ASSERT_EQ(Popup(), "SongOfTheDayPopup");
    // Another run on the same day must keep the suggestions and not draw again.
    EXPECT_EQ(Suggested(), three);
    app->Back();
    app->RunSeconds(1);
    analytics::SentEvents sent;
    Tap(Scenes::FindFirst<SongOfTheDayBanner>()->Object());
    app->RunSeconds(1);
    // Looks up the popup and the card again on each call, so no card from before a tap is held.
    // The search goes by data index, not by the order of the children, and the index must exist.
    const auto card = [](int index) {
        const auto popup = Scenes::FindFirst<SongOfTheDayPopup>()->Object();
        const auto cards = popup->GetAllInChildren<songcards::SongCardUGUI>();
        return *std::ranges::find(cards, index, [](const auto& one) { return one->dataIndex; });
    };
    // The first tap just unfolds the card. The button that plays the song hangs below it.
    Tap(card(1)->Object());
    app->RunSeconds(1);
    EXPECT_TRUE(card(1)->data->IsExpanded && !card(0)->data->IsExpanded);
    Tap(card(1)->Object()->FindChild("Hanging/Play"));
    // Checks the two ends of the event and leaves the fields between them open.
    EXPECT_THAT(analytics::SentEvents::Show(sent.Last("ss_daily_song_popup_click")),
                testing::AllOf(testing::StartsWith("action='play' song_id='" + ToText(three[1])),
                               testing::EndsWith("trigger_type='manual' accumulated_count=3")));
    ASSERT_NO_FATAL_FAILURE(PlayToResult());
    EXPECT_EQ(GlobalService::Instance()->CurrentSongPlay()->id, three[1]);
    // The chosen song can be played again, unlike a song that was merely tried.
    EXPECT_TRUE(Find(Localization::Get("result.again")));
    app->RunSeconds(1);
    GoHome();
    // Takes only the cells marked as song of the day, so the same song elsewhere in the list does
    // not count.
    const auto today = [] { return IdsIn(Scenes::FindFirst<home::UGUI_Home>(), navigation::TypeCell::SongSotd); };
    EXPECT_THAT(today(), testing::ElementsAre(three[1]));
    EXPECT_NE(Scenes::FindFirst<songcards::LitSongCard>()->ConfigSongModel()->id, three[1]) << "not below level 3";
    Look("daily-chosen");

    ComeHomeAt(DateTime(2027, 1, 20, 23, 59, 30));
    // The choice for this day is made, so the popup does not come by itself, while the song is
    // still open in the new run.
    EXPECT_EQ(Popup(), "");
    EXPECT_TRUE(IsOpen(three[1]));
    app->RunSeconds(30, 0.1);
    // Access ends at midnight in the running game, and the song leaves its place on the home
    // screen.
    EXPECT_FALSE(IsOpen(three[1]));
    EXPECT_TRUE(today().empty());
    Tap(Scenes::FindFirst<SongOfTheDayBanner>()->Object());
    app->RunSeconds(1);
    ASSERT_EQ(Popup(), "SongOfTheDayPopup");
    // Matches three ids of which none is in the given list.
    const auto others = [](const std::vector<int>& ids) {
        return testing::AllOf(testing::SizeIs(3), testing::Each(testing::Not(testing::AnyOfArray(ids))));
    };
    const auto next = Suggested();
    EXPECT_THAT(next, others(three));
    // Sets the clock one second before the following midnight with the popup still open, so the
    // wait of 1.5 seconds crosses it.
    config::TimeManager::Instance()->SetGameTime(DateTime(2027, 1, 21, 23, 59, 59));
    app->RunSeconds(1.5);
    Look("daily-after-midnight");
    EXPECT_THAT(Suggested(), others(next)) << "the list is still open";

    // The service is taken from the container of the home scene, so that scene must be standing.
    const auto choice = Scenes::FindFirst<HomeSceneLifetimeScope>()->GetContainer()->Resolve<IDailySongChoiceService>();
    bool isSkipped = false;
    choice->OnSongSkipped.Add(app->Owner(), [&] { isSkipped = true; });
    choice->SkipSong();
    EXPECT_TRUE(isSkipped);

    // With nothing left to suggest it does not stay.
    app->Back();
    app->RunSeconds(1);
    // Opens every song that is still locked. The new date then asks for fresh suggestions when
    // there are none to find.
    for (const auto& song : LockedSongs()) Profile().SetUnlockMethod(song, player::UNLOCK_METHOD::COIN, "");
    config::TimeManager::Instance()->SetGameTime(DateTime(2027, 1, 25));
    Tap(Scenes::FindFirst<SongOfTheDayBanner>()->Object());
    app->RunSeconds(1);
    EXPECT_EQ(Popup(), "");
}

TEST_F(LiveEvents, TheChoiceNeverFallsIntoASong) {
    ASSERT_TRUE(Install());
    GlobalService::Instance()->SetCountSongStart(2);
    TurnOnAt(DateTime(2027, 1, 20, 12));
    ASSERT_TRUE(WaitFor("MergeSceneUI_3", 60));
    // Much shorter than Arrive, so the song is started before the choice has come up.
    app->RunSeconds(0.3);
    Scenes::FindFirst<songcards::LitSongCard>()->OnBtnUnlockAds();
    ASSERT_TRUE(WaitForSong());
    app->RunSeconds(3);
    EXPECT_EQ(Popup(), "");
    ASSERT_NO_FATAL_FAILURE(PlayToResult());
    app->RunSeconds(4);
    // The choice was held back during the song and is made up for at the result.
    ASSERT_EQ(Popup(), "SongOfTheDayPopup");
    app->Back();
    app->RunSeconds(1);
    GoHome();
    app->RunSeconds(1);
    EXPECT_EQ(Popup(), "") << "once a run";
}

TEST_F(LiveEvents, WithoutTheChoiceASongIsDrawnWhichStandsOnceAndStaysLocked) {
    ASSERT_TRUE(Install());
    // The choice is switched off after the start and before the home screen is awaited. value()
    // throws if no song was drawn.
    const auto drawnAt = [&](DateTime time) {
        TurnOnAt(time);
        Singleton::FeatureConfig()->DailySongChoiceSOTDConfig.Set(false);
        Arrive();
        return GlobalService::Instance()->songOfTheDayID().value().id;
    };
    const int drawn = drawnAt(DateTime(2027, 1, 20, 12));
    const auto list = IdsIn(Scenes::FindFirst<home::UGUI_Home>());
    // The drawn song takes the third place in the list and must not appear a second time further
    // down.
    EXPECT_EQ(list.at(2), drawn);
    EXPECT_EQ(std::ranges::count(list, drawn), 1);
    EXPECT_FALSE(IsOpen(drawn));

    const auto service = [] { return GlobalService::Instance()->SOTDService(); };
    service()->SetSOTD({25, ""}, EndOfGameDay());
    // The song set by hand is valid until the end of the day, so a new run before midnight has to
    // keep it.
    EXPECT_EQ(drawnAt(DateTime(2027, 1, 20, 23, 59, 30)), 25);
    app->RunSeconds(30, 0.1);
    // The old song ended with the 20th. An end on the 21st shows that another was drawn as
    // midnight passed.
    EXPECT_EQ(service()->sotdModel->EndOfSOTD.Day(), 21);
    service()->sotdModel->SongOfTheDayID->id = 24;
    const auto saving = service()->SaveAsync();
    // The save has to be finished before Kill; the 24 found by the next run can then only have
    // come from storage.
    EXPECT_TRUE(app->RunUntil([&] { return saving.Done(); }));
    Kill();
    EXPECT_EQ(drawnAt(DateTime(2027, 1, 21, 12)), 24);
    service()->sotdModel->EndOfSOTD = DateTime(2027, 1, 20);
    EXPECT_TRUE(service()->GetSOTD());
    EXPECT_EQ(service()->sotdModel->EndOfSOTD.Day(), 21) << "it is drawn anew when its day is over";
    // The draw is made among the songs that are still locked, so both counts agree.
    EXPECT_EQ(service()->SOTDPool().size(), LockedSongs().size());
}

TEST_F(LiveEvents, TheEighthStartOffersATrial) {
    ASSERT_TRUE(Install());
    // The first song raises the count to 7, which offers nothing, and playing it again makes the
    // eighth start.
    Profile().GiveAwayRewardsData.CountSongStart = 6;
    Scenes::FindFirst<songcards::LitSongCard>()->OnBtnUnlockAds();
    ASSERT_NO_FATAL_FAILURE(PlayToResult());
    app->RunSeconds(5);
    EXPECT_EQ(Popup(), "");
    TapText("result.again");
    app->RunSeconds(1);
    ASSERT_NO_FATAL_FAILURE(PlayToResult());
    app->RunSeconds(1);
    EXPECT_EQ(Popup(), "") << "the score comes first";
    ASSERT_TRUE(app->RunUntil([] { return Popup() == "GiveAwayRewardsPopup"; }, 6));
    app->RunSeconds(1);
    Look("giveaway");

    // Has to be read before the offer is accepted: it is the first locked song that the trial
    // plays.
    const int offered = LockedSongs().front()->id;
    Tap(Scenes::FindFirst<GiveAwayRewardsPopup>()->Object()->FindChild("Box/Answers/Answer"));
    ASSERT_NO_FATAL_FAILURE(PlayToResult());
    EXPECT_EQ(GlobalService::Instance()->CurrentSongPlay()->id, offered);
    EXPECT_EQ(GlobalService::Instance()->CurrentSongPlayType, "ss_progression_trial");
    app->RunSeconds(5);
    Look("giveaway-tried");
    // A trial opens nothing: the song stays locked and the result does not offer to play it again.
    EXPECT_FALSE(IsOpen(offered) || Find(Localization::Get("result.again")));
    EXPECT_EQ(Popup(), "");
    // The count began anew after the offer, and the trial itself is the first start in it.
    EXPECT_EQ(Profile().GiveAwayRewardsData.CountSongStart, 1);
}

TEST_F(LiveEvents, DeclinedGiveAwaysPauseAndAGiftIsKept) {
    ASSERT_TRUE(Install());
    const auto service = [] { return KeshGDKServiceLoader::GetService<GiveAwayRewardsService>(); };
    // Sets the clock before the new start and the limits after it: two declines a day on at most
    // two days.
    const auto returnAt = [&](DateTime time) {
        now = time.As(DateTime::Kind::Utc);
        ComeHome();
        Singleton::FeatureConfig()->GiveAwayRewards.Set(true, {.TriggerPoint = 0,
                                                               .MaxDeclinesPerday = 2,
                                                               .MaxDeclineDays = 2,
                                                               .ShowNotification = true,
                                                               .RewardChangeOnDecline = true,
                                                               .UseNewPopupText = true});
        return service()->CanShowGiveAwayPopup();
    };
    // Runs the steps that follow a result directly, so no song has to be played for an offer.
    const auto offer = [&] {
        navigation::RuntimeData::Instance()->OpenResultScreenProgress.ExecuteAllUIProgress();
        app->RunSeconds(1);
    };
    const auto decline = [&] {
        offer();
        // Declining takes two steps back. After the first the popup is still there, after the
        // second nothing is.
        for (const char* shown : {"GiveAwayRewardsPopup", ""}) {  // the notice first
            app->Back();
            app->RunSeconds(1);
            EXPECT_EQ(Popup(), shown);
        }
        return service()->CanShowGiveAwayPopup();
    };
    ASSERT_TRUE(returnAt(DateTime(2027, 1, 20, 12)));
    EXPECT_TRUE(decline());
    // The second decline reaches the daily limit. It still holds at 23:00 after a new start and is
    // lifted the next day.
    EXPECT_FALSE(decline());
    EXPECT_FALSE(returnAt(DateTime(2027, 1, 20, 23)));
    ASSERT_TRUE(returnAt(DateTime(2027, 1, 21, 1)));

    // A reference into the profile's data, so assigning to it changes what the service reads.
    int& videos = Profile().SyncLocalData()->GetRewardSongData()->CurrentWatched;
    videos = 2;
    EXPECT_FALSE(service()->CanShowGiveAwayPopup());
    // Put back to 0, so that the next refusal comes from the days with declines and not from the
    // videos.
    videos = 0;
    Profile().GiveAwayRewardsData.DeclineDayCount = 2;
    EXPECT_FALSE(service()->CanShowGiveAwayPopup());
    Profile().GiveAwayRewardsData.DeclineDayCount = 1;

    // Two declines moved the offer on twice, from the first locked song to the third, at index 2.
    const auto third = LockedSongs().at(2);
    Profile().SetSongData(third, false, player::UNLOCK_METHOD{});  // tried before
    offer();
    ASSERT_TRUE(TapText("giveaway.play_now"));
    ASSERT_TRUE(WaitForSong());
    // The game ends as soon as the song has begun, so the gift must have been stored before the
    // result.
    Kill();
    ComeHome();
    EXPECT_TRUE(IsOpen(third->id));
    EXPECT_EQ(Profile().GiveAwayRewardsData.ShowedCount, 1);
}

TEST_F(LiveEvents, NoThemeIsOfferedThatIsOpenAndAnUnknownGiftGivesNothing) {
    ASSERT_TRUE(Install());
    const auto locked = LockedSongs().size();
    // The theme comes first, as it opens no popup. The unknown type leaves its popup open for the
    // tap after the loop.
    for (const auto& [type, shown] : {std::pair("theme", ""), std::pair("hat", "GiveAwayRewardsPopup")}) {
        Singleton::FeatureConfig()->GiveAwayRewards.Set(true,
                                                        {.TriggerPoint = 0, .MaxDeclineDays = 1, .RewardType = type});
        navigation::RuntimeData::Instance()->OpenResultScreenProgress.ExecuteAllUIProgress();
        app->RunSeconds(1);
        ASSERT_EQ(Popup(), shown);
    }
    EXPECT_FALSE(GiveAwayRewardsService::NextThemeWillUnlock());
    Tap(Scenes::FindFirst<GiveAwayRewardsPopup>()->Object()->FindChild("Box/Answers/Answer"));
    app->RunSeconds(3);
    EXPECT_EQ(Popup(), "");
    EXPECT_TRUE(IsAt("MergeSceneUI_3"));
    // The offer was accepted, yet the number of locked songs is as before.
    EXPECT_EQ(LockedSongs().size(), locked);
}

TEST_F(LiveEvents, SongsForVideosShowAPartysSongOfTheDayAndHoldGiveAwaysBack) {
    ASSERT_TRUE(Install());
    Singleton::FeatureConfig()->GiveAwayRewards.Set(true, {.TriggerPoint = 0, .MaxDeclineDays = 1});
    Singleton::FeatureConfig()->DailySongChoiceSOTDConfig.Set(false);
    // Read before the screen opens, to have the name that its caption must show.
    const auto song = CatalogueSong(GlobalService::Instance()->songOfTheDayID().value().id);
    SOTDFeature::Current = MakeShared<SOTDFeature>();
    ASSERT_TRUE(devtools::RunEntry("Rewards/Songs for videos"));
    app->RunSeconds(1);
    Look("party-song-for-videos");
    const auto caption = Scenes::FindFirst<results::RewardSongUINew>()->Object()->GetInChildren<SongOfTheDayCaption>();
    ASSERT_TRUE(caption);
    EXPECT_EQ(caption->Object()->FindChild("Name")->GetComponent<Label>()->Text(), song->songName);

    // Ends the party while the screen is open. The caption is not checked until the videos are
    // through.
    SOTDFeature::Current = nullptr;
    for (int video = 1; video <= 3; ++video) {
        ASSERT_TRUE(TapText("coins.more.watch"));
        // The count runs 1, 2, 0: the third video earns the song and starts it again.
        ASSERT_TRUE(app->RunUntil([&] { return results::RewardSongUINew::CurrentWatched() == video % 3; }, 10));
        // At two of three videos give-aways are held back; at one, or after the claim, they may
        // show.
        EXPECT_EQ(KeshGDKServiceLoader::GetService<GiveAwayRewardsService>()->CanShowGiveAwayPopup(), video != 2);
        app->RunSeconds(1);
    }
    EXPECT_EQ(Profile().SyncLocalData()->GetRewardSongData()->CurrentDailyClaim, 1);
    app->RunSeconds(2);
    EXPECT_FALSE(caption->Object()->IsActive()) << "the party is over";
}

}  // namespace
}  // namespace app
