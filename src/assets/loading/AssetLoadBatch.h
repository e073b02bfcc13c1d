// Runs several loads together, puts each result into one target, and reports their mean progress:
//
//     const auto batch = AssetLoadBatch<Look>::Create();
//     batch->AddLoad<Asset<Sprite>>(loadSky, [](Look& look, auto sky) { look.sky = sky; }, "sky");
//     co_await batch->ExecuteAsync(look, {this, &Loader::ShowProgress});
//
// The first failure fails the whole; the other loads run on and still put their results. A batch can be run again.
#pragma once
#include "assets/Room.h"
#include "engine/base/Log.h"
#include "engine/task/TaskGroups.h"

namespace assets {

using ProgressReporter = std::function<void(float)>;

// The part of a batch that callers see. AddLoad is a template and cannot be virtual, so it wraps
// each load into an operation without TAsset and passes that to the virtual Add.
template <class TTarget>
class IAssetLoadBatch {
public:
    virtual ~IAssetLoadBatch() = default;

    // Without a description it is called like the class of the asset.
    template <class TAsset>
    IAssetLoadBatch& AddLoad(std::function<Task<TAsset>(ProgressReporter)> loadFunc,
                             std::function<void(TTarget&, TAsset)> applyFunc, std::string description = {}) {
        // Checked here, so that an empty function is reported where it was added and not later in
        // the middle of a run.
        if (!loadFunc) throw std::invalid_argument("loadFunc");
        if (!applyFunc) throw std::invalid_argument("applyFunc");
        // The null pointer is never followed; its type picks the overload of NameOf. Asset<Sprite>
        // is thereby called like Sprite, and int stays int.
        if (description.empty()) description = NameOf(static_cast<TAsset*>(nullptr));
        // Captures copies of both functions, as the operation outlives this call and may run
        // several times.
        Add({description, [=](Shared<TTarget> target, ProgressReporter progress) {
                 return LoadAndApply<TAsset>(loadFunc, applyFunc, target, progress);
             }});
        return *this;
    }
    virtual Task<> ExecuteAsync(Shared<TTarget> target, Callback<float> overallProgress = {}) const = 0;
    virtual int OperationCount() const = 0;
    virtual std::vector<std::string> OperationDescriptions() const = 0;

protected:
    struct AssetLoadOperation {
        std::string Description = "Unknown Asset";
        std::function<Task<>(Shared<TTarget>, ProgressReporter)> ExecuteAsync;
    };
    virtual void Add(AssetLoadOperation operation) = 0;

private:
    template <class T>
    static std::string_view NameOf(T*) {
        return TypeName<T>();
    }
    template <class T>
    static std::string_view NameOf(Asset<T>*) {
        return TypeName<T>();
    }
    // Takes its arguments by value because the coroutine outlives the call: references could
    // dangle once it waits for the load. When the load throws, apply is not reached and the target
    // stays untouched by it.
    template <class TAsset>
    static Task<> LoadAndApply(std::function<Task<TAsset>(ProgressReporter)> load,
                               std::function<void(TTarget&, TAsset)> apply, Shared<TTarget> target,
                               ProgressReporter progress) {
        auto asset = co_await load(progress);
        apply(*target, std::move(asset));
    }
};

template <class TTarget>
class AssetLoadBatch final : public IAssetLoadBatch<TTarget> {
public:
    static Shared<IAssetLoadBatch<TTarget>> Create() { return MakeShared<AssetLoadBatch>(); }

    // RunAll works on a copy of the operations, so loads added during a run wait for the next one.
    Task<> ExecuteAsync(Shared<TTarget> target, Callback<float> overallProgress) const override {
        return RunAll(_operations, target, overallProgress);
    }
    int OperationCount() const override { return int(_operations.size()); }
    std::vector<std::string> OperationDescriptions() const override {
        std::vector<std::string> descriptions;
        for (const auto& operation : _operations) descriptions.push_back(operation.Description);
        return descriptions;
    }

private:
    using Operation = typename IAssetLoadBatch<TTarget>::AssetLoadOperation;

    void Add(Operation operation) override { _operations.push_back(std::move(operation)); }

    // Logs which load failed and throws on, so that the batch fails too. The closing report of 1
    // is skipped then, and the share of this load stays at its last value.
    static Task<> Run(Operation operation, Shared<TTarget> target, ProgressReporter report) {
        try {
            co_await operation.ExecuteAsync(target, report);
        } catch (const std::exception& failure) {
            Log::Error("Failed to execute asset loading operation '" + operation.Description + "': " + failure.what());
            throw;
        }
        report(1);
    }

    static Task<> RunAll(std::vector<Operation> operations, Shared<TTarget> target, Callback<float> overallProgress) {
        if (!target) throw std::invalid_argument("target");
        // Shared with the reporters, because loads that are still running after a failure go on
        // reporting when this coroutine has ended.
        const auto progressTrackers = std::make_shared<std::vector<float>>(operations.size());
        std::vector<Task<>> running;
        for (size_t i = 0; i < operations.size(); ++i)
            running.push_back(Run(operations[i], target, [=](float progress) {
                (*progressTrackers)[i] = progress;
                // The mean over all loads, finished or not: shares of 1, 0.5 and 0 give 0.5. The
                // divisor cannot be 0, as a reporter exists only where there is an operation.
                float sum = 0;
                for (const float each : *progressTrackers) sum += each;
                overallProgress(sum / float(progressTrackers->size()));
            }));
        try {
            // Throws at the first failure without stopping the others, which still fill the
            // target.
            co_await WhenAll(std::as_const(running));
        } catch (const std::exception& failure) {
            Log::Error(std::string("Asset loading batch failed: ") + failure.what());
            throw;
        }
        // Repeats the 1 that the last load has brought about, but for a batch without loads it is
        // the only report.
        overallProgress(1);
    }

    std::vector<Operation> _operations;
};

}  // namespace assets
