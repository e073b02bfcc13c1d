// The player's own music as songs of the game.
// Stub: the feature is off, and no such song can be played.
#pragma once
#include "engine/sound/AudioClip.h"
#include "songs/charts/IMidiParser.h"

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
    // The music, its notes and its beats in a minute.
    static void GetNoteData(const std::string&, Callback<Asset<AudioClip>, NoteList, int>,
                            Callback<std::string> onError) {
        onError("no analysis");
    }
};

}  // namespace songs
