// A picture that objects and screens show: its own size, the point that it hangs on, and the border that keeps its
// shape when it is drawn larger.
//
//     Asset<Sprite> play = Assets::Load<Sprite>("ui/button_play");      baked from data/art/ui/button_play.svg
//     Asset<Sprite> cover = Sprite::Make(Texture::Read(bytes));         from the web
#pragma once
#include "engine/draw/Texture.h"

namespace engine {

// In pixels of the source.
struct SpriteBorder {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const SpriteBorder&) const = default;
};

class Sprite : public AssetObject {
public:
    static constexpr float PixelsPerUnit = 100;

    Sprite(const Asset<Texture>& texture, Vector2 pivot, const SpriteBorder& border);
    // None without a texture.
    static Asset<Sprite> Make(const Asset<Texture>& texture, Vector2 pivot = {0.5f, 0.5f},
                              const SpriteBorder& border = {});

    const Asset<Texture>& GetTexture() const { return texture; }
    Vector2 PixelSize() const { return pixelSize; }
    Vector2 Size() const { return pixelSize / PixelsPerUnit; }  // in units
    Vector2 Pivot() const { return pivot; }                     // 0..1 from the lower left
    const SpriteBorder& Border() const { return border; }
    // Around the pivot, in units.
    Rect Bounds() const { return {-pivot.x * Size().x, -pivot.y * Size().y, Size().x, Size().y}; }

    static void Describe(TypeBuilder<Sprite>& t);

private:
    Asset<Texture> texture;
    Vector2 pixelSize;
    Vector2 pivot;
    SpriteBorder border;
};

}  // namespace engine
