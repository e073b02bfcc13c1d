/*
 * Lists, for each flag struct of menus, songs, themes and avatars, the members that data may set
 * and the keys they go by. A plain entry uses the member's own name as its key, while Json gives a
 * different one. Structs held inside others have their own description, so an outer one only names
 * the member. DescribeMenuFlags finally adds the flags themselves to FeatureConfig. Members that
 * data leaves out keep the defaults written in MenuFlags.h.
 */
#include "config/flags/MenuFlags.h"

#include "config/flags/FlagLists.h"
#include "engine/draw/Sprite.h"

namespace config {

// This list repeats the enum's declaration in MenuFlags.h; a value added there has to be added
// here too, and the same goes for the two enums below.
void Describe(EnumBuilder<FontStyle>& e) {
    using enum FontStyle;
    e.Values<Normal, Bold, Italic, BoldAndItalic>();
}
void Describe(EnumBuilder<CustomSongCategory>& e) {
    using enum CustomSongCategory;
    e.Values<None, Suggested, YourSong>();
}
void Describe(EnumBuilder<DifficultyUnlockMethod>& e) {
    using enum DifficultyUnlockMethod;
    e.Values<PlayingEasierDifficulty, RewardedAds>();
}

void SeasonalBannerConfig::Describe(TypeBuilder<SeasonalBannerConfig>& t) {
    t.Fields<&SeasonalBannerConfig::EnableBanner, &SeasonalBannerConfig::BannerURL, &SeasonalBannerConfig::AlbumID,
             &SeasonalBannerConfig::Position>();
}

void SeasonalUIConfig::Describe(TypeBuilder<SeasonalUIConfig>& t) {
    // The last entry means the member SeasonalBannerConfig, which has the same name as its type.
    // Its own fields are described above, so in data the banner is an object inside this one.
    t.Fields<&SeasonalUIConfig::Season, &SeasonalUIConfig::SeasonalThemeID, &SeasonalUIConfig::EnableSeasonalUI,
             &SeasonalUIConfig::EnableMenuBackground, &SeasonalUIConfig::EnableMenuParticlesEffect,
             &SeasonalUIConfig::EnableDefaultTheme, &SeasonalUIConfig::EnableAvatarFrame,
             &SeasonalUIConfig::SeasonalBannerConfig>();
}

void SongTagDifficultyConfigData::Describe(TypeBuilder<SongTagDifficultyConfigData>& t) {
    // The member names are the keys, small first letter included, so renaming one here would stop
    // existing data from reaching it.
    t.Fields<&SongTagDifficultyConfigData::title, &SongTagDifficultyConfigData::titleColor,
             &SongTagDifficultyConfigData::backgroundColor, &SongTagDifficultyConfigData::gradientColors>();
}

void SongDifficultyConfig::Describe(TypeBuilder<SongDifficultyConfig>& t) {
    // Without data the tags are the six built into the struct, from Easy to Hell, in bold.
    t.Fields<&SongDifficultyConfig::songTagConfigData, &SongDifficultyConfig::songTagFontStyle,
             &SongDifficultyConfig::IsShowAtTutorial>();
}

void SongPromoteData::Describe(TypeBuilder<SongPromoteData>& t) {
    t.Fields<&SongPromoteData::CountryCode, &SongPromoteData::SongIds>();
}

void SongPromotionConfig::Describe(TypeBuilder<SongPromotionConfig>& t) {
    // Each element of SongPromoteDatas is a SongPromoteData, which pairs one country code with a
    // list of song ids.
    t.Fields<&SongPromotionConfig::Position, &SongPromotionConfig::SongPromoteDatas,
             &SongPromotionConfig::PromoteSongListURL>();
}

void SongCardEffectConfig::Describe(TypeBuilder<SongCardEffectConfig>& t) {
    t.Field<&SongCardEffectConfig::EnableTutorialCardHighlight>();
}

void SongRequestConfig::Describe(TypeBuilder<SongRequestConfig>& t) {
    // The icon is an asset handle and not a plain number, text or flag, and is the one field in
    // these lists that is marked FilesOnly.
    t.Field<&SongRequestConfig::AlternateIcon>().FilesOnly();
}

void NewSongsDiscoveryConfig::Describe(TypeBuilder<NewSongsDiscoveryConfig>& t) {
    // Keys given through Json are independent of the C++ names, so these members can be renamed
    // without touching the data, but the key texts cannot.
    t.Field<&NewSongsDiscoveryConfig::BannerPosition>().Json("banner_position");
    t.Field<&NewSongsDiscoveryConfig::BannerUrl>().Json("banner_url");
}

void PromoteNewSongsConfig::Describe(TypeBuilder<PromoteNewSongsConfig>& t) {
    t.Field<&PromoteNewSongsConfig::Index>();
}

void CategoryTabInfo::Describe(TypeBuilder<CategoryTabInfo>& t) {
    t.Fields<&CategoryTabInfo::InsertPosition, &CategoryTabInfo::ID, &CategoryTabInfo::DisplayText>();
}

void DynamicCategoryTabConfig::Describe(TypeBuilder<DynamicCategoryTabConfig>& t) {
    t.Fields<&DynamicCategoryTabConfig::HideCategoryBar, &DynamicCategoryTabConfig::CategoryTabs>();
}

void CustomSongCategoryConfig::Describe(TypeBuilder<CustomSongCategoryConfig>& t) {
    // CustomCategories holds a single CustomSongCategory in spite of its plural name, and starts
    // as None.
    t.Fields<&CustomSongCategoryConfig::SongStartRequirement, &CustomSongCategoryConfig::CustomCategories>();
}

// The table goes from song id to theme id, so a song can have at most one forced theme.
void ForcedThemeConfig::Describe(TypeBuilder<ForcedThemeConfig>& t) { t.Field<&ForcedThemeConfig::ForcedSongs>(); }

void ExcludedThemesConfig::Describe(TypeBuilder<ExcludedThemesConfig>& t) {
    t.Field<&ExcludedThemesConfig::ExcludedThemeIds>();
}

void DefaultThemeSwitchConfig::Describe(TypeBuilder<DefaultThemeSwitchConfig>& t) {
    // When the key is absent the struct's own text "DEFAULT" stays in place, so the value is not
    // empty.
    t.Field<&DefaultThemeSwitchConfig::DefaultTheme>().Json("default_theme");
}

void OtaThemeInfo::Describe(TypeBuilder<OtaThemeInfo>& t) {
    // These keys begin with a small letter and end in capitals, unlike the keys with underscores
    // used nearby. The spelling has to be copied exactly as it stands.
    t.Field<&OtaThemeInfo::ThemeID>().Json("themeID");
    t.Field<&OtaThemeInfo::TemplateID>().Json("templateID");
    t.Field<&OtaThemeInfo::ThemeCoverURL>().Json("themeCoverURL");
}

void ThemeOtaConfig::Describe(TypeBuilder<ThemeOtaConfig>& t) {
    t.Field<&ThemeOtaConfig::IsOverridingThemeShop>().Json("isOverridingThemeShop");
    t.Field<&ThemeOtaConfig::OtaThemes>().Json("otaThemes");
}

void CustomAssetVersionConfig::Describe(TypeBuilder<CustomAssetVersionConfig>& t) {
    // The default is true, so data has to say false outright to turn the new assets off.
    t.Field<&CustomAssetVersionConfig::UseNewCustomAsset>().Json("use_new_custom_asset");
}

// AsName sets this apart from the other enum fields here, which have no such mark. Dropping it
// would change how the value is written in data, whatever the member's name suggests.
void AvatarSetConfig::Describe(TypeBuilder<AvatarSetConfig>& t) { t.Field<&AvatarSetConfig::SetNumber>().AsName(); }

void PlayCountConfigValue::Describe(TypeBuilder<PlayCountConfigValue>& t) {
    t.Fields<&PlayCountConfigValue::UsePlaying, &PlayCountConfigValue::TopPlayCount,
             &PlayCountConfigValue::TopPlaying>();
}

// The settings sit one level down: data for this flag has a ConfigValue object, and UsePlaying and
// the two limits are inside it.
void PlayCountConfig::Describe(TypeBuilder<PlayCountConfig>& t) { t.Field<&PlayCountConfig::ConfigValue>(); }

void MultiDifficultyConfig::Describe(TypeBuilder<MultiDifficultyConfig>& t) {
    // Both thresholds start at 0 and the method at PlayingEasierDifficulty, which is what applies
    // when data sets none of the three.
    t.Fields<&MultiDifficultyConfig::UnlockMethod, &MultiDifficultyConfig::StarsRequiredToUnlock,
             &MultiDifficultyConfig::SongStartUnlock>();
}

void BtnPlayConfig::Describe(TypeBuilder<BtnPlayConfig>& t) {
    // Starts at 1 and not at 0 as most numbers of these flags do, so an absent key and an explicit
    // 0 are different settings.
    t.Field<&BtnPlayConfig::PlayButtonUI>().Json("play_button_ui");
}

void OnboardingHintConfig::Describe(TypeBuilder<OnboardingHintConfig>& t) {
    t.Fields<&OnboardingHintConfig::OnboardingHintType, &OnboardingHintConfig::VideoType>();
}

void LoadingScreenVFXConfig::Describe(TypeBuilder<LoadingScreenVFXConfig>& t) {
    t.Fields<&LoadingScreenVFXConfig::IsSmallCoversEnabled, &LoadingScreenVFXConfig::IsShownOnTutorial>();
}

void TutorialConfig::Describe(TypeBuilder<TutorialConfig>& t) {
    t.Field<&TutorialConfig::AutoPlaySongId>().Json("auto_play_song_id");
}

void HideHomeConfig::Describe(TypeBuilder<HideHomeConfig>& t) {
    t.Field<&HideHomeConfig::SongStart>().Json("song_start");
}

// The struct has no members, so there is nothing to list and the parameter stays unnamed; the same
// holds for the next one.
void CustomUIKpopConfig::Describe(TypeBuilder<CustomUIKpopConfig>&) {}

void DailySongChoiceSOTDConfig::Describe(TypeBuilder<DailySongChoiceSOTDConfig>&) {}

void DescribeMenuFlags(TypeBuilder<FeatureConfig>& t) {
    using F = FeatureConfig;
    // These are members of FeatureConfig, whose names may differ from those of the structs, as
    // with BtnPlayType and AvatarSet. A flag that is described above but missing from this list
    // would not be added to FeatureConfig here.
    t.Fields<&F::SeasonalUIConfig, &F::SongDifficulty, &F::SongPromotion, &F::SongCardEffect, &F::SongRequest,
             &F::NewSongsDiscovery, &F::TutorialConfig, &F::OnboardingHint, &F::PromoteNewSongs, &F::LoadingScreenVFX,
             &F::ForcedTheme, &F::DynamicCategoryTab, &F::BtnPlayType, &F::HideHome, &F::MultiDifficultyConfig,
             &F::CustomAssetVersion, &F::AvatarSet, &F::CustomUIKpop, &F::PlayCount, &F::DefaultThemeSwitch,
             &F::ExcludedThemes, &F::ThemeOta, &F::CustomSongCategory, &F::DailySongChoiceSOTDConfig>();
}

}  // namespace config
