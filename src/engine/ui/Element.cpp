/*
 * Gives drawn elements what they share: the way to their rectangle and canvas, the touch test, and
 * the shape changers that are switched on now.
 */
#include "engine/ui/Element.h"

#include "engine/ui/Canvas.h"

namespace engine {

Ref<RectTransform> Element::Transform() const { return Object()->GetOrAddComponent<RectTransform>(); }

Ref<Canvas> Element::GetCanvas() const { return Canvas::Of(Object()); }

std::vector<ShapeChanger*> Element::ShapeChangers() const {
    std::vector<ShapeChanger*> all = shapeChangers;
    // ShapeChanger does not derive from Component, so the cast goes sideways through the whole
    // object; each changer has to be a component as well.
    std::erase_if(all, [](ShapeChanger* changer) { return !dynamic_cast<Component*>(changer)->IsEnabled(); });
    return all;
}

bool Element::Catches(Vector2 local) const { return Transform()->Rect().Grown(raycastPadding).Contains(local); }

void Element::Describe(TypeBuilder<Element>& t) {
    t.Base<Component>();
    t.Fields<&Element::color, &Element::material, &Element::raycastTarget, &Element::raycastPadding>();
}

}  // namespace engine
