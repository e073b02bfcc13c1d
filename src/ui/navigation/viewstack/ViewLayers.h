// The layers that exist once and are reached by their class: PopupViewCtrl::Close().
#pragma once
#include "ui/navigation/viewstack/SVManager.h"

namespace navigation {

class PopupViewCtrl : public SVManager {
public:
    static inline Static<Ref<PopupViewCtrl>> API;
    static void Close();  // the open popup

    void OnCreate() override;
    static void Describe(TypeBuilder<PopupViewCtrl>& t);

private:
    // On the way to a song nothing may stay or come up.
    void DropAll();
};

class ScreenViewCtrl : public SVManager {
public:
    static inline Static<Ref<ScreenViewCtrl>> API;
    static void Close();  // the open screen

    void OnCreate() override;
    static void Describe(TypeBuilder<ScreenViewCtrl>& t);
};

class OverlayViewCtrl : public SVManager {
public:
    OverlayViewCtrl() { typeView = TypeView::OVERLAY; }
    static void Describe(TypeBuilder<OverlayViewCtrl>& t);
};

}  // namespace navigation
