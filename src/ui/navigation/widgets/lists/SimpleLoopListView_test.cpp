/*
 * Builds a canvas, a view 300 high and a pool of four rows by hand, then drives the list through
 * Init, SetCount and the position of its content. The active rows are written out as name@y, which
 * checks binding and placing in one comparison, and a counter tells whether the binder has run.
 */
#include "ui/navigation/widgets/lists/SimpleLoopListView.h"

#include "engine/base/Format.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Canvas.h"

namespace navigation {
namespace {

TEST(SimpleLoopListView, AFixedPoolShowsWhatIsInSight) {
    TestApp game;
    const auto make = [](const char* name, const Ref<SceneObject>& parent) {
        const auto rect = SceneObject::Make(name, parent)->AddComponent<RectTransform>();
        rect->SetAnchors({0.5f, 1});
        rect->SetPivot({0.5f, 1});
        return rect;
    };
    const auto canvas = SceneObject::Make("Canvas", game.Owner());
    canvas->AddComponent<Canvas>();
    const auto view = make("View", canvas);
    view->SetHeight(300);
    // Inactive while the fields are filled, because OnEnable uses scrollRect at once.
    view->Object()->SetActive(false);
    const auto list = view->Object()->AddComponent<SimpleLoopListView>();
    list->scrollRect = view->Object()->AddComponent<ScrollView>();
    // One object plays all three parts, so the height the list sets is also what the view scrolls
    // over.
    list->scrollRect->content = list->content = list->itemParent = make("Content", view->Object());
    list->itemPrefab = make("Row", game.Owner())->Object();
    list->itemPrefab->AddComponent<SimpleLoopListView::SItem>();
    // Two rows of 150 fill the view, and two more are spare.
    list->poolObjectNumber = 4;
    view->Object()->SetActive(true);

    int bound = 0;
    const SimpleLoopListView::Binder bind(list, [&](int index, const Ref<SimpleLoopListView::SItem>& row) {
        row->Object()->SetName(ToText(index));
        ++bound;
    });
    const auto shown = [&] {
        // A frame has to pass for moved content to reach OnScrolled.
        game.Step();
        std::string rows;
        for (const auto& row : list->Rows()) {
            if (row->Object()->IsActive())
                rows += Format("{0}@{1} ", row->Object()->Name(), int(row->rectTransform()->AnchoredPosition().y));
        }
        return rows;
    };
    list->Init(3, bind);
    EXPECT_EQ(shown(), "0@0 1@-150 2@-300 ");
    EXPECT_EQ(list->itemParent->Height(), 450);

    list->Init(500, bind);
    // Leaves out what Init has bound, so that only scrolling counts.
    bound = 0;
    list->content->SetAnchoredPosition({0, 299});
    EXPECT_EQ(shown(), "0@0 1@-150 2@-300 3@-450 ");
    EXPECT_EQ(bound, 0);
    // One unit further, (300 - 150) / 150 reaches 1 and row 0 is given up.
    list->content->SetAnchoredPosition({0, 300});
    EXPECT_EQ(shown(), "1@-150 2@-300 3@-450 4@-600 ");
    list->SetCount(600);
    EXPECT_EQ(shown(), "1@-150 2@-300 3@-450 4@-600 ");
    list->SetCount(500);
    list->scrollRect->SetVerticalPosition(0);
    // 500 rows are 75000 high and the view takes 300, so the offset is 74700 and the first row
    // (74700 - 150) / 150 = 497. The fourth pool row would be number 500 and stays inactive.
    EXPECT_EQ(shown(), "497@-74550 498@-74700 499@-74850 ");
    // The second Init has made no further rows.
    EXPECT_EQ(list->itemParent->Object()->ChildCount(), 4);

    list->Init(20, bind);
    EXPECT_EQ(shown(), "0@0 1@-150 2@-300 3@-450 ");
    list->Init(0, bind);
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(list->itemParent->Height(), 0);
}

}  // namespace
}  // namespace navigation
