/*
 * Leads the player through the storage permission until it is granted or the player goes on
 * without it. An answer from the system goes to CompletedRequest, which finishes, asks whether to
 * try again, or opens the settings popup, whose closing leads back to that same question. Both
 * ways out end in ActiveAction. In both popups isOpen makes sure that closing and calling back
 * happen once, however many taps or answers arrive.
 */
#include "ui/navigation/permissions/PermissionPopups.h"

#include "engine/data/Localization.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

// ---- asking

void ComfirmPermission::OnSet(const Value& data) {
    onCompletedRequest = data.Get(Callback<>());
    isOpen = true;
    paper->SetActive(true);
}

void ComfirmPermission::ComfirmGoToRequestPermission() {
    if (Permissions::Current().IsGranted(WRITE_EXTERNAL_STORAGE)) return ActiveAction();
    Request();
}

Task<> ComfirmPermission::Request() {
    // On a second try the paper is still hidden by the question before it.
    paper->SetActive(true);
    CompletedRequest(co_await Permissions::Current().Request(WRITE_EXTERNAL_STORAGE).With(LifeToken()));
}

void ComfirmPermission::CompletedRequest(PermissionAnswer result) {
    // An answer that comes after the popup has closed is dropped.
    if (!isOpen) return;
    switch (result) {
        case PermissionAnswer::NotNeeded:
        case PermissionAnswer::Granted:
            return ActiveAction();
        case PermissionAnswer::Refused:
            return showPopupContinue();
        case PermissionAnswer::RefusedForGood:
        case PermissionAnswer::Failed:
            // A settings popup that is already open must not get a second one on top.
            if (SSSceneManager::m_Instance->IsSceneActive(GetName(Scenes::GotoPermissionSetting))) return;
            paper->SetActive(false);
            SceneManager::Instance()->OpenPopup(Scenes::GotoPermissionSetting,
                                                Callback<>(this, &ComfirmPermission::OnExitAppSetting));
    }
}

void ComfirmPermission::showPopupContinue() {
    paper->SetActive(false);
    MessageBoxDataModel box;
    box.message = Localization::Get("655");
    box.messageYes = Localization::Get("264");
    box.messageNo = Localization::Get("265");
    box.OnYesButtonComplete = {this, [this] { Request(); }};
    box.OnNoButtonComplete = {this, [this] {
                                  // Going on without the permission is noted as asked before the
                                  // callback runs.
                                  Permissions::Current().MarkAsked(WRITE_EXTERNAL_STORAGE);
                                  ActiveAction();
                              }};
    SceneManager::Instance()->OpenPopup(Scenes::MessageBoxPopup, box);
}

// Back does not close the popup; it asks the same question as a refusal.
void ComfirmPermission::OnKeyBack() { showPopupContinue(); }

void ComfirmPermission::ActiveAction() {
    if (!std::exchange(isOpen, false)) return;
    // The callback is taken out first, because closing may end this object. It runs last, so that
    // a popup it opens is not the one that CloseScene closes.
    const auto action = std::exchange(onCompletedRequest, {});
    SceneManager::Instance()->CloseScene();
    action();
}

void ComfirmPermission::Describe(TypeBuilder<ComfirmPermission>& t) {
    t.Base<SSController>();
    t.Field<&ComfirmPermission::paper>();
    t.Operation<&ComfirmPermission::ComfirmGoToRequestPermission>();
}
REGISTER_COMPONENT(ComfirmPermission);

// ---- the system's settings

void GotoSettingApp::OnSet(const Value& data) {
    onCompleted = data.Get(Callback<>());
    isOpen = true;
}

void GotoSettingApp::GoAppSetting() {
    // ExitTap ignores a second tap by itself, but the settings would still be opened again.
    if (!isOpen) return;
    // Closing first means that the callback has run before the player leaves the game, so the
    // question whether to try again is waiting on return.
    ExitTap();
    Permissions::Current().OpenSystemSettings();
}

void GotoSettingApp::ExitTap() {
    if (!std::exchange(isOpen, false)) return;
    // Copied to a local for the same reason as above: the object may not outlive its closing.
    const auto action = onCompleted;
    SceneManager::Instance()->CloseScene();
    action();
}

void GotoSettingApp::Describe(TypeBuilder<GotoSettingApp>& t) {
    t.Base<SSController>();
    t.Operations<&GotoSettingApp::GoAppSetting, &GotoSettingApp::ExitTap>();
}
REGISTER_COMPONENT(GotoSettingApp);

}  // namespace navigation
