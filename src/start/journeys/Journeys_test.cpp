/*
 * Plays whole evenings on a simulated phone, from the start of the app through a song to its
 * result and into the next start, and checks both the screen and the saved profile. The tests wait
 * for a scene, tap or play in it, and read the record afterwards. TurnOff or Kill followed by
 * TurnOn shows what has lasted, as the saves stay in place between them. The order of steps
 * matters: a scene has to be there before it is tapped or asked for its hint, and scores needed
 * later are copied before the app goes.
 */
#include <filesystem>
#include <fstream>

#include "gameplay/core/Counter.h"
#include "gameplay/core/scene/BoardHints.h"
#include "player/level/PlayerLevelModel.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "player/wallet/CurrencyService.h"
#include "results/ResultSceneController.h"
#include "start/roots/RootScopes.h"
#include "start/testing/Phone.h"
#include "ui/songs/LitSongCard.h"

namespace app {
namespace {

using player::PlayerDataService;

class Journey : public testing::Test, protected Phone {
protected:
    // Asks the service anew at each call, so after a restart it gives the loaded record and not
    // one from the run before. It can be null for a song without a record, so tests check it
    // first.
    static Shared<player::PlayerSongModel> Record(const std::string& id) {
        return PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData(id);
    }
    // Uses what FindFirst gives without a check, so it may be called only while the board is in
    // the scene.
    static std::string_view Hint() { return Scenes::FindFirst<gameplay::BoardHints>()->Wanted(); }
    // Goes through the first song with one loss on the way and stops after the pass, where the
    // caller can still answer the question.
    void PlayTutorial() {
        TurnOn();
        ASSERT_TRUE(WaitFor("GamePlay"));
        ASSERT_TRUE(WaitForSong());
        Look("11-start-tile");
        TapStartTile();
        ASSERT_TRUE(IsPlaying());
        PlayFor(1.5);
        EXPECT_EQ(Hint(), "song.hint.touch");
        Look("12-first-lamps");
        PlayFor(4.5);
        Look("12-play");
        ASSERT_TRUE(Miss());
        app->RunSeconds(1);
        Look("13-loss");
        app->RunSeconds(6);
        Look("14-revived");
        // Nobody has tapped anything since the miss: in the first song the revival comes by itself
        // within these seven seconds, and the next touch goes on.
        EXPECT_EQ(Hint(), "song.hint.go_on");
        player->TouchNext();
        ASSERT_TRUE(IsPlaying()) << "a loss in the first song is free";
        // Plays on frame by frame until the hint is wanted, for at most 3600 frames. The check
        // half a second later fails if it never came, and also if it went away at once.
        for (int frame = 0; frame < 3600 && Hint() != "song.hint.hold"; ++frame) player->Frame();
        PlayFor(0.5);
        EXPECT_EQ(Hint(), "song.hint.hold");
        Look("14-hold");
        ASSERT_TRUE(PlayPass());
        app->RunSeconds(2);
        Look("15-pass-over");
    }
    // From the card at home to the first tile.
    void BeginClairDeLune() {
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        // Read before the two seconds below are run, as they would count too. With 1.5 s for the
        // logo, 1.3 s are left for all the rest.
        EXPECT_LT(Time::Unscaled(), 2.8) << "with the logo's 1.5 s; the cover goes within 0.2 s";
        app->RunSeconds(2);
        Look("21-home");
        Drag({270, 300}, {0, 250});
        Look("22-scrolled");
        const auto card = Card("Clair de lune");
        ASSERT_TRUE(card);
        // Read from the card before the tap, because the tap leaves the home scene.
        id = ToText(card->ConfigSongModel()->id);
        Tap(card->Object()->FindChild("Hanging/Play"));
        ASSERT_TRUE(WaitForSong());
        Look("23-start-tile");
        TapStartTile();
    }

