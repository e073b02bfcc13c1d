/*
 * Carries a tile from note to note: OnCreate finds its parts once, and Setup wipes the state of
 * the last note before each new one. UpdatePosition notes when the tile passes the sync line. A
 * press runs through OnPointerDown, OnHit and Hit, which marks the tile, plays its effects and
 * tells listeners; lifting or leaving ends the hold. The fields finger, isHit and _isHold decide
 * together what a later touch may still do.
 */
#include "gameplay/tiles/TileBase.h"

#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/ConfigManager.h"
#include "config/GameSettingInitial.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/GMTool.h"
#include "engine/base/Color.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/EffectPlayer.h"
#include "gameplay/effects/HapticFeedbackController.h"
#include "gameplay/tiles/TileGlossController.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"

namespace gameplay {

Static<Ref<Camera>> TileBase::CurrentCamera;

void TileBase::OnCreate() {
    trans = Object();
    trans->SetPosition(Vector2::Zero);
    if (!hit_box && sprite) {
        hit_box = sprite->GetComponent<HitBox>();
        SetEnableHitbox(!devtools::GMTool::useTouchAssistant);
    }
    // SetBoxSize overwrites the offset, so the sideways part that the box came with is kept here.
    if (hit_box) hit_offset_cache = hit_box->offset;
    if (const auto fever = FeverModeController::VariantOfPlayer()) {
        // A fever variant without the slice animation makes the tile ignore fever messages; a tile
        // that ignored them before goes on doing so.
        ignoreFeverMess |= !fever->needSliceAnim;
        if (!effFeverMode) effFeverMode = Instantiate("gameplay/tiles/FeverTouch", Object());
    }
    if (feverSprite)
        app::MessageBus::Subscribe(app::MessageBusType::FeverModeColor, {this, &TileBase::OnFeverModeActivate});
    if (config::GameSettingInitial::Instance()->bDevMode)
        app::MessageBus::Subscribe(app::MessageBusType::CreativeThemeChange, {this, &TileBase::OnCreativeMessage});
    if (positionEffectWhenHit) positionEffectWhenHit->Clear();
    if (centerEffectWhenHit) centerEffectWhenHit->Clear();
}

void TileBase::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
                     const Ref<SceneObject>& syncLine, int index, float) {
    noteData = note;
    shownType = note ? note->type : NoteDataType::Single;
    startX = x;
    startY = y;
    tileSizeX = sizeX;
    tileSizeY = sizeY;
    cameraSpeed = speed;
    currentScale = scale;
    syncPos = syncLine;
    globalIndex = index;
    reachedSync = reachedSyncThisFrame = isHit = isShieldHit = isEntered = dragHitWrong = _isHold = false;
    dragHitCount = bonus = 0;
    finger = Nobody;
    // Partners have to be joined after both were set up, since a link made earlier is lost here.
    dual_tile = nullptr;
    contentSize = {sizeX, sizeY};
    SetEnableHitbox(true);
    if (hit_box) hit_box->rank = HitRank::Normal;
    const int order = note ? note->noteOrder : index;
    // Gives notes slightly different depths, so that overlapping tiles don't tie: order 300 lies
    // at 0.00003.
    trans->SetZ(order * 0.0000001);
    if (devtools::GMTool::isShowDebugLine) DrawDebugTileNumber(order);
    Show(effFeverMode, false);
    Show(endHitEffect, false);
    if (feverSprite && !ignoreFeverMess) {
        const auto core = GamePlayCore::Instance();
        feverSprite->SetAlpha(1);
        // A tile that is set up in the middle of fever has missed the message that started it, so
        // the state is asked for here.
        Show(feverSprite->Object(), core && core->IsInFeverMode());
    }
}

void TileBase::SetEnableHitbox(bool enable) {
    if (hit_box) hit_box->SetEnabled(enable);
}

void TileBase::SetBoxSize(float sizeX, float sizeY, float offsetY) {
    if (!hit_box) return;
    // The scale of the object widens the box as well, so it is taken out first: a wanted width of
    // 2 at scale 0.5 is stored as 4.
    if (hit_box->GetComponent<SpriteRenderer>()) sizeX /= hit_box->Object()->Scale().x;
    hit_box->size = {sizeX, sizeY};
    hit_box->offset = {hit_offset_cache.x, offsetY};
    if (showDebugLine) DrawDebugLine();
}

// Sideways the box is centred on the tile: at x 3 with width 2 it takes 2 to 4. Upwards it ends at
// its height, and there is no lower limit.
bool TileBase::IsInsideBox(Vector3 point) const {
    if (!hit_box) return false;
    const auto place = trans->Position();
    return std::abs(point.x - place.x) <= hit_box->size.x / 2 && point.y <= place.y + hit_box->size.y;
}

