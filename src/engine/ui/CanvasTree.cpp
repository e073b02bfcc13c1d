/*
 * Keeps a flat, depth-first list of what lies on each canvas and moves on what moves by itself
 * there. The lists are cached together with those of canvases, hit areas and cameras, and all are
 * dropped as soon as the version of the scene's tree differs from the one they were made for. A
 * canvas's own list is built when first asked for. The stepping functions go through the trees of
 * outermost canvases and first gather shared or counted references, since a step can change the
 * scene and with it the cache.
 */
#include "engine/ui/CanvasTree.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Control.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Mask.h"

namespace engine {

namespace {

template <class T>
std::vector<T*> AllOf() {
    std::vector<T*> all;
    for (const auto& part : Scenes::FindAll<T>(false)) all.push_back(part.Get());
    return all;
}

// Lists that are right until something comes, goes or moves in the tree.
struct Known {
    std::uint32_t version = 0;
    std::vector<Canvas*> canvases;
    std::vector<HitArea*> hitAreas;
    std::vector<Camera*> cameras;
    std::unordered_map<const Canvas*, std::shared_ptr<CanvasTree>> trees;
};

// Every access goes through here, so a stale list is never handed out. The lists are refilled in
// place: a reference to one must not be kept across a change of the tree.
Known& Now() {
    static Known known;
    if (known.version != SceneObject::TreeVersion()) {
        known.version = SceneObject::TreeVersion();
        known.trees.clear();
        known.canvases = AllOf<Canvas>();
        known.hitAreas = AllOf<HitArea>();
        known.cameras = AllOf<Camera>();
    }
    return known;
}

}  // namespace

// Appends the object, then its active children, so all that lies below a node fills the indices
// from the next one up to its end. For a canvas with A, which holds A1, and then B, the ends are
// 4, 3, 3 and 4. Skipping a whole branch is thus a jump to its end.
void CanvasTree::Add(SceneObject& object) {
    const std::size_t index = nodes.size();
    Node node;
    std::vector<ShapeChanger*> shapeChangers;
    node.object = &object;
    node.firstElement = static_cast<std::uint32_t>(elements.size());
    for (Component* component : object.ComponentsInPlace()) {
        if (!component->TrackedLife().Hears()) continue;
        // Fills a place only while it is empty, so the first component of a kind wins, as with
        // FindPart.
        const auto take = [&]<class T>(T*& place) {
            if (!place) place = static_cast<T*>(component->ComponentType().Cast(component, typeid(T)));
        };
        Element* element = nullptr;
        take(element);
        if (element) {
            elements.push_back(element);
            continue;
        }
        ShapeChanger* shapeChanger = nullptr;
        take(shapeChanger);
        if (shapeChanger) shapeChangers.push_back(shapeChanger);
        take(node.rect);
        take(node.canvas);
        take(node.group);
        take(node.control);
        take(node.rectMask);
        take(node.mask);
        take(node.layout);
        take(node.fitter);
        take(node.aspect);
        ScrollView* scrollView = nullptr;
        take(scrollView);
        if (scrollView) scrollViews.emplace_back(scrollView);
        ListView* list = nullptr;
        take(list);
        if (list) lists.emplace_back(list);
    }
    node.elementCount = static_cast<std::uint32_t>(elements.size()) - node.firstElement;
    // Done after the loop, so that changers placed behind an element on the object count for it
    // too.
    for (Element* element : ElementsOf(node)) element->shapeChangers = shapeChangers;
    // The content may lie directly in its scroll view or with one object between, so two levels
    // are looked at.
    const SceneObject* above = object.Parent().Get();
    for (int i = 0; i < 2 && above && !node.isScrolled; ++i, above = above->Parent().Get()) {
        const ScrollView* view = FindPart<ScrollView>(*above);
        node.isScrolled = view && node.rect && view->content.Get() == node.rect;
    }
    if (node.control) controls.push_back(static_cast<std::uint32_t>(index));
    if (node.layout || node.fitter || node.aspect) arranged.push_back(static_cast<std::uint32_t>(index));
    nodes.push_back(node);
    for (SceneObject* child : object.ChildrenInPlace()) {
        if (child->IsActive()) Add(*child);
    }
    // Reached by index, because adding the children may have moved the nodes in memory.
    nodes[index].end = static_cast<std::uint32_t>(nodes.size());
}

bool CanvasTree::IsFar(const Node& child, const Rect& seen) {
    // Without a rectangle, or with an empty one, nothing tells where the things below lie, so the
    // child is always looked at.
    if (!child.rect) return false;
    const Rect area = child.rect->AreaInParent();
    // A row 1080 wide and 200 high is grown by 1080, the larger side, which leaves room for parts
    // that reach beyond its rectangle.
    return !area.Empty() && !area.Grown(std::max(area.width, area.height)).Overlaps(seen);
}

std::shared_ptr<const CanvasTree> CanvasTree::Of(const Canvas& canvas) {
    auto& tree = Now().trees[&canvas];
    if (!tree) {
        auto made = std::shared_ptr<CanvasTree>(new CanvasTree(*canvas.Object()));
        // Elements without a rectangle get one, which changes the tree once more.
        bool isWhole = true;
        for (const Node& node : made->nodes) {
            if (node.rect || node.elementCount == 0) continue;
            node.object->AddComponent<RectTransform>();
            isWhole = false;
        }
        // The nested call may clear the map that the reference above points into, so its answer is
        // returned straight and the reference is not touched again.
        if (!isWhole) return Of(canvas);
        tree = std::move(made);
    }
    return tree;
}

// --- what moves by itself

namespace {

constexpr float pressSeconds = 0.06f;
constexpr float releaseSeconds = 0.18f;

// Most of the way in the given time, ever slower.
float Approach(float from, float to, float seconds, float length) {
    // The rest shrinks by exp(-3), to about 5 %, in the given length, however many frames that
    // takes. From 1 to 0.96 with a length of 0.06, a frame of 1/60 s leaves 43 % of the way and
    // gives about 0.977.
    const float now = Lerp(to, from, std::exp(-3 * seconds / length));
    // The curve alone would only come near its goal; the jump at the end lets the comparisons with
    // the wanted scale and with 1 come out equal at rest.
    return std::abs(now - to) < 0.0005f ? to : now;
}

std::vector<std::shared_ptr<const CanvasTree>> AllTrees() {
    std::vector<std::shared_ptr<const CanvasTree>> trees;
    // The tree of an outermost canvas holds the canvases within it too, so taking those as well
    // would step their controls twice in a frame.
    for (const Canvas* canvas : CanvasTree::Canvases())
        if (canvas->IsRoot()) trees.push_back(CanvasTree::Of(*canvas));
    return trees;
}

}  // namespace

float CanvasTree::ShownScale(const Control& control) { return control.shownScale; }

void CanvasTree::StepControls(float seconds) {
    std::vector<Ref<ScrollView>> scrolling;
    for (const auto& tree : AllTrees()) {
        for (const std::uint32_t index : tree->controls) {
            const Node& node = tree->nodes[index];
            // A control that is locked while a finger is on it goes back to its full size.
            const bool isPressed = Pointers::IsPressed(*node.object) && node.control->IsInteractable();
            float& scale = node.control->shownScale;
            const float wanted = isPressed ? node.control->pressedScale : 1;
            if (scale != wanted) scale = Approach(scale, wanted, seconds, isPressed ? pressSeconds : releaseSeconds);
        }
        scrolling.insert(scrolling.end(), tree->scrollViews.begin(), tree->scrollViews.end());
    }
    // Stepped only after the walk, when the raw pointers of the nodes are no longer needed. An
    // earlier step may have destroyed or switched off a later view, so each is asked again.
    for (const auto& view : scrolling)
        if (view && view->IsActiveAndEnabled()) Guarded([&] { view->Step(seconds); });
}

void CanvasTree::Arrange() {
    for (const auto& tree : AllTrees()) tree->ArrangeAll();
}

void CanvasTree::StepLists(float seconds) {
    std::vector<Ref<ListView>> lists;
    // Copied out first, since a list that makes rows changes the tree.
    for (const auto& tree : AllTrees()) lists.insert(lists.end(), tree->lists.begin(), tree->lists.end());
    for (const auto& list : lists)
        if (list && list->IsActiveAndEnabled()) Guarded([&] { list->Step(seconds); });
}

std::vector<Canvas*> CanvasTree::Canvases() { return Now().canvases; }
const std::vector<HitArea*>& CanvasTree::HitAreas() { return Now().hitAreas; }
const std::vector<Camera*>& CanvasTree::Cameras() { return Now().cameras; }

}  // namespace engine
