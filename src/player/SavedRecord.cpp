#include "player/SavedRecord.h"

#include "assets/files/FileUtilities.h"
#include "engine/data/Files.h"
#include "engine/motion/After.h"
#include "player/profile/PlayerDataService.h"

namespace player {

using assets::FileUtilities;

namespace {

Static<std::map<std::string, std::string>> unwritten;  // by file

}  // namespace

void WriteUnwritten() {
    if (unwritten->empty()) return;
    for (const auto& [fileName, text] : std::exchange(*unwritten, {})) WriteSavedText(text, fileName);
    if (unwritten->empty()) PlayerDataService::Instance()->ForceSave(false);
}

void ReadSavedText(const std::string& fileName, const std::function<bool(const std::string&)>& read) {
    const auto isRead = [&](const std::string& name) {
        const auto text = FileUtilities::LoadFile(name);
        return text && read(FileUtilities::DecodeData(*text));
    };
    if (!FileUtilities::IsFileExist(fileName) || isRead(fileName)) return;
    const auto path = FileUtilities::GetWritablePath(fileName);
    Files::Copy(path, path + ".damaged", true);
    Log::Warning(Format("{0} is damaged and kept as {0}.damaged", fileName));
    isRead(fileName + ".last");
}

bool WriteSavedText(std::string_view text, const std::string& fileName) {
    const auto bytes = FileUtilities::EncodeData(text);
    unwritten->erase(fileName);
    if (FileUtilities::SaveFileWithPassword(bytes, fileName, "").empty()) {
        if (unwritten->empty()) AfterReal(PlayerDataService::Instance(), 20, WriteUnwritten);
        unwritten->emplace(fileName, text);
        return false;
    }
    FileUtilities::SaveFile(bytes, fileName + ".last");
    return true;
}

}  // namespace player
