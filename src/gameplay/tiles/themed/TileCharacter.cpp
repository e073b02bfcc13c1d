/*
 * Draws a short tile as a head and a body in the pictures of the current skin, and makes both
 * bounce at the first hit. Setup brings the tile to rest, fits it to its slot and puts on the
 * untapped pictures; DoHitEffect starts the bounce and swaps to the tapped ones. Both rely on
 * hasBeenHit, which also picks the right pictures when the skin changes later, and which Setup
 * alone clears.
 */
#include "gameplay/tiles/themed/TileCharacter.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/tiles/themed/SkinManager.h"

namespace gameplay {

void TileCharacter::OnCreate() {
    TileShort::OnCreate();
    originalHeadScale = headRenderer->Object()->LocalScale();
    originalBodyScale = bodyRenderer->Object()->LocalScale();
}

void TileCharacter::OnStart() {
    if (const auto skins = SkinManager::Instance())
        skins->OnSkinChanged.Add(this, &TileCharacter::OnSkinChangedImmediate);
}

void TileCharacter::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                          float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    hitSequence.Kill(true);  // at rest, else a bounce that was cut short would become its size
    const bool isTablet = app::DeviceIdentifier::IsTablet();
    TileShort::Setup(note, x, y, sizeX, isTablet ? 4.5f : 3.8f, speed, scale, syncLine, index, manualContentSpeed);
    // Has to follow the base's Setup, which was given the drawn height: a slot of 4.8 stays 4.8
    // here though the picture is 3.8.
    tileSizeY = sizeY;
    hasBeenHit = false;
    headRenderer->color = bodyRenderer->color = Color::White;
    // Read again after the base's Setup, so that the bounce ends at the size for this slot. The
    // head's scale is derived from it next: on a tablet, a body scaled by 1.2 both ways gives a
    // head of 1.
    originalBodyScale = bodyRenderer->Object()->LocalScale();
    const float divisor = isTablet ? 1.2f : 1;
    originalHeadScale = {originalBodyScale.y / divisor, originalBodyScale.x / divisor, originalHeadScale.z};
    headRenderer->Object()->SetLocalScale(originalHeadScale);
    ApplySkinFromManager();
}

void TileCharacter::ApplySkinFromManager() {
    const auto skins = SkinManager::Instance();
    const auto* skin = skins ? skins->GetCurrentSkin() : nullptr;
    if (!skin) return;
    headRenderer->sprite = hasBeenHit ? skin->headTapped : skin->headNormal;
    bodyRenderer->sprite = hasBeenHit ? skin->bodyTapped : skin->bodyNormal;
    headRenderer->SetEnabled(true);
    bodyRenderer->SetEnabled(true);
}

void TileCharacter::OnSkinChangedImmediate() {
    // A tile outside the scene can skip the change, since its next Setup asks for the current skin
    // anyway.
    if (Object()->IsActiveInScene()) ApplySkinFromManager();
}

void TileCharacter::DoHitEffect(Vector3 position) {
    TileShort::DoHitEffect(position);
    // The flag is set before ApplySkinFromManager reads it below, which is what brings the tapped
    // pictures.
    if (std::exchange(hasBeenHit, true)) return;
    hitSequence = Sequence(this);
    Bounce(headRenderer, originalHeadScale, headSquashMultiplier, headStretchMultiplier, flashColor);
    Bounce(bodyRenderer, originalBodyScale, bodySquashMultiplier, bodyStretchMultiplier,
           flashColor.WithAlpha(bodyFlashOpacity));
    ApplySkinFromManager();
}

void TileCharacter::Bounce(const Ref<SpriteRenderer>& part, Vector3 rest, float squash, float stretch, Color flash) {
    // The three phases share out effectDuration: 0.3 seconds make 0.105 down, 0.135 up and 0.06
    // back. The flash runs beside them, full after 0.0525 and white again at 0.2475.
    const float down = 0.35f * effectDuration, up = 0.45f * effectDuration, back = 0.2f * effectDuration;
    hitSequence.Insert(0, ScaleTo(part->Object(), rest * squash, down).With(Ease::InSine))
        .Insert(down, ScaleTo(part->Object(), rest * stretch, up).With(Ease::OutSine))
        .Insert(down + up, ScaleTo(part->Object(), rest, back).With(Ease::OutSine))
        .Insert(0, ColorTo(part, flash, down / 2))
        .Insert(down / 2, ColorTo(part, Color::White, up + back));
}

void TileCharacter::Describe(TypeBuilder<TileCharacter>& t) {
    using T = TileCharacter;
    t.Base<TileShort>();
    t.Fields<&T::headRenderer, &T::bodyRenderer, &T::effectDuration, &T::flashColor, &T::headSquashMultiplier,
             &T::headStretchMultiplier, &T::bodySquashMultiplier, &T::bodyStretchMultiplier, &T::bodyFlashOpacity>();
}
REGISTER_COMPONENT(TileCharacter);

}  // namespace gameplay
