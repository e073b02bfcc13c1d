/*
 * Keeps one light for each lane and decides when it shines. LayOut builds the lights from the
 * board's edges, and the position in _laneTapEffects is the lane's number. Two paths lead to them:
 * OnFrame turns new touches into lanes and lets those lights fade by themselves, while the tile
 * events light a tile's lane and end it on release or completion.
 */
#include "gameplay/effects/LaneTapEffectController.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/LaneTapEffect.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void LaneTapEffectController::OnEnable() {
    // With the feature off or no core, the object is switched off before anything is laid out or
    // subscribed.
    if (!app::Singleton::FeatureConfig()->LaneTapEffect.IsEnabled() || !_gamePlayCore) {
        Object()->SetActive(false);
        return;
    }
    LayOut();
    _gamePlayCore->OnLaneSizeCalculated.AddOnce(this, &LaneTapEffectController::LayOut);
    _gamePlayCore->OnTileHit_PointerDown.AddOnce(this, &LaneTapEffectController::OnTileHit);
    _gamePlayCore->OnTileHit_PointerUp.AddOnce(this, &LaneTapEffectController::OnTileReleased);
    _gamePlayCore->OnTileHit_Completed.AddOnce(this, &LaneTapEffectController::OnTileCompleted);
}

void LaneTapEffectController::OnDisable() {
    if (!_gamePlayCore) return;
    _gamePlayCore->OnLaneSizeCalculated.Remove(this, &LaneTapEffectController::LayOut);
    _gamePlayCore->OnTileHit_PointerDown.Remove(this, &LaneTapEffectController::OnTileHit);
    _gamePlayCore->OnTileHit_PointerUp.Remove(this, &LaneTapEffectController::OnTileReleased);
    _gamePlayCore->OnTileHit_Completed.Remove(this, &LaneTapEffectController::OnTileCompleted);
}

void LaneTapEffectController::LayOut() {
    // The list is emptied before the checks below, so an early return leaves no reference to a
    // destroyed light.
    for (const auto& old : std::exchange(_laneTapEffects, {}))
        if (old) Destroy(old->Object());
    const auto& core = *_gamePlayCore;
    if (!core.left || !core.right || !core.perfectLine || !_laneTapEffectTemplate) return;
    width = core.right->Position().x - core.left->Position().x;
    laneWidth = width / GamePlayCore::MAX_LANE;
    for (int lane = 0; lane < GamePlayCore::MAX_LANE; ++lane) {
        const auto effect = Instantiate(_laneTapEffectTemplate, _parentTransform);
        // The half moves from a lane's edge to its middle: with four lanes between -2 and 2, each
        // is 1 wide and the lights stand at -1.5, -0.5, 0.5 and 1.5.
        const float x = core.left->Position().x + laneWidth * (static_cast<float>(lane) + 0.5f);
        effect->SetPosition({x, core.perfectLine->Position().y, effect->Object()->Position().z});
        effect->SetSize(laneWidth);
        _laneTapEffects.push_back(effect);
    }
}

int LaneTapEffectController::LaneAt(float x) const {
    // Rounding down matters left of the board: half a lane outside gives -0.5, which becomes -1
    // and is refused, whereas a plain cast would make it lane 0. The right edge itself gives
    // MAX_LANE and is refused too.
    const float lane = std::floor((x - _gamePlayCore->left->Position().x) / laneWidth);
    return lane >= 0 && lane < GamePlayCore::MAX_LANE ? static_cast<int>(lane) : -1;
}

Ref<LaneTapEffect> LaneTapEffectController::EffectOf(int lane) const {
    return lane >= 0 && lane < std::ssize(_laneTapEffects) ? _laneTapEffects[static_cast<std::size_t>(lane)] : nullptr;
}

void LaneTapEffectController::OnFrame() {
    // A width of 0 means that no layout has succeeded yet; LaneAt would divide by it.
    if (!_gamePlayCore || !_gamePlayCore->isPlaying || _gamePlayCore->isEnded || laneWidth <= 0) return;
    for (const auto& touch : Touches::All()) {
        // A resting finger is passed over after its first frame, so it does not light the lane
        // anew and hold off the fade.
        if (touch.phase != TouchPhase::Began) continue;
        const auto place = _gamePlayCore->cam->ScreenToWorld(WithZ(touch.position, 0));
        // Only x is taken from the finger. The light stands at the line however high the touch is,
        // and a touch beside the lanes gives -1, which PlayEffect ignores.
        PlayEffect(LaneAt(place.x), _gamePlayCore->perfectLine->Position().y, true);
    }
}

void LaneTapEffectController::PlayEffect(int lane, float y, bool autoStop) {
    const auto effect = EffectOf(lane);
    if (!effect) return;
    effect->SetYPosition(y);
    effect->PlayEffect();
    // Stopping at once does not cut the light short, since LaneTapEffect delays the fade until
    // after the rise.
    if (autoStop) effect->StopEffect();
}

void LaneTapEffectController::StopEffect(int lane) {
    if (const auto effect = EffectOf(lane)) effect->StopEffect();
}

// No fade is set here; it is left to OnTileReleased or OnTileCompleted, so the light can last as
// long as a hold.
void LaneTapEffectController::OnTileHit(const Tile& tile, Vector3) {
    PlayEffect(tile->lane, _gamePlayCore->perfectLine->Position().y, false);
}
void LaneTapEffectController::OnTileReleased(const Tile& tile, Vector3) { StopEffect(tile->lane); }
void LaneTapEffectController::OnTileCompleted(const Tile& tile) { StopEffect(tile->lane); }

void LaneTapEffectController::Describe(TypeBuilder<LaneTapEffectController>& t) {
    using L = LaneTapEffectController;
    t.Base<Component>();
    t.Fields<&L::_gamePlayCore, &L::_laneTapEffectTemplate, &L::_parentTransform>();
}
REGISTER_COMPONENT(LaneTapEffectController);

}  // namespace gameplay
