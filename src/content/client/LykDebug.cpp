/*
 * Passes the content client's messages on to the engine's log under a tag for their kind, provided
 * that both the caller's condition and the debuggable switch hold. The tag is joined on only after
 * that test.
 */
#include "content/client/LykDebug.h"

#include "engine/base/Log.h"

namespace content {

namespace {
constexpr auto TAG_NORMAL = "[LykSDK] ", TAG_WARNING = "[LykSDK] <color=#CD6600>[WARNING]</color> ",
               TAG_ERROR = "[LykSDK] <color=#C0392B>[ERROR]</color> ";
}

void LykDebug::LogIf(bool condition, std::string_view message) {
    if (condition && IsDebuggable()) engine::Log::Info(TAG_NORMAL + std::string(message));
}

void LykDebug::WarningIf(bool condition, std::string_view message) {
    if (condition && IsDebuggable()) engine::Log::Warning(TAG_WARNING + std::string(message));
}

void LykDebug::ErrorIf(bool condition, std::string_view message) {
    if (condition && IsDebuggable()) engine::Log::Warning(TAG_ERROR + std::string(message));
}

}  // namespace content
