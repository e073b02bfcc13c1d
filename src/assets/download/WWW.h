// A download that has begun, and its result as what it was asked for:
//
//     WWW cover(address, WWWType::Texture);
//     co_await cover;
//     if (cover.error().empty()) Show(cover.texture());
//
// Pictures, sounds and packs are made beside the game, before the download counts as done; what is none fails with an
// error. Copies are the same request. Reading it as something else costs a warning and gives nothing.
#pragma once
#include "assets/loading/AssetKind.h"
#include "engine/data/WebRequest.h"
#include "engine/draw/Texture.h"
#include "engine/sound/AudioClip.h"

namespace assets {

class AssetBundle;

enum class WWWType : int { Normal = 0, Texture = 1, Assetbundle = 2, AudioClip = 3, Bytes = 4 };
void Describe(EnumBuilder<WWWType>& e);

class WWW {
public:
    WWW() = default;  // none
    explicit WWW(std::string url, WWWType type = WWWType::Normal);
    WWW(std::string url, std::string postData, const WebFields& headers);
    // A request that was made elsewhere, with its headers, and has not been sent yet.
    WWW(WebRequest request, WWWType type);

    // From an address or an unsent request. T is a class of asset, std::string for text or SharedBytes.
    template <class T, class Source>
    static WWW Get(Source source) {
        return WWW(std::move(source), GetRequestType<T>());
    }
    template <class T>
    static WWWType GetRequestType() {
        return std::is_same_v<T, SharedBytes> ? WWWType::Bytes : GetRequestType(AssetKind::Of<T>().type);
    }
    static WWWType GetRequestType(const engine::Type* asset);

    // A pack, from the device when it has this version of it. A download takes the place of other versions.
    static WWW LoadFromCacheOrDownload(const std::string& url, int version);
    static WWW LoadFromCacheOrDownload(const std::string& url, const std::string& hash);
    static std::string CachedPack(std::string_view url, std::string_view version);  // the path of its file

    static std::string UnEscapeURL(std::string_view url) { return UnescapeUrl(url); }
    // The address with https instead of http, unless it is one of this device: as it will be asked.
    static std::string Secure(std::string_view url);

    explicit operator bool() const { return bool(request); }
    friend bool operator==(const WWW& a, const WWW& b) { return a.request == b.request; }

    WWWType Type() const { return type; }
    Task<> Finished() const { return request ? request.Finished() : ReadyTask(); }
    bool isDone() const { return request.IsDone(); }
    float progress() const { return Read("progress").Progress(); }
    std::string error() const { return Read("error").Error(); }  // "" when nothing failed
    // Done without an error, and not disposed of.
    bool HasAnswer() const { return request.Status() != 0 && request.Failure() == WebFailure::None; }
    const std::string& url() const { return asked.empty() ? Read("url").Address() : asked; }
    int64_t bytesDownloaded() const { return Read("bytesDownloaded").ReceivedBytes(); }
    uint64_t size() const;  // as the server told it; 0 when it did not

    std::string text() const;
    const std::string& bytes() const { return Read("bytes").Body(); }
    Asset<Texture> texture() const;
    Asset<engine::AudioClip> GetAudioClip() const;
    Asset<AssetBundle> assetBundle() const;
    void Dispose();

private:
    static WWW LoadPack(const std::string& url, const std::string& version, const std::string& hash);
    const WebRequest& Read(std::string_view what) const;
    bool Is(bool fits, std::string_view what) const;

    WebRequest request;
    WWWType type = WWWType::Normal;
    std::shared_ptr<Asset<AssetObject>> made;  // picture, sound or pack; a worker's until there is an answer
    std::string asked;                         // the address of a pack that may come from the cache
};

inline auto operator co_await(const WWW& request) { return request.Finished().operator co_await(); }

}  // namespace assets
