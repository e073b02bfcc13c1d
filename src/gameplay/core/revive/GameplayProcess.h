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
#include "app/LogV2.h"
#include "engine/base/Guard.h"
#include "engine/scene/Container.h"
#include "gameplay/core/revive/LoseContexts.h"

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
    // False when there is no chain to run, or one that failed: the caller has to end the run then.
    virtual bool Execute(const T& context) {
        if (!_processChain) return false;
        BuildChain();  // priorities may have changed
        return _processChain && Guarded([&] { _processChain->Execute(context); });
    }
    void Dispose() override {
        for (const auto& process : _processes)
            if (process) process->Dispose();
        _processes.clear();
        _processChain = nullptr;
    }

private:
    void BuildChain() {
        _processChain = nullptr;
        std::erase(_processes, nullptr);
        auto sorted = _processes;
        try {
            std::ranges::stable_sort(sorted, std::greater(), [](const Link& link) { return link->Priority(); });
            for (std::size_t i = 1; i < sorted.size(); ++i) sorted[i - 1]->SetNext(sorted[i]);
            if (!sorted.empty()) sorted.back()->SetNext(nullptr);
        } catch (const std::exception& error) {
            const std::string reason = error.what();
            return app::LogV2::LogError("[GameplayProcessHandler] Error building gameplay process chain: " + reason);
        }
        if (!sorted.empty()) _processChain = sorted.front();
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
