/*
 * Makes sprites that keep a copy of their texture's size. The constructor reads that size at once,
 * so a texture that may be null has to go through Make.
 */
#include "engine/draw/Sprite.h"

#include "engine/base/Type.h"

namespace engine {

Sprite::Sprite(const Asset<Texture>& texture, Vector2 pivot, const SpriteBorder& border)
    : texture(texture), pixelSize(texture->Size()), pivot(pivot), border(border) {}

Asset<Sprite> Sprite::Make(const Asset<Texture>& texture, Vector2 pivot, const SpriteBorder& border) {
    return texture ? Asset<Sprite>(new Sprite(texture, pivot, border)) : nullptr;
}

void Sprite::Describe(TypeBuilder<Sprite>& t) { t.Base<AssetObject>(); }
REGISTER_TYPE(Sprite);

}  // namespace engine
