/*
 * Shows the pictures of an animated WebP in turn on a sprite renderer. Prepare makes a decoder and
 * starts a worker job for one picture; OnFrame takes the finished picture when the time of the
 * shown one is up, hands it to the target and orders the next. Because a new job starts only after
 * the last result was taken, or with a fresh decoder after Stop, no two jobs share a decoder.
 */
#include "engine/draw/VideoPlayer.h"

#include <webp/demux.h>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/task/Worker.h"

namespace engine {

namespace {

constexpr int LargestSide = 2048;
constexpr int ShortestPicture = 10;  // milliseconds

Asset<AssetObject> ReadVideo(const std::string& path) {
    const std::string file = Files::Packaged("clips/" + path, {".webp"});
    if (file.empty()) return nullptr;
    return Asset<AssetObject>(new VideoClip(Files::Read(file).bytes));
}

const AssetReader videos(&TypeOf<VideoClip>, &ReadVideo, AssetReader::AnyThread);

}  // namespace

void VideoClip::Describe(TypeBuilder<VideoClip>& t) { t.Base<AssetObject>(); }
REGISTER_TYPE(VideoClip);

// Used by one job at a time.
class VideoPlayer::Decoder {
public:
    explicit Decoder(std::shared_ptr<const std::string> bytes) : bytes(std::move(bytes)) {}

    Still Next() {
        if (!decoder && !Open()) return {};
        // Starts over after the last picture. The times of the file then count from 0 again, so
        // `ended` has to as well, or the first length would come out negative.
        if (!WebPAnimDecoderHasMoreFrames(decoder.get())) {
            WebPAnimDecoderReset(decoder.get());
            ended = 0;
        }
        uint8_t* pixels = nullptr;
        int until = 0;
        if (!WebPAnimDecoderGetNext(decoder.get(), &pixels, &until)) return {};
        Picture picture(width, height);
        // The pixels belong to the decoder, which reuses them for the next picture, so they are
        // copied out here.
        std::copy_n(pixels, picture.pixels.size(), picture.pixels.data());
        // `until` is when this picture ends, not how long it lasts: ends at 40 and 100 give a
        // second length of 60. One of 0 is raised to 10.
        const int length = std::max(until - std::exchange(ended, until), ShortestPicture);
        return {Sprite::Make(Texture::Make(picture)), length / 1000.0};
    }

private:
    bool Open() {
        const WebPData data{reinterpret_cast<const uint8_t*>(bytes->data()), bytes->size()};
        if (!WebPGetInfo(data.bytes, data.size, &width, &height) || width > LargestSide || height > LargestSide)
            return false;
        WebPAnimDecoderOptions options;
        if (!WebPAnimDecoderOptionsInit(&options)) return false;
        // Colours come multiplied by their alpha.
        options.color_mode = MODE_rgbA;
        decoder.reset(WebPAnimDecoderNew(&data, &options));
        WebPAnimInfo info;
        if (!decoder || !WebPAnimDecoderGetInfo(decoder.get(), &info)) return false;
        // Next copies width * height pixels out of the canvas, so both sizes have to agree.
        return std::cmp_equal(info.canvas_width, width) && std::cmp_equal(info.canvas_height, height);
    }

    // The WebP decoder reads from these bytes without a copy of its own. Declared before it, they
    // are also destroyed after it.
    std::shared_ptr<const std::string> bytes;
    std::unique_ptr<WebPAnimDecoder, decltype(&WebPAnimDecoderDelete)> decoder{nullptr, &WebPAnimDecoderDelete};
    int width = 0, height = 0;
    int ended = 0;  // when the last picture did, in milliseconds
};

void VideoPlayer::OnEnable() {
    if (playOnAwake) Play();
}

void VideoPlayer::SetClip(const Asset<VideoClip>& other) {
    if (other == clip) return;
    Stop();
    clip = other;
}

void VideoPlayer::SetTarget(const Ref<SpriteRenderer>& where) {
    target = where;
    if (target && shown) target->sprite = shown;
}

void VideoPlayer::Prepare() {
    if (decoder || !clip) return;
    decoder = std::make_shared<Decoder>(clip->Bytes());
    DecodeNext();
}

void VideoPlayer::Play() {
    Prepare();
    isPlaying = true;
}

void VideoPlayer::Stop() {
    isPlaying = false;
    decoder = nullptr;
    next = {};
    shown = nullptr;
    secondsLeft = 0;
}

void VideoPlayer::DecodeNext() {
    // The job holds its own share of the decoder, so Stop may drop the player's while it runs.
    next = OnWorker([decoder = decoder] { return decoder->Next(); });
}

void VideoPlayer::OnFrame() {
    // Time runs only for a playing clip, but the first picture is taken even when paused, as
    // nothing is left of `secondsLeft` then; that is how Prepare alone gets a picture shown.
    if (isPlaying && shown) secondsLeft -= Time::UnscaledDelta();
    if (secondsLeft > 0 || !next.Done()) return;
    const Still still = std::exchange(next, {}).Result();
    if (!still.picture) return Log::Error("Video can't be decoded: " + clip->Name());
    const bool wasPrepared = IsPrepared();
    shown = still.picture;
    // Carries a small delay over: 0.004 late and 0.040 long leaves 0.036. A delay longer than the
    // picture is forgotten rather than caught up with.
    secondsLeft = std::max(secondsLeft + still.seconds, 0.0);
    SetTarget(target);
    DecodeNext();
    // Raised last, so that a listener finds the picture shown and the next one ordered, and may
    // stop the player.
    if (!wasPrepared) OnPrepared.Raise();
}

void VideoPlayer::Describe(TypeBuilder<VideoPlayer>& t) {
    t.Base<Component>();
    t.Fields<&VideoPlayer::clip, &VideoPlayer::target, &VideoPlayer::playOnAwake>();
}
REGISTER_COMPONENT(VideoPlayer);

}  // namespace engine
