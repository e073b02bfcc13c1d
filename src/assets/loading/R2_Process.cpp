/*
 * Moves a process through its statuses and tells both its listeners and its parents. Each Trigger
 * method checks or sets the state, raises its listeners and then bubbles up, where
 * OnChildrenStatus of a parent may trigger that parent in turn. Children are held strongly and
 * parents weakly, so links alone keep no parent alive. AddDependency keeps the links free of
 * circles, which the recursion in DependsOn and the bubbling rely on.
 */
#include "assets/loading/R2_Process.h"

namespace assets {

void Describe(EnumBuilder<R2_ProcessStatus>& e) {
    using S = R2_ProcessStatus;
    e.Values<S::Idle, S::Validate, S::Start, S::Download, S::Dependency, S::Wait4Retry, S::Error, S::Cancel,
             S::Complete>();
}

std::string R2_Process::ToString() const {
    return Format(
        "[{0} id={1} status={2} wLoaded={3} wTotal={4} listeners=[{5}] dependencies=[{6}] errorMessage={7} "
        "loadedData={8}",
        ClassName(), "UnknownID", _status, _wLoaded, _wTotal, _parents.size(), _children.size(), error,
        loadedData.ToString());
}

// Sets any status without a check and raises no listeners; only the parents hear of it.
void R2_Process::SetStatus(R2_ProcessStatus status) {
    _status = status;
    BubbleDependencyStatus();
}

void R2_Process::BubbleDependencyStatus() {
    // Goes through a copy, since a parent's reaction may add links to this process. Parents that
    // are gone are skipped.
    for (const auto& link : std::vector(_parents))
        if (const auto parent = link.lock()) parent->OnChildrenStatus(*this);
}

// ---- from start to end

void R2_Process::TriggerOnStart() {
    // Relies on the order of the enum: only Idle and Validate come before Start.
    if (_status >= R2_ProcessStatus::Start)
        return Log::Warning(Format("TriggerOnStart() - Something wrong ! Invalid status <{0}>", _status));
    _status = R2_ProcessStatus::Start;
    _onStart.Raise();
    BubbleDependencyStatus();
}

bool R2_Process::ReportedWithin(float seconds) const {
    // A delay of 0 never holds a report back, and neither does a first report.
    return seconds > 0 && _lastProgressTime && Time::Real() - *_lastProgressTime < seconds;
}

void R2_Process::TriggerOnProgress(bool calculate, float minDelay) {
    // A report that comes too soon is dropped, not postponed, and the sums stay as they were.
    if (ReportedWithin(minDelay)) return;
    if (calculate) {
        _wLoaded = _wSelfLoaded;
        _wTotal = _wSelfTotal;
        // A child's weights already contain those of its own children, so one level is enough: 10
        // of 100 here and 30 of 50 in a child give 40 of 150.
        for (const auto& child : _children) {
            _wLoaded += child.process->_wLoaded;
            _wTotal += child.process->_wTotal;
        }
    }
    _lastProgressTime = Time::Real();
    _onProgress.Raise(progress());
    BubbleDependencyStatus();
}

void R2_Process::TriggerOnError(const std::string& message) {
    // Only Download and Dependency can end this way, so a second end merely warns and changes
    // nothing.
    if (!isProgress())
        return Log::Warning(
            Format("TriggerOnError() - Something wrong ! Invalid status <{0}> : {1}", _status, message));
    // Message and status are set before anyone is told, because listeners and parents read them.
    error = message;
    _status = R2_ProcessStatus::Error;
    _onError.Raise(message);
    BubbleDependencyStatus();
}

void R2_Process::TriggerOnComplete(const LoadedData& loaded) {
    if (!isProgress())
        return Log::Warning(Format("TriggerOnComplete() - Something wrong ! Invalid status <{0}>", _status));
    loadedData = loaded;
    _status = R2_ProcessStatus::Complete;
    _onComplete.Raise(loaded);
    BubbleDependencyStatus();
}

// ---- dependencies

const R2_Process::Child* R2_Process::FindChild(const R2_Process& process) const {
    const auto found = std::ranges::find(_children, &process, [](const Child& child) { return child.process.get(); });
    return found == _children.end() ? nullptr : &*found;
}

bool R2_Process::DependsOn(const R2_Process& other) const {
    return std::ranges::any_of(_children, [&](const Child& child) {
        return child.process.get() == &other || child.process->DependsOn(other);
    });
}

void R2_Process::AddDependency(const std::shared_ptr<R2_Process>& dependency, bool important) {
    if (dependency.get() == this) return Log::Warning("Something wrong ! Can not add self as dependency");
    if (FindChild(*dependency) || dependency->FindChild(*this))
        return Log::Warning(
            Format("Already added \n{0}\n as a dependency of \n{1}", dependency->ToString(), ToString()));
    // If A depends on B and B on C, then adding A to C is refused here, for A already leads to C.
    if (dependency->DependsOn(*this))
        return Log::Warning("Circular dependency found between R3_Processes \n" + ToString() + "\n" +
                            dependency->ToString());
    _children.push_back({dependency, important});
    dependency->_parents.push_back(weak_from_this());
}

}  // namespace assets
