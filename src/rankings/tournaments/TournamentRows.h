// The rows of a tournament: a player in its ranking ("tournament/rank_row"), and a rank in its table of rewards.
#pragma once
#include "rankings/rows/PlayerRow.h"
#include "rankings/tournaments/TournamentRecords.h"
#include "ui/home/quests/TournamentInfoRewardItemView.h"

namespace navigation {
class VisualState;
}

namespace rankings {

// A rank on the picture of its group; the first three pictures bear their number themselves.
struct RankBadge {
    Ref<Image> image;
    Ref<Label> number;
    std::vector<Asset<Sprite>> icons;  // by RankGroup

    void Show(int rank) const;  // below 1: the last picture, without a number
    static void Describe(TypeBuilder<RankBadge>& t);
};

class TournamentRankItemView : public PlayerRow {
public:
    using OnGift = Callback<std::vector<player::QuestReward>, Vector3>;

    // `rankIndex` counts from 0. Without a band the row has no gift.
    void SetRankData(const TournamentPlayerRank& player, std::optional<TournamentReward> band, int rankIndex,
                     OnGift callback);
    void OpenRewardPopup();
    static void Describe(TypeBuilder<TournamentRankItemView>& t);

private:
    RankBadge badge;
    Ref<Label> textName, textScore;
    Ref<Image> gift;
    std::vector<Asset<Sprite>> gifts;  // by RankGroup
    Ref<navigation::VisualState> vsMe;
    std::optional<TournamentReward> tournamentReward;
    OnGift cbOnClick;
};

class TournamentInfoRankRewardView : public Component {
public:
    // `idx` counts from 0; a tap on a reward explains it in the bubble.
    void Setdata(const TournamentReward& band, int idx, const Ref<RectTransform>& bubble);
    static void Describe(TypeBuilder<TournamentInfoRankRewardView>& t);

private:
    RankBadge badge;
    Ref<home::TournamentInfoRewardItemView> rewardItem;
    Ref<SceneObject> holder;
};

}  // namespace rankings
