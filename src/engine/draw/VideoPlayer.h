// Plays a silent clip, round and round, as the picture of a sprite renderer:
//
//     { "is": "VideoPlayer", "clip": "videos/lights", "target": "@sky", "playOnAwake": true }
//
// A clip is an animated WebP file below clips/. Its pictures are decoded beside the running game, one ahead; one that
// comes late is shown late. A clip that cannot be read is logged, and its player is never prepared.
#pragma once
#include "engine/base/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {

class SpriteRenderer;

class VideoClip : public AssetObject {
public:
    explicit VideoClip(std::string file) : bytes(std::make_shared<const std::string>(std::move(file))) {}
    const std::shared_ptr<const std::string>& Bytes() const { return bytes; }
    static void Describe(TypeBuilder<VideoClip>& t);

private:
    std::shared_ptr<const std::string> bytes;
};

class VideoPlayer : public Component {
public:
    Event<> OnPrepared;
    bool playOnAwake = false;

    const Asset<VideoClip>& Clip() const { return clip; }
    void SetClip(const Asset<VideoClip>& other);       // another one stops the player
    void SetTarget(const Ref<SpriteRenderer>& where);  // may be none

    void Prepare();  // decodes the first picture
    bool IsPrepared() const { return static_cast<bool>(shown); }
    void Play();  // prepares, where that is needed
    void Pause() { isPlaying = false; }
    void Stop();  // no longer prepared; the target keeps the last picture
    bool IsPlaying() const { return isPlaying; }

    void OnEnable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<VideoPlayer>& t);

private:
    class Decoder;
    struct Still {
        Asset<Sprite> picture;  // none: the clip is damaged
        double seconds = 0;
    };

    void DecodeNext();

    Asset<VideoClip> clip;
    Ref<SpriteRenderer> target;
    std::shared_ptr<Decoder> decoder;
    Task<Still> next;
    Asset<Sprite> shown;
    double secondsLeft = 0;  // of that picture
    bool isPlaying = false;
};

}  // namespace engine
