// Gift boxes: up to three in a run, one in each pass, beside a tile that is drawn by chance. One that is tapped flies
// to a counter at the top and counts in Counter::bonusTileHit; the result pays for them. Not in the tutorial. A child
// of the board's camera; it hangs the boxes themselves into the world.
#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ClipPlayer;
class SpriteRenderer;
}  // namespace engine
namespace app {
struct Message;
}

namespace gameplay {

class GamePlayCore;
class TileBase;
class TileBonus;

class BonusTileManager : public Component {
public:
    static constexpr int MostBoxes = 3;
    [[clang::no_destroy]] static inline Event<const Ref<TileBonus>&> OnTileBonus_Hit;

    std::vector<int> cacheIndexRandom;  // of the tiles that get a box, in the order of the run

    // After the stars of the song have been placed; also sees to the tiles that stand already.
    void OnSetupBonusTile();
    void ActiveBonusBoxEvent();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<BonusTileManager>& t);

private:
    void OnSongSetUp(const app::Message&) { OnSetupBonusTile(); }
    void HideBoxes();
    void OntileSetupTileEvent(const Ref<TileBase>& tile);
    void OnTileMoved(const Ref<TileBase>& tile);
    void OnTileRemoved(const Ref<TileBase>& tile);
    void OnHit(const Ref<TileBonus>& box);
    void Fly(const Ref<SceneObject>& effect, Vector2 from);
    void ShowCounter();

    std::vector<Ref<TileBonus>> tileBonus;
    std::vector<Ref<SceneObject>> tileEffect;  // these, `topMove` and `uiCounter` hang on `topAddBonus`
    Ref<SceneObject> topAddBonus, topMove, uiCounter;
    Ref<ClipPlayer> anim;
    std::vector<Asset<Sprite>> numbers;  // from 1 on
    Ref<SpriteRenderer> counterSpr;
    float posXWithRatio = 1.2f;  // of the counter from the board's right edge

    Ref<GamePlayCore> core;
    bool isActiveBonusBox = false;
    int currBonusIndex = 0;  // how many have been placed
};

}  // namespace gameplay
