/*
 * Provides replacements for the platform's advertising id, key chain and sign-ins, built from the
 * device's data, the settings and a data file. The classes are hidden here, and callers get them
 * through the MakeStandIn functions at the end as the interface type.
 */
#include "social/identity/PlatformIdentity.h"

#include "engine/data/Settings.h"
#include "engine/device/Device.h"

namespace social {

namespace {

class AdvertisingIdStandIn : public AdvertisingIdFetcher {
    void RequestAdvertisingId(Callback<std::string> callback) override {
        // The device's id is reversed, then cut or filled with zeros to 32 characters. The dashes
        // go in from the back, so that an insertion does not shift the places still to come. "abc"
        // becomes "cba00000-0000-0000-0000-000000000000".
        std::string id(Device().id.rbegin(), Device().id.rend());
        id.resize(32, '0');
        for (const int place : {20, 16, 12, 8}) id.insert(place, "-");
        // The callback runs before the request returns, so a caller must have its state ready
        // before it asks.
        callback(id);
    }
};

class KeyChainStandIn : public KeyChain {
    static constexpr auto Key = "stand_in_key_chain";

    // On Android reading gives "" and writing or deleting does nothing but log the warning.
    static bool IsSupported() {
        if (Device().platform == "Android") Log::Warning("[Keychain] Not support platform");
        return Device().platform != "Android";
    }
    std::string GetKeyChain() override { return IsSupported() ? Settings::GetText(Key) : ""; }
    void SetKeyChain(const std::string& value) override {
        if (IsSupported()) Settings::SetText(Key, value);
    }
    void DeleteKeyChain() override {
        if (IsSupported()) Settings::Delete(Key);
    }
};

class AppleSignInStandIn : public AppleSignIn {
    Task<bool> IsAuthorized(std::string) override { co_return false; }
};

class SignInStandIn : public SocialSignIn, public StandIn {
    Json Account() {
        const auto friends =
            Json::List({"bot_Bot Alder", "bot_Bot Heron", "bot_Bot Wren", "bot_Bot Rowan", "bot_Bot Tawny"});
        auto account = Json::Object({{"id", "stand-in-player"}, {"name", "Stand-in player"}, {"friends", friends}});
        // The defaults are set first, so the account is complete even when the file adds nothing.
        account.Merge(Data("sign_in"));
        return account;
    }
    Task<Json> SignIn() override { co_return Account(); }
    std::vector<std::string> FriendsOf(const std::string& accountId) override {
        std::vector<std::string> ids;
        // The account is built anew for each call, and another id than its own gives an empty
        // list.
        if (const auto account = Account(); account["id"].Text() == accountId)
            for (const auto& id : account["friends"].Items()) ids.push_back(id.Text());
        return ids;
    }
};

}  // namespace

std::shared_ptr<AdvertisingIdFetcher> AdvertisingIdFetcher::MakeStandIn() {
    return std::make_shared<AdvertisingIdStandIn>();
}
std::shared_ptr<KeyChain> KeyChain::MakeStandIn() { return std::make_shared<KeyChainStandIn>(); }
std::shared_ptr<AppleSignIn> AppleSignIn::MakeStandIn() { return std::make_shared<AppleSignInStandIn>(); }
std::shared_ptr<SocialSignIn> SocialSignIn::MakeStandIn() { return std::make_shared<SignInStandIn>(); }

}  // namespace social
