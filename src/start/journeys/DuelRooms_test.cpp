// Custom rooms by their own screens: the list, its forms, and the lobby's song, chat and seat menus.
#include "analytics/testing/SentEvents.h"
#include "battle/chat/Emoji.h"
#include "battle/choice/OnlineSelectSongPopup.h"
#include "battle/choice/OnlineSongItem.h"
#include "battle/choice/SongCover.h"
#include "battle/choice/SongItemChoose.h"
#include "battle/lobby/AutoStartModeController.h"
#include "battle/lobby/InfoDropBoxController.h"
#include "battle/lobby/MutilItemView.h"
#include "battle/results/ResultOnlineController.h"
#include "battle/rooms/MultiPlayerJoinRoomHandler.h"
#include "battle/rooms/RoomPlayerHandler.h"
#include "config/AbtestController.h"
#include "content/LykHelper.h"
#include "content/client/Utils.h"
#include "content/stores/CacheSongService.h"
#include "devtools/DeveloperEntry.h"
#include "engine/device/Device.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "start/testing/DuelPhone.h"
#include "start/testing/RoomForms.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"

namespace app {
namespace {

using battle::RequestType;
using battle::ScriptedRival;
using testing::ElementsAre;
using Pushed = battle::MessageTypeFromServer;

// There are two ways into a room: hands goes through the menu and its forms as a player would,
// while OpenRoom of the phone leads there directly and EnterWith builds on it. Tests that come by
// the forms fetch the lobby from hands.
class DuelRooms : public testing::Test, protected DuelPhone {
protected:
    bool Says(const std::string& key) const { return bool(Find(Localization::Get(key))); }
    // The popup with that text is there, and is confirmed.
    bool Confirm(const std::string& key) {
        // The pauses give the popup time to open and to close. If the text isn't there, nothing is
        // tapped and the answer is false.
        app->RunSeconds(0.6);
        const bool isThere = Says(key) && TapText("answer.ok");
        app->RunSeconds(0.6);
        return isThere;
    }
    // The room has to be open before the rival can take a seat in it; the last second lets the
    // lobby show her.
    void EnterWith(ScriptedRival& rival) {
        ASSERT_TRUE(OpenRoom());
        Seat(rival);
        app->RunSeconds(1);
    }
    // Pressing a seat opens its menu, and the entry is then found by name below the part that
    // unfolds.
    void ChooseFromMenu(int seat, const char* entry) {
        const auto menu = lobby->listItemView[seat]->dropBox;
        hands.Press(menu->Object());
        Look("seat-menu");
        hands.Press(menu->tScale->FindChild(entry));
    }

