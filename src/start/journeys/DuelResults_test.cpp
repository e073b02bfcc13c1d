// The result of a duel: what it shows, what it books, and where it leads.
#include "analytics/testing/SentEvents.h"
#include "battle/players/PlayerPictures.h"
#include "battle/results/ResultOnlineItemView.h"
#include "battle/seasons/BattleRankingTutorial.h"
#include "config/GameConst.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "gameplay/core/Counter.h"
#include "player/session/GlobalService.h"
#include "rankings/seasons/APIRankingController.h"
#include "songs/unlock/SongGift.h"
#include "songs/unlock/SongUtilities.h"
#include "start/roots/SceneRoots.h"
#include "start/testing/DuelPhone.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {
namespace {

using battle::RequestType;
using battle::ScriptedRival;
using player::PlayerDataService;
using songs::SongUtilities;

// A test opens a match, lets StartQuickMatch or StartRoom bring him to at least ten points, and
// then calls Finish, which ends the duel for everybody, or Fall, which ends it for him while the
// rivals play on. The helpers use ASSERT, which leaves just the helper itself, so callers wrap
// them in ASSERT_NO_FATAL_FAILURE to stop as well.
class DuelResult : public testing::Test, protected DuelPhone {
protected:
    static player::PlayerDataModel& Profile() { return *PlayerDataService::Instance()->GetPlayerData(); }
    // A reference into the player's data, so each call reads the present count.
    static int& Shards() { return Profile().SyncLocalData()->CurrentSongShard; }
    static std::string Popup() { return navigation::SV_Root::Instance()->CurrentPopup(); }
    // Belongs to the match on screen and can't be used before there is one.
    battle::ResultOnlineControllerSyncOp3& Result() { return *match->result; }
    // Counted at the server, so a score that is posted twice shows up as two.
    size_t Posts() const { return servers.Calls("ranking/api/postScore").size(); }

    // From the lobby of a quick match, against three who are rated as he is, until he has some points.
    void StartQuickMatch() {
        // In a rematch the rivals of the last duel have to go before three new ones join.
        rivals.clear();
        app->RunSeconds(1);
        // The second name carries markup and is too long for its row, which the pictures of the
        // result then show.
        for (const char* name : {"Ada", "<b>Grace</b> with a name that is far too long", "Linus"})
            rivals.emplace_back(servers, name, Json::Object({{"elo", Profile().Elo_system()}, {"country", "fr"}}))
                .Ask(RequestType::JoinQuickMatch);
        Play();
    }
    void StartRoom(bool isHost) {
        auto& ada = rivals.emplace_back(servers, "Ada");
        if (isHost) {
            ASSERT_TRUE(OpenRoom());
            Seat(ada);
            lobby->ChooseSong(Song("fur-elise"));
            app->RunSeconds(1.1);
            Tap(lobby->playOnlineBtn->Object());
        } else {
            // As a guest he needs a room that exists already, so Ada creates it, he joins by its
            // number, and she starts the match.
            const auto room =
                ada.Ask(RequestType::CreateRoom, Json::Object({{"room_name", "Dawn"}, {"password", "key"}}));
            ASSERT_TRUE(OpenRoom(room["unique_id"].Text()));
            // Joining through the form leaves the password here. This way in goes past the form,
            // so it is set by hand for his return to the room.
            PlayerDataService::Instance()->CurrentRoomBattlePass = "key";
            ada.Ask(RequestType::Move2GamePlay);
        }
        Play();
    }
    void Play() {
        ASSERT_TRUE(WaitForBoard());
        // The start is waited for after each rival has reported ready.
        for (auto& rival : rivals) rival.Ask(RequestType::Ready2Play);
        // Ten points are the measure for the tests' scores: he beats rivals who fall with 3, 2 and
        // 1, and loses to one with 900.
        ASSERT_TRUE(WaitForStart() && PlayUntil([] { return gameplay::Counter::score >= 10; }, 15));
        for (int finger = 0; finger < 10; ++finger) app->Release(finger);  // he may be holding a long tile
    }
    // They fall with these scores; he stops playing.
    void Finish(std::vector<int> scores) {
        // Scores belong to the rivals in the order they joined, and there must be at least one for
        // each of them.
        for (size_t i = 0; i < rivals.size(); ++i) rivals[i].Ask(RequestType::PlayerMiss, scores[i]);
        ASSERT_TRUE(app->RunUntil([&] { return Result().isFinishRoom; }, 10));
        app->RunSeconds(0.5);
    }
    void Fall() {
        // Waits for his own result alone; isFinishRoom may still be false, as nobody else has
        // fallen.
        ASSERT_TRUE(app->RunUntil([&] { return Result().isSetup; }, 10));
        app->RunSeconds(0.5);
    }

