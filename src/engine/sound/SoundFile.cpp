/*
 * Turns the bytes of a sound file into a Waveform, or tells its length in seconds. The first bytes
 * decide the way: what IsForSndfile knows goes to libsndfile, anything else is tried as MP3 by
 * mpg123. Both libraries read through a Reader, which must outlive their handle, and both ways put
 * 16-bit samples into one vector until the data ends or mostSamples is reached. ReadSound first
 * asks Held, which remembers sounds that are still in use.
 */
#include "engine/sound/SoundFile.h"

#include <mpg123.h>
#include <sndfile.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#endif

namespace engine {
namespace {

constexpr int64_t mostSamples = int64_t(1) << 27;  // a quarter of a GiB, 23 minutes in stereo
constexpr int mostChannels = 8;
constexpr int framesAtOnce = 4096;
constexpr int longestDamage = 1 << 18;  // bytes within an MP3, behind which its music goes on

bool Plausible(int64_t rate, int channels) {
    return rate >= 1000 && rate <= 384000 && channels >= 1 && channels <= mostChannels;
}

// Bytes in memory, read by the libraries as if they were a file.
struct Reader {
    std::string_view bytes;
    int64_t at = 0;

    int64_t Read(void* to, int64_t count) {
        // Seek keeps `at` between 0 and the size, so the upper bound is never negative. With 10
        // bytes and `at` at 8, a wish for 4 gives 2, and the next one 0, which means the end.
        count = std::clamp<int64_t>(count, 0, int64_t(bytes.size()) - at);
        if (count > 0) std::memcpy(to, bytes.data() + at, count);
        at += count;
        return count;
    }
    int64_t Seek(int64_t offset, int whence) {
        const int64_t size = bytes.size();
        const int64_t base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? at : size;
        // Compares the offset with the room on both sides before adding, since a sum with a wild
        // offset from a damaged file could overflow. A refused seek leaves `at` where it was.
        if (offset < -base || offset > size - base) return -1;
        return at = base + offset;
    }
};

// --- Ogg, WAV, AIFF ---

bool IsOgg(std::string_view bytes) { return bytes.starts_with("OggS"); }

// The library knows many more formats; only these are asked for, and only they are let in.
bool IsForSndfile(std::string_view bytes) {
    if (IsOgg(bytes)) return true;
    // The form stands in bytes 8 to 11, and substr would throw if it began beyond the end.
    if (bytes.size() < 12) return false;
    const auto form = bytes.substr(8, 4);
    if (bytes.starts_with("FORM")) return form == "AIFF" || form == "AIFC";
    return (bytes.starts_with("RIFF") || bytes.starts_with("RIFX")) && form == "WAVE";
}

struct SndfileCloser {
    void operator()(SNDFILE* file) const { sf_close(file); }
};
using Sndfile = std::unique_ptr<SNDFILE, SndfileCloser>;

Sndfile OpenSndfile(Reader& reader, SF_INFO& info) {
    SF_VIRTUAL_IO io{};
    io.get_filelen = [](void* r) { return sf_count_t(static_cast<Reader*>(r)->bytes.size()); };
    io.seek = [](sf_count_t offset, int whence, void* r) {
        return sf_count_t(static_cast<Reader*>(r)->Seek(offset, whence));
    };
    io.read = [](void* to, sf_count_t count, void* r) { return sf_count_t(static_cast<Reader*>(r)->Read(to, count)); };
    io.write = [](const void*, sf_count_t, void*) { return sf_count_t(0); };
    io.tell = [](void* r) { return sf_count_t(static_cast<Reader*>(r)->at); };
#if __has_feature(address_sanitizer)
    const __lsan::ScopedDisabler leaks;  // of damaged Ogg headers the library loses some KB
#endif
    Sndfile file(sf_open_virtual(&io, SFM_READ, &info, &reader));
    // Refused here, a rate of 0 or an absurd number of channels never reaches the divisions and
    // buffer sizes of the callers. The file closes itself on the way out.
    if (file && !Plausible(info.samplerate, info.channels)) return nullptr;
    return file;
}

// The length that the file states may be far beyond the truth, so the frames are counted as they come.
WaveformPointer ReadBySndfile(std::string_view bytes) {
    // Declared before the file, so that it is destroyed after it: closing may still call the
    // reader.
    Reader reader{bytes};
    SF_INFO info{};
    const Sndfile file = OpenSndfile(reader, info);
    if (!file) return nullptr;

    std::vector<int16_t> samples;
    // The stated length is only a hint for the reservation, between 0 and 2^24 frames, or fewer if
    // mostSamples allows fewer. A header that claims billions of frames in stereo thus reserves
    // 2^25 samples, which is 64 MiB.
    samples.reserve(std::clamp<int64_t>(info.frames, 0, std::min<int64_t>(mostSamples / info.channels, 1 << 24)) *
                    info.channels);
    std::vector<float> part(size_t(framesAtOnce) * info.channels);
    // Looked at before each part, so the result may go beyond the limit by less than one part.
    while (int64_t(samples.size()) < mostSamples) {
        const auto got = sf_readf_float(file.get(), part.data(), framesAtOnce);
        if (got <= 0) break;
        Waveform::Append(samples, {part.data(), size_t(got) * info.channels});
    }
    if (samples.empty()) return nullptr;
    return std::make_shared<Waveform>(info.samplerate, info.channels, std::move(samples));
}

// How many frames an Ogg file holds is written in its last whole page; a file that was cut off has no
// other place that tells.
int64_t OggFrames(std::string_view bytes) {
    constexpr size_t headerSize = 27;
    // Goes backwards from the last mark to the first. At page 0 it stops by itself, because page -
    // 1 would wrap around and the search would begin at the end again.
    for (size_t page = bytes.rfind("OggS"); page != bytes.npos;
         page = page ? bytes.rfind("OggS", page - 1) : bytes.npos) {
        if (bytes.size() - page < headerSize) continue;
        // Byte 26 of the header counts the segments, and a table with one length byte for each
        // follows. Three segments of 255, 255 and 10 bytes put the end at page + 27 + 3 + 520.
        const size_t segments = uint8_t(bytes[page + 26]);
        if (bytes.size() - page < headerSize + segments) continue;
        size_t end = page + headerSize + segments;
        for (size_t i = 0; i < segments; ++i) end += uint8_t(bytes[page + headerSize + i]);
        // A page that reaches beyond the bytes was cut off, or its mark was just chance within the
        // data; an earlier one may be whole.
        if (end > bytes.size()) continue;
        int64_t frames = 0;
        std::memcpy(&frames, bytes.data() + page + 6, sizeof frames);
        // A position of -1 marks a page on which no packet ends, so it tells no length.
        if (frames >= 0) return frames;
    }
    return 0;
}

double LengthBySndfile(std::string_view bytes) {
    Reader reader{bytes};
    SF_INFO info{};
    if (!OpenSndfile(reader, info)) return 0;
    // Limited like the decoding, so that a length in a header can't promise more than ReadSound
    // would give.
    const int64_t frames = IsOgg(bytes) ? OggFrames(bytes) : info.frames;
    return double(std::clamp<int64_t>(frames, 0, mostSamples / info.channels)) / info.samplerate;
}

// --- MP3 ---

struct Mpg123Closer {
    void operator()(mpg123_handle* file) const { mpg123_delete(file); }
};
using Mpg123 = std::unique_ptr<mpg123_handle, Mpg123Closer>;

struct Mp3Format {
    long rate = 0;
    int channels = 0;
    bool operator==(const Mp3Format&) const = default;
};

Mpg123 OpenMp3(Reader& reader, Mp3Format& format) {
    // A static is initialized once even when several workers come here together; the others wait
    // for it.
    static const bool ready = mpg123_init() == MPG123_OK;
    if (!ready) return nullptr;
    Mpg123 file(mpg123_new(nullptr, nullptr));
    if (!file) return nullptr;
    mpg123_param(file.get(), MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_GAPLESS | MPG123_FORCE_FLOAT | MPG123_SKIP_ID3V2,
                 0);
    mpg123_param(file.get(), MPG123_RESYNC_LIMIT, longestDamage, 0);
    // The reader has to be set before the handle is opened. There is no cleanup function, as the
    // Reader belongs to the caller.
    mpg123_replace_reader_handle(
        file.get(), [](void* r, void* to, size_t count) { return ssize_t(static_cast<Reader*>(r)->Read(to, count)); },
        [](void* r, off_t offset, int whence) { return off_t(static_cast<Reader*>(r)->Seek(offset, whence)); },
        nullptr);
    int encoding = 0;
    if (mpg123_open_handle(file.get(), &reader) != MPG123_OK ||
        mpg123_getformat(file.get(), &format.rate, &format.channels, &encoding) != MPG123_OK ||
        !Plausible(format.rate, format.channels) || encoding != MPG123_ENC_FLOAT_32) {
        return nullptr;
    }
    // Without this look at every frame, files that don't state their length get a wrong one.
    if (mpg123_scan(file.get()) != MPG123_OK) return nullptr;
    return file;
}

WaveformPointer ReadMp3(std::string_view bytes) {
    Reader reader{bytes};
    Mp3Format format;
    const Mpg123 file = OpenMp3(reader, format);
    if (!file) return nullptr;

    std::vector<int16_t> samples;
    std::vector<float> part(size_t(framesAtOnce) * format.channels);
    // The length is negative when mpg123 can't tell it; then nothing is reserved and the vector
    // grows as needed.
    const int64_t counted = std::clamp<int64_t>(mpg123_length(file.get()), 0, mostSamples / format.channels);
    samples.reserve(counted * format.channels);
    bool isMusic = true;
    while (int64_t(samples.size()) < mostSamples) {
        size_t got = 0;
        const int result =
            mpg123_read(file.get(), reinterpret_cast<unsigned char*>(part.data()), part.size() * sizeof(float), &got);
        // Taken before the result is looked at, so that samples which arrive together with the end
        // are not lost.
        if (isMusic) Waveform::Append(samples, {part.data(), got / sizeof(float)});
        if (result == MPG123_NEW_FORMAT) {
            Mp3Format now;
            int encoding = 0;
            mpg123_getformat(file.get(), &now.rate, &now.channels, &encoding);
            // Samples of another rate or channel count would play at the wrong pitch or in the
            // wrong channels. They are dropped until a further change brings the first format
            // back.
            isMusic = now == format;  // damage may look like a frame of another kind
        } else if (result != MPG123_OK) {
            break;
        }
    }
    // Leaves whole frames only: 7 samples in stereo become 6.
    samples.resize(samples.size() / format.channels * format.channels);
    if (samples.empty()) return nullptr;
    return std::make_shared<Waveform>(int(format.rate), format.channels, std::move(samples));
}

double Mp3Length(std::string_view bytes) {
    Reader reader{bytes};
    Mp3Format format;
    const Mpg123 file = OpenMp3(reader, format);
    if (!file) return 0;
    return double(std::clamp<int64_t>(mpg123_length(file.get()), 0, mostSamples / format.channels)) / format.rate;
}

// Menus play the song that is then played: it is decoded once, and in memory once.
class Held {
public:
    using Key = std::pair<size_t, size_t>;  // size and hash of the file

