#include "songs/audio/CantivoNativeAudio.h"

#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"

namespace songs {

REGISTER_COMPONENT(CantivoNativeAudio);

void CantivoNativeAudio::Describe(TypeBuilder<CantivoNativeAudio>& t) { t.Base<MonoSingleton>(); }

bool CantivoNativeAudio::IsUsed() {
    const int forced = Settings::GetInt("gm_use_superpowered", -1);
    if (forced != -1) return forced != 0;
    const auto settings = config::ConfigManager::Instance()->configsFrb;
    if (!settings->useSuperpowered()) return false;
    if (config::AbtestController::Instance()->GetOptionAb(config::ABName::AB_USE_MIXER2) >= 0) return false;
    const bool hasPhases = settings->TutorialFlow && settings->TutorialFlow->phases;
    return !hasPhases || player::PlayerDataService::Instance()->isTutorialDone();
}

void CantivoNativeAudio::OpenAudio(const std::string&) {
    CloseAudio();
    speed = 1;
}

void CantivoNativeAudio::CloseAudio() {
    isPlaying = false;
    position = 0;
}

float CantivoNativeAudio::GetClipLength() { return 60; }

float CantivoNativeAudio::GetCurrentTimeInClip() {
    const float played = isPlaying ? float(Time::Real() - beganAt) * speed : 0;
    return std::min(position + played, GetClipLength());
}

void CantivoNativeAudio::SetPlayOrPause(bool isPlay) {
    Seek(GetCurrentTimeInClip());
    isPlaying = isPlay;
}

void CantivoNativeAudio::PlayMuteAtStart() {
    Seek(0);
    SetPlayOrPause(false);
}

void CantivoNativeAudio::PlayAtPostion(float second, float newVolume, float newSpeed) {
    PlayChangeSpeedAndVolume(newVolume, newSpeed);
    Seek(second);
    isPlaying = true;
}

void CantivoNativeAudio::PlayChangeSpeedAndVolume(float newVolume, float newSpeed) {
    SetPlayingSpeed(newSpeed);
    SetVolume(newVolume);
}

void CantivoNativeAudio::SetPlayingSpeed(float newSpeed) {
    Seek(GetCurrentTimeInClip());
    speed = newSpeed;
}

void CantivoNativeAudio::SetChangePitch(bool) {}

void CantivoNativeAudio::Seek(float second) {
    position = second;
    beganAt = Time::Real();
}

}  // namespace songs
