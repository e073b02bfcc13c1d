// Runs loading operations in the order of their dependencies, each with its time limit and its retries. One that fails
// for good takes all that depend on it along. One run for each controller:
//
//     controller.RegisterLoader<Sounds>(false);
//     controller.RegisterLoader<Voices>(true, {typeid(Sounds)});
//     controller.OnPreGameplayLoadingCompleted.Add(this, &Start::GoOn);
//     controller.LoadAllAsync();
#pragma once
#include <memory>
#include <typeindex>
#include <vector>

#include "app/kit/ILoadingOperation.h"
#include "engine/base/Event.h"

namespace app {

enum class TaskStatus : int { NotStarted = 0, Running = 1, Completed = 2, Failed = 3, Skipped = 4 };

class EnhanceLoadingController : public Tracked {
public:
    using Types = std::vector<std::type_index>;

    Event<float> OnGlobalProgressChanged;
    Event<> OnAllLoadingCompleted;
    Event<> OnPreGameplayLoadingCompleted;  // once: all that are needed before gameplay have ended, however

    // Those that it depends on must be registered, else it throws. A second time it only takes the new arguments.
    template <class T>
    void RegisterLoader(bool isLoadedBeforeGameplay, const Types& dependsOn = {}) {
        Register(
            typeid(T), [] { return std::unique_ptr<ILoadingOperation>(new T); }, isLoadedBeforeGameplay, dependsOn);
    }
    std::string GetIdFromType(std::type_index type) const;
    TaskStatus StatusOf(std::type_index type) const { return _instances[IndexOf(type)].status; }

    Task<> LoadAllAsync();         // fails when operations wait for each other
    float GlobalProgress() const;  // those that were skipped never count

private:
    struct Entry {
        std::type_index type;
        std::unique_ptr<ILoadingOperation> loader;
        std::vector<std::size_t> dependencies = {};
        bool isLoadedBeforeGameplay = false;
        TaskStatus status = TaskStatus::NotStarted;

        bool HasEnded() const { return status >= TaskStatus::Completed; }
    };

    void Register(std::type_index type, std::unique_ptr<ILoadingOperation> (*make)(), bool isLoadedBeforeGameplay,
                  const Types& dependsOn);
    std::size_t IndexOf(std::type_index type) const;
    bool IsReady(const Entry& entry) const;
    Task<> Run(std::size_t index);
    Task<std::string> Attempt(Ref<ILoadingOperation> loader);  // why it failed, or ""
    void SkipDependents(std::size_t failed);
    void CheckPreGameplay();

    std::vector<Entry> _instances;
    int _totalCount = 0, _completedCount = 0;
    bool isPreGameplayDone = false;
};

}  // namespace app
