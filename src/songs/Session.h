// One playback of a song, as analytics hear of it: begun, paused, resumed and ended, and where in the music. The board
// makes one for each run and keeps its place up to date; GlobalService holds it for the screens that follow.
#pragma once
#include "engine/sound/AudioSource.h"
#include "songs/Room.h"

namespace songs {

class Session {
public:
    // Without a source the native player plays. Times are in seconds.
    Session(std::string contentId, std::string contentUrl, std::string songName, Ref<AudioSource> source,
            float startTime, float length, int noteCount);

    void Start(const std::string& startType = "song_start_first");
    void Stop(const std::string& reason);
    void Pause(const std::string& reason);
    void Resume(const std::string& reason);
    void HitThreshold(int milliseconds);  // so much of the music has been played
    void Refresh();                       // takes the place from whoever plays

    const std::string& GUID() const { return _guid; }
    const std::string& LykId() const { return _lykId; }
    const std::string& ContentUrl() const { return _contentUrl; }
    const std::string& SongName() const { return _songName; }
    int PlaybackOffset() const { return _startOffset; }                     // milliseconds
    int PlaybackPosition() const { return int(_playbackPosition * 1000); }  // likewise
    float Length() const { return _length; }
    int NoteCount() const { return _noteCount; }

    Ref<AudioSource> Source;
    int NumContinue = 0;
    int ThresholdIndex = 0;

private:
    std::string _guid;
    std::string _lykId;
    std::string _contentUrl;
    std::string _songName;
    int _startOffset;
    float _length;
    float _playbackPosition;
    int _noteCount;
};

}  // namespace songs
