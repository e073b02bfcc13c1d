// Files that the game keeps: whole files in the save folder by name, as text or bytes, enciphered where a save must not
// be edited. Records go through GenericSaveLoad, which stores them as enciphered JSON:
//
//     GenericSaveLoad::SaveObjectToFile(*playerData, "player_data");
//     auto saved = GenericSaveLoad::LoadObjectFromFile<PlayerDataModel>("player_data");
//
// A save that is interrupted leaves the old file. Nothing here shows a message: what fails is logged, and the answer is
// none. Callable from any thread.
#pragma once
#include "assets/Room.h"
#include "engine/data/Record.h"

namespace assets {

// Names lie in the save folder, unless a path is said to be complete. They may have folders ("songs/12.mid"); one that
// leads out of the save folder is refused.
class FileUtilities {
public:
    static constexpr std::string_view resource = "GameCachedData";  // packaged first copies of saved files

    static std::string GetWritablePath(std::string_view relativeFilePath);  // "" for a refused one
    // Where a download is kept, by the last part of its address: in a folder where no name is that of a saved game.
    static std::string GetWritablePathFromUrl(std::string_view url);
    static bool IsFileExist(std::string_view filePath, bool isAbsolutePath = false);
    static bool IsDirectoryExist(std::string_view filePath, bool isAbsolutePath = false);
    static std::vector<std::string> GetFilesInDirectory(std::string_view filePath, bool isAbsolutePath = false);

    // Gives the path that was written, "" when that failed.
    static std::string SaveFile(std::string_view bytes, std::string_view filePath, bool isAbsolutePath = false);
    static std::optional<std::string> LoadFile(std::string_view filePath, bool isAbsolutePath = false);
    static void DeleteFile(std::string_view filePath, bool isAbsolutePath = false);

    // With the game's own key.
    static std::string EncodeData(std::string_view rawText);
    static std::string DecodeData(std::string_view encodeText);  // a text that was never encoded comes back as it is

    // With a key of the caller's, or none. Comes back when the disk has it, which takes milliseconds: for what must
    // survive an empty battery, not for downloads.
    static std::string SaveFileWithPassword(std::string_view content, std::string_view filePath,
                                            std::string_view password, bool isAbsolutePath = false);
    static std::optional<std::string> LoadFileWithPassword(std::string_view filePath, std::string_view password,
                                                           bool isAbsolutePath = false);

    template <class T>
    static std::string JsonSerialize(const T& data) {
        return WriteRecord(data);
    }
    // False leaves the data as it was. Lists and maps take the place of those that the record is made with.
    template <class T>
    static bool JsonDeserialize(std::string_view json, T& data) {
        T read;
        std::string problem;
        if (!ReadRecord(json, read, {.problem = &problem})) return ReportUnread(TypeName<T>(), problem);
        data = std::move(read);
        return true;
    }

    template <class T>
    static void SerializeObjectToFile(const T& data, std::string_view fileName, std::string_view password = "",
                                      bool isAbsolutePath = false) {
        SaveFileWithPassword(WriteRecord(data), fileName, password, isAbsolutePath);
    }
    template <class T>
    static std::optional<T> DeserializeObjectFromFile(std::string_view fileName, std::string_view password = "",
                                                      bool isAbsolutePath = false) {
        return Parse<T>(LoadFileWithPassword(fileName, password, isAbsolutePath), fileName);
    }
    template <class T>
    static std::optional<T> DeserializeObjectFromResource(std::string_view fileName, std::string_view password = "") {
        return Parse<T>(LoadResource(fileName, password), fileName);
    }
    // The packaged first copy, put where the saved one belongs.
    static void SaveFileFromResources(std::string_view fileName);

    // A name that every disk takes, for what players and servers call things.
    static std::string SanitizeFileName(std::string_view fileName);
    static std::string StripVietnameseAccent(std::string_view text);

    // For a file whose content could not be read.
    static void ReportDamaged(std::string_view fileName);

private:
    static std::string Path(std::string_view filePath, bool isAbsolutePath);
    static std::optional<std::string> LoadResource(std::string_view fileName, std::string_view password);
    static bool ReportUnread(std::string_view type, std::string_view problem);

    template <class T>
    static std::optional<T> Parse(const std::optional<std::string>& text, std::string_view fileName) {
        std::optional<T> data;
        if (text && !JsonDeserialize(*text, data.emplace())) {
            ReportDamaged(fileName);
            data.reset();
        }
        return data;
    }
};

class GenericSaveLoad {
public:
    template <class T>
    static void SaveObjectToFile(const T& data, std::string_view fileName) {
        SaveTextToFile(WriteRecord(data), fileName);
    }
    // A missing file gives a new record, a damaged one none.
    template <class T>
    static std::optional<T> LoadObjectFromFile(std::string_view fileName) {
        const auto text = GetStringFromFile(fileName);
        std::optional<T> data(std::in_place);
        if (text.empty() && IsNew(fileName)) return data;
        if (!FileUtilities::JsonDeserialize(text, *data)) {
            FileUtilities::ReportDamaged(fileName);
            data.reset();
        }
        return data;
    }
    template <class T>
    static std::optional<T> LoadObjectFromString(std::string_view json) {
        std::optional<T> data(std::in_place);
        if (!FileUtilities::JsonDeserialize(json, *data)) data.reset();
        return data;
    }
    template <class T>
    static std::string GetStringFromObject(const T& data) {
        return WriteRecord(data);
    }
    static void SaveTextToFile(std::string_view data, std::string_view fileName);
    static std::string GetStringFromFile(std::string_view fileName);  // "" when there is none
    static std::string LoadTextFromFile(std::string_view fileName);   // of a file that holds one JSON text

private:
    static bool IsNew(std::string_view fileName);
};

}  // namespace assets
