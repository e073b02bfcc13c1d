/*
 * Keeps a list of delayed and conditional calls and runs those that are due, once a frame. Call
 * and Wait put an entry into _queue through Add; the caller gets the same shared entry, so SetId,
 * Delay or Repeat still change it while it waits. OnFrame takes the frame's time into realTime,
 * from which delays count, and hands due entries to Process, which runs them, lets them wait or
 * removes them.
 */
#include "app/Async.h"

#include "app/LogV2.h"
#include "engine/base/Time.h"
#include "engine/scene/Scenes.h"

namespace app {

namespace {
constexpr const char* HostName = "~gcore";
}

AsyncCallback& AsyncCallback::SetId(const std::string& newId) {
    // The old holder has to go before id is set, else the lookup could find this entry itself. An
    // entry that already has newId is spared, and an empty newId only clears the id.
    if (const auto holder = newId.empty() ? Async::Entry() : Async::GetById(newId); holder && holder.Get() != this)
        Async::Kill(newId);
    id = newId;
    return *this;
}

AsyncCallback& AsyncCallback::SetGroup(std::string newGroup) {
    group = std::move(newGroup);
    return *this;
}

AsyncCallback& AsyncCallback::Delay(float delay, bool add) {
    time = (add ? *Async::realTime : time) + delay;
    return *this;
}

AsyncCallback& AsyncCallback::Repeat(int count, std::optional<float> interval) {
    repeatCount = count;
    if (interval) repeatDelay = *interval;
    return *this;
}

AsyncCallback& AsyncCallback::Stop() {
    isDie = true;
    return *this;
}

AsyncCallback& AsyncCallback::AllowSpeedUp(bool value) {
    speedUp = value;
    return *this;
}

bool AsyncCallback::IsWaiting() const { return hasCondition && !WaitFunc(); }

Ref<Async> Async::Api() {
    if (!Playing()) return nullptr;
    if (_api) return _api;
    auto host = Scenes::Find(HostName);
    if (!host) {
        host = SceneObject::Make(HostName);
        Scenes::KeepAcrossScenes(host);
    }
    _api = host->GetOrAddComponent<Async>();
    return _api;
}

void Async::OnCreate() {
    // The static methods all work on one queue, so a second component destroys itself.
    if (_api && _api != Ref<Async>(this)) {
        engine::Destroy(Ref<Component>(this));
        return;
    }
    _api = Ref<Async>(this);
}

Async::Entry Async::Add(AsyncCallback entry) {
    const auto api = Api();
    if (!api) return nullptr;
    if (!entry.id.empty()) Kill(entry.id);
    return api->_queue.emplace_back(Entry::Make(std::move(entry)));
}

Async::Entry Async::Call(Callback<> action, float delay, const std::string& id, bool refreshRealtime) {
    if (refreshRealtime || !_api) realTime = Time::Real();  // the first call has no frame's begin to count from
    return Add({.callback = std::move(action), .id = id, .time = *realTime + delay});
}

Async::Entry Async::Wait(Handler<bool()> wait, Callback<> action, float delay, const std::string& id) {
    if (!_api) realTime = Time::Real();
    return Add({.callback = std::move(action),
                .WaitFunc = std::move(wait),
                .id = id,
                .time = *realTime + delay,
                .hasCondition = true});
}

void Async::Kill(const std::string& id) {
    if (id.empty()) {
        LogV2::LogWarning("Kill Error - id should not be null or empty");
        return;
    }
    if (const auto entry = GetById(id)) _api->Remove(*entry);
}

void Async::KillGroup(const std::string& group) {
    if (!_api) return;
    // Remove erases from _queue, so the loop needs a copy.
    const auto entries = _api->_queue;
    for (const auto& entry : entries)
        if (entry->group == group) _api->Remove(*entry);
}

Async::Entry Async::GetById(const std::string& id) {
    if (id.empty()) {
        LogV2::LogWarning("GetById Error - id should not be null or empty");
        return nullptr;
    }
    if (!_api) return nullptr;
    const auto& queue = _api->_queue;
    const auto found = std::ranges::find(queue, id, [](const Entry& entry) { return entry->id; });
    return found == queue.end() ? Entry() : *found;
}

void Async::Remove(const AsyncCallback& entry) {
    // A frame's walk goes over a copy of the list, so the entry must know itself that it is over.
    const auto found = std::ranges::find(_queue, &entry, &Entry::Get);
    if (found == _queue.end()) return;
    (*found)->isDie = true;
    _queue.erase(found);
}

void Async::OnFrame() {
    realTime = Time::Real();
    const auto entries = _queue;
    // Newest first: of two entries due in the same frame, the one added later runs first. Entries
    // added during the walk are not in the copy and wait for the next frame.
    for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
        const bool isDue = (*entry)->time <= *realTime;
        // A condition that fails once would fail, and be logged, in every frame.
        if (isDue && !Guarded([&] { Process(*entry); }) && (*entry)->hasCondition) Remove(**entry);
    }
}

void Async::Process(const Entry& entry) {
    const bool hasOwners = entry->callback && (!entry->hasCondition || entry->WaitFunc);
    if (!entry->IsAlive() || !hasOwners) {
        Remove(*entry);
        return;
    }
    if (entry->IsWaiting()) {
        // The counter is shared by all waiting entries, so the 101st check logs whichever entry it
        // falls on.
        if (delayCounter++ >= 100) {
            delayCounter = 0;
            LogV2::LogWarning("Waiting : " + entry->id);
        }
        return;
    }
    // Set before the callback, so that a throw still uses up the run and repeats no longer test
    // the condition. Repeat(2) counts 2, 1, 0, -1 over three runs; at -1 IsAlive fails and the
    // entry leaves when it is next due.
    entry->hasCondition = false;
    --entry->repeatCount;
    // Due at 10 and run at 10.3 with a repeatDelay of 1: next at 11 with speedUp, else at 11.3.
    entry->time = (entry->speedUp ? entry->time : *realTime) + entry->repeatDelay;
    entry->callback();
}

void Async::Describe(TypeBuilder<Async>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(Async);

}  // namespace app
