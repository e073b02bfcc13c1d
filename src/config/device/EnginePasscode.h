// Asks the player to pass the device's screen lock. No screen of the game does so yet.
#pragma once
#include "config/Room.h"
#include "engine/device/PlatformService.h"
#include "engine/scene/Component.h"

namespace config {

// The platform's side of it.
class ScreenLock : public PlatformService<ScreenLock> {
public:
    virtual bool IsPasswordSetup() const = 0;
    virtual Task<std::string> Evaluate() = 0;  // one of the three texts of EnginePasscode

    // That of a computer, which has no lock that a game could ask for.
    static std::shared_ptr<ScreenLock> MakeStandIn();
};

class EnginePasscode : public Component {
public:
    static constexpr const char* SUCCESS = "success";
    static constexpr const char* PASSCODE_NOT_SET = "Passcode not set";
    static constexpr const char* CANCELED = "Canceled by user";

    static bool IsTouchIDSetup() { return ScreenLock::Current().IsPasswordSetup(); }
    static Task<> EvaluatePolicy();
    static void OnEvaluatePolicyFinished(const std::string& message) { (*onEvaluatePolicyFinished)(message); }

    static inline Static<Callback<std::string>> onEvaluatePolicyFinished;

    void OnCreate() override;
};

}  // namespace config
