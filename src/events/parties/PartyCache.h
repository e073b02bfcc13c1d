// What the party system keeps in the save folder: the last list of party files, those files, and which of their assets
// have been fetched. A file that gives a party is kept for good under the last part of its address, so a changed party
// needs a new name.
#pragma once
#include "events/Room.h"

namespace events {

class PartyCache {
public:
    using Urls = std::vector<std::string>;

    PartyCache();

    const std::optional<Urls>& GetCachedPartyUrls() const { return partyUrls; }  // as the last run has left them
    static void SaveCachedPartyUrls(const Urls& urls);

    static std::string PathOf(std::string_view url);  // "" for an address that names no file
    static void SavePartyFile(std::string_view url, std::string_view json);
    static std::optional<std::string> LoadPartyFile(std::string_view url);

    const std::set<std::string>& CachedAssets() const { return cachedAssets; }
    void AddCachedAssetUrl(const std::string& url);

    // None for anything but a JSON list of texts.
    static std::optional<Urls> ReadUrls(std::string_view json);

private:
    std::optional<Urls> partyUrls;
    std::set<std::string> cachedAssets;
};

}  // namespace events
