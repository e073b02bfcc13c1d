// The hidden ways into the developers' tools in a shipped game; each ends at a password, which is asked once in a run.
// It keeps a player from stumbling in, and protects no server.
#pragma once
#include "devtools/Room.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

namespace devtools {

// Ten presses on an invisible button, which is there only while the remote config has "enableFlowOpenGM".
class HiddenFlow : public Component {
public:
    Ref<SceneObject> buttons;

    void OnButtonClick(int index);
    void Reset();
    virtual void CheckShowGM() = 0;

    void OnEnable() override { Reset(); }
    void OnFrame() override;
    static void Describe(TypeBuilder<HiddenFlow>& t);

protected:
    // An empty password is not asked for.
    void Ask(const std::string& password, bool& alreadySuccess, const Callback<>& open);

private:
    std::vector<int> points;  // presses that are still due, for each button
    int curIndex = 0;
};

// To the panel: also by ten closed loops, drawn with one finger in one stroke.
class GMOpenFlow : public HiddenFlow {
public:
    bool useGesture = false;
    int numOfCircleToShow = 10;

    bool isGestureDone();  // once in each frame
    void CheckShowGM() override;
    static void ShowGM(bool isShow);

    void OnFrame() override;
    static void Describe(TypeBuilder<GMOpenFlow>& t);

private:
    void FollowFinger();
    bool TakeLoop();

    static inline Static<bool> alreadySuccess{false};
    std::vector<Vector2> gestureDetector;  // the loop that is being drawn, in pixels
    int gestureCount = 0;
};

// To the approval panel, with a password of its own.
class GMApprovalProcessFlow : public HiddenFlow {
public:
    void CheckShowGM() override;
    static void ShowGM();

    static void Describe(TypeBuilder<GMApprovalProcessFlow>& t) { t.Base<HiddenFlow>(); }

private:
    static inline Static<bool> alreadySuccess{false};
};

}  // namespace devtools
