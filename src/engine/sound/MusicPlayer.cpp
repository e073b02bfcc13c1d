/*
 * Opens a music file in two steps: the length is read at once, the samples are decoded on a worker
 * and handed to the Playback by BeginFrame. Play, Seek and the speed go to the Playback without
 * waiting for that, so it can work out the right place when the samples come.
 */
#include "engine/sound/MusicPlayer.h"

#include "engine/base/Log.h"
#include "engine/base/Terminal.h"
#include "engine/data/Files.h"
#include "engine/sound/SoundFile.h"
#include "engine/task/Worker.h"

namespace engine {

bool MusicPlayer::Open(const std::string& newPath) {
    if (newPath == path) return !path.empty();
    auto file = Files::Read(newPath);
    const double length = file ? ReadSoundLength(file.bytes) : 0;
    if (length <= 0) {
        Terminal::WarnPlayer("Music can't be opened: " + (file ? newPath : file.message));
        return false;
    }
    // Only now is the old song given up. Close clears path and length, so both are set after it.
    Close();
    path = newPath;
    playback.SetLength(length);
    decoding = OnWorker([bytes = std::move(file.bytes)] { return ReadSound(bytes); });
    return true;
}

void MusicPlayer::Close() {
    path.clear();
    // Without the old task, BeginFrame can't give the old song's samples to the next one.
    decoding = {};
    playback.Pause();
    playback.SetSound(nullptr);
    playback.SetLength(0);
    playback.Seek(0);
}

void MusicPlayer::Play() {
    if (!path.empty()) playback.Play();
}

void MusicPlayer::SetVolume(float newVolume) {
    if (std::isnan(newVolume)) return;
    volume = std::clamp(newVolume, 0.f, 1.f);
    playback.SetVolume(volume);
}

void MusicPlayer::SetSpeed(double newSpeed) {
    // NaN fails the comparison and becomes 1.
    speed = newSpeed > 1 ? std::min(newSpeed, 4.) : 1;
    playback.SetSpeed(speed, keepPitch ? 1 : speed);
}

void MusicPlayer::SetKeepPitch(bool keep) {
    keepPitch = keep;
    SetSpeed(speed);
}

void MusicPlayer::BeginFrame() {
    if (!decoding.Done()) return;
    auto sound = std::exchange(decoding, {}).Result();
    if (sound) {
        playback.SetSound(std::move(sound));
    } else {
        // Logged first, as Close clears the path.
        Log::Error("Music can't be decoded: " + path);
        Close();
    }
}

}  // namespace engine
