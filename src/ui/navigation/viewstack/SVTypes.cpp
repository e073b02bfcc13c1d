/*
 * Names the values of the view stack's enums and the fields of its animation settings for the
 * engine's builders, and puts a popup flow in order.
 */
#include "ui/navigation/viewstack/SVTypes.h"

namespace navigation {

void Describe(EnumBuilder<SVState>& e) {
    using enum SVState;
    e.Values<Idle, Init, BeforeShow, Showing, AfterShow, Ready, Pause, BeforeHide, Hiding, AfterHide, Hidden>();
}

void Describe(EnumBuilder<TweenType>& e) {
    using enum TweenType;
    e.Values<EaseIn, EaseOut, BackEaseInOut, Linear>();
}

void Describe(EnumBuilder<SVPosition>& e) {
    using enum SVPosition;
    e.Values<Left, Right, Top, Bottom, ZoomIn, ZoomOut, FadeIn, FadeOut>();
}

void Describe(EnumBuilder<TypeView>& e) {
    using enum TypeView;
    e.Values<SCREEN, POPUP, LOADINGSCREEN, SYSTEMPOPUP, OVERLAY>();
}

void SVAnimation::Describe(TypeBuilder<SVAnimation>& t) {
    using A = SVAnimation;
    t.Fields<&A::time, &A::show, &A::hide, &A::showEase, &A::hideEase>();
}

std::vector<PopupRequest> PopupFlowBuilder::Build() const {
    auto ordered = requests;
    // A stable sort keeps equal priorities as added: 0, 80, 0, 80 gives the second, fourth, first
    // and third.
    std::ranges::stable_sort(ordered, std::greater(), &PopupRequest::priority);
    return ordered;
}

}  // namespace navigation
