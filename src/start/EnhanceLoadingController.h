// Runs what must be loaded before the first song, in the order of its dependencies. Until there is such work, it is
// done with the next frame.
#pragma once
#include "app/Room.h"
#include "engine/base/Event.h"
#include "engine/task/Task.h"

namespace app {

class EnhanceLoadingController : public Tracked {
public:
    Task<> LoadAllAsync();
    float GlobalProgress() const { return 1; }

    Event<float> OnGlobalProgressChanged;
    Event<> OnAllLoadingCompleted;
    Event<> OnPreGameplayLoadingCompleted;
};

}  // namespace app
