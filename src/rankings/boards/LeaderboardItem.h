// One player's row on a board: of the leaderboard screen, the rank-up popup and the weekly challenge. Its template is
// "rankings/leaderboard_row". Every view may be left unassigned, and the texts of the five totals may be one label.
//
//     row->SetLeaderboardItemViewModel({entry, playerId}, false, false);
#pragma once
#include "app/MessageBusType.h"
#include "rankings/boards/LeaderboardServices.h"
#include "rankings/boards/LeaderboardSortSelection.h"

namespace engine {
class Button;
class CanvasGroup;
}  // namespace engine
namespace home {
class AvatarFrameLevelLoader;
}
namespace navigation {
class VisualState;
}

namespace rankings {

struct RewardChestData {
    Asset<engine::Sprite> Sprite;  // none: no chest
    app::MessageBusType OnClickMessage = app::MessageBusType::NONE;
};

struct LeaderboardItemViewModel {
    LeaderboardItemViewModel() = default;
    // With the order that the player has chosen.
    LeaderboardItemViewModel(const LeaderboardServices::LeaderboardItem& item, const std::string& myFirebaseId);

    int Rank = 0;  // from 1; less: he has none
    std::string Username, AvatarId;
    int Level = 0, Star = 0, Crown = 0, Score = 0, UniqueSongPlayed = 0;
    std::string CountryCode;
    bool IsSelf = false;
    float RankPercentage = 0;  // 0.05 is the top 5 %
    rankings::LeaderboardSortCriteria LeaderboardSortCriteria = rankings::LeaderboardSortCriteria::StarCount;
    rankings::RewardChestData RewardChestData;
    bool IsWeeklyChallenge = false;
};

class LeaderboardItem : public Component {
public:
    bool IsSelf() const { return isSelf; }
    // All but avatar and flag is there at once; the task ends when they have come, or a later fill has taken its place.
    Task<> SetLeaderboardItemViewModel(LeaderboardItemViewModel viewModel, bool forceRankPercent, bool isHighlight);
    void SetRankText(int rank);
    void SetContentVisible(bool isVisible);
    static int MapRankToBackgroundVisualState(bool isSelf, bool isWeeklyChallenge, int rank, bool isHighlight);
    void OnRewardChestButtonClick();

    void OnCreate() override;
    static void Describe(TypeBuilder<LeaderboardItem>& t);

private:
    void ShowTotals(const LeaderboardItemViewModel& viewModel);
    void UpdateRankText(int rank, float rankPercentage, bool forceRankPercent);
    void ShowMedal(int rank);
    void ShowChest(const RewardChestData& chest);
    Task<> ShowPictures(std::string avatarId, std::string countryCode);

    bool isSelf = false;
    int fills = 0;
    Ref<Image> _imgAvatar, _imgFlag;
    Asset<Sprite> _defaultAvatar;  // until the player's own has come, and where it is unknown
    Ref<Label> _txtRank, _txtUsername, _txtLevel;
    Ref<SceneObject> _starMetric, _crownMetric, _songMetric, _scoreMetric, _levelMetric;
    Ref<Label> _txtStar, _txtCrown, _txtSong, _txtScore, _txtLevelMetric;
    Ref<SceneObject> _levelBadge;
    std::vector<Ref<SceneObject>> _rankState;  // for ranks 1, 2, 3 and all others
    std::vector<Ref<SceneObject>> _rankBackgroundState;
    Ref<navigation::VisualState> _rankBackgroundVisualState;
    Ref<home::AvatarFrameLevelLoader> _avatarFrameLevels;
    Ref<Image> _imgAvatarFrame;
    Asset<Sprite> _goldFrameSprite, _silverFrameSprite, _bronzeFrameSprite, _defaultFrameSprite;
    Ref<Image> _rewardChestImage;
    Ref<Button> _rewardChestButton;
    app::MessageBusType _rewardChestOnClickMessage = app::MessageBusType::NONE;
    Ref<CanvasGroup> _canvasGroup;
};

}  // namespace rankings
