/*
 * Gives the popup and the screen layer one static slot each, so that Close needs no object at
 * hand. The first instance created takes the slot; a second is destroyed with a warning and leaves
 * OnCreate before the base is set up. The overlay layer takes no slot.
 */
#include "ui/navigation/viewstack/ViewLayers.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(PopupViewCtrl);
REGISTER_COMPONENT(ScreenViewCtrl);
REGISTER_COMPONENT(OverlayViewCtrl);

void PopupViewCtrl::Describe(TypeBuilder<PopupViewCtrl>& t) { t.Base<SVManager>(); }
void ScreenViewCtrl::Describe(TypeBuilder<ScreenViewCtrl>& t) { t.Base<SVManager>(); }
void OverlayViewCtrl::Describe(TypeBuilder<OverlayViewCtrl>& t) { t.Base<SVManager>(); }

namespace {

template <class Layer>
bool Register(Layer* layer) {
    if (Layer::API) {
        app::LogV2::LogWarning(layer->Object()->Name() + " chi co the co 1 he thong PopupView");
        Destroy(Ref<Component>(layer));
        return false;
    }
    Layer::API = Ref<Layer>(layer);
    return true;
}

template <class Layer>
void CloseTop() {
    if (!Layer::API) return;
    if (const Ref<SVView> view = Layer::API->GetCurrentView()) view->OnClose();
}

}  // namespace

void PopupViewCtrl::OnCreate() {
    if (!Register(this)) return;
    typeView = TypeView::POPUP;
    SVManager::OnCreate();
    // A layer refused above never subscribes, so it cannot drop the popups of the one in use.
    MessageBus::Subscribe(MessageBusType::OnMergeSceneShowLoading, {this, [this](const app::Message&) { DropAll(); }});
}

void PopupViewCtrl::Close() { CloseTop<PopupViewCtrl>(); }

void PopupViewCtrl::DropAll() {
    // The queue goes first, so that closing the open popups finds none waiting in it.
    Queue().clear();
    SV_Root::Instance()->CloseAllPopup();
}

void ScreenViewCtrl::OnCreate() {
    if (!Register(this)) return;
    typeView = TypeView::SCREEN;
    SVManager::OnCreate();
}

void ScreenViewCtrl::Close() { CloseTop<ScreenViewCtrl>(); }

}  // namespace navigation
