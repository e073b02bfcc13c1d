/*
 * Adapts short and long tiles to single themes through a few hooks of their base classes. Setup
 * brings a tile to its fresh look, DoHitEffect changes it when it is hit, and the long kinds redo
 * their dots, hit box or middle line when their length or box is set. Each override calls the base
 * first and then changes what the base has left.
 */
#include "gameplay/tiles/themed/ThemedTiles.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/HitBox.h"

namespace gameplay {

void TileLongSquidGame::Describe(TypeBuilder<TileLongSquidGame>& t) {
    t.Base<TileLongDefault>();
    t.Field<&TileLongSquidGame::offsetYDivisor>();
}
REGISTER_COMPONENT(TileLongSquidGame);

// --- dotted

// Dots that a longer note has left would float above this one, so they are hidden.
void TileLongAnime::SetLengthSpriteLong(float length) {
    constexpr float Distance = 3;
    TileLongDefault::SetLengthSpriteLong(length);
    if (!_noteLongDot) return;
    std::size_t used = 0;
    // Dots stand 3 apart from the circle up to, but not at, the length: with the circle at 0 and a
    // length of 10 they go to 3, 6 and 9, and a length of 9 leaves 3 and 6.
    for (float y = (spriteCircle ? spriteCircle->Object()->LocalPosition().y : 0) + Distance; y < length;
         y += Distance) {
        // A dot is made only when the list is too short and is kept for later lengths, so the list
        // grows to what the longest note needed.
        if (used == _noteLongDotList.size()) _noteLongDotList.push_back(Instantiate(_noteLongDot, Object()));
        _noteLongDotList[used++]->SetLocalPosition(Vector3{0, y, 0});
    }
    for (std::size_t i = 0; i < _noteLongDotList.size(); ++i) _noteLongDotList[i]->SetActive(i < used);
}

void TileLongAnime::Describe(TypeBuilder<TileLongAnime>& t) {
    t.Base<TileLongDefault>();
    t.Field<&TileLongAnime::_noteLongDot>();
}
REGISTER_COMPONENT(TileLongAnime);

// --- round and long

void TileLongCircular::SetBoxSize(float sizeX, float sizeY, float offsetY) {
    TileLongDefault::SetBoxSize(sizeX, sizeY, offsetY);
    FixHitBoxSize(sizeX, sizeY, offsetY);
    UpdateTile();
}

void TileLongCircular::FixHitBoxSize(float sizeX, float sizeY, float offsetY) {
    if (!hit_box || !sprite) return;
    const auto scale = sprite->Object()->LocalScale();
    // The sizes are divided by the sprite's scale, so that a box under that scale comes out at the
    // size asked for: 4.8 at a scale of 2 is stored as 2.4. Neither part of the scale may be zero.
    hit_box->size = {sizeX / scale.x, sizeY / scale.y};
    hit_box->offset.y = offsetY / scale.y;
}

void TileLongCircular::UpdateTile() {
    // The middle line keeps its drawn width and takes its length from the distance between
    // spriteLine and the top of the tile.
    middleLineSprite->size = {middleLineSprite->DrawnSize().x, GetYTop() - spriteLine->Object()->Position().y};
    app::CorHelpers::SetLocalY(middleLineSprite->Object(), 1);
}

void TileLongCircular::Describe(TypeBuilder<TileLongCircular>& t) {
    t.Base<TileLongDefault>();
    t.Field<&TileLongCircular::middleLineSprite>();
}
REGISTER_COMPONENT(TileLongCircular);

// --- with a sign

void TileShortCapybara::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                              float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileShort::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    // Undoes the 0.2 that DoHitEffect leaves, in case the tile is set up for another note.
    _capyBaraIconDecor->SetAlpha(1);
}

void TileShortCapybara::DoHitEffect(Vector3 position) {
    TileShort::DoHitEffect(position);
    _capyBaraIconDecor->SetAlpha(0.2f);
}

void TileShortCapybara::Describe(TypeBuilder<TileShortCapybara>& t) {
    t.Base<TileShort>();
    t.Field<&TileShortCapybara::_capyBaraIconDecor>();
}
REGISTER_COMPONENT(TileShortCapybara);

// --- those that vanish

void TileShortBoy::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                         float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileShort::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    TapVFX.Setup(CurrentCamera ? CurrentCamera->Object() : nullptr);
}

void TileShortBoy::DoHitEffect(Vector3 position) {
    // The base must go first: the fade it starts is stopped below, and would otherwise go on
    // changing the alpha after it is set to 0.
    TileShort::DoHitEffect(position);
    KillTweens(sprite);  // the plain tile's fade
    sprite->SetAlpha(0);
    TapVFX.Hit(EffectPlace());
}

void TileShortBoy::Describe(TypeBuilder<TileShortBoy>& t) {
    t.Base<TileShort>();
    t.Field<&TileShortBoy::TapVFX>();
}
REGISTER_COMPONENT(TileShortBoy);

void TileShortCircular::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                              float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileShortBoy::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    // A hit hides the line, so each new note has to show it again.
    dotLine->SetActive(true);
}

void TileShortCircular::DoHitEffect(Vector3 position) {
    TileShortBoy::DoHitEffect(position);
    dotLine->SetActive(false);
}

void TileShortCircular::Describe(TypeBuilder<TileShortCircular>& t) {
    t.Base<TileShortBoy>();
    t.Field<&TileShortCircular::dotLine>();
}
REGISTER_COMPONENT(TileShortCircular);

}  // namespace gameplay
