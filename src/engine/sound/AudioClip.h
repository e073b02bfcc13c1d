// A sound that components play: an effect, a preview, a piece of music. Packaged ones come from
// Assets::Load<AudioClip>("sounds/tap"), others from the bytes of a downloaded file or from samples.
#pragma once
#include <mutex>
#include <string_view>

#include "engine/scene/Asset.h"
#include "engine/sound/Waveform.h"

namespace engine {

class AudioClip : public AssetObject {
public:
    explicit AudioClip(WaveformPointer sound) : sound(std::move(sound)) {}
    // Reads a packaged file beside the running game. Whoever needs the sound earlier waits for it.
    explicit AudioClip(std::string path);

    // MP3, Ogg Vorbis, WAV or AIFF; none when it can't be read. Any thread: long ones take a while.
    static Asset<AudioClip> FromFile(std::string_view bytes);
    // All channels side by side, frame after frame.
    static Asset<AudioClip> FromSamples(std::string name, std::span<const float> samples, int channels, int rate);

    double Length() const { return Wave()->Seconds(); }
    int Rate() const { return Wave()->Rate(); }
    int Channels() const { return Wave()->Channels(); }
    int Frames() const { return int(Wave()->Frames()); }
    // Fills `samples` from that frame on; false when the clip doesn't reach so far.
    bool Read(std::span<float> samples, int fromFrame) const;

    const WaveformPointer& Wave() const { return decoding ? decoding->Sound() : sound; }

    static void Describe(TypeBuilder<AudioClip>& t);

private:
    class Decoding {
    public:
        explicit Decoding(std::string path) : path(std::move(path)) {}
        const WaveformPointer& Sound();  // the first who asks does the work

    private:
        std::once_flag once;
        std::string path;
        WaveformPointer sound;
    };

    WaveformPointer sound;
    std::shared_ptr<Decoding> decoding;
};

}  // namespace engine
