/*
 * Drives tasks, groups, cancellation, posts, workers and timers by hand and checks in which step
 * each of them goes on. Small coroutines write what they received or caught into the fixture's
 * log, so its order shows the order of resumption. Waits for frames move when Step is called;
 * worker jobs run on real threads, so those tests wait with FinishJobs, FinishSaving or promises
 * before they look.
 */
#include "engine/task/Task.h"

#include <future>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/Threads.h"
#include "engine/task/Post.h"
#include "engine/task/TaskGroups.h"
#include "engine/task/Worker.h"
#include "engine/testing/FrameForTests.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::EndsWith;

struct Tasks : testing::Test {
    FrameForTests app;
    std::vector<std::string> log;
};

// With zero frames it runs to its end inside the call, so the caller gets a task that has already
// ended.
Task<std::string> Load(std::string name, int frames) {
    if (frames) co_await Frames(frames);
    if (name.empty()) throw std::runtime_error("no name");
    co_return "song " + name;
}
Task<> Show(Task<std::string> song, std::vector<std::string>* log) {
    try {
        log->push_back(co_await song);
    } catch (const std::exception& error) {
        log->push_back(error.what());
    }
}

TEST_F(Tasks, GiveTheirResultToAllWhoWaitAlsoAfterTheEnd) {
    auto song = Load("moon", 1);
    auto broken = Load("", 1);
    Show(song, &log);
    Show(song, &log);
    Show(broken, &log);
    EXPECT_FALSE(song.Done());
    app.Step();
    Show(song, &log);  // what has ended is not waited for
    Show(broken, &log);
    EXPECT_THAT(log, ElementsAre("song moon", "song moon", "no name", "song moon", "no name"));
    EXPECT_EQ(song.Result(), "song moon");
    EXPECT_TRUE(broken.Failed());
    Show(Load("sun", 0), &log);
    EXPECT_EQ(log.back(), "song sun");
}

// The three lines come from the two dropped tasks and the kept one, whose failure nobody asks for.
// Show takes the fourth by waiting for it, and the cancelled wait adds none.
TEST_F(Tasks, FailuresThatNobodyWaitsForAreLoggedOnce) {
    LogLines lines;
    Load("", 0);
    Load("", 1);
    auto kept = Load("", 1);
    Show(Load("", 1), &log);
    [](CancelToken token) -> Task<> { co_await Seconds(1, token); }([] {
        CancelSource source;
        source.Cancel();
        return source.Token();
    }());
    app.Steps(3);
    EXPECT_THAT(lines.Texts(), ElementsAre(EndsWith("no name"), EndsWith("no name"), EndsWith("no name")));
}

Task<> WaitFor(Task<std::string> song, CancelToken token, std::vector<std::string>* log) {
    try {
        log->push_back(co_await song.With(token));
    } catch (const Cancelled&) {
        log->push_back("cancelled");
    } catch (const std::exception& error) {
        log->push_back(error.what());
    }
}

TEST_F(Tasks, TellATimeOutFromAFailure) {
    CancelSource outer;
    CancelSource limit(outer.Token());
    // At 1/60 second a step, 0.1 seconds are over in the sixth: after five steps the limit has not
    // struck, while the loads of 3 and 4 frames have ended.
    limit.CancelAfter(0.1);
    WaitFor(Load("moon", 3), limit.Token(), &log);
    WaitFor(Load("", 4), limit.Token(), &log);
    WaitFor(Load("moon", 100), limit.Token(), &log);
    app.Steps(5);
    EXPECT_THAT(log, ElementsAre("song moon", "no name"));
    app.Step();
    EXPECT_THAT(log, ElementsAre("song moon", "no name", "cancelled"));
    // The token is cancelled already, so this adds the fourth line without a step.
    WaitFor(Load("moon", 100), limit.Token(), &log);
    EXPECT_EQ(log.size(), 4u);

    CancelSource inner(outer.Token());
    WaitFor(Load("moon", 100), inner.Token(), &log);
    outer.Cancel();
    app.Step();
    EXPECT_EQ(log.size(), 5u);
}

TEST_F(Tasks, EndTogetherOrWithTheFirst) {
    std::vector<Task<std::string>> songs{Load("a", 3), Load("b", 1), Load("c", 2)};
    auto all = WhenAll(songs);
    auto any = WhenAny(songs);
    auto limited = WhenAny(songs[0], Seconds(0.001));
    auto mixed = WhenAll(songs[1], NextFrame());
    LogLines lines;
    auto late = Load("d", 3);
    auto failed = WhenAll(late, Load("", 1));
    auto none = WhenAll(std::vector<Task<>>());
    EXPECT_TRUE(none.Done());
    // One step ends songs[1] and the failing load, and its 1/60 second outlasts the wait of 0.001,
    // hence place 1 in both groups. The other loads need up to three steps.
    app.Step();
    EXPECT_EQ(any.Result(), 1);
    EXPECT_EQ(limited.Result(), 1);
    EXPECT_TRUE(mixed.Done());
    EXPECT_TRUE(failed.Failed());
    EXPECT_FALSE(all.Done());
    app.Steps(2);
    EXPECT_THAT(all.Result(), ElementsAre("song a", "song b", "song c"));
    EXPECT_TRUE(late.Done());
    EXPECT_THROW(failed.Result(), std::runtime_error);
}

Task<> NoteEnd(Task<> task, FrameForTests* app, std::vector<std::string>* log) {
    co_await task;
    log->push_back(std::to_string(app->frame) + " " + app->step);
}

