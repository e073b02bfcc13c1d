// Turns the tracks of a chart file into the notes that the game plays. Which parser reads a chart follows from the
// name of its main track.
#pragma once
#include "engine/base/Event.h"
#include "engine/data/Midi.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/NoteData.h"

namespace songs {

// Notes share their records with everybody who holds the chart.
using NoteList = std::vector<Shared<Cantivo::NoteData>>;
using SpeedList = std::vector<Vector2>;  // from a time on, a speed

class IMidiParser {
public:
    virtual ~IMidiParser() = default;

    // Raises one of the last two before it returns, or throws what is wrong with the chart.
    virtual void ParseDataME(const Shared<ConfigSongDataItem>& songItem, const MidiFile& songFile,
                             const std::vector<MidiEvent>& tempoEvents, Callback<float, NoteList> OnProgress,
                             Callback<NoteList, SpeedList> OnComplete, Callback<std::string> OnError) = 0;
    // Tracks that the chart lacks are null, all but the main one. They have to outlive the parsing.
    virtual void Init(const MidiTrack* mainTrack, const MidiTrack* supportTrack, const MidiTrack* relationTrack,
                      const MidiTrack* motifTrack) = 0;
    virtual void GenerateGameModeME(NoteList& notes) = 0;
    // Marks where the sections of the song begin and end.
    virtual void GenerateNoteEvent(NoteList& notes, const Shared<ConfigSongDataItem>& songItem) = 0;
    virtual MidiTrack CombineTracks(const std::vector<MidiTrack>& tracks) = 0;
    virtual void CheckTutorials(NoteList& notes) = 0;
};

}  // namespace songs
