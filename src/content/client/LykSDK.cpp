/*
 * Gives a game one component for signing in, searching, downloading and setting options. The work
 * goes to a game service, a log service and a tracing manager made in OnAwake, which therefore has
 * to come first. Signing in is a routine that asks again until it succeeds, runs out of time or
 * runs out of tries. Replies to searches and downloads reach the caller's own callbacks first and
 * then an event that carries the whole response. Remote configuration ends in the same setters
 * that a game can call itself.
 */
#include "content/client/LykSDK.h"

#include "content/client/GameService.h"
#include "content/client/Utils.h"
#include "content/reports/LogService.h"
#include "content/reports/Session.h"
#include "content/stores/DeviceService.h"
#include "content/tracing/HoneycombManager.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Settings.h"
#include "engine/device/RemoteConfiguration.h"

namespace content {

namespace {

// Rounds without an access key count towards this limit too, although they send nothing.
constexpr int mostSignInTries = 20;
constexpr auto firstInitializedKey = "key_first_initialized_time_stamp";

// The session ends with the client, so the event is there for as long as anything is reported.
template <class T, class Success>
Reply<T> Forwarded(LykSDK::OnError error, Success success, const Event<const SdkResponse<T>&>& event) {
    // The callbacks are copied because the reply may come long after the call, while the event is
    // held by reference. On failure the caller gets just the message; listeners to the event get
    // the full response either way.
    return [error, success, &event](const SdkResponse<T>& response) {
        response.IsSuccess ? Utils::InvokeCallback(success, response.Data)
                           : Utils::InvokeCallback(error, response.ErrorMessage);
        event.Raise(response);
    };
}

std::optional<std::string> RemoteValue(const std::string& key) {
    const auto values = RemoteConfiguration::Current().AllValues();
    // Returns a copy, since the pointer leads into the local table. A missing key gives no value,
    // which callers can tell from a key with empty text.
    if (const auto* value = values.Find(key)) return *value;
    LykDebug::Log("Remote config has no key " + key);
    return {};
}

std::string PreviewOfValue(const std::string& value) {
    // Up to 10 characters yield nothing, 11 to 30 yield the first ten, and longer texts the first
    // and last ten. The log thus shows at most 20 characters of a value.
    if (value.size() <= 10) return {};
    return value.substr(0, 10) + (value.size() <= 30 ? "" : "..." + value.substr(value.size() - 10));
}

}  // namespace

REGISTER_TYPE(LykSetting);

void LykSetting::Describe(TypeBuilder<LykSetting>& t) {
    using S = LykSetting;
    t.Base<SettingsAsset>();
    t.Fields<&S::accessKey, &S::autoInitialize, &S::initTimeout, &S::debuggable, &S::enableFirebaseAnalytics,
             &S::useHoneycombProxy>();
}

REGISTER_COMPONENT(LykSDK);

void LykSDK::Describe(TypeBuilder<LykSDK>& t) {
    t.Base<Component>();
    // The names in quotes are those in the saved data and differ from the members, so a member can
    // be renamed as long as its text stays the same.
    t.Field<&LykSDK::_accessKey>().Json("lyk_gameKey");
    t.Field<&LykSDK::_autoInitialize>().Json("autoInit");
    t.Field<&LykSDK::_initTimeout>().Json("initTimeout");
    t.Field<&LykSDK::_debuggable>().Json("debuggable");
    t.Field<&LykSDK::_enableFirebaseAnalytics>().Json("enableFirebaseAnalytics");
}

// Defined here, where the service types are complete, as destroying them through a unique_ptr
// requires.
LykSDK::LykSDK() = default;
LykSDK::~LykSDK() = default;

void LykSDK::OnAwake() {
    // The log service must exist first, because the game service is given a reference to it.
    _logService = std::make_unique<content::LogService>();
    _gameService = std::make_unique<content::GameService>(DeviceService::DeviceUniqueId(), *_logService);
    OnApplicationPaused.Add(_gameService.get(), &content::GameService::OnApplicationPause);
    _sessionTime = Utils::NowMs();
    // The tracing manager sits on a child object of this one.
    _honeycomb = SceneObject::Make("HoneycombManager", Object())->AddComponent<content::HoneycombManager>();
    RefreshSetting(LykSetting::Load());
    LykDebug::Log("The content client is made, version " + LykVersion::ToString());
}

void LykSDK::RefreshSetting(const Asset<LykSetting>& setting) {
    _setting = setting;
    // Without a key the asset counts as not filled in, and every option keeps the value that the
    // component already has. The asset itself is remembered in either case.
    if (!setting || setting->accessKey.empty()) return;
    _accessKey = setting->accessKey;
    _autoInitialize = setting->autoInitialize;
    _initTimeout = setting->initTimeout;
    _debuggable = setting->debuggable;
    _enableFirebaseAnalytics = setting->enableFirebaseAnalytics;
    _useHoneycombProxy = setting->useHoneycombProxy;
}

// ---- signing in

void LykSDK::Initialize() {
    // The switches and the tracing are applied before the routine starts, so that they already
    // hold for the first request. The call returns while signing in is still under way.
    SetDebuggable(_debuggable);
    SetEnableFirebaseAnalytics(_enableFirebaseAnalytics);
    InitLibHoney(Endpoint(), _useHoneycombProxy);
    RunRoutine(InitLoop());
}

void LykSDK::InitLibHoney(Text endpoint, bool useHoneycombProxy) {
    _honeycomb->Initialize(endpoint, useHoneycombProxy);
}

void LykSDK::InitGameService(Text gameKey, Reply<InitResponse> callback) {
    _gameService->Init(gameKey, std::move(callback));
}

// Each round sets the state, asks once and then decides whether to stop. The last response and the
// last reason are kept for the events raised after the loop.
Routine LykSDK::InitLoop() {
    const double start = Time::Real();
    std::optional<SdkResponse<InitResponse>> last;
    std::string failure;
    for (int tries = 1, requests = 0;; ++tries) {
        CurrentInitState = InitState::Initializing;
        const double asked = Time::Real();
        // The key is read anew in every round, so one supplied through SetEndpoint while the loop
        // runs is used in the next try.
        if (_accessKey.empty()) {
            LykDebug::Error("Please enter LYK GameKey to Init LykSDK");
            CurrentInitState = InitState::Failed;
            failure = "Invalid access key";
        } else {
            LykDebug::Log("Trying to initialize, tryCount: " + ToText(++requests));
            // Turns the callback into something that the routine can await. The callback holds its
            // own copy of the source, so it does not depend on this scope.
            const TaskSource<SdkResponse<InitResponse>> answer;
            InitGameService(_accessKey, [answer](const auto& response) { answer.Complete(response); });
            last = co_await answer.AsTask();
            failure = last->ErrorMessage;
            CurrentInitState = last->IsSuccess ? InitState::Successful : InitState::Failed;
            LykDebug::LogIf(last->IsSuccess, "LYK SDK init successfully");
            LykDebug::ErrorIf(!last->IsSuccess, "Lyk Sdk Init failed with reason : " + failure);
        }
        // A timeout below 1 means no time limit. The check comes after the answer and does not cut
        // a request short: with a limit of 30 and answers at 9, 19, 29 and 39 s, the fourth is
        // still awaited.
        const bool isLate = _initTimeout >= 1 && Time::Real() - start >= _initTimeout;
        if (CurrentInitState == InitState::Successful || isLate || tries == mostSignInTries) break;
        // After a quick failure 0.1 s is enough, so 20 such tries pause for 1.9 s in all. If the
        // try took half a second or longer, the pause is a full second.
        co_await RealSeconds(Time::Real() - asked < 0.5 ? 0.1 : 1);
    }

    // The response is empty if no request was sent in any round, so listeners must test it before
    // they read it.
    OnResponse_Initialize.Raise(last);
    if (CurrentInitState != InitState::Successful) co_return OnInitializationFailure.Raise(failure);
    // Comes before the success event, so that handlers already find both times set.
    NoteInitialized();
    OnInitializationSuccess.Raise();
}

void LykSDK::NoteInitialized() {
    _initializedTime = Utils::NowMs();
    const auto first = ParseLong(Settings::GetText(firstInitializedKey, "0"));
    LykDebug::WarningIf(!first, "The saved time of the first sign-in is no number");
    // A saved text that is no number leaves the member as it was. If the result is 0, no first
    // time is known yet, and the present one is saved; any other value is left alone, however
    // often the game signs in.
    _firstInitializedTime = first.value_or(_firstInitializedTime);
    if (_firstInitializedTime != 0) return;
    Settings::SetText(firstInitializedKey, ToText(_firstInitializedTime = _initializedTime));
    Settings::Flush();
}

void LykSDK::SubmitSwitching(std::string gameServer, Text gameKey, OnError error, Callback<> success) {
    if (gameServer.empty()) gameServer = LykConstant::API_BASE_URL;
    // Tracing is pointed at the new address before the switch itself is asked for.
    InitLibHoney(gameServer, _useHoneycombProxy);
    const auto fail = [this, error](std::string message) {
        Utils::InvokeCallback(error, message);
        OnSwitchEndpointResult.Raise(false, message);
    };
    // Both outcomes call the caller's own callback first and then raise the event, with an empty
    // message on success.
    _gameService->UpdateEndpointAndAccessKey(gameServer, gameKey, fail, [this, success] {
        Utils::InvokeCallback(success);
        OnSwitchEndpointResult.Raise(true, "");
    });
}

void LykSDK::SetEndpoint(Text serverUrl, Text accesskey) {
    // Sends nothing: the address and key take effect with the requests that follow, such as those
    // of Initialize.
    _gameService->SetEndpoint(serverUrl);
    _accessKey = accesskey;
}

// ---- asking

LykSearchAction LykSDK::SearchBy(Text type, Text keyword) {
    return LykSearchAction(this, {.keyword = keyword, .type = type});
}

LykSearchAction LykSDK::SearchSong_ByIds(std::vector<std::string> songIds) {
    return LykSearchAction(this, {.songIds = std::move(songIds)});
}

LykSearchAction LykSDK::SearchSong_ByParam(Text paramKey, Text paramValue) {
    return LykSearchAction(this, {.songParamKey = paramKey, .songParamValue = paramValue});
}

LykSearchAction LykSDK::SearchSong_ByPageToken(Text pageToken) { return LykSearchAction(this, {}, pageToken); }
LykSearchAction LykSDK::SearchSong_ByWhere(Text where) { return LykSearchAction(this, {.where = where}); }

void LykSDK::Search(const SearchSongRequest& request, Text pageToken, OnError error,
                    OnSuccess<SearchSongResponse> success, int limit) {
    _gameService->GetSearchSong(request, pageToken, limit, Forwarded(error, success, OnResponse_SearchSong));
}

void LykSDK::GetSong(Text songId, OnError error, OnSuccess<SingleSongResponse> success, Text extraFields) {
    _gameService->GetSong(songId, Forwarded(error, success, OnResponse_GetSong), extraFields);
}

void LykSDK::SearchArtist(Text keyword, Text type, int popularityFrom, int popularityTo, Text pageToken, Text orderBy,
                          OnError error, OnSuccess<ArtistResponse> success) {
    // A kind that the enum does not know becomes number 0 and is not reported as an error.
    const auto kind = SearchArtistType(TypeOf<SearchArtistType>().NumberOf(type, true).value_or(0));
    _gameService->SearchArtist(
        {keyword, kind, popularityFrom, popularityTo, pageToken, orderBy, LykConstant::ARTIST_PER_PAGE},
        Forwarded(error, success, OnResponse_SearchArtist));
}

void LykSDK::CheckLicenseByIds(std::vector<std::string> songIds, OnError error,
                               OnSuccess<LicenseCheckResponse> success) {
    _gameService->CheckLicenseBySongIds(std::move(songIds), Forwarded(error, success, OnResponse_LicenseCheck));
}

void LykSDK::DownloadContent(Text slotId, Text songId, Text contentId, OnError error, Callback<DownloadInfo> success,
                             Callback<float> progress) {
    _gameService->DownloadContent(slotId, songId, contentId, Forwarded(error, success, OnResponse_DownloadContent),
                                  progress);
}

void LykSDK::DownloadArtistImage(Text contentUrl, OnError error, Callback<DownloadInfo> success,
                                 Callback<float> progress) {
    _gameService->ContentFile_DownloadArtist(contentUrl, Forwarded(error, success, OnResponse_DownloadArtistImage),
                                             progress);
}

// ---- options

void LykSDK::SetDebuggable(bool debug) {
    // Logged before the switch changes, so turning the log off still leaves a line, while turning
    // it on from off does not.
    LykDebug::Log("SetDebuggable: " + ToText(debug));
    LykDebug::SetDebuggable(_debuggable = debug);
}

void LykSDK::SetEnableFirebaseAnalytics(bool enable) {
    LykDebug::Log("SetEnableFirebaseAnalytics: " + ToText(enable));
    _logService->SetEnable_FirebaseAnalytics(_enableFirebaseAnalytics = enable);
}

void LykSDK::SetCDNProvider(Text provider) {
    LykDebug::Log("SetCDNProvider: " + provider);
    _gameService->SetCDNProvider(provider);
    // Before the first sign-in the provider is just noted and goes out with that request. Later a
    // refresh is needed to tell the service of the change.
    if (CurrentInitState == InitState::Entry) return;
    _gameService->Refresh([](const SdkResponse<RefreshResponse>& response) {
        LykDebug::Log("Refresh game service, success: " + ToText(response.IsSuccess) +
                      (response.IsSuccess ? "" : ", " + response.ErrorMessage));
    });
}

void LykSDK::SetUseEngineDownloader(bool use) {
    LykDebug::Log("SetUseEngineDownloader: " + ToText(use));
    _gameService->SetUseEngineDownloader(use);
}

void LykSDK::SetUseLibHoneyDotNET(bool use) {
    LykDebug::Log("SetUseLibHoneyDotNET: " + ToText(use));
    _gameService->SetUseLibHoneyDotNET(use);
}

void LykSDK::SetUserCorId(Text id) {
    LykDebug::Log("SetFireBaseProperty_UserCorId: " + id);
    _logService->SetFireBaseProperty_UserCorId(id);
}

void LykSDK::SetOverrideData(Text content, SongReaderCSV::Delimiter delimiter) {
    _gameService->SetOverrideData(content, delimiter);
}

void LykSDK::SetSongParams(Shared<ISongReader> reader) { _gameService->SetSongParams(std::move(reader)); }

// ---- remote config

Task<> LykSDK::FetchFirebaseConfig() {
    // The wait is tied to the component's life, so no fetch begins for a client that is gone.
    co_await RealSeconds(10, LifeToken());
    LykDebug::Log("Fetching remote config");
    auto& remote = RemoteConfiguration::Current();
    try {
        co_await remote.Fetch(0);
        LykDebug::Log("Fetch completed");
    } catch (const std::exception& failure) {
        // An exception is logged and does not end the task; the status tested next decides whether
        // to go on.
        LykDebug::Error(std::string("Fetch faulted: ") + failure.what());
    }
    if (remote.LastStatus() != RemoteConfiguration::Status::Success)
        co_return LykDebug::Warning("Remote config was not fetched");
    co_await remote.Activate().With(LifeToken());  // else the values of the last fetch would be read
    LykDebug::Log("Remote config is fetched and activated");
    NotifyFirebaseConfigFetched();
}

// The song table and the tracing library are left out here and wait for their own ParseConfig
// calls.
void LykSDK::NotifyFirebaseConfigFetched() {
    _isFBConfigFetched = true;
    ParseConfig_CDNProvider();
    ParseConfig_DownloadMethod();
}

std::optional<bool> LykSDK::ParseFirebaseConfig(Text configKey) {
    const auto text = RemoteValue(configKey);
    if (!text) return {};
    // 0 and 1 are handled here and all other words go to ParseBool. A missing or unreadable value
    // gives no result, so callers leave their setting as it is.
    const auto value = *text == "0" || *text == "1" ? std::optional(*text == "1") : ParseBool(*text);
    LykDebug::ErrorIf(!value, "Remote config " + configKey + " is neither true nor false");
    return value;
}

void LykSDK::ParseConfig_CDNProvider() {
    const auto text = RemoteValue(LykRemoteConfig::CDN);
    if (!text) return;
    const auto number = ParseLong(*text);
    if (!number) return LykDebug::Error(Format("Remote config {0} is no number", LykRemoteConfig::CDN));
    // 1 chooses flex, any other number aws. Text that is no number has already returned and keeps
    // the present provider.
    SetCDNProvider(int32_t(*number) == 1 ? "flex" : "aws");
}

void LykSDK::ParseConfig_DownloadMethod() {
    // The condition asks whether there is a value, not whether it is true, so a plain false is
    // applied as well.
    if (const auto use = ParseFirebaseConfig(LykRemoteConfig::USE_ENGINE_DOWNLOADER)) SetUseEngineDownloader(*use);
}

void LykSDK::ParseConfig_SongParams() {
    constexpr auto key = LykRemoteConfig::OVERRIDE_SONG_DATA;
    const auto value = RemoteValue(key);
    if (!value) return;
    if (IsBlank(*value)) return LykDebug::Warning(Format("Remote config {0} is empty", key));
    LykDebug::Log(Format("Remote config {0}: {1}", key, PreviewOfValue(*value)));
    const auto table = FromBase64(*value);
    if (!table) return LykDebug::Error(Format("Remote config {0} is no Base64", key));
    using enum SongReaderCSV::Delimiter;
    // The first line decides: a comma before the first line break means columns split by commas.
    // In lyk_id, tab, songName, line break, habanera, tab, Carmen, act 1 the comma comes later, so
    // tabs are used. A table without commas is also read by tabs.
    SetOverrideData(*table, table->find(',') < table->find('\n') ? Comma : Tab);
}

void LykSDK::ParseConfig_LibHoney() {
    const auto isLegacy = ParseFirebaseConfig(LykRemoteConfig::USE_LIBHONEY_CS_LEGACY);
    if (!isLegacy) return;
    // Must be read before the setter below, or there would be nothing left to compare.
    const bool before = _honeycomb->UseHoneycombDotNet();
    SetUseLibHoneyDotNET(!*isLegacy);
    // The remote value says legacy and the setting says the opposite, so equal values mean a
    // change: true before and legacy true turns the setting to false. Only then is tracing started
    // again.
    if (before == *isLegacy) InitLibHoney(Endpoint(), false);
}

// ---- what its services know and do

void LykSDK::SendEventSongRequest(Text songId) const { _logService->SendEventSongRequest(songId); }
void LykSDK::SendEventSongStart(Text songId, int level, Text unlock) const {
    _logService->SendEventSongStart(songId, level, unlock);
}
void LykSDK::SendEventSongEnd(Text songId, int level, Text unlock) const {
    _logService->SendEventSongEnd(songId, level, unlock);
}
void LykSDK::SendEventSongFail(Text songId, int level, Text unlock) const {
    _logService->SendEventSongFail(songId, level, unlock);
}
void LykSDK::SendEventSongResult(Text songId, int level, Text unlock, int playtime) const {
    _logService->SendEventSongResult(songId, level, unlock, playtime);
}

CacheSongService& LykSDK::GetCacheSongData() const { return _gameService->GetCache(); }
LykSDK::Text LykSDK::Endpoint() const { return _gameService->Endpoint(); }
LykSDK::Text LykSDK::GameName() const { return _gameService->GameName; }
LykSDK::Text LykSDK::GameId() const { return _gameService->GameId(); }
LykSDK::Text LykSDK::ProductCode() const { return _gameService->ProductCode(); }
LykSDK::Text LykSDK::CDNProvider() const { return _gameService->CDNProvider(); }
LykSDK::Text LykSDK::RegionCode() const { return _gameService->RegionCode(); }
LykSDK::Text LykSDK::Locale() const { return _gameService->Language; }
bool LykSDK::IsUseEngineDownloader() const { return _gameService->UseEngineDownloader(); }

std::string LykSDK::ProductCodeFull() const {
    // A blank code is returned as it is, so the platform's letter never stands alone. Otherwise
    // lampfall becomes lampfalla on Android and lampfalli on iOS, and stays unchanged elsewhere.
    if (IsBlank(ProductCode())) return ProductCode();
    return ProductCode() + (Utils::IsAndroid() ? "a" : Utils::IsIOS() ? "i" : "");
}

}  // namespace content
