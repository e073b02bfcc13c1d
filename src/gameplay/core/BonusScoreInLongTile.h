// The number over a long tile that has been held to its end: how many lamps it was long. Such a tile shows it when it
// is complete, and hides it at its set-up.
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

    static void Describe(TypeBuilder<BonusScoreInLongTile>& t);

private:
    float distantWithTop = 0.26f;
    std::vector<Asset<Sprite>> spritesScore;  // 0 to 9
    Ref<SpriteRenderer> rer1;                 // the first digit
    Ref<SpriteRenderer> rer2;                 // and the second, if there is one
    Ref<SpriteRenderer> rerAdd;               // the plus
};

}  // namespace gameplay
