// Fingers on the screens of custom rooms, for journeys. Each step waits by `run`, which lets that many seconds pass:
// stepped at once, or at the pace of the real clock where another program plays along.
#pragma once
#include "app/MessageBus.h"
#include "battle/chat/ChatCharController.h"
#include "battle/chat/ChatLines.h"
#include "battle/chat/ChatPopups.h"
#include "battle/lobby/LobbySceneHandler.h"
#include "battle/rooms/JoinAndCreateController.h"
#include "battle/rooms/RoomListController.h"
#include "battle/rooms/RoomListItem.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "start/testing/Phone.h"

namespace app {

// Plays a person's touches through the custom room screens: from the menu to the list of rooms,
// through the form into the lobby, and there into the chat. The steps tap or type on the borrowed
// phone and then let time pass through `run`, so replacing `run` changes the pace of them all. The
// screens are looked up anew at each use, and a step counts on its screen being there: the list
// before a form is opened, the lobby before the chat.
class RoomForms {
public:
    explicit RoomForms(Phone& phone) : phone(phone) {}

    static Ref<battle::RoomListController> List() { return Scenes::FindFirst<battle::RoomListController>(); }
    static Ref<battle::JoinAndCreateController> Form() { return Scenes::FindFirst<battle::JoinAndCreateController>(); }
    static Ref<battle::LobbySceneHandler> Lobby() { return Scenes::FindFirst<battle::LobbySceneHandler>(); }
    static Ref<battle::ChatCharController> Chat() { return Lobby()->chatCharacter; }

    // Time is the sum of what `run` was asked for, not a clock: 20 seconds are about 400 steps of
    // 0.05. The test is asked once more at the end, so it must bear repeating.
    bool Until(const std::function<bool()>& test, double seconds = 20) {
        for (double time = 0; time < seconds && !test(); time += 0.05) run(0.05);
        return test();
    }
    void Press(const Ref<SceneObject>& object, double wait = 0.6) {
        phone.Tap(object);
        run(wait);
    }
    void Write(const Ref<InputField>& field, const std::string& text) {
        // Emptied first, so that the text replaces what was there; the tap then comes before the
        // typing, which names no field.
        field->Clear();
        Press(field->Object(), 0.05);
        phone.app->Type(text);
        run(0.05);
    }

    // From home, as one who has had the menu explained.
    void OpenMenu() {
        Settings::SetInt("ShardBattle", 1);
        Settings::SetInt("PREF_BATTLE_TUT", 2);
        MessageBus::Announce({MessageBusType::SetSceneType, navigation::MergeSceneType::ONLINE});
        run(1);
    }
    bool OpenRooms() {
        OpenMenu();
        return phone.TapText("duel.rooms") && WaitForList();
    }
    bool WaitForList() {
        // The scene is asked first, for List() may find nothing until it is there.
        const bool isThere = Until([&] { return phone.IsAt("RoomPlayer") && List()->btnRefeshObj->IsActive(); });
        run(0.6);  // the buttons' shield
        return isThere;
    }
    bool WaitForLobby() {
        const bool isThere = Until([&] { return phone.IsAt("Lobby"); });
        run(0.3);
        return isThere;
    }
    bool Refresh() {
        Press(List()->btnRefeshObj, 0);
        return WaitForList();
    }
    // The first of the list that has a lock, or none.
    static Ref<battle::RoomListItem> Row(bool isLocked) {
        for (const auto& row : List()->itemsRoomStatus)
            if (row->Object()->IsActive() && row->IconLock->IsActive() == isLocked) return row;
        return nullptr;
    }
    void OpenForm(const std::string& button) { Press(List()->btnControllerObj->FindChild(button)); }
    void Submit(const std::string& password) {
        // Without a password the field is left as it is.
        if (!password.empty()) Write(Form()->inputPassword, password);
        Press(Form()->lbAction->Object());
    }
    bool Create(const std::string& password) {
        OpenForm("Create");
        Submit(password);
        return WaitForLobby();
    }

    void OpenChat() {
        Press(Chat()->Object()->FindChild("Open"));
        const auto terms = Scenes::FindFirst<battle::AcceptTermsChatPopUp>();
        // Where no terms are showing, the chat needs no more than the first tap.
        if (!terms || !terms->Object()->IsActiveInScene()) return;
        Press(terms->toggle->Object(), 0.1);
        Press(terms->btnAccept->Object());
    }
    void Say(const std::string& text) {
        Write(Chat()->inputText, text);
        Press(Chat()->blogForChatShow->FindChild("Send"), 0.1);
    }
    static std::vector<std::string> Lines() {
        std::vector<std::string> lines;
        // The second of whoObj tells which text to read: active gives index 1, inactive index 0.
        for (const auto& line : Chat()->cacheChatBox)
            lines.push_back(line->contentChat[line->whoObj[1]->IsActive()]->Text());
        return lines;
    }

    // Looks up the app at each call, so the phone may be turned off and on between steps.
    std::function<void(double)> run = [this](double seconds) { phone.app->RunSeconds(seconds); };

private:
    Phone& phone;
};

}  // namespace app
