// The player's anonymous user id and his public profile: name, avatar and region, as the rankings show them. The start
// calls Initialize, which gives a new player all of these and registers him with the profile service; where that
// fails, the next start tries again.
#pragma once
#include "app/Singletons.h"
#include "player/Room.h"

namespace engine {
class WebRequest;
}

namespace player {

// As the service knows the player.
struct UserProfileRequest {
    std::string firebaseId;
    std::string bundleId;  // of the leaderboards that show him
    std::string name;
    std::string avatar;
    std::string region;
    static void Describe(TypeBuilder<UserProfileRequest>& t);
};

struct UserProfileResponse {
    UserProfileRequest body;
    static void Describe(TypeBuilder<UserProfileResponse>& t);
};

class UserProfileServices : public app::MonoSingleton<UserProfileServices> {
public:
    static constexpr int FreeAvatarCount = 7;
    // None when it has worked, else the service's message, which may be empty.
    using Updated = Callback<std::optional<std::string>>;

    void Initialize();
    const std::string& FirebaseId() const { return _firebaseId; }
    // What is left empty is sent as the profile has it.
    void UpdateUser(std::string username, std::string avatarId, Updated callback);
    Task<> CreateRemoteUser();

    static std::string GenerateLeaderboardKey(const std::string& bundleId, const std::string& scope,
                                              const std::string& metric);
    static std::string RandomUserName();
    static std::string RandomAvatarId();
    static void Describe(TypeBuilder<UserProfileServices>& t) { t.Base<MonoSingleton>(); }

private:
    Task<> InitializeInSteps();
    void InitUserId();
    Routine InitDefaultUserInfoIfNeed();
    Routine CorrectCountry();
    WebRequest CreateRequest(std::string method, const std::string& username, const std::string& avatarId) const;
    static void HandleWebRequestResult(const WebRequest& request, const Updated& callback);

    bool _isInit = false;
    std::string _firebaseId;
};

}  // namespace player
