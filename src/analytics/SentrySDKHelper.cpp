#include "analytics/SentrySDKHelper.h"

#include "app/Deployment.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/ReportFlags.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/CrashReports.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"

namespace analytics {

namespace {

constexpr auto SceneLoadOperation = "scene.load";
constexpr auto DATA_SOURCE_NAME = "crashReports";  // among the keys of the deployment

class CrashWatch : public Tracked {
public:
    CrashWatch() {
        Log::OnEntry.Add(this, &CrashWatch::OnEntry);
        Scenes::OnLoaded.Add(this, &CrashWatch::OnSceneLoaded);
    }

private:
    void OnEntry(const LogEntry& entry) {
        if (entry.kind == LogKind::Exception) CrashReports::Current().SendFault(entry.text);
    }
    void OnSceneLoaded(Ref<SceneObject> root) {
        CrashTrace trace;
        trace.name = "scene.loading";
        trace.operation = SceneLoadOperation;
        trace.spans = {root->Name()};
        CrashReports::Current().SendTrace(trace);
    }
};

Static<std::shared_ptr<CrashWatch>> crashWatch;

bool IsTraceWanted(const config::SentryConfig& config, const CrashTrace& trace) {
    if (const auto* excluded = config.ExcludedTransactions.Find(trace.operation))
        return !excluded->empty() && !std::ranges::count(*excluded, trace.name);
    if (trace.operation != SceneLoadOperation || trace.spans.empty()) return true;
    const auto& screens = config.PermittedScreenTraces;
    return (screens.size() == 1 && screens.front() == "*") || std::ranges::count(screens, trace.spans.front());
}

}  // namespace

void SentrySDKHelper::Initialize() {
    const auto flags = app::Singleton::FeatureConfig();
    if (IsEnabled() || !flags->Sentry.IsEnabled()) return;
    CrashReports::Current().Start(ConfigureSentryOptions(flags->Sentry.Config()));
    if (IsEnabled()) crashWatch = std::make_shared<CrashWatch>();
}

bool SentrySDKHelper::IsEnabled() { return CrashReports::Current().IsRunning(); }

CrashReportOptions SentrySDKHelper::ConfigureSentryOptions(const config::SentryConfig& config) {
    const auto& device = Device();
    CrashReportOptions options;
    options.address = app::PackagedKey(DATA_SOURCE_NAME);
    options.release = device.debugBuild ? Format("{0}-{1}@{2}", device.appId, device.platform, device.appVersion)
                                        : Format("{0}@{1}", device.platform, device.appVersion);
    options.automatic.startTraces = true;
    options.faultShare = device.debugBuild ? 1 : config.SampleRate;
    options.usualTraceShare = device.debugBuild ? 1 : config.TransactionSampleRate;
    options.traceShare = [config](const CrashTrace& trace) {
        if (trace.isParentSampled) return *trace.isParentSampled ? 1.0f : 0.0f;
        return config.CustomTraceSampling.Get(trace.operation, config.TransactionSampleRate);
    };
    options.keepFault = [config](const std::string& message) {
        return std::ranges::none_of(config.ExcludedExceptions,
                                    [&](const std::string& part) { return message.find(part) != std::string::npos; });
    };
    options.keepTrace = [config](const CrashTrace& trace) { return IsTraceWanted(config, trace); };
    return options;
}

}  // namespace analytics
