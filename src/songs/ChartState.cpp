/*
 * Defines two shared chart values; the hit line may move by default.
 */
#include "songs/ChartState.h"

namespace songs {

engine::Static<float> tickPerTile;
engine::Static<bool> canMovePerfectLine = true;

}  // namespace songs
