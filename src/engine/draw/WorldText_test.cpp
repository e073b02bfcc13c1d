/*
 * Draws into a hidden window and counts bright pixels to see where world text ends up. One test
 * covers position and order among sprites, the other sprites named inside a text. The fixture
 * shows 200 x 100 pixels at 100 to a unit, so the world reaches from -1 to 1 across and its origin
 * is at pixel 100, 50.
 */
#include "engine/draw/WorldText.h"

#include "engine/data/Files.h"
#include "engine/draw/Camera.h"
#include "engine/draw/FontSet.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

class WorldTextTest : public testing::Test {
protected:
    void SetUp() override {
        World::Get().playing = true;
        ASSERT_TRUE(Screen::Open({.width = 200, .height = 100, .hidden = true}));
        auto camera = SceneObject::Make("camera")->AddComponent<Camera>();
        camera->orthographicSize = 0.5f;  // 100 pixels a unit
    }
    ~WorldTextTest() override { World::Get().TearDown(); }

    // The share of pixels in a rectangle of the picture that are bright in one channel.
    static float Share(const Picture& picture, const Rect& area, float Color::* channel) {
        // A pixel counts when its channel is above one half, so faint edges of letters are left
        // out.
        int seen = 0;
        for (int y = 0; y < area.height; ++y)
            for (int x = 0; x < area.width; ++x)
                seen += picture.At(static_cast<int>(area.x) + x, static_cast<int>(area.y) + y).*channel > 0.5f;
        return static_cast<float>(seen) / (area.width * area.height);
    }
};

TEST_F(WorldTextTest, LiesAmongSpritesAndMovesWithItsObject) {
    auto text = SceneObject::Make("text")->AddComponent<WorldText>();
    text->SetText("8");
    text->fontSize = 90;
    text->bold = true;
    text->color = Color::Red;
    text->Object()->SetPosition(Vector2{0.5f, 0});
    const Rect bounds = text->Bounds();
    EXPECT_NEAR(bounds.Center().x, 0.5f, 0.001f);
    EXPECT_GT(bounds.width, 0.4f);

    auto front = SceneObject::Make("front")->AddComponent<SpriteRenderer>();
    // Four pixels at 100 to a unit, scaled by 50, are 2 units: the sprite spans the whole width of
    // the window. This first picture has no colour set, so the text must show through it.
    front->sprite = Sprite::Make(Texture::Make(Picture(4, 4)));
    front->Object()->SetLocalScale(50);

    DrawFrame();
    const Picture alone = Screen::Take();
    EXPECT_EQ(Share(alone, {0, 0, 100, 100}, &Color::r), 0);
    // The object at 0.5 units is at pixel 100 + 50 = 150, the middle of this rectangle, and the
    // left half checked above must stay free of red.
    EXPECT_GT(Share(alone, {125, 15, 50, 70}, &Color::r), 0.3f);

    Picture green(4, 4);
    // Fills green and alpha of each pixel, the second and fourth of its four bytes.
    for (size_t i = 0; i < green.pixels.size(); i += 4) green.pixels[i + 1] = green.pixels[i + 3] = 255;
    front->sprite = Sprite::Make(Texture::Make(green));
    DrawFrame();
    EXPECT_EQ(Share(Screen::Take(), {0, 0, 200, 100}, &Color::r), 0) << "a later sibling covers it";
    // The sprite still comes later among the siblings, so only the sorting order can bring the
    // text back to the front.
    text->sortingOrder = 1;
    DrawFrame();
    EXPECT_GT(Share(Screen::Take(), {125, 15, 50, 70}, &Color::r), 0.3f);
}

TEST_F(WorldTextTest, ShowsSpritesByName) {
    // Touched before GAME_DATA changes, as the folder it will name holds one sign and no fonts.
    FontSet::Shared();
    const std::string folder = Files::Temporary("world-text-test");
    Picture green(8, 4);
    for (size_t i = 0; i < green.pixels.size(); i += 4) green.pixels[i + 1] = green.pixels[i + 3] = 255;
    Files::Write(folder + "/signs/bar.png", WritePng(green));
    setenv("GAME_DATA", folder.c_str(), 1);
    Files::FindPackagedAgain();

    auto text = SceneObject::Make("text")->AddComponent<WorldText>();
    text->fontSize = 50;
    text->color = Color::Red;
    text->SetText("<sprite name=signs/bar>");
    // The picture is 8 x 4, so at a font size of 50 it is 100 pixels wide, which is 1 unit.
    EXPECT_NEAR(text->LocalBounds().width, 1, 0.001f) << "twice as wide as high";
    DrawFrame();
    const Picture picture = Screen::Take();
    // The sign reaches from pixel 50 to 150 across, so this area keeps clear of its edges. The
    // text is red, and no red may turn up: the sign isn't tinted.
    EXPECT_GT(Share(picture, {60, 35, 80, 25}, &Color::g), 0.99f) << "in its own colour";
    EXPECT_EQ(Share(picture, {0, 0, 200, 100}, &Color::r), 0);
    text->SetText("<sprite name=signs/none>");
    EXPECT_EQ(text->LocalBounds().width, 0);

    // The checks above are EXPECTs, which go on after a failure, so this is reached even then. The
    // search is renewed last, when the folder is gone.
    unsetenv("GAME_DATA");
    Files::Delete(folder);
    Files::FindPackagedAgain();
}

}  // namespace
}  // namespace engine
