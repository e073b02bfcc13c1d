// A player's own music in the whole game, by fingers; and a song whose chart a machine has made.
#include "analytics/testing/SentEvents.h"
#include "config/AbtestController.h"
#include "devtools/DeveloperEntry.h"
#include "engine/device/Permissions.h"
#include "engine/testing/TestMusic.h"
#include "gameplay/core/Counter.h"
#include "player/session/GlobalService.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "songs/own/AudioNoteGenerator.h"
#include "songs/own/LocalSong.h"
#include "start/testing/Phone.h"
#include "ui/home/bars/TopBarController.h"
#include "ui/navigation/SceneManager.h"
#include "ui/songs/own/FileBrowsePopup.h"
#include "ui/songs/own/LocalSongPack.h"

namespace app {
namespace {

// Each test begins at home, with a device whose only storage root is the music folder. Songs are
// imported by touch or added directly through LocalSong.
class OwnSongs : public testing::Test, protected Phone {
protected:
    void SetUp() override {
        KnowTheGame();
        Start();
        // Only the root is named here. The folder itself does not exist until a test writes into
        // it or makes it.
        Files::Write(Files::Persistent("platform/storage.json"),
                     Json::Object({{"roots", Json::List({music})}}).Write());
    }
    // Apart from SetUp, so that a test can call Kill and start again on the same saves.
    void Start() {
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
    }
    // By a text, or its key.
    void Touch(const std::string& text) {
        // File names take the same way as keys. A missing label ends only this helper: the test is
        // marked as failed but goes on.
        const auto label = Find(Localization::Get(text));
        ASSERT_TRUE(label) << text;
        Tap(label->Object());
        app->RunSeconds(0.9);
    }
    // Needs an open file page, since Browser() is used without a check.
    void TouchPart(const std::string& path) {
        Tap(Browser()->Object()->FindChild(path));
        app->RunSeconds(0.5);
    }
    void OpenDiscover() {
        Tap(Scenes::FindFirst<home::TopBarController>()->Object()->FindChild("Meta/Search"));
        app->RunSeconds(1);
    }
    bool Says(const std::string& key) { return Find(Localization::Get(key)) != nullptr; }
    static Ref<songcards::FileBrowsePopup> Browser() { return Scenes::FindFirst<songcards::FileBrowsePopup>(); }
    // Needs the pack in the scene, so OpenDiscover comes first. The song added last is the first
    // card.
    static std::vector<Ref<songcards::SongCardUGUI>> Cards() {
        return Scenes::FindFirst<songcards::LocalSongPack>()->ShownCards();
    }

    // Plays the chosen song through one pass, declines to go on and waits for the result. The song
    // must already be on its way to the board.
    void PlayToResult(const std::string& picture) {
        ASSERT_TRUE(WaitForSong());
        const int notes = int(core->noteDatas.size());
        TapStartTile();
        PlayFor(17);
        Look(picture);
        ASSERT_TRUE(PlayPass());
        // Every note of the chart must have been hit, so a chart with a note that cannot be
        // reached fails here.
        EXPECT_EQ(*gameplay::Counter::tile_hit, notes);
        app->RunSeconds(3);
        Touch("endless.no");
        ASSERT_TRUE(WaitFor("ResultUI"));
        app->RunSeconds(6);
        Look(picture + "-result");
    }

