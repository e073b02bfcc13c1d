// The banner with the next score to beat: whose it is, with a picture, and how high.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
class WorldText;
}  // namespace engine

namespace gameplay {

class ProgressScoreInGame : public Component {
public:
    Ref<SpriteRenderer> avatar;  // is made 87 units wide and high; its parent scales that down
    Ref<WorldText> lbTitle, lbScore, lbName;
    std::string currId;  // the social id of who is shown

    // Without an id, or with the player's own, it is the player's record.
    void Init(const std::string& id, const std::string& name, int score);
    void AddAvatar(const Asset<Sprite>& sprite);
    static bool IsOwn(const std::string& id);
    static void Describe(TypeBuilder<ProgressScoreInGame>& t);
};

}  // namespace gameplay
