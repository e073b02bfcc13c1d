/*
 * Runs two streams that meet in one queue of requests. Pausing and resuming the app ends and
 * begins sessions, and a finished session is reported when the next one begins. Events gather in
 * memory until FlushEvents packs them into one request; profiles, user records and attributions
 * become requests at once. A single routine, SendRequests, works from the front of the queue until
 * it is empty. Set has to come before the queue's first use, because the limit is read just then.
 */
#include "analytics/collector/CorAnalyticsManager.h"

#include "app/LogV2.h"
#include "engine/base/Text.h"
#include "engine/data/WebRequest.h"
#include "engine/scene/Scenes.h"

namespace analytics::CorAnalytics {

namespace {

// Ordinary requests begin with "app_key=", so this prefix tells the two kinds apart, also when
// they come back from the file.
constexpr std::string_view AttributionPath = "at/";

std::string ReadableWithoutKey(std::string address) {
    constexpr std::string_view name = "app_key=";
    // app_key=abc&device_id=7 becomes app_key=&device_id=7. Without a "&" the count is large
    // enough to erase up to the end.
    if (const auto key = address.find(name); key != address.npos)
        address.erase(key + name.size(), address.find('&', key) - key - name.size());
    return UnescapeUrl(Replace(address, "+", " "));
}

}  // namespace

// ---- from anywhere

Ref<CorAnalyticsManager> CorAnalyticsManager::Instance() {
    // After the end of play this gives what is there, perhaps none, rather than make a new object.
    if (*singletonInstance || !Playing()) return singletonInstance;
    constexpr auto name = "Cor Analytics";
    auto host = Scenes::Find(name);
    if (!host) host = SceneObject::Make(name);
    Scenes::KeepAcrossScenes(host);
    return host->AddComponent<CorAnalyticsManager>();
}

void CorAnalyticsManager::SendProfile(const UserProfile& profile) {
    const auto client = Instance();
    if (!client) return;
    client->UpdateDeviceInfo();
    client->UpdateProfile(profile);
}

// This form sets a sum in any case, so its default of 0 is sent as well; the form with
// segmentation alone leaves the sum out.
void CorAnalyticsManager::Emit(const std::string& key, std::int64_t count, double sum) { Emit(key, count, sum, {}); }

void CorAnalyticsManager::Emit(const std::string& key, std::int64_t count, const Texts& segmentation) {
    Emit(Event{.Key = key, .Count = count, .Segmentation = segmentation});
}

void CorAnalyticsManager::Emit(const std::string& key, std::int64_t count, double sum, const Texts& segmentation) {
    Emit(Event{.Key = key, .Count = count, .Sum = sum, .Segmentation = segmentation});
}

void CorAnalyticsManager::Emit(const Event& event) {
    if (const auto client = Instance()) client->RecordEvent(event);
}

void CorAnalyticsManager::RecordUser(const UserRecord::Data& data, const std::vector<std::string>& increasingFields,
                                     const Texts& segmentation) {
    if (const auto client = Instance()) client->RecordUserData(data, increasingFields, segmentation);
}

// AppKey goes into a request when it is queued, but AppHost when it is sent, so requests kept from
// an earlier run go to the present host with their old key.
void CorAnalyticsManager::Set(std::string appHost, std::string appKey, int updateInterval, int eventSendThreshold,
                              int queueLimit, int maxRetries) {
    AppHost = std::move(appHost);
    AppKey = std::move(appKey);
    UpdateInterval = updateInterval;
    EventSendThreshold = eventSendThreshold;
    QueueLimit = queueLimit;
    MaxRetries = maxRetries;
}

// ---- sessions

void CorAnalyticsManager::OnCreate() {
    if (!*singletonInstance) singletonInstance = Ref(this);
}

void CorAnalyticsManager::OnStart() {
    _isReady = true;
    Init();
}

void CorAnalyticsManager::Init() {
    if (_isRunning || !_isReady)
        return Log(Format("Exit from init. isRunning & isReady states: {0}, {1}", _isRunning, _isReady));
    _isRunning = true;
    // _isSuspended begins as true, so this Resume opens the first session.
    Resume();
    RunRoutine(RunTimer());
}

void CorAnalyticsManager::OnPauseApp(bool paused) {
    if (!_isRunning) return;
    Log(paused ? "OnApplicationPause -> Background" : "OnApplicationPause -> Foreground");
    paused ? Suspend() : Resume();
}

void CorAnalyticsManager::OnQuitApp() {
    if (!_isRunning) return;
    Log("OnApplicationQuit");
    Suspend();
}

void CorAnalyticsManager::Resume() {
    if (!std::exchange(_isSuspended, false)) return;
    Log("Resuming...");
    UpdateDeviceInfo();
    BeginSession();
}

// Does nothing the second time, as when a pause is followed by the end of the game. Waiting events
// are only in memory, so they are moved to the queue, which can outlast the run.
void CorAnalyticsManager::Suspend() {
    if (std::exchange(_isSuspended, true)) return;
    Log("Suspending...");
    UpdateDeviceInfo();
    FlushEvents(0);
    EndSession();
}

void CorAnalyticsManager::BeginSession() {
    if (!Enabled) return;
    Log("Start session");
    auto& session = SessionTracker();
    // The old session must be reported before session.Resume overwrites its start. With one from
    // 100 to 160 and a new start at 200, 100 and 160 are sent; afterwards the end lies before the
    // start until the next Suspend.
    if (session.HasSession()) {
        QueueRequest(
            {{"session", session.JSONSerialize()}, {"sdk_version", SDK_VERSION}, {"metrics", session.MetricString}});
        ProcessConnectionQueue();
    }
    session.Resume();
    // The metrics are appended, so the old ones must go first. _deviceInfo is set by now, because
    // Resume updates it before it calls this.
    session.MetricString.clear();
    _deviceInfo->JSONSerializeMetrics(session.MetricString);
}

void CorAnalyticsManager::EndSession() {
    Log("End session");
    SessionTracker().Suspend();
}

const DeviceInfo& CorAnalyticsManager::UpdateDeviceInfo() {
    if (!_deviceInfo) _deviceInfo.emplace();
    try {
        _deviceInfo->Update();
        Log("Succesfully updated device info");
    } catch (const std::exception& failure) {
        Log(std::string("Error during obtaining device info: ") + failure.what());
    }
    return *_deviceInfo;
}

Routine CorAnalyticsManager::RunTimer() {
    // Whole numbers are divided: 60 gives steps of 15 seconds. In the foreground events are thus
    // flushed after 30 seconds, and then every 45.
    const auto step = [this] { return RealSeconds(UpdateInterval / 4); };
    for (;;) {
        co_await step();
        if (_isSuspended) continue;
        UpdateDeviceInfo();
        co_await step();
        FlushEvents(0);
        co_await step();
    }
}

// ---- requests

void CorAnalyticsManager::QueueRequest(const Texts& fields) {
    const auto& device = _deviceInfo ? *_deviceInfo : UpdateDeviceInfo();
    // The timestamp is that of queueing, not of sending. Only the values are escaped below, so the
    // names must be fit for an address as they are.
    auto request = Format("app_key={0}&device_id={1}&timestamp={2}", Utils::EscapeURL(AppKey),
                          Utils::EscapeURL(device.UDID), getTimeStamp());
    for (const auto& [name, value] : fields) request += '&' + name + '=' + Utils::EscapeURL(value);
    ConnectionQueue().Enqueue(request);
}

void CorAnalyticsManager::UpdateProfile(const UserProfile& profile) {
    if (!Enabled) return;
    QueueRequest({{"user_details", profile.JSONSerializeProfile()}});
    ProcessConnectionQueue();
}

void CorAnalyticsManager::RecordEvent(const Event& event) {
    if (!Enabled) return;
    // Taken before the flush, which may add a request. With a threshold of 10 and an empty queue,
    // nine events just wait; the tenth makes a request and starts the sender.
    const bool wasEmpty = ConnectionQueue().Count() == 0;
    _eventQueue.push_back(event);
    FlushEvents(EventSendThreshold);
    if (wasEmpty) ProcessConnectionQueue();
}

void CorAnalyticsManager::FlushEvents(int threshold) {
    if (!_eventQueue.empty() && std::ssize(_eventQueue) >= threshold) RecordEvents(std::exchange(_eventQueue, {}));
}

void CorAnalyticsManager::RecordEvents(const std::vector<Event>& events) {
    if (!Enabled) return;
    std::string list = "[";
    for (const auto& event : events) {
        if (list.size() > 1) list += ',';
        event.JSONSerialize(list);
    }
    QueueRequest({{"events", list + ']'}});
}

void CorAnalyticsManager::RecordUserData(const UserRecord::Data& data, const std::vector<std::string>& increasingFields,
                                         const Texts& segmentation) {
    if (!Enabled) return;
    std::string line = "Log Event:RecordUserData, param->";
    UserRecord::JSONSerializeData(line, data);
    app::LogV2::Log(line);
    QueueRequest({{"record", UserRecord(data, increasingFields, segmentation).JSONSerialize()}});
    ProcessConnectionQueue();
}

// Escaping leaves an ordinary id as it is; another could lead to any path, or add lines to the queue's file.
void CorAnalyticsManager::Attribute(const std::string& campaignId) {
    if (!Enabled) return;
    ConnectionQueue().Enqueue(std::string(AttributionPath) + EscapeUrl(campaignId));
    ProcessConnectionQueue();
}

// ---- the sender

void CorAnalyticsManager::ProcessConnectionQueue() {
    if (_isProcessingConnection || !Enabled || ConnectionQueue().Count() == 0) return;
    // Set before the routine starts, so that a call in the meantime cannot start a second one.
    _isProcessingConnection = true;
    Log("Start send requests");
    RunRoutine(SendRequests());
}

Routine CorAnalyticsManager::SendRequests() {
    auto& queue = ConnectionQueue();
    for (int retries = 0; queue.Count() > 0;) {
        const auto address = AppHost + (queue.Peek().starts_with(AttributionPath) ? "/" : "/i?") + queue.Peek();
        Log("Request started: <" + ReadableWithoutKey(address) + ">");
        auto request = WebRequest::Get(address);
        request.SetTimeLimit(60);
        co_await request;
        const auto error = Replace(request.Error(), address, AppHost);  // it may quote the address, with the key
        // With MaxRetries at 5 a request is tried six times: retries is 0 at the first and 5 at
        // the last. Until then it stays at the front, and with storage in the file, so one that
        // the end of the game cuts off is still there in the next run.
        if (error.empty() || retries >= MaxRetries) {
            queue.Dequeue();
            Log(error.empty() ? "Request successful: <" + request.Body() + ">"
                              : Format("Request failed after {0} retries", retries));
            retries = 0;
        } else {
            Log("Request failed: " + error);
            Log("Wait 5 seconds before try again");
            co_await RealSeconds(5);
            ++retries;
        }
        if (queue.Count() == 0) break;
        Log("Wait 0.2 sec before exit");
        co_await RealSeconds(0.2);
    }
    _isProcessingConnection = false;
    Log("End send requests");
}

Queue& CorAnalyticsManager::ConnectionQueue() {
    return _connectionQueue ? *_connectionQueue : _connectionQueue.emplace(QueueLimit, QueueUsesStorage);
}

SessionTracking& CorAnalyticsManager::SessionTracker() {
    // Made at the first use, when it loads the session of the last run for BeginSession to report.
    return _sessionTracking ? *_sessionTracking : _sessionTracking.emplace();
}

void CorAnalyticsManager::Log(const std::string& text) const {
    if (LoggingEnabled) app::LogV2::Log(text);
}

void CorAnalyticsManager::Describe(TypeBuilder<CorAnalyticsManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(CorAnalyticsManager);

}  // namespace analytics::CorAnalytics
