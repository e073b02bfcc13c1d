/*
 * Starts the music at a note's place or lets it run on at a new speed, and keeps account of how
 * long it is allotted. Setup comes first; then each hit calls PlaySound, and ProcessUpdate uses up
 * the allotted time frame by frame. The board's cacheForContinue, set by a pause or a continue,
 * forces the next hit to start the music anew.
 */
#include "notemode/board/CantivoSoundControlSyncOp3.h"

#include "app/LogV2.h"
#include "notemode/board/Surroundings.h"
#include "songs/audio/CantivoNativeAudio.h"

namespace notemode {

using songs::CantivoNativeAudio;

REGISTER_COMPONENT(CantivoSoundControlSyncOp3);

void CantivoSoundControlSyncOp3::Setup() {
    speed = noteSpeed = -1;
    isPlay = false;
    ResetOnStart();
    timeClip = CantivoNativeAudio::Instance()->GetClipLength();
}

void CantivoSoundControlSyncOp3::ResetOnStart() { CantivoNativeAudio::Instance()->PlayMuteAtStart(); }

void CantivoSoundControlSyncOp3::PlaySound(const Shared<NoteData>& data, float fromTime, float timeKeepSong,
                                           float _speed) {
    noteData = data;
    const float place = GameData().sections.MusicTime(fromTime);
    const float playing = std::min(_speed, FastestSpeed);
    const float rate = data->speedBegin * playing;
    // isPlay is asked first, so the windows are reckoned only after a start has given noteSpeed a
    // value. Seamless means that the allotted time is nearly used up and the clip is close to
    // where the note wants it.
    const bool isSmooth = isPlay && std::abs(timeEnd - timePass) < GetTimeSmoothBegin() &&
                          std::abs(GetTimeInPlayNow() - place) <= Config().TIME_DELAY_INTERRUPT;
    // Read and cleared at once, so only one hit after a continue starts the music anew.
    const bool isContinued = std::exchange(Board().cacheForContinue, false);
    if (!isContinued && (data->noteOrder != 0 || isSmooth)) {
        CantivoNativeAudio::Instance()->PlayChangeSpeedAndVolume(1, playing);
        // What is left of the last stretch is carried over, or taken off if it was overrun. With
        // 0.5 s to the next note, 0.1 s left, noteSpeed 1 and a rate of 2, it is 0.6 / 2 = 0.3 s.
        timeEnd = (timeKeepSong + (timeEnd - timePass) * noteSpeed) / rate;
        speed = playing;
    } else {
        timeEnd = timeKeepSong / rate;
        noteSpeed = rate;
        app::LogV2::Log(Format("PlayAtPostion: time: {0}\t_speed: {1}", place, playing));
        CantivoNativeAudio::Instance()->PlayAtPostion(place, 1, playing);
    }
    timePass = 0;
    isPlay = true;
}

void CantivoSoundControlSyncOp3::ProcessUpdate(float deltaTime) {
    if (!isPlay) return;
    timePass += deltaTime;
    // Only the account ends here; the clip itself isn't touched.
    isPlay = timePass < timeEnd + GetTimeSmoothEnd();
}

void CantivoSoundControlSyncOp3::ForceStopSound() {
    isPlay = false;
    timePass = 0;
    CantivoNativeAudio::Instance()->SetPlayOrPause(false);
    // The next PlaySound sets the volume back to 1 on either of its ways.
    CantivoNativeAudio::Instance()->SetVolume(0);
}

void CantivoSoundControlSyncOp3::FadeOutMusic() {
    TweenValue(this, 1, 0, 10, [](double volume) { CantivoNativeAudio::Instance()->SetVolume(float(volume)); });
}

void CantivoSoundControlSyncOp3::PauseForTutorial() {
    ResetOnStart();
    Board().cacheForContinue = true;
}

float CantivoSoundControlSyncOp3::GetTimeInPlayNow() const {
    return CantivoNativeAudio::Instance()->GetCurrentTimeInClip();
}

// Both windows widen where the music is slow.
float CantivoSoundControlSyncOp3::GetTimeSmoothBegin() const {
    // For a window of 0.2 s, noteSpeed 0.5 gives 0.4, while 2 would give 0.1 and so leaves 0.2.
    // The -1 from Setup leaves it unchanged too.
    return std::max(Config().TIME_SMOOTH_BEGIN, Config().TIME_SMOOTH_BEGIN / noteSpeed);
}

float CantivoSoundControlSyncOp3::GetTimeSmoothEnd() const {
    // After the last note the stretch ends exactly on time, without a margin.
    if (noteData && noteData->isLastNote) return 0;
    return std::max(Config().TIME_SMOOTH_END, Config().TIME_SMOOTH_END / noteSpeed);
}

}  // namespace notemode
