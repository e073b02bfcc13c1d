/*
 * Places particle markers where the finger has to come down when a game continues, and hides them
 * at a tap, a start or an end. Both ways of losing record the points of the lowest tiles in
 * listPos. Continuing or a reward looks for them again and shows them, except that a slide still
 * under way gets its marker on the perfect line.
 */
#include "gameplay/effects/hints/EffectTouchStart.h"

#include "app/Message.h"
#include "app/MessageBus.h"
#include "config/AbtestController.h"
#include "config/remote/AbTests.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/After.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/drag/TileDragBase.h"
#include "gameplay/tiles/slide/SlideTile.h"
#include "gameplay/tiles/slide/SlideTileRenderer.h"
#include "player/profile/PlayerDataService.h"

namespace gameplay {

void EffectTouchStart::OnEnable() {
    StopMarkers();
    Listen(true);
}

void EffectTouchStart::Listen(bool on) {
    using E = EffectTouchStart;
    const app::MessageBus::Listeners messages = {{app::MessageBusType::RewardForContinueGame, {this, &E::OnReward}}};
    on ? app::MessageBus::Subscribe(messages) : app::MessageBus::Unsubscribe(messages);
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    // One helper serves both directions, so the events added on enabling are the same ones removed
    // on disabling.
    const auto hear = [&](auto& event, auto method) { on ? event.AddOnce(this, method) : event.Remove(this, method); };
    hear(core->OnGameEndClickWrong, &E::OnClickWrong);
    hear(core->OnGameEndTileGoOutOfScreen, &E::OnTileOutOfScreen);
    hear(core->OnTileHit_PointerDown, &E::OnTileHit);
    hear(core->OnContinueGame, &E::OnContinueGame);
    hear(core->OnGameStart, &E::OnGameStart);
    hear(core->OnLaneSizeCalculated, &E::OnLanesMoved);
    hear(core->OnEndGame, &E::StopMarkers);
}

// --- where

void EffectTouchStart::FindLowestTiles() {
    const auto loseLogic = GamePlayLoseLogic::Instance();
    if (!loseLogic) return;
    const auto listTileLose = loseLogic->GetDualLowestTile();
    // With nothing found, listPos keeps the earlier points, and ShowEffectTouch falls back on
    // those.
    if (listTileLose.empty()) return;
    listPos.clear();
    for (const auto& tile : listTileLose) listPos.push_back(PointOf(tile));
}

// A tile's position is its foot, so a plain tile gets its point half its height further up.
Vector2 EffectTouchStart::PointOf(const Ref<TileBase>& tile) {
    const Vector2 foot = tile->trans->Position().XY();
    if (const auto slide = tile.As<SlideTile>(); slide && slide->tileRenderer->points().size() > 1) {
        const auto& points = slide->tileRenderer->points();
        const Vector2 way = points[1] - points[0];
        // The point lies on the slide's path, one unit above its first point. If the path runs
        // from (0, 0) to (2, 4), the slope is 0.5 and the point is (0.5, 1). A nearly level path
        // gets no sideways shift, as the division would blow up.
        return tile->trans->ToWorld(points[0] + Vector2{std::abs(way.y) > 1e-5f ? way.x / way.y : 0, 1});
    }
    if (tile.As<TileDragBase>() || !tile->sprite) return foot + Vector2{0, tile->tileSizeY / 2};
    return foot + Vector2{0, tile->sprite->Bounds().height / 2};
}

void EffectTouchStart::ShowMarkers(const std::vector<Vector2>& points) {
    for (std::size_t i = 0; i < listEffectTouch.size(); ++i) {
        const auto& marker = listEffectTouch[i];
        // Each marker is switched off first, even one about to be shown again. Those without a
        // point stay off, so an empty list hides them all; points beyond the last marker are
        // dropped.
        marker->Object()->SetActive(false);
        if (i >= points.size()) continue;
        marker->Object()->SetPosition(points[i]);
        marker->Object()->SetActive(true);
        marker->Play();
    }
}

// --- when

void EffectTouchStart::ShowEffectTouch(bool show) {
    if (!show) return StopMarkers();
    FindLowestTiles();
    ShowMarkers(listPos);
}

void EffectTouchStart::OnClickWrong(const Ref<TileBase>&, Vector3) {
    // The points are recorded at the moment of the loss. Hiding the markers afterwards leaves
    // listPos alone.
    FindLowestTiles();
    StopMarkers();
}

void EffectTouchStart::OnContinueGame() {
    const auto core = GamePlayCore::Instance();
    const bool isGuided = config::AbtestController::IsIn(config::ABName::AB_TUT_IMPROVEMENT) &&
                          !player::PlayerDataService::Instance()->isTutorialDone();
    // The board is also told to continue whenever the app comes back, though it may not have begun.
    if (isGuided || !core->noteStartClicked) return StopMarkers();
    // Finds the first tile in the list that still needs a finger. A slide counts even when hit,
    // since it may have been let go midway; optional tiles never count.
    const auto first = std::ranges::find_if(core->activeTiles, [](const Ref<TileBase>& tile) {
        if (!tile || IsOptional(tile->noteData->type)) return false;
        return tile->noteData->type == NoteDataType::Slide || !tile->isHit;
    });
    const auto slide = first == core->activeTiles.end() ? nullptr : first->As<SlideTile>();
    const float line = core->perfectLine->Position().y;
    // The finger has to rejoin a half-finished slide where its path crosses the line, not at its
    // foot, which may have passed already.
    if (slide && slide->isHit && line < slide->GetYTop()) return ShowMarkers({{slide->GetPosXByY(line), line}});
    ShowEffectTouch(true);
}

// The window has another shape; the tiles follow their lanes within the frame.
void EffectTouchStart::OnLanesMoved() {
    After(this, 0, [this] {
        const auto isShown = [](const auto& marker) { return marker->Object()->IsActive(); };
        // Works the points out afresh, because listPos holds world places from before the lanes
        // moved. If no marker is showing, none may appear.
        if (std::ranges::any_of(listEffectTouch, isShown)) OnContinueGame();
    });
}

void EffectTouchStart::OnReward(const app::Message&) {
    if (const auto core = GamePlayCore::Instance(); core && !core->IsTutScreenShowing()) ShowEffectTouch(true);
}

void EffectTouchStart::Describe(TypeBuilder<EffectTouchStart>& t) {
    t.Base<Component>();
    t.Field<&EffectTouchStart::listEffectTouch>();
}
REGISTER_COMPONENT(EffectTouchStart);

}  // namespace gameplay
