// The form "JoinAndCreateRoomPopUp": a new room's name and password, a room's number, or only its password. It hands
// what was entered to whoever opened it, and closes; it never talks to the server. Names are chosen, not written.
#pragma once
#include "battle/Room.h"
#include "engine/motion/After.h"
#include "ui/navigation/SSController.h"

namespace engine {
class Dropdown;
class InputField;
class Label;
}  // namespace engine
namespace navigation {
class VisualState;
}

namespace battle {

class JoinAndCreateController : public navigation::SSController {
public:
    enum class TYPE { CREATE = 0, JOIN = 1, INPUT_PASS = 2 };
    struct RequestJoinAndCreate {
        TYPE type = TYPE::CREATE;
        Callback<int, const std::string&> eventJoinRoom;                  // number (0 for INPUT_PASS) and password
        Callback<const std::string&, const std::string&> eventCreatRoom;  // name and password
    };

    static constexpr char SEPERATOR = '|';  // between the names in a text

    Ref<InputField> inputName;  // the number
    Ref<Dropdown> dropDownInputName;
    Ref<InputField> inputPassword;
    Ref<Label> lbTitle, lbAction, lbTips, lbTipPass, titleNameTxt, titlePassTxt;
    Ref<navigation::VisualState> stateUI;  // name, both, password

    static void Open(RequestJoinAndCreate request);
    static void CloseIfOpen();

    // The action button; after a press it is deaf for three seconds.
    void RequestServer();

    void OnEnable() override;
    void OnDisable() override { pressLock.Cancel(); }
    void OnSet(const Value& data) override;
    void OnKeyBack() override { OnClose(); }
    void OnClose() override;
    static void Describe(TypeBuilder<JoinAndCreateController>& t);

private:
    void OfferNames();
    void ShowCreate(bool withPassword);
    void ShowJoin(bool withPassword);
    void ShowPassword();
    bool HandOver();  // false when the form has to stay

    RequestJoinAndCreate req;
    bool isOpen = false;
    DelayedCall pressLock;
};

}  // namespace battle
