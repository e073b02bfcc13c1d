/*
 * Writes the padding and the size of the sprite's texture, in pixels, into the material of the
 * renderer; without a material or a sprite it changes neither.
 */
#include "gameplay/tiles/InnerSpriteOutline.h"

#include "engine/draw/SpriteRenderer.h"

namespace gameplay {

REGISTER_COMPONENT(InnerSpriteOutline);

void InnerSpriteOutline::Describe(TypeBuilder<InnerSpriteOutline>& t) {
    t.Base<Component>();
    t.Fields<&InnerSpriteOutline::padding, &InnerSpriteOutline::_spriteRenderer>();
}

void InnerSpriteOutline::AddTexturePadding() {
    if (!_spriteRenderer) _spriteRenderer = GetComponent<SpriteRenderer>();
    if (!_spriteRenderer->material || !_spriteRenderer->sprite) return;
    const auto& texture = _spriteRenderer->sprite->GetTexture();
    // Other renderers may share this material, so the values go into a copy that only this
    // renderer is given.
    const auto material = _spriteRenderer->material->Copy();
    material->SetFloat("_PaddingPixel", float(padding));
    material->SetFloat("_TextureSizeX", float(texture->Width()));
    material->SetFloat("_TextureSizeY", float(texture->Height()));
    _spriteRenderer->material = material;
}

}  // namespace gameplay
