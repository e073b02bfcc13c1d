// The rankings of songs and friends as a player meets them, with the stand-in behind them.
#include "app/MessageBus.h"
#include "config/ABTestManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/device/Device.h"
#include "engine/device/Permissions.h"
#include "events/IDailySongChoiceService.h"
#include "rankings/boards/UGUI_Leaderboard.h"
#include "rankings/challenges/ChallengeListView.h"
#include "rankings/challenges/DailyLeaderBoardPopup.h"
#include "rankings/chart/ChartRankingManager.h"
#include "rankings/friends/LeaderBoardAvatar2.h"
#include "rankings/friends/LeaderBoardHomeUGUI.h"
#include "rankings/friends/LeaderboardPopup.h"
#include "rankings/songs/LevelRanking2.h"
#include "rankings/songs/LevelRankingService.h"
#include "rankings/songs/SongRankingReport.h"
#include "rankings/tournaments/NextRankResultView.h"
#include "results/ResultSceneController.h"
#include "results/ResultSheet.h"
#include "social/share/SocialPost.h"
#include "songs/own/LocalSong.h"
#include "start/testing/ScoringPlayer.h"
#include "ui/home/legacy/OlderShell.h"

namespace rankings {
namespace {

using navigation::SceneManager;

// Each test plays the game from a fresh install and looks at what the screens say, while `servers`
// answers the requests and keeps them to be counted. Open goes by a developer entry and OpenSong
// puts up one song's ranking, and both let game time run before the test looks. The order of steps
// matters throughout: scores, flags and faults are set before the screen that reads them is
// opened.
class SongRankings : public testing::Test, public app::ScoringPlayer {
protected:
    // A fatal failure here keeps googletest from running the test body, so no test starts on a
    // game that was not installed.
    void SetUp() override { ASSERT_TRUE(Install(1)); }

