/*
 * Gives the scenes their names as text and sorts them into games and home screens. SceneManager
 * uses the names to address the stack, the log and its menu table, and IsGamePlay to decide on
 * sound, waiting and the detour by the menu.
 */
#include "ui/navigation/Scenes.h"

namespace navigation {

void Describe(EnumBuilder<Scenes>& e) {
    using enum Scenes;
    // A value has a name only if it is listed here; another number turns into its digits, as 41
    // becomes "41". A new scene therefore has to be added here as well as to the enum.
    e.Values<IntroScene, ScenesManager, SSEmpty, Loading, ResultUI, SplashScreen, FeedbackPopup, MessageBoxPopup,
             ChooseLanguagePopUp, LevelRanking, MessageInviteFriends, DailyLeaderBoard, RateMessagePopup, OnBoarding,
             LoginMessagePopup, DailyAchivement, ConfirmPermission, GotoPermissionSetting, CrossPromotionPopup,
             DefeatFriendPopup, MessageBuyNewSongPopup, SongPurchasedPopup, MainMenu_OP3, OverloadHardDisk, GiftPopUp,
             MergeSceneUI_1, MergeSceneUI_3, MessageBoxPopupNew, ThanksPopUp, ShowImageShare, JoinAndCreateRoomPopUp,
             MessageOnlinePopup, ModeMenu, ProfileOnlinePopup, RoomPlayer, BoxEventCollecting, OnboardingOnline,
             ConflictDataPopUp, DoubleExpRewardPopUp, DailyRewardPopUp, ContinuePopupABApr1, SurvayPopUp, PopularPopup,
             UnlockPopularPopup, GamePlay, GamePlayOnline, PopularSongPopup, AB_Intro4, Empty, ShopPopup, ProfilePopup,
             MessagePopup, OnlineSelectSongPopup, PasswordPopup, SurveyPaymentPopup, UserProfilerPopup,
             SpecialThankPopup, Lobby, BattleRankingPromotePopup, RankingLeaderboardScreen, NewConflictDataPopup,
             WaitingAdsPopup, BattleRankingRewardPopup, BattleRankingSeasonAvatarPopup, BattleRankingSeasonEndedPopup,
             BattleRankingSeasonRulePopup, BattleRankingTutorial, MergeSceneUI_2, LeaderboardPopup, TournamentPopup,
             TournamentRewardPopup, TournamentInfoPopup, QuestNoti, QuestInfo, OpenMissionGiftBox, RewardTutorialSong,
             NotificationsSettingPopup, RewardSongPopup, TutorialPopup, RequireUpdatePopup, SwitchModePopup,
             KidModeProfilePopup, RewardSongPopup2, KidModeSettingPopup, ATTConsentPromptPopup, PerfectAreaSettingPopup,
             PerfectAreaOnboardingPopup, SyncMusicPopup, ApprovalProcessPopup, RewardCosmeticShop, UserProfilePopUp,
             EditUserProfilePopUp, EditAvatarPopUp, LeaderboardSortSelectionPopup, RewardSongPackPopup,
             RequestSongPopup, LevelUpVFXPopup, RewardAdUIPopup, ChallengePromotePopup, WeeklyChallengeRewardPopup,
             MainGameSyncOp3, ContinuePopupSyncOp3, OnlMainGameSyncOp3, OnlMainGame, END>();
}

// A new game scene belongs in this list, or it starts without the sound and is left without the
// menu. The scenes that hide the menu bars are listed separately, in SceneManager::Initialize.
bool IsGamePlay(Scenes scene) {
    using enum Scenes;
    return scene == GamePlay || scene == GamePlayOnline || scene == MainGameSyncOp3 || scene == OnlMainGameSyncOp3 ||
           scene == OnlMainGame;
}

// The home screen exists in three variants, and callers need not know which one is in use.
bool IsHome(Scenes scene) {
    using enum Scenes;
    return scene == MergeSceneUI_1 || scene == MergeSceneUI_2 || scene == MergeSceneUI_3;
}

// Renaming an enumerator changes the scene that the stack is asked for.
std::string GetName(Scenes scene) { return ToText(scene); }

}  // namespace navigation
