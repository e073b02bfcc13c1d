// The content client's own log, which is silent unless its settings ask for it. No line may hold a key or a token.
#pragma once
#include "content/Room.h"
#include "engine/base/Static.h"

namespace content {

class LykDebug {
public:
    static void Log(std::string_view message) { LogIf(true, message); }
    static void Warning(std::string_view message) { WarningIf(true, message); }
    static void Error(std::string_view message) { ErrorIf(true, message); }  // a warning to the engine's log
    static void LogIf(bool condition, std::string_view message);
    static void WarningIf(bool condition, std::string_view message);
    static void ErrorIf(bool condition, std::string_view message);

    static void SetDebuggable(bool on) { _debuggable = on; }
    static bool IsDebuggable() { return *_debuggable; }

private:
    static inline Static<bool> _debuggable{true};
};

}  // namespace content
