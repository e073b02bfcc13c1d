/*
 * Draws small scenes on a hidden screen of 8 x 8 pixels and compares what comes out, mostly as
 * rows of letters. The fixture gives each test a white sprite of one unit, a striped flag and a
 * camera under which one unit is one pixel, so a position in the world can be read straight from a
 * row. A test puts its objects, calls DrawFrame and only then reads rows, for they show the last
 * frame drawn. The particle test draws nothing and counts instead.
 */
#include "engine/draw/Camera.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// A world of 8 x 8 units seen on 8 x 8 pixels, its lower left corner at 0, 0.
struct DrawFrameTest : testing::Test {
    Asset<Sprite> dot, flag;
    Ref<Camera> camera;

    // One screen serves all tests of the suite, while the world is emptied after each, so no
    // objects pass from one test to the next.
    static void SetUpTestSuite() { ASSERT_TRUE(Screen::Open({.width = 8, .height = 8, .hidden = true})); }
    void SetUp() override {
        Picture white(100, 100);  // one unit
        std::fill(white.pixels.begin(), white.pixels.end(), uint8_t{255});
        dot = Sprite::Make(Texture::Make(white), {0, 0});

        // A flag of 300 x 100 source pixels, baked at a tenth on a sheet with red neighbours: R|GWB|R
        Picture sheet(50, 1);
        // Each word is copied byte by byte as red, green, blue, alpha. The lowest byte comes first
        // in memory, so 0xFF0000FF is an opaque red and 0xFFFF0000 a blue.
        const std::array<uint32_t, 5> colors{0xFF0000FF, 0xFF00FF00, 0xFFFFFFFF, 0xFFFF0000, 0xFF0000FF};
        for (int x = 0; x < sheet.width; ++x)
            std::memcpy(sheet.Row(0) + x * 4, &colors[static_cast<size_t>(x / 10)], 4);
        // The share from 0.2, 0.6 wide, is columns 10 to 39 of the 50, which leaves out both red
        // ends. The stated size of 300 x 100 makes it 3 x 1 units, and the borders of 100 are one
        // unit each.
        flag = Sprite::Make(
            Asset<Texture>(new Texture(Shared<Sheet>::Make(sheet), {0.2f, 0, 0.6f, 1}, {300, 100}, Picture())), {0, 0},
            {.left = 100, .right = 100});

        camera = SceneObject::Make("camera")->AddComponent<Camera>();
        camera->orthographicSize = 4;
        camera->Object()->SetPosition(Vector2{4, 4});
    }
    void TearDown() override { World::Get().TearDown(); }

    Ref<SpriteRenderer> Put(const Asset<Sprite>& sprite, Vector2 at, Color color = Color::White, int order = 0,
                            const Ref<SceneObject>& parent = nullptr) {
        auto renderer = SceneObject::Make("", parent)->AddComponent<SpriteRenderer>();
        renderer->Object()->SetPosition(at);
        renderer->sprite = sprite;
        renderer->color = color;
        renderer->sortingOrder = order;
        return renderer;
    }
    // One letter a pixel, the row at height y.
    static std::string Row(int y) {
        const Picture picture = Screen::Take();
        std::string text;
        for (int x = 0; x < picture.width; ++x) {
            const Color c = picture.At(x, y);
            // White is asked for first, since it would pass for red as well. Whatever has no
            // channel above 0.8 reads as a dot, so faint colours count as nothing.
            text += c.r > 0.8f && c.g > 0.8f ? 'W' : c.r > 0.8f ? 'R' : c.g > 0.8f ? 'G' : c.b > 0.8f ? 'B' : '.';
        }
        return text;
    }
};

