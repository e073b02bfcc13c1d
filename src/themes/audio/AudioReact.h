// Particles that pulse with the music. A copy of the song, too quiet to be heard, plays in step with the board; every
// few frames one bin of its spectrum becomes a power, which the particles turn into opacity, size and speed.
#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/Spectrum.h"
#include "themes/Room.h"

namespace engine {
class AudioSource;
class ParticleSystem;
}  // namespace engine

namespace themes {

// Beside a particle system.
class AudioReact : public Component {
public:
    bool AlphaReact = true, SpeedReact = true, ScaleReact = false;
    float AlphaBoost = 2, SpeedBoost = 100, ScaleBoost = 2;
    float pMinScale = 0.1f, pMaxScale = 4;  // a particle's size in silence lies between them

    void UpdatePower(float power);

    void OnStart() override;
    static void Describe(TypeBuilder<AudioReact>& t);

private:
    Ref<ParticleSystem> system;
    float cAlpha = 1, cSpeed = 1;  // as authored
    float speedTemp = 0;
    std::array<float, 100> oldScaleArr{};
};

// The copy. Whoever wants one adds it to their object, and counts the frames for it. A song that cannot be read is
// silence.
class QuietSongCopy : public Component {
public:
    void Follow(const std::vector<Ref<AudioReact>>& reactors);  // none: all that there are
    void Leave() { heard.End(); }
    void CountFrame(int frame2Visual, int powerFFT);

private:
    Routine LoadSong();
    bool MatchPitch();  // false while there is nothing to play

    Ref<AudioSource> au;
    std::vector<Ref<AudioReact>> auReacts;
    Spectrum spectrum{256, SpectrumWindow::Rectangular};
    int currFrame = 0;
    Subscriptions heard;
};

class VisualEffectGamePlay : public Component {
public:
    int frame2Visual = 5;                   // frames between two readings
    int powerFFT = 700;                     // their gain
    std::vector<Ref<AudioReact>> auReacts;  // else all that there are

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override { song->CountFrame(frame2Visual, powerFFT); }
    static void Describe(TypeBuilder<VisualEffectGamePlay>& t);

private:
    Ref<QuietSongCopy> song;
};

}  // namespace themes
