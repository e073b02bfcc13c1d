// Shows that the run is lost: a red mark in the lane that was tapped wrongly, the sound of a miss, the camera back at
// the tile that has to be played next, and the music with it. On the way back OnGameLose tells everybody, and the scene
// controller decides whether the run may go on.
#pragma once
#include "engine/base/Event.h"
#include "engine/task/Routine.h"
#include "gameplay/core/SceneSingleton.h"
#include "gameplay/core/revive/LoseContexts.h"

namespace engine {
class SpriteRenderer;
}
namespace app {
class SignalBus;
}

namespace gameplay {

class ChangeSyncLineBaseOnTouch;
class GamePlayCore;

class GamePlayLoseLogic : public SceneSingleton<GamePlayLoseLogic> {
public:
    using Tile = Ref<TileBase>;

    [[clang::no_destroy]] static inline Event<const OnLoseContext&> OnGameLose;

    // Whether the mascot offers to play on, or the older popups do.
    static bool IsNewOffer();

    // The red mark; it becomes a child of this object.
    void SetSpriteLose(const Ref<SpriteRenderer>& sprite);
    // The next one that has to be played, or none.
    Tile GetLowestTile() const;
    // All at its height: the two of a dual note, or itself alone.
    std::vector<Tile> GetDualLowestTile() const;

    void GameEndClickWrong(const Tile& tile, Vector3 position);
    void GameEndTileGoOutOfScreen(const Tile& tile);
    void GameStarted(int currentLoop);
    void CallEndGameOnly() { OnGameLose.Raise({}); }

    void OnCreate() override;
    static void Describe(TypeBuilder<GamePlayLoseLogic>& t);

private:
    void ShowMark(const Tile& tile, float x);
    void HideMark();
    void HideMarkSoon();
    void HideUntilContinue(const Tile& tile);
    Routine LoseProgressCoroutine(Tile tileFailed, Tile lowestTile, float delay, Callback<> callBack);
    Routine CheckOnGameLose(Tile tileFailed, Tile lowestTile, float delay);
    void ClimbBackTo(const Tile& lowestTile, const Callback<>& callBack);

    Ref<GamePlayCore> gamePlay;
    Ref<SpriteRenderer> spriteLose;
    Ref<ChangeSyncLineBaseOnTouch> changeSyncLine;
    Ref<app::SignalBus> _signalBus;
    // Seconds before OnGameLose. Less than the camera needs, for the revive screen places its tile when that has come
    // to rest; the older offer always takes half a second.
    float _delayTime = 0.3f;
    float lookTime = 0;  // seconds more until the offer, so that the missed tile is seen back on the line
    Subscription tileHidden;
};

}  // namespace gameplay
