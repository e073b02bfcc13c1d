// The player's own music as songs of the game. A face: the feature is off, and no such song is being played.
#pragma once
#include "songs/Room.h"

namespace songs {

class LocalSong {
public:
    static bool IsActiveLocalSong() { return false; }
    static bool IsExist(std::string_view) { return false; }
    static bool IsFavorite(int) { return false; }
    static void Init() {}
};

// The notes that were found in the player's music.
class AudioNoteGenerator {
public:
    struct SaveNoteData {
        float duration = 0;  // seconds
    };
    static Shared<SaveNoteData> CurrentNoteData() { return nullptr; }
};

}  // namespace songs
