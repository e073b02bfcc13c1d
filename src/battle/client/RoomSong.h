// Between a room's song and the catalogue row that boards, loaders and previews take.
#pragma once
#include "battle/client/DataSongInfor.h"

namespace songs {
class ConfigSongDataItem;
}

namespace battle {

// A new row. A link that the own catalogue does not have for that id is cached under a hash of itself, so that another
// player can neither name a file on this device nor put his own in the place of one of the game's songs.
Shared<songs::ConfigSongDataItem> RowOfRoomSong(const DataSongInfor& song);

DataSongInfor RoomSongOfRow(const songs::ConfigSongDataItem& row);

}  // namespace battle
