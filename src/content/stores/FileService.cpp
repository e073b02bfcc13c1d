/*
 * Reads, writes and deletes local files, and loads and saves the JSON stores on top of that.
 * Asynchronous reads and writes run on a worker and throw in the awaiting task, whereas LoadStore
 * reads on the calling thread. SaveStore goes through WriteAsync and turns its exceptions into a
 * logged false.
 */
#include "content/stores/FileService.h"

#include "content/client/LykDebug.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/task/Worker.h"

namespace content {

namespace {

// Holds a path from just before its write is handed to the worker until the write has ended.
Static<std::set<std::string>> pathsBeingWritten;

// Drops the three bytes of a UTF-8 mark, which would otherwise stand before the first character of
// the text.
std::string WithoutByteOrderMark(std::string text) { return text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text; }

}  // namespace

Task<Shared<std::string>> FileService::ReadBytesAsync(std::string localPath) {
    return OnWorker([localPath] {
        auto file = Files::Read(localPath);
        if (!file) throw std::runtime_error(file.message);
        return MakeShared<std::string>(std::move(file.bytes));
    });
}

Task<std::string> FileService::ReadTextAsync(std::string localPath) {
    co_return WithoutByteOrderMark(*co_await ReadBytesAsync(localPath));
}

Task<> FileService::WriteAsync(std::string localPath, std::string data, bool isOverWrite) {
    if (!isOverWrite && Files::Exists(localPath)) throw std::runtime_error(localPath + " already exists");
    if (!pathsBeingWritten->insert(localPath).second) throw std::runtime_error(localPath + " is being written");
    // The worker returns the result instead of throwing, so the path is released below before a
    // failure is thrown. Otherwise one failed save would bar all later writes to that path.
    const auto written = co_await OnWorker([localPath, data = std::move(data)] { return Files::Save(localPath, data); },
                                           AtEnd::Finished);
    pathsBeingWritten->erase(localPath);
    if (!written) throw std::runtime_error(written.message);
}

bool FileService::FileExist(const std::string& filePath) {
    const auto info = Files::Info(filePath);
    return info.exists && !info.isFolder;
}

std::string FileService::ReadText(const std::string& filePath) {
    LykDebug::WarningIf(!FileExist(filePath), "Should not read text with given filePath not exist");
    return WithoutByteOrderMark(Files::Read(filePath).bytes);
}

void FileService::DeleteFile(const std::string& filePath) {
    if (!FileExist(filePath)) return LykDebug::Warning(filePath + " does not exist");
    Files::Delete(filePath);
}

std::string FileService::GetStreamingAssetPath() {
    // The file serves only to find its folder: "x/y/app.json" gives "x/y".
    const auto any = Files::Packaged("app.json");
    return any.substr(0, any.rfind('/'));
}

bool FileService::LoadStore(const std::string& path, const ValueType& type, void* store) {
    if (!FileExist(path)) return false;
    std::string problem;
    const auto json = ReadJson(ReadText(path), &problem);
    // A file holding JSON null counts as no store, without a warning.
    if (json && json->IsNull()) return false;
    // The store may be the caller's live object, as the map in CacheSongService is, so a damaged
    // file must not leave it half filled.
    if (json && ReadValue(*json, type, store, {.allOrNothing = true, .problem = &problem})) return true;
    LykDebug::Warning("Load SongIdLocalPathMap got problem " + problem);
    return false;
}

Task<bool> FileService::SaveStore(std::string path, std::string json) {
    try {
        co_await WriteAsync(std::move(path), std::move(json), true);
    } catch (const std::exception& failure) {
        LykDebug::Warning(std::string("Save file SongIdLocalPathMap got problem : ") + failure.what());
        co_return false;
    }
    LykDebug::Log("Save SongIdLocalPathMap successfully");
    co_return true;
}

}  // namespace content
