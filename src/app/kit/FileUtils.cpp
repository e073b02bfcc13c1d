/*
 * Reads, writes, lists and deletes files whose paths are either absolute or relative to the folder
 * for saved data. FullPath settles which, and an empty path from it means that there is no usable
 * place, so the methods check for that before they touch a file. Failures come back as empty
 * optionals or false, some with a log line, and not as exceptions of their own.
 */
#include "app/kit/FileUtils.h"

#include "app/Helpers.h"
#include "engine/base/Log.h"
#include "engine/data/Files.h"

namespace app {

std::string FileUtils::FullPath(Path path, bool isAbsolutePath) {
    return isAbsolutePath || path.empty() ? path : GetWritablePath(path);
}

// Takes both paths as they are, without FullPath. An existing target stops the whole copy unless
// forced, but a file that fails is logged and the next ones are still tried.
void FileUtils::DirectoryCopy(Path sourcePath, Path targetPath, bool forceOverride) {
    if (Files::Exists(targetPath) && !forceOverride) return;
    for (const auto& name : Files::List(sourcePath, true)) {
        const auto from = sourcePath + "/" + name, to = targetPath + "/" + name;
        Log::Info("Copying " + from + " to " + to);
        if (const auto copied = Files::Copy(from, to, true); !copied) Log::Error(copied.message);
    }
}

std::optional<std::string> FileUtils::LoadFile(Path filePath, bool isAbsolutePath) {
    const auto path = FullPath(filePath, isAbsolutePath);
    if (path.empty()) return {};
    auto file = Files::Read(path);
    if (file) return std::move(file.bytes);
    // A missing file is an ordinary answer and stays silent; other failures leave a warning.
    if (file.failure != FileFailure::Missing) Log::Warning("Failed to load file " + path + ": " + file.message);
    return {};
}

// Returns the full path that was written. An empty filePath gives nothing and no log line, unlike
// one that leads outside the save folder.
std::optional<std::string> FileUtils::SaveFile(std::string_view bytes, Path filePath, bool isAbsolutePath) {
    if (filePath.empty()) return {};
    auto path = FullPath(filePath, isAbsolutePath);
    const auto written =
        path.empty() ? FileResult{FileFailure::Other, "outside the save folder"} : Files::Write(path, bytes);
    if (written) return path;
    Log::Error("Failed to save file " + filePath + ": " + written.message);
    return {};
}

bool FileUtils::IsFileExist(Path filePath, bool isAbsolutePath) {
    const auto path = FullPath(filePath, isAbsolutePath);
    if (path.empty()) return false;
    const auto info = Files::Info(path);
    return info.exists && !info.isFolder;
}

bool FileUtils::IsDirectoryExist(Path directoryPath, bool isAbsolutePath) {
    const auto path = FullPath(directoryPath, isAbsolutePath);
    return !path.empty() && Files::Info(path).isFolder;
}

std::optional<FileUtils::Paths> FileUtils::GetFilesInDirectory(Path directoryPath, bool isAbsolutePath) {
    // No value means there is no such folder; an existing one without files gives an empty list.
    if (!IsDirectoryExist(directoryPath, isAbsolutePath)) return {};
    const auto folder = FullPath(directoryPath, isAbsolutePath);
    auto files = Files::List(folder);
    for (auto& file : files) file = folder + "/" + file;
    return files;
}

void FileUtils::DeleteFile(Path filePath, bool isAbsolutePath) {
    // Folders and missing files are left alone.
    if (IsFileExist(filePath, isAbsolutePath)) Files::Delete(FullPath(filePath, isAbsolutePath));
}

std::string FileUtils::GetWritablePathFromUrl(std::string_view url) {
    return Files::Inside(Files::Persistent("downloads"), GetFileNameInUrl(url, ""));
}

std::string FileUtils::GetFileNameInUrl(std::string_view url, std::string_view version) {
    return Helpers::GetFileNameInUrl(url, version);
}

std::string FileUtils::GetWritablePath(std::string_view relativeFilePath) {
    return Files::Inside(Files::Persistent(), relativeFilePath);
}

std::string FileUtils::SanitizeFileName(std::string_view fileName) {
    const auto isForbidden = [](char c) { return c == '/' || c == '\0'; };
    // Dots at the end go, together with forbidden characters right before them.
    auto end = fileName.find_last_not_of('.') + 1;
    // For a name of dots alone nothing is found, and npos + 1 wraps round to 0: "..." ends up as
    // "_". An empty name has no dots to lose and stays empty.
    const bool dotted = end < fileName.size();
    while (dotted && end > 0 && isForbidden(fileName[end - 1])) --end;

    std::string name;
    for (std::size_t i = 0; i < end; ++i) {
        if (!isForbidden(fileName[i])) {
            name += fileName[i];
        } else if (i == 0 || !isForbidden(fileName[i - 1])) {
            // A run of forbidden characters becomes a single underscore: "a//b" gives "a_b".
            name += '_';
        }
    }
    // One underscore stands for the end that was cut off: "song/..." loses its dots, then the
    // slash, and becomes "song_".
    return dotted ? name + "_" : name;
}

}  // namespace app
