// The client of the content service, which has songs beyond those packaged: it signs in, searches, checks rights and
// downloads. The game goes through LykHelper, which must be made first, for it chooses the access key.
//
// An operation returns at once and never throws. It ends in exactly one of its two callbacks, either of which may be
// left out, and then raises its OnResponse event with the whole outcome.
#pragma once
#include "content/client/LykSetting.h"
#include "content/client/MonoSingletonLyk.h"
#include "content/downloads/DownloadInfo.h"
#include "content/search/LykSearchAction.h"
#include "content/stores/SongReaders.h"

namespace content {

class CacheSongService;
class GameService;
class HoneycombManager;
class LogService;
namespace playback {
class SessionManager;
}

enum class InitState { Entry = 0, Failed = 1, Initializing = 2, Successful = 3 };

using InitializeEvent = Event<const std::optional<SdkResponse<InitResponse>>&>;
using InitializationSuccessEvent = Event<>;
using InitializationFailureEvent = Event<std::string>;  // why
using SwitchEndpointEvent = Event<bool, std::string>;   // whether it worked, else why not
using SearchSongEvent = Event<const SdkResponse<SearchSongResponse>&>;
using GetSongEvent = Event<const SdkResponse<SingleSongResponse>&>;
using SearchArtistEvent = Event<const SdkResponse<ArtistResponse>&>;
using LicenseCheckEvent = Event<const SdkResponse<LicenseCheckResponse>&>;
using DownloadContentEvent = Event<const SdkResponse<DownloadInfo>&>;

class LykSDK : public MonoSingletonLyk<LykSDK> {
public:
    using Text = const std::string&;
    using OnError = Callback<std::string>;
    template <class T>
    using OnSuccess = Callback<const T&>;

    LykSDK();
    ~LykSDK() override;

    // ---- signing in

    // Up to 20 tries, within the settings' time. Call it once: every call begins a loop of its own.
    void Initialize();
    void InitGameService(Text gameKey, Reply<InitResponse> callback);
    // One try with another key, at another server or, for "", at the production one. AccessKey stays as it is.
    void SubmitSwitching(std::string gameServer, Text gameKey, OnError error, Callback<> success);
    void SetEndpoint(Text serverUrl, Text accesskey);  // sends nothing
    void RefreshSetting(const Asset<LykSetting>& setting);
    void InitLibHoney(Text endpoint, bool useHoneycombProxy);

    InitState CurrentInitState = InitState::Entry;

    // ---- asking

    LykSearchAction SearchSong(Text keyword) { return SearchBy("", keyword); }
    LykSearchAction SearchSong_ByName(Text keyword) { return SearchBy(LykSearchType::NAME, keyword); }
    LykSearchAction SearchSong_ByGenre(Text keyword) { return SearchBy(LykSearchType::GENRE, keyword); }
    LykSearchAction SearchSong_ByMood(Text keyword) { return SearchBy(LykSearchType::MOOD, keyword); }
    LykSearchAction SearchSong_ByInstrument(Text keyword) { return SearchBy(LykSearchType::INSTRUMENT, keyword); }
    LykSearchAction SearchSong_ByTag(Text keyword) { return SearchBy(LykSearchType::TAG, keyword); }
    LykSearchAction SearchSong_ByArtistId(Text keyword) { return SearchBy(LykSearchType::ARTIST_ID, keyword); }
    LykSearchAction SearchSong_ByArtistName(Text keyword) { return SearchBy(LykSearchType::ARTIST_NAME, keyword); }
    LykSearchAction SearchSong_ByIds(std::vector<std::string> songIds);
    LykSearchAction SearchSong_ByParam(Text paramKey, Text paramValue);
    LykSearchAction SearchSong_ByPageToken(Text pageToken);
    LykSearchAction SearchSong_ByWhere(Text where);

    void Search(const SearchSongRequest& request, Text pageToken, OnError error, OnSuccess<SearchSongResponse> success,
                int limit = LykConstant::SONG_PER_PAGE);
    void GetSong(Text songId, OnError error, OnSuccess<SingleSongResponse> success, Text extraFields = {});
    // The type is the name of a SearchArtistType, in any case; all else means by name.
    void SearchArtist(Text keyword, Text type, int popularityFrom, int popularityTo, Text pageToken, Text orderBy,
                      OnError error, OnSuccess<ArtistResponse> success);
    void CheckLicenseByIds(std::vector<std::string> songIds, OnError error, OnSuccess<LicenseCheckResponse> success);
    void DownloadContent(Text slotId, Text songId, Text contentId, OnError error, Callback<DownloadInfo> success,
                         Callback<float> progress = {});
    void DownloadArtistImage(Text contentUrl, OnError error, Callback<DownloadInfo> success,
                             Callback<float> progress = {});

