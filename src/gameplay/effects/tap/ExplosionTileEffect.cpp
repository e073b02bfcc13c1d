/*
 * Lays an effect over the hit tile and plays the particles that belong to the grade of the hit.
 * The base SetUp stores the grade, places and scales the object, then calls SetupEffect, where the
 * short note's effect picks its burst. PlayEffect hides the tile's picture and runs Explode, which
 * completes when the burst has died.
 */
#include "gameplay/effects/tap/ExplosionTileEffect.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/short/TileShort.h"

namespace gameplay {

void ExplosionTileEffect::SetUp(const TapEffectSubject& subject) {
    const auto* args = std::get_if<OnTileHit_PointerDownArgs>(&subject);
    if (!args || !args->Tile) return;
    _currentHitPrecision = args->Hit;
    const auto core = GamePlayCore::Instance();
    const auto& tile = args->Tile->sprite;
    if (tile) {
        Object()->SetPosition(tile->Object()->Position());
        Object()->SetRotation(tile->Object()->Rotation());
    }
    if (core && _tapSprite) {
        // A tile of 2 by 4.8 and a sprite of 1 by 2 give a scale of 2 by 2.4, before the
        // multiplier.
        const auto scale = Vector2{core->tileSizeX, core->tileSizeY} / _tapSprite->Size() * _scaleMultiplier;
        Object()->SetLocalScale({scale.x, scale.y, 1});
    }
    // Comes last, because the override reads _currentHitPrecision, stored above.
    SetupEffect(*args);
}

void ExplosionTileEffect::Describe(TypeBuilder<ExplosionTileEffect>& t) {
    t.Base<GamePlayTapEffect>();
    t.Fields<&ExplosionTileEffect::_tapSprite, &ExplosionTileEffect::_scaleMultiplier>();
}

Ref<ParticleSystem> ShortNoteExplosionTapEffect::Burst() const {
    const auto* found = _precisionBasedEffects.Find(_currentHitPrecision);
    return found ? *found : nullptr;
}

void ShortNoteExplosionTapEffect::SetupEffect(const OnTileHit_PointerDownArgs& args) {
    _currentTile = args.Tile.As<TileShort>();
    for (const auto& [grade, burst] : _precisionBasedEffects)
        if (burst) burst->Object()->SetActive(grade == _currentHitPrecision);
}

void ShortNoteExplosionTapEffect::PlayEffect(float) {
    if (_currentTile && _currentTile->sprite) _currentTile->sprite->SetAlpha(0);
    RunRoutine(Explode());
}

Routine ShortNoteExplosionTapEffect::Explode() {
    // A grade without particles completes at once, so the owner still gets its effect back.
    if (const auto burst = Burst()) {
        burst->Play();
        co_await Until([burst] { return !burst || !burst->IsAlive(); });
    }
    Complete();
}

void ShortNoteExplosionTapEffect::ResetState() {
    // Only the burst of the current grade can be active, as SetupEffect switched the others off.
    if (const auto burst = Burst()) {
        burst->StopAndClear();
        burst->Object()->SetActive(false);
    }
    ExplosionTileEffect::ResetState();
}

void ShortNoteExplosionTapEffect::Describe(TypeBuilder<ShortNoteExplosionTapEffect>& t) {
    t.Base<ExplosionTileEffect>();
    t.Field<&ShortNoteExplosionTapEffect::_precisionBasedEffects>();
}
REGISTER_COMPONENT(ShortNoteExplosionTapEffect);

}  // namespace gameplay
