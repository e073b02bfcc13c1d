/*
 * Opens the popup with two rewards and follows it to its end: one is claimed, the other passed
 * over with the back key. The callbacks write into one string, so their order is checked along
 * with their number. A second opening, without rewards, must close by itself.
 */
#include "results/SingleRewardPopup.h"

#include "engine/testing/TestApp.h"
#include "engine/ui/Label.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace results {
namespace {

TEST(SingleRewardPopup, ShowsOneRewardAfterTheOther) {
    TestApp app;
    Instantiate("services/view_stack");
    std::string heard;
    std::vector<Ref<Image>> covers;
    const auto say = [&](const std::string& what) {
        // The word is captured by copy, because the parameter is gone when the callback runs.
        return Callback<>(app.Owner(), [&heard, what] { heard += what + " "; });
    };
    const Callback<Ref<Image>> draw(app.Owner(), [&](const Ref<Image>& cover) { covers.push_back(cover); });
    const Callback<bool> end(app.Owner(), [&](bool result) { heard += result ? "true" : "false"; });

    RewardPopupModel model{.ResultAction = end, .ClaimAction = say("claimed"), .CloseAction = say("closed")};
    model.Rewards = {{.Title = "A song", .GetCoverImageAction = draw},
                     {.Title = "A theme", .GetCoverImageAction = draw}};
    const auto views = navigation::SV_Root::Instance();
    const auto open = [&](const RewardPopupModel& data) {
        views->LoadPopup(navigation::PopupID::SingleRewardPopup, data);
        app.RunSeconds(1);
        return views->top.As<SingleRewardPopup>();
    };

    const auto popup = open(model);
    const auto title = popup->Object()->FindChild("Box/Title")->GetComponent<Label>();
    EXPECT_EQ(title->Text(), "A song");
    popup->OnClickClaim();
    EXPECT_EQ(title->Text(), "A theme");
    ASSERT_EQ(covers.size(), 2u);
    // Claiming destroyed the first copy of the cover, so the reference kept from its draw callback
    // has become empty.
    EXPECT_FALSE(covers[0]) << "its picture may still come";
    EXPECT_TRUE(covers[1]);
    popup->OnKeyBack();
    // The model was emptied on closing, so this adds neither a second "claimed" nor a second
    // "false" to the string.
    popup->OnClickClaim();  // too late
    app.RunSeconds(1);
    EXPECT_FALSE(views->HavePopup());
    EXPECT_EQ(heard, "claimed closed false");

    // The second that open waits is enough for the popup to show, find nothing and leave the top
    // of the stack.
    EXPECT_FALSE(open({})) << "nothing to show";
}

}  // namespace
}  // namespace results
