// Charts whose main track is called "main2", the newer style: all notes keep the lanes of the chart, and there are
// flicks, wavy and traced tiles and tiles over all lanes. Only the strongest notes slide.
#pragma once
#include "songs/charts/AMidiParser.h"

namespace songs {

class NoteShaping;

class MidiParserMainTrack2 : public AMidiParser {
public:
    using AMidiParser::AMidiParser;

    void GenerateGameModeME(NoteList& notes) override;
    void CheckTutorials(NoteList& notes) override;

protected:
    bool IsLaneForced(int) const override { return true; }
    void GenerateNGENote(NoteList& notes) override;

private:
    bool TryMergeAllLaneStrongNote(NoteShaping& notes, int at) const;
    bool TryMergeAllLaneFlickNote(NoteShaping& notes, int at) const;
    bool TryMergeSpamNote(NoteShaping& notes, int at) const;
    void GenerateNotSpecialNote(NoteShaping& notes, int at, int last) const;
    void GenerateWavyNote(NoteShaping& notes, int at, int last) const;
    void GenerateTraceNote(NoteShaping& notes, int at, int last) const;
};

}  // namespace songs
