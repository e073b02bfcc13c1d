/*
 * Checks the order, the ending and the failures of UIProgressManager with three recording steps.
 * Each step writes its number to shown and keeps its callback, so a test decides when it answers;
 * the end adds "all" or "stopped".
 */
#include "ui/navigation/RuntimeData.h"

namespace navigation {
namespace {

struct Step : Tracked, IUIProgress {
    Step(int order, std::string& shown) : order(order), shown(shown) {}
    int Order() const override { return order; }
    std::string Name() const override { return ToText(order); }
    void OnProgress(Callback<bool> callback) override {
        shown += Name() + " ";
        next = callback;
        // Thrown after the step has been recorded, so a failing step still appears in shown.
        if (fails) throw std::runtime_error("as planned");
    }
    bool fails = false;
    int order;
    std::string& shown;
    Callback<bool> next;
};

struct UIProgress : testing::Test, Tracked {
    UIProgress() {
        // Added out of order on purpose, so that 1 3 5 can only come from sorting.
        for (auto* step : {&five, &one, &three}) queue.AddUIProgress(step);
    }
    void Run() {
        queue.ExecuteAllUIProgress({this, [this](bool isWhole) { shown += isWhole ? "all" : "stopped"; }});
    }
    std::string shown;
    UIProgressManager queue;
    Step five{5, shown}, one{1, shown}, three{3, shown};
};

TEST_F(UIProgress, StepsComeInTheirOrderEachWhenTheLastIsDone) {
    Run();
    // Ignored, since the first sequence is still running.
    Run();
    EXPECT_EQ(shown, "1 ");
    one.next(true);
    // Repeated answer: it must not skip step 3.
    one.next(true);
    EXPECT_EQ(shown, "1 3 ");
    three.next(true);
    five.next(true);
    EXPECT_EQ(shown, "1 3 5 all");
    EXPECT_FALSE(queue.IsProgressing);
}

TEST_F(UIProgress, EndsWhenAStepSaysSoAndWhenItIsStopped) {
    Run();
    one.next(false);
    EXPECT_EQ(std::exchange(shown, ""), "1 stopped");
    Run();
    queue.StopAllUIProgress();
    one.next(true);
    // Neither "all" nor "stopped" follows, as stopping does not call the end callback.
    EXPECT_EQ(shown, "1 ");
    EXPECT_FALSE(queue.IsProgressing);
    for (auto* step : {&five, &one, &three}) queue.RemoveUIProgress(step);
    Run();
    // The "1 " is left from before; an empty queue ends at once as whole.
    EXPECT_EQ(shown, "1 all");
}

TEST_F(UIProgress, GoesOnAfterAStepThatFails) {
    LogLines lines;
    one.fails = five.fails = true;
    Run();
    // Step 1 never answered; its failure alone brought step 3.
    EXPECT_EQ(shown, "1 3 ");
    three.next(true);
    EXPECT_EQ(shown, "1 3 5 all");
    EXPECT_EQ(lines.Count("as planned"), 2);
}

}  // namespace
}  // namespace navigation
