#include "engine/sound/AudioClip.h"

#include "engine/data/Files.h"
#include "engine/scene/Assets.h"
#include "engine/sound/SoundFile.h"

namespace engine {
namespace {

Asset<AssetObject> ReadClip(const std::string& path) {
    const std::string file = Files::Packaged(path, {".ogg", ".mp3", ".wav", ".aiff", ".aif"});
    return file.empty() ? nullptr : AudioClip::FromFile(Files::Read(file).bytes);
}

const AssetReader clips(&TypeOf<AudioClip>, &ReadClip, AssetReader::AnyThread);

}  // namespace

Asset<AudioClip> AudioClip::FromFile(std::string_view bytes) {
    auto sound = ReadSound(bytes);
    return sound ? Asset<AudioClip>(new AudioClip(std::move(sound))) : nullptr;
}

Asset<AudioClip> AudioClip::FromSamples(std::string name, std::vector<float> samples, int channels, int rate) {
    Asset<AudioClip> clip(new AudioClip(std::make_shared<Waveform>(rate, channels, std::move(samples))));
    clip->SetName(std::move(name));
    return clip;
}

bool AudioClip::Read(std::span<float> samples, int fromFrame) const {
    const auto all = sound->Samples();
    const int64_t from = int64_t(fromFrame) * Channels();
    if (fromFrame < 0 || from + int64_t(samples.size()) > int64_t(all.size())) return false;
    std::copy_n(all.begin() + from, samples.size(), samples.begin());
    return true;
}

void AudioClip::Describe(TypeBuilder<AudioClip>& t) { t.Base<AssetObject>(); }

}  // namespace engine
