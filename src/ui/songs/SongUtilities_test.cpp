/*
 * Checks which songs SongUtilities holds open for a given profile, and that an unlock outlasts the
 * service that holds the profile.
 */
#include "ui/songs/SongUtilities.h"

#include "engine/app/TestApp.h"
#include "player/profile/PlayerDataService.h"

namespace songcards {
namespace {

using player::PlayerDataService;
using player::UNLOCK_METHOD;

class SongUtilitiesTest : public testing::Test {
protected:
    SongUtilities::Song Song(int id, int levelUnlock) {
        auto song = MakeShared<songs::ConfigSongDataItem>();
        song->id = id;
        song->levelUnlock = levelUnlock;
        // Each id has a pack of its own: song 1 is in pack 51, song 2 in pack 52.
        song->packid = 50 + id;
        return song;
    }

    // Must stand before the profile, whose initializer already asks for the service; members are
    // built in this order.
    TestApp game;
    Shared<player::PlayerDataModel> profile = PlayerDataService::Instance()->GetPlayerData();
};

TEST_F(SongUtilitiesTest, EachKindOfSongHasItsKey) {
    profile->levelNew = 4;
    // Song 1 and its pack are both bought, song 2 and pack 52 are not, so the two columns below
    // differ only by purchase.
    profile->song_buy.Set("1", 1);
    profile->songpack_buy.Set("51", 1);
    // At level 4, songs of 0 and 4 are open and one of 5 is not, bought or not. Buying opens -2,
    // -4 and -5, but neither -1 nor -3.
    const struct {
        int levelUnlock;
        bool isOpen, isOpenOnceBought;
    } cases[] = {
        {0, true, true},   {4, true, true},    {5, false, false}, {-1, false, false},
        {-2, false, true}, {-3, false, false}, {-4, false, true}, {-5, false, true},
    };
    for (const auto& [level, isOpen, isOpenOnceBought] : cases) {
        EXPECT_EQ(SongUtilities::IsSongUnlock(Song(2, level)), isOpen) << level;
        EXPECT_EQ(SongUtilities::IsSongUnlock(Song(1, level)), isOpenOnceBought) << level;
    }
    // Its level of 5 is above the player's 4 and it is not bought, so only the two flags can open
    // it.
    auto recommended = Song(2, 5);
    recommended->IsSongRecommend = recommended->IsSetFreeUnlock = true;
    EXPECT_TRUE(SongUtilities::IsSongUnlock(recommended));
}

TEST_F(SongUtilitiesTest, AnUnlockedSongStaysSo) {
    const auto song = Song(3, -1);
    EXPECT_FALSE(SongUtilities::IsOwnedByPlayer(song));
    SongUtilities::UnlockSong(song, UNLOCK_METHOD::COIN, "coin");
    EXPECT_TRUE(SongUtilities::IsSongUnlock(song) && SongUtilities::IsOwnedByPlayer(song));

    engine::Destroy(PlayerDataService::Instance()->Object());  // and a new one reads the file
    EXPECT_TRUE(SongUtilities::IsSongUnlock(song));
}

}  // namespace
}  // namespace songcards
