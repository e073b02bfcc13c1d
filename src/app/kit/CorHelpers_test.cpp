/*
 * Checks the sizing of sprites against the bounds that are seen, under a parent with a scale of
 * its own, and the two ways to sum up a picture in one colour. Both tests paint their pictures
 * with Half, whose known shares of red and blue give the expected numbers.
 */
#include "app/kit/CorHelpers.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/TestApp.h"

namespace app {
namespace {

Asset<Texture> Half(int width, int height) {
    Picture picture(width, height);
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
        // i counts bytes, four to a pixel, so the first quarter of the pixels is red and the rest
        // blue. For 8 by 8 that is 16 red and 48 blue.
        const bool isUpper = i < picture.pixels.size() / 4;
        picture.pixels[i] = isUpper ? 255 : 0;
        picture.pixels[i + 2] = isUpper ? 0 : 255;
        picture.pixels[i + 3] = 255;
    }
    return Texture::Make(picture);
}

TEST(CorHelpers, SizeSpritesAsTheyAreSeen) {
    TestApp game({.drawing = true});
    const auto parent = SceneObject::Make("lane");
    parent->SetLocalScale(2);
    const auto sprite = SceneObject::Make("tile", parent)->AddComponent<SpriteRenderer>();
    CorHelpers::SetSize(sprite, 3, 4);  // without a picture there is nothing to size
    EXPECT_EQ(sprite->Object()->LocalScale().x, 1);

    sprite->sprite = Sprite::Make(Half(200, 100));
    CorHelpers::SetSize(sprite, 3, 4);
    EXPECT_NEAR(sprite->Bounds().width, 3, 1e-5);
    EXPECT_NEAR(sprite->Bounds().height, 4, 1e-5);

    sprite->drawMode = SpriteDrawMode::Sliced;
    const auto scale = sprite->Object()->LocalScale();
    CorHelpers::SetSizeY(sprite, 8);
    EXPECT_NEAR(sprite->Bounds().height, 8, 1e-5);
    // A sliced sprite must reach its new height without any change of scale.
    EXPECT_EQ(sprite->Object()->LocalScale().y, scale.y);

    const auto flash = SceneObject::Make("flash")->AddComponent<SpriteRenderer>();
    // A depth of its own shows that CopyProperties carries z over too, which it sets apart from x
    // and y.
    sprite->Object()->SetPosition(Vector3(1, 2, 3));
    SpriteRendererExtensions::CopyProperties(flash, sprite);
    EXPECT_EQ(flash->sprite, sprite->sprite);
    EXPECT_EQ(flash->Object()->Position(), sprite->Object()->Position());

    LogLines lines;
    CorHelpers::SetSizeX(nullptr, 3);
    EXPECT_EQ(lines.Count("SpriteRenderer is null"), 1);
}

TEST(CorHelpers, TellTheColourOfAPicture) {
    TestApp game({.drawing = true});
    const auto picture = Half(8, 8);
    // 48 of 64 pixels are blue, hence 0.75.
    EXPECT_NEAR(Texture2DExtensions::SampleColor(picture, ColorSampleType::Average).b, 0.75f, 0.01f);
    EXPECT_EQ(Texture2DExtensions::SampleColor(picture, ColorSampleType::Dominant), Color::Blue);
}

}  // namespace
}  // namespace app
