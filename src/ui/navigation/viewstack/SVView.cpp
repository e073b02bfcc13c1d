#include "ui/navigation/viewstack/SVView.h"

#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {

REGISTER_COMPONENT(SVView);

void SVView::Describe(TypeBuilder<SVView>& t) {
    using V = SVView;
    t.Base<Component>();
    t.Fields<&V::showEase, &V::HideEase, &V::removeOnClose, &V::skipTween, &V::ignoreFade, &V::useAinmation,
             &V::transitionIndex>();
    t.Operation<&V::OnClose>();
}

void SVView::OnStart() {
    OnEnableFS();
    IsStarted = true;
}

void SVView::OnEnable() {
    if (IsStarted) OnEnableFS();
}

void SVView::OnClose() { Object()->SetActive(false); }
Routine SVView::PlayShow() { co_return; }
Routine SVView::PlayHide() { co_return; }
Routine SVView::OnBeforeShow() { co_return; }
void SVView::ForceShow() {}
void SVView::ForceHide() {}
Routine SVView::Show(SVPosition) { co_return; }
Routine SVView::Hide(SVPosition) { co_return; }

}  // namespace navigation
