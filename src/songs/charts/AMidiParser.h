// What charts of both styles have in common: their notes, moods and speeds as they stand in the file. How the notes
// become tiles, each style tells itself. A parser reads one chart.
#pragma once
#include "songs/charts/ChartEvents.h"
#include "songs/charts/ChartRules.h"
#include "songs/charts/IMidiParser.h"

namespace songs {

class AMidiParser : public IMidiParser {
public:
    // How notes are numbered: four main strings, and four for a second hand that accompanies them.
    static constexpr int NOTE_MAIN = 96;
    static constexpr int NOTE_SUPPORT = 84;

    explicit AMidiParser(const ChartRules& rules) : rules(rules) {}

    void ParseDataME(const Shared<ConfigSongDataItem>& songItem, const MidiFile& songFile,
                     const std::vector<MidiEvent>& tempoEvents, Callback<float, NoteList> OnProgress,
                     Callback<NoteList, SpeedList> OnComplete, Callback<std::string> OnError) override;
    void Init(const MidiTrack* mainTrack, const MidiTrack* supportTrack, const MidiTrack* relationTrack,
              const MidiTrack* motifTrack) override;
    void GenerateNoteEvent(NoteList& notes, const Shared<ConfigSongDataItem>& songItem) override;
    MidiTrack CombineTracks(const std::vector<MidiTrack>& tracks) override { return MergeTracks(tracks); }

protected:
    virtual bool IsLaneForced(int tick) const = 0;
    // Kinds that are told apart only once the sections are marked.
    virtual void GenerateNGENote(NoteList&) {}

    // Some kinds of tiles are explained when a player first meets them.
    struct Tutorial {
        int number;
        std::vector<Cantivo::NoteDataType> kinds;
    };
    static void QueueTutorials(const NoteList& notes, const std::vector<Tutorial>& tutorials);

    const ChartRules rules;
    const MidiTrack* mainTrack = nullptr;
    const MidiTrack* supportTrack = nullptr;
    const MidiTrack* motifTrack = nullptr;
    const MidiTrack* relationTrack = nullptr;

private:
    std::vector<Vector2> ReadMoods(const std::vector<MidiEvent>& events, const TempoMap& tempo,
                                   const class SongSections& sections) const;
    SpeedList ReadSpeeds(const TempoMap& tempo) const;
    NoteList ReadChart(const std::vector<MidiEvent>& events, const TempoMap& tempo, const SongSections& sections) const;
};

}  // namespace songs
