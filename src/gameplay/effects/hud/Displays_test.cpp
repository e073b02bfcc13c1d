// The displays that only the board's sandbox and some themes have.
#include "engine/motion/ClipPlayer.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/prizes/EventBoxInGameController.h"
#include "gameplay/effects/hud/SpriteNumberGeneric.h"
#include "gameplay/effects/streak/NormalComboEffect.h"
#include "gameplay/effects/streak/PerfectContinuity.h"
#include "themes/testing/ThemeBoard.h"

namespace gameplay {
namespace {

// Every test gets its own sandbox of displays in the member "all". Read turns a row of sprites
// back into text, so one comparison covers both the digits and their order.
class Displays : public testing::Test, protected themes::ThemeBoard {
protected:
    // From left to right.
    static std::string Read(const Ref<SceneObject>& row) {
        auto cells = row->GetAllInChildren<SpriteRenderer>();
        // The order of the children says nothing sure about where they stand, hence the sorting by
        // x.
        std::ranges::sort(cells, {}, [](const auto& cell) { return cell->Object()->Position().x; });
        std::string text;
        // The prefix "digits/" has seven characters; cutting it off turns "digits/plus" into
        // "plus". Cells without a sprite, or with one from elsewhere, add nothing.
        for (const auto& cell : cells)
            if (cell->sprite && cell->sprite->Name().starts_with("digits/")) text += cell->sprite->Name().substr(7);
        return text;
    }
    Ref<SceneObject> all = Instantiate("developer/sprite_score");
};

TEST_F(Displays, AScoreOfSpritesStaysCentred) {
    const auto score = all->GetInChildren<SpriteNumberGeneric>();
    // The order matters: -1 has to leave the 12345 before it standing. Five digits 47 apart span 4
    // * 47 = 188, so the parent goes 94 to the left; six span 235, which gives 117.5.
    const std::tuple<int, const char*, float> cases[] = {
        {12345, "12345", -94}, {-1, "12345", -94}, {0, "0", 0}, {999999, "999999", -117.5f}, {1000000, "0", 0}};
    for (const auto& [number, text, x] : cases) {
        score->RenderNumber(number);
        EXPECT_EQ(Read(score->Object()), text);
        EXPECT_EQ(score->Object()->Parent()->LocalPosition().x, x);
    }
    score->RenderNumber(20);
    // The wait of 0.2 seconds outlasts the fade of 0.1.
    score->FadeOutScore(0.1f);
    app.RunSeconds(0.2);
    EXPECT_EQ(score->Object()->GetInChildren<SpriteRenderer>()->color.a, 0);
}

TEST_F(Displays, AScoreOfSpritesShowsThatFeverDoublesIt) {
    // Has to come before the new sandbox, because SpriteNumberGeneric asks for the player's
    // variant once, in OnCreate. The one in "all" was made too early for that.
    JoinTest("AB_FEVER_MODE5", "30|off");
    const auto score = Instantiate("developer/sprite_score")->GetInChildren<SpriteNumberGeneric>();
    for (const bool on : {true, false}) {
        Announce(app::MessageBusType::FeverModeColor, on ? Color::Yellow : Color::White);
        app.Step();
        EXPECT_EQ(score->Object()->FindChild("Double")->IsActive(), on);
    }
}

TEST_F(Displays, CoinsAreWrittenBehindAPlus) {
    // One effect goes through all cases, so they build on each other: 1000 and 0 leave "plus25" as
    // it was, 7 replaces it, and -3 leaves the plus alone.
    const auto coins = app.Instantiate<EffectCoin>("gameplay/prizes/coins");
    for (const auto& [add, text] :
         {std::pair{25, "plus25"}, {1000, "plus25"}, {0, "plus25"}, {7, "plus7"}, {-3, "plus"}}) {
        coins->OnShowEffect(add);
        EXPECT_EQ(Read(coins->Object()), text) << add;
    }
}

TEST_F(Displays, ThePlainAnswerShowsOneGradeAtATime) {
    const auto answer = all->GetInChildren<NormalComboEffect>();
    const auto digits = all->GetInChildren<PerfectContinuity>();
    using enum HitPrecision;
    // Each row starts from what the one before left. GREAT changes the word but not the number,
    // NONE changes neither, and GOOD takes the number away.
    const std::tuple<HitPrecision, int, const char*, const char*> cases[] = {{PERFECT, 123, "Perfect", "times123"},
                                                                             {GREAT, 10000, "Great", "times123"},
                                                                             {NONE, 5, "Great", "times123"},
                                                                             {GOOD, 5, "Good", ""}};
    for (const auto& [grade, streak, word, number] : cases) {
        Counter::current_perfect_streak = streak;
        answer->PlayEffect(grade);
        const auto shown = answer->Object()->GetAllInChildren<EffectContent>();
        ASSERT_EQ(shown.size(), 1);
        EXPECT_EQ(shown[0]->Object()->Name(), word);
        EXPECT_EQ(Read(digits->Object()), number);
    }
    // A shield hit counts as "Bad" without any grade being played, and empty arguments are enough
    // for it.
    core->OnShieldHit_Completed.Raise(nullptr, {});
    EXPECT_EQ(answer->Object()->GetInChildren<EffectContent>()->Object()->Name(), "Bad");
}

TEST_F(Displays, WhenAllBoxesFlyTheFirstBeginsAnew) {
    const auto banner = all->GetInChildren<EventBoxInGameController>();
    const auto boxes = all->GetAllInChildren<BoxAnimation>();
    banner->Object()->GetComponent<ClipPlayer>()->Stop();
    banner->PlayAnimation({});
    banner->PlayAnimation({});
    app.RunSeconds(1);
    // Set between the second and the third call, so only the third sees the 4. After it the first
    // box is busy, the second is free and the banner reads 1.
    player::GlobalService::Instance()->boxEventInGame = 4;
    banner->PlayAnimation({});
    app.RunSeconds(0.5);
    EXPECT_FALSE(boxes[0]->canPlay);
    EXPECT_TRUE(boxes[1]->canPlay);
    EXPECT_EQ(Read(banner->Object()), "1");
}

}  // namespace
}  // namespace gameplay
