/*
 * Initialises the log at the scene's start, puts the console over the game if both switches allow
 * it, and logs the times of the start-up points.
 */
#include "app/LogV2Helper.h"

#include "app/LogConsole.h"
#include "engine/app/App.h"
#include "engine/scene/Scenes.h"

namespace app {

void LogV2Helper::OnStart() {
    // With no tags saved this enables none, so only verbose lines pass.
    LogV2::Init();
    if (NGTLog && LogV2::IsDebug) {
        const auto console = Instantiate("developer/log_console");
        Scenes::KeepAcrossScenes(console);
        // The console hears what LogV2 lets through, not lines written straight to the engine's
        // log.
        LogV2::OnLogCallback.Add(console->GetComponent<LogConsole>(), &LogConsole::Log);
    }
    RuntimeTrace::Write();
}

void RuntimeTrace::Write() {
    using enum App::Moment;
    Log::Info(Format(
        "RuntimeTrace:\nSubsystemRegistration: {0}\nAfterAssembliesLoaded: {1}\nBeforeSplashScreen: {2}"
        "\nBeforeSceneLoad: {3}\nAfterSceneLoad: {4}",
        App::TimeOf(Process), App::TimeOf(Device), App::TimeOf(Settings), App::TimeOf(Scope), App::TimeOf(Scene)));
}

void LogV2Helper::Describe(TypeBuilder<LogV2Helper>& t) {
    t.Base<Component>();
    t.Field<&LogV2Helper::NGTLog>();
}
REGISTER_COMPONENT(LogV2Helper);

}  // namespace app
