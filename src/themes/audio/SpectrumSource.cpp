/*
 * Finds what the music sounds like at its present position and reduces it to one loudness for the
 * drivers. An audible source is measured directly; the board's source, when silent, is replaced by
 * the song in the music player; otherwise the spectrum is cleared.
 */
#include "themes/audio/SpectrumSource.h"

#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/MusicPlayer.h"
#include "engine/sound/Sound.h"
#include "gameplay/core/GamePlayCore.h"

namespace themes {

Ref<AudioSource> MusicSource() {
    const auto core = gameplay::GamePlayCore::Instance();
    return core ? core->source : nullptr;
}

bool TakeSpectrum(const Ref<AudioSource>& source, Spectrum& spectrum) {
    if (source && source->Clip() && source->IsPlaying()) {
        spectrum.Take(*source->Clip()->Wave(), source->Time(), source->Volume());
        return true;
    }
    // Reached only when the source itself is not playing, so a song is not measured through both.
    if (const auto& song = Sound::Music(); source && source == MusicSource() && song.IsPlaying() && song.IsReady()) {
        spectrum.Take(*song.Wave(), song.Position(), song.Volume());
        return true;
    }
    spectrum.Clear();
    return false;
}

void SpectrumSource::OnFrame() {
    TakeSpectrum(audioSource, spectrum);
    float power = 0;
    for (const float bin : spectrum.Bins()) power += bin * bin;
    // Squares add up, so bins of 0.3 and 0.4 give 0.5.
    level = std::sqrt(power);
}

void SpectrumSource::Describe(TypeBuilder<SpectrumSource>& t) {
    t.Base<Component>();
    t.Field<&SpectrumSource::audioSource>();
}
REGISTER_COMPONENT(SpectrumSource);

void SpectrumSourceController::OnStart() {
    if (const auto _spectrumSource = GetComponent<SpectrumSource>()) _spectrumSource->audioSource = MusicSource();
}
REGISTER_COMPONENT(SpectrumSourceController);

}  // namespace themes
