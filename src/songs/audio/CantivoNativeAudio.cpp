/*
 * Passes the playing of a run's song on to SP and decides whether songs go that way. The object
 * has no fields of its own: place, speed, volume and length live in SP, so whoever asks sees the
 * same song.
 */
#include "songs/audio/CantivoNativeAudio.h"

#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Settings.h"
#include "engine/sound/MusicPlayer.h"
#include "engine/sound/Sound.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/own/AudioNoteGenerator.h"

namespace songs {

REGISTER_COMPONENT(CantivoNativeAudio);

void CantivoNativeAudio::Describe(TypeBuilder<CantivoNativeAudio>& t) { t.Base<MonoSingleton>(); }

// A stored setting other than -1 decides alone: 0 gives false, even where the remote configuration
// says true. Otherwise the remote switch must be on and the player outside the mixer group. A
// tutorial with phases keeps the answer at false until it is done, so the answer can change during
// a session.
bool CantivoNativeAudio::IsUsed() {
    const int forced = Settings::GetInt("gm_use_superpowered", -1);
    if (forced != -1) return forced != 0;
    const auto settings = config::ConfigManager::Instance()->configsFrb;
    if (!settings->useSuperpowered()) return false;
    if (config::AbtestController::IsIn(config::ABName::AB_USE_MIXER2)) return false;
    const bool hasPhases = settings->TutorialFlow && settings->TutorialFlow->phases;
    return !hasPhases || player::PlayerDataService::Instance()->isTutorialDone();
}

Asset<AudioClip> CantivoNativeAudio::GetClip() const {
    const auto wave = Sound::Music().Wave();
    return wave ? Asset<AudioClip>(new AudioClip(wave)) : nullptr;
}

float CantivoNativeAudio::GetClipLength() const {
    if (SP::duration() > 0) return SP::duration();
    const auto service = player::GlobalService::Instance();
    const auto song = service ? service->CurrentSongPlay() : nullptr;
    if (song && song->Types_S() == SongTypes::AUTO_GENERATED) {
        if (const auto notes = AudioNoteGenerator::CurrentNoteData()) return notes->duration;
    }
    return 1e-15f;
}

void CantivoNativeAudio::PlayMuteAtStart() {
    SP::SetPlayingPosition(0);
    SP::Pause();
}

void CantivoNativeAudio::PlayAtPostion(float second, float volume, float speed) {
    PlayChangeSpeedAndVolume(volume, speed);
    // Speed, volume and place are set before Play, so that nothing sounds with the values of the
    // song's last use.
    SP::SetPlayingPosition(second);
    SP::Play();
}

void CantivoNativeAudio::PlayChangeSpeedAndVolume(float volume, float speed) {
    SP::SetPlayingSpeed(speed);
    SP::SetVolume(volume);
}

}  // namespace songs
