/*
 * Runs jobs on a small pool of threads and hands their results to the main thread. Start and
 * FireTimers put jobs into one queue, RunJobs takes them from the front, and StartJob wraps its
 * two actions so that the second arrives through Post. A clock thread, started with the first
 * timer, sleeps until a timer is due. One mutex guards queue, counters and timers, and one
 * condition variable wakes workers, clock and those who wait in Finish or FinishSaving.
 */
#include "engine/task/Worker.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <thread>

#include "engine/base/Guard.h"
#include "engine/base/Time.h"
#include "engine/task/Post.h"
#include "engine/task/WorkersPrivate.h"

namespace engine {
namespace {

// Threads are started when there is work for them.
class Workers {
public:
    static Workers& Get() {
        static Workers workers;
        return workers;
    }

    // Jobs still queued are left undone, for RunJobs looks at ending first; those that run are
    // waited for.
    ~Workers() {
        {
            std::lock_guard lock(mutex);
            ending = true;
        }
        changed.notify_all();
        for (auto& thread : threads) thread.join();
        if (clock.joinable()) clock.join();
    }

    void Start(std::function<void()> job, AtEnd atEnd) {
        std::lock_guard lock(mutex);
        Queue({std::move(job), atEnd == AtEnd::Finished});
    }

    std::int64_t StartTimer(std::int64_t milliseconds, std::function<void()> action) {
        std::lock_guard lock(mutex);
        const double due = Time::Real() + static_cast<double>(std::max<std::int64_t>(milliseconds, 0)) / 1000;
        timers.emplace(++lastTimer, Timer{due, std::move(action)});
        if (!clock.joinable()) clock = std::thread([this] { RunClock(); });
        changed.notify_all();
        return lastTimer;
    }

    void StopTimer(std::int64_t number) {
        std::function<void()> dropped;  // its captures go after the lock has been given up
        std::lock_guard lock(mutex);
        if (auto timer = timers.find(number); timer != timers.end()) {
            dropped = std::move(timer->second.action);
            timers.erase(timer);
        }
    }

    bool HasTimer(std::int64_t number) {
        std::lock_guard lock(mutex);
        return timers.contains(number);
    }

    void DropTimers() {
        std::map<std::int64_t, Timer> dropped;
        // Taken after dropped is declared, so it is given up before the actions are destroyed.
        std::lock_guard lock(mutex);
        dropped.swap(timers);
    }

    void Finish() {
        std::unique_lock lock(mutex);
        // Queues what is due right here, so that the wait below covers it without the clock
        // thread.
        FireTimers();
        changed.wait(lock, [this] { return jobs.empty() && busy == 0; });
    }

    // On the calling thread, for the others may long be busy with what is not waited for.
    void FinishSaving() {
        std::unique_lock lock(mutex);
        // Empties the queue, so that workers start none of these while the wait gives up the lock.
        const auto queued = std::exchange(jobs, {});
        changed.wait(lock, [this] { return saving == 0; });  // of two saves of one file, the newer one comes last
        lock.unlock();
        for (const auto& job : queued)
            if (job.saves) Guarded(job.run);
    }

private:
    struct Job {
        std::function<void()> run;
        bool saves = false;
    };
    struct Timer {
        double due;  // by Time::Real, which tests move by hand
        std::function<void()> action;
    };

    // The caller holds the mutex.
    void Queue(Job job) {
        jobs.push_back(std::move(job));
        // Gives 2 to 8 threads: an unknown count of 0 becomes 3 - 1 = 2, 8 gives 7, and 32 becomes
        // 9 - 1 = 8.
        const auto most = std::clamp(std::thread::hardware_concurrency(), 3u, 9u) - 1;
        // With 2 threads, 1 busy and 1 job queued, 2 > 2 fails and the idle thread takes the job.
        if (threads.size() < most && jobs.size() + busy > threads.size()) threads.emplace_back([this] { RunJobs(); });
        changed.notify_all();
    }

    void RunJobs() {
        std::unique_lock lock(mutex);
        while (true) {
            changed.wait(lock, [this] { return ending || !jobs.empty(); });
            if (ending) return;
            auto job = std::move(jobs.front());
            jobs.pop_front();
            ++busy;
            saving += job.saves;
            lock.unlock();
            Guarded(job.run);
            // The captures go while the lock is free, as their destructors may call in here, and
            // before busy falls, so that Finish returns after they are gone.
            job.run = nullptr;
            lock.lock();
            --busy;
            saving -= job.saves;
            changed.notify_all();
        }
    }

    // Answers the seconds until the next one is due.
    double FireTimers() {
        const double now = Time::Real();
        // A timer further off than an hour is just looked at again after each hour.
        double next = 3600;
        for (auto timer = timers.begin(); timer != timers.end();) {
            if (timer->second.due <= now) {
                Queue({std::move(timer->second.action)});
                timer = timers.erase(timer);
            } else {
                next = std::min(next, timer->second.due - now);
                ++timer;
            }
        }
        return next;
    }

    // Each wake fires what is due and reckons the sleep anew; the notify for a new timer cuts it
    // short. The floor of a millisecond keeps the loop from spinning.
    void RunClock() {
        std::unique_lock lock(mutex);
        while (!ending) changed.wait_for(lock, std::chrono::duration<double>(std::max(FireTimers(), 0.001)));
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<Job> jobs;
    std::vector<std::thread> threads;
    size_t busy = 0, saving = 0;  // jobs that run; the second are among the first
    std::map<std::int64_t, Timer> timers;
    std::int64_t lastTimer = 0;
    std::thread clock;
    bool ending = false;
};

}  // namespace

void detail::StartJob(std::function<void()> work, std::function<void()> finish, AtEnd atEnd) {
    // The last copies of both go back to the main thread: what a job captured may belong there.
    struct Job {
        std::function<void()> work, finish;
    };
    auto job = std::make_shared<Job>(Job{std::move(work), std::move(finish)});
    Workers::Get().Start(
        [job]() mutable {
            job->work();
            // Moves the worker's hold on the job into the post; a copy left here could be the last
            // and destroy the captures on the worker.
            Post([job = std::move(job)] { job->finish(); });
        },
        atEnd);
}

void detail::FinishJobs() { Workers::Get().Finish(); }
void detail::FinishSaving() { Workers::Get().FinishSaving(); }
void detail::DropTimers() { Workers::Get().DropTimers(); }

WorkerTimer WorkerTimer::Start(std::int64_t milliseconds, std::function<void()> action) {
    WorkerTimer timer;
    timer.number = Workers::Get().StartTimer(milliseconds, std::move(action));
    return timer;
}

// Numbers begin at 1, so 0 stands for a timer not started or already stopped.
bool WorkerTimer::Running() const { return number && Workers::Get().HasTimer(number); }

void WorkerTimer::Stop() {
    if (number) Workers::Get().StopTimer(std::exchange(number, 0));
}

}  // namespace engine