    // A deque doesn't move its elements when one is added at the end, so a reference such as the
    // one to Ada in StartRoom stays valid.
    std::deque<ScriptedRival> rivals;
};

TEST_F(DuelResult, AQuickMatchIsBookedOnceAndItsPointsReachTheRankingOnce) {
    Profile().SetElo_system(1000);
    Settings::SetInt(config::GameConst::PREF_BATTLE_TUT, 1);
    rankings::APIRankingController::Instance()->SetFrame("FrameGold");
    ASSERT_TRUE(OpenQuickMatch());
    ASSERT_NO_FATAL_FAILURE(StartQuickMatch());
    // She reports 900 but plays on. That puts her in row 0 and him in row 1 of a result that is
    // still running.
    rivals[1].Ask(RequestType::SyncScore, 900);
    ASSERT_NO_FATAL_FAILURE(Fall());
    Look("result-running");
    // A copy of the list, whose rows are looked at again after the duel has ended.
    const auto rows = Result().listItem;
    EXPECT_TRUE(Find(Localization::Get("191")) && Find("900") && rows[1]->isMe);
    EXPECT_FALSE(rows[1]->viewMeBtn->IsActive());
    Tap(rows[0]->viewMeBtn);
    app->RunSeconds(0.5);
    // Tapping her row hides the result and shows her game; the way back has to bring the result up
    // again.
    EXPECT_TRUE(core->inspectedPlayer->sid == rivals[1].sid && !Result().Object()->IsActive());
    // Who taps the way back too often doesn't hit "Next duel", which gives this one up without a question.
    for (int tap = 0; tap < 6; ++tap) {
        Tap(match->backBtn);
        app->RunSeconds(0.1);
    }
    app->RunSeconds(1);
    ASSERT_TRUE(IsAt("GamePlayOnline") && Result().Object()->IsActive());

    // The final order is 900, his ten or more, 2 and 0, so he is second.
    ASSERT_NO_FATAL_FAILURE(Finish({2, 900, 0}));
    app->RunSeconds(3.5);
    Look("result-tutorial");
    const auto tutorial = Scenes::FindFirst<battle::BattleRankingTutorial>();
    ASSERT_TRUE(tutorial && tutorial->newObj1);
    // The tutorial points at his own row: its copy must lie less than one unit away from it.
    EXPECT_LT((PlaceOf(tutorial->newObj1->Object()) - PlaceOf(rows[1]->Object())).Length(), 1);
    EXPECT_EQ(Settings::GetInt(config::GameConst::PREF_BATTLE_TUT), 2);
    ASSERT_TRUE(TapText("lesson.got_it"));
    app->RunSeconds(0.6);
    Look("result-final");
    // The first three get 100, 50 and 30 points. The fourth has a score of 0 and gets none, so
    // there is no "+10". Second place also brings him three shards of twenty.
    EXPECT_TRUE(Find("+100") && Find("+50") && Find("+30") && !Find("+10") && Find("3/20"));
    const auto heightOf = [](const auto& label) { return label->Transform()->AnchoredPosition().y; };
    EXPECT_GT(heightOf(rows[1]->lbName), 0) << "his shards lie below";
    EXPECT_GT(heightOf(rows[1]->lbScore), 0);
    EXPECT_EQ(heightOf(rows[3]->lbScore), 0) << "no points, which would lie below";
    EXPECT_NE(rows[1]->pictures->frame->sprite, rows[1]->pictures->defaultFrame) << "the season's frame is worn";

    // A late message and a second close are both occasions to book the duel again. The counts
    // below show that it happened once.
    MessageBus::Announce(MessageBusType::FinishGetInfoFacebook);
    Result().CloseResult();
    Result().CloseResult();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    // Second of four raises his 1000 by 10.
    EXPECT_EQ(Profile().Elo_system(), 1010);
    EXPECT_GT(Settings::GetFloat(config::GameConst::INCREMENTAL_TIME_IN_GAMEPLAY_MP), 3) << "seconds played in duels";
    // Anything but the first place counts as lost, even where the rating rises.
    EXPECT_EQ(std::pair(Profile().online_win, Profile().online_lose), std::pair(0, 1));
    EXPECT_TRUE(Profile().BattleModeRanking()->battleRankingTrace.isPlayed);
    // Asking for his rank afterwards must not post the score again: one post, and the 50 points of
    // second place.
    rankings::APIRankingController::Instance()->GetRankMe();
    app->RunSeconds(0.5);
    EXPECT_EQ(Posts(), 1u);
    EXPECT_EQ(rankings::APIRankingController::Instance()->Point(), 50);
}

TEST_F(DuelResult, WhoLeavesEarlyIsRatedBehindTheOthersAndGetsNoPoints) {
    Profile().SetElo_system(1000);
    ASSERT_TRUE(OpenQuickMatch());
    ASSERT_NO_FATAL_FAILURE(StartQuickMatch());
    // With 900 reported by one rival and nothing by the others, he is second when he leaves.
    // Staying second would have brought him 1010; leaving costs 30 instead.
    rivals[0].Ask(RequestType::SyncScore, 900);
    ASSERT_NO_FATAL_FAILURE(Fall());
    app->Back();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    EXPECT_EQ(Profile().Elo_system(), 970);
    // Neither number can be negative here, so a sum of 0 means that both are 0.
    EXPECT_EQ(Posts() + Shards(), 0u);
}

TEST_F(DuelResult, TheFifthWinOpensASongAndTheSixthPaysNoShard) {
    // All but one of the songs for coins have been bought with them.
    auto locked = config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord();
    std::erase_if(locked,
                  [](const auto& song) { return song->levelUnlock != -1 || SongUtilities::IsSongUnlock(song); });
    ASSERT_GT(locked.size(), 3u);
    // Starts at 2, so locked[0] and locked[1] stay closed: one for the fifth win to open and one
    // for the sixth.
    for (size_t i = 2; i < locked.size(); ++i)
        SongUtilities::UnlockSong(locked[i], player::UNLOCK_METHOD::COIN, "coin", {});

    ASSERT_TRUE(OpenQuickMatch());
    for (int win = 1; win <= 5; ++win) {
        ASSERT_NO_FATAL_FAILURE(StartQuickMatch());
        ASSERT_NO_FATAL_FAILURE(Finish({3, 2, 1}));
        // Each win pays four shards: 4, 8, 12, 16, and the fifth makes twenty, which are spent on
        // the song and leave 0.
        EXPECT_EQ(Shards(), win * 4 % 20);
        if (win < 5) ASSERT_TRUE(TapText("duel.rematch") && WaitFor("Lobby"));
    }
    // Listening starts after the fifth duel has ended, so the impression below belongs to the song
    // now being shown.
    const analytics::SentEvents sent;
    const auto won = Result().shards->songData;
    ASSERT_TRUE(won == locked[0] || won == locked[1]);
    EXPECT_EQ(config::ConfigManager::Instance()->ConfigSongShard()->GetAllSongInRecord().size(), 2u);
    // The pauses follow the animation: the full bar first, then the song, and at last the bar back
    // at 0/20.
    app->RunSeconds(1.2);
    Look("shards-full");
    app->RunSeconds(0.65);
    Look("shards-song");
    app->RunSeconds(1);
    EXPECT_TRUE(Find(won->songName) && Find("0/20"));
    app->RunSeconds(2);
    EXPECT_EQ(sent.Last("song_impression").Get("song_id").ToText(), ToText(won->id));
    Result().OnClickCloseUnlockShard();
    app->RunSeconds(0.1);
    EXPECT_FALSE(Find(won->songName));
    // Closing the song isn't final. The bar in his own row, the first as he has won, shows it
    // again.
    Tap(Result().listItem[0]->songShardSlider->Object());
    app->RunSeconds(2);
    EXPECT_TRUE(Find(won->songName));
    ASSERT_TRUE(TapText("duel.shards.play") && WaitFor("GamePlay") && WaitForSong());
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->id, won->id);

