// Whether the player must be asked before data about them is collected, and the form that asks.
#pragma once
#include "engine/device/PlatformService.h"

namespace engine {

enum class ConsentStatus { Unknown, NotRequired, Required, Obtained };

struct ConsentError {
    int code = 0;  // 0: none
    std::string message;

    explicit operator bool() const { return code != 0; }
};

class Consent : public PlatformService<Consent> {
public:
    // The devices listed are treated as if they were where consent is required.
    virtual Task<ConsentError> UpdateInformation(std::vector<std::string> testDevices) = 0;
    virtual ConsentStatus Status() const = 0;
    virtual bool HasForm() const = 0;
    virtual Task<ConsentError> LoadForm() = 0;
    // Ends when the player has closed the form.
    virtual Task<ConsentError> ShowForm() = 0;

    static std::shared_ptr<Consent> MakeStandIn();
};

// Nothing is required of the player, unless `status` says so; a form that is shown is agreed to.
class ConsentStandIn : public Consent, public StandIn {
public:
    Task<ConsentError> UpdateInformation(std::vector<std::string> testDevices) override;
    ConsentStatus Status() const override { return status; }
    bool HasForm() const override { return hasForm; }
    Task<ConsentError> LoadForm() override;
    Task<ConsentError> ShowForm() override;

    ConsentStatus status = ConsentStatus::NotRequired;
    bool hasForm = false;
    ConsentError error{1, "told to fail"};  // the answer while failing

private:
    Task<ConsentError> Answer();
};

}  // namespace engine
