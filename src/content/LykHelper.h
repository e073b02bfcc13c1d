// The game's way to the content service, which has songs beyond those packaged. It chooses the access key and the
// slots of files before the client (LykSDK) is made, turns what searches find into rows of a catalogue and remembers
// those that the catalogue lacks, and takes songs whose rights have ended out of the list when the mode is switched.
//
//     LykHelper::Instance()->SearchSong("moon", "", {this, &View::OnError}, {this, &View::OnFound});
//
// Every request ends in one of its callbacks, either of which may be left out. Searches and caches lie in search/.
#pragma once
#include "app/Singletons.h"
#include "content/downloads/DownloadInfo.h"
#include "content/stores/CacheSongService.h"

namespace config {
struct LykObservability;
}
namespace engine {
class AudioClip;
}
namespace songs {
class ConfigSongDataItem;
struct ConfigSongDataSimple;
}  // namespace songs

namespace content {

class Activity;
class LykSDK;
class LykSearchAction;
class LykSetting;
enum class InitState;
struct LicenseCheckResponse;
struct SearchSongResponse;

class LykHelper : public app::MonoSingleton<LykHelper> {
public:
    using Text = const std::string&;
    using Song = Shared<songs::ConfigSongDataItem>;
    using Songs = std::vector<Song>;
    using OnError = Callback<std::string>;
    // The rows, how many there are on all pages, the token of the next page, and the keyword.
    using OnSearchSuccessDelegate = Callback<Songs, int, std::string, std::string>;

    static constexpr auto BGM_SlotID = "bcf4bf01-4569-4fa6-8c1e-5a0c1b143b50",
                          LEVELDATA_SlotID = "a1f35c00-b68c-4739-996d-5aa88ceb10d6",
                          PREVIEW_BGM_SlotID = "0a602f0b-d254-4c04-a429-b86312c86215",
                          SONG_CARD_BG_SlotID_KX = "f3e15c7f-f4d7-4172-ad9b-e3457eb93d1d";
    // Of songs that wait for approval.
    static constexpr auto BGM_SlotID_Test = "c025aac5-9a12-6d91-c2f1-af664a81bb46",
                          LEVELDATA_SlotID_Test = "97f59d64-5d49-0687-f316-05ac24217128",
                          PREVIEW_BGM_SlotID_Test = "be8e45e7-207d-4906-b273-70fe9cdbc091";
    static constexpr auto BGM_SlotID_RVD = "c84beec6-e66e-4ec0-9d72-af7554a75d9b",
                          LEVELDATA_SlotID_RVD = "b261d554-88cc-4421-9463-dec5c262c07d",
                          PREVIEW_BGM_SlotID_RVD = "c2f8a0ea-96a1-4b1c-84a0-5e812d97b771",
                          SONG_IMG_SlotID_RVD = "82fa2f2d-020e-4b6c-94d0-16ed80d8cb93",
                          ARTIST_IMG_SlotID_RVD = "1b2a8940-0745-4cb9-9bef-240f11d10054";
    static constexpr auto FIELD_EXTRA = "songParams,version,length", PARAM_GENRE = "genre";
    // Values of a record's version and length, and what they add to the singer's and the song's name. The last two are
    // keys of texts.
    static constexpr auto ORIGINAL = "Original", ORIGINAL_BY = "Original By ", SEPERATOR_ARTIST = ", ", FULL = "Full",
                          FULL_VERSION = "(Full Version)", SHORT_VERSION = "(Short Version)";
    static constexpr int LIMIT = 100;  // songs in one request

    // ---- the start

    static Ref<LykSDK> Sdk();  // made with the chosen key
    // For the start of the game: signs in as soon as there is a network, then turns to the key of the player's tests.
    void SignIn();
    // Only the first call: loads the caches and waits for the sign-in.
    void StartLoadLyk(Callback<> flowSuccess, Callback<> flowFailure);
    // Loads the caches anew. Success is that there is a network.
    void RefreshLyk(Callback<> flowSuccess, Callback<> flowFailure);
    void CheckSwitchingAccessKey();
    void ApplySlotId();
    static void ClearLykState();  // what is in memory
    static InitState CurrentInitState();
    static std::string GetPreciseLocale();

    // Whether the content of the test AB_RVD is in use, with its key and slots.
    static inline Static<bool> UseRVD{false};
    std::string CurrentBGMSlotId = BGM_SlotID, CurrentLevelDataSlotId = LEVELDATA_SlotID,
                CurrentPreviewSlotId = PREVIEW_BGM_SlotID, CurrentSongImgSlotId, CurrentArtistImgSlotId;

    // ---- files. Without a content id it is the slot's first.

