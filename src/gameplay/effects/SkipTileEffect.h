// A show that stands for skipping ahead in a song: a camera of its own races up over a stream of plain tiles, while
// the star bar fills and the score counts up. In its last seconds no more tiles come. The board's PlaySkipEffect starts
// it. It lies far beside the board, whose camera must not see it.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"
#include "gameplay/core/SceneSingleton.h"

namespace engine {
class Camera;
}  // namespace engine

namespace gameplay {

class ITileProvider;
class IncreaseScoreInGame;
class TileBase;
class TileProvider;

class SkipTileEffect : public SceneSingleton<SkipTileEffect> {
public:
    Callback<float> OnUpdate;  // the share that is done; it passes 1 in the last seconds
    Callback<> OnCompleted;

    // `newSpeed`: of its camera, in units a second. The last two are handed on to the tiles.
    void Setup(float newDuration, float newSpeed, int newStar, int newScore, const Ref<ITileProvider>& provider,
               float newCameraSpeed, float scale);
    void Play();
    void AlignAnchor();

    void OnEnable() override { AlignAnchor(); }
    void OnStart() override { Show(particleEffect, isPlaying); }
    void OnFrame() override;
    static void Describe(TypeBuilder<SkipTileEffect>& t);

private:
    using Tile = Ref<TileBase>;

    void PlaceTile();
    int GetLaneForTile();
    void UpdateCameraPosition();
    void CheckOutOfScreenTiles();
    Tile CreateTile();
    Tile GetTile();
    void ReturnToPool(const Tile& tile);

    Ref<SceneObject> startPosition;  // of the stream
    Ref<Camera> effectCamera;
    Ref<Component> starCrownBar;  // an IStarCrownBar
    Ref<IncreaseScoreInGame> scoreInGame;
    Ref<SceneObject> left, right, top, bottom;  // children of the camera
    Ref<SceneObject> tilesParent;
    Ref<SceneObject> particleEffect;
    int poolCount = 10;
    float outroTime = 2;  // seconds

    Ref<TileProvider> tileProvider;
    std::deque<Tile> poolTiles, activeTiles;  // the oldest first
    std::optional<float> nextY;               // the top of the last tile
    int tileIndex = 0;
    int previousLane = 0;
    float cameraSpeed = 0, currentScale = 1;
    float speed = 0, duration = 0, timer = 0;
    int star = 0, score = 0;
    bool isPlaying = false;
};

}  // namespace gameplay
