/*
 * Lists folders and scans the storage for music that may be imported. SetCurrentPath starts
 * RefreshFiles for one folder; StartSearch starts GetAllFiles, which descends through GetFiles.
 * Both fill the same listFileData over several frames and raise OnListFileDataChanged as it grows,
 * so GoToRoot and StartSearch stop running work before they change the list. Names are judged by
 * the same few helpers in both, while the roots come from Init, which GoToRoot and a scan call
 * themselves when there are none yet.
 */
#include "songs/own/FileBrowser.h"

#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/device/Permissions.h"
#include "engine/scene/Scenes.h"

namespace songs {

REGISTER_COMPONENT(FileBrowser);

namespace {

constexpr const char* permissionKey = "FileBrowserPermission";
constexpr const char* generalPaths[] = {"Music", "Musics", "Download", "Downloads"};
constexpr double scanSeconds = 1 / 30.;  // of each frame

// With nothing stored the answer is ShouldAsk.
FileBrowser::Permission StoredPermission() {
    return FileBrowser::Permission(Settings::GetInt(permissionKey, int(FileBrowser::Permission::ShouldAsk)));
}

std::string PathIn(const std::string& folder, const std::string& name) {
    return folder + (folder.ends_with('/') ? "" : "/") + name;
}

// As the folders of apps are called, "com.example.app". "J.S. Bach" and "R.E.M" are somebody's music.
bool IsPackageName(std::string_view name) {
    // The cast is needed: isalnum and islower are undefined for negative values, which a plain
    // char of a non-ASCII name can have.
    const auto isWord = [](std::string_view word) {
        return !word.empty() && std::ranges::all_of(word, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
    };
    // Needs three words or more, the first of at least two characters and begun in lower case.
    // "com.a.b" passes; "R.E.M" fails on its one-letter first word.
    const auto words = Split(name, '.');
    return words.size() > 2 && words[0].size() > 1 && std::islower(static_cast<unsigned char>(words[0][0])) &&
           std::ranges::all_of(words, isWord);
}

// What lies in a hidden folder or in one of an app is no music of the player's.
bool MayHoldMusic(const StorageEntry& folder) { return !folder.name.starts_with('.') && !IsPackageName(folder.name); }

// A folder that can't be read counts as empty here, after a warning. Where the difference matters,
// as in IsDirectoryEmpty, Storage has to be asked directly.
std::vector<StorageEntry> EntriesOf(const std::string& folder) {
    auto entries = Storage::Current().Entries(folder);
    if (!entries) app::LogV2::LogWarning("This folder can't be read: " + folder);
    return std::move(entries).value_or(std::vector<StorageEntry>());
}

}  // namespace

void FileBrowser::Describe(TypeBuilder<FileBrowser>& t) { t.Base<Component>(); }

void FileBrowser::OnCreate() {
    // The first browser stays the one behind Api; a later one removes itself.
    if (!Api()) {
        _api = Ref<FileBrowser>(this);
        return;
    }
    app::LogV2::LogWarning("FileBrowser instance already existed!");
    Destroy(Ref<Component>(this));
}

// ---- the permission

FileBrowser::Permission FileBrowser::CheckPermission() {
    // The system's word comes before the stored one. A stored Granted that the system doesn't
    // confirm gives Denied, not ShouldAsk.
    if (Permissions::Current().IsGranted(Storage::readPermission)) return Permission::Granted;
    return StoredPermission() == Permission::ShouldAsk ? Permission::ShouldAsk : Permission::Denied;
}

Task<FileBrowser::Permission> FileBrowser::RequestPermission() {
    using enum PermissionAnswer;
    const auto answer = co_await Permissions::Current().Request(Storage::readPermission);
    // Neither answer is final, so nothing is stored and the player can be asked again.
    if (answer == Refused || answer == Failed) co_return Permission::ShouldAsk;
    const auto permission = answer == RefusedForGood ? Permission::Denied : Permission::Granted;
    if (permission != StoredPermission()) {
        Settings::SetInt(permissionKey, int(permission));
        Settings::Flush();
    }
    co_return permission;
}

void FileBrowser::OpenPermissionSettings() { Permissions::Current().OpenSystemSettings(); }

// ---- roots and folders

void FileBrowser::Init() {
    // Stays the default when no root has a path; otherwise the first root replaces it.
    DEFAULT_PATH = Files::Persistent();
    rootDirectory.clear();
    rootPaths.clear();
    int number = 0;
    for (const auto& root : Storage::Current().Roots()) {
        const auto path = GetPathWithoutTrailingDirectorySeparator(root);
        if (path.empty()) continue;
        if (number == 0) DEFAULT_PATH = path;
        std::string name = number == 0 ? "Internal Storage" : "External Storage";
        if (number > 1) name += " " + ToText(number);
        ++number;
        // A root that comes twice is listed once but uses up its number: "/a", "/b", "/b", "/c"
        // become "Internal Storage", "External Storage" and "External Storage 3". Empty paths are
        // left out before counting.
        if (rootPaths.insert(path).second) rootDirectory.push_back({name, path, Type::FOLDER});
    }
}

bool FileBrowser::IsRoot() const {
    // GoToRoot leaves m_currentPath as it was, so the list itself has to tell: its first entry is
    // then a root.
    return m_currentPath.empty() || (!listFileData.empty() && rootPaths.contains(listFileData[0].path));
}

void FileBrowser::StopTasks() {
    StopRoutines();
    // A routine that is stopped never reaches the line that resets this, so it is done here;
    // OnSearchDone stays silent.
    isSearching = false;
}

void FileBrowser::GoToRoot() {
    if (rootDirectory.empty()) Init();
    StopTasks();
    if (rootDirectory.empty()) return;
    listFileData = rootDirectory;
    OnListFileDataChanged.Raise(listFileData);
}

void FileBrowser::GoToMusic() {
    // One visible entry is enough, a subfolder too. When no folder has any, the list stays as it
    // is. Before Init there are no roots, and just the system's own folders are tried.
    for (const auto& folder : MusicFolders()) {
        if (!Files::Info(folder).isFolder) continue;
        const auto entries = EntriesOf(folder);
        const auto isShown = [&](const StorageEntry& entry) { return IsShown(entry, PathIn(folder, entry.name)); };
        if (std::ranges::any_of(entries, isShown)) return SetCurrentPath(folder);
    }
}

// The system's folders come first, then the usual names under each root. Some may not exist or may
// come twice; callers have to check.
std::vector<std::string> FileBrowser::MusicFolders() const {
    auto folders = Storage::Current().MusicFolders();
    for (const auto& root : rootDirectory)
        for (const char* name : generalPaths) folders.push_back(PathIn(root.path, name));
    return folders;
}

void FileBrowser::SetCurrentPath(std::string_view value) {
    if (updatePathCoroutine.Running()) return;
    // A folder whose name really ends in a blank is taken as it is.
    auto path = GetPathWithoutTrailingDirectorySeparator(value);
    // Second try, with blanks and one separator taken off: " /music/ " ends in a blank, so the
    // first try leaves it whole, and this one makes "/music" of it.
    if (!Files::Info(path).isFolder) path = Trim(GetPathWithoutTrailingDirectorySeparator(Trim(value)));
    if (Files::Info(path).isFolder) updatePathCoroutine = RunRoutine(RefreshFiles(path, false, false));
}

void FileBrowser::OnUpButtonPressed() {
    if (rootPaths.contains(m_currentPath)) return GoToRoot();
    const auto slash = m_currentPath.rfind('/');
    // The slash is kept so that the folder above "/a" is "/" and not an empty path; SetCurrentPath
    // takes it off elsewhere.
    if (slash != std::string::npos && m_currentPath != "/") SetCurrentPath(m_currentPath.substr(0, slash + 1));
}

Routine FileBrowser::RefreshFiles(std::string path, bool root, bool ignoredFolder) {
    if (root) {
        Init();
        co_await NextFrame();
    }
    if (IsBlank(path)) co_return;
    listFileData.clear();
    for (const auto& entry : EntriesOf(path)) {
        auto entryPath = PathIn(path, entry.name);
        if (!IsShown(entry, entryPath) || (entry.isFolder && ignoredFolder)) continue;
        Append({entry.name, std::move(entryPath), entry.isFolder ? Type::FOLDER : Type::FILE});
        // Just entries that are shown cost a frame; those passed over don't.
        co_await NextFrame();
    }
    // Set after the last entry, so a listing that is stopped leaves the former path in place.
    UpdateCurrentPath(path);
    // For an empty folder this is the first word that the list was cleared, since Append was never
    // called.
    OnListFileDataChanged.Raise(listFileData);
    OnRefreshDone.Raise();
}

void FileBrowser::Append(FileData entry) {
    listFileData.push_back(std::move(entry));
    OnListFileDataChanged.Raise(listFileData);
}

void FileBrowser::Clear() {
    listFileData.clear();
    OnListFileDataChanged.Raise(listFileData);
}

std::string FileBrowser::GetInitialPath(const std::string& initialPath) {
    // Emptied before the choice, so the current path is forgotten even when initialPath is taken.
    const auto current = std::exchange(m_currentPath, "");
    if (Files::Info(initialPath).isFolder) return initialPath;
    return current.empty() ? DEFAULT_PATH : current;
}

// ---- the scan

void FileBrowser::StartSearch(const Handler<void()>& complete) {
    // Removed first, so that a handler already there isn't called twice. It stays after the scan.
    OnSearchDone.Remove(complete);
    OnSearchDone.Add(complete);
    StopTasks();
    RunRoutine(GetAllFiles(true));
}

Routine FileBrowser::GetAllFiles(bool clear) {
    isSearching = true;
    searchTime = Time::Real();
    if (clear) {
        Clear();
        searchedPaths.clear();
    }
    if (rootDirectory.empty()) Init();
    // Filled once and kept for later scans. Music folders stand before the roots, so their files
    // head the list; when the walk from a root meets them again, searchedPaths turns it back.
    if (toSearchPaths.empty()) {
        toSearchPaths = MusicFolders();
        for (const auto& root : rootDirectory) toSearchPaths.push_back(root.path);
    }
    for (const auto& path : toSearchPaths) co_await GetFiles(path);
    // After StopSearchFiles the loop runs out quickly and arrives here too; the flag, then already
    // false, keeps the event back.
    if (std::exchange(isSearching, false)) OnSearchDone.Raise();
}

// No folder is read twice, so each file is found once. Links to folders are not followed: they lead in circles, or out
// into all of the machine.
Routine FileBrowser::GetFiles(std::string path) {
    if (!isSearching || !Files::Info(path).isFolder) co_return;
    // Compares real paths, so a folder reached through a link and by its own name is read once,
    // under the path met first. Links among the starting folders are followed, unlike those met on
    // the way.
    if (!searchedPaths.insert(Storage::Current().RealPath(path)).second) co_return;
    for (const auto& entry : EntriesOf(path)) {
        // searchTime is a member so that all nested calls share one allowance per frame. It is
        // checked between entries; the reading of a folder isn't interrupted.
        if (Time::Real() - searchTime > scanSeconds) {
            co_await NextFrame();
            searchTime = Time::Real();
        }
        // Has to come after the wait, during which the scan may have been stopped.
        if (!isSearching) co_return;
        auto entryPath = PathIn(path, entry.name);
        if (!entry.isFolder) {
            if (IsOffered(entry, entryPath)) Append({entry.name, std::move(entryPath), Type::FILE});
            continue;
        }
        // The whole path is searched for ".app", so folders deeper inside such a one are left out
        // as well.
        if (!entry.isLink && MayHoldMusic(entry) && entryPath.find(".app") == std::string::npos)
            co_await GetFiles(std::move(entryPath));
    }
}

// ---- what is offered

void FileBrowser::SetExcludedExtensions(const std::vector<std::string>& extensions) {
    // Replaces the former set, the default ".app" included. Extensions need their dot; case
    // doesn't matter.
    excludedExtensionsSet.clear();
    for (const auto& extension : extensions) excludedExtensionsSet.insert(Lower(extension));
}

bool FileBrowser::HasOfferedExtension(const StorageEntry& entry) const {
    const auto extension =
        Lower(std::string_view(entry.name).substr(std::min(entry.name.rfind('.'), entry.name.size())));
    return !entry.isFolder && !excludedExtensionsSet.contains(extension) &&
           (filters.empty() || filters.contains(extension));
}

bool FileBrowser::IsShown(const StorageEntry& entry, const std::string& path) const {
    return entry.isFolder ? MayHoldMusic(entry) : IsOffered(entry, path);
}

bool FileBrowser::IsOffered(const StorageEntry& entry, const std::string& path) const {
    if (!HasOfferedExtension(entry)) return false;
    // The shift drops the fraction: 0.99 megabytes become 0 and are refused, 10.9 become 10 and
    // pass, 11 are too many. The name is checked first, which spares a look at the size of other
    // files.
    const auto megabytes = float(Files::Info(path).size >> 20);
    return megabytes >= MIN_FILE_SIZE && megabytes <= MAX_FILE_SIZE;
}

// Goes by names alone: size isn't looked at, nor are subfolders.
bool FileBrowser::HasFilterFiles(const std::string& folder) const {
    return std::ranges::any_of(EntriesOf(folder), [this](const auto& entry) { return HasOfferedExtension(entry); });
}

bool FileBrowser::IsDirectoryEmpty(const std::string& path) {
    const auto entries = Storage::Current().Entries(path);
    // False also when the folder can't be read.
    return entries && entries->empty();
}

std::string FileBrowser::GetPathWithoutTrailingDirectorySeparator(std::string_view path) {
    // Takes off one separator at most and leaves a lone "/" whole.
    if (path.size() > 1 && (path.ends_with('/') || path.ends_with('\\'))) path.remove_suffix(1);
    return std::string(path);
}

}  // namespace songs
