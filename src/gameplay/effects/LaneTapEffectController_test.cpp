/*
 * Presses fingers on a board with a controller built from a small scene text, and reads the lanes
 * back as a row of stars and dots.
 */
#include "gameplay/effects/LaneTapEffectController.h"

#include "gameplay/effects/LaneTapEffect.h"
#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

class LaneLights : public testing::Test, protected TestBoard {
protected:
    LaneLights()
        : TestBoard({}, Source, {R"({ "id": "lanes", "components": [{ "is": "LaneTapEffectController",
              "_gamePlayCore": "@board", "_laneTapEffectTemplate": "gameplay/effects/lane_tap",
              "_parentTransform": "@lanes" }] })"}) {}

    // Of all lanes, from the left: which ones are lit.
    std::string Lit() const {
        std::string text;
        // Goes by the glow's opacity, as an unlit effect stays in the scene and is merely
        // transparent.
        for (const auto& effect : Scenes::FindAll<LaneTapEffect>())
            text += effect->Object()->FindChild("Glow")->GetComponent<SpriteRenderer>()->color.a > 0.01f ? '*' : '.';
        return text;
    }
};

TEST_F(LaneLights, ShineUnderEachFingerWhetherThereIsATileOrNot) {
    SetUpSong({Tap(1), Tap(4)});
    EXPECT_EQ(Lit(), "....");
    Start();
    // Close to the top of the board, away from the line, to show that the height of a touch does
    // not matter.
    const float height = core->top->Position().y - 1;
    app.Press(Pixels({core->GetXByLane(1), height}), 0);
    app.Press(Pixels({core->GetXByLane(3), height}), 1);
    app.RunSeconds(0.1);
    EXPECT_EQ(Lit(), ".*.*");
    // By now 0.4 seconds have passed since the touch, more than the wait and the fade together.
    app.RunSeconds(0.3);  // though the fingers rest
    EXPECT_EQ(Lit(), "....");
    EXPECT_TRUE(core->isPlaying);

    // A layout that kept the old lights would show eight signs here instead of four.
    core->AlignTiles();
    app.Step();
    EXPECT_EQ(Lit(), "....") << "laid out anew, and still four";
}

}  // namespace
}  // namespace gameplay
