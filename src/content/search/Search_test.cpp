/*
 * Runs song searches, their caches and the checks of rights against a simulated service, and
 * compares the outcome as text. The fixture signs in and sets an empty catalogue. Callbacks made
 * by Fail and Note write into one shared list, which Heard returns and empties after letting some
 * time pass; LastQuery shows what the service was last asked. Because answers need running time, a
 * test has to let the app run before it looks at a result, and the order of the texts is the order
 * in which callbacks were called.
 */
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "content/testing/ContentForTests.h"
#include "engine/device/Device.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongDataSummary.h"

namespace content {
namespace {

using Songs = LykHelper::Songs;
using testing::ElementsAre;

class ContentSearch : public ContentTest {
protected:
    // The catalogue is empty so that found songs go into cacheSearchSong, which leaves out songs
    // the catalogue already has. The made-up language shows up in the queries as "language=xx".
    void SetUp() override {
        SignIn();
        Session().Language = "xx";
        UseCatalogue(0);
    }
    static Ref<LykHelper> Bridge() { return LykHelper::Instance(); }
    static const auto& Catalogue() { return config::ConfigManager::Instance()->configSongData(); }
    static Songs Rows(int count) {
        Songs rows;
        for (int id = 1; id <= count; ++id) {
            rows.push_back(MakeShared<songs::ConfigSongDataItem>());
            // The number and the lykID differ on purpose, so a test can tell which one was used:
            // the seventh row is 2007 and "c7".
            rows.back()->id = 2000 + id;
            rows.back()->lykID = "c" + ToText(id);
        }
        return rows;
    }
    static void UseCatalogue(int count) {
        const auto catalogue = MakeShared<songs::ConfigSongData>();
        catalogue->SetData(Rows(count));
        config::ConfigManager::Instance()->SetConfigSongData(catalogue);
    }

    LykHelper::OnError Fail() {
        // The leading "! " tells a failure from an answer when both stand in the same list.
        return {app->Owner(), [this](std::string error) { heard.push_back("! " + error); }};
    }
    LykHelper::OnSearchSuccessDelegate Note() {
        return {
            app->Owner(), [this](Songs rows, int total, std::string next, std::string keyword) {
                std::vector<std::string> ids;
                for (const auto& row : rows) ids.push_back(row->lykID);
                // Writes "dance: habanera of 1" for keyword, ids and the service's total. A "+" at
                // the end means that another page can be asked for.
                heard.push_back(Format("{0}: {1} of {2}{3}", keyword, Join(ids, ","), total, next.empty() ? "" : "+"));
            }};
    }
    std::string Heard() {
        // The time is needed for requests to be answered. The list is emptied with the reading, so
        // an expectation sees just what has been heard since the one before.
        app->RunSeconds(0.6);
        return Join(std::exchange(heard, {}), " | ");
    }
    std::string LastQuery() {
        app->RunSeconds(0.2);
        std::string text;
        // Reads the last call, so at least one request must have been made. The parts appear in
        // the order in which they were sent.
        for (const auto calls = servers.Calls("content"); const auto& [key, value] : calls.back().query)
            text += key + "=" + value + " ";
        return text;
    }
    void Filter() {
        // The state must be cleared first. With FilterFinished still set from an earlier run,
        // FinishFilter would return at once and the wait below would end before an answer had
        // come.
        LykHelper::ClearLykState();
        Bridge()->FilterMainSongList();
        ASSERT_TRUE(app->RunUntil([] { return Bridge()->FilterFinished; }));
    }

