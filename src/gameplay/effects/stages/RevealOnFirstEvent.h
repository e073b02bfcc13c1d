// Keeps a part of the display hidden until the first event of the chosen kinds. It goes on listening while it is
// hidden, so the part may be its own object.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class RevealOnFirstEvent : public Component {
public:
    Event<> OnRevealed;

    const Ref<SceneObject>& Target() const { return _target ? _target : Object(); }
    void Reveal();
    void Hide();  // until the next such event

    void OnCreate() override;
    void OnStart() override { Target()->SetActive(_revealed); }
    static void Describe(TypeBuilder<RevealOnFirstEvent>& t);

private:
    Ref<SceneObject> _target;
    bool _onTileHitPointerDown = true;
    bool _onTileHitPointerUp = false;
    bool _onHitPrecisionDetermined = false;
    bool _onStreakMilestone = false;
    bool _revealed = false;
};

}  // namespace gameplay
