// A piece of background work that a LoadingProcessSequence can run. It reports progress any number of times, and then
// either completion or failure.
#pragma once
#include "app/Room.h"
#include "engine/base/Event.h"

namespace engine {
class Container;
}

namespace app {

enum class ProcessStatus : int { NotStarted = -1, InProgress = 0, Completed = 1, Failed = 2 };

class ILoadingProcess : public Tracked {
public:
    static constexpr float NoLimit = -1;

    virtual std::string ProcessName() const = 0;
    virtual float TimeOutSeconds() const = 0;  // of game time; 0: the limit of its sequence
    virtual void StartProcess() = 0;
    virtual void CancelProcess() = 0;
    virtual void CompleteProcess() {
        Status = ProcessStatus::Completed;
        OnComplete.Raise();
    }
    // From the builder: takes the services that it needs.
    virtual void Inject(const Ref<Container>&) {}

    std::string ProcessID = Random::Guid();
    ProcessStatus Status = ProcessStatus::NotStarted;
    Event<float> OnProgress;  // 0 to 1
    Event<> OnComplete;
    Event<std::string> OnFailed;
};

}  // namespace app
