// The identity service: who this player and this device are to our servers. Found by CorSDK::GetService; a build may
// lack it. Its ids are "" until it is initialized.
#pragma once
#include "app/sdk/CorSDK.h"
#include "app/sdk/SdkRecords.h"

namespace app {

class ICorPassport : public ICorSDKService {
public:
    Event<std::string, std::string> OnChanged;  // the new player id, and what went wrong or ""

    virtual std::string GAID() const = 0;
    virtual std::string IDFA() const = 0;
    virtual std::string IDFV() const = 0;
    virtual std::string ANDROID_ID() const = 0;
    virtual std::string COR_DEVICE_ID() const = 0;
    virtual std::string COR_ID() const = 0;  // of the player
    virtual std::string ADVERTISING_ID() const = 0;
    virtual std::string DEVICE_UNIQUE_ID() const = 0;
    virtual bool IS_TRACKING_ENABLED() const = 0;
    virtual std::string LANGUAGE() const = 0;
    virtual std::string IPADDRESS() const = 0;
    virtual std::string COUNTRY() const = 0;
    virtual std::optional<sdk::Location> LOCATION() const = 0;

    virtual void Init() = 0;
    virtual void LoginWithFacebook(const std::string& accessToken) = 0;
    virtual void LoginWithGoogle(const std::string& idToken) = 0;
    virtual void LoginWithApple(const std::string& identityToken) = 0;
    virtual void LogOut() = 0;
};

}  // namespace app
