/*
 * Moves clips by hand: Begin samples the clip and notes the real time, and OnFrame then sets the
 * player to the seconds that have gone by since. Reset samples a clip too, but leaves it standing
 * still.
 */
#include "ui/navigation/stack/SSAnimation.h"

#include "engine/base/Time.h"

namespace navigation {

REGISTER_COMPONENT(SSAnimation);

void SSAnimation::Describe(TypeBuilder<SSAnimation>& t) {
    using S = SSAnimation;
    t.Base<SSMotion>();
    t.Fields<&S::m_ShowClip, &S::m_HideClip, &S::m_ShowBackClip, &S::m_HideBackClip>();
}

void SSAnimation::Reset(AnimType type) {
    m_IsPlaying = false;
    switch (type) {
        case AnimType::SHOW:
            return Sample(m_ShowClip);
        case AnimType::SHOW_BACK:
            return Sample(m_ShowBackClip);
        case AnimType::HIDE:
            return Sample(m_HideClip);
        case AnimType::HIDE_BACK:
            return Sample(m_HideBackClip);
        case AnimType::NO_ANIM:
            break;
    }
    // At rest it looks as it does at the end of the show clip; without that clip nothing is
    // touched.
    Sample(m_ShowClip);
    if (m_ShowClip) player->SetTime(m_ShowClip->length);
}

// The player only shows moments; which one, the real time tells.
void SSAnimation::Sample(const Asset<AnimationClip>& clip) {
    if (!clip) return;
    if (!player) player = Object()->GetOrAddComponent<ClipPlayer>();
    player->PlayClip(clip);
    player->Stop();
}

void SSAnimation::Begin(const Asset<AnimationClip>& clip) {
    Sample(clip);
    m_Begin = Time::Real();
    // Without a clip nothing runs, so OnFrame can count on the player that Sample has made.
    m_IsPlaying = static_cast<bool>(clip);
}

void SSAnimation::OnFrame() {
    if (!m_IsPlaying) return;
    const auto time = static_cast<float>(Time::Real() - m_Begin);
    // Held at the clip's end: with a length of 0.3 s, a frame at 0.35 s still shows 0.3, and that
    // is the last one.
    player->SetTime(std::min(time, player->Length()));
    m_IsPlaying = time < player->Length();
}

}  // namespace navigation
