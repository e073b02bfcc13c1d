/*
 * Translates between the ids of views, their names and the scenes that they stand for. Names are
 * the link: Find and NameOf go from text to PopupID and back, while SceneOf looks the same text up
 * in the table of ScenesMapper. So the scene of an id is SceneOf(NameOf(id)), and it is none for a
 * view such as LinkAccountPopup, which the table does not hold. The table is built on the first
 * call and does not change afterwards; nothing else here keeps state.
 */
#include "ui/navigation/InfoPrefabs.h"

namespace navigation {

// Lists the members of PopupID for the type description that Find consults through TypeOf, so a
// new member of the enum belongs here as well. The using enum stays inside the function because
// Scenes shares many of these names, Loading for one, and the two would clash in a wider scope.
void Describe(EnumBuilder<PopupID>& e) {
    using enum PopupID;
    // The order is not that of the numbers: LeaderboardRankupPopup follows LeaderboardPopup, which
    // is 23, though it is 150 itself. Each value brings its number along from the enum, so moving
    // a name within this list does not renumber it.
    e.Values<AcceptTermsChatPopUp, ApprovalProcessPopup, ATTConsentPromptPopup, BattleRankingPromotePopup,
             BattleRankingRewardPopup, BattleRankingSeasonAvatarPopup, BattleRankingSeasonEndedPopup,
             BattleRankingSeasonRulePopup, BattleRankingTutorial, BoxEventCollecting, ChooseLanguagePopUp,
             CrossPromotionPopup, DailyAchivement, DailyLeaderBoard, DailyRewardPopUp, EditAvatarPopUp,
             EditUserProfilePopUp, FeedbackPopup, GiftPopUp, KidModeProfilePopup, LeaderboardPopup,
             LeaderboardRankupPopup, LeaderboardSortSelectionPopup, LevelUpPopUp, LinkAccountPopup, Loading,
             LoginMessagePopup, MergeSceneUI_2, MessageBoxPopup, MessageBoxPopupNew, MessageOnlinePopup, MessagePopup,
             NewConflictDataPopup, NotificationsSettingPopup, OnlineSelectSongPopup, OpenMissionGiftBox, PasswordPopup,
             ProfileOnlinePopup, ProfilePopup, PerfectAreaSettingPopup, PerfectAreaOnboardingPopup, QuestInfo,
             QuestNoti, RankingLeaderboardScreen, RequireUpdatePopup, RewardCosmeticShop, RewardSongPopup,
             RewardSongPopup2, RewardTutorialSong, ShopPopup, SongSuggestionSurvey, SongPackReward, SpecialThankPopup,
             SurveyPaymentPopup, SyncMusicPopup, SwitchModePopup, TrackingPermissionPopup, UserProfilerPopup,
             TournamentPopup, TournamentInfoPopup, TournamentRewardPopup, TutorialPopup, UserProfilePopUp,
             WarningChatFeaturePopup, WordHuntInfoPopup, WordHuntRewardPopup, RequestSongPopup, RewardSongPackPopup,
             LevelUpVFXPopup, RateMessagePopup, ChooseDifficultyPopup, RewardAdUIPopupNew, ChallengePromotePopup,
             WeeklyChallengeRewardPopup, SongChallengeMissionPopup, SongChallengeOnBoardPopup,
             AppShortcutsReturn_GiftRewardPopup, AppShortcutsReturn_MissionPopup, AppShortcutsReturn_MissionRewardPopup,
             GiveAwayRewardsPopup, SingleRewardPopup, NoteCollectionPopup, GlobalRewardPopup, SongOfTheDayPopup,
             GetMoreCoinsPopup, FileBrowsePopup, PopupTutorialMainMenu, PopupTutorialResultScreen, ServicesSandbox>();
}

std::string InfoPrefabs::NameOf(PopupID id) { return ToText(id); }

// Knows only the members of PopupID. A view can have a scene and still be unknown here:
// WaitingAdsPopup and KidModeSettingPopup are in the table of ScenesMapper but have no id, so both
// give none.
std::optional<PopupID> InfoPrefabs::Find(std::string_view name) {
    const auto number = TypeOf<PopupID>().NumberOf(name);
    // Asks whether a number was found, not whether it differs from zero: AcceptTermsChatPopUp is 0
    // and a valid result.
    return number ? std::optional(PopupID(*number)) : std::nullopt;
}

const Dictionary<Scenes, std::string>& InfoPrefabs::ScenesMapper() {
    // The lambda runs once, on the first call, and C++ makes other threads wait until it is done.
    // Being static, the table outlives the call, which is what allows returning a reference to it;
    // const keeps callers from changing what they all share.
    static const auto mapper = [] {
        using enum Scenes;
        Dictionary<Scenes, std::string> views;
        // All but one of these scenes are shown by a view of the same name, so the scene's own
        // name is entered for each. A scene left out of this list has no view here, and SceneOf
        // cannot find it.
        for (const auto scene : {Loading,
                                 FeedbackPopup,
                                 MessageBoxPopup,
                                 ChooseLanguagePopUp,
                                 DailyLeaderBoard,
                                 RateMessagePopup,
                                 LoginMessagePopup,
                                 DailyAchivement,
                                 CrossPromotionPopup,
                                 GiftPopUp,
                                 MessageBoxPopupNew,
                                 MessageOnlinePopup,
                                 ProfileOnlinePopup,
                                 BoxEventCollecting,
                                 DailyRewardPopUp,
                                 ShopPopup,
                                 ProfilePopup,
                                 MessagePopup,
                                 OnlineSelectSongPopup,
                                 PasswordPopup,
                                 SurveyPaymentPopup,
                                 UserProfilerPopup,
                                 SpecialThankPopup,
                                 BattleRankingPromotePopup,
                                 RankingLeaderboardScreen,
                                 NewConflictDataPopup,
                                 WaitingAdsPopup,
                                 BattleRankingRewardPopup,
                                 BattleRankingSeasonAvatarPopup,
                                 BattleRankingSeasonEndedPopup,
                                 BattleRankingSeasonRulePopup,
                                 BattleRankingTutorial,
                                 MergeSceneUI_2,
                                 LeaderboardPopup,
                                 TournamentPopup,
                                 TournamentRewardPopup,
                                 TournamentInfoPopup,
                                 QuestNoti,
                                 QuestInfo,
                                 OpenMissionGiftBox,
                                 RewardTutorialSong,
                                 NotificationsSettingPopup,
                                 RewardSongPopup,
                                 TutorialPopup,
                                 RequireUpdatePopup,
                                 SwitchModePopup,
                                 KidModeProfilePopup,
                                 RewardSongPopup2,
                                 KidModeSettingPopup,
                                 ATTConsentPromptPopup,
                                 PerfectAreaSettingPopup,
                                 PerfectAreaOnboardingPopup,
                                 SyncMusicPopup,
                                 ApprovalProcessPopup,
                                 RewardCosmeticShop,
                                 UserProfilePopUp,
                                 EditUserProfilePopUp,
                                 EditAvatarPopUp,
                                 LeaderboardSortSelectionPopup,
                                 RequestSongPopup,
                                 LevelUpVFXPopup,
                                 RewardAdUIPopup,
                                 ChallengePromotePopup,
                                 WeeklyChallengeRewardPopup})
            views.Set(scene, GetName(scene));
        // The view of this scene has another name. The line has to follow the loop, which enters
        // the plain name under the same key. Afterwards SceneOf("RewardAdUIPopupNew") gives
        // Scenes::RewardAdUIPopup, while "RewardAdUIPopup" finds nothing.
        views.Set(RewardAdUIPopup, "RewardAdUIPopupNew");
        return views;
    }();
    return mapper;
}

std::optional<Scenes> InfoPrefabs::SceneOf(std::string_view view) {
    // The table is keyed by scene, so the way back goes through the entries one by one. The whole
    // name must match, letter case included: "ShopPopup" gives Scenes::ShopPopup, "shoppopup"
    // gives none, and so does a name with the path in front.
    for (const auto& [scene, name] : ScenesMapper())
        if (name == view) return scene;
    return std::nullopt;
}

}  // namespace navigation