    // ASSERT_TRUE leaves only this helper. After an entry that cannot be run the test itself goes
    // on, with the failure already noted.
    void Open(const std::string& entry) {
        ASSERT_TRUE(devtools::RunEntry("Rankings/" + entry));
        app->RunSeconds(2);
    }
    // The caller chooses the seconds, because the test with a delayed answer has to look both
    // before and after it arrives.
    void OpenSong(int id, double seconds) {
        SceneManager::Instance()->OpenPopup(navigation::Scenes::LevelRanking, Song(id));
        app->RunSeconds(seconds);
    }
    // The account is linked before the message goes out, so whoever listens finds it in place. The
    // name carries an unclosed tag on purpose: a later test looks for it with the tag still there.
    void SignIn() {
        player::PlayerDataService::Instance()->LinkFacebook(
            Json::Object({{"id", "stand-in-player"}, {"name", "<b>Mira"}}));
        app::MessageBus::Announce({app::MessageBusType::FinishGetInfoFacebook});
        app->RunSeconds(1);
    }
    // Call it only after a share has gone out. It takes the last call without asking whether there
    // is one, and expects its `data` field to be readable JSON.
    Json LastShare() const { return *ReadJson(servers.Calls("share/shareResult").back().Form("data")); }
};

TEST_F(SongRankings, NothingCoversAResultThatCountsOrMovesItsSongs) {
    player::GlobalService::Instance()->SetCountSongStart(2);
    // The flag is static and so outlives a single test. It is cleared to let the popup appear that
    // the last line waits for.
    events::IDailySongChoiceService::HasShownSotdPopup = false;
    ASSERT_TRUE(Finish(1, 98765, 3));
    const auto result = results::ResultSceneController::Instance();
    const auto songs = result->Object()->FindChild("Canvas/Parts/Suggestions")->GetComponent<RectTransform>();
    // The songs' place is read half a second in and compared one step after the presentation has
    // ended, so anything that shifts them vertically in between is noticed.
    app->RunSeconds(0.5);
    const auto place = songs->AnchoredPosition();
    const auto views = navigation::SV_Root::Instance();
    // Going step by step catches a popup that is up for a single step, which a longer run of time
    // would skip over.
    while (!result->HasPresented()) {
        app->Step();
        ASSERT_FALSE(views->HavePopup());
    }
    EXPECT_TRUE(Says("You made it to top 1"));
    app->Step();
    EXPECT_EQ(songs->AnchoredPosition().y, place.y);
    EXPECT_TRUE(app->RunUntil([&] { return views->CurrentPopup() == "SongOfTheDayPopup"; }, 10));
}

TEST_F(SongRankings, TheResultLeadsToHisNameAndScore) {
    // The first score is too low to be asked for the top place, so the check on "top 1" below lets
    // 700 through and binds only 98765.
    for (const int score : {700, 98765}) {  // within the minute for which answers are shared
        ASSERT_TRUE(Finish(1, score));
        app->RunSeconds(7);
        EXPECT_TRUE(score == 700 || Find("You made it to top 1"));
        ASSERT_TRUE(TapPart("ResultUI", "Canvas/Parts/Sheet/Paper/Ranking"));
        app->RunSeconds(2);
        EXPECT_TRUE(Find(Profile().username) && Find(Format("{0:N0}", score)));
        Look("song-world-" + ToText(score));
        GoBack();
        ASSERT_TRUE(IsAt("ResultUI"));
        // After the first round he leaves the result as well, to finish the song again. After the
        // second he stays, because the card tapped below belongs to the result.
        if (score == 700) GoBack();
    }
    // One request for each of the two scores: the answer fetched for 700 must not be reused once
    // 98765 has been made, though it is still fresh enough to be shared.
    EXPECT_EQ(servers.Calls("cloud/functions/GetEachSongTop100").size(), 2u);

    Tap(PartOf<NextRankResultView>("Card"));
    ASSERT_TRUE(Touch("ranking.share"));
    ASSERT_TRUE(Says(Localization::Get("share.title")));
    app->RunSeconds(1);
    Look("song-shared");
    // The shared rows are read from the top, so rank 1 and the score in row 0 have to belong
    // together.
    EXPECT_EQ(std::pair(LastShare()["myRank"].Int(), LastShare()["rawDataUser"][0]["score"].Int()),
              std::pair(1, 98765));
    GoBack();
    // Closing the share has to free SocialPost again. The next step back then closes the ranking
    // and uncovers the result.
    EXPECT_FALSE(social::SocialPost::Instance()->IsBusy());
    GoBack();
    EXPECT_TRUE(IsAt("ResultUI") && !Scenes::FindFirst<LeaderboardPopup>());
}

TEST_F(SongRankings, AnotherSongsLateAnswerIsDroppedAndAFailureCanBeRetried) {
    // This score belongs to song 1 alone. If 77,777 turns up while song 2 is open, the list was
    // filled from the wrong answer.
    Profile().UpdateSongDataScore(1, 0, 3, 77777, false, "");
    // Song 1 is left after 1 second and song 2 is watched for 6, so the answer delayed by 5
    // seconds falls due while song 2 is on the screen. The fault holds for one call, which leaves
    // song 2's own request alone.
    servers.Fault("cloud/functions/GetEachSongTop100", {.delay = 5, .times = 1});
    OpenSong(1, 1);
    GoBack();
    OpenSong(2, 6);
    EXPECT_FALSE(Find("77,777"));
    EXPECT_EQ(Scenes::FindFirst<ListViewItemControll>()->mLoopListView->Count(), 30);
    Look("song-unplayed");
    GoBack();

    // The unreadable answer is given once, so the retry below meets a working server and can fill
    // the list.
    servers.Fault("cloud/functions/GetEachSongTop100", {.garbage = true, .times = 1});
    OpenSong(3, 1.5);
    EXPECT_TRUE(Find(Localization::Get("312")));
    Look("song-failed");
    ASSERT_TRUE(Touch("answer.retry"));
    EXPECT_EQ(Scenes::FindFirst<ListViewItemControll>()->mLoopListView->Count(), 30);

    // The sign-in fails while the world list is open. That must not cost him the list: going back
    // to the world tab has to bring all 30 rows again.
    app::MessageBus::Announce({app::MessageBusType::FacebookLoginFailed});
    ASSERT_TRUE(Touch("200"));
    EXPECT_FALSE(Find(Localization::Get("ranking.sign_in")));
    ASSERT_TRUE(Touch("ranking.world"));
    EXPECT_EQ(Scenes::FindFirst<ListViewItemControll>()->mLoopListView->Count(), 30);
    GoBack();
    OpenSong(1, 1);
    Scenes::FindFirst<SongLevelRanking>()->CheckShowBtnShare();
    EXPECT_TRUE(PartOf<SongLevelRanking>("Header/More")->IsActive());
    EXPECT_FALSE(PartOf<SongLevelRanking>("Share")->IsActive());
}

TEST_F(SongRankings, FriendsComeWithASignInAndOneIsPassed) {
    // Without a sign-in there is nobody to beat, which shows that the five rivals below come from
    // the linked account.
    EXPECT_TRUE(FriendsToBeat(Song(1)).empty());
    SignIn();
    const auto rivals = FriendsToBeat(Song(1));
    ASSERT_EQ(rivals.size(), 5u);
    // One point more than rivals[1] puts him past two of the five and leaves three ahead. That is
    // why the popup names rivals[1], and why the share at the end reports rank 4.
    ASSERT_TRUE(Finish(1, rivals[1].score + 1, 2));
    ASSERT_TRUE(WaitFor("DefeatFriendPopup", 15));
    app->RunSeconds(1);
    EXPECT_TRUE(Find(rivals[1].player_name) && Find("<b>Mira"));
    Look("friend-passed");
    ASSERT_TRUE(Touch("ranking.view", 2));
    Look("crowns-friends");
    ASSERT_TRUE(Touch("ranking.world", 1.5));
    Look("crowns-world");
    for (int screens = 0; screens < 2; ++screens) GoBack();
    ASSERT_TRUE(IsAt("ResultUI"));
    OpenSong(1, 1);
    ASSERT_TRUE(Touch("ranking.friends"));
    Look("song-friends");
    ASSERT_TRUE(Touch("ranking.share", 2));
    EXPECT_EQ(std::pair(LastShare()["typeScene"].Text(), LastShare()["myRank"].Int()),
              std::pair(std::string("friendSongLeaderboard"), 4));
}

TEST_F(SongRankings, HisOwnMusicIsNeitherRankedNorShared) {
    const auto own = MakeShared<songs::ConfigSongDataItem>();
    own->id = songs::LocalSong::START_ID;
    own->types_Str = "AUTO_GENERATED";
    // Earlier calls are forgotten so that the check for no ranking request covers only what this
    // result does.
    servers.ForgetCalls();
    player::GlobalService::Instance()->SetCurrentSongPlay(own);
    // No song is played here. The current song and the score are put in place by hand, and both
    // have to be there before the result scene opens.
    gameplay::Counter::score = 5000;
    SceneManager::Instance()->OpenScene(navigation::Scenes::ResultUI);
    ASSERT_TRUE(WaitFor("ResultUI"));
    app->RunSeconds(7);
    // The score is still saved for the song. So the hidden buttons and the absent request mean
    // that own music is left out, not that the result never arrived.
    ASSERT_EQ(Profile().GetPlayerSongData(own->GetCorrectSongId())->score, 5000);
    for (const char* button : {"Ranking", "Share"})
        EXPECT_FALSE(PartOf<results::ResultSheet>(button)->IsActive()) << button;
    EXPECT_TRUE(servers.Calls("cloud/functions/GetEachSongTop100").empty());
    EXPECT_EQ(Profile().first_score, 0);
}

TEST_F(SongRankings, ANewNameShowsAmongHisFriendsAtOnce) {
    Profile().UpdateSongDataScore(1, 0, 3, 900, false, "");
    Profile().SetUsername("Wren");
    app::MessageBus::Announce({app::MessageBusType::SetUsername});
    app->RunSeconds(1);
    const auto players = LevelRankingService::Instance()->infoAllSong.GetListPlayerBySongId("1");
    // He has not signed in, so he is alone in the list and players[0] is himself.
    ASSERT_EQ(players.size(), 1u);
    EXPECT_EQ(players[0]->player_name, "Wren");
}

TEST_F(SongRankings, WithTheMultiplierTheListCanBeFilteredAndFriendsCanBeReloaded) {
    // The getter hands out a const record, so the cast is what lets the test change it. It is done
    // before the popup is loaded, which then meets the flag already set.
    const_cast<config::AbTestNextEvolution&>(config::ABTestManager::Instance()->ABTestNextEvolution())
        .isUsingMultiplier = true;
    LevelRankingService::Instance()->dataNotMatch = true;
    navigation::SV_Root::Instance()->LoadScreen(navigation::PopupID::LeaderboardPopup, Song(1));
    app->RunSeconds(2);
    // The list is looked up anew on each call, so the same lambda still counts the right rows
    // after another screen has opened.
    const auto rows = [] { return Scenes::FindFirst<ListViewItemControll>()->mLoopListView->Count(); };
    ASSERT_EQ(rows(), 30);
    Tap(PartOf<LeaderboardPopup>("Filter"));
    app->RunSeconds(0.5);
    Look("song-filter");
    ASSERT_TRUE(Touch("ranking.my_multiplier"));
    // Two things are checked: that the request itself asks for the current multiplier, and that
    // the filter drops some of the 30 rows but not all of them.
    EXPECT_TRUE(servers.Calls("cloud/functions/GetSongLeadMult").back().JsonBody()["byCurMult"].Bool());
    EXPECT_TRUE(rows() > 0 && rows() < 30);

    ASSERT_TRUE(Touch("ranking.friends"));
    EXPECT_EQ(rows(), 0);
    // Unlike SignIn, this links the account without announcing it. The friends therefore have to
    // come from the reload and not from a message.
    player::PlayerDataService::Instance()->LinkFacebook(Json::Object({{"id", "stand-in-player"}, {"name", "Mira"}}));
    Tap(PartOf<LeaderboardPopup>("Reload"));
    ASSERT_TRUE(Touch("264", 2));
    // Nothing in this test has given him a score on the song, so only the five friends are listed.
    // The crowns list further down adds himself and comes to six.
    EXPECT_EQ(rows(), 5);
    EXPECT_FALSE(PartOf<LeaderboardPopup>("Cover")->IsActive());
    GoBack();

    Open("Crowns");
    EXPECT_EQ(rows(), 6) << "with himself";
    // With the stored friends emptied, the rows after the reload have to be built from friends
    // fetched again.
    LevelRankingService::Instance()->infoAllSong.dicFriend = {};
    Tap(PartOf<LeaderboardPopup>("Reload"));
    ASSERT_TRUE(Touch("264", 2));
    EXPECT_EQ(rows(), 6);
    const auto board = Scenes::FindFirst<GlobalLeaderBoard_UI>();
    board->ActiveBtnShareAfterShare();
    EXPECT_FALSE(PartOf<GlobalLeaderBoard_UI>("Share")->IsActive()) << "not with multiplied scores";
    EXPECT_FALSE(board->checkFbLogin());
    // A row counts as free when its object is inactive. The first call gives a row placed under
    // the grid, and once that is switched off the next call must return the same one instead of
    // making another.
    const auto spare = board->GetldItem();
    EXPECT_EQ(spare->Object()->Parent(), board->GetGrid());
    spare->Object()->SetActive(false);
    EXPECT_EQ(board->GetldItem(), spare) << "a free row is taken again";
    spare->Object()->SetActive(false);

    std::vector<std::string> pages;
    // The comma keeps the address and then returns true. The handler holds `pages` by reference,
    // so it is taken away again before the vector goes out of scope.
    OpenAddressesWith([&](const std::string& address) { return pages.push_back(address), true; });
    ASSERT_TRUE(Touch("ranking.fan_page"));
    OpenAddressesWith({});
    EXPECT_TRUE(pages.size() == 1 && pages[0].ends_with("/social/lampfall"));
}

TEST_F(SongRankings, TheRankUpPlaysOnceAndLeadsToRanking) {
    ASSERT_TRUE(Install(2));
    ASSERT_TRUE(Finish(1, 3000, 3));
    ASSERT_TRUE(Says(Localization::Get("rankup.see"), 20));
    app->RunSeconds(1.4);
    Look("rank-up-moving");
    const auto rows = [] { return Scenes::FindAll<LeaderboardItem>().size(); };
    // Counted in the middle of the movement, when one extra row is on the screen. Two seconds
    // later that row has to be gone, hence the count less one.
    const auto whileMoving = rows();
    app->RunSeconds(2);
    Look("rank-up");
    EXPECT_EQ(rows(), whileMoving - 1);
    for (const auto& row : Scenes::FindAll<LeaderboardItem>())
        if (row->IsSelf()) EXPECT_EQ(row->Object()->FindChild("Level/Number")->GetComponent<Label>()->Text(), "2");
    ASSERT_TRUE(Touch("rankup.see", 3));
    EXPECT_TRUE(IsAt("MergeSceneUI_3") && Scenes::FindFirst<UGUI_Leaderboard>());
    // A second good result, on another song, must not bring the rank-up back within 15 seconds.
    ASSERT_TRUE(Finish(2, 3000, 3));
    EXPECT_FALSE(Says(Localization::Get("rankup.see"), 15));
}

TEST_F(SongRankings, TheOlderScreensShowBothListsAndShareThem) {
    SignIn();
    Profile().UpdateSongDataScore(1, 1, 3, 900, false, "");
    // Each entry is paired with the kinds its two tabs report when shared. The song screen has
    // kinds of its own, while crowns and popup report the same two.
    for (const auto& [entry, friends, world] :
         {std::tuple{"Older song", "friendSongLeaderboard", "globalSongLeaderboard"},
          {"Older crowns", "friendLeaderboard", "globalLeaderboard"},
          {"Older popup", "friendLeaderboard", "globalLeaderboard"}}) {
        SCOPED_TRACE(entry);
        Open(entry);
        for (const auto& [tab, kind] : {std::pair{"ranking.friends", friends}, {"ranking.world", world}}) {
            ASSERT_TRUE(Touch(tab, 1.5));
            Look(std::string(entry) + tab);
            // `tab` is a plain character pointer, so it goes through std::string to compare the
            // letters and not the address. Only the friends tab has to show Bot Alder.
            EXPECT_TRUE(tab != std::string("ranking.friends") || Find("Bot Alder"));
            ASSERT_TRUE(Touch("ranking.share") && WaitFor("ShowImageShare"));
            app->RunSeconds(1);
            EXPECT_EQ(LastShare()["typeScene"].Text(), kind);
            GoBack();
        }
        // A failed sign-in puts the sign-in in place of the list, and a finished sync has to undo
        // that without the screen being opened again.
        app::MessageBus::Announce({app::MessageBusType::FacebookLoginFailed});
        app->RunSeconds(0.5);
        EXPECT_TRUE(Find(Localization::Get("ranking.sign_in")) && !Find("Bot Otter")) << "in place of the list";
        Look(std::string(entry) + " sign-in failed");
        app::MessageBus::Announce({app::MessageBusType::FinishSyncLevelRanking});
        ASSERT_TRUE(Touch("ranking.friends"));
        EXPECT_TRUE(Find("Bot Alder") && !Find(Localization::Get("ranking.sign_in")));
        // The branch applies just where the open screen has a LeaderBoardAvatar2. Calling Init
        // again with 3 has to leave exactly three rows, not add three to those already there.
        if (const auto crowns = Scenes::FindFirst<LeaderBoardAvatar2>()) {
            crowns->Init(3);
            EXPECT_EQ(Scenes::FindAll<GlobalLeaderBoardItem_UI>(false).size(), 3u);
        }
        GoBack();
        ASSERT_TRUE(IsAt("MergeSceneUI_3") && !SceneManager::Instance()->HasPopup());
    }
}

TEST_F(SongRankings, TheOlderSongScreenLeadsToTheOlderMenu) {
    // The two ways out are held as member pointers so that one loop can call both. Each round
    // comes home at its end, because the next one opens the screen from there.
    for (const auto& [way, tab] : {std::pair{&LevelRanking2::GoLeaderBoard, navigation::MergeSceneType::SOCIAL},
                                   {&LevelRanking2::CloseScene, navigation::MergeSceneType::SONGLIST}}) {
        Open("Older song");
        (Scenes::FindFirst<LevelRanking2>().Get()->*way)();
        ASSERT_TRUE(WaitFor("MergeSceneUI_1"));
        app->RunSeconds(2);
        EXPECT_EQ(home::OlderShell::Current()->GetCurrenTab(), tab);
        ASSERT_TRUE(ComeHome());
    }
}

TEST_F(SongRankings, TheFriendsPanelsFallBackToTheirSignIn) {
    Open("Widgets");
    for (const auto& panel : Scenes::FindAll<LeaderBoardHomeUGUI>()) {
        const bool isProfile = bool(panel->GetComponent<LeaderboardProfileUGUI>());
        panel->isLogingFB = true;
        panel->RunRoutine(panel->timeOutLogin());
        // 2.2 seconds lie between the two timeouts: an ordinary panel has given up by then, while
        // the profile panel is still waiting.
        app->RunSeconds(2.2);
        EXPECT_EQ(panel->isLogingFB, isProfile) << "it waits a second longer";

        using enum app::MessageBusType;
        for (const auto type : {FinishSyncLevelRanking, FailSyncLevelRanking, FacebookLoginFailed}) {
            // Both objects are set to the opposite of what is expected before each message, so
            // every one of the three has to bring the sign-in back by itself.
            panel->login->SetActive(false);
            panel->watingAnim->SetActive(true);
            app::MessageBus::Announce({type});
            app->RunSeconds(0.1);
            EXPECT_TRUE(panel->login->IsActive() && !panel->watingAnim->IsActive()) << int(type);
        }

        // Forgetting the calls for each panel makes the count of one belong to this panel's retry.
        servers.ForgetCalls();
        panel->OnClickRetry();
        app->RunSeconds(0.5);
        EXPECT_EQ(servers.Calls("cloud/functions/QueryLevelRankFriendsInParse").size(), 1u);
        panel->OnClickItem();
        EXPECT_FALSE(Find(Localization::Get("849")));
    }
    // The same tap as above, now without a connection: only here may the message appear.
    Device().reachability = Reachability::None;
    Scenes::FindFirst<LeaderBoardHomeUGUI>()->OnClickItem();
    EXPECT_TRUE(Says(Localization::Get("849")));
    Device().reachability = Reachability::Local;
}

TEST_F(SongRankings, ChallengesKeepTheirScoresAndHaveADailyBoard) {
    Open("Challenges");
    const auto world = ChallengeBestScore::Saved("CHALLENGE_WORLDSCORE");
    ASSERT_TRUE(world);
    // A copy is raised by one, so `world` stays as saved. It can then judge the new score as a
    // best, and its other values show that only the master score was touched.
    auto better = *world;
    better.SetScoreByType(player::GAME_PLAY_MODE::CHALLENGE_MASTER, world->master + 1);
    EXPECT_TRUE(world->IsNewBestScore(player::GAME_PLAY_MODE::CHALLENGE_MASTER, better.master));
    EXPECT_EQ(better.skilled, world->skilled);
    EXPECT_TRUE(Find("World best: " + ToText(world->skilled)) && Find("Your best: none yet"));
    Look("challenges");
    Tap(PartOf<ChallengeListView>("skilled/Board"));
    app->RunSeconds(1.5);
    Look("challenge-board");
    EXPECT_TRUE(Find(Format("{0:N0}", world->skilled)) && Find("Today’s best\n11h 59m left"));
    const auto daily = Scenes::FindFirst<DailyLeaderBoardPopup>();
    // The handler is called directly. It has to clear the list at once, and the score must return
    // only after a new request has been answered.
    daily->OnFacebookLoggedinStatusChanged({});
    EXPECT_FALSE(Find(Format("{0:N0}", world->skilled)));
    app->RunSeconds(1);
    EXPECT_TRUE(Find(Format("{0:N0}", world->skilled))) << "asked for anew";
    daily->CloseThisPopUp();
    app->RunSeconds(1);
    GoBack();

    // From here calls under `cloud` fail, so the world best has to come from what was saved, and
    // the board can only say that there is none.
    servers.Fault("cloud", {.status = 500});
    Open("Challenges");
    EXPECT_TRUE(Find("World best: " + ToText(world->master)));
    Tap(PartOf<ChallengeListView>("master/Board"));
    EXPECT_TRUE(Says(Localization::Get("old_challenge.no_board")));
    GoBack();
    // The log is watched before the call, since the line to be counted is written during it.
    const LogLines log;
    ChallengeItemView_UI::showLeaderBoard(*ReadJson(R"({"master": [{"device_id": "d", "score": 5}]})"));
    EXPECT_EQ(log.Count("device_id d- score: 5"), 1);

    const auto system = std::make_shared<PermissionsStandIn>();
    Permissions::Use(system);
    system->answer = PermissionAnswer::Refused;
    Tap(PartOf<ChallengeListView>("master/Play"));
    ASSERT_TRUE(WaitFor("ConfirmPermission"));
    // `system` is shared with Permissions, so a changed answer counts from the next request on. It
    // has to change before he taps to continue, or he would be refused again.
    system->answer = PermissionAnswer::Granted;
    ASSERT_TRUE(Touch("permission.continue", 0));
    ASSERT_TRUE(WaitForSong());
    EXPECT_EQ(player::GlobalService::Instance()->PlayMode(), player::GAME_PLAY_MODE::CHALLENGE_MASTER);
}

TEST_F(SongRankings, SalesAreDrawnOnceForEachChart) {
    const auto chart = ChartRankingManager::Instance();
    auto& remote = *config::ConfigManager::Instance()->configsFrb;
    // Puts in a new list of sales, has the chart set up again and returns the sale of its first
    // song, so each line below is one more attempt at drawing.
    const auto saleOfFirst = [&](std::vector<float> sales) {
        remote.listSaleInChart = std::move(sales);
        chart->InitRankChart();
        app->RunSeconds(0.5);
        return chart->SongInTopChart(chart->data.at(0)->id);
    };
    EXPECT_EQ(saleOfFirst({0.1f}), 0) << "they are off";
    remote.saleSongInChart = true;
    // An empty list gives no sale and does not use up the draw: the next call still gets 0.1.
    // After that 0.2 is ignored, because this chart already has its sale.
    EXPECT_EQ(saleOfFirst({}), 0);
    EXPECT_EQ(saleOfFirst({0.1f}), 0.1f);
    EXPECT_EQ(saleOfFirst({0.2f}), 0.1f);
    EXPECT_TRUE(chart->IsSongInChart(chart->data[0]->id) && !chart->IsSongInChart(-1));
    // A week later the sale is drawn anew, so the list with 0.2 that was ignored before now takes
    // effect.
    now = now.AddDays(7);
    EXPECT_EQ(saleOfFirst({0.2f}), 0.2f);
    Open("Widgets");
    EXPECT_TRUE(Find("As of 2027/01/11"));
    Look("widgets");
}

}  // namespace
}  // namespace rankings
