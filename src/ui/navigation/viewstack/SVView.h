// The base of every popup, screen and overlay that the view stack shows from a template. A view overrides OnSet to read
// what it was opened with, and the hooks that it needs. A face: it can be made and asked; nothing moves yet.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/viewstack/SVTypes.h"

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
    virtual void OnClose();
    virtual Routine PlayShow();
    virtual Routine PlayHide();
    virtual Routine OnBeforeShow();
    virtual void ForceShow();
    virtual void ForceHide();
    virtual Routine Show(SVPosition position);
    virtual void OnAfterShow() {}
    virtual void OnBeforeHide() {}
    virtual Routine Hide(SVPosition position);
    virtual void OnAfterHide() {}

    void OnStart() override;
    void OnEnable() override;
    void OnDestroy() override { OnHide(); }
    void PauseTransition() { ViewState = SVState::Pause; }

    TweenType showEase = TweenType::EaseOut;
    TweenType HideEase = TweenType::EaseIn;
    bool removeOnClose = false;  // its template is freed once it is hidden
    bool skipTween = false;
    bool ignoreFade = false;  // nothing behind it grows dark
    bool useAinmation = false;
    int transitionIndex = 0;
    Ref<SVManager> svManager;
    Value data;
    SVState ViewState = SVState::Idle;
    SVState CacheState = SVState::Idle;
    TypeView typeView = TypeView::POPUP;
    bool IsStarted = false;

    static void Describe(TypeBuilder<SVView>& t);
};

}  // namespace navigation
