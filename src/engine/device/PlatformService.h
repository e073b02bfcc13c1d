// What the platform does for the game through kits of others: remote configuration, analytics, permissions.
// Each is a small abstract class, reached as Haptics::Current(). On a machine without such a kit its stand-in
// answers: it is ready at once, remembers what was asked of it, and can be told to fail or to take its time.
// Everything here is called, and answers, on the main thread.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Static.h"
#include "engine/data/Json.h"
#include "engine/task/Task.h"

namespace engine {

template <class Service>
class PlatformService : public std::enable_shared_from_this<PlatformService<Service>> {
public:
    PlatformService() = default;
    virtual ~PlatformService() = default;
    PlatformService(const PlatformService&) = delete;
    PlatformService& operator=(const PlatformService&) = delete;

    static Service& Current() {
        if (!*current) current = Service::MakeStandIn();
        return **current;
    }
    // None: a fresh stand-in at the next call.
    static void Use(std::shared_ptr<Service> service) { current = std::move(service); }

private:
    static inline Static<std::shared_ptr<Service>> current;
};

class StandIn {
public:
    std::vector<std::string> calls;  // the newest last
    bool failing = false;
    double delay = 0;  // real seconds before each answer

protected:
    ~StandIn() = default;

    void Note(std::string call);
    Task<> Delay() const;

    // "platform/NAME.json" of the save folder, else the packaged one, else null.
    static Json Data(const std::string& name);
};

}  // namespace engine
