/*
 * Adapts the start tile to single themes by overriding small steps and leaving the start of the
 * game to the base class. One hands its word to the idle effect, one keeps its text hidden and its
 * movement running, and one shifts its canvas.
 */
#include "gameplay/tiles/start/TileStartKinds.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "gameplay/effects/StartNoteIdleFX.h"

namespace gameplay {

void TileStartCustom::InitIdleFx(const Ref<StartNoteIdleFX>& idleFx) {
    TileStart::InitIdleFx(idleFx);
    // The base has just put the effect at a height of 2.5, so the theme's place must come after
    // it.
    idleFx->Object()->SetLocalPosition(_startIdleFxLocalPosition);
    if (!SprStart) return;
    SprStart->SetActive(false);
    if (const auto picture = SprStart->GetComponent<SpriteRenderer>()) idleFx->SetStartTextSprite(picture->sprite);
}

void TileStartCustom::Describe(TypeBuilder<TileStartCustom>& t) {
    t.Base<TileStart>();
    t.Field<&TileStartCustom::_startIdleFxLocalPosition>();
}
REGISTER_COMPONENT(TileStartCustom);

void TileStartCustomMeow::OnEnable() {
    TileStart::OnEnable();
    HideStartText();
}

// What moves on it goes on.
void TileStartCustomMeow::OnDisable() {
    // With SprStart empty the base has no tweens to kill; it is put back afterwards for later use.
    const auto moving = std::exchange(SprStart, nullptr);
    TileStart::OnDisable();
    SprStart = moving;
}

void TileStartCustomMeow::HideAdsStateUnlock() {
    TileStart::HideAdsStateUnlock();
    HideStartText();
}

void TileStartCustomMeow::Describe(TypeBuilder<TileStartCustomMeow>& t) { t.Base<TileStart>(); }
REGISTER_COMPONENT(TileStartCustomMeow);

void TileStartMiau::OnEnable() {
    TileStart::OnEnable();
    ShiftUI();
}

void TileStartMiau::SetLane(int newLane) {
    TileStart::SetLane(newLane);
    ShiftUI();
}

void TileStartMiau::SetUIVerticalOffset(float offset) {
    // Going back first keeps offsets from adding up: from 1, an offset of -0.5 gives 0.5, and a
    // change to 1 gives 2, not 1.5.
    ResetUIPosition();
    _uiVerticalOffset = offset;
    ShiftUI();
}

void TileStartMiau::ShiftUI() {
    // A stored position means that the canvas is already shifted, so repeated placing can't add
    // the offset twice.
    if (!UI || _originalUIPosition) return;
    _originalUIPosition = UI->Object()->LocalPosition();
    UI->Object()->SetLocalPosition(*_originalUIPosition + Vector3{0, _uiVerticalOffset, 0});
}

void TileStartMiau::ResetUIPosition() {
    if (UI && _originalUIPosition) UI->Object()->SetLocalPosition(*_originalUIPosition);
    _originalUIPosition.reset();
}

void TileStartMiau::Describe(TypeBuilder<TileStartMiau>& t) {
    t.Base<TileStart>();
    t.Field<&TileStartMiau::_uiVerticalOffset>();
}
REGISTER_COMPONENT(TileStartMiau);

}  // namespace gameplay