    RoomForms hands{*this};
};

TEST_F(DuelRooms, AloneThePracticeRoomLeadsToAMatch) {
    ASSERT_TRUE(hands.OpenRooms());
    hands.Press(hands.Row(false)->Object());
    ASSERT_TRUE(hands.WaitForLobby());
    // The practice room's song is fixed, so the button answers with a message.
    hands.Press(hands.Lobby()->changeBtn);
    EXPECT_EQ(ConfirmBox(), Localization::Get("506"));
    // The match does not wait behind a popup.
    hands.Lobby()->listItemView[0]->ShowMeInfo();
    EXPECT_TRUE(WaitForCountdown());
    EXPECT_FALSE(navigation::SV_Root::Instance()->HavePopup());
}

TEST_F(DuelRooms, AloneAnOwnRoomLeadsToAMatchWithTheChosenSong) {
    ASSERT_TRUE(hands.OpenRooms());
    hands.OpenForm("Create");
    Look("create");
    // The form proposes a name with the player's own in it, and the room must get exactly the one
    // chosen here.
    const auto name = hands.Form()->dropDownInputName->Chosen();
    EXPECT_THAT(name, testing::HasSubstr(player::PlayerDataService::Instance()->GetPlayerData()->facebook_name));
    // An empty password is accepted when a room is created.
    hands.Submit("");
    ASSERT_TRUE(hands.WaitForLobby());
    lobby = hands.Lobby();
    EXPECT_EQ(lobby->Room()->room_name, name);
    // Before a song is chosen, the lobby says so and the position is -1.
    EXPECT_TRUE(Says("1072") && lobby->songItem->CheckPosSong() == -1);
    // The form must have been counted out again when the lobby opened.
    EXPECT_EQ(navigation::SceneManager::Instance()->popUpActive, 0);

    analytics::SentEvents sent;
    hands.Press(lobby->changeBtn, 2.6);
    Look("songs");
    const auto list = Scenes::FindFirst<battle::OnlineSelectSongPopup>();
    // Kept to check that clearing the search restores the whole list in its order.
    const auto all = list->Listed();
    EXPECT_THAT(sent.Take(), testing::HasSubstr("battle_mode"));
    // Scrolling moves the handle down from the top and makes it visible.
    Drag({270, 600}, {0, 300});
    EXPECT_LT(list->dragHandler->Transform()->AnchorMin().y, 1);
    EXPECT_GT(list->dragHandler->color.a, 0);
    // A leading blank, capitals and an umlaut must not keep the search from finding its one song.
    hands.Write(list->inputSearchField, " FÜR el");
    ASSERT_EQ(list->Listed().size(), 1u);
    hands.Press(list->clearSearchBtn);
    EXPECT_TRUE(list->Listed() == all && list->inputSearchField->Text().empty());
    hands.Write(list->inputSearchField, "mozart");
    const auto song = list->Listed().at(0);
    const auto row = list->songListView->ShownRow(0)->GetComponent<battle::OnlineSongItem>();
    const auto previews = songs::PlaySongPreviewManager::Instance();
    // The cover starts the preview, stops it, which gives -1, and starts it again. The last round
    // leaves it playing on purpose, so that choosing the song has something to stop.
    for (const bool plays : {true, false, true}) {
        hands.Press(row->cover->Object());
        EXPECT_EQ(previews->idSongPlay(), plays ? song->id : -1);
    }
    row->ShowToastMessage();
    app->RunSeconds(1);
    EXPECT_EQ(row->tossMsg->alpha, 1);
    // Two choices before the popup has closed: the first one counts, and the second, on the next
    // row, must not replace it.
    row->OnSelectBtnClicked();
    list->songListView->ShownRow(1)->GetComponent<battle::OnlineSongItem>()->OnSelectBtnClicked();
    app->RunSeconds(1);
    EXPECT_EQ(lobby->Room()->songData->songId, song->id);
    EXPECT_EQ(lobby->songItem->titleText->Text(), song->songName);
    EXPECT_EQ(previews->idSongPlay(), -1);
    hands.Press(lobby->songItem->PreviewCtrl);
    EXPECT_EQ(previews->idSongPlay(), song->id);

    // The button can't be pressed at once, so a tap without waiting would do nothing.
    ASSERT_TRUE(hands.Until([&] { return lobby->playOnlineBtn->interactable; }));
    Look("own-room");
    Tap(lobby->playOnlineBtn->Object());
    EXPECT_TRUE(WaitForCountdown());
}

TEST_F(DuelRooms, ALateCoverOfTheContentServiceIsNotShownForTheNextSong) {
    using navigation::ImageFactory;
    *content::LykHelper::UseRVD = true;
    const auto cover = app->Instantiate<battle::SongCover>("battle/cover");
    const auto song = battle::RowOfRoomSong({.lykId = "far"}), next = battle::RowOfRoomSong(Song("fur-elise"));
    // The song's id is tied to a file name and the picture put in the cache under that name.
    // Whether the cover is still loading then depends on the mark set in the loop alone.
    content::LykHelper::GetCacheSongData().UpdateSongIdSlotIdLocalName(
        "far", content::LykHelper::Instance()->CurrentSongImgSlotId, "far.png", "");
    ImageFactory::TryGetSprite("far.png", Assets::Load<Sprite>("covers/default")->GetTexture());
    // First the cover is given another song while "far" is loading, and the end of the loading
    // must not show the late picture. Then nothing changes in between, and it has to appear.
    for (const bool hasChanged : {true, false}) {
        ImageFactory::AddToLoadingLyk("far");
        cover->LoadCoverIMG(song);
        if (hasChanged) cover->LoadCoverIMG(next);
        ImageFactory::RemoveLoadingLyk("far");
        EXPECT_EQ(cover->coverNewMat->IsEnabled(), !hasChanged);
    }

    // One whose file is on the device is read from it.
    content::LykHelper::GetCacheSongData().UpdateSongIdSlotIdLocalName(
        "near", content::LykHelper::Instance()->CurrentSongImgSlotId, "near.png", "");
    Files::Write(content::Utils::ToSavablePath("near.png"),
                 servers.Ask("GET", "media/Battle_Mode/Avatars/Common/CommonPractice.png").body);
    // The loop leaves the new cover showing. Another song hides it first, or the wait below would
    // be over before anything was read.
    cover->LoadCoverIMG(next);
    cover->LoadCoverIMG(battle::RowOfRoomSong({.lykId = "near"}));
    EXPECT_TRUE(app->RunUntil([&] { return cover->coverNewMat->IsEnabled(); }, 5));
}

TEST_F(DuelRooms, TheListPutsOpenRoomsFirstAndSaysWhyOthersCannotBeJoined) {
    ASSERT_TRUE(hands.OpenRooms());
    // Hands the list to the screen as if the server had sent it, which allows rooms that would be
    // hard to set up.
    const auto show = [](const char* rooms) {
        const auto list = MakeShared<battle::ListServerRoom>();
        list->AppendJsonObject(Json::Object({{"room_list", *ReadJson(rooms)}}));
        RoomForms::List()->EventRoomList(list);
    };
    // Joins the numbers of the visible rows from top to bottom. Rows that aren't needed stay in
    // the list but are inactive, so they are skipped.
    const auto order = [] {
        std::string numbers;
        for (const auto& row : RoomForms::List()->itemsRoomStatus)
            if (row->Object()->IsActiveInScene()) numbers += row->roomID->Text();
        return numbers;
    };
    show(R"([{"unique_id": "1", "room_name": "Full", "status": 1, "member_count": 4, "max_player": 4},
             {"unique_id": "2", "room_name": "<b>Playing", "status": 3, "member_count": 2, "max_player": 4},
             {"unique_id": "3", "room_name": "Over", "status": 5, "member_count": 1, "max_player": 4, "password": "HAVE_PASS"}])");
    app->Step();
    Look("rooms");
    // Room 3 has free seats and comes first, before the full one and the one that is playing. The
    // arrow changes this to 1, 2, 3.
    EXPECT_EQ(order(), "312");
    hands.Press(hands.List()->arrow);
    EXPECT_EQ(order(), "123");
    // After the arrow, room 1 is at the top and answers that it is full, and room 2 below it has a
    // text of its own.
    for (const int place : {0, 1}) {
        Tap(hands.List()->itemsRoomStatus[place]->Object());
        EXPECT_TRUE(Confirm(place == 0 ? "432" : "433"));
    }
    // Room 4 comes with nothing but its number. It is still listed, behind the one that can be
    // joined.
    show(R"([{"unique_id": "4"}, {"unique_id": "5", "status": 1, "max_player": 4}])");
    EXPECT_EQ(order(), "54");
    show("[]");
    // An empty list shows a hint, and the buttons stay, so that he can create a room himself.
    EXPECT_TRUE(order().empty() && Says("435") && hands.List()->btnControllerObj->IsActive());

