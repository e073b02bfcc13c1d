// Hangs the tiles of a song on the four strings, so that a player feels the tune under the fingers: where it rises, the
// next lamp hangs further right, a trill goes to and fro, and what comes again looks the same again. Where it is quick,
// thumbs take turns. Strings that the score names are kept.
#pragma once
#include "Score.h"

namespace songs {

// Gives every tile its lane, and a slide or trace also the one where it leads.
void HangTiles(std::vector<Tile>& tiles);

}  // namespace songs
