// A player in a season's list: rank or medal, picture, flag, name and points, and the chest of his band, which tells
// in a bubble what it holds. Of all rows only one has its bubble open.
#pragma once
#include "app/Message.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/seasons/RankingBattleUser.h"

namespace navigation {
class VisualState;
}

namespace rankings {

class RankingBattleUserNewUI : public RankingBattleUser {
public:
    static constexpr float PADDING_TOP = 40;

    void SetData(Shared<RankingBattleModeModel> row);
    void AddNewUI();  // medal and chest
    void SetDataNewUI(Shared<RankingBattleModeModel> row);
    void ChestClicked();
    void HideRewardPopup();
    const std::string& RankText() const { return playerRank->Text(); }

    void OnCreate() override;
    void OnDisable() override { HideRewardPopup(); }
    static void Describe(TypeBuilder<RankingBattleUserNewUI>& t);

private:
    void OnChestRankingTap(const app::Message& message);

    std::vector<Asset<Sprite>> medals, chests;
    Ref<Image> badge, chestImg, chestImgPopup;
    Ref<RectTransform> popup;
    Ref<Label> rankChestTxt, rewardChestTxt;
    Ref<RectTransform> rankChestRect;
    Ref<navigation::VisualState> look;  // optional; state 1 is the player's own row

    Sequence seq;
};

}  // namespace rankings
