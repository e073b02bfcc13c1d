/*
 * Sets up and animates the tile that offers to go on, and reports touches through its events
 * without deciding what follows. Refresh prepares it for one offer: it sizes the faces, puts the
 * tile on the hit line and may start a pulse; UpdateProgress then moves the fill through
 * SpriteFill. Pulse and press both animate the scale of the same object, so each kills the running
 * tweens first. The overlay behind the tile takes its position from the same hit line.
 */
#include "gameplay/core/revive/older/ReviveTile.h"

#include "analytics/AnalyticsHelper.h"
#include "app/kit/CorHelpers.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ReviveConfig.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/big/BigTile.h"
#include "player/session/GlobalService.h"
#include "songs/Session.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

using analytics::AnalyticsHelper;
using config::ABName;
using config::AbtestController;

namespace {

const config::GameConfigFirebase& ReviveSettings() { return *config::ConfigManager::Instance()->configsFrb; }

// Without a board or a session the count is 0, as if the song had not been continued yet.
int ContinueCount() {
    const auto core = GamePlayCore::Instance();
    return core && core->session ? core->session->NumContinue : 0;
}

}  // namespace

// A big tile counts as lane 0. For a Dual_Multi note the inner lanes move to the outer lane on the
// other side: lane 2 becomes 0 and lane 1 becomes 3, while other lanes stay.
int LaneOfOffer(const Ref<TileBase>& tile) {
    const int lane = tile.As<BigTile>() ? 0 : tile->lane;
    if (tile->noteData->type != NoteDataType::Dual_Multi) return lane;
    return lane == 2 ? 0 : lane == 1 ? 3 : lane;
}

// --- the fill

void SpriteFill::OnCreate() {
    // A renderer set in the scene wins over the one on this object.
    if (!spriteRenderer) spriteRenderer = GetComponent<SpriteRenderer>();
}

void SpriteFill::SetFill(float value) {
    const auto material = spriteRenderer ? spriteRenderer->material : nullptr;
    // Compares with the material's value, not with the fill field, so the field changes only when
    // a value is really written.
    if (!material || material->GetFloat("_Fill") == value) return;
    fill = value;
    material->SetFloat("_Fill", value);
}

void SpriteFill::Describe(TypeBuilder<SpriteFill>& t) {
    t.Base<Component>();
    t.Fields<&SpriteFill::spriteRenderer, &SpriteFill::fill>();
}
REGISTER_COMPONENT(SpriteFill);

// --- the tile

void ReviveTile::Refresh(ReviveType type, int lane, const Ref<Camera>& cam, bool showProgress, int) {
    const auto core = GamePlayCore::Instance();
    // Without a board there is neither a size nor a place for the tile, so it is left as it was.
    if (!core) return;
    Object()->SetActive(true);
    Show(restartBtn, IsRestartReviveEnabled());
    if (type == ReviveType::Free)
        AnalyticsHelper::LogEventSongReviveImpressionSafetyNet(player::GlobalService::Instance()->CurrentSongPlay(),
                                                               "normal");
    tileVS->SetState(0);
    Show(tapHintEffect, ReviveSettings().abReviveUI().IsShowTapHint);
    for (const auto& face : {sprite, extraRewardSprite, greenSprite, progressSprite, freeContinueSprite}) {
        app::CorHelpers::SetSize(face, core->tileSizeX, core->tileSizeY);
        // The object itself stands on the hit line, so each face is lowered by half a tile: a
        // height of 3 gives a local y of -1.5.
        face->Object()->SetLocalPosition(Vector2{0, -core->tileSizeY / 2});
    }
    Object()->SetPosition(Vector3{core->GetXByLane(lane), core->perfectLine->Position().y, -1});
    canvas->camera = cam;
    canvas->sortingOrder = 101;
    progress->Object()->SetActive(showProgress);
    UpdateABTest();
    // The two free offers pulse for everyone; the others pulse only for players in the A/B test.
    ABAnimButton(type == ReviveType::Free || type == ReviveType::FreeContinue);
}

// The fill shows the time that has gone: with 0.25 of it left, the material gets 0.75.
void ReviveTile::UpdateProgress(float p) { progress->SetFill(1 - p); }

