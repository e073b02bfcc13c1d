/*
 * Forwards to the one player behind Sound::Music() and keeps no state here, so whoever else uses
 * that player shares its song, speed and volume.
 */
#include "songs/audio/SP.h"

#include "engine/sound/MusicPlayer.h"
#include "engine/sound/Sound.h"

namespace songs {

using engine::Sound;

void SP::OpenAudio(const std::string& path, std::optional<float> setSpeed, std::optional<bool> setPreservePitch) {
    // The path is compared before Open, so asking for the song that is open leaves its position
    // alone. The two settings are applied just after a successful Open; a refused call does not
    // touch them.
    if (path.empty() || path == Sound::Music().Path() || !Sound::Music().Open(path)) return;
    if (setPreservePitch) SetPreservePitch(*setPreservePitch);
    if (setSpeed) SetPlayingSpeed(*setSpeed);
}

void SP::CloseAudio() { Sound::Music().Close(); }
float SP::duration() { return float(Sound::Music().Duration()); }

void SP::Play() { Sound::Music().Play(); }
void SP::Pause() { Sound::Music().Pause(); }
bool SP::isPlaying() { return Sound::Music().IsPlaying(); }

float SP::playingPosition() { return float(Sound::Music().Position()); }
void SP::SetPlayingPosition(float seconds) { Sound::Music().Seek(seconds); }

float SP::volume() { return Sound::Music().Volume(); }
void SP::SetVolume(float volume) { Sound::Music().SetVolume(volume); }
void SP::SetPlayingSpeed(float speed) { Sound::Music().SetSpeed(speed); }
void SP::SetPreservePitch(bool preserve) { Sound::Music().SetKeepPitch(preserve); }

}  // namespace songs