TEST_F(DrawFrameTest, OrderIsLayerThenOrderThenDepthThenTree) {
    const auto parent = Put(dot, {0, 0}, Color::Red);
    Put(dot, {0, 0}, Color::Green, 0, parent->Object());  // children lie over their parent
    Put(dot, {1, 0}, Color::Red);
    const auto later = Put(dot, {1, 0}, Color::Green);  // later siblings, too
    Put(dot, {2, 0}, Color::Green)->Object()->SetZ(1);
    // The greater z lies farther away, so red ends up beneath green although it was put later.
    Put(dot, {2, 0}, Color::Red)->Object()->SetZ(1.0000001);  // closer than floats could tell
    Put(dot, {3, 0}, Color::Green, 1)->Object()->SetZ(9);
    // The sorting order outweighs depth: green at z 9 with order 1 covers red at z -9 with order
    // 0.
    Put(dot, {3, 0}, Color::Red)->Object()->SetZ(-9);
    SortingLayers::SetNames({"Back", "Default", "Top"});
    // The layer outweighs the order in turn: -5 in Top covers 5 in Back.
    const auto top = Put(dot, {4, 0}, Color::Green, -5), back = Put(dot, {4, 0}, Color::Red, 5);
    top->SetSortingLayerName("Top");
    back->SetSortingLayerName("Back");
    DrawFrame();
    EXPECT_EQ(Row(0), "GGGGG...");

    later->Object()->SetAsFirstSibling();
    top->SetEnabled(false);
    parent->Object()->SetActive(false);
    DrawFrame();
    // The inactive parent takes its child along, so pixel 0 is empty. In pixel 1 green is now the
    // earlier sibling and lies beneath red, and in pixel 4 red shows once the one in Top is
    // disabled.
    EXPECT_EQ(Row(0), ".RGGR...");
}

TEST_F(DrawFrameTest, SpritesOfAnAtlasShowThemselvesAloneAtTheirOwnSize) {
    Put(flag, {0, 0});
    const auto flipped = Put(flag, {7, 1});
    flipped->flipX = true;
    // Flipping mirrors about the pivot, here the left edge at x 7, so the flag reaches from 4 to
    // 7.
    EXPECT_EQ(flipped->Bounds(), (Rect{4, 1, 3, 1}));
    const auto wide = Put(flag, {0, 2});  // the border keeps its size
    wide->drawMode = SpriteDrawMode::Sliced;
    wide->size = {7, 1};
    const auto narrow = Put(flag, {0, 3});  // and shrinks evenly where it does not fit
    narrow->drawMode = SpriteDrawMode::Sliced;
    narrow->size = {1, 2};
    const auto tiled = Put(flag, {0, 5});
    tiled->drawMode = SpriteDrawMode::Tiled;
    // The two borders take one unit each, and the middle fills the four between them, which gives
    // GWWWWB.
    tiled->size = {6, 1};
    const auto none = Put(flag, {0, 6});
    none->drawMode = SpriteDrawMode::Sliced;
    none->size = {4, 0};

    const auto gone = Put(Sprite::Make(Texture::Make(Picture(9, 9))), {0, 6});
    // The sprite still refers to its texture when that is destroyed. Drawing has to pass over it,
    // as over the one without height, so row 6 stays empty.
    gone->sprite->GetTexture().Destroy();

    const auto mesh = SceneObject::Make("mesh")->AddComponent<MeshRenderer>();
    mesh->mesh = Mesh::Make();
    mesh->mesh->vertices = {{0, 7, 0}, {6, 7, 0}, {6, 8, 0}, {0, 8, 0}};
    mesh->mesh->uvs = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    // Only vertices 0 to 3 exist, so the triangle that names 4 must not be drawn, nor keep the
    // other two from showing.
    mesh->mesh->triangles = {0, 1, 2, 2, 3, 0, 2, 3, 4};  // the last one has a corner too many
    mesh->texture = flag->GetTexture();
    EXPECT_EQ(mesh->texture->Width(), 300);
    DrawFrame();
    EXPECT_EQ(Row(0), "GWB.....");
    EXPECT_EQ(Row(1), "....BWG.");
    EXPECT_EQ(Row(2), "GWWWWWB.");
    EXPECT_EQ(Row(5), "GWWWWB..");
    EXPECT_EQ(Row(6), "........");
    // The mesh's coordinates from 0 to 1 span the flag's share and not the whole sheet, so six
    // pixels show its three colours twice each and no red.
    EXPECT_EQ(Row(7), "GGWWBB..");
}

