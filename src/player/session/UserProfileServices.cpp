/*
 * Brings up the player's identity in a fixed order: a lasting random id, then a default name,
 * avatar and country, then the correction of a guessed country, and last a POST that registers the
 * player remotely. Flags in Settings record which steps are done, so a later start skips those and
 * repeats the ones that fell short. Later edits go through UpdateUser, which sends a PUT built by
 * the same CreateRequest. The profile itself belongs to PlayerDataService and is saved there.
 */
#include "player/session/UserProfileServices.h"

#include "app/Deployment.h"
#include "app/registry/Singleton.h"
#include "app/sdk/WebRequestHelper.h"
#include "config/device/GeoLocationManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Random.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/boards/LeaderboardServices.h"
#include "social/identity/DeviceAccount.h"

namespace player {

namespace {
constexpr auto UserIdKey = "UserProfileServices.UserIdKey";
constexpr auto UserInitializedKey = "UserInitialized";
constexpr auto RemoteUserCreatedKey = "RemoteUserCreated";
constexpr auto CountryIsGuessedKey = "CountryIsGuessed";

bool IsCountryKnown() { return !Settings::GetText(config::GeoLocationManager::GEOLOCATION_KEY).empty(); }
}  // namespace

void UserProfileRequest::Describe(TypeBuilder<UserProfileRequest>& t) {
    using R = UserProfileRequest;
    t.Fields<&R::firebaseId, &R::bundleId, &R::name, &R::avatar, &R::region>();
}

void UserProfileResponse::Describe(TypeBuilder<UserProfileResponse>& t) { t.Field<&UserProfileResponse::body>(); }

void UserProfileServices::Initialize() {
    // The flag is set before the steps have finished, so a second call does nothing even while the
    // first still waits for the network.
    if (!std::exchange(_isInit, true)) InitializeInSteps();
}

Task<> UserProfileServices::InitializeInSteps() {
    InitUserId();
    const auto defaults = RunRoutine(InitDefaultUserInfoIfNeed());
    co_await defaults;
    if (Settings::GetInt(UserInitializedKey) != 1) co_return;  // the game has ended meanwhile
    // The country is settled before CreateRemoteUser, because the request sends it as the region.
    const auto country = RunRoutine(CorrectCountry());
    co_await country;
    social::DeviceAccount::Link();
    co_await CreateRemoteUser().With(LifeToken());
    rankings::LeaderboardServices::RetryFailedLeaderboardSync();
}

// The id is all that the service asks for, so only its beginning goes into the log.
void UserProfileServices::InitUserId() {
    _firebaseId = Settings::GetText(UserIdKey);
    if (!_firebaseId.empty()) return Log::Info("UserId is already generated: " + _firebaseId.substr(0, 4) + "...");
    _firebaseId = Random::Guid();
    Log::Info("Generate new user id: " + _firebaseId.substr(0, 4) + "...");
    Settings::SetText(UserIdKey, _firebaseId);
}

Routine UserProfileServices::InitDefaultUserInfoIfNeed() {
    if (Settings::GetInt(UserInitializedKey) == 1) co_return;
    Log::Info("InitDefaultUserInfoIfNeed");
    const auto service = PlayerDataService::Instance();
    const auto profile = service->GetPlayerData();
    // Each value is filled in only where it is empty, so a profile that already has a name, avatar
    // or country keeps it.
    if (profile->username.empty()) profile->SetUsername(RandomUserName());
    if (profile->avatarId.empty()) profile->SetAvatarId(RandomAvatarId());
    if (profile->country.empty()) {
        const auto place = config::GeoLocationManager::Instance();
        if (place->waitingRequest) co_await Until([place] { return !place->waitingRequest; });
        profile->SetCountry(place->GetCountryCode());
        // Stores 1 when no location is on record even after the wait; CorrectCountry looks for
        // that 1 at this start and at later ones.
        Settings::SetInt(CountryIsGuessedKey, !IsCountryKnown());
    }
    if (!profile->IsMigrated) profile->MigrateToNewLevelSystem();
    service->ForceSave(true);
    // Set only after the profile was saved: a stop between the two repeats this step, whereas the
    // other order could mark a player as done whose defaults were lost.
    Settings::SetInt(UserInitializedKey, 1);
    Settings::Flush();
    Log::Info("InitDefaultUserInfoIfNeed Completed!");
}

// Who has begun without a network belongs to the country that the first answer names, as in duels and songs' rankings.
Routine UserProfileServices::CorrectCountry() {
    if (Settings::GetInt(CountryIsGuessedKey) != 1) co_return;
    const auto place = config::GeoLocationManager::Instance();
    if (place->waitingRequest) co_await Until([place] { return !place->waitingRequest; });
    // The flag stays at 1 here, so the next start tries again.
    if (!IsCountryKnown()) co_return;
    PlayerDataService::Instance()->GetPlayerData()->SetCountry(place->GetCountryCode());
    PlayerDataService::Instance()->ForceSave(true);
    Settings::SetInt(CountryIsGuessedKey, 0);
}

Task<> UserProfileServices::CreateRemoteUser() {
    // Being offline leaves the flag unset, so registration is merely put off to a later call.
    if (Settings::GetInt(RemoteUserCreatedKey) == 1 || !Device().IsOnline()) co_return;
    Log::Info("Create remote user");
    auto request = CreateRequest("POST", "", "");
    request.Send();
    co_await request.Finished().With(LifeToken());

    const auto service = PlayerDataService::Instance();
    const bool isMade = request.Failure() == WebFailure::None;
    if (isMade) {
        Log::Info("Synced user successfully.");
        const auto answer = ReadRecord<UserProfileResponse>(request.Body());
        // The service has the last word on the name, but an empty one in its answer does not wipe
        // the local name.
        if (answer && !answer->body.name.empty()) service->GetPlayerData()->SetUsername(answer->body.name);
        social::DeviceAccount::UpdateName();
    } else {
        Log::Warning("CreateRemoteUser encountered an error: " + request.Error());
    }
    // HTTP 409 means a conflict, taken here as a user who exists already: the flag is set as after
    // a success, but no name is read from the answer. After any other failure the method leaves
    // before the flag, and the next start sends the POST again.
    if (!isMade && request.Status() != 409) co_return;
    service->GetPlayerData()->SetIsCreated(true);
    service->ForceSave(true);
    Settings::SetInt(RemoteUserCreatedKey, 1);
    Settings::Flush();
}

void UserProfileServices::UpdateUser(std::string username, std::string avatarId, Updated callback) {
    auto request = CreateRequest("PUT", username, avatarId);
    // The callback is captured by copy, since UpdateUser returns before the answer arrives.
    request.OnDone(this, [callback](const WebRequest& done) { HandleWebRequestResult(done, callback); });
    request.Send();
}

WebRequest UserProfileServices::CreateRequest(std::string method, const std::string& username,
                                              const std::string& avatarId) const {
    // CreateRemoteUser passes two empty strings and so registers the profile just as it stands.
    // _firebaseId must be set by InitUserId before this runs.
    const auto& profile = *PlayerDataService::Instance()->GetPlayerData();
    const UserProfileRequest body{.firebaseId = _firebaseId,
                                  .bundleId = app::Singleton::GameConfigManager()->GameInfo()->ProfileLeaderboardId(),
                                  .name = username.empty() ? profile.username : username,
                                  .avatar = avatarId.empty() ? profile.avatarId : avatarId,
                                  .region = profile.country};
    WebRequest request(std::move(method), app::ServiceAddress("profile", "/spin-off/users"), WriteRecord(body));
    request.SetHeader("Content-Type", "application/json");
    request.SetTimeLimit(30);
    return request;
}

void UserProfileServices::HandleWebRequestResult(const WebRequest& request, const Updated& callback) {
    if (request.Failure() == WebFailure::None) {
        Log::Info("Operation successful.");
        return callback(std::nullopt);
    }
    // The caller gets the message parsed from the answer's body, while the log gets the request's
    // own error text.
    callback(app::WebRequestHelper::ParseError(request.Body()).message);
    Log::Warning(request.Error());
}

std::string UserProfileServices::GenerateLeaderboardKey(const std::string& bundleId, const std::string& scope,
                                                        const std::string& metric) {
    // For example, "game", "US" and "score" give "leaderboard:game:US:highest:score".
    return "leaderboard:" + bundleId + ":" + scope + ":highest:" + metric;
}

std::string UserProfileServices::RandomUserName() {
    std::string name = "User#";
    // This relies on Random::Int leaving out its upper bound: '0' + 10 would be a colon instead of
    // a digit. RandomAvatarId relies on it too, with 8 as the bound for avatars 1 to 7.
    for (int i = 0; i < 10; ++i) name += char('0' + Random::Int(0, 10));
    return name;
}

std::string UserProfileServices::RandomAvatarId() { return "avatar_" + ToText(Random::Int(1, FreeAvatarCount + 1)); }

}  // namespace player
