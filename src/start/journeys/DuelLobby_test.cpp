// The lobby of a custom room, and what can go wrong in either kind.
#include "app/MessageBus.h"
#include "battle/lobby/AutoStartModeController.h"
#include "battle/lobby/MutilItemView.h"
#include "battle/players/PlayerPictures.h"
#include "config/AbtestController.h"
#include "config/remote/GameConfigModel.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "player/session/GlobalService.h"
#include "social/notifications/NotificationManager.h"
#include "standin/Bots.h"
#include "start/testing/DuelPhone.h"

namespace app {
namespace {

using battle::RequestType;
using battle::ScriptedRival;
using Push = battle::MessageTypeFromServer;

class DuelLobby : public testing::Test, protected DuelPhone {
protected:
    DuelLobby() {
        // Subscribed before any test opens a room, so askedFor holds the scene last requested and
        // can be checked without waiting for that scene to load.
        MessageBus::Subscribe(MessageBusType::OnChangeScene, {app->Owner(), [this](const Message& message) {
                                                                  askedFor = message.data.Get(askedFor);
                                                              }});
    }

    // Into the room of another player.
    bool Visit(ScriptedRival& host) {
        const auto room = host.Ask(RequestType::CreateRoom, Json::Object({{"room_name", "Dawn"}, {"password", "key"}}));
        return OpenRoom(room["unique_id"].Text());
    }
    void TapAutomaticStart() { Tap(lobby->autoModeController->Object()); }
    bool ShowsAutomaticStart() const { return lobby->autoModeController->enableAutoModeObj->IsActiveInScene(); }

