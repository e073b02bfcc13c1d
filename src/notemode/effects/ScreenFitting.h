// Small components that fit what hangs on the note camera to the shape of the screen. The camera always shows 1080 of
// its units across; 1920 in height only on a screen of 9 to 16.
#pragma once
#include "engine/scene/Component.h"
#include "notemode/Room.h"

namespace notemode {

// Stretches its object as the lanes are: below it the screen is 1920 high.
class StretchLikeLanes : public Component {
public:
    void OnCreate() override { OnFrame(); }
    void OnFrame() override;
    static void Describe(TypeBuilder<StretchLikeLanes>& t) { t.Base<Component>(); }

private:
    float factor = 1;
};

// Keeps its object as far from the screen's upper edge as its file says; y 0 is that edge.
class HangFromTop : public Component {
public:
    void OnCreate() override { OnFrame(); }
    void OnFrame() override;
    static void Describe(TypeBuilder<HangFromTop>& t) { t.Base<Component>(); }

private:
    float factor = 0;
};

// Moves its object down on screens that are wider than 9 to 16.
class MoveYByScreenRatio : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<MoveYByScreenRatio>& t) { t.Base<Component>(); }
};

// Keeps a background that is `width` wide on the screen's lower edge.
class ScaleBGByScreenRatio : public Component {
public:
    int width = 10927;
    Vector3 origin{0, 2527, 0};  // its place on a screen of 9 to 16

    void OnEnable() override;
    static void Describe(TypeBuilder<ScaleBGByScreenRatio>& t);
};

// Narrows an effect on screens that are taller than 9 to 16, and deepens it.
class AutoScaleEffectWithScreenSize : public Component {
public:
    bool scaleX = true, scaleZ = false;
    bool zFlowX = false;  // without scaleZ, z becomes what x is

    void OnCreate() override;
    static void Describe(TypeBuilder<AutoScaleEffectWithScreenSize>& t);
};

}  // namespace notemode
