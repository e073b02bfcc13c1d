// Reads sound files: MP3, Ogg Vorbis, WAV and AIFF, told apart by their content. The bytes may
// come from anywhere: whatever is in them, the answer is a sound or none. Usable on workers.
#pragma once
#include <string_view>

#include "engine/sound/Waveform.h"

namespace engine {

// Decodes the whole file; what can't be read any more at its end is left out. None when nothing can.
// The same bytes give the same sound again for as long as somebody holds it.
WaveformPointer ReadSound(std::string_view bytes);

// The length in seconds without decoding, 0 when the file can't be read.
double ReadSoundLength(std::string_view bytes);

}  // namespace engine
