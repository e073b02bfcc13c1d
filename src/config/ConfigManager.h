// Holds the configuration that the game has loaded: settings, catalogues of songs, tables of rewards. Start-up fills
// it, everybody reads it. It lives as long as the game.
//
//     const auto& settings = *ConfigManager::Instance()->configsFrb;     // GameConfigFirebase.h
//
// The two big records and the versions are always there, at first with the values of the code. Catalogues and tables
// are none until they have been loaded, and many are never filled: test before use.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"

namespace navigation {
enum class MergeSceneType : int;
}
namespace songs {
class ConfigSongData;
class ConfigSongDataItem;
class ConfigSongDataSummary;
class ConfigSongPack;
class ConfigSpecialSong;
}  // namespace songs

namespace config {

class ConfigArtistAndGenreData;
class ConfigArtistDiscovery;
class ConfigCosmeticsShop;
class ConfigDailyQuest;
class ConfigDailyReward;
class ConfigLevelReward;
class ConfigUserLevel;
class GameConfigFirebase;
class GameConfigModel;
struct ABTestSongOfTheDay;
struct GameSpinoffConfig;
struct GameVersionModel;
struct SongSuggestionOption;

class ConfigManager : public app::SingletonMonoDontDestroy<ConfigManager> {
public:
    using Catalogue = Shared<songs::ConfigSongData>;

    ConfigManager();
    ~ConfigManager() override;

    // --- settings

    Shared<GameConfigModel> configs;
    Shared<GameConfigFirebase> configsFrb;
    Shared<GameVersionModel> versionsData;
    Shared<GameSpinoffConfig> spinoffConfig;

    // --- songs

    // A new main catalogue is put in order first: songs that are broken, of other countries or of the tutorial go.
    const Catalogue& configSongData() const { return songData; }
    void SetConfigSongData(const Catalogue& catalogue);
    Catalogue configTutorialSongData;
    Shared<songs::ConfigSongPack> configSongPack;
    Shared<songs::ConfigSongDataSummary> ConfigSongDataSummary;
    std::vector<Shared<songs::ConfigSongDataItem>> listSongsofOtherCountry;

    // Each of these is told its kind when it is set.
    const Catalogue& ConfigGenreSong() const { return configGenreSong; }
    void SetConfigGenreSong(const Catalogue& catalogue);
    const Catalogue& ConfigOnlineSong() const { return configOnlineSong; }
    void SetConfigOnlineSong(const Catalogue& catalogue);
    const Catalogue& ConfigSongShard() const { return configSongShard; }
    void SetConfigSongShard(const Catalogue& catalogue);

    void ClearSongData();

    // --- tables

    Shared<config::ConfigArtistDiscovery> configArtistDiscovery;
    Shared<config::ConfigCosmeticsShop> CosmeticsShop;
    Shared<config::ConfigUserLevel> configUserLevel;
    Shared<config::ConfigDailyQuest> configDailyQuest;
    Shared<config::ConfigArtistAndGenreData> artistAndgenreConfigData;
    Shared<config::ConfigLevelReward> config_level_reward;
    Shared<config::ConfigDailyReward> config_daily_reward;
    Shared<songs::ConfigSpecialSong> configSpecialSong;
    void SetArtistAndGenreConfigData(const Shared<config::ConfigArtistAndGenreData>& table);  // and parts the two
    void SetConfigSpecialSong(const Shared<songs::ConfigSpecialSong>& table);                 // and tells it its kind

    // --- read from the settings lazily

    const ABTestSongOfTheDay& configSOTD();
    const config::SongSuggestionOption& SongSuggestionOption();
    bool UseLongNoteHaptic();
    const std::string& LongNoteDefaultAHAP() const { return longNoteDefaultAHAP; }
    // Whether a song keeps its own pitch; drawn once for each installation.
    bool GetEffectAudio();

    // --- what screens tell each other

    navigation::MergeSceneType CurrentSceneType() const { return currentSceneType; }
    // Also tells the session and the analytics where the player is.
    void SetCurrentSceneType(navigation::MergeSceneType type);
    std::string CurrentSearchTxt;
    int CurrentSearchIndex = 0;
    bool IsOpenUserProfile = false;
    int cacheAlbumID = -1;  // of the album opened last; -1: none

    void OnStart() override;
    static void Describe(TypeBuilder<ConfigManager>& t);

private:
    Catalogue songData;
    Catalogue configGenreSong;
    Catalogue configOnlineSong;
    Catalogue configSongShard;
    Shared<ABTestSongOfTheDay> songOfTheDay;
    Shared<config::SongSuggestionOption> songSuggestionOption;
    std::string longNoteDefaultAHAP;
    bool isLongNoteHapticSupport = false;
    navigation::MergeSceneType currentSceneType{};
};

}  // namespace config
