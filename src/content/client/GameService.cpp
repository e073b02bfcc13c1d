#include "content/client/GameService.h"

#include "content/client/LykConstant.h"
#include "content/client/LykDebug.h"
#include "content/client/Utils.h"
#include "content/reports/LogService.h"
#include "content/tracing/HoneycombManager.h"
#include "engine/base/Number.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/Locale.h"

namespace content {

namespace {

constexpr auto CACHE_TOKEN = "@Lyk_cached_token@", CACHE_REFRESH_TOKEN = "@Lyk_cached_refresh_token@",
               BASE_URL = "@Lyk_cached_base_url@", CACHE_CDN_PROVIDER = "key_lyk_cdn_provider",
               CACHE_ENGINE_DOWNLOADER = "key_lyk_cdn_engine_downloader",
               CACHE_LIBHONEY_DOTNET = "key_lyk_libhoney_dotnet", CACHE_GAME_ID = "key_game_id",
               CACHE_PRODUCT_CODE = "key_product_code";
// In the order of Sampled.
constexpr std::array CACHE_SAMPLING_VALUE{"key_sampling_value_init",   "key_sampling_value_refresh",
                                          "key_sampling_value_search", "key_sampling_value_content",
                                          "key_sampling_value_artist", "key_sampling_value_license"};

using SignInStatus = Shared<std::optional<bool>>;

Task<bool> AwaitSignIn(SignInStatus status) {
    for (const double end = Time::Real() + 15; !*status && Time::Real() < end;) co_await RealSeconds(0.1);
    co_return status->value_or(false);
}

// None for what is no time, or one so far off that sums of it could overflow.
std::optional<int64_t> ServerTime(const std::string& text) {
    const auto time = ParseLong(text);
    if (time && *time >= 0 && *time < int64_t(1) << 48) return time;
    LykDebug::Log("This is no time: " + text);
    return {};
}

}  // namespace

GameService::GameService(std::string deviceUniqueId, const LogService& logService)
    : DeviceUniqueId(std::move(deviceUniqueId)),
      backupBaseUrl(LykConstant::BACKUP_CDN_DOWNLOAD_BASE_URL),
      _logService(logService),
      token(CACHE_TOKEN),
      refreshToken(CACHE_REFRESH_TOKEN),
      _mediaBaseUrl(Settings::GetText(BASE_URL)),
      _gameId(Settings::GetText(CACHE_GAME_ID)),
      _productCode(Settings::GetText(CACHE_PRODUCT_CODE)),
      _cdnProvider(Settings::GetText(CACHE_CDN_PROVIDER, "aws")),
      _useEngineDownloader(Settings::GetInt(CACHE_ENGINE_DOWNLOADER) > 0),
      _useLibHoneyDotNET(Settings::GetInt(CACHE_LIBHONEY_DOTNET, 1) > 0) {
    LykDebug::Log("Has cached access token: " + ToText(!CurrentToken().empty()));
    LykDebug::Log("Has cached refresh token: " + ToText(!RefreshToken().empty()));
    SetEndpoint(LykConstant::API_BASE_URL);
    for (size_t kind = 0; kind < samplingValues.size(); ++kind)
        samplingValues[kind] = Settings::GetInt(CACHE_SAMPLING_VALUE[kind]);
    ApiHandlerCaller.SetHeader(APIHeader::VERSION, LykVersion::ToString())
        .SetHeader(APIHeader::AUTHORIZATION, CurrentToken())
        .SetHeader(APIHeader::COOKIE, Utils::Cookie())
        .SetHeader(APIHeader::ACCEPT_ENCODING, "gzip,deflate");
    LykDebug::Log("Constructor " + ApiHandlerCaller.DumpHeader());
    LykDebug::Log("CDN Provider: " + _cdnProvider);
    SetupLocale();
    Files::Delete(Utils::UnfinishedDownloadsPath());  // of a game that was killed
}

// ---- signing in

ActivityPtr GameService::StartOperation(const char* name, Sampled kind, const ActivityPtr& parent) const {
    if (parent) return parent->CreateChild(name);
    auto root = Activity::Start(name);
    root->PresamplingWithValue(SamplingValue(kind));
    return root;
}

GameService::CallSpans GameService::BeginCall(const ActivityPtr& operation, RestType type, const char* path, Text url) {
    operation->SetRequestData(type, path);
    const auto call = operation->CreateChild(HoneycombEvents::LYK_CALL_API);
    call->SetEndpoint(url);
    SetTracingHeader(*call);
    return {operation, call, call->CreateChild(HoneycombEvents::LYK_API_REQUEST)};
}

Task<HttpResponse> GameService::PostForTokens(CallSpans spans, const char* path, std::string body) {
    ApiHandlerCaller.SetHeader(APIHeader::CDN_PROVIDER, _cdnProvider);
    const auto reply = co_await ApiHandlerCaller.AsyncCallApi(_endpoint + path, RestType::POST, std::move(body));
    spans.operation->SetDownloadCDN(Utils::GetCDNInformation(_mediaBaseUrl));
    spans.call->SetContentData(reply.Size, reply.ContentEncoding).SetStatusCode(reply.StatusCode);
    if (!reply.HasError) co_return reply;
    spans.call->SetResponseCode(reply.ResponseCode, reply.ErrorMessage, reply.ErrorDetail);
    spans.operation->SetResponseCode(reply.ResponseCode).SetResultCode(ResultCode::HttpResponseError);
    spans.operation->FinishSpan(reply.ErrorMessage);
    throw std::runtime_error(reply.ErrorMessage);
}

void GameService::TakeTokens(const RefreshResponse& response) {
    token.Set(response.token);
    refreshToken.Set(response.refresh_token);
    SetMediaBaseUrl(response.media);
    ApiHandlerCaller.SetHeader(APIHeader::AUTHORIZATION, CurrentToken());
}

void GameService::FinishSignIn(Activity& root, Text failure) const {
    root.SetDownloadCDN(Utils::GetCDNInformation(_mediaBaseUrl));
    root.SetResultCode(failure.empty() ? ResultCode::Success : ResultCode::ExceptionFlow).FinishSpan(failure);
}

Task<> GameService::Init(std::string accessKey, Reply<InitResponse> callback, ActivityPtr parentActivity) {
    using Response = SdkResponse<InitResponse>;
    ClearMemoryCache();
    const auto root = StartOperation(HoneycombEvents::LYK_INIT, SamplingValue_Init, parentActivity);
    root->SetCDNName(_cdnProvider).SetRegionCode(_regionCode);
    if (accessKey.empty()) {
        LykDebug::Error("Init SDK error: Empty access key");
        root->SetResultCode(ResultCode::InvalidAccessKey).FinishSpan("Empty or null access key");
        co_return Utils::InvokeCallback(callback, Response(ResultCode::InvalidAccessKey, "Empty or null acccess key"));
    }

    _accessKey = accessKey;
    const auto url = _endpoint + API::INIT;
    const auto spans = BeginCall(root, RestType::POST, API::INIT, url);
    std::optional<Response> response;
    try {
        const auto body = WriteRecord(InitRequest{accessKey, DeviceUniqueId, _regionCode});
        const auto reply = co_await PostForTokens(spans, API::INIT, body);
        GetObservability(reply.observability, *root, *spans.call, SamplingValue_Init, spans.request);
        InitResponse answer;
        ReadReply(reply.Data, answer);
        acceptedAccessKey = accessKey;
        GameName = answer.game;
        TakeTokens(answer);
        SetGameId(answer.game_id);
        SetProductCode(answer.product_code);
        LykDebug::Log("Init response " + ApiHandlerCaller.DumpHeader());
        response.emplace(ResultCode::Success, answer);
    } catch (const std::exception& failure) {
        LykDebug::Error(Format("Init task has exception: {0}", failure.what()));
        response.emplace(ResultCode::ExceptionFlow, failure.what());
    }
    FinishSignIn(*root, response->ErrorMessage);
    _logService.SendEvent_Init({.honeycomb_version = HoneycombManager::LibraryVersion(),
                                .endpoint_path = url,
                                .endpoint_hostname = Utils::GetHost(url),
                                .game_id = _gameId,
                                .game_name = GameName,
                                .product_code = _productCode,
                                .media_base_url = _mediaBaseUrl,
                                .cdn_provider = _cdnProvider,
                                .use_engine_downloader = _useEngineDownloader,
                                .failure_reason = response->ErrorMessage});
    Utils::InvokeCallback(callback, *response);
}

Task<> GameService::Refresh(Reply<RefreshResponse> callback, ActivityPtr parentActivity) {
    LykDebug::Log("Refresh token");
    const auto root = StartOperation(HoneycombEvents::LYK_REFRESH, SamplingValue_Refresh, parentActivity);
    root->SetCDNName(_cdnProvider).SetRegionCode(_regionCode);
    const auto spans = BeginCall(root, RestType::POST, API::REFRESH, _endpoint + API::REFRESH);
    std::optional<SdkResponse<RefreshResponse>> response;
    try {
        const auto reply = co_await PostForTokens(spans, API::REFRESH, WriteRecord(RefreshRequest{RefreshToken()}));
        RefreshResponse answer;
        ReadReply(reply.Data, answer);
        TakeTokens(answer);
        LykDebug::Log("Refresh " + ApiHandlerCaller.DumpHeader());
        GetObservability(reply.observability, *root, *spans.call, SamplingValue_Refresh, spans.request);
        response.emplace(ResultCode::Success, answer);
    } catch (const std::exception& failure) {
        LykDebug::Warning(Format("Refresh token has exception: {0}", failure.what()));
        response.emplace(ResultCode::ExceptionFlow, failure.what());
    }
    FinishSignIn(*root, response->ErrorMessage);
    Utils::InvokeCallback(callback, *response);
}

Task<bool> GameService::RefreshAsync(ActivityPtr parentActivity) {
    const auto status = SignInStatus::Make();
    const auto note = [status](const SdkResponse<RefreshResponse>& response) {
        *status = response.IsSuccess;
        LykDebug::LogIf(response.IsSuccess, "Got Unauthorized and refresh token successfully");
        LykDebug::WarningIf(!response.IsSuccess, "Calling Refresh Token Failed");
    };
    Refresh(note, std::move(parentActivity));
    return AwaitSignIn(status);
}

Task<bool> GameService::InitAsync(ActivityPtr parentActivity) {
    const auto status = SignInStatus::Make();
    const auto note = [status](const SdkResponse<InitResponse>& response) {
        *status = response.IsSuccess;
        LykDebug::LogIf(response.IsSuccess, "Got Unauthorized because of expired tokens and reInit successfully");
        LykDebug::WarningIf(!response.IsSuccess, "Tokens are expired. Error message: " + response.ErrorMessage);
    };
    Init(_accessKey, note, std::move(parentActivity));
    return AwaitSignIn(status);
}

void GameService::UpdateEndpointAndAccessKey(Text newBaseUrl, Text newGameKey, std::function<void(std::string)> error,
                                             std::function<void()> success) {
    SetEndpoint(newBaseUrl);
    Init(newGameKey, [error, success](const SdkResponse<InitResponse>& response) {
        response.IsSuccess ? Utils::InvokeCallback(success) : Utils::InvokeCallback(error, response.ErrorMessage);
    });
}

Task<HttpResponse> GameService::ExecuteApi(std::string url, RestType type, ActivityPtr parentActivity,
                                           std::string jsonRequest) {
    auto reply = co_await ApiHandlerCaller.AsyncCallApi(url, type, jsonRequest);
    if (!reply.HasError || reply.StatusCode != 401) co_return reply;
    if (!co_await RefreshAsync(parentActivity)) co_await InitAsync(parentActivity);
    co_return co_await ApiHandlerCaller.AsyncCallApi(url, type, jsonRequest);
}

// ---- options

void GameService::SetEndpoint(Text endpoint) {
    _endpoint = endpoint;
    LykDebug::Log("Set endpoint: " + endpoint);
}

void GameService::SetMediaBaseUrl(std::string url) {
    if (url.empty()) return;
    if (!url.ends_with('\\') && !url.ends_with('/')) url += '/';
    if (!url.starts_with("http://") && !url.starts_with("https://")) url = "https://" + url;
    LykDebug::Log("Media Url: " + url);
    Settings::SetText(BASE_URL, _mediaBaseUrl = url);
    Settings::Flush();
}

void GameService::SetValueAndSavePrefs(const char* prefKey, Text value, std::string& field) {
    LykDebug::Log(Format("Set variable and save to Prefs, key: {0}, value: {1}", prefKey, value));
    Settings::SetText(prefKey, field = value);
    Settings::Flush();
}

void GameService::SetGameId(Text id) { SetValueAndSavePrefs(CACHE_GAME_ID, id, _gameId); }
void GameService::SetProductCode(Text code) { SetValueAndSavePrefs(CACHE_PRODUCT_CODE, code, _productCode); }

void GameService::SetCDNProvider(Text cdn) {
    LykDebug::Log("Set CDNProvider: " + cdn);
    Settings::SetText(CACHE_CDN_PROVIDER, _cdnProvider = cdn);
    Settings::Flush();
}

void GameService::SetRegionCode(Text region) {
    _regionCode = region;
    LykDebug::Log("Set regionCode: " + region);
}

void GameService::SetUseEngineDownloader(bool use) {
    LykDebug::Log("Set UseEngineDownloader: " + ToText(use));
    Settings::SetInt(CACHE_ENGINE_DOWNLOADER, _useEngineDownloader = use);
    Settings::Flush();
}

void GameService::SetUseLibHoneyDotNET(bool use) {
    LykDebug::Log("Set UseLibHoneyDotNET: " + ToText(use));
    Settings::SetInt(CACHE_LIBHONEY_DOTNET, _useLibHoneyDotNET = use);
    Settings::Flush();
}

void GameService::SetSamplingValue(Sampled kind, int value) {
    Settings::SetInt(CACHE_SAMPLING_VALUE[kind], samplingValues[kind] = value);
    Settings::Flush();
}

void GameService::SetContentCompressed(bool compressed) {
    ApiHandlerCaller.RemoveHeader(APIHeader::ACCEPT_ENCODING);
    if (compressed) ApiHandlerCaller.SetHeader(APIHeader::ACCEPT_ENCODING, "gzip, deflate");
}

void GameService::SetupLocale() {
    Language = Locale::Current().Tag();
    LykDebug::Log("Locale: " + Language);
}

// ---- tracing

void GameService::SetTracingHeader(const Activity& activity) {
    ApiHandlerCaller.RemoveHeader(TraceConstants::HEADER_HONEYCOMB_TRACE);
    if (activity.IsFinished()) return;
    const auto& trace = activity.Trace();
    ApiHandlerCaller
        .SetHeader(TraceConstants::HEADER_HONEYCOMB_TRACE,
                   Format(TraceConstants::HEADER_HONEYCOMB_TRACE_VALUES_FORMAT, trace.trace_id, trace.span_id))
        .SetHeader(APIHeader::CLIENT_SENT, ToText(Utils::NowMs()))
        .SetHeader(APIHeader::TRACE_PARENT, "00-" + trace.trace_id + "-" + trace.span_id)
        .SetHeader(APIHeader::TRACE_STATE, "");
    LykDebug::Log(ToText(DateTime::UtcNow(), "yyyy-MM-dd HH:mm:ss.fff"));
}

void GameService::RemoveTracingHeader() {
    ApiHandlerCaller.RemoveHeader(TraceConstants::HEADER_HONEYCOMB_TRACE);
    ApiHandlerCaller.RemoveHeader(TraceConstants::HEADER_HONEYCOMB_TIMESTAMP);
}

void GameService::GetObservability(const std::optional<Observability>& observed, Activity& root, Activity& call,
                                   Sampled kind, const ActivityPtr& request) {
    if (!observed) return;
    SetSamplingValue(kind, observed->x_honeycomb_sampling_value);
    if (observed->server_receive_time.empty() || observed->server_sent_time.empty() ||
        observed->client_sent_time.empty())
        return;
    if (root.Trace().parent_id.empty())
        root.SetRootSampling(observed->x_honeycomb_sampling_status, SamplingValue(kind));

    const auto asked = ServerTime(observed->client_sent_time), arrived = ServerTime(observed->server_receive_time),
               answered = ServerTime(observed->server_sent_time);
    if (!asked || !arrived || !answered) return;
    const int64_t now = Utils::NowMs(), offset = ((*arrived - *asked) + (*answered - now)) / 2;
    call.CreateChild(HoneycombEvents::LYK_API_RESPONSE, *answered)->FinishSpan("", now + offset);
    call.CreateChild(HoneycombEvents::LYK_RESPONSE_HANDLER);
    root.SetDeltaTime(offset);
    if (request) request->FinishSpan("", *arrived);
}

// ---- pauses

void GameService::RemoveEndLifeWatches() {
    std::erase_if(_customizedStopWatches, [](const auto& watch) {
        return watch->WatchState() == CustomizedStopWatch::EnumWatchState::EndLifeCycle;
    });
}

void GameService::OnApplicationPause(bool pauseStatus) {
    LykDebug::Log(pauseStatus ? "Application pause , let's pause all stopwatches"
                              : "Application resume , let's start all stopwatches");
    RemoveEndLifeWatches();
    for (const auto& watch : _customizedStopWatches) pauseStatus ? watch->Stop() : watch->Start();
}

}  // namespace content
