/*
 * Collects faults and traces in lists once started, as far as the caller's filters let them
 * through.
 */
#include "engine/device/CrashReports.h"

namespace engine {

std::shared_ptr<CrashReports> CrashReports::MakeStandIn() { return std::make_shared<CrashReportsStandIn>(); }

void CrashReportsStandIn::Start(CrashReportOptions chosen) {
    Note("Start " + chosen.release);
    options = std::move(chosen);
    // A start while failing leaves reports off: faults and traces are then dropped until another
    // start succeeds.
    running = !failing;
}

void CrashReportsStandIn::SendFault(const std::string& text) {
    if (running && (!options.keepFault || options.keepFault(text))) faults.push_back(text);
}

void CrashReportsStandIn::SendTrace(const CrashTrace& trace) {
    if (running && (!options.keepTrace || options.keepTrace(trace))) traces.push_back(trace);
}

}  // namespace engine
