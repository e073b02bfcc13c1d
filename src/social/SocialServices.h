// Push messages and deep links, as the game calls them. There is no service behind them
// yet: tokens are empty, and everything else does nothing.
#pragma once
#include "engine/scene/Component.h"
#include "social/Room.h"

namespace social {

class FirebaseMessageService {
public:
    static void Init() {}
    static void InitializeFirebase() {}
    static std::string GetToken() { return ""; }
};

class NotificationDeepLink {
public:
    static void Activate() {}
};

}  // namespace social
