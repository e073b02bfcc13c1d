/*
 * Checks the positions and sizes that layouts and fitters give to rectangles. The tests build a
 * small tree, set the fields of a layout or fitter, let it work through Frame or LayoutNow, and
 * compare the outcome with numbers worked out by hand. Where text decides the height, the label's
 * own preferred height serves as the measure.
 */
#include "engine/ui/Layout.h"

#include "engine/testing/UiForTests.h"
#include "engine/ui/Label.h"

namespace engine {
namespace {

class LayoutTest : public UiTest {
protected:
    Ref<RectTransform> AddChild(const Ref<RectTransform>& to, Vector2 size) {
        auto child = SceneObject::Make(std::to_string(to->Object()->ChildCount()), to->Object());
        child->AddComponent<RectTransform>()->SetSizeDelta(size);
        return child->GetComponent<RectTransform>();
    }
    // Left, top, width and height of each child, counted from the parent's upper left corner.
    static std::string Told(const Ref<RectTransform>& parent) {
        std::string text;
        // Corner 1 is the upper left one and y counts upwards, hence the minus sign for the top
        // below.
        const Vector2 corner = parent->Corners()[1];
        for (const auto& child : parent->Object()->Children()) {
            const auto rect = child->GetComponent<RectTransform>();
            const Vector2 place = rect->Corners()[1] - corner;
            text += Format("{0:0.#},{1:0.#} {2:0.#}x{3:0.#}; ", place.x, -place.y, rect->Width(), rect->Height());
        }
        return text;
    }
};

TEST_F(LayoutTest, RowsColumnsAndGrids) {
    const auto panel = MakeRect("panel", {540, 1170}, {400, 200});
    AddChild(panel, {50, 20});
    const auto hidden = AddChild(panel, {70, 20});
    const auto wide = AddChild(panel, {100, 40});
    hidden->Object()->SetActive(false);
    const auto row = panel->Object()->AddComponent<RowLayout>();
    row->padding = {.left = 10, .right = 20, .top = 5, .bottom = 5};
    row->spacing = 30;
    row->childAlignment = Alignment::MiddleCenter;
    EXPECT_EQ(row->Preferred(0), 10 + 50 + 30 + 100 + 20);
    Frame();
    hidden->Object()->SetActive(true);
    Destroy(hidden->Object());
    // The row needs 210 of 400 units and half of the rest goes before it: 10 + 95 = 105, then 105
    // + 50 + 30 = 185. In height each child is centred for itself: 5 + (190 - 20) / 2 = 90.
    EXPECT_EQ(Told(panel), "105,90 50x20; 185,80 100x40; ");

    // Room that is left goes to those that ask for it.
    row->controlWidth = true;
    row->expandHeight = row->controlHeight = true;
    const auto asks = wide->Object()->AddComponent<LayoutElement>();
    asks->preferredWidth = 60;
    asks->flexibleWidth = 1;
    panel->LayoutNow();
    // The first child asks for no width and gets 0. The other takes its 60 and all that is left:
    // 400 - 30 of padding - 30 of spacing = 340.
    EXPECT_EQ(Told(panel), "10,5 0x190; 40,5 340x190; ");

    Destroy(row);
    Frame();
    for (int i = 0; i < 3; ++i) AddChild(panel, {1, 1});
    const auto grid = panel->Object()->AddComponent<GridLayout>();
    grid->cellSize = {90, 50};
    grid->spacing = {20, 10};
    grid->childAlignment = Alignment::UpperCenter;
    grid->constraint = GridConstraint::FixedColumnCount;
    grid->constraintCount = 3;
    panel->LayoutNow();
    // Three cells and two gaps take 310 units, so (400 - 310) / 2 = 45 lie before them. The last
    // two cells keep to the same columns.
    EXPECT_EQ(Told(panel), "45,0 90x50; 155,0 90x50; 265,0 90x50; 45,60 90x50; 155,60 90x50; ");
}

TEST_F(LayoutTest, ABoxGrowsWithTheTextInItWithinOneFrame) {
    const auto box = MakeRect("box", {540, 1170}, {500, 10});
    box->SetPivot({0.5f, 1});
    const auto column = box->Object()->AddComponent<ColumnLayout>();
    column->padding = {.left = 20, .right = 20, .top = 30, .bottom = 30};
    column->spacing = 10;
    column->controlWidth = column->controlHeight = column->expandWidth = true;
    box->Object()->AddComponent<ContentFitter>()->verticalFit = FitMode::PreferredSize;
    const auto title = AddChild(box, {})->Object()->AddComponent<Label>();
    const auto text = AddChild(box, {})->Object()->AddComponent<Label>();
    title->SetText("Short");
    text->SetText("One line");
    Frame();
    const float oneLine = text->PreferredHeight(460);
    // The 70 are 30 above, 30 below and 10 between the labels; 460 is the box's width less its
    // padding.
    EXPECT_NEAR(box->Height(), 70 + 2 * oneLine, 0.01f);
    text->SetText("So long a text that it does not fit into a single line of this box, nor quite into two of them");
    // One call has to settle the width first, for the number of lines and so both heights follow
    // from it.
    box->LayoutNow();
    EXPECT_GE(text->LineCount(), 3);
    EXPECT_NEAR(text->Transform()->Height(), text->PreferredHeight(460), 0.01f);
    EXPECT_NEAR(box->Height(), 70 + oneLine + text->PreferredHeight(460), 0.01f);
}

TEST_F(LayoutTest, RatiosAreKept) {
    const auto around = MakeRect("around", {540, 1170}, {400, 200});
    const auto picture = AddChild(around, {10, 10});
    const auto fitter = picture->Object()->AddComponent<AspectFitter>();
    fitter->aspectRatio = 1;
    Frame();
    EXPECT_EQ(Told(around), "100,0 200x200; ");
    fitter->aspectMode = AspectMode::EnvelopeParent;
    Frame();
    // The square must cover the width of 400, so it sticks out by (400 - 200) / 2 = 100 above and
    // below.
    EXPECT_EQ(Told(around), "0,-100 400x400; ");
}

}  // namespace
}  // namespace engine
