// Songs as gifts of levels, notes, shards and the week: which are still left to be won. For a player who has them all,
// coins take their place.
#pragma once
#include <string>
#include <vector>

#include "songs/ConfigSongDataItem.h"
#include "songs/Room.h"

namespace songs {

class SongGift {
public:
    using Song = Shared<ConfigSongDataItem>;

    // Not open for good, in the catalogue's order; the song of the day, which is locked again tomorrow, comes last.
    static std::vector<Song> Left();
    static std::vector<Song> LeftForCoins();  // what notes and shards win
    static bool IsAnyLeft();
    static bool IsAnyLeftForCoins();
    // The price of a song; 0 where the game has no wallet.
    static int CoinsInstead();
    static int PayCoinsInstead(const std::string& promisedBy) { return Pay(CoinsInstead(), promisedBy); }
    static int Pay(int coins, const std::string& promisedBy);  // gives how many
};

}  // namespace songs
