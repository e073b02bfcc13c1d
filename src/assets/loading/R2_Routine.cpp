/*
 * Starts and ends routines, and supplies two of them: one reads a file on a worker, the other
 * waits for frames. StartRoutine enters the routine in the list of Resources2 and starts it if
 * canStartRoutine allows; otherwise it is marked as waiting, and a later call tries again.
 * EndRoutine takes it off the list before End runs. Each routine starts once and ends once;
 * further calls only warn.
 */
#include "assets/loading/R2_Routine.h"

#include "assets/loading/Resources2.h"
#include "engine/data/Files.h"
#include "engine/task/Worker.h"

namespace assets {

void R2_Routine::StartRoutine() {
    if (_ended) return Log::Warning("Something wrong! Routine has been ended!");
    if (_started) return Log::Warning("Something wrong! Routine has already started!");
    const auto self = shared_from_this();
    // A routine that is already waiting is in the list, so a second attempt must not enter it
    // again.
    if (const auto loader = Resources2::Api(); loader && !_willStart) loader->routines.push_back(self);
    _started = canStartRoutine();
    _willStart = !_started;
    if (_started) Start();
}

void R2_Routine::EndRoutine() {
    if (!_started) return Log::Warning("Something wrong! Routine not yet started!");
    if (_ended) return Log::Warning("Something wrong! Routine has been ended!");
    // The list may hold the last reference; this one keeps the routine alive until End has
    // returned.
    const auto self = shared_from_this();
    if (const auto loader = Resources2::Api()) std::erase(loader->routines, self);
    _ended = true;
    End();
}

std::shared_ptr<R2_ReadAllBytesAsync> R2_ReadAllBytesAsync::Make(std::string path, Callback<SharedBytes> onComplete) {
    const auto routine = std::make_shared<R2_ReadAllBytesAsync>();
    // With an empty path the caller still gets a routine, but one that was not started.
    if (path.empty()) return Log::Warning("Path should not be null or empty!"), routine;
    routine->path = std::move(path);
    // The handler is set first, because StartRoutine may call Start right away.
    routine->SetOnComplete(onComplete).StartRoutine();
    return routine;
}

void R2_ReadAllBytesAsync::Start() {
    reading = OnWorker([path = path]() -> std::pair<SharedBytes, std::string> {
        auto file = Files::Read(path);
        if (file) return {std::make_shared<std::string>(std::move(file.bytes)), ""};
        return {nullptr, file.failure == FileFailure::Missing ? "File not exist: " + path : file.message};
    });
    R2_LoaderT::Start();
}

void R2_ReadAllBytesAsync::Update() {
    if (!reading.Done()) return;
    // On failure dataT is null and error says why; on success error is empty. The exchange leaves
    // an empty task behind, so the result is taken once.
    std::tie(dataT, error) = std::exchange(reading, {}).Result();
    if (dataT) onProgress.Raise(1);
    EndRoutine();
}

std::shared_ptr<R2_WaitNFrame> R2_WaitNFrame::Make(int frames, Callback<> onComplete) {
    const auto routine = std::make_shared<R2_WaitNFrame>();
    routine->nFrame = frames;
    routine->onComplete = onComplete;
    routine->StartRoutine();
    return routine;
}

}  // namespace assets
