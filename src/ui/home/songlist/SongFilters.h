// Which songs a tab of the home screen lists, and in which order. A filter with a key has a tab of its own by that
// name; the default one serves all others: genres, countries, "All". The home scene's scope makes one of each that is
// offered. Faces: suggestions are the whole catalogue, and the player's own songs none.
#pragma once
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/Room.h"

namespace home {

using SongRows = std::vector<Shared<songs::ConfigSongDataItem>>;

struct SongFilterContext {
    std::string Key;  // the tab, for the default filter
    Shared<songs::ConfigSongData> ConfigSongData;
    SongRows SongRecords;
};

class ISongFilterStrategy {
public:
    virtual ~ISongFilterStrategy() = default;
    virtual std::string Key() const = 0;
    virtual int Order() const = 0;  // of its tab; the lowest comes first
    virtual SongRows GetSongConfigs(const SongFilterContext& context) = 0;
};

// Filters that keep their list until the catalogue changes.
class ISongFilterCache {
public:
    virtual ~ISongFilterCache() = default;
    virtual const SongRows& CachedResult() const = 0;
    virtual void ClearCache() = 0;
};

class DefaultSongFilterStrategy : public Tracked, public ISongFilterStrategy {
public:
    std::string Key() const override { return ""; }
    int Order() const override { return -100; }
    SongRows GetSongConfigs(const SongFilterContext& context) override;
};

class CachedSongFilter : public Tracked, public ISongFilterStrategy, public ISongFilterCache {
public:
    const SongRows& CachedResult() const override { return cache; }
    void ClearCache() override { cache.clear(); }

protected:
    SongRows cache;
};

class SuggestedSongFilterStrategy : public CachedSongFilter {
public:
    std::string Key() const override { return "Suggested"; }
    int Order() const override { return 0; }
    SongRows GetSongConfigs(const SongFilterContext& context) override;
};

class YourSongFilterStrategy : public CachedSongFilter {
public:
    std::string Key() const override { return "Your Song"; }
    int Order() const override { return 1; }
    SongRows GetSongConfigs(const SongFilterContext&) override { return cache; }
};

}  // namespace home
