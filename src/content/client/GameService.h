// The one session with the content service, owned by LykSDK: its tokens and options, and the calls that are made in it.
// Tokens outlast a restart; a call that meets an expired one gets a new one and is repeated once.
//
// Every operation reports exactly once to its Reply, on the main thread, and describes itself as a tree of spans that
// are all finished by then. The searches lie in search/, the downloads in downloads/, the overrides in stores/.
#pragma once
#include "content/client/CustomizedStopWatch.h"
#include "content/client/RestAPIHandlerAsync.h"
#include "content/downloads/DownloadInfo.h"
#include "content/stores/CacheSongService.h"
#include "content/stores/SecretSetting.h"
#include "content/stores/SongReaders.h"
#include "content/tracing/Activity.h"

namespace content {

class LogService;

// The kinds of call, for each of which the service tells how many traces it wants.
enum Sampled {
    SamplingValue_Init,
    SamplingValue_Refresh,
    SamplingValue_Search,
    SamplingValue_Content,
    SamplingValue_Artist,
    SamplingValue_License,
};

struct SearchArtistRequest {
    std::string keyword;
    SearchArtistType type = SearchArtistType::Name;
    int popularityFrom = 0, popularityTo = 0;
    std::string pageToken, orderBy;
    int limit = 0;
};

class GameService : public Tracked {
public:
    using Text = const std::string&;

    GameService(std::string deviceUniqueId, const LogService& logService);

    // ---- signing in

    Task<> Init(std::string accessKey, Reply<InitResponse> callback, ActivityPtr parentActivity = {});
    Task<> Refresh(Reply<RefreshResponse> callback, ActivityPtr parentActivity = {});
    // False also after 15 s without an answer, which may still come and then counts.
    Task<bool> InitAsync(ActivityPtr parentActivity);
    Task<bool> RefreshAsync(ActivityPtr parentActivity);
    void UpdateEndpointAndAccessKey(Text newBaseUrl, Text newGameKey, std::function<void(std::string)> error,
                                    std::function<void()> success);
    // After a 401: refresh, else sign in anew, then one more try whatever came of it.
    Task<HttpResponse> ExecuteApi(std::string url, RestType type, ActivityPtr parentActivity,
                                  std::string jsonRequest = {});

    bool HasAccessKey() const { return !_accessKey.empty(); }  // one has been tried in this run
    Text AcceptedAccessKey() const { return acceptedAccessKey; }
    Text CurrentToken() const { return token.Get(); }
    Text RefreshToken() const { return refreshToken.Get(); }

    // ---- options; all but endpoint and region are saved

    Text Endpoint() const { return _endpoint; }
    Text MediaBaseUrl() const { return _mediaBaseUrl; }  // ends with its slash
    Text GameId() const { return _gameId; }
    Text ProductCode() const { return _productCode; }
    Text CDNProvider() const { return _cdnProvider; }
    Text RegionCode() const { return _regionCode; }
    bool UseEngineDownloader() const { return _useEngineDownloader; }
    bool UseLibHoneyDotNET() const { return _useLibHoneyDotNET; }
    int SamplingValue(Sampled kind) const { return samplingValues[kind]; }

    void SetEndpoint(Text endpoint);
    void SetMediaBaseUrl(std::string url);  // an empty one changes nothing
    void SetGameId(Text id);
    void SetProductCode(Text code);
    void SetCDNProvider(Text cdn);
    void SetRegionCode(Text region);
    void SetUseEngineDownloader(bool use);
    void SetUseLibHoneyDotNET(bool use);
    void SetSamplingValue(Sampled kind, int value);
    void SetContentCompressed(bool compressed);
    void SetupLocale();

    std::string DeviceUniqueId, GameName;
    std::string Language;       // "en-US"
    std::string backupBaseUrl;  // where a download turns when its link fails; "" for nowhere
    RestAPIHandlerAsync ApiHandlerCaller;

    // ---- tracing

    void SetTracingHeader(const Activity& activity);
    void RemoveTracingHeader();
    // Takes the sampling value from an answer, and sets the spans by the server's clock.
    void GetObservability(const std::optional<Observability>& observed, Activity& root, Activity& call, Sampled kind,
                          const ActivityPtr& request);

    // ---- searches

    Task<> GetSearchSong(SearchSongRequest request, std::string pageToken, int limit,
                         Reply<SearchSongResponse> callback);
    // Songs that are not in the list come first.
    static void SortSongsBySongIds(SearchSongResponse& response, const std::vector<std::string>& songIds);
    Task<> GetSong(std::string songId, Reply<SingleSongResponse> callback, std::string extraFields = {});
    Task<> SearchArtist(SearchArtistRequest request, Reply<ArtistResponse> callback);
    Task<> CheckLicenseBySongIds(std::vector<std::string> songIds, Reply<LicenseCheckResponse> callback);

    // ---- song parameters that take the place of the service's, in all songs that are asked for from now on

