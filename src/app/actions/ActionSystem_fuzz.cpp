// Whatever a notification, a link or a popup holds, it is an action that can say where it leads, or none.
#include "engine/Precompiled.h"  // fuzzers have none of their own

#include "app/actions/ActionSystem.h"

#include "engine/base/Log.h"
#include "engine/testing/TestApp.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static const engine::TestApp game;
    const engine::LogLines quiet;
    const std::string text(reinterpret_cast<const char*>(data), size);
    if (const auto action = app::ActionSystem::GenerateAction(text, app::ActionFrom::DEEPLINK))
        app::ActionSystem::SpecifyPlacement(action->GetDescription(), *action);
    return 0;
}
