// The player's anonymous user id and public profile. Stub: there is no server to know him.
#pragma once
#include "app/Singletons.h"
#include "player/Room.h"

namespace player {

class UserProfileServices : public app::MonoSingleton<UserProfileServices> {
public:
    void Initialize() {}
    std::string FirebaseId() const { return {}; }
    // The callback gets what went wrong, or nothing.
    void UpdateUser(std::string, std::string, Callback<std::string> callback) { callback("no connection"); }
    Task<> CreateRemoteUser() { return ReadyTask(); }
    static void Describe(TypeBuilder<UserProfileServices>& t) { t.Base<MonoSingleton>(); }
};

}  // namespace player
