/*
 * Reads, writes, copies and lists files, and decides where the game's own folders and packaged
 * files are. Failures of the disk come back as a FileResult built from errno or an error_code.
 * Write and Save meet in WriteWhole, which fills a file beside the target, its name ending in ~,
 * and renames it, while Append writes in place. Packaged names are looked up in an index built on
 * first use from PackagedRoots, then in fromPacks; packagedMutex guards both. While pretendedFree
 * is 0, writes and file copies fail as on a full disk.
 */
#include "engine/data/Files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>

#include "engine/base/Static.h"
#include "engine/base/Text.h"
#include "engine/data/PackagedRoots.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view unfinished = "~";  // ends the name of a file that is being written

FileFailure KindOf(int error) {
    switch (error) {
        case 0:
            return FileFailure::None;
        case ENOENT:
        case ENOTDIR:
            return FileFailure::Missing;
        case EEXIST:
        case ENOTEMPTY:
            return FileFailure::Exists;
        case ENOSPC:
        case EDQUOT:
            return FileFailure::Full;
        case EBUSY:
        case ETXTBSY:
        case EAGAIN:
            return FileFailure::InUse;
        default:
            return FileFailure::Other;
    }
}

FileResult Failed(const std::string& path, int error) {
    return {KindOf(error), path + ": " + std::generic_category().message(error)};
}

FileResult Result(const std::string& path, const std::error_code& error) {
    return error ? Failed(path, error.value()) : FileResult();
}

// Owns a descriptor. Closing it also ends the flock taken through it, which WriteWhole relies on
// whenever it leaves or repeats its loop.
class OpenFile {
public:
    OpenFile(const std::string& path, int flags) : number(open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    ~OpenFile() {
        if (number >= 0) close(number);
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    explicit operator bool() const { return number >= 0; }
    operator int() const { return number; }

private:
    int number;
};

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const auto written = write(file, bytes.data(), bytes.size());
        // A write can take fewer bytes than offered, or be interrupted by a signal before any;
        // both only mean another round.
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) bytes.remove_prefix(size_t(written));
    }
    return true;
}

// What a test says; -1 asks the disk. Settings are written by a thread of their own.
std::atomic<int64_t> pretendedFree = -1;

struct EndOfPretence final : StaticBase {
    void Reset() override { pretendedFree = -1; }
} endOfPretence;

std::string FolderOf(const std::string& path) { return fs::path(path).parent_path().string(); }

int MakeFolderOf(const std::string& path) {
    std::error_code error;
    if (const auto folder = FolderOf(path); !folder.empty()) fs::create_directories(folder, error);
    return error.value();
}

// True while `file` is what stands at `path`: another writer may have renamed it in the meantime.
bool StandsAt(int file, const std::string& path) {
    struct stat mine, there;
    return fstat(file, &mine) == 0 && stat(path.c_str(), &there) == 0 && mine.st_ino == there.st_ino &&
           mine.st_dev == there.st_dev;
}

void SettleFolderOf(const std::string& path) {
    const auto parent = FolderOf(path);
    // The new name is an entry of the folder, which is synced apart from the file. A failure here
    // is not reported.
    if (OpenFile folder(parent.empty() ? "." : parent, O_RDONLY | O_DIRECTORY); folder) fsync(folder);
}

FileResult WriteWhole(const std::string& path, std::string_view bytes, bool lasting) {
    if (pretendedFree == 0) return Failed(path, ENOSPC);
    if (const int error = MakeFolderOf(path)) return Failed(path, error);
    const auto beside = path + std::string(unfinished);
    for (;;) {
        // Opened without O_TRUNC: another writer may still be filling this file, so it is emptied
        // only under the lock.
        OpenFile file(beside, O_WRONLY | O_CREAT);
        // Whoever holds the lock writes; the others wait for the rename and begin anew.
        if (!file || flock(file, LOCK_EX) != 0) return Failed(path, errno);
        // After a wait, the locked file may already have been renamed to `path`. Writing on would
        // then change the finished file in place, so it is closed and a new one opened.
        if (!StandsAt(file, beside)) continue;

        // For a lasting write the sync comes before the rename, so that after a power cut `path`
        // does not name a file whose content never reached the disk.
        if (ftruncate(file, 0) != 0 || !WriteAll(file, bytes) || (lasting && fdatasync(file) != 0) ||
            rename(beside.c_str(), path.c_str()) != 0) {
            const int error = errno;
            unlink(beside.c_str());
            return Failed(path, error);
        }
        break;
    }
    if (lasting) SettleFolderOf(path);
    return {};
}

// ---- folders of the game

std::mutex placesMutex;
std::string keptIn;

std::string HomeFolder() {
    if (const char* home = std::getenv("HOME"); home && *home) return home;
    const auto* user = getpwuid(getuid());
    return user && user->pw_dir ? user->pw_dir : "/tmp/lampfall-" + std::to_string(getuid());
}

