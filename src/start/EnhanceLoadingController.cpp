#include "start/EnhanceLoadingController.h"

namespace app {

Task<> EnhanceLoadingController::LoadAllAsync() {
    co_await NextFrame();
    OnGlobalProgressChanged.Raise(1);
    OnPreGameplayLoadingCompleted.Raise();
    OnAllLoadingCompleted.Raise();
}

}  // namespace app
