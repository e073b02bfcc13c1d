// What was missed comes back in red and in front of the water, so that one sees at once where the song was lost. It is
// a lamp like all others again when the song goes on or has ended.
#pragma once
#include "engine/base/Color.h"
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
    void Heal();

    Color color;
    std::vector<Part> parts;
};

}  // namespace gameplay
