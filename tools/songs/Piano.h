// Plays a score on the sampled piano.
#pragma once
#include "../sounds/Recording.h"
#include "Score.h"

namespace songs {

// A note is heard within a millisecond of its time. The end dies away; a piece that loops has the
// length of its bars, and its last sounds lie under its beginning.
sounds::Recording Play(const Piece& piece, const std::string& soundFont);

}  // namespace songs
