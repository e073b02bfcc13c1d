/*
 * Runs a tile whose one hit announces a mood change to the whole game, hides its parts and plays a
 * sound. The parts are transparent after OnCreate and again after the tap, and Setup makes them
 * visible, so a tile can serve one note after another.
 */
#include "gameplay/tiles/short/TileMoodChange.h"

#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"

namespace gameplay {

void TileMoodChange::OnCreate() {
    TileBase::OnCreate();
    ShowParts(false);
}

void TileMoodChange::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                           float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileBase::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    SetSize(sizeX, sizeY);
    trans->SetPosition(Vector2{x, y});
    // A tween still running on the sprite could overwrite the alpha that ShowParts sets below, so
    // it is ended first.
    KillTweens(sprite);
    sprite->SetEnabled(true);
    ShowParts(true);
    // Half the height above the tile's origin: a tile 300 high has its sign at 150.
    _centerSprite->Object()->SetLocalPosition(Vector2{0, sizeY / 2});
}

void TileMoodChange::SetSize(float sizeX, float sizeY) {
    for (const auto& part : {sprite, _frame})
        if (part) app::CorHelpers::SetSize(part, PictureWidth(sizeX, sizeY), sizeY);
}

void TileMoodChange::ShowParts(bool on) {
    for (const auto& part : {sprite, _frame, _centerSprite})
        if (part) part->SetAlpha(on ? 1 : 0);
    if (_appearParticleEffect) _appearParticleEffect->Object()->SetActive(on);
}

void TileMoodChange::Hit(Vector3 position) {
    if (isHit) return;
    TileBase::Hit(position);
    // The check above stops a second hit, this one a hit that the base did not accept. Only past
    // both is the mood announced.
    if (!isHit) return;
    OnTap();
    OnHitCompleted();
}

void TileMoodChange::OnTap() {
    const auto* code = noteData ? noteData->dataDic.Find("moodChangeCode") : nullptr;
    const int mood = code ? code->Get<int>(0) : 0;
    app::MessageBus::Announce({app::MessageBusType::MoodChange, mood});
    ShowParts(false);
    // If the entry of 0 is missing as well, Find gives null and the change goes without a sound.
    if (auto* sound = _tapSFXDict.Find(_tapSFXDict.Has(mood) ? mood : 0)) sound->PlayWithSong(-2);
}

void TileMoodChange::Describe(TypeBuilder<TileMoodChange>& t) {
    using T = TileMoodChange;
    t.Base<TileBase>();
    t.Fields<&T::_frame, &T::_centerSprite, &T::_appearParticleEffect, &T::_tapSFXDict>();
}
REGISTER_COMPONENT(TileMoodChange);

}  // namespace gameplay
