// The scene "Widgets" as a player handles it. LOOK=folder writes a picture of each of its pages.
#include "engine/device/Device.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "ui/navigation/widgets/buttons/RateButton.h"
#include "ui/navigation/widgets/buttons/Tab.h"
#include "ui/navigation/widgets/layout/ScreenPlace.h"
#include "ui/navigation/widgets/lists/LoopListGridLayout.h"
#include "ui/navigation/widgets/lists/PagingManager.h"
#include "ui/navigation/widgets/lists/SnapScrollView.h"

namespace navigation {
namespace {

// Opens the scene anew for each test and drives it by pixels, as a finger would: Part finds an
// object by its path below the Canvas, PlaceOf gives the pixel at its centre, and Tap presses
// there. An object that is covered or scrolled away is therefore not reached by a Tap.
class WidgetsScene : public testing::Test {
protected:
    WidgetsScene() { app.drawsAll = false, app.RunSeconds(0.1); }
    // This runs before the members are destroyed, so it judges the errors logged up to the end of
    // the test, and not those of the app's own end.
    ~WidgetsScene() override { EXPECT_THAT(log.Texts(LogKind::Error), testing::IsEmpty()); }

    static Ref<SceneObject> Part(const std::string& path) {
        return engine::Scenes::Root("Widgets")->FindChild("Canvas/" + path);
    }
    static Vector2 PlaceOf(const Ref<SceneObject>& object) {
        const auto rect = object->GetComponent<RectTransform>();
        return PixelsOf(*rect, rect->Rect().Center());
    }
    void Tap(const Ref<SceneObject>& object) { app.Tap(PlaceOf(object)); }
    void OpenPage(const std::string& name) { Tap(Part("Segments/" + name)), app.RunSeconds(0.3); }
    void Press(EditKey key) { InputField::Feed(key), app.Step(); }
    // Moves in four equal steps with a frame after each, so that the scene sees a drag and not a
    // jump: {-200, 0} passes x = 220, 170, 120 and 70. The half second at the end lets the page
    // come to rest.
    void Swipe(Vector2 by) {
        const Vector2 from{270, 700};
        app.Press(from), app.Step();
        for (int i = 1; i <= 4; ++i) app.Move(from + by * (static_cast<float>(i) / 4)), app.Step();
        app.Release(), app.RunSeconds(0.5);
    }
    void Look(const std::string& name) {
        if (const char* folder = std::getenv("LOOK")) app.WritePicture(folder + ("/widgets-" + name + ".png"));
    }

