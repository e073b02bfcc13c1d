// Moves posted actions, routines and tasks forward. The frame loop calls it, one operation for each of its steps.
#pragma once

namespace engine {

class FrameDriver {
public:
    static void RunPosts();     // those posted meanwhile wait a frame
    static void RunWaits();     // all that wait for frames, time, a test, or the end of others
    static void RunFrameEnd();  // after drawing

    // Waits until no job is left and every timer that is due has fired, so that tests need not wait.
    static void FinishJobs();
    // At the program's end: returns when every job that keeps something has done so. Of the others none begins any
    // more, and those that run are not waited for.
    static void FinishSaving();
    // Between tests: drops whatever still waits, without resuming it.
    static void Clear();
};

}  // namespace engine
