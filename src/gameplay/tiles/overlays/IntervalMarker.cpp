/*
 * Switches a mark between waiting and reached by colour, and takes it off the screen once reached.
 */
#include "gameplay/tiles/overlays/IntervalMarker.h"

#include "engine/draw/SpriteRenderer.h"

namespace gameplay {

void IntervalMarker::OnCreate() {
    if (!_spriteRenderer) _spriteRenderer = GetComponent<SpriteRenderer>();
    SetActivated(false);
}

void IntervalMarker::SetActivated(bool activated) {
    _isActivated = activated;
    if (_spriteRenderer) _spriteRenderer->color = activated ? _activatedColor : _defaultColor;
    // Going back to waiting doesn't show the object again; whoever reuses the mark has to activate
    // it.
    if (!activated) return;
    // Raised first, so listeners still find the object active.
    OnMarkerActivated.Raise();
    Object()->SetActive(false);
}

void IntervalMarker::Describe(TypeBuilder<IntervalMarker>& t) {
    t.Base<Component>();
    t.Fields<&IntervalMarker::_spriteRenderer, &IntervalMarker::_activatedColor, &IntervalMarker::_defaultColor>();
}
REGISTER_COMPONENT(IntervalMarker);

}  // namespace gameplay