    navigation::Scenes askedFor{};
};

TEST_F(DuelLobby, TheHostStartsOnceHeHasCompany) {
    ASSERT_TRUE(OpenRoom());
    app->RunSeconds(1.5);
    EXPECT_EQ(lobby->lbRoomId->Text(), lobby->Room()->unique_id);
    // Alone in the room, the host can press the button, but no game may begin.
    Tap(lobby->playOnlineBtn->Object());
    EXPECT_FALSE(lobby->IsPlay());

    ScriptedRival ada(servers, "Ada", Json::Object({{"win", 8}}));
    Seat(ada);
    app->RunSeconds(1);
    Look("room");
    const auto &own = lobby->listItemView[0], &other = lobby->listItemView[1];
    EXPECT_TRUE(own->hostObj->IsActive() && !other->hostObj->IsActive() && !other->lbElo->Object()->IsActive());
    EXPECT_EQ(other->lbWin->Text(), "Wins: 8");
    EXPECT_EQ(player::PlayerDataService::Instance()->RecentRoomNum(), lobby->Room()->unique_id);

    auto song = Song("fur-elise");
    // A theme that does not exist must not keep the song from starting.
    song.actionPhase = "NO_SUCH_THEME";
    lobby->ChooseSong(song);
    Tap(lobby->playOnlineBtn->Object());
    app->Back();  // the start cannot be taken back
    ASSERT_TRUE(WaitForBoard());
    // The scripted rival has no board of her own to load, so her readiness is sent by hand before
    // the start is awaited.
    ada.Ask(RequestType::Ready2Play);
    ASSERT_TRUE(WaitForStart());
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->id, song.songId);
    EXPECT_THAT(servers.Calls("songs/fur-elise.ogg"), testing::IsEmpty()) << "it is packaged";
}

TEST_F(DuelLobby, WithoutTheChoiceOfSongsThePlainButtonStartsOneThatTheServerDraws) {
    // Both settings are changed before the room opens, so that the lobby is built with them.
    std::erase_if(config::AbtestController::Instance()->listAllAbtestModel,
                  [](const auto& test) { return test->abName == "AB_LOBBY_SONG_CHOICE"; });
    config::ConfigManager::Instance()->configs->onAutoModeOnline = false;
    ASSERT_TRUE(OpenRoom());
    app->RunSeconds(1.5);
    EXPECT_EQ(lobby->lbShowRubyForOnline->Text(), "Worth 1 in diamonds");
    EXPECT_FALSE(lobby->autoModeController->Object()->IsActive());
    // The plain button is hidden while the host is alone. It has to work once Ada is seated,
    // because the tap below must lead to the board.
    EXPECT_FALSE(lobby->playBtn->IsActive() || lobby->changeBtn->IsActiveInScene());
    ScriptedRival ada(servers, "Ada");
    Seat(ada);
    app->RunSeconds(1);
    Tap(lobby->playBtn);
    EXPECT_TRUE(WaitForBoard());
}

TEST_F(DuelLobby, TheAutomaticStartComesAfterHalfAMinuteAndItsSwitchOutlivesALostAnswer) {
    ASSERT_TRUE(OpenRoom());
    // The half minute runs from the opening of the room, not from the switch, so the time is taken
    // here.
    const double opened = Time::Real();
    ScriptedRival ada(servers, "Ada");
    Seat(ada);
    // The request's answer is lost. The switch is still waiting after 9 s, and by 10.5 s it has
    // given up and stands at off, ready for another try.
    servers.Fault("battle", {.drop = true});
    TapAutomaticStart();
    app->RunSeconds(9);
    EXPECT_TRUE(lobby->autoModeController->IsProgressing());
    servers.Heal();
    app->RunSeconds(1.5);
    EXPECT_FALSE(lobby->autoModeController->IsProgressing() || ShowsAutomaticStart());

    TapAutomaticStart();
    app->RunSeconds(0.5);
    Look("automatic");
    EXPECT_TRUE(ShowsAutomaticStart());
    // About 11 of the 30 seconds have been used by now, so the start is due in roughly 19, well
    // within the limit of 25.
    ASSERT_TRUE(app->RunUntil([&] { return !ada.Pushes(Push::OnRoomMove2GamePlay).empty(); }, 25));
    EXPECT_NEAR(Time::Real() - opened, 30, 0.7);
}

TEST_F(DuelLobby, TheAutomaticStartWaitsForCompany) {
    ASSERT_TRUE(OpenRoom());
    app->RunSeconds(1);
    TapAutomaticStart();
    // 40 s are more than the half minute, yet nothing starts without a second player and the
    // switch stays on. Once Ada sits down the start follows within 6 s, not after another full
    // wait.
    app->RunSeconds(40, 0.1);
    EXPECT_TRUE(ShowsAutomaticStart());
    ScriptedRival ada(servers, "Ada");
    Seat(ada);
    EXPECT_TRUE(app->RunUntil([&] { return !ada.Pushes(Push::OnRoomMove2GamePlay).empty(); }, 6));
}

TEST_F(DuelLobby, AGuestFollowsTheHostHearsAllButTheMutedAndLeaves) {
    ScriptedRival ada(servers, "Ada");
    ASSERT_TRUE(Visit(ada));
    app->RunSeconds(1.5);
    EXPECT_FALSE(lobby->playOnlineBtn->Object()->IsActive() || lobby->playBtn->IsActive());
    // The switch belongs to the host: a guest's tap only brings up a box, while the host's own
    // change shows on the guest's side within 0.1 s.
    TapAutomaticStart();
    EXPECT_EQ(ConfirmBox(), Localization::Get("506"));
    ada.Ask(RequestType::AutoPlay, true);
    app->RunSeconds(0.1);
    EXPECT_TRUE(ShowsAutomaticStart());

    const auto seat = lobby->listItemView[0];
    const auto muted = player::PlayerDataService::Instance()->GetPlayerData()->SyncLocalData()->muteUser;
    // The mute is stored under the player's name, but a chat line arrives with a sid, so the lobby
    // has to find the seat before it can tell who is muted.
    muted->AddUserMute("Ada");
    lobby->OnRoomChat(ada.sid, "Hello");
    // An empty sid matches no seat and must be ignored.
    lobby->OnRoomChat("", "Nobody sits here");
    for (const auto& any : lobby->listItemView) EXPECT_FALSE(any->chatContent->IsActive());
    muted->RemoveUserMute("Ada", "Ada");
    lobby->OnRoomChat(ada.sid, "Hello");
    EXPECT_TRUE(seat->chatContent->IsActive());

    app->Back();
    app->RunSeconds(0.2);
    EXPECT_EQ(askedFor, navigation::Scenes::RoomPlayer);
    // Ada is told that one member is left, which shows that the server freed the seat and the
    // guest did not merely change scenes.
    EXPECT_EQ(ada.Pushes(Push::OnRoomInfoStatus).back()["member_count"].Int(), 1);
}

TEST_F(DuelLobby, ANotificationThatLeadsElsewhereEndsTheSearchAndFreesTheSeat) {
    // The action is JSON inside a JSON string, hence the escaped quotes. Following it must end in
    // the song's own scene.
    const auto follow = [&] {
        social::CorvellePushAction::Instance()->OnOpenFromNotification(
            R"({"notification_id": "song", "action_data": "{\"type\": \"PlaySong\", \"param\": {\"songID\": \"2\"}}"})");
        return WaitFor("GamePlay");
    };
    ASSERT_TRUE(OpenQuickMatch());
    app->RunSeconds(1);
    ASSERT_TRUE(battle::SocketIOManager::Instance()->IsConnected());
    ASSERT_TRUE(follow());
    EXPECT_FALSE(battle::SocketIOManager::Instance()->IsConnected());

    // The second half repeats this from a custom room. It starts from the home scene again,
    // because the first half ended in a song.
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(1);
    ScriptedRival ada(servers, "Ada");
    ASSERT_TRUE(Visit(ada));
    ASSERT_TRUE(follow());
    app->RunSeconds(0.2);
    EXPECT_EQ(ada.Pushes(Push::OnRoomInfoStatus).back()["member_count"].Int(), 1);
}

TEST_F(DuelLobby, TheHostsLeavingIsToldAndLeadsToTheRooms) {
    ScriptedRival ada(servers, "Ada");
    ASSERT_TRUE(Visit(ada));
    // The host's connection simply closes, without a request to leave, and the guest must still be
    // told.
    ada.socket->Close();
    EXPECT_EQ(ConfirmBox(), Localization::Get("870"));
    EXPECT_EQ(askedFor, navigation::Scenes::RoomPlayer);
}

TEST_F(DuelLobby, WhatTheRoomSendsAsAGuestLeavesNeitherPullsHimBackNorIsToldToHim) {
    ScriptedRival ada(servers, "Ada");
    for (const auto push : {Push::OnRoomMove2GamePlay, Push::OnPlayerWasKicked}) {
        SCOPED_TRACE(int(push));
        ASSERT_TRUE(Visit(ada));
        // A song is chosen so that the start pushed below does not fail merely for want of one.
        ada.Ask(RequestType::ChooseSong, Song("fur-elise").ToJsonObject());
        app->RunSeconds(1);
        lobby->OnBackKeyAndroid();
        // Handed to the client directly after the back key, before any time has run, as a message
        // already on its way would be. The 3 s that follow give a wrong scene or box time to
        // appear.
        battle::SocketIOManager::Instance()->Dispatch(Json::Object({{"type", int(push)}}));
        app->RunSeconds(3);
        EXPECT_TRUE(IsAt("RoomPlayer") && !navigation::SceneManager::Instance()->HasPopup());
    }
}

TEST_F(DuelLobby, WhateverEndsASearchShowsOneBoxThatLeadsHome) {
    // Feeds a message to the client as if the server had sent it, so that no real fault has to be
    // provoked for most cases.
    const auto receive = [](Push type, int reason = 0) {
        battle::SocketIOManager::Instance()->Dispatch(Json::Object({{"type", int(type)}, {"reason", reason}}));
    };
    // Every case must end at home with the connection closed, which is also where the next search
    // begins. The same push can need different texts: being kicked for reason 2 has its own
    // message, while reason 5 gives a box without text.
    const struct {
        std::string text;
        double after;  // seconds; at 10 the match has been found
        std::function<void()> happen;
    } cases[] = {
        {Localization::Get("871"), 10, [&] { receive(Push::OnPlayerWasKicked, 2); }},
        {"", 1, [&] { receive(Push::OnPlayerWasKicked, 5); }},
        {Localization::Get("189"), 1, [&] { receive(Push::OnRoomErrorToPlay); }},
        {Localization::Get("193"), 10, [&] { receive(Push::OnServerMaintain); }},
        {Localization::Get("312"), 1, [&] { servers.Fault("battle", {.cut = 0, .times = 1}); }},
        {"Error while trying loading gameplay", 10, [&] { receive(Push::OnRoomResetSong); }},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.text);
        ASSERT_TRUE(OpenQuickMatch());
        app->RunSeconds(one.after);
        one.happen();
        EXPECT_EQ(ConfirmBox(), one.text);
        ASSERT_TRUE(IsAt("MergeSceneUI_3"));
        EXPECT_FALSE(battle::SocketIOManager::Instance()->IsConnected());
    }
    // Here the lobby opens with no room behind it. The text is the one for a host who has left,
    // but the way leads home and not to the list of rooms.
    OpenLobby(battle::ROOM_TYPE::NORMAL);
    EXPECT_EQ(ConfirmBox(), Localization::Get("870"));
    EXPECT_TRUE(IsAt("MergeSceneUI_3"));
}

