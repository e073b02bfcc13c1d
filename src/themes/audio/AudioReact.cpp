/*
 * VisualEffectGamePlay drives the chain: when enabled it puts a QuietSongCopy on its own object,
 * and on each frame has it count. The copy loads the current song, follows the board's start,
 * pause, resume and seek, and hands one power to the reactors that are active in the scene. Until
 * the clip has loaded, the board's events pass without effect.
 */
#include "themes/audio/AudioReact.h"

#include "app/LogV2.h"
#include "engine/data/Files.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/task/Worker.h"
#include "gameplay/core/GamePlayCore.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "themes/audio/SpectrumSource.h"

namespace themes {

void AudioReact::OnStart() {
    system = GetComponent<ParticleSystem>();
    if (!system) return;
    cAlpha = system->startColor.a;
    cSpeed = system->simulationSpeed;
    // There are 100 base sizes, shared by remainder: particle 100 gets the size of particle 0.
    for (float& size : oldScaleArr) size = Random::Float(pMinScale, pMaxScale);
}

void AudioReact::UpdatePower(float power) {
    if (!system) return;
    for (int i = 0; i < system->ParticleCount(); ++i) {
        if (AlphaReact) system->ColorOf(i).a = Clamp01(cAlpha + AlphaBoost * power);
        if (ScaleReact)
            system->SizeOf(i) = ScaleBoost * power + oldScaleArr[static_cast<std::size_t>(i) % oldScaleArr.size()];
    }
    if (!SpeedReact) return;
    // Goes a fifth of the way at each reading, which smooths the jumps. With a boost of 100 and a
    // power of 0.1 the goal is 10, reached by way of 2, 3.6 and 4.88.
    speedTemp += (SpeedBoost * power - speedTemp) / 5;
    system->simulationSpeed = cSpeed + speedTemp;
}

void AudioReact::Describe(TypeBuilder<AudioReact>& t) {
    using A = AudioReact;
    t.Base<Component>();
    t.Fields<&A::AlphaReact, &A::SpeedReact, &A::ScaleReact, &A::AlphaBoost, &A::SpeedBoost, &A::ScaleBoost,
             &A::pMinScale, &A::pMaxScale>();
}
REGISTER_COMPONENT(AudioReact);

// --- the copy of the song

void QuietSongCopy::Follow(const std::vector<Ref<AudioReact>>& reactors) {
    au = Object()->GetOrAddComponent<AudioSource>();
    au->SetVolume(0.001f);
    auReacts = reactors.empty() ? Scenes::FindAll<AudioReact>() : reactors;
    RunRoutine(LoadSong());
    const auto core = gameplay::GamePlayCore::Instance();
    if (!core) return;
    heard.Add(core->OnAudioStart.Add(this, [this](float time) {
        if (!MatchPitch()) return;
        au->Stop();
        au->SetTime(time);
        au->Play();
    }));
    heard.Add(core->OnAudioPause.Add(this, [this] {
        if (MatchPitch()) au->Pause();
    }));
    heard.Add(core->OnAudioResume.Add(this, [this] {
        if (MatchPitch() && !au->IsPlaying()) au->Play();
    }));
    heard.Add(core->OnAudioSeek.Add(this, [this](float time) {
        if (MatchPitch()) au->SetTime(time);
    }));
}

// Also takes over the board's current speed, without which the copy would drift from the song.
bool QuietSongCopy::MatchPitch() {
    if (!au || !au->Clip()) return false;
    au->SetPitch(gameplay::GamePlayCore::Instance()->CurrentScale());
    return true;
}

// The samples are those that the song's own player holds, not a second set.
Routine QuietSongCopy::LoadSong() {
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    if (!song) co_return;
    const auto path = song->GetLocalAudioFilePath();
    // Reading and decoding happen on a worker, so the frame doesn't wait; the path is captured by
    // value for it.
    const auto clip = co_await OnWorker([path] { return AudioClip::FromFile(Files::Read(path).bytes); });
    clip ? au->SetClip(clip) : app::LogV2::LogError("The song's sound can't be read for its effects: " + path);
}

void QuietSongCopy::CountFrame(int frame2Visual, int powerFFT) {
    constexpr std::size_t Bin = 128;
    // With 5, four calls return here and the fifth takes a reading.
    if (++currFrame < frame2Visual || auReacts.empty()) return;
    currFrame = 0;
    TakeSpectrum(au, spectrum);
    // With a gain of 700, a bin of 0.0001 gives a power of 0.7.
    const float power = spectrum.Bins()[Bin] * 10 * static_cast<float>(powerFFT);
    for (const auto& reactor : auReacts)
        if (reactor && reactor->Object()->IsActiveInScene()) reactor->UpdatePower(power);
}
REGISTER_COMPONENT(QuietSongCopy);

void VisualEffectGamePlay::OnEnable() {
    song = Object()->GetOrAddComponent<QuietSongCopy>();
    song->Follow(auReacts);
}

void VisualEffectGamePlay::OnDisable() {
    // Follow subscribes again at each enabling, so without this the handlers would pile up.
    if (song) song->Leave();
}

void VisualEffectGamePlay::Describe(TypeBuilder<VisualEffectGamePlay>& t) {
    t.Base<Component>();
    t.Fields<&VisualEffectGamePlay::frame2Visual, &VisualEffectGamePlay::powerFFT, &VisualEffectGamePlay::auReacts>();
}
REGISTER_COMPONENT(VisualEffectGamePlay);

}  // namespace themes
