// Everything that the game reads from and writes to the disk, as whole files: the save folder, the
// temporary folder and what the game is packaged with. Callable from any thread.
//
//     if (auto chart = Files::Read(Files::Persistent("charts/moon.mid"))) Play(chart.bytes);
//
// Nothing here throws: every operation answers with what went wrong, and a result that nobody
// looks at is not logged. Paths are UTF-8 with '/', relative ones count from the working folder.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class FileFailure { None, Missing, Exists, Full, InUse, Other };

struct FileResult {
    FileFailure failure = FileFailure::None;
    std::string message;  // path and cause, for the log

    explicit operator bool() const { return failure == FileFailure::None; }
};

struct FileContent : FileResult {
    std::string bytes;
};

struct FileInfo {
    bool exists = false;
    bool isFolder = false;
    int64_t size = 0;      // bytes
    int64_t modified = 0;  // Unix time in milliseconds
};

class Files {
public:
    // ---- where things are

    // The folder that lasts as long as the installation, or a path in it.
    static std::string Persistent(std::string_view name = {});
    // The folder that the system may empty while the game is not running, or a path in it.
    static std::string Temporary(std::string_view name = {});
    // Both folders lie in this one from now on; "" gives back the usual ones. For tests and for two games side by side;
    // GAME_SAVES in the environment does the same.
    static void KeepIn(std::string folder);

    // The path of a packaged file, "" when there is none. A name that names a file completely is tried first, then
    // one without its extension; letter case does not matter. `extensions` (".ogg", ".wav"), if any, says which
    // kinds will do, the best first.
    static std::string Packaged(std::string_view name, const std::vector<std::string>& extensions = {});
    // Names of all packaged files below a folder ("" is everything), as Packaged takes them.
    static std::vector<std::string> PackagedBelow(std::string_view folder);
    // Packaged files are looked up in a list made at the first call; this makes it anew.
    static void FindPackagedAgain();

    // Joins a name that came from outside to a folder; "" when the result would not lie inside that folder.
    static std::string Inside(std::string_view folder, std::string_view name);

    // ---- whole files; missing folders on the way are made

    static FileContent Read(const std::string& path);
    // The old file stays until the new one is complete: a reader finds the one or the other, never a part.
    static FileResult Write(const std::string& path, std::string_view bytes);
    // As Write, and back only when the disk has it: for what must survive an empty battery. Takes milliseconds.
    static FileResult Save(const std::string& path, std::string_view bytes);
    // Waits until the disk has a file that Write has left: for a worker, where the game cannot stand still for it.
    static FileResult Settle(const std::string& path);
    static FileResult Append(const std::string& path, std::string_view bytes);

    // ---- files and folders

    static bool Exists(const std::string& path);
    static FileInfo Info(const std::string& path);
    // Names in a folder in alphabetical order; with `deep` also those in its folders, as "folder/name". Folders
    // themselves are not listed, nor are files that are just being written.
    static std::vector<std::string> List(const std::string& folder, bool deep = false);
    static std::vector<std::string> Folders(const std::string& folder);
    static FileResult MakeFolder(const std::string& path);
    // Folders go with everything in them. What is not there counts as deleted.
    static FileResult Delete(const std::string& path);
    // Folders are copied whole. What is there already is kept and reported as Exists, unless it may be replaced.
    static FileResult Copy(const std::string& from, const std::string& to, bool replace = false);
    static FileResult Move(const std::string& from, const std::string& to, bool replace = false);

    // What the player may still fill, in whole megabytes (1,048,576 bytes), on the disk of the save folder.
    static int64_t FreeMegabytes();
    // For tests: from now on there are so many, and with 0 nothing can be written.
    static void PretendFree(int64_t megabytes);
};

}  // namespace engine
