// Files under the save folder, by paths relative to it. A name that would lead out of that folder is refused as if
// nothing were there. For everything new, engine's Files does more.
#pragma once
#include "app/Room.h"

namespace app {

class IFileUtility {
public:
    using Path = const std::string&;
    using Paths = std::vector<std::string>;

    virtual ~IFileUtility() = default;
    // Into a folder that is there already nothing is copied, unless forced; then files are replaced.
    virtual void DirectoryCopy(Path sourcePath, Path targetPath, bool forceOverride) = 0;
    virtual std::optional<std::string> LoadFile(Path filePath, bool isAbsolutePath = false) = 0;
    // Gives the full path, or none when it could not be written.
    virtual std::optional<std::string> SaveFile(std::string_view bytes, Path filePath, bool isAbsolutePath = false) = 0;
    virtual bool IsFileExist(Path filePath, bool isAbsolutePath = false) = 0;
    virtual bool IsDirectoryExist(Path directoryPath, bool isAbsolutePath = false) = 0;
    virtual std::optional<Paths> GetFilesInDirectory(Path directoryPath, bool isAbsolutePath = false) = 0;
    virtual void DeleteFile(Path filePath, bool isAbsolutePath = false) = 0;
    virtual std::string GetWritablePathFromUrl(std::string_view url) = 0;  // in "downloads", apart from the saves
    virtual std::string GetFileNameInUrl(std::string_view url, std::string_view version) = 0;
    virtual std::string GetWritablePath(std::string_view relativeFilePath) = 0;  // "" for a path that leads out
    virtual std::string SanitizeFileName(std::string_view fileName) = 0;
};

class FileUtils : public Tracked, public IFileUtility {
public:
    void DirectoryCopy(Path sourcePath, Path targetPath, bool forceOverride) override;
    std::optional<std::string> LoadFile(Path filePath, bool isAbsolutePath = false) override;
    std::optional<std::string> SaveFile(std::string_view bytes, Path filePath, bool isAbsolutePath = false) override;
    bool IsFileExist(Path filePath, bool isAbsolutePath = false) override;
    bool IsDirectoryExist(Path directoryPath, bool isAbsolutePath = false) override;
    std::optional<Paths> GetFilesInDirectory(Path directoryPath, bool isAbsolutePath = false) override;
    void DeleteFile(Path filePath, bool isAbsolutePath = false) override;
    std::string GetWritablePathFromUrl(std::string_view url) override;
    std::string GetFileNameInUrl(std::string_view url, std::string_view version) override;
    std::string GetWritablePath(std::string_view relativeFilePath) override;
    std::string SanitizeFileName(std::string_view fileName) override;

private:
    std::string FullPath(Path path, bool isAbsolutePath);
};

}  // namespace app
