/*
 * Tests the sequence and its view through the project's container, with processes that the test
 * ends by hand. Start gathers progress, completion and failure in one string, told, so that one
 * comparison checks their order and number together. Game time is moved on to bring about
 * time-outs.
 */
#include "app/loading/LoadingProcessSequence.h"

#include "app/loading/LoadingProcessView.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/testing/TestApp.h"

namespace app {
namespace {

// Reports only when the test tells it to, or when it is cancelled.
struct HandProcess : ILoadingProcess {
    // 0 leaves the limit to the sequence, which Start builds with 10 seconds.
    explicit HandProcess(float limit = 0) : limit(limit) {}
    std::string ProcessName() const override { return "Hand"; }
    float TimeOutSeconds() const override { return limit; }
    void StartProcess() override { Status = ProcessStatus::InProgress; }
    void CancelProcess() override {
        Status = ProcessStatus::Failed;
        // A time-out calls this too, so the sequence hears a failure while it is already giving up
        // on the process.
        OnFailed.Raise("cancelled");
    }
    float limit;
};

class LoadingSequence : public testing::Test {
protected:
    Shared<ILoadingProcess> Start(const LoadingProcessSequence::Processes& processes) {
        const auto sequence = container->Resolve<LoadingProcessBuilder>()->AddProcesses(processes).BuildSequence(10);
        sequence->OnProgress.Add(game.Owner(), [this](float share) { told += Format("{0} ", share); });
        sequence->OnComplete.Add(game.Owner(), [this] { told += "done "; });
        sequence->OnFailed.Add(game.Owner(), [this](std::string error) { told += error; });
        sequence->StartProcess();
        return sequence;
    }

    TestApp game;
    LogLines lines;
    Ref<Container> container = LifetimeScope::ProjectScope()->GetContainer();
    Shared<HandProcess> a = MakeShared<HandProcess>(), b = MakeShared<HandProcess>(3), c = MakeShared<HandProcess>(),
                        d = MakeShared<HandProcess>(ILoadingProcess::NoLimit);
    std::string told;
};

TEST_F(LoadingSequence, GoesOnAfterFailuresAndTimeOutsAndCountsEachOnce) {
    Start({a, b, c, d});  // nobody keeps it
    a->OnFailed.Raise("broken");
    game.Step();
    // a has ended and b is half done: (1 + 0.5) / 4 = 0.375.
    b->OnProgress.Raise(0.5f);
    // b has 3 seconds: 2.9 leave it running, and 0.2 more end it and start c.
    game.RunSeconds(2.9);
    EXPECT_EQ(c->Status, ProcessStatus::NotStarted);
    game.RunSeconds(0.2);
    EXPECT_EQ(b->Status, ProcessStatus::Failed);
    b->CompleteProcess();  // too late
    // Two have ended, so this tells (2 + 1) / 4 = 0.75; full progress alone doesn't end c.
    c->OnProgress.Raise(1);
    // c has used about 0.1 of its 10 seconds, so 9.8 more stay within them.
    game.RunSeconds(9.8);
    EXPECT_EQ(d->Status, ProcessStatus::NotStarted);
    // Ends c, then gives d far more than 10 seconds, which NoLimit lets it take.
    game.RunSeconds(30, 0.05);
    EXPECT_EQ(d->Status, ProcessStatus::InProgress);
    d->CompleteProcess();
    game.Step();
    EXPECT_EQ(told, "0.375 0.75 done ");
    EXPECT_EQ(lines.Count("Process: Hand timed out after 3 seconds"), 1);
    EXPECT_EQ(lines.Count("<color=red>failed</color> with error: broken"), 1);
}

TEST_F(LoadingSequence, CancellingFailsItOnceAndThoseThatWait) {
    const auto sequence = Start({a, b, c});
    sequence->CancelProcess();
    sequence->CancelProcess();
    game.RunSeconds(11);
    EXPECT_EQ(a->Status, ProcessStatus::InProgress);
    EXPECT_EQ(c->Status, ProcessStatus::Failed);
    EXPECT_EQ(told, "Process sequence was canceled.");
    EXPECT_EQ(Start({})->Status, ProcessStatus::Completed);
}

TEST_F(LoadingSequence, EveryScreenShowsItsSignAlsoAfterOneHasGone) {
    // The second round needs a new view, because the first went with its screen.
    for (const auto& process : {a, c}) {
        const auto pattern = SceneObject::Make("Screen");
        pattern->AddComponent<LoadingProcessViewAdapter>();
        const auto screen = container->Instantiate(pattern);
        const auto sign = screen->GetInChildren<LoadingProcessView>()->_loadingIndicator->Object();
        EXPECT_FALSE(sign->IsActive());
        Start({process});
        EXPECT_TRUE(sign->IsActive());
        process->CompleteProcess();
        // RunOne looks for the answer once a frame, so the sequence completes only after a step.
        game.Step();
        EXPECT_FALSE(sign->IsActive());
        Destroy(screen);
        game.Step();
    }
}

}  // namespace
}  // namespace app
