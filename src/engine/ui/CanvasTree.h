// What lies on each canvas, as flat lists in the order in which it is drawn. Drawing, touches and layout all walk
// them; they are made anew only after objects have come, gone or moved in the tree, and never while one is walked.
// The engine's inside: game code uses Canvas.h and Element.h.
#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"

namespace engine {

class AspectFitter;
class ContentFitter;
class Control;
class HitArea;
class Layout;
class ListView;
class Mask;
class RectMask;
class ScrollView;

// The first component of this kind on an object, enabled or not.
template <class T>
T* FindPart(const SceneObject& object) {
    for (Component* component : object.ComponentsInPlace())
        if (component->TrackedLife().Reads())
            if (void* part = component->ComponentType().Cast(component, typeid(T))) return static_cast<T*>(part);
    return nullptr;
}

class CanvasTree {
public:
    struct Node {
        SceneObject* object = nullptr;
        RectTransform* rect = nullptr;
        Canvas* canvas = nullptr;
        CanvasGroup* group = nullptr;
        Control* control = nullptr;
        RectMask* rectMask = nullptr;
        Mask* mask = nullptr;
        Layout* layout = nullptr;
        ContentFitter* fitter = nullptr;
        AspectFitter* aspect = nullptr;
        std::uint32_t firstElement = 0;
        std::uint32_t elementCount = 0;
        std::uint32_t end = 0;    // of all that lies below it
        bool isScrolled = false;  // the content of a scroll view: most of its children may be out of sight
    };
    std::vector<Node> nodes;  // the canvas itself first; those within it, too
    std::vector<Element*> elements;
    std::vector<std::uint32_t> controls;  // those nodes that have one, and those that layouts or fitters arrange
    std::vector<std::uint32_t> arranged;
    std::vector<Ref<ScrollView>> scrollViews;
    std::vector<Ref<ListView>> lists;

    std::span<Element* const> ElementsOf(const Node& node) const {
        return std::span(elements).subspan(node.firstElement, node.elementCount);
    }

    // A canvas within this one that has an order of its own is left to itself where things are drawn or touched.
    bool IsApart(std::uint32_t index) const {
        const Canvas* canvas = nodes[index].canvas;
        return index != 0 && canvas && canvas->overrideSorting && canvas->IsEnabled();
    }

    // For children of scrolled content, which may be thousands: farther from what is seen (given in the content's own
    // space) than they are large, so that neither they nor anything below them needs a look.
    static bool IsFar(const Node& child, const Rect& seen);

    static std::shared_ptr<const CanvasTree> Of(const Canvas& canvas);
    // All active ones in tree order.
    static std::vector<Canvas*> Canvases();  // a copy: Of() can change the tree, and the list with it
    static const std::vector<HitArea*>& HitAreas();
    static const std::vector<Camera*>& Cameras();

    // The three parts of Canvas::LayoutAll: pressed controls give way and scroll views move on, layouts arrange, lists
    // make the rows that have come into sight.
    static void StepControls(float seconds);
    static void Arrange();
    static void StepLists(float seconds);
    // What layouts have to say at and below an object, whichever canvas it lies on.
    static void ArrangeBelow(SceneObject& object);

    static float ShownScale(const Control& control);

private:
    explicit CanvasTree(SceneObject& top) { Add(top); }
    void Add(SceneObject& object);
    void ArrangeAll() const;
};

}  // namespace engine
