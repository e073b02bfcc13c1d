/*
 * Checks how sprites come out of a small packaged atlas, what damaged files do, and whether a
 * scene can live on pictures read ahead. The fixture writes a folder, points GAME_DATA at it and
 * has assets, files and atlases look again, since they would otherwise go by what they found
 * before. TearDown undoes this for the next test.
 */
#include "engine/draw/AtlasFiles.h"

#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/data/Files.h"
#include "engine/draw/PicturesAhead.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/testing/TestApp.h"

namespace engine {
namespace {

// Packages a folder with one atlas, "lamps", of 4 x 2 texels.
struct AtlasFilesTest : testing::Test {
    std::string folder = Files::Temporary("atlas_test");
    // The length is given because the head holds zero bytes. 32 bytes are 4 x 2 pixels of four,
    // and 0x80 in each is about half, hence the alpha of 0.5 below.
    std::string texels = std::string("ATL1\4\0\0\0\2\0\0\0", 12) + std::string(32, '\x80');

    void Package(const std::string& list) {
        Files::Write(folder + "/atlases/lamps.json", list);
        Files::Write(folder + "/atlases/lamps.rgba", texels);
        setenv("GAME_DATA", folder.c_str(), 1);
        Look();
    }
    static void Look() {
        Assets::Clear();
        // Comes before ListAgain, which takes its atlases from the packaged files.
        Files::FindPackagedAgain();
        AtlasFiles::ListAgain();
    }
    void TearDown() override {
        unsetenv("GAME_DATA");
        Look();
        Files::Delete(folder);
    }
};

TEST_F(AtlasFilesTest, SpritesKeepTheirOwnSizeAndShareTheSheet) {
    Package(R"({ "width": 4, "height": 2, "sprites": {
        "ui/Lit": { "texels": [1, 0, 2, 1], "size": [246, 480], "pivot": [0.5, 0], "border": [1, 2, 3, 4] },
        "ui/dim": { "texels": [0, 1, 1, 1], "size": [10, 10], "pivot": [0, 0] } } })");
    Files::Write(folder + "/covers/moon.png", WritePng(Picture(5, 3)));
    Files::FindPackagedAgain();

    const auto lit = Assets::Load<Sprite>("UI/lit");
    ASSERT_TRUE(lit);
    EXPECT_EQ(lit, Assets::Load<Sprite>("ui/Lit"));
    // 100 pixels make one unit, so 246 x 480 are 2.46 x 4.8.
    EXPECT_EQ(lit->Size(), (Vector2{2.46f, 4.8f}));
    EXPECT_EQ(lit->Pivot(), (Vector2{0.5f, 0}));
    EXPECT_EQ(lit->Border(), (SpriteBorder{1, 2, 3, 4}));
    EXPECT_EQ(lit->GetTexture()->Part(), (Rect{0.25f, 0, 0.5f, 0.5f}));
    EXPECT_NEAR(lit->GetTexture()->Thumbnail().At(0, 0).a, 0.5, 0.01);

    const auto atlas = Assets::Load<Atlas>("lamps");
    ASSERT_TRUE(atlas);
    EXPECT_EQ(atlas->Names(), (std::vector<std::string>{"ui/Lit", "ui/dim"}));
    EXPECT_EQ(atlas->Find("ui/dim")->GetTexture()->OnSheet(), lit->GetTexture()->OnSheet());
    EXPECT_FALSE(atlas->Find("ui/gone"));

    EXPECT_EQ(Assets::Load<Texture>("covers/moon")->Width(), 5);
    EXPECT_FALSE(Assets::Load<Sprite>("covers/sun"));
}

TEST_F(AtlasFilesTest, DamagedOnesAreToldOnceAndGiveNothing) {
    const std::string good = R"({ "sprites": { "a": { "texels": [0, 0, 4, 2], "size": [4, 2] } } })";
    for (const std::string& list :
         {good, std::string(R"({ "sprites": { "a": { "texels": [1, 0, 4, 2], "size": [4, 2] } } })"),
          std::string(R"({ "sprites": { "a": 3 } })"), std::string("{")}) {
        // Each list fails in its own way: the good one with a sheet one byte short, then texels
        // from 1 to 5 on a width of 4, a number in place of a sprite, and broken JSON.
        if (list == good) texels.pop_back();
        const LogLines log;
        Package(list);
        EXPECT_FALSE(Assets::Load<Sprite>("a")) << list;
        // The second try must not add a line to the log.
        EXPECT_FALSE(Assets::Load<Sprite>("a"));
        EXPECT_EQ(log.Count("lamps"), 1) << list;
        if (list == good) texels.push_back('\0');
    }
}

// Once they have been read ahead, the scene needs neither its pictures' files nor those of its templates.
TEST_F(AtlasFilesTest, ASceneFindsThePicturesThatWereReadAhead) {
    Package(R"({ "width": 4, "height": 2, "sprites": {
        "ui/lit": { "texels": [1, 0, 2, 1], "size": [246, 480], "pivot": [0.5, 0] } } })");
    const auto object = [](const std::string& sprite, const std::string& children) {
        return Format(R"({ "components": [{ "is": "SpriteRenderer", "sprite": "{0}" }], "children": [{1}] })", sprite,
                      children);
    };
    // The scene shows ui/lit itself and covers/moon through its template, hence the two renderers
    // below.
    Files::Write(folder + "/scenes/Shore.json", object("ui/lit", R"({ "template": "boat" })"));
    Files::Write(folder + "/templates/boat.json", object("covers/moon", ""));
    Files::Write(folder + "/covers/moon.png", WritePng(Picture(5, 3)));
    Look();
    TestApp app({.game = false});
    const auto reading = ReadPicturesAhead("Shore");
    app.RunSeconds(0.5);
    // With the files gone, both pictures can only come from what is still in memory.
    Files::Delete(folder + "/covers");
    Files::Delete(folder + "/atlases");
    Assets::Trim();
    Scenes::Load("Shore");
    app.Step();
    const auto pictures = Scenes::FindAll<SpriteRenderer>();
    ASSERT_EQ(pictures.size(), 2u);
    for (const auto& picture : pictures) EXPECT_TRUE(picture->sprite);
}

}  // namespace
}  // namespace engine