    static void DownloadMp3(Text songId, Text contentId, OnError onError, Callback<float> onProgress,
                            Callback<DownloadInfo> onSuccess);
    static void DownloadPreviewMp3(Text songId, Text contentId, OnError onError, Callback<float> onProgress,
                                   Callback<DownloadInfo> onSuccess);
    static void DownloadLevelData(Text songId, Text contentId, OnError onError, Callback<float> onProgress,
                                  Callback<DownloadInfo> onSuccess);
    static void DownloadSongImage(Text songId, Text contentId, OnError onError, Callback<float> onProgress,
                                  Callback<DownloadInfo> onSuccess);
    static void DownloadSongCardImage(Text songId, Text contentId, OnError onError, Callback<float> onProgress,
                                      Callback<DownloadInfo> onSuccess);
    static CacheSongService& GetCacheSongData();
    // A music file of the device as a clip, with its address. A path that cannot be one is only logged.
    static void GetAudioData(Text localPath, OnError onError, Callback<Asset<AudioClip>, std::string> onSuccess);

    // ---- searches. Those by genre answer from the cache without a network.

    // One runs at a time, and of those that are asked for meanwhile only the last follows it.
    void SearchSong(Text keyword, Text page, OnError onError, OnSearchSuccessDelegate onSuccess);
    void C_SearchSong(Text keyword, Text page, OnError onError, OnSearchSuccessDelegate onSuccess);  // at once
    // "other" is every genre that the menus do not list.
    void SearchByGenre(Text keyword, Text pageToken, OnError onError, OnSearchSuccessDelegate onSuccess);
    void SearchExcludeGenres(std::vector<std::string> excludedGenres, Text pageToken, OnError onError,
                             OnSearchSuccessDelegate onSuccess);
    static void GetSongsByIds(const std::vector<std::string>& ids, OnError onError, OnSearchSuccessDelegate onSuccess,
                              int limit);
    void GetRecommendSongsById(Text id, OnError onFail, OnSearchSuccessDelegate onSuccess);
    void GetSong(Text id, OnError onFail, Callback<Song> onSuccess);

    // ---- songs that were found and are not in the catalogue, by GetCorrectSongId

    static inline Static<Dictionary<std::string, Song>> cacheSearchSong;
    static Song GetSongDataFromCache(int id, Text lykId);  // from the catalogue, else from those
    static Song GetSongDataFromSimple(const songs::ConfigSongDataSimple& simple);
    Songs GetSongsForDiscovery(Text keyword);
    void CheckSongSearchForCache(const Songs& rows);
    void CheckSongSearchDiscovery(const Songs& rows, Text keyword);
    void LoadCacheSearch();  // and from then on saves every 10 s
    void SaveCacheSearch();  // what has changed, but not during a song

    // ---- rights

    // Asks for the whole main list. Songs that the service does not confirm leave it, also when it does not answer.
    void FilterMainSongList();
    // Takes out those that left it the last time.
    void FilterWhenOffline();
    void FallbackIfEncounterException();
    // Asks for the next hundred of the found songs, and forgets those that the service has no longer.
    void FilterOfflineCache();
    bool FilterFinished = false;

    // ---- tracing of the game's own events; none for an event that is not observed this time

    static void UpdateObservability(const Shared<config::LykObservability>& newData);
    static Shared<config::LykObservability> CreateNewObserveData();
    std::shared_ptr<Activity> CreateActivity(Text name) const;
    std::shared_ptr<Activity> CreateChildActivity(Text name, const std::shared_ptr<Activity>& parent) const;

    void OnCreate() override;
    void OnStart() override { Sdk(); }
    void OnFrame() override;
    static void Describe(TypeBuilder<LykHelper>& t);

private:
    using Convert = std::function<Song(const SongData&)>;

    std::string ChosenKey() const;
    Routine SignInOnceOnline();
    Routine WaitForSignIn(Callback<> flowSuccess, Callback<> flowFailure);
    Routine LoadAudio(std::string path, OnError onError, Callback<Asset<AudioClip>, std::string> onSuccess);
    Routine SaveAgainAndAgain();

    static Songs RowsOf(const SearchSongResponse& found, const Convert& convert);
    bool AnswerFromCache(Text keyword, const OnSearchSuccessDelegate& onSuccess);
    void RunGenreSearch(LykSearchAction& search, Text keyword, Convert convert, OnError onError,
                        OnSearchSuccessDelegate onSuccess);

    void FilterSuccess(const LicenseCheckResponse& reply);
    void FilterError(std::string error);
    void CheckFilter();
    void FinishFilter();
    void FilterOfflineSuccess(const SearchSongResponse& reply);
    void FilterOfflineError(std::string error);

    Asset<LykSetting> setting;  // held, so that the key is still in it when the client is made
    Shared<config::LykObservability> _observability;
    bool gmApprovalProcess = false;
    bool callLoadLyk = false, isSaving = false;

    Dictionary<std::string, std::vector<std::string>> cacheDiscovery;  // by keyword, keys of cacheSearchSong
    bool needSaveSearch = false, needSaveDiscovery = false;
    bool isSearching = false;
    std::function<void()> currentSearch;

    Dictionary<std::string, Song> filterTable;           // by content id, songs that are not confirmed yet
    Dictionary<std::string, std::string> filterOffline;  // likewise, keys of cacheSearchSong
    int filterCounter = 0;                               // requests without an answer
};

}  // namespace content
