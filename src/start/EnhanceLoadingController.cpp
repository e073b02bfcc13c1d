/*
 * Starts every operation whose dependencies are completed, once a frame, until all have ended.
 * LoadAllAsync is the loop, Run carries one operation through its attempts, and Attempt turns each
 * outcome into a text that is empty on success. The entries' status ties them together: the loop
 * reads it to find what is ready, and a final failure spreads through it to the dependents.
 * Loaders must be registered before the run, as the total is taken at its start.
 */
#include "start/EnhanceLoadingController.h"

#include <cxxabi.h>

#include "engine/base/Format.h"
#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/task/Wait.h"

namespace app {

namespace {
std::string OfLoading(const std::string& text) { return "[EnhanceLoadingController] " + text; }

std::string NameOfLoader(std::type_index type) {
    // __cxa_demangle allocates with malloc, hence std::free. It gives null on failure, and then
    // the raw name must do.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                      std::free);
    return name ? name.get() : type.name();
}
}  // namespace

void EnhanceLoadingController::Register(std::type_index type, std::unique_ptr<ILoadingOperation> (*make)(),
                                        bool isLoadedBeforeGameplay, const Types& dependsOn) {
    std::vector<std::size_t> dependencies;
    // Looked up before the entry is added, so an unknown dependency, or a new type that names
    // itself, throws and leaves the list as it was. Entries are only ever appended, which keeps
    // the stored indexes valid.
    for (const auto& needed : dependsOn) dependencies.push_back(IndexOf(needed));
    if (!std::ranges::count(_instances, type, &Entry::type)) _instances.push_back({type, make()});
    auto& entry = _instances[IndexOf(type)];
    entry.dependencies = std::move(dependencies);
    entry.isLoadedBeforeGameplay = isLoadedBeforeGameplay;
}

std::size_t EnhanceLoadingController::IndexOf(std::type_index type) const {
    const auto found = std::ranges::find(_instances, type, &Entry::type);
    if (found == _instances.end())
        throw std::logic_error("Loader for type " + NameOfLoader(type) +
                               " must be registered before being used as a dependency.");
    return static_cast<std::size_t>(found - _instances.begin());
}

std::string EnhanceLoadingController::GetIdFromType(std::type_index type) const {
    return _instances[IndexOf(type)].loader->Id();
}

float EnhanceLoadingController::GlobalProgress() const {
    // Before a run the total is 0, and this gives 1 instead of dividing by it.
    return _totalCount == 0 ? 1 : static_cast<float>(_completedCount) / static_cast<float>(_totalCount);
}

bool EnhanceLoadingController::IsReady(const Entry& entry) const {
    const auto isDone = [this](std::size_t index) { return _instances[index].status == TaskStatus::Completed; };
    return entry.status == TaskStatus::NotStarted && std::ranges::all_of(entry.dependencies, isDone);
}

Task<> EnhanceLoadingController::LoadAllAsync() {
    const auto life = CancelToken::LifeOf(this);
    std::string needed;
    for (const auto& entry : _instances)
        if (entry.isLoadedBeforeGameplay) needed += (needed.empty() ? "" : ", ") + entry.loader->Id();
    Log::Info(OfLoading("Pre-gameplay map: " + needed));
    _totalCount = static_cast<int>(_instances.size());
    _completedCount = 0;
    while (!std::ranges::all_of(_instances, &Entry::HasEnded)) {
        bool isBusy = false;
        for (std::size_t i = 0; i < _instances.size(); ++i) {
            const bool isReady = IsReady(_instances[i]);
            // Readiness is noted before Run changes the status, so an operation that ends at once
            // still counts as progress in this round.
            isBusy |= isReady || _instances[i].status == TaskStatus::Running;
            if (isReady) Run(i);
        }
        // Nothing runs and nothing can start, yet some have not ended: they wait for each other,
        // as when a needs b and b needs a.
        if (!isBusy) throw std::runtime_error("Deadlock or unsatisfied dependency detected.");
        co_await NextFrame(life);
        CheckPreGameplay();
    }
    // With no entries the loop never runs, and this is the only check. It also keeps the order:
    // gameplay is released before the end of everything is told.
    CheckPreGameplay();
    OnAllLoadingCompleted.Raise();
}

Task<> EnhanceLoadingController::Run(std::size_t index) {
    const Ref<ILoadingOperation> loader = _instances[index].loader.get();
    const auto life = CancelToken::LifeOf(this);
    const auto id = loader->Id();
    // Set before the first wait, since IsReady accepts only NotStarted and the loop would
    // otherwise start it again.
    _instances[index].status = TaskStatus::Running;
    std::string failure = co_await Attempt(loader).With(life);
    // The retries come on top of the first attempt: with a count of 2, `left` goes 1, 0, which
    // makes three attempts in all.
    for (int left = loader->MaxRetryCount() - 1; !failure.empty() && left >= 0; --left) {
        Log::Warning(OfLoading(Format("Retrying {0}, attempts left: {1}", id, left)));
        failure = co_await Attempt(loader).With(life);
    }
    _instances[index].status = failure.empty() ? TaskStatus::Completed : TaskStatus::Failed;
    if (!failure.empty()) {
        Log::Error(OfLoading(id + " failed after retries."));
        Guarded([&] { loader->OnError(std::runtime_error(failure)); });
        SkipDependents(index);
    }
    // A failed operation counts here too, but its dependents never get here. If one of two fails
    // and the other needs it, progress ends at 1/2.
    ++_completedCount;
    Log::Info(OfLoading(Format("Completed {0} : {1}/{2} with status {3} at time {4}", id, _completedCount, _totalCount,
                               failure.empty() ? "Completed" : "Skipped", Time::Real())));
    OnGlobalProgressChanged.Raise(GlobalProgress());
    CheckPreGameplay();
}

Task<std::string> EnhanceLoadingController::Attempt(Ref<ILoadingOperation> loader) {
    const auto id = loader->Id();
    CancelSource limit(CancelToken::LifeOf(loader));
    limit.CancelAfter(loader->TimeoutSeconds());
    loader->StartTime = static_cast<float>(Time::Real());
    Log::Info(OfLoading("Starting " + id));
    try {
        // The task is not awaited: success is judged by IsReadyToComplete alone, asked until the
        // limit cancels the wait. An exception from OnComplete also lands below and costs an
        // attempt.
        loader->LoadAsync(limit.Token());
        co_await Until([loader] { return loader && loader->IsReadyToComplete(); }, limit.Token());
        loader->Duration = static_cast<float>(Time::Real()) - loader->StartTime;
        Log::Info(OfLoading(Format("Loaded: {0} in {1:0.00}s", id, loader->Duration)));
        loader->OnComplete();
        co_return "";
    } catch (const Cancelled&) {
        // The token is cancelled both by the time limit and by the end of the loader; only the
        // reference tells which it was.
        if (!loader) throw;  // the game has ended
        Log::Warning(OfLoading("Timeout on " + id));
        co_return "Timeout on " + id;
    } catch (const std::exception& error) {
        const auto failure = "Failed " + id + ": " + error.what();
        Log::Error(OfLoading(failure));
        co_return failure;
    }
}

void EnhanceLoadingController::SkipDependents(std::size_t failed) {
    const auto failedId = _instances[failed].loader->Id();
    _instances[failed].status = TaskStatus::Skipped;
    Log::Warning(OfLoading("Marked " + failedId + " as Skipped due to failure"));
    for (std::size_t i = 0; i < _instances.size(); ++i) {
        const auto& entry = _instances[i];
        // The status check means that an entry with two failed dependencies is told once. In a
        // chain where c needs b and b needs a, the failure of a reaches b first, and c then hears
        // the name of b.
        if (entry.status != TaskStatus::NotStarted || !std::ranges::count(entry.dependencies, failed)) continue;
        const auto which = entry.loader->Id() + " due to failed dependency: " + failedId;
        Log::Warning(OfLoading("Skipped " + which));
        Guarded([&] { entry.loader->OnError(std::runtime_error("Dependency failed: " + failedId)); });
        Log::Error(OfLoading("Called OnError for " + which));
        SkipDependents(i);
    }
}

void EnhanceLoadingController::CheckPreGameplay() {
    const auto isAwaited = [](const Entry& entry) { return entry.isLoadedBeforeGameplay && !entry.HasEnded(); };
    // The flag is touched only when no entry is awaited any more, and it is never reset.
    if (std::ranges::none_of(_instances, isAwaited) && !std::exchange(isPreGameplayDone, true))
        OnPreGameplayLoadingCompleted.Raise();
}

}  // namespace app
