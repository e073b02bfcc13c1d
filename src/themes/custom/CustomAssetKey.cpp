/*
 * Describes the keys of custom assets to the reflection system, so that fields holding such a key
 * can be handled by it. The function is free and stands in the enum's namespace, since an enum
 * cannot have a Describe of its own as the components do.
 */
#include "themes/custom/CustomAssetKey.h"

namespace themes::keyed {

void Describe(EnumBuilder<CustomAssetKey>& e) {
    using enum CustomAssetKey;
    // The keys are template arguments, so a name that the enum lacks does not compile. The reverse
    // goes unnoticed: a key added to the enum but not to this list still compiles and stays
    // undescribed. Names that look alike are separate keys, such as BtnAdIcon and BtnAdIcon2, and
    // the spelling has to match the enum letter for letter, as in SongCOverSotdOffSetMin. What
    // kind of value is wanted for a key is not said here; an OverrideProperty states it in its
    // ValueType.
    e.Values<PreviewButtonBg, AdLockedBtnBg, NormalPlayBtnBg, UserProfileBg, HomeBg, FooterBg, TopBg, HomeIcon,
             ReplayBtn, ResultBtnBg, SearchIcon, LeaderboardIcon, BattleIcon, ProfileIcon, SongCardBg,
             SongTypeScrollViewBg, SongTypeScrollViewActiveBg, LabelNewRecord, EndGameNextBtnBg, FooterEndGameBg,
             EndGameAdIcon, EndGameNextBtnNoAdsIcon, FooterMenu, EndGameNewRecord, FooterIconActiveBg, HomeIconActive,
             SearchIconActive, LeaderboardIconActive, BattleIconActive, ProfileIconActive, Crown, Star, SongTabDot,
             EndGameSongName, EndGameAuthorName, EndGameScore, EndGameBg, ResultBg, SongCardBtn, LoadingBg, MenuBtn,
             MenuBtnBg, EndGameNextIcon, EditProfileBtnBg, EditAvatarBtnBg, LanguageBtnBg, LanguageTopBg,
             LanguageItemBg, BtnAdIcon, NormalBtnPlayTextFont, SongCardSotdBg, SongCardSongNameFont,
             SongCardAuthorNameFont, CrownBg, StarBg, FooterText, NormalBtnPlayTextFontMat, AdLockedBtnFont,
             AdLockedBtnFontMat, BgVfxGo, UserProfileNameFont, EndGameNextTextFontMat, EndGameNextTextFont,
             UserProfileSliderBg, UserProfileLevelBg, UserProfileLevelFont, DefaultFont, UGUI_ProfileText, SongTagBg,
             TopOffset, FooterIconNoti, SongTypeFont, UserProfileSlider, LeaderboardSortByBtnBg, SplashScreenIdleObject,
             SplashScreenBgEffect, SplashScreenImage, SplashLoadingBg, SplashLoadingFrontGround, UGUI_DiscoveryMainText,
             UGUI_DiscoverySubText, LoadingTextFont, RewardAdLockedBtnBg, RewardAdLockedBtnIcon, BtnAdIcon2,
             BottomBarButtonIcon, SongCardSotdForeground, SongCardMultiDiffBg, CommercialBreak, CommercialBreakBG,
             SongCoverBg, SongCoverMask, SongCoverOffSetMax, SongCoverOffSetMin, SongCoverSotdOffSetMax,
             SongCOverSotdOffSetMin, SongTypeActive, SongInfo, RingProfile, RankingIcon, RankingIconActive,
             FooterIconBg, BtnLike, BtnDislike, NewUI, BtnIconDisLike, BtnIconLike, NewPopupRating, SongCoverBoder,
             SongCardSOTDAuthorNameFont, SongCardSOTDSongNameFont, SongCardBtnOffSetMin, BottomBarActive,
             DiscoveryScrollView, EndGameSongInfo, BottomBarIconAnim, ResultTopOffset, SongCardSotdText,
             ResultSongListOffset, SongCardDeluxeBg, Logo, LeaderboardBG, RateUsTitle, FontTextGlobal, AvatarFrame,
             SongCardBgMask, OpacityImg>();
}

}  // namespace themes::keyed
