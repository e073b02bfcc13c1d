// Turns the tiles of a score into the chart that the game reads: its notes are no music, their pitches
// name lanes and their velocities kinds of tiles. Faults are thrown as Fault, all at once.
#pragma once
#include "Score.h"
#include "engine/data/Midi.h"

namespace songs {

// The tiles as they will be played: those too close together are gone, lanes and lengths are decided.
std::vector<Tile> PlacedTiles(const Piece& piece);

engine::MidiFile MakeChart(const Piece& piece);

}  // namespace songs
