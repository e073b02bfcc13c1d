/*
 * Puts a coloured level tag directly before each message, with no space between, and hands the
 * line to the engine's log at the matching level.
 */
#include "app/kit/GenericLogger.h"

#include "engine/base/Log.h"

namespace app::kit {

// The tags are for consoles that show colours.
void GenericLogger::LogInfo(std::string_view message) {
    Log::Info(std::string("<color=green>[INFO]</color>").append(message));
}
void GenericLogger::LogWarning(std::string_view message) {
    Log::Warning(std::string("<color=yellow>[WARNING]</color>").append(message));
}
void GenericLogger::LogError(std::string_view message) {
    Log::Error(std::string("<color=red>[ERROR]</color>").append(message));
}

}  // namespace app::kit
