/*
 * Drives a scroll view and the list on top of it with wheel, finger and calls, and checks where
 * the content and the rows come to lie after some frames. ScrollTest sets up a view of 1000 units
 * over a content of 3000; ListTest adds two row templates and a list to the same view. The
 * provider notes each index that it is asked for, so the tests can tell rows that were made from
 * rows that were merely kept.
 */
#include "engine/ui/ListView.h"

#include "engine/testing/UiForTests.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"

namespace engine {
namespace {

class ScrollTest : public UiTest {
protected:
    // 500 x 1000, in the middle of the screen.
    ScrollTest() {
        // It covers 290 to 790 across and 670 to 1670 upwards, which decides whether a point in
        // the tests hits it.
        view = MakeRect("view", {540, 1170}, {500, 1000});
        view->Object()->AddComponent<Image>();
        view->Object()->AddComponent<RectMask>();
        scroll = view->Object()->AddComponent<ScrollView>();
        content = SceneObject::Make("content", view->Object())->AddComponent<RectTransform>();
        // Hung from the view's upper edge, so the content's y is the distance scrolled, from 0 to
        // 3000 - 1000 = 2000.
        content->SetAnchors({0, 1}, {1, 1});
        content->SetPivot({0.5f, 1});
        content->SetSizeDelta({0, 3000});
        scroll->content = content;
    }
    float Gone() const { return content->AnchoredPosition().y; }

    Ref<RectTransform> view, content;
    Ref<ScrollView> scroll;
};

TEST_F(ScrollTest, TheWheelMovesWhatItPointsAt) {
    const auto turn = [&](Vector2 at, std::initializer_list<float> turns) {
        for (const float notches : turns) {
            Frame();
            ScrollView::TurnWheel(at, notches);
        }
        for (int i = 0; i < 30; ++i) Frame();
        return Gone();
    };
    // Three notches of 240 each, with only one frame between them. The next turn points outside
    // the view and changes nothing; the last would go far beyond the start and ends at 0.
    EXPECT_NEAR(turn({540, 1170}, {-1, -1, -1}), 720, 0.1) << "quick turns add up";
    EXPECT_NEAR(turn({100, 100}, {-1}), 720, 0.1);
    EXPECT_NEAR(turn({540, 1170}, {50}), 0, 0.1);
}

TEST_F(ScrollTest, PositionsAreSharesOfTheWay) {
    Frame();
    std::vector<float> told;
    scroll->OnScrolled.Add(scroll, [&](Vector2 position) { told.push_back(position.y); });
    EXPECT_EQ(scroll->VerticalPosition(), 1);
    scroll->SetVerticalPosition(0.25f);
    // Position 1 is the start and 0 the end, so 0.25 means 0.75 * 2000.
    EXPECT_EQ(Gone(), 1500);
    scroll->SetVerticalPosition(0);
    Frame();
    // Two changes before one frame are told once, with the last position.
    EXPECT_EQ(told, std::vector<float>{0});
    EXPECT_EQ(Gone(), 2000);
    scroll->SetVerticalPosition(NAN);
    EXPECT_EQ(Gone(), 2000);
    // Shorter than the view, so there is no way to go, and whatever is set reads as 1.
    content->SetHeight(700);
    for (const float position : {0.5f, NAN, 0.0f}) {
        scroll->SetVerticalPosition(position);
        EXPECT_EQ(Gone(), 0);
        EXPECT_EQ(scroll->VerticalPosition(), 1);
    }
}

TEST_F(ScrollTest, AFingerTakesTheContentAlongAndThrowsIt) {
    const auto button = MakeRect("button", {540, 1170}, {400, 200}, content->Object());
    button->Object()->AddComponent<Image>();
    int clicks = 0;
    button->Object()->AddComponent<Button>()->OnClick.Add(button, [&] { ++clicks; });
    Frame();
    Tap({540, 1170});
    EXPECT_EQ(clicks, 1);
    Drag({540, 1170}, {545, 1180}, 2);  // a finger is never quite still
    Finger(FingerReport::Up, {545, 1180});
    Frame();
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(Gone(), 0);

    Drag({540, 1170}, {540, 1470}, 10);
    // Ten steps of 30 make 300, less the first one.
    EXPECT_NEAR(Gone(), 270, 1);  // what the first step needed to take over is not made up
    Finger(FingerReport::Up, {540, 1470});
    Frame();
    EXPECT_EQ(clicks, 2);
    const float released = Gone();
    Frames(200);
    EXPECT_GT(Gone(), released + 300);
    const float rested = Gone();
    Frames(10);
    EXPECT_EQ(Gone(), rested);

    // Pulled beyond its start it gives way, and springs back without a swing.
    scroll->SetVerticalPosition(1);
    Drag({540, 1570}, {540, 870}, 5);
    EXPECT_LT(Gone(), -100);
    EXPECT_GT(Gone(), -500);
    Finger(FingerReport::Up, {540, 870});
    float lowest = 0;
    for (int i = 0; i < 120; ++i) {
        Frame();
        // The furthest that the content gets past its start on the way back; a swing would make it
        // greater than 0.
        if (i > 5) lowest = std::max(lowest, Gone());
    }
    EXPECT_NEAR(Gone(), 0, 0.01f);
    EXPECT_NEAR(lowest, 0, 0.01f);
}

TEST_F(ScrollTest, AFingerThatIsStillThereWhenItIsHiddenDoesNotKeepIt) {
    Drag({540, 1170}, {540, 870}, 5);  // pulled beyond its start
    view->Object()->SetActive(false);
    // The finger is lifted while the view is inactive, so the drag has to end without its report.
    Finger(FingerReport::Up, {540, 870});
    Frame();
    view->Object()->SetActive(true);
    Frames(60);
    EXPECT_NEAR(Gone(), 0, 0.01f);
    Drag({540, 1170}, {540, 1470}, 10);
    EXPECT_GT(Gone(), 200);
}

class ListTest : public ScrollTest {
protected:
    ListTest() {
        // Both are inactive, as FindTemplate demands. "small" comes first, so unseen rows are
        // guessed at 100, which is wrong for the tall ones.
        for (const auto& [name, height] : {std::pair{"small", 100.0f}, std::pair{"tall", 250.0f}}) {
            const auto row = SceneObject::Make(name, content->Object());
            row->SetActive(false);
            const auto rect = row->AddComponent<RectTransform>();
            rect->SetAnchors({0, 1}, {1, 1});
            rect->SetSizeDelta({0, height});
        }
        list = view->Object()->AddComponent<ListView>();
    }
    void MakeList(int count) {
        list->SetUp(count, {list, [this](int index) {
                                asked.push_back(index);
                                return list->NewRow(index % 3 == 0 ? "tall" : "small");
                            }});
    }
    // Pixels from the view's upper edge to the row's.
    float Top(int index) const {
        const auto row = list->ShownRow(index);
        // A row out of sight gives NAN, which fails a comparison by EXPECT_EQ or EXPECT_NEAR.
        return row ? view->Corners()[1].y - row->GetComponent<RectTransform>()->Corners()[1].y : NAN;
    }

