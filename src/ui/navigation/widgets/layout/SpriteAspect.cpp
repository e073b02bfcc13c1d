/*
 * Keeps a sprite's proportions by adjusting its object's scale, either from one of its own axes or
 * so that it fits into or covers its parent's sprite. Both forms of UpdateTransform lead to Apply,
 * one with the bounds found on the parent and one with bounds from the caller. Enabling the
 * component starts this by itself, after a short delay, only if _autoUpdate is set.
 */
#include "ui/navigation/widgets/layout/SpriteAspect.h"

#include "engine/draw/SpriteRenderer.h"

namespace navigation {

REGISTER_COMPONENT(SpriteAspect);

void Describe(EnumBuilder<SpriteAspectType>& e) {
    using enum SpriteAspectType;
    e.Values<WidthControlHeight, HeightControlWidth, FitParent, EnvelopParent>();
}

void SpriteAspect::Describe(TypeBuilder<SpriteAspect>& t) {
    using S = SpriteAspect;
    t.Base<Component>();
    t.Fields<&S::_aspectType, &S::_offset, &S::_parentSr, &S::_mySr, &S::_autoUpdate>();
}

void SpriteAspect::OnEnable() {
    // Enabled again within the delay, it would otherwise have two updates waiting.
    updating.Stop();
    if (_autoUpdate) updating = RunRoutine(UpdateSoon());
}

Routine SpriteAspect::UpdateSoon() {
    co_await Seconds(0.1);
    UpdateTransform();
}

// Gives the y at which both axes are scaled alike. With local scale (2, 4) and unscaled parents, a
// width of 2 gives 4 * (2 / 2) * 0.5 = 2.
float SpriteAspect::HeightBaseOnWidth(float width) {
    const Vector3 local = Object()->LocalScale();
    _selfRatio = Object()->Scale().x / Object()->Scale().y;
    return local.y * (width / local.x) * _selfRatio;
}

float SpriteAspect::WidthBaseOnHeight(float height) {
    const Vector3 local = Object()->LocalScale();
    _selfRatio = Object()->Scale().y / Object()->Scale().x;
    return local.x * (height / local.y) * _selfRatio;
}

void SpriteAspect::UpdateTransform() {
    if (!_parentSr && Object()->Parent()) _parentSr = Object()->Parent()->GetComponent<SpriteRenderer>();
    Apply(_parentSr && _parentSr->sprite ? std::optional(_parentSr->Bounds().Size()) : std::nullopt);
}

void SpriteAspect::UpdateTransform(Vector2 parentBounds) { Apply(parentBounds); }

Vector2 SpriteAspect::Fitted(bool isMax, std::optional<Vector2> parentBounds) {
    if (!_mySr) _mySr = GetComponent<SpriteRenderer>();
    if (!parentBounds || !_mySr || !_mySr->sprite) return Vector2::One;
    const Vector2 own = _mySr->Bounds().Size();
    // The scale at which each side would match the parent's. A sprite of 4 by 2 at scale 1 in a
    // parent of 10 by 10 gives (2.5, 5); FitParent lets the longer side lead and takes 2.5 for
    // both, EnvelopParent takes 5.
    const Vector2 filling = *parentBounds / own * Object()->LocalScale().XY();
    const bool widthLeads = isMax ? own.x > own.y : own.x < own.y;
    return (widthLeads ? filling.WithY(HeightBaseOnWidth(filling.x)) : filling.WithX(WidthBaseOnHeight(filling.y))) -
           _offset;
}

void SpriteAspect::Apply(std::optional<Vector2> parentBounds) {
    Vector2 scale = Object()->LocalScale().XY();
    if (_aspectType == SpriteAspectType::WidthControlHeight) {
        scale.y = HeightBaseOnWidth(scale.x);
    } else if (_aspectType == SpriteAspectType::HeightControlWidth) {
        scale.x = WidthBaseOnHeight(scale.y);
    } else {
        scale = Fitted(_aspectType == SpriteAspectType::FitParent, parentBounds);
    }
    if (!std::isfinite(scale.x) || !std::isfinite(scale.y)) return;  // scaled to nothing, it has no proportions
    Object()->SetLocalScale(WithZ(scale, 0));
    // WidthBaseOnHeight leaves the inverse ratio behind, so it is set again from the final scale.
    _selfRatio = Object()->Scale().x / Object()->Scale().y;
}

}  // namespace navigation