    app->Back();
    EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
    // The connection is closed with the list, not just left behind.
    EXPECT_FALSE(battle::SocketIOManager::Instance()->IsConnected());
}

TEST_F(DuelRooms, JoiningByNumberTellsEveryMistake) {
    ScriptedRival ada(servers, "Ada");
    const auto number =
        ada.Ask(RequestType::CreateRoom, Json::Object({{"room_name", "Dawn"}, {"password", "key"}}))["unique_id"]
            .Text();
    ASSERT_TRUE(hands.OpenRooms());
    hands.OpenForm("Join");
    Look("join");
    hands.Submit("");
    EXPECT_TRUE(Confirm("820"));
    // Eleven digits, more than fit into 32 bits. It must be told as a mistake in the number.
    hands.Write(hands.Form()->inputName, "99999999999");
    // The press before was a moment ago and this one is ignored, so no message comes. A second
    // later the same press works.
    hands.Submit("");
    EXPECT_FALSE(Says("493")) << "too soon after the last press";
    app->RunSeconds(1);
    hands.Submit("");
    EXPECT_TRUE(Confirm("493"));
    app->Back();
    app->RunSeconds(1);

    const auto join = [&](const std::string& room, const std::string& password) {
        // Ada's room lasts as long as her connection, so her side is served before each attempt.
        ada.Listen();
        hands.OpenForm("Join");
        hands.Write(hands.Form()->inputName, room);
        hands.Submit(password);
    };
    join("12", "");
    EXPECT_EQ(ConfirmBox(), Localization::Get("437"));
    join(number, "wrong");
    EXPECT_EQ(ConfirmBox(), Localization::Get("819"));
    // Leading zeros are ignored, as the number and not its text is compared.
    join("00" + number, "key");
    EXPECT_TRUE(hands.WaitForLobby());
    EXPECT_EQ(player::PlayerDataService::Instance()->CurrentRoomBattlePass, "key");

    app->Back();
    ASSERT_TRUE(hands.WaitForList());
    hands.OpenForm("Join");
    const auto field = hands.Form()->inputName;
    // The form remembers the last room and fills in its number. Typing replaces it instead of
    // adding to it.
    EXPECT_EQ(field->Text(), number);
    hands.Press(field->Object(), 0.05);
    Look("join-again");
    for (const char* digit : {"1", "2"}) app->Type(digit);
    app->RunSeconds(0.05);
    EXPECT_EQ(field->Text(), "12") << "in place of the last room's";
    // An emptied field gets the old number back as soon as he taps elsewhere.
    field->Clear();
    hands.Press(hands.Form()->lbTitle->Object());
    EXPECT_EQ(field->Text(), number) << "no other was typed";
}

TEST_F(DuelRooms, ALostReplyOrLineEndsInOneBoxAndAScreenThatWorks) {
    // Without this test the form has no field for a password.
    std::erase_if(config::AbtestController::Instance()->listAllAbtestModel,
                  [](const auto& test) { return test->abName == "AB_PASSWORD_ROOM"; });
    ASSERT_TRUE(hands.OpenRooms());
    // Exactly one reply is lost, the one to joining. The row is pressed while that is still waited
    // for, and just one box may come; the same press works afterwards.
    servers.Fault("battle", {.drop = true, .times = 1});
    hands.OpenForm("Join");
    EXPECT_FALSE(hands.Form()->inputPassword->Object()->IsActiveInScene());
    hands.Write(hands.Form()->inputName, "12");
    hands.Submit("");
    hands.Press(hands.Row(false)->Object(), 5);
    EXPECT_EQ(ConfirmBox(), Localization::Get("438"));
    hands.Press(hands.Row(false)->Object());
    ASSERT_TRUE(hands.WaitForLobby());

    app->Back();
    ASSERT_TRUE(hands.WaitForList());
    // The line is cut once with two requests under way. Both fail, but he is told once and is back
    // in the menu with no second box behind it.
    servers.Fault("battle", {.cut = 0, .times = 1});
    hands.List()->RequestRoomList();
    hands.List()->CreatRoom();
    EXPECT_EQ(ConfirmBox(), Localization::Get("312"));
    EXPECT_TRUE(IsAt("MergeSceneUI_3") && !navigation::SceneManager::Instance()->HasPopup());

    ASSERT_TRUE(hands.OpenRooms());
    // Maintenance puts him out of the rooms without any request of his own.
    servers.Ask("POST", "battle/maintenance", "on");
    EXPECT_EQ(ConfirmBox(), Localization::Get("193"));
    EXPECT_TRUE(IsAt("MergeSceneUI_3"));
}

TEST_F(DuelRooms, WhoTapsExitAsHisRoomOpensIsToldOfNoFault) {
    ASSERT_TRUE(hands.OpenRooms());
    const auto list = Scenes::FindFirst<battle::MultiPlayerJoinRoomHandler>();
    // Opens the lobby and taps exit in the same moment, which no finger could time. Either screen
    // may win, but no popup may claim a fault.
    const auto enter = [list](battle::ResponseType) {
        navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::Lobby, battle::ROOM_TYPE::NORMAL);
        list->GoExitBtnTap();
    };
    // The callback is bound to the list, whose exit it taps.
    list->waitingRoomHandler->CreateRoom("Dusk", "key", {list, enter});
    app->RunSeconds(4);
    EXPECT_TRUE(!navigation::SceneManager::Instance()->HasPopup() && (IsAt("Lobby") || IsAt("MergeSceneUI_3")));
}

