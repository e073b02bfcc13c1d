/*
 * Two kinds of short tile that replace the fade of TileShort with hit effects of their own. The
 * first can carry an icon that follows the mood: a MoodChange message swaps it after a delay, and
 * enabling the tile takes the index held by GlobalService, so it starts with the current one.
 * Neither DoHitEffect calls the base version, so what TileShort and TileBase do there does not
 * happen for these tiles. Where they hide the picture, they do it through its alpha, which
 * TileShort::Setup sets back to 1.
 */
#include "gameplay/tiles/short/TileShortCustom.h"

#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/HitBox.h"
#include "player/session/GlobalService.h"
#include "themes/core/Indexed.h"

namespace gameplay {

using app::CorHelpers;

void TileShortCustom::OnCreate() {
    TileShort::OnCreate();
    app::MessageBus::Subscribe(app::MessageBusType::MoodChange, {this, &TileShortCustom::OnMoodChange});
    const auto& zone = app::Singleton::FeatureConfig()->PerfectZone;
    if (zone.Config().Type == config::PerfectZoneType::Button) FixColliderLayer();
}

// Of two boxes under a finger the one whose picture is in front is touched, so each box has an order.
void TileShortCustom::FixColliderLayer() {
    // A hit box that already has a renderer keeps it and its order, so calling this again adds
    // nothing.
    if (!hit_box || !sprite || hit_box->GetComponent<SpriteRenderer>()) return;
    // The renderer gets no picture and serves only to carry the order: over a sprite of order 3
    // the box gets 4.
    hit_box->Object()->AddComponent<SpriteRenderer>()->sortingOrder = sprite->sortingOrder + 1;
}

void TileShortCustom::OnEnable() {
    if (!useMoodChange) return;
    ShowIcon(true);
    ChangeBgMainSprite(player::GlobalService::Instance()->bgIdxMoodChange);
}

void TileShortCustom::ShowIcon(bool on) {
    if (iconSprite) iconSprite->Object()->SetActive(on);
}

void TileShortCustom::OnMoodChange(const app::Message& message) {
    const auto index = message.data.Get<int>();
    // Tests whether the message holds a number at all, so mood 0 passes as well.
    if (useMoodChange && index) RunRoutine(DelayChangeBG(timeChangeIcon, *index));
}

// Takes the index by value, since the message need not exist any more when the wait is over.
Routine TileShortCustom::DelayChangeBG(float delay, int index) {
    co_await Seconds(delay);
    ChangeBgMainSprite(index);
}

void TileShortCustom::ChangeBgMainSprite(int index) {
    if (mapIndexForIcon.empty()) return;
    // The mood's index is first turned into a place in the icon list, so several moods can share
    // an icon. A place outside that list leaves both pictures as they are.
    const int icon = themes::NearestEntry(mapIndexForIcon, index);
    if (!themes::HasIndex(moodChangeIcons, icon)) return;
    if (iconSprite) iconSprite->sprite = moodChangeIcons[icon];
    // Uses the same place but checks it again, because this list may be shorter than that of the
    // icons.
    if (touchSprite && themes::HasIndex(moodChangeTouchs, icon)) touchSprite->sprite = moodChangeTouchs[icon];
}

void TileShortCustom::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                            float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileShort::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    const auto camera = CurrentCamera ? CurrentCamera->Object() : nullptr;
    for (const auto& effect : effectObjects) effect.Setup(camera);
    // DoHitEffect hides the icon, and OnEnable does not run for a tile that is set up again while
    // still enabled.
    if (useMoodChange) ShowIcon(true);
}

void TileShortCustom::SetSize(float sizeX, float sizeY) {
    TileShort::SetSize(sizeX, sizeY);
    // These parts get the same size as the main picture, without the padding that TileShort
    // applies to the scale of its sprite.
    for (const auto& part : resizeWithMainSprite)
        if (part) CorHelpers::SetSize(part, PictureWidth(sizeX, sizeY), scaleTileY * sizeY);
}

void TileShortCustom::DoHitEffect(Vector3) {
    if (useMoodChange) ShowIcon(false);
    for (const auto& effect : effectObjects) effect.Hit(EffectPlace());
    if (!isSetalphaTile || !sprite) return;
    // The renderer is switched on and the alpha alone hides the picture. Without isSetalphaTile
    // the picture is left as it is.
    ShowMainSprite(true);
    sprite->SetAlpha(0);
}

void TileShortCustom::Describe(TypeBuilder<TileShortCustom>& t) {
    using T = TileShortCustom;
    t.Base<TileShort>();
    t.Fields<&T::effectObjects, &T::resizeWithMainSprite, &T::isSetalphaTile, &T::useMoodChange, &T::moodChangeIcons,
             &T::moodChangeTouchs, &T::mapIndexForIcon, &T::timeChangeIcon, &T::iconSprite, &T::touchSprite>();
}
REGISTER_COMPONENT(TileShortCustom);

void TileShortCustomMeow::SetBoxSize(float sizeX, float sizeY, float offsetY) {
    TileShort::SetBoxSize(sizeX, sizeY, offsetY);
    if (!spriteEffectOverLay || !sprite) return;
    // The height is 30 whatever sizeY is; only the width follows the box. The scale is taken from
    // the main picture below, so both are stretched alike.
    CorHelpers::SetSize(spriteEffectOverLay, sizeX, 30);
    // Invisible until DoHitEffect flashes it.
    spriteEffectOverLay->SetAlpha(0);
    spriteEffectOverLay->Object()->SetLocalScale(sprite->Object()->LocalScale());
}

void TileShortCustomMeow::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                                float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileShort::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    // As a child of the camera the effect no longer moves with the tile; DoHitEffect puts it at
    // the tile's place at the moment of the hit.
    if (FxHitTile && CurrentCamera) FxHitTile->Object()->SetParent(CurrentCamera->Object());
}

void TileShortCustomMeow::DoHitEffect(Vector3) {
    // The two fades run one after the other, so the flash takes 0.15 + 0.15 = 0.3 seconds and ends
    // invisible.
    if (spriteEffectOverLay)
        Sequence(this).Append(FadeTo(spriteEffectOverLay, 1, 0.15f)).Append(FadeTo(spriteEffectOverLay, 0, 0.15f));
    if (FxHitTile) {
        FxHitTile->Object()->SetPosition(EffectPlace());
        FxHitTile->Play();
    }
    if (sprite) sprite->SetAlpha(0);
}

void TileShortCustomMeow::Describe(TypeBuilder<TileShortCustomMeow>& t) {
    t.Base<TileShort>();
    t.Fields<&TileShortCustomMeow::FxHitTile, &TileShortCustomMeow::spriteEffectOverLay>();
}
REGISTER_COMPONENT(TileShortCustomMeow);

}  // namespace gameplay
