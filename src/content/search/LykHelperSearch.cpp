// Searches whose answers are rows of a catalogue.
#include "app/LogV2.h"
#include "content/LykHelper.h"
#include "content/client/LykSDK.h"
#include "content/rows/SongRowConverter.h"
#include "engine/device/Device.h"
#include "songs/catalogue/GenreController.h"

namespace content {

using app::LogV2;

namespace {

constexpr auto OTHER_GENRE = "other", RECO_SONG_IDS = "reco_song_ids", popularFirst = "song_popularity:DESC";

void ReportSearchError(const std::string& error, const LykHelper::OnError& onError) {
    LogV2::LogError("rivo Error search genre: " + error);
    onError(error);
}

// It calls onFail itself, so a caller that gets false has just to return; a second report would
// tell the same failure twice.
bool CanAskService(const LykHelper::OnError& onFail) {
    const bool can = LykSDK::IsInitialized() && Device().IsOnline();
    if (!can) onFail("no internet");
    return can;
}

}  // namespace

// A damaged record costs only its own row.
LykHelper::Songs LykHelper::RowsOf(const SearchSongResponse& found, const Convert& convert) {
    // The result may be shorter than the answer while the total passed on stays the service's own:
    // three records with one damaged give two rows "of 3".
    Songs rows;
    for (const auto& record : found.data) {
        try {
            rows.push_back(convert(record));
        } catch (const std::exception& failure) {
            LogV2::LogError(Format("{0}. {1}", failure.what(), record.id));
        }
    }
    return rows;
}

// ---- by keyword

void LykHelper::SearchSong(Text keyword, Text page, OnError onError, OnSearchSuccessDelegate onSuccess) {
    // Nothing is sent yet. A newer search replaces one still waiting, whose callbacks are then not
    // called.
    currentSearch = [=, this] { C_SearchSong(keyword, page, onError, onSuccess); };
}

void LykHelper::OnFrame() {
    // One search runs at a time, and the latest waiting one follows it. If "jing", "h", "ha",
    // "hab" and "haba" are typed while the first is unanswered, just "jing" and "haba" are sent.
    // The slot is emptied before the call, so the search is not started again in the next frame.
    if (currentSearch && !isSearching) std::exchange(currentSearch, nullptr)();
}

void LykHelper::C_SearchSong(Text keyword, Text page, OnError onError, OnSearchSuccessDelegate onSuccess) {
    isSearching = true;
    const auto fail = [=, this](std::string error) {
        // The flag falls before the callback here and in the success path, so a handler that
        // throws cannot keep later searches waiting.
        isSearching = false;
        ReportSearchError(error, onError);
    };
    const auto take = [=, this](const SearchSongResponse& found) {
        isSearching = false;
        // Unlike the searches by genre and by ids, this one does not put its rows into the cache.
        onSuccess(RowsOf(found, SongRowConverter::FromSongData), found.total, found.paging.cursors.after, keyword);
    };
    auto search = Sdk()->SearchSong(keyword);
    search.PageToken(page).ExtraFields(FIELD_EXTRA).OrderBy(popularFirst);
    search.OnError({this, fail}).OnSuccess({this, take}).Run();
}

// ---- by genre

bool LykHelper::AnswerFromCache(Text keyword, const OnSearchSuccessDelegate& onSuccess) {
    // Offline, the songs noted for the keyword are the whole answer, even when there are none. The
    // empty page token tells the caller that no page follows.
    if (Device().IsOnline()) return false;
    const auto rows = GetSongsForDiscovery(keyword);
    onSuccess(rows, int(rows.size()), "", keyword);
    return true;
}

// The callers pass a reference to a temporary action, which lives until their statement ends. It
// must therefore be run before this method returns and may not be kept.
void LykHelper::RunGenreSearch(LykSearchAction& search, Text keyword, Convert convert, OnError onError,
                               OnSearchSuccessDelegate onSuccess) {
    const auto take = [=, this](const SearchSongResponse& found) {
        const auto rows = RowsOf(found, convert);
        // The rows are stored before the receiver hears of them, so it can already look them up
        // with GetSongDataFromCache.
        CheckSongSearchForCache(rows);
        onSuccess(rows, found.total, found.paging.cursors.after, keyword);
    };
    search.ExtraFields(FIELD_EXTRA).OrderBy(popularFirst).OnSuccess({this, take});
    search.OnError({this, [onError](std::string error) { ReportSearchError(error, onError); }}).Run();
}

void LykHelper::SearchByGenre(Text keyword, Text pageToken, OnError onError, OnSearchSuccessDelegate onSuccess) {
    // The service is not asked for "other" as a genre. It means the songs that belong to none of
    // the remaining genres, so those are gathered and excluded.
    if (keyword == OTHER_GENRE) {
        std::vector<std::string> listed;
        for (const auto& info : songs::GenreController::SortedGenre())
            if (info->genre != OTHER_GENRE) listed.push_back(info->genre);
        return SearchExcludeGenres(listed, pageToken, onError, onSuccess);
    }
    if (AnswerFromCache(keyword, onSuccess)) return;
    // The converter also receives the keyword, so a row found under "children" carries that genre.
    const auto convert = [keyword](const SongData& record) {
        return SongRowConverter::ConvertFromLykDataForGenre(record, keyword);
    };
    RunGenreSearch(Sdk()->SearchSong_ByGenre(keyword).PageToken(pageToken), keyword, convert, onError, onSuccess);
}

void LykHelper::SearchExcludeGenres(std::vector<std::string> excludedGenres, Text pageToken, OnError onError,
                                    OnSearchSuccessDelegate onSuccess) {
    if (AnswerFromCache(OTHER_GENRE, onSuccess)) return;
    for (auto& genre : excludedGenres) {
        const auto first = FirstCharacters(genre, 1);
        // Turns "pop" into "music_genres!=Pop". The rest of the name is cut by the length of the
        // first character as text, which may be longer than one byte.
        genre = "music_genres!=" + Upper(first) + genre.substr(first.size());
    }
    // Capitalizing the first letter gives "Rnb" and "Edm", but the condition needs "RnB" and
    // "EDM". The replacement works on the joined text, so it also reaches these letters inside a
    // longer name.
    const auto condition = Replace(Replace(Join(excludedGenres, ","), "Rnb", "RnB"), "Edm", "EDM");
    RunGenreSearch(Sdk()->SearchSong_ByWhere(condition).PageToken(pageToken), OTHER_GENRE,
                   SongRowConverter::FromSongData, onError, onSuccess);
}

// ---- by id

void LykHelper::GetSongsByIds(const std::vector<std::string>& ids, OnError onError, OnSearchSuccessDelegate onSuccess,
                              int limit) {
    if (ids.empty()) return onSuccess({}, 0, "", "");  // without ids the service would answer with all its songs
    // The method is static, so the instance is fetched here and captured for the callbacks.
    const auto self = Instance();
    const auto fail = [onError](std::string error) {
        LogV2::LogError(error);
        onError(error);
    };
    const auto take = [self, onSuccess](const SearchSongResponse& found) {
        const auto rows = RowsOf(found, SongRowConverter::FromSongData);
        self->CheckSongSearchForCache(rows);
        onSuccess(rows, found.total, found.paging.next, "");
    };
    Sdk()
        ->SearchSong_ByIds(ids)
        .Limit(limit)
        .ExtraFields(FIELD_EXTRA)
        .OnError({self, fail})
        .OnSuccess({self, take})
        .Run();
}

void LykHelper::GetRecommendSongsById(Text id, OnError onFail, OnSearchSuccessDelegate onSuccess) {
    if (!CanAskService(onFail)) return;
    const auto take = [onFail, onSuccess](const SingleSongResponse& song) {
        // The recommendations come in two steps: the song's own parameters hold the ids as one
        // text, such as "a;b;c", and those ids are then searched for. A missing or blank parameter
        // is a failure, whereas an empty list given to GetSongsByIds would count as a success
        // without rows.
        const auto ids = std::ranges::find(song.song_params, RECO_SONG_IDS, &SongParam::key);
        if (ids == song.song_params.end() || IsBlank(ids->value)) return onFail("No song returned");
        GetSongsByIds(Split(ids->value, ';'), onFail, onSuccess, LIMIT);
    };
    Sdk()->GetSong(id, onFail, {this, take}, FIELD_EXTRA);
}

void LykHelper::GetSong(Text id, OnError onFail, Callback<Song> onSuccess) {
    if (!CanAskService(onFail)) return;
    // An empty id is stopped here for the same reason as an empty list in GetSongsByIds.
    if (id.empty()) return onFail("no data");
    const auto take = [onFail, onSuccess](const SearchSongResponse& found) {
        if (found.total == 0 || found.data.empty()) return onFail("no data");
        // The conversion alone stands inside the try. An exception thrown by the receiver in
        // onSuccess is thus not reported as a damaged record.
        Song row;
        try {
            row = SongRowConverter::FromSongData(found.data.front());
        } catch (const std::exception& failure) {
            return onFail(Format("{0}. {1}", failure.what(), found.data.front().id));
        }
        onSuccess(row);
    };
    Sdk()->SearchSong_ByIds({id}).ExtraFields(FIELD_EXTRA).OnError(onFail).OnSuccess({this, take}).Run();
}

}  // namespace content
