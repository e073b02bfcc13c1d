// Holds the provider of ads that this build is packaged with. The registry has it load the template that the settings
// "AdSdk" name; until then, and in a build without one, the provider has no network and no video can be shown.
#pragma once
#include "ads/Room.h"
#include "engine/scene/Component.h"

namespace ads {

class AdsNetworkBase;
class IAppOpenAd;

class IAdProvider {
public:
    virtual ~IAdProvider() = default;
    virtual IAppOpenAd* AppOpenAd() { return nullptr; }  // no provider has one
    virtual Ref<AdsNetworkBase> AdsNetwork() = 0;
    virtual float GetBannerHeight() const = 0;  // pixels; 0 or less: unknown
};

class NoOpAdProvider : public IAdProvider {
public:
    Ref<AdsNetworkBase> AdsNetwork() override;
    float GetBannerHeight() const override { return 0; }
};

class AdManager : public Component {
public:
    IAdProvider& AdProvider();
    // Without such a template, or a provider on it, the current one stays.
    void LoadAdProvider(const std::string& templateName);

    static void Describe(TypeBuilder<AdManager>& t);

private:
    NoOpAdProvider noProvider;
    Ref<Component> loaded;  // an IAdProvider
};

class AppOpenAdController : public Component {
public:
    static void Describe(TypeBuilder<AppOpenAdController>& t);
};

}  // namespace ads
