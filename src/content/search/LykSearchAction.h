// One search for songs, put together and then run:
//
//     LykSDK::Instance()->SearchSong_ByGenre("Pop").Limit(20).OnSuccess({this, &List::Show}).Run();
//
// The answer is one page. For the next, run another search with the PageToken of its paging.
#pragma once
#include "content/client/ApiRecords.h"
#include "content/client/LykConstant.h"
#include "engine/base/Event.h"

namespace content {

class LykSDK;

enum class SortBy { Name = 0, Duration = 1, Speed = 2, BitRates = 3, SongParams = 4 };
// What songs are told apart by; a search names it as a LykSearchType.
enum class SearchType { Name = 0, Genre = 1, Tag = 2, Mood = 3, Instrument = 4, SongGroup = 5, Artist = 6 };

class LykSearchAction {
public:
    using Self = LykSearchAction&;

    explicit LykSearchAction(Ref<LykSDK> sdk, SearchSongRequest request = {}, std::string pageToken = {});
    LykSearchAction(const LykSearchAction&) = delete;
    LykSearchAction& operator=(const LykSearchAction&) = delete;
    ~LykSearchAction();  // complains when it was never run

    Self Keyword(std::string text) { return Set(request.keyword, text); }
    Self Type(std::string searchType) { return Set(request.type, searchType); }
    Self ParamKey(std::string key) { return Set(request.songParamKey, key); }
    Self ParamValue(std::string value) { return Set(request.songParamValue, value); }
    Self PageToken(std::string token) { return Set(pageToken, token); }
    Self SongIds(std::vector<std::string> ids) { return Set(request.songIds, ids); }
    Self IncludeContentIds(std::vector<std::string> ids) { return Set(request.contentIds, ids); }
    Self ExtraFields(std::string names) { return Set(request.extraFields, names); }
    Self Where(std::string condition) { return Set(request.where, condition); }  // "music_genres!=Pop"
    Self OrderBy(std::string order) { return Set(request.orderBy, order); }      // "song_popularity:DESC"
    Self Limit(int songs) { return Set(limit, songs); }
    Self SortBy(content::SortBy key, Sort_Type direction);
    Self SortBy_SongParam(Sort_Type direction, const std::string& name);
    Self OnError(Callback<std::string> handler) { return Set(searchError, handler); }
    Self OnSuccess(Callback<const SearchSongResponse&> handler) { return Set(searchSuccess, handler); }

    void Run();

    static std::string GetSortValue(content::SortBy key);

private:
    template <class T>
    Self Set(T& field, T& value) {
        field = std::move(value);
        return *this;
    }

    Ref<LykSDK> sdk;
    SearchSongRequest request;
    std::string pageToken;
    int limit = LykConstant::SONG_PER_PAGE;
    Callback<std::string> searchError;
    Callback<const SearchSongResponse&> searchSuccess;
    bool _executed = false;
    std::string _code;  // begins its lines in the log
};

}  // namespace content