    WaveformPointer Find(Key key) {
        std::scoped_lock guard(lock);
        const auto sound = sounds.find(key);
        // An entry whose sound nobody holds any more locks to null, and the file is decoded again.
        return sound == sounds.end() ? nullptr : sound->second.lock();
    }

    WaveformPointer Keep(Key key, WaveformPointer sound) {
        if (!sound) return nullptr;
        std::scoped_lock guard(lock);
        // Expired entries go first, for one under the same key would keep try_emplace from storing
        // the new sound.
        std::erase_if(sounds, [](const auto& each) { return each.second.expired(); });
        const auto first = sounds.try_emplace(key, sound).first->second.lock();  // another thread may have been faster
        // The first one stored wins, and the slower thread's copy is dropped. `first` is null only
        // if its last holder let go after the sweep above.
        return first ? first : sound;
    }

private:
    std::mutex lock;
    std::map<Key, std::weak_ptr<const Waveform>> sounds;
};

}  // namespace

WaveformPointer ReadSound(std::string_view bytes) {
    static Held held;
    const auto key = std::pair(bytes.size(), std::hash<std::string_view>()(bytes));
    if (auto sound = held.Find(key)) return sound;
    // Decoding runs outside Held's lock, so a long song doesn't hold up other threads. Two may
    // decode the same file at once; Keep then gives both the same sound.
    return held.Keep(key, IsForSndfile(bytes) ? ReadBySndfile(bytes) : ReadMp3(bytes));
}

double ReadSoundLength(std::string_view bytes) {
    return IsForSndfile(bytes) ? LengthBySndfile(bytes) : Mp3Length(bytes);
}

}  // namespace engine
