/*
 * Shows a digit by swapping the sprite of one renderer, and remembers being blank so that blanking
 * again changes nothing.
 */
#include "gameplay/effects/hud/SpriteNumberItem.h"

#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/effects/streak/Digits.h"

namespace gameplay {

void SpriteNumberItem::SetNumber(int num) {
    render->sprite = SpriteAt(numbers, num);
    // Lets the next SetInvisible take effect again.
    isInvisible = false;
}

void SpriteNumberItem::SetInvisible() {
    // Index 10 follows the digits 0 to 9.
    if (!std::exchange(isInvisible, true) && render) render->sprite = SpriteAt(numbers, 10);
}

void SpriteNumberItem::FadeOutRenderer(float time) {
    if (render && render->sprite) FadeTo(render, 0, time);
}

void SpriteNumberItem::Describe(TypeBuilder<SpriteNumberItem>& t) {
    t.Base<Component>();
    t.Fields<&SpriteNumberItem::numbers, &SpriteNumberItem::render>();
}
REGISTER_COMPONENT(SpriteNumberItem);

}  // namespace gameplay
