// What the system lets the game do only when the player agrees, such as reading their music files.
#pragma once
#include "engine/device/PlatformService.h"

namespace engine {

enum class PermissionAnswer {
    NotNeeded,       // this system does not ask for it
    Granted,         // by the player, or long ago
    Refused,         // they may be asked again
    RefusedForGood,  // only the system's settings can change it
    Failed,
};

// Asks the system for one of its own screens.
struct SystemIntent {
    std::string action, category, data;
    Json extras;
};

class Permissions : public PlatformService<Permissions> {
public:
    virtual bool IsGranted(const std::string& permission) const = 0;
    virtual Task<PermissionAnswer> Request(std::string permission) = 0;
    // The player has chosen to go on without it.
    virtual void MarkAsked(const std::string& permission) = 0;
    // The page of the system's settings where the player changes their mind.
    virtual void OpenSystemSettings() = 0;
    virtual void StartActivity(const SystemIntent& intent) = 0;

    static std::shared_ptr<Permissions> MakeStandIn();
};

// Everything is granted, until `answer` says otherwise.
class PermissionsStandIn : public Permissions, public StandIn {
public:
    bool IsGranted(const std::string& permission) const override;
    Task<PermissionAnswer> Request(std::string permission) override;
    void MarkAsked(const std::string& permission) override { Note("MarkAsked " + permission); }
    void OpenSystemSettings() override { Note("OpenSystemSettings"); }
    void StartActivity(const SystemIntent& intent) override;

    PermissionAnswer answer = PermissionAnswer::Granted;
};

}  // namespace engine
