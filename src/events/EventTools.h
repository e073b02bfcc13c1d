// What several live events ask of the game: its clock, whether it has started, and which songs can still be won.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Shared.h"
#include "events/Room.h"

namespace songs {
class ConfigSongDataItem;
}

namespace events {

using SongRow = Shared<songs::ConfigSongDataItem>;

// The game's clock ends with every scene, so it is asked anew each time.
DateTime GameTimeNow();
DateTime EndOfGameDay();  // 23:59:59.999

// The loading bar is full: the player's services, the catalogue and the remote config are there. Asking makes none.
bool HasGameLoaded();

SongRow CatalogueSong(int id);  // none when it is not there
// In the order of the catalogue.
std::vector<SongRow> LockedSongs();

// The last part of an absolute address, unescaped. "" where that would be no name of a file in one folder.
std::string FileNameOfUrl(std::string_view url);

}  // namespace events
