// The client of our own analytics collector. It measures the sessions in the foreground by itself, and sends them, the
// player's profile and any events as GET requests: one at a time, from a queue that outlasts the run. A request that
// fails is tried again every five seconds, a few times, and then dropped.
//
// The start of analytics makes it and calls Set, before its first frame.
#pragma once
#include "analytics/collector/CollectorFiles.h"
#include "analytics/collector/CollectorRecords.h"
#include "engine/scene/Component.h"

namespace analytics::CorAnalytics {

class CorAnalyticsManager : public Component {
public:
    static constexpr const char* SDK_VERSION = "1.0";

    // Made at the first use; none once the game has ended.
    static Ref<CorAnalyticsManager> Instance();

    static void SendProfile(const UserProfile& profile);
    static void Emit(const std::string& key, std::int64_t count, double sum = 0);
    static void Emit(const std::string& key, std::int64_t count, const Texts& segmentation);  // without a sum
    static void Emit(const std::string& key, std::int64_t count, double sum, const Texts& segmentation);
    static void Emit(const Event& event);
    static void RecordUser(const UserRecord::Data& data, const std::vector<std::string>& increasingFields,
                           const Texts& segmentation);

    bool Enabled = true;  // off: nothing is queued or sent
    std::string AppHost;  // without a "/" at its end
    std::string AppKey;
    int UpdateInterval = 60;  // seconds; waiting events are queued every three quarters of it
    int EventSendThreshold = 10;
    int QueueLimit = 1024;
    int MaxRetries = 5;
    bool QueueUsesStorage = true;
    bool LoggingEnabled = false;

    void Set(std::string appHost, std::string appKey, int updateInterval, int eventSendThreshold, int queueLimit,
             int maxRetries);
    void UpdateProfile(const UserProfile& profile);
    void RecordEvent(const Event& event);
    void RecordEvents(const std::vector<Event>& events);
    void RecordUserData(const UserRecord::Data& data, const std::vector<std::string>& increasingFields,
                        const Texts& segmentation);
    virtual void Attribute(const std::string& campaignId);
    // Makes one request of the waiting events, if they are so many. It does not start the sender.
    void FlushEvents(int threshold);
    void ProcessConnectionQueue();
    static std::int64_t getTimeStamp() { return std::int64_t(Utils::GetCurrentTime()); }

    void OnCreate() override;
    void OnStart() override;
    void OnPauseApp(bool paused) override;
    void OnQuitApp() override;
    static void Describe(TypeBuilder<CorAnalyticsManager>& t);

private:
    void Init();
    void Resume();
    void Suspend();
    void BeginSession();
    void EndSession();
    const DeviceInfo& UpdateDeviceInfo();
    Routine RunTimer();
    Routine SendRequests();
    // Queues the part that all requests begin with, and behind it these fields.
    void QueueRequest(const Texts& fields);
    Queue& ConnectionQueue();
    SessionTracking& SessionTracker();
    void Log(const std::string& text) const;

    static inline Static<Ref<CorAnalyticsManager>> singletonInstance;
    std::optional<DeviceInfo> _deviceInfo;
    bool _isReady = false;
    bool _isRunning = false;
    bool _isSuspended = true;
    bool _isProcessingConnection = false;
    std::optional<SessionTracking> _sessionTracking;
    std::optional<Queue> _connectionQueue;
    std::vector<Event> _eventQueue;
};

}  // namespace analytics::CorAnalytics
