/*
 * Turns song ids into lists and back, files the tutorial's songs by genre, and picks up to four of
 * them for the genres a player chose. Add must have filled both dictionaries before Pick reads
 * them: genreSongLists supplies one song per genre in turn, and songsGenreDict lets AddBestMatch
 * weigh a song against the whole choice.
 */
#include "ui/navigation/tutorials/welcome/GenreSongList.h"

#include "config/ConfigManager.h"
#include "engine/base/Text.h"
#include "songs/catalogue/ConfigSongData.h"

namespace navigation {

namespace {

constexpr std::size_t SongsToOffer = 4;

std::vector<std::string> PartsOf(std::string_view text) {
    auto parts = Split(text, ';');
    std::erase(parts, "");
    return parts;
}

bool Holds(const GenreSongList& list, const GenreSongList::Song& song) { return std::ranges::count(list.songs, song); }

void AddBestMatch(GenreSongList& picked, const GenreTutorialList& all, const std::vector<std::string>& chosen) {
    GenreSongList::Song best;
    std::ptrdiff_t most = 0;
    for (const auto& [id, entry] : all.songsGenreDict) {
        const auto own = PartsOf(entry.genres);
        const auto matches = std::ranges::count_if(chosen, [&](auto& genre) { return std::ranges::count(own, genre); });
        // Only a strictly higher count replaces the best, so the first of equals stays, and as
        // most starts at 0, a song that matches nothing is not taken. With Pop and Rock chosen,
        // "Pop;Rock" counts 2 and beats "Pop" with 1.
        if (matches <= most || Holds(picked, entry.song)) continue;
        best = entry.song;
        most = matches;
    }
    if (best) picked.songs.push_back(best);
}

}  // namespace

GenreSongList GenreSongList::FromText(std::string_view ids) {
    const auto& catalogue = config::ConfigManager::Instance()->configTutorialSongData;
    GenreSongList list;
    if (!catalogue) return list;
    if (ids.empty()) {
        list.songs = catalogue->records;
        list.songs.resize(std::min(list.songs.size(), SongsToOffer));
    }
    // Ids that are not numbers or not in the catalogue are passed over; a repeated id gives its
    // song twice.
    for (const auto& part : PartsOf(ids))
        if (const auto id = ParseInt(part))
            if (const auto song = catalogue->GetSongDataItemById(*id)) list.songs.push_back(song);
    return list;
}

std::string GenreSongList::SongsIdToString() const {
    std::string text;
    for (const auto& song : songs) text += song->IdToString() + ";";
    return text;
}

void GenreTutorialList::Add(const GenreSongList::Song& song) {
    auto genres = PartsOf(song->genre);
    for (const auto& genre : genres) genreSongLists[genre].songs.push_back(song);
    // Sorted so that "Rock;Pop" and "Pop;Rock" share the key "Pop;Rock".
    std::ranges::sort(genres);
    if (genres.size() > 1) genreSongLists[Join(genres, ";")].songs.push_back(song);
    if (auto* known = songsGenreDict.Find(song->id)) {
        known->genres += ";" + song->genre;
    } else {
        songsGenreDict.Set(song->id, {song, song->genre});
    }
}

GenreSongList GenreTutorialList::Pick(const std::vector<std::string>& chosen) const {
    auto genres = chosen;
    // Leaves only genres that have a list, which the Find in the loop below relies on.
    std::erase_if(genres, [&](const auto& genre) { return !genreSongLists.Has(genre); });
    const bool hasThree = genres.size() == 3;
    if (genres.empty())
        for (const auto& [genre, list] : genreSongLists)
            if (genre.find(';') == genre.npos) genres.push_back(genre);

    GenreSongList picked;
    // Each pass takes one unpicked song per genre, until four are found or a pass adds none. With
    // three known genres the first pass can give three, and the fourth is then the song with the
    // most matches.
    for (bool isFirstPass = true;; isFirstPass = false) {
        const auto before = picked.songs.size();
        for (const auto& genre : genres) {
            const auto& songs = genreSongLists.Find(genre)->songs;
            const auto next = std::ranges::find_if(songs, [&](const auto& song) { return !Holds(picked, song); });
            if (next != songs.end()) picked.songs.push_back(*next);
            if (hasThree && isFirstPass && picked.songs.size() == 3) AddBestMatch(picked, *this, chosen);
            if (picked.songs.size() >= SongsToOffer) return picked;
        }
        if (picked.songs.size() == before) return picked;
    }
}

}  // namespace navigation
