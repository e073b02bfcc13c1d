// Charts whose main track is called "main": every long note that runs into others is a slide, and the board chooses
// most lanes anew at each play.
#pragma once
#include "songs/charts/AMidiParser.h"

namespace songs {

class MidiParserDefault : public AMidiParser {
public:
    using AMidiParser::AMidiParser;

    void Init(const MidiTrack* mainTrack, const MidiTrack* supportTrack, const MidiTrack* relationTrack,
              const MidiTrack* motifTrack) override;
    void GenerateGameModeME(NoteList& notes) override;
    void CheckTutorials(NoteList& notes) override;

protected:
    bool IsLaneForced(int tick) const override;

private:
    std::vector<int> motifTicks;  // of the notes that keep their lanes
};

}  // namespace songs
