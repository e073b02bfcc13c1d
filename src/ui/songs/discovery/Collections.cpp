/*
 * Gathers albums, artists and genres from the config tables into one form. CollectionsOf picks the
 * builder for a kind, drops what has no songs and numbers the rest; FindCollection searches that
 * same result, so a collection found by id carries the place it has on its shelf. Difficulties
 * take a path of their own through FindCollection and are built straight from the songs. Nothing
 * is cached, so each call walks the tables again.
 */
#include "ui/songs/discovery/Collections.h"

#include "config/ConfigManager.h"
#include "config/remote/MenuConfig.h"
#include "config/tables/ArtistTables.h"
#include "engine/base/Text.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/GenreController.h"
#include "songs/unlock/SongUtilities.h"

namespace songcards {

using songs::SongUtilities;

namespace {

using Catalogue = songs::ConfigSongData;

std::vector<Collection> Albums(Catalogue& catalogue) {
    std::vector<Collection> all;
    const auto& albums = config::ConfigManager::Instance()->configSongPack;
    if (!albums) return all;
    for (const auto& album : albums->GetSortedPack()) {
        Collection one{.id = ToText(album->id), .name = album->albumName, .picture = album->coverimage, .album = album};
        // The songs keep the order of the album. Ids that the catalogue does not know are skipped.
        for (const auto& id : album->SongIDs())
            if (const auto song = catalogue.GetSongDataItemById(id)) one.songs.push_back(song);
        all.push_back(std::move(one));
    }
    return all;
}

// Songs of tables without artist ids go by the artist's name.
std::vector<Collection> Artists(const Catalogue& catalogue) {
    std::vector<Collection> all;
    const auto& artists = config::ConfigManager::Instance()->configArtistDiscovery;
    if (!artists) return all;
    // They hold indexes and not pointers, because all may move its elements while it grows. With
    // emplace the first artist of a repeated id or name keeps the entry.
    std::unordered_map<std::string, size_t> byId, byName;
    for (const auto& artist : artists->GetSortedArtist()) {
        byId.emplace(artist->id, all.size());
        byName.emplace(artist->name, all.size());
        all.push_back({.id = artist->id, .name = artist->name, .picture = artist->square_cover});
    }
    for (const auto& song : catalogue.GetAllSongInRecord()) {
        // Ids win over the name. A song with the ids "a1,a2" is added to both artists; one without
        // ids needs a singerName equal to the artist's name. Unknown keys are skipped.
        const auto& index = song->artistId.empty() ? byName : byId;
        for (const auto& key : song->artistId.empty() ? std::vector{song->singerName} : Split(song->artistId, ','))
            if (const auto known = index.find(key); known != index.end()) all[known->second].songs.push_back(song);
    }
    return all;
}

// Those of the remote config; without any, those that the songs name, the largest first.
std::vector<Collection> Genres(const Catalogue& catalogue) {
    std::vector<Collection> all;
    // Ids are in lower case, so that "Pop" in one table and "pop" in another meet in the same
    // genre.
    for (const auto& genre : songs::GenreController::SortedGenre())
        all.push_back({.id = Lower(genre->genre),
                       .name = genre->name.empty() ? genre->genre : genre->name,
                       .picture = genre->coverPath});
    // Must be settled before the loop, which itself adds to all when nothing is configured. With
    // configured genres, names that are not among them are left out.
    const bool areConfigured = !all.empty();
    for (const auto& song : catalogue.GetAllSongInRecord()) {
        for (const auto& name : song->SongGenres()) {
            const auto id = Lower(name);
            if (const auto genre = std::ranges::find(all, id, &Collection::id); genre != all.end())
                genre->songs.push_back(song);
            else if (!areConfigured && !id.empty())
                all.push_back({.id = id, .name = name, .songs = {song}});
        }
    }
    // Configured genres keep the order of the config. The sort is stable, so genres of equal size
    // stay in the order in which the songs first named them.
    if (!areConfigured)
        std::ranges::stable_sort(all, std::greater(), [](const Collection& genre) { return genre.songs.size(); });
    return all;
}

}  // namespace

// All of these must hold: a diamond album, not bought as a pack, and at least one song not yet
// open for good. With 9 of 10 songs open it is still for sale, with 10 it is not. An album without
// songs is not for sale either, as all_of is true for an empty list.
bool Collection::IsForSale() const {
    return album && album->str_typeP == "DIAMOND" && !player::PlayerDataService::Instance()->IsBoughtPack(album->id) &&
           !std::ranges::all_of(songs, SongUtilities::IsOpenForGood);  // some are won one by one
}

// Upper and lower case are alike: "ALBUM" and "album" give the same kind. A plural such as
// "albums" gives none.
std::optional<DiscoveryKind> KindCalled(std::string_view name) {
    for (const auto kind : {DiscoveryKind::ALBUM, DiscoveryKind::ARTIST, DiscoveryKind::GENRE})
        if (Lower(name) == SectionOf(kind)) return kind;
    return std::nullopt;
}

const char* SectionOf(DiscoveryKind kind) {
    return kind == DiscoveryKind::ALBUM ? "album" : kind == DiscoveryKind::ARTIST ? "artist" : "genre";
}

std::vector<Collection> CollectionsOf(DiscoveryKind kind) {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    if (!catalogue) return {};
    auto all = kind == DiscoveryKind::ALBUM    ? Albums(*catalogue)
               : kind == DiscoveryKind::ARTIST ? Artists(*catalogue)
                                               : Genres(*catalogue);
    // Empty ones go before the numbering, so that places run without gaps. If the second of three
    // has no songs, the third gets place 2.
    std::erase_if(all, [](const Collection& one) { return one.songs.empty(); });
    int place = 0;
    for (auto& one : all) {
        one.kind = kind;
        one.place = ++place;
    }
    return all;
}

// "Hard" becomes "difficulty/hard". An empty difficulty gives the bare prefix, by which
// FindCollection tells these ids from real genres.
std::string DifficultyCollectionId(std::string_view difficulty) { return "difficulty/" + Lower(difficulty); }

// Only the song's side is put into lower case here, so the id should come from
// DifficultyCollectionId. The result takes its name from the first matching song, and its place
// stays 0.
static std::optional<Collection> FindDifficulty(std::string_view id) {
    Collection one{.kind = DiscoveryKind::GENRE, .id = std::string(id)};
    if (const auto& catalogue = config::ConfigManager::Instance()->configSongData())
        for (const auto& song : catalogue->GetAllSongInRecord())
            if (DifficultyCollectionId(song->difficulty) == id) one.songs.push_back(song);
    if (one.songs.empty()) return std::nullopt;
    one.name = one.songs.front()->difficulty;
    return one;
}

// Builds the whole kind to find one, which is what gives it its place. Ids are compared without
// regard to case, apart from the difficulty prefix.
std::optional<Collection> FindCollection(DiscoveryKind kind, std::string_view id) {
    if (kind == DiscoveryKind::GENRE && id.starts_with(DifficultyCollectionId(""))) return FindDifficulty(id);
    for (auto& one : CollectionsOf(kind))
        if (Lower(one.id) == Lower(id)) return std::move(one);
    return std::nullopt;
}

}  // namespace songcards
