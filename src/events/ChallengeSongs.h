// What challenges and the note collection ask of the catalogue, and how they start and give songs.
#pragma once
#include "events/Room.h"
#include "player/PlayModes.h"
#include "player/profile/SongRecords.h"
#include "songs/ConfigSongDataItem.h"

namespace events {

class ChallengeSongs {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    static std::vector<Song> All();  // in the catalogue's order, without the player's own
    static Song Find(int id);
    static Song Find(const std::string& id) { return Find(ParseInt(id).value_or(0)); }
    static int DifficultyIndex(const Song& song);  // 1 easy to 6 hell; 0 for any other

    static void Play(const Song& song, player::GAME_PLAY_MODE mode, const std::string& from);
    // For good, and saved at once. A song that was only tried has a record already; one that was won keeps its method.
    static void Give(const Song& song, player::UNLOCK_METHOD method);
};

}  // namespace events
