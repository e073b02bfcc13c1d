// Which catalogue holds a song, for screens that have nothing but its id. ConfigManager owns it; every catalogue enters
// its songs. A face: it keeps what it is given.
#pragma once
#include "songs/ConfigSongDataItem.h"

namespace songs {

struct ConfigSongDataSimple {
    int ID = 0;
    std::string songName;
    std::string singerName;
    std::string genre;  // in lower case
    SongTypes songUnlockType = SongTypes::NONE;
    SongConfigType songConfigType = SongConfigType::Main;
    bool ignoreLyk = false;  // not to be asked of the content service
    std::string singerID;
    std::string lykId;
    std::string countryCode;

    ConfigSongDataSimple() = default;
    explicit ConfigSongDataSimple(ConfigSongDataItem& song);
};

class ConfigSongDataSummary {
public:
    using Song = Shared<ConfigSongDataItem>;

    Dictionary<int, ConfigSongDataSimple> listSongDataSimple;
    Dictionary<SongConfigType, std::vector<int>> TotalIDConfig;  // what each source has entered

    Song GetSongDataItem(int id);
    bool isSongAvailable(int id);
    bool CheckSonglistAvailable(const std::vector<int>& ids);
    void CleanSongType(SongConfigType source);
    std::vector<Song> ListSongDataByGenre(std::string_view genre, SongConfigType source);
    void SetIgnoreLyk(const std::vector<int>& ids);
    bool IsUsingLyk(int id) const;
    void RemoveSongFromMainList(int songId);
    void ClearData();
};

}  // namespace songs