    // Built from a member of Phone, which as a base is ready before this initializer runs.
    const std::string music = saves + "/device";
};

TEST_F(OwnSongs, ASongIsFoundAddedPlayedAndKept) {
    // <b> is a rich text tag, and %, # and ? have a meaning in URLs, so the name only survives if
    // it is shown as plain text and escaped in a file address.
    const std::string name = "<b>Night 100% #1?";
    Files::Write(music + "/Music/Band/" + name + ".mp3",
                 test_sounds::Mp3File(*test_sounds::DrumPattern(121, 31).sound));
    // The same bytes under a second name; they must still become a song of their own.
    Files::Copy(music + "/Music/Band/" + name + ".mp3",
                music + "/Downloads/A rather long name for a song (live at the lake, second night).mp3");
    Files::MakeFolder(music + "/Music/Nothing");
    analytics::SentEvents sent;
    OpenDiscover();
    Look("01-empty");
    Touch("own.add");
    Look("02-roots");
    Touch("Nothing");
    EXPECT_TRUE(Says("own.empty"));
    Look("03-nothing");
    TouchPart("Header/Back");
    Touch("Band");
    EXPECT_FALSE(Find(name + ".mp3")->richText);
    Touch(name + ".mp3");
    Look("04-question");
    Touch("answer.no");
    Touch(name + ".mp3");
    Touch("answer.import");
    Look("05-listening");
    // Back must not break off an import: the page is still loading right after it and closes by
    // itself when the song is in.
    app->Back();
    ASSERT_TRUE(Browser()->IsLoading());
    app->RunSeconds(2);
    EXPECT_FALSE(Browser());
    ASSERT_EQ(Cards().size(), 1u);

    Touch("own.add");
    Touch("own.find");
    Look("06-found");
    // This file is already in the pack, so a message comes instead of the question, and no event
    // is sent.
    Touch(name + ".mp3");
    EXPECT_TRUE(Says("791"));
    Touch("answer.ok");
    Touch("A rather long name for a song (live at the lake, second night).mp3");
    Look("07-question");
    Touch("answer.import");
    app->RunSeconds(2);
    ASSERT_EQ(Cards().size(), 2u);
    Look("08-pack");
    std::string events;
    // Keeps the end of each name from its last underscore, so UploadLocalContent_import_success
    // adds "_success".
    for (const auto& event : sent.Names())
        if (event.starts_with("UploadLocalContent_")) events += event.substr(event.rfind('_'));
    // The first file is asked about twice, once refused and once imported; the second file is
    // asked about once and imported.
    EXPECT_EQ(events, "_show_no_show_yes_success_show_yes_success");
    EXPECT_EQ(sent.Last("UploadLocalContent_import_success").Get("quantity").ToText(), "2");

    EXPECT_EQ(Cards()[1]->ConfigSongModel()->songName, name);
    Tap(Cards()[1]->Object()->FindChild("Hanging/Play"));
    ASSERT_NO_FATAL_FAILURE(PlayToResult("09-board"));
    // Read before Kill, to be compared with what the next start loads.
    const int score = gameplay::Counter::score;

    Kill();
    Start();
    OpenDiscover();
    // After a start the pack is folded and shows no cards until its title is touched.
    EXPECT_TRUE(Cards().empty()) << "folded";
    Touch("own.title");
    Look("10-record");
    ASSERT_EQ(Cards().size(), 2u);
    // The record belongs to the song that was played. The other card has the same sound but keeps
    // a score of 0.
    EXPECT_EQ(std::tuple(Cards()[1]->txtIndex, Cards()[1]->model->Star(), Cards()[1]->model->Score()),
              std::tuple(2, 3, score));
    EXPECT_EQ(Cards()[0]->model->Score(), 0);
}

// What was imported is played from the game's own copy, whatever its file is called, and wherever that has gone.
TEST_F(OwnSongs, SongsOutliveTheirFilesAndKeepApart) {
    // The character takes three bytes in UTF-8, so 82 of them make 246 bytes, and 250 with ".mp3".
    // Common file systems allow 255 bytes for a name, so a copy named after the song with a longer
    // addition could not be written.
    std::string night;
    while (night.size() < 246) night += "夜";
    // Two songs share the name Night in different folders. The tempo tells later which music is
    // really played.
    const std::tuple<std::string, std::string, int> songs[] = {
        {"", night, 92}, {"Band", "Night", 103}, {"Choir", "Night", 121}};
    for (const auto& [folder, name, tempo] : songs)
        Files::Write(music + "/Music/" + folder + "/" + name + ".mp3",
                     test_sounds::Mp3File(*test_sounds::DrumPattern(tempo, 31).sound));
    OpenDiscover();
    for (const auto& [folder, name, tempo] : songs) {
        Touch("own.add");
        if (!folder.empty()) Touch(folder);
        Touch(name + ".mp3");
        Touch("answer.import");
        ASSERT_TRUE(app->RunUntil([&] { return !Browser(); })) << name;
        app->RunSeconds(0.5);
    }
    ASSERT_EQ(Cards().size(), 3u);

    // With the device's files gone, only the game's own copies can be played after the restart.
    Files::Delete(music);
    Kill();
    Start();
    OpenDiscover();
    Touch("own.title");
    // The cards run from the newest to the oldest, so the first import is card 2 and the index
    // counts down to 0 for the last.
    for (int card = 2; const auto& [folder, name, tempo] : songs) {
        ASSERT_EQ(Cards().at(card)->ConfigSongModel()->songName, name);
        Tap(Cards().at(card--)->Object()->FindChild("Hanging/Play"));
        ASSERT_TRUE(WaitForSong()) << name;
        EXPECT_EQ(songs::AudioNoteGenerator::CurrentNoteData()->bpm, tempo);
        app->Back();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
    }
}

TEST_F(OwnSongs, ASongThatCannotBeHadTellsWhy) {
    const auto path = music + "/Night.mp3";
    // Writes WAV data under an .mp3 name; the length decides whether the song can be used.
    const auto record = [&](int seconds) {
        Files::Write(path, test_sounds::WavFile(*test_sounds::DrumPattern(120, seconds, 16000).sound));
    };
    const LogLines lines;
    // Waits for the message, then gives the room back, so every step that wants a full device has
    // to call PretendFree(0) itself.
    const auto expect = [&](const std::string& text, const std::string& picture) {
        EXPECT_TRUE(app->RunUntil([&] { return Find(text) != nullptr; })) << text;
        app->RunSeconds(0.5);
        Files::PretendFree(1000);
        Look(picture);
    };
    record(31);
    OpenDiscover();
    Touch("own.add");
    Touch("Internal Storage");
    Touch("Night.mp3");
    // The room goes only after the file was written and chosen, so that it is the import that
    // meets the full device.
    Files::PretendFree(0);
    Touch("answer.import");
    expect(Localization::Get("354"), "11-no-room");
    EXPECT_TRUE(songs::LocalSong::LocalSongPackData()->songDataItems.empty()) << "it would be gone after a restart";
    Touch("answer.ok");
    Touch("Night.mp3");
    // The file vanishes between the question and the answer, when the page has already listed it.
    Files::Delete(path);
    Touch("answer.import");
    expect(Format(Localization::Get("own.gone"), "Night"), "11-no-file");
    Touch("answer.ok");
    TouchPart("Header/Close");

    record(31);
    // Now the song is added without the page, so the lack of room shows only on the way into the
    // game. Each retry below then meets the next obstacle: no file, a song of 5 seconds, and at
    // last one of 31 that plays.
    Files::PretendFree(0);
    const auto song = songs::LocalSong::AddLocalSong("file://" + path)->ConfigSongDataItem();
    player::GlobalService::Instance()->SetSongToPlay(song, "", player::GAME_PLAY_MODE::NORMAL, "");
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
    expect(Localization::Get("354"), "11-full");

    Files::Delete(path);
    Touch("answer.retry");
    expect(Format(Localization::Get("own.gone"), "Night"), "12-gone");
    record(5);
    Touch("answer.retry");
    expect(Format(Localization::Get("788"), "Night"), "13-short");
    record(31);
    Touch("answer.retry");
    EXPECT_TRUE(WaitForSong());
}

TEST_F(OwnSongs, WhatIsNoMusicGivesAMessageAndThePageStays) {
    config::AbtestController::Instance()->GetModelAb(config::ABName::AB_LOCAL_SONG)->focusOp = 1;
    auto& system = dynamic_cast<PermissionsStandIn&>(Permissions::Current());
    system.answer = PermissionAnswer::Refused;
    OpenDiscover();
    Touch("own.add");
    Look("20-permission");
    Touch("answer.ok");
    EXPECT_FALSE(Browser());
    Touch("own.add");
    // Changed while the question is already on show, so the answer counts as it is when the button
    // is touched.
    system.answer = PermissionAnswer::Granted;
    Touch("answer.ok");
    ASSERT_TRUE(Browser());

    // The folder exists but is empty, so the scan must end with its message and no longer offer to
    // stop.
    Files::MakeFolder(music);
    TouchPart("LargeScan");
    EXPECT_TRUE(Says("own.none_found") && !Says("own.stop"));
    Look("21-nothing-found");
    Touch("answer.ok");
    EXPECT_TRUE(Find("Internal Storage"));
    // A megabyte of random bytes, which no decoder should take for music.
    std::string noise(1 << 20, 0);
    for (char& byte : noise) byte = char(Random::Int(0, 256));
    Files::Write(music + "/00 noise.mp3", noise);
    // Hard links give 60 more names, 10 to 69, without writing the megabyte again. Two digits each
    // keep the order of the names the same as that of the numbers.
    for (int i = 10; i < 70; ++i)
        std::filesystem::create_hard_link(music + "/00 noise.mp3", Format("{0}/{1}.mp3", music, i));
    TouchPart("LargeScan");
    Look("22-scan-first");
    for (int i = 0; i < 7; ++i) Drag({270, 100}, {0, 700});
    // At the end of the list the last row can be found and an early one cannot.
    EXPECT_TRUE(Find("69.mp3") && !Find("10.mp3"));
    Look("23-end");

    const LogLines lines;
    Touch("69.mp3");
    Touch("answer.import");
    app->RunSeconds(2);
    EXPECT_TRUE(Find(Format(Localization::Get("788"), "69")));
    Look("24-failed");
    // Back takes away the message only; the page beneath stays open and is no longer loading.
    app->Back();
    app->RunSeconds(1);
    EXPECT_FALSE(Browser()->IsLoading());
    TouchPart("Header/Close");
    EXPECT_FALSE(Browser());
    // A failed import must not leave an entry in the pack.
    EXPECT_TRUE(songs::LocalSong::LocalSongPackData()->songDataItems.empty());

    Files::MakeFolder(music + "/Music");
    for (int i = 100; i < 500; ++i)
        std::filesystem::create_hard_link(music + "/00 noise.mp3", Format("{0}/Music/{1}.mp3", music, i));
    Touch("own.add");
    for (int i = 0; i < 2; ++i) Drag({270, 100}, {0, 700});
    // The folder holds 400 files, so a shorter list proves that it is still growing. Without that
    // the next check would say nothing about scrolling during the search.
    EXPECT_LT(songs::FileBrowser::Api()->ListFileData().size(), 400u);
    EXPECT_FALSE(Find("100.mp3")) << "whoever scrolls a list that still grows is not taken back to its top";
}

// Lamps may follow each other on one string, and the first may be due at once.
TEST_F(OwnSongs, SlowFastAndPianoMusicIsPlayedThrough) {
    // Drops the first 16000 samples, half a second for two channels at 16000 a second, so that the
    // music begins without a lead-in.
    const auto fromFirstStroke = [](int tempo) {
        const auto samples = test_sounds::SamplesOf(*test_sounds::DrumPattern(tempo, 31, 16000).sound);
        return test_sounds::WavFile(Waveform(16000, 2, std::span(samples).subspan(16000)));
    };
    const auto piano = Files::Read(Files::Packaged("cached_songs/maple-leaf-rag.ogg")).bytes;
    // The songs are named 1 to 3 and their pictures 41 to 43. WAV and Ogg data alike get an .mp3
    // name, so the ending cannot be what tells the format.
    for (int number = 0; const auto& file : {fromFirstStroke(84), fromFirstStroke(199), piano}) {
        const auto name = ToText(++number);
        SCOPED_TRACE(name);
        Files::Write(music + "/" + name + ".mp3", file);
        const auto song = songs::LocalSong::AddLocalSong("file://" + music + "/" + name + ".mp3")->ConfigSongDataItem();
        player::GlobalService::Instance()->SetSongToPlay(song, "", player::GAME_PLAY_MODE::NORMAL, "");
        navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
        ASSERT_NO_FATAL_FAILURE(PlayToResult("4" + name));
    }
}

TEST_F(OwnSongs, ASongHasItsPreviewAtOnceAndPlaysWhatItsFileHoldsNow) {
    const auto folder = std::filesystem::path(saves + "-device");  // where the game may not read by itself
    const auto path = (folder / "Night.mp3").string();
    const auto record = [&](int seconds) {
        Files::Write(path, test_sounds::WavFile(*test_sounds::DrumPattern(120, seconds, 16000).sound));
    };
    record(31);
    const auto song = songs::LocalSong::AddLocalSong("file://" + path)->ConfigSongDataItem();
    bool isHeard = false;
    // No import and no game come before this: asking for the preview must both let the song be
    // heard and leave a copy with the game.
    songs::PlaySongPreviewManager::Instance()->PlayPreviewStreaming(
        song, {app->Owner(), [&](Shared<songs::ConfigSongDataItem>, Asset<AudioClip>) { isHeard = true; }});
    EXPECT_TRUE(app->RunUntil([&] { return isHeard && Files::Exists(song->GetLocalAudioFilePath()); }, 5));

    const LogLines lines;
    const auto play = [&](const char* what, int seconds) {
        player::GlobalService::Instance()->SetSongToPlay(song, "", player::GAME_PLAY_MODE::NORMAL, "");
        navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
        EXPECT_TRUE(WaitForSong()) << what;
        // The length shows which recording is played: with a tolerance of 0.6, 31 and 35 seconds
        // cannot be confused.
        EXPECT_NEAR(songs::SP::duration(), seconds, 0.6) << what;
        app->Back();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    };
    record(35);
    const auto other = Files::Read(path).bytes;
    using Case = std::tuple<const char*, std::string, int, int>;
    // The order matters, as each case starts from the copy that the one before left. Without room
    // the old 31 seconds go on playing, with room the new 35 replace them, and a file cut to a
    // fifth must not replace those.
    for (const auto& [what, bytes, free, seconds] :
         {Case{"no room for the new music", other, 0, 31}, Case{"new music", other, 1000, 35},
          Case{"a file that was cut off", other.substr(0, other.size() / 5), 1000, 35}}) {
        // The test needs room for its own file first; only then is the room set that the game will
        // find.
        Files::PretendFree(1000);
        Files::Write(path, bytes);
        Files::PretendFree(free);
        ASSERT_NO_FATAL_FAILURE(play(what, seconds));
    }
    Files::Write(path, other);
    // As many zeros as the music has bytes, so the size alone does not give the damage away. The
    // whole file is back at its path, and the song must again last 35 seconds.
    Files::Write(song->GetLocalAudioFilePath(), std::string(other.size(), '\0'));
    ASSERT_NO_FATAL_FAILURE(play("a copy of zeros, as an empty battery leaves it", 35));
    // This folder lies beside the saves, not in them, so the test removes it itself.
    std::filesystem::remove_all(folder);
}

TEST_F(OwnSongs, AMachineMadeChartIsPlayedThrough) {
    ASSERT_TRUE(devtools::RunEntry("Songs/Machine-made chart"));
    ASSERT_NO_FATAL_FAILURE(PlayToResult("30-machine"));
    // PlayToResult only compares hits with notes, which a nearly empty chart would pass too; this
    // asks for more than 50.
    EXPECT_GT(*gameplay::Counter::tile_hit, 50);
}

}  // namespace
}  // namespace app
