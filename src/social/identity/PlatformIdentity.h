// What the platform knows about who holds the device: its advertising id, its key chain and its sign-in.
#pragma once
#include "engine/device/PlatformService.h"
#include "social/Room.h"

namespace social {

// The stand-in makes its id of the device's, so it lasts as long as the installation.
class AdvertisingIdFetcher : public PlatformService<AdvertisingIdFetcher> {
public:
    virtual void RequestAdvertisingId(Callback<std::string> callback) = 0;  // may throw, and may never answer
    static std::shared_ptr<AdvertisingIdFetcher> MakeStandIn();
};

// One value that outlasts the installation on iOS; the stand-in keeps it among the settings.
class KeyChain : public PlatformService<KeyChain> {
public:
    virtual std::string GetKeyChain() = 0;
    virtual void SetKeyChain(const std::string& value) = 0;
    virtual void DeleteKeyChain() = 0;
    static std::shared_ptr<KeyChain> MakeStandIn();
};

// The platform's own account, which the game never asks for. The stand-in reports no sign-in and knows no account.
class AppleSignIn : public PlatformService<AppleSignIn> {
public:
    struct Account {
        std::string id, name, email, identityToken;
        std::string error;  // "" when the sign-in has worked
    };
    Event<const Account&> OnCompleted;
    virtual Task<bool> IsAuthorized(std::string accountId) = 0;  // fails when the platform cannot tell
    static std::shared_ptr<AppleSignIn> MakeStandIn();
};

// The stand-in's account is that of "platform/sign_in.json".
class SocialSignIn : public PlatformService<SocialSignIn> {
public:
    // The account, with "id" and "name"; null when the player has not signed in.
    virtual Task<Json> SignIn() = 0;
    // The ids of its friends; none for an account that is not of this service.
    virtual std::vector<std::string> FriendsOf(const std::string& /*accountId*/) { return {}; }
    static std::shared_ptr<SocialSignIn> MakeStandIn();
};

}  // namespace social
