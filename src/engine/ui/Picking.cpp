// What lies under a point of the screen.
#include "engine/draw/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Mask.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

namespace {

// The more in front, the smaller, compared in this order.
struct Hit {
    // The values are compared as numbers, so their order is the order of picking. A canvas in
    // World mode shares its tier with hit areas of normal rank.
    enum Tier { Screen, World, Done, Backdrop } tier;
    float behindCameras;  // 0 for what lies over all of them
    int layer, order;     // negated: more of them is in front
    // A double, since steps of 1e-7 at a z near 100 would vanish in a float.
    double z;
    int place;  // negated: what is drawn later is in front
    PointerPlace found;

    auto Key() const { return std::tie(tier, behindCameras, layer, order, z, place); }
    bool operator<(const Hit& other) const { return Key() < other.Key(); }
};

class Picking {
public:
    explicit Picking(Vector2 pixels) : pixels(pixels) {
        for (Camera* camera : CanvasTree::Cameras())
            if (camera->IsEnabled() && !camera->target && camera->PixelRect().Contains(pixels))
                cameras.push_back(camera);
        // Stable, so cameras of equal depth keep the order in which the tree lists them.
        std::stable_sort(cameras.begin(), cameras.end(), [](auto* a, auto* b) { return a->depth > b->depth; });
    }

    std::vector<Hit> Find() {
        for (Canvas* canvas : CanvasTree::Canvases())
            if (canvas->IsEnabled() && (canvas->overrideSorting || canvas->IsRoot())) FindOn(*canvas);
        for (HitArea* area : CanvasTree::HitAreas())
            if (area->IsEnabled()) FindOn(*area);
        // No two hits share a place, so ties end there and the sort need not be stable.
        std::sort(hits.begin(), hits.end());
        // The list is given away, so one Picking answers one Find.
        return std::move(hits);
    }

private:
    Vector2 WorldPoint(const Camera* camera) const {
        // Without a camera, as on an overlay, pixels are the units of the world.
        return camera ? camera->ScreenToWorld(WithZ(pixels, 0)).XY() : pixels;
    }

    void FindOn(const Canvas& canvas) {
        const bool isOverlay = canvas.IsOverlay();
        // The foremost camera that shows the canvas decides. An overlay has none, so seenBy is
        // then the end and must not be followed.
        const auto seenBy =
            isOverlay ? cameras.end() : std::find_if(cameras.begin(), cameras.end(), [&](const Camera* camera) {
                return canvas.IsShownBy(*camera) && camera->Sees(*canvas.Object());
            });
        if (!isOverlay && seenBy == cameras.end()) return;
        const Camera* camera = isOverlay ? nullptr : *seenBy;

        Hit hit{};
        hit.tier = canvas.Root()->mode == CanvasMode::World ? Hit::World : Hit::Screen;
        // The foremost camera gives 1 and the next one 2, which leaves 0 for overlays.
        hit.behindCameras = isOverlay ? 0 : 1 + static_cast<float>(seenBy - cameras.begin());
        hit.layer = isOverlay ? 0 : -canvas.sortingLayer;
        hit.order = -canvas.sortingOrder;
        hit.z = isOverlay ? 0 : canvas.Object()->Z();
        const Vector2 world = WorldPoint(camera);
        // The object stays empty here; FindBelow fills it in for each node that is caught.
        hit.found = {pixels, WithZ(world, static_cast<float>(canvas.Object()->Z())), nullptr};
        const auto tree = CanvasTree::Of(canvas);
        FindBelow(*tree, 0, world, BlocksAbove(canvas), hit);
    }

    // Gives the state in which FindBelow starts, by the same rule for groups but read upwards: a
    // group that does not block settles it, and one that ignores its parents ends the walk.
    static bool BlocksAbove(const Canvas& canvas) {
        for (const SceneObject* above = canvas.Object()->Parent().Get(); above; above = above->Parent().Get()) {
            const CanvasGroup* group = FindPart<CanvasGroup>(*above);
            if (!group || !group->IsEnabled()) continue;
            if (!group->blocksRaycasts) return false;
            if (group->ignoreParentGroups) break;
        }
        return true;
    }