void ReviveTile::UpdateABTest() {
    if (!IsActiveABExpandTouchZone()) return;
    for (const auto& face : {sprite, greenSprite, freeContinueSprite}) UpdateColliderSize(face->Object());
}

void ReviveTile::UpdateColliderSize(const Ref<SceneObject>& obj) const {
    const auto core = GamePlayCore::Instance();
    // Dividing by the face's own scale cancels it out, so the touch zone is ten tiles wide however
    // the sprite was sized: a tile width of 1.5 at scale 0.5 gives a box of 30, which the scale
    // brings back to 15. The height is not touched.
    if (const auto box = obj->GetComponent<HitBox>(); box && core)
        box->size.x = 10 * core->tileSizeX / obj->LocalScale().x;
}

void ReviveTile::ABAnimButton(bool force) {
    if (!force && !AbtestController::IsIn(ABName::AB_ANIM_BUTTON_CONTINUE)) return;
    KillTweens(Object());
    ScaleTo(Object(), 1.1f, 0.65f).From(1).With(Ease::OutSine).Delay(0.45f).Loop(-1);
}

bool ReviveTile::IsRestartReviveEnabled() {
    const auto& restart = ReviveSettings().restart_revive;
    // Off when the config has no such section. With a threshold of 2, the button appears once the
    // song has been continued twice.
    return restart && restart->enable && ContinueCount() >= restart->revive_count_per_song_start;
}

bool ReviveTile::IsActiveABExpandTouchZone() { return AbtestController::IsIn(ABName::AB_EXPAND_CONTINUE_TOUCH_ZONE); }
bool ReviveTile::IsExtraRevivesState() const { return tileVS->state() == ExtraRevivesState; }

void ReviveTile::OnPointerDown(const PointerEvent&) {
    // This also ends the pulse, and nothing here starts it again after the press; the tile comes
    // to rest at scale 1.
    KillTweens(Object());
    Sequence(Object()).Append(ScaleTo(Object(), 0.9f, 0.2f)).Append(ScaleTo(Object(), 1, 0.2f));
}

void ReviveTile::OnPointerClick(const PointerEvent&) {
    // Logged before the event is raised, so the count is the one from before a listener continues
    // the song.
    if (tileVS->state() == SafetyNetState)
        AnalyticsHelper::LogEventSongReviveSafetyNet(player::GlobalService::Instance()->CurrentSongPlay(),
                                                     ContinueCount(), "normal");
    OnClicked.Raise();
}

void ReviveTile::OnDisable() {
    KillTweens(Object());
    // A tween killed halfway would leave its scale behind, say 1.07, and the tile would come back
    // with it.
    Object()->SetLocalScale(1);
}

void ReviveTile::Describe(TypeBuilder<ReviveTile>& t) {
    using T = ReviveTile;
    t.Base<Component>();
    t.Fields<&T::sprite, &T::greenSprite, &T::extraRewardSprite, &T::freeContinueSprite, &T::progressSprite, &T::canvas,
             &T::progress, &T::tileVS, &T::tapHintEffect, &T::restartBtn>();
    t.Operations<&T::OnBackgroundClick, &T::OnRestartBtnClicked>();
}
REGISTER_COMPONENT(ReviveTile);

// --- behind it

void ABReviveUIOverlayBackgroundController::OnCreate() { Object()->SetActive(ReviveSettings().abReviveUI().IsOverlay); }

void ABReviveUIOverlayBackgroundController::OnEnable() {
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    const float bottom = core->bottom->Position().y, height = core->top->Position().y - bottom;
    // The height of the hit line as a share of the board: with the bottom at -5, the top at 5 and
    // the line at -2, it is 0.3. A board without height gives 0 instead of a division by zero.
    const float share = height == 0 ? 0 : std::clamp((core->perfectLine->Position().y - bottom) / height, 0.0f, 1.0f);
    GetComponent<SpriteRenderer>()->OwnMaterial()->SetFloat("_MiddlePosition", share);
}
REGISTER_COMPONENT(ABReviveUIOverlayBackgroundController);

}  // namespace gameplay
