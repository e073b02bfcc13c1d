// Draws everything that can be seen, on screens and in the world, and asks what a player would see of it. With
// LOOK=FILE.png in the environment the picture is kept, for eyes to judge.
#include <filesystem>
#include <fstream>

#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Picture.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/TreeReader.h"
#include "engine/testing/UiForTests.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Slider.h"

namespace engine {
namespace {

// The four corners of an image in colours of their own.
class Colours : public Component, public ShapeChanger {
    // Share (0, 0) turns red and (1, 0) green, while a share.y of 1 is blue for either x. The tint
    // is replaced, so the image's own colour no longer counts.
    void ChangeShape(std::vector<Corner>& corners, const Rect&) override {
        for (Corner& corner : corners)
            corner.tint = LerpBeyond(Lerp(Color::Red, Color::Green, corner.share.x), Color::Blue, corner.share.y);
    }
};
REGISTER_COMPONENT(Colours);

// Half a disc of triangles, made by code.
class Fan : public Component {
    // The middle is vertex 0 and 25 points follow on the rim, 7.5 degrees apart, which makes 24
    // triangles.
    void OnCreate() override {
        constexpr int parts = 24;
        auto mesh = Mesh::Make();
        mesh->vertices = {{0, 0, 0}};
        mesh->uvs = {{0.5f, 0}};
        for (int i = 0; i <= parts; ++i) {
            const Vector2 way = Rotate({1, 0}, 180.0f * static_cast<float>(i) / parts);
            mesh->vertices.push_back(WithZ(way * 0.8f, 0));
            // Stretches the half disc over the whole texture: the rim begins at (1, 0), passes
            // (0.5, 1) and ends at (0, 0).
            mesh->uvs.push_back({0.5f + way.x / 2, way.y});
            // Rim point i is vertex i + 1, so the first triangle, at i = 1, is 0, 1, 2.
            if (i > 0) mesh->triangles.insert(mesh->triangles.end(), {0, i, i + 1});
        }
        GetComponent<MeshRenderer>()->mesh = mesh;
    }
};
REGISTER_COMPONENT(Fan);

// What the clip calls.
class Counter : public Component {
public:
    void Add() { GetComponent<WorldText>()->SetText(++count); }
    int count = 0;
    static void Describe(TypeBuilder<Counter>& t) {
        t.Base<Component>();
        // Makes Add known by name, so that data can call it.
        t.Operation<&Counter::Add>();
    }
};
REGISTER_COMPONENT(Counter);

// Puts a tree read from gallery.json in place of the canvas that UiTest made, and points GAME_DATA
// at the test's own folder for as long as a test runs.
class GalleryTest : public UiTest {
protected:
    void SetUp() override {
        // A skip here also skips the test's body, but TearDown still runs.
        if (!Screen::Open({.width = 540, .height = 1170, .hidden = true})) GTEST_SKIP() << "nothing can be drawn here";
        const auto folder = std::filesystem::path(__FILE__).parent_path() / "cases";
        std::string roots = folder;
        // The roots are joined with colons, the test's folder first.
        for (const auto& root : PackagedRoots()) roots += ":" + root;
        setenv("GAME_DATA", roots.c_str(), 1);
        // Has to follow setenv, and TearDown repeats it once the variable is gone.
        Files::FindPackagedAgain();
        const auto file = folder / "gallery.json";
        std::string problem;
        const auto json = ReadJson(Files::Read(file).bytes, &problem);
        // Leaves SetUp on a failure, before json is dereferenced below; the body of the test is
        // then not run.
        ASSERT_TRUE(json) << problem;
        Destroy(canvas->Object());
        root = BuildTree(*json, file);
        World::Get().Begin(*root, nullptr);
        list = root->FindChild("Screen/List")->GetComponent<ListView>();
        // Rows count from 1 for the player: index 0 reads "Row 1".
        list->SetUp(1000, {list, [this](int index) {
                               auto row = list->NewRow();
                               row->Object()->FindChild("Title")->GetComponent<Label>()->SetText(
                                   Format("Row {0:N0}", index + 1));
                               return row;
                           }});
    }
    void TearDown() override {
        unsetenv("GAME_DATA");
        Files::FindPackagedAgain();
    }
    Picture Look() {
        Frame();
        DrawFrame();
        // Taken before Screen::Show, since a buffer's content need not outlast its being shown.
        const Picture picture = Screen::Take();
        Screen::Show();
        return picture;
    }

    Ref<SceneObject> root;
    Ref<ListView> list;
};

TEST_F(GalleryTest, AllIsReadFromDataAndSeen) {
    Frames(80);
    // The counter tells how often the clip has called Add: once within 80 frames, twice within
    // 120.
    EXPECT_EQ(root->FindChild("World/Lamp/Count")->GetComponent<Counter>()->count, 1);
    Frames(40);
    EXPECT_EQ(root->FindChild("World/Lamp/Count")->GetComponent<Counter>()->count, 2) << "the clip's last event";

    const auto slider = root->FindChild("Screen/Slider")->GetComponent<Slider>();
    EXPECT_EQ(slider->Value(), 6);
    const Picture picture = Look();
    if (const char* file = std::getenv("LOOK")) std::ofstream(file, std::ios::binary) << WritePng(picture);

    const auto play = root->FindChild("Screen/Buttons/Play")->GetComponent<RectTransform>();
    // Nothing in this test ties the button to the slider; the tap has to reach it through what the
    // data binds.
    Tap(play->WorldCenter());
    EXPECT_FLOAT_EQ(slider->Value(), 0.9f);
}

}  // namespace
}  // namespace engine
