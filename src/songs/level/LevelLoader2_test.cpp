/*
 * Plays whole loads of LevelLoader2 against a local server, with a small chart and a tone made in
 * memory. The fixture gathers the final events in heard, and Load starts a load and steps the game
 * until something is there. The tests then vary the server's answers, the reachability, the player
 * setting or the song's row. Files stay in the cache between loads of one test, so some tests
 * delete them to reach the server again.
 */
#include "songs/level/LevelLoader2.h"

#include <unistd.h>

#include "app/Deployment.h"
#include "assets/files/FileUtilities.h"
#include "config/device/GlobalKey.h"
#include "engine/base/Format.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TestSounds.h"
#include "player/session/GlobalService.h"
#include "songs/ChartState.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "songs/testing/ChartForTests.h"

namespace songs {
namespace {

class LevelLoaderTest : public ::testing::Test {
protected:
    LevelLoaderTest() {
        // Outcomes are appended, so a second one that arrives unasked shows up in the comparison.
        loader->OnSongParsed.Add(game.Owner(), [this](NoteList notes, LevelLoader2::Song, Asset<AudioClip> music) {
            heard += "song with " + std::to_string(notes.size()) + " notes";
            clip = std::move(music);
        });
        loader->OnDownloadSongError.Add(game.Owner(), [this](const std::string& text) { heard += text; });
        song->id = 7;
        song->noteTimeUnit = 250;
        song->urlNoteData = server.Address("/moon.mid");
        song->urlAudioFile = server.Address("/moon.wav");
        server.Answer("/moon.mid", {.body = chart, .headers = {}});
        server.Answer("/moon.wav", {.body = music, .headers = {}});
        Device().reachability = Reachability::Local;
    }
    // Device() outlives the fixture, so the reachability is put back for the tests that follow.
    ~LevelLoaderTest() override { Device().reachability = Reachability::None; }

    // What the player gets to know in the end.
    std::string Load(const LevelLoader2::Song& row) {
        heard.clear();
        loader->DownLoadAndCacheSongData(row);
        game.RunUntil([&] { return !heard.empty(); });
        return heard;
    }
    std::string Load() { return Load(song); }

