// Paints a sprite as far as it is filled, from its lower edge up. A held tile drives it.
#pragma once
#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class AlphaGradient : public Component {
public:
    static constexpr const char* ALPHA_VAL = "_Alpha";
    static constexpr const char* PERCENT_VAL = "_Percentage";

    Ref<SpriteRenderer> spriteRenderer;  // the one beside it when unset
    Asset<Material> material;            // its own, none until SetupMaterial

    void SetupMaterial();
    void SetAlpha(float alpha);
    void SetPercentage(float percentage);  // 0 to 1

    static void Describe(TypeBuilder<AlphaGradient>& t);
};

}  // namespace gameplay
