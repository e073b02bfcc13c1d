#include "assets/loading/Resources2.h"

#include "engine/testing/FrameForTests.h"

namespace assets {
namespace {

struct Listener : Tracked {
    std::string heard;
};

TEST(Resources2, AnswersAfterTheCallWithWhatIsPackagedOrAnError) {
    const auto folder = testing::TempDir() + "resources2/";
    Files::KeepIn(folder);
    FrameForTests frame;
    Listener listener;
    const auto note = [&](std::string text) { listener.heard += text; };
    auto request = Resources2::Load_Resources<std::string>("no such text").Set_OnComplete({&listener, note});
    request.Set_OnError({&listener, [&](std::string) { listener.heard += "failed"; }});
    EXPECT_FALSE(request.isDone());
    frame.Step();
    frame.Step();
    EXPECT_TRUE(request.isDone());
    EXPECT_EQ(listener.heard, "failed");
    Files::KeepIn("");
}

}  // namespace
}  // namespace assets
