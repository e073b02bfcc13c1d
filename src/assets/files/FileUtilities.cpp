/*
 * Reads and writes files, by default in the save folder, and enciphers their texts where asked.
 * Names become paths in Path, and an empty path for a refused name ends a read or write before the
 * disk is touched. There are two separate protections: a caller's password, handled by
 * SaveFileWithPassword and Decipher, and the game's own key, handled by EncodeData and DecodeData.
 * GenericSaveLoad uses the second for its records.
 */
#include "assets/files/FileUtilities.h"

#include "app/StringExtensions.h"
#include "app/kit/FileUtils.h"
#include "assets/files/Encryption.h"
#include "config/GameConst.h"
#include "engine/base/Log.h"
#include "engine/data/Files.h"

namespace assets {

namespace {

// Turns the result of a write into what the save methods answer: the path, or an empty text after
// logging the failure.
std::string Written(const FileResult& result, const std::string& path, std::string_view name) {
    if (result) return path;
    Log::Error("Loi khi save file: " + result.message + ", filePath: " + std::string(name));
    return {};
}

std::optional<std::string> Decipher(std::string text, std::string_view password, std::string_view fileName) {
    if (password.empty()) return text;
    // A text that cannot be deciphered goes on as it is, so a file saved without a password still
    // loads when one is given. Only an empty outcome counts as a failure.
    auto plain = Encryption::Decrypt(text, password).value_or(text);
    if (!plain.empty()) return plain;
    Log::Warning("Can't decrypt file " + std::string(fileName));
    return std::nullopt;
}

}  // namespace

// ---- names

std::string FileUtilities::GetWritablePath(std::string_view relativeFilePath) {
    auto path = Files::Inside(Files::Persistent(), relativeFilePath);
    // An empty name is not reported, only one that leads out of the folder.
    if (path.empty() && !relativeFilePath.empty())
        Log::Error("not in the save folder: " + std::string(relativeFilePath));
    return path;
}

std::string FileUtilities::GetWritablePathFromUrl(std::string_view url) {
    return app::FileUtils().GetWritablePathFromUrl(url);
}

std::string FileUtilities::Path(std::string_view filePath, bool isAbsolutePath) {
    return isAbsolutePath ? std::string(filePath) : GetWritablePath(filePath);
}

std::string FileUtilities::SanitizeFileName(std::string_view fileName) {
    return StripVietnameseAccent(app::FileUtils().SanitizeFileName(fileName));
}

std::string FileUtilities::StripVietnameseAccent(std::string_view text) {
    return app::StringExtensions::StripVietnameseAccent(text);
}

// ---- whole files

bool FileUtilities::IsFileExist(std::string_view filePath, bool isAbsolutePath) {
    const auto info = Files::Info(Path(filePath, isAbsolutePath));
    // A folder of that name does not count as a file.
    return info.exists && !info.isFolder;
}

bool FileUtilities::IsDirectoryExist(std::string_view filePath, bool isAbsolutePath) {
    return Files::Info(Path(filePath, isAbsolutePath)).isFolder;
}

std::vector<std::string> FileUtilities::GetFilesInDirectory(std::string_view filePath, bool isAbsolutePath) {
    const auto folder = Path(filePath, isAbsolutePath);
    if (folder.empty()) return {};
    auto names = Files::List(folder);
    // The names become whole paths, so whoever passes them back to these methods must set
    // isAbsolutePath.
    for (auto& name : names) name = folder + "/" + name;
    return names;
}

std::string FileUtilities::SaveFile(std::string_view bytes, std::string_view filePath, bool isAbsolutePath) {
    const auto path = Path(filePath, isAbsolutePath);
    return path.empty() ? path : Written(Files::Write(path, bytes), path, filePath);
}

std::optional<std::string> FileUtilities::LoadFile(std::string_view filePath, bool isAbsolutePath) {
    const auto path = Path(filePath, isAbsolutePath);
    if (path.empty()) return std::nullopt;
    auto file = Files::Read(path);
    // The move is written out because a member of a local is otherwise copied on return, and files
    // may be large.
    if (file) return std::move(file.bytes);
    // A missing file is an ordinary case and stays silent; other failures are logged. The caller
    // gets none for both.
    if (file.failure != FileFailure::Missing) Log::Warning(file.message);
    return std::nullopt;
}

void FileUtilities::DeleteFile(std::string_view filePath, bool isAbsolutePath) {
    // Deleting a file that is not there is no error, and this check also keeps a folder from being
    // deleted by its name.
    if (!IsFileExist(filePath, isAbsolutePath)) return;
    const auto deleted = Files::Delete(Path(filePath, isAbsolutePath));
    if (!deleted) Log::Error(deleted.message);
}

void FileUtilities::SaveFileFromResources(std::string_view fileName) {
    // Without a packaged copy nothing is written; with one, a saved file of the same name is
    // replaced.
    if (const auto bytes = LoadResource(fileName, "")) SaveFile(*bytes, fileName);
}

std::optional<std::string> FileUtilities::LoadResource(std::string_view fileName, std::string_view password) {
    const auto path = Files::Packaged(std::string(resource).append("/").append(fileName));
    if (path.empty()) return std::nullopt;
    return Decipher(Files::Read(path).bytes, password, fileName);
}

// ---- protection

std::string FileUtilities::EncodeData(std::string_view rawText) {
    return config::GameConst::IsEncypt ? Encryption::Encrypt(rawText, config::GameConst::SecretKey())
                                       : std::string(rawText);
}

std::string FileUtilities::DecodeData(std::string_view encodeText) {
    std::optional<std::string> plain;
    if (config::GameConst::IsEncypt) plain = Encryption::Decrypt(encodeText, config::GameConst::SecretKey());
    // A text that does not decipher comes back unchanged, so files written while IsEncypt was off
    // still load when it is on. The reverse does not hold: with it off, an enciphered text comes
    // back enciphered.
    return plain.value_or(std::string(encodeText));
}

std::string FileUtilities::SaveFileWithPassword(std::string_view content, std::string_view filePath,
                                                std::string_view password, bool isAbsolutePath) {
    const auto path = Path(filePath, isAbsolutePath);
    if (path.empty()) return path;
    // Both branches become a string_view, and the enciphered text is a temporary that lives only
    // to the end of this statement. Storing the view in a variable first would leave it pointing
    // at freed memory.
    return Written(Files::Save(path, password.empty() ? content : Encryption::Encrypt(content, password)), path,
                   filePath);
}

std::optional<std::string> FileUtilities::LoadFileWithPassword(std::string_view filePath, std::string_view password,
                                                               bool isAbsolutePath) {
    auto text = LoadFile(filePath, isAbsolutePath);
    if (text) return Decipher(std::move(*text), password, filePath);
    return std::nullopt;
}

// ---- records

bool FileUtilities::ReportUnread(std::string_view type, std::string_view problem) {
    Log::Error("fail when try parse data, type: " + std::string(type) + ", " + std::string(problem));
    // The constant answer lets JsonDeserialize log and fail in one statement.
    return false;
}

void FileUtilities::ReportDamaged(std::string_view fileName) {
    Log::Error("Failed to de-serialize object for file " + std::string(fileName));
}

// A file that is there but could not be read is none: a new record would soon be saved over it.
bool GenericSaveLoad::IsNew(std::string_view fileName) {
    // A file of size 0 counts as new and gives a default record; one with content that cannot be
    // read gives none.
    if (Files::Info(FileUtilities::GetWritablePath(fileName)).size > 0) return false;
    Log::Info(std::string(fileName) + " not exist, create default");
    return true;
}

void GenericSaveLoad::SaveTextToFile(std::string_view data, std::string_view fileName) {
    // EncodeData applies the game's key here and GetStringFromFile undoes it with DecodeData, so
    // the two must change together.
    FileUtilities::SaveFileWithPassword(FileUtilities::EncodeData(data), fileName, "");
}

std::string GenericSaveLoad::GetStringFromFile(std::string_view fileName) {
    const auto text = FileUtilities::LoadFile(fileName);
    // Missing, unreadable and empty files all give an empty text; LoadObjectFromFile needs IsNew
    // to tell them apart.
    return text && !text->empty() ? FileUtilities::DecodeData(*text) : std::string();
}

std::string GenericSaveLoad::LoadTextFromFile(std::string_view fileName) {
    const auto json = GetStringFromFile(fileName);
    std::string text;
    // The file holds a JSON string, so "abc" in quotes gives abc without them. A missing file
    // gives an empty text in silence, a damaged one the same with an error in the log.
    if (!json.empty() && !FileUtilities::JsonDeserialize(json, text)) FileUtilities::ReportDamaged(fileName);
    return text;
}

}  // namespace assets