TEST_F(DuelRooms, ASilentServerKeepsNobodyInHisRoom) {
    ASSERT_TRUE(OpenRoom());
    app->RunSeconds(2);
    // No reply comes from here on, so each way out has to finish within two seconds without one.
    servers.Fault("battle", {.drop = true});
    app->Back();
    ASSERT_TRUE(WaitFor("RoomPlayer", 2));
    app->RunSeconds(1);
    app->Back();
    EXPECT_TRUE(WaitFor("MergeSceneUI_3", 2));
}

TEST_F(DuelRooms, TheBackKeyClosesAListAMenuAndTheChatBeforeItLeaves) {
    const auto back = [this] {
        app->Back();
        app->RunSeconds(0.6);
    };
    ASSERT_TRUE(hands.OpenRooms());
    hands.OpenForm("Create");
    hands.Press(hands.Form()->dropDownInputName->Object());
    const auto names = hands.Form()->dropDownInputName->Object()->FindChild("List");
    ASSERT_TRUE(names->IsActive());
    // The first Back belongs to the open list of names; the form around it must still be there to
    // be submitted.
    back();
    EXPECT_FALSE(names->IsActive());
    ASSERT_TRUE(hands.Form());
    hands.Submit("key");
    ASSERT_TRUE(hands.WaitForLobby());

    // The chat is opened first and the seat's menu second. Back then closes them from the newest
    // to the oldest, and leaves the room when nothing is open.
    hands.OpenChat();
    const auto chat = hands.Chat()->blogForChatShow;
    const auto seat = hands.Lobby()->listItemView[0]->dropBox;
    hands.Press(seat->Object());
    ASSERT_TRUE(chat->IsActive() && seat->tScale->IsActive());
    back();
    EXPECT_TRUE(chat->IsActive() && !seat->tScale->IsActive());
    back();
    EXPECT_FALSE(chat->IsActive());
    EXPECT_TRUE(IsAt("Lobby"));
    back();
    EXPECT_TRUE(WaitFor("RoomPlayer", 2));
}

