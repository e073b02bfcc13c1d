#include "songs/ConfigSongDataItem.h"

namespace songs {
namespace {

using Texts = std::vector<std::string>;

TEST(ConfigSongDataItem, ListsSkipWhatIsNoItem) {
    const struct {
        std::string text;
        Texts genres, variants;
    } cases[] = {
        {"Pop,Rock", {"Pop", "Rock"}, {}},
        {"Pop, Rock;Jazz", {"Pop", "Jazz"}, {}},
        {"", {}, {}},
        {"12;34", {"12", "34"}, {"12", "34"}},
        {"12;;34", {"12", "34"}, {}},
        {"12;", {"12"}, {}},
    };
    for (const auto& [text, genres, variants] : cases) {
        ConfigSongDataItem song;
        song.genre = song.multiDiff = text;
        EXPECT_EQ(song.SongGenres(), genres) << text;
        EXPECT_EQ(song.SubSongIDs(), variants) << text;
    }
}

TEST(ConfigSongDataItem, SectionsAreAsLongAsTheySound) {
    ConfigSongDataItem song;
    song.UpdateSongTrackClip("0;10;20");
    song.UpdateSongSpeed("1;2;1");
    EXPECT_EQ(song.SongTrackClipScaled(), (std::vector<float>{0, 10, 15}));
    EXPECT_EQ(song.GetSpeedinGameTrack(5), 1.25f);
    song.UpdateSongTrackClip(100.f);
    EXPECT_TRUE(song.IsAutoSongTrackClip());
    EXPECT_THAT(song.SongTrackClip(), testing::Pointwise(testing::FloatEq(), {0, 30, 60}));
    EXPECT_THAT(song.SongTrackClipScaled(), testing::Pointwise(testing::FloatEq(), {0, 30, 45}));
}

TEST(ConfigSongDataItem, SongsOfTheContentServiceAreKnownByTheirOwnId) {
    ConfigSongDataItem song, other;
    song.lykID = other.lykID = "abc";
    EXPECT_EQ(song.GetCorrectSongId(), "abc");
    EXPECT_TRUE(song.Equals(other));
    song.id = other.id = 7;
    other.lykID = "";
    EXPECT_EQ(song.GetCorrectSongId(), "7");
    EXPECT_TRUE(song.Equals(other));
}

}  // namespace
}  // namespace songs
