/*
 * Drives the store inside a TestApp and checks what it returns, announces and leaves on the disk.
 * Calling Init again plays the part of a new start, since it replaces both records by what is
 * saved. Several tests write the files themselves first, to give the store damaged, older or
 * partly null data.
 */
#include "songs/own/LocalSong.h"

#include "app/MessageBus.h"
#include "assets/files/FileUtilities.h"
#include "engine/base/Log.h"
#include "engine/data/Saves.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"

namespace songs {
namespace {

using app::MessageBusType;
using assets::FileUtilities;

// The members are built before the constructor's body runs, so the game is there when the bus is
// initialized and its owner subscribes. Messages are counted by type.
class LocalSongTest : public ::testing::Test {
protected:
    LocalSongTest() {
        app::MessageBus::Instance()->Initialize();
        for (const auto type : {MessageBusType::LocalSongDataChanged, MessageBusType::FavoriteChanged})
            app::MessageBus::Subscribe(type, {game.Owner(), [this, type](const app::Message&) { ++heard[type]; }});
    }

    TestApp game;
    const LogLines lines;
    std::map<MessageBusType, int> heard;
};

TEST_F(LocalSongTest, SongsAndFavouritesOutliveTheRun) {
    const auto first = LocalSong::AddLocalSong("file:///a/Moon.v2.mp3");
    const auto second = LocalSong::AddLocalSong("file:///b/Moon.v2.mp3");
    // The second song went in front, so the first moved to index 2. Equal names from different
    // folders are two songs, and only the last extension is cut off.
    EXPECT_EQ(std::tie(first->id, first->index, second->id, second->index), std::tuple(100000, 2, 100001, 1));
    EXPECT_EQ(LocalSong::AddLocalSong("file:///a/Moon.v2.mp3"), first);
    EXPECT_FALSE(LocalSong::AddLocalSong(""));
    // Of these five calls three change something: 7 and 8 are marked once each and 8 is unmarked.
    // The repeated 7 and the unmarked 9 are not announced.
    for (const int id : {7, 7, 8}) LocalSong::SetFavorite(id, true);
    for (const int id : {8, 9}) LocalSong::SetFavorite(id, false);
    // Lets some frames pass before the messages are counted.
    game.RunSeconds(0.1);
    // Neither the repeated link nor the empty one counts.
    EXPECT_EQ(heard[MessageBusType::LocalSongDataChanged], 2);
    EXPECT_EQ(heard[MessageBusType::FavoriteChanged], 3);
    EXPECT_THAT(LocalSong::Load("localSongPack"),
                ::testing::StartsWith(R"({"songDataItems":[{"id":100001,"songName":"Moon.v2","urlNoteData":"",)"
                                      R"("urlAudioFile":"file:///b/Moon.v2.mp3","songTrackClip":""},)"));
    // The file is looked at directly below, so the writing must have ended.
    Saves::Wait();
    // The raw file does not show the names as plain text, although Load gives them.
    EXPECT_EQ(FileUtilities::LoadFile("localSongPack")->find("Moon"), std::string::npos);

    LocalSong::Init();
    // Adding had set it to true, but it is not among the saved fields.
    EXPECT_FALSE(LocalSong::LocalSongPackData()->isExpanded);
    EXPECT_TRUE(LocalSong::IsExist("file:///a/Moon.v2.mp3") && LocalSong::IsFavorite(7));
    // Links are compared by exact case.
    EXPECT_FALSE(LocalSong::IsExist("file:///a/moon.v2.mp3") || LocalSong::IsFavorite(8));
    EXPECT_EQ(LocalSong::AddLocalSong("file:///c.mp3")->id, 100002);
}

TEST_F(LocalSongTest, ADamagedListIsReadFromItsCopyAndNobodyGetsItsRecords) {
    const auto lost = LocalSong::AddLocalSong("file:///a.mp3")->ConfigSongDataItem();
    // Books a run under id 100000 in the profile, which outlives the list that is lost below.
    player::PlayerDataService::Instance()->GetPlayerData()->SetSongData(lost, false, player::UNLOCK_METHOD::NORMAL);
    Saves::Wait();
    // Three kinds of damage: a text that is no JSON, a block of zero bytes and an empty file. Each
    // time the list must come from the copy.
    for (const std::string& torn : {std::string("torn"), std::string(500, '\0'), std::string()}) {
        FileUtilities::SaveFile(torn, "localSongPack");
        LocalSong::Init();
        EXPECT_TRUE(LocalSong::IsExist("file:///a.mp3"));
    }
    // The zero bytes and the empty text came later but have not replaced the first damaged text.
    EXPECT_EQ(FileUtilities::LoadFile("localSongPack.damaged"), "torn");

    // Now no whole list is left, so the store starts empty. The new song would get 100000, but the
    // profile has a record for that id, so FreeId goes on to the next.
    FileUtilities::DeleteFile("localSongPack.last");
    LocalSong::Init();
    const auto song = LocalSong::AddLocalSong("file:///c.mp3")->ConfigSongDataItem();
    EXPECT_FALSE(LocalSong::IsExist("file:///a.mp3") || player::PlayerDataService::Instance()->GetSongData(song));
}

TEST_F(LocalSongTest, TheListIsReadBeforeTheFirstLook) {
    assets::GenericSaveLoad::SaveTextToFile(R"({"songDataItems": [{"id": 100007, "urlAudioFile": "file:///a.mp3"}]})",
                                            "localSongPack");
    // Nobody has called Init here: Find does it. The id from the file shows that the song was
    // found and not added anew.
    EXPECT_EQ(LocalSong::AddLocalSong("file:///a.mp3")->id, 100007);
}

TEST_F(LocalSongTest, OnlyARecordOfTheFileIsImproved) {
    // The null entry must be dropped by Init, or the search for id 5 would follow it.
    FileUtilities::SaveFile(R"({"songs": [null, {"id": 5, "crown": 1, "star": 3, "score": 100}]})",
                            "localSongPlayerData");
    LocalSong::Init();
    // An unknown id gives false, however good the run.
    EXPECT_FALSE(LocalSong::UpdateSongData(6, 3, 3, 900, false));
    using Record = std::tuple<int, int, int, bool>;  // crown, star, score, watched
    // The steps build on each other: each run meets the record that the one before has left. In
    // the last, a second crown brings the stars down from 3 to 2 while the score stays 150.
    const std::tuple<Record, bool, Record> steps[] = {
        {{1, 2, 50, false}, false, {1, 3, 100, false}},
        {{0, 1, 150, false}, true, {1, 3, 150, false}},
        {{0, 0, 0, true}, true, {1, 3, 150, true}},
        {{2, 2, 0, true}, true, {2, 2, 150, true}},
    };
    for (const auto& [run, isChange, kept] : steps) {
        EXPECT_EQ(std::apply([](auto... values) { return LocalSong::UpdateSongData(5, values...); }, run), isChange);
        // Reads the record anew, so the saved values are compared and not those in memory.
        LocalSong::Init();
        const auto record = LocalSong::GetSongData(5);
        EXPECT_EQ(Record(record->crown, record->star, record->score, record->isWatchRewarded), kept);
    }
}

}  // namespace
}  // namespace songs