TEST_F(DrawFrameTest, CamerasShowTheirShareInTheirOrder) {
    Put(dot, {0, 0}, Color::Red)->Object()->SetLocalScale(8);
    const auto second = SceneObject::Make("second")->AddComponent<Camera>();
    second->depth = 1;
    second->rect = {0.5f, 0, 0.5f, 0.5f};
    second->orthographicSize = 2;
    second->Object()->SetPosition(Vector2{0, 2});
    second->backgroundColor = Color::Blue;
    Put(dot, {-1, 0}, Color::Green)->Object()->SetLayer(3);
    camera->cullingMask = ~(1 << 3);
    DrawFrame();
    // The second camera fills pixels 4 to 7 and shows x from -2 to 2. Pixel 4 is its blue
    // background, pixel 5 the green dot at -1, and the last two the red square, which begins at 0.
    EXPECT_EQ(Row(0), "RRRRBGRR");
    EXPECT_EQ(Row(4), "RRRRRRRR");

    second->Object()->SetRotation(90);
    for (const Vector3 pixels : {Vector3{4, 0, 5}, Vector3{6.5f, 3, 5}}) {
        const Vector3 back = second->WorldToScreen(second->ScreenToWorld(pixels));
        EXPECT_NEAR(Distance(back, pixels), 0, 1e-4);
    }
    // The view reaches 2 units from its centre at (0, 2). Turned by 90 degrees, its right edge
    // therefore lies at (0, 4).
    EXPECT_NEAR(Distance(second->ViewportToWorld({1, 0.5f, 0}), Vector3{0, 4, 0}), 0, 1e-4);  // its right is up
}

TEST_F(DrawFrameTest, ACameraDrawsIntoATexture) {
    camera->target = Texture::MakeTarget(8, 8);
    Put(dot, {0, 7}, Color::Red);
    const auto screen = SceneObject::Make("screen")->AddComponent<Camera>();
    screen->orthographicSize = 4;
    screen->Object()->SetPosition(Vector2{104, 104});
    // The target's 8 pixels make 0.08 units, and the scale of 100 turns them into 8, just what the
    // second camera shows. The red dot in the top row alone tells that the picture is not upside
    // down.
    Put(Sprite::Make(camera->target, {0, 0}), {100, 100})->Object()->SetLocalScale(100);
    DrawFrame();
    EXPECT_EQ(Row(7), "R.......");
    EXPECT_EQ(Row(0), "........");
}

TEST_F(DrawFrameTest, MaterialsAreSharedUntilARendererWantsItsOwn) {
    const auto flash = Material::Make("Sprite/Flash");
    EXPECT_TRUE(flash->Has("_WhiteIntensity"));
    EXPECT_FALSE(flash->Has("_Rate"));
    EXPECT_EQ(flash->GetFloat("_OverallAlpha"), 1);  // the shader's own value
    flash->SetFloat("_Rate", 3);
    // A value that the shader does not have is dropped and reads as 0.
    EXPECT_EQ(flash->GetFloat("_Rate"), 0);

    std::vector<Ref<SpriteRenderer>> tiles;
    for (int i = 0; i < 4; ++i) {
        tiles.push_back(Put(dot, {static_cast<float>(i), 0}, {0, 1, 0, 0.2f}));  // a faded tile, flashing all the same
        tiles.back()->material = flash;
    }
    // Values set on the renderer count for it alone; the other tiles with the same material keep
    // their alpha.
    tiles[1]->values.SetFloat("_OverallAlpha", 0);
    const auto own = tiles[2]->OwnMaterial();
    EXPECT_EQ(own, tiles[2]->OwnMaterial());
    own->SetColor("_FlashColor", Color::Blue);
    own->SetFloat("_WhiteIntensity", 1);
    tiles[3]->material = Material::Make("No/Such");  // painted plainly
    DrawFrame();
    // Tile 0 shows full green despite its alpha of 0.2, tile 1 is hidden by its own value, and
    // tile 2 flashes blue. Tile 3 is drawn without the flash, so its faint green reads as a dot.
    EXPECT_EQ(Row(0), "G.B.....");
    EXPECT_EQ(flash->GetFloat("_WhiteIntensity"), 0);

    tiles[2]->material = flash;  // shared again
    // After a shared material is set again, the renderer must make a new one of its own, or
    // changes would reach every tile that uses flash.
    EXPECT_NE(tiles[2]->OwnMaterial(), flash);
}

