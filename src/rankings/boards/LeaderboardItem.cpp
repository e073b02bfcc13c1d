/*
 * Fills one row of a board in two stages. Texts, medal, background and chest are set at once from
 * the view model; avatar and flag are awaited afterwards, and a count of fills lets a reused row
 * drop pictures that arrive for an earlier player. Views are checked before use, so a template may
 * leave some out. Exceptions during a fill end in the log, so one bad row does not stop its
 * caller.
 */
#include "rankings/boards/LeaderboardItem.h"

#include "app/MessageBus.h"
#include "assets/loading/AddressableAssetsDatabase.h"
#include "engine/base/DeadReference.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/home/profile/AvatarFrameLevelLoader.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace rankings {

REGISTER_COMPONENT(LeaderboardItem);

// An empty id of one's own matches no row, or entries that lack an id would pass for the player.
// Chest and weekly challenge keep their defaults here and are the caller's to set.
LeaderboardItemViewModel::LeaderboardItemViewModel(const LeaderboardServices::LeaderboardItem& item,
                                                   const std::string& myFirebaseId)
    : Rank(item.rank),
      Username(item.name),
      AvatarId(item.avatar),
      Level(item.customInfo.level),
      Star(item.customInfo.star),
      Crown(item.customInfo.crown),
      Score(item.customInfo.score),
      UniqueSongPlayed(item.customInfo.uniqueSongPlayed),
      CountryCode(item.region),
      IsSelf(!myFirebaseId.empty() && myFirebaseId == item.firebaseId),
      RankPercentage(item.rankPercentage),
      LeaderboardSortCriteria(LeaderboardSortSelectionManager::Instance()->CurrentSortCriteria()) {}

void LeaderboardItem::Describe(TypeBuilder<LeaderboardItem>& t) {
    using L = LeaderboardItem;
    t.Base<Component>();
    t.Fields<&L::_imgAvatar, &L::_imgFlag, &L::_defaultAvatar, &L::_txtRank, &L::_txtUsername, &L::_txtLevel,
             &L::_starMetric, &L::_txtStar, &L::_crownMetric, &L::_txtCrown, &L::_songMetric, &L::_txtSong,
             &L::_scoreMetric, &L::_txtScore, &L::_levelMetric, &L::_txtLevelMetric, &L::_levelBadge>();
    t.Fields<&L::_rankState, &L::_rankBackgroundState, &L::_rankBackgroundVisualState, &L::_avatarFrameLevels,
             &L::_imgAvatarFrame, &L::_goldFrameSprite, &L::_silverFrameSprite, &L::_bronzeFrameSprite,
             &L::_defaultFrameSprite, &L::_rewardChestImage, &L::_rewardChestButton, &L::_canvasGroup>();
}

void LeaderboardItem::OnCreate() {
    if (_rewardChestButton) _rewardChestButton->OnClick.Add(this, &LeaderboardItem::OnRewardChestButtonClick);
}

Task<> LeaderboardItem::SetLeaderboardItemViewModel(LeaderboardItemViewModel viewModel, bool forceRankPercent,
                                                    bool isHighlight) {
    // Taken before the first wait, since the handler below asks it when the row itself may be
    // gone.
    const auto life = LifeToken();
    try {
        // Set before any waiting, as the rank-up popup asks IsSelf() right after starting the
        // fill.
        isSelf = viewModel.IsSelf;
        if (_txtUsername) _txtUsername->SetText(viewModel.Username);
        if (_txtLevel) _txtLevel->SetText(viewModel.Level);
        if (_avatarFrameLevels) _avatarFrameLevels->LoadSprite(viewModel.Level);
        ShowTotals(viewModel);
        UpdateRankText(viewModel.Rank, viewModel.RankPercentage, forceRankPercent);
        ShowMedal(viewModel.Rank);
        if (_rankBackgroundVisualState)
            _rankBackgroundVisualState->SetStateWithoutTransition(
                MapRankToBackgroundVisualState(isSelf, viewModel.IsWeeklyChallenge, viewModel.Rank, isHighlight));
        ShowChest(viewModel.RewardChestData);
        co_await ShowPictures(viewModel.AvatarId, viewModel.CountryCode);
    } catch (const DeadReference& failure) {
        Log::Error(Format("The row of {0} was not filled; one of its views may be unassigned.\n{1}", viewModel.Username,
                          failure.what()));
    } catch (const std::exception& failure) {
        // A row destroyed while its pictures were loading is no failure, so it ends without a log
        // line.
        if (life.Cancelled()) co_return;
        Log::Error(Format("The row of {0}, with the avatar {1}, was not filled: {2}", viewModel.Username,
                          viewModel.AvatarId, failure.what()));
    }
}

