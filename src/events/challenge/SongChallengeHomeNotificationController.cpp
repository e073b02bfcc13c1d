/*
 * Turns the challenge's status into one timer message on the signal bus. Two triggers lead to
 * SendTimerNotification: the signal that opens the challenge's screen, without further conditions,
 * and the loading of the home scene, which has to pass the checks in OnSceneLoaded. The timer may
 * be null, and then nothing is sent.
 */
#include "events/challenge/SongChallengeHomeNotificationController.h"

#include "app/signals/MenuSignals.h"
#include "engine/data/Settings.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/Scenes.h"

namespace events {

SongChallengeHomeNotificationController::SongChallengeHomeNotificationController(Ref<app::SignalBus> signalBus,
                                                                                 Ref<IEventChallengeTimer> timer)
    : _signalBus(std::move(signalBus)), _eventChallengeTimer(std::move(timer)) {
    _signalBus->Subscribe<SongChallengeUGUIOpenSignal>({this, [this](const auto&) { SendTimerNotification(); }});
    app::MessageBus::Subscribe(app::MessageBusType::OnSceneLoaded,
                               {this, &SongChallengeHomeNotificationController::OnSceneLoaded});
}

void SongChallengeHomeNotificationController::OnSceneLoaded(const app::Message& message) {
    // The timer is tested first because the status is asked of it further on in the same
    // condition.
    if (_eventChallengeTimer && message.data.Get<navigation::Scenes>() == navigation::Scenes::MergeSceneUI_3 &&
        _eventChallengeTimer->GetTimeStatus() != EventTimeStatus::NotStarted &&
        Settings::GetInt(EventChallengeHelper::FIRST_SHOW_KEY) == 1)
        SendTimerNotification();
}

void SongChallengeHomeNotificationController::SendTimerNotification() {
    if (!_eventChallengeTimer) return;
    const auto status = _eventChallengeTimer->GetTimeStatus();
    // Locked counts down to the start and InProgress to the end; another status sends a zero span.
    const auto left = status == EventTimeStatus::Locked       ? _eventChallengeTimer->GetStartDuration()
                      : status == EventTimeStatus::InProgress ? _eventChallengeTimer->GetDuration()
                                                              : Span();
    // The last value tells the receiver which of the two countdowns it got: true means the wait
    // for the start.
    _signalBus->Fire(app::BotItemTimerNotification{navigation::MergeSceneType::BATTLE_MODE, left,
                                                   status == EventTimeStatus::Locked});
}

}  // namespace events
