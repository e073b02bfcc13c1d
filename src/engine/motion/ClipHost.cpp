/*
 * Keeps a list of the enabled hosts and moves them on once a frame. OnDisable just blanks an entry
 * and StepAll clears the blanks after its walk, so events may enable and disable hosts meanwhile.
 */
#include "engine/motion/ClipHost.h"

#include "engine/base/Guard.h"
#include "engine/base/Time.h"

namespace engine {

namespace {

std::vector<ClipHost*>& Hosts() {
    static auto& hosts = *new std::vector<ClipHost*>;
    return hosts;
}

}  // namespace

void ClipHost::OnEnable() { Hosts().push_back(this); }

void ClipHost::OnDisable() {
    const auto own = std::find(Hosts().begin(), Hosts().end(), this);
    if (own != Hosts().end()) *own = nullptr;  // somebody may be walking through the list
}

void ClipHost::BeginClip() { frame = Time::Frame(); }

void ClipHost::StepAll(double game, double real) {
    auto& hosts = Hosts();
    // Hosts that join during the walk wait for the next frame. The index stays good when push_back
    // moves the storage, where an iterator would not.
    const auto count = hosts.size();
    for (std::size_t i = 0; i < count; ++i) {
        auto* host = hosts[i];
        if (!host || !host->TrackedLife().Hears() || host->frame == Time::Frame()) continue;
        host->TrackedLife().Hold();  // an event may end its own object at once
        Guarded([&] { host->StepClip((host->inRealTime ? real : game) * host->speed); });
        host->TrackedLife().Release();
    }
    std::erase(hosts, nullptr);
}

void ClipHost::Describe(TypeBuilder<ClipHost>& t) {
    t.Base<Component>();
    t.Fields<&ClipHost::speed, &ClipHost::inRealTime>();
}

}  // namespace engine
