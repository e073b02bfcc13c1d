/*
 * Runs a tab button that can carry an event countdown, and a search button that follows one tab. A
 * BotItemTimerNotification from the signal bus reaches OnTimer, which shows or hides the countdown
 * by tab and hands it the data; the countdown then restarts its loop and tints its background. The
 * search button listens for tab switches while it is enabled and announces its tap on the message
 * bus.
 */
#include "ui/home/bars/BotBtnItem.h"

#include "ui/navigation/MergeSceneType.h"

namespace home {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using navigation::MergeSceneType;

REGISTER_COMPONENT(BotBtnItemTimer);

void BotBtnItemTimer::Describe(TypeBuilder<BotBtnItemTimer>& t) {
    t.Base<Component>();
    t.Fields<&BotBtnItemTimer::_timerText, &BotBtnItemTimer::_background>();
}

REGISTER_COMPONENT(BotBtnItem);

void BotBtnItem::Describe(TypeBuilder<BotBtnItem>& t) {
    using B = BotBtnItem;
    t.Base<HomeTabButton>();
    t.Fields<&B::_activeBar, &B::_buttonVisualState, &B::_eventTimer>();
    t.InjectOptional<&B::_signalBus>();
}

REGISTER_COMPONENT(DiscoveryBotBtnItem);

void DiscoveryBotBtnItem::Describe(TypeBuilder<DiscoveryBotBtnItem>& t) {
    t.Base<Component>();
    t.Field<&DiscoveryBotBtnItem::SearchBtn>();
    t.Operation<&DiscoveryBotBtnItem::OnSearchClick>();
}

void BotBtnItemTimer::SetUp(const app::BotItemTimerNotification& data) {
    // Comes before the check of the background, so a timer without one still counts.
    StartTimer(data.TimeSpan);
    if (!_background || !_background->material) return;
    // The copy is made on the first call and put on the image; later calls reuse it.
    if (!_backgroundMaterial) _background->material = _backgroundMaterial = _background->material->Copy();
    _backgroundMaterial->SetFloat("_EffectAmount", data.IsLockedState ? 1 : 0);
}

void BotBtnItemTimer::StartTimer(Span timeSpan) {
    // The loop before this one has to stop first, or two loops would write to the same label.
    _cancellationTokenSource.Cancel();
    _cancellationTokenSource = CancelSource(LifeToken());
    // The end is a fixed moment, and each pass measures what is left to it, so late wake-ups do
    // not add up.
    CountDown(Time::Real() + timeSpan.TotalSeconds(), _cancellationTokenSource.Token());
}

// A task, for it runs on while it is hidden.
Task<> BotBtnItemTimer::CountDown(double end, CancelToken token) {
    const auto now = [end] { return Span::Seconds(end - Time::Real()); };
    for (auto left = now(); left > Span(); left = now()) {
        // 3725 seconds left read 01:02:05, 125 read 02:05 and 45 read 45.
        _timerText->SetText(ToText(left, left.Hour() >= 1 ? R"(hh\:mm\:ss)" : left.Minute() >= 1 ? R"(mm\:ss)" : "ss"));
        co_await Seconds(1, token);
    }
    // A zero or negative span skips the loop and comes straight here.
    _timerText->SetText("00:00");
}

void BotBtnItem::OnCreate() {
    HomeTabButton::OnCreate();
    // The base has just hidden the text, so this must follow its OnCreate.
    if (DisplayText()) DisplayText()->Object()->SetActive(true);
    if (_signalBus) _signalBus->Subscribe<app::BotItemTimerNotification>({this, &BotBtnItem::OnTimer});
}

void BotBtnItem::PlayClickAnim(bool isActive) {
    // Only the button that becomes current calls the shared bar; the others must leave it alone,
    // or they would pull it to themselves.
    if (isActive && _activeBar) _activeBar->PlayAnim(Object()->LocalPosition().XY());
    if (_buttonVisualState) _buttonVisualState->SetState(isActive ? 1 : 0);
}

void BotBtnItem::OnTimer(const app::BotItemTimerNotification& data) {
    if (!_eventTimer) return;
    _eventTimer->Object()->SetActive(data.SceneType == SceneType());
    _eventTimer->SetUp(data);
}

void DiscoveryBotBtnItem::OnEnable() {
    MessageBus::Subscribe(MessageBusType::OnChangeSceneType, {this, &DiscoveryBotBtnItem::OnChangeSceneType});
}

void DiscoveryBotBtnItem::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::OnChangeSceneType, {this, &DiscoveryBotBtnItem::OnChangeSceneType});
}

void DiscoveryBotBtnItem::OnChangeSceneType(const Message& message) {
    // SearchBtn must sit on another object than this component: hiding its own would end the
    // subscription, and the switch back would go unheard.
    SearchBtn->Object()->SetActive(message.data.Get<MergeSceneType>() == MergeSceneType::DISCOVERY);
}

void DiscoveryBotBtnItem::OnSearchClick() { MessageBus::Announce({MessageBusType::OnDiscoverySearch}); }

}  // namespace home