Task<> LeaderboardItem::ShowPictures(std::string avatarId, std::string countryCode) {
    using Database = assets::AddressableAssetsDatabase;
    // If a new row is filled for one player and then for another before the first avatar arrives,
    // the first call holds 1 while fills is 2, so it stops and leaves the second player's pictures
    // alone.
    const int fill = ++fills;
    const auto avatar = Database::GetAvatar(avatarId), flag = Database::GetCountryFlag(countryCode);
    // Replaces the face of whoever the row showed before, and stays if no avatar is found.
    if (_imgAvatar) _imgAvatar->sprite = _defaultAvatar;
    if (_imgFlag && !flag.Done()) _imgFlag->Object()->SetActive(false);

    const auto face = co_await avatar.With(LifeToken());
    if (fill != fills) co_return;
    if (_imgAvatar && face) _imgAvatar->sprite = face;
    const auto colors = co_await flag.With(LifeToken());
    if (fill != fills || !_imgFlag) co_return;
    _imgFlag->sprite = colors;
    _imgFlag->Object()->SetActive(bool(colors));
}

void LeaderboardItem::ShowTotals(const LeaderboardItemViewModel& viewModel) {
    const struct {
        const Ref<SceneObject>& group;
        const Ref<Label>& label;
        const char* format;
        int value;
    } totals[] = {{_starMetric, _txtStar, "{0:N0}", viewModel.Star},
                  {_crownMetric, _txtCrown, "{0:N0}", viewModel.Crown},
                  {_scoreMetric, _txtScore, "{0:N0}", viewModel.Score},
                  {_songMetric, _txtSong, "{0}", viewModel.UniqueSongPlayed},
                  {_levelMetric, _txtLevelMetric, "{0}", viewModel.Level}};
    // The table has to follow the order of the sort criteria, whose number picks the entry. Only
    // the chosen text is written: where the five share one label, writing each would leave the
    // level there.
    for (int index = 0; const auto& total : totals) {
        const bool isChosen = index++ == int(viewModel.LeaderboardSortCriteria);
        if (total.group) total.group->SetActive(isChosen);
        if (total.label && isChosen) total.label->SetText(Format(total.format, total.value));
    }
}

// Rank 999 is shown as a number; rank 1000 with a share of 0.05 becomes the top 5 %. A player with
// no rank gets 99 %, unless the share is forced.
void LeaderboardItem::UpdateRankText(int rank, float rankPercentage, bool forceRankPercent) {
    const bool isShare = rank > 999 || forceRankPercent;
    if (!isShare && rank >= 1) return SetRankText(rank);
    if (_txtRank)
        _txtRank->SetText(Format(Localization::Get("ranking.top", "Top\n{0}%"),
                                 Format("{0:0}", isShare ? rankPercentage * 100 : 99)));
}

void LeaderboardItem::SetRankText(int rank) {
    if (_txtRank) _txtRank->SetText(rank);
}

// Ranks 1 to 3 give places 0 to 2, and anything else, no rank included, gives 3. The place picks
// both medal and frame, and at place 3 the frame's image is hidden.
void LeaderboardItem::ShowMedal(int rank) {
    const int place = rank >= 1 && rank <= 3 ? rank - 1 : 3;
    for (int index = 0; const auto& state : _rankState)
        if (const bool isShown = index++ == place; state) state->SetActive(isShown);
    if (!_imgAvatarFrame) return;
    _imgAvatarFrame->sprite =
        std::array{_goldFrameSprite, _silverFrameSprite, _bronzeFrameSprite, _defaultFrameSprite}[place];
    _imgAvatarFrame->Object()->SetActive(place < 3);
}

// Own rows are decided first, so rank does not matter for them. For others rank 1 is 5, rank 3 is
// 3 and those beyond are 2; the weekly challenge adds 6, which makes these 11, 9 and 8.
int LeaderboardItem::MapRankToBackgroundVisualState(bool isSelf, bool isWeeklyChallenge, int rank, bool isHighlight) {
    if (isSelf && isWeeklyChallenge) return isHighlight ? 6 : 7;
    if (isSelf) return isHighlight ? 12 : 0;
    return (rank >= 1 && rank <= 3 ? 6 - rank : 2) + (isWeeklyChallenge ? 6 : 0);
}

void LeaderboardItem::ShowChest(const RewardChestData& chest) {
    if (!_rewardChestImage) return;
    _rewardChestImage->Object()->SetActive(bool(chest.Sprite));
    if (!chest.Sprite) return;
    _rewardChestImage->sprite = chest.Sprite;
    _rewardChestOnClickMessage = chest.OnClickMessage;
}

void LeaderboardItem::OnRewardChestButtonClick() {
    if (_rewardChestOnClickMessage != app::MessageBusType::NONE)
        app::MessageBus::Announce({app::MessageBusType::ShowWeeklyChallengeInfo});
}

// Hidden through alpha, the row stays active and keeps its place in the layout, which the rank-up
// popup needs while it moves a copy between the rows.
void LeaderboardItem::SetContentVisible(bool isVisible) {
    if (_canvasGroup) {
        _canvasGroup->alpha = isVisible ? 1 : 0;
        return;
    }
    Log::Warning("A leaderboard row without a canvas group switches its children instead.");
    for (const auto& child : Object()->Children()) child->SetActive(isVisible);
}

}  // namespace rankings
