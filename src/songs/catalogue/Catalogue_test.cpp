#include "engine/data/Record.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"
#include "songs/catalogue/SongDataItemDTO.h"

namespace songs {
namespace {

TEST(Catalogue, RowsOfSongTablesAreReadByTheirColumns) {
    const auto song = ReadRecord<SongDataItemDTO>(
        R"({"ID":"7","ArtistName":"Ann","ManualContentSpeed":"1.5","multiDiff":"12;34","Country":"VN"})");
    ASSERT_TRUE(song);
    EXPECT_EQ(song->ID, 7);
    EXPECT_EQ(song->SingerName, "Ann");
    EXPECT_EQ(song->ManualContentSpeed, 1.5f);
    EXPECT_EQ(song->SubSongIDs, (std::vector<std::string>{"12", "34"}));
    EXPECT_EQ(song->BeginDistanceBySecond, 1500);
}

TEST(Catalogue, FindsSongsByEitherId) {
    ConfigSongData songs;
    for (const int id : {4, 0, 9}) {
        auto row = MakeShared<ConfigSongDataItem>();
        row->id = id;
        row->lykID = "lyk" + ToText(id);
        row->genre = id == 9 ? "Pop,Rock" : "Pop";
        songs.AppendAutoContentForTest(row, 99);
    }
    songs.SetData({});
    EXPECT_EQ(songs.GetSongDataItemById(9)->lykID, "lyk9");
    EXPECT_EQ(songs.GetSongDataItemById(0, "lyk0"), songs.records[1]);
    EXPECT_EQ(songs.GetSongDataItemById("4"), songs.records[0]);
    EXPECT_EQ(songs.GetIndexSong(9), 3);
    EXPECT_EQ(songs.GetSongListFilter2("Rock").size(), 1u);
    EXPECT_EQ(songs.GetSongListFilter2("All").size(), 3u);
    songs.RemoveFromIndex(songs.records[0]);
    EXPECT_FALSE(songs.GetSongDataItemById(4));
}

TEST(Catalogue, PacksTakeTheirEmptyCells) {
    ConfigSongPack packs;
    ASSERT_TRUE(packs.AppendConfigFromData("header\n5\t2\tBest\t\t\t\t\t\t7,8\tFREE\t\t\t\t\t\t\t\tGL\t9\n"));
    const auto pack = packs.GetPackById("5");
    ASSERT_TRUE(pack);
    EXPECT_EQ(pack->group_pack, GROUP_PACK::NORMAL);
    EXPECT_EQ(pack->countDownTime, 3);
    EXPECT_EQ(pack->TypeP(), TypesPack::FREE);
    EXPECT_EQ(packs.GetPackContanSongId("8"), pack);
    EXPECT_EQ(packs.GetPackContainsPromoteSongId("9"), pack);
}

}  // namespace
}  // namespace songs
