// What was missed comes back in red and in front of the water, so that one sees at once where the song was lost, and
// all other lamps go out. They are as before when the song goes on or has ended.
#pragma once
#include "engine/base/Color.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Renderer;
}

namespace gameplay {

class TileBase;

class MissedLamp : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<MissedLamp>& t);

private:
    struct Part {
        Ref<Renderer> renderer;
        int order = 0;
        Color color;
    };

    void Redden(const Ref<TileBase>& missed);
    void Mark(const Ref<TileBase>& tile);
    void PutOut(double share);
    void Heal();

    Color color;  // of kinds that the mark doesn't fit
    Color goneOut = Color::White;
    Ref<SceneObject> mark;
    Ref<SceneObject> dusk;  // between a long one and the score
    std::vector<Ref<SceneObject>> marks;
    std::vector<Part> others;
    Tween goingOut;
    std::vector<Part> parts;
};

}  // namespace gameplay
