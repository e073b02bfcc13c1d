// Runs loading processes one after the other, each within its time limit, while a LoadingProcessView shows that
// something loads. One that fails or takes too long is logged and passed over: a sequence fails only when cancelled.
//
//     builder->AddProcess(MakeShared<FetchSongListOTAProcess>()).BuildSequence(10)->StartProcess();
//
// A started sequence need not be kept: it lives until its run has ended.
#pragma once
#include "app/loading/ILoadingProcess.h"
#include "engine/scene/Container.h"
#include "engine/task/Task.h"

namespace app {

class SignalBus;

class LoadingProcessSequence : public ILoadingProcess,
                               public Disposable,
                               public std::enable_shared_from_this<LoadingProcessSequence> {
public:
    using Processes = std::vector<Shared<ILoadingProcess>>;

    explicit LoadingProcessSequence(const Processes& processes = {}, float timeoutSeconds = NoLimit);

    std::string ProcessName() const override { return "LoadingProcessSequence"; }
    float TimeOutSeconds() const override { return timeOutSeconds; }
    void SetTimeOutSeconds(float seconds) { timeOutSeconds = seconds; }
    void StartProcess() override;
    // Cancels those that wait, not the one that runs.
    void CancelProcess() override;
    void Inject(const Ref<Container>& container) override;
    void Dispose() override { _processQueue.clear(); }

    static void Describe(TypeBuilder<LoadingProcessSequence>& t);

private:
    Task<> Run(std::shared_ptr<LoadingProcessSequence> keptAlive);
    Task<> RunOne(Shared<ILoadingProcess> process);

    std::deque<Shared<ILoadingProcess>> _processQueue;
    CancelSource _cancellationToken;
    int _totalProcessCount = 0;
    int _completedProcessCount = 0;
    float timeOutSeconds = NoLimit;
    Ref<SignalBus> _signalBus;
};

// Asked of a container, which gives a new one each time.
class LoadingProcessBuilder : public Tracked {
public:
    explicit LoadingProcessBuilder(Ref<Container> resolver = nullptr) : _resolver(std::move(resolver)) {}

    LoadingProcessBuilder& AddProcess(const Shared<ILoadingProcess>& process);
    LoadingProcessBuilder& AddProcesses(const LoadingProcessSequence::Processes& processes);
    Shared<ILoadingProcess> BuildSequence(float timeoutSeconds) const;

    static void Describe(TypeBuilder<LoadingProcessBuilder>& t);

private:
    LoadingProcessSequence::Processes _processes;
    Ref<Container> _resolver;
};

}  // namespace app