void TileBase::UpdatePosition(float deltaTime, float) {
    previousDeltaTime = deltaTime;
    // True for one frame only, so it is worked out before reachedSync is latched. With the sync
    // line at y -2 and a tile 4 high, that is the first frame at or below -3.
    reachedSyncThisFrame = !reachedSync && trans->Position().y <= syncPos->Position().y - 0.25f * tileSizeY;
    reachedSync |= reachedSyncThisFrame;
}

void TileBase::SetSize(float sizeX, float sizeY) {
    tileSizeX = sizeX;
    tileSizeY = sizeY;
    InvokeOnSizeChanged();
}

void TileBase::SetLengthSpriteLong(float) { OnSizeChanged.Raise(); }

// In the second part of the first song only the marked note can be touched.
bool TileBase::IsLockedByTutorial(const NoteData* note) {
    const auto profile = player::PlayerDataService::Instance();
    const auto& flow = config::ConfigManager::Instance()->configsFrb->TutorialFlow;
    // Locks a tile only while the flow has phases, the tutorial isn't done and its step is 0. A
    // tile without a note counts as unmarked and is locked too.
    return flow && flow->phases && !(note && note->tutorial2_firstNote) && !profile->isTutorialDone() &&
           profile->Tutorial2Step() == 0;
}

void TileBase::OnPointerDown(const PointerEvent& event) {
    const auto core = GamePlayCore::Instance();
    // Leaves before anything is stored, so a refused press is neither counted nor given the tile.
    if ((core && core->lockTap) || IsLockedByTutorial(noteData.Get())) return;
    *Counter::touches += Touches::Count();
    // Until the hit the latest finger owns the tile. Afterwards a second one can't take it from
    // the first, but a new one may once the first is gone.
    if (!isHit || finger == Nobody) finger = event.finger;
    // Holds just for the call of OnHit and is 0 otherwise, so that a hit from elsewhere doesn't
    // inherit the value of this press.
    sunkBeforePress = core ? core->ScrolledBefore(event) : 0;
    OnHit(event);
    sunkBeforePress = 0;
}

void TileBase::OnHit(const PointerEvent& event) {
    const auto core = GamePlayCore::Instance();
    if (isHit) {
        // After an interruption any touch of the board lets the song go on.
        if (core && core->IsPausedByInterupt()) core->UnPauseInterup();
        // OnPointerDown may just have given this finger a tile that is done. Letting it go keeps
        // its lifting from raising OnTileHit_PointerUp.
        if (!IsHold() && finger == event.finger) finger = Nobody;
        return;
    }
    if (core && core->IsInFeverMode()) Show(effFeverMode, true);
    Hit(event.press.world);
}

void TileBase::Hit(Vector3 position) {
    if (isShieldHit || player::GlobalService::Instance()->isBlockOnFreeRevive) return;
    isHit = isEntered = true;
    SetIsHold(true);
    _positionOnHit = PositionAtPress();
    // The custom logic sees the tile as hit and held, with the press position stored, and may take
    // isHit back. Then the rank stays as it was, and no effect is played and no listener told.
    if (checkHitTileCustomLogic) isHit = checkHitTileCustomLogic->ShoudBeCountAsHit(this, position);
    if (isHit) {
        if (hit_box) hit_box->rank = HitRank::Done;
        DoHitEffect(position);
        OnTileHit_PointerDown.Raise(this, position);
    }
    if (showDebugLine) ShowDebugHit(position);
    const auto core = GamePlayCore::Instance();
    if (isHit && endHitEffect && !app::Singleton::FeatureConfig()->NewDefaultTheme.IsEnabled() && core &&
        core->GetVFXState(app::VfxId::TapEffect))
        Show(endHitEffect, true);
}

void TileBase::DoHitEffect(Vector3 position) {
    if (positionEffectWhenHit) {
        const auto place = trans->Position();
        // Keeps the effect within the tile when the touch is near or past its edge: with width 3.5
        // the reach is 1, so a touch at x 3.4 on a tile at 2 shows it at 3.
        const float reach = tileSizeX / 3.5f;
        positionEffectWhenHit->Object()->SetPosition(
            Vector3{std::clamp(position.x, place.x - reach, place.x + reach), position.y, place.z});
        positionEffectWhenHit->Play();
    }
    if (centerEffectWhenHit) centerEffectWhenHit->Play();
    OnDoHitEffect.Raise(position);
}

void TileBase::OnPointerUp(const PointerEvent& event) {
    if (event.finger != finger) return;
    finger = Nobody;
    // Raised before the hold ends, so listeners can still tell whether the tile was held up to
    // now.
    if (isHit) OnTileHit_PointerUp.Raise(this, event.now.world);
    SetIsHold(false);
}

