// The way to the permission for the device's storage:
//
//     SceneManager::Instance()->OpenPopup(Scenes::ConfirmPermission, Callback<>(this, &Screen::GoOn));
//
// The popup closes itself and then calls back, once: when the permission is there, and also when the player has chosen
// to go on without it.
#pragma once
#include "engine/device/Permissions.h"
#include "ui/navigation/SSController.h"

namespace navigation {

class ComfirmPermission : public SSController {
public:
    static constexpr const char* WRITE_EXTERNAL_STORAGE = "android.permission.WRITE_EXTERNAL_STORAGE";

    void ComfirmGoToRequestPermission();

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<ComfirmPermission>& t);

private:
    Task<> Request();
    void CompletedRequest(PermissionAnswer result);
    void showPopupContinue();
    void OnExitAppSetting() { showPopupContinue(); }
    void ActiveAction();

    Ref<SceneObject> paper;  // makes way for the questions that follow
    Callback<> onCompletedRequest;
    bool isOpen = false;
};

// For a player whom the system asks no more: it leads to the game's page in the system's settings. Its data is called
// when it closes, either way.
class GotoSettingApp : public SSController {
public:
    void GoAppSetting();
    void ExitTap();

    void OnSet(const Value& data) override;
    void OnKeyBack() override { ExitTap(); }
    static void Describe(TypeBuilder<GotoSettingApp>& t);

private:
    Callback<> onCompleted;
    bool isOpen = false;
};

}  // namespace navigation
