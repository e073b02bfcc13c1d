// What the chart that was read last leaves for the board that plays it.
#pragma once
#include "engine/base/Static.h"

namespace songs {

// The length of one tile in ticks of the chart.
extern engine::Static<float> tickPerTile;
// Whether the line on which tiles are hit may follow the player's finger.
extern engine::Static<bool> canMovePerfectLine;

}  // namespace songs