// Never inside the call that ends the task.
TEST_F(Tasks, WaitersGoOnInTheStepForThem) {
    TaskSource<> inFrame, inLateFrame, atEnd;
    NoteEnd(inFrame.AsTask(), &app, &log);
    NoteEnd(inLateFrame.AsTask(), &app, &log);
    NoteEnd(AsTask(FrameEnd()), &app, &log);
    app.onFrame = [&] { inFrame.Complete(); };
    app.onLateFrame = [&] { inLateFrame.Complete(); };
    app.Steps(2);
    // inFrame ends before the waits of frame 1 and is followed there; inLateFrame ends after them,
    // and RunFrameEnd puts its waiter off to frame 2. FrameEnd was asked for before frame 1, so it
    // comes at the end of that frame.
    EXPECT_THAT(log, ElementsAre("1 waits", "1 end", "2 waits"));
}

TEST_F(Tasks, PostsMadeDuringTheDrainWaitAFrame) {
    LogLines lines;
    std::thread([&] {
        Post([&] {
            log.push_back("first");
            Post([&] { log.push_back("third"); });
            throw std::runtime_error("lost");
        });
        Post([&] { log.push_back("second"); });
    }).join();
    EXPECT_THAT(log, ElementsAre());
    app.Step();
    EXPECT_THAT(log, ElementsAre("first", "second"));
    app.Step();
    EXPECT_THAT(log, ElementsAre("first", "second", "third"));
    EXPECT_EQ(lines.Count("lost"), 1);
}

TEST_F(Tasks, WorkersHandTheirResultToTheMainThread) {
    struct Capture {
        ~Capture() { EXPECT_TRUE(OnMainThread()); }
    };
    auto captured = std::make_shared<Capture>();
    auto sum = OnWorker([captured] { return OnMainThread() ? 0 : 42; });
    // Leaves the job's copy as the last one, so Capture's check is made where the job is
    // destroyed.
    captured.reset();
    LogLines lines;
    auto failed = OnWorker([] { throw std::runtime_error("unreadable"); });
    std::vector<Task<int>> many;
    for (int i = 0; i < 100; ++i) many.push_back(OnWorker([i] { return i; }));
    FrameDriver::FinishJobs();
    // The jobs have run, but their results are posts that the next step fetches.
    EXPECT_FALSE(sum.Done());
    app.Step();
    EXPECT_EQ(sum.Result(), 42);
    EXPECT_THROW(failed.Result(), std::runtime_error);
    for (int i = 0; i < 100; ++i) EXPECT_EQ(many[i].Result(), i);
}

TEST_F(Tasks, TheProgramsEndWaitsOnlyForJobsThatKeepSomething) {
    std::promise<void> goOn;
    const auto mayGoOn = goOn.get_future().share();
    std::atomic<int> begun = 0, kept = 0;
    // These take every worker, at most eight, and hold them until goOn; the three saves stay in
    // the queue, where FinishSaving runs them itself and drops the rest.
    for (int i = 0; i < 100; ++i)
        OnWorker([=, &begun] {
            ++begun;
            mayGoOn.wait();
        });
    for (int i = 0; i < 3; ++i) OnWorker([&] { ++kept; }, AtEnd::Finished);
    FrameDriver::FinishSaving();
    EXPECT_EQ(kept, 3);
    goOn.set_value();
    FrameDriver::FinishJobs();
    EXPECT_LT(begun, 100);
}

TEST_F(Tasks, AtTheProgramsEndTheNewerOfTwoSavesComesLast) {
    std::promise<void> begun, newerIsKept, goOn;
    const auto mayGoOn = goOn.get_future().share();
    std::string kept;
    const auto saveOlder = [&] {
        begun.set_value();
        // If the newer save ran beside this one, it would write within these 50 milliseconds and
        // "older" would come last; in the right order the time just runs out.
        newerIsKept.get_future().wait_for(std::chrono::milliseconds(50));
        kept = "older";
    };
    OnWorker(saveOlder, AtEnd::Finished);
    begun.get_future().wait();
    // Keeps the other workers busy, so that the newer save is still queued when FinishSaving
    // comes.
    for (int i = 0; i < 100; ++i) OnWorker([=] { mayGoOn.wait(); });
    const auto saveNewer = [&] {
        kept = "newer";
        newerIsKept.set_value();
    };
    OnWorker(saveNewer, AtEnd::Finished);
    FrameDriver::FinishSaving();
    goOn.set_value();
    FrameDriver::FinishJobs();
    EXPECT_EQ(kept, "newer");
}

TEST_F(Tasks, TimersFireOnceOnAWorker) {
    std::atomic<int> fired = 0;
    // Adds 1 for one run on a worker; a second run, or one on the main thread, would show in the
    // sum.
    auto soon = WorkerTimer::Start(0, [&] { fired += OnMainThread() ? 100 : 1; });
    auto stopped = WorkerTimer::Start(3000, [&] { fired += 100; });
    auto inAYear = WorkerTimer::Start(365LL * 24 * 3600 * 1000, [&] { fired += 100; });
    stopped.Stop();
    FrameDriver::FinishJobs();
    EXPECT_EQ(fired, 1);
    EXPECT_FALSE(soon.Running());
    EXPECT_FALSE(stopped.Running());
    EXPECT_TRUE(inAYear.Running());
    inAYear.Stop();
}

}  // namespace
}  // namespace engine
