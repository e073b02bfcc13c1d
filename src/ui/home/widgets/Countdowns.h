// Two displays of time that runs out.
#pragma once
#include "app/MessageBus.h"
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/home/Room.h"

namespace home {

// How long experience still counts twice. Moments are ticks of a DateTime.
class CountDownDoubleExp : public Component {
public:
    void ShowFirstReward(int64_t dateCache);  // by the server's clock
    void ShowDaily(int64_t dateCache);        // by the device's

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<CountDownDoubleExp>& t);

private:
    void Begin(DateTime newEnd, bool daily);
    Routine CountDown();
    Span Left() const;
    void OnLogedIntoServer(const app::Message&);

    Ref<Label> lbCountDown;
    DateTime end;
    bool isDaily = false;
};

// A number that goes down in steps while a ring fills.
class CountdownView : public Component {
public:
    void DoCountdown(float countdown, float step, Callback<> onComplete);
    void StopCountdown() { tween.Kill(); }

    static void Describe(TypeBuilder<CountdownView>& t);

private:
    void ShowNumber(float number);

    Ref<Label> lbCountdown;
    Ref<Image> spriteCountdown;
    float currentCountdown = 0;
    Sequence tween;
};

}  // namespace home
