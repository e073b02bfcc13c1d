/*
 * Sets up real controls on a test canvas, works them by setters and by simulated taps and drags,
 * and compares the notices they raise with the expected ones, order included.
 */
#include "engine/ui/Toggle.h"

#include "engine/testing/UiForTests.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"

namespace engine {
namespace {

using ControlTest = UiTest;

TEST_F(ControlTest, TogglesTellOfChangesOnlyAndOneOfAGroupIsOn) {
    std::string heard;
    const auto group = canvas->Object()->AddComponent<ToggleGroup>();
    std::vector<Ref<Toggle>> tabs;
    for (int i = 0; i < 3; ++i) {
        const auto rect = MakeRect(std::to_string(i), {100.0f + 200 * static_cast<float>(i), 100}, {100, 100});
        rect->Object()->AddComponent<Image>();
        tabs.push_back(rect->Object()->AddComponent<Toggle>());
        tabs.back()->SetGroup(group);
        tabs.back()->OnChanged.Add(rect, [&heard, i](bool on) { heard += std::to_string(i) + (on ? "+ " : "- "); });
    }
    // Hands over what was heard and empties it, so each check covers only what came since the one
    // before.
    const auto told = [&] { return std::exchange(heard, ""); };
    tabs[0]->SetQuiet(true);
    EXPECT_EQ(told(), "");
    tabs[0]->Set(true);
    EXPECT_EQ(told(), "");
    // Tab 1 has its place at 100 + 200 * 1 = 300. The tab that goes off tells before the one that
    // was tapped.
    Tap({300, 100});
    EXPECT_EQ(told(), "0- 1+ ");
    Tap({300, 100});
    EXPECT_EQ(told(), "");
    EXPECT_EQ(group->ActiveToggle(), tabs[1]);
    group->allowSwitchOff = true;
    Tap({300, 100});
    EXPECT_EQ(told(), "1- ");
    EXPECT_FALSE(group->ActiveToggle());
}

TEST_F(ControlTest, SlidersFollowTheFingerAndKeepToTheirRange) {
    const auto rect = MakeRect("slider", {540, 500}, {400, 40});
    rect->Object()->AddComponent<Image>();
    const auto slider = rect->Object()->AddComponent<Slider>();
    const auto handle = SceneObject::Make("handle", rect->Object())->AddComponent<RectTransform>();
    slider->handleRect = handle;
    std::vector<float> told;
    slider->OnChanged.Add(slider, [&](float value) { told.push_back(value); });
    slider->SetRange(0, 10);
    slider->SetWholeNumbers(true);
    slider->Set(3.4f);
    // 99 is cut to the upper end, 10, without a notice, and NAN then leaves the value as it is.
    slider->SetQuiet(99);
    slider->Set(NAN);
    EXPECT_EQ(slider->Value(), 10);
    EXPECT_EQ(told, std::vector<float>{3});
    // The slider reaches from 340 to 740. The press at 540 is half of it, so 5; 400 is 60 / 400 =
    // 0.15, so 1.5, rounded to 2. The handle then stands at 340 + 0.2 * 400 = 420.
    Drag({540, 500}, {400, 900}, 1);
    EXPECT_EQ(told, (std::vector<float>{3, 5, 2}));  // 1.5 goes to the even neighbour
    EXPECT_FLOAT_EQ(handle->Object()->Position().x, 420);
}

}  // namespace
}  // namespace engine