    // A restart proves that the song and the five wins have been stored and don't just live in
    // memory.
    Kill();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3", 20));
    app->RunSeconds(1);
    EXPECT_TRUE(SongUtilities::IsSongUnlock(won));
    EXPECT_EQ(Profile().online_win, 5);
    ASSERT_TRUE(OpenQuickMatch());
    ASSERT_NO_FATAL_FAILURE(StartQuickMatch());
    // With this set, the win ends in a popup that gives a song at once. It must be the other of
    // the two, and the shards stay at 0.
    Settings::SetInt("GM_ShowSongRewardInBattleResult", 1);
    const analytics::SentEvents seen;
    ASSERT_NO_FATAL_FAILURE(Finish({3, 2, 1}));
    EXPECT_EQ(Popup(), "RewardSongPopup");
    app->RunSeconds(3);
    const auto other = won == locked[0] ? locked[1] : locked[0];
    EXPECT_EQ(seen.Last("song_impression").Get("song_id").ToText(), ToText(other->id));
    EXPECT_EQ(seen.Last("song_impression").Get("location").ToText(), "is_reward_screen");
    EXPECT_EQ(Shards(), 0);
    // One post for each of the six wins, with the restart in between.
    EXPECT_EQ(Posts(), 6u);
}

TEST_F(DuelResult, ShardsAreWonAsLongAsThereIsASongToOpen) {
    const auto home = Scenes::FindFirst<HomeSceneLifetimeScope>()->GetContainer();
    const auto last = songs::SongGift::LeftForCoins().front();
    // A song chosen for the day is open without being owned, so it still counts as left, but moves
    // from the front of the list to the back.
    home->Resolve<events::IDailySongChoiceService>()->SelectSong(last->id);  // open today, locked again tomorrow
    EXPECT_EQ(songs::SongGift::LeftForCoins().back(), last) << "others are given before it";
    for (const auto& song : songs::SongGift::LeftForCoins())
        if (song != last) SongUtilities::UnlockSong(song, player::UNLOCK_METHOD::COIN, "coin");

    ASSERT_TRUE(OpenQuickMatch());
    for (const bool isLeft : {true, false}) {
        // For the second duel the last song is bought, too, and nothing is left to collect shards
        // for.
        if (!isLeft) SongUtilities::UnlockSong(last, player::UNLOCK_METHOD::COIN, "coin");
        ASSERT_NO_FATAL_FAILURE(StartQuickMatch());
        ASSERT_NO_FATAL_FAILURE(Finish({3, 2, 1}));
        app->RunSeconds(1.2);
        Look(isLeft ? "one-song-left" : "no-song-left");
        EXPECT_EQ(bool(Find("4/20")), isLeft);
        // 4 after both duels: the first win pays them, the second adds none, or there would be 8.
        EXPECT_EQ(Shards(), 4);
        if (isLeft) ASSERT_TRUE(TapText("duel.rematch") && WaitFor("Lobby"));
    }
}

