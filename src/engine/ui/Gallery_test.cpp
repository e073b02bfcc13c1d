// Draws every element and asks what a player would see of it. With LOOK=FILE.png in the environment the picture is
// kept, for eyes to judge.
#include <filesystem>
#include <fstream>

#include "engine/data/Files.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/scene/TreeReader.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiForTests.h"

namespace engine {
namespace {

// The four corners of an image in colours of their own.
class Colours : public Component, public ShapeChanger {
    void ChangeShape(std::vector<Corner>& corners, const Rect&) override {
        for (Corner& corner : corners)
            corner.tint = LerpBeyond(Lerp(Color::Red, Color::Green, corner.share.x), Color::Blue, corner.share.y);
    }
};
REGISTER_COMPONENT(Colours);

class GalleryTest : public UiTest {
protected:
    void SetUp() override {
        if (!Screen::Open({.width = 540, .height = 1170, .hidden = true})) GTEST_SKIP() << "nothing can be drawn here";
        const auto file = std::filesystem::path(__FILE__).parent_path() / "cases" / "gallery.json";
        std::string problem;
        const auto json = ReadJson(Files::Read(file).bytes, &problem);
        ASSERT_TRUE(json) << problem;
        Destroy(canvas->Object());
        root = BuildTree(*json, file);
        World::Get().Begin(*root, nullptr);
        list = root->FindChild("List")->GetComponent<ListView>();
        list->SetUp(1000, {list, [this](int index) {
                               auto row = list->NewRow();
                               row->Object()->FindChild("Title")->GetComponent<Label>()->SetText(
                                   Format("Row {0:N0}", index + 1));
                               return row;
                           }});
    }
    Picture Look() {
        Frame();
        DrawFrame();
        const Picture picture = Screen::Take();
        Screen::Show();
        return picture;
    }

    Ref<SceneObject> root;
    Ref<ListView> list;
};

TEST_F(GalleryTest, ElementsAreReadFromDataAndSeen) {
    const auto slider = root->FindChild("Slider")->GetComponent<Slider>();
    EXPECT_EQ(slider->Value(), 6);
    const Picture picture = Look();
    if (const char* file = std::getenv("LOOK")) std::ofstream(file, std::ios::binary) << WritePng(picture);

    const auto play = root->FindChild("Buttons/Play")->GetComponent<RectTransform>();
    Tap(play->WorldCenter());
    EXPECT_FLOAT_EQ(slider->Value(), 0.9f);
}

}  // namespace
}  // namespace engine
