/*
 * Drives routines and tasks through a frame loop made for tests, and checks in which frame, step
 * and order they go on and what goes when they end. A test starts coroutines, steps the app and
 * compares what they wrote through pointers; locals with destructors that log or count show when a
 * frame goes. The last test lets a random crowd start, stop and await each other, then checks that
 * none is left.
 */
#include "engine/task/Routine.h"

#include <random>

#include "engine/base/Log.h"
#include "engine/task/Task.h"
#include "engine/testing/FrameForTests.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

using Names = std::vector<std::string>;

struct Routines : testing::Test {
    FrameForTests app;
    RoutineHost host;
    Names log;
};

Routine Note(Wait wait, FrameForTests* app, std::string* ended) {
    co_await wait;
    *ended = std::to_string(app->frame) + " " + app->step;
}

// A wait begun in frame 1, or just before it: the frame and the step in which it ends.
TEST_F(Routines, EndInTheFrameThatTheirWaitAsksFor) {
    struct Case {
        const char* name;
        std::function<Wait()> wait;
        const char *between, *inFrame, *inLateFrame;
    };
    // 0.1 seconds last six steps here: begun before frame 1 the wait ends in frame 6, begun during
    // it in frame 7. Seconds(0) and a test that is true from the start still wait for the next
    // waits step. The step for FrameEnd comes after both hooks, so all three end in frame 1.
    const Case cases[] = {
        {"NextFrame", [] { return NextFrame(); }, "1 waits", "2 waits", "2 waits"},
        {"Frames", [] { return Frames(3); }, "3 waits", "4 waits", "4 waits"},
        {"Seconds(0)", [] { return Seconds(0); }, "1 waits", "2 waits", "2 waits"},
        {"Seconds", [] { return Seconds(0.1); }, "6 waits", "7 waits", "7 waits"},
        {"RealSeconds", [] { return RealSeconds(0.1); }, "6 waits", "7 waits", "7 waits"},
        {"Until", [] { return Until([] { return true; }); }, "1 waits", "2 waits", "2 waits"},
        {"FrameEnd", [] { return FrameEnd(); }, "1 end", "1 end", "1 end"},
    };
    for (const auto& c : cases) {
        std::string between, inFrame, inLateFrame;
        app.frame = 0;
        (void)host.RunRoutine(Note(c.wait(), &app, &between));
        app.onFrame = [&] { host.RunRoutine(Note(c.wait(), &app, &inFrame)); };
        app.onLateFrame = [&] { host.RunRoutine(Note(c.wait(), &app, &inLateFrame)); };
        app.Steps(10);
        EXPECT_EQ(between, c.between) << c.name;
        EXPECT_EQ(inFrame, c.inFrame) << c.name;
        EXPECT_EQ(inLateFrame, c.inLateFrame) << c.name;
    }
}

Routine NoteEveryFrameEnd(FrameForTests* app, std::vector<int>* frames) {
    while (true) {
        co_await FrameEnd();
        frames->push_back(app->frame);
    }
}

// The routine asks again while the frame-end step is still running. Were that served in the same
// step, the loop would note frame 1 without end.
TEST_F(Routines, FrameEndAskedForAtTheFrameEndIsTheNext) {
    std::vector<int> frames;
    host.RunRoutine(NoteEveryFrameEnd(&app, &frames));
    app.Steps(3);
    EXPECT_THAT(frames, ElementsAre(1, 2, 3));
}

Routine WaitOften(int times, int* frames, FrameForTests* app) {
    for (int i = 0; i < times; ++i) {
        const int begun = app->frame;
        co_await Seconds(1);
        frames[i] = app->frame - begun;
    }
}

// 1.0 / rate is rounded, so a sum of steps may fall just short of a second and cost a frame more.
// The steps are exactly enough for 200 waits, 12000 at rate 60; one late wait leaves a wrong
// count, and the last entry at 0.
TEST_F(Routines, ASecondIsNeverAFrameTooLong) {
    for (int rate : {30, 60, 90, 144}) {
        std::vector<int> frames(200);
        host.RunRoutine(WaitOften(200, frames.data(), &app));
        app.Steps(200 * rate, 1.0 / rate);
        EXPECT_THAT(frames, testing::Each(rate));
    }
}

TEST_F(Routines, OnlyGameTimeStandsStillWithTheGame) {
    std::string game, real;
    Time::scale = 0;
    host.RunRoutine(Note(Seconds(0.1), &app, &game));
    host.RunRoutine(Note(RealSeconds(0.1), &app, &real));
    // The routine on game time still waits when the test ends. The host then stops it without
    // resuming it, so it never writes to the string that is gone.
    app.Steps(100);
    EXPECT_EQ(game, "");
    EXPECT_EQ(real, "6 waits");
    // The scale is shared, and at 0 would hold up game time in later tests.
    Time::scale = 1;
}

Routine Say(std::string name, Names* log, Wait wait) {
    co_await wait;
    log->push_back(name);
}
Routine SayAfter(std::string name, Names* log, Task<> task) {
    co_await task;
    log->push_back(name);
}

