// The mark that a wrong tap leaves in its lane, as high as the row of notes beside it.
#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "notemode/Room.h"

namespace notemode {

class NoteDie : public Component {
public:
    virtual void Setup(int height);                    // board units
    virtual void FadeOut(float wait, float duration);  // the wait is in real time
    static void Describe(TypeBuilder<NoteDie>& t);

protected:
    Ref<SpriteRenderer> sprite;                 // the plain look
    std::vector<Ref<SceneObject>> layoutTiles;  // the themed one: bottom, middle, top
    Ref<SceneObject> UIcurrent, UIthemes;
};

}  // namespace notemode
