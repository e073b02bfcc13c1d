// The songs that the player has imported, as they are saved.
#pragma once
#include "songs/ConfigSongDataItem.h"

namespace songs {

struct LocalSongItem : DataItemSongList {
    LocalSongItem() : DataItemSongList(ItemSongType::LOCAL_SONG) {}

    int id = 0;
    int index = 0;  // its place in the pack, from 1; not saved
    std::string songName;
    std::string urlNoteData;   // always empty
    std::string urlAudioFile;  // "file://" and the path
    std::string songTrackClip;

    // The row by which it is shown and played, made at the first use. No catalogue has it.
    const Shared<songs::ConfigSongDataItem>& ConfigSongDataItem();
    static void Describe(TypeBuilder<LocalSongItem>& t);

private:
    Shared<songs::ConfigSongDataItem> configSongDataItem;
};

struct LocalSongPackData : DataItemSongList {
    LocalSongPackData() : DataItemSongList(ItemSongType::LOCAL_SONG_PACK) {}

    bool isExpanded = false;  // neither is saved
    int index = 0;
    std::vector<Shared<LocalSongItem>> songDataItems;  // the newest first

    static void Describe(TypeBuilder<LocalSongPackData>& t);
};

}  // namespace songs
