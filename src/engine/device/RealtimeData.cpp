/*
 * Plays the database with files: a node is a folder, and a child is a file in it. ChildChanged
 * remembers a node's children and starts a routine, which calls Look each second to compare the
 * files with what is remembered. Set writes a file and updates that memory too.
 */
#include "engine/device/RealtimeData.h"

#include "engine/data/Files.h"
#include "engine/task/Routine.h"

namespace engine {

namespace {

std::string PathOf(const std::string& name) { return Files::Inside(Files::Persistent("platform/realtime"), name); }

std::map<std::string, std::string> ChildrenOf(const std::string& node) {
    constexpr int LongestValue = 16;
    std::map<std::string, std::string> children;
    const auto folder = PathOf(node);
    if (folder.empty()) return children;
    for (const auto& key : Files::List(folder)) {
        const auto path = folder + "/" + key;
        auto value = Files::Info(path).size > LongestValue ? "?" : Files::Read(path).bytes;
        while (value.ends_with('\n') || value.ends_with('\r')) value.pop_back();  // as editors leave it
        children[key] = value;
    }
    return children;
}

Routine KeepLooking(std::weak_ptr<PlatformService<RealtimeData>> service) {
    for (;;) {
        co_await RealSeconds(1);
        // The strong pointer lives for one look and not across the wait, so this loop does not
        // keep a replaced service alive.
        const auto alive = service.lock();
        if (!alive) co_return;
        static_cast<RealtimeDataStandIn&>(*alive).Look();
    }
}

}  // namespace

std::shared_ptr<RealtimeData> RealtimeData::MakeStandIn() { return std::make_shared<RealtimeDataStandIn>(); }

Task<bool> RealtimeDataStandIn::SignInAnonymously() {
    // Holds the service during the delay, as its failing flag is read afterwards.
    const auto keep = shared_from_this();
    Note("SignInAnonymously");
    co_await Delay();
    co_return !failing;
}

RealtimeData::ChildEvent& RealtimeDataStandIn::ChildChanged(const std::string& node) {
    // The first watched node starts the one routine that serves them all.
    if (watched.empty()) SharedRunner().RunRoutine(KeepLooking(weak_from_this()));
    const auto [found, isNew] = watched.try_emplace(node);
    // What is there already counts as known and raises nothing.
    if (isNew) found->second.children = ChildrenOf(node);
    return found->second.changed;
}

void RealtimeDataStandIn::Set(const std::string& node, const std::string& key, const std::string& value) {
    const auto path = PathOf(node + "/" + key);
    if (path.empty() || !Files::Write(path, value)) return;
    // Remembering our own value keeps the next Look from reporting it as somebody else's change.
    if (const auto found = watched.find(node); found != watched.end()) found->second.children[key] = value;
}

void RealtimeDataStandIn::Look() {
    for (auto& [name, node] : watched) {
        for (const auto& [key, value] : ChildrenOf(name)) {
            const auto [known, isNew] = node.children.try_emplace(key, value);
            // If "a" was "1" and its file now says "2", the exchange stores "2" and returns "1",
            // so the event is raised once.
            if (!isNew && std::exchange(known->second, value) != value) node.changed.Raise(key, value);
        }
    }
}

}  // namespace engine
