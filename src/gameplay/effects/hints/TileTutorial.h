// The tile to practise on (TutorialInGameManager): it falls down the first lane of a board that stands still, again and
// again, and tells where it was when it was tapped.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

class TileTutorial : public Component, public PointerDownHandler {
public:
    [[clang::no_destroy]] static inline Event<float> OnTutorialHit;  // the height of its middle

    void Setup();  // above the screen
    void SetLane();
    void Play();
    void Loop();
    void StopLoop() { isloop = false; }
    void Hide();  // it has been tapped

    void OnPointerDown(const PointerEvent&) override { Hide(); }
    void OnDisable() override { falling.Kill(); }
    static void Describe(TypeBuilder<TileTutorial>& t);

private:
    Ref<SpriteRenderer> sprite;
    float speedMove = 2;  // seconds of one fall
    bool isHit = false;
    bool isloop = true;
    Tween falling;
};

}  // namespace gameplay
