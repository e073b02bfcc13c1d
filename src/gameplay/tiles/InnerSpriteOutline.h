// Beside a sprite whose material draws a line inside its edge: tells that material how large the picture is. Whoever
// changes the sprite calls AddTexturePadding.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class InnerSpriteOutline : public Component {
public:
    int padding = -1;  // pixels

    void AddTexturePadding();  // gives the renderer a material of its own
    static void Describe(TypeBuilder<InnerSpriteOutline>& t);

private:
    Ref<SpriteRenderer> _spriteRenderer;  // the one on its object where none is set
};

}  // namespace gameplay