// The first that is set decides: the folder given to KeepIn, GAME_SAVES, the variable, then the
// usual place below the home folder. After KeepIn("/x"), Persistent("a.json") gives
// /x/persistent/a.json.
std::string Place(const char* variable, const char* usual, const char* chosen, std::string_view name) {
    std::string folder;
    {
        std::lock_guard lock(placesMutex);
        if (!keptIn.empty()) folder = keptIn + "/" + chosen;
    }
    if (const char* saves = std::getenv("GAME_SAVES"); folder.empty() && saves)
        folder = saves + ("/" + std::string(chosen));
    if (folder.empty()) {
        const char* base = std::getenv(variable);
        folder = (base && *base == '/' ? std::string(base) : HomeFolder() + "/" + usual) + "/lampfall";
    }
    return name.empty() ? folder : folder + "/" + std::string(name);
}

// ---- packaged files

std::string_view WithoutExtension(std::string_view name) {
    // maps/town.png gives maps/town. A dot that begins the last part, as in ui/.hidden, or stands
    // in a folder's name, as in v1.2/readme, starts no extension.
    const auto dot = name.rfind('.');
    const auto slash = name.rfind('/');
    const auto start = slash == name.npos ? 0 : slash + 1;
    return dot == name.npos || dot <= start ? name : name.substr(0, dot);
}

// Brings a name to the form of the index, so that Maps\..\UI/Icon.png and ui/icon.png are the same
// key. The folder itself, ".", becomes the empty key.
std::string PackagedKey(std::string_view name) {
    std::string key(name);
    std::replace(key.begin(), key.end(), '\\', '/');
    key = fs::path(key).lexically_normal().string();
    if (key == ".") key.clear();
    return Lower(key.substr(std::min(key.find_first_not_of('/'), key.size())));
}

struct PackagedFiles {
    std::map<std::string, std::string> names;                         // whole name in lower case -> name as it is
    std::unordered_map<std::string, std::string> paths;               // whole name in lower case -> where it lies
    std::unordered_map<std::string, std::vector<std::string>> kinds;  // without extension -> whole names

    void Add(const std::string& root, const std::vector<std::string>& found) {
        for (const auto& name : found) {
            const auto key = Lower(name);
            // The first to claim a name keeps it, so earlier roots win over later ones, and names
            // that differ only in case count as one.
            if (!paths.emplace(key, root + "/" + name).second) continue;
            kinds[std::string(WithoutExtension(key))].push_back(key);
            names.emplace(key, name);
        }
    }

    std::string Find(std::string_view name, const std::vector<std::string>& extensions) const {
        const auto key = PackagedKey(name);
        const auto fits = [&](const std::string& file) {
            return extensions.empty() ||
                   std::any_of(extensions.begin(), extensions.end(), [&](auto& e) { return file.ends_with(Lower(e)); });
        };
        if (const auto whole = paths.find(key); whole != paths.end() && fits(key)) return whole->second;

        const auto some = kinds.find(key);
        if (some == kinds.end()) return {};
        if (extensions.empty()) return paths.at(some->second.front());
        // The order of the extensions decides, not that of the files: with .png before .jpg,
        // icon.png is found even if icon.jpg was added first. The sizes must add up, so an
        // extension has to bring its dot.
        for (const auto& extension : extensions)
            for (const auto& file : some->second)
                if (file.size() == key.size() + extension.size() && file.ends_with(Lower(extension)))
                    return paths.at(file);
        return {};
    }
};

std::mutex packagedMutex;
// Readers hold their own share of the index, so FindPackagedAgain can drop it while one is still
// searching.
std::shared_ptr<const PackagedFiles> packaged;

PackagedFiles fromPacks;

struct EndOfPacks final : StaticBase {
    void Reset() override {
        std::lock_guard lock(packagedMutex);
        fromPacks = {};
    }
} endOfPacks;

std::shared_ptr<const PackagedFiles> AllPackaged() {
    std::lock_guard lock(packagedMutex);
    if (packaged) return packaged;
    const auto files = std::make_shared<PackagedFiles>();
    // Runs under packagedMutex, which is not recursive, so PackagedRoots must not ask for a
    // packaged file itself.
    for (const auto& root : PackagedRoots()) files->Add(root, Files::List(root, true));
    return packaged = files;
}

// ---- copying

bool LiesIn(const fs::path& path, const fs::path& folder) {
    std::error_code error;
    // Links are resolved as far as the path exists. /a/b/c in /a/b gives "c" and counts, /a/x
    // gives "../x" and does not; a folder also lies in itself, by ".".
    const auto relative = fs::weakly_canonical(path, error).lexically_relative(fs::weakly_canonical(folder, error));
    return !relative.empty() && *relative.begin() != "..";
}

