// A face as far as protection goes: texts are stored as they are, and names are not cleaned.
#include "assets/files/FileUtilities.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"

namespace assets {

std::string FileUtilities::GetWritablePath(std::string_view relativeFilePath) {
    return Files::Persistent(relativeFilePath);
}

std::string FileUtilities::GetWritablePathFromUrl(std::string_view url) {
    auto name = Replace(url.substr(url.rfind('/') + 1), ".txt", "");
    for (auto& letter : name)
        if (letter == '?' || letter == '=' || letter == '&') letter = '_';
    return GetWritablePath(name);
}

std::string FileUtilities::Path(std::string_view filePath, bool isAbsolutePath) {
    return isAbsolutePath ? std::string(filePath) : GetWritablePath(filePath);
}

bool FileUtilities::IsFileExist(std::string_view filePath, bool isAbsolutePath) {
    return !filePath.empty() && Files::Exists(Path(filePath, isAbsolutePath));
}

bool FileUtilities::IsDirectoryExist(std::string_view filePath, bool isAbsolutePath) {
    return !filePath.empty() && Files::Info(Path(filePath, isAbsolutePath)).isFolder;
}

std::vector<std::string> FileUtilities::GetFilesInDirectory(std::string_view filePath, bool isAbsolutePath) {
    const auto folder = Path(filePath, isAbsolutePath);
    auto names = Files::List(folder);
    for (auto& name : names) name = folder + "/" + name;
    return names;
}

std::string FileUtilities::SaveFile(std::string_view bytes, std::string_view filePath, bool isAbsolutePath) {
    if (filePath.empty()) return {};
    const auto path = Path(filePath, isAbsolutePath);
    const auto written = Files::Save(path, bytes);
    if (!written) Log::Error("Loi khi save file: " + written.message + ", filePath: " + std::string(filePath));
    return written ? path : std::string();
}

std::optional<std::string> FileUtilities::LoadFile(std::string_view filePath, bool isAbsolutePath) {
    if (!IsFileExist(filePath, isAbsolutePath)) return std::nullopt;
    auto file = Files::Read(Path(filePath, isAbsolutePath));
    if (file) return std::move(file.bytes);
    Log::Warning(file.message);
    return std::nullopt;
}

void FileUtilities::DeleteFile(std::string_view filePath, bool isAbsolutePath) {
    if (!filePath.empty()) Files::Delete(Path(filePath, isAbsolutePath));
}

std::string FileUtilities::EncodeData(std::string_view rawText) { return std::string(rawText); }
std::string FileUtilities::DecodeData(std::string_view encodeText) { return std::string(encodeText); }

std::string FileUtilities::SaveFileWithPassword(std::string_view content, std::string_view filePath, std::string_view,
                                                bool isAbsolutePath) {
    return SaveFile(content, filePath, isAbsolutePath);
}

std::optional<std::string> FileUtilities::LoadFileWithPassword(std::string_view filePath, std::string_view,
                                                               bool isAbsolutePath) {
    return LoadFile(filePath, isAbsolutePath);
}

std::optional<std::string> FileUtilities::LoadResource(std::string_view fileName, std::string_view) {
    const auto path = Files::Packaged(std::string(resource).append("/").append(fileName));
    if (path.empty()) return std::nullopt;
    return Files::Read(path).bytes;
}

void FileUtilities::SaveFileFromResources(std::string_view fileName) {
    if (const auto bytes = LoadResource(fileName, "")) SaveFile(*bytes, fileName);
}

bool FileUtilities::ReportUnread(std::string_view type) {
    Log::Info("fail when try parse data, type: " + std::string(type));
    return false;
}

std::string FileUtilities::SanitizeFileName(std::string_view fileName) { return std::string(fileName); }
std::string FileUtilities::StripVietnameseAccent(std::string_view text) { return std::string(text); }

void GenericSaveLoad::SaveTextToFile(std::string_view data, std::string_view fileName) {
    FileUtilities::SaveFile(FileUtilities::EncodeData(data), fileName);
}

std::string GenericSaveLoad::GetStringFromFile(std::string_view fileName) {
    const auto text = FileUtilities::LoadFile(fileName);
    return text ? FileUtilities::DecodeData(*text) : std::string();
}

std::string GenericSaveLoad::LoadTextFromFile(std::string_view fileName) {
    return LoadObjectFromString<std::string>(GetStringFromFile(fileName)).value_or("");
}

}  // namespace assets
