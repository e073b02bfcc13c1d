/*
 * Plays the entrances and exits of screens by sliding or scaling them. A Play method picks the
 * start and end and goes through Begin, which notes the real time and sets the first pose; OnFrame
 * then calls the virtual Move until m_MaxTime has passed. The slides share the base Move, while
 * the scale motion replaces it. m_State gates all this: NO_ANIM means that OnFrame does nothing.
 */
#include "ui/navigation/stack/SSuGUIBaseAnimation.h"

#include "engine/base/Time.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

REGISTER_COMPONENT(SSuGUIBaseAnimation);
REGISTER_COMPONENT(SSuGUIHorizontalSlideAnimation);
REGISTER_COMPONENT(SSuGUIVerticalSlideAnimation);
REGISTER_COMPONENT(SSuGUIScaleAnimation);

void Describe(EnumBuilder<SSDirection>& e) { e.Values<SSDirection::FROM_BOTTOM, SSDirection::FROM_TOP>(); }

// ---- the common part

void SSuGUIBaseAnimation::Describe(TypeBuilder<SSuGUIBaseAnimation>& t) {
    t.Base<SSMotion>();
    t.Field<&SSuGUIBaseAnimation::m_RectTrans>();
}

void SSuGUIBaseAnimation::OnCreate() {
    if (!m_RectTrans) m_RectTrans = Object()->GetOrAddComponent<RectTransform>();
}

void SSuGUIBaseAnimation::OnStart() {
    if (*SSSceneManager::m_Instance) return;
    // Reset sets NO_ANIM, so it has to come before PlayShow or it would stop the motion just
    // begun.
    Reset(AnimType::SHOW);
    PlayShow();
}

void SSuGUIBaseAnimation::Begin(AnimType type, Vector2 start, Vector2 end) {
    m_State = type;
    m_Time = Time::Real();
    m_Start = start;
    m_End = end;
    // The start pose is set at once, so the screen does not wait for the next OnFrame to leave its
    // old place.
    Move(0, 0);
}

void SSuGUIBaseAnimation::OnFrame() {
    if (m_State == AnimType::NO_ANIM) return;
    const auto elapsed = static_cast<float>(Time::Real() - m_Time);
    // A late frame is clamped to share 1 and still drawn before the state goes idle, so a slide
    // ends exactly on m_End.
    Move(elapsed, std::clamp(elapsed / m_MaxTime, 0.0f, 1.0f));
    if (elapsed >= m_MaxTime) m_State = AnimType::NO_ANIM;
}

void SSuGUIBaseAnimation::Move(float, float share) { m_RectTrans->SetAnchoredPosition(Lerp(m_Start, m_End, share)); }

// ---- sideways

namespace {

// In units of the canvas: pixels where it is made for this very screen.
Vector2 ScreenSize(const Component& motion) {
    if (const auto canvas = Canvas::Of(motion.Object()))
        if (const auto size = canvas->Root()->FilledSize()) return *size;
    return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

Vector2 Right(const Component& motion) { return {ScreenSize(motion).x, 0}; }
// Whole units only: a width of 541 gives -270, not -270.5.
Vector2 HalfLeft(const Component& motion) { return {-std::trunc(ScreenSize(motion).x / 2), 0}; }

}  // namespace

void SSuGUIHorizontalSlideAnimation::PlayShow() { Begin(AnimType::SHOW, Right(*this), {}); }
void SSuGUIHorizontalSlideAnimation::PlayHide() { Begin(AnimType::HIDE, {}, Right(*this)); }
void SSuGUIHorizontalSlideAnimation::PlayShowBack() { Begin(AnimType::SHOW_BACK, HalfLeft(*this), {}); }
void SSuGUIHorizontalSlideAnimation::PlayHideBack() { Begin(AnimType::HIDE_BACK, {}, HalfLeft(*this)); }

// ---- up and down

void SSuGUIVerticalSlideAnimation::Describe(TypeBuilder<SSuGUIVerticalSlideAnimation>& t) {
    t.Base<SSuGUIBaseAnimation>();
    t.Field<&SSuGUIVerticalSlideAnimation::m_Direction>();
}

Vector2 SSuGUIVerticalSlideAnimation::Outside() const {
    const float height = ScreenSize(*this).y;
    // Positive y is up, so FROM_TOP starts one full height above the resting place.
    return {0, m_Direction == SSDirection::FROM_TOP ? height : -height};
}

void SSuGUIVerticalSlideAnimation::PlayShow() { Begin(AnimType::SHOW, Outside(), {}); }
void SSuGUIVerticalSlideAnimation::PlayHide() { Begin(AnimType::HIDE, {}, Outside()); }

// ---- in size

void SSuGUIScaleAnimation::Reset(AnimType type) {
    SSuGUIBaseAnimation::Reset(type);
    // Scale zero before a SHOW keeps the screen from appearing at full size until PlayShow runs.
    Object()->SetLocalScale(type == AnimType::SHOW ? Vector3() : Vector3::One);
}

// Showing grows from 0 to 1.15 in 0.7 * 0.25 = 0.175 s, then shrinks to 1 in the last 0.075 s.
// Hiding swells for 0.075 s and shrinks to 0 in 0.175 s.
void SSuGUIScaleAnimation::PlayShow() { BeginScale(AnimType::SHOW, {}, Vector3::One, 0.7f); }
void SSuGUIScaleAnimation::PlayHide() { BeginScale(AnimType::HIDE, Vector3::One, {}, 0.3f); }

void SSuGUIScaleAnimation::BeginScale(AnimType type, Vector3 start, Vector3 end, float beforeEnd) {
    // These fields must be set before Begin, which calls Move at once.
    m_StartV3 = start;
    m_EndV3 = end;
    m_BeforeEndTime = beforeEnd * COMMON_TIME;
    Begin(type, {}, {});
}

void SSuGUIScaleAnimation::Move(float elapsed, float) {
    // Only the first Move centres the screen; later ones leave its position alone.
    if (std::exchange(m_Reposition, false)) m_RectTrans->SetAnchoredPosition({});
    const bool isFirstPart = elapsed < m_BeforeEndTime;
    const float rest = m_MaxTime - m_BeforeEndTime;
    Object()->SetLocalScale(isFirstPart ? Lerp(m_StartV3, m_BeforeEnd, elapsed / m_BeforeEndTime)
                                        : Lerp(m_BeforeEnd, m_EndV3, (elapsed - m_BeforeEndTime) / rest));
}

}  // namespace navigation
