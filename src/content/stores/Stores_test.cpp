/*
 * Checks what the content client keeps on disk and what it makes of tables of song parameters. The
 * tests work through the real session of a test game: they change something, run the game for a
 * moment so that the write can end, then read the file or restart and ask again. An answer given
 * after Restart has to come from the disk, since the old game and its memory are gone. The last
 * test goes the other way and lays a table of overrides over the songs that a search returns.
 */
#include "content/stores/CacheSongParamConfigService.h"
#include "content/stores/DeviceService.h"
#include "content/stores/FileService.h"
#include "content/testing/ContentForTests.h"

namespace content {
namespace {

using Delimiter = SongReaderCSV::Delimiter;
using Params = std::vector<SongParam>;

class ContentStores : public ContentTest {
protected:
    static std::string MapPath() { return Files::Persistent("content/SongIdSlotIdLocalName.maping"); }
    // An empty content id asks for the file of the slot itself.
    static std::string Lookup(const std::string& contentId = {}) {
        return Session().GetCache().GetLocalFileNameBySongIdAndSlotId("song", "slot", contentId);
    }
    // SaveData alone is not enough before a look at the disk: the write needs some frames to end,
    // so the game runs for a tenth of a second.
    void Save() {
        Session().GetCache().SaveData();
        app->RunSeconds(0.1);
    }
};

TEST_F(ContentStores, TheMapKnowsFilesBySlotAndByContent) {
    Session().GetCache().UpdateSongIdSlotIdLocalName("song", "slot", "a.ogg", "first");
    // With no content id this replaces the slot's entry only, so a.ogg can still be found by
    // "first".
    Session().GetCache().UpdateSongIdSlotIdLocalName("song", "slot", "b.ogg", "");
    Save();
    EXPECT_EQ(Files::Read(MapPath()).bytes, R"({"song":{"slot":"b.ogg","first":"a.ogg"}})");
    Restart();
    // The three answers are joined: "b.ogg" for the slot, "a.ogg" for "first" and nothing for
    // "other". An unknown content id does not fall back to the slot's file.
    EXPECT_EQ(Lookup() + Lookup("first") + Lookup("other"), "b.ogga.ogg");
    // Songs are counted, not files: one song holds both entries.
    EXPECT_EQ(Session().GetCache().DictionarySongIdSlotIdLocalName().Count(), 1u);

    // This removes the file but not the map in memory, which is why the lookup below still answers
    // without a restart.
    Session().GetCache().ClearMappingCache();
    Save();
    EXPECT_FALSE(Files::Exists(MapPath())) << "nothing has changed, so nothing is written";
    EXPECT_EQ(Lookup(), "b.ogg");

    // A bare null, a text cut short, an array in place of an object, and a file name that climbs
    // out of its folder must each read as an empty map.
    for (const char* damaged : {"null", "{\"song\":", "[1]", R"({"song":{"slot":"../settings.txt"}})"}) {
        Files::Write(MapPath(), damaged);
        Restart();
        EXPECT_EQ(Lookup(), "") << damaged;
    }
}

TEST_F(ContentStores, AWriteThatIsCutShortLeavesTheOldMapAndIsMadeUpFor) {
    Session().GetCache().UpdateSongIdSlotIdLocalName("song", "slot", "old.ogg", "");
    Save();
    Files::Append(MapPath() + "~", R"({"song":{"slot":"ne)");  // all that a kill leaves of the next
    Restart();
    EXPECT_EQ(Lookup(), "old.ogg");

    Session().GetCache().UpdateSongIdSlotIdLocalName("song", "slot", "new.ogg", "");
    // With no space left the save fails. The file has to keep its old text, while the new name
    // lives on in memory for the next save.
    Files::PretendFree(0);
    Save();
    Files::PretendFree(100);
    EXPECT_THAT(Files::Read(MapPath()).bytes, testing::HasSubstr("old.ogg"));
    // No frame runs between this call and the next save, so the second begins during the first.
    // The name set in between must be the one that lasts.
    Session().GetCache().SaveData();
    Session().GetCache().UpdateSongIdSlotIdLocalName("song", "slot", "newest.ogg", "");
    Save();  // while the other is under way
    Save();
    Restart();
    EXPECT_EQ(Lookup(), "newest.ogg");
}

TEST_F(ContentStores, TablesOfParametersAreReadAsFarAsTheyGo) {
    // Rows with two commas and one still count as a comma table, but three and one do not. Two
    // empty lines at the start are passed over; after three the answer is Tab.
    for (const auto& [text, delimiter] : {std::pair{"a,b,c\na,b", Delimiter::Comma},
                                          {"a,b,c,d\na,b", Delimiter::Tab},
                                          {"a\tb\na,b", Delimiter::Tab},
                                          {"\n\na,b\nx", Delimiter::Comma},
                                          {"\n\n\na,b", Delimiter::Tab}})
        EXPECT_EQ(SongReaderCSV::GetDelimiter(Split(text, '\n')), delimiter) << text;
    EXPECT_EQ(SongReaderCSV::FindLykIdHeader({"lyk_id", " lyk_id_v3"}), "lyk_id_v3");

    // The rows try the edges one by one: an empty line, an empty id and a row too short to have an
    // id are skipped, and the 9 has no header and is dropped. The second row for "a" replaces the
    // first as a whole, so its m of 2 is gone too. GetLykSongIds still lists "a" twice, while
    // SongCount gives 2.
    const auto csv =
        SongReaderCSV::ReadFromText("k,lyk_id,m\r\n1,a,2\r\n\n3,,4\n5\n6,a\n7,b,8,9", Delimiter::Comma, "lyk_id");
    EXPECT_THAT(csv->GetLykSongIds(), testing::ElementsAre("a", "a", "b"));
    EXPECT_EQ(csv->SongCount(), 2);
    EXPECT_EQ(*csv->GetSongParams("a"), (Params{{"k", "6"}}));
    EXPECT_EQ(*csv->GetSongParams("b"), (Params{{"k", "7"}, {"m", "8"}}));
    EXPECT_EQ(lines.Count("Duplicate lykId: a"), 1);

    CacheSongParamConfigService().SetSongParamConfig({{{"a", {{"k", "1"}}}, {"b", {}}}});
    app->RunSeconds(0.1);
    const auto json =
        SongReaderJSON::ReadFromJson(Files::Read(Files::Persistent("content/SongParamConfig.cache")).bytes);
    EXPECT_EQ(*json->GetSongParams("a"), (Params{{"k", "1"}}));
    // An unknown song gives no value at all, whereas "b", known but without parameters, gives an
    // empty list.
    EXPECT_FALSE(json->GetSongParams("c"));
    EXPECT_EQ(*GameService::GetNewSongParam("b", CacheSongParamConfigService().GetSongParamConfig().value()), Params());

    // The three bytes are the UTF-8 byte order mark, which must not end up in the text.
    Files::Write(Files::Persistent("content/marked"), "\xEF\xBB\xBFtext");
    const auto read = FileService::ReadTextAsync(Files::Persistent("content/marked"));
    app->RunUntil([&] { return read.Done(); });
    EXPECT_EQ(read.Result(), "text");
    EXPECT_EQ(GameService::GetStringFromStreamingAsset("missing"), "");
    EXPECT_TRUE(GameService::StreamingAssetFileExists("app.json"));

    EXPECT_TRUE(DeviceService::SaveAdvertisingID("ad"));
    // An empty id is refused and leaves the stored one as it was.
    EXPECT_FALSE(DeviceService::SaveAdvertisingID(""));
    EXPECT_EQ(DeviceService::GetAdvertisingID(), "ad");
}

TEST_F(ContentStores, OverridesReplaceAndAddParametersOfWhatIsFound) {
    SignIn();
    const auto search = [&] {
        return Await<SearchSongResponse>(
                   [](auto reply) { Session().GetSearchSong({.songIds = {"habanera", "jingle-bells"}}, "", 9, reply); })
            .Data.data;
    };
    // The row of jingle-bells ends early, so it sets extra and leaves levelUnlock alone.
    Sdk()->SetOverrideData("lyk_id,extra,levelUnlock\nhabanera,1,5\njingle-bells,2", Delimiter::AutoDetect);
    // Neither a blank text nor a table without a lyk_id column takes the place of the good table:
    // levelUnlock is 5 below, not 9.
    for (const char* bad : {" ", "id,levelUnlock\nhabanera,9"}) Sdk()->SetOverrideData(bad, Delimiter::Comma);
    const auto songs = search();
    EXPECT_EQ(songs.at(0).song_params.at(3), (SongParam{"levelUnlock", "5"}));
    EXPECT_EQ(songs.at(1).song_params.back(), (SongParam{"extra", "2"}));
    // Only a song that had a value replaced is listed. jingle-bells merely gained a parameter.
    EXPECT_THAT(Session().GetSongIdOfOverridedParams(), testing::ElementsAre("habanera"));

    Sdk()->SetOverrideData("lyk_id\textra\nhabanera\t1", Delimiter::Tab);
    // The new table has no levelUnlock, so the value is "0" again: an override does not alter the
    // song for good.
    EXPECT_EQ(search().at(0).song_params.at(3).value, "0");
    EXPECT_THAT(Session().GetSongIdOfOverridedParams(), testing::IsEmpty());
}

}  // namespace
}  // namespace content
