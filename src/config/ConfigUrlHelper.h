// Asks a service which files of remote config are meant for this app and version, and keeps the answer over restarts.
// The game itself does not go by it; developers can try it in their sandbox of services.
#pragma once
#include "config/Room.h"
#include "engine/data/WebRequest.h"

namespace config {

struct ConfigUrl {
    std::string url, meta;
    static void Describe(TypeBuilder<ConfigUrl>& t);
};

class ConfigUrlHelper {
public:
    static void Init();  // takes the answer of an earlier run
    // One attempt, whose end is told by OnRequestConfigCompleted. After a success nothing is asked again; while one is
    // under way a second does nothing.
    static Task<> RequestConfig();
    static bool ShouldWaitRequest() { return !requested || waitingRequest; }
    static ConfigUrl configUrl();  // the built-in one until there is an answer

    static std::string CreateRequestConfigUrl();
    static WebRequest CreateRequest();

    static inline Static<Callback<bool, ConfigUrl>> OnRequestConfigCompleted;

private:
    static bool Take(const std::string& answer);
    static void TriggerComplete(bool result) { (*OnRequestConfigCompleted)(result, configUrl()); }

    static inline Static<bool> waitingRequest{false};
    static inline Static<bool> requested{false};
    static inline Static<std::optional<ConfigUrl>> known;
};

}  // namespace config
