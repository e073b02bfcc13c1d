// Screens and popups that come and go as somebody has drawn it: a clip for each way. It runs in real time.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "ui/navigation/stack/SSMotion.h"

namespace navigation {

class SSAnimation : public SSMotion {
public:
    Asset<AnimationClip> m_ShowClip;
    Asset<AnimationClip> m_HideClip;
    Asset<AnimationClip> m_ShowBackClip;
    Asset<AnimationClip> m_HideBackClip;

    void Reset(AnimType type) override;
    float TimeShow() override { return LengthOf(m_ShowClip); }
    float TimeHide() override { return LengthOf(m_HideClip); }
    float TimeShowBack() override { return LengthOf(m_ShowBackClip); }
    float TimeHideBack() override { return LengthOf(m_HideBackClip); }
    void PlayShow() override { Begin(m_ShowClip); }
    void PlayHide() override { Begin(m_HideClip); }
    void PlayShowBack() override { Begin(m_ShowBackClip); }
    void PlayHideBack() override { Begin(m_HideBackClip); }

    void OnFrame() override;
    static void Describe(TypeBuilder<SSAnimation>& t);

private:
    static float LengthOf(const Asset<AnimationClip>& clip) { return clip ? clip->length : 0; }
    void Sample(const Asset<AnimationClip>& clip);
    void Begin(const Asset<AnimationClip>& clip);

    Ref<ClipPlayer> player;
    double m_Begin = 0;
    bool m_IsPlaying = false;
};

}  // namespace navigation