    void SetOverrideData(Text content, SongReaderCSV::Delimiter delimiter);  // a bad table changes nothing
    void SetSongParams(Shared<ISongReader> reader);
    void OverrideSongParam(SingleSongResponse& song, Activity& activity) const;
    void OverrideSongParam(SearchSongResponse& found, Activity& activity);
    // Whether one of the keys was there already. What changes is told in the log text.
    static bool ReplaceSongParam(const std::vector<SongParam>& overrides, std::vector<SongParam>& parameters,
                                 std::string& log);
    static const std::vector<SongParam>* GetNewSongParam(Text songId, const SongParamConfig& config);
    // The songs of which a search has had a parameter replaced.
    const std::vector<std::string>& GetSongIdOfOverridedParams() const { return _songIdOfOverridedParams; }

    // ---- files

    // From the package, else from the device, else from the media host. Without a content id, the slot's first file.
    Task<> DownloadContent(std::string slotId, std::string songId, std::string contentId, Reply<DownloadInfo> callback,
                           DownloadProgress onProgress = {});
    Task<> ContentFile_DownloadArtist(std::string contentUrl, Reply<DownloadInfo> callback,
                                      DownloadProgress onProgress = {});
    // From memory, else from the service; its ResponseCode tells how that went.
    Task<SingleSongResponse> GetSongContent(std::string songId, ActivityPtr acDownloadContent);
    // Always from the service, and not kept.
    Task<SingleSongResponse> SongContent_Download(std::string songId, ActivityPtr activity);
    static const Content* GetContent(const std::vector<Content>& contents, Text slotId, Text contentId);

    void SongContent_SetTo_MemCache(const SingleSongResponse& song);
    const SingleSongResponse* SongContent_GetFrom_MemCache(Text songId) const;
    void ClearMemoryCache() { _songContentCache.clear(); }
    CacheSongService& GetCache() { return _cacheSongService; }
    // Lists of songs are not cached: these only say so in a span.
    static bool SongList_SaveTo_FileCache(Activity& acGetSearchSong);
    static std::optional<SearchSongResponse> SongList_LoadFrom_FileCache(Activity& acParent);
    static std::string GetStringFromStreamingAsset(Text path);
    static bool StreamingAssetFileExists(Text path);

    void OnApplicationPause(bool pauseStatus);  // downloads are timed without the pause

private:
    // The spans of one call: the operation, the call as a whole below it, and the request below that.
    struct CallSpans {
        ActivityPtr operation, call, request;
    };
    struct FileToDownload;
    struct Transferred;

    ActivityPtr StartOperation(const char* name, Sampled kind, const ActivityPtr& parent = {}) const;
    CallSpans BeginCall(const ActivityPtr& operation, RestType type, const char* path, Text url);
    // Throws why it has failed.
    Task<HttpResponse> PostForTokens(CallSpans spans, const char* path, std::string body);
    void TakeTokens(const RefreshResponse& response);
    void FinishSignIn(Activity& root, Text failure) const;
    void SetValueAndSavePrefs(const char* prefKey, Text value, std::string& field);
    void RemoveEndLifeWatches();

    bool RefuseWithoutKey(Activity& operation, Text spanMessage) const;
    // Reads a good answer into the record; each leaves its ResponseCode and ErrorMessage.
    template <class Record>
    Task<Record> ExecuteQuery(std::string url, RestType type, std::string json, CallSpans spans, Sampled kind,
                              ActivityPtr traceRoot, HttpResponse* answered);
    Task<SingleSongResponse> ExecuteGetSongApi(std::string url, std::string songId, ActivityPtr acGetSong,
                                               ActivityPtr outer);
    std::string SongUrl(Text songId) const;

    // False when the file is neither packaged nor on the device.
    Task<bool> DeliverLocalFile(std::string songId, Content content, ActivityPtr root, Reply<DownloadInfo> callback,
                                DownloadProgress onProgress);
    Task<SdkResponse<DownloadInfo>> ContentFile_Download(std::string songId, std::string songName, Content content,
                                                         ActivityPtr root, DownloadProgress onProgress);
    FileToDownload FileAt(Text contentUrl) const;
    Task<Transferred> TransferByWebClient(FileToDownload file, ActivityPtr parent, DownloadProgress onProgress);
    static Task<Transferred> TransferByEngine(FileToDownload file, ActivityPtr parent, DownloadProgress onProgress);
    static Task<SdkResponse<DownloadInfo>> TakeDownload(FileToDownload file, Transferred transferred, ActivityPtr root);

    const LogService& _logService;
    SecretSetting token, refreshToken;
    std::string _accessKey, acceptedAccessKey;  // never saved
    std::string _endpoint, _mediaBaseUrl, _gameId, _productCode, _cdnProvider, _regionCode;
    bool _useEngineDownloader, _useLibHoneyDotNET;
    std::array<int, 6> samplingValues{};

    CacheSongService _cacheSongService;
    std::deque<SingleSongResponse> _songContentCache;  // the oldest first
    Shared<ISongReader> _songReader;
    std::vector<std::string> _songIdOfOverridedParams;
    std::vector<Shared<CustomizedStopWatch>> _customizedStopWatches;
};

}  // namespace content
