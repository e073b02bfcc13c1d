// What the flags of menus, songs, themes and avatars set. Each can come from remote config without a new release.
#pragma once
#include "config/Room.h"
#include "config/flags/UserAvatarSet.h"
#include "engine/scene/Asset.h"

namespace engine {
class Sprite;
}

namespace config {

enum class FontStyle { Normal, Bold, Italic, BoldAndItalic };
void Describe(EnumBuilder<FontStyle>& e);
enum class CustomSongCategory { None = 0, Suggested = 1, YourSong = 2 };
void Describe(EnumBuilder<CustomSongCategory>& e);
enum class DifficultyUnlockMethod { PlayingEasierDifficulty, RewardedAds };
void Describe(EnumBuilder<DifficultyUnlockMethod>& e);

struct SeasonalBannerConfig {
    bool EnableBanner = false;
    std::string BannerURL;
    std::string AlbumID;
    int Position = 0;
    static void Describe(TypeBuilder<SeasonalBannerConfig>& t);
};

// Seasonal look of the menus: season, theme, background, particles, avatar frame, banner.
struct SeasonalUIConfig {
    std::string Season;
    std::string SeasonalThemeID;
    bool EnableSeasonalUI = false;
    bool EnableMenuBackground = false;
    bool EnableMenuParticlesEffect = false;
    bool EnableDefaultTheme = false;
    bool EnableAvatarFrame = false;
    config::SeasonalBannerConfig SeasonalBannerConfig;
    static void Describe(TypeBuilder<SeasonalUIConfig>& t);
};

struct SongTagDifficultyConfigData {
    std::string title;
    std::string titleColor;
    std::string backgroundColor;
    std::vector<std::string> gradientColors;
    static void Describe(TypeBuilder<SongTagDifficultyConfigData>& t);
};

// Difficulty tags of song cards: titles, colours, font style.
struct SongDifficultyConfig {
    std::vector<SongTagDifficultyConfigData> songTagConfigData = {
        {"Easy", "#FFFFFF", "#39D722", {"#008CFF", "#3AC8FB"}},
        {"Normal", "#FFFFFF", "#2EB9FF", {"#008CFF", "#3AC8FB"}},
        {"Hard", "#FFFFFF", "#FA7A40", {"#D85C01", "#FEBD47"}},
        {"Expert", "#FFFFFF", "#F94045", {"#D85C01", "#FEBD47"}},
        {"Master", "#FFFFFF", "#BB33EF", {"#C40003", "#EE0077"}},
        {"Hell", "#FFFFFF", "", {"#C40003", "#EE0077"}}};
    FontStyle songTagFontStyle = FontStyle::Bold;
    bool IsShowAtTutorial = false;
    static void Describe(TypeBuilder<SongDifficultyConfig>& t);
};

struct SongPromoteData {
    std::string CountryCode;
    std::vector<std::string> SongIds;

    std::string ToText() const;  // for the log
    static void Describe(TypeBuilder<SongPromoteData>& t);
};

// Promoted songs in the result screen's suggestions.
struct SongPromotionConfig {
    int Position = 0;
    std::vector<SongPromoteData> SongPromoteDatas;
    std::string PromoteSongListURL;

    std::string ToText() const;
    static void Describe(TypeBuilder<SongPromotionConfig>& t);
};

// Song-card effects, tutorial card highlight.
struct SongCardEffectConfig {
    bool EnableTutorialCardHighlight = false;
    static void Describe(TypeBuilder<SongCardEffectConfig>& t);
};

// Song-request entry of the search screen.
struct SongRequestConfig {
    Asset<Sprite> AlternateIcon;
    static void Describe(TypeBuilder<SongRequestConfig>& t);
};

// New-songs banner of the discovery screen.
struct NewSongsDiscoveryConfig {
    int BannerPosition = 0;
    std::string BannerUrl;
    static void Describe(TypeBuilder<NewSongsDiscoveryConfig>& t);
};

// Position of promoted new songs.
struct PromoteNewSongsConfig {
    int Index = 0;
    static void Describe(TypeBuilder<PromoteNewSongsConfig>& t);
};

struct CategoryTabInfo {
    int InsertPosition = 0;
    std::string ID;
    std::string DisplayText;
    static void Describe(TypeBuilder<CategoryTabInfo>& t);
};

// Remote category tabs of the song list.
struct DynamicCategoryTabConfig {
    bool HideCategoryBar = false;
    std::vector<CategoryTabInfo> CategoryTabs;

