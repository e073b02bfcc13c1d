#include "gameplay/tiles/TileBase.h"

#include "app/MessageBus.h"
#include "engine/base/Color.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/EffectPlayer.h"
#include "gameplay/effects/HapticFeedbackController.h"
#include "gameplay/tiles/TileGlossController.h"

namespace gameplay {

Static<Ref<Camera>> TileBase::CurrentCamera;

void TileBase::OnCreate() {
    trans = Object();
    trans->SetPosition(Vector2::Zero);
    if (!hit_box && sprite) hit_box = sprite->GetComponent<HitBox>();
    if (hit_box) hit_offset_cache = hit_box->offset;
    if (feverSprite)
        app::MessageBus::Instance()->Subscribe(app::MessageBusType::FeverModeColor,
                                               {this, &TileBase::OnFeverModeActivate});
    if (positionEffectWhenHit) positionEffectWhenHit->Clear();
    if (centerEffectWhenHit) centerEffectWhenHit->Clear();
}

void TileBase::OnDestroy() {}

void TileBase::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
                     const Ref<SceneObject>& syncLine, int index, float) {
    noteData = note;
    startX = x;
    startY = y;
    tileSizeX = sizeX;
    tileSizeY = sizeY;
    cameraSpeed = speed;
    currentScale = scale;
    syncPos = syncLine;
    globalIndex = index;
    reachedSync = reachedSyncThisFrame = isHit = isShieldHit = isEntered = dragHitWrong = false;
    dragHitCount = bonus = 0;
    dual_tile = nullptr;
    contentSize = {sizeX, sizeY};
    SetEnableHitbox(true);
    trans->SetZ(note->noteOrder * 0.0000001);
    if (effFeverMode) effFeverMode->SetActive(false);
    if (endHitEffect) endHitEffect->SetActive(false);
    if (feverSprite && !ignoreFeverMess) {
        const auto core = GamePlayCore::Instance();
        feverSprite->Object()->SetActive(core && core->IsInFeverMode());
    }
}

void TileBase::SetEnableHitbox(bool enable) {
    if (hit_box) hit_box->SetEnabled(enable);
}

void TileBase::SetBoxSize(float sizeX, float sizeY, float offsetY) {
    if (!hit_box) return;
    if (hit_box->GetComponent<SpriteRenderer>()) sizeX /= hit_box->Object()->Scale().x;
    hit_box->size = {sizeX, sizeY};
    hit_box->offset = {hit_offset_cache.x, offsetY};
}

bool TileBase::IsInsideBox(Vector3 point) const {
    if (!hit_box) return false;
    const auto place = trans->Position();
    return std::abs(point.x - place.x) <= hit_box->size.x / 2 && point.y <= place.y + hit_box->size.y;
}

void TileBase::UpdatePosition(float deltaTime, float) {
    previousDeltaTime = deltaTime;
    reachedSyncThisFrame = !reachedSync && trans->Position().y <= syncPos->Position().y - 0.25f * tileSizeY;
    reachedSync |= reachedSyncThisFrame;
}

void TileBase::SetSize(float sizeX, float sizeY) {
    tileSizeX = sizeX;
    tileSizeY = sizeY;
    InvokeOnSizeChanged();
}

void TileBase::SetLengthSpriteLong(float) { OnSizeChanged.Raise(); }

void TileBase::OnPointerDown(const PointerEvent& event) {
    const auto core = GamePlayCore::Instance();
    if (core && core->lockTap) return;
    *Counter::touches += Touches::Count();
    OnHit(event);
}

void TileBase::OnHit(const PointerEvent& event) {
    if (isHit) return;
    const auto core = GamePlayCore::Instance();
    if (effFeverMode && core && core->IsInFeverMode()) effFeverMode->SetActive(true);
    Hit(event.press.world);
}

void TileBase::Hit(Vector3 position) {
    if (isShieldHit) return;
    isHit = isEntered = true;
    SetIsHold(true);
    _positionOnHit = trans->Position();
    if (checkHitTileCustomLogic) isHit = checkHitTileCustomLogic->ShoudBeCountAsHit(this, position);
    if (!isHit) return;
    DoHitEffect(position);
    OnTileHit_PointerDown.Raise(this, position);
}

void TileBase::DoHitEffect(Vector3 position) {
    if (positionEffectWhenHit) {
        const auto place = trans->Position();
        const float reach = tileSizeX / 3.5f;
        positionEffectWhenHit->Object()->SetPosition(
            Vector3{std::clamp(position.x, place.x - reach, place.x + reach), position.y, place.z});
        positionEffectWhenHit->Play();
    }
    if (centerEffectWhenHit) centerEffectWhenHit->Play();
    OnDoHitEffect.Raise(position);
}

void TileBase::OnPointerUp(const PointerEvent& event) {
    if (!isHit) return;
    OnTileHit_PointerUp.Raise(this, event.now.world);
    SetIsHold(false);
}

void TileBase::OnPointerExit(const PointerEvent&) { SetIsHold(false); }

void TileBase::SetIsHold(bool hold) {
    _isHold = hold;
    if (!hold) OnHoldStop();
}

bool TileBase::IsTotallyOutOfScreen(float bottomY) const { return trans->Position().y < bottomY; }
bool TileBase::IsTouchableAreaOutOfScreen(float bottomY) const { return trans->Position().y < bottomY; }

bool TileBase::IsLongSfxNote() const {
    return noteData && (noteData->type == NoteDataType::Multi_Sfx || noteData->type == NoteDataType::Dual_Multi_Sfx);
}

void TileBase::Haptic(HitPrecision, std::optional<HapticTypes> type) { Haptic(type); }

void TileBase::Haptic(std::optional<HapticTypes> type) {
    const auto controller = HapticFeedbackController::Instance();
    type ? controller->Haptic(*type) : controller->TileHaptic();
}

void TileBase::ShieldHit(Vector3 position) {
    isShieldHit = true;
    OnShieldHit.Raise(this, position);
}

void TileBase::OnFeverModeActivate(const app::Message& message) {
    if (ignoreFeverMess || !feverSprite) return;
    feverSprite->Object()->SetActive(message.data.Get<Color>(Color::White) != Color::White);
}

void TileBase::UpdateLanePos(int newLane, float newStartX) {
    lane = newLane;
    startX = newStartX;
    auto place = trans->Position();
    place.x = newStartX;
    trans->SetPosition(place.XY());
}

void TileBase::Describe(TypeBuilder<TileBase>& t) {
    t.Base<Component>();
    t.Fields<&TileBase::sprite, &TileBase::hit_box, &TileBase::effFeverMode, &TileBase::feverSprite,
             &TileBase::endHitEffect, &TileBase::positionEffectWhenHit, &TileBase::centerEffectWhenHit,
             &TileBase::glossController>();
}

}  // namespace gameplay
