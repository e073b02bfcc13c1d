// The platform's own sign-in. It is switched off: screens that ask for IsActive offer none, and Login does nothing. Its
// other half is whole: a sign-in that the platform reports by itself makes its account the player's, and signs in at
// the cloud, as LoginMessagePopup does with the social network's.
#pragma once
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "player/profile/FeatureRecords.h"
#include "social/identity/PlatformIdentity.h"

namespace social {

class SignInWithAppleHelper : public Component {
public:
    static constexpr auto ACCOUNT_TYPE = "apple";
    static constexpr auto APPLE_USER_ID_KEY = "apple_user_id";  // of the settings
    static constexpr auto TARGET_IOS_VERSION = "13.0";          // the lowest that has it
    static inline Static<Ref<SignInWithAppleHelper>> Instance;
    static inline Static<Event<bool>> OnLoggedIn;

    static bool IsActive() { return false; }
    static bool IsLoggedIn() { return false; }
    static bool IsAuthorized() { return false; }
    static bool IsLinked() { return false; }
    static bool LinkApple() { return false; }
    static const player::AccountInfo& UserInfo() { return *userInfo; }
    static const std::string& UserId() { return userInfo->account_id; }

    static void Init() {}
    static void DoInit() {}
    static void Login() {}
    static void Logout() {}
    static void UpdateWithAppleInfo() {}
    // Asks the platform whether the account may still be used.
    static Task<> CheckCredentialState();

    // Links the account to the one with this social id, unless they are linked; false when the cloud refuses or there
    // is no such id.
    static Task<bool> CheckAndLinkAccount(std::string socialId = "");

    void OnCreate() override;
    static void Describe(TypeBuilder<SignInWithAppleHelper>& t) { t.Base<Component>(); }

private:
    void OnSignedIn(const AppleSignIn::Account& account);
    static void OnCloudLoginEnded(bool hasWorked);

    static inline Static<player::AccountInfo> userInfo;
    static inline Static<bool> userCredentialState{false};  // authorized
};

}  // namespace social
