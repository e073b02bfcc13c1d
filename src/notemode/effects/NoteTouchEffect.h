// The light under a finger that holds a note, and the board's pool of them.
#pragma once
#include "engine/scene/Component.h"
#include "notemode/CantivoGameplayData.h"

namespace engine {
class Animator;
class Camera;
class SpriteRenderer;
}  // namespace engine

namespace notemode {

class NoteTouchEffect : public Component {
public:
    Ref<SpriteRenderer> spriteRenderer;
    Ref<Animator> animator;           // with the bool "show"
    Ref<SceneObject> parentTranform;  // of its copies

    // Its clips call these.
    void OnShowBegins();
    void OnHideEnds();
    static void Describe(TypeBuilder<NoteTouchEffect>& t);
};

class NoteTouchEffectManagement {
public:
    // The effect is the first of the pool, and the template of all others.
    NoteTouchEffectManagement(Ref<Camera> noteCamera, Ref<NoteTouchEffect> noteMultiTouchEffectScript);

    void OnTouchDown(const Ref<SceneObject>& note, const TouchCover& touch);
    void OnTouchUp(const Ref<SceneObject>& note);  // nothing for a note without an effect
    void OnGameReset() const;

private:
    Ref<Camera> noteCamera;
    Ref<NoteTouchEffect> baseEffectScript;
    std::deque<Ref<NoteTouchEffect>> queEffect;               // idle
    std::map<std::uint64_t, Ref<NoteTouchEffect>> dicEffect;  // by the number of the note's object
};

}  // namespace notemode