void TileBase::OnPointerExit(const PointerEvent& event) {
    // The finger stays the owner, so lifting it later still raises OnTileHit_PointerUp.
    if (event.finger == finger) SetIsHold(false);
}

void TileBase::SetIsHold(bool hold) {
    _isHold = hold;
    // Runs even if there was no hold: a finger that leaves the tile and is then lifted gets here
    // twice, so OnHoldStop has to bear repeats.
    if (!hold) OnHoldStop();
}

Routine TileBase::HoldTick() {
    const auto core = GamePlayCore::Instance();
    if (!core || !core->featureTileLongHoldTickEnalbe) co_return;
    const float unit = core->NoteTimeUnit();
    const float ticksInUnit = core->CurrentScale() * core->featureTileLongHoldTickConfig->TimeTickMultiplier;
    // The unit is in milliseconds, the wait in seconds: a unit of 500 with 4 ticks gives 0.125.
    // Without usable values it is 0.2.
    const float wait = unit > 1 && ticksInUnit > 0 ? unit / 1000 / ticksInUnit : 0.2f;
    // Frames are coarser than ticks: counted from each other, a slow phone would score less.
    double next = Time::Game();
    while (IsHold()) {
        if (!core->isPlaying) {
            co_await NextFrame();
            // Moves the schedule along with the clock while the song stands still, so that no
            // missed ticks are made up for afterwards.
            next = Time::Game();
            continue;
        }
        next += wait;
        // Waits for the rest only: with ticks 0.1 apart, a frame that comes 0.03 late makes the
        // next wait 0.07.
        co_await Seconds(next - Time::Game());
        OnTileHold.Raise(this, PositionOnHit());
    }
}

void TileBase::HapticOfHeldTile() {
    const auto& haptic = app::Singleton::FeatureConfig()->NoteHapticFeedBack;
    if (haptic.IsEnabled() && haptic.Config().HapticLongNote != config::NoteHapticCondition::Off)
        Haptic(HapticFeedbackController::GetMMHapticTypes(haptic.Config().DefaultHapticTypeConfig));
}

Vector2 TileBase::MainSpriteSize() const {
    if (!sprite) return contentSize;
    const auto bounds = sprite->Bounds();
    return {bounds.width, bounds.height};
}

void TileBase::ShowMainSpriteOutsideFever() {
    // Goes by whether the fever picture is active now, so call this after that one was switched.
    if (sprite) sprite->SetEnabled(ignoreFeverMess || !feverSprite || !feverSprite->Object()->IsActive());
}

void TileBase::BlinkMainSprite() {
    if (!sprite) return;
    KillTweens(sprite);
    // The fade leads to 0.1, so full alpha is put back at the end. A blink cut short never gets
    // there, but the one replacing it does.
    FadeTo(sprite, 0.1f, 0.2f).Loop(3).OnComplete(sprite, [sprite = sprite] { sprite->SetAlpha(1); });
}

bool TileBase::IsYInsideTouchableRange(Vector3 point) const {
    return point.y >= trans->Position().y && point.y <= GetYTop();
}

bool TileBase::IsLongSfxNote() const {
    return noteData && (noteData->type == NoteDataType::Multi_Sfx || noteData->type == NoteDataType::Dual_Multi_Sfx);
}

void TileBase::Haptic(HitPrecision, std::optional<HapticTypes> type) { Haptic(type); }

void TileBase::Haptic(std::optional<HapticTypes> type) {
    const auto controller = HapticFeedbackController::Instance();
    // Without a type of its own, the tile gets the controller's usual tile haptic.
    type ? controller->Haptic(*type) : controller->TileHaptic();
}

void TileBase::ShieldHit(Vector3 position) {
    // Hit refuses the tile from now on, until Setup clears the mark; isHit itself isn't touched.
    isShieldHit = true;
    OnShieldHit.Raise(this, position);
}

void TileBase::OnFeverModeActivate(const app::Message& message) {
    if (!ignoreFeverMess && feverSprite) Show(feverSprite->Object(), IsFeverColor(message));
}

bool TileBase::IsFeverColor(const app::Message& message) {
    // White stands for no fever, and a message without a colour is read as white.
    return message.data.Get<Color>(Color::White) != Color::White;
}

void TileBase::OnCreativeMessage(const app::Message& message) {
    if (const auto drawings = message.data.Get<app::CreativeThemeChangeEventData>()) OnCreativeThemeChange(*drawings);
}

void TileBase::OnCreativeThemeChange(const app::CreativeThemeChangeEventData& drawings) {
    if (!drawings.tileShortSprite || !sprite) return;
    sprite->sprite = drawings.tileShortSprite;
    // The numbers stay the same, but SetSize announces them again so that the new picture can be
    // fitted. At width 0 there is no size to announce.
    if (tileSizeX != 0) SetSize(tileSizeX, tileSizeY);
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
