/*
 * Keeps party files and two lists of URLs on disk. The constructor reads the lists back, and each
 * save writes its file anew.
 */
#include "events/parties/PartyCache.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "events/EventTools.h"
#include "events/parties/PartyConstants.h"

namespace events {

namespace {

void Keep(const std::string& path, std::string_view text) {
    // A failed write is only logged; callers carry on without hearing of it.
    if (const auto written = Files::Write(path, text); !written) Log::Error("[PARTY] " + written.message);
}

void KeepUrls(const std::string& path, const auto& urls) {
    Keep(path, Json::List(std::vector<Json>(urls.begin(), urls.end())).Write());
}

}  // namespace

PartyCache::PartyCache() : partyUrls(ReadUrls(Files::Read(PartyConstants::PartyCachePath()).bytes)) {
    // An unreadable list leaves the set empty.
    if (const auto urls = ReadUrls(Files::Read(PartyConstants::CachedAssetListPath()).bytes))
        cachedAssets.insert(urls->begin(), urls->end());
}

std::optional<PartyCache::Urls> PartyCache::ReadUrls(std::string_view json) {
    const auto list = ReadJson(json);
    // One item that is no text spoils the whole list. An empty list is valid and differs from no
    // value.
    if (!list || !list->IsList() || !std::ranges::all_of(list->Items(), &Json::IsText)) return std::nullopt;
    Urls urls;
    for (const auto& item : list->Items()) urls.push_back(item.Text());
    return urls;
}

void PartyCache::SaveCachedPartyUrls(const Urls& urls) { KeepUrls(PartyConstants::PartyCachePath(), urls); }

std::string PartyCache::PathOf(std::string_view url) {
    // Spaces become underscores: "my party.json" is kept as "my_party.json". Without a name the
    // path is empty, and SavePartyFile writes nothing.
    const auto name = Replace(FileNameOfUrl(url), " ", "_");
    return name.empty() ? "" : Files::Inside(PartyConstants::PartyDataDirectory(), name);
}

void PartyCache::SavePartyFile(std::string_view url, std::string_view json) {
    if (const auto path = PathOf(url); !path.empty()) Keep(path, json);
}

std::optional<std::string> PartyCache::LoadPartyFile(std::string_view url) {
    auto file = Files::Read(PathOf(url));
    return file ? std::optional(std::move(file.bytes)) : std::nullopt;
}

void PartyCache::AddCachedAssetUrl(const std::string& url) {
    // The file is rewritten only when the URL is new to the set.
    if (cachedAssets.insert(url).second) KeepUrls(PartyConstants::CachedAssetListPath(), cachedAssets);
}

}  // namespace events