FileResult CopyFile(const std::string& from, const std::string& to) {
    if (pretendedFree == 0) return Failed(to, ENOSPC);
    if (const int error = MakeFolderOf(to)) return Failed(to, error);
    const auto beside = to + std::string(unfinished);
    std::error_code error;
    // Copied beside the target first, so a copy that breaks off leaves what stood at `to` as it
    // was.
    fs::copy_file(from, beside, fs::copy_options::overwrite_existing, error);
    if (!error) fs::rename(beside, to, error);
    if (error) unlink(beside.c_str());
    return Result(from + " to " + to, error);
}

// An error ends the walk without a report: a missing folder looks like an empty one, and a walk
// cut short gives what it had found.
template <class Each>
void ForEachIn(const std::string& folder, bool deep, Each each) {
    std::error_code error;
    const auto options = fs::directory_options::skip_permission_denied;
    if (deep) {
        for (fs::recursive_directory_iterator it(folder, options, error), end; !error && it != end; it.increment(error))
            each(*it);
    } else {
        for (fs::directory_iterator it(folder, options, error), end; !error && it != end; it.increment(error))
            each(*it);
    }
}

}  // namespace

std::string Files::Persistent(std::string_view name) {
    return Place("XDG_DATA_HOME", ".local/share", "persistent", name);
}
std::string Files::Temporary(std::string_view name) { return Place("XDG_CACHE_HOME", ".cache", "temporary", name); }

void Files::KeepIn(std::string folder) {
    std::lock_guard lock(placesMutex);
    keptIn = std::move(folder);
}

std::string Files::Packaged(std::string_view name, const std::vector<std::string>& extensions) {
    if (auto path = AllPackaged()->Find(name, extensions); !path.empty()) return path;
    // Taken only now, because AllPackaged locks the same mutex.
    std::lock_guard lock(packagedMutex);
    return fromPacks.names.empty() ? std::string() : fromPacks.Find(name, extensions);
}

std::vector<std::string> Files::PackagedBelow(std::string_view folder) {
    auto start = PackagedKey(folder);
    // With the slash, ui finds ui/a.png but not uikit/a.png. The names are sorted, so those that
    // begin alike stand together.
    if (!start.empty() && !start.ends_with('/')) start += '/';
    const auto files = AllPackaged();
    std::vector<std::string> found;
    for (auto it = files->names.lower_bound(start); it != files->names.end() && it->first.starts_with(start); ++it)
        found.push_back(it->second);
    return found;
}

void AddPackagedRoot(const std::string& folder, const std::vector<std::string>& names) {
    std::lock_guard lock(packagedMutex);
    fromPacks.Add(folder, names);
}

void Files::FindPackagedAgain() {
    std::lock_guard lock(packagedMutex);
    packaged.reset();
}

std::string Files::Inside(std::string_view folder, std::string_view name) {
    if (name.empty() || name.front() == '/' || name.find('\0') != name.npos) return {};
    // Parts are resolved before the check: a/../b becomes b and is taken, a/../../b becomes ../b
    // and gives the empty string.
    const auto normal = fs::path(name).lexically_normal().string();
    if (normal == "." || normal == "./" || normal == ".." || normal.starts_with("../")) return {};
    return std::string(folder) + (folder.ends_with('/') ? "" : "/") + normal;
}

FileContent Files::Read(const std::string& path) {
    FileContent content;
    const auto fail = [&] {
        // Must come first after the failing call, while errno is still its own. The cast sets only
        // the result part and leaves the bytes to the next line.
        static_cast<FileResult&>(content) = Failed(path, errno);
        content.bytes.clear();
        return content;
    };
    const OpenFile file(path, O_RDONLY);
    struct stat info;
    if (!file || fstat(file, &info) != 0) return fail();

    // One byte more than the size: the read that finds nothing there ends the file.
    content.bytes.resize(size_t(std::max<off_t>(info.st_size, 0)) + 1);
    size_t length = 0;
    for (;;) {
        const auto count = read(file, content.bytes.data() + length, content.bytes.size() - length);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return fail();
        if (count == 0) break;
        length += size_t(count);
        // A full buffer has to grow, since a read of 0 bytes gives 0 and would pass for the end. A
        // file whose size is reported as 0 starts with one byte and doubles from there.
        if (length == content.bytes.size()) content.bytes.resize(length * 2);
    }
    content.bytes.resize(length);
    return content;
}

FileResult Files::Write(const std::string& path, std::string_view bytes) { return WriteWhole(path, bytes, false); }
FileResult Files::Save(const std::string& path, std::string_view bytes) { return WriteWhole(path, bytes, true); }

FileResult Files::Settle(const std::string& path) {
    const OpenFile file(path, O_RDONLY);
    if (!file || fdatasync(file) != 0) return Failed(path, errno);
    SettleFolderOf(path);
    return {};
}

