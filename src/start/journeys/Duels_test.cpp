// Matches from the lobby to the result, against the stand-in's room server.
#include "app/MessageBus.h"
#include "assets/files/FileUtilities.h"
#include "battle/lobby/MutilItemView.h"
#include "battle/match/GamePlayOnlineCtrl.h"
#include "battle/match/PlayerInGame.h"
#include "battle/match/PlayerInGameController.h"
#include "battle/match/WaittingPanelControll.h"
#include "battle/players/PlayerPictures.h"
#include "config/ForcedMissions.h"
#include "config/GameConst.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "gameplay/core/Counter.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestManager.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "start/testing/DuelPhone.h"

namespace app {
namespace {

using battle::RequestType;
using battle::ScriptedRival;
using Push = battle::MessageTypeFromServer;

// Plays whole matches from the lobby to the result and checks what the player sees, hears and is
// credited with. LoadAgainst opens a room, seats the scripted rivals and waits for the board.
// StartAgainst builds on it by having each rival report ready, without which the music does not
// begin. After that a test steers the rivals through Ask, moves time on with RunSeconds or the
// Play helpers, and reads the state from lobby, match and core. The loading helpers assert inside
// a void function, which leaves only that function, so tests wrap them in ASSERT_NO_FATAL_FAILURE.
class Duel : public testing::Test, protected DuelPhone {
protected:
    // In a room of his own, until the board is there.
    void LoadAgainst(const std::vector<ScriptedRival*>& rivals, battle::DataSongInfor song = Song("first-light")) {
        ASSERT_TRUE(OpenRoom());
        for (auto* rival : rivals) Seat(*rival);
        lobby->ChooseSong(song);
        app->RunSeconds(1.1);
        Tap(lobby->playOnlineBtn->Object());
        ASSERT_TRUE(WaitForBoard());
    }
    void StartAgainst(const std::vector<ScriptedRival*>& rivals, battle::DataSongInfor song = Song("first-light")) {
        ASSERT_NO_FATAL_FAILURE(LoadAgainst(rivals, std::move(song)));
        // Seating a rival does not make him ready. LoadAgainst leaves that out so that a test can
        // hold the room in its waiting state.
        for (auto* rival : rivals) rival->Ask(RequestType::Ready2Play);
        ASSERT_TRUE(WaitForStart());
    }
    bool WaitForResult() {
        return app->RunUntil([&] { return match->result->isSetup; }, 10);
    }
    // What a row of the result does.
    void Watch(const std::string& sid) {
        // The player to be watched is set first, so that he is already known when the loading
        // begins and the result hides.
        core->inspectedPlayer = match->Room()->GetPlayer(sid);
        core->StartFakeLoading(2, true);
        MessageBus::Announce({MessageBusType::HideOnlineResult, true});
        app->RunSeconds(0.5);
    }
    // Half a second runs on either side of the return, so that whatever reacts to the pause or the
    // resume gets frames to do it in before the test looks.
    void BeAway() {
        App::PauseApp(true);
        app->RunSeconds(0.5);
        App::PauseApp(false);
        app->RunSeconds(0.5);
    }
    bool IsAskedForATap() const { return core->noteResume->Object()->Parent()->IsActiveInScene(); }
    // Gives nullptr when no badge carries that sid. Callers use the badge straight away, so ask
    // only for players who have a seat.
    Ref<battle::PlayerInGame> BadgeOf(const std::string& sid) const {
        for (const auto& badge : match->ingameCtrl->listItem)
            if (badge->m_player && badge->m_player->sid == sid) return badge;
        return nullptr;
    }
    // An animator whose object is inactive may still hold its last state, so that counts as
    // showing no emoticon and gives an empty text.
    std::string EmoticonOf(const std::string& sid) const {
        const auto animator = BadgeOf(sid)->emotionGfxComp.animator;
        return animator->Object()->IsActive() ? animator->State() : "";
    }
    // Hands the message straight to the client's dispatcher, so it takes effect without the server
    // having to send it. It carries a type and nothing else.
    static void Receive(Push type) {
        battle::SocketIOManager::Instance()->Dispatch(Json::Object({{"type", int(type)}}));
    }
    // NextTile may be null between tiles, hence the first check. A tile counts as in sight once it
    // has come below the upper edge of the board.
    bool IsTileInSight() const {
        return core->NextTile() && core->NextTile()->trans->Position().y < core->top->Position().y;
    }
};

TEST_F(Duel, AloneASkilledPlayerMeetsPracticePlayersWithinTwentySecondsAndWins) {
    // Taken before the search opens, so that the twenty seconds cover search, loading and
    // countdown up to the first visible tile.
    const double tapped = Time::Real();
    ASSERT_TRUE(OpenQuickMatch());
    app->RunSeconds(3.5);
    Look("search");
    EXPECT_EQ(lobby->lbCountDownTour->Text(), "00:03");
    EXPECT_EQ(lobby->listItemView[0]->M_idPlayer(), lobby->Sid());
    EXPECT_EQ(lobby->listItemView[1]->lbName->Text(), "Waiting");

    ASSERT_TRUE(app->RunUntil([&] { return lobby->IsPlay(); }, 10));
    app->RunSeconds(0.3);
    Look("found");
    app->Back();  // too late
    // Seat 0 is the player himself, checked above, so the practice players take seats 1 to 3 and
    // are numbered by them.
    for (int seat = 1; seat < 4; ++seat) {
        const auto& view = lobby->listItemView[seat];
        EXPECT_EQ(view->lbName->Text(), Format("Practice {0}", seat));
        EXPECT_NE(view->pictures->avatarSprite->sprite, view->pictures->defaultAvatarOther) << "his grey lamp";
    }

    // Reaching the countdown also shows that the Back pressed above did not call the match off.
    ASSERT_TRUE(WaitForCountdown());
    app->RunSeconds(1.4);
    Look("countdown");
    EXPECT_EQ(match->countdown->lbSong->Text(), match->Room()->songData->songName);
    EXPECT_EQ(match->countdown->lbDifficulty->Text(), "Difficulty: Easy") << "for a beginner";
    ASSERT_TRUE(WaitForStart());
    ASSERT_TRUE(app->RunUntil([&] { return IsTileInSight(); }, 5));
    EXPECT_LT(Time::Real() - tapped, 20);
    for (const auto& seat : match->Room()->list_player_view)
        EXPECT_EQ(seat->score, 0) << "nobody is ahead of the music";

    PlayFor(12);
    Look("play");
    // While the run goes on, the score known to the room may differ from the local counter by up
    // to 40 points. Only once a run is over do other tests ask for the same number.
    EXPECT_NEAR(match->GetCurrentPlayer()->score, gameplay::Counter::score, 40);
    // The practice players have to drop out by themselves within four minutes, for the win effect
    // comes only when the others are gone.
    ASSERT_TRUE(PlayUntil([&] { return match->winEffect->IsActive(); }, 240));
    PlayFor(1.3);
    Look("won");
    EXPECT_TRUE(*battle::OnlineHandleManager::isWinning);
    // Just over a second into the win the effect is still running and the result is not final. Two
    // seconds later it is the other way round, with place 1 shown and the winning flag cleared.
    EXPECT_FALSE(match->result->isFinishRoom);
    app->RunSeconds(2);
    Look("result");
    EXPECT_EQ(match->result->position, 1);
    EXPECT_FALSE(*battle::OnlineHandleManager::isWinning || IsPlaying() || match->winEffect->IsActive());

    app->Back();
    EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
    EXPECT_FALSE(battle::SocketIOManager::Instance()->IsConnected());
}

// Time moves on with RunSeconds here and never with the Play helpers, so no tile is hit. Ada's
// name holds markup, which has to appear as plain letters in the watching line.
TEST_F(Duel, WhoNeverTapsFallsWatchesTheOthersAndComesBack) {
    ScriptedRival ada(servers, "<b>Ada"), bo(servers, "Bo"), cy(servers, "Cy");
    ASSERT_NO_FATAL_FAILURE(StartAgainst({&ada, &bo, &cy}));
    ASSERT_TRUE(WaitForResult());
    app->RunSeconds(0.2);
    EXPECT_EQ(match->GetCurrentPlayer()->Status(), battle::PLAYER_VIEW_STATUS::DIE);
    Look("fallen");

    // Ada gets 50 and the others 20, which makes her the leader. The later change of view depends
    // on these numbers.
    for (auto* rival : {&ada, &bo, &cy}) rival->Ask(RequestType::SyncScore, rival == &ada ? 50 : 20);
    Watch(ada.sid);
    Look("watching");
    EXPECT_TRUE(Find("You’re watching <b>Ada"));
    EXPECT_FALSE(match->result->Object()->IsActive() || BadgeOf(match->Sid())->viewMeBtn->IsActive());
    // Back ends the watching and not the match: the result returns, and the layer that blocks
    // clicks goes away with the watching line.
    Tap(match->backBtn);
    app->RunSeconds(0.1);
    EXPECT_TRUE(match->result->Object()->IsActive());
    EXPECT_FALSE(match->preventClick->IsActive() || Find("You’re watching <b>Ada"));

    Watch(ada.sid);
    // Tapping another badge switches the view directly, with no way back over the result.
    Tap(BadgeOf(cy.sid)->viewMeBtn);
    EXPECT_EQ(core->inspectedPlayer->sid, cy.sid);
    Tap(match->emoticonBtn);
    app->RunSeconds(2.5);
    Look("emoticons");
    Tap(match->emoChoices->FindChild("Angry"));
    app->RunSeconds(0.4);
    Look("emoticon sent");
    EXPECT_EQ(EmoticonOf(match->Sid()), "Angry");

    // The view moves on to the leader, and the board goes on playing itself.
    cy.Ask(RequestType::PlayerMiss, 25);
    app->RunSeconds(6);
    // Cy went out with 25. Of those left Ada has 50 and Bo 20, so the view has to choose Ada.
    EXPECT_EQ(core->inspectedPlayer->sid, ada.sid);
    EXPECT_TRUE(IsPlaying() && !core->isEnded);
    Look("watching on");
    EXPECT_EQ(core->NextTile()->sprite->color, Color::White) << "lit again";
    EXPECT_EQ(*gameplay::Counter::star, 0) << "the stars are not his";

    // The one who is watched falls, and with that the room ends.
    bo.Ask(RequestType::SyncScore, 90);
    ada.Ask(RequestType::PlayerMiss, 60);
    app->RunSeconds(1);
    // Four were seated and he fell first with the lowest score, so he is last. The result comes
    // back without a tap, and the view does not move on to Bo, though he is the one left standing.
    EXPECT_EQ(match->result->position, 4);
    EXPECT_TRUE(match->result->Object()->IsActive());
    EXPECT_FALSE(match->preventClick->IsActive() || IsPlaying() || Find("You’re watching Bo"));
}

// Goes away at two awkward moments, behind the result and just as a switch of view begins, and
// then runs into the second pass. Each time the music must move on at full volume without asking
// for a tap.
TEST_F(Duel, WatchingIsSeenAndHeardAlsoAfterTheAppWasAwayAndInTheNextPass) {
    ScriptedRival ada(servers, "Ada"), bo(servers, "Bo");
    ASSERT_NO_FATAL_FAILURE(StartAgainst({&ada, &bo}));
    ASSERT_TRUE(WaitForResult());
    const auto music = songs::CantivoNativeAudio::Instance();
    // Shared by both rivals and raised before each message, so the scores only climb: Ada reports
    // 53, Bo 56, Ada 59 and so on.
    int score = 50;
    const auto wait = [&](double seconds) {  // the others play on
        // Cuts the time into steps of two seconds at most, with a score from each rival before
        // every step. A wait of 5 runs 2, 2 and 1.
        for (; seconds > 0; seconds -= 2) {
            for (auto* rival : {&ada, &bo}) rival->Ask(RequestType::SyncScore, score += 3);
            app->RunSeconds(std::min(seconds, 2.0));
        }
    };
    // Measures over one second of play that the clip moves forward. A flag alone would not show
    // music that stands still or is silent.
    const auto expectToWatch = [&](const char* when) {
        SCOPED_TRACE(when);
        const double before = music->GetCurrentTimeInClip();
        wait(1);
        EXPECT_TRUE(IsPlaying());
        EXPECT_GT(music->GetCurrentTimeInClip(), before);
        EXPECT_EQ(music->GetCurrentVolume(), 1);
        EXPECT_FALSE(IsAskedForATap());
    };
    wait(1);
    BeAway();
    wait(2.5);
    // Coming back to the app must not turn the music up while the result still covers the board.
    EXPECT_EQ(music->GetCurrentVolume(), 0) << "behind the result";
    Watch(ada.sid);
    wait(3);
    expectToWatch("after he was away behind the result");
    Tap(BadgeOf(bo.sid)->viewMeBtn);
    wait(0.5);
    BeAway();
    wait(3);
    expectToWatch("after he was away as it began");
    // Allows 60 turns of two seconds, so at most two minutes to reach the second pass. The
    // assertion that follows reports a run that never got there.
    for (int turn = 0; turn < 60 && core->currentLoop == 0; ++turn) wait(2);
    ASSERT_EQ(core->currentLoop, 1);
    wait(5);
    expectToWatch("in the second pass");
}

TEST_F(Duel, ALampThatTheWinnerStillHoldsEarnsNoMore) {
    ScriptedRival ada(servers, "Ada");
    ASSERT_NO_FATAL_FAILURE(StartAgainst({&ada}, Song("clair-de-lune")));
    ASSERT_TRUE(PlayUntil([] { return gameplay::Counter::tile_hit == 6; }, 15));  // a long one
    ada.Ask(RequestType::PlayerMiss, 1);
    ASSERT_TRUE(PlayUntil([&] { return match->winEffect->IsActive(); }, 10));
    // Read as soon as the win shows. The four seconds of play after it must add nothing to this
    // number, neither in the result nor in the counter.
    const int toldToAll = match->GetCurrentPlayer()->score;
    PlayFor(4);
    EXPECT_EQ(std::pair(match->result->score, *gameplay::Counter::score), std::pair(toldToAll, toldToAll));
}

TEST_F(Duel, WhoWasAwayAsHeWonIsAskedForNothing) {
    ScriptedRival ada(servers, "Ada");
    ASSERT_NO_FATAL_FAILURE(StartAgainst({&ada}));
    // Waits for some points first, so that the win falls into a run that is truly under way.
    ASSERT_TRUE(PlayUntil([] { return gameplay::Counter::score >= 10; }, 15));
    ada.Ask(RequestType::PlayerMiss, 1);
    ASSERT_TRUE(PlayUntil([&] { return match->winEffect->IsActive(); }, 10));
    BeAway();
    EXPECT_FALSE(IsAskedForATap());
    // Looks again after four seconds, since the request for a tap could also come late, once the
    // win effect has given way to the result.
    app->RunSeconds(4);
    EXPECT_FALSE(IsAskedForATap() || IsPlaying());
}

TEST_F(Duel, TheEndOfTheThirdPassEndsTheRunAlsoForWhoHasNotFinishedHisFirstSong) {
    Settings::SetInt(config::GameConst::IS_NEW_USER, 0);
    ScriptedRival ada(servers, "Ada");
    ASSERT_NO_FATAL_FAILURE(StartAgainst({&ada}));
    // At most 40 turns of ten seconds. Ada reports a score of 1 each turn, so she takes part
    // throughout and stays far behind.
    for (int turn = 0; turn < 40 && !match->result->isSetup; ++turn) {
        ada.Ask(RequestType::SyncScore, 1);
        PlayUntil([&] { return match->result->isSetup; }, 10);
    }
    app->RunSeconds(0.2);
    // Passes count from 0, so 2 is the third and last. The run ends there even though he did not
    // fail, and his status is the same as that of one who fell.
    EXPECT_EQ(core->currentLoop, 2);
    EXPECT_FALSE(core->isInSpectatorMode);
    EXPECT_EQ(match->GetCurrentPlayer()->Status(), battle::PLAYER_VIEW_STATUS::DIE);
    EXPECT_EQ(match->GetCurrentPlayer()->score, gameplay::Counter::score);

    ada.Ask(RequestType::PlayerMiss, 1);
    app->RunSeconds(3.5);
    // His run was over before Ada's, yet he is first: she ends with 1 point and he has far more.
    EXPECT_EQ(match->result->position, 1);
}

TEST_F(Duel, ThePanelWaitsForTheSlowAndBadgesAnswerThePlaces) {
    config::areMissionsForced = true;
    const auto missions = MakeShared<player::QuestPack>();
    // Each quest asks for two matches, so a single one moves the count without completing it. The
    // pack has to be in the player data before InitQuest reads it.
    missions->quests = {{.questType = player::QuestType::PlayQuickMatch, .requirement = 2},
                        {.questType = player::QuestType::PlayCustomMatch, .requirement = 2}};
    player::PlayerDataService::Instance()->GetPlayerData()->currentQuests = missions;
    player::QuestManager::Instance()->InitQuest();

    ScriptedRival ada(servers, "Ada", Json::Object({{"battleRank", 7}, {"country", "FR"}})), bo(servers, "Bo");
    ASSERT_NO_FATAL_FAILURE(LoadAgainst({&ada, &bo}));
    Look("loading");
    const auto panel = match->waittingPlayerCtrl;
    ASSERT_TRUE(app->RunUntil([&] { return panel->Object()->IsActive(); }, 5));
    // Only Ada reports ready, which keeps the panel open for Bo.
    ada.Ask(RequestType::Ready2Play);
    app->RunSeconds(2.5);
    Look("waiting");
    EXPECT_EQ(panel->timerTxt->Text(), "33");
    // Turns the four seats into one text, so that a failure shows them all at once: R is ready, w
    // still waited for, - empty. RRw- is the player, Ada, Bo and a free seat.
    std::string seats;
    for (const auto& seat : panel->listPlayerOnline)
        seats += !seat->Object()->IsActive() ? '-' : seat->stateReady[0]->IsActive() ? 'R' : 'w';
    EXPECT_EQ(seats, "RRw-");

    bo.Ask(RequestType::Ready2Play);
    ASSERT_TRUE(WaitForStart());
    // A room of his own counts as a custom match, so only the second quest moves.
    EXPECT_EQ(missions->quests[0].count, 0);
    EXPECT_EQ(missions->quests[1].count, 1);
    EXPECT_EQ(EmoticonOf(ada.sid), "");
    // He has not tapped a tile, so 30 points put Ada ahead. Her badge moves to the front, and the
    // two emoticons answer the change of places.
    ada.Ask(RequestType::SyncScore, 30);
    app->RunSeconds(0.6);
    Look("overtaken");
    EXPECT_EQ(BadgeOf(ada.sid), match->ingameCtrl->listItem[0]);
    EXPECT_EQ(EmoticonOf(ada.sid), "Smile");
    EXPECT_EQ(EmoticonOf(match->Sid()), "Cry");
    // Bo's line closes without a PlayerMiss, and his badge must still show him as out.
    bo.socket->Close();
    app->RunSeconds(0.3);
    EXPECT_TRUE(BadgeOf(bo.sid)->die->IsActive());
}

TEST_F(Duel, ALostRoomShowsOneBoxThatLeadsHome) {
    const auto cut = [&] { servers.Fault("battle", {.cut = 0, .times = 1}); };
    // Each case has the key of the expected text, whether to wait for the music or act during the
    // countdown, and what goes wrong. The order matters: the last two cases do the same thing, and
    // only the loss before it changes the text of the last one.
    const struct {
        const char* key;
        bool isPlaying;
        std::function<void()> happen;
    } cases[] = {
        {"190", true, [&] { Receive(Push::OnPlayerWasKicked), Receive(Push::OnRoomErrorToPlay); }},
        {"189", false, [&] { Receive(Push::OnRoomErrorToPlay), cut(); }},
        {"188", true, [&] { App::PauseApp(true), App::PauseApp(false), cut(); }},  // he was away himself
        {"195", true, cut},
        {"188", true, cut},  // again within half an hour
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.key);
        ASSERT_TRUE(OpenQuickMatch() && WaitForCountdown());
        ASSERT_TRUE(!one.isPlaying || WaitForStart());
        one.happen();
        PlayUntil([&] { return IsAt("MessageInviteFriends"); }, 8);
        // Leaves the box open for a while, so that a second event or a match that still runs in
        // the background would show itself.
        app->RunSeconds(4);
        EXPECT_FALSE(IsPlaying() || match->result->isSetup) << "nothing goes on behind the box";
        EXPECT_EQ(ConfirmBox(), Localization::Get(one.key));
        // Being home right after the one box is confirmed shows that no second box was waiting
        // behind it.
        ASSERT_TRUE(IsAt("MergeSceneUI_3"));
        servers.Heal();
    }
}

TEST_F(Duel, WithoutANetworkTheLostLineSaysSoAndLeadsToTheDuelsAtHome) {
    ASSERT_TRUE(OpenQuickMatch() && WaitForCountdown() && WaitForStart());
    servers.Fault("", {.cut = 0});
    // With the connectivity check failing as well, the text must differ from the ones shown when
    // only the battle line is cut.
    servers.Fault("connectivity", {.drop = true});
    PlayUntil([&] { return !match->IsConnected(); }, 8);
    EXPECT_EQ(ConfirmBox(), Localization::Get("142"));
    EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(1);
    Look("line-lost-home");
    const auto tab = [] { return config::ConfigManager::Instance()->CurrentSceneType(); };
    EXPECT_EQ(tab(), navigation::MergeSceneType::ONLINE);
    // Three presses of Back at most, so that a way home that never arrives fails the check below
    // and does not loop for ever.
    for (int lessons = 0; lessons < 3 && tab() != navigation::MergeSceneType::HOME; ++lessons) {
        app->Back();
        app->RunSeconds(1);
    }
    EXPECT_EQ(tab(), navigation::MergeSceneType::HOME);
}

TEST_F(Duel, ASongFromElsewhereFailsIsTriedAgainAndLeavesTheOwnFilesAlone) {
    ScriptedRival ada(servers, "Ada");
    auto song = Song("first-light");
    song.mp3File = "https://songs.invalid/habanera.ogg";
    servers.Fault("songs/habanera", {.status = 500});
    Ref<battle::GamePlayOnlineCtrl> scene;
    // Loads the match up to the point where the song has failed and the buttons for home and retry
    // are up. It runs twice, once for each button.
    const auto fail = [&] {
        ASSERT_NO_FATAL_FAILURE(LoadAgainst({&ada}, song));
        scene = Scenes::FindFirst<battle::GamePlayOnlineCtrl>();
        ASSERT_TRUE(app->RunUntil([&] { return scene->panelButtons->IsActive(); }, 25));
        app->RunSeconds(0.5);
    };
    ASSERT_NO_FATAL_FAILURE(fail());
    ASSERT_TRUE(TapText("song.loading.home") && WaitFor("MergeSceneUI_3"));
    battle::SocketIOManager::Instance()->Close();  // he is still in the room until the server gives him up
    ASSERT_NO_FATAL_FAILURE(fail());
    Look("failed");
    EXPECT_EQ(scene->textPercent->Text(), "30%") << "the theme's share";

    // The server must answer again before retry is tapped, or the song fails as before. Ada
    // reports ready only now because LoadAgainst does not do it.
    servers.Heal();
    ada.Ask(RequestType::Ready2Play);
    ASSERT_TRUE(TapText("answer.retry"));
    ASSERT_TRUE(WaitForStart());
    EXPECT_EQ(scene->textPercent->Text(), "100%");
    // The song borrowed a known song's id but has another address, so its download must not be
    // kept under that id.
    EXPECT_FALSE(assets::FileUtilities::IsFileExist(Format("{0}_habanera.ogg", song.songId)));
}

TEST_F(Duel, TheBoardIsReleasedForAnotherSongEvenWhileTheWinnerIsShown) {
    ScriptedRival ada(servers, "Ada");
    ASSERT_NO_FATAL_FAILURE(StartAgainst({&ada}));
    ada.Ask(RequestType::PlayerMiss, 0);
    ASSERT_TRUE(PlayUntil([&] { return match->winEffect->IsActive(); }, 10));
    // Created just before the release, so that it is there for whatever the loss of the board sets
    // off.
    LogLines log;
    MessageBus::Announce(MessageBusType::ReleaseGameplayCore);
    app->RunSeconds(1);
    EXPECT_FALSE(core || match->IsConnected());
    EXPECT_EQ(log.Count("destroyed object"), 0) << "all that stands on the board must bear its loss";
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    // The board went away before the win could run its course, so the flag has to be cleared on
    // this way out too.
    EXPECT_FALSE(*battle::OnlineHandleManager::isWinning);
}

TEST_F(Duel, FurtherMatchesLeaveNoMoreObjectsThanOne) {
    std::vector<std::size_t> left;
    for (int turn = 0; turn < 3; ++turn) {
        ASSERT_TRUE(OpenQuickMatch() && WaitForCountdown() && WaitForStart() && WaitForResult());
        match->CloseConnection();
        navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        // Gives objects that are on their way out time to go before they are counted.
        app->RunSeconds(2);
        left.push_back(Scenes::FindAll<Component>(true).size());
    }
    // Compares with the count after the first match and not with one from before it, since a first
    // match may create things that rightly stay.
    EXPECT_LE(left.back(), left.front());
}

}  // namespace
}  // namespace app