TEST_F(Routines, GoOnInTheOrderInWhichTheyBeganToWait) {
    TaskSource<> source;
    host.RunRoutine(Say("a", &log, Frames(2)));
    host.RunRoutine(SayAfter("b", &log, source.AsTask()));
    host.RunRoutine(Say("c", &log, Until([this] { return app.frame == 2; })));
    host.RunRoutine(SayAfter("d", &log, source.AsTask()));
    app.Step();
    host.RunRoutine(Say("e", &log, NextFrame()));
    // In frame 2 all five come due: a after two frames, b and d through the source, c by its test,
    // e as its next frame. The log must follow the order in which they began, whatever the kind of
    // wait.
    app.onFrame = [&] { source.Complete(); };
    app.Step();
    EXPECT_THAT(log, ElementsAre("a", "b", "c", "d", "e"));
}

// A local of a coroutine: its entry shows when the locals go, be it after the last line, by an
// exception or by a stop.
struct Ending {
    ~Ending() { log->push_back(name + " gone"); }
    Names* log;
    std::string name;
};
Routine Inner(Names* log, Wait wait, bool fails) {
    Ending ending{log, "inner"};
    co_await wait;
    if (fails) throw std::runtime_error("no song");
    log->push_back("inner done");
}
Routine Outer(Names* log, Routine inner) {
    Ending ending{log, "outer"};
    co_await inner;
    log->push_back("outer goes on");
}

TEST_F(Routines, WaitForOthersAndEndThemWhenStopped) {
    host.RunRoutine(Outer(&log, Inner(&log, NextFrame(), false)));
    app.Step();
    EXPECT_THAT(log, ElementsAre("inner done", "inner gone", "outer goes on", "outer gone"));

    log.clear();
    LogLines lines;
    host.RunRoutine(Outer(&log, Inner(&log, NextFrame(), true)));
    app.Step();
    EXPECT_THAT(log, ElementsAre("inner gone", "outer goes on", "outer gone"));
    EXPECT_THAT(lines.Texts(), ElementsAre(HasSubstr("no song")));

    log.clear();
    auto outer = host.RunRoutine(Outer(&log, Inner(&log, NextFrame(), false)));
    outer.Stop();
    EXPECT_FALSE(outer.Running());
    app.Steps(3);
    // The wait was made later than the local in the outer frame, so it goes first, and its
    // destructor stops the inner routine.
    EXPECT_THAT(log, ElementsAre("inner gone", "outer gone"));
}

Routine StopAndGoOn(RoutineHost* host, Names* log) {
    Ending ending{log, "routine"};
    co_await NextFrame();
    host->StopRoutines();
    log->push_back("runs on");
    co_await NextFrame();
    log->push_back("never");
}
Routine StopInTest(RoutineHandle* self, Names* log) {
    Ending ending{log, "tested"};
    // Stops the routine whose frame holds this very test. The captures must last until it returns,
    // and its true must not resume the routine.
    co_await Until([self, log] {
        self->Stop();
        log->push_back("asked");
        return true;
    });
    log->push_back("never");
}
Routine StopOuter(RoutineHandle* outer, Names* log) {
    co_await NextFrame();
    outer->Stop();
    log->push_back("inner runs on");
    co_await NextFrame();
    log->push_back("never");
}

TEST_F(Routines, StoppedFromInsideRunOnToTheirNextWait) {
    host.RunRoutine(StopAndGoOn(&host, &log));
    app.Steps(3);
    EXPECT_THAT(log, ElementsAre("runs on", "routine gone"));

    log.clear();
    // The address is taken before the handle exists, which works because the routine reads it only
    // when the test is first asked, in a later step.
    RoutineHandle self = host.RunRoutine(StopInTest(&self, &log));
    app.Steps(3);
    EXPECT_THAT(log, ElementsAre("asked", "tested gone"));

    log.clear();
    RoutineHandle outer = host.RunRoutine(Outer(&log, StopOuter(&outer, &log)));
    app.Steps(3);
    // The outer routine is waiting, so its frame goes at once; the inner one is running, so it
    // goes on to its next wait.
    EXPECT_THAT(log, ElementsAre("outer gone", "inner runs on"));
}

struct Screen : Tracked {
    explicit Screen(Names* log) : log(log) {}
    ~Screen() override { log->push_back("memory gone"); }

    Routine Close() {
        co_await NextFrame();
        End();
        // Writes to the object after End() has released it, which is valid only because the
        // coroutine keeps the memory.
        busy = false;
        co_await NextFrame();
    }
    Task<> Save(CancelToken token) {
        try {
            co_await Seconds(5, token);
        } catch (const Cancelled&) {
            log->push_back("cancelled");
        }
        busy = false;
    }
    void End() {
        TrackedLife().state = Life::State::Destroyed;
        routines.StopRoutines();
        TrackedLife().Release();
    }

    RoutineHost routines;
    Names* log;
    bool busy = true;
};

