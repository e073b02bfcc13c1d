#include "social/FacebookSDKHelper.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Time.h"

namespace social {

std::shared_ptr<SocialNetwork> SocialNetwork::MakeStandIn() { return std::make_shared<SocialNetworkStandIn>(); }

void SocialNetworkStandIn::Initialize(Callback<> onComplete, Callback<bool> onShown) {
    Note("Initialize");
    onGameShown = std::move(onShown);
    // Set before onComplete is called, because OnInitComplete reads it through IsInitialized to
    // tell success from failure.
    isInitialized = !failing;
    onComplete();
}

void SocialNetworkStandIn::LogAppEvent(const std::string& name, const Json& parameters) {
    Note("LogAppEvent " + name + " " + parameters.Write());
}

namespace {

std::string SocialNetworkAppId() {
    const auto info = app::Singleton::GameConfigManager()->GameInfo();
    // Missing game info counts as having no app id, which makes Initialize do nothing.
    return info ? info->FacebookAppID() : "";
}

}  // namespace

void FacebookSDKHelper::Initialize() {
    if (SocialNetworkAppId().empty()) return;
    app::LogV2::Log("Initializing the social network's SDK");
    auto& network = SocialNetwork::Current();
    // A kit that already runs is not set up again, only told of this start.
    if (network.IsInitialized()) return network.ActivateApp();
    network.Initialize({this, &FacebookSDKHelper::OnInitComplete}, {this, &FacebookSDKHelper::OnHideEngine});
}

void FacebookSDKHelper::OnInitComplete() {
    auto& network = SocialNetwork::Current();
    // Completion does not mean success, so the state is asked for before the app is reported
    // active.
    if (!network.IsInitialized()) return app::LogV2::LogError("The social network's SDK could not be initialized");
    app::LogV2::Log("The social network's SDK is initialized, app id " + SocialNetworkAppId());
    network.ActivateApp();
}

// Stops scaled time while the kit's screens cover the game.
void FacebookSDKHelper::OnHideEngine(bool isGameShown) { Time::scale = isGameShown ? 1.0f : 0.0f; }

void FacebookSDKHelper::LogExampleEvent(int levelNumber) {
    SocialNetwork::Current().LogAppEvent("example_level_event", Json::Object({{"fb_level", levelNumber}}));
}

void FacebookSDKHelper::Describe(TypeBuilder<FacebookSDKHelper>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(FacebookSDKHelper);

}  // namespace social