FileResult Files::Append(const std::string& path, std::string_view bytes) {
    if (pretendedFree == 0) return Failed(path, ENOSPC);
    if (const int error = MakeFolderOf(path)) return Failed(path, error);
    // Written in place, each write at the end the file has then. When one fails midway, the bytes
    // before it stay.
    const OpenFile file(path, O_WRONLY | O_CREAT | O_APPEND);
    return file && WriteAll(file, bytes) ? FileResult() : Failed(path, errno);
}

bool Files::Exists(const std::string& path) { return Info(path).exists; }

FileInfo Files::Info(const std::string& path) {
    struct stat info;
    if (stat(path.c_str(), &info) != 0) return {};
    return {true, S_ISDIR(info.st_mode), S_ISDIR(info.st_mode) ? 0 : int64_t(info.st_size),
            int64_t(info.st_mtim.tv_sec) * 1000 + info.st_mtim.tv_nsec / 1'000'000};
}

std::vector<std::string> Files::List(const std::string& folder, bool deep) {
    std::vector<std::string> names;
    ForEachIn(folder, deep, [&](const fs::directory_entry& entry) {
        std::error_code error;
        auto name = entry.path().lexically_relative(folder).generic_string();
        if (!entry.is_directory(error) && !name.ends_with(unfinished)) names.push_back(std::move(name));
    });
    std::sort(names.begin(), names.end());
    return names;
}

std::vector<std::string> Files::Folders(const std::string& folder) {
    std::vector<std::string> names;
    ForEachIn(folder, false, [&](const fs::directory_entry& entry) {
        std::error_code error;
        if (entry.is_directory(error)) names.push_back(entry.path().filename().string());
    });
    std::sort(names.begin(), names.end());
    return names;
}

FileResult Files::MakeFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    return Result(path, error);
}

FileResult Files::Delete(const std::string& path) {
    std::error_code error;
    fs::remove_all(path, error);
    return Result(path, error);
}

FileResult Files::Copy(const std::string& from, const std::string& to, bool replace) {
    const auto source = Info(from);
    if (!source.exists) return Failed(from, ENOENT);
    if (!replace && Exists(to)) return Failed(to, EEXIST);
    if (!source.isFolder) return CopyFile(from, to);
    if (LiesIn(to, from)) return {FileFailure::Other, to + " lies in " + from + ", which cannot be copied into itself"};

    if (auto made = MakeFolder(to); !made) return made;
    // What stands only in `to` stays, so folders are merged. The first failure ends the copy and
    // leaves what was copied before it.
    for (const auto& name : Folders(from))
        if (auto copied = Copy(from + "/" + name, to + "/" + name, replace); !copied) return copied;
    for (const auto& name : List(from))
        if (auto copied = CopyFile(from + "/" + name, to + "/" + name); !copied) return copied;
    return {};
}

FileResult Files::Move(const std::string& from, const std::string& to, bool replace) {
    const auto source = Info(from);
    if (!source.exists) return Failed(from, ENOENT);
    if (!replace && Exists(to)) return Failed(to, EEXIST);
    if (source.isFolder && LiesIn(to, from)) return {FileFailure::Other, to + " lies in " + from};
    // rename puts a file over a file but not a folder over one that has content, so the old folder
    // goes first. If `from` lay inside it, that would delete the source.
    if (source.isFolder && Exists(to)) {
        if (LiesIn(from, to)) return {FileFailure::Other, from + " lies in " + to};
        if (auto deleted = Delete(to); !deleted) return deleted;
    }
    if (const int error = MakeFolderOf(to)) return Failed(to, error);
    if (rename(from.c_str(), to.c_str()) == 0) return {};
    if (errno != EXDEV) return Failed(from + " to " + to, errno);
    // rename does not cross file systems. The source is deleted only after the whole copy has
    // succeeded.
    if (auto copied = Copy(from, to, true); !copied) return copied;
    return Delete(from);
}

void Files::PretendFree(int64_t megabytes) { pretendedFree = megabytes; }

int64_t Files::FreeMegabytes() {
    if (const auto pretended = pretendedFree.load(); pretended >= 0) return pretended;
    // The folder may not be made yet, and statvfs needs a path that exists, so the nearest one
    // above it is asked.
    auto folder = Persistent();
    while (!folder.empty() && !Exists(folder)) folder = FolderOf(folder);
    if (folder.empty()) folder = ".";
    struct statvfs disk;
    // f_bavail counts the blocks open to ordinary users: 262144 of 4096 bytes give 1024. When the
    // call fails, the answer is 0, as on a full disk.
    return statvfs(folder.c_str(), &disk) == 0 ? int64_t(disk.f_bavail) * int64_t(disk.f_frsize) >> 20 : 0;
}

}  // namespace engine
