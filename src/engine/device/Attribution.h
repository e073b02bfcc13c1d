// Tells which advertisement or link brought the player to the game.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/base/Event.h"
#include "engine/device/PlatformService.h"

namespace engine {

class Attribution : public PlatformService<Attribution> {
public:
    virtual void Initialize(const std::string& key, const std::string& appId) = 0;
    virtual void CollectConsentText(bool collect) = 0;
    virtual void Start() = 0;
    virtual void StartAdRevenue() = 0;
    virtual void LogEvent(const std::string& name, const Dictionary<std::string, std::string>& values) = 0;
    virtual void WriteDebugLine(const std::string& tag, const std::string& text) = 0;
    virtual std::string InstallId() const = 0;
    virtual std::string Version() const = 0;

    // Each brings the service's answer as JSON, failures as a plain text.
    Event<std::string> OnConversionData, OnConversionFailure, OnOpenedByLink, OnOpenedByLinkFailure;

    static std::shared_ptr<Attribution> MakeStandIn();
};

// Reports an installation that no advertisement brought.
class AttributionStandIn : public Attribution, public StandIn {
public:
    void Initialize(const std::string& key, const std::string& appId) override;
    void CollectConsentText(bool collect) override { Note(collect ? "CollectConsentText" : "IgnoreConsentText"); }
    void Start() override;
    void StartAdRevenue() override { Note("StartAdRevenue"); }
    void LogEvent(const std::string& name, const Dictionary<std::string, std::string>& values) override;
    void WriteDebugLine(const std::string& tag, const std::string& text) override { Note(tag + " " + text); }
    std::string InstallId() const override;
    std::string Version() const override { return "1.0"; }

private:
    Task<> Report();
};

}  // namespace engine
