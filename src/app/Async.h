// Calls that come later: after some seconds of real time, when a condition holds, or several times.
//
//     Async::Call({this, &Menu::PlayMusic}, 2, "Async_Play_BG_Sound");       // replaces one that still waits
//     Async::Call({this, &Clock::Tick})->Repeat(2, 1);                       // three times, a second apart
//     Async::Wait({this, &Menu::IsReady}, {this, &Menu::Open});
//     Async::Kill("Async_Play_BG_Sound");
//
// They run once a frame at the earliest in the next one, also while the game stands still, and end with their owner.
// What one of them throws is logged and keeps nobody else waiting.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace app {

struct AsyncCallback {
    AsyncCallback& SetId(const std::string& newId);  // replaces whoever has it
    AsyncCallback& SetGroup(std::string newGroup);
    // Moves the due time, or with add sets it anew from now.
    AsyncCallback& Delay(float delay, bool add = false);
    AsyncCallback& Repeat(int count, std::optional<float> interval = {});
    AsyncCallback& Stop();
    AsyncCallback& AllowSpeedUp(bool value);

    bool IsAlive() const { return !isDie && repeatCount >= 0; }
    bool IsWaiting() const;

    bool isDie = false;
    Value data;  // for the caller
    Callback<> callback;
    Handler<bool()> WaitFunc;
    std::string id;
    std::string group;
    int repeatCount = 0;  // further runs after the next
    float repeatDelay = 0;
    double time = 0;       // due, in seconds since the start
    bool speedUp = false;  // the next run is due a delay after this one was, not after it ran
    bool hasCondition = false;
};

class Async : public Component {
public:
    using Entry = Shared<AsyncCallback>;

    // None once the game has ended. With refreshRealtime the delay counts from this moment, else from the frame's
    // begin.
    static Entry Call(Callback<> action, float delay = 0, const std::string& id = "", bool refreshRealtime = false);
    // The action runs in the first frame, from the delay on, in which the condition holds.
    static Entry Wait(Handler<bool()> wait, Callback<> action, float delay = 0, const std::string& id = "");
    static void Kill(const std::string& id);
    static void KillGroup(const std::string& group);
    static Entry GetById(const std::string& id);

    // The component behind all this, which also hosts routines that outlive screens. None once the game has ended.
    static Ref<Async> Api();

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<Async>& t);

private:
    friend AsyncCallback;

    static Entry Add(AsyncCallback entry);
    void Remove(const AsyncCallback& entry);
    void Process(const Entry& entry);

    static inline Static<Ref<Async>> _api;
    static inline Static<double> realTime{0.0};
    std::vector<Entry> _queue;
    int delayCounter = 0;
};

}  // namespace app
