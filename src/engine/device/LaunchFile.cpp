/*
 * Hands launches over through one file: Write stores an object with a single kind, and Take moves
 * what the file holds into memory before it looks up the kind asked for.
 */
#include "engine/device/LaunchFile.h"

#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/data/Files.h"

namespace engine {

namespace {

// Keeps kinds that nobody has asked for yet: a "push" read while taking "notification" waits here,
// as its file is already deleted.
Static<Json> untoldLaunches;

std::string LaunchPath() { return Files::Persistent("platform/launch.json"); }

}  // namespace

void LaunchFile::Write(std::string_view kind, Json what) {
    Files::Write(LaunchPath(), Json::Object({{std::string(kind), std::move(what)}}).WriteIndented());
}

Json LaunchFile::Take(std::string_view kind) {
    if (const auto file = Files::Read(LaunchPath())) {
        Files::Delete(LaunchPath());
        std::string problem;
        *untoldLaunches = ReadJson(file.bytes, &problem).value_or(Json());
        if (!problem.empty()) Log::Error(LaunchPath() + ": " + problem);
    }
    auto launch = (*untoldLaunches)[kind];
    if (!launch.IsNull()) untoldLaunches->Remove(kind);
    return launch;
}

}  // namespace engine
