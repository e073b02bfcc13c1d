// The music of the note mode, which a hit starts and no clock. The first hit of a pass, and the first after a continue,
// start it at that note's place; all others only set its speed. It plays on by itself until the board stops it.
//
// Each hit allots the music the time to the next note. That account only decides whether the first note of a pass goes
// on seamlessly.
#pragma once
#include "engine/scene/Component.h"
#include "notemode/CantivoGameplayData.h"

namespace notemode {

class CantivoSoundControlSyncOp3 : public Component {
public:
    static constexpr float FastestSpeed = 3;

    bool isPlay = false;   // an allotted stretch is running
    float timePass = 0;    // real seconds since the last hit
    float timeEnd = 0;     // and as many as it has allotted
    float speed = -1;      // of the last hit that went on
    float noteSpeed = -1;  // seconds of the song in a real one, since the last start
    float timeClip = 0;

    void Setup();
    void ResetOnStart();
    // Times are the chart's.
    void PlaySound(const Shared<NoteData>& data, float fromTime, float timeKeepSong, float _speed);
    void ProcessUpdate(float deltaTime);
    void ForceStopSound();
    void FadeOutMusic();
    void PauseForTutorial();

    float GetTimeInPlayNow() const;
    float GetCurrentClipTime() const { return timeClip; }
    float GetTimeSmoothBegin() const;
    float GetTimeSmoothEnd() const;

    // The native player needs none of these.
    void SetTempo(float) {}
    void ChangeVolumForTutorial(float) {}
    void PlayForTutorial() {}

    static void Describe(TypeBuilder<CantivoSoundControlSyncOp3>& t) { t.Base<Component>(); }

private:
    Shared<NoteData> noteData;  // of the last hit
};

}  // namespace notemode
