// Shows that the run is lost: a red mark in the tapped lane, the sound of a miss, the camera back at the tile that has
// to be played next. Then OnGameLose tells everybody, and the scene controller offers to go on.
// A face: OnGameLose comes at once.
#pragma once
#include "engine/base/Event.h"
#include "gameplay/core/LoseContexts.h"
#include "gameplay/core/SceneSingleton.h"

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

    // The red mark; it becomes a child of this object.
    void SetSpriteLose(const Ref<SpriteRenderer>& sprite);
    // The first tile that is not hit; red ones do not count.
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
    Ref<GamePlayCore> gamePlay;
    Ref<SpriteRenderer> spriteLose;
    Ref<ChangeSyncLineBaseOnTouch> changeSyncLine;
    Ref<app::SignalBus> _signalBus;
    float _delayTime = 0.5f;  // seconds from the loss to OnGameLose
};

}  // namespace gameplay
