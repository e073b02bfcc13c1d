/*
 * Runs one layer of views and moves it from one view to the next. UpdateView picks the target by
 * name, starts a Hide routine for the view that leaves and a Show routine for the one that comes,
 * and fades the dimmer to match. Both routines run side by side and lead their view through its
 * ViewState; after a wait they check that state, since a newer transition may have taken the view
 * over. The stack of open views is only kept here: UpdateView neither reads nor changes it.
 */
#include "ui/navigation/viewstack/SVManager.h"

#include "app/kit/ExtendedGameObject.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressablesLoader.h"
#include "engine/base/Time.h"
#include "engine/ui/Canvas.h"
#include "ui/navigation/SceneManager.h"

namespace navigation {

REGISTER_COMPONENT(SVManager);

void SVManager::Describe(TypeBuilder<SVManager>& t) {
    using M = SVManager;
    t.Base<Component>();
    t.Fields<&M::typeView, &M::InFrom, &M::OutTo, &M::Fader, &M::speed, &M::SkipTweenFirstTime, &M::views>();
}

void SVManager::OnCreate() {
    for (const auto& view : views) {
        if (!view) continue;
        view->svManager = this;
        view->typeView = typeView;
        view->Object()->SetActive(false);
    }
    if (!Fader) return;
    Fader->alpha = 0;
    Fader->Object()->SetActive(false);
}

// ---- its views

Ref<SVView> SVManager::GetView(std::string_view name) const {
    const auto found =
        std::ranges::find_if(views, [&](const auto& view) { return view && view->Object()->Name() == name; });
    return found == views.end() ? nullptr : *found;
}

// The original must carry an SVView on its root object; if it does not, the new copy is destroyed
// again and null is returned.
Ref<SVView> SVManager::Add(const Ref<SceneObject>& original, const std::string& name) {
    const auto object = app::ExtendedGameObject::Instantiate(original, Object());
    object->SetName(name);
    const auto view = object->GetComponent<SVView>();
    if (!view) {
        Destroy(object);
        return nullptr;
    }
    view->svManager = this;
    view->typeView = typeView;
    views.push_back(view);
    return view;
}

void SVManager::Remove(const Ref<SVView>& view) {
    // Entries whose view is gone are dropped too, so a call with null just tidies the list.
    std::erase_if(views, [&](const auto& each) { return !each || each == view; });
    if (!view) return;
    view->svManager = nullptr;
    Destroy(view->Object());
}

// Opening the view that is already on top replaces its entry, and with it the data. With A, B
// open, remembering B keeps two entries, while remembering A gives A, B, A.
void SVManager::Remember(const SVHistory& opened) {
    if (svview_stack.empty() || svview_stack.back().stateName != opened.stateName) svview_stack.emplace_back();
    svview_stack.back() = opened;
}

bool SVManager::Forget(std::string_view name) {
    const auto own = std::ranges::find(svview_stack.rbegin(), svview_stack.rend(), name, &SVHistory::stateName);
    if (own == svview_stack.rend()) return false;
    // The base of a reverse iterator lies one place behind its element, hence the step before
    // converting. In A, B, A the search for A stops at index 2, whose base is 3; one step on, the
    // base is 2, and the newest A is erased.
    svview_stack.erase(std::next(own).base());
    return true;
}

bool SVManager::IsOpen(std::string_view name) const {
    return std::ranges::find(svview_stack, name, &SVHistory::stateName) != svview_stack.end();
}

Scenes SVManager::CurrentGameScene() { return SceneManager::Instance()->CurrentScene; }

int SVManager::GetViewQueueCount() const {
    // Find adds no entry for a scene that has no queue, which the [] in Queue() would do.
    const auto* queue = svview_queue.Find(CurrentGameScene());
    return queue ? static_cast<int>(queue->size()) : 0;
}

void SVManager::SetTouchable(bool on) { Object()->GetOrAddComponent<CanvasGroup>()->interactable = on; }

// ---- from one view to the next

bool SVManager::isBusy() const {
    // Finished transitions stay in the list until the next Begin, so its size alone says nothing.
    return std::ranges::any_of(lstTransition, [](const auto& each) { return each.routine.Running(); });
}

Vector2 SVManager::GetSVDirection(SVPosition position) {
    switch (position) {
        case SVPosition::Left:
            return {-1, 0};
        case SVPosition::Right:
            return {1, 0};
        case SVPosition::Top:
            return {0, 1};
        case SVPosition::Bottom:
            return {0, -1};
        default:
            return {};
    }
}

Ref<SVView> SVManager::UpdateView(const std::string& to, const Value& data) {
    const auto target = GetView(to);
    // Without a target the layer stops taking touches at once, so the leaving view cannot be
    // pressed again.
    SetTouchable(static_cast<bool>(target));
    // The current view is shown again only if it was paused; otherwise there is nothing to change.
    if (target == _current && (!target || target->ViewState != SVState::Pause)) return nullptr;
    const auto from = std::exchange(_current, target);
    // A view's own animation goes before the directions of the layer.
    const auto comes = [&](const auto& view) { return view->svAnimation ? view->svAnimation->show : InFrom; };
    const auto goes = [&](const auto& view) { return view->svAnimation ? view->svAnimation->hide : OutTo; };

    // The way back is the way there, backwards.
    const bool isBack = from && target && target->transitionIndex < from->transitionIndex;
    // Going from index 1 to 2, the old view leaves towards its show side and the new one comes
    // from its own. Going from 2 to 1, both use their hide side instead. With no target, the view
    // leaves by its hide side.
    if (from && from != target) Begin(from, Hide(from, !target || isBack ? goes(from) : comes(from)));
    if (target) {
        target->data = data;
        Begin(target, Show(target, isBack ? goes(target) : comes(target)));
    }
    if (Fader) {
        fading.Stop();
        fading = RunRoutine(Fade(target && !target->ignoreFade ? 1 : 0));
    }
    return target;
}

// A view has at most one running transition: the old one is stopped, and the view paused if it was
// halfway, before the new one starts. Transitions of other views go on, so one can leave while the
// next comes.
void SVManager::Begin(const Ref<SVView>& view, Routine routine) {
    for (const auto& each : lstTransition)
        if (each.view == view) each.routine.Stop();
    std::erase_if(lstTransition, [](const auto& each) { return !each.routine.Running(); });
    if (view->ViewState == SVState::Showing || view->ViewState == SVState::Hiding) view->PauseTransition();
    lstTransition.push_back({view, RunRoutine(std::move(routine))});
}

// Moves alpha by speed per second, so 0 to 1 at speed 1 takes about a second; a gap of 0.05 or
// less is closed at once. The last step may overshoot, so the exact value is set at the end.
Routine SVManager::Fade(float to) {
    Fader->Object()->SetActive(true);
    const float sign = to >= Fader->alpha ? 1 : -1;
    if (std::abs(to - Fader->alpha) > 0.05f) {
        while ((to - Fader->alpha) * sign > 0) {
            co_await NextFrame();
            Fader->alpha += sign * speed * Time::Delta();
        }
    }
    Fader->alpha = to;
    if (to == 0) Fader->Object()->SetActive(false);
}

Routine SVManager::Show(Ref<SVView> view, SVPosition position) {
    // Done once in a view's life: the anchors are saved before anything moves them, then Init
    // runs.
    if (view->ViewState == SVState::Idle) {
        const auto rect = view->Object()->GetOrAddComponent<RectTransform>();
        view->SavedRect = {rect->AnchorMin(), rect->AnchorMax()};
        Guarded([&] { view->Init(); });
        view->ViewState = SVState::Init;
    }
    view->Object()->SetAsLastSibling();
    view->Object()->SetActive(true);
    // A paused view is not reset, so that it can go on from where it was stopped.
    if (view->ViewState != SVState::Pause) {
        view->ForceHide();
        if (view->useAinmation) view->ForceShow();
    }
    view->CacheState = std::exchange(view->ViewState, SVState::BeforeShow);
    co_await view->StartRoutine(view->OnBeforeShow());
    // The view may have been destroyed during the wait.
    if (!view) co_return;

    view->ViewState = SVState::Showing;
    // Reading the flag also clears it, so only the first view shown skips its animation.
    if (std::exchange(SkipTweenFirstTime, false)) {
        view->ForceShow();
    } else {
        co_await view->StartRoutine(view->Show(position));
        // Another state means that something else has taken the view over; going on would
        // overwrite it.
        if (!view || view->ViewState != SVState::Showing) co_return;
    }
    view->ViewState = SVState::AfterShow;
    Guarded([&] { view->OnAfterShow(); });
    if (view) view->ViewState = SVState::Ready;
}

Routine SVManager::Hide(Ref<SVView> view, SVPosition position) {
    // One that has not been seen yet just goes.
    if (view->ViewState != SVState::BeforeShow) {
        view->CacheState = std::exchange(view->ViewState, SVState::BeforeHide);
        Guarded([&] { view->OnBeforeHide(); });
        view->ViewState = SVState::Hiding;
        view->Object()->SetActive(true);
        co_await view->StartRoutine(view->Hide(position));
        if (!view || view->ViewState != SVState::Hiding) co_return;
        view->ViewState = SVState::AfterHide;
        Guarded([&] { view->OnAfterHide(); });
        if (!view) co_return;
    }
    view->ViewState = SVState::Hidden;
    view->Object()->SetActive(false);
    // This also applies to a view that only made room for another one. Its name is needed for the
    // release, so that comes before Remove destroys the object.
    if (!view->removeOnClose) co_return;
    if (const auto loader = *app::Singleton::AddressablesLoader) loader->Release(view->Object()->Name());
    Remove(view);
}

}  // namespace navigation
