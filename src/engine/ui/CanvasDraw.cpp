// How a canvas draws what lies on it.
#include "engine/base/Guard.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/Control.h"
#include "engine/ui/Mask.h"

namespace engine {

namespace {

constexpr float notEqual = 6;  // the one comparison of _StencilComp that anybody uses

bool IsOn(const Component* component) { return component && component->IsEnabled(); }

// One walk over the flat list of a tree. View and alpha go down as values, so a child's changes
// never reach its siblings; clip and mask state live in the painter, so each push must meet its
// pop before the node is left.
class CanvasDrawing {
public:
    CanvasDrawing(Painter& painter, const CanvasTree& tree) : painter(painter), tree(tree) {}

    // Answers the index of the next one that is not part of it.
    std::uint32_t Draw(std::uint32_t index, Affine view, float alpha) {
        const auto& node = tree.nodes[index];
        if (tree.IsApart(index)) return node.end;
        // Alpha multiplies on the way down: 0.5 from above and 0.8 here give 0.4, or 0.8 if this
        // group ignores its parents.
        if (IsOn(node.group)) alpha = (node.group->ignoreParentGroups ? 1 : alpha) * Clamp01(node.group->alpha);
        // Returning before anything is pushed keeps the painter balanced.
        if (alpha <= 0) return node.end;

        const Affine& own = node.object->Placement();
        const Rect rect = node.rect ? node.rect->Rect() : Rect();
        if (node.control && CanvasTree::ShownScale(*node.control) != 1) {
            const float scale = CanvasTree::ShownScale(*node.control);
            const Vector2 middle = own.Point(rect.Center());
            // Scales about the middle of the rectangle: at 0.96 a middle at 100 stays, 96 + 4, and
            // an edge at 150 comes to 148. The change goes into the view, not into the node's own
            // place, because children are given the view and must shrink along.
            view = view * Affine({scale, 0}, {0, scale}, middle * (1 - scale));
        }
        const Affine place = view * own;

        const bool isCut = IsOn(node.rectMask);
        if (isCut)
            painter.PushClip(place.Around(rect), node.rectMask->softTop * place.y.Length(),
                             node.rectMask->softRight * place.x.Length());
        if (!isCut || !painter.Clip().Empty()) {
            // A mask with no element on its object has no shape to give, so it is ignored and its
            // children are drawn whole.
            const bool isMasked = IsOn(node.mask) && !tree.ElementsOf(node).empty();
            if (isMasked) {
                painter.BeginMask();
                // The shape goes in at full opacity, so a faded or transparent graphic still
                // masks.
                DrawElements(node, place, rect, 1, true);
                painter.EndMask();
                ++masks;
            }
            if (!isMasked || node.mask->showMaskGraphic) DrawElements(node, place, rect, alpha, false);
            // The clip is brought into the content's own space, where the areas of its children
            // are told.
            const Rect seen = node.isScrolled ? place.Inverse().Around(painter.Clip()) : Rect();
            for (std::uint32_t child = index + 1; child < node.end;) {
                const bool isFar = node.isScrolled && CanvasTree::IsFar(tree.nodes[child], seen);
                child = isFar ? tree.nodes[child].end : Draw(child, view, alpha);
            }
            if (isMasked) {
                painter.DropMask();
                --masks;
            }
        }
        if (isCut) painter.PopClip();
        return node.end;
    }

private:
    void DrawElements(const CanvasTree::Node& node, const Affine& place, const Rect& rect, float alpha, bool asMask) {
        for (Element* element : tree.ElementsOf(node)) {
            if (!element->IsEnabled()) continue;
            const float opacity = asMask ? 1 : element->color.a * alpha;
            if (opacity <= 0) continue;
            const Rect& seen = painter.Clip();
            if (!place.Around(element->DrawnArea(rect)).Grown(1).Overlaps(seen)) continue;
            // While a mask's own shape is drawn it is not yet counted, so this asks for masks
            // farther out only.
            const bool cutsOut = masks > 0 && element->material && IsCutOut(*element);
            if (cutsOut) painter.ShowOutsideMask(true);
            Guarded([&] { element->Draw(painter, place, rect, element->color.WithAlpha(opacity)); });
            if (cutsOut) painter.ShowOutsideMask(false);
        }
    }

    static bool IsCutOut(const Element& element) { return element.material->GetFloat("_StencilComp") == notEqual; }

    Painter& painter;
    const CanvasTree& tree;
    int masks = 0;
};

}  // namespace

void Canvas::Draw(Painter& painter, const Affine& view) {
    if (!overrideSorting && !IsRoot()) return;  // drawn as part of the one around it
    // A canvas of its own within another one fades with the groups above it.
    float alpha = 1;
    // Begins above the canvas's own object, whose group is taken when the walk reaches node 0.
    for (const SceneObject* above = Object()->Parent().Get(); above; above = above->Parent().Get()) {
        const CanvasGroup* group = FindPart<CanvasGroup>(*above);
        if (!group || !group->IsEnabled()) continue;
        alpha *= Clamp01(group->alpha);
        if (group->ignoreParentGroups) break;
    }
    // Held for the whole walk, so the lists outlive a cache that is cleared meanwhile.
    const auto tree = CanvasTree::Of(*this);
    CanvasDrawing(painter, *tree).Draw(0, view, alpha);
}

}  // namespace engine
