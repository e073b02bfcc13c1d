// A song is played in sections, each with a speed of its own: they tell a note when it is due, and the board's star
// marks where one ends.
#pragma once
#include "songs/charts/IMidiParser.h"

namespace songs {

class SongSections {
public:
    // Throws when the song has none, or one without a speed. The row has to outlive this.
    explicit SongSections(ConfigSongDataItem& song);

    // On the line on which every section is as long as it sounds.
    float Scaled(float time) const;
    // Begins the note at this time of the song; how long it is held is set before.
    void Place(Cantivo::NoteData& note, float time) const;

private:
    const std::vector<float>& begins;
    const std::vector<float>& speeds;
    const std::vector<float>& scaled;
};

// Marks the first and the last note of each section; a chart's very last mark may stand on a pair.
void GenerateNoteEvent(NoteList& notes, ConfigSongDataItem& song);

}  // namespace songs
