// Small charts for tests, as texts: the name of a track, then its notes, each with tick, length, number and velocity.
// The pace is that of two quarters a second with 480 ticks each, unless the text has a tempo.
//
//     ChartFrom(R"(main
//                  tempo 0 500000
//                  text  0 {"noteTimeUnit": 250}
//                    0 140  96  80
//                  240 960  97  80)")
#pragma once
#include <sstream>

#include "engine/data/Midi.h"

namespace songs {

inline engine::MidiFile ChartFrom(const std::string& text) {
    engine::MidiFile file;
    std::istringstream lines(text);
    bool hasTempo = false;
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string first;
        int tick = 0;
        if (!(words >> first)) continue;
        if (first == "tempo") {
            int microseconds = 0;
            words >> tick >> microseconds;
            file.tracks.back().AddTempo(tick, microseconds);
            hasTempo = true;
        } else if (first == "text") {
            std::string rest;
            std::getline(words >> tick >> std::ws, rest);
            file.tracks.back().AddMeta(tick, engine::MidiMeta::Text, rest);
        } else if (std::isdigit(first[0])) {
            int length = 0, number = 0, velocity = 0;
            words >> length >> number >> velocity;
            file.tracks.back().AddNote(std::stoi(first), length, number, velocity);
        } else {
            file.tracks.push_back({first, {}});
        }
    }
    if (!hasTempo && !file.tracks.empty()) file.tracks[0].AddTempo(0, 500'000);
    return file;
}

}  // namespace songs
