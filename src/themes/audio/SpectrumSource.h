// The music as decorations hear it. The board's own source stands for the song, also where the stretching player plays
// it and the source is silent.
#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/Spectrum.h"
#include "themes/Room.h"

namespace engine {
class AudioSource;
}

namespace themes {

// Of what it plays now, at its volume. False, and all is 0, while it plays nothing.
bool TakeSpectrum(const Ref<AudioSource>& source, Spectrum& spectrum);
Ref<AudioSource> MusicSource();  // none without a board

// Tells drivers how loud a source is.
class SpectrumSource : public Component {
public:
    Ref<AudioSource> audioSource;

    float Level() const { return level; }  // about the amplitude of a sine that is as loud

    void OnFrame() override;
    static void Describe(TypeBuilder<SpectrumSource>& t);

private:
    Spectrum spectrum{256, SpectrumWindow::Rectangular};
    float level = 0;
};

// Lets the SpectrumSource beside it hear the song.
class SpectrumSourceController : public Component {
public:
    void OnStart() override;
};

}  // namespace themes
