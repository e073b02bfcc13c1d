// Starts the social network's kit, where the build has an app id for it, and counts each start of the game there.
// Found in the registry; the start calls Initialize.
#pragma once
#include "engine/device/PlatformService.h"
#include "engine/scene/Component.h"
#include "social/Room.h"

namespace social {

class SocialNetwork : public PlatformService<SocialNetwork> {
public:
    // onShown hears when the kit's own screens cover the game, and when they go.
    virtual void Initialize(Callback<> onComplete, Callback<bool> onShown) = 0;
    virtual bool IsInitialized() const = 0;
    virtual void ActivateApp() = 0;
    virtual void LogAppEvent(const std::string& name, const Json& parameters) = 0;

    static std::shared_ptr<SocialNetwork> MakeStandIn();
};

class SocialNetworkStandIn : public SocialNetwork, public StandIn {
public:
    void Initialize(Callback<> onComplete, Callback<bool> onShown) override;
    bool IsInitialized() const override { return isInitialized; }
    void ActivateApp() override { Note("ActivateApp"); }
    void LogAppEvent(const std::string& name, const Json& parameters) override;

    Callback<bool> onGameShown;

private:
    bool isInitialized = false;
};

class FacebookSDKHelper : public Component {
public:
    void Initialize();
    void LogExampleEvent(int levelNumber);
    static void Describe(TypeBuilder<FacebookSDKHelper>& t);

private:
    void OnInitComplete();
    void OnHideEngine(bool isGameShown);
};

}  // namespace social
