// Settings of menus, lists and prompts.
#pragma once
#include "app/Deployment.h"
#include "config/Room.h"

namespace config {

// After how many songs players are asked for a rating, and how many later again.
struct RatingModel {
    int fist_show = 2;
    int re_open_after = 2;
    static void Describe(TypeBuilder<RatingModel>& t);
};

struct ForceUpdateConfig {
    bool isForceLogin = false;
    // A number, while RequireUpdateConfig keeps its versions as text, so the two can't be compared
    // without converting one.
    std::int64_t versionCodeForce = 0;
    bool canCloseLogin = true;
    bool canCloseForceUpdate = true;
    // Differs from the id in the built-in address of linkUpdateGame only by the 1 at its end.
    std::string exceptBundleId = "com.vek.pianotessaro1";
    int timesSongPlayedShowPopup = 3;

    // The game's page in the store.
    std::string linkUpdateGame() const;
    static void Describe(TypeBuilder<ForceUpdateConfig>& t);
};

// Which versions must or should be updated.
struct RequireUpdateConfig {
    std::string forceVersion;
    std::string optionalVersion;
    // A list of single versions beside the one in forceVersion; it starts empty and so names none.
    std::vector<std::string> forceSpecificVersions;
    int maxShow = 0;
    int showPerSession = 0;
    int showPerDay = 0;
    static void Describe(TypeBuilder<RequireUpdateConfig>& t);
};

struct LoadingIconConfig {
    std::string label;
    std::string imageUrl;
    static void Describe(TypeBuilder<LoadingIconConfig>& t);
};

struct LoadingScreenConfig {
    std::vector<LoadingIconConfig> icons;
    static void Describe(TypeBuilder<LoadingScreenConfig>& t);
};

struct AssetBundleConfig {
    bool loadSongAndThemeInParallel = true;
    bool preloadDefaultTheme = true;
    bool preloadManifest = true;
    bool delayLoadAlbumImage = true;
    bool lowerAlbumImagePriority = true;
    float manifestTimeout = 5;
    static void Describe(TypeBuilder<AssetBundleConfig>& t);
};

struct ThemeShopConfig {
    bool themeShopEnable = true;
    bool useTapToStartTile = false;
    static void Describe(TypeBuilder<ThemeShopConfig>& t);
};

struct GenreConfigInfo {
    std::string genre;  // as rows of the catalogue name it
    std::string coverPath;
    std::string iconPath;
    std::string iconrectPath;
    std::string songCover;
    // Text and not a number, because it may hold one order for each place. The starting value is
    // the same 1000 that GetOrder gives for text it can't read.
    std::string order = "1000";  // or two, as "2|9"
    std::string name;

    // A Pos other than 1 is treated as 0.
    int GetOrder(int Pos) const;  // of place 0 or 1
    static void Describe(TypeBuilder<GenreConfigInfo>& t);
};

struct GenreConfig {
    // Contains the folder that GameConfigModel::ContentFile also uses, written out here a second
    // time.
    std::string genre_song_url = app::ServiceAddress("media", "/ConfigGenenal/Cantivo_SongData_Genre.txt");
    std::vector<GenreConfigInfo> genreInfos;
    static void Describe(TypeBuilder<GenreConfig>& t);
};

// A row of the discovery screen.
struct DiscoveryCateModel {
    // Ids and positions start at 0, so a row that was never filled looks like one with id 0.
    int id = 0;
    std::string name;
    std::string localized;
    int pos = 0;
    int limit = 0;
    int packid = 0;
    static void Describe(TypeBuilder<DiscoveryCateModel>& t);
};

struct Layout2020Config {
    bool enable = false;
    // Starts with one blank row and not empty, so the size is 1 before anything is read. Use
    // enable, not the size, to tell whether the layout is on.
    std::vector<DiscoveryCateModel> data = {DiscoveryCateModel()};
    static void Describe(TypeBuilder<Layout2020Config>& t);
};

struct GameSpinoffConfig {
    int ISAdsInterval = 15;
    bool me_start15_ads = true;
    std::vector<int> tutorialsongIds;
    float limitTimePush = 0.15f;
    bool backToResultScreenWhenTimeOutEndlessMode = true;
    // Write the codes in lower case, since CheckCountryShowBannerDay0 lowers only the code it is
    // asked about. This differs from LinkConfig, where the code is compared as it comes.
    std::vector<std::string> countryEnableBannerDay0;

    bool CheckCountryShowBannerDay0(std::string_view countryCode) const;
    static void Describe(TypeBuilder<GameSpinoffConfig>& t);
};

}  // namespace config