    Ref<ListView> list;
    std::vector<int> asked;
};

TEST_F(ListTest, OnlyRowsInSightAreMade) {
    list->RefreshShown();  // harmless before it is set up
    list->GoTo(5);
    EXPECT_EQ(list->Count(), 0);
    MakeList(10000);
    // Heights of 250, 100, 100 and so on put row 6 at 900 and row 7 at 1150, below the view's
    // 1000.
    EXPECT_EQ(asked, (std::vector{0, 1, 2, 3, 4, 5, 6}));
    EXPECT_EQ(Top(3), 450);
    Frames(3);
    EXPECT_EQ(asked.size(), 7u);

    list->GoTo(7000, 50);
    EXPECT_EQ(Top(7000), 50);
    EXPECT_LT(asked.size(), 20u);
    // The two templates count among these children.
    EXPECT_LT(content->Object()->ChildCount(), 14);  // rows are used again
    list->ShownRow(7000)->isInitialised = true;

    // Scrolled up to unknown rows, whose heights are other than guessed: those in sight stay under the finger.
    Drag({540, 1370}, {540, 1350}, 1);
    const float before = Top(7000);
    for (int i = 1; i <= 20; ++i) {
        Finger(FingerReport::Move, {540, 1350.0f - 20 * static_cast<float>(i)});
        Frame();
        // Row 6999 is tall but guessed at 100: unless the content is shifted by the 150 between,
        // this row would jump as that one appears.
        if (list->ShownRow(7000)) EXPECT_NEAR(Top(7000), before + 20 * static_cast<float>(i), 0.5f);
    }
    Finger(FingerReport::Up, {540, 950});
    Frame();

    // The glide crosses some 700000 units, so it leaves the shown rows behind within a frame and
    // Fill has to find its anchor by place.
    list->GoTo(20, 0, 0.5f);
    Frames(40);
    EXPECT_NEAR(Top(20), 0, 0.1f);
    list->GoTo(9999);
    // The last row cannot reach the upper edge, so the list rests at its end.
    EXPECT_EQ(scroll->VerticalPosition(), 0);
    ASSERT_TRUE(list->ShownRow(9999));
    list->SetCount(3);
    EXPECT_EQ(list->ShownRows().size(), 3u);
    // The three rows take 450 units and fit the view, so the list is back at its start.
    EXPECT_EQ(scroll->VerticalPosition(), 1);
}

TEST_F(ListTest, KeepsItsPlaceWhileARowGrows) {
    MakeList(100);
    list->GoTo(10, -30);
    const float top = Top(10), next = Top(11);
    const auto growing = list->ShownRow(10)->GetComponent<RectTransform>();
    for (int i = 1; i <= 10; ++i) {
        growing->SetHeight(100 + 20 * static_cast<float>(i));
        Frame();
        // Row 10 starts 30 above the view's edge and is the first in sight, so it is the anchor:
        // its upper edge stays and the growth pushes row 11 down.
        ASSERT_NEAR(Top(10), top, 0.01f);
        ASSERT_NEAR(Top(11), next + 20 * static_cast<float>(i), 0.01f);
    }
    EXPECT_EQ(std::ranges::count_if(content->Object()->Children(), [](const auto& row) { return row->IsActive(); }),
              std::ssize(list->ShownRows()))
        << "rows that were pushed out of sight go on showing";
    const float place = Top(12);
    list->SetCount(200);
    // Row 10 is asked for again and gets the very object it had, still 300 high. Another small one
    // would pull row 12 up by 200.
    EXPECT_NEAR(Top(12), place, 0.01f);
    list->SetCount(200, true);
    EXPECT_EQ(Top(0), 0);
}

}  // namespace
}  // namespace engine
