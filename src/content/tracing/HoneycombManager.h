// Where finished spans are handed over. No tracing service is connected: spans are timed and dropped, and nothing of
// them leaves the device. InitLibDotNET and Send_ByLibDotNET are the place for such a connection.
#pragma once
#include "content/tracing/Activity.h"
#include "engine/scene/Component.h"

namespace content {

class HoneycombManager : public Component {
public:
    static constexpr auto LIB_DotNET_NAME = "lampfall-spans", LIB_DotNET_VERSION = "1.1.1";
    static constexpr int SEND_REQUENCY = 5000;  // milliseconds

    struct Options {
        std::string writeKey, dataSet;
        int sendFrequency = SEND_REQUENCY;
        bool useProxy = false;
    };
    // Tells what the tracing client does, once it is enabled.
    struct Logger {
        bool Enable = false;
        void Log(std::string_view message) const;
    };
    struct QueuedEvent {
        Json attributes;
        int sampleRate = 0;
        int64_t time = 0;
    };

    static std::string LibraryName() { return LIB_DotNET_NAME; }
    static std::string LibraryVersion() { return LIB_DotNET_VERSION; }
    static bool UseHoneycombDotNet();

    void Initialize(std::string_view /*endpoint*/, bool /*useProxy*/) {}
    void Send(const TraceData& record) { OnSpanFinished.Raise(record); }
    Event<const TraceData&> OnSpanFinished;

    void AddActivity(ActivityPtr span) { _activities.push_back(std::move(span)); }
    void RemoveActivity(const ActivityPtr& span) { std::erase(_activities, span); }
    const std::vector<ActivityPtr>& OpenActivities() const { return _activities; }

    void InitLibDotNET(std::string writeKey, std::string dataSet, bool useProxy);
    // Only after InitLibDotNET. The newest 1,000 are kept.
    void Send_ByLibDotNET(Json attributes, int samplingValue, int64_t eventTime);
    const std::deque<QueuedEvent>& Queue() const { return queue; }

    Logger _logger;

    static void Describe(TypeBuilder<HoneycombManager>& t);

private:
    std::optional<Options> _settings;
    std::deque<QueuedEvent> queue;
    std::vector<ActivityPtr> _activities;
};

}  // namespace content
