// Makes a chart for a player's own music, and keeps it in a note file: the name of the music, with ".local" for its
// extension. The import asks for it once, with the player's file, and level preparation before every run, with the copy
// that LocalSong keeps: its name is that of one song only.
//
// Paths are those of files, with or without "file://" before them. Exactly one of onComplete and onError is called; the
// work outlives the screen that asked for it.
#pragma once
#include "engine/sound/AudioClip.h"
#include "engine/task/Routine.h"
#include "songs/charts/IMidiParser.h"

namespace songs {

class AudioNoteGenerator {
public:
    static constexpr double ShortestSong = 30, LongestSong = 20 * 60;  // seconds

    enum class Type : int { Short = 0, Long = 1, Dual_Short = 2, Dual_Long = 3 };
    // As it was found in the music; only its times are set.
    struct NoteData {
        int id = 0;
        float duration = 0;
        float timeAppear = 0;
        Type type = Type::Short;
    };
    struct SaveNoteData {
        int bpm = 60;
        float duration = 0;  // of the music, in seconds
        NoteList data;
        static void Describe(TypeBuilder<SaveNoteData>& t);
    };
    using OnError = Callback<std::string>;

    // For the import. True when the note file is there already: onComplete has been called then, and onStart is not.
    static bool GetNoteData(const std::string& path, Callback<> onComplete, OnError onError, Callback<> onStart);
    // For a run: the music, its notes and its beats in a minute. A note file that is missing, damaged or made for music
    // of another length is made anew.
    static void GetNoteData(const std::string& path, Callback<Asset<AudioClip>, NoteList, int> onComplete,
                            OnError onError);
    static Shared<SaveNoteData> CurrentNoteData() { return *currentNoteData; }  // of the last run

    // Draws the lanes, and writes the note file.
    static Shared<SaveNoteData> CreatePINoteData(const Asset<AudioClip>& clip, const std::vector<NoteData>& beats,
                                                 const std::string& fileName, int bpm);
    static Routine ILoadAudioClip(std::string path, Callback<Asset<AudioClip>> onComplete, OnError onError);

    static std::string NameWithoutExtension(std::string_view path);
    static std::string NoteFileOf(std::string_view path);  // its name in the save folder

private:
    static inline Static<Shared<SaveNoteData>> currentNoteData;
};

class NoteGenerator2 {
public:
    using OnComplete = Callback<Asset<AudioClip>, std::vector<AudioNoteGenerator::NoteData>, int>;

    // Reads the music and finds its notes, at least one, and its beats in a minute.
    static Routine IGetNoteData(std::string path, OnComplete onComplete, AudioNoteGenerator::OnError onError);
};

}  // namespace songs