    // The order of these members matters: the loader is added to the game's owner, so the game has
    // to exist first and go last.
    TestApp game;
    LocalServer server;
    // The two rows are the "2 notes" that the tests expect.
    const std::string chart = WriteMidi(ChartFrom("main\n 480 140 96 80 \n 960 140 98 80"));
    // The 3 seconds come back as the duration that the tests compare.
    const std::string music = engine::test_sounds::WavFile(*engine::test_sounds::Tone(440, 3));
    const LevelLoader2::Song song = MakeShared<ConfigSongDataItem>();
    const Ref<LevelLoader2> loader = game.Owner()->AddComponent<LevelLoader2>();
    std::string heard;
    Asset<AudioClip> clip;
};

TEST_F(LevelLoaderTest, ASongComesFromThePackageOrItsLinkAndIsThenAtHand) {
    std::string told;
    loader->OnUpdateStatus.Add(game.Owner(), [&](bool isProcessing, const std::string& text) {
        told += (isProcessing ? "+ " : "- ") + text + "\n";
    });
    loader->OnMidiParsed.Add(game.Owner(), [&] { told += "notes\n"; });
    EXPECT_EQ(Load(), "song with 2 notes");
    EXPECT_EQ(told, "+ " + Localization::Get("141") + "\nnotes\n+ " + Localization::Get("144") + "\n");
    EXPECT_EQ(SP::duration(), 3);
    // The music is open in the native player here, so no clip is handed over.
    EXPECT_FALSE(clip);

    Device().reachability = Reachability::None;
    EXPECT_EQ(Load(), "song with 2 notes");
    // Still the two calls of the first load: the offline one was served by the cache.
    EXPECT_EQ(server.Calls().size(), 2u);

    const auto packaged = MakeShared<ConfigSongDataItem>();
    packaged->id = 1;
    // Names under .invalid don't resolve, so these files can come only from the package, and in
    // the second round from the cache.
    packaged->urlNoteData = "https://songs.invalid/first-light.mid";
    packaged->urlAudioFile = "https://songs.invalid/first-light.ogg";
    for (const char* from : {"package", "cache"}) {
        // Compares lengths: "song with 9 notes" has 17 characters, so a song has to have ten notes
        // or more to exceed it. The exact number in the packaged chart doesn't matter.
        EXPECT_GT(Load(packaged).size(), std::string("song with 9 notes").size()) << from << heard;
        EXPECT_GT(SP::duration(), 20) << from;
    }
}

TEST_F(LevelLoaderTest, EveryFailureHasItsTextAndTheNextTryCanSucceed) {
    const LogLines lines;
    const std::string damaged = Localization::Get("143");
    // A well-formed chart that is refused for its speed of 0, not for damaged bytes.
    const std::string standing = WriteMidi(ChartFrom("main \n text 0 {\"str_SongSpeed\": \"0\"} \n 480 140 96 80"));
    const struct {
        const char* what;
        std::string file;
        LocalAnswer answer;
        std::string text;
    } cases[] = {
        {"no chart", "/moon.mid", {.status = 404, .body = "", .headers = {}}, Localization::Get("142")},
        {"no music", "/moon.wav", {.status = 404, .body = "", .headers = {}}, Localization::Get("145")},
        {"damaged chart", "/moon.mid", {.body = "MThd?", .headers = {}}, damaged},
        {"chart without speed", "/moon.mid", {.body = standing, .headers = {}}, damaged},
        {"damaged music", "/moon.wav", {.body = "RIFF?", .headers = {}}, Localization::Get("145")},
    };
    // With 0 the music arrives as a clip, with 1 it is opened in the native player; the failures
    // have to read the same in both.
    for (const int player : {0, 1}) {
        Settings::SetInt("gm_use_superpowered", player);
        for (const auto& [what, file, answer, text] : cases) {
            server.Answer(file, answer);
            // Only the beginning is compared, since a reason may follow the text.
            EXPECT_EQ(Load().substr(0, text.size()), text) << what;
            server.Answer("/moon.mid", {.body = chart, .headers = {}});
            server.Answer("/moon.wav", {.body = music, .headers = {}});
            // The cache is not emptied before this second try, so it also shows that the failed
            // file was not kept.
            EXPECT_EQ(Load(), "song with 2 notes") << what;
            EXPECT_EQ(bool(clip), player == 0) << what;
            EXPECT_EQ(player == 0 ? clip->Length() : SP::duration(), 3) << what;
            // Otherwise the next case would find the good files in the cache and not ask for its
            // bad answer.
            assets::FileUtilities::DeleteFile(song->GetNoteDataName());
            assets::FileUtilities::DeleteFile(song->GetAudioFileName());
        }
    }
    const auto own = song->Clone();
    own->songName = "Moon";
    own->types_Str = "AUTO_GENERATED";
    auto& lessons = player::GlobalService::Instance()->music_tut_list;
    // Leaves behind what an earlier song could have set. The load has to reset both, although it
    // ends in an error text.
    lessons.push(5);
    canMovePerfectLine = false;
    EXPECT_EQ(Load(own), Format(Localization::Get("788"), "Moon"));
    EXPECT_TRUE(lessons.empty()) << "those of another song's tiles";
    EXPECT_TRUE(*canMovePerfectLine) << "another song's chart forbade it";
    // The loop ended by deleting the cached files, so offline there is nothing to fall back on.
    Device().reachability = Reachability::None;
    EXPECT_EQ(Load(), Localization::Get("140"));
    EXPECT_EQ(Load(nullptr), Localization::Get("142"));
}

TEST_F(LevelLoaderTest, EncipheredChartsAreKnownByTheirLink) {
    const auto password = Sha256(config::GlobalKey::GetMidiKey());
    // The 48 bytes are split into 32 for the AES key and 16 for the initialisation vector.
    // Password, salt and rounds have to match those of the loader, or the chart can't be read.
    const auto material = DeriveKey(password, app::PackagedKey("chartSalt"), 1000, 48);
    server.Answer("/encrypted/moon.mid",
                  {.body = *EncryptAes(chart, material.substr(0, 32), material.substr(32)), .headers = {}});
    song->urlNoteData = server.Address("/encrypted/moon.mid");
    EXPECT_EQ(Load(), "song with 2 notes");
    EXPECT_EQ(Load(), "song with 2 notes") << "from the cache, whose name tells nothing";

    const LogLines lines;
    // The chart is plain, but behind this link it is taken for an enciphered one, so deciphering
    // it has to fail.
    server.Answer("/moon.bin", {.body = chart, .headers = {}});
    song->urlNoteData = server.Address("/moon.bin");
    EXPECT_EQ(Load().find(Localization::Get("143") + "error while decrypt midi file, "), 0u) << heard;
}

TEST_F(LevelLoaderTest, ANewLoadTakesThePlaceOfOneThatStandsStill) {
    // The music stops part of the way, which leaves the first load waiting after its chart is
    // done.
    server.Answer("/moon.wav", {.body = music, .headers = {}, .pausesAfter = 100});
    loader->DownLoadAndCacheSongData(song);
    game.RunSeconds(2);

    const auto other = song->Clone();
    other->id = 8;
    other->urlAudioFile = server.Address("/other.wav");
    server.Answer("/other.wav", {.body = music, .headers = {}});
    EXPECT_EQ(Load(other), "song with 2 notes");
    // Lets the halted answer go on while the second song is already loaded.
    server.Continue();
    // Two seconds of game time in steps of 0.01, with short real pauses in which the server can
    // deliver. An outcome of the old load would be appended to heard.
    for (int frame = 0; frame < 200; ++frame) game.Step(0.01), usleep(500);
    EXPECT_EQ(heard, "song with 2 notes");
}

TEST_F(LevelLoaderTest, WhoWaitsLongIsAskedForPatience) {
    server.Answer("/moon.mid", {.status = 404, .body = "", .headers = {}});
    const LogLines lines;
    EXPECT_EQ(Load(), Localization::Get("142"));
    heard.clear();
    // The failed load above still leads to this message, within 40 seconds of game time.
    ASSERT_TRUE(game.RunUntil([&] { return !heard.empty(); }, 40));
    EXPECT_EQ(heard.find("This take longer than expected."), 0u);
    heard.clear();
    // Another 40 seconds pass in silence: the message comes once and is not repeated.
    game.RunSeconds(40);
    EXPECT_EQ(heard, "");
}

}  // namespace
}  // namespace songs
