/*
 * Runs a board-wide tile that takes a single tap. Setup shows it without a mood change, so
 * SetMoodChange has to follow; its flag then decides whether the sign is shown and which sound a
 * hit plays. A hit hides the pictures at once, plays the sound and announces itself on the message
 * bus.
 */
#include "gameplay/tiles/wide/TileAllLaneStrong.h"

#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "gameplay/effects/EffectPlayer.h"
#include "gameplay/tiles/wide/WideTile.h"
#include "player/session/GlobalService.h"

namespace gameplay {

void TileAllLaneStrong::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                              float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileShort::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    CenterWideTile(*this);
    // Cleared before SetTileVisible reads it, or a reused tile would show the sign of an earlier
    // note.
    _isMoodChange = false;
    SetTileVisible(true);
}

void TileAllLaneStrong::SetMoodChange() {
    _isMoodChange = true;
    if (_musicNote) _musicNote->SetEnabled(true);
}

void TileAllLaneStrong::SetTileVisible(bool isVisible) {
    // A fade still running would overwrite the alpha set next.
    KillTweens(sprite);
    sprite->SetAlpha(isVisible ? 1 : 0);
    if (feverSprite) feverSprite->SetAlpha(isVisible ? 1 : 0);
    if (_spriteOverlay) _spriteOverlay->SetEnabled(isVisible);
    if (_musicNote) _musicNote->SetEnabled(isVisible && _isMoodChange);
}

void TileAllLaneStrong::SetSize(float sizeX, float sizeY) {
    const float ratio = player::GlobalService::Instance()->bIsIpadRatio() ? _ratioScaleTablet : _ratioScaleMoblie;
    const auto& picture = sprite->Object();
    app::CorHelpers::SetSize(sprite, _scaleX * sizeX, ratio * scaleTileY * sizeY);
    if (isUsePadding) picture->SetLocalScale(picture->LocalScale() * WithZ(paddingTile, 1));
    if (feverSprite) app::CorHelpers::SetSize(feverSprite, sizeX, scaleTileY * sizeY);
    if (centerEffectWhenHit) centerEffectWhenHit->Object()->SetPosition(trans->Position().XY() + Vector2{0, sizeY / 2});
    if (const auto stretch = picture->LocalScale(); _musicNote && stretch.x != 0) {
        // The sign inherits the main sprite's stretch, so its x scale cancels the difference: a
        // sprite scaled 4 by 2 and a sign with y scale 1 give 1 * 2 / 4 = 0.5, drawn 2 wide and 2
        // high. A stretch of 0 in x would divide by zero.
        const auto& sign = _musicNote->Object();
        app::CorHelpers::SetLocalScaleX(sign, sign->LocalScale().y * stretch.y / stretch.x);
    }
}

void TileAllLaneStrong::SetBoxSize(float sizeX, float sizeY, float) {
    const float stretch = sprite->Object()->Scale().y;
    // The height is divided by the sprite's world scale: sizeY 6, _scaleY 1 and a scale of 2 pass
    // on 3. At a scale of 0 or less the box stays as it was.
    if (stretch > 0) TileShort::SetBoxSize(_scaleX * sizeX, _scaleY * sizeY / stretch, _offSetY);
}

float TileAllLaneStrong::GetYTop() const { return TopOfWideTile(*this); }

void TileAllLaneStrong::DoHitEffect(Vector3 position) {
    TileShort::DoHitEffect(position);
    SetTileVisible(false);
    PlaySoundEffect();
    app::MessageBus::Announce({app::MessageBusType::AllLaneStrongHit, 1});
}

void TileAllLaneStrong::PlaySoundEffect() {
    constexpr float BelowTheSong = -6;  // dB
    // A mood change sounds whatever the feature says; the ordinary sound needs both the feature
    // and its SfxEnabled.
    if (_isMoodChange) return _moodChangeSfx.PlayWithSong(BelowTheSong);
    const auto& feature = app::Singleton::FeatureConfig()->AllLaneStrongConfig;
    if (feature.IsEnabled() && feature.Config().SfxEnabled) _allLaneStrongSfx.PlayWithSong(BelowTheSong);
}

void TileAllLaneStrong::Describe(TypeBuilder<TileAllLaneStrong>& t) {
    using T = TileAllLaneStrong;
    t.Base<TileShort>();
    t.Fields<&T::_moodChangeSfx, &T::_allLaneStrongSfx, &T::_spriteOverlay, &T::_musicNote, &T::_scaleX, &T::_scaleY,
             &T::_offSetY, &T::_ratioScaleMoblie, &T::_ratioScaleTablet>();
}
REGISTER_COMPONENT(TileAllLaneStrong);

}  // namespace gameplay