TEST_F(DuelRooms, TheAutomaticStartOutlivesAGuestWhoLeavesJustBefore) {
    ASSERT_TRUE(OpenRoom());
    const auto panel = lobby->autoModeController->Object();
    {
        ScriptedRival ada(servers, "Ada");
        Seat(ada);
        Tap(panel);
        // The panel vanishes shortly before the match starts, and this is when Ada leaves.
        ASSERT_TRUE(app->RunUntil([&] { return !panel->IsActive(); }, 40));
        ada.Ask(RequestType::LeaveRoom);
        app->RunSeconds(6);
    }
    // The panel isn't tapped again: Bob's arrival alone must bring the start that Ada's leaving
    // has prevented.
    ScriptedRival bob(servers, "Bob");
    Seat(bob);
    EXPECT_TRUE(app->RunUntil([&] { return !bob.Pushes(Pushed::OnRoomMove2GamePlay).empty(); }, 60));
}

TEST_F(DuelRooms, TheChatAsksForItsTermsStarsWordsAndStopsFloods) {
    ScriptedRival ada(servers, "Ada");
    EnterWith(ada);
    const auto chat = hands.Chat();
    hands.Press(chat->Object()->FindChild("Open"));
    Look("terms");
    const auto terms = Scenes::FindFirst<battle::AcceptTermsChatPopUp>();
    // Accepting without the tick draws attention to the box and keeps the chat closed.
    hands.Press(terms->btnAccept->Object(), 0.1);
    EXPECT_TRUE(terms->effectCheckBox->IsPlaying() && !chat->blogForChatShow->IsActive());
    std::string opened;
    // The comma stores the address and returns true.
    OpenAddressesWith([&](const std::string& address) { return opened = address, true; });
    EXPECT_TRUE(TapText("chat.terms"));
    // Takes the handler away again, as it refers to a variable of this test.
    OpenAddressesWith({});
    EXPECT_THAT(opened, testing::EndsWith("/terms-and-conditions/"));
    app->Back();
    app->RunSeconds(1);
    hands.OpenChat();

    hands.Say("What an idiotic song");
    // Sent right after the first line and refused with a message, so it appears nowhere below.
    hands.Say("Too soon");
    EXPECT_TRUE(Confirm("1081"));
    ada.Ask(RequestType::Chat,
            Json::Object({{"content", "Good evening! One more, and then we really have to start."}}));
    app->RunSeconds(0.5);
    Look("chat");
    // Five letters give five stars, and the rest of the word stays. Ada receives the starred text,
    // so it isn't just hidden on his own screen.
    EXPECT_EQ(ada.Pushes(Pushed::OnRoomChat).front()["content"].Text(), "What an *****ic song");
    EXPECT_THAT(hands.Lines(), ElementsAre("What an *****ic song", testing::StartsWith("Good")));
    const auto own = chat->cacheChatBox.front();
    // The same line drawn as somebody else's and as his own: the second object stands for others,
    // the first for himself.
    for (const bool isOther : {true, false}) {
        isOther ? own->Test1() : own->Test();
        EXPECT_EQ(own->whoObj[1]->IsActive(), isOther);
        EXPECT_EQ(own->whoObj[0]->IsActive(), !isOther);
    }

    // Two lines were there before, which makes 102. The chat keeps a hundred, so the two oldest
    // are gone and "0" is the first.
    for (int line = 0; line < 100; ++line) lobby->OnRoomChat(ada.sid, ToText(line));
    EXPECT_TRUE(hands.Lines().size() == 100 && hands.Lines().front() == "0");

    // 360004 seconds are four more than a hundred hours. After 4.2 seconds a little less than
    // 360000 is left, which must read as 100:00:00, with the hours not turned into days.
    battle::SocketIOManager::Instance()->Dispatch(
        Json::Object({{"type", int(Pushed::OnReported)}, {"banTime", 360004}}));
    const double banned = Time::Real();
    app->RunSeconds(0.8);
    hands.Press(chat->Object()->FindChild("Open"));  // which does not make it longer
    EXPECT_TRUE(Confirm("chat.banned"));
    // Waits by the clock from the moment of the ban, so the time spent on the popup before is
    // included.
    app->RunUntil([&] { return Time::Real() > banned + 4.2; }, 5);
    hands.Press(chat->Object()->FindChild("Open"));
    Look("banned");
    EXPECT_TRUE(Find("100:00:00") && !chat->blogForChatShow->IsActive());
    // Once confirmed, the text must be gone, so the two presses haven't stacked two popups.
    EXPECT_TRUE(Confirm("chat.banned") && !Says("chat.banned"));
}

