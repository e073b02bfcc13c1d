// Something that is loaded beside the start of the game. EnhanceLoadingController makes one of each kind, begins its
// attempts, and asks it in every frame whether it is ready.
#pragma once
#include <exception>
#include <string>

#include "app/Room.h"
#include "engine/task/CancelToken.h"
#include "engine/task/Task.h"

namespace app {

class ILoadingOperation : public Tracked {
public:
    // Seconds, set by the controller: since the start of the game, and how long the attempt took that succeeded.
    float StartTime = 0;
    float Duration = 0;

    virtual std::string Id() const = 0;
    virtual float TimeoutSeconds() const = 0;  // of one attempt
    virtual int MaxRetryCount() const = 0;     // attempts after the first
    // Nobody waits for it: an attempt that fails shows by not becoming ready.
    virtual Task<> LoadAsync(CancelToken cancellation) = 0;
    virtual bool IsReadyToComplete() const = 0;
    virtual void OnComplete() {}
    virtual void OnError(const std::exception& error) = 0;  // it has failed for good, or one that it depends on has
};

}  // namespace app