    // Returns the index just past this node's subtree, caught or not, so that the caller can go on
    // from there. The hit is shared by the whole walk, and a node changes just its place and
    // object.
    std::uint32_t FindBelow(const CanvasTree& tree, std::uint32_t index, Vector2 world, bool blocks, Hit& hit) {
        const auto& node = tree.nodes[index];
        if (tree.IsApart(index)) return node.end;
        // Under a parent that does not block, a group that blocks and ignores its parents turns
        // blocking on again; one that merely blocks leaves it off.
        if (node.group && node.group->IsEnabled())
            blocks = node.group->blocksRaycasts && (blocks || node.group->ignoreParentGroups);
        const Affine& place = node.object->Placement();
        // An object scaled to nothing has no inverse, so it catches nothing, and a mask on it
        // shuts out its subtree.
        const bool isFlat = Cross(place.x, place.y) == 0;
        const Vector2 local = isFlat ? Vector2() : place.Inverse().Point(world);
        // Outside the rectangle the whole subtree is passed over, the node's own elements too. The
        // soft edges play no part, so a faded strip can still be touched.
        if (node.rectMask && node.rectMask->IsEnabled() && (isFlat || !node.rect || !node.rect->Rect().Contains(local)))
            return node.end;
        const auto elements = tree.ElementsOf(node);
        // The first element alone gives the shape. A mask on a node without elements cuts nothing.
        if (node.mask && node.mask->IsEnabled() && !elements.empty() && (isFlat || !elements.front()->Catches(local)))
            return node.end;
        const bool isCaught = blocks && !isFlat && std::any_of(elements.begin(), elements.end(), [&](Element* element) {
                                  return element->IsEnabled() && element->raycastTarget && element->Catches(local);
                              });
        if (isCaught) {
            // The walk takes parents before children and counts down: a parent at -1 and its child
            // at -2 sort with the child in front.
            --place_;
            hit.place = place_;
            hit.found.object = node.object;
            hits.push_back(hit);
        }
        // No step in the loop head, since each turn jumps over a subtree: a child at 4 whose end
        // is 6 is followed by 6.
        for (std::uint32_t child = index + 1; child < node.end;) {
            const bool isFar = node.isScrolled && CanvasTree::IsFar(tree.nodes[child], Rect::Around(local, {1, 1}));
            child = isFar ? tree.nodes[child].end : FindBelow(tree, child, world, blocks, hit);
        }
        return node.end;
    }

    void FindOn(const HitArea& area) {
        const SceneObject& object = *area.Object();
        // The foremost camera that both sees the object and has the point inside the area makes
        // the hit; the return below keeps it to one for each area.
        for (std::size_t i = 0; i < cameras.size(); ++i) {
            if (!cameras[i]->Sees(object)) continue;
            const Vector2 world = WorldPoint(cameras[i]);
            const Affine& place = object.Placement();
            if (Cross(place.x, place.y) == 0 || !area.Contains(place.Inverse().Point(world))) continue;
            const Renderer* renderer = FindPart<Renderer>(object);
            Hit hit{};
            hit.tier = area.rank == HitRank::Normal ? Hit::World
                       : area.rank == HitRank::Done ? Hit::Done
                                                    : Hit::Backdrop;
            hit.behindCameras = 1 + static_cast<float>(i);
            // An area without a renderer counts as layer 0 and order 0.
            hit.layer = renderer ? -renderer->sortingLayer : 0;
            hit.order = renderer ? -renderer->sortingOrder : 0;
            hit.z = object.Z();
            hit.place = --place_;
            hit.found = {pixels, WithZ(world, static_cast<float>(hit.z)), const_cast<SceneObject*>(&object)};
            hits.push_back(hit);
            return;
        }
    }

    Vector2 pixels;
    std::vector<Camera*> cameras;  // the one in front first
    std::vector<Hit> hits;
    // Counts down through all canvases and then all hit areas, so it must not be reset between
    // them.
    int place_ = 0;
};

}  // namespace

std::vector<PointerPlace> Pointers::PickAll(Vector2 pixels) {
    std::vector<PointerPlace> places;
    // Find returns its list by value, so the list outlives the Picking that made it.
    for (Hit& hit : Picking(pixels).Find()) places.push_back(std::move(hit.found));
    return places;
}

PointerPlace Pointers::Pick(Vector2 pixels) {
    auto hits = Picking(pixels).Find();
    if (!hits.empty()) return hits.front().found;
    // Without a main camera the pixels themselves serve as the place in the world.
    const auto camera = Camera::Main();
    return {pixels, camera ? camera->ScreenToWorld(WithZ(pixels, 0)) : WithZ(pixels, 0), nullptr};
}

}  // namespace engine
