/*
 * Builds clips around a waveform that is ready or around a shared Decoding that reads a packaged
 * file once. Wave() goes through that Decoding each time, so length, rate and samples all wait for
 * the same read. A packaged file that can't be decoded still gives a clip, an empty one; such
 * bytes give none.
 */
#include "engine/sound/AudioClip.h"

#include "engine/base/Log.h"
#include "engine/base/Threads.h"
#include "engine/data/Files.h"
#include "engine/scene/Assets.h"
#include "engine/sound/SoundFile.h"
#include "engine/task/Worker.h"

namespace engine {
namespace {

Asset<AssetObject> ReadClip(const std::string& path) {
    const std::string file = Files::Packaged(path, {".ogg", ".mp3", ".wav", ".aiff", ".aif"});
    return file.empty() ? nullptr : Asset<AssetObject>(new AudioClip(file));
}

const AssetReader clips(&TypeOf<AudioClip>, &ReadClip, AssetReader::AnyThread);

}  // namespace

AudioClip::AudioClip(std::string path) : decoding(std::make_shared<Decoding>(std::move(path))) {
    // The worker's lambda holds the Decoding itself, so the clip may be gone before the read ends.
    if (OnMainThread()) {
        OnWorker([decoding = decoding] { decoding->Sound(); });
    } else {
        decoding->Sound();
    }
}

const WaveformPointer& AudioClip::Decoding::Sound() {
    std::call_once(once, [this] {
        sound = ReadSound(Files::Read(path).bytes);
        if (sound) return;
        Log::Error("Sound can't be read: " + path);
        sound = std::make_shared<Waveform>(48000, 1, std::vector<int16_t>());
    });
    return sound;
}

Asset<AudioClip> AudioClip::FromFile(std::string_view bytes) {
    auto sound = ReadSound(bytes);
    return sound ? Asset<AudioClip>(new AudioClip(std::move(sound))) : nullptr;
}

Asset<AudioClip> AudioClip::FromSamples(std::string name, std::span<const float> samples, int channels, int rate) {
    Asset<AudioClip> clip(new AudioClip(std::make_shared<Waveform>(rate, channels, samples)));
    clip->SetName(std::move(name));
    return clip;
}

bool AudioClip::Read(std::span<float> samples, int fromFrame) const {
    // In stereo, frame 100 begins at sample 200; widening first keeps a late frame from
    // overflowing an int.
    const int64_t from = int64_t(fromFrame) * Channels();
    if (fromFrame < 0 || from + int64_t(samples.size()) > Wave()->Size()) return false;
    Wave()->Read(from, samples);
    return true;
}

void AudioClip::Describe(TypeBuilder<AudioClip>& t) { t.Base<AssetObject>(); }

}  // namespace engine
