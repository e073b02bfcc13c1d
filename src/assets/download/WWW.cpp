#include "assets/download/WWW.h"

#include "engine/base/Log.h"
#include "engine/base/Number.h"

namespace assets {

void Describe(EnumBuilder<WWWType>& e) {
    using enum WWWType;
    e.Values<Normal, Texture, Assetbundle, AudioClip, Bytes>();
}

WWW::WWW(std::string url, WWWType type) : WWW(WebRequest::Get(std::move(url)), type) { request.Send(); }

WWW::WWW(std::string url, std::string postData, const WebFields& headers)
    : WWW(WebRequest("POST", std::move(url), std::move(postData)), WWWType::Normal) {
    for (const auto& [name, value] : headers) request.SetHeader(name, value);
    request.Send();
}

uint64_t WWW::size() const { return std::max<int64_t>(ParseLong(request.Header("Content-Length")).value_or(0), 0); }

std::string WWW::text() const {
    if (type == WWWType::Normal || type == WWWType::Bytes) return request.Body();
    Log::Warning(Format("Error: Request type: {0} not match with getting value: text", type));
    return {};
}

Asset<Texture> WWW::texture() const {
    if (type == WWWType::Texture) return Texture::Read(request.Body());
    Log::Warning(Format("Error: Request type: {0} not match with getting value: texture", type));
    return {};
}

Asset<AudioClip> WWW::GetAudioClip() const { return AudioClip::FromFile(request.Body()); }

}  // namespace assets
