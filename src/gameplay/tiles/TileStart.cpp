/*
 * The tile that is tapped to begin a song. It waits on a lane at the perfect line and listens for
 * the start of the game, which hides it. In preview mode a tap does not start anything but calls
 * the callback given to InitForUnlockTheme.
 */
#include "gameplay/tiles/TileStart.h"

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/HapticFeedbackController.h"
#include "gameplay/effects/StartNoteIdleFX.h"
#include "themes/CosmeticController.h"
#include "themes/IThemeManager.h"

namespace gameplay {

void TileStart::OnPointerClick(const PointerEvent&) {
    if (bIsTileForPreviewUnlock) return OnTapUnlockTheme();
    const auto core = GamePlayCore::Instance();
    // The order matters: StartGame is only tried when the condition holds and there is a core, and
    // haptics and effects follow only when it has agreed.
    if (!CheckConditionToStart() || !core || !core->StartGame()) return;
    HapticFeedbackController::Instance()->TileHaptic();
    PlayAfterClickFX();
}

void TileStart::InitIdleFx(const Ref<StartNoteIdleFX>& idleFx) { _idleFx = idleFx; }

void TileStart::ShowAtLane(int newLane) {
    Object()->SetActive(true);
    // Hide takes this off again, for when the tile is hidden without a game having started.
    if (const auto core = GamePlayCore::Instance()) core->OnGameStart.AddOnce(this, &TileStart::OnGameStart);
    SetLane(newLane);
}

void TileStart::SetLane(int newLane) {
    lane = newLane;
    const auto core = GamePlayCore::Instance();
    // Until the board is laid out only the lane is remembered, and the tile stays where it is. Its
    // y is half a tile below the line: with the line at -2 and a tile size of 3 it is -3.5.
    if (core && core->left && core->perfectLine)
        Object()->SetPosition(
            Vector3{core->GetXByLane(lane), core->perfectLine->Position().y - core->tileSizeY / 2, 0});
}

void TileStart::OnGameStart(int) {
    Hide();
    _isVisible = false;
}

void TileStart::Hide() {
    if (const auto core = GamePlayCore::Instance()) core->OnGameStart.Remove(this, &TileStart::OnGameStart);
    Object()->SetActive(false);
    // Raised at each Hide, not just at the start of a game, and only once the tile is inactive.
    onStartNormal.Raise();
}

void TileStart::Reset() {
    _isVisible = true;
    ShowAtLane(2);
}

void TileStart::ToggleInteractableState(bool state) {
    if (!_isVisible) _isVisible = state;
}

void TileStart::SetCam(const Ref<Camera>& camera) {
    if (UI) UI->camera = camera;
}

void TileStart::SetTextColor(Color color) {
    if (textStart) textStart->color = color;
}

void TileStart::ShowRandomLane() { ShowAtLane(Random::Int(0, GamePlayCore::MAX_LANE)); }

void TileStart::InitForUnlockTheme(Callback<> onClick, const Ref<SceneObject>&) {
    // Stored before the mode is switched on, since OnPointerClick calls it without checking that
    // there is one.
    OnTapUnlockTheme = std::move(onClick);
    SwitchStateTile(true);
}

void TileStart::SwitchStateTile(bool isPreview) { bIsTileForPreviewUnlock = isPreview; }
// Taps start the game again; the stored callback stays but is no longer called.
void TileStart::HideAdsStateUnlock() { SwitchStateTile(false); }

void TileStart::Describe(TypeBuilder<TileStart>& t) {
    t.Base<Component>();
    t.Fields<&TileStart::UI, &TileStart::sprite, &TileStart::tileGlossIceRenderer, &TileStart::SprStart,
             &TileStart::selectionThemeV2Data>();
    t.InjectOptional<&TileStart::_cosmeticController>();
    t.InjectOptional<&TileStart::_themeManager>();
}
REGISTER_COMPONENT(TileStart);

}  // namespace gameplay
