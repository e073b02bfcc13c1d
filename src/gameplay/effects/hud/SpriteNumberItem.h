// One digit as a sprite: a cell of SpriteNumberGeneric, or a small countdown by itself. It begins blank.
#pragma once
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class SpriteNumberItem : public Component {
public:
    void SetNumber(int num);  // 0 to 9
    void SetInvisible();
    void FadeOutRenderer(float time);

    void OnCreate() override { SetInvisible(); }
    static void Describe(TypeBuilder<SpriteNumberItem>& t);

private:
    std::vector<Asset<Sprite>> numbers;  // the digits, then what a blank cell shows, if anything
    Ref<SpriteRenderer> render;
    bool isInvisible = false;
};

}  // namespace gameplay
