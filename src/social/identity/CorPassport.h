// Who this device and this player are to our servers. The device id is chosen here, the player id comes from the
// identity service at the first start that reaches it; both are kept in the settings, where analytics read them.
// CorSDK makes it, and nothing waits for it.
#pragma once
#include "app/sdk/ICorPassport.h"
#include "app/sdk/IEventGateway.h"
#include "app/sdk/WebRequestHelper.h"
#include "social/identity/PassportRecords.h"

namespace social {

// Holds the ids, the place and the sign-in calls that the rest of the game reads through
// ICorPassport. OnStart runs Init. The getters only return copies of the fields and neither wait
// nor ask anyone, so a caller that comes early gets empty text or no location. The logins meet in
// Login, told apart by a platform name.
class CorPassport : public Component, public app::ICorPassport {
public:
    // These texts name values kept on the device between runs. With another text, an installed
    // game would no longer find what it has stored.
    static constexpr auto COR_DEVICE_ID_KEY = "cor_device_id";
    static constexpr auto COR_ID_KEY = "COR_ID_GENERATE_MAPPING";
    static constexpr auto FIRST_OPEN_KEY = "COR_FIRST_OPEN_KEY";
    // Of the identity service.
    struct Config {
        static std::string SERVER_URL();
        static constexpr auto GET_COR_ID = "get-cor-id", LOG_OUT = "logout";
    };
    static inline Static<Ref<CorPassport>> Instance;

    bool IsInitialized() const override { return isInitialized; }
    std::string GAID() const override { return gaid; }
    std::string IDFA() const override { return idfa; }
    std::string IDFV() const override { return idfv; }
    std::string ANDROID_ID() const override { return androidId; }
    std::string COR_DEVICE_ID() const override { return deviceId; }
    std::string COR_ID() const override { return corId; }
    std::string ADVERTISING_ID() const override { return advertisingId; }
    std::string DEVICE_UNIQUE_ID() const override;
    // Fixed at false, whatever the platform or the player has chosen.
    bool IS_TRACKING_ENABLED() const override { return false; }
    std::string LANGUAGE() const override;
    // The place record carries the address in `query`, so it is empty for as long as geoData is.
    std::string IPADDRESS() const override { return geoData.query; }
    std::string COUNTRY() const override { return geoData.country; }
    // No value means that the place is unknown, which differs from a location whose members are at
    // their defaults.
    std::optional<app::sdk::Location> LOCATION() const override { return location; }
    std::string AppsflyerId() const;
    std::string IronSourceUserId() const;

    void Init() override;
    // The platform text must be one that Social::socialPlatform names: "facebook", "google" or
    // "apple".
    void LoginWithFacebook(const std::string& accessToken) override { Login("facebook", accessToken); }
    void LoginWithGoogle(const std::string& idToken) override { Login("google", idToken); }
    void LoginWithApple(const std::string& identityToken) override { Login("apple", identityToken); }
    void LoginWithAmazon(const std::string&) { Log::Error("Not implemented yet"); }
    void LogOut() override;

    void OnCreate() override;
    void OnStart() override { Init(); }
    void OnFocusApp(bool focused) override;
    static void Describe(TypeBuilder<CorPassport>& t);

private:
    void OnAdvertisingId(const std::string& id);
    void GetCorID();
    // Without an account the request carries an empty Social, that is, a player who has not signed
    // in.
    void AskForId(const std::string& playerId, const Social& account = {});
    void Post(const char* operation, const std::string& body);
    void GetCorIdCallback(const app::ResponseData& answer);
    void FinishGetCorID();
    void Login(const std::string& platform, const std::string& token);
    DeviceInfo BuildDeviceIdData() const;
    Routine LookUpPlace();
    Routine LogSessionEvents();

    std::string deviceId, corId, advertisingId, gaid, androidId, idfa, idfv;
    GeoData geoData;
    std::optional<app::sdk::Location> location;
    Ref<app::IEventGateway> eg;
    bool isInitialized = false;
};

}  // namespace social
