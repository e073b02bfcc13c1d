// The base of every popup, screen and overlay that the view stack shows from a template. A view overrides OnSet to read
// what it was opened with, and the hooks that it needs; buttons that leave it call OnClose.
//
// In their order: OnSet, Init (once), OnBeforeShow, Show, OnAfterShow; then OnBeforeHide, Hide, OnAfterHide. The object
// is kept for the next time, unless the view says otherwise. A view that has to leave while it still arrives turns
// round where it is.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/viewstack/SVTypes.h"

namespace engine {
class CanvasGroup;
}

namespace navigation {

class SVManager;

class SVView : public Component {
public:
    static constexpr float TWEEN_DURATION = 0.2f;

    // True for views that are made anew each time.
    virtual bool InstantNewWhenGet() const { return false; }
    virtual void OnKeyBack() { OnClose(); }
    virtual void OnSet(const Value&) {}
    virtual void OnEnableFS() {}  // each time it appears, once it has started
    virtual void OnHide() {}      // when its object goes
    virtual void Init() {}        // before it is shown for the first time
    virtual void OnClose();       // does nothing when it is not open or closing already
    virtual Routine PlayShow();
    virtual Routine PlayHide();
    virtual Routine OnBeforeShow() { co_return; }
    virtual void ForceShow();
    virtual void ForceHide();
    virtual Routine Show(SVPosition position);
    virtual void OnAfterShow();
    virtual void OnBeforeHide();
    virtual Routine Hide(SVPosition position);
    virtual void OnAfterHide() {}

    void OnStart() override;
    void OnEnable() override;
    void OnDestroy() override;
    void PauseTransition();
    RoutineHandle StartRoutine(Routine routine);

    TweenType showEase = TweenType::EaseOut;
    TweenType HideEase = TweenType::EaseIn;
    std::optional<SVAnimation> svAnimation;
    bool removeOnClose = false;  // its template is freed once it is hidden
    bool skipTween = false;
    bool ignoreFade = false;    // nothing behind it grows dark
    bool useAinmation = false;  // clips in place of tweens
    Asset<AnimationClip> onShow;
    Asset<AnimationClip> onHide;
    Ref<ClipPlayer> animationController;
    int transitionIndex = 0;  // a view with a lower one lies further back

    Ref<SVManager> svManager;
    Value data;
    SVState ViewState = SVState::Idle;
    SVState CacheState = SVState::Idle;  // before the show or hide that runs
    SVRect SavedRect;                    // as it was laid out
    TypeView typeView = TypeView::POPUP;
    bool IsStarted = false;

    static void Describe(TypeBuilder<SVView>& t);

private:
    Ref<RectTransform> Rect() const { return Object()->GetOrAddComponent<RectTransform>(); }
    Routine Play(Asset<AnimationClip> clip);
    Tween Move(SVPosition position, bool isComing);
    void FadeGroup(SVPosition position, bool isComing);
    float MoveSeconds() const { return svAnimation ? svAnimation->time : TWEEN_DURATION; }
    void StopTransition();

    RoutineHandle transitionCorotine;
    Tween motion;
    Tween fade;
};

}  // namespace navigation
