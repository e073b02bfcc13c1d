/*
 * Keeps the device's own account in the Facebook fields of the player's profile, with the Firebase
 * id as its id. That equality is the only mark of such an account, and both linking and renaming
 * rest on it.
 */
#include "social/identity/DeviceAccount.h"

#include "app/MessageBus.h"
#include "engine/data/WebRoutes.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/UserProfileServices.h"

namespace social {

using player::PlayerDataService;
using player::UserProfileServices;

namespace {

void LinkWithCurrentName() {
    const auto service = PlayerDataService::Instance();
    service->LinkFacebook(Json::Object(
        {{"id", UserProfileServices::Instance()->FirebaseId()}, {"name", service->GetPlayerData()->username}}));
}

}  // namespace

bool DeviceAccount::IsLinked() {
    const auto& id = PlayerDataService::Instance()->GetPlayerData()->facebook_id;
    // Without the check for empty, two missing ids would be equal and count as linked.
    return !id.empty() && id == UserProfileServices::Instance()->FirebaseId();
}

void DeviceAccount::Link() {
    const auto service = PlayerDataService::Instance();
    if (!WebRoutes::Current().hosts.empty()) {
        if (IsLinked()) service->UnlinkFacebook();
        return;
    }
    // An empty id gets linked, the device's own is linked again to refresh the name, and a foreign
    // one stays.
    if (IsLinked() || service->GetPlayerData()->facebook_id.empty()) LinkWithCurrentName();
    app::MessageBus::Subscribe(app::MessageBusType::SetUsername,
                               {UserProfileServices::Instance(), [](const app::Message&) { UpdateName(); }});
}

void DeviceAccount::UpdateName() {
    if (IsLinked()) LinkWithCurrentName();
}

}  // namespace social
