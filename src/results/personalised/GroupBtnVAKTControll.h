// Up to three buttons that VAKTAnalytics has chosen for this player, in place of the result's ordinary ones. It has no
// way out, so Home stays. Only an entry of the developers' panel puts it on the screen.
#pragma once
#include "app/Message.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "results/Room.h"

namespace results {

class GroupBtnVAKTControll : public Component {
public:
    Ref<SceneObject> groupOld;
    std::vector<Ref<SceneObject>> lstItemBtn;  // by option; none for those that are never chosen
    std::vector<Ref<SceneObject>> lstPos;
    Ref<Label> lbLevelRanking, lbRanking;
    Ref<SceneObject> iconFacebook, iconRank;
    Ref<Button> levelRankBtn;
    std::vector<std::string> itemName;  // by option, as analytics knows them

    // Without a list the ordinary buttons are shown.
    void SetupItem(std::optional<std::vector<int>> options);
    void RefreshLevelRanking();

    void SignIn();
    void ShowVideoReward();
    void ShowLeaderBoard();
    void OpenOnlineMode();

    void OnEnable() override;
    void OnStart() override { RefreshLevelRanking(); }
    void OnDisable() override;
    static void Describe(TypeBuilder<GroupBtnVAKTControll>& t);

private:
    void SyncLevelCompleted(const app::Message&);
    void ShowRankingInfo();
    void LogEventWhenLeft() const;

    std::vector<std::string> top3ItemName, clickItem;
    std::vector<int> cacheListIndex;
};

}  // namespace results
