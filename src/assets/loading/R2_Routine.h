// Small pieces of work that Resources2 moves on once a frame, and of which the loading of packs is made: a download, a
// file that is read, a task or some frames that are waited for. Resources2 holds each from its start to its end.
#pragma once
#include "assets/download/WWW.h"
#include "assets/loading/R2_Loader.h"
#include "engine/base/Time.h"

namespace assets {

class R2_Routine : public Tracked, public std::enable_shared_from_this<R2_Routine> {
public:
    // It begins now, or in the first frame in which it can.
    void StartRoutine();
    void EndRoutine();
    bool isDone() const { return _ended; }
    bool keepWaiting() const { return !_ended; }

protected:
    virtual bool canStartRoutine() const { return true; }
    virtual void Start() {}
    virtual void Update() {}
    virtual void End() {}

private:
    friend class Resources2;
    bool _ended = false, _started = false, _willStart = false;
};

// A routine with a result of type T1. Of each class T2 five run at once; the others wait for their turn.
template <class T1, class T2>
class R2_LoaderT : public R2_Routine {
public:
    static constexpr int Loader_M = 5;
    static inline Static<int> Loader_N;

    T2& SetOnStart(Callback<> listener) { return onStart.Add(listener), Self(); }
    T2& SetOnProgress(Callback<float> listener) { return onProgress.Add(listener), Self(); }
    T2& SetOnComplete(Callback<T1> listener) { return onComplete.Add(listener), Self(); }
    T2& SetOnError(Callback<std::string> listener) { return onError.Add(listener), Self(); }
    T2& SetOnEnd(Callback<> listener) { return onEnd.Add(listener), Self(); }
    bool isError() const { return !error.empty(); }

    std::string error;
    T1 dataT{};

protected:
    bool canStartRoutine() const override { return *Loader_N < Loader_M; }
    void Start() override {
        ++*Loader_N;
        hasSlot = true;
        onStart.Raise();
    }
    void End() override {
        ReturnCounter();
        error.empty() ? onComplete.Raise(dataT) : onError.Raise(error);
        onEnd.Raise();
    }
    void ReturnCounter() { *Loader_N -= std::exchange(hasSlot, false); }
    void Fail(std::string message) {
        error = std::move(message);
        EndRoutine();
    }

    Listeners<float> onProgress;

private:
    T2& Self() { return static_cast<T2&>(*this); }

    Listeners<> onStart, onEnd;
    Listeners<T1> onComplete;
    Listeners<std::string> onError;
    bool hasSlot = false;
};

// One download.
template <class T>
class R2_WWW : public R2_LoaderT<Loaded<T>, R2_WWW<T>> {
public:
    static std::shared_ptr<R2_WWW> Make(std::string url, bool startRoutine = true) {
        const auto routine = std::make_shared<R2_WWW>();
        routine->url = std::move(url);
        if (startRoutine) routine->StartRoutine();
        return routine;
    }
    static std::shared_ptr<R2_WWW> Make(const WWW& running) {
        if (!running) return Log::Warning("R2R_WWW : www should not be null!"), nullptr;
        const auto routine = Make(running.url(), false);
        routine->www = std::make_shared<WWW>(running);
        routine->StartRoutine();
        return routine;
    }

    std::string url;
    float timeout = 0;  // seconds; 0 is none

private:
    using Base = R2_LoaderT<Loaded<T>, R2_WWW>;

    void Start() override {
        if (!www) www = DownloadAs(AssetKind::Of<T>(), url);
        stTime = Time::Real();
        Base::Start();
    }
    void Update() override {
        if (www->isDone()) return this->EndRoutine();
        this->onProgress.Raise(www->progress());
        if (timeout <= 0 || Time::Real() - stTime < timeout) return;
        www->Dispose();
        this->Fail("Timeout loading \n" + url);
    }
    void End() override {
        if (!this->isError()) TakeValue();
        if (this->isError()) Log::Warning("Error loading dataT : " + this->error);
        Base::End();
        www = nullptr;
    }
    void TakeValue() {
        if (!www->error().empty()) {
            this->error = www->error() + "\n" + url;
        } else if (!ComesFromFiles(AssetKind::Of<T>())) {
            this->error = Format("Unsupport loading files of type <{0}>", AssetKind::Of<T>().name);
        } else {
            this->dataT = ResultOf(www).template As<T>();
        }
    }

    std::shared_ptr<WWW> www;
    double stTime = 0;
};

// Reads a whole file, on a worker.
class R2_ReadAllBytesAsync : public R2_LoaderT<SharedBytes, R2_ReadAllBytesAsync> {
public:
    // It does not end inside the call, so that more listeners can be added.
    static std::shared_ptr<R2_ReadAllBytesAsync> Make(std::string path, Callback<SharedBytes> onComplete = {});

private:
    void Start() override;
    void Update() override;

    std::string path;
    Task<std::pair<SharedBytes, std::string>> reading;  // the bytes, or why there are none
};

// Waits for a task, and hands its result to the listener, followed by whatever else was given.
template <class T, class... More>
class R2_AsyncOperation : public R2_Routine {
public:
    static std::shared_ptr<R2_AsyncOperation> Make(Task<T> operation, More... more, Callback<T, More...> onComplete) {
        const auto routine = std::make_shared<R2_AsyncOperation>();
        if (!EndingOf(operation))
            return Log::Warning("R2R_AsyncOperation : AsyncOperation should not be null!"), routine;
        routine->o = operation;
        routine->more = {std::move(more)...};
        routine->onComplete = onComplete;
        routine->StartRoutine();
        return routine;
    }

private:
    void Update() override {
        if (o.Done()) EndRoutine();
    }
    void End() override {
        T result{};  // of a task that threw
        Guarded([&] { result = o.Result(); });
        std::apply([&](const More&... each) { onComplete(result, each...); }, more);
    }

    Task<T> o;
    std::tuple<More...> more;
    Callback<T, More...> onComplete;
};

class R2_WaitNFrame : public R2_Routine {
public:
    // At least one.
    static std::shared_ptr<R2_WaitNFrame> Make(int frames, Callback<> onComplete);

private:
    void Update() override {
        if (nFrame-- < 2) EndRoutine();
    }
    void End() override { onComplete(); }

    int nFrame = 1;
    Callback<> onComplete;
};

}  // namespace assets
