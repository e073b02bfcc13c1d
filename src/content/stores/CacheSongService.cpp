/*
 * Finds the local file name for a song's slot or content id. The map is loaded at construction,
 * changed in memory as names come in, and written when SaveData finds the flag set.
 */
#include "content/stores/CacheSongService.h"

#include "content/client/LykDebug.h"
#include "content/client/Utils.h"
#include "content/stores/FileService.h"
#include "engine/data/Record.h"

namespace content {

CacheSongService::CacheSongService() : _savePath(Utils::ToSavablePath(CACHE_FILE_NAME)) {
    FileService::LoadStore(_savePath, ValueTypeOf<Map>(), &_dictionarySongIdSlotIdLocalName);
}

void CacheSongService::UpdateSongIdSlotIdLocalName(const std::string& songId, const std::string& slotId,
                                                   const std::string& localName, const std::string& contentId) {
    auto& names = _dictionarySongIdSlotIdLocalName[songId];
    names.Set(slotId, localName);
    // One name goes under two keys. A later download for the slot replaces the slot's entry, while
    // the old content id still finds its own file.
    if (!contentId.empty()) names.Set(contentId, localName);
    shouldSave = true;
}

std::string CacheSongService::GetLocalFileNameBySongIdAndSlotId(const std::string& songId, const std::string& slotId,
                                                                const std::string& contentId) const {
    // No falling back from content id to slot, since the slot may by now name another content's
    // file.
    const auto& key = contentId.empty() ? slotId : contentId;
    const auto* names = _dictionarySongIdSlotIdLocalName.Find(songId);
    const auto* name = names ? names->Find(key) : nullptr;
    if (name && Utils::IsDownloadName(*name)) return *name;
    LykDebug::Warning("Get local songId music files encountered an error : no file of " + songId + " for " + key);
    return {};
}

void CacheSongService::SaveData() {
    // Cleared before the write starts, so an update made meanwhile sets it again and the next
    // SaveData writes it.
    if (std::exchange(shouldSave, false)) SaveFile();
}

Task<> CacheSongService::SaveFile() {
    // A failed write marks the map as changed again, so the next SaveData retries.
    if (!co_await FileService::SaveStore(_savePath, WriteRecord(_dictionarySongIdSlotIdLocalName))) shouldSave = true;
}

void CacheSongService::ClearMappingCache() { FileService::DeleteFile(_savePath); }

}  // namespace content