TEST_F(DuelResult, ARoomAsksBeforeHeLeavesAndTakesHimBack) {
    const int rating = Profile().Elo_system();
    ASSERT_NO_FATAL_FAILURE(StartRoom(false));
    ASSERT_NO_FATAL_FAILURE(Fall());
    // He has fallen but Ada plays on, so going back to the room is refused with a message, and
    // closing the result asks first.
    ASSERT_TRUE(TapText("duel.again"));
    app->RunSeconds(0.7);
    ASSERT_TRUE(Find(Localization::Get("439")) && TapText("answer.ok"));
    app->RunSeconds(0.7);
    Tap(Result().btnClose);
    app->RunSeconds(0.7);
    Look("result-leave");
    ASSERT_TRUE(Popup() == "MessageBoxPopupNew" && TapText("264"));
    app->RunSeconds(0.7);
    // He has chosen to stay, so no duel is booked yet.
    EXPECT_EQ(PlayerDataService::Instance()->GetTotalOnline(), 0);

    ASSERT_NO_FATAL_FAILURE(Finish({900}));
    Look("result-room");
    // A room pays neither points nor shards, and with two players the third row stays hidden.
    EXPECT_FALSE(Find("+100") || Find("0/20") || Result().listItem[2]->Object()->IsActive());
    ASSERT_TRUE(TapText("duel.again") && WaitFor("Lobby"));
    // The loss is counted, but a duel in a room leaves the rating and the ranking alone.
    EXPECT_EQ(Profile().online_lose, 1);
    EXPECT_EQ(Profile().Elo_system(), rating);
    EXPECT_EQ(Posts(), 0u);
}

