#include "engine/device/Storage.h"

#include <dirent.h>
#include <fcntl.h>
#include <mntent.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"

namespace engine {
namespace {

std::vector<std::string> RootsOfMachine() {
    std::vector<std::string> roots;
    if (const char* home = std::getenv("HOME"); home && *home) roots.emplace_back(home);
    const std::unique_ptr<FILE, int (*)(FILE*)> mounts(setmntent("/proc/mounts", "r"), &endmntent);
    // getmntent reuses its memory at the next call, so the folder is copied into roots at once.
    // Where the table can't be opened, only home can remain.
    while (const mntent* mount = mounts ? getmntent(mounts.get()) : nullptr) {
        const std::string_view folder = mount->mnt_dir;
        if (folder.starts_with("/media/") || folder.starts_with("/run/media/")) roots.emplace_back(folder);
    }
    return roots;
}

// By bytes and not by the rules of a language: a folder may hold thousands, and a frame waits for it.
bool ComesBefore(const StorageEntry& a, const StorageEntry& b) {
    if ((a.name[0] == '.') != (b.name[0] == '.')) return b.name[0] == '.';
    const int order = strcasecmp(a.name.c_str(), b.name.c_str());
    // Names that differ only in case fall back to their bytes, "Song" before "song", so the order
    // doesn't hang on the folder's own.
    return order != 0 ? order < 0 : a.name < b.name;
}

class FileSystemStorage : public Storage, public StandIn {
public:
    explicit FileSystemStorage(bool seesMachine) : seesMachine(seesMachine) {}

    std::vector<std::string> Roots() const override {
        const auto told = Data("storage");
        if (!told.Has("roots") && seesMachine) return RootsOfMachine();
        std::vector<std::string> roots;
        for (const auto& root : told["roots"].Items()) roots.push_back(root.Text());
        return roots;
    }

    std::vector<std::string> MusicFolders() const override {
        std::vector<std::string> folders;
        if (seesMachine && !Data("storage").Has("roots"))
            for (const auto* kind : {"MUSIC", "DOWNLOAD"})
                if (const auto folder = FolderOfUser(kind); !folder.empty()) folders.push_back(folder);
        return folders;
    }

    std::optional<std::vector<StorageEntry>> Entries(const std::string& folder) const override {
        const std::unique_ptr<DIR, int (*)(DIR*)> open(opendir(folder.c_str()), &closedir);
        if (!open) return std::nullopt;
        std::vector<StorageEntry> entries;
        while (const dirent* entry = readdir(open.get())) {
            const std::string_view name = entry->d_name;
            if (name == "." || name == ".." || !IsUtf8(name)) continue;
            const auto kindOf = [&](int flags) {
                struct stat facts{};
                return fstatat(dirfd(open.get()), entry->d_name, &facts, flags) == 0 ? IFTODT(facts.st_mode) : 0;
            };
            // Some file systems don't tell the type while listing; then the entry itself is asked,
            // without following a link.
            const unsigned own = entry->d_type == DT_UNKNOWN ? kindOf(AT_SYMLINK_NOFOLLOW) : entry->d_type;
            // A link counts as what it leads to, so one to a folder has both isFolder and isLink
            // set; one that leads nowhere gives 0 and is left out.
            const unsigned kind = own == DT_LNK ? kindOf(0) : own;
            if (kind == DT_DIR || kind == DT_REG) entries.push_back({std::string(name), kind == DT_DIR, own == DT_LNK});
        }
        std::ranges::sort(entries, ComesBefore);
        return entries;
    }

    std::string RealPath(const std::string& path) const override {
        std::error_code failure;
        // With an error code canonical doesn't throw but gives an empty path, hence the "" for a
        // missing place.
        return std::filesystem::canonical(path, failure).string();
    }

private:
    const bool seesMachine;
};

}  // namespace

// From lines such as: XDG_MUSIC_DIR="$HOME/Musik"
std::string Storage::FolderOfUser(std::string_view kind) {
    const char *home = std::getenv("HOME"), *settings = std::getenv("XDG_CONFIG_HOME");
    if (!home) return {};
    const auto file = Files::Read((settings && *settings ? settings : home + std::string("/.config")) +
                                  std::string("/user-dirs.dirs"));
    const auto lines = Split(file.bytes, '\n');
    const auto start = Format("XDG_{0}_DIR=\"", kind);
    const auto line = std::ranges::find_if(lines, [&](const std::string& each) { return each.starts_with(start); });
    if (line == lines.end()) return {};
    // In XDG_MUSIC_DIR="$HOME/Musik" the start takes 15 characters and the last quote is at 26, so
    // 11 are cut out; with the home /home/me they become /home/me/Musik.
    return Replace(line->substr(start.size(), line->rfind('"') - start.size()), "$HOME", home);
}

std::shared_ptr<Storage> Storage::OfThisMachine() { return std::make_shared<FileSystemStorage>(true); }
std::shared_ptr<Storage> Storage::MakeStandIn() { return std::make_shared<FileSystemStorage>(false); }

}  // namespace engine
