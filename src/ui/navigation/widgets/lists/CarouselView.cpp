/*
 * Slides a strip of copied cells so that the active one comes to rest in its place, and lights the
 * matching dot. SetUp builds cells and dots in pairs, so one index serves both. A swipe goes
 * through ScrollToIndex, which replaces the running routine; StepTo then activates neighbour after
 * neighbour.
 */
#include "ui/navigation/widgets/lists/CarouselView.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace navigation {

void CarouselView::Describe(TypeBuilder<CarouselView>& t) {
    using C = CarouselView;
    t.Base<Component>();
    t.Fields<&C::cellTemplate, &C::dotTemplate, &C::cellInterval, &C::stepSeconds>();
}

const std::vector<Ref<SceneObject>>& CarouselView::SetUp(int count) {
    scrolling.Stop();
    for (const auto& cell : std::exchange(cells, {})) Destroy(cell);
    for (const auto& dot : std::exchange(dots, {})) Destroy(dot->Object());
    const auto strip = cellTemplate->Object()->Parent();
    for (int index = 0; index < count; ++index) {
        const auto cell = Instantiate(cellTemplate, strip);
        cell->SetAnchoredPosition({cellInterval * static_cast<float>(index), 0});
        cells.emplace_back(cell->Object())->SetActive(true);
        dots.emplace_back(Instantiate(dotTemplate, dotTemplate->Object()->Parent()))->Object()->SetActive(true);
    }
    if (count > 0) Activate(0);
    // Ends the tween that Activate has just begun, so a new strip starts at its first cell without
    // sliding.
    step.Complete();
    return cells;
}

void CarouselView::ScrollToIndex(int index) {
    scrolling.Stop();
    if (!cells.empty()) scrolling = RunRoutine(StepTo(Clamp(index, 0, Count() - 1)));
}

// From 0 to 3 this raises 1, 2 and 3, and waits for the slide after each.
Routine CarouselView::StepTo(int index) {
    while (active != index) {
        Activate(active < index ? active + 1 : active - 1);
        OnActiveCellChanged.Raise(active);
        co_await step;
    }
}

void CarouselView::Activate(int index) {
    active = index;
    cells[index]->SetAsLastSibling();
    for (int place = 0; place < Count(); ++place) dots[place]->color.a = place == index ? 1 : 0.3f;
    // The old slide stops where it is and the new one goes on from there. Index 2 at an interval
    // of 360 leads to x = -720.
    step.Kill();
    const auto strip = cellTemplate->Object()->Parent()->GetComponent<RectTransform>();
    step = MoveAnchoredXTo(strip, -cellInterval * static_cast<float>(index), stepSeconds).With(Ease::OutQuad);
}

void CarouselView::OnEndDrag(const PointerEvent& event) {
    const auto way = event.now.screen - event.press.screen;
    if (std::abs(way.x) > std::abs(way.y)) ScrollToIndex(way.x < 0 ? active + 1 : active - 1);
}

void CarouselView::OnDisable() { step.Complete(); }

}  // namespace navigation