TEST_F(DuelResult, NobodyIsWaitedForWhoseServerHasFallenSilent) {
    ASSERT_NO_FATAL_FAILURE(StartRoom(false));
    ASSERT_NO_FATAL_FAILURE(Fall());
    servers.Fault("battle", {.drop = true});
    // The first Back asks, the second closes the question. After ten silent seconds the third one
    // has to lead out within three more, though no reply can come, and the duel still counts.
    app->Back();
    app->RunSeconds(0.7);
    EXPECT_EQ(Popup(), "MessageBoxPopupNew");
    app->Back();
    app->RunSeconds(10);
    app->Back();
    EXPECT_TRUE(WaitFor("RoomPlayer", 3));
    EXPECT_EQ(PlayerDataService::Instance()->GetTotalOnline(), 1);
}

TEST_F(DuelResult, TheHostOpensHisRoomAgainWithTheSameSong) {
    ASSERT_NO_FATAL_FAILURE(StartRoom(true));
    // Taken while the match exists, to compare with the room he gets afterwards.
    const auto number = match->Room()->unique_id;
    ASSERT_NO_FATAL_FAILURE(Finish({900}));
    ASSERT_TRUE(TapText("duel.again") && WaitFor("Lobby"));
    app->RunSeconds(1);
    // The lobby is a new scene, so its handler is looked up again and the one from before the
    // match isn't used.
    const auto again = Scenes::FindFirst<battle::LobbySceneHandler>();
    const auto room = again->Room();
    ASSERT_TRUE(room && again->IsOwner());
    EXPECT_EQ(room->unique_id, number);
    EXPECT_EQ(room->RoomStatus(), battle::ROOM_STATUS::OPEN);
    EXPECT_EQ(room->songData->songId, Song("fur-elise").songId);
}

TEST_F(DuelResult, ARoomThatIsGoneIsToldAndLeadsToTheOthers) {
    ASSERT_NO_FATAL_FAILURE(StartRoom(false));
    ASSERT_NO_FATAL_FAILURE(Fall());
    // Ada is the host, and her room goes when her line closes. That also ends the duel for him.
    rivals[0].socket->Close();
    ASSERT_TRUE(app->RunUntil([&] { return Result().isFinishRoom; }, 10));
    app->RunSeconds(0.5);
    ASSERT_TRUE(TapText("duel.again"));
    // The same text as for joining by a number that doesn't exist, followed by the list of rooms.
    EXPECT_EQ(ConfirmBox(), Localization::Get("437"));
    EXPECT_TRUE(IsAt("RoomPlayer"));
}

