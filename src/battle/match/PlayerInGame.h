// One badge above the board. It stands for a place, not for a player: PlayerInGameController hands it whoever is there
// now. Once the own run is over, a tap on it watches that player.
#pragma once
#include "battle/client/ServerPlayerView.h"
#include "battle/match/EmotionSystem.h"
#include "engine/draw/Sprite.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
namespace app {
struct Message;
}

namespace battle {

class PlayerPictures;
class RenderSpriteNumber;

class PlayerInGame : public Component {
public:
    Ref<PlayerPictures> pictures;
    std::vector<Asset<Sprite>> rankSprite;       // by place
    std::vector<Asset<Sprite>> spectatorSprite;  // frames: can be watched, is watched, has fallen
    Ref<Label> score;
    Ref<Image> rankImg;
    Ref<SceneObject> die;
    Ref<SceneObject> viewMeBtn;
    EmotionComponent emotionComp;
    EmotionGFXComponent emotionGfxComp;
    Shared<ServerPlayerView> m_player;

    void SetupRankImg(int position);
    void Refresh(const std::string& meSid, const Shared<ServerPlayerView>& player);
    void UpdateStatus(const ServerPlayerView& player);
    void ShowEmoticon(int type);
    void ShowPassEmotion(int type);  // not during the cooldown
    void ViewPlayer();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<PlayerInGame>& t);

private:
    void OnStopEmotes(const app::Message&) { isStopEmotes = true; }

    EmotionSystem _EmotionSystem{emotionComp, emotionGfxComp};
    bool isStopEmotes = false;  // for good
};

// The parts of a badge that is made of sprites in the world. Nothing fills it.
class PlayerItemViewInGame : public Component {
public:
    Ref<RenderSpriteNumber> score, rank;
    static void Describe(TypeBuilder<PlayerItemViewInGame>& t);
};

}  // namespace battle
