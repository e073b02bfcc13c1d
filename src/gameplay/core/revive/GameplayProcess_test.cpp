/*
 * Runs the loss handler on links that append their names to one shared string, so each check
 * compares who was called and in what order. A link stops the chain by dealing with the context or
 * hands it on with PassOn, and two switches make one throw, while executing or while its priority
 * is read.
 */
#include "gameplay/core/revive/GameplayProcess.h"

namespace gameplay {
namespace {

std::string heard;

class Link : public GameplayProcess<OnLoseProcessContext> {
public:
    Link(std::string name, int priority, bool deals) : GameplayProcess(priority), name(std::move(name)), deals(deals) {}
    int Priority() const override {
        return isBroken ? throw std::runtime_error("broken") : GameplayProcess::Priority();
    }
    void Execute(const OnLoseProcessContext& context) override {
        if (name == "visual" && context.CanContinue) throw std::runtime_error("no board");
        heard += name + " ";
        if (!deals) PassOn(context);
    }
    void Dispose() override { heard += "-" + name + " "; }

    std::string name;
    bool deals;
    bool isBroken = false;
};

TEST(GameplayProcess, TheHighestPriorityThatDealsWithItEndsTheChain) {
    heard.clear();
    Link visual("visual", -100, true), never("never", -100, true), tutorial("tutorial", 100, false),
        mechanic("mechanic", 10, false);
    // visual and never both have -100, and the stable sort leaves visual first because it was
    // given first.
    GameplayOnLoseProcessHandler handler({&visual, &never, nullptr, &tutorial, &mechanic});
    EXPECT_TRUE(handler.Execute({}));
    EXPECT_EQ(std::exchange(heard, ""), "tutorial mechanic visual ");
    mechanic.deals = true;
    handler.Execute({});
    EXPECT_EQ(std::exchange(heard, ""), "tutorial mechanic ");

    // Whoever asks has to know that nobody has dealt with it.
    mechanic.deals = false;
    EXPECT_FALSE(handler.Execute({.CanContinue = true}));
    mechanic.isBroken = true;
    EXPECT_FALSE(handler.Execute({}));
    heard.clear();

    handler.Dispose();
    EXPECT_FALSE(handler.Execute({}));
    // Disposal follows the order given, not the priorities.
    EXPECT_EQ(heard, "-visual -never -tutorial -mechanic ");
}

}  // namespace
}  // namespace gameplay
