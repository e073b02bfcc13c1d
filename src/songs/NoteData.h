// One note of a chart as the game plays it: when it starts, how long it is held, which lane it may take and which
// tile it becomes. Chart readers make ordered lists of them; board, star marks and tiles hold the same notes.
#pragma once
#include "engine/base/Value.h"
#include "songs/Room.h"

namespace songs::Cantivo {

// Where a name has "Dual" in it, the next note is its twin in the opposite lane.
enum class NoteDataType : int {
    Single = 0,
    Multi = 1,
    Dual_Single = 2,
    Dual_Multi = 3,
    Hold = 4,
    Slide = 5,
    Dual_Slide = 6,
    Multi_Sfx = 7,
    Dual_Multi_Sfx = 8,
    Companion_Tile = 9,
    Big_Tile = 10,
    Single_Mood_Change = 11,
    Single_Flick = 12,
    Dual_Single_Flick = 13,
    Wavy = 14,
    Trace_Tile = 15,
    Strong = 16,
    Fever = 17,
    All_Lane_Strong = 18,
    Spam = 19,
    All_Lane_Flick = 20,
    Red_Tile_Single = 21,
    Red_Tile_Multi = 22,
    Red_Tile_Dual_Single = 23,
    Red_Tile_Dual_Multi = 24,
};
void Describe(EnumBuilder<NoteDataType>& e);
bool IsDual(NoteDataType type);
bool IsOptional(NoteDataType type);  // may pass unplayed

// Times are in seconds, ticks those of the chart's file since the track's start. "Scaled" means on the time line on
// which every section of the song is as long as it sounds at its own speed.
struct NoteData {
    int noteEvent = -1;         // 1 the first note, 2k the last of section k, 2k+1 the first of section k+1
    float timeKeepSong = 0.2f;  // how long music goes on after a press where it only plays while notes are hit
    int indexTrack = 0;         // the section, from 1
    float speedBegin = 1;       // and its speed
    float timeAppear = 0;
    float timeAppearScaleApplied = 0;
    int nodeID = 0;          // the number of the note in the file
    float realDuration = 0;  // as written
    float duration = 0;      // as held: 0 for a tap
    float durationScaleApplied = 0;
    int velocity = 0;
    int laneIndex = 0;  // 0 to 3
    int noteOrder = 0;
    int mood = -1;  // none
    int laneSlider = 0;
    std::vector<int> segmentLane;              // where each part of a slide lies
    std::vector<int> segmentMidi;              // and how long it is, in ticks
    std::vector<float> segmentDurationScaled;  // and in scaled seconds
    std::vector<float> segmentNoteDuration;    // wavy and trace tiles: the drawn pieces, one more than lanes
    NoteDataType type = NoteDataType::Single;
    bool isLastNote = false;
    bool excludeFromRendering = false;
    int midiDuration = 0;
    int midiTimeOn = 0;
    bool inCompanionPhase = false;
    bool forceLanePos = false;
    int numberOfTap = 0;  // of a big tile
    bool tutorial2_firstNote = false;
    bool canCollect = false;
    Dictionary<std::string, Value> dataDic;  // "moodChangeCode": the mood that begins here

    // A note to play elsewhere or again: what this run has added to the old one stays behind.
    Shared<NoteData> Clone() const;
    std::string ToString() const;
    static void Describe(TypeBuilder<NoteData>& t);
};

struct NoteSfx {
    std::string trackName;
    float timeAppear = 0;  // since the start of its note
    float timeSyncMusic = 0;
    static void Describe(TypeBuilder<NoteSfx>& t);
};

}  // namespace songs::Cantivo
