/*
 * Hands the outcome of the platform's screen lock to the static callback, and supplies a lock for
 * platforms without one, which reports no password and answers PASSCODE_NOT_SET.
 */
#include "config/device/EnginePasscode.h"

#include "engine/scene/Scenes.h"

namespace config {

namespace {

class NoScreenLock : public ScreenLock {
    bool IsPasswordSetup() const override { return false; }
    Task<std::string> Evaluate() override { return ReadyTask(std::string(EnginePasscode::PASSCODE_NOT_SET)); }
};

}  // namespace

std::shared_ptr<ScreenLock> ScreenLock::MakeStandIn() { return std::make_shared<NoScreenLock>(); }

// The callback must be set before this call: a lock that answers at once, like NoScreenLock, has
// it run before EvaluatePolicy returns.
Task<> EnginePasscode::EvaluatePolicy() { OnEvaluatePolicyFinished(co_await ScreenLock::Current().Evaluate()); }

void EnginePasscode::OnCreate() { Scenes::KeepAcrossScenes(Object()); }
REGISTER_COMPONENT(EnginePasscode);

}  // namespace config
