/*
 * Runs the opening show and the song title against a real scene and reads the results from the
 * objects and labels by their paths. The show is instantiated after the game is open, which checks
 * that it needs no later signal to begin. The title is checked once as the scene fills it, and
 * then again after the record or the play mode is applied by hand.
 */
#include "app/registry/Singleton.h"
#include "config/GameConst.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/ui/Label.h"
#include "gameplay/effects/shows/ActionPhaseVFXHandler.h"
#include "gameplay/effects/shows/PreviousScoreCounter.h"
#include "gameplay/effects/shows/SongTitleManager.h"
#include "gameplay/testing/SongScene.h"

namespace gameplay {
namespace {

TEST(OpeningShow, OneThatComesAfterTheSetUpBeginsAtOnceAndEveryWayEndsIt) {
    struct {
        const char* name;
        bool isFlagOn, isNewWithHint, showsDisc;
    } cases[] = {{"plain", true, false, true}, {"flag off", false, false, false}, {"new player", true, true, false}};
    for (const auto& [name, isFlagOn, isNewWithHint, showsDisc] : cases) {
        SCOPED_TRACE(name);
        SongScene game;
        game.song->difficulty = "Expert";
        ASSERT_TRUE(game.Open());
        app::Singleton::FeatureConfig()->ActionPhaseVFX.Set(isFlagOn);
        app::Singleton::FeatureConfig()->OnboardingHint.Set(isNewWithHint);
        if (isNewWithHint) Settings::Delete(config::GameConst::IS_NEW_USER);
        int shown = 0;
        // The listener is added before the show is instantiated, so a show that ends early is
        // counted too. One call is expected in each case, also where the disc stays hidden.
        ActionPhaseVFXHandler::OnVisualShown.Add(game.app.Owner(), [&] { ++shown; });
        const auto show = Instantiate("gameplay/shows/opening", game.play->MaincavasRoot());
        game.app.RunSeconds(1.4);
        EXPECT_EQ(shown, 1);
        const auto disc = show->FindChild("Album/Disc");
        EXPECT_EQ(disc->IsActive(), showsDisc);
        EXPECT_EQ(disc->Child(4)->IsActive(), showsDisc);
        // "Expert" picks child 4 of the disc, so its neighbour has to be off even when the disc is
        // shown.
        EXPECT_FALSE(disc->Child(3)->IsActive());
    }
}

TEST(OpeningShow, TheRecordIsCountedInEvenStepsOntoItsEnd) {
    TestApp app;
    // Each row holds the target, the number of different texts on the way, and the last text. A
    // target of -1 shows only "0".
    for (const auto& [target, steps, last] :
         {std::tuple(1000, 27, "1,000"), std::tuple(5, 5, "5"), std::tuple(-1, 1, "0")}) {
        const auto counter = app.Instantiate<PreviousScoreCounter>("gameplay/shows/opening");
        const auto label = counter->Object()->FindChild("Score")->GetComponent<Label>();
        app.Step();
        counter->StartCountingUp(target);
        std::set<std::string> seen;
        // The text is read before the first step, so what StartCountingUp leaves in the label
        // counts as well. The set drops repeats, and the count has to be over within these 120
        // frames.
        for (int frame = 0; frame < 120; ++frame, app.Step()) seen.insert(label->Text());
        EXPECT_EQ(std::ssize(seen), steps);
        EXPECT_EQ(label->Text(), last);
    }
}

TEST(SongTitle, TellsTheRecordOrTheChallenge) {
    SongScene game;
    game.song->singerName = "Original by Clara";
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    profile->UpdateSongDataScore(game.song->id, 2, 3, 700, false, game.song->lykID);
    ASSERT_TRUE(game.Open());
    const auto title = Scenes::FindFirst<SongTitleManager>();
    const auto text = [&](const char* path) { return title->Object()->FindChild(path)->GetComponent<Label>()->Text(); };
    // This is read before the test calls ApplySongTitle, so opening the scene must have filled the
    // panel already.
    EXPECT_EQ(text("Card/Artist"), "After Clara");
    title->ApplySongTitle();
    EXPECT_EQ(text("Normal/Best/Score"), "<b>Highscore: </b> <color=\"#FFF800\">700</color>");
    std::string slots;
    for (const auto& slot : title->Object()->FindChild("Normal/Best/Slots")->Children())
        slots += !slot->IsActive() ? '-' : slot->FindChild("Lit")->IsActive() ? '*' : 'o';
    // Two crowns hide the three star slots, light the first two crowns and leave the third shown
    // but unlit.
    EXPECT_EQ(slots, "---**o");

    player::GlobalService::Instance()->SetPlayMode(player::GAME_PLAY_MODE::CHALLENGE_SKILLED);
    Settings::SetText("CHALLENGE_WORLDSCORE", R"({ "beginner": 1, "skilled": 22, "master": 333 })");
    title->ApplySongTitle();
    // Only the world's scores are set here, so the player's best falls back to 0, while the
    // skilled mode picks 22 from its field.
    EXPECT_EQ(text("Challenge/Mine") + ", " + text("Challenge/World"), "Your best: 0, World best: 22");
    EXPECT_FALSE(title->Object()->FindChild("Normal")->IsActive());
}

}  // namespace
}  // namespace gameplay
