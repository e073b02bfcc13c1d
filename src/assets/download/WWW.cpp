/*
 * Starts web requests and gives their results as the kind of asset they were asked for. Size limit
 * and decoder are set before Send, and the decoder puts its asset into the shared made, which the
 * accessors read only once HasAnswer is true. Packs take their own way through LoadPack, which
 * reads a file kept on the device or downloads the pack and then keeps it.
 */
#include "assets/download/WWW.h"

#include "assets/packs/AssetBundle.h"
#include "assets/packs/PackFormat.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/WebRoutes.h"

namespace assets {

namespace {

// Limits the size of an answer by its type. The callers shift by 20 to get bytes: 16 << 20 is
// 16777216.
size_t MegabytesFor(WWWType type) {
    if (type == WWWType::Assetbundle) return 256;
    return type == WWWType::AudioClip || type == WWWType::Bytes ? 64 : 16;
}

}  // namespace

void Describe(EnumBuilder<WWWType>& e) {
    using enum WWWType;
    e.Values<Normal, Texture, Assetbundle, AudioClip, Bytes>();
}

WWW::WWW(std::string url, WWWType type) : WWW(WebRequest::Get(std::move(url)), type) {}

// The type stays Normal, so the answer is read with text() or bytes(), and made stays empty.
WWW::WWW(std::string url, std::string postData, const WebFields& headers)
    : request("POST", std::move(url), std::move(postData)) {
    for (const auto& [name, value] : headers) request.SetHeader(name, value);
    request.Send();
}

WWW::WWW(WebRequest unsent, WWWType type)
    : request(std::move(unsent)), type(type), made(std::make_shared<Asset<AssetObject>>()) {
    // Checked after the move, on the member, since the parameter has been emptied by then.
    if (!request) throw std::invalid_argument("request should not null");
    request.SetSizeLimit(MegabytesFor(type) << 20);
    // The decoder holds the shared pointer and not this object, which may be copied or gone before
    // the body arrives. Its false makes the request fail.
    if (type == WWWType::Texture)
        request.DecodeWith([made = made](const std::string& body) { return bool(*made = Texture::Read(body)); });
    if (type == WWWType::AudioClip)
        request.DecodeWith([made = made](const std::string& body) { return bool(*made = AudioClip::FromFile(body)); });
    if (type == WWWType::Assetbundle)
        request.DecodeWith([made = made](const std::string& body) { return bool(*made = AssetBundle::Open(body)); });
    request.Send();
}

WWWType WWW::GetRequestType(const engine::Type* asset) {
    if (asset == &TypeOf<engine::AudioClip>()) return WWWType::AudioClip;
    if (asset == &TypeOf<AssetBundle>()) return WWWType::Assetbundle;
    return asset == &TypeOf<Texture>() ? WWWType::Texture : WWWType::Normal;
}

// One folder for each address and in it one file for each version. What follows a '?' is cut off
// first, so "a.pack?x=1" and "a.pack" share a folder.
std::string WWW::CachedPack(std::string_view url, std::string_view version) {
    return Files::Persistent("pack_cache/" + PackHash(url.substr(0, url.find('?'))) + "/" + PackHash(version));
}

WWW WWW::LoadFromCacheOrDownload(const std::string& url, int version) {
    return LoadPack(url, std::to_string(version), "");
}

// The hash serves twice: it names the version on the device and is given to AssetBundle::Open
// along with the body.
WWW WWW::LoadFromCacheOrDownload(const std::string& url, const std::string& hash) { return LoadPack(url, hash, hash); }

WWW WWW::LoadPack(const std::string& url, const std::string& version, const std::string& hash) {
    const auto file = CachedPack(url, version);
    const bool isCached = Files::Exists(file);
    WWW pack;
    pack.request = WebRequest::Get(isCached ? "file://" + file : url);
    pack.type = WWWType::Assetbundle;
    pack.made = std::make_shared<Asset<AssetObject>>();
    // The request may carry the address of a local file, so the one that was asked for is kept for
    // url().
    pack.asked = url;
    pack.request.SetSizeLimit(MegabytesFor(pack.type) << 20);
    pack.request.DecodeWith([=, made = pack.made](const std::string& body) {
        *made = AssetBundle::Open(body, hash);
        // A kept file that does not open is deleted. This request still fails, but the next one
        // downloads the pack anew.
        if (isCached && !*made) Files::Delete(file);
        if (isCached || !*made) return bool(*made);
        // Cutting at the last '/' leaves the folder of the address, so all its versions go. This
        // waits until the new pack has opened, or a broken download would cost the old one.
        Files::Delete(file.substr(0, file.rfind('/')));
        Files::Write(file, body);
        return true;
    });
    pack.request.Send();
    return pack;
}

std::string WWW::Secure(std::string_view url) {
    auto secure = WebRoutes::Secure(url);
    return secure.empty() ? std::string(url) : secure;
}

const WebRequest& WWW::Read(std::string_view what) const {
    if (!request) Log::Warning("WebRequest null while get " + std::string(what));
    return request;
}

bool WWW::Is(bool fits, std::string_view what) const {
    // Without a request Read has already warned, so a second warning is spared.
    if (Read(what) && !fits)
        Log::Warning(Format("Error: Request type: {0} not match with getting value: {1}", type, what));
    return fits;
}

// A missing or unreadable header counts as 0, and so does a negative one, which would become a
// huge number once unsigned.
uint64_t WWW::size() const { return std::max<int64_t>(ParseLong(request.Header("Content-Length")).value_or(0), 0); }

std::string WWW::text() const {
    return Is(type == WWWType::Normal || type == WWWType::Bytes, "text") ? request.Body() : "";
}

Asset<Texture> WWW::texture() const {
    // HasAnswer must come before made is touched: until then a worker may be writing to it.
    return Is(type == WWWType::Texture, "texture") && HasAnswer() ? made->As<Texture>() : nullptr;
}

Asset<AudioClip> WWW::GetAudioClip() const {
    return Is(type == WWWType::AudioClip, "audio") && HasAnswer() ? made->As<AudioClip>() : nullptr;
}

Asset<AssetBundle> WWW::assetBundle() const {
    return Is(type == WWWType::Assetbundle, "assetbundle") && HasAnswer() ? made->As<AssetBundle>() : nullptr;
}

void WWW::Dispose() {
    request.Dispose();
    made = nullptr;  // and not what it leads to: a worker may still be writing there
}

}  // namespace assets
