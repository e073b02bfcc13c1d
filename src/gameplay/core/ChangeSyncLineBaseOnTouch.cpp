/*
 * Moves the sync line to the height of a touch and then rearranges the tiles above the screen to
 * fit it. OnTileHit chooses the way: the first note has the tiles placed anew from their due
 * times, a later one has them shifted by the distance the line went. Both ways sort the active
 * tiles into a Layout, then move or drop those above the screen, and finally stretch the
 * companions. The height of the seen line is static and so outlives the component; OnStart may
 * restore it for the next song.
 */
#include "gameplay/core/ChangeSyncLineBaseOnTouch.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "devtools/GMTool.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/LineRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ChartState.h"

namespace gameplay {

namespace {

constexpr float RoundingSlack = 0.01f;  // world units: less than this neither moves a tile nor makes two overlap

// The world's height at the share of the screen that the player has chosen for the line.
float ChosenLineHeight(const GamePlayCore& core) {
    using config::GameConst;
    constexpr float Usual = 0.25f;
    const bool isFixed = Settings::GetInt(GameConst::PREF_IS_FIXED_PERFECT_LINE) == 1;
    const float share = isFixed ? Settings::GetFloat(GameConst::PREF_PERFECT_LINE_POSITION, Usual) : Usual;
    return core.cam->ViewportToWorld({0, share, 0}).y;
}

}  // namespace

struct ChangeSyncLineBaseOnTouch::Layout {
    std::vector<Tile> tilesToBeMoved;  // above the screen
    std::vector<Tile> companions;      // second voices that reach into it
    Tile prev;                         // the last one that stays
    // At least the top edge of the screen, since SortTiles starts from there and only raises it.
    float floor = 0;                   // nothing may be moved below this
    bool dropped = false;
};

bool ChangeSyncLineBaseOnTouch::IsActiveABMovingPerfectLine() {
    // Looked up on the first call and then kept, so later calls see the same option; a negative
    // one counts as not active.
    auto& option = *movingPerfectLineOption;
    if (!option) option = config::AbtestController::Instance()->GetOptionAb(config::ABName::AB_MOVING_PERFECT_LINE);
    return *option >= 0;
}

void ChangeSyncLineBaseOnTouch::OnCreate() {
    if (!gamePlay) gamePlay = GamePlayCore::Instance();
    if (!endPos) endPos = gamePlay->syncLine;
    posOriginal = endPos->LocalPosition();
    showDebugLine = zonePerfect && devtools::GMTool::isShowDebugLine;
}

void ChangeSyncLineBaseOnTouch::OnStart() {
    gamePlay->OnTileHit_PointerDown.Add(this, &ChangeSyncLineBaseOnTouch::OnTileHit);
    // Must run before firstPlay is cleared below, because the limits are computed in the first
    // play only.
    CalculateLimitSyncLine();
    // A kept height is restored only if it lies above the original one, and not with the second
    // selection theme or a booster in use.
    if (firstPlay || currentSyncLinePosY <= posOriginal.y || config::ConfigABThemeSelection::RunSelectionThemeV2() ||
        config::ABTestManager::Instance()->ABTestNextEvolution().isUsingBooster)
        currentSyncLinePosY = posOriginal.y;
    else
        UpdatePerfectLine(Clamp<float>(currentSyncLinePosY, lowest, highest));
    if (showDebugLine) ShowDebugLine();
    firstPlay = false;
}

void ChangeSyncLineBaseOnTouch::CalculateLimitSyncLine() {
    if (!IsActiveABMovingPerfectLine() || !firstPlay) return;
    // The limits are converted into the space of the line's parent, as UpdatePerfectLine sets a
    // local height.
    const auto& parent = gamePlay->perfectLine->Parent();
    lowest = parent->ToLocal({0, gamePlay->bottom->Position().y + 5.52f}).y;
    highest = parent->ToLocal({0, gamePlay->top->Position().y - 7.2f}).y;
}

// --- the lines

void ChangeSyncLineBaseOnTouch::UpdatePerfectLine(float y) {
    if (!IsActiveABMovingPerfectLine()) return;
    const auto profile = player::PlayerDataService::Instance();
    const auto& flow = config::ConfigManager::Instance()->configsFrb->TutorialFlow;
    // While the tutorial is unfinished and has configured phases, the line stays put up to step 1,
    // and nothing is stored or announced.
    if (!profile->isTutorialDone() && flow && flow->phases && profile->Tutorial2Step() <= 1) return;
    currentSyncLinePosY = y;
    app::CorHelpers::SetLocalY(gamePlay->perfectLine, y);
    if (showDebugLine) zonePerfect->Object()->SetLocalPosition(Vector2{0, y});
    app::MessageBus::Announce(app::MessageBusType::SyncLineChanged);
}

float ChangeSyncLineBaseOnTouch::ClampMoveSyncLine(float worldY) const {
    const float bottom = gamePlay->bottom->Position().y, top = gamePlay->top->Position().y;
    // With the bottom at -9.6 and the top at 9.6 the line may go from -7.2 to 3.2, which is a
    // third of the screen below the top.
    return Clamp(worldY, bottom + 2.4f, top - (top - bottom) / 3);
}

void ChangeSyncLineBaseOnTouch::MoveLine(float worldY) {
    app::CorHelpers::SetY(endPos, ClampMoveSyncLine(worldY));
    // Reads the height back from endPos, so that the seen line gets the clamped value in local
    // space and not the touched one.
    UpdatePerfectLine(endPos->LocalPosition().y);
}

void ChangeSyncLineBaseOnTouch::ResetSynPos() { endPos->SetLocalPosition(posOriginal); }

void ChangeSyncLineBaseOnTouch::ResetPerfectLine() {
    ResetSynPos();
    UpdatePerfectLine(posOriginal.y);
}

void ChangeSyncLineBaseOnTouch::SetPerfectAreaPosition() {
    if (const auto core = GamePlayCore::Instance()) {
        app::CorHelpers::SetY(core->perfectLine, ChosenLineHeight(*core));
        currentSyncLinePosY = core->perfectLine->LocalPosition().y;
    }
    app::MessageBus::Announce(app::MessageBusType::SyncLineChanged);
}

void ChangeSyncLineBaseOnTouch::ShowDebugLine() {
    const auto& line = gamePlay->perfectLine;
    if (player::GlobalService::Instance()->IsFixedPerfectLine()) {
        app::CorHelpers::SetY(line, ChosenLineHeight(*gamePlay));
        currentSyncLinePosY = line->LocalPosition().y;
    }
    const float left = gamePlay->left->LocalPosition().x, right = gamePlay->right->LocalPosition().x;
    const float half = gamePlay->getDistantPerfect();
    zonePerfect->points = {{left, -half, 0}, {left, half, 0}, {right, half, 0}, {right, -half, 0}, {left, -half, 0}};
    zonePerfect->Object()->SetLocalPosition(Vector2{0, line->LocalPosition().y});
    zonePerfect->Object()->SetActive(true);
}

// --- a touch

void ChangeSyncLineBaseOnTouch::OnTileHit(const Tile& tile, Vector3 worldPos) {
    const bool isFixed = player::GlobalService::Instance()->IsFixedPerfectLine() ||
                         config::ConfigManager::Instance()->configsFrb->isStaticPerfectLine ||
                         gamePlay->isInSpectatorMode || !songs::canMovePerfectLine;
    // For a tile size of 4.8, touches up to 2.5 units from the line leave it alone.
    const bool isNearLine = std::abs(worldPos.y - endPos->Position().y) <= gamePlay->tileSizeY / 2 + 0.1f;
    if (isFixed || isNearLine || !tile->noteData) return;
    if (tile->noteData->noteOrder != 0) return ChangeSyncLine(worldPos.y, tile);
    gamePlay->ReCaculateSync(tile);
    // The line has to move first, because the layout below measures its targets from the sync
    // line.
    MoveLine(worldPos.y);
    ChangeSyncLineFirstTileOrDeadAtTile(tile);
}

// --- the tiles

ChangeSyncLineBaseOnTouch::Layout ChangeSyncLineBaseOnTouch::SortTiles(const Tile& tileSync) const {
    const float top = gamePlay->top->Position().y;
    Layout layout{.prev = tileSync, .floor = top};
    for (const auto& tile : gamePlay->activeTiles) {
        if (!tile || !tile->noteData) continue;
        if (tile->trans->Position().y > top) {
            layout.tilesToBeMoved.push_back(tile);
        } else if (tile->noteData->inCompanionPhase && tile->noteData->nodeID < 96) {
            layout.companions.push_back(tile);
        } else {
            layout.prev = tile;
            // A tile that stays can reach over the top edge; its upper end then becomes the floor
            // for the others.
            layout.floor = std::max(layout.floor, tile->GetYTop());
        }
    }
    return layout;
}

void ChangeSyncLineBaseOnTouch::ChangeSyncLine(float y, const Tile& tileSync) {
    const float old = endPos->Position().y;
    MoveLine(y);
    // The clamp may have cut the move short, so the tiles follow the distance really covered.
    const float delta = endPos->Position().y - old;
    if (std::abs(delta) <= RoundingSlack) return;

    auto layout = SortTiles(tileSync);
    for (const auto& tile : layout.tilesToBeMoved) {
        if (!tile->trans->IsActive()) continue;  // it went with its twin
        const float room = tile->trans->Position().y - layout.floor;
        const float length = tile->ContentSize().y;
        // Moving up needs no check. Moving down fits while room is left: room 3 and delta -2.4 end
        // 0.6 above the floor.
        if (delta > 0 || room + delta >= -RoundingSlack) {
            gamePlay->OnChangePosForSync(tile, delta);
        } else if (length > tile->tileSizeY && length + room + delta >= gamePlay->tileSizeY) {
            // A long one gives up its lower end.
            gamePlay->OnChangePosForSync(tile, -room);
            // Length 12, room 1, delta -2.4: the lower end sinks by 1 and the length becomes 10.6,
            // so the upper end has come down by 2.4 like that of the other tiles.
            tile->SetNewLength(length + room + delta);
        } else {
            Drop(layout, tile);
            continue;
        }
        Keep(layout, tile);
    }
    StretchCompanions(layout, delta);
}

void ChangeSyncLineBaseOnTouch::ChangeSyncLineFirstTileOrDeadAtTile(const Tile& firstTile) {
    if (!firstTile || !firstTile->noteData) return;
    const double now = gamePlay->DueTime(*firstTile->noteData);
    // A tile's position is its lower end, half a slot below the middle that meets the line.
    const float foot = gamePlay->syncLine->Position().y - gamePlay->tileSizeY / 2;
    auto layout = SortTiles(firstTile);
    float delta = 0;
    for (const auto& tile : layout.tilesToBeMoved) {
        // Inactive, hit and optional tiles keep their place and do not become prev for the next
        // one.
        if (!tile->trans->IsActive() || tile->isHit || IsOptional(tile->noteData->type)) continue;
        const float old = tile->trans->Position().y;
        const float target =
            foot + static_cast<float>(gamePlay->ScrolledBetween(now, gamePlay->DueTime(*tile->noteData)));
        // Tiles that their chart has put closer than a slot have always overlapped a little.
        if (target < std::min(layout.floor, old) - RoundingSlack) {
            app::LogV2::Log("Bỏ nốt này vì lấn xuống note trước");
            Drop(layout, tile);
            continue;
        }
        delta = target - old;
        gamePlay->OnSetNewPosForSync(tile, target);
        Keep(layout, tile);
    }
    if (std::abs(delta) > RoundingSlack) StretchCompanions(layout, delta);
}

void ChangeSyncLineBaseOnTouch::Drop(Layout& layout, const Tile& tile) {
    gamePlay->RemoveTileForSync(tile);
    layout.dropped = true;
}

// Behind a gap, tiles follow each other that were never meant to.
void ChangeSyncLineBaseOnTouch::Keep(Layout& layout, const Tile& tile) {
    // The flag stays set for the rest of the layout, so each later tile is checked against the one
    // kept before it. Without a gap the lanes stay as they are.
    if (layout.dropped && layout.prev) {
        if (!gamePlay->useMusicalization) {
            if (CanResetLane(tile, layout.prev)) gamePlay->SetNewLaneForTile(tile, layout.prev);
        } else if (gamePlay->removeTileSameLane && RemoveTileForMusicalization(tile, layout.prev)) {
            // A removed tile must not become prev, or the next one would be compared with a tile
            // that is gone.
            return;
        }
    }
    layout.prev = tile;
}

// Their upper ends move like the tiles beside them, but never into the screen.
void ChangeSyncLineBaseOnTouch::StretchCompanions(const Layout& layout, float delta) const {
    const float top = gamePlay->top->Position().y;
    for (const auto& tile : layout.companions) {
        const float y = tile->trans->Position().y, length = tile->ContentSize().y;
        // Lower end 4, length 8, top 9.6, delta -3: a length of 5 would end at 9, so 5.6 is taken
        // and the upper end rests on the edge.
        if (y + length > top) tile->SetNewLength(std::max(length + delta, top - y));
    }
}

bool ChangeSyncLineBaseOnTouch::CanResetLane(const Tile& tile, const Tile& tileBefore) {
    // False only for partners exactly two lanes apart, such as 0 and 2; partners in 0 and 1 may be
    // moved.
    return tileBefore != tile->dual_tile || std::abs(tile->lane - tileBefore->lane) != 2;
}

bool ChangeSyncLineBaseOnTouch::RemoveTileForMusicalization(const Tile& tile, const Tile& tileBefore) {
    using enum NoteDataType;
    if (tileBefore == tile->dual_tile) return false;  // they are played together
    const auto type = tileBefore->noteData->type;
    // A slide is left in the lane where it ends, so that is the lane to compare.
    const int left = type == Slide || type == Dual_Slide ? tileBefore->endSliderLane : tileBefore->lane;
    const bool isPair = type == Dual_Single || type == Dual_Multi || type == Dual_Slide;
    // A pair blocks by parity: one in lane 0 also rules out lane 2, and likewise 1 and 3. A single
    // tile rules out only its own lane.
    if (isPair ? left % 2 != tile->lane % 2 : left != tile->lane) return false;
    gamePlay->RemoveTileForSync(tile);
    return true;
}

void ChangeSyncLineBaseOnTouch::Describe(TypeBuilder<ChangeSyncLineBaseOnTouch>& t) {
    using C = ChangeSyncLineBaseOnTouch;
    t.Base<Component>();
    t.Fields<&C::gamePlay, &C::endPos, &C::zonePerfect>();
}
REGISTER_COMPONENT(ChangeSyncLineBaseOnTouch);

}  // namespace gameplay
