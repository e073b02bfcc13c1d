/*
 * Plays the game from start to finish as a player would, on the simulated phone that the fixture
 * inherits. One journey is a new player's first song, the other an evening with a loss, a revival
 * and three passes. Both end by switching the phone off and on again, so the results are read once
 * from the running game and once after a restart. The steps build on each other, and the waits
 * between them give the screens time to settle.
 */
#include "app/journeys/Phone.h"
#include "gameplay/core/Counter.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "results/ResultSceneController.h"

namespace app {
namespace {

using player::PlayerDataService;

class Journey : public testing::Test, protected Phone {
protected:
    // LOOK=folder writes a picture of each station.
    Journey() { isDrawing = std::getenv("LOOK") != nullptr; }
    void Look(const std::string& name) {
        if (isDrawing) app->WritePicture(std::getenv("LOOK") + ("/" + name + ".png"));
    }
    // Null as long as the player has no record of the song, so the tests check it before they read
    // stars.
    static Shared<player::PlayerSongModel> Record(const std::string& id) {
        return PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData(id);
    }
    // Its ASSERTs leave only this function; the caller needs ASSERT_NO_FATAL_FAILURE to stop as
    // well.
    void PlayTutorial() {
        TurnOn();
        ASSERT_TRUE(WaitFor("GamePlay"));
        ASSERT_TRUE(WaitForSong());
        Look("11-start-tile");
        TapStartTile();
        ASSERT_TRUE(IsPlaying());
        PlayFor(6);
        Look("12-play");
        ASSERT_TRUE(Miss());
        app->RunSeconds(1);
        Look("13-loss");
        // Nothing is tapped here: the revival has to come by itself, unlike in the other journey,
        // where "revive.go_on" is pressed.
        app->RunSeconds(6);
        Look("14-revived");
        player->TouchNext();
        ASSERT_TRUE(IsPlaying()) << "a loss in the first song is free";
        ASSERT_TRUE(PlayPass());
        app->RunSeconds(2);
        Look("15-pass-over");
    }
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
    // Arriving at home and not in GamePlay also shows that the tutorial does not start a second
    // time.
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    EXPECT_EQ(Record("1")->star, 3);
    app->RunSeconds(2);
    Look("18-home-again");
}

TEST_F(Journey, AnEveningOfAReturningPlayer) {
    KnowTheGame();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(2);
    Look("21-home");
    Drag({270, 300}, {0, 250});
    Look("22-scrolled");
    const auto card = Card("Clair de lune");
    ASSERT_TRUE(card);
    // Taken now, because the record is looked up by this id after the home and its card have been
    // left.
    const auto id = ToText(card->ConfigSongModel()->id);
    Tap(card->Object()->FindChild("Hanging/Play"));
    ASSERT_TRUE(WaitForSong());
    Look("23-start-tile");
    TapStartTile();
    PlayFor(8);
    ASSERT_TRUE(Miss());
    app->RunSeconds(2.5);
    Look("24-offer");
    ASSERT_TRUE(TapText("revive.go_on"));
    app->RunSeconds(4);
    Look("25-revived");
    player->TouchNext();
    for (int pass = 0; pass < 3; ++pass) {
        SCOPED_TRACE(pass);
        ASSERT_TRUE(IsPlaying());
        ASSERT_TRUE(PlayPass());
        // Only the first pass is followed by the question whether to go on; after that the game
        // continues unasked.
        if (pass == 0) {
            app->RunSeconds(3);
            Look("26-prompt");
            ASSERT_TRUE(TapText("endless.yes"));
        }
        // Stops at the next pass or at the result. A result that comes too early fails the
        // IsPlaying check of the next round, and the trace names the pass.
        app->RunUntil([&] { return IsPlaying() || IsAt("ResultUI"); });
    }
    ASSERT_TRUE(WaitFor("ResultUI"));
    app->RunSeconds(6);
    Look("27-result");
    ASSERT_TRUE(TapPart("ResultUI", "Canvas/Parts/Ways/Home"));
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(2);
    Look("28-home");
    const auto record = Record(id);
    ASSERT_TRUE(record);
    EXPECT_EQ(std::tuple(record->star, record->crown), std::tuple(3, 3));
    // Kept to compare with the card after the restart; the test fixes stars and crowns at 3 but
    // not the score.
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

}  // namespace
}  // namespace app
