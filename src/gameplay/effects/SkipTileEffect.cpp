/*
 * Plays a timed show in which a camera climbs past a stream of plain tiles. Setup must come first:
 * it stores the values of the run, puts the camera back and fills the pool, and Play then starts
 * the bar, the score and the particles. From there OnFrame lays one pooled tile a frame on top of
 * the last, moves the camera and takes back the tiles that fell below it. Tiles go round between
 * poolTiles and activeTiles, so the size of the pool limits how far the stream reaches ahead.
 */
#include "gameplay/effects/SkipTileEffect.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/Camera.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/IncreaseScoreInGame.h"
#include "gameplay/core/SceneSingleton.h"
#include "gameplay/tiles/IStarCrownBar.h"
#include "gameplay/tiles/ITileProvider.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/TileProvider.h"

namespace gameplay {

// orthographicSize counts as half the height of the view: with 5 and an aspect of 0.5 the anchors
// lie 5 above and below the middle and 2.5 to each side.
void SkipTileEffect::AlignAnchor() {
    const Vector2 middle = effectCamera->Object()->Position().XY();
    const float height = effectCamera->orthographicSize, width = height * effectCamera->Aspect();
    left->SetPosition(middle - Vector2{width, 0});
    right->SetPosition(middle + Vector2{width, 0});
    bottom->SetPosition(middle - Vector2{0, height});
    top->SetPosition(middle + Vector2{0, height});
}

void SkipTileEffect::Setup(float newDuration, float newSpeed, int newStar, int newScore,
                           const Ref<ITileProvider>& provider, float newCameraSpeed, float scale) {
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    tileProvider = provider.As<TileProvider>();
    duration = newDuration;
    speed = newSpeed;
    star = newStar;
    score = newScore;
    cameraSpeed = newCameraSpeed;
    currentScale = scale;
    tileIndex = 0;
    nextY.reset();
    timer = 0;
    isPlaying = false;
    // The camera goes home before AlignAnchor, which measures from where it stands.
    effectCamera->Object()->SetLocalPosition(Vector3::Zero);
    effectCamera->depth = std::max(10.0f, core->cam->depth + 1);  // the scene stack may have raised the board's
    AlignAnchor();

    // Tiles still out from an earlier run go back first, so that the counts below see the whole
    // stock. A failing CreateTile ends the filling and leaves a smaller pool.
    for (const auto& tile : std::exchange(activeTiles, {})) ReturnToPool(tile);
    for (; std::ssize(poolTiles) > poolCount; poolTiles.pop_back()) Destroy(poolTiles.back()->Object());
    while (std::ssize(poolTiles) < poolCount) {
        const auto tile = CreateTile();
        if (!tile) break;
        ReturnToPool(tile);
    }
}

void SkipTileEffect::Play() {
    isPlaying = true;
    // Bar and score reach their ends when the stream stops, not when the show does.
    const float seconds = duration - outroTime;
    if (const auto bar = starCrownBar.As<IStarCrownBar>()) bar->UpdateProgress(0, bar->GetPercentByStar(star), seconds);
    if (scoreInGame) scoreInGame->UpdateScore(0, score, seconds);
    Show(particleEffect, true);
}

void SkipTileEffect::OnFrame() {
    if (!isPlaying) return;
    if (timer >= duration) {
        // Cleared before the call, so that a listener may start the next run at once.
        isPlaying = false;
        return OnCompleted();
    }
    timer += Time::Delta();
    const float streaming = duration - outroTime;
    // With a duration of 10 and an outro of 2, a timer of 4 gives 0.5 and one of 10 gives 1.25. A
    // run no longer than its outro reports 1, which avoids a division by zero.
    OnUpdate(streaming > 0 ? timer / streaming : 1);
    if (timer >= streaming) {
        Show(particleEffect, false);
    } else if (GamePlayCore::Instance() && !poolTiles.empty()) {
        PlaceTile();
    }
    UpdateCameraPosition();
    CheckOutOfScreenTiles();
}

// Needs a core and a pool that is not empty; OnFrame checks both.
void SkipTileEffect::PlaceTile() {
    const auto core = GamePlayCore::Instance();
    const auto tile = GetTile();
    const int lane = GetLaneForTile();
    // The middle of the lane: lane 2 with tiles 1.5 wide lies 3.75 to the right of the left
    // anchor.
    const float x = left->Position().x + core->tileSizeX * (static_cast<float>(lane) + 0.5f);
    const float y = nextY.value_or(startPosition->Position().y - core->tileSizeY / 2);
    tile->Setup(nullptr, x, y, core->tileSizeX, core->tileSizeY, cameraSpeed, currentScale, startPosition, tileIndex++,
                1);
    tile->lane = lane;
    tile->SetEnableHitbox(false);  // it has no note that a press could play
    nextY = y + tile->ContentSize().y;
}

// Even and odd lanes take turns.
int SkipTileEffect::GetLaneForTile() {
    // Setup leaves previousLane alone, so the turns carry on from one run to the next.
    previousLane = previousLane % 2 == 0 ? GamePlayCore::RandomLane(1, 3) : GamePlayCore::RandomLane(0, 2);
    return previousLane;
}

void SkipTileEffect::UpdateCameraPosition() { app::CorHelpers::AddY(effectCamera->Object(), speed * Time::Delta()); }

void SkipTileEffect::CheckOutOfScreenTiles() {
    // Tiles are laid upwards, so the front one is the lowest and the search ends at the first that
    // is still in view. The pop follows ReturnToPool, which is handed a reference into this very
    // deque.
    for (; !activeTiles.empty() && activeTiles.front()->IsTotallyOutOfScreen(bottom->Position().y);
         activeTiles.pop_front())
        ReturnToPool(activeTiles.front());
}

// --- the pool

SkipTileEffect::Tile SkipTileEffect::CreateTile() {
    if (!tileProvider) return nullptr;
    int count = 0;
    const auto tiles = tileProvider->GetTileByType(NoteDataType::Single, 0, count);
    if (tiles.empty()) return nullptr;
    tiles.front()->Object()->SetParent(tilesParent, Keep::Local);
    return tiles.front();
}

SkipTileEffect::Tile SkipTileEffect::GetTile() {
    const Tile tile = activeTiles.emplace_back(poolTiles.front());
    poolTiles.pop_front();
    tile->Object()->SetActive(true);
    return tile;
}

void SkipTileEffect::ReturnToPool(const Tile& tile) {
    tile->Object()->SetActive(false);
    poolTiles.push_back(tile);
}

void SkipTileEffect::Describe(TypeBuilder<SkipTileEffect>& t) {
    using S = SkipTileEffect;
    t.Base<Component>();
    t.Fields<&S::startPosition, &S::effectCamera, &S::starCrownBar, &S::scoreInGame, &S::left, &S::right, &S::top,
             &S::bottom, &S::tilesParent, &S::particleEffect, &S::poolCount, &S::outroTime>();
}
REGISTER_COMPONENT(SkipTileEffect);

}  // namespace gameplay
