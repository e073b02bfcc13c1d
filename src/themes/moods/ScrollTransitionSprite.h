// Changes the picture of a sprite renderer by a wipe, which its material draws (shaders/wipe.glsl): "_ThreshHold" falls
// from 1, the old picture, to -1, the new one. A change does not stop one that still runs: the last to end decides.
#pragma once
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace themes {

class ScrollTransitionSprite : public Component {
public:
    static constexpr const char* ThresHoldKey = "_ThreshHold";
    static constexpr const char* MaskTexKey = "_MaskTex";
    static constexpr const char* MaskOffsetKey = "_MaskOffset";
    static constexpr const char* CutOffRangeKey = "_CutOffRange";
    static constexpr const char* ScrollSpeedKey = "_ScrollSpeed";
    static constexpr const char* NextTexKey = "_NextTex";

    Ref<SpriteRenderer> _renderer;  // else the one beside it
    Asset<Texture> _maskTexture;
    float _defaultDuration = 0;  // seconds
    Vector2 _scrollSpeed{0.1f, 0.1f};
    Vector2 _maskOffset;
    Vector2 _cutOffRange{-0.8f, 0.8f};

    void ChangeSprite(const Asset<Sprite>& newSprite, float duration);  // 0 or less: the default one
    void SetMainSprite(const Asset<Sprite>& sprite);                    // at once
    void ResetTransitionState();
    void SetMaskOffset(Vector2 offset);

    void OnCreate() override;
    static void Describe(TypeBuilder<ScrollTransitionSprite>& t);

private:
    Asset<Material> _material;  // the renderer's own copy
};

}  // namespace themes
