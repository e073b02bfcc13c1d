// A gift that opens by itself after a second, and then makes way for the list of what was in it.
#pragma once
#include "app/Message.h"
#include "engine/motion/Animator.h"
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class OpenMissionGiftBox : public navigation::SVView {
public:
    bool InstantNewWhenGet() const override { return true; }
    void OnSet(const Value& newData) override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<OpenMissionGiftBox>& t);

private:
    void OpenGiftBox();
    void FinishOpen(const app::Message&);

    Ref<Animator> animator;
};

// Beside the gift's animator: announces once that it is nearly open.
class RewardBoxAnimatorState : public Component {
public:
    void OnLateFrame() override;
    static void Describe(TypeBuilder<RewardBoxAnimatorState>& t) { t.Base<Component>(); }

private:
    bool isCalled = false;
};

}  // namespace home
