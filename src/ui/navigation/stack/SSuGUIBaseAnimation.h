// Screens and popups that glide or grow: a quarter of a second in real time, so also while the game stands still.
// Without a scene stack they play their entrance by themselves, which helps to try a screen on its own.
#pragma once
#include "ui/navigation/stack/SSMotion.h"

namespace engine {
class RectTransform;
}

namespace navigation {

class SSuGUIBaseAnimation : public SSMotion {
public:
    static constexpr float COMMON_TIME = 0.25f;

    Ref<RectTransform> m_RectTrans;  // its own where none is named

    void Reset(AnimType) override { m_State = AnimType::NO_ANIM; }
    float TimeShow() override { return COMMON_TIME; }
    float TimeHide() override { return COMMON_TIME; }
    float TimeShowBack() override { return COMMON_TIME; }
    float TimeHideBack() override { return COMMON_TIME; }

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<SSuGUIBaseAnimation>& t);

protected:
    void Begin(AnimType type, Vector2 start, Vector2 end);
    // `elapsed` in seconds, `share` from 0 to 1.
    virtual void Move(float elapsed, float share);

    Vector2 m_Start;
    Vector2 m_End;
    double m_Time = 0;
    float m_MaxTime = COMMON_TIME;
};

// In from the right, and half a screen to the left when another one comes over it.
class SSuGUIHorizontalSlideAnimation : public SSuGUIBaseAnimation {
public:
    void PlayShow() override;
    void PlayHide() override;
    void PlayShowBack() override;
    void PlayHideBack() override;
};

enum class SSDirection : int { FROM_BOTTOM = 0, FROM_TOP = 1 };
void Describe(EnumBuilder<SSDirection>& e);

class SSuGUIVerticalSlideAnimation : public SSuGUIBaseAnimation {
public:
    SSDirection m_Direction = SSDirection::FROM_BOTTOM;

    void PlayShow() override;
    void PlayHide() override;
    static void Describe(TypeBuilder<SSuGUIVerticalSlideAnimation>& t);

private:
    Vector2 Outside() const;
};

// Grows out of nothing a little too far, and leaves the same way.
class SSuGUIScaleAnimation : public SSuGUIBaseAnimation {
public:
    void Reset(AnimType type) override;
    void PlayShow() override;
    void PlayHide() override;

protected:
    void Move(float elapsed, float share) override;

private:
    void BeginScale(AnimType type, Vector3 start, Vector3 end, float beforeEnd);

    Vector3 m_StartV3;
    Vector3 m_EndV3;
    Vector3 m_BeforeEnd{1.15f, 1.15f, 1};
    float m_BeforeEndTime = 0;
    bool m_Reposition = true;
};

}  // namespace navigation
