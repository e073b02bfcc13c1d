// What the popup for importing a song shows: the roots of the device's storage, one of its folders, or all music that a
// scan has found. Only MP3 files of 1 to 10 whole megabytes are offered.
//
// The list grows over several frames: a folder by one entry in each, a scan by what it finds in 1/30 s. There is one
// browser, in the template "Singleton"; its list outlives the popup.
#pragma once
#include "engine/base/Static.h"
#include "engine/device/Storage.h"
#include "songs/Room.h"

namespace songs {

class FileBrowser : public Component {
public:
    enum class Type : int { FILE = 0, FOLDER = 1 };
    enum class Permission : int { Denied = 0, Granted = 1, ShouldAsk = 2 };
    struct FileData {
        std::string name;
        std::string path;
        Type fileType = Type::FILE;
    };
    using FileList = std::vector<FileData>;

    static constexpr float MIN_FILE_SIZE = 1, MAX_FILE_SIZE = 10;

    static Ref<FileBrowser> Api() { return *_api; }

    static Permission CheckPermission();
    static Task<Permission> RequestPermission();
    static void OpenPermissionSettings();

    Event<const FileList&> OnListFileDataChanged;
    Event<> OnRefreshDone;  // a folder is listed whole
    Event<> OnSearchDone;   // not when it was stopped

    const FileList& ListFileData() const { return listFileData; }
    const std::string& CurrentPath() const { return m_currentPath; }  // of the folder that was listed last
    bool IsRoot() const;

    void Init();       // reads the roots
    void GoToRoot();   // ends a listing and a scan
    void GoToMusic();  // lists the first folder for music or downloads in which something is
    // Lists that folder; not heard while another is being listed.
    void SetCurrentPath(std::string_view value);
    void UpdateCurrentPath(std::string path) { m_currentPath = std::move(path); }
    void OnUpButtonPressed();
    void Clear();
    // That folder when it exists, else the current or the first one. The current one is forgotten.
    std::string GetInitialPath(const std::string& initialPath);

    // Through the folders for music and downloads of every root, then through all of it.
    void StartSearch(const Handler<void()>& complete);
    void StopSearchFiles() { isSearching = false; }
    bool IsSearching() const { return isSearching; }

    void SetExcludedExtensions(const std::vector<std::string>& extensions);
    static std::string GetPathWithoutTrailingDirectorySeparator(std::string_view path);
    static bool IsDirectoryEmpty(const std::string& path);
    bool HasFilterFiles(const std::string& folder) const;

    Routine RefreshFiles(std::string path, bool root, bool ignoredFolder);

    void OnCreate() override;
    static void Describe(TypeBuilder<FileBrowser>& t);

private:
    Routine GetAllFiles(bool clear);
    Routine GetFiles(std::string path);
    bool HasOfferedExtension(const StorageEntry& entry) const;
    std::vector<std::string> MusicFolders() const;
    bool IsShown(const StorageEntry& entry, const std::string& path) const;
    bool IsOffered(const StorageEntry& entry, const std::string& path) const;
    void Append(FileData entry);
    void StopTasks();

    static inline Static<Ref<FileBrowser>> _api;

    FileList listFileData;
    FileList rootDirectory;
    std::set<std::string> rootPaths;
    std::string DEFAULT_PATH;
    std::string m_currentPath;
    RoutineHandle updatePathCoroutine;
    std::set<std::string> excludedExtensionsSet{".app"};
    std::set<std::string> filters{".mp3"};  // none would offer all

    std::set<std::string> searchedPaths;  // real paths of folders
    std::vector<std::string> toSearchPaths;
    bool isSearching = false;
    double searchTime = 0;  // when the scan went on in this frame
};

}  // namespace songs
