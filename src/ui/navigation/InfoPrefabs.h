// Every view of the view stack, and which scenes it shows in place of the scene stack. A member's name is the name of
// the view's template.
#pragma once
#include "ui/navigation/Scenes.h"

namespace navigation {

// Numbers the views and declares the ways between an id, a view's name and a scene. Find takes a
// name to its id and NameOf takes it back; SceneOf takes a name to the scene that the view shows,
// using the pairs of ScenesMapper. The functions are static, so no InfoPrefabs object is needed.
// Each number is written out, with gaps such as 17, 18 and 22, so a member can be added or moved
// without shifting the others.
enum class PopupID : int {
    AcceptTermsChatPopUp = 0,
    ApprovalProcessPopup = 1,
    ATTConsentPromptPopup = 2,
    BattleRankingPromotePopup = 3,
    BattleRankingRewardPopup = 4,
    BattleRankingSeasonAvatarPopup = 5,
    BattleRankingSeasonEndedPopup = 6,
    BattleRankingSeasonRulePopup = 7,
    BattleRankingTutorial = 8,
    BoxEventCollecting = 9,
    ChooseLanguagePopUp = 10,
    CrossPromotionPopup = 11,
    DailyAchivement = 12,
    DailyLeaderBoard = 13,
    DailyRewardPopUp = 14,
    EditAvatarPopUp = 15,
    EditUserProfilePopUp = 16,
    // Only the written number keeps this at 19: without it the compiler would count on from 16 and
    // give 17.
    FeedbackPopup = 19,
    GiftPopUp = 20,
    KidModeProfilePopup = 21,
    LeaderboardPopup = 23,
    LeaderboardSortSelectionPopup = 24,
    LevelUpPopUp = 25,
    LinkAccountPopup = 26,
    Loading = 27,
    LoginMessagePopup = 28,
    MergeSceneUI_2 = 29,
    MessageBoxPopup = 30,
    MessageBoxPopupNew = 31,
    MessageOnlinePopup = 32,
    MessagePopup = 33,
    NewConflictDataPopup = 34,
    NotificationsSettingPopup = 35,
    OnlineSelectSongPopup = 36,
    OpenMissionGiftBox = 37,
    PasswordPopup = 38,
    ProfileOnlinePopup = 39,
    ProfilePopup = 40,
    PerfectAreaSettingPopup = 42,
    PerfectAreaOnboardingPopup = 43,
    QuestInfo = 44,
    QuestNoti = 45,
    RankingLeaderboardScreen = 46,
    RequireUpdatePopup = 47,
    RewardCosmeticShop = 48,
    RewardSongPopup = 49,
    RewardSongPopup2 = 50,
    RewardTutorialSong = 51,
    ShopPopup = 52,
    SongSuggestionSurvey = 53,
    SongPackReward = 54,
    SpecialThankPopup = 55,
    SurveyPaymentPopup = 56,
    SyncMusicPopup = 57,
    SwitchModePopup = 58,
    TrackingPermissionPopup = 59,
    UserProfilerPopup = 60,
    TournamentPopup = 65,
    TournamentInfoPopup = 66,
    TournamentRewardPopup = 67,
    TutorialPopup = 68,
    UserProfilePopUp = 69,
    WarningChatFeaturePopup = 70,
    WordHuntInfoPopup = 71,
    WordHuntRewardPopup = 72,
    RequestSongPopup = 74,
    RewardSongPackPopup = 75,
    LevelUpVFXPopup = 76,
    RateMessagePopup = 77,
    ChooseDifficultyPopup = 78,
    // Shows Scenes::RewardAdUIPopup, whose name lacks the "New"; ScenesMapper has an entry of its
    // own for that.
    RewardAdUIPopupNew = 79,
    ChallengePromotePopup = 81,
    WeeklyChallengeRewardPopup = 82,
    SongChallengeMissionPopup = 83,
    SongChallengeOnBoardPopup = 84,
    AppShortcutsReturn_GiftRewardPopup = 85,
    AppShortcutsReturn_MissionPopup = 86,
    AppShortcutsReturn_MissionRewardPopup = 87,
    GiveAwayRewardsPopup = 88,
    SingleRewardPopup = 89,
    NoteCollectionPopup = 90,
    GlobalRewardPopup = 91,
    SongOfTheDayPopup = 92,
    GetMoreCoinsPopup = 93,
    FileBrowsePopup = 112,
    PopupTutorialMainMenu = 120,
    PopupTutorialResultScreen = 121,
    // Far from the other leaderboard views, which are 23 and 24. C++ accepts two members with the
    // same number without complaint, so a new number has to be compared with the whole list.
    LeaderboardRankupPopup = 150,
    ServicesSandbox = 200,  // for developers
};
void Describe(EnumBuilder<PopupID>& e);

class InfoPrefabs {
public:
    // Ends in a slash, so that a view's name can follow directly: StateView/Popups/ShopPopup.
    static constexpr std::string_view path = "StateView/Popups/";

    static std::string NameOf(PopupID id);
    static std::optional<PopupID> Find(std::string_view name);  // letter case counts

    // By scene, the view that shows it. Not every one of them has an id.
    static const Dictionary<Scenes, std::string>& ScenesMapper();
    // None when no scene in the table has that view.
    static std::optional<Scenes> SceneOf(std::string_view view);
};

}  // namespace navigation
