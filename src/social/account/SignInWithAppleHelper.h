// The platform's own sign-in. It is switched off: screens that ask for IsActive offer none, and nobody is ever signed
// in by it, so it has no account, no link and no credentials to check.
#pragma once
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "social/Room.h"

namespace social {

class SignInWithAppleHelper {
public:
    static constexpr auto ACCOUNT_TYPE = "apple";
    static inline Static<Event<bool>> OnLoggedIn;

    static bool IsActive() { return false; }
    static bool IsLoggedIn() { return false; }
    static bool IsAuthorized() { return false; }
    static bool IsLinked() { return false; }
    static bool LinkApple() { return false; }
    static std::string UserId() { return ""; }

    static void Init() {}
    static void DoInit() {}
    static void Login() {}
    static void Logout() {}
    static void UpdateWithAppleInfo() {}
    static void CheckCredentialState() {}
};

}  // namespace social
