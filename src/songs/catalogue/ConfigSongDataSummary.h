// Which catalogue holds a song, for screens that have nothing but its id. ConfigManager owns it; the main catalogue and
// the special songs enter theirs. An id belongs to whoever enters it first.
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
    explicit ConfigSongDataSimple(ConfigSongDataItem& song, SongConfigType source = SongConfigType::Main);
};

class ConfigSongDataSummary {
public:
    using Song = Shared<ConfigSongDataItem>;

    Dictionary<int, ConfigSongDataSimple> listSongDataSimple;
    Dictionary<SongConfigType, std::vector<int>> TotalIDConfig;  // what each source has entered

    Song GetSongDataItem(int id);  // none, too, when its catalogue has it no longer
    bool isSongAvailable(int id);  // a song of an album only with its album
    bool CheckSonglistAvailable(const std::vector<int>& ids);
    void CleanSongType(SongConfigType source);
    // In lower case; None stands for every source.
    std::vector<Song> ListSongDataByGenre(std::string_view genre, SongConfigType source);
    void SetIgnoreLyk(const std::vector<int>& ids);
    bool IsUsingLyk(int id) const;
    void RemoveSongFromMainList(int songId);
    void ClearData();

private:
    static Song SongOfAmazon(int id);
};

}  // namespace songs
