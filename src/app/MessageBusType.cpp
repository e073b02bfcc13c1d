/*
 * Lists the enumerators of MessageBusType for the engine's EnumBuilder. MessageBus does not use
 * this list: it keeps handlers under the enumerator itself, so delivery depends on sender and
 * subscriber naming the same one. Nor does the list say what a message carries; that is in
 * Message::data, and sender and handler must agree on its type and place between themselves.
 */
#include "app/MessageBusType.h"

namespace app {

// An overload for this one enum; it fills the caller's builder and keeps nothing between calls.
// The using enum makes the bare names valid in this body only, so that names as general as
// StartSong or EndGame do not spill into namespace app.
void Describe(EnumBuilder<MessageBusType>& e) {
    using enum MessageBusType;
    // The names are template arguments and so checked at compile time: one that is renamed or
    // removed in the enum breaks the build here, while a new one has to be added by hand. Spelling
    // counts as it stands, as in LogedIntoServer or finishInitThemes. A subscription covers just
    // the enumerator it names, however alike two are: a handler for OnChangeScene does not hear
    // OnChangeSceneType. NONE is what a default Message has as its type, and the bus treats it
    // like the others: it reaches those who subscribed to NONE.
    e.Values<
        NONE, LogedIntoServer, LogedOutServer, FinishGetInfoFacebook, FinishSyncLevelRanking, FailSyncLevelRanking,
        UserDataChanged, FacebookLoginFailed, LogedinFBIsNew, MenuBtnLeaderBoardClick, LevelRankingClick,
        LoginParseFailed, LocalSongDataChanged, LifeChanged, UnlockAllFreeSong, DiamondChanged,
        DiamondChangedDelayForMenuShow, CoinChanged, UserLevelChanged, UserPlayRecordChanged, TimeLifeCountDown,
        FacebookUserDataReceived, NativeAdItemLoaded, LanguageChanged, NativeAdItemFailedToLoad,
        OnSelectedOrUnselectedInviteFriend, CompletedPostStatusShareFacebook, PostingToFacebook, PlaySongAction,
        OnClaimQuest, OnMoveMenu, CanMoveMenu, OnBuySong, Evt_Room_Join_Status, Evt_Room_MoveTo_Gameplay,
        Evt_Room_Sync_Status, Evt_Room_Error_To_Play, Evt_Room_Ready_To_Play, Evt_Room_Finish, Evt_SyncBehaviorToRoom,
        Evt_Room_Chat, Evt_Kick_out, Evt_Tour_Join_Status, Evt_Set_Auto_Mode, Evt_UpdateRoomInfo, Evt_HasError,
        Evt_Online_Disconnect, OnMeDieOnline, ResetSongsList, OnPlayPreview, OnStopPreview, OnProgressPreview,
        FailToLoadPreview, UnlockSongWithVideo, SharedForAnalytic, PlayEffectShopBuySong, ButtonCallBack,
        GachaKeyChange, RewardForContinueGame, RewardRubyCount, ActionPhaseBG, ChangeTilesThems, finishInitThemes,
        ChartNotifySale, DataQuestPopularChange, ClaimLevelReward, fullET, BuySongPackByET, OnChangePopular, TrialSong,
        VideoAdsRewarded, ShowRewardTimeOut, ShowRewardFail, RewardClose, OnPurchasedAlbum, OnConflictDataPopupClosed,
        TicketsChanged, SpecialSongRewarded, WatchRewardAdsToPlayEndless, WatchRewardAdsToPlayWeeklyChallenge,
        SongPackPurchased, WaitForInitAllSong, FavoriteChanged, PlayerDataSyncFinished, SyncLineChanged, X2GiftBox,
        UnlockSelectionThemeV2, DonePredownloadSong, OnPopupClose, OnPopupOpen, SongRecommendPlayed,
        RefreshSongListRecommend, OnClickDailyMixTab, OnRefreshUI, OnChangeScene, OnSceneLoaded, MenuBtnSettingClick,
        ProfileSettingClose, UserProfileClose, OnRefreshSonglist, ProfileLeaderboardOpen, ToggleActiveHomeBtn,
        CallUserProfileShareFacebook, ChangeNumberNotification, GetSeasonData, GetTop100, GetUserRank, GetUserSeason,
        GetUserSeasonReward, SetUserAvatar, SetUsername, ChestRankingTap, WaitingAdsCallback, WaitingAdsCancel,
        InhouseVideoAdsShown, RoomPasswordDay, SongChangeDay, DropItemSelected, LinkAccountChanged,
        OnTabSongListChanged, LockSwapMainMenu, SetMainMenuState, OnChangeSceneType, SetSceneType, CloseMergeScene,
        OnDiscoverySearch, OnMergeSceneShowLoading, OnFinishChangeScene, OnHideMergeSceneUI, OnShowMergeSceneUI,
        JumpToDiscovery, ShowCategory, ResultSongSuggestion, SplashSceneInited, SplashSceneClose, RefreshBannerKX,
        FeverModeColor, TopBannerStatus, MoodChange, AllLaneStrongHit, EndTileLongOverlay, UpdateQuest, LockSongShard,
        StopAllEmotes, HideOnlineResult, FakeLoadingSpectator, FakeDieOnline, ShowEmo, RewardBoxAnimFinished,
        SongShardNotiEnable, UpdateHomeTournament, ReleaseGameplayCore, ShowBattleRankingTut, HideTournamentCard,
        CloseRewardTournament, ClaimWordHunt, DoneRewardInterAds, DoneShowQuestPopup, UpdateQuestPack,
        CloseBattleRankingTut, ClearStateDiscovery, ClosePlaylist, SwitchBackToHome, EndGame, SetVisibilityBotBtn,
        SwitchGameMode, OnSetKidModeAvatar, OnSetKidModeName, ISAdHasReward, CancelSearch, RemoteConfigFetched,
        DiscoveryMainMenuState, PrivateRoomOnboarding, SkipCheckPointOnboarding, SkipCheckPointOnboardingTooltip,
        SkipCheckPointOnboardingDone, DownloadOnboarding, ShopItem, UnlockFreeCosmetic, EquipRewardCosmetic,
        DraggingSuggestScroll, DraggingResultSuggestScroll, TryNowPlaylist, DoneInappSurvey, DoneWelcomeInappSurvey,
        ForceBGFromTut, OnPartyStatusChange, StackViewController_Create, OnMergeSceneOpened, UnlockTheme, UnlockAvatar,
        UnlockSongPackReward, ChangeSprite, OnChangeBGGreen, OnActiveClickNativeAds, OnDeActiveClickNativeAd,
        RewardForExtraRevivePackage, DoneShowRequestSongPopup, EndWeeklyChallengeEvent, StartWeeklyChallengeEvent,
        ShowWeeklyChallengeInfo, ShowBotButtomNotification, HighlightSongCard, OnClickSongsBanner, SongListChanged,
        AlbumChanged, ShowToolTip, EventShowPopupRating, SongStartUpdated, StartSong, UnlockNewSong,
        ResultSuggestSongStartInit, GameplaySetupCompleted, GameplayEndlessStart, OnMergeSceneNavigate, AnalyticEvent,
        CreativeThemeChange, TileSpawnEvent, BonusScore, MoodColorChange>();
}

}  // namespace app
