// The store of the player's own songs, and of what they have marked and reached in them. The start reads it where the
// feature is on, and every change is saved as all progress is (Saves.h). No song is ever removed, and each has a copy
// of its music in the save folder.
#pragma once
#include "songs/own/LocalSongPackData.h"

namespace player {
struct PlayerSongModel;
}

namespace songs {

class LocalSong {
public:
    static constexpr int START_ID = 100000;  // so one id is another song on every device
    static constexpr const char* FILE_PATH = "localSongPack";
    static constexpr const char* PLAYER_DATA_FILE_PATH = "localSongPlayerData";

    struct LocalSongPlayerData {
        std::vector<Shared<player::PlayerSongModel>> songs;
        std::vector<int> favoritedSongs;  // in the order in which they were marked
        static void Describe(TypeBuilder<LocalSongPlayerData>& t);
    };

    static bool IsActiveLocalSong();
    static void Init();
    // Both are none before Init.
    static const Shared<songs::LocalSongPackData>& LocalSongPackData() { return *_localSongPackData; }
    static const Shared<LocalSongPlayerData>& PlayerData() { return *playerData; }

    static bool IsExist(std::string_view audioPath) { return bool(Find(audioPath)); }
    // Takes over the notes that AudioNoteGenerator has found in that file, and announces LocalSongDataChanged. Gives
    // the song, also one that was there; none for an empty path.
    static Shared<LocalSongItem> AddLocalSong(const std::string& audioPath);
    // The list survives an empty battery, and the music that it names must, too. The game does not wait for the disk.
    static void SettleMusic(std::string copy);

    static bool IsFavorite(int id);
    static void SetFavorite(int id, bool favorite);

    // Runs are booked in the profile, as those of any song: a record is here only when the file has brought it.
    static Shared<player::PlayerSongModel> GetSongData(int id);
    static bool UpdateSongData(int id, int crown, int star, int score, bool isWatchRewarded);  // whether it changed

    static std::string Load(const std::string& fileName);  // the newest whole JSON; "" when there is none
    static bool Save();

private:
    static Shared<LocalSongItem> Find(std::string_view audioPath);
    static void SavePlayerData();

    static inline Static<Shared<songs::LocalSongPackData>> _localSongPackData;
    static inline Static<Shared<LocalSongPlayerData>> playerData;
};

}  // namespace songs
