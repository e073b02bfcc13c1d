/*
 * Lays a copy of a tile's picture over the tile and offers derived overlays the steps to build a
 * mark from. A derived SetUp hangs the overlay on the tile, then sets the size, covers the picture
 * and places the sign. SetupCenterSprite reads the height that SetSize stored and the place and
 * scale of the copy that Cover prepares, so it has to come after both.
 */
#include "gameplay/tiles/overlays/TileMarkOverlay.h"

#include "app/kit/CorHelpers.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/long/TileLong.h"
#include "gameplay/tiles/short/TileShort.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

void TileMarkOverlay::SetUp(const Ref<TileBase>& tile) {
    TileOverlay::SetUp(tile);
    Object()->SetParent(tile->Object(), Keep::Local);
    Object()->SetLocalPosition(Vector3::Zero);
}

Ref<SpriteRenderer> TileMarkOverlay::PictureOf(const Ref<TileBase>& tile) {
    if (const auto held = tile.As<TileLong>()) return held->spriteLong;
    return tile.As<TileShort>() ? tile->sprite : nullptr;
}

void TileMarkOverlay::Cover(const Ref<SpriteRenderer>& picture) {
    if (picture) {
        app::SpriteRendererExtensions::CopyProperties(_sprite, picture);
    } else {
        _sprite->sprite = nullptr;  // of the tile that it marked before
        _sprite->sortingOrder = 0;
        _sprite->Object()->SetLocalPosition(Vector3::Zero);
        _sprite->Object()->SetLocalScale({0.9f, 1, 1});  // as the board stretches the pictures of tiles
    }
    // Counts for both branches: a copy ends one order above its picture, and an overlay without a
    // picture ends at order 1.
    ++_sprite->sortingOrder;
}

void TileMarkOverlay::SetSize(float sizeX, float sizeY) {
    slotHeight = sizeY;
    _sprite->size = {sizeX, sizeY};
    if (_frame) _frame->size = {_frame->DrawnSize().x, sizeY};
}

void TileMarkOverlay::SetupCenterSprite() {
    const auto copy = _sprite->Object();  // that of a body which hangs from its upper end lies there
    // The middle of the slot as seen from the copy, divided by the copy's scale because the sign
    // hangs on the copy and is stretched with it. A slot of 400, a copy at y 100 and a scale of 2
    // give (200 - 100) / 2 = 50. With a scale of 0 the sign stays where it was.
    const float stretch = copy->LocalScale().y, height = slotHeight / 2 - copy->LocalPosition().y;
    if (stretch != 0) _centerSprite->Object()->SetLocalPosition(Vector3{0, height / stretch, 0});
}

void TileMarkOverlay::PlayOneOf(std::vector<MoodChangeTapAudioData>& sounds, float aboveSongDB) {
    const auto core = GamePlayCore::Instance();
    if (sounds.empty() || !core) return;
    auto& sound = Random::Pick(sounds);
    if (!sound.Clip) return;
    // In amplitude -20 dB is 10^(-20/20) = 0.1. With aboveSongDB at -6 the sound is asked to lie
    // 26 dB below the song's average.
    constexpr float Tenth = -20;  // dB
    songs::AudioEffectManager::Instance()->PlaySoundOneShot(
        sound.Clip, sound.VolumeFor(core->CurrengSongAVGdB() + aboveSongDB + Tenth), 1,
        songs::FadeAudioData{0.5f, 0.2f});
}

void TileMarkOverlay::Describe(TypeBuilder<TileMarkOverlay>& t) {
    t.Base<TileOverlay>();
    t.Fields<&TileMarkOverlay::_sprite, &TileMarkOverlay::_frame, &TileMarkOverlay::_centerSprite>();
}

}  // namespace gameplay
