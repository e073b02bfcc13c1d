#include "battle/client/RoomBoxes.h"

#include "ui/navigation/SceneManager.h"

namespace battle {

using navigation::SceneManager;

void ShowRoomBox(std::string message, Callback<> action) {
    const auto scenes = SceneManager::Instance();
    navigation::MessageBoxDataModel box{.message = std::move(message)};
    box.OnYesButtonClicked = {scenes, [scenes, action] {
                                  scenes->CloseScene();
                                  action();
                              }};
    scenes->OpenPopup(navigation::Scenes::MessageInviteFriends, box);
}

void ShowBoxAndGoHome(std::string message) {
    ShowRoomBox(std::move(message), {SceneManager::Instance(), [] { OpenHome(); }});
}

void OpenHome() { SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3); }

}  // namespace battle