    bool IsEmpty() const { return CategoryTabs.empty(); }
    static void Describe(TypeBuilder<DynamicCategoryTabConfig>& t);
};

// Extra song categories.
struct CustomSongCategoryConfig {
    int SongStartRequirement = 0;
    CustomSongCategory CustomCategories{};
    static void Describe(TypeBuilder<CustomSongCategoryConfig>& t);
};

// Theme forced for listed songs.
struct ForcedThemeConfig {
    Dictionary<std::string, std::string> ForcedSongs;

    // The theme forced for this song, else the given one.
    std::string TryGetForcedTheme(const std::string& songID, const std::string& currentThemeID) const;
    static void Describe(TypeBuilder<ForcedThemeConfig>& t);
};

// Themes that are not offered.
struct ExcludedThemesConfig {
    std::vector<std::string> ExcludedThemeIds;

    bool IsThemeExcluded(std::string_view themeId) const;
    std::vector<std::string> FilterExcludedThemes(const std::vector<std::string>& themeIds) const;
    static void Describe(TypeBuilder<ExcludedThemesConfig>& t);
};

// Default theme chosen at start-up.
struct DefaultThemeSwitchConfig {
    std::string DefaultTheme = "DEFAULT";
    static void Describe(TypeBuilder<DefaultThemeSwitchConfig>& t);
};

struct OtaThemeInfo {
    std::string ThemeID;
    std::string TemplateID;
    std::string ThemeCoverURL;
    static void Describe(TypeBuilder<OtaThemeInfo>& t);
};

// Over-the-air themes of the theme shop.
struct ThemeOtaConfig {
    bool IsOverridingThemeShop = false;
    std::vector<OtaThemeInfo> OtaThemes;
    static void Describe(TypeBuilder<ThemeOtaConfig>& t);
};

// Version of the custom assets.
struct CustomAssetVersionConfig {
    bool UseNewCustomAsset = true;
    static void Describe(TypeBuilder<CustomAssetVersionConfig>& t);
};

// Avatar set offered to the player.
struct AvatarSetConfig {
    UserAvatarSet SetNumber = UserAvatarSet::Default;
    static void Describe(TypeBuilder<AvatarSetConfig>& t);
};

struct PlayCountConfigValue {
    bool UsePlaying = false;
    double TopPlayCount = 88000000;
    double TopPlaying = 1000;
    static void Describe(TypeBuilder<PlayCountConfigValue>& t);
};

// Play counts shown on songs.
struct PlayCountConfig {
    PlayCountConfigValue ConfigValue;
    static void Describe(TypeBuilder<PlayCountConfig>& t);
};

// Unlocking of further difficulties of a song.
struct MultiDifficultyConfig {
    DifficultyUnlockMethod UnlockMethod = DifficultyUnlockMethod::PlayingEasierDifficulty;
    int StarsRequiredToUnlock = 0;
    int SongStartUnlock = 0;
    static void Describe(TypeBuilder<MultiDifficultyConfig>& t);
};

// Look of the play button.
struct BtnPlayConfig {
    int PlayButtonUI = 1;
    static void Describe(TypeBuilder<BtnPlayConfig>& t);
};

// Onboarding hint.
struct OnboardingHintConfig {
    int OnboardingHintType = 0;
    int VideoType = 0;
    static void Describe(TypeBuilder<OnboardingHintConfig>& t);
};

// Loading-screen effects.
struct LoadingScreenVFXConfig {
    bool IsSmallCoversEnabled = false;
    bool IsShownOnTutorial = false;
    static void Describe(TypeBuilder<LoadingScreenVFXConfig>& t);
};

// Auto-played tutorial song.
struct TutorialConfig {
    int AutoPlaySongId = 0;
    static void Describe(TypeBuilder<TutorialConfig>& t);
};

// Home screen hidden until a number of song starts.
struct HideHomeConfig {
    int SongStart = 0;
    static void Describe(TypeBuilder<HideHomeConfig>& t);
};

// Custom top bar of a themed edition.
struct CustomUIKpopConfig {
    static void Describe(TypeBuilder<CustomUIKpopConfig>& t);
};

// Daily song choice for the song of the day.
struct DailySongChoiceSOTDConfig {
    static void Describe(TypeBuilder<DailySongChoiceSOTDConfig>& t);
};

}  // namespace config