TEST_F(DuelLobby, APictureThatComesLateIsNotShownForTheNextPlayer) {
    const auto pictures = app->Instantiate<battle::PlayerPictures>("battle/portrait");
    const battle::ServerPlayerView practice{.user_id = "practice-1", .avatarType = "CommonPractice"},
        guest{.user_id = "UserId_7", .country = "nowhere", .avatarType = "CommonPractice"};
    // The practice picture is held up for 1 s while the guest replaces it at once, so it arrives
    // during the 2 s wait, when it is no longer wanted.
    servers.Fault("media/Battle_Mode", {.delay = 1});
    pictures->Show(practice, false);
    pictures->Show(guest, false);
    app->RunSeconds(2);
    EXPECT_EQ(pictures->avatarSprite->sprite, pictures->defaultAvatarOther);
    // A country without a flag hides the icon.
    EXPECT_FALSE(pictures->flagIcon->Object()->IsActive());
    // No time runs before the check, so the picture must come from what was kept, even though it
    // arrived too late to be shown the first time.
    pictures->Show(practice, false);
    EXPECT_NE(pictures->avatarSprite->sprite, pictures->defaultAvatarOther) << "it has been kept";
    pictures->Show({.user_id = "UserId_7", .avatarFrameSubType = "FrameGold"}, false);
    app->RunSeconds(2);
    EXPECT_TRUE(pictures->medal->Object()->IsActive() && pictures->medal->sprite != pictures->defaultFrame);

    // Badges change places: a social picture that has been seen is there again at once.
    const battle::ServerPlayerView account{.user_id = standin::Bots().front().id, .country = "FR"};
    pictures->Show(account, false);
    app->RunSeconds(0.5);
    const auto his = pictures->avatarSprite->sprite;
    pictures->Show(guest, false);
    // Checked without running a frame: the very same sprite has to be back, not a newly loaded
    // one.
    pictures->Show(account, false);
    EXPECT_TRUE(his != pictures->defaultAvatarOther && pictures->avatarSprite->sprite == his);
    EXPECT_TRUE(pictures->flagIcon->Object()->IsActiveInScene());

    // One that cannot be had is not asked for at every refresh, and no log shows the key in its address.
    LogLines log;
    servers.Fault("social", {.status = 404});
    for (int refresh = 0; refresh < 2; ++refresh) {
        // Calls are forgotten before each round, so each is judged alone: the first must ask for
        // the picture, the second must not.
        servers.ForgetCalls();
        pictures->Show({.user_id = "Ada"}, false);
        app->RunSeconds(5);
        EXPECT_EQ(servers.Calls("social/Ada/picture").empty(), refresh > 0);
    }
    EXPECT_THAT(log.Texts(), testing::Each(testing::Not(testing::HasSubstr("access_token"))));
}

}  // namespace
}  // namespace app
