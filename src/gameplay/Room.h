// What every header of the play builds on: the engine's names and the notes of a chart.
#pragma once
#include "songs/NoteData.h"

namespace gameplay {
using namespace engine;
using songs::Cantivo::NoteData;
using songs::Cantivo::NoteDataType;
// Board, tiles and star marks hold the same notes.
using NoteList = std::vector<Shared<NoteData>>;
}  // namespace gameplay
