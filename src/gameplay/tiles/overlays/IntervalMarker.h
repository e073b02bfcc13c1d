// The mark of one beat along a held tile. It goes when the finger reaches it.
#pragma once
#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class IntervalMarker : public Component {
public:
    Event<> OnMarkerActivated;

    bool IsActivated() const { return _isActivated; }
    void SetActivated(bool activated);

    void OnCreate() override;
    static void Describe(TypeBuilder<IntervalMarker>& t);

private:
    Ref<SpriteRenderer> _spriteRenderer;  // its own when unset
    Color _activatedColor{0, 1, 0};
    Color _defaultColor = Color::White;
    bool _isActivated = false;
};

}  // namespace gameplay
