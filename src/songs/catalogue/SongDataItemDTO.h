// A row of the song tables that are made in spreadsheets, and of the short list that says which songs are shown.
#pragma once
#include "songs/Room.h"

namespace songs {

struct CompactSongItem {
    int ID = 0;
    int LevelUnlock = 0;
    static void Describe(TypeBuilder<CompactSongItem>& t);
};

struct SongDataItemDTO {
    int ID = 0;
    std::string SongName;
    std::string SingerName;
    std::string ArtistId;  // blank in tables without this column
    int LevelUnlock = 0;
    std::string URLNoteData;
    std::string URLAudioFile;
    std::string URLPreview;
    float BeginDistanceBySecond = 1500;
    std::string Difficulty;
    std::string ActionPhase;
    std::string CoverUrl;
    std::string Genre = "All";
    std::string SquareCover;
    std::string LYK_ID;
    float NoteTimeUnit = 0;
    std::string ManualContentSpeedString = "1";
    std::string Country = "GL";
    std::string MultiDiff;
    int IsDeluxe = 0;
    std::string MoodchangeSound;
    std::string BackgroundConfig;

    // From the texts above, once they have been read.
    float ManualContentSpeed = 1;
    std::vector<std::string> SubSongIDs;
    void OnDeserialized();

    static void Describe(TypeBuilder<SongDataItemDTO>& t);
};

// Digits with single semicolons between them: how tables list the variants of a song.
bool IsIdList(std::string_view text);

}  // namespace songs
