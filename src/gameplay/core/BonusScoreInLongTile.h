// The number over a long tile that has been held to its end: how many lamps it was long. Such a tile shows it when it
// is complete, and hides it at its set-up. On the screen the number stays where it appeared, and fades.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

class TileBase;

class BonusScoreInLongTile : public Component {
public:
    int AddAndShowScore(const Ref<TileBase>& tile);  // 0 when there is nothing to show
    void ResetMe(bool isHide);
    void SetDistantWithTop(float value) { distantWithTop = value; }

    void OnFrame() override;
    static void Describe(TypeBuilder<BonusScoreInLongTile>& t);

private:
    float distantWithTop = 0.26f;
    std::vector<Asset<Sprite>> spritesScore;  // 0 to 9
    Ref<SpriteRenderer> rer1;                 // the first digit
    Ref<SpriteRenderer> rer2;                 // and the second, if there is one
    Ref<SpriteRenderer> rerAdd;               // the plus
    float overBoard = 0;                      // its height above the moving board's middle
    float shownFor = 0;                       // seconds
};

}  // namespace gameplay