TEST_F(DuelRooms, OnAShortScreenTheChatCanStillBeUsed) {
    TurnOff();
    // Set while the app is off, so that it starts with this height.
    height = 960;
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3", 20));
    app->RunSeconds(1);
    hands.OpenMenu();
    Look("short-menu");
    ASSERT_TRUE(hands.OpenRooms() && hands.Create("key"));
    Look("short-room");
    hands.OpenChat();
    hands.Write(hands.Chat()->inputText, "Hello");
    // Sends with the key, as the button may be hard to reach on such a screen.
    InputField::Feed(EditKey::Enter);
    app->RunSeconds(0.5);
    Look("short-chat");
    EXPECT_THAT(hands.Lines(), ElementsAre("Hello"));
}

TEST_F(DuelRooms, MarkupAndHundredsOfEmojiStayTextInsideTheirBox) {
    std::string emoji = "<b>";
    // Each of these takes four bytes in UTF-8, so 200 of them make 800 bytes; a limit by bytes
    // would cut much earlier than one by characters.
    for (int i = 0; i < 200; ++i) emoji += "😀";
    ScriptedRival ada(servers, "Ada", Json::Object({{"user_name", emoji}}));
    EnterWith(ada);
    hands.OpenChat();
    // One line is a single word of wide letters with no place to break, the other is made of
    // emoji. Both start with a tag that must be shown as text.
    for (const auto& text : {"<b>" + std::string(197, 'W'), emoji}) {
        ada.Ask(RequestType::Chat, Json::Object({{"content", text}}));
        app->RunSeconds(0.5);
    }
    Look("emoji");
    lobby->listItemView[1]->ShowMeInfo();
    app->RunSeconds(0.6);
    Look("profile");
    int seen = 0;
    // Finds the labels by the tag they begin with. Had one of them read it as markup, its rich
    // text would be on; the one unit allows for rounding.
    for (const auto& label : Scenes::FindAll<Label>()) {
        if (!label->Text().starts_with("<b>")) continue;
        SCOPED_TRACE(label->Object()->Name());
        EXPECT_FALSE(label->richText);
        EXPECT_LE(label->TextBounds().width, label->Transform()->Width() + 1);
        EXPECT_LE(label->TextBounds().height, label->Transform()->Height() + 1);
        ++seen;
    }
    // 1 + 1 + 1 + 2 × 2 = 7. Without the count the loop would also pass if it had found no label
    // at all.
    EXPECT_EQ(seen, 7) << "seat, bubble, profile, and name and text of two lines";
}

