/*
 * Runs the loading parts in a test app and looks at what the player would see. The bar is stepped
 * frame by frame to check its speed, its limits and its text. The other parts are built from small
 * scene texts, in which "@" and an id refer to another object, so their fields are filled the way
 * a scene file fills them. Where a part acts on being enabled, its data has to be in place before
 * the tree is made.
 */
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "engine/scene/Assets.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TreeForTests.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Slider.h"
#include "ui/navigation/loading/LoadingBarController.h"
#include "ui/navigation/loading/LoadingScreenParts.h"
#include "ui/navigation/loading/SongLoadingScreenConfig.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace navigation {
namespace {

class LoadingTest : public testing::Test {
protected:
    TestApp game;
};

TEST_F(LoadingTest, TheBarWalksToItsGoalHoweverOftenItIsTold) {
    const auto bar = game.Instantiate<LoadingBarController>("parts/loading_bar");
    const auto slider = bar->Object()->GetInChildren<Slider>();
    const auto text = bar->Object()->GetInChildren<Label>();
    bar->SetMessage("Loading {0}%");
    EXPECT_EQ(text->Text(), "Loading 0%");
    // The goal is repeated in every frame to show that this does not restart the walk. 15 steps of
    // 1/60 s are 0.25 s, half of the default 0.5 s for the whole bar, so it stands at 0.5 and not
    // yet at 0.6.
    for (int i = 0; i < 15; ++i) {
        bar->SetProgress(60);
        game.Step();
    }
    EXPECT_NEAR(slider->Value(), 0.5f, 0.01f);
    EXPECT_EQ(text->Text(), "Loading 50%");
    for (const auto& [percent, value] :
         {std::pair(150.0f, 1.0f), {42.6f, 0.426f}, {-5.0f, 0.0f}, {0.0f / 0.0f, 0.0f}}) {
        bar->SetProgress(percent);
        // Longer than the 0.5 s for the whole bar, so each goal is reached from wherever the last
        // one left it.
        game.RunSeconds(0.6);
        EXPECT_FLOAT_EQ(slider->Value(), value);
    }
    bar->SetMessage("No connection");
    EXPECT_EQ(text->Text(), "No connection") << "at once, for no further step may come";
}

TEST_F(LoadingTest, RemotePicturesAreShownOnceTheyAreThere) {
    const auto wanted = config::ConfigManager::Instance()->configsFrb->loadingScreenConfig;
    // Three cases: a picture that will be there, one that still has to come, and an entry with
    // neither picture nor text.
    wanted->icons = {{.label = "Tap", .imageUrl = "https://media.invalid/tap.png"},
                     {.label = "Hold", .imageUrl = "https://media.invalid/hold.png"},
                     {.label = ""}};
    const auto texture = Texture::Make(Picture(4, 4));
    // Makes the first picture known to the factory, so that the first view finds it and need not
    // fetch it.
    const auto tap = ImageFactory::TryGetSprite(wanted->icons[0].imageUrl, texture);
    const auto view = [](const std::string& id) {
        return R"({ "id": ")" + id + R"(", "components": [
            { "is": "Image" }, { "is": "LoadingIconView", "icon": "@)" +
               id + R"(", "label": "@)" + id + R"(text", "labelContainer": "@)" + id + R"(text" }],
            "children": [{ "id": ")" +
               id + R"(text", "components": [{ "is": "Label", "text": "as drawn" }] }] })";
    };
    const auto row = MakeTree<SongLoadingScreenConfig>(
        R"({ "components": [{ "is": "SongLoadingScreenConfig", "iconviews": ["@a", "@b", "@c"] }], "children": [)" +
        view("a") + "," + view("b") + "," + view("c") + "] }");
    // The second picture is still absent, and one is enough to make the row not ready.
    EXPECT_FALSE(row->IsImagesReady());
    std::string texts;
    // The second view keeps its drawn text, because a view changes its label only together with
    // its picture.
    for (const auto& label : row->Object()->GetAllInChildren<Label>()) texts += label->Text() + ",";
    EXPECT_EQ(texts, "Tap,as drawn,") << "the third has no text, so its box is hidden";
    EXPECT_EQ(row->Object()->GetInChildren<Image>()->sprite, tap);
}

TEST_F(LoadingTest, BackgroundAndLogoAreThoseOfTheSplash) {
    const auto fitter =
        MakeTree<AspectFitter>(R"({ "id": "it", "components": [{ "is": "Image" }, { "is": "AspectFitter" },
        { "is": "LoadingBackground", "_backgroundImage": "@it", "_aspectRatioFitter": "@it" }] })");
    // The logo names no image of its own, which tests the fallback to the one beside it.
    const auto logo = MakeTree<Image>(R"({ "components": [{ "is": "Image" }, { "is": "LogoLoadingScreen" }] })");
    // The background sets its picture in OnStart, which needs a frame; the logo does so on
    // creation.
    game.Step();
    const auto splash = Assets::Load<Sprite>("backgrounds/splash");
    EXPECT_EQ(fitter->GetComponent<Image>()->sprite, splash);
    EXPECT_EQ(fitter->aspectMode, AspectMode::EnvelopeParent);
    EXPECT_FLOAT_EQ(fitter->aspectRatio, splash->PixelSize().x / splash->PixelSize().y);
    EXPECT_EQ(logo->sprite, Assets::Load<Sprite>("ui/wordmark"));
}

TEST_F(LoadingTest, TheMascotIsDrawnAnewEachTime) {
    const auto face = MakeTree<Image>(R"({ "id": "it", "components": [{ "is": "Image" },
        { "is": "RandomMascotLoadingUI", "_mascotImage": "@it", "_mascotSprites": ["ui/coin", "ui/star"] }] })");
    std::set<std::string> seen;
    // With even odds, 30 draws from two sprites show the same one throughout about once in 500
    // million runs.
    for (int i = 0; i < 30; ++i) {
        ASSERT_TRUE(face->sprite);
        seen.insert(face->sprite->Name());
        // Off and on again triggers OnEnable, and with it a new draw.
        face->Object()->SetActive(false);
        face->Object()->SetActive(true);
    }
    EXPECT_EQ(seen.size(), 2u);
}

}  // namespace
}  // namespace navigation