    std::vector<std::string> heard;
};

TEST_F(ContentSearch, QueriesSayOnlyWhatIsAsked) {
    Sdk()->SearchSong("r&b").Run();
    EXPECT_EQ(LastQuery(), "keyword=r&b language=xx limit=50 ");
    using Search = LykSearchAction (LykSDK::*)(const std::string&);
    // The searches share a signature, so a table of member pointers can run them all with the same
    // argument and compare the one part that differs.
    for (const auto& [by, query] : {std::pair<Search, std::string>{&LykSDK::SearchSong_ByName, "keyword=x type=name"},
                                    {&LykSDK::SearchSong_ByInstrument, "keyword=x type=instrument"},
                                    {&LykSDK::SearchSong_ByTag, "keyword=x type=tag"},
                                    {&LykSDK::SearchSong_ByArtistId, "keyword=x type=artist_id"},
                                    {&LykSDK::SearchSong_ByArtistName, "keyword=x type=artist"},
                                    {&LykSDK::SearchSong_ByPageToken, "page_token=x"}}) {
        (Sdk().Get()->*by)("x").Run();
        EXPECT_EQ(LastQuery(), query + " language=xx limit=50 ");
    }
    // The setters are called in another order than the parts have in the query, which shows that
    // the order of the chain does not matter.
    LykSearchAction(Sdk()).Keyword("k").Type("t").ParamKey("p").ParamValue("v").SongIds({"a", "b"}).Where("w").Run();
    EXPECT_EQ(LastQuery(),
              "keyword=k type=t song_params_key=p song_params_value=v id_list=a,b language=xx limit=50 where=w ");
    // A limit of 0 is sent as it stands and does not fall back to the default of 50.
    Sdk()->SearchSong_ByMood("calm").SortBy(SortBy::Duration, Sort_Type::DESC).Limit(0).Run();
    EXPECT_EQ(LastQuery(), "keyword=calm type=mood sort_by=duration sort_type=DESC language=xx limit=0 ");
    // With Sort_Type::None the query has no sort_type at all, and the parameter's name gets its
    // prefix, "song_params.tempo".
    Sdk()
        ->SearchSong_ByParam("id", "902")
        .SortBy_SongParam(Sort_Type::None, "tempo")
        .IncludeContentIds({"a", "b"})
        .Run();
    EXPECT_EQ(LastQuery(),
              "song_params_key=id song_params_value=902 sort_by=song_params.tempo include_contents=a,b language=xx "
              "limit=50 ");

    const Callback<const ArtistResponse&> first(app->Owner(),
                                                [&](auto& found) { heard.push_back(found.data.at(0).name); });
    // The type decides how the numbers and the text are used: POPULARITY turns 10 and 80 into a
    // range, and "genre" sends the text as keyvalue. A type that is not known still gives a plain
    // search by text.
    Sdk()->SearchArtist("", "POPULARITY", 10, 80, "", "", Fail(), {});
    EXPECT_EQ(LastQuery(), "popularity=popularity>=10,popularity<=80 language=xx limit=50 ");
    Sdk()->SearchArtist("Pop", "genre", 0, 0, "1", "name", Fail(), {});
    EXPECT_EQ(LastQuery(), "type=genres keyvalue=Pop page_token=1 language=xx limit=50 order_by=name ");
    Sdk()->SearchArtist("bizet", "whatever", 0, 0, "", "", Fail(), first);
    // The two earlier searches had no receiver for success, so one name is heard, and no failure.
    EXPECT_EQ(Heard(), "Georges Bizet");

    Sdk()->SetDebuggable(true);
    // The action is a temporary that ends with this statement, so its destructor complains before
    // the next line counts the log.
    Sdk()->SearchSong("forgotten");
    EXPECT_EQ(lines.Count("SearchAction is NOT executed"), 1);
}

TEST_F(ContentSearch, PagesFollowEachOtherAndIdsGiveTheOrder) {
    std::set<std::string> ids;
    std::string token;
    int total = 0;
    do {
        const auto page =
            Await<SearchSongResponse>([&](auto reply) { Session().GetSearchSong({}, token, 10, reply); }).Data;
        // A song that came on two pages would make insert report false. Together with the total
        // below, this shows that the pages neither overlap nor leave a song out.
        for (const auto& song : page.data) EXPECT_TRUE(ids.insert(song.id).second);
        token = page.paging.cursors.after;
        total = page.total;
    } while (!token.empty());
    EXPECT_EQ(std::ssize(ids), total);
    // With ten songs a page, more than 20 songs make sure that the token was followed at least
    // twice.
    EXPECT_GT(total, 20);

    const auto span = Activity::Start("by hand");
    const auto single = Session().SongContent_Download("habanera", span);
    ASSERT_TRUE(app->RunUntil([&] { return single.Done(); }));
    EXPECT_EQ(single.Result().id, "habanera");
    // Neither the saving nor the loading of a list reports success here.
    EXPECT_FALSE(GameService::SongList_SaveTo_FileCache(*span) || GameService::SongList_LoadFrom_FileCache(*span));
    span->FinishSpan();

    SearchSongResponse found{.data = {{.id = "a"}, {.id = "b"}, {.id = "c"}}};
    GameService::SortSongsBySongIds(found, {"b", "a"});
    // Songs that are not among the ids come first, and the others follow in the order of the ids:
    // "c", then "b" and "a".
    EXPECT_EQ(found.data[0].id + found.data[1].id + found.data[2].id, "cba");
}

TEST_F(ContentSearch, AFailureIsToldOnceAndThenToListeners) {
    Sdk()->OnResponse_SearchSong.Add(app->Owner(),
                                     [&](auto& response) { heard.push_back(ToText(response.ResultCode)); });
    // The first answer cannot be read. The search's own handler hears of it before the listeners
    // do, who get the code NullResponseData.
    servers.Fault("content/v4/search", {.garbage = true, .times = 1});
    Sdk()->SearchSong("a").OnError(Fail()).Run();
    EXPECT_EQ(Heard(), "! The answer is no JSON object | NullResponseData");
    Sdk()
        ->SearchSong("a")
        .OnError(Fail())
        .OnSuccess({app->Owner(), [](auto&) { throw std::runtime_error("oh"); }})
        .Run();
    EXPECT_EQ(Heard(), "Success");
}

TEST_F(ContentSearch, TypingFasterThanTheAnswersEndsWithTheLast) {
    // An answer takes a second and the texts follow each other by a tenth, so "h", "ha" and "hab"
    // are replaced while "jing" is still on its way. Two requests remain.
    servers.Fault("content/v4/search", {.delay = 1});
    for (const char* typed : {"jing", "h", "ha", "hab", "haba"}) {
        Bridge()->SearchSong(typed, "", Fail(), Note());
        app->RunSeconds(0.1);
    }
    app->RunSeconds(3);
    EXPECT_EQ(Heard(), "jing: jingle-bells of 1 | haba: habanera of 1");
    EXPECT_EQ(servers.Calls("content").size(), 2u);
    // Songs found by typing are shown but not kept.
    EXPECT_TRUE(LykHelper::cacheSearchSong->IsEmpty());
}

TEST_F(ContentSearch, FoundSongsAreRowsAndOutlastARestart) {
    Bridge()->LoadCacheSearch();
    // A parameter "id" that is no number makes the conversion of this one song throw.
    Service().changes["twinkle-twinkle"] = ReadJson(R"({"song_params": [{"key": "id", "value": "x"}]})").value();
    LykHelper::GetSongsByIds({"jingle-bells", "twinkle-twinkle", "habanera"}, Fail(), Note(), 100);
    EXPECT_EQ(Heard(), ": jingle-bells,habanera of 3") << "the damaged one is left out";
    const auto song = LykHelper::GetSongDataFromCache(902, "");
    // The short record leads back to the very same row, not to an equal copy.
    EXPECT_EQ(LykHelper::GetSongDataFromSimple(songs::ConfigSongDataSimple(*song)), song);
    EXPECT_EQ(song->singerName + " " + song->urlNoteData, "Georges Bizet https://songs.invalid/habanera.mid");
    // The song is given twice and must still be listed once, as the "of 1" after the restart
    // shows.
    Bridge()->CheckSongSearchDiscovery({song, song}, "dance");
    // The saving loop waits ten seconds between its rounds, so eleven are enough for both files to
    // be written before the restart.
    app->RunSeconds(11);

    Restart();
    Device().reachability = Reachability::None;
    Bridge()->StartLoadLyk({}, {app->Owner(), [&] { heard.push_back("offline"); }});
    // The second start has a callback of its own, but just "offline" is heard in the end.
    Bridge()->StartLoadLyk({}, {app->Owner(), [&] { heard.push_back("again"); }});
    // With an id of 0 the song is found by its lykID, in the table that was read back from the
    // file.
    EXPECT_EQ(LykHelper::GetSongDataFromCache(0, "jingle-bells")->id, 903);
    Bridge()->SearchByGenre("dance", "", Fail(), Note());
    Bridge()->GetSong("habanera", Fail(), {});
    // Removing the row is enough to empty the list of "dance". The double space in the last text
    // stands where the ids would be.
    LykHelper::cacheSearchSong->Remove("902");
    Bridge()->SearchByGenre("dance", "", Fail(), Note());
    EXPECT_EQ(Heard(), "offline | dance: habanera of 1 | ! no internet | dance:  of 0");
}

TEST_F(ContentSearch, GenresAndRecommendationsAreAskedFor) {
    Bridge()->SearchExcludeGenres({"pop", "rnb", "edm"}, "", Fail(), {});
    // Shows both corrections of spelling, "RnB" and "EDM", and that the order and the extra fields
    // go out with the condition.
    EXPECT_THAT(LastQuery(),
                testing::HasSubstr("where=music_genres!=Pop,music_genres!=RnB,music_genres!=EDM "
                                   "order_by=song_popularity:DESC extra_fields=songParams,version,length"));
    Bridge()->SearchByGenre("children", "", Fail(), Note());
    EXPECT_THAT(Heard(), testing::ContainsRegex("children: .*twinkle-twinkle,jingle-bells of"));
    // The genre of the row comes from the keyword of the search.
    EXPECT_EQ(LykHelper::GetSongDataFromCache(901, "")->genre, "children");

    Bridge()->GetRecommendSongsById("habanera", Fail(), Note());
    EXPECT_THAT(Heard(), testing::AllOf(testing::HasSubstr("fur-elise"), testing::Not(testing::HasSubstr("habanera"))));
    // With its parameters emptied the song names no recommendations, which is reported as a
    // failure and not as an empty answer.
    Service().changes["habanera"] = Json::Object({{"song_params", Json::List()}});
    Bridge()->GetRecommendSongsById("habanera", Fail(), Note());
    EXPECT_EQ(Heard(), "! No song returned");
    // An unknown song is answered without an error by the service, so GetSong has to make "no
    // data" of the empty result.
    Bridge()->GetSong("nobody", Fail(), {});
    Bridge()->GetSong("jingle-bells", Fail(), {app->Owner(), [&](auto row) { heard.push_back(row->songName); }});
    EXPECT_EQ(Heard(), "! no data | Jingle Bells");

    // The fault has no number of times, so it meets all three ways of searching. Each must report
    // its failure once.
    servers.Fault("content/v4/search", {.status = 500});
    Bridge()->SearchByGenre("dance", "", Fail(), Note());
    LykHelper::GetSongsByIds({"habanera"}, Fail(), Note(), 1);
    Bridge()->SearchSong("habanera", "", Fail(), Note());
    EXPECT_EQ(Heard(),
              "! The answer is no JSON object | ! The answer is no JSON object | ! The answer is no JSON object");
}

TEST_F(ContentSearch, SongsWithoutRightsLeaveTheListAlsoOffline) {
    UseCatalogue(230);
    Service().withdrawn = {"c7", "c230"};
    // Holds back one of the three answers for two seconds, so the others arrive before it. The
    // filter may not finish until the last is in.
    servers.Fault("content/v4/license", {.delay = 2, .times = 1});
    Filter();
    // 230 songs at 100 a request make three requests.
    EXPECT_EQ(servers.Calls("content").size(), 3u);
    EXPECT_EQ(Catalogue()->Count(), 228);
    EXPECT_FALSE(Catalogue()->GetSongDataItemById(2007));
    // The numbers of the two removed songs are kept in the file, from which the offline filter
    // reads them.
    EXPECT_EQ(assets::FileUtilities::LoadFile("cache_filtered_song"), "[2007,2230]");

    Restart();  // and not signed in
    UseCatalogue(230);
    Filter();
    EXPECT_EQ(Catalogue()->Count(), 228);
    // Without an access key the songs come off the list by way of the file: the count is the same
    // 228, but the song can still be found by its number.
    EXPECT_TRUE(Catalogue()->GetSongDataItemById(2007));

    SignIn();
    UseCatalogue(230);
    servers.Fault("content/v4/license", {.status = 500, .times = 1});
    Filter();
    // Songs of an unanswered request count as having no rights: its 100 songs, "c7" among them,
    // and "c230" leave 129 of 230.
    EXPECT_EQ(Catalogue()->Count(), 129);
    // Without songs there is no request whose answer could end the filter, so it must finish by
    // itself or the wait in Filter would fail.
    UseCatalogue(0);
    Filter();
}

TEST_F(ContentSearch, FoundSongsAreCheckedAHundredAtATime) {
    auto rows = Rows(250);
    Bridge()->CheckSongSearchForCache(rows);
    // Three failures, one for each window of the 250 songs, so that the start moves on without any
    // answer.
    servers.Fault("content/v4/search", {.status = 500, .times = 3});
    std::vector<int> starts;
    for (int i = 0; i < 3; ++i) {
        Bridge()->FilterOfflineCache();
        app->RunSeconds(0.2);
        starts.push_back(Settings::GetInt("start_cache"));
    }
    // The stored start moves on after a failure too, and goes back to 0 once the last 50 songs
    // have been asked for.
    EXPECT_THAT(starts, ElementsAre(100, 200, 0));
    EXPECT_EQ(LykHelper::cacheSearchSong->Count(), 250u) << "no answer is no verdict";

    LykHelper::ClearLykState();
    // Of the first hundred songs the service knows this one alone. The other 99 are removed, which
    // leaves 151 of 250.
    rows[0]->lykID = "habanera";
    Bridge()->CheckSongSearchForCache(rows);
    Bridge()->FilterOfflineCache();
    app->RunSeconds(0.2);
    EXPECT_EQ(LykHelper::cacheSearchSong->Count(), 151u);
    // The key is still the song's number, although its lykID was changed.
    EXPECT_TRUE(LykHelper::cacheSearchSong->Has("2001"));
}

}  // namespace
}  // namespace content
