/*
 * Stretches a clip hop by hop: the source calls the session's filter, which has the TimeScaler
 * make the output of one hop and copies it out, over several buffers if need be. The component
 * steers by writing the session's atomics, which the filter reads as it loops. InitAndPlay must
 * come first, since the session from OnCreate has no hops and gives silence.
 */
#include "songs/audio/samples/AudioScript.h"

#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/sound/AudioFilter.h"
#include "engine/sound/Sound.h"
#include "songs/audio/samples/TimeScaler.h"

namespace songs::Corvelle {

REGISTER_COMPONENT(AudioScript);

struct AudioScript::Session : AudioFilter {
    std::unique_ptr<TimeScaler> library;
    int numFrame = 0;          // hops in the song
    float deltaTimeAudio = 0;  // seconds of one

    std::atomic<int> idxFrame = 0;  // the next hop
    std::atomic<int> cntFramePlayOut = 0;
    std::atomic<bool> _pause = false;
    std::atomic<float> _speedScale = 1;

    // The last hop's output, and what of it no buffer has had room for yet.
    std::array<float, 4 * Hop * channels> data_out;
    std::span<float> data_out_save;

    void OnAudioFilterRead(std::span<float> data) override {
        ++cntFramePlayOut;
        while (!data.empty() && !_pause) {
            if (data_out_save.empty()) {
                int hop = idxFrame;
                if (hop >= numFrame) break;
                data_out_save = std::span(data_out).first(library->Process(nFFT + hop * Hop, data_out, _speedScale));
                // A plain store of hop + 1 would undo a seek made on another thread during
                // Process; the failed exchange keeps the new index.
                idxFrame.compare_exchange_strong(hop, hop + 1);  // unless it was moved meanwhile
            }
            const size_t count = std::min(data.size(), data_out_save.size());
            std::copy_n(data_out_save.begin(), count, data.begin());
            data = data.subspan(count);
            data_out_save = data_out_save.subspan(count);
        }
        // By now this is just the part that got no samples, after a pause or at the end of the
        // song; unfilled, it would keep what it held before.
        StopPlayOut(data);
    }
    static void StopPlayOut(std::span<float> data) { std::ranges::fill(data, 0.f); }
};

void AudioScript::Describe(TypeBuilder<AudioScript>& t) {
    using A = AudioScript;
    t.Base<Component>();
    t.Field<&A::_audioSource>();
    t.Operations<&A::InitAndPlay, &A::PlaySong, &A::Restart, &A::Pause, &A::Stop, &A::SetSourceTime>();
}

void AudioScript::OnCreate() {
    session = std::make_shared<Session>();
    if (_audioSource) _audioSource->SetFilter(session);
}

void AudioScript::InitAndPlay(float speedScale) {
    auto music = _audioSource->Clip()->Wave();
    if (music->Rate() != Sound::Rate()) music = TimeScaler::ResampleMulti(music, Sound::Rate());
    session = std::make_shared<Session>();
    // A clip of 4 seconds at 48000 has 192000 frames: (192000 - 2048) / 512 = 371 hops. One
    // shorter than nFFT gets 0.
    session->numFrame = std::max(int((music->Frames() - nFFT) / Hop), 0);
    session->deltaTimeAudio = float(AudioFilter::frames) / float(music->Rate());
    session->library = TimeScaler::Make(music, Hop);
    session->_speedScale = speedScale;
    // The sound thread may call the filter from here on, so its song, length and speed are set
    // before.
    _audioSource->SetFilter(session);
    PlaySong(speedScale);
}

void AudioScript::PlaySong(float speedScale) {
    Restart();
    session->_speedScale = speedScale;
    session->_pause = false;
    _audioSource->Play();
    app::LogV2::Log(Format("[AudioScript] timing:\n audio source time: {0} | audioscript song array time: {1}",
                           float(_audioSource->Clip()->Length()), length()));
}

// The unplayed rest of a hop belongs to the sound thread and is not dropped here, so it is still
// heard before the new index counts.
void AudioScript::Restart() { session->idxFrame = session->cntFramePlayOut = 0; }

void AudioScript::Pause(bool pause) {
    session->_pause = pause;
    pause ? _audioSource->Pause() : _audioSource->Unpause();
}

// The source itself runs on, with the filter filling its buffers with zeros until PlaySong clears
// the pause.
void AudioScript::Stop() {
    session->_pause = true;
    Restart();
}

float AudioScript::length() const { return session->deltaTimeAudio * float(session->numFrame); }
float AudioScript::time() const { return session->deltaTimeAudio * float(session->idxFrame); }

void AudioScript::SetSourceTime(float seconds) {
    // With 400 hops, a quarter of the length leads to hop 100; a negative time counts as 0.
    if (seconds < length()) session->idxFrame = ToInt(std::max(seconds, 0.f) / length() * float(session->numFrame));
}

}  // namespace songs::Corvelle