TEST_F(Routines, KeepTheMemoryOfTheirObjectUntilTheyEnd) {
    auto* screen = new Screen(&log);
    screen->TrackedLife().Own();
    screen->routines.RunRoutine(screen->Close());
    app.Step();
    EXPECT_THAT(log, ElementsAre("memory gone"));

    log.clear();
    screen = new Screen(&log);
    screen->TrackedLife().Own();
    // A task is not in the host's list, so End() does not stop it. The token ends its wait, but
    // only in the next step, hence the empty log before that.
    screen->Save(CancelToken::LifeOf(screen));
    screen->End();
    EXPECT_THAT(log, ElementsAre());
    app.Step();
    EXPECT_THAT(log, ElementsAre("cancelled", "memory gone"));

    log.clear();
    {
        Screen onStack(&log);
        onStack.Save({});
    }
    app.Steps(400);
    EXPECT_THAT(log, ElementsAre("memory gone"));
}

struct Request {
    // Returns true for left at 3, 2 and 1, then false at 0, so the wait ends in the fourth step.
    bool keepWaiting() const { return left-- > 0; }
    mutable int left = 3;
};
Routine WaitForRequest(std::shared_ptr<Request> request, Names* log) {
    co_await request;
    log->push_back("answered");
}
Routine WaitForBrokenTest(Names* log) {
    try {
        co_await Until([]() -> bool { throw std::runtime_error("no view"); });
    } catch (const std::runtime_error& error) {
        log->push_back(error.what());
    }
}

TEST_F(Routines, AskWhateverTheyWaitForOnceAFrame) {
    auto request = std::make_shared<Request>();
    host.RunRoutine(WaitForRequest(request, &log));
    host.RunRoutine(WaitForBrokenTest(&log));
    app.Steps(3);
    EXPECT_THAT(log, ElementsAre("no view"));
    app.Step();
    EXPECT_THAT(log, ElementsAre("no view", "answered"));
}

// Anything may start, stop, end or wait for anything else at any moment, from inside or outside.
struct Crowd : Tracked {
    struct Member {
        explicit Member(Crowd* crowd) : crowd(crowd) { ++crowd->alive; }
        Member(const Member&) = delete;
        ~Member() { --crowd->alive; }
        Crowd* crowd;
    };

    int Random(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }

    Routine Live(int depth) {
        Member member(this);
        for (int i = Random(6); i > 0; --i) {
            Act(depth);
            // Only below depth 4 can a draw be 7 or 8, which run an inner routine, so nesting ends
            // at depth 4.
            switch (Random(depth < 4 ? 9 : 7)) {
                case 0:
                    co_await NextFrame();
                    break;
                case 1:
                    co_await Seconds(Random(5) * 0.01);
                    break;
                case 2:
                    co_await FrameEnd();
                    break;
                case 3:
                    // Depth 9 keeps Act from starting routines out of a test; it may still stop
                    // the routine that is asking.
                    co_await Until([this] { return Act(9), Random(3) == 0; });
                    break;
                case 4:
                    // This may be empty, ended or the routine's own handle; one that waits for
                    // itself lasts until it is stopped.
                    co_await handles[Random(20)];
                    break;
                case 5:
                    co_await AwaitSource(sources[Random(20)].AsTask(), limit.Token());
                    break;
                case 6:
                    co_await RealSeconds(0.02);
                    break;
                default:
                    co_await Live(depth + 1);
            }
        }
        if (Random(10) == 0) throw std::runtime_error("tired");
    }
    Task<> AwaitSource(Task<> task, CancelToken token) {
        Member member(this);
        co_await task.With(token);
    }
    int Act(int depth) {
        const int i = Random(20);
        switch (Random(12)) {
            case 0:
                handles[i].Stop();
                break;
            case 1:
                sources[i].Complete();
                break;
            case 2:
                sources[i] = {};
                break;
            case 3:
                hosts[i % 3].StopRoutines();
                break;
            case 4:
                limit.Cancel();
                break;
            case 5:
                limit = {};
                break;
            case 6:
            case 7:
                // Two draws in twelve start a routine; the limits on depth and number keep the
                // crowd from growing without end.
                if (depth < 4 && alive < 500) handles[i] = hosts[i % 3].RunRoutine(Live(depth + 1));
        }
        return 0;
    }

    // The seed is fixed, so each run draws the same numbers and a failure can be repeated.
    std::minstd_rand random{7};
    RoutineHandle handles[20];
    TaskSource<> sources[20];
    CancelSource limit;
    RoutineHost hosts[3];
    int alive = 0;
};

TEST_F(Routines, SurviveAnyOrderOfStartingAndStopping) {
    LogLines quiet;
    Crowd crowd;
    int most = 0;
    for (int i = 0; i < 3000; ++i) {
        crowd.handles[i % 20] = crowd.hosts[i % 3].RunRoutine(crowd.Live(0));
        app.Step();
        most = std::max(most, crowd.alive);
    }
    // Were the routines to end at once, the test would pass without proving much.
    EXPECT_GT(most, 10);
    for (auto& host : crowd.hosts) host.StopRoutines();
    // The tasks of AwaitSource are in no host's list and may wait for a source that has been
    // replaced. Clear drops them while the crowd, whose count their locals lower, still exists.
    FrameDriver::Clear();
    EXPECT_EQ(crowd.alive, 0);
}

}  // namespace
}  // namespace engine
