// Ways to the kit's components, and to those operations of configuration and actions that no screen calls.
#include "app/actions/ActionSystem.h"
#include "config/AbtestController.h"
#include "config/ConfigUrlHelper.h"
#include "config/FireBaseConfigManager.h"
#include "config/JsonExpressionEvaluator.h"
#include "config/LazyConfigLoader.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/sandboxes/ServicesSandbox.h"

namespace devtools {

DEVELOPER_ENTRY("Sandboxes/Kit", From::Home, [] { OpenSandbox("KitSandbox"); });

// Passes the typed text on unchanged. Of the two callbacks, the first is for success and the
// second for failure.
SERVICES_SANDBOX_BUTTON("Action: run the typed one", [](const SandboxTrial& trial) {
    app::ActionSystem::ExecuteAction(trial.typed, {trial.popup, [trial] { trial.Say("done"); }},
                                     {trial.popup, [trial] { trial.Say("failed"); }});
});

SERVICES_SANDBOX_BUTTON("Config: test the typed condition", [](const SandboxTrial& trial) {
    try {
        trial.Say(config::JsonExpressionEvaluator::IsMatch(trial.typed) ? "matches" : "does not match");
    } catch (const std::invalid_argument& failure) {
        trial.Say(failure.what());
    }
});

SERVICES_SANDBOX_BUTTON("Config: A/B tests to the log", [](const SandboxTrial& trial) {
    const auto tests = config::AbtestController::Instance();
    tests->LogInfo();
    // The popup gets only the two counts, such as "in 3 of 8 tests"; the details go to the log.
    trial.Say(Format("in {0} of {1} tests", tests->listAllAbtestModel.size(), tests->lAllAbTest().size()));
});

SERVICES_SANDBOX_BUTTON("Config: ask for its address", [](const SandboxTrial& trial) {
    using config::ConfigUrlHelper;
    *ConfigUrlHelper::OnRequestConfigCompleted = {trial.popup, [trial](bool worked, config::ConfigUrl answer) {
                                                      // An address comes with a failure as well, so the
                                                      // text then reads "failed; still " and that address.
                                                      trial.Say((worked ? "" : "failed; still ") + answer.url);
                                                  }};
    // The handler is set before this and the request, so an answer that comes at once is not
    // missed.
    ConfigUrlHelper::Init();
    ConfigUrlHelper::RequestConfig();
});

SERVICES_SANDBOX_BUTTON("Config: preload packs", [](const SandboxTrial& trial) {
    config::FireBaseConfigManager::Instance()->PreloadResources2();
    trial.Say("begun");
});

SERVICES_SANDBOX_BUTTON("Config: load the tables anew", [](const SandboxTrial& trial) {
    const auto loader = config::LazyConfigLoader::Instance();
    // The handler has to end its own subscription, which exists only after Add has returned; the
    // shared holder lets it reach it then.
    const auto waiting = std::make_shared<Subscription>();
    *waiting = loader->NextLazyParseConfig.Add(trial.popup, [trial, waiting] {
        trial.Say("the run has ended");
        // One report for each press. The subscription is moved out of the holder before it ends,
        // since ending it may destroy this handler together with its captures.
        std::exchange(*waiting, {}).End();
    });
    loader->LazyDownloadAndParseConfigData();
    config::LazyConfigLoader::IsStartLazyLoading = true;
});

}  // namespace devtools
