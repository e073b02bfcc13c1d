// A chain of ways to deal with something that happened in play. Each link deals with it or passes it on, the highest
// priority first:
//
//     void FreeRevive::Execute(const OnLoseProcessContext& context) {
//         if (!isFree) return PassOn(context);
//         core->Continue();
//     }
//
// The gameplay scope makes the links and hands them to the handler, which lives and ends with it.
#pragma once
#include "engine/scene/Container.h"
#include "gameplay/core/LoseContexts.h"

namespace gameplay {

template <class T>
class IGameplayProcessChain {
public:
    virtual ~IGameplayProcessChain() = default;
    virtual int Priority() const = 0;
    virtual void SetNext(const Ref<IGameplayProcessChain>& next) = 0;
    virtual void Execute(const T& context) = 0;
    virtual void Dispose() {}
};

template <class T>
class GameplayProcess : public Tracked, public IGameplayProcessChain<T> {
public:
    explicit GameplayProcess(int priority) : priority(priority) {}

    int Priority() const override { return priority; }
    void SetNext(const Ref<IGameplayProcessChain<T>>& next) override { _nextProcess = next; }

protected:
    void PassOn(const T& context) {
        if (_nextProcess) _nextProcess->Execute(context);
    }

    Ref<IGameplayProcessChain<T>> _nextProcess;

private:
    int priority;
};

template <class T>
class GameplayProcessHandler : public Tracked, public Disposable {
public:
    using Link = Ref<IGameplayProcessChain<T>>;

    virtual void InitProcessList(std::vector<Link> processes) {
        _processes = std::move(processes);
        BuildChain();
    }
    // False when there is no chain to run.
    virtual bool Execute(const T& context) {
        if (!_processChain) return false;
        BuildChain();  // priorities may have changed
        if (_processChain) _processChain->Execute(context);
        return static_cast<bool>(_processChain);
    }
    void Dispose() override {
        for (const auto& process : _processes)
            if (process) process->Dispose();
        _processes.clear();
        _processChain = nullptr;
    }

private:
    void BuildChain() {
        std::erase(_processes, nullptr);
        auto sorted = _processes;
        std::stable_sort(sorted.begin(), sorted.end(),
                         [](const Link& a, const Link& b) { return a->Priority() > b->Priority(); });
        for (std::size_t i = 0; i < sorted.size(); ++i)
            sorted[i]->SetNext(i + 1 < sorted.size() ? sorted[i + 1] : nullptr);
        _processChain = sorted.empty() ? nullptr : sorted.front();
    }

    std::vector<Link> _processes;
    Link _processChain;
};

class GameplayOnLoseProcessHandler : public GameplayProcessHandler<OnLoseProcessContext> {
public:
    explicit GameplayOnLoseProcessHandler(std::vector<Link> processes) { InitProcessList(std::move(processes)); }
    static void Describe(TypeBuilder<GameplayOnLoseProcessHandler>& t) { t.Constructor<std::vector<Link>>(); }
};

}  // namespace gameplay
