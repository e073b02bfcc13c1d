/*
 * Runs coroutines from their start to their end and wakes what waits for them. Begin puts one into
 * its host's list and Resume runs its frame; Finish and Stop take it out again, and End hands its
 * waits to the ready queue and calls what was to follow. A coroutine owns itself through `self`
 * until DestroyFrame, so methods that may lead there hold a copy. If Stop or Drop meets a running
 * frame, it is only marked, and Resume or Ask destroys it afterwards.
 */
#include "engine/task/Coroutine.h"

#include "engine/base/Guard.h"
#include "engine/task/WaitQueue.h"

namespace engine::detail {

void Ending::End() {
    if (ended) return;
    // Set before anything is called: a follow-up that calls Then on this object is served at once,
    // and a second End does nothing.
    ended = true;
    auto& ready = WaitQueue::Get().ready;
    for (auto* wait : std::exchange(waits, {})) ready.emplace(wait->order, wait);
    for (const auto& next : std::exchange(then, {})) Guarded(next);
}

void Ending::Then(std::function<void()> next) {
    if (ended) {
        Guarded(next);
    } else {
        then.push_back(std::move(next));
    }
}

void CoroutineList::Add(Coroutine& coroutine) {
    coroutine.list = this;
    coroutine.next = first;
    if (first) first->previous = &coroutine;
    first = &coroutine;
}

void CoroutineList::Remove(Coroutine& coroutine) {
    (coroutine.previous ? coroutine.previous->next : first) = coroutine.next;
    if (coroutine.next) coroutine.next->previous = coroutine.previous;
    coroutine.list = nullptr;
    coroutine.previous = coroutine.next = nullptr;
}

Coroutine::~Coroutine() { DestroyFrame(); }

void Coroutine::Own(const std::shared_ptr<Coroutine>& coroutine, CoroutineList& host) {
    begun = true;
    self = coroutine;
    host.Add(*this);
}

bool Coroutine::Begin(const std::shared_ptr<Coroutine>& coroutine, CoroutineList& host) {
    if (begun) return false;
    Own(coroutine, host);
    Resume();
    return true;
}

// Nobody keeps the memory of an object that lies in another one, or on the stack.
bool Coroutine::HasLostObject() const { return object && object->state == Life::State::Gone; }

void Coroutine::Resume() {
    // The frame may finish and give up `self` while it runs, and `running` is still written after
    // that.
    const auto keep = self;
    if (HasLostObject()) {
        failure = std::make_exception_ptr(Cancelled());
        Stop();
        return;
    }
    running = true;
    frame.resume();
    running = false;
    if (stopped) DestroyFrame();
}

bool Coroutine::Ask(const std::function<bool()>& test, std::exception_ptr& thrown) {
    // With its object gone the wait counts as over, and Resume then ends the coroutine as
    // cancelled.
    if (HasLostObject()) return true;
    // Stays true if the test throws, so the wait ends and the exception is found in `thrown`.
    bool answer = true;
    running = true;
    try {
        answer = test();
    } catch (...) {
        thrown = std::current_exception();
    }
    running = false;
    if (!stopped) return answer;
    const auto keep = self;
    DestroyFrame();
    return false;
}

void Coroutine::Stop() {
    if (Ended() || !self) return;
    const auto keep = self;
    Drop();
    End();
}

// Unlike Stop it doesn't call End, so nothing that waits for this coroutine is woken.
void Coroutine::Drop() {
    const auto keep = self;
    stopped = true;
    if (list) list->Remove(*this);
    if (!running) DestroyFrame();
}

void Coroutine::Finish() {
    const auto keep = self;
    if (list) list->Remove(*this);
    DestroyFrame();
    End();
}

void Coroutine::DestroyFrame() {
    // Emptied before the frame is destroyed, so that a destructor in it that leads back here can't
    // destroy it twice.
    if (auto old = std::exchange(frame, nullptr)) old.destroy();
    shared.reset();
    if (auto* kept = std::exchange(object, nullptr)) {
        kept->Release();
        kept->RemoveRef();
    }
    self.reset();
}

void Coroutine::Keep(const Tracked& tracked) {
    object = &tracked.TrackedLife();
    object->AddRef();
    object->Hold();
}

EndWait::EndWait(std::shared_ptr<Ending> ending, CancelToken token)
    : Waiting(std::move(token)), ending(std::move(ending)) {}

void EndWait::Begin(Coroutine& coroutine) {
    if (coroutine.Stopped()) return;
    waiter = &coroutine;
    auto& queue = WaitQueue::Get();
    if (token) {
        queue.Add(*this, WaitQueue::Entry::Kind::Cancel, 0);
    } else {
        // Without a token there is no entry in the queue, but End still needs an order to sort
        // this wait by.
        order = ++queue.lastOrder;
    }
    ending->waits.push_back(this);
}

void EndWait::Resume() {
    Leave();
    waiter->Resume();
}

void EndWait::Leave() {
    if (!order) return;
    WaitQueue::Get().Remove(*this);
    std::erase(ending->waits, this);
}

}  // namespace engine::detail
