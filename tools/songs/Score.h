// A score as a person writes it, and what it means in seconds: the notes that sound, the pedal, and the
// tiles that a player gets. data/songs/README.md explains the signs.
//
//     const Piece piece = ReadScore("fur-elise.score", text);
//
// Faults are thrown as Fault, all of a score at once, each with file, line and bar.
#pragma once
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

namespace songs {

struct Fault : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Bars are counted within their line.
struct Place {
    int line = 0, bar = 0;
};

struct Note {
    double start = 0, end = 0;
    int key = 0;  // 60 is the middle c
    int velocity = 0;
    int measure = 0;     // counted as it is played, from 1
    bool leads = false;  // the melody
};

struct Pedal {
    double time = 0;
    bool down = false;
};

enum class TileKind { Tap, Pair, Slide, Big, Flick, Wavy, Trace, WideTap, WideFlick, Rapid };

// One sign of the chart. How long a tile is held, the chart decides by its length.
struct Tile {
    double start = 0, end = 0;
    TileKind kind = TileKind::Tap;
    int lane = 0;                // 1 to 4; 0 goes with the melody
    int toLane = 0;              // where a slide leads; 0 goes with the melody
    int taps = 0;                // of a big tile
    char flick = '^';            // ^ v < >
    int key = 0;                 // the melody's note that is struck with it, else the highest one
    int weight = 0;              // of its place in the bar; of tiles too close together the heavier stays
    bool followsMelody = false;  // nobody wrote it: the right hand plays here
    Place place;
    std::vector<int> path;        // the lanes to which a trace or a wavy tile goes on; none: the chart decides
    int lowest = 1, highest = 4;  // the lanes that a second voice leaves to it
    int measure = 0;              // counted as it is played, from 1
    int mood = -1;                // that begins here
    bool isStrong = false;

    bool IsWide() const { return kind >= TileKind::WideTap; }  // it has no lane
};

// From a time on the music is so many times as quick as in the beginning.
struct Pace {
    double time = 0, factor = 1;
};

struct Piece {
    std::string file;
    double unit = 0;          // seconds between the closest tiles; none for music that nobody plays to
    std::vector<Pace> paces;  // which the unit follows; none where it stays
    bool loops = false;       // the end leads into the beginning
    double end = 0;           // of the last bar
    std::vector<Note> notes;  // by their starts
    std::vector<Pedal> pedals;
    std::vector<Tile> tiles;        // by their starts
    std::vector<Tile> secondVoice;  // held on an outer string, beside them
    std::map<int, int> moods;       // by the bar in which each begins
    std::vector<int> strongBars;
    double tail = 8;  // units of music after the last tile, in which the coin lamps fall

    double UnitAt(double time) const;
};

Piece ReadScore(const std::string& file, const std::string& text);

// What sounds in each bar, for whoever checks a score: its time, melody and pitches by their weight.
std::string Overview(const Piece& piece);

std::string KeyName(int key);

}  // namespace songs