    InitializeEvent OnResponse_Initialize;  // the last answer, if any
    InitializationSuccessEvent OnInitializationSuccess;
    InitializationFailureEvent OnInitializationFailure;
    SwitchEndpointEvent OnSwitchEndpointResult;
    SearchSongEvent OnResponse_SearchSong;
    GetSongEvent OnResponse_GetSong;
    SearchArtistEvent OnResponse_SearchArtist;
    LicenseCheckEvent OnResponse_LicenseCheck;
    DownloadContentEvent OnResponse_DownloadContent, OnResponse_DownloadArtistImage;
    Event<bool> OnApplicationPaused;

    // ---- options

    void SetDebuggable(bool debug);
    void SetEnableFirebaseAnalytics(bool enable);
    void SetCDNProvider(Text provider);  // once signed in, asks for that provider's media address
    void SetUseEngineDownloader(bool use);
    void SetUseLibHoneyDotNET(bool use);
    void SetUserCorId(Text id);
    void SetOverrideData(Text content, SongReaderCSV::Delimiter delimiter);
    void SetSongParams(Shared<ISongReader> reader);

    // From remote config. A key that is not there changes nothing.
    Task<> FetchFirebaseConfig();  // after 10 s
    void NotifyFirebaseConfigFetched();
    void ParseConfig_CDNProvider();
    void ParseConfig_DownloadMethod();
    void ParseConfig_SongParams();
    void ParseConfig_LibHoney();
    static std::optional<bool> ParseFirebaseConfig(Text configKey);

    // ---- reports of a host's songs

    void SendEventSongRequest(Text songId) const;
    void SendEventSongStart(Text songId, int level, Text unlock) const;
    void SendEventSongEnd(Text songId, int level, Text unlock) const;
    void SendEventSongFail(Text songId, int level, Text unlock) const;
    void SendEventSongResult(Text songId, int level, Text unlock, int playtime) const;

    // ---- what it knows

    content::GameService& GameService() const { return *_gameService; }
    content::LogService& LogService() const { return *_logService; }
    const Ref<content::HoneycombManager>& HoneycombManager() const { return _honeycomb; }
    CacheSongService& GetCacheSongData() const;
    // A host's, if it has any.
    Ref<playback::SessionManager> SessionManager;
    std::vector<std::string> _preferredSongIds;
    bool HasPrefferedSonngList() const { return !_preferredSongIds.empty(); }

    Text AccessKey() const { return _accessKey; }
    Text Endpoint() const;
    Text GameName() const;
    Text GameId() const;
    Text ProductCode() const;
    std::string ProductCodeFull() const;  // with the letter of the platform
    Text CDNProvider() const;
    Text RegionCode() const;
    Text Locale() const;
    bool IsUseEngineDownloader() const;
    bool IsAutoInitialize() const { return _autoInitialize; }
    int InitTimeout() const { return _initTimeout; }
    bool IsDebuggable() const { return _debuggable; }
    bool IsEnableFirebaseAnalytics() const { return _enableFirebaseAnalytics; }
    bool IsFirebaseConfigFetched() const { return _isFBConfigFetched; }
    // Unix milliseconds: when it was made, and when it first and last signed in.
    int64_t SessionTime() const { return _sessionTime; }
    int64_t FirstInitializedTime() const { return _firstInitializedTime; }
    int64_t InitializedTime() const { return _initializedTime; }
    static std::string Version() { return LykVersion::VERSION; }
    static std::string VersionMeta() { return LykVersion::META; }

    void OnPauseApp(bool isPause) override { OnApplicationPaused.Raise(isPause); }
    static void Describe(TypeBuilder<LykSDK>& t);

private:
    void OnAwake() override;
    Routine InitLoop();
    void NoteInitialized();
    LykSearchAction SearchBy(Text type, Text keyword);

    // What a scene sets counts where the settings have no key.
    std::string _accessKey;
    bool _autoInitialize = true;
    int _initTimeout = 30;
    bool _debuggable = true, _enableFirebaseAnalytics = true, _useHoneycombProxy = true;
    bool _isFBConfigFetched = false;
    int64_t _firstInitializedTime = 0, _initializedTime = 0, _sessionTime = 0;

    Asset<LykSetting> _setting;
    std::unique_ptr<content::LogService> _logService;
    std::unique_ptr<content::GameService> _gameService;
    Ref<content::HoneycombManager> _honeycomb;
};

}  // namespace content
