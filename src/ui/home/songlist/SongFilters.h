// Which songs a tab of the home screen lists, and in which order. A filter with a key has a tab of its own by that
// name; the default one serves all others: genres, countries, "All". The home scene's scope makes one of each that is
// offered.
#pragma once
#include "engine/scene/Container.h"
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

// What the player has done decides, as it was when the list was first asked for.
class CachedSongFilter : public Tracked, public ISongFilterStrategy, public ISongFilterCache, public Disposable {
public:
    SongRows GetSongConfigs(const SongFilterContext& context) override;
    const SongRows& CachedResult() const override { return cache; }
    void ClearCache() override { cache.clear(); }
    void Dispose() override { cache = {}; }

protected:
    virtual SongRows Find(songs::ConfigSongData& catalogue) = 0;

private:
    SongRows cache;
};

// Songs without a star: those that were tried first, then the others. The song of the day stands third.
class SuggestedSongFilterStrategy : public CachedSongFilter {
public:
    std::string Key() const override { return "Suggested"; }
    int Order() const override { return 0; }

protected:
    SongRows Find(songs::ConfigSongData& catalogue) override;
};

// Songs that were played, those with the fewest stars and crowns first.
class YourSongFilterStrategy : public CachedSongFilter {
public:
    std::string Key() const override { return "Your Song"; }
    int Order() const override { return 1; }

protected:
    SongRows Find(songs::ConfigSongData& catalogue) override;
};

}  // namespace home
