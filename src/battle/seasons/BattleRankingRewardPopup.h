// Lists what a season has paid: coins, diamonds, the frame and avatars. Its data is the ResultDataUserSeason. It lights
// up when all pictures have come, and can be closed whether or not they do.
#pragma once
#include "battle/seasons/BattleRankingRewardItem.h"
#include "ui/navigation/viewstack/SVView.h"

namespace battle {

class BattleRankingRewardPopup : public navigation::SVView {
public:
    static inline Static<Event<>> OnCallBackLoading;  // a picture of a reward has come

    Ref<SceneObject> parent;
    Ref<BattleRankingRewardItem> itemTemplate;
    Ref<navigation::VisualState> stateReward;  // 0 while pictures are missing, then 1
    std::vector<Ref<BattleRankingRewardItem>> listItem;

    void BtnClose_Click();

    void OnSet(const Value& data) override;
    void OnBeforeHide() override;
    static void Describe(TypeBuilder<BattleRankingRewardPopup>& t);

private:
    void OnHandleLoadingComplete();

    int totalLoadingAssets = 0, currentLoadingAssets = 0;
};

}  // namespace battle
