// A download that has begun, and its result as what it was asked for:
//
//     WWW cover(address, WWWType::Texture);
//     co_await cover.Finished();
//     if (cover.error().empty()) Show(cover.texture());
//
// Copies are the same request. Reading it as something else costs a warning and gives nothing.
#pragma once
#include "assets/Room.h"
#include "engine/data/WebRequest.h"
#include "engine/draw/Texture.h"
#include "engine/sound/AudioClip.h"

namespace assets {

enum class WWWType : int { Normal = 0, Texture = 1, Assetbundle = 2, AudioClip = 3, Bytes = 4 };
void Describe(EnumBuilder<WWWType>& e);

class WWW {
public:
    WWW() = default;  // none
    explicit WWW(std::string url, WWWType type = WWWType::Normal);
    WWW(std::string url, std::string postData, const WebFields& headers);
    WWW(WebRequest request, WWWType type) : request(std::move(request)), type(type) {}

    explicit operator bool() const { return bool(request); }
    friend bool operator==(const WWW& a, const WWW& b) { return a.request == b.request; }

    WWWType Type() const { return type; }
    Task<> Finished() const { return request.Finished(); }
    bool isDone() const { return request.IsDone(); }
    float progress() const { return request.Progress(); }
    std::string error() const { return request.Error(); }  // "" when nothing failed
    const std::string& url() const { return request.Address(); }
    int64_t bytesDownloaded() const { return request.ReceivedBytes(); }
    uint64_t size() const;  // as the server told it; 0 when it did not

    std::string text() const;
    const std::string& bytes() const { return request.Body(); }
    Asset<Texture> texture() const;
    Asset<engine::AudioClip> GetAudioClip() const;
    void Dispose() { request.Dispose(); }

private:
    WebRequest request;
    WWWType type = WWWType::Normal;
};

}  // namespace assets