TEST_F(DuelRooms, ASeatsMenuMutesReportsAndKicks) {
    ScriptedRival ada(servers, "UserId_7", Json::Object({{"device_id", "hers"}}));
    EnterWith(ada);
    const auto own = lobby->listItemView[0]->dropBox, other = lobby->listItemView[1]->dropBox;
    // His own seat offers the information, but nothing that makes sense just for others.
    ChooseFromMenu(0, "Info");
    EXPECT_TRUE(Says("duel.crowns"));
    EXPECT_FALSE(own->btnKick->IsActive() || own->btnMute->IsActive() || own->btnReport->IsActive());
    app->Back();
    app->RunSeconds(1);

    // The entry works as a switch. After both rounds Ada is heard again, so the mute found below
    // comes from the report.
    for (const bool isMuted : {true, false}) {
        ChooseFromMenu(1, "Mute");
        EXPECT_EQ(other->itemView->iconMute->IsActive(), isMuted);
    }
    ScriptedRival bo(servers, "Bo");
    Seat(bo);
    ChooseFromMenu(1, "Report");
    EXPECT_EQ(other->currentRequestType, RequestType::ReportUser);
    EXPECT_TRUE(Confirm("1083"));
    // The list holds the id of her device and not her name.
    EXPECT_THAT(player::PlayerDataService::Instance()->GetPlayerData()->SyncLocalData()->muteUser->listUserIdMuted,
                ElementsAre("hers"));
    EXPECT_EQ(other->textMute->Text(), "Unmute");
    ChooseFromMenu(1, "Kick");
    EXPECT_EQ(ada.Pushes(Pushed::OnPlayerWasKicked).size(), 1u);

    ScriptedRival cy(servers, "Cy");
    Seat(cy);
    // The menu is open on a seat whose player leaves and whose place is taken by the next. It has
    // to close, or an entry would hit the wrong person.
    hands.Press(other->Object());
    bo.socket->Close();
    app->RunSeconds(0.2);
    EXPECT_FALSE(other->tScale->IsActive()) << "somebody else has moved into the seat";
}

TEST_F(DuelRooms, TheOlderEmojiBarSendsFourAndTheOlderResultLeadsToTheRooms) {
    ScriptedRival ada(servers, "Ada");
    EnterWith(ada);
    devtools::OpenSandbox("BattleWidgets");
    app->RunSeconds(1);
    const auto bar = Scenes::FindFirst<battle::ChatControllerCor>();
    // The bar takes four, so of these five presses the last is ignored: 1, 0, 3, 3.
    for (const int icon : {1, 0, 3, 3, 2}) hands.Press(bar->tableIcon->Children()[icon], 0.1);
    // Pressing the second one in the grid takes it out and leaves 1, 3, 3. Their names count from
    // one, which gives e2, e4, e4.
    hands.Press(bar->gridObj->Children()[1], 0.1);
    hands.Press(Find("Fill the grid")->Object());
    Look("widgets");
    hands.Press(bar->Object()->FindChild("Send"));
    EXPECT_EQ(ada.Pushes(Pushed::OnRoomChat).at(0)["content"].Text(), "e2;e4;e4;");
    EXPECT_TRUE(bar->gridObj->Children().empty());
    bar->OutChat();
    EXPECT_FALSE(bar->Object()->IsActive());
    bar->JoinChat();
    EXPECT_TRUE(bar->Object()->IsActive());
    for (const auto& item : Scenes::FindAll<battle::EmojiItemGrid>()) EXPECT_TRUE(item->sp->sprite);

    Scenes::FindFirst<battle::ResultOnlineController>()->Setup();
    EXPECT_TRUE(Says("191"));
    TapText("duel.again");
    EXPECT_TRUE(hands.WaitForList());
    // He is the host, so his way to the list puts Ada out of the room, and she is told once.
    EXPECT_EQ(ada.Pushes(Pushed::OnPlayerWasKicked).size(), 1u);
}

}  // namespace
}  // namespace app
