/*
 * Tests the loading of songs and albums from end to end: a TestApp runs the game, and a
 * LocalServer plays the host whose answers the tests change between loads. GoOnline points the
 * settings at that server; without it the packaged tables are loaded. Load and LoadAlbums start a
 * load, step the game until a callback has written a text, and return that text, so that whole
 * catalogues are compared as short strings.
 */
#include "songs/catalogue/SongManager.h"

#include "app/Deployment.h"
#include "config/ConfigManager.h"
#include "config/GameSettingInitial.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "engine/data/Compression.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/data/TableReader.h"
#include "engine/device/Device.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"

namespace songs {
namespace {

using config::ConfigManager;

class SongManagerTest : public testing::Test, public Tracked {
protected:
    // A player who has finished the tutorial, on the net.
    void GoOnline() {
        player::PlayerDataService::Instance()->SetTutorialDone(true);
        Device().reachability = Reachability::Local;
        auto& settings = *ConfigManager::Instance()->configsFrb;
        settings.song_metadata_ota_url = server.Address("/metadata.tsv");
        settings.songlist_ota_url = server.Address("/list.tsv");
        settings.album_ota_url = server.Address("/albums.tsv");
    }
    // Songs get the ids from 101 on, so Metadata(6) has 101 to 106. The broken line comes right
    // after the header, which puts it among the first songs, the ones that are validated. Rows end
    // in \r\n here and in \n in the lists, so both endings are read.
    static std::string Metadata(int songs, const std::string& brokenLine = "") {
        std::string table = "ID\tSongName\tMidi\tMp3File\tDifficulty\r\n" + brokenLine;
        for (int id = 101; id <= 100 + songs; ++id)
            table += Format("{0}\tSong {0}\thttps://s.invalid/{0}.mid\thttps://s.invalid/{0}.ogg\tEasy\r\n", id);
        return table;
    }

    // What the catalogue then holds, as "3:0 1:5": ids and levels in their order; else the error.
    std::string Load() {
        // Stays empty until a callback writes to it, which is what Wait looks for. Errors start
        // with "! ", so that none can pass for a list of songs.
        std::string result;
        SongManager::LoadMainSongList({this, [&] { result = Songs(); }}, {},
                                      {this, [&](std::string error) { result = "! " + error; }});
        Wait(result);
        return result;
    }
    // As the packaged list has it.
    static std::string Packaged() {
        const auto text = Files::Read(Files::Packaged("main_song_list/songs.tsv")).bytes;
        TableReader list(text);
        std::vector<std::string> songs;
        // The first Next skips the header. Cells are joined as they stand, "2" and "0" to "2:0",
        // so the packaged list must have the id before the level to match what Songs gives.
        for (list.Next(); list.Next();) songs.push_back(Join(list.Cells(), ":"));
        return Join(songs, " ");
    }
    static std::string Songs() {
        std::vector<std::string> songs;
        for (const auto& song : *ConfigManager::Instance()->configSongData())
            songs.push_back(Format("{0}:{1}", song->id, song->levelUnlock));
        return Join(songs, " ");
    }
    std::string LoadAlbums() {
        std::string result;
        SongManager::LoadAlbum({this, [&](bool isThere) {
                                    // The name of the first album stands for the whole table.
                                    result = isThere ? ConfigManager::Instance()->configSongPack->records[0]->albumName
                                                     : "none";
                                }});
        Wait(result);
        return result;
    }
    void Wait(const std::string& result) {
        game.RunUntil([&] { return !result.empty(); });
    }