TEST_F(DrawFrameTest, LinesKeepTheirWidthAroundCornersAndClose) {
    const auto line = SceneObject::Make("line")->AddComponent<LineRenderer>();
    line->points = {{1.5f, 1.5f, 0}, {6.5f, 1.5f, 0}, {6.5f, 6.5f, 0}, {1.5f, 6.5f, 0}};
    line->width = 1;
    DrawFrame();
    EXPECT_EQ(Row(1), ".WWWWWW.");  // begins in the middle of its first point's pixel
    // Row 4 crosses only the right side of the open line; closing it adds the left side at x 1.
    EXPECT_EQ(Row(4), "......W.");
    line->loop = true;
    DrawFrame();
    EXPECT_EQ(Row(4), ".W....W.");
    EXPECT_EQ(Row(6), ".WWWWWW.");
}

TEST_F(DrawFrameTest, ParticlesLiveUntilTheLastHasDied) {
    Random::Seed(1);
    const auto parent = SceneObject::Make("effect")->AddComponent<ParticleSystem>();
    const auto sparks = SceneObject::Make("sparks", parent->Object())->AddComponent<ParticleSystem>();
    parent->playOnEnable = sparks->playOnEnable = false;
    parent->StopAndClear();
    for (const auto& each : {parent, sparks}) {
        each->duration = 0.5f;
        each->lifetime = {1, 1};
    }
    parent->rate = 10;
    sparks->bursts = {{.time = 0, .count = 3}, {.time = 0.25f, .count = 2}};
    EXPECT_FALSE(parent->IsAlive());
    // Playing the parent starts the sparks too, which is why they are never played here
    // themselves.
    parent->Play();
    // Simulating does not reach the children: were the sparks advanced twice, they would stand at
    // 0.4 after the first run and have 5 particles, not 3.
    const auto run = [&](float seconds) {
        parent->Simulate(seconds);
        sparks->Simulate(seconds);
    };
    run(0.2f);
    EXPECT_EQ(parent->ParticleCount(), 2);
    EXPECT_EQ(sparks->ParticleCount(), 3);
    run(0.4f);
    EXPECT_EQ(parent->ParticleCount(), 5);  // the rate ends with the round
    EXPECT_EQ(sparks->ParticleCount(), 5);
    EXPECT_TRUE(parent->IsStopped());
    EXPECT_TRUE(parent->IsAlive());
    run(0.5f);
    // At 1.1 seconds the three sparks born at 0 are dead, while the two born at 0.25 live until
    // 1.25.
    EXPECT_EQ(sparks->ParticleCount(), 2);
    run(0.5f);
    EXPECT_FALSE(parent->IsAlive());

    sparks->loop = true;
    sparks->Play();
    run(2.1f);  // rounds begin at 0, 0.5, 1, 1.5 and 2; what is older than a second has died
    // Three from the round at 2, all five from the one at 1.5, and from the one at 1 only the two
    // born at 1.25.
    EXPECT_EQ(sparks->ParticleCount(), 3 + 5 + 2);
}

}  // namespace
}  // namespace engine
