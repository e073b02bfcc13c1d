/*
 * Builds the tree of spans, fills in their data and ends them. A span is stamped with its ids and
 * start time, registered with the manager while it is open, and handed over once when it finishes,
 * children before parents. Parents hold their children strongly and children hold their parents
 * weakly, so some setters can reach up or down the tree. A change to the whole tree touches just
 * the spans that exist by then; later children copy what they need from their parent. Without an
 * SDK there is no manager, and spans can still be used but are handed to nobody.
 */
#include "content/tracing/Activity.h"

#include "content/client/LykConstant.h"
#include "content/client/LykSDK.h"
#include "content/client/Utils.h"
#include "content/tracing/HoneycombManager.h"
#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"

namespace content {

namespace {

// "GameService.cpp:GameService:Init:42"
std::string PlaceOfCaller(const std::source_location& caller) {
    // The compiler may give "void content::GameService::Init(int)". Cutting at the bracket and
    // after the last blank leaves "content::GameService::Init", whose last two names are used.
    // "(anonymous namespace)::" has to go first, or its own bracket would end the cut too early.
    // With no blank, rfind gives npos, and npos + 1 is 0, so the whole text is kept.
    const auto signature = Split(Replace(caller.function_name(), "(anonymous namespace)::", ""), '(').front();
    const auto names = Split(signature.substr(signature.rfind(' ') + 1), "::");
    // A function outside any class or namespace leaves the second part empty, as in
    // "main.cpp::Run:7".
    return Format("{0}:{1}:{2}:{3}", Split(caller.file_name(), '/').back(), names.size() > 1 ? names.end()[-2] : "",
                  names.back(), caller.line());
}

}  // namespace

Activity::Activity(std::string name) {
    auto& trace = _traceData;
    trace.name = std::move(name);
    // These become 32 and 16 hex digits. A child's trace id is soon replaced by its parent's, but
    // its span id stays its own.
    trace.trace_id = ToHex(RandomBytes(16));
    trace.span_id = ToHex(RandomBytes(8));
    // Both times come from one reading of the clock. device_ts stays on the device's clock even
    // when the start is corrected later.
    trace.SetStartTime(trace.device_ts = Utils::NowMs());
    trace.request_base_url = LykConstant::RVD_VERSION;
    trace.lyk_version = LykVersion::VERSION;
    trace.lyk_version_meta = LykVersion::META;

    const auto sdk = LykSDK::Instance();
    if (!sdk) return;
    trace.lyk_first_initialized_time = sdk->FirstInitializedTime();
    trace.lyk_initialized_time = sdk->InitializedTime();
    trace.lyk_session_time = sdk->SessionTime();
    trace.firebase_config_fetched = sdk->IsFirebaseConfigFetched();
    trace.app_lyk_id = sdk->GameId();
    trace.app_product_code = sdk->ProductCode();
    trace.app_product_code_full = sdk->ProductCodeFull();
    manager = sdk->HoneycombManager();
}

ActivityPtr Activity::Start(std::string name, int64_t deltaTimestamp) {
    // The constructor is private, so make_shared cannot be used. The span must be held by a
    // shared_ptr before shared_from_this or weak_from_this can work.
    const ActivityPtr root(new Activity(std::move(name)));
    // The constructor took the device's time; this moves the start to the server's. With a
    // correction of 250, a start at 1000 becomes 1250.
    root->SetDeltaTime(deltaTimestamp);
    if (root->manager) root->manager->AddActivity(root);
    return root;
}

ActivityPtr Activity::CreateChild(std::string name, int64_t startTime) {
    const ActivityPtr child(new Activity(std::move(name)));
    // A child born finished is not registered below, and Finish returns at once for it, so it is
    // never sent.
    child->_isFinished = _isFinished;
    child->_traceData.SetParent(_traceData);
    // The time given is taken as already corrected and is not shifted again.
    child->_traceData.SetStartTime(startTime);
    // A strong pointer here would form a cycle with _children, and neither span would ever be
    // freed.
    child->_parent = weak_from_this();
    _children.push_back(child);
    if (child->manager && !_isFinished) child->manager->AddActivity(child);
    return child;
}

ActivityPtr Activity::CreateChildWithServiceName(std::string name, std::string serviceName) {
    auto child = CreateChild(std::move(name));
    child->SetServiceName(std::move(serviceName));
    return child;
}

Activity& Activity::Root() {
    // A span whose parent is already gone counts as its own root.
    const auto parent = _parent.lock();
    return parent ? parent->Root() : *this;
}

void Activity::ForAllBelow(const std::function<void(TraceData&)>& change) {
    change(_traceData);
    for (const auto& child : _children) child->ForAllBelow(change);
}

// ---- attributes

Activity& Activity::SetAttribute(const std::string& key, std::string value) {
    if (!_traceData.dynamicAttributes.Has(key)) _traceData.dynamicAttributes.Set(key, std::move(value));
    return *this;
}

Activity& Activity::SetSearchSongProperties(std::string endpoint, const SearchSongRequest& request, int limit) {
    _traceData.keyword = request.keyword;
    _traceData.type = request.type;
    _traceData.sortBy = request.sortBy;
    _traceData.sortType = ToText(request.sortType);
    _traceData.limit = ToText(limit);
    _traceData.orderBy = request.orderBy;
    return SetEndpoint(std::move(endpoint));
}

Activity& Activity::SetSearchSongParams(std::string endPointPath, std::string endPointHostName, std::string searchToken,
                                        int resultCount, int resultPerPage, bool resultCacheSucceeded) {
    _traceData.endPointPath = std::move(endPointPath);
    _traceData.endPointHostName = std::move(endPointHostName);
    _traceData.searchToken = std::move(searchToken);
    _traceData.resultPerPage = resultPerPage;
    _traceData.resultCacheSucceeded = ToText(resultCacheSucceeded);
    return SetSearchResultCount(resultCount);
}

Activity& Activity::SetSearchResultCount(int count) {
    // No results are told as the text "null", not as "0".
    _traceData.resultCount = count < 1 ? "null" : ToText(count);
    return *this;
}

Activity& Activity::SetCDNName(const std::string& name) {
    // Goes up to the root and down again, so siblings get the name as well.
    Root().ForAllBelow([&](TraceData& trace) { trace.download_cdn_name = name; });
    return *this;
}

Activity& Activity::SetStatusCode(int code) {
    _traceData.status_code = ToText(code);
    // The latest code wins: a child with 404 followed by a sibling with 200 leaves 200 on the
    // parent.
    if (const auto parent = _parent.lock()) parent->SetStatusCode(code);
    return *this;
}

Activity& Activity::SetResultCode(ResultCode code) {
    _traceData.result_code = int(code);
    _traceData.result_message = ToText(code);
    return *this;
}

Activity& Activity::SetResponseCode(int code, std::string message, std::string detail) {
    _traceData.response_code = code;
    _traceData.response_message = std::move(message);
    return Set(_traceData.response_detail, detail);
}

Activity& Activity::SetRequestData(RestType method, std::string path) {
    _traceData.request_method = ToText(method);
    return Set(_traceData.request_path, path);
}

Activity& Activity::SetContentData(int64_t length, std::string_view encoding) {
    // Without an encoding the length is not noted either.
    if (encoding.empty()) return *this;
    _traceData.content_length = length;
    _traceData.content_encoding = Trim(encoding);
    return *this;
}

Activity& Activity::SetAppPauseTime(int64_t systemMs, int64_t engineMs) {
    _traceData.app_pause_system_time_ms = systemMs;
    _traceData.app_pause_engine_time_ms = engineMs;
    _traceData.app_user_minimized = true;
    return *this;
}

Activity& Activity::SetAppResumeTime(int64_t systemMs, int64_t engineMs, int64_t pauseMs) {
    _traceData.app_resume_system_time_ms = systemMs;
    _traceData.app_resume_engine_time_ms = engineMs;
    // Pauses add up over the life of the span, while the times above are those of the last one.
    _traceData.app_pause_duration_ms += pauseMs;
    return *this;
}

// ---- time and sampling

Activity& Activity::SetDeltaTime(int64_t ms) {
    ForAllBelow([ms](TraceData& trace) {
        trace.deltaTimestamp = ms;
        trace.SetStartTime(trace.timestamp + ms);
    });
    return *this;
}

Activity& Activity::SetSampling(bool status, int value) {
    ForAllBelow([=](TraceData& trace) {
        trace.samplingStatus = status;
        trace.samplingValue = value;
    });
    return *this;
}

Activity& Activity::SetRootSampling(bool status, int value) {
    Root().SetSampling(status, value);
    return *this;
}

// The choice hangs on the trace id alone, so spans of one trace get the same answer for the same
// rate.
Activity& Activity::PresamplingWithValue(int value) { return SetSampling(PreSampling(value, TraceId()), value); }

bool Activity::PreSampling(int rate, std::string_view id) {
    // The low 32 bits of the hash are compared with a share of their range: a rate of 4 gives a
    // limit of 1073741823, which about a quarter of ids stay under. A rate of 0 keeps nothing and
    // is tested first, as it would divide by zero.
    return rate != 0 && int64_t(uint32_t(std::hash<std::string_view>()(id))) <= int64_t(4294967294) / rate;
}

// ---- ends

void Activity::FinishSpan(const std::string& errorMessage, int64_t manualEndTime, std::source_location caller) {
    const auto self = shared_from_this();  // the manager may be its last holder
    if (!errorMessage.empty()) {
        const auto parent = _parent.lock();
        // Only the topmost failing span tells the place. It sets its flag before the children are
        // finished, so each of them finds the flag on its parent and leaves its own place empty.
        if (!parent || !parent->_hasStackTrack) _traceData.errorStackTrace = PlaceOfCaller(caller);
        _hasStackTrack = true;
    }
    // Children get an end time of 0 and so end now, even if this span was given another end.
    for (const auto& child : _children) child->FinishSpan(errorMessage, 0, caller);
    Finish(!errorMessage.empty(), errorMessage, manualEndTime);
}

void Activity::Finish(bool isError, const std::string& errorMessage, int64_t manualEndTime) {
    // The first ending counts. Later ones change neither times nor message and send nothing.
    if (std::exchange(_isFinished, true)) return;
    _traceData.error = isError;
    if (_traceData.errorMessage.empty()) _traceData.errorMessage = errorMessage;
    _traceData.FinishTrace(manualEndTime);
    if (!manager) return;
    manager->Send(_traceData);
    // Removed after sending, so listeners still find the span among the open ones.
    manager->RemoveActivity(shared_from_this());
}

void Activity::KillEvent() {
    // Set before anything else, so that when the parent finishes later, its call to this span does
    // nothing.
    _isFinished = true;
    for (const auto& child : _children) child->KillEvent();
    if (manager) manager->RemoveActivity(shared_from_this());
}

}  // namespace content
