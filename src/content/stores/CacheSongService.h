// Which file on the device holds which content of which song. Downloads enter their names here, and screens look up
// covers. The map is read once and written only by SaveData; a name in it does not promise that the file is there.
#pragma once
#include "content/Room.h"
#include "engine/base/Dictionary.h"
#include "engine/task/Task.h"

namespace content {

class CacheSongService : public Tracked {
public:
    // By song, then by slot and by content id. A slot names the file that was last downloaded for it.
    using Map = Dictionary<std::string, Dictionary<std::string, std::string>>;
    static constexpr auto CACHE_FILE_NAME = "SongIdSlotIdLocalName.maping";

    CacheSongService();

    const Map& DictionarySongIdSlotIdLocalName() const { return _dictionarySongIdSlotIdLocalName; }
    void UpdateSongIdSlotIdLocalName(const std::string& songId, const std::string& slotId, const std::string& localName,
                                     const std::string& contentId);
    // By the content id where one is given, else by the slot; "" when there is no entry. See Utils::ToSavablePath.
    std::string GetLocalFileNameBySongIdAndSlotId(const std::string& songId, const std::string& slotId,
                                                  const std::string& contentId) const;

    void SaveData();           // when it has changed
    void ClearMappingCache();  // the file alone

private:
    Task<> SaveFile();

    Map _dictionarySongIdSlotIdLocalName;
    std::string _savePath;
    bool shouldSave = false;
};

}  // namespace content
