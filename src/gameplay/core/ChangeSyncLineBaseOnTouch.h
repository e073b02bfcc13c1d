// Lets the line on which tiles meet their time follow the height at which the player taps, where chart and remote
// config allow it, and lays out anew what is still above the screen. A tile that this pushes into one that is seen
// already is dropped. After each loss the lose logic has the tiles laid out, too, also where the line is fixed.
//
// Only in the A/B test AB_MOVING_PERFECT_LINE does the line that is seen, and by which presses are graded, go along;
// its height is then kept from song to song until the game is closed.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class LineRenderer;
}

namespace gameplay {

class GamePlayCore;
class TileBase;

class ChangeSyncLineBaseOnTouch : public Component {
public:
    using Tile = Ref<TileBase>;

    static bool IsActiveABMovingPerfectLine();
    // To the height that the player has chosen in the settings; announces SyncLineChanged.
    static void SetPerfectAreaPosition();

    void OnTileHit(const Tile& tile, Vector3 worldPos);
    void ChangeSyncLine(float y, const Tile& tileSync);               // in the world
    void ChangeSyncLineFirstTileOrDeadAtTile(const Tile& firstTile);  // whose middle is on the line now
    void ResetPerfectLine();
    void ResetSynPos();
    void UpdatePerfectLine(float y);  // under its parent
    float ClampMoveSyncLine(float worldY) const;
    static bool CanResetLane(const Tile& tile, const Tile& tileBefore);
    bool RemoveTileForMusicalization(const Tile& tile, const Tile& tileBefore);  // true: it was in the way

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<ChangeSyncLineBaseOnTouch>& t);

private:
    struct Layout;

    void CalculateLimitSyncLine();
    void ShowDebugLine();
    void MoveLine(float worldY);
    Layout SortTiles(const Tile& tileSync) const;
    void Drop(Layout& layout, const Tile& tile);
    void Keep(Layout& layout, const Tile& tile);
    void StretchCompanions(const Layout& layout, float delta) const;

    static inline Static<bool> firstPlay{true};
    static inline Static<float> currentSyncLinePosY{0.f};
    static inline Static<float> lowest{-999.f}, highest{999.f};  // of that height
    static inline Static<std::optional<int>> movingPerfectLineOption;

    Ref<GamePlayCore> gamePlay;
    Ref<SceneObject> endPos;        // the sync line; the core's when unset
    Ref<LineRenderer> zonePerfect;  // for developers
    Vector3 posOriginal;
    bool showDebugLine = false;
};

}  // namespace gameplay
