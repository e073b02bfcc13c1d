// The platform's window around the game, as far as ads need it: a video may turn the screen, and the networks read
// their privacy settings from here.
#pragma once
#include "ads/Room.h"
#include "engine/device/PlatformService.h"

namespace ads {

// The platform's own object; 0 where there is none.
enum class ActivityHandle : std::uintptr_t {};

class AppActivity : public PlatformService<AppActivity> {
public:
    // Throws where the platform's bridge fails.
    virtual ActivityHandle CurrentActivity() = 0;
    virtual void CommitAdMetaData(ActivityHandle activity, const std::string& key, const Json& value) = 0;
    virtual bool IsPortrait() const = 0;
    virtual void SetPortrait() = 0;

    static std::shared_ptr<AppActivity> MakeStandIn();
};

class AppActivityStandIn : public AppActivity, public StandIn {
public:
    ActivityHandle CurrentActivity() override;
    void CommitAdMetaData(ActivityHandle, const std::string& key, const Json& value) override;
    bool IsPortrait() const override { return isPortrait; }
    void SetPortrait() override { isPortrait = true; }

    bool isPortrait = true;
};

class CorNativeHelper {
public:
    // Asked for once in a run; after a failure, which reaches the caller, the next call tries again.
    static ActivityHandle GetJavaMainActivity();

private:
    static inline Static<std::optional<ActivityHandle>> mainActivity;
};

}  // namespace ads