TEST_F(DuelResult, AHostKeepsHisWinWhenAGuestIsBackFirstAndIsSentOutWhenHeStays) {
    ASSERT_NO_FATAL_FAILURE(StartRoom(true));
    // Ada falls with 1 while he has ten or more, so he has won before his own game ends.
    rivals[0].Ask(RequestType::PlayerMiss, 1);
    ASSERT_TRUE(PlayUntil([&] { return match->winEffect->IsActive(); }, 3));
    // She asks for the room again before his win is booked. Her new entry must not reset his score
    // or take the win from him.
    rivals[0].Ask(RequestType::JoinRoom, Json::Object({{"unique_id", match->Room()->unique_id}, {"password", "key"}}));
    app->RunSeconds(3.5);
    EXPECT_GE(Result().score, 10);
    EXPECT_EQ(Profile().online_win, 1);
    // Four rounds of 9.5 seconds make 38 in which he stays on the result. Listening in each round
    // keeps Ada's side going. He is put out of the room with a message, while his own connection
    // holds.
    for (int i = 0; i < 4; ++i) {
        rivals[0].Listen();
        app->RunSeconds(9.5, 0.1);
    }
    EXPECT_TRUE(match->IsConnected());
    EXPECT_EQ(ConfirmBox(), Localization::Get("190"));
    EXPECT_TRUE(IsAt("RoomPlayer"));
}

TEST_F(DuelResult, ASongWithAPriceIsBoughtLikedSharedAndPlayedAlone) {
    const auto song =
        config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(Song("fur-elise").songId);
    // This is the shared row of the song, so the price must be set before the match and its result
    // read it.
    song->levelUnlock = 99;
    song->SetTypes_S(songs::SongTypes::RUBY);
    // He is 30 short, so the first tap leads to the shop and buys nothing.
    song->priceRuby = Profile().ruby + 30;
    ASSERT_NO_FATAL_FAILURE(StartRoom(true));
    ASSERT_NO_FATAL_FAILURE(Finish({900}));
    Look("result-offer");
    Tap(Result().buySongObj);
    app->RunSeconds(1);
    EXPECT_EQ(Popup(), "ShopPopup");
    app->Back();
    app->RunSeconds(1);

    // 37 more than he had, minus a price of 30 more than he had, leaves 7.
    PlayerDataService::Instance()->AddRuby(37);
    Tap(Result().buySongObj);
    app->RunSeconds(1);
    EXPECT_TRUE(PlayerDataService::Instance()->IsSongPurchased(song) && Find(Localization::Get("492")));
    EXPECT_EQ(Profile().ruby, 7);

    // The same with a price in coins.
    Profile().song_buy.Remove(song->IdToString());
    song->priceCoin = Profile().coin + 1;
    // The result has drawn the old price already and has to read the song again. With a price in
    // coins it shows coins, though the one in rubies is still set.
    Result().InitSongInfo();
    EXPECT_TRUE(Result().coin->IsActive() && !Result().ruby->IsActive());
    // One coin short, he is sent to the shop. With five more he pays, and 5 - 1 leaves 4; the 7
    // rubies aren't touched.
    for (const bool isRich : {false, true}) {
        Tap(Result().buySongObj);
        app->RunSeconds(1);
        EXPECT_EQ(Popup() == "ShopPopup", !isRich);
        EXPECT_EQ(PlayerDataService::Instance()->IsSongPurchased(song), isRich);
        if (isRich) break;
        app->Back();
        app->RunSeconds(1);
        PlayerDataService::Instance()->AddCoin(5);
    }
    EXPECT_EQ(Profile().coin, 4);
    EXPECT_EQ(Profile().ruby, 7);

    Result().listItem[1]->SignIn();
    app->RunSeconds(0.6);
    EXPECT_EQ(Popup(), "LoginMessagePopup");
    app->Back();
    app->RunSeconds(1);

    Result().ShareScreenShot();
    ASSERT_TRUE(WaitFor("ShowImageShare"));
    app->RunSeconds(1);
    app->Back();
    app->RunSeconds(1);

    // The tap goes to the parent, which holds the heart.
    Tap(Result().favoriteObj->Parent());
    Tap(Result().playSongObj);
    ASSERT_TRUE(WaitFor("GamePlay") && WaitForSong());
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay(), song);
    EXPECT_TRUE(Profile().IsFavorite(song->GetCorrectSongId()));
}

}  // namespace
}  // namespace app
