/*
 * Plays whole loads of LevelLoader against a local server and checks the notes, the music and the
 * texts that result. Load makes the song the session's current one, starts the loader and steps
 * the game until heard holds "ready" or an error text. Serve puts the good answers back after a
 * test has replaced one.
 */
#include "songs/level/LevelLoader.h"

#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TestSounds.h"
#include "engine/ui/Image.h"
#include "notemode/CantivoGameplayData.h"
#include "player/session/GlobalService.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "songs/testing/ChartForTests.h"

namespace songs {
namespace {

class NoteModeLoaderTest : public ::testing::Test {
protected:
    NoteModeLoaderTest() {
        loader->OnSongParsed.Add(game.Owner(), [this](bool) { heard += "ready"; });
        loader->OnDownloadSongError.Add(game.Owner(), [this](const std::string& text) { heard += text; });
        song->id = 7;
        song->urlNoteData = server.Address("/moon.mid");
        song->urlAudioFile = server.Address("/moon.wav");
        Serve();
        Device().reachability = Reachability::Local;
    }
    ~NoteModeLoaderTest() override { Device().reachability = Reachability::None; }

    void Serve() {
        server.Answer("/moon.mid", {.body = chart, .headers = {}});
        server.Answer("/moon.wav", {.body = music, .headers = {}});
    }
    std::string Load() {
        heard.clear();
        // Has to come before the load, which takes its song from the session.
        player::GlobalService::Instance()->SetCurrentSongPlay(song);
        loader->DownLoadAndCacheSongData(song);
        game.RunUntil([&] { return !heard.empty(); });
        return heard;
    }

    TestApp game;
    const LogLines lines;
    LocalServer server;
    // Three rows go in, but the tests expect two notes: the one with 84 does not reach notesData.
    const std::string chart = WriteMidi(ChartFrom("notes\n 480 40 96 80 \n 960 40 98 80 \n 1440 40 84 80"));
    const std::string music = engine::test_sounds::WavFile(*engine::test_sounds::Tone(440, 3));
    const Shared<ConfigSongDataItem> song = MakeShared<ConfigSongDataItem>();
    // The loader gets an object of its own, because Hide switches the whole object off.
    const Ref<LevelLoader> loader = SceneObject::Make("Loading", game.Owner())->AddComponent<LevelLoader>();
    std::string heard;
};

TEST_F(NoteModeLoaderTest, ASongComesFromItsLinkTheCacheOrThePackage) {
    // A reference, so that the checks further down see the notes of the later loads.
    const auto& notes = *notemode::CantivoGameplayData::notesData;
    Settings::SetFloat(config::ConfigManager::Instance()->configs->KEY_AUDIO_LATENCY, 0.25f);
    EXPECT_EQ(Load(), "ready");
    EXPECT_TRUE(loader->CheckSongpased());
    ASSERT_EQ(notes.size(), 2u);
    // The note at tick 480 is due at 0.5 s, and the latency of 0.25 set above is added.
    EXPECT_FLOAT_EQ(notes[0]->timeAppear, 0.75f);
    EXPECT_EQ(SP::duration(), 3);

    Device().reachability = Reachability::None;
    // Offline, the first round reads the cached files and the second treats the same song as a
    // file of the device, so the server gets no further calls.
    for (const bool isDeviceFile : {false, true}) {
        song->SetIsLocalFile(isDeviceFile);
        EXPECT_EQ(Load(), "ready");
    }
    EXPECT_EQ(server.Calls().size(), 2u);

    song->SetIsLocalFile(false);
    // Still offline, and the name can't be resolved either, so these files have to come from the
    // package.
    song->urlNoteData = "https://songs.invalid/first-light.mid";
    song->urlAudioFile = "https://songs.invalid/first-light.ogg";
    EXPECT_EQ(Load(), "ready");
    EXPECT_GT(notes.size(), 9u);
    EXPECT_GT(SP::duration(), 20);
}

TEST_F(NoteModeLoaderTest, ASecondChartComesFromItsOwnLink) {
    const auto second = WriteMidi(ChartFrom("notes\n 480 40 96 80"));
    server.Answer("/second.mid", {.body = second, .headers = {}});
    song->musicaliztionMidi = server.Address("/second.mid");
    EXPECT_EQ(Load(), "ready");
    // Both links are set, and the cached bytes show which was used: musicaliztionMidi goes before
    // urlNoteData.
    EXPECT_EQ(assets::FileUtilities::LoadFile(song->GetNoteDataName()), second);
}

TEST_F(NoteModeLoaderTest, EveryFailureHasItsTextAndTheNextTryCanSucceed) {
    const LocalAnswer missing{.status = 404, .body = "", .headers = {}}, damaged{.body = "MThd?", .headers = {}};
    const std::tuple<const char*, LocalAnswer, const char*> cases[] = {{"/moon.mid", missing, "142"},
                                                                       {"/moon.mid", damaged, "143"},
                                                                       {"/moon.wav", missing, "145"},
                                                                       {"/moon.wav", damaged, "145"}};
    for (const auto& [file, answer, key] : cases) {
        server.Answer(file, answer);
        // The text for a damaged chart is followed by the reason, so only its beginning is
        // compared.
        EXPECT_THAT(Load(), ::testing::StartsWith(Localization::Get(key))) << file;
        EXPECT_FALSE(loader->CheckSongpased());
        Serve();
        // Succeeds without a deletion in between, which shows that a bad file does not stay in the
        // cache.
        EXPECT_EQ(Load(), "ready") << file;
        // Makes the next case ask the server again instead of finding this round's good files.
        assets::FileUtilities::DeleteFile(song->GetNoteDataName());
        assets::FileUtilities::DeleteFile(song->GetAudioFileName());
    }
    loader->lblMessage = SceneObject::Make("Step", loader->Object())->AddComponent<Label>();
    EXPECT_EQ(Load(), "ready");
    // A success leaves the text of the last step in place.
    EXPECT_EQ(loader->lblMessage->Text(), Localization::Get("144"));
    // The link alone makes the loader decipher this plain chart, and that fails.
    server.Answer("/encrypted/moon.mid", {.body = chart, .headers = {}});
    song->urlNoteData = server.Address("/encrypted/moon.mid");
    EXPECT_THAT(Load(), ::testing::StartsWith(Localization::Get("143") + "error while decrypt midi file, "));
    Device().reachability = Reachability::None;
    // The chart that failed above was not saved, so without a connection there is none to load.
    EXPECT_EQ(Load(), Localization::Get("140"));
    EXPECT_EQ(loader->lblMessage->Text(), "") << "no step goes on";
}

TEST_F(NoteModeLoaderTest, FadesBeforeItHides) {
    // BG has no CanvasGroup, so the image is faded as a single element.
    loader->BG = SceneObject::Make("BG", loader->Object());
    const auto image = loader->BG->AddComponent<Image>();
    loader->Hide();
    // Half of the one-second fade: the image is already paler, but the object still has to be
    // active. At 1.1 s it is switched off.
    game.RunSeconds(0.5);
    EXPECT_TRUE(loader->Object()->IsActive());
    EXPECT_LT(image->color.a, 0.9f);
    game.RunSeconds(0.6);
    EXPECT_FALSE(loader->Object()->IsActive());
}

}  // namespace
}  // namespace songs
