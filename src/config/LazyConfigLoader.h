// Loads catalogues and tables anew while the player goes on, as when the game mode is switched. Each step takes the
// copy on the device or downloads its file at once; none is parsed before somebody sets IsStartLazyLoading, and then
// one after the other. Who needs the new data waits for the end of the run:
//
//     if (!loader->IsUsingLazyConfigLoader) return GoHome();
//     loader->NextLazyParseConfig.Add(this, &Screen::GoHome);
//     LazyConfigLoader::IsStartLazyLoading = true;
//
// A run always ends: a step that fails or takes too long leaves what the game had before.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"

namespace songs {
class ConfigSongData;
class ConfigSongPack;
}  // namespace songs

namespace config {

enum class ABName;
struct LinkConfig;

struct StepConfig {
    std::string configURL;
    std::string localName;        // of its copy among the downloads
    std::string urlData;          // its text
    std::string versionNamePref;  // the setting that holds the version of the copy
    int versionID = 0;
    bool isDownloaded = false;  // also when that has failed, and the text is empty
    bool isLocal = false;
    bool isParsed = false;  // or given up
};

class LazyConfigLoader : public app::SingletonMono<LazyConfigLoader> {
public:
    using Catalogue = Shared<songs::ConfigSongData>;
    static constexpr double DownloadSeconds = 15;  // at most, for each attempt

    // The main catalogue, the albums and the songs of battles. Until their steps end, the game has none of them.
    void SwitchToNormalMode();
    // Albums, songs of battles, artists and, for players who have it, the shop.
    void LazyDownloadAndParseConfigData();
    // For the start, which runs no step: the best table of the shop that is at hand. A newer one that remote config
    // names is fetched meanwhile, for the next start.
    static void LoadCosmeticsShopAtHand();

    bool IsUsingLazyConfigLoader = false;
    Event<> NextLazyParseConfig;  // what waits for the end of a run; the loader never empties it
    static inline Static<bool> IsStartLazyLoading{false};

    // The data of the player's option in that test, else the country's link, else the default.
    static std::string GetLinkConfigByCountry(std::string_view country, ABName test, const LinkConfig& links,
                                              const std::string& defaultUrl);
    static std::string GetLocalFileName(std::string_view url, int version);
    // The copy on the device, else the packaged one, else "".
    static std::string GetLocalData(std::string_view fileName, std::string_view settingName);

    void OnFrame() override;
    static void Describe(TypeBuilder<LazyConfigLoader>& t);

private:
    using Step = Shared<StepConfig>;
    using Parse = std::function<bool(const std::string& text)>;
    struct Table;

    // ---- the steps
    void LoadSongs();
    void LoadSongPacks();
    void LoadOnlineSongs();
    void LoadArtists();
    void LoadCosmeticsShop();
    static Task<> FetchCosmeticsShop(std::string url, int version);
    static std::string MainSongUrl();
    void LoadTable(const Table& table, Parse parse, std::function<void()> onFailed = {});
    void LoadCatalogue(const char* name, const std::string& url, int version, const char* setting,
                       std::function<void(Catalogue)> onParsed);

    // ---- what each goes through
    Step DownloadConfig(const std::string& name, StepConfig config);
    Step DownloadSongConfig(const std::string& name, StepConfig config);
    Task<> Download(Step step);
    Task<bool> TakeTurn(std::string name, Step step);
    Task<> ParseDataConfig(std::string name, Step step, Parse parse, std::function<void()> onFailed);
    Task<> ParseSongConfig(std::string name, Step step, std::function<void(Catalogue)> onParsed);

    std::map<std::string, Step> listConfig;  // of this run, by name
    bool isBusyParse = false;
    // What a switch has taken from the game, until it has something newer.
    Catalogue formerSongs, formerOnlineSongs;
    Shared<songs::ConfigSongPack> formerPacks;
};

}  // namespace config
