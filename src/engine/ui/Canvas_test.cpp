#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/UiForTests.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"

namespace engine {
namespace {

// Plain areas on a picture of 80 x 40 pixels, told as letters along its middle, one for each 10 pixels.
class CanvasTest : public UiTest {
protected:
    void SetUp() override {
        if (!Screen::Open({.width = 80, .height = 40, .hidden = true})) GTEST_SKIP() << "nothing can be drawn here";
        Frame();  // the canvas takes this size
    }
    Ref<Image> MakeImage(Vector2 middle, Vector2 size, Color color, const Ref<SceneObject>& parent = nullptr) {
        const auto image = MakeRect("image", middle, size, parent)->Object()->AddComponent<Image>();
        image->color = color;
        return image;
    }
    std::string Look() {
        Frame();
        DrawFrame();
        const Picture picture = Screen::Take();
        std::string letters;
        for (int x = 5; x < 80; x += 10) {
            const Color c = picture.At(x, 20);
            letters += c.r > 0.7f && c.g > 0.7f ? 'W' : c.r > 0.7f ? 'R' : c.g > 0.7f ? 'G' : c.b > 0.7f ? 'B' : '.';
        }
        return letters;
    }
};

TEST_F(CanvasTest, MasksCutAndCutOut) {
    const auto mask = MakeImage({40, 20}, {40, 20}, Color::White);
    mask->Object()->AddComponent<Mask>()->showMaskGraphic = false;
    const auto inside = MakeImage({30, 20}, {60, 40}, Color::Red, mask->Object());
    EXPECT_EQ(Look(), "..RRRR..");
    inside->material = Material::Make("");
    inside->material->SetFloat("_StencilComp", 6);
    EXPECT_EQ(Look(), "RR......");
    inside->material = nullptr;

    const auto window = MakeRect("window", {20, 20}, {20, 20});
    window->Object()->AddComponent<RectMask>();
    const auto cut = MakeImage({40, 20}, {80, 40}, Color::Green, window->Object());
    EXPECT_EQ(Look(), ".GGRRR..");
    const auto group = canvas->Object()->AddComponent<CanvasGroup>();
    group->alpha = 0;
    EXPECT_EQ(Look(), "........");
    cut->Object()->AddComponent<CanvasGroup>()->ignoreParentGroups = true;
    EXPECT_EQ(Look(), "........");  // what lies in a part that is not drawn is not asked
}

// Sprites may stand between two canvases of one camera, and a canvas within a canvas has an order of its own.
TEST_F(CanvasTest, CanvasesTakeTheirPlaceAmongSprites) {
    const auto camera = SceneObject::Make("camera")->AddComponent<Camera>();
    camera->orthographicSize = 2;
    canvas->mode = CanvasMode::Camera;
    canvas->camera = camera;
    Frame();
    MakeImage({-1, 0}, {60, 40}, Color::Red);
    const auto front = SceneObject::Make("front", canvas->Object())->AddComponent<Canvas>();
    front->overrideSorting = true;
    front->sortingOrder = 5;
    MakeImage({-3, 0}, {20, 40}, Color::Green, front->Object());
    const auto sprite = SceneObject::Make("sprite")->AddComponent<SpriteRenderer>();
    sprite->sortingOrder = 2;
    Picture white(100, 100);
    std::fill(white.pixels.begin(), white.pixels.end(), std::uint8_t{255});
    sprite->sprite = Sprite::Make(Texture::Make(white));
    sprite->Object()->SetLocalScale({4, 4, 1});
    sprite->Object()->SetPosition(Vector2{-2, 0});
    EXPECT_EQ(Look(), "GGWWRR..");
    // Fingers go by the same order, but screens come before the world.
    EXPECT_EQ(Pointers::Pick({5, 20}).object->Parent()->Name(), "front");
    EXPECT_EQ(Pointers::Pick({25, 20}).object->Parent()->Name(), "Canvas");
    EXPECT_FALSE(Pointers::Pick({75, 20}).object);
}

}  // namespace
}  // namespace engine
