/*
 * Opens and closes views on the layers of the view stack. A popup request either runs at once or
 * waits in the queue of its layer. RunPopup and RunView find or load the view, and Open enters it
 * in the layer's list, hands it its data and has the layer show it. CloseView takes it off the
 * list and shows what lies below. ShowNextPopup runs after a load, after a popup has closed and
 * when a scene opens, and takes nothing while a popup loads, closes or is open.
 */
#include "ui/navigation/viewstack/SV_Root.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressablesLoader.h"
#include "engine/app/App.h"
#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Touches.h"
#include "ui/navigation/SceneManager.h"

namespace navigation {

using app::LogV2;
using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(SV_Root);

Static<Ref<SV_Root>> SV_Root::instance;
Static<Ref<SVView>> SV_Root::currentPopupView;
Static<Ref<SVView>> SV_Root::currentScreenView;
Static<Event<std::string>> SV_Root::OnPopupLoaded;
Static<Event<std::string>> SV_Root::OnSceneLoaded;

void SV_Root::Describe(TypeBuilder<SV_Root>& t) {
    using S = SV_Root;
    t.Base<MonoSingleton>();
    t.Fields<&S::sv_ctrl, &S::canvas, &S::canvasScaler, &S::svCamera>();
}

Ref<SV_Root> SV_Root::Instance() {
    // Outside play this answers what there is, perhaps null, and makes nothing.
    if (instance || !Playing()) return instance;
    if (!engine::Scenes::FindFirst<SV_Root>()) Instantiate("services/view_stack");
    return instance = MonoSingleton::Instance();
}

void SV_Root::OnCreate() {
    if (Instance() != Ref<SV_Root>(this)) return Destroy(Object());
    engine::Scenes::KeepAcrossScenes(Object());
    App::OnLowMemory.Add(this, &SV_Root::FreeMemory);
    // Popups that were asked for in another scene may be due in this one.
    MessageBus::Subscribe(MessageBusType::OnSceneLoaded, {this, [this](const app::Message&) { ShowNextPopup(); }});
}

// ---- layers

Ref<SVManager> SV_Root::Layer(TypeView type) const {
    for (const auto& layer : sv_ctrl)
        if (layer && layer->typeView == type) return layer;
    return nullptr;
}

const std::vector<SVHistory>& SV_Root::Names(TypeView type) const {
    static const std::vector<SVHistory> none;
    const auto layer = Layer(type);
    return layer ? layer->svview_stack : none;
}

std::string SV_Root::CurrentPopup() const {
    if (const auto& names = Names(TypeView::POPUP); !names.empty()) return names.back().stateName;
    // In the frame in which the last popup closes, its name has left the list but top still holds
    // it.
    return top ? top->Object()->Name() : std::string();
}

std::string SV_Root::CurrentScreen() const {
    const auto& names = Names(TypeView::SCREEN);
    return names.empty() ? std::string() : names.back().stateName;
}

void SV_Root::SetShown(TypeView type, const Ref<SVView>& view) {
    if (type == TypeView::POPUP) top = currentPopupView = view;
    if (type == TypeView::SCREEN) currentScreenView = view;
}

// ---- popups

void SV_Root::LoadPopup(std::string_view name, Value data, bool queueable) {
    if (const auto id = InfoPrefabs::Find(name)) return LoadPopup(*id, std::move(data), queueable);
    // A view that only its scene names has no place in the queue.
    const auto& ofScenes = InfoPrefabs::ScenesMapper();
    if (std::ranges::none_of(ofScenes, [&](const auto& entry) { return entry.second == name; }))
        return LogV2::LogError("[SV_Root] LoadPopup failed: " + std::string(name) + "\nPopupID has no such name");
    if (!IsPopupLayerBusy()) RunPopup({std::string(name), 0, std::move(data)});
}

void SV_Root::LoadPopup(PopupID id, Value data, bool queueable, int priority) {
    SVHistory request{InfoPrefabs::NameOf(id), priority, std::move(data)};
    if (!IsPopupLayerBusy()) {
        RunPopup(std::move(request));
        return;
    }
    const auto layer = Layer(TypeView::POPUP);
    if (!layer || !(queueable || isPopupClosing)) return;
    auto& queue = layer->Queue();
    // The earlier request keeps its place, data and priority. Names are compared only with those
    // that wait, so the open popup may be asked for again.
    if (std::ranges::find(queue, request.stateName, &SVHistory::stateName) != queue.end()) return;
    queue.push_back(std::move(request));
    // With GiftPopUp at 0 waiting, ShopPopup at 10 goes in front of it; equal ones keep their
    // order.
    std::ranges::stable_sort(queue, std::greater(), &SVHistory::priority);
}

void SV_Root::EnqueuePopupFlow(const std::vector<PopupRequest>& requests) {
    const auto layer = Layer(TypeView::POPUP);
    if (!layer) return;
    auto ordered = requests;
    std::ranges::stable_sort(ordered, std::greater(), &PopupRequest::priority);
    // Unlike LoadPopup this keeps duplicates, and it puts the flow behind what already waits,
    // whatever its priority, until a later LoadPopup sorts the queue again.
    for (const auto& [id, data, priority] : ordered)
        layer->Queue().push_back({InfoPrefabs::NameOf(id), priority, data});
    ShowNextPopup();
}

void SV_Root::ShowNextPopup() {
    const auto layer = Layer(TypeView::POPUP);
    if (IsPopupLayerBusy() || !layer || layer->GetViewQueueCount() == 0) return;
    // Taken out before it runs: a kept view opens without a wait, and RunPopup then comes back
    // here at its end.
    auto next = std::move(layer->Queue().front());
    layer->Queue().pop_front();
    RunPopup(std::move(next));
}

Task<> SV_Root::RunPopup(SVHistory request) {
    _isPopupLoading = true;
    const int token = ++_popupLoadToken;
    const auto& name = request.stateName;
    try {
        const auto layer = Layer(TypeView::POPUP);
        if (!layer) throw std::runtime_error("there is no layer for popups");
        auto view = Reusable(*layer, name);
        if (!view) {
            const auto original = co_await LoadTemplate(name);
            // CloseAllView has raised the number meanwhile. The flag is left alone, as it may by
            // now belong to a newer load.
            if (token != _popupLoadToken) co_return;
            if (!original) throw std::runtime_error("there is no such template");
            view = layer->Add(original->Root(), name);
            if (!view) throw std::runtime_error("its template has no view");
        }
        Open(layer, view, request);
    } catch (const std::exception& error) {
        LogV2::LogError("[SV_Root] LoadPopup failed: " + name + "\n" + error.what());
    }
    // Reached after success and failure alike. If the view has opened, top is set and
    // ShowNextPopup takes nothing; if it failed, the next one comes.
    _isPopupLoading = false;
    ShowNextPopup();
}

// ---- screens and overlays

void SV_Root::LoadScreen(PopupID id, Value data) { LoadScreen(InfoPrefabs::NameOf(id), std::move(data)); }
void SV_Root::LoadScreen(std::string_view name, Value data) {
    RunView(TypeView::SCREEN, {std::string(name), 0, std::move(data)});
}
void SV_Root::LoadOverlay(PopupID id, Value data) { LoadOverlay(InfoPrefabs::NameOf(id), std::move(data)); }
void SV_Root::LoadOverlay(std::string_view name, Value data) {
    RunView(TypeView::OVERLAY, {std::string(name), 0, std::move(data)});
}

Task<> SV_Root::RunView(TypeView type, SVHistory request) {
    const auto& name = request.stateName;
    const auto layer = Layer(type);
    auto view = layer ? Reusable(*layer, name) : nullptr;
    if (!view && layer) {
        // While loadingView holds the name, a second request for it is dropped, or the layer would
        // get two copies of the view.
        if (loadingView == name) {
            LogV2::Log("view: " + name + " is loading!");
            co_return;
        }
        loadingView = name;
        const auto original = co_await LoadTemplate(name);
        // Another view may have begun to load during the wait; its name must stay.
        if (loadingView == name) loadingView.clear();
        if (original && layer) view = layer->Add(original->Root(), name);
    }
    if (view) {
        Open(layer, view, request);
    } else {
        LogV2::LogWarning(type == TypeView::SCREEN ? "screen not found" : "overlay not found: " + name);
    }
}

// ---- opening

// What is there already, unless the view wants to be made anew.
Ref<SVView> SV_Root::Reusable(SVManager& layer, const std::string& name) {
    const auto view = layer.GetView(name);
    if (!view || !view->InstantNewWhenGet()) return view;
    layer.Remove(view);
    return nullptr;
}

Task<Asset<Template>> SV_Root::LoadTemplate(std::string name) {
    const auto loader = *app::Singleton::AddressablesLoader;
    if (!loader) co_return co_await Assets::LoadAsync<Template>(name);
    // Turns the loader's two callbacks into one result to wait for; a failure arrives as null,
    // which the callers check.
    const TaskSource<Asset<Template>> loaded;
    loader->LoadAssetAsync<Template>(name, {this, [loaded](Asset<Template> asset) { loaded.Complete(asset); }},
                                     {this, [loaded] { loaded.Complete(nullptr); }});
    co_return co_await loaded.AsTask();
}

void SV_Root::Open(const Ref<SVManager>& layer, const Ref<SVView>& view, const SVHistory& request) {
    const auto& name = request.stateName;
    const bool isPopup = layer->typeView == TypeView::POPUP;
    analytics::AnalyticsHelper::LogOpenScene(name);
    // Has to come before OnSet: a view that closes itself there must be found in the list, and its
    // absence afterwards tells that it did.
    layer->Remember({name, 0, request.data});
    try {
        view->OnSet(request.data);
    } catch (const std::exception& error) {
        // An error in OnSet is only logged, and the view opens all the same.
        LogV2::LogError(isPopup ? "[Popup OnSet Error] " + name + "\n" + error.what()
                                : "OnSet: " + name + ", error: " + error.what());
    }
    // It may have found that there is nothing to show.
    if (!layer->IsOpen(name)) {
        // It was never shown, so no hide will switch its object off.
        if (view && view->ViewState == SVState::Idle) view->Object()->SetActive(false);
        return;
    }
    layer->UpdateView(name, request.data);
    // Set before the events, so that whoever hears them finds the view as the current one.
    SetShown(layer->typeView, view);
    if (isPopup) OnPopupLoaded->Raise(name);
    if (layer->typeView == TypeView::SCREEN) OnSceneLoaded->Raise(name);
}

// ---- closing

void SV_Root::Close() {
    if (top) top->OnClose();
}
void SV_Root::OnKeyBack() {
    if (top) top->OnKeyBack();
}

void SV_Root::CloseAllView(TypeView type) {
    const auto layer = Layer(type);
    if (!layer) return;
    // A popup that still loads is given up: the raised number makes its RunPopup end without
    // opening, and the cleared flag frees the layer.
    if (type == TypeView::POPUP && std::exchange(_isPopupLoading, false)) ++_popupLoadToken;
    // Somebody may wait for an answer of theirs. One that has left the list has nothing else to do in its OnClose.
    for (const auto& [name, priority, data] : std::vector(layer->svview_stack)) {
        const auto view = layer->GetView(name);
        // The loop walks a copy, as an OnClose may open or close views. Forget answers false for
        // one that such an answer has closed already, so it is not asked twice.
        if (layer->Forget(name) && view) Guarded([&] { view->OnClose(); });
    }
    if (!layer->svview_stack.empty()) return;  // an answer has opened another one in their place
    layer->HideTop();
    SetShown(type, nullptr);
}

Task<> SV_Root::CloseView(Ref<SVView> view) {
    const auto layer = view->svManager;
    const auto name = view->Object()->Name();
    // A second close, or the OnDestroy of a view already closed, ends here.
    if (!layer || !layer->Forget(name)) co_return;
    const bool isPopup = layer->typeView == TypeView::POPUP;
    if (isPopup) isPopupClosing = true;
    layer->SetTouchable(false);

    co_await NextFrame(LifeToken());
    MessageBus::Announce({MessageBusType::OnPopupClose, name});
    ShowWhatIsOpen(layer);
    if (!isPopup) co_return;
    // The hide has to end before the next popup comes; a layer that has gone meanwhile ends the
    // wait too.
    co_await Until([layer] { return !layer || !layer->isBusy(); }, LifeToken());
    isPopupClosing = false;
    ShowNextPopup();
}

void SV_Root::ShowWhatIsOpen(const Ref<SVManager>& layer) {
    auto& open = layer->svview_stack;
    const auto view = open.empty() ? nullptr : layer->GetView(open.back().stateName);
    if (!open.empty() && !view) {
        // It was not kept, and has to be made again.
        auto again = std::move(open.back());
        // Open enters it in the list again, so it has to leave first or it would stand there
        // twice.
        open.pop_back();
        RunView(layer->typeView, std::move(again));
        return;
    }
    layer->UpdateView(view ? open.back().stateName : "", view ? open.back().data : Value());
    SetShown(layer->typeView, view);
}

// ---- memory

void SV_Root::OnFrame() {
    if (Touches::WasKeyPressed(Key{'r'})) FreeMemory();
}

void SV_Root::FreeMemory() {
    if (SceneManager::Instance()->CurrentScene == Scenes::GamePlay) return;
    // timeInterval starts at -15, so even a call at time 0 passes: 0 + 15 is not less than 15.
    if (Time::Real() - timeInterval < TIME_INTERVAL_LIMIT) return;
    timeInterval = Time::Real();
    Assets::Trim();
}

}  // namespace navigation
