/*
 * Checks by which keys a song counts as open, with the profile that PlayerDataService holds. The
 * tests write a level or purchases straight into that shared profile, or go through UnlockSong,
 * and then ask about songs they build themselves. What the profile, the album table or the day's
 * choice says has to be in place before the question that depends on it.
 */
#include "songs/unlock/SongUtilities.h"

#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/scene/ContainerBuilder.h"
#include "engine/testing/TestApp.h"
#include "events/IDailySongChoiceService.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongPack.h"

namespace songs {
namespace {

using player::PlayerDataService;
using player::UNLOCK_METHOD;

class SongUtilitiesTest : public testing::Test {
protected:
    SongUtilities::Song Song(int id, int levelUnlock) {
        auto song = MakeShared<ConfigSongDataItem>();
        song->id = id;
        song->levelUnlock = levelUnlock;
        // Song 1 is in pack 51 and song 2 in pack 52, so a pack's key is not mistaken for that of
        // a song.
        song->packid = 50 + id;
        return song;
    }

    TestApp game;
    Shared<player::PlayerDataModel> profile = PlayerDataService::Instance()->GetPlayerData();
};

// Song 1 is bought both by itself and with its pack 51, while song 2 is not bought at all. At
// level 4 a song for level 4 is open and one for level 5 is not, so the limit itself counts as
// reached. The negative levels stay closed until there is a purchase.
TEST_F(SongUtilitiesTest, EachKindOfSongHasItsKey) {
    profile->levelNew = 4;
    profile->song_buy.Set("1", 1);
    profile->songpack_buy.Set("51", 1);
    const struct {
        int levelUnlock;
        bool isOpen, isOpenOnceBought;
    } cases[] = {
        {0, true, true},   {4, true, true},   {5, false, true},  {-1, false, true},
        {-2, false, true}, {-3, false, true}, {-4, false, true}, {-5, false, true},
    };
    for (const auto& [level, isOpen, isOpenOnceBought] : cases) {
        EXPECT_EQ(SongUtilities::IsSongUnlock(Song(2, level)), isOpen) << level;
        EXPECT_EQ(SongUtilities::IsSongUnlock(Song(1, level)), isOpenOnceBought) << level;
    }
    // The same song 2 at level 5 is closed in the table above, so here the two marks alone open
    // it.
    auto recommended = Song(2, 5);
    recommended->IsSongRecommend = recommended->IsSetFreeUnlock = true;
    EXPECT_TRUE(SongUtilities::IsSongUnlock(recommended));
}

TEST_F(SongUtilitiesTest, ASongThatJoinsAnAlbumIsOpenToWhoHasBoughtIt) {
    const auto album = MakeShared<ConfigSongPackItem>();
    album->id = 2;
    album->str_songID = "5,11,12";
    const auto albums = MakeShared<ConfigSongPack>();
    albums->records = {album};
    config::ConfigManager::Instance()->configSongPack = albums;
    const auto joined = Song(12, -2);
    // With packid 0 only the album's list "5,11,12" ties song 12 to album 2. Song 13 is not in
    // that list and stays closed after the purchase.
    joined->packid = 0;  // as in the song table
    EXPECT_FALSE(SongUtilities::IsSongUnlock(joined));
    profile->songpack_buy.Set("2", 1);
    EXPECT_TRUE(SongUtilities::IsSongUnlock(joined));
    EXPECT_FALSE(SongUtilities::IsSongUnlock(Song(13, -2)));
}

struct SongSeven : Tracked, events::IDailySongChoiceService {
    std::optional<player::PlayerDataModel::SongPair> GetSelectedSong() override { return {{7, "seven"}}; }
    bool IsSongOfTheDay(int id) override { return id == 7; }
    Cells GetSuggestedSongs() override { return {}; }
    void SelectSong(int) override {}
    void SkipSong() override {}
    static void Describe(TypeBuilder<SongSeven>&) {}
};

// It takes both the service that names song 7 and the flag: with the flag off song 7 is closed,
// and with it on song 8 still is.
TEST_F(SongUtilitiesTest, TheSongOfTheDayIsOpen) {
    const auto flags = app::Singleton::UseCodeDefaults();
    ContainerBuilder builder;
    builder.Register<SongSeven>(Lifetime::Singleton).As<events::IDailySongChoiceService>();
    const auto container = builder.Build();
    player::GlobalService::Instance()->Construct(container);
    EXPECT_FALSE(SongUtilities::IsSongUnlock(Song(7, -1)));
    flags->DailySongChoiceSOTDConfig.Set(true);
    EXPECT_TRUE(SongUtilities::IsSongUnlock(Song(7, -1)));
    EXPECT_FALSE(SongUtilities::IsSongUnlock(Song(8, -1)));
    container->Dispose();
}

TEST_F(SongUtilitiesTest, AnUnlockedSongStaysSo) {
    const auto song = Song(3, -1);
    EXPECT_FALSE(SongUtilities::IsOwnedByPlayer(song));
    SongUtilities::UnlockSong(song, UNLOCK_METHOD::COIN, "coin");
    EXPECT_TRUE(SongUtilities::IsSongUnlock(song) && SongUtilities::IsOwnedByPlayer(song));

    // The profile in memory goes with the service, so the last answer has to come from what
    // UnlockSong has saved.
    engine::Destroy(PlayerDataService::Instance()->Object());  // and a new one reads the file
    EXPECT_TRUE(SongUtilities::IsSongUnlock(song));
}

}  // namespace
}  // namespace songs
