// A row with the gift box of one level of the older table of rewards, which opens once the profile has that level.
// A LevelRewardInfo stands where a list wants one, and makes it when it is first needed.
#pragma once
#include "app/MessageBus.h"
#include "config/tables/RewardTables.h"
#include "engine/draw/Sprite.h"
#include "player/profile/PlayerDataService.h"
#include "ui/songs/ItemInSongList.h"
#include "ui/songs/Room.h"

namespace engine {
class ClipPlayer;
class Element;
class Label;
}  // namespace engine
namespace navigation {
class VisualState;
}

namespace songcards {

class LevelRewardItemUGUI : public ItemInSongList {
public:
    void InitUIWithLevel(int level);
    void InitDataForGift(int level) { InitUIWithLevel(level); }
    void ClaimBtnTap();
    player::RewardLevelState State() const { return currentStateReward; }

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<LevelRewardItemUGUI>& t);

private:
    void UpdateUIWithStateReward(int level);
    void ShowCollectButton();
    void OnVideoWatched(const app::Message&);
    Routine Claim(Shared<config::ConfigLevelRewardModel> reward);
    Routine ReportWhenMoved();

    Ref<Label> lbDiamonds, lbCoins, lbLevelUnlock;
    Ref<SceneObject> openObj, tipsLocksObj, txtOpen, txtOpenWithAds, notifiObj;
    std::vector<Asset<Sprite>> stateGift;  // closed, opened
    std::vector<Ref<Element>> opacity;     // fade together; the second shows the gift
    Ref<navigation::VisualState> touchZoneVS, collectBtnVS;

    player::RewardLevelState currentStateReward = player::RewardLevelState::Lock;
    Shared<config::ConfigLevelRewardModel> rewardModel;    // none: there is nothing to claim
    Shared<config::ConfigLevelRewardModel> rewardOfVideo;  // the row may show another by its end
    bool isInView = false;
    RoutineHandle seenCheck;

    // One video pays one gift: that of the row which asked last.
    static inline Static<Ref<LevelRewardItemUGUI>> waitsForVideo;
};

class LevelRewardInfo : public Component {
public:
    void Init(int levelFocus);
    static void Describe(TypeBuilder<LevelRewardInfo>& t);

    Ref<LevelRewardItemUGUI> itemLevelReward;

private:
    std::string link = "Scene/MainMenu/content_level_reward";
};

}  // namespace songcards
