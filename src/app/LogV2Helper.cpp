#include "app/LogV2Helper.h"

#include "engine/app/App.h"

namespace app {

void LogV2Helper::OnStart() {
    LogV2::Init();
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
