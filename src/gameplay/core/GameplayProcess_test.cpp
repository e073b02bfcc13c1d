/*
 * Runs a loss through a chain of links that write their names into one shared string, so that the
 * order of the calls can be compared as text.
 */
#include "gameplay/core/GameplayProcess.h"

namespace gameplay {
namespace {

std::string heard;

class Link : public GameplayProcess<OnLoseProcessContext> {
public:
    Link(std::string name, int priority, bool deals) : GameplayProcess(priority), name(std::move(name)), deals(deals) {}
    void Execute(const OnLoseProcessContext& context) override {
        heard += name + " ";
        // A link that deals with the loss ends the chain by not passing it on.
        if (!deals) PassOn(context);
    }
    void Dispose() override { heard += "-" + name + " "; }

    std::string name;
    bool deals;
};

TEST(GameplayProcess, TheHighestPriorityThatDealsWithItEndsTheChain) {
    heard.clear();
    Link visual("visual", -100, true), never("never", -100, true), tutorial("tutorial", 100, false),
        mechanic("mechanic", 10, false);
    // The null is dropped. Visual and never share a priority, so the one given first comes first.
    GameplayOnLoseProcessHandler handler({&visual, &never, nullptr, &tutorial, &mechanic});
    EXPECT_TRUE(handler.Execute({}));
    EXPECT_EQ(std::exchange(heard, ""), "tutorial mechanic visual ");
    // Changed between two runs: the chain now ends one link earlier.
    mechanic.deals = true;
    handler.Execute({});
    EXPECT_EQ(std::exchange(heard, ""), "tutorial mechanic ");
    handler.Dispose();
    EXPECT_FALSE(handler.Execute({}));
    // Links are disposed in the order they were given, not by priority.
    EXPECT_EQ(heard, "-visual -never -tutorial -mechanic ");
}

}  // namespace
}  // namespace gameplay
