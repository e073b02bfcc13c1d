// The player's own folders, for picking a file: where they begin, and what lies in one. Nothing is ever written there.
//
// "platform/storage.json", { "roots": ["/path", ...] }, names the roots. Without it the program has the user's home
// folder and the removable drives, and a test has none.
#pragma once
#include "engine/device/PlatformService.h"

namespace engine {

struct StorageEntry {
    std::string name;
    bool isFolder = false;
    bool isLink = false;
};

class Storage : public PlatformService<Storage> {
public:
    static constexpr const char* readPermission = "android.permission.READ_MEDIA_AUDIO";

    // The device's own storage first.
    virtual std::vector<std::string> Roots() const = 0;
    // What the system calls the folders for music and for downloads, in the user's language. They may be missing.
    virtual std::vector<std::string> MusicFolders() const { return {}; }
    // Folders and regular files with names in UTF-8, alphabetically; those with a dot in front come last. None when the
    // folder can't be read.
    virtual std::optional<std::vector<StorageEntry>> Entries(const std::string& folder) const = 0;
    // The same text for all ways to one place; "" when there is none.
    virtual std::string RealPath(const std::string& path) const = 0;

    // What this machine's system calls the user's folder for "MUSIC", "DOWNLOAD", "PICTURES"; "" where it says nothing.
    static std::string FolderOfUser(std::string_view kind);

    static std::shared_ptr<Storage> OfThisMachine();
    static std::shared_ptr<Storage> MakeStandIn();
};

}  // namespace engine
