// Plays the song of a run: a whole file, from any place, faster with its pitch kept. Everything holds as soon as the
// call returns; the position is what is heard, in seconds of the song at any speed.
#pragma once
#include <string>

#include "engine/sound/Playback.h"
#include "engine/task/Task.h"

namespace engine {

class MusicPlayer {
public:
    // Knows the length at once and decodes beside the running game; what is asked for meanwhile is made up. The path
    // that is open already is left alone. False, with nothing changed, when the file can't be read.
    bool Open(const std::string& newPath);
    void Close();
    const std::string& Path() const { return path; }
    bool IsReady() const { return playback.Wave() != nullptr; }  // decoded
    WaveformPointer Wave() const { return playback.Wave(); }     // none until then

    void Play();
    void Pause() { playback.Pause(); }
    bool IsPlaying() const { return playback.IsPlaying(); }

    void Seek(double seconds) { playback.Seek(seconds); }
    double Position() const { return playback.Position(); }
    double Duration() const { return playback.Length(); }  // 0 without a file

    // These three outlast the file. In the beginning the pitch follows the speed.
    void SetVolume(float newVolume);  // 0 to 1
    float Volume() const { return volume; }
    void SetSpeed(double newSpeed);  // 1 to 4
    double Speed() const { return speed; }
    void SetKeepPitch(bool keep);
    bool KeepsPitch() const { return keepPitch; }

    void BeginFrame();  // for Sound

private:
    std::string path;
    Task<WaveformPointer> decoding;
    Playback playback;
    float volume = 1;
    double speed = 1;
    bool keepPitch = false;
};

}  // namespace engine