    std::string id;
};

TEST_F(Journey, ANewPlayersFirstSong) {
    ASSERT_NO_FATAL_FAILURE(PlayTutorial());
    TapText("endless.no");
    ASSERT_TRUE(WaitFor("ResultUI"));
    app->RunSeconds(5);
    Look("16-result");
    ASSERT_TRUE(TapPart("ResultUI", "Canvas/Parts/Ways/Home"));
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(2);
    Look("17-home");
    const auto record = Record("1");
    ASSERT_TRUE(record);
    EXPECT_EQ(record->star, 3);

    TurnOff();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    EXPECT_EQ(Record("1")->star, 3);
    app->RunSeconds(2);
    Look("18-home-again");

    TurnOff();
    // remove gives false if there was no such file, so this also proves that the settings had been
    // written there. It has to happen while the app is off.
    ASSERT_TRUE(std::filesystem::remove(saves + "/persistent/settings.txt"));
    TurnOn();
    EXPECT_TRUE(WaitFor("MergeSceneUI_3")) << "lost settings don't bring the tutorial back";
}

TEST_F(Journey, AFirstSongThatIsCutOffTeachesAgain) {
    TurnOn();
    // Start 0 goes straight into the song; starts 1 to 3 come home first and begin it from the
    // card. The first three are killed after 1.5 s of play, and the fourth is left running for the
    // rest of the test.
    for (int start = 0; start < 4; ++start) {
        if (start > 0) {
            ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
            app->RunSeconds(2);
            Look("19-cut-off-home");
            Scenes::FindFirst<songcards::LitSongCard>()->OnBtnUnlockAds();
        }
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        PlayFor(1.5);
        EXPECT_EQ(Hint(), "song.hint.touch") << start;
        if (start == 3) break;
        Kill();
        TurnOn();
    }
    ASSERT_TRUE(Miss());
    app->RunSeconds(7);
    Look("19-cut-off-and-revived");
    player->TouchNext();
    ASSERT_TRUE(IsPlaying()) << "a loss in the first song is free";
    ASSERT_TRUE(PlayPass());
    app->RunSeconds(2);
    TapText("endless.no");
    ASSERT_TRUE(WaitFor("ResultUI"));
    app->RunSeconds(5);
    Look("19-cut-off-result");
    const auto services = Scenes::FindFirst<GameRootLifetimeScope>()->GetContainer();
    EXPECT_EQ(services->Resolve<player::CurrencyService>()->GetCurrencyBalance(player::CurrencyType::Coin),
              SongPrice());
    EXPECT_TRUE(player::PlayerDataService::Instance()->isTutorialDone());
}

TEST_F(Journey, AnEveningOfAReturningPlayer) {
    KnowTheGame();
    ASSERT_NO_FATAL_FAILURE(BeginClairDeLune());
    PlayFor(8);
    EXPECT_EQ(Hint(), "");
    ASSERT_TRUE(Miss());
    app->RunSeconds(1.1);
    Look("24-missed");
    // After 1.1 s the offer must not be there yet; 1.9 s later, 3 s after the miss, it has to be.
    EXPECT_FALSE(Find(Localization::Get("revive.go_on"))) << "the lamp is seen on the line first";
    app->RunSeconds(1.9);
    Look("24-offer");
    ASSERT_TRUE(TapText("revive.go_on"));
    app->RunSeconds(2);
    Look("24-video");
    EXPECT_TRUE(Find("Stand-in for a video"));
    app->RunSeconds(6);
    Look("25-revived");
    player->TouchNext();
    for (int pass = 0; pass < 3; ++pass) {
        SCOPED_TRACE(pass);
        ASSERT_TRUE(IsPlaying());
        ASSERT_TRUE(PlayPass());
        if (pass == 0) {
            app->RunSeconds(3);
            Look("26-prompt");
            ASSERT_TRUE(TapText("endless.yes"));
        }
        // Ends when the next pass begins or the result is there. After passes 0 and 1 the song
        // must go on, or IsPlaying fails at the top of the loop; after pass 2 the result has to
        // come.
        app->RunUntil([&] { return IsPlaying() || IsAt("ResultUI"); });
    }
    ASSERT_TRUE(WaitFor("ResultUI"));
    app->RunSeconds(6);
    Look("27-result");
    EXPECT_TRUE(Find(Localization::Get("result.all_stars")) || Find(Localization::Get("result.all_perfect")))
        << "an unbroken streak is another thing";
    ASSERT_TRUE(TapPart("ResultUI", "Canvas/Parts/Ways/Home"));
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(2);
    Look("28-home");
    const auto record = Record(id);
    ASSERT_TRUE(record);
    EXPECT_EQ(std::tuple(record->star, record->crown), std::tuple(3, 3));
    const int score = record->score;

    TurnOff();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(2);
    Drag({270, 300}, {0, 250});
    Look("29-after-restart");
    const auto after = Card("Clair de lune");
    ASSERT_TRUE(after && after->model);
    EXPECT_EQ(std::tuple(after->model->Star(), after->model->Crown(), after->model->Score()), std::tuple(3, 3, score));
}

// What a full disk, a broken one or a curious player leaves behind.
TEST_F(Journey, DamagedSavesNeverKeepAnybodyOut) {
    KnowTheGame();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(1);
    TurnOff();
    namespace fs = std::filesystem;
    const fs::path good = saves + "-good";
    // Remains of a run that was broken off would make the rename fail, as it can't replace a
    // folder with something in it.
    fs::remove_all(good);
    fs::rename(saves, good);
    for (const auto& entry : fs::recursive_directory_iterator(good)) {
        if (!entry.is_regular_file()) continue;
        // Each start has just one damaged file among whole ones, so five files would make twenty
        // starts. The outer loop walks the good copy, because the saves are thrown away and copied
        // again each time.
        for (const std::string damage : {"empty", "half", "noise", "folder"}) {
            SCOPED_TRACE(entry.path().filename().string() + " " + damage);
            Forget();
            fs::copy(good, saves, fs::copy_options::recursive);
            const auto file = saves / fs::relative(entry.path(), good);
            const auto size = fs::file_size(file);
            if (damage == "empty") fs::resize_file(file, 0);
            if (damage == "half") fs::resize_file(file, size / 2);
            if (damage == "noise") std::ofstream(file, std::ios::binary) << std::string(size + 9, '\xa7');
            // A folder with something in it can't be opened as a file, nor be taken away by a
            // plain remove.
            if (damage == "folder") {
                fs::remove(file);
                fs::create_directories(file / "inside");
            }
            TurnOn();
            // Either scene will do, since a player whose profile is lost may be sent to the first
            // song again. EXPECT lets the other damages be tried after a failure.
            EXPECT_TRUE(app->RunUntil([&] { return IsAt("MergeSceneUI_3") || IsAt("GamePlay"); }, 12));
            TurnOff();
        }
    }
    fs::remove_all(good);
}

TEST_F(Journey, APassThatWasPlayedToItsEndOutlivesTheGame) {
    KnowTheGame();
    ASSERT_NO_FATAL_FAILURE(BeginClairDeLune());
    ASSERT_TRUE(PlayPass());
    app->RunSeconds(3);
    ASSERT_TRUE(Find(Localization::Get("endless.yes")));
    // Copied now, since the counters belong to the running game and the Kill comes before they are
    // compared.
    const int score = gameplay::Counter::score, notes = gameplay::Counter::tile_hit;
    EXPECT_FALSE(Record(id) && Record(id)->star > 0);

    // The first start has to book the pass, and the second must not book it again: the count of
    // plays stays 1, the coins 40 and the experience the number of notes.
    for (int start = 0; start < 2; ++start) {
        Kill();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        const auto record = Record(id);
        ASSERT_TRUE(record);
        EXPECT_EQ(std::tuple(record->star, record->score, record->playedCount), std::tuple(3, score, 1)) << start;
        const auto services = Scenes::FindFirst<GameRootLifetimeScope>()->GetContainer();
        EXPECT_EQ(services->Resolve<player::CurrencyService>()->GetCurrencyBalance(player::CurrencyType::Coin), 40);
        EXPECT_EQ(services->Resolve<player::PlayerLevelModel>()->GetAccumulatedExp(), uint32_t(notes));
    }
}

TEST_F(Journey, ASongThatHasLeftTheListTakesNothingWithIt) {
    KnowTheGame();
    app.emplace(TestApp::Options{.saves = saves});
    const auto service = PlayerDataService::Instance();
    const auto profile = service->GetPlayerData();
    // Song 12 is entered wherever the profile and the service keep songs, so that each of these
    // places is read with it at the next start.
    profile->UpdateSongDataScore(12, 1, 3, 900, false, "gone");
    profile->MarkSongPlayed("12");
    profile->SetLastSongPlayNewID({{12, "gone"}});
    profile->favorite.push_back("12");
    service->AddSongPlayed(12, "gone");
    service->ForceSave(true);
    TurnOff();

    const LogLines lines;
    ASSERT_NO_FATAL_FAILURE(BeginClairDeLune());
    ASSERT_TRUE(IsPlaying());
    EXPECT_EQ(Record("12")->star, 3);
    // Compares two counts instead of asking for no errors: two failed downloads give 2 and 2, but
    // one error of another kind makes it 3 and 2.
    EXPECT_EQ(lines.Count("error:"), lines.Count("DownloadConfig url:")) << "but for what needs a network";
}

}  // namespace
}  // namespace app
