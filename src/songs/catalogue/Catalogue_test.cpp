/*
 * Checks how songs, albums, special songs and genres are read, installed, filtered and ordered.
 * The fixture starts a test app with the player's country set to vn; Make builds a loose catalogue
 * from short records, while Install also makes it the main one, which sets off the filtering by
 * country and fills the summary. Lists are compared as the text that Ids makes of them.
 * ConfigManager, the settings and the player's profile are shared state, so tests that depend on
 * them set them before they ask for a list.
 */
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/device/GeoLocationManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "engine/base/Text.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongDataSummary.h"
#include "songs/catalogue/ConfigSongPack.h"
#include "songs/catalogue/ConfigSpecialSong.h"
#include "songs/catalogue/GenreController.h"
#include "songs/catalogue/SongDataItemDTO.h"

namespace songs {
namespace {

using config::ConfigManager;
using Rows = ConfigSongData::Rows;

std::string Ids(const Rows& songs) {
    std::string ids;
    for (const auto& song : songs) ids += (ids.empty() ? "" : " ") + song->GetCorrectSongId();
    return ids;
}

class Catalogue : public testing::Test {
protected:
    // The country decides which songs an installed catalogue keeps, so each test starts from a
    // fixed one.
    void SetUp() override { SetCountry("vn"); }
    static void SetCountry(const std::string& code) {
        Settings::SetText("backup_country_code", code);
        ASSERT_EQ(config::GeoLocationManager::Instance()->GetCountryCode(), code);
    }
    // Songs with the ids from 1 on, each as a record: {"genre":"Pop,VN"}.
    static Shared<ConfigSongData> Make(const std::vector<std::string>& songs) {
        const auto catalogue = MakeShared<ConfigSongData>();
        Rows rows;
        for (const auto& song : songs) {
            rows.push_back(MakeShared<ConfigSongDataItem>());
            // Set before the record is read, so that a record with an id of its own, such as
            // {"id":0}, wins.
            rows.back()->id = int(rows.size());
            EXPECT_TRUE(ReadRecord(song, *rows.back()));
        }
        catalogue->SetData(rows);
        return catalogue;
    }
    static Shared<ConfigSongData> Install(const std::vector<std::string>& songs) {
        const auto catalogue = Make(songs);
        ConfigManager::Instance()->SetConfigSongData(catalogue);
        return catalogue;
    }
    static player::PlayerDataModel& Profile() { return *player::PlayerDataService::Instance()->GetPlayerData(); }

