// Sends faults, and a few measured stretches of the game's way, to those who mend them.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/device/PlatformService.h"

namespace engine {

// A measured stretch: the loading of a scene, a step of the tutorial.
struct CrashTrace {
    std::string name, operation;
    Dictionary<std::string, std::string> tags;
    std::vector<std::string> spans;       // what its parts were about
    std::optional<bool> isParentSampled;  // of a stretch within another: whether that one is sent
};

struct CrashReportOptions {
    std::string address;  // of the service, with the project's key: a secret, never logged
    std::string release;
    float faultShare = 1;                                // of faults, 0 to 1, chosen at random
    float usualTraceShare = 1;                           // likewise of traces
    std::function<float(const CrashTrace&)> traceShare;  // none: the usual one
    std::function<bool(const std::string&)> keepFault;   // asked with the exception's text; none: all
    std::function<bool(const CrashTrace&)> keepTrace;    // none: all

    // What the service does by itself, unasked.
    struct Automatic {
        bool startTraces = false, sessions = false, errorLines = false, hangs = false, nativeCrashes = false;
        bool networkFaultFilters = false, lineNumbers = false, viewHierarchy = false;
        bool ownLog = false;  // beyond its fatal lines
    } automatic;
};

class CrashReports : public PlatformService<CrashReports> {
public:
    virtual void Start(CrashReportOptions options) = 0;
    virtual bool IsRunning() const = 0;
    virtual void SetKey(const std::string& name, const std::string& value) = 0;
    virtual void SetUser(const std::string& id) = 0;
    virtual std::string User() const = 0;
    virtual void SendFault(const std::string& text) = 0;
    virtual void SendTrace(const CrashTrace& trace) = 0;

    static std::shared_ptr<CrashReports> MakeStandIn();
};

// Keeps what passes the filters; the shares count as 1, for tests want no chance.
class CrashReportsStandIn : public CrashReports, public StandIn {
public:
    void Start(CrashReportOptions options) override;
    bool IsRunning() const override { return running; }
    void SetKey(const std::string& name, const std::string& value) override { Note("SetKey " + name + " " + value); }
    void SetUser(const std::string& id) override { user = id; }
    std::string User() const override { return user; }
    void SendFault(const std::string& text) override;
    void SendTrace(const CrashTrace& trace) override;

    std::vector<std::string> faults;
    std::vector<CrashTrace> traces;

private:
    CrashReportOptions options;
    std::string user;
    bool running = false;
};

}  // namespace engine
