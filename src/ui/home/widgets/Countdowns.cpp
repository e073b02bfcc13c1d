/*
 * Counts time down in two ways. CountDownDoubleExp turns a stored start into an end, and its
 * routine rewrites the label from the clock about once a second until nothing is left.
 * CountdownView builds one sequence that fills a ring and lowers a number at set moments. In both,
 * a new start replaces the run before it.
 */
#include "ui/home/widgets/Countdowns.h"

#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Format.h"
#include "engine/data/Settings.h"
#include "engine/ui/ElementTweens.h"
#include "player/session/GlobalService.h"

namespace home {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using config::GameConst;
using player::GlobalService;

REGISTER_COMPONENT(CountDownDoubleExp);

void CountDownDoubleExp::Describe(TypeBuilder<CountDownDoubleExp>& t) {
    t.Base<Component>();
    t.Field<&CountDownDoubleExp::lbCountDown>();
}

REGISTER_COMPONENT(CountdownView);

void CountdownView::Describe(TypeBuilder<CountdownView>& t) {
    t.Base<Component>();
    t.Fields<&CountdownView::lbCountdown, &CountdownView::spriteCountdown>();
}

void CountDownDoubleExp::OnEnable() {
    MessageBus::Subscribe(MessageBusType::LogedIntoServer, {this, &CountDownDoubleExp::OnLogedIntoServer});
}

void CountDownDoubleExp::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::LogedIntoServer, {this, &CountDownDoubleExp::OnLogedIntoServer});
}

void CountDownDoubleExp::OnLogedIntoServer(const Message&) {
    // An empty setting at login switches the display off; other text leaves it as it was.
    if (Settings::GetText(GameConst::CACHE_DOUBLE_EXP_MAR1).empty()) Object()->SetActive(false);
}

void CountDownDoubleExp::ShowFirstReward(int64_t dateCache) {
    Begin(DateTime::FromTicks(dateCache).AddHours(ConfigManager::Instance()->configsFrb->timeForDoubleEXPMar1), false);
}

void CountDownDoubleExp::ShowDaily(int64_t dateCache) {
    const auto& offer = ConfigManager::Instance()->configsFrb->DailyAdOfferReward;
    // The third entry is the length in minutes. A shorter list gives 0, so the end equals the
    // start, and a start already past leads straight to the zeros.
    Begin(DateTime::FromTicks(dateCache).AddMinutes(offer.size() > 2 ? offer[2] : 0), true);
}

void CountDownDoubleExp::Begin(DateTime newEnd, bool daily) {
    end = newEnd;
    isDaily = daily;
    Object()->SetActive(true);
    // Without this, a second start would leave two routines writing to one label.
    StopRoutines();
    RunRoutine(CountDown());
}

Span CountDownDoubleExp::Left() const {
    // The clock has to be the one the start was taken from, or the time left is off by the gap
    // between the two.
    return end - (isDaily ? DateTime::Now() : GlobalService::Instance()->GetCurrentUTCTime());
}

Routine CountDownDoubleExp::CountDown() {
    // Worked out from the clock each round, so waits that run long do not add up to an error.
    for (auto left = Left(); left > Span(); left = Left()) {
        lbCountDown->SetText(Format("{0}:{1}:{2:D2}", left.Hour(), left.Minute(), left.Second()));
        co_await Seconds(1);
    }
    lbCountDown->SetText("00:00:00");
    // The daily display stays on with its zeros; the other one goes.
    if (!isDaily) Object()->SetActive(false);
}

void CountdownView::DoCountdown(float countdown, float step, Callback<> onComplete) {
    StopCountdown();
    Object()->SetActive(true);
    ShowNumber(countdown);
    spriteCountdown->fillAmount = 0;
    tween = Sequence(this);
    tween.Append(FillTo(spriteCountdown, 1, countdown).With(Ease::Linear));
    // A countdown of 3 with step 1 gets calls at 1, 2 and 3, which show 2, 1 and 0. A step of 0 or
    // less gets none: the number stands still while the ring fills.
    const int steps = step > 0 ? static_cast<int>(std::ceil(countdown / step)) : 0;
    for (int i = 1; i <= steps; ++i)
        tween.CallAt(static_cast<float>(i) * step, this, [this, step] { ShowNumber(currentCountdown - step); });
    tween.OnComplete(this, [onComplete] { onComplete(); });
}

void CountdownView::ShowNumber(float number) {
    // Kept because each step subtracts from the number shown last.
    currentCountdown = number;
    lbCountdown->SetText(ToText(number));
}

}  // namespace home
