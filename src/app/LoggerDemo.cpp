/*
 * Waits for the set interval, then writes one line of random category and kind, and so on for as
 * long as the routine runs.
 */
#include "app/LoggerDemo.h"

#include "app/LogV2.h"
#include "engine/base/Random.h"

namespace app {

REGISTER_COMPONENT(LoggerDemo);

void LoggerDemo::Describe(TypeBuilder<LoggerDemo>& t) {
    t.Base<Component>();
    t.Fields<&LoggerDemo::m_msgInterval>();
}

void LoggerDemo::OnStart() {
    LogV2::Log("The logger's demonstration begins");
    RunRoutine(WriteLines());
}

Routine LoggerDemo::WriteLines() {
    static constexpr const char* categories[] = {"Network", "Sound", "Game", "Lobby", "Message"};
    // The first three pass through LogV2 and so need their tag enabled once it is initialised; the
    // last two go straight to the engine's log, past tags and OnLogCallback.
    static constexpr void (*kinds[])(const std::string&) = {
        [](const std::string& text) { LogV2::LogError("LogError", text); },
        [](const std::string& text) { LogV2::LogWarning("LogWarning", text); },
        [](const std::string& text) { LogV2::Log("LogInfo", text); },
        [](const std::string& text) { Log::Assert("LogAssert " + text); },
        [](const std::string& text) { Log::Write(LogKind::Exception, "LogException " + text); },
    };
    for (;;) {
        co_await Seconds(m_msgInterval);
        const std::string category = categories[Random::Int(0, int(std::size(categories)))];
        kinds[Random::Int(0, int(std::size(kinds)))](category);
    }
}

}  // namespace app
