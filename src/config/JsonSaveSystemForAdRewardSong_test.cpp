/*
 * Writes old reward files in the form the game reads, constructs the mover and checks both the
 * profile and whether the file is still there. The three tests cover a move that works, a profile
 * that cannot be saved and contents that cannot be read.
 */
#include "config/JsonSaveSystemForAdRewardSong.h"

#include "app/Deployment.h"
#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"

namespace config {
namespace {

class OldRewardSongsTest : public testing::Test {
protected:
    static void Write(std::string_view json) {
        const auto key = app::PackagedKey("rewardSongs");
        Files::Write(File(), ToBase64(*EncryptAes(ToUtf16Bytes(json), key, key)));
    }
    static std::string File() { return Files::Persistent("data_reward.cor"); }
    static player::PlayerDataModel& Profile() { return *player::PlayerDataService::Instance()->GetPlayerData(); }
    // Gives 0 for a song without a record, so a song that was not moved fails the comparison with
    // 5.
    static int UnlockMethodOf(const std::string& song) {
        const auto record = Profile().GetPlayerSongData(song);
        return record ? record->unlockMethod : 0;
    }

    TestApp game;
};

TEST_F(OldRewardSongsTest, MoveIntoTheProfileOnce) {
    // Song 5 stands in both lists, and the song with id 0 is found in the profile by its lykId,
    // "abc".
    Write(
        R"({"CurrentWatched": 2, "SongRewarded": [5, 7, 9], "SongRewardedNew": [{"id": 5}, {"id": 0, "lykId": "abc"}]})");
    const JsonSaveSystemForAdRewardSong move;
    for (const auto* song : {"5", "7", "9", "abc"}) EXPECT_EQ(UnlockMethodOf(song), 5) << song;
    EXPECT_EQ(Profile().SyncLocalData()->GetRewardSongData()->CurrentWatched, 2);
    EXPECT_FALSE(Files::Exists(File()));
}

TEST_F(OldRewardSongsTest, StayUntilTheProfileIsSaved) {
    Write(R"({"SongRewarded": [5]})");
    // Has the profile ready before its place on the disk is taken by a folder, so that only the
    // saving fails.
    Profile();
    Files::Delete(Files::Persistent("ProfileService"));
    Files::MakeFolder(Files::Persistent("ProfileService"));  // nothing can be written there
    LogLines lines;
    const JsonSaveSystemForAdRewardSong move;
    EXPECT_TRUE(Files::Exists(File()));
}

TEST_F(OldRewardSongsTest, DamagedOnesStayWhereTheyAre) {
    LogLines lines;
    // Each content fails in a stage of Read, so the constructor returns before it reaches the
    // profile or the deletion.
    for (const auto* content : {"", "no Base64!", "AAAA", "AAAAAAAAAAAAAAAAAAAAAA=="}) {
        Files::Write(File(), content);
        const JsonSaveSystemForAdRewardSong move;
        EXPECT_TRUE(Files::Exists(File())) << content;
    }
}

}  // namespace
}  // namespace config
