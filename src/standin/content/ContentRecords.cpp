/*
 * Turns rows of the song table into the records of a content service, with artists, genres,
 * parameters and one entry per file. The song records are built once and kept, and the artists are
 * gathered from them on each call. Recommendations go back to the table itself and match by genre.
 * Two small services at the end hand out song files and recommended ids.
 */
#include "standin/content/ContentRecords.h"

#include "engine/base/Text.h"
#include "standin/Service.h"

namespace standin {

namespace {

// One place for a file in a song's record. `column` names the column of the song table that holds
// the link to it.
struct ContentSlot {
    const char *id, *name, *column;
};

// The approval's slots stand twice, so that its testers have something to choose from.
constexpr ContentSlot contentSlots[] = {{"bcf4bf01-4569-4fa6-8c1e-5a0c1b143b50", "music", "Mp3File"},
                                        {"a1f35c00-b68c-4739-996d-5aa88ceb10d6", "chart", "Midi"},
                                        {"0a602f0b-d254-4c04-a429-b86312c86215", "preview", "MP3Preview"},
                                        {"c025aac5-9a12-6d91-c2f1-af664a81bb46", "music-draft-1", "Mp3File"},
                                        {"c025aac5-9a12-6d91-c2f1-af664a81bb46", "music-draft-2", "Mp3File"},
                                        {"97f59d64-5d49-0687-f316-05ac24217128", "chart-draft-1", "Midi"},
                                        {"97f59d64-5d49-0687-f316-05ac24217128", "chart-draft-2", "Midi"},
                                        {"be8e45e7-207d-4906-b273-70fe9cdbc091", "preview-draft-1", "MP3Preview"},
                                        {"be8e45e7-207d-4906-b273-70fe9cdbc091", "preview-draft-2", "MP3Preview"},
                                        {"c84beec6-e66e-4ec0-9d72-af7554a75d9b", "music-rvd", "Mp3File"},
                                        {"b261d554-88cc-4421-9463-dec5c262c07d", "chart-rvd", "Midi"},
                                        {"c2f8a0ea-96a1-4b1c-84a0-5e812d97b771", "preview-rvd", "MP3Preview"},
                                        {"82fa2f2d-020e-4b6c-94d0-16ed80d8cb93", "cover-rvd", "SquareImage"},
                                        {"1b2a8940-0745-4cb9-9bef-240f11d10054", "artist-rvd", "SquareImage"},
                                        {"f3e15c7f-f4d7-4172-ad9b-e3457eb93d1d", "card", "CoverImage"}};

// Without a slash, rfind gives npos, and adding 1 wraps it to 0, so a bare name is returned whole.
std::string BareFileName(const std::string& link) { return link.substr(link.rfind('/') + 1); }

Json TextList(const std::vector<std::string>& texts) {
    return Json::List(std::vector<Json>(texts.begin(), texts.end()));
}

// Entries follow the order of contentSlots, and slots whose column is empty are skipped, so a
// position says nothing about the slot. Artists relies on the last entry.
Json ContentsOfSong(const Song& song) {
    auto contents = Json::List();
    for (const auto& slot : contentSlots) {
        const auto file = BareFileName(song[slot.column]);
        if (file.empty()) continue;
        // The draft slots share their slot_id in pairs, so the entry's id is built with the slot's
        // name instead. The type is the file's ending: "a.ogg" gives "OGG".
        contents.Add(Json::Object({{"id", song["lyk_id_v3"] + "/" + slot.name},
                                   {"name", slot.name},
                                   {"content_url", file},
                                   {"file_type", Upper(Split(file, '.').back())},
                                   {"slot_id", slot.id}}));
    }
    return contents;
}

Json RecordOfSong(const Song& song) {
    auto cells = standin::Songs::FixedCells(song);
    // Recommended reads the song table and not Songs(). This matters because Songs() calls this
    // function while its static list is still being built, and would otherwise enter its own
    // initialization again.
    cells.emplace_back("reco_song_ids", Join(ContentRecords::Recommended({song["lyk_id_v3"]}), ";"));
    auto parameters = Json::List();
    for (const auto& [key, value] : cells) parameters.Add(Json::Object({{"key", key}, {"value", value}}));
    const auto artist = Json::Object({{"id", song["artistId"]}, {"name", song["ArtistName"]}});
    return Json::Object({{"id", song["lyk_id_v3"]},
                         {"name", song["SongName"]},
                         {"song_name", Json::Object({{"name", song["SongName"]}})},
                         {"artists", Json::List(std::vector{artist})},
                         {"version", "Original"},
                         {"length", "Full"},
                         {"genres", TextList(Split(song["genre"], ','))},
                         {"song_params", parameters},
                         {"contents", ContentsOfSong(song)}});
}

}  // namespace

// Built at the first call and then shared by reference, so later changes to the table do not show.
// Listed songs without a lyk_id_v3 are left out, as the records take their id from it.
const std::vector<Json>& ContentRecords::Songs() {
    static const auto records = [] {
        std::vector<Json> all;
        for (const auto& song : standin::Songs::Listed())
            if (!song["lyk_id_v3"].empty()) all.push_back(RecordOfSong(song));
        return all;
    }();
    return records;
}

const Json& ContentRecords::IntroSong() {
    // This row is made here and not looked up in the table, and Mp3File is the one file column it
    // fills.
    static const auto record = RecordOfSong({{{"ID", "0"},
                                              {"lyk_id_v3", "9bc83367-7f25-45b2-9602-a186ea17f7b9"},
                                              {"SongName", "Idle music"},
                                              {"ArtistName", "Lampfall"},
                                              {"artistId", "lampfall"},
                                              {"Mp3File", "idle.ogg"}}});
    return record;
}

// Groups the song records by artist id, in the order in which the artists first appear. The result
// is a new list that the caller owns.
std::vector<Json> ContentRecords::Artists() {
    std::vector<Json> artists;
    for (const auto& song : Songs()) {
        const auto& own = song["artists"][0];
        auto known = std::ranges::find(artists, own["id"], [](const Json& artist) { return artist["id"]; });
        if (known == artists.end()) {
            // insert may move the list to new memory, so `known` has to take the iterator that it
            // returns.
            known = artists.insert(known, own);
            // The card stands last in contentSlots, so the last entry is the CoverImage where the
            // song has one. Slots added after the card would change the artists' pictures.
            const auto& files = song["contents"];
            known->Set("contents", Json::List(std::vector{files[files.Size() - 1]}));  // its first song's cover
        }
        // Each song adds 20: two songs give 40, and from the fifth on it stays at 100.
        known->Set("spotifyPopularity", std::min(100, (*known)["spotifyPopularity"].Int() + 20));
        for (const auto& genre : song["genres"].Items())
            if (!std::ranges::count((*known)["genres"].Items(), genre)) known->Edit("genres").Add(genre);
    }
    return artists;
}

// Gives the listed songs that share at least one genre with the asked ones, in the order of the
// list. Asked for a song of "pop,rock", it finds one of "rock" but leaves out the asked song
// itself.
std::vector<std::string> ContentRecords::Recommended(const std::vector<std::string>& ids) {
    const auto isAsked = [&](const Song& song) { return std::ranges::count(ids, song["lyk_id_v3"]) > 0; };
    std::vector<std::string> genres, others;
    // Genres are gathered from all songs and not just the listed ones, so an asked song that is
    // not listed still leads to recommendations.
    for (const auto& song : standin::Songs::All())
        if (isAsked(song)) std::ranges::copy(Split(song["genre"], ','), std::back_inserter(genres));
    for (const auto& song : standin::Songs::Listed()) {
        const auto own = Split(song["genre"], ',');
        if (!isAsked(song) && std::ranges::find_first_of(own, genres) != own.end()) others.push_back(song["lyk_id_v3"]);
    }
    return others;
}

// Where a download turns when its own link fails.
class ContentBackup : public Service {
    void Routes(Router& r) override {
        r.Get("/musicsolution/production/media/{file}",
              [](const Call& call) { return Songs::File(call.Part("file")); });
    }
};
REGISTER_SERVICE("content-backup", ContentBackup);

class Recommendations : public Service {
    void Routes(Router& r) override {
        // Takes the asked ids as one query value, separated by commas.
        r.Get("/songs", [](const Call& call) {
            const auto ids = TextList(ContentRecords::Recommended(Split(call.Query("ids"), ',')));
            return Answer::Of(Json::Object({{"success", true}, {"data", Json::Object({{"song_ids", ids}})}}));
        });
    }
};
REGISTER_SERVICE("recommend", Recommendations);

}  // namespace standin
