/*
 * Answers permission questions from one field, whatever the permission's name, and notes the
 * requests. IsGranted reads the field at once, while Request waits for the delay first.
 */
#include "engine/device/Permissions.h"

namespace engine {

std::shared_ptr<Permissions> Permissions::MakeStandIn() { return std::make_shared<PermissionsStandIn>(); }

bool PermissionsStandIn::IsGranted(const std::string&) const {
    return answer == PermissionAnswer::Granted || answer == PermissionAnswer::NotNeeded;
}

void PermissionsStandIn::StartActivity(const SystemIntent& intent) {
    auto call = "StartActivity " + intent.action;
    for (const auto& part : {intent.category, intent.data, intent.extras.IsNull() ? "" : intent.extras.Write()})
        if (!part.empty()) call += " " + part;
    Note(std::move(call));
}

Task<PermissionAnswer> PermissionsStandIn::Request(std::string permission) {
    Note("Request " + permission);
    co_await Delay();
    // Both fields are read after the delay, so a change made during the wait still counts.
    co_return failing ? PermissionAnswer::Failed : answer;
}

}  // namespace engine
