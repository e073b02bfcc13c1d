/*
 * Signs games in and answers their requests for songs and artists. Init trades an access key for a
 * refresh token and a short-lived token, Refresh trades the former for a new short-lived one, and
 * the other routes demand that one in the x-access-token header. Both kinds are rows in the
 * database, which Prepare sets up. Songs of the main list pass through Offered, which leaves out
 * withdrawn ones and lays changes over the rest, and PageOf cuts the lists of Search and Artists
 * into pages. Stamped comes last for every answer, errors included.
 */
#include "standin/content/ContentService.h"

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Compression.h"
#include "engine/data/Cryptography.h"
#include "standin/content/ContentRecords.h"

namespace standin {

namespace {

// The code in the body is ten times the HTTP status: 401 gives 4010.
Answer ContentError(int status, const std::string& message) {
    const auto error = Json::Object({{"code", status * 10}, {"message", message}, {"detail", "from the stand-in"}});
    return Answer::Of(Json::Object({{"error", error}}), status);
}

// With the times by which a client sets its clock, and packed when it asks for that.
Answer Stamped(Answer answer, const Call& call, int64_t now) {
    const auto time = std::to_string(now);
    answer.headers.insert(answer.headers.end(),
                          {{"current-timestamp", time},
                           {"x-honeycomb-timestamp", time + "000"},
                           {"x-honeycomb-sampling-status", "true"},
                           {"x-honeycomb-sampling-value", "1"},
                           {"x-honeycomb-timestamp-client-sent", call.Header("x-honeycomb-timestamp-client-sent")},
                           {"x-honeycomb-timestamp-server-received", time},
                           {"x-honeycomb-timestamp-server-sent", time}});
    if (!ContainsIgnoringCase(call.Header("Accept-Encoding"), "gzip")) return answer;
    // Header and body change together: without the header, a client would take the gzip bytes for
    // JSON.
    answer.headers.emplace_back("Content-Encoding", "gzip");
    answer.body = Gzip(answer.body);
    return answer;
}

// Compares whole genres, not parts: "Pop" has the genre "pop", but "pop rock" does not.
bool HasGenre(const Json& record, std::string_view genre) {
    return std::ranges::any_of(record["genres"].Items(),
                               [&](const Json& some) { return EqualIgnoringCase(some.TextView(), genre); });
}

// An empty keyword fits every song, whatever the type. Without a type, the name or the first
// artist's name may contain it; an artist_id must be equal. With a type not named here, no song
// fits.
bool FitsKeyword(const Json& song, const std::string& type, const std::string& keyword) {
    const auto& artist = song["artists"][0];
    const bool inName = ContainsIgnoringCase(song["name"].TextView(), keyword);
    const bool inArtist = ContainsIgnoringCase(artist["name"].TextView(), keyword);
    if (keyword.empty()) return true;
    if (type.empty()) return inName || inArtist;
    if (type == "name") return inName;
    if (type == "artist") return inArtist;
    if (type == "artist_id") return artist["id"].Text() == keyword;
    return type == "music_genres" && HasGenre(song, keyword);
}

// Every condition must hold, and a parameter that is left out rules out nothing.
bool FitsSearch(const Json& song, const Call& call) {
    if (const auto ids = call.Query("id_list"); !ids.empty() && !std::ranges::count(Split(ids, ','), song["id"].Text()))
        return false;
    constexpr std::string_view excluding = "music_genres!=";
    // "music_genres!=jazz,music_genres!=rock" drops a song that has either genre. Conditions that
    // begin otherwise are passed over.
    for (const auto& condition : Split(call.Query("where"), ','))
        if (condition.starts_with(excluding) && HasGenre(song, condition.substr(excluding.size()))) return false;
    const auto wanted =
        Json::Object({{"key", call.Query("song_params_key")}, {"value", call.Query("song_params_value")}});
    // The check of the key matters: without it, a search with no such parameter would want an
    // entry made of empty strings.
    if (!call.Query("song_params_key").empty() && !std::ranges::count(song["song_params"].Items(), wanted))
        return false;
    return FitsKeyword(song, call.Query("type"), call.Query("keyword"));
}

// A page token is the number of records before the page.
Answer PageOf(const std::vector<Json>& all, const Call& call) {
    // With 120 records, token 100 and limit 50, first is 100 and end is 100 + 20 = 120, so "after"
    // is empty: there is no further page. Numbers that can't be read count as 0 and 50, and the
    // clamps keep both iterators inside the list.
    const int total = int(all.size());
    const int first = Clamp(ParseInt(call.Query("page_token")).value_or(0), 0, total);
    const int end = first + Clamp(ParseInt(call.Query("limit")).value_or(50), 0, total - first);
    const auto after = end < total ? std::to_string(end) : "";
    const auto paging = Json::Object({{"cursors", Json::Object({{"after", after}})}, {"next", after}});
    const auto data = Json::List(std::vector(all.begin() + first, all.begin() + end));
    return Answer::Of(Json::Object({{"data", data}, {"paging", paging}, {"total", total}}));
}

}  // namespace

REGISTER_SERVICE("content", ContentService);
REGISTER_SERVICE("content-staging", ContentService);
REGISTER_SERVICE("content-qc", ContentService);
REGISTER_SERVICE("content-dev", ContentService);

void ContentService::Routes(Router& r) {
    const auto route = [&](const char* method, const char* path, Answer (ContentService::*serve)(const Call&)) {
        // These two need no token, since they are where a game gets one.
        const bool isOpen = serve == &ContentService::Init || serve == &ContentService::Refresh;
        // The handler runs after this method has returned, so it holds copies of serve and isOpen,
        // not references.
        r.On(method, path, [=, this](const Call& call) {
            auto answer = isOpen || IsSignedIn(call) ? (this->*serve)(call) : ContentError(401, "Token is expired");
            return Stamped(std::move(answer), call, Now().UnixMs());
        });
    };
    route("POST", "/v4/init", &ContentService::Init);
    route("POST", "/v4/refresh", &ContentService::Refresh);
    route("GET", "/v4/search", &ContentService::Search);
    route("GET", "/v4/song/{id}", &ContentService::OneSong);
    route("GET", "/v4/artists", &ContentService::Artists);
    route("POST", "/v4/license", &ContentService::License);
}

// Tables that exist are kept, and with them the refresh tokens handed out before. In tokens, ends
// is a time in Unix milliseconds.
void ContentService::Prepare(Database& db) {
    db.Run("CREATE TABLE IF NOT EXISTS games (owner TEXT PRIMARY KEY, refresh_token TEXT)");
    db.Run("CREATE TABLE IF NOT EXISTS tokens (token TEXT PRIMARY KEY, ends INTEGER)");
}

// ---- signing in

Answer ContentService::Init(const Call& call) {
    const auto body = call.JsonBody(), deployment = ReadJson(Answer::File("settings/deployment.json").body).value();
    for (const std::string key : {"contentKey", "contentKeyApproval", "contentKeyRvd"}) {
        if (!SameSecret(body["access_key"].Text(), deployment["keys"][key].Text())) continue;
        // The key is part of the owner, so one device has a separate refresh token for each access
        // key. The insert does nothing for a known owner; the query after it then finds the old
        // token, and signing in again gives the same one.
        const auto owner = key + " " + body["device_id"].Text();
        Db().Run("INSERT OR IGNORE INTO games VALUES (?, ?)", {owner, Random().Guid()});
        auto answer =
            Tokens(Db().First("SELECT refresh_token FROM games WHERE owner = ?", {owner})["refresh_token"].Text());
        answer.Set("game_id", "stand-in " + key);
        answer.Set("product_code", "lampfall");
        return Answer::Of(answer);
    }
    return ContentError(401, "Access key is invalid");
}

Answer ContentService::Refresh(const Call& call) {
    const auto token = call.JsonBody()["refresh_token"].Text();
    if (Db().First("SELECT owner FROM games WHERE refresh_token = ?", {token}).IsNull())
        return ContentError(401, "Refresh token is invalid");
    return Answer::Of(Tokens(token));
}

Json ContentService::Tokens(const std::string& refreshToken) {
    const auto token = Random().Guid();
    // Rows that have ended go whenever a token is made, which keeps the table small. The new one
    // ends 3,600,000 ms, or one hour, from now. Earlier tokens that still hold are left alone.
    Db().Run("DELETE FROM tokens WHERE ends <= ?", {Now().UnixMs()});
    Db().Run("INSERT OR REPLACE INTO tokens VALUES (?, ?)", {token, Now().UnixMs() + 3'600'000});
    return Json::Object({{"game", "Lampfall (stand-in)"},
                         {"media", "https://songs.invalid/"},
                         {"refresh_token", refreshToken},
                         {"token", token}});
}

bool ContentService::IsSignedIn(const Call& call) {
    const Database::Values values{call.Header("x-access-token"), Now().UnixMs()};
    // A token is over at the very millisecond of its end, as in the deletion in Tokens.
    return !Db().First("SELECT ends FROM tokens WHERE token = ? AND ends > ?", values).IsNull();
}

// ---- songs

std::vector<Json> ContentService::Offered(const std::function<bool(const Json&)>& fits) const {
    std::vector<Json> songs;
    for (const auto& song : ContentRecords::Songs()) {
        const auto id = song["id"].Text();
        // The filter sees the record as it is in ContentRecords; changes are merged only
        // afterwards, into the copy in songs, so the shared list stays as it was.
        if (withdrawn.contains(id) || !fits(song)) continue;
        songs.push_back(song);
        if (changes.contains(id)) songs.back().Merge(changes.at(id));
    }
    return songs;
}

Answer ContentService::Search(const Call& call) {
    return PageOf(Offered([&](const Json& song) { return FitsSearch(song, call); }), call);
}

Answer ContentService::OneSong(const Call& call) {
    const auto id = call.Part("id");
    // Asked first, because Offered goes through the main list only. Neither withdrawn nor changes
    // touches this song.
    if (id == ContentRecords::IntroSong()["id"].Text()) return Answer::Of(ContentRecords::IntroSong());
    const auto songs = Offered([&](const Json& song) { return song["id"].Text() == id; });
    return songs.empty() ? ContentError(404, "Song is not found") : Answer::Of(songs.front());
}

Answer ContentService::Artists(const Call& call) {
    std::vector<int> range;
    // Takes the number after the last "=" of each condition: "popularity>=20,popularity<=60" gives
    // 20 and 60. The lower bound must come first.
    for (const auto& condition : Split(call.Query("popularity"), ','))
        if (const auto bound = ParseInt(Split(condition, '=').back())) range.push_back(*bound);
    auto artists = ContentRecords::Artists();
    std::erase_if(artists, [&](const Json& artist) {
        const int popularity = artist["spotifyPopularity"].Int();
        // True means that the artist is removed. Two bounds outrank type and keyword, which then
        // aren't looked at; both bounds are themselves inside the range.
        if (range.size() == 2) return popularity < range[0] || popularity > range[1];
        if (call.Query("type") == "genres") return !HasGenre(artist, call.Query("keyvalue"));
        return !ContainsIgnoringCase(artist["name"].TextView(), call.Query("keyword"));
    });
    return PageOf(artists, call);
}

Answer ContentService::License(const Call& call) {
    auto held = Json::List();
    // Naming the body in the loop keeps it alive while its items are read. Ids are checked against
    // withdrawn alone and come back in the order of the request.
    for (const auto body = call.JsonBody(); const auto& id : body["song_ids"].Items())
        if (!withdrawn.contains(id.Text())) held.Add(id);
    return Answer::Of(Json::Object({{"total", held.Size()}, {"data", held}}));
}

}  // namespace standin
