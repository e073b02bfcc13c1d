/*
 * Repaints tiles and a tint texture as the mood or the background changes. MoodChangeHandler
 * listens for MoodChange and hands the mood to Apply, while AutoInjectTintTexture and
 * ChangeSpriteByEvent listen for ChangeSprite, which carries a background's index. Objects that
 * appear between two messages start from the index kept in GlobalService, either on creation or
 * after a delay. A mood or index without an entry leaves the present look as it is.
 */
#include "themes/moods/MoodFollowers.h"

#include "app/LogV2.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/long/SpriteGradient.h"
#include "player/session/GlobalService.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/Indexed.h"
#include "themes/core/ThemeController.h"

namespace themes {

using app::MessageBus;
using app::MessageBusType;

namespace {

int BackgroundShownLast() { return player::GlobalService::Instance()->bgIdxMoodChange; }

}  // namespace

void MoodChangeHandler::OnCreate() {
    MessageBus::Subscribe(MessageBusType::MoodChange, {this, &MoodChangeHandler::OnMoodChange});
}

void MoodChangeHandler::OnEnable() {
    // Cleared at each enabling, so an object that is switched off and on again catches up anew.
    _isInitialized = false;
    RunRoutine(CatchUp());
}

Routine MoodChangeHandler::CatchUp() {
    co_await Seconds(delayTime);
    // A mood that arrived during the wait is newer than the stored index and must not be
    // overwritten by it.
    if (!_isInitialized) Apply(BackgroundShownLast());
}

void MoodChangeHandler::OnMoodChange(const app::Message& message) {
    const auto mood = message.data.Get<int>();
    // A message without a number does not count as a mood, so CatchUp still applies the stored
    // index.
    if (!mood) return;
    _isInitialized = true;
    Apply(*mood);
}

void MoodChangeHandler::Describe(TypeBuilder<MoodChangeHandler>& t) {
    t.Base<Component>();
    t.Field<&MoodChangeHandler::delayTime>();
}

// --- pictures

void SpriteMoodChangeData::Describe(TypeBuilder<SpriteMoodChangeData>& t) { t.Field<&SpriteMoodChangeData::Sprite>(); }

bool SpriteMoodChangeMapping::TrySetValue(int mood) const {
    // The result tells whether the mood has an entry, and it is true even when there is no
    // renderer to receive the sprite.
    if (!SpriteMoodMapping.Has(mood)) return false;
    if (Renderer) Renderer->sprite = SpriteMoodMapping.Get(mood).Sprite;
    return true;
}

void SpriteMoodChangeMapping::Describe(TypeBuilder<SpriteMoodChangeMapping>& t) {
    t.Fields<&SpriteMoodChangeMapping::Renderer, &SpriteMoodChangeMapping::SpriteMoodMapping>();
}

void TileVisualOnMoodChangeHandler::UpdateVisualMoodChange(int mood) {
    for (const auto& mapping : _tileSpriteMoodMapping) mapping.TrySetValue(mood);
    const auto core = gameplay::GamePlayCore::Instance();
    // The size follows after the sprites have been set, and it is set even if no mapping knew the
    // mood. Without a running GamePlayCore there are no measures to take, and the tile keeps its
    // size.
    if (_tileBase && core) _tileBase->SetSize(core->tileSizeX, core->tileSizeY);
}

void TileVisualOnMoodChangeHandler::Describe(TypeBuilder<TileVisualOnMoodChangeHandler>& t) {
    t.Base<MoodChangeHandler>();
    t.Fields<&TileVisualOnMoodChangeHandler::_tileBase, &TileVisualOnMoodChangeHandler::_tileSpriteMoodMapping>();
}
REGISTER_COMPONENT(TileVisualOnMoodChangeHandler);

// --- colours

void MoodColorPair::Describe(TypeBuilder<MoodColorPair>& t) { t.Fields<&MoodColorPair::top, &MoodColorPair::bottom>(); }

// As with the sprites, true means that the mood has colours, whether or not there is a gradient to
// take them.
bool GradientMoodMapping::TrySetMood(int mood) const {
    if (!MoodToColors.Has(mood)) return false;
    const auto [top, bottom] = MoodToColors.Get(mood);
    if (SpriteGradient) SpriteGradient->SetColorAndApply(top, bottom);
    return true;
}

void GradientMoodMapping::Describe(TypeBuilder<GradientMoodMapping>& t) {
    t.Fields<&GradientMoodMapping::SpriteGradient, &GradientMoodMapping::MoodToColors>();
}

void TileGradientOnMoodChangeHandler::OnCreate() {
    // The base subscribes to the message. The gradient is then set at once, so the tile does not
    // wait out delayTime in its old colours.
    MoodChangeHandler::OnCreate();
    UpdateGradient(BackgroundShownLast());
}

void TileGradientOnMoodChangeHandler::UpdateGradient(int mood) {
    // Writes one log line for each mapping that has the mood, so a single change can give several.
    for (const auto& mapping : _gradientMoodMappings)
        if (mapping.TrySetMood(mood)) app::LogV2::Log(Format("Tile gradient of mood {0}", mood));
}

void TileGradientOnMoodChangeHandler::Describe(TypeBuilder<TileGradientOnMoodChangeHandler>& t) {
    t.Base<MoodChangeHandler>();
    t.Field<&TileGradientOnMoodChangeHandler::_gradientMoodMappings>();
}
REGISTER_COMPONENT(TileGradientOnMoodChangeHandler);

// --- the sky as a texture

void AutoInjectTintTexture::OnCreate() {
    MessageBus::Subscribe(MessageBusType::ChangeSprite, {this, &AutoInjectTintTexture::OnMoodChangeSprite});
    // Without a renderer _material stays empty, and UpdateColorTintTexture then does nothing.
    if (const auto renderer = GetComponent<Renderer>()) _material = renderer->OwnMaterial();
}

void AutoInjectTintTexture::OnEnable() {
    const auto theme = _cosmeticController ? _cosmeticController->GetCurTheme() : nullptr;
    // Any link of this chain may be absent, and the material then keeps its last texture.
    if (theme && theme->bgSprite && theme->bgSprite->sprite)
        UpdateColorTintTexture(theme->bgSprite->sprite->GetTexture());
}

void AutoInjectTintTexture::OnMoodChangeSprite(const app::Message& message) {
    const auto theme = _cosmeticController ? _cosmeticController->GetCurTheme() : nullptr;
    // A message without a number reads as -1, which matches no sky, so the texture stays.
    if (const auto sky = theme ? EntryAt(theme->moodChangeBgs, message.data.Get<int>(-1)) : nullptr)
        UpdateColorTintTexture(sky->GetTexture());
}

void AutoInjectTintTexture::UpdateColorTintTexture(const Asset<Texture>& texture) {
    if (texture && _material) _material->SetTexture("_ColorTintTex", texture);
}

void AutoInjectTintTexture::Describe(TypeBuilder<AutoInjectTintTexture>& t) {
    t.Base<Component>();
    t.InjectOptional<&AutoInjectTintTexture::_cosmeticController>();
}
REGISTER_COMPONENT(AutoInjectTintTexture);

// --- a picture for each background

void ChangeSpriteByEvent::OnCreate() {
    MessageBus::Subscribe(MessageBusType::ChangeSprite, {this, &ChangeSpriteByEvent::OnMoodChangeSprite});
    // The tile begins with the background shown last and does not have to wait for the next
    // ChangeSprite.
    SetSpriteTile(BackgroundShownLast());
}

void ChangeSpriteByEvent::SetSpriteTile(int index) {
    // The range is tested first so that an index beyond the list keeps the present picture. With
    // three pictures, index 3 changes nothing.
    if (spriteTile && HasIndex(arrSprTile, index)) spriteTile->sprite = EntryAt(arrSprTile, index);
}

void ChangeSpriteByEvent::Describe(TypeBuilder<ChangeSpriteByEvent>& t) {
    t.Base<Component>();
    t.Fields<&ChangeSpriteByEvent::spriteTile, &ChangeSpriteByEvent::arrSprTile>();
}
REGISTER_COMPONENT(ChangeSpriteByEvent);

}  // namespace themes
