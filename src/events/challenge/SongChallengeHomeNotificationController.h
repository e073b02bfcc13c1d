// Tells the bottom bar's button of the tab "Events" how long the song challenge still runs, or waits: when the home
// opens for a player who knows the hub, and whenever the challenge's screen is asked for. One for each home.
#pragma once
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "events/EventChallengeHelper.h"

namespace events {

struct SongChallengeUGUIOpenSignal {};

class SongChallengeHomeNotificationController : public Tracked {
public:
    SongChallengeHomeNotificationController(Ref<app::SignalBus> signalBus, Ref<IEventChallengeTimer> timer);

private:
    void OnSceneLoaded(const app::Message& message);
    void SendTimerNotification();

    Ref<app::SignalBus> _signalBus;
    Ref<IEventChallengeTimer> _eventChallengeTimer;
};

}  // namespace events
