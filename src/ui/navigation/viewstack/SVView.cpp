/*
 * Moves a single view in and out and tells it about the stages on the way. A show or hide starts a
 * fade if the view has a CanvasGroup, then waits for a clip, for a tween of its anchors or scale,
 * or for nothing at all. The running routine and tweens are kept, so a transition can be stopped
 * halfway. PauseTransition marks that in ViewState, and a later move that finds the mark in
 * CacheState starts from where the view is. Closing goes through SV_Root.
 */
#include "ui/navigation/viewstack/SVView.h"

#include "analytics/ScenePopupTracking.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "ui/navigation/viewstack/SVManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {

using analytics::ScenePopupTracking;
using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(SVView);

void SVView::Describe(TypeBuilder<SVView>& t) {
    using V = SVView;
    t.Base<Component>();
    t.Fields<&V::showEase, &V::HideEase, &V::svAnimation, &V::removeOnClose, &V::skipTween, &V::ignoreFade,
             &V::useAinmation, &V::onShow, &V::onHide, &V::animationController, &V::transitionIndex>();
    t.Operations<&V::OnClose, &V::OnKeyBack>();
}

void SVView::OnStart() {
    // While IsStarted is false OnEnable stays quiet, so the first appearance is told once, from
    // here, and later ones from OnEnable.
    OnEnableFS();
    IsStarted = true;
}

void SVView::OnEnable() {
    if (IsStarted) OnEnableFS();
}

// Whoever ends an open view without closing it closes it all the same.
void SVView::OnDestroy() {
    OnHide();
    const auto views = svManager ? svManager->Object()->GetInParents<SV_Root>() : nullptr;
    // CloseView does nothing for a view whose name is no longer in its layer's list, so one closed
    // before is not closed twice.
    if (views) views->CloseView(this);
}

void SVView::OnClose() { SV_Root::Instance()->CloseView(this); }

void SVView::OnAfterShow() { ScenePopupTracking::StoreCurrentPopup(Object()->Name()); }
void SVView::OnBeforeHide() { ScenePopupTracking::RemoveCurrentPopup(Object()->Name()); }

// ---- its place

void SVView::ForceShow() {
    StopTransition();
    Rect()->SetAnchors(SavedRect.anchorMin, SavedRect.anchorMax);
}

void SVView::ForceHide() {
    StopTransition();
    // One whole parent size down and to the left: anchors from 0 to 1 become -1 to 0, outside the
    // parent.
    Rect()->SetAnchors(SavedRect.anchorMin - Vector2::One, SavedRect.anchorMax - Vector2::One);
}

void SVView::PauseTransition() {
    StopTransition();
    ViewState = SVState::Pause;
}

void SVView::StopTransition() {
    transitionCorotine.Stop();
    motion.Kill();
    fade.Kill();
}

RoutineHandle SVView::StartRoutine(Routine routine) { return transitionCorotine = RunRoutine(std::move(routine)); }

// ---- coming and going

Routine SVView::Show(SVPosition position) {
    MessageBus::Announce({MessageBusType::OnPopupOpen});
    Object()->SetActive(true);
    // Has to come before Move, which hands back this fade when the position is FadeIn or FadeOut.
    FadeGroup(position, true);
    if (useAinmation) {
        app::LogV2::Log("cheat fix anim show state view");
        co_await PlayShow();
    } else if (skipTween) {
        Rect()->SetAnchors(SavedRect.anchorMin, SavedRect.anchorMax);
    } else {
        co_await (motion = Move(position, true));
    }
}

Routine SVView::Hide(SVPosition position) {
    FadeGroup(position, false);
    if (useAinmation) {
        co_await PlayHide();
    } else if (!skipTween) {
        co_await (motion = Move(position, false));
    }
}

Routine SVView::PlayShow() { return Play(onShow); }
Routine SVView::PlayHide() { return Play(onHide); }

Routine SVView::Play(Asset<AnimationClip> clip) {
    if (!animationController || !clip) co_return;
    animationController->PlayClip(clip);
    co_await Seconds(clip->length);
}

// Whatever else moves, a view with a group of its own also fades.
void SVView::FadeGroup(SVPosition position, bool isComing) {
    const auto group = GetComponent<CanvasGroup>();
    if (!group) return;
    // For FadeIn and FadeOut, the last two values, the fade is the whole transition and takes the
    // view's own time; otherwise it goes along with the movement for 0.2 seconds.
    const bool isAll = position >= SVPosition::FadeIn;
    fade = FadeTo(group, isComing ? 1 : 0, isAll ? MoveSeconds() : TWEEN_DURATION)
               .With(isAll ? Ease::Linear : Ease::OutSine)
               .InRealTime();
    // After a pause the fade starts from the alpha it has, so a view turned round halfway does not
    // flash.
    if (CacheState != SVState::Pause) fade.From(isComing ? 0 : 1);
}

namespace {

void Spread(const Tween& tween, TweenType ease) {
    switch (ease) {
        case TweenType::EaseIn:
            tween.With(Ease::InQuad);
            break;
        case TweenType::EaseOut:
            tween.With(Ease::OutQuad);
            break;
        case TweenType::BackEaseInOut:
            tween.With(Ease::InOutBack, 1.1f);
            break;
        case TweenType::Linear:
            tween.With(Ease::Linear);
            break;
    }
}

}  // namespace

Tween SVView::Move(SVPosition position, bool isComing) {
    const bool goesOn = CacheState == SVState::Pause;
    const auto& [min, max] = SavedRect;
    const auto aside = SVManager::GetSVDirection(position);
    // Positions without a direction do not slide the view, so an earlier slide must not leave it
    // aside.
    if (aside == Vector2::Zero) Rect()->SetAnchors(min, max);
    if (position >= SVPosition::FadeIn) return fade;

    Tween tween;
    if (aside == Vector2::Zero) {
        constexpr float small = 0.75f;
        tween = ScaleTo(Object(), isComing ? 1 : small, MoveSeconds());
        if (!goesOn) tween.From(Vector3::One * (isComing ? small : 1));
    } else {
        // With a saved min of 0.5 and an aside of -1, the view comes from -0.5 to 0.5 and goes the
        // other way. The same size is added at both ends, so it keeps its extent.
        const auto [from, to] = isComing ? std::pair(min + aside, min) : std::pair(min, min + aside);
        const auto size = max - min;
        tween = AnchorsTo(Rect(), to, to + size, MoveSeconds());
        if (!goesOn) tween.From(Vector4(from.x, from.y, from.x + size.x, from.y + size.y));
    }
    Spread(tween, isComing ? (svAnimation ? svAnimation->showEase : showEase)
                           : (svAnimation ? svAnimation->hideEase : HideEase));
    return tween;
}

}  // namespace navigation
