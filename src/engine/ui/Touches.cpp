/*
 * Reports pile up in two queues, and BeginFrame turns them into the records that all queries read,
 * so answers agree within a frame. A finger's report that would hide a phase nobody has seen yet
 * stays in the queue for the next frame, and so do the later ones of the same finger. CancelAll
 * only adds reports, which means that its effect, too, shows after the next BeginFrame.
 */
#include "engine/ui/Touches.h"

#include <algorithm>

namespace engine {

namespace {

struct KeyState {
    Key key;
    bool isHeld = false;
    bool wasPressed = false;
    bool wasReleased = false;
};

struct KeyReport {
    Key key;
    bool down;
};

struct State {
    std::vector<FingerReport> reports;  // not yet taken in
    std::vector<Touch> touches;
    // Runs parallel to `touches`: the same index is the same finger, so both must grow and shrink
    // together.
    std::vector<std::int64_t> names;  // of the fingers in `touches`
    Vector2 pointer;

    std::vector<KeyReport> keyReports;
    std::vector<KeyState> keys;
};

Static<State> state;

// With 0 and 2 taken this gives 1. A touch that ended in this frame still has its record and so
// keeps its number.
int FreeId(const std::vector<Touch>& touches) {
    int id = 0;
    while (std::any_of(touches.begin(), touches.end(), [&](const Touch& touch) { return touch.id == id; })) ++id;
    return id;
}

// False when it has to wait for the next frame, because this one has news of the finger that must be seen first.
bool TakeIn(const FingerReport& report) {
    State& now = state;
    const auto name = std::find(now.names.begin(), now.names.end(), report.finger);
    if (name == now.names.end()) {
        // Without a Down there is no record to change. This also swallows the moves of a finger
        // that was turned away below.
        if (report.kind != FingerReport::Down) return true;
        const bool isAlone = std::none_of(now.touches.begin(), now.touches.end(), [](auto& t) { return t.IsHeld(); });
        // The Down is used up, not put off: this finger stays unnoticed until it comes down anew.
        if (!isAlone && !Touches::multiTouch) return true;
        now.touches.push_back({FreeId(now.touches), TouchPhase::Began, report.position, {}, report.after});
        now.names.push_back(report.finger);
        return true;
    }

    Touch& touch = now.touches[static_cast<std::size_t>(name - now.names.begin())];
    // A touch that has just begun must be seen as such for one frame, and one that is over cannot
    // take up a new Down before its record is gone.
    if (touch.phase == TouchPhase::Began || !touch.IsHeld()) return false;
    // Adds up over all moves of a frame, and needs the old position: from 2 to 4 and then to 7
    // makes 2 + 3 = 5.
    touch.delta += report.position - touch.position;
    touch.position = report.position;
    if (report.kind == FingerReport::Up) {
        touch.phase = TouchPhase::Ended;
    } else if (report.kind == FingerReport::Cancel) {
        touch.phase = TouchPhase::Canceled;
    } else if (touch.delta != Vector2::Zero) {
        touch.phase = TouchPhase::Moved;
    }
    return true;
}

void TakeInFingers() {
    State& now = state;
    // Comes before the reports, so that ended touches free their numbers and names first. It runs
    // backwards because erasing moves only the entries already visited.
    for (std::size_t i = now.touches.size(); i-- > 0;) {
        Touch& touch = now.touches[i];
        if (touch.IsHeld()) {
            touch.phase = TouchPhase::Stationary;
            touch.delta = {};
        } else {
            now.touches.erase(now.touches.begin() + static_cast<std::ptrdiff_t>(i));
            now.names.erase(now.names.begin() + static_cast<std::ptrdiff_t>(i));
        }
    }
    // Once one report of a finger waits, its later ones must as well, or an Up could overtake a
    // Move. Other fingers are not held up.
    std::vector<std::int64_t> waiting;
    std::erase_if(now.reports, [&](FingerReport& report) {
        const bool mustWait = std::find(waiting.begin(), waiting.end(), report.finger) != waiting.end();
        if (!mustWait && TakeIn(report)) return true;
        waiting.push_back(report.finger);
        // The time was counted from a frame that will be past by then, so the report counts as
        // come at the start.
        report.after = 0;
        return false;
    });
    // Without a touch 0 the pointer keeps its last place.
    for (const Touch& touch : now.touches)
        if (touch.id == 0) now.pointer = touch.position;
}

void TakeInKeys() {
    State& now = state;
    // Keys that are not held have had their frame as released and go; this is also what clears
    // wasReleased.
    std::erase_if(now.keys, [](const KeyState& key) { return !key.isHeld; });
    for (KeyState& key : now.keys) key.wasPressed = false;
    // A key that came and went is down in this frame and goes up in the next.
    std::erase_if(now.keyReports, [&](const KeyReport& report) {
        const auto known =
            std::find_if(now.keys.begin(), now.keys.end(), [&](auto& one) { return one.key == report.key; });
        if (known == now.keys.end()) {
            if (report.down) now.keys.push_back({report.key, true, true, false});
            return true;
        }
        // An Up that follows the Down of this same frame stays queued, so that the press is seen
        // first.
        if (known->wasPressed || known->wasReleased) return report.down && known->isHeld;
        if (!report.down) {
            known->isHeld = false;
            known->wasReleased = true;
        }
        return true;
    });
}

const KeyState* FindKey(Key key) {
    const auto& keys = state->keys;
    const auto found = std::find_if(keys.begin(), keys.end(), [&](const KeyState& one) { return one.key == key; });
    return found == keys.end() ? nullptr : &*found;
}

}  // namespace

void Touches::Feed(const FingerReport& report) { state->reports.push_back(report); }

void Touches::FeedKey(Key key, bool down) {
    constexpr Key androidBack{(1 << 30) | 270};
    state->keyReports.push_back({key == androidBack ? Key::Back : key, down});
}

void Touches::CancelAll() {
    State& now = state;
    // Works out who will still be down once the queue is taken in: Down and Move put a finger on
    // the list at its newest place, Up and Cancel take it off. A Cancel for a finger without a
    // record does nothing.
    std::vector<FingerReport> held;
    for (std::size_t i = 0; i < now.touches.size(); ++i)
        if (now.touches[i].IsHeld()) held.push_back({now.names[i], FingerReport::Cancel, now.touches[i].position});
    // What has come since the last frame counts, too: a finger may just have come down.
    for (const FingerReport& report : now.reports) {
        std::erase_if(held, [&](const FingerReport& one) { return one.finger == report.finger; });
        if (report.kind == FingerReport::Down || report.kind == FingerReport::Move)
            held.push_back({report.finger, FingerReport::Cancel, report.position});
    }
    for (const FingerReport& each : held) Feed(each);
    for (const KeyState& key : now.keys)
        if (key.isHeld) FeedKey(key.key, false);
}

void Touches::BeginFrame() {
    TakeInFingers();
    TakeInKeys();
}

const std::vector<Touch>& Touches::All() { return state->touches; }

// The pointer leads into the live list, so it is good only until the next BeginFrame.
const Touch* Touches::Find(int id) {
    const auto& touches = All();
    const auto found = std::find_if(touches.begin(), touches.end(), [&](const Touch& touch) { return touch.id == id; });
    return found == touches.end() ? nullptr : &*found;
}

Vector2 Touches::PointerPosition() { return state->pointer; }

bool Touches::IsPointerHeld() {
    const Touch* touch = Find(0);
    return touch && touch->IsHeld();
}

bool Touches::WasPointerPressed() {
    const Touch* touch = Find(0);
    return touch && touch->phase == TouchPhase::Began;
}

// A canceled touch counts as released, too.
bool Touches::WasPointerReleased() {
    const Touch* touch = Find(0);
    return touch && !touch->IsHeld();
}

bool Touches::IsKeyHeld(Key key) {
    const KeyState* found = FindKey(key);
    return found && found->isHeld;
}
bool Touches::WasKeyPressed(Key key) {
    const KeyState* found = FindKey(key);
    return found && found->wasPressed;
}
bool Touches::WasKeyReleased(Key key) {
    const KeyState* found = FindKey(key);
    return found && found->wasReleased;
}

}  // namespace engine
