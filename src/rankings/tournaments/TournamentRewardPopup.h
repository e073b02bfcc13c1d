// Lists rewards that have been granted already: of a tournament's milestones, of a mission's gift, or, after a chest
// has opened, of the final rank. Its data is a Dictionary<std::string, Value> with "type" (1 for the rank), "data" (the
// QuestRewards), "showAnim" and "rank". Closing it announces CloseRewardTournament.
#pragma once
#include "engine/motion/Animator.h"
#include "rankings/tournaments/TournamentRows.h"
#include "ui/navigation/viewstack/SVView.h"

namespace rankings {

class TournamentRewardPopup : public navigation::SVView {
public:
    static void Open(const std::vector<player::QuestReward>& rewards, int rank);  // 0: not for a rank

    void StartShowReward();
    void HideAllTourReward();

    bool InstantNewWhenGet() const override { return true; }
    void OnSet(const Value& data) override;
    void OnClose() override;
    static void Describe(TypeBuilder<TournamentRewardPopup>& t);

private:
    void AddRow(const player::QuestReward& reward);

    Ref<Label> title, rankTxtObj;
    Ref<SceneObject> rewardRow;  // with the children "Name", "Quantity" and "Icon"
    Ref<SceneObject> grid, claimButton;
    Ref<Animator> tourRewardAnim;
    Ref<Image> chest;
    std::vector<Asset<Sprite>> chests;  // by RankGroup
    RankBadge badge;
    Ref<navigation::VisualState> look;  // by type

    std::vector<Ref<SceneObject>> allRewards;
    bool showAnim = false;
};

// Beside the chest's animator, whose clip calls it.
class ChestAnimCallback : public Component {
public:
    void StartShowItem() { reward->StartShowReward(); }
    void HideReward() { reward->HideAllTourReward(); }
    static void Describe(TypeBuilder<ChestAnimCallback>& t);

private:
    Ref<TournamentRewardPopup> reward;
};

}  // namespace rankings
