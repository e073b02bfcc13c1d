// A few cells side by side, of which the active one stands in the middle and in front; dots tell which it is. The
// cells are copies of an inactive template, one for each entry, and who derives from this class fills them. A swipe
// moves on by one.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "ui/navigation/Room.h"

namespace engine {
class Image;
class RectTransform;
}  // namespace engine

namespace navigation {

class CarouselView : public Component, public DragHandler, public EndDragHandler {
public:
    Event<int> OnActiveCellChanged;

    int ActiveCellIndex() const { return active; }
    int Count() const { return static_cast<int>(cells.size()); }
    // Cell by cell, and no further than to the first or the last.
    void ScrollToIndex(int index);

    void OnDrag(const PointerEvent&) override {}
    float DragThreshold() const override { return 24; }
    void OnEndDrag(const PointerEvent& event) override;
    void OnDisable() override;
    static void Describe(TypeBuilder<CarouselView>& t);

protected:
    // Makes the cells anew; the first is active.
    const std::vector<Ref<SceneObject>>& SetUp(int count);

private:
    Routine StepTo(int index);
    void Activate(int index);

    Ref<RectTransform> cellTemplate;  // its parent is what slides
    Ref<Image> dotTemplate;
    float cellInterval = 360;  // units from middle to middle
    float stepSeconds = 0.1f;

    std::vector<Ref<SceneObject>> cells;
    std::vector<Ref<Image>> dots;
    int active = 0;
    RoutineHandle scrolling;
    Tween step;
};

}  // namespace navigation