    // The log stands before the app because members are made in this order: it already listens
    // while the scene is loaded, and it outlives the app.
    LogLines log;
    TestApp app{{.drawing = std::getenv("LOOK") != nullptr, .scene = "Widgets"}};
};

TEST_F(WidgetsScene, AFieldTakesAnyScriptAndDeletesWholeCharacters) {
    const auto field = Part("Controls/Rows/Search")->GetComponent<InputField>();
    std::vector<std::string> heard;
    field->OnChanged.Add(app.Owner(), [&](std::string text) { heard.push_back(text); });
    // No field has the focus yet, so this must reach none: the first text heard below is "Fu".
    app.Type("lost");
    Tap(field->Object());
    app.Type("Fu");
    app.Type("\u0308r 音楽");  // the dots come after their letter
    Look("typing");
    // Six of the seven find something to delete, as the u and its dots go together. The seventh
    // meets an empty field and must not be announced.
    for (int i = 0; i < 7; ++i) Press(EditKey::Backspace);
    EXPECT_THAT(heard, testing::ElementsAre("Fu", "Fu\u0308r 音楽", "Fu\u0308r 音", "Fu\u0308r ", "Fu\u0308r",
                                            "Fu\u0308", "F", ""));

    app.Type("Elise");
    // Delete takes the E, and Right puts the caret behind the l. The paste then goes in there
    // without its line break, and its tag is shown as plain characters.
    Press(EditKey::Home), Press(EditKey::Delete), Press(EditKey::Right);
    CopyToClipboard("<b>\n");
    Press(EditKey::Paste);
    EXPECT_EQ(field->textComponent->Text(), "l<b>ise");
    app.Tap(PixelsOf(*field->textComponent->Transform(), field->textComponent->Transform()->Rect().At({0, 0.5f})));
    EXPECT_EQ(field->CaretPosition(), 0);

    field->SetText("שלום עולם");  // from right to left
    Press(EditKey::Home);
    const float first = PlaceOf(field->caret->Object()).x;
    Press(EditKey::End);
    const float last = PlaceOf(field->caret->Object()).x;
    // Position 0 of a text from right to left lies at its right end, so Home has the greater x.
    // Taps at the two ends must give back 0 and 9, the number of characters.
    EXPECT_GT(first, last + 50);
    const float height = PlaceOf(field->Object()).y;
    app.Tap({first, height});
    EXPECT_EQ(field->CaretPosition(), 0);
    app.Tap({last, height});
    EXPECT_EQ(field->CaretPosition(), 9);

    field->SetText(std::string(200, 'w'));
    // The text is far wider than the field, so it has to be shifted for the caret to stay left of
    // the clear button.
    EXPECT_LT(PlaceOf(field->caret->Object()).x, PlaceOf(field->clearButton).x) << "the caret stays in sight";
    Tap(field->clearButton);
    EXPECT_EQ(field->Text(), "");
    EXPECT_TRUE(field->IsFocused());
    app.Tap({5, 5});
    EXPECT_FALSE(field->IsFocused());
}

TEST_F(WidgetsScene, FieldsKeepToTheirKind) {
    const auto number = Part("Controls/Rows/Number")->GetComponent<InputField>();
    Tap(number->Object());
    // The letter, the signs and the space are dropped, and of the ten digits the first six are
    // kept.
    app.Type("4a-8 2.1234567");
    Press(EditKey::Enter);
    EXPECT_EQ(number->Text(), "482123");
    EXPECT_FALSE(number->IsFocused());
    EXPECT_TRUE(number->errorMark->IsActive()) << "its answer to Enter";

    const auto password = Part("Controls/Rows/Paper/Field")->GetComponent<InputField>();
    // Six characters in seven bytes: there has to be one dot for each character.
    password->SetText("sécret");
    EXPECT_EQ(password->textComponent->Text(), "••••••");

    const auto area = Part("Controls/Rows/Paper/Area")->GetComponent<InputField>();
    Tap(area->Object());
    app.Type("The lamps are lovely, but the third song is far too quick for my thumbs.");
    // Here Enter does not end the typing as it did in the number field, and the characters after
    // it still arrive. The forty without a space must be broken to stay within the width.
    Press(EditKey::Enter);
    app.Type(std::string(40, 'm'));
    EXPECT_EQ(area->textComponent->LineCount(), 4);
    EXPECT_LE(area->textComponent->TextBounds().width, area->textComponent->Transform()->Width());
    Look("fields");
    app.Type(std::string(600, 'm'));
    EXPECT_EQ(CharacterCount(area->Text()), 500);
    // With the text cut off at 500 characters, the area must have moved along so that the caret is
    // still inside it.
    EXPECT_TRUE(
        area->GetComponent<RectTransform>()->Rect().Contains(area->Object()->ToLocal(area->caret->WorldCenter())));
}

TEST_F(WidgetsScene, ADropDownTellsOnlyANewChoice) {
    const auto choice = Part("Controls/Rows/Choice/DropDown")->GetComponent<Dropdown>();
    std::vector<int> heard;
    choice->OnChanged.Add(app.Owner(), [&](int index) { heard.push_back(index); });
    // The second tap on row 2 chooses what is already chosen. It closes the list like the others
    // but is not announced, so 2 is heard once.
    for (const int row : {2, 2, 0}) {
        Tap(choice->Object());
        app.RunSeconds(0.2);
        Look("drop-down");
        Tap(choice->Rows().at(row)->Object());
        EXPECT_FALSE(choice->IsOpen());
        EXPECT_EQ(choice->captionText->Text(), choice->Options()[row]);
    }
    EXPECT_THAT(heard, testing::ElementsAre(2, 0));

    Tap(choice->Object());
    Tap(Part("Controls/Rows/Search"));
    EXPECT_FALSE(choice->IsOpen());
    EXPECT_FALSE(InputField::Focused()) << "the tap beside it only closes it";

    choice->SetOptions(std::vector<std::string>(30, "Song"));
    // Row 29 can be tapped below without scrolling only if the list opens near row 28.
    choice->SetQuiet(28);
    Tap(choice->Object());
    Tap(choice->Rows()[29]->Object());
    EXPECT_EQ(choice->Value(), 29) << "a long list opens at what is chosen";
}

TEST_F(WidgetsScene, AGridOfThousandsKeepsItsFewItems) {
    OpenPage("Rows");
    Look("rows");
    Part("Rows")->GetComponent<ScrollView>()->SetVerticalPosition(0.4f);
    Look("more-rows");
    OpenPage("Grid");
    Look("grid");
    const auto grid = Part("Grid")->GetComponent<LoopListGridLayout>();
    const auto scroll = grid->GetComponent<ScrollView>();
    const auto cells = scroll->content->Object();
    const auto textOf = [&](int index) { return grid->ShownItem(index)->Object()->GetInChildren<Label>()->Text(); };
    const int objects = cells->ChildCount();
    EXPECT_LT(objects, 60);
    EXPECT_TRUE(Part("Grid/Arrow")->IsActive());
    // Position 1 is the top and 0 the end. The way down goes through the whole list, and the
    // number of children must not change, as the items are used again for other rows.
    for (const float place : {0.9999f, 0.5f, 0.1f, 0.0f}) scroll->SetVerticalPosition(place), app.RunSeconds(0.05);
    EXPECT_EQ(cells->ChildCount(), objects);
    EXPECT_EQ(textOf(9999), "10000");
    EXPECT_FALSE(grid->ShownItem(0));
    EXPECT_FALSE(Part("Grid/Arrow")->IsActive());

    app.Press({270, 700}), app.Step();
    app.Move({270, 650}), app.Step();
    EXPECT_TRUE(grid->IsDragging());
    app.Release(), app.Step();
    EXPECT_FALSE(grid->IsDragging());

    grid->InitScrollView(7, {app.Owner(), [](Ref<LoopListGridLayout>, LoopListGridLayout::Item item, int index) {
                                 item->Object()->GetInChildren<Label>()->SetText(index);
                             }});
    // Seven items in rows of four make two rows of 255 and a margin of 15, which is 525. Two more
    // make nine items, so a third row and 780.
    EXPECT_EQ(scroll->content->Height(), 2 * 255 + 15);
    const Vector2 fifth = PlaceOf(grid->ShownItem(4)->Object());
    // Both go in at index 1, so the item labelled "2" moves from index 2 to 4. It keeps its label,
    // as items that only move are not filled again, and it has to stand exactly where the fifth
    // stood.
    const auto added = grid->AddNewItem({1, 1});
    EXPECT_EQ(scroll->content->Height(), 3 * 255 + 15);
    EXPECT_EQ(textOf(4), "2");
    EXPECT_EQ(PlaceOf(grid->ShownItem(4)->Object()), fifth);
    // The second was put in at index 1 in front of the first, so removing it brings the first back
    // to 1. Eight items remain, and the last is the one labelled "6".
    grid->RemoveThisItem(added[1], 1);
    EXPECT_EQ(grid->ShownItem(1), added[0]);
    EXPECT_EQ(textOf(7), "6");
}

TEST_F(WidgetsScene, SmallButtonsDoWhatTheySay) {
    std::vector<std::string> opened;
    OpenAddressesWith([&](const std::string& address) { return opened.push_back(address), true; });
    const auto rate = Part("Controls/Rows/Ways")->GetInChildren<RateButton>();
    rate->url = "https://store.invalid/lampfall";
    rate->GetComponent<Button>()->Click();
    // Takes the function away again, since it refers to the local list.
    OpenAddressesWith({});
    EXPECT_THAT(opened, testing::ElementsAre(rate->url));

    OpenPage("Effects");
    Tap(Part("Effects/Weekly"));
    EXPECT_TRUE(Part("Effects/Weekly")->GetComponent<Tab>()->isSelected);
    EXPECT_FALSE(Part("Effects/Daily")->GetComponent<Tab>()->isSelected);
    EXPECT_TRUE(Part("Effects/Video/Old")->IsActive() && !Part("Effects/Video/New")->IsActive());
}

TEST_F(WidgetsScene, PagesFollowSwipes) {
    OpenPage("Effects");
    app.RunSeconds(0.6);
    Look("effects");
    const auto pages = Part("Effects/Pages")->GetComponent<SnapScrollView>();
    // Otherwise the pages could turn by themselves between the swipes.
    pages->autoScroll = false;
    const struct {
        Vector2 swipe;
        bool allowNext;
        int page;
    } cases[] = {
        {{-12, 0}, true, 1},   {{20, 0}, true, 1},   {{21, 0}, true, 0},   {{200, 0}, true, 0},  {{-40, 200}, true, 0},
        {{-200, 0}, false, 0}, {{-200, 0}, true, 1}, {{-200, 0}, true, 2}, {{-200, 0}, true, 2}, {{200, 0}, false, 1},
    };
    // Each case goes on from the page where the one before it ended, so their order matters. To
    // the right, 20 pixels stay on page 1 and 21 go back to 0. A swipe that is mainly upright
    // changes nothing, and neither does one beyond the first or last page. Without allowNext the
    // way on is closed, but the way back is open.
    for (const auto& c : cases) {
        pages->allowNext = c.allowNext;
        Swipe(c.swipe);
        EXPECT_EQ(pages->progress, c.page) << "case " << &c - cases;
    }
    EXPECT_EQ(pages->GetCurrentPageName(), "Second");
    EXPECT_NEAR(PlaceOf(Part("Effects/Pages/Second")).x, 270, 0.01);
    EXPECT_EQ(Part("Effects/Dots")->GetAllInChildren<PagingIndicator>().size(), 3u);

    std::vector<int> heard;
    pages->OnPageChanged.Add(app.Owner(), [&](int page) { heard.push_back(page); });
    // The cases ended on page 1, so the first call changes nothing and is not heard. The second is
    // heard as 0, and the automatic scroll then goes on to 1 and 2.
    pages->SetPage(1, 0), pages->SetPage(0, 0);
    pages->autoScroll = true;
    app.RunSeconds(12);
    EXPECT_THAT(heard, testing::ElementsAre(0, 1, 2));

    pages->SetLock(true);
    Swipe({200, 0});
    EXPECT_EQ(pages->progress, 2);
    pages->SetLock(false);
    app.Press({270, 700}), app.Step();
    app.Move({300, 700}), app.Step();
    // Losing the focus has to end the drag like a release: 30 pixels to the right are more than
    // 20, so page 2 gives way to 1.
    pages->OnFocusApp(false);  // the finger is never seen to leave
    app.RunSeconds(0.5);
    EXPECT_EQ(pages->progress, 1);
    app.Release();
}

}  // namespace
}  // namespace navigation
