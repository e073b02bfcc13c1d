// Which newer kinds of tiles a chart may become, for this player. Off, their notes become plain tiles.
#pragma once
#include "songs/Room.h"

namespace songs {

struct ChartRules {
    bool intensity = false;  // pairs of tiles on accents
    bool companionTile = false;
    bool sliderTile = false;
    bool bigTile = false;
    bool longDotTile = false;
    bool tempoFollow = false;  // the board scrolls with the tempo
    bool moodChange = false;
    bool forceMotif = false;  // all notes keep the lanes of the chart

    bool allLaneStrong = false;
    bool replaceStrongNoteWithSingle = true;
    bool allLaneFlickNote = false;
    bool spamNote = false;
    bool wavyAndFlickNote = false;
    bool traceNote = false;

    // From the game's settings and feature flags.
    static ChartRules Current();
};

}  // namespace songs
