// On an item of the shop: logs an event once, when the item's upper left corner has come into the viewport.
#pragma once
#include "ads/Room.h"
#include "engine/base/Event.h"
#include "engine/ui/RectTransform.h"

namespace ads {

// Tells when its object is shown and hidden.
class TargetReActiveAction : public Component {
public:
    Event<> OnEnableAction, OnDisableAction;

    void OnEnable() override { OnEnableAction.Raise(); }
    void OnDisable() override { OnDisableAction.Raise(); }
    static void Describe(TypeBuilder<TargetReActiveAction>& t);
};

enum class ResetSendType : int { Never = 0, ReActive = 1 };
void Describe(EnumBuilder<ResetSendType>& e);

class SendEventImp : public Component {
public:
    std::string evt, param, val;
    bool isInorgFirstFrame = false;  // the first frame in view does not count
    // ReActive: the event is sent again after targetReactive was hidden.
    ResetSendType resetSendEventType = ResetSendType::Never;
    Ref<SceneObject> targetReactive;

    void setViewPort(const Ref<RectTransform>& viewPort) { targetRect = viewPort; }
    void initTargetReactive();

    void OnCreate() override { initTargetReactive(); }
    void OnFrame() override;
    static void Describe(TypeBuilder<SendEventImp>& t);

private:
    void onResetTarget() { isSent = false; }

    Ref<RectTransform> targetRect;
    bool isSent = false, isDoneInorg = false;
};

}  // namespace ads
