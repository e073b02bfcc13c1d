// The bonus time: behind the last note of a pass come a few rows of lamps, each worth a coin or a diamond in Counter;
// the result pays them. It begins by itself when the last note is on the board, if the rows will have passed the line
// before the pass is over, and never in the tutorial. Its object stands still in the world.
#pragma once
#include <array>
#include <optional>
#include <vector>

#include "config/remote/DefaultConfig.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class BonusTile;
class EffectContent;
class GamePlayCore;
class TileBase;

class EndLoopBonusControl : public Component {
public:
    using Tile = Ref<BonusTile>;

    static bool IsActiveABBonus();  // decided once
    bool IsActiveBonusTime() const { return bonusTime; }

    void CheckAndInitBonusTiles();  // draws the rows, and fills the pool
    void StartBonusTime();

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<EndLoopBonusControl>& t);

private:
    void Prepare();
    bool HasTimeForRows() const;
    double FirstRowDue() const;  // on the play clock
    void SetupBonusTiles(float startX, float startY);
    void SpawnDueRow();
    void EndBonusTime();

    Tile GetBonusTile();
    Tile CreateBonusTile(float startX, float startY);
    void ReturnToPool(Tile tile);

    void OnReachSyncLine(const Tile& tile);
    void OnVisibleChanged(const Tile& tile, bool isVisible);
    void OnOutOfScreen(const Tile& tile);
    void OnCollected(const Ref<TileBase>& tile);

    static inline Static<int> bonusTileOption{-2};  // not read yet
    static inline Static<std::optional<config::EndLoopBonusConfig>> abBonusConfig;

    Tile bonusTileTemplate;
    int poolCount = 30;
    Ref<EffectContent> collectedEffect;  // is told how many this bonus time has brought; optional

    Ref<GamePlayCore> core;
    std::vector<Tile> poolTiles, activeTiles;
    std::vector<int> tilePosition;                     // how many each row has, the lowest first
    std::vector<std::array<int, 4>> tileLanePosition;  // and the order in which it takes the lanes
    int totalTiles = 100;
    bool bonusTime = false;
    bool isDue = false;  // in this pass
    float startBonusX = 0, startBonusY = 0;
    int lastLine = -1;
    int tileCount = 0;
    int collected = 0;
};

}  // namespace gameplay
