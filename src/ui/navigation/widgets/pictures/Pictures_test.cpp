/*
 * Tests the components that fetch, cache, shape and scroll pictures, using small pictures whose
 * pixel size is the evidence. The fixture writes covers 1, 2 and 3 pixels wide and gives one web
 * image a default 9 wide, so a single width tells which picture is on show. Requests are answered
 * while the app runs, so a test makes its calls, advances time with RunSeconds() and then compares
 * widths, visibility or the shared count of answers. Expectations placed before a run check what
 * is visible while a request is still open.
 */
#include "engine/device/Device.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/SpriteShape.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/navigation/testing/StackForTests.h"
#include "ui/navigation/widgets/buttons/Button_BGStyle.h"
#include "ui/navigation/widgets/layout/CanvasGroupController.h"
#include "ui/navigation/widgets/pictures/CachingSpriteAsset.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"
#include "ui/navigation/widgets/pictures/ImageShapes.h"
#include "ui/navigation/widgets/pictures/LoadABImage.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/navigation/widgets/pictures/ScrollImage.h"
#include "ui/navigation/widgets/pictures/SongCard_BGStyle.h"

namespace navigation {
namespace {

// Covers of different widths tell which one is shown.
class Pictures : public StackTest {
protected:
    // The covers are written before FindPackagedAgain(), so that its search can find them. The
    // default is 9 wide because no cover has that width.
    Pictures() {
        for (const int width : {1, 2, 3})
            Files::Write(folder + "/covers/" + std::to_string(width) + ".png", WritePng(Picture(width, 4)));
        Files::FindPackagedAgain();
        web = Add<LoadWebImage>();
        web->defaultSprite = Sprite::Make(Texture::Make(Picture(9, 4)));
    }
    template <class T>
    Ref<T> Add() {
        // The Image goes on before the tested component, as the tests and the fixture read the
        // result from the Image on the same object.
        const auto object = SceneObject::Make("Picture", app->Owner());
        object->AddComponent<Image>();
        return object->AddComponent<T>();
    }
    // The link ends in the name of a cover file, so a width that was not written, such as 7,
    // stands for a missing picture.
    static std::string Link(int width) { return "https://songs.invalid/" + std::to_string(width) + ".png"; }
    static int Width(const Ref<Image>& image) {
        // An image without a sprite counts as 0, which is neither a cover nor the default.
        return image->sprite ? static_cast<int>(image->sprite->PixelSize().x) : 0;
    }
    int Shown() { return Width(web->GetImage()); }
    Callback<> Counted() {
        return {app->Owner(), [this] { ++answers; }};
    }

