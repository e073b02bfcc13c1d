// A number in the world, made of a sprite for each digit. It begins at the first place and shows 0 when it appears.
#pragma once
#include "battle/Room.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

namespace engine {
class SpriteRenderer;
}

namespace battle {

class RenderSpriteNumber : public Component {
public:
    std::vector<Asset<Sprite>> phase_1;          // the digits 0 to 9
    std::vector<Ref<SpriteRenderer>> mainRendr;  // the places from the left, as many as maxVal needs
    int maxVal = 9999;
    bool alignCenter = false;
    float characterSize = 0.32f;  // a digit's width at scale 1

    void RenderNumber(int value);  // one below 0 or above maxVal changes nothing
    void ShowArc();

    void OnEnable() override { RenderNumber(0); }
    static void Describe(TypeBuilder<RenderSpriteNumber>& t);

private:
    std::vector<int> numSplit;  // the digits, from the right
};

}  // namespace battle
