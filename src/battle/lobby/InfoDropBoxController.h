// The menu of a seat in a custom room: profile, mute, report, and for the host kick. Muting stays on this device.
#pragma once
#include "battle/client/ClientHandler.h"

namespace engine {
class Label;
}

namespace battle {

class MutilItemView;

class InfoDropBoxController : public ClientHandler {
public:
    Ref<SceneObject> tScale;  // the sheet, which unfolds
    Ref<SceneObject> btnKick, btnMute, btnReport;
    Ref<Label> textMute;
    Ref<MutilItemView> itemView;

    void ShowInfoDropBox();
    void ButtonCallBack();  // closes it
    void ChangeNameTextMute();

    void Info();
    void ClickMuteUnMuteBtn();
    void Report();
    void Kick();

    static void Describe(TypeBuilder<InfoDropBoxController>& t);

private:
    void SetMaster(bool isMaster);
    void SetMuted(bool on);
    void ShowPopupNotifyWhenReport();
    void OnFinishScale();
};

}  // namespace battle
