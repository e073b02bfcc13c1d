/*
 * Runs queued processes one at a time in a coroutine. StartProcess announces the sequence and
 * calls Run, which hands each process to RunOne and waits there until it has completed, failed or
 * used up its time. The count of ended processes feeds the overall progress, and Run completes the
 * sequence at the end unless it was cancelled. The builder gathers the processes and injects their
 * services beforehand.
 */
#include "app/loading/LoadingProcessSequence.h"

#include "app/SignalBus.h"
#include "app/signals/ProjectSignals.h"

namespace app {

LoadingProcessSequence::LoadingProcessSequence(const Processes& processes, float timeoutSeconds)
    : _processQueue(processes.begin(), processes.end()),
      _totalProcessCount(static_cast<int>(processes.size())),
      timeOutSeconds(timeoutSeconds) {}

void LoadingProcessSequence::Inject(const Ref<Container>& container) {
    _signalBus = container->TryResolve<SignalBus>();
}

void LoadingProcessSequence::StartProcess() {
    Status = ProcessStatus::InProgress;
    // Fired before Run, which finishes within this call when the queue is empty; listeners must be
    // attached by then.
    if (_signalBus) _signalBus->Fire(LoadingProcessSequenceStartSignal{this});
    // The pointer passed on lives in the coroutine's frame and keeps the sequence until the run
    // ends.
    Run(weak_from_this().lock());
}

Task<> LoadingProcessSequence::Run(std::shared_ptr<LoadingProcessSequence>) {
    while (!_processQueue.empty() && !_cancellationToken.Cancelled()) {
        auto process = std::move(_processQueue.front());
        _processQueue.pop_front();
        co_await RunOne(std::move(process));
    }
    // CancelProcess has already raised OnFailed, and completing as well would report a second
    // ending.
    if (!_cancellationToken.Cancelled() && Status != ProcessStatus::Failed) CompleteProcess();
}

Task<> LoadingProcessSequence::RunOne(Shared<ILoadingProcess> process) {
    // Each counts once, however often and however late it reports.
    const TaskSource<> ended;
    const auto end = [this, ended] {
        if (ended.AsTask().Done()) return;
        ++_completedProcessCount;
        ended.Complete();
    };
    const auto answer = ended.AsTask();
    const auto name = process->ProcessName();
    const auto fail = [name, end](const std::string& error) {
        Log::Error("[LoadingProcessSequence] Process: " + name + " <color=red>failed</color> with error: " + error);
        end();
    };
    // Attached before the start, since a process may report from within StartProcess.
    process->OnComplete.Add(this, end);
    process->OnFailed.Add(this, fail);
    process->OnProgress.Add(this, [this, answer](float share) {
        if (answer.Done()) return;
        // With four processes, one ended and the second at 0.5, this gives (1 + 0.5) / 4 = 0.375.
        OnProgress.Raise((static_cast<float>(_completedProcessCount) + share) / static_cast<float>(_totalProcessCount));
    });
    try {
        process->StartProcess();
    } catch (const std::exception& failure) {
        fail(failure.what());
    }

    // 0 takes the sequence's limit. NoLimit is -1, which would put the deadline in the past, so
    // the loop tests for it before the time.
    const float limit = process->TimeOutSeconds() != 0 ? process->TimeOutSeconds() : timeOutSeconds;
    const double deadline = Time::Game() + limit;
    while (!answer.Done() && (limit == NoLimit || (Time::Game() < deadline && !_cancellationToken.Cancelled())))
        co_await NextFrame();
    if (answer.Done() || _cancellationToken.Cancelled()) co_return;

    Log::Warning(Format("[{0}] Process: {1} timed out after {2} seconds", ProcessName(), name, limit));
    // Comes before end(): if the process answers with OnFailed, that counts it and end() does
    // nothing more; if it stays silent, end() counts it.
    Guarded([&] { process->CancelProcess(); });
    end();
}

void LoadingProcessSequence::CancelProcess() {
    if (_cancellationToken.Cancelled()) return;
    _cancellationToken.Cancel();
    // The queue is emptied before the processes are told, so Run finds none of them to start.
    for (const auto& process : std::exchange(_processQueue, {})) Guarded([&] { process->CancelProcess(); });
    Status = ProcessStatus::Failed;
    OnFailed.Raise("Process sequence was canceled.");
}

void LoadingProcessSequence::Describe(TypeBuilder<LoadingProcessSequence>& t) {
    t.Inject<&LoadingProcessSequence::_signalBus>();
}

LoadingProcessBuilder& LoadingProcessBuilder::AddProcess(const Shared<ILoadingProcess>& process) {
    if (_resolver) process->Inject(_resolver);
    _processes.push_back(process);
    return *this;
}

LoadingProcessBuilder& LoadingProcessBuilder::AddProcesses(const LoadingProcessSequence::Processes& processes) {
    for (const auto& process : processes) AddProcess(process);
    return *this;
}

Shared<ILoadingProcess> LoadingProcessBuilder::BuildSequence(float timeoutSeconds) const {
    // The sequence copies the list, so a builder can build again, but both sequences would then
    // share the same process objects.
    const auto sequence = MakeShared<LoadingProcessSequence>(_processes, timeoutSeconds);
    if (_resolver) sequence->Inject(_resolver);
    return sequence;
}

void LoadingProcessBuilder::Describe(TypeBuilder<LoadingProcessBuilder>& t) {
    t.Constructor<Ref<Container>>({"resolver"});
}

}  // namespace app
