/*
 * Hands each step of the frame loop on to the log, the posts, the waits and the jobs, and keeps no
 * state itself.
 */
#include "engine/task/FrameDriver.h"

#include "engine/base/Log.h"
#include "engine/task/PostsPrivate.h"
#include "engine/task/Routine.h"
#include "engine/task/WaitQueue.h"
#include "engine/task/WorkersPrivate.h"

namespace engine {

void FrameDriver::RunPosts() {
    Log::DeliverEntries();
    detail::RunPosts();
}
void FrameDriver::RunWaits() { detail::WaitQueue::Get().RunWaits(); }
void FrameDriver::RunFrameEnd() { detail::WaitQueue::Get().RunFrameEnd(); }
void FrameDriver::FinishJobs() { detail::FinishJobs(); }
void FrameDriver::FinishSaving() { detail::FinishSaving(); }

void FrameDriver::Clear() {
    detail::DropTimers();
    detail::FinishJobs();
    SharedRunner().StopRoutines();
    detail::WaitQueue::Get().Clear();
    detail::DropPosts();
    // Last, so that what the steps above logged goes out too.
    Log::DeliverEntries();
}

}  // namespace engine
