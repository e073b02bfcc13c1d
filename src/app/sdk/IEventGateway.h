// The event gateway, as far as the identity service tells it of sessions and logins. Found by CorSDK::GetService; a
// build may lack it.
#pragma once
#include "app/sdk/CorSDK.h"

namespace app {

class IEventGateway : public ICorSDKService {
public:
    virtual void LogAppClose() = 0;  // of the run before this one
    virtual void LogAppOpen() = 0;
    virtual void LogAppFirstOpen() = 0;
    virtual void LogUserLogin() = 0;
    virtual void LogUserLogout() = 0;
    virtual void PauseApp() = 0;
};

}  // namespace app