    Ref<LoadWebImage> web;
    int answers = 0;
};

TEST_F(Pictures, ACoverReplacesItsDefaultAndEveryRequestIsAnswered) {
    web->UpdateImageURL(Link(1), Counted());
    EXPECT_EQ(Shown(), 9);
    app->RunSeconds(0.2);
    EXPECT_EQ(Shown(), 1);
    EXPECT_EQ(answers, 1);

    // Three requests follow each other with no frame between them. Only the last may decide what
    // is shown, but each still has to call back.
    web->UpdateImageURL(Link(1), Counted());
    web->UpdateImageURL(Link(2), Counted());
    web->UpdateImageURL(Link(3), Counted());
    app->RunSeconds(0.2);
    EXPECT_EQ(Shown(), 3);
    EXPECT_TRUE(ImageFactory::Contains(Link(2))) << "what came too late is there for others";

    web->UpdateImageURL(Link(7), Counted());
    app->RunSeconds(0.2);
    EXPECT_EQ(Shown(), 9) << "there is no such cover";
    // One answer from the first request, three from the quick series and one from the missing
    // cover make 5, so a failed load must answer too.
    EXPECT_EQ(answers, 5);
}

TEST_F(Pictures, ACardThatNowHasNoCoverForgetsTheOldOne) {
    // This request is still open when the empty address arrives, and its late result must not
    // replace the default.
    web->UpdateImageURL(Link(1));
    web->UpdateImageURL("", Counted());
    app->RunSeconds(0.2);
    EXPECT_EQ(Shown(), 9);
    web->UpdateImageURL(Link(1));
    app->RunSeconds(0.2);
    EXPECT_EQ(Shown(), 1);
    // Only the request with the empty address was given a callback, so an empty address is
    // answered as well.
    EXPECT_EQ(answers, 1);

    const auto other = Add<LoadWebImage>();
    other->UpdateImageURL(Link(1));  // which is known, so that it has shown nothing else yet
    other->UpdateImageURL("");
    // The second image was given no default sprite, so the test can only demand that cover 1 is
    // gone, not that 9 is shown.
    EXPECT_NE(Width(other->GetImage()), 1);
}

TEST_F(Pictures, AFlushLetsGoOfTooManyAndLeavesWhatIsShown) {
    Device().memoryMegabytes = 44;  // 10, of which 7 may stay
    // OnCreate() is called by hand once the memory size is set, and the cache is emptied, because
    // the counts below have to start from nothing.
    ImageFactory::Instance()->OnCreate();
    ImageFactory::ClearTextureData();
    web->UpdateImageURL(Link(1));
    app->RunSeconds(0.2);
    const auto texture = Texture::Make(Picture(4, 4));
    // Together with cover 1 these six make 7 entries, exactly as many as may stay, so the first
    // flush has to keep them.
    for (int i = 0; i < 6; ++i) ImageFactory::TryGetSprite("https://one.invalid/" + std::to_string(i), texture);
    ImageFactory::AddToLoadingLyk("cover");
    ImageFactory::AddLoadingCallback("cover", Counted());
    ImageFactory::FlushMemory();
    EXPECT_TRUE(ImageFactory::Contains(Link(1)));
    // Nothing ever loads "cover", so this one answer comes from the flush, which must not leave
    // callbacks waiting.
    EXPECT_EQ(answers, 1);

    // An eighth entry passes the limit of 7. Its address ends like one of the first six but has
    // another host, so it must count as a new picture.
    ImageFactory::TryGetSprite("https://two.invalid/5", texture);
    ImageFactory::FlushMemory();
    EXPECT_FALSE(ImageFactory::Contains(Link(1)) || ImageFactory::Contains("https://two.invalid/5"));
    // The cache has dropped cover 1, yet the image that shows it still has its sprite.
    EXPECT_EQ(Shown(), 1);
}

TEST_F(Pictures, AWaitForPicturesOfPacksHasAnEnd) {
    const auto waiting = SceneObject::Make("Waiting", app->Owner()),
               content = SceneObject::Make("Content", app->Owner());
    for (const auto& layout : {waiting, content}) layout->AddComponent<CanvasGroup>();
    const auto wait = SceneObject::Make("Wait", app->Owner());
    // The object stays inactive until its layouts and list are filled in, so the wait cannot begin
    // with empty fields.
    wait->SetActive(false);
    const auto images = wait->AddComponent<LoadWaitingImg>();
    images->WaitingLayout = waiting->AddComponent<CanvasGroupController>();
    images->ObjLayout = content->AddComponent<CanvasGroupController>();
    // This image has no link yet, so nothing loads and the first wait can only end by running out
    // of time.
    images->ListLoadAbImg = {Add<LoadABImage2>()};
    const auto isShown = [&] { return !waiting->IsActive() && images->ObjLayout->isVisible(); };

    LogLines lines;
    wait->SetActive(true);
    app->RunSeconds(2.9);
    // Both halves are checked on their own, since !isShown() would already hold if just one of
    // them were true.
    EXPECT_TRUE(waiting->IsActive() && !images->ObjLayout->isVisible());
    // The time is now 3.1 seconds after 2.9, so the limit must lie between the two.
    app->RunSeconds(0.2);
    EXPECT_TRUE(isShown());
    EXPECT_EQ(lines.Count("Fail to waiting this gameObject Wait"), 1);

    Device().reachability = Reachability::Local;
    images->ListLoadAbImg.front()->UpdateABLink("covers/2");
    images->SetEnabled(true);
    app->RunSeconds(0.2);
    EXPECT_TRUE(isShown());
    EXPECT_EQ(Width(images->ListLoadAbImg.front()->GetComponent<Image>()), 2);
    // The count is still 1 from the first wait: the second had a picture to load and must not
    // report a failure.
    EXPECT_EQ(lines.Count("Fail to waiting"), 1);
}

TEST_F(Pictures, StylesColourCardsAndButtons) {
    const auto card = Add<BGStyleLoader>();
    // The fields are set by hand before SetId(), because applying a style does nothing without a
    // gradient.
    card->img = card->GetComponent<Image>();
    card->uiGradient = card->Object()->AddComponent<CornerGradient>();
    card->SetId("dusk");
    EXPECT_TRUE(card->uiGradient->IsEnabled());
    EXPECT_EQ(card->uiGradient->upperLeft, *Color::FromHtml("#1D4C57"));
    // An address in place of a style id switches the gradient off at once, while the picture
    // follows when it has loaded.
    card->SetId(Link(2));
    app->RunSeconds(0.2);
    EXPECT_FALSE(card->uiGradient->IsEnabled());
    EXPECT_EQ(Width(card->img), 2);

    const auto button = Add<BtnStyleLoader>();
    button->btnReference.img = button->GetComponent<Image>();
    // The label lies two levels below the button, under "Row", so FindText() has to look further
    // than the direct children.
    SceneObject::Make("Text", SceneObject::Make("Row", button->Object()))->AddComponent<Label>();
    button->FindText(button->Object());
    button->SetId("quiet");
    EXPECT_EQ(button->btnReference.img->color, *Color::FromHtml("#2B626B"));
    EXPECT_EQ(button->btnReference.txt->color, *Color::FromHtml("#FFF4DF"));
}

TEST_F(Pictures, KeepTheirShapeWhenTheyFillOrFitARectangle) {
    const auto shape = Add<VImage>();
    // The picture is twice as wide as high and the rectangle is square, so filling and fitting
    // must give different results.
    const auto sprite = shape->GetComponent<Image>()->sprite = Sprite::Make(Texture::Make(Picture(4, 2)));
    const Rect square{10, 10, 100, 100};
    const auto corners = [&](FillType type) {
        shape->fillType = type;
        // Each call starts from fresh corners, so one fill type cannot affect the next.
        auto changed = SpriteCorners(square, sprite.Get(), Color::White);
        shape->ChangeShape(changed, square);
        // The smallest and largest values give the covered rectangle and the used part of the
        // picture, whatever the order of the corners.
        Vector2 low = changed[0].position, high = low, left = changed[0].part, right = left;
        for (const auto& corner : changed) {
            low = Min(low, corner.position), high = Max(high, corner.position);
            left = Min(left, corner.part), right = Max(right, corner.part);
        }
        return Format("{0} {1} {2} {3}, {4} {5} {6} {7}", low.x, low.y, high.x, high.y, left.x, left.y, right.x,
                      right.y);
    };
    EXPECT_EQ(corners(FillType::Strecth), "10 10 110 110, 0 0 1 1");
    // To fill a height of 100 the picture would be 200 wide. Only the middle half fits, which is
    // the part from 0.25 to 0.75.
    EXPECT_EQ(corners(FillType::Fill), "10 10 110 110, 0.25 0 0.75 1");
    // At a width of 100 the picture is 50 high. Half of the 50 left over goes before it, so y runs
    // from 10 + 25 = 35 to 85.
    EXPECT_EQ(corners(FillType::Fit), "10 35 110 85, 0 0 1 1");
    shape->alignY = 1;
    // With alignY at 1 all the spare 50 goes before the picture, so it starts at 60 and ends at
    // the edge, 110.
    EXPECT_EQ(corners(FillType::Fit), "10 60 110 110, 0 0 1 1");
}

TEST_F(Pictures, ComeFromPacksOrByTheirId) {
    // The template has a position of its own, so that the test can tell whether the loaded object
    // is put at its holder's origin.
    Files::Write(folder + "/templates/lantern.json", R"({ "name": "Lantern", "position": [3, 4] })");
    Files::FindPackagedAgain();
    Device().reachability = Reachability::Local;
    const auto image = Add<LoadABImage>();
    image->link = "covers/2";
    const auto world = SceneObject::Make("World", app->Owner())->AddComponent<LoadABSprite>();
    world->sprite = world->Object()->AddComponent<SpriteRenderer>();
    world->link = "covers/3";
    const auto holder = Add<LoadABGameobject>(), empty = Add<LoadABGameobject>();
    holder->link = "lantern";
    empty->link = "no_such_lantern";
    const auto known = Add<LoadCachingAssetImage>();
    known->img = known->GetComponent<Image>();
    known->guid = "crown";
    app->RunSeconds(0.5);
    EXPECT_EQ(Width(image->GetComponent<Image>()), 2);
    EXPECT_EQ(world->sprite->sprite ? world->sprite->sprite->PixelSize().x : 0, 3);
    // An assertion that ends the test, since front() below must not be called on an empty list.
    ASSERT_EQ(holder->Object()->Children().size(), 1u);
    EXPECT_EQ(holder->Object()->Children().front()->LocalPosition(), Vector3::Zero);
    EXPECT_TRUE(empty->Object()->Children().empty());
    EXPECT_EQ(known->img->sprite, Assets::Load<Sprite>("ui/crown"));
}

TEST_F(Pictures, OneThatDriftsBeginsAnewAfterAPause) {
    // Both directions are run, as each leaves through a different limit: 1 for the positive speed,
    // -1 for the negative.
    for (const float speed : {1.0f, -1.0f}) {
        const auto clouds = SceneObject::Make("Clouds", app->Owner())->AddComponent<ScrollImage>();
        clouds->speed = speed;
        clouds->delayTime = 1;
        app->RunSeconds(0.5);
        EXPECT_NEAR(clouds->offsetPercent, speed / 2, 0.05);
        app->RunSeconds(1);
        // At 1.5 seconds the picture has passed its limit at about 1.0, jumped to the other one
        // and is in its pause. The value is assigned, not summed up, so it can be compared
        // exactly.
        EXPECT_EQ(clouds->offsetPercent, -speed);
        app->RunSeconds(1);
        // The pause ends at about 2.0 seconds, so by 2.5 it has moved half a width from the new
        // start: from -1 to -0.5 for speed 1.
        EXPECT_NEAR(clouds->offsetPercent, -speed / 2, 0.1);
    }
}

}  // namespace
}  // namespace navigation
