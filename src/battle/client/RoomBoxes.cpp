/*
 * Opens the popups of the battle screens through SceneManager and turns a refused join into the
 * key of a text. ShowBoxAndGoHome is ShowRoomBox with OpenHome as its action. ReportRefusedJoin
 * shows nothing itself: it logs the refusal and leaves the text to its caller.
 */
#include "battle/client/RoomBoxes.h"

#include "battle/client/OnlineAnalyticHelper.h"
#include "engine/data/Localization.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"

namespace battle {

using navigation::SceneManager;

void ShowRoomBox(std::string message, Callback<> action) {
    const auto scenes = SceneManager::Instance();
    navigation::MessageBoxDataModel box{.message = std::move(message)};
    // Closing comes first, so that a scene which the action opens is not the one that CloseScene
    // meets.
    box.OnYesButtonClicked = {scenes, [scenes, action] {
                                  scenes->CloseScene();
                                  action();
                              }};
    scenes->OpenPopup(navigation::Scenes::MessageInviteFriends, box);
}

void ShowBoxAndGoHome(std::string message) {
    ShowRoomBox(std::move(message), {SceneManager::Instance(), [] { OpenHome(); }});
}

void ShowNotice(std::string_view titleKey, std::string_view contentKey) {
    using navigation::MessagePopup;
    SceneManager::Instance()->OpenPopup(navigation::Scenes::MessagePopup,
                                        MessagePopup::MessagePopupData{.type = navigation::MessagePopupType::Ok,
                                                                       .title = Localization::Get(titleKey),
                                                                       .content = Localization::Get(contentKey)});
}

const char* ReportRefusedJoin(ClientHandler& client, ResponseType result) {
    using enum ResponseType;
    static const std::map<ResponseType, const char*> keys{
        {Room_Not_Exist, "437"}, {Room_Playing, "433"}, {Room_Full, "432"}, {Wrong_Password, "819"}, {Unknow, "438"}};
    // A result without a text counts as Unknow, which keeps the lookup below from throwing:
    // LogIn_Fail gives "438" and is logged as Unknow.
    const auto code = keys.contains(result) ? result : Unknow;
    // The request type is copied now, because the client may have sent another request by the time
    // the answer comes.
    client.CheckInternet({&client, [code, request = client.currentRequestType](bool hasInternet) {
                              OnlineAnalyticHelper::LogEventOnlineError(code, request, "", hasInternet);
                          }});
    return keys.at(code);
}

void OpenHome() { SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3); }

}  // namespace battle
