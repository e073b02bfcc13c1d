// The content client's files. What takes time is done on a worker, and fails its task with the cause.
#pragma once
#include "content/Room.h"
#include "engine/task/Task.h"

namespace content {

class FileService {
public:
    static Task<Shared<std::string>> ReadBytesAsync(std::string localPath);
    static Task<std::string> ReadTextAsync(std::string localPath);
    // The old file stays until the new one is whole. Fails while another write to that path is under way, so that the
    // older never comes last; and, without isOverWrite, when the file is there.
    static Task<> WriteAsync(std::string localPath, std::string data, bool isOverWrite);

    static bool FileExist(const std::string& filePath);  // a folder is none
    static std::string ReadText(const std::string& filePath);
    static void DeleteFile(const std::string& filePath);
    static std::string GetStreamingAssetPath();  // the folder of the packaged files

    // ---- for the stores, each of which is one JSON file; both say in the log what went wrong

    // False when there is none, or it is damaged.
    static bool LoadStore(const std::string& path, const ValueType& type, void* store);
    static Task<bool> SaveStore(std::string path, std::string json);
};

}  // namespace content