    // Members are made in this order, so the app is there before the server and before Packaged
    // reads its file.
    TestApp game;
    LocalServer server;
    const std::string packaged = Packaged();
};

TEST_F(SongManagerTest, InstallsWhatTheGameIsPackagedWith) {
    const LogLines lines;
    EXPECT_EQ(Load(), packaged);
    EXPECT_EQ(lines.Count("has two songs"), 0) << "each ID belongs to one song";
    const auto song = ConfigManager::Instance()->configSongData()->GetSongDataItemById(2);
    EXPECT_EQ(song->songName, "Für Elise");
    EXPECT_EQ(song->noteTimeUnit, 250);
    // The cache that songs use themselves has to lead to the same song as the installed catalogue.
    EXPECT_EQ(ConfigSongDataItem::cacheSongMainList->GetSongDataItemById(2), song);
    std::string tabs;
    // A blank follows each name, hence the one at the end of the expected text.
    for (const auto& [key, name] : ConfigManager::Instance()->configSongData()->GetFilterSongTab()) tabs += name + " ";
    EXPECT_EQ(tabs, "All Dance Pop Children Classical ");
    EXPECT_EQ(LoadAlbums(), "Quiet Evening");
    // Without GoOnline, both loads have to do without the server.
    EXPECT_TRUE(server.Calls().empty());
}

TEST_F(SongManagerTest, NewTablesAreFetchedAndKept) {
    GoOnline();
    server.Answer("/metadata.tsv", {.body = Metadata(6)});
    // The columns are swapped, so they must be found by their names. The table has neither 999 nor
    // 0, and both drop out; 105 and 102 stay in the order of the list, not of the table.
    server.Answer("/list.tsv", {.body = "levelUnlock\tID\n3\t105\n0\t999\n0\t0\n0\t102\n"});
    server.Answer("/albums.tsv", {.body = "header\n1\t1\tFresh\t\t\t\t\t\t\t\t\t\t\t\t\t\t\t\t\n"});
    EXPECT_EQ(Load(), "105:3 102:0");
    EXPECT_EQ(LoadAlbums(), "Fresh");
    // The link of the list is remembered along with it.
    EXPECT_EQ(Settings::GetText("main_song_list_pref_key"), server.Address("/list.tsv"));

    // An answer of 304 has no body, so the same songs and albums must come from what the first
    // load kept.
    for (const auto* path : {"/metadata.tsv", "/list.tsv", "/albums.tsv"})
        server.Answer(path, {.status = 304, .body = ""});
    EXPECT_EQ(Load(), "105:3 102:0");
    EXPECT_EQ(LoadAlbums(), "Fresh");
}

// Also where tables are called alike, and where they are older: so a bad table is taken back.
TEST_F(SongManagerTest, ANewLinkBringsItsOwnTables) {
    GoOnline();
    const auto publish = [&](const std::string& folder, int songs, int daysAgo) {
        // The date format of HTTP headers, as Last-Modified needs it.
        const auto date = ToText(DateTime::UtcNow().AddDays(-daysAgo), "ddd, dd MMM yyyy HH:mm:ss 'GMT'");
        const auto serve = [&](const std::string& name, const std::string& table) {
            server.Answer(folder + name, [=](const LocalCall& call) {
                // Answers as a web server does: 304 if the caller's date is not older than the
                // table. Were the date of "/new", 20 days ago, sent along for "/old", 30 days ago,
                // the answer would be 304 and the old tables would never arrive.
                const bool isKnown = DateTime::Parse(call.Header("If-Modified-Since")) >= DateTime::Parse(date);
                return isKnown ? LocalAnswer{.status = 304, .body = ""}
                               : LocalAnswer{.body = table, .headers = {{"Last-Modified", date}}};
            });
            return server.Address(folder + name);
        };
        auto& settings = *ConfigManager::Instance()->configsFrb;
        settings.song_metadata_ota_url = serve("/metadata.tsv", Metadata(songs));
        // Names just the last song of the table, 109 out of nine and 108 out of eight, so the
        // result shows which tables were used.
        settings.songlist_ota_url = serve("/list.tsv", Format("ID\tlevelUnlock\n{0}\t0\n", 100 + songs));
        settings.album_ota_url = serve("/albums.tsv", "header\n1\t1\t" + folder + std::string(16, '\t') + "\n");
    };
    publish("/new", 9, 20);
    EXPECT_EQ(Load(), "109:0");
    EXPECT_EQ(LoadAlbums(), "/new");
    // Same file names, fewer songs and an earlier date: the link alone tells that these are other
    // tables.
    publish("/old", 8, 30);
    EXPECT_EQ(Load(), "108:0");
    EXPECT_EQ(LoadAlbums(), "/old");
}

TEST_F(SongManagerTest, DevelopersTryOutASheetOfSongs) {
    GoOnline();
    config::GameSettingInitial::Instance()->bIsUseTestSongList = true;
    app::UseHost("test_songs", server.Address(""));
    // The body is compressed and says so in its header, so the load has to unpack it before
    // reading.
    server.Answer("/songs.tsv", {.body = Gzip(Metadata(5)), .headers = {{"Content-Encoding", "gzip"}}});
    // No list is served here: the songs come in the order of the sheet, all with level 0.
    EXPECT_EQ(Load(), "101:0 102:0 103:0 104:0 105:0");
    // Trying out a sheet must not leave a link behind as that of the main list.
    EXPECT_EQ(Settings::GetText("main_song_list_pref_key"), "");
}

TEST_F(SongManagerTest, DamagedTablesGiveWayToThePackagedOnes) {
    GoOnline();
    const std::string list = "ID\tlevelUnlock\n101\t0\n";
    // The fourth cell, Mp3File, is blank. With an "x" in front, the id is no longer a number
    // either.
    const std::string withoutMusic = "1\tMute\thttps://s.invalid/1.mid\t\tEasy\n";
    // The two tables, a text that the log must have, and the songs that are there afterwards. Four
    // songs are one too few; the other bad tables are long enough or can't be read at all.
    const struct {
        std::string metadata, list, event, songs;
    } cases[] = {
        {Metadata(4), list, "Song list must contain at least 5 songs.", packaged},
        {Metadata(9, withoutMusic), list, "Invalid song data: Song audio URL cannot be empty.", packaged},
        {Metadata(9, "x" + withoutMusic), list, "data corruption", packaged},
        {"<html>", list, "data corruption", packaged},
        // The list of the cases before is still good.
        {Metadata(9), "ID\tlevelUnlock\n0\t0\n", "Parsed compact song list is empty.", "101:0"},
    };
    // The order of the cases matters, as they share one game and what it has kept: the last one
    // falls back on the list with 101 that the earlier ones served.
    for (const auto& [metadata, list, event, songs] : cases) {
        server.Answer("/metadata.tsv", {.body = metadata});
        server.Answer("/list.tsv", {.body = list});
        // New for each case, so that a line from an earlier one can't satisfy the check below.
        const LogLines lines;
        EXPECT_EQ(Load(), songs) << event;
        EXPECT_GT(lines.Count(event), 0) << event;
    }
}

TEST_F(SongManagerTest, ADamagedAlbumTableIsNoReasonToHaveNone) {
    GoOnline();
    // Has text where the album's id should be a number.
    server.Answer("/albums.tsv", {.body = "header\nnot\ta\ttable\n"});
    {
        const LogLines lines;
        EXPECT_EQ(LoadAlbums(), "Quiet Evening");
    }
    // The link is the same as before, so the damaged table must not have been kept in a way that
    // hides the repaired one.
    server.Answer("/albums.tsv", {.body = "header\n1\t1\tFresh\t\t\t\t\t\t\t\t\t\t\t\t\t\t\t\t\n"});
    EXPECT_EQ(LoadAlbums(), "Fresh");
}

// A public network answers everything with its page to sign in.
TEST_F(SongManagerTest, GoodTablesOutliveAnswersThatAreNone) {
    GoOnline();
    // Id, position and name, then 16 blank cells: 19 in all, as many as the album's fields from id
    // to str_promoteSongIds. The header names no columns, so they go by their place.
    const std::string albums = "header\n1\t1\tFresh" + std::string(16, '\t') + "\n";
    // In the order of the paths in answer, which hands out the numbers 0 to 2.
    const std::string tables[] = {Metadata(6), "levelUnlock\tID\n3\t105\n", albums};
    const auto answer = [&](const std::function<LocalAnswer(int)>& answerOf) {
        int table = 0;
        for (const auto* path : {"/metadata.tsv", "/list.tsv", "/albums.tsv"}) server.Answer(path, answerOf(table++));
    };
    const auto signIn = [](int) { return LocalAnswer{.body = "<html>Please sign in.</html>"}; };
    const auto good = [&](int table) { return LocalAnswer{.body = tables[table]}; };
    {
        const LogLines lines;
        answer(signIn);
        // Nothing good has been kept yet, so the packaged tables step in.
        EXPECT_EQ(Load() + " " + LoadAlbums(), packaged + " Quiet Evening");
        answer(good);
        EXPECT_EQ(Load() + " " + LoadAlbums(), "105:3 Fresh");
        answer(signIn);
        // Now there are kept tables, and they must win over both the page and the packaged ones.
        EXPECT_EQ(Load() + " " + LoadAlbums(), "105:3 Fresh");
    }
    // An error of the server must do as little harm as the page did.
    answer([](int) { return LocalAnswer{.status = 500, .body = ""}; });
    EXPECT_EQ(Load() + " " + LoadAlbums(), "105:3 Fresh");
}

TEST_F(SongManagerTest, TwoLoadsAtOnceBothEnd) {
    int ends = 0;
    // The second load starts before the first has had a frame to end in. If one took the place of
    // the other, its callback would be lost and ends would stay at 1.
    for (int i = 0; i < 2; ++i) SongManager::LoadMainSongList({this, [&] { ++ends; }});
    EXPECT_TRUE(game.RunUntil([&] { return ends == 2; }));
}

}  // namespace
}  // namespace songs
