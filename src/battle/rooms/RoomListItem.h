// A room in the list. A tap joins it, asks for its password first, or says why it cannot be joined.
#pragma once
#include "battle/client/RoomServerData.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace battle {

class RoomListItem : public Component {
public:
    Ref<Label> roomID, roomName, status;
    Ref<SceneObject> redStatus, IconLock;

    // Both with the room's number and the password; the second after a form, which it says by `true`.
    Event<const std::string&, const std::string&> onJoinRoom;
    Event<const std::string&, const std::string&, bool> OnJoinCustomRoom;

    void ResetUI(const Shared<RoomServerData>& shown);
    void JoinRoom();
    void CallBackJoinRoom(const std::string& unique_id, const std::string& password) {
        OnJoinCustomRoom.Raise(unique_id, password, true);
    }
    static void Describe(TypeBuilder<RoomListItem>& t);

private:
    bool HasPassword() const { return room->password == "HAVE_PASS"; }

    Shared<RoomServerData> room;
    bool canJoin = false;
};

}  // namespace battle