    TestApp game;
};

TEST_F(Catalogue, RowsOfSongTablesAreReadByTheirColumns) {
    const auto song = ReadRecord<SongDataItemDTO>(
        R"({"ID":"7","ArtistName":"Ann","ManualContentSpeed":"1.5","multiDiff":"12;34","Country":"VN"})");
    ASSERT_TRUE(song);
    EXPECT_EQ(song->ID, 7);
    EXPECT_EQ(song->SingerName, "Ann");
    EXPECT_EQ(song->ManualContentSpeed, 1.5f);
    EXPECT_EQ(song->SubSongIDs, (std::vector<std::string>{"12", "34"}));
    EXPECT_EQ(song->BeginDistanceBySecond, 1500);
}

// ---- reading lines, whose cells have fixed places

// Popular ones are those whose number can be divided by 60, the later ones first.
std::string SongTable(int songs, const std::string& end = "\n") {
    std::string table = "header" + end;
    // Runs from 0 to songs, so SongTable(129) has 130 rows, the first of them with id 0.
    for (int id = 0; id <= songs; ++id) {
        // The 37 tabs after the name put the popular place in cell 38, counting from 0. Id 120
        // gets 879, 60 gets 939 and 0 gets 999, and the lowest comes first.
        table += Format("{0}\tSong {0}", id) + std::string(37, '\t') + (id % 60 ? "" : ToText(999 - id)) + end;
        if (id % 7 == 0) table += end;
    }
    return table;
}

TEST_F(Catalogue, ReadsAFewLinesInEachFrame) {
    ConfigSongData songs;
    const auto reading = songs.ManualParseDataSequenceInSteps(SongTable(129));
    std::string counts = ToText(songs.Count());
    while (!reading.Done() && counts.size() < 99) {
        game.Step();
        counts += " " + ToText(songs.Count());
    }
    // The call itself reads 65 rows before it first pauses. The next frame reads the other 65, and
    // three more are spent on the index, on the popular songs and sub songs, and on the result.
    EXPECT_EQ(counts, "65 130 130 130 130");
    EXPECT_TRUE(reading.Result());
    // The row with id 0 is popular too and comes last, with an empty id after the space.
    EXPECT_EQ(Ids(songs.positions), "120 60 ");
    EXPECT_EQ(songs.GetSongDataItemById(77)->songName, "Song 77");
}

TEST_F(Catalogue, LinesMayEndAsOnAnySystem) {
    for (const std::string end : {"\n", "\r\n", "\r"}) {
        ConfigSongData songs;
        songs.ManualParseFromString(SongTable(3, end));
        // ManualParseFromString drops the row with id 0, and GetIndexSong counts from 1, so 0
        // means that the song is missing.
        EXPECT_EQ(Ids(songs.records), "1 2 3");
        EXPECT_EQ(songs.GetIndexSong(3), 3);
        EXPECT_EQ(songs.GetIndexSong(0), 0);
    }
    for (const auto* empty : {"", "header", "header\r\n"})
        EXPECT_FALSE(ConfigSongData().ManualParseDataSequence(empty));
}

// ---- the main catalogue

TEST_F(Catalogue, InstallingTakesOutWhatIsNotForThePlayer) {
    const auto songs = Install({R"({"country":"US;VN"})", R"({"country":"US"})", R"({"songName":"My TUTORIAL"})",
                                R"({"urlNoteData":" a.mid "})"});
    // Song 2 is for another country and goes into a list of its own. Song 3 is left out as a
    // tutorial but can still be found by id, and song 4 names no country and stays.
    EXPECT_EQ(Ids(songs->records), "1 4");
    EXPECT_EQ(Ids(ConfigManager::Instance()->listSongsofOtherCountry), "2");
    EXPECT_EQ(songs->GetSongDataItemById(3)->songName, "My TUTORIAL");
    EXPECT_EQ(songs->records[1]->urlNoteData, "a.mid");

    const auto summary = ConfigManager::Instance()->ConfigSongDataSummary;
    // The summary also finds the song of the other country. Installing again drops what the first
    // table had put in, so 2 is gone while 1 is there anew.
    EXPECT_EQ(summary->GetSongDataItem(2), songs->GetSongDataItemById(2));
    Install({"{}"});
    EXPECT_FALSE(summary->isSongAvailable(2));
    EXPECT_TRUE(summary->isSongAvailable(1));
}

TEST_F(Catalogue, OtherDifficultiesAreFoldedUnderTheirSong) {
    ConfigSongData songs;
    songs.ManualParseDataSequence(std::vector<SongDataItemDTO>{
        {.ID = 1, .SubSongIDs = {"3", "9", "1"}}, {.ID = 2}, {.ID = 3, .SubSongIDs = {"1"}}});
    // Song 1 names 3, a missing 9 and itself, and takes only 3. Song 3 names 1 in return, but song
    // 1 stays in the list.
    EXPECT_EQ(Ids(songs.records), "1 2");
    EXPECT_EQ(Ids(songs.records[0]->SubSongs), "3");
    EXPECT_TRUE(songs.GetSongDataItemById(3)->IsSubSong);
    songs.records[0]->SubSongs.clear();
}

// ---- tabs and lists

TEST_F(Catalogue, ShowsTabsThatHaveSongsForThePlayer) {
    // The same three songs are installed for each country. VN shows only in vn, Jpop appears in jp
    // though no song here has that genre, and Ramadan gets no tab in these.
    const struct {
        const char *country, *tabs;
    } cases[] = {{"vn", "All VN Pop"}, {"fr", "All Pop"}, {"jp", "All Jpop Pop"}};
    for (const auto& [country, expected] : cases) {
        SetCountry(country);
        const auto songs = Install({R"({"genre":"Pop"})", R"({"genre":"Pop,VN"})", R"({"genre":"Ramadan"})"});
        std::vector<std::string> tabs;
        for (const auto& [key, name] : songs->GetFilterSongTab()) tabs.push_back(key);
        EXPECT_EQ(Join(tabs, " "), expected);
        EXPECT_EQ(Ids(songs->GetSongListFilter2("Pop")), "1 2");
    }
}

TEST_F(Catalogue, TabsCanBeAddedMovedAndTakenAway) {
    const auto flags = app::Singleton::UseCodeDefaults();
    flags->DynamicCategoryTab.Set(
        true, {.CategoryTabs = {{3, "OIIA", "Cats"}, {0, "Rock", ""}, {2, "Pop", "Hits"}, {99, "EDM", "Late"}}});
    const auto songs = Install({R"({"genre":"Pop,Rock,EDM,OIIA,Kpop"})"});
    std::vector<std::string> tabs;
    for (const auto& [key, name] : songs->GetFilterSongTab()) tabs.push_back(name);
    // Places count from 1, which All takes: Pop comes second as Hits and OIIA third as Cats. 99
    // lies past the end and comes last, Rock with place 0 is taken away, and Kpop, which is not
    // configured, stays in between.
    EXPECT_EQ(Join(tabs, " "), "All Hits Cats Kpop Late");
}

TEST_F(Catalogue, FindsSongsByEitherIdAndByWhatPlayersType) {
    const auto songs = Make(
        {R"({"lykID":"a","songName":"Purple Rain"})", R"({"id":0,"lykID":"b"})", R"({"singerName":"The Raincoats"})"});
    EXPECT_EQ(songs->GetSongDataItemById(0, "b"), songs->records[1]);
    EXPECT_EQ(songs->GetSongDataItemById("3"), songs->records[2]);
    // Blanks around the text and its case do not matter, and both the song's name and the singer's
    // are searched. A blank text finds everything.
    EXPECT_EQ(Ids(songs->FilterSong(" RAIN ")), "1 3");
    EXPECT_EQ(Ids(songs->FilterSong(" ")), "1 b 3");
    songs->RemoveFromIndex(songs->records[0]);
    EXPECT_FALSE(songs->GetSongDataItemById(1));
    EXPECT_EQ(Ids(songs->records), "b 3");
}

TEST_F(Catalogue, KnowsWhatThePlayerOwns) {
    const auto packs = MakeShared<ConfigSongPack>();
    packs->LoadFromString("header\n5\t2\tBest\t\t\t\t\t\t7,8\tFREE\t\t\t\t\t\t\t\tGL\t9\n");
    ConfigManager::Instance()->configSongPack = packs;
    Profile().song_buy.Set("4", 1);
    Profile().songpack_buy.Set("5", 1);
    const auto songs = Make({R"({"types_Str":"LEVEL","levelUnlock":0})", R"({"types_Str":"LEVEL","levelUnlock":99})",
                             R"({"types_Str":"VIP"})", R"({"types_Str":"PACK_COIN"})", R"({"types_Str":"EVENT"})",
                             R"({})", R"({"types_Str":"PACK"})"});
    // Song 1 asks for level 0, 3 is VIP, 4 was bought by itself and 7 comes with album 5. Song 2
    // needs level 99, 5 is for an event, and 6, which has no type, is among those locked by ads.
    EXPECT_EQ(Ids(songs->GetAllSongCollected()), "1 3 4 7");
    EXPECT_EQ(Ids(songs->GetSongLockByAds(5)), "6");
    EXPECT_EQ(songs->GetMinimumPriceSong(), 50);
}

TEST_F(Catalogue, PlayedSongsMoveDownAndNoneIsLost) {
    const auto flags = app::Singleton::UseCodeDefaults();
    for (const auto* id : {"1", "2"}) {
        Profile().UpdateSongDataScore(atoi(id), 0, 1, 10, false, "");
        Profile().MarkSongPlayed(id);
    }
    // Songs 1 and 2 are played. Index 0 changes nothing, 2 lifts only song 3 over them, and 10,
    // more than the table holds, puts both unplayed ones first. Played songs keep their order
    // among themselves, and so do the others.
    const std::pair<int, const char*> cases[] = {{0, "1 2 3 4"}, {2, "3 1 2 4"}, {10, "3 4 1 2"}};
    for (const auto& [index, order] : cases) {
        flags->PromoteNewSongs.Set(true, {.Index = index});
        const auto songs = Make({"{}", "{}", "{}", "{}"});
        songs->PushUnplayedSongsToTop();
        EXPECT_EQ(Ids(songs->records), order);
    }
}

TEST_F(Catalogue, ListsAreTakenByLevelKindPriceAndPlace) {
    // The third record needs the longer raw string marks, because the bracket and quote after ex
    // China would end a plain one.
    const auto songs = Install({R"({"levelUnlock":3,"types_Str":"PACK_POPULAR","Category":2,"Territory":"China"})",
                                R"({"levelUnlock":3,"priceRuby":9,"types_Str":"RUBY","Territory":"Global"})",
                                R"-({"levelUnlock":5,"_isLocal":1,"Category":2,"Territory":"Global (ex China)"})-",
                                R"({"types_Str":"VIP","Territory":"Free"})"});
    // GetSongNormalWithLevel(4) takes 1 alone: 2 has a price, 3 needs level 5 and 4 gives no
    // level. For jp and vn the song for China is missing, for cn the one that excludes it; Free
    // and Global come up in all three.
    const std::pair<Rows, const char*> cases[] = {
        {songs->GetAllLocalSong(), "3"},
        {songs->GetSongsUnlockByLevel(3), "1 2"},
        {songs->GetSongNormalWithLevel(4), "1"},
        {songs->GetListSongsWithCategory(2), "1 3"},
        {songs->GetPopularSongs(), "1"},
        {songs->GetAllSongNewCollected(), "2 4"},
        {songs->GetSongListByCountry("jp"), "2 3 4"},
        {songs->GetSongListByCountry("cn"), "1 2 4"},
        {songs->GetSongListByCountry("vn"), "2 3 4"},
        {songs->GetSongListFilter(SongListTabType::NORMAL, 2), "1 3"},
        {songs->GetSongListFilter(SongListTabType::PREMIUM, -2), "2"},
        {songs->GetSongListFilter(SongListTabType::EVENT, -2), ""},
    };
    for (size_t i = 0; i < std::size(cases); ++i) EXPECT_EQ(Ids(cases[i].first), cases[i].second) << i;

    songs->SwapFirstSongs();
    EXPECT_FALSE(songs->records[0]->UnlockWithVideo());
    EXPECT_TRUE(songs->records[1]->UnlockWithVideo());
    const auto added = MakeShared<ConfigSongDataItem>();
    // Number 5 becomes id 20005, and position 1 puts the song second.
    added->ParseFromAutoTestFile({"", "Song", "cover", "Ann", "a.mp3", "", "a.mid"}, 5);
    songs->AppendAutoContentForTest(added, 1);
    EXPECT_EQ(Join(songs->GetAllSongIds(), " "), "1 20005 2 3 4");
    EXPECT_EQ(added->lykID + " " + added->singerName + " " + added->urlNoteData, "auto_20005 Ann a.mid");
}

TEST_F(Catalogue, TheSummaryKnowsSongsOfAllTables) {
    Install({R"({"genre":"Pop"})", R"({"genre":"Rock"})"});
    const auto summary = ConfigManager::Instance()->ConfigSongDataSummary;
    EXPECT_TRUE(summary->CheckSonglistAvailable({1, 2}));
    EXPECT_FALSE(summary->CheckSonglistAvailable({1, 3}) || summary->CheckSonglistAvailable({}));
    EXPECT_EQ(Ids(summary->ListSongDataByGenre("pop", SongConfigType::None)), "1");
    EXPECT_EQ(Ids(summary->ListSongDataByGenre("pop", SongConfigType::Online)), "");
    summary->SetIgnoreLyk({2, 3});
    // Song 3 is in no table, so telling the summary to ignore it changes nothing.
    EXPECT_TRUE(summary->IsUsingLyk(1) && !summary->IsUsingLyk(2) && summary->IsUsingLyk(3));

    summary->ClearData();
    EXPECT_FALSE(summary->isSongAvailable(1));
}

// ---- albums, rewards, genres

TEST_F(Catalogue, AlbumsFindTheirSongs) {
    Install({"{}", "{}"});
    ConfigSongPack packs;
    packs.LoadFromString(
        "header\n"
        "5\t2\tBest\t\t\t\t\t\t2;9,1\tFREE\t\t\t\t\t\t\t\tUS\t9\n"
        "6\t1\tNew\t\t\t\t\t\t1, 2\t\t\t\t\t\t\t\t\tGL\t\n");
    const auto best = packs.GetPackById("5");
    EXPECT_EQ(best->group_pack, GROUP_PACK::NORMAL);
    EXPECT_EQ(best->countDownTime, 3);
    EXPECT_EQ(best->TypeP(), TypesPack::FREE);
    // Song 9 is not in the catalogue. The album is still found by it here, and drops it when
    // RefreshSongDataItems runs.
    EXPECT_EQ(packs.GetPackContanSongId("9"), best);
    EXPECT_EQ(packs.GetSortedPack()[0]->id, 6);
    EXPECT_EQ(packs.GetAllPacksByGroup("NORMAL")[0]->id, 6);

    best->RefreshSongDataItems();
    EXPECT_EQ(best->SongIDs(), (std::vector<std::string>{"2", "1"}));
    EXPECT_EQ(best->GetSongChildByIndex(1)->packid, 5);
    EXPECT_EQ(best->FindSongIndex("1"), 1);
    EXPECT_EQ(best->FindSongIndex("9"), -1);
    EXPECT_EQ(packs.GetPackContainsPromoteSongId("9"), best);
    EXPECT_EQ(packs.GetPackByPrice(""), best);
    EXPECT_EQ(best->ListCountrySupport(), std::vector<std::string>{"US"});
    // Song 2 exists, but its id is written with a space before it and does not pass.
    packs.GetPackById(6)->ValidateSongIDs();
    EXPECT_EQ(packs.GetPackById(6)->SongIDs(), std::vector<std::string>{"1"});
    packs.RefreshAllPacks();
    EXPECT_EQ(packs.GetPackById(6)->ChildSongItems[0]->packid, 6);
}

TEST_F(Catalogue, PopularAlbumsTakeTurns) {
    ConfigSongPack packs;
    std::string table = "header\n";
    for (int id = 1; id <= 6; ++id) table += Format("{0}\t{0}", id) + std::string(17, '\t') + "\n";
    packs.LoadFromString(table);
    const auto active = [&] {
        std::string ids;
        for (const auto& pack : packs.GetPacksByGroupActive("NORMAL")) ids += ToText(pack->id);
        return ids;
    };
    EXPECT_EQ(active(), "123");
    EXPECT_EQ(Settings::GetInt("ID_CURR_SONG_POPULAR"), 1);
    // Four days of 86400 seconds are taken off the stored time, after which album 1 has lost its
    // turn. Bought albums leave as well, and 4 to 6 do not fill the gaps; with none left the saved
    // id is -1.
    Settings::SetInt("TIME_LEFT_FOR_QUEST", Settings::GetInt("TIME_LEFT_FOR_QUEST") - 4 * 86400);
    EXPECT_EQ(active(), "23");
    Profile().songpack_buy.Set("2", 1);
    EXPECT_EQ(active(), "3");
    for (const auto* id : {"1", "3"}) Profile().songpack_buy.Set(id, 1);
    EXPECT_EQ(active(), "");
    EXPECT_EQ(Settings::GetInt("ID_CURR_SONG_POPULAR"), -1);
}

TEST_F(Catalogue, SpecialSongsAreOfferedByCountry) {
    ConfigSpecialSong songs;
    const auto line = [](int index, int id, const char* country) {
        return Format(
            "{0}\t{1}\tName\tAnn\tVIP\t0\t{2}\t0\t1\t1\ta.mid\ta.mp3\t\t0\t0.25\t0;0;0\t1;1;1\t1500\t1000\t0\t"
            "DEFAULT\tfalse\t\t\n",
            index, id, country);
    };
    songs.LoadFromString("header\n" + line(3, 7, "all") + line(2, 8, "us") + line(1, 9, "th,vn") + line(0, 10, "VN"));
    // Song 9 comes before 7 because of its lower index. 8 is for another country, and 10, with
    // index 0 and its country in capitals, is not offered either.
    ASSERT_EQ(songs.GetSongSpecialDataItems().size(), 2u);
    EXPECT_EQ(songs.GetSongSpecialDataItems()[0]->id, 9);
    EXPECT_FALSE(songs.GetSongDataById(8));
    Profile().favorite = {"7", "8"};
    EXPECT_EQ(Ids(songs.GetFavoriteSongs()), "7");
    songs.SummarySongID();
    EXPECT_TRUE(ConfigManager::Instance()->ConfigSongDataSummary->isSongAvailable(8));
}

TEST_F(Catalogue, GenresComeInTheirConfiguredOrder) {
    ConfigManager::Instance()->configsFrb->genreConfig =
        MakeShared<config::GenreConfig>(config::GenreConfig{.genreInfos = {{.genre = "rock"},
                                                                           {.genre = "pop", .order = "5"},
                                                                           {.genre = "favorite", .order = "1"},
                                                                           {.genre = "edm", .order = "2|9"},
                                                                           {.genre = "jazz", .order = "abc"}}});
    std::string genres;
    for (const auto& info : GenreController::SortedGenre()) genres += info->genre + " ";
    // Favorite is left out. Order 2 comes before 5, and rock and jazz, which give no number,
    // follow in the order of the configuration.
    EXPECT_EQ(genres, "edm pop rock jazz ");
    EXPECT_EQ(GenreController::GetGenreConfigInfo("edm")->GetOrder(1), 9);

    ConfigManager::Instance()->SetConfigGenreSong(Make({R"({"genre":"Rock"})", R"({"genre":"Pop"})"}));
    EXPECT_EQ(Ids(GenreController::GetAndCacheSongsByGenre("POP")), "2");
    EXPECT_EQ(GenreController::GetAndCacheSongsByGenre("pop")[0]->indexInList, 1);
}

}  // namespace
}  // namespace songs
