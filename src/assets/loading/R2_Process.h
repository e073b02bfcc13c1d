// Something that Resources2 is loading, a request or a group of them: its status, its progress, who listens, and what
// it depends on. It starts once and ends once. A routine or task waits for it with co_await.
#pragma once
#include "assets/loading/AssetKind.h"
#include "assets/loading/Listeners.h"

namespace assets {

enum class R2_ProcessStatus : int { Idle, Validate, Start, Download, Dependency, Wait4Retry, Error, Cancel, Complete };
void Describe(EnumBuilder<R2_ProcessStatus>& e);

class R2_Process : public Tracked, public std::enable_shared_from_this<R2_Process> {
public:
    R2_ProcessStatus status() const { return _status; }
    void SetStatus(R2_ProcessStatus status);
    bool isProgress() const { return _status == R2_ProcessStatus::Download || _status == R2_ProcessStatus::Dependency; }
    bool isComplete() const { return _status == R2_ProcessStatus::Complete; }
    bool isError() const { return _status == R2_ProcessStatus::Error; }
    bool isDone() const { return isComplete() || isError() || _status == R2_ProcessStatus::Cancel; }
    bool keepWaiting() const { return !isDone(); }

    // Weights, bytes for downloads, with those of its dependencies.
    uint64_t wLoaded() const { return _wLoaded; }
    uint64_t wTotal() const { return _wTotal; }
    float progress() const { return _wTotal == 0 ? 0 : float(_wLoaded) / float(_wTotal); }

    // The failure of an important one fails a group. A link that would close a circle is refused.
    void AddDependency(const std::shared_ptr<R2_Process>& dependency, bool important);

    virtual std::string ToString() const;
    virtual void TriggerOnStart();
    virtual void TriggerOnProgress(bool calculate, float minDelay = 0);
    virtual void TriggerOnError(const std::string& message);
    virtual void TriggerOnComplete(const LoadedData& loaded);

    std::string error;
    LoadedData loadedData;
    Listeners<> _onStart;
    Listeners<float> _onProgress;
    Listeners<std::string> _onError;
    Listeners<LoadedData> _onComplete;

protected:
    struct Child {
        std::shared_ptr<R2_Process> process;
        bool isImportant;
    };

    virtual std::string_view ClassName() const { return "R2_Process"; }
    virtual void OnChildrenStatus(const R2_Process&) {}
    void BubbleDependencyStatus();
    bool ReportedWithin(float seconds) const;
    const Child* FindChild(const R2_Process& process) const;

    uint64_t _wSelfLoaded = 0, _wSelfTotal = 0, _wLoaded = 0, _wTotal = 0;
    std::vector<Child> _children;

private:
    bool DependsOn(const R2_Process& other) const;

    R2_ProcessStatus _status = R2_ProcessStatus::Idle;
    std::optional<double> _lastProgressTime;
    std::vector<std::weak_ptr<R2_Process>> _parents;
};

}  // namespace assets
