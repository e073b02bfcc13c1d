#include "engine/ui/Layout.h"

#include "engine/ui/CanvasTree.h"

namespace engine {

namespace {

float Along(Vector2 v, int axis) { return axis == 0 ? v.x : v.y; }
Vector2 With(Vector2 v, int axis, float value) { return axis == 0 ? v.WithX(value) : v.WithY(value); }

// What an object asks for along one axis.
struct Wish {
    float least = 0;
    float preferred = 0;
    float flexible = 0;
};

Wish WishOf(const RectTransform& rect, int axis) {
    Wish wish;
    LayoutElement* said = nullptr;
    for (Component* component : rect.Object()->ComponentsInPlace()) {
        if (!component->IsEnabled()) continue;
        const Type& type = component->ComponentType();
        if (auto* element = static_cast<Element*>(type.Cast(component, typeid(Element)))) {
            wish.preferred = std::max(wish.preferred,
                                      axis == 0 ? element->PreferredWidth() : element->PreferredHeight(rect.Width()));
        } else if (auto* layout = static_cast<Layout*>(type.Cast(component, typeid(Layout)))) {
            wish.least = std::max(wish.least, layout->Minimum(axis));
            wish.preferred = std::max(wish.preferred, layout->Preferred(axis));
        } else if (!said) {
            said = static_cast<LayoutElement*>(type.Cast(component, typeid(LayoutElement)));
        }
    }
    if (said) {
        const auto replace = [](float& value, float by) {
            if (by >= 0) value = by;
        };
        replace(wish.least, axis == 0 ? said->minWidth : said->minHeight);
        replace(wish.preferred, axis == 0 ? said->preferredWidth : said->preferredHeight);
        replace(wish.flexible, axis == 0 ? said->flexibleWidth : said->flexibleHeight);
    }
    wish.preferred = std::max(wish.preferred, wish.least);
    return wish;
}

FitMode ModeOf(const ContentFitter& fitter, int axis) { return axis == 0 ? fitter.horizontalFit : fitter.verticalFit; }

// The size that a child has, or is about to take because it fits itself to its content.
float OwnSize(const RectTransform& rect, int axis) {
    const ContentFitter* fitter = FindPart<ContentFitter>(*rect.Object());
    const FitMode mode = fitter && fitter->IsEnabled() ? ModeOf(*fitter, axis) : FitMode::Unconstrained;
    if (mode == FitMode::Unconstrained) return Along(rect.Size(), axis);
    const Wish wish = WishOf(rect, axis);
    return mode == FitMode::MinSize ? wish.least : wish.preferred;
}

void SetSize(RectTransform& rect, int axis, float size) { rect.SetSize(With(rect.Size(), axis, size)); }

// From the parent's left or upper edge.
void PutChild(RectTransform& rect, int axis, float start, float size) {
    const float edge = axis == 0 ? 0 : 1;
    rect.SetAnchors(With(rect.AnchorMin(), axis, edge), With(rect.AnchorMax(), axis, edge));
    rect.SetSizeDelta(With(rect.SizeDelta(), axis, size));
    const float place = axis == 0 ? start + size * rect.Pivot().x : -start - size * (1 - rect.Pivot().y);
    rect.SetAnchoredPosition(With(rect.AnchoredPosition(), axis, place));
}

}  // namespace

// --- in general

std::vector<RectTransform*> Layout::Children() const {
    std::vector<RectTransform*> children;
    for (SceneObject* child : Object()->ChildrenInPlace()) {
        if (!child->IsActive()) continue;
        RectTransform* rect = FindPart<RectTransform>(*child);
        const LayoutElement* element = rect ? FindPart<LayoutElement>(*child) : nullptr;
        if (rect && !(element && element->IsEnabled() && element->ignoreLayout)) children.push_back(rect);
    }
    return children;
}

float Layout::Inside(int axis) const {
    const RectTransform* rect = FindPart<RectTransform>(*Object());
    return rect ? Along(rect->Size(), axis) - Around(axis) : 0;
}

float Layout::ShareBefore(int axis) const {
    const Vector2 share = ShareOf(childAlignment);
    return axis == 0 ? share.x : 1 - share.y;
}

void Layout::Describe(TypeBuilder<Layout>& t) {
    t.Base<Component>();
    t.Fields<&Layout::padding, &Layout::childAlignment>();
}

void Padding::Describe(TypeBuilder<Padding>& t) {
    t.Fields<&Padding::left, &Padding::right, &Padding::top, &Padding::bottom>();
}

void LayoutElement::Describe(TypeBuilder<LayoutElement>& t) {
    using L = LayoutElement;
    t.Base<Component>();
    t.Fields<&L::ignoreLayout, &L::minWidth, &L::minHeight, &L::preferredWidth, &L::preferredHeight, &L::flexibleWidth,
             &L::flexibleHeight>();
}
REGISTER_COMPONENT(LayoutElement);

// --- rows and columns

float LineLayout::Sum(int axis, bool least) {
    const bool isControlled = axis == 0 ? controlWidth : controlHeight;
    float sum = 0, most = 0;
    const auto children = Children();
    for (const RectTransform* child : children) {
        float size = 0;
        if (isControlled) {
            const Wish wish = WishOf(*child, axis);
            size = least ? wish.least : wish.preferred;
        } else {
            size = OwnSize(*child, axis);
        }
        sum += size;
        most = std::max(most, size);
    }
    if (axis != Along()) return most + Around(axis);
    return sum + spacing * std::max(0.0f, static_cast<float>(children.size()) - 1) + Around(axis);
}

void LineLayout::Arrange(int axis) {
    auto children = Children();
    if (children.empty()) return;
    const bool isControlled = axis == 0 ? controlWidth : controlHeight;
    const bool expands = axis == 0 ? expandWidth : expandHeight;
    const float inside = Inside(axis), share = ShareBefore(axis);

    if (axis != Along()) {
        for (RectTransform* child : children) {
            float size = isControlled ? 0 : OwnSize(*child, axis);
            if (isControlled) {
                const Wish wish = WishOf(*child, axis);
                const bool fills = expands || wish.flexible > 0;
                size = std::max(wish.least, fills ? inside : std::min(inside, wish.preferred));
            }
            PutChild(*child, axis, Before(axis) + (inside - size) * share, size);
        }
        return;
    }

    if (reverse) std::reverse(children.begin(), children.end());
    std::vector<Wish> wishes;
    Wish all;
    for (const RectTransform* child : children) {
        Wish wish;
        if (isControlled) {
            wish = WishOf(*child, axis);
        } else {
            wish.least = wish.preferred = OwnSize(*child, axis);
        }
        if (expands) wish.flexible = std::max(wish.flexible, 1.0f);
        all.least += wish.least;
        all.preferred += wish.preferred;
        all.flexible += wish.flexible;
        wishes.push_back(wish);
    }
    const float room = inside - spacing * static_cast<float>(children.size() - 1);
    const float surplus = std::max(0.0f, room - all.preferred);
    const float tightness = all.preferred > all.least ? Clamp01((room - all.least) / (all.preferred - all.least)) : 1;
    const float free = isControlled ? surplus : room - all.preferred;
    float place = Before(axis) + (all.flexible > 0 ? 0 : free * share);
    for (std::size_t i = 0; i < children.size(); ++i) {
        const Wish& wish = wishes[i];
        float slot = Lerp(wish.least, wish.preferred, tightness);
        if (all.flexible > 0) slot += surplus * wish.flexible / all.flexible;
        // A child that keeps its own size stands in its larger slot as the others do in theirs.
        const float size = isControlled ? slot : wish.preferred;
        PutChild(*children[i], axis, place + (slot - size) * share, size);
        place += slot + spacing;
    }
}

void LineLayout::Describe(TypeBuilder<LineLayout>& t) {
    using L = LineLayout;
    t.Base<Layout>();
    t.Fields<&L::spacing, &L::controlWidth, &L::controlHeight, &L::expandWidth, &L::expandHeight, &L::reverse>();
}
REGISTER_COMPONENT(RowLayout);
REGISTER_COMPONENT(ColumnLayout);

// --- grids

int GridLayout::Columns(int count) const {
    const int wanted = std::max(constraintCount, 1);
    switch (constraint) {
        case GridConstraint::FixedColumnCount:
            return wanted;
        case GridConstraint::FixedRowCount:
            return (count + wanted - 1) / wanted;
        case GridConstraint::Flexible:
            break;
    }
    return std::max(1, FloorToInt((Inside(0) + spacing.x + 0.001f) / std::max(cellSize.x + spacing.x, 0.001f)));
}

float GridLayout::Preferred(int axis) {
    const int count = static_cast<int>(Children().size());
    const int columns = std::max(Columns(count), 1);
    const int cells = axis == 0 ? columns : (count + columns - 1) / columns;
    return static_cast<float>(cells) * (engine::Along(cellSize, axis) + engine::Along(spacing, axis)) -
           (cells > 0 ? engine::Along(spacing, axis) : 0) + Around(axis);
}

void GridLayout::Arrange(int axis) {
    const auto children = Children();
    const int count = static_cast<int>(children.size());
    const int columns = std::max(Columns(count), 1);
    const int used = axis == 0 ? std::min(columns, count) : (count + columns - 1) / columns;
    const float cell = engine::Along(cellSize, axis), gap = engine::Along(spacing, axis);
    const float filled = static_cast<float>(used) * (cell + gap) - gap;
    const float start = Before(axis) + (Inside(axis) - filled) * ShareBefore(axis);
    for (int i = 0; i < count; ++i) {
        const int index = axis == 0 ? i % columns : i / columns;
        PutChild(*children[static_cast<std::size_t>(i)], axis, start + static_cast<float>(index) * (cell + gap), cell);
    }
}

void GridLayout::Describe(TypeBuilder<GridLayout>& t) {
    t.Base<Layout>();
    t.Fields<&GridLayout::cellSize, &GridLayout::spacing, &GridLayout::constraint, &GridLayout::constraintCount>();
}
REGISTER_COMPONENT(GridLayout);

// --- fitters

void ContentFitter::Describe(TypeBuilder<ContentFitter>& t) {
    t.Base<Component>();
    t.Fields<&ContentFitter::horizontalFit, &ContentFitter::verticalFit>();
}
REGISTER_COMPONENT(ContentFitter);

void AspectFitter::Describe(TypeBuilder<AspectFitter>& t) {
    t.Base<Component>();
    t.Fields<&AspectFitter::aspectMode, &AspectFitter::aspectRatio>();
}
REGISTER_COMPONENT(AspectFitter);

void Describe(EnumBuilder<GridConstraint>& e) {
    e.Values<GridConstraint::Flexible, GridConstraint::FixedColumnCount, GridConstraint::FixedRowCount>();
}
void Describe(EnumBuilder<FitMode>& e) { e.Values<FitMode::Unconstrained, FitMode::MinSize, FitMode::PreferredSize>(); }
void Describe(EnumBuilder<AspectMode>& e) {
    using enum AspectMode;
    e.Values<None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent>();
}

namespace {

void Fit(const ContentFitter& fitter, RectTransform& rect, int axis) {
    if (fitter.IsEnabled() && ModeOf(fitter, axis) != FitMode::Unconstrained) SetSize(rect, axis, OwnSize(rect, axis));
}

void Fit(const AspectFitter& fitter, RectTransform& rect) {
    const float ratio = fitter.aspectRatio;
    if (!fitter.IsEnabled() || !(ratio > 0)) return;
    const Vector2 size = rect.Size();
    if (fitter.aspectMode == AspectMode::WidthControlsHeight) return rect.SetSize({size.x, size.x / ratio});
    if (fitter.aspectMode == AspectMode::HeightControlsWidth) return rect.SetSize({size.y * ratio, size.y});
    const SceneObject* parent = rect.Object()->Parent().Get();
    const RectTransform* around = parent ? FindPart<RectTransform>(*parent) : nullptr;
    if (fitter.aspectMode == AspectMode::None || !around) return;
    const Vector2 room = around->Size();
    const bool byWidth = (room.x < room.y * ratio) == (fitter.aspectMode == AspectMode::FitInParent);
    rect.SetAnchors({0.5f, 0.5f});
    rect.SetAnchoredPosition((rect.Pivot() - Vector2{0.5f, 0.5f}) * rect.Size());
    rect.SetSize(byWidth ? Vector2{room.x, room.x / ratio} : Vector2{room.y * ratio, room.y});
    rect.SetAnchoredPosition((rect.Pivot() - Vector2{0.5f, 0.5f}) * rect.Size());
}

}  // namespace

// All widths first, since the heights of texts depend on them. Those above come first: they ask those below what they
// need.
void CanvasTree::ArrangeAll() const {
    for (int round = 0; round < 2; ++round) {
        bool widthChanged = false;
        for (int axis = 0; axis < 2; ++axis) {
            for (const std::uint32_t index : arranged) {
                const Node& node = nodes[index];
                if (!node.rect) continue;
                if (node.fitter) Fit(*node.fitter, *node.rect, axis);
                if (node.aspect && axis == 1) {
                    const float width = node.rect->Width();
                    Fit(*node.aspect, *node.rect);
                    widthChanged |= node.rect->Width() != width;
                }
                if (node.layout && node.layout->IsEnabled()) node.layout->Arrange(axis);
            }
        }
        if (!widthChanged) return;
    }
}

void CanvasTree::ArrangeBelow(SceneObject& object) {
    SceneObject* top = &object;
    for (SceneObject* above = object.Parent().Get(); above; above = above->Parent().Get()) {
        if (!FindPart<Layout>(*above) && !FindPart<ContentFitter>(*above)) break;
        top = above;
    }
    CanvasTree(*top).ArrangeAll();
}

}  // namespace engine
