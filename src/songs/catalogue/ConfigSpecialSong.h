// Songs that are given as rewards, each in certain countries.
#pragma once
#include "config/tables/GConfigDataTable.h"
#include "songs/ConfigSongDataItem.h"

namespace songs {

class ConfigSpecialSongItem {
public:
    int index = 0;
    int id = 0;
    std::string name;
    std::string author;
    std::string type;
    int value = 0;
    std::string country;  // "all", or codes
    int isLocal = 0;
    int versionMidi = 0;
    int versionMP3 = 0;
    std::string midiURL;
    std::string mp3URL;
    std::string previewURL;
    int isCrypto = 0;
    float speedIncreaseLoop = 0;
    std::string songTrackClip;
    std::string songTrackSpeed;
    int beginDistanceBySecond = 0;
    int startDistance = 0;
    int category = 0;
    std::string actionPhase;
    bool isChangePitch = false;
    std::string coverURL;
    std::string lykID;

    Shared<ConfigSongDataItem> GetSongItem();  // made once
    bool SongIsContry(std::string_view code) const;

    static void Describe(TypeBuilder<ConfigSpecialSongItem>& t);

private:
    Shared<ConfigSongDataItem> songItemModel;
};

class ConfigSpecialSong : public config::GConfigDataTable<ConfigSpecialSongItem> {
public:
    ConfigSpecialSong() : GConfigDataTable("ConfigSpecialSong") {}

    SongConfigType mSongType = SongConfigType::Special;

    // Only what is offered where the player is:
    const Rows& GetSongSpecialDataItems();  // by their index
    std::vector<Shared<ConfigSongDataItem>> GetFavoriteSongs();
    Row GetSongDataById(int id);

    void SummarySongID();  // enters all of them, in place of songs with the same ids

private:
    void OnDataLoaded() override { RebuildIndexField<&ConfigSpecialSongItem::id>(); }
    Rows Offered() const;

    std::optional<Rows> sorted_list;
};

}  // namespace songs
