/*
 * Small answers for the challenge tab, worked out anew at each call from the feature flags and the
 * saved settings; the dot itself is only announced on the message bus.
 */
#include "events/EventChallengeHelper.h"

#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Settings.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "ui/navigation/MergeSceneType.h"

namespace events {

int EventChallengeHelper::AvailableChallenge() {
    const auto flags = app::Singleton::FeatureConfig();
    // Each flag that is on adds 1, so this runs from 0 to 2.
    return flags->SongChallengeConfig.IsEnabled() + flags->WeeklyChallenge.IsEnabled();
}

void EventChallengeHelper::ShowTabDot(bool isLit) {
    app::MessageBus::Announce({app::MessageBusType::ShowBotButtomNotification,
                               app::BotItemNotificationData{navigation::MergeSceneType::BATTLE_MODE, isLit}});
}

void EventChallengeHelper::InviteToHub() {
    // CheckFirstOpen is asked last, and only if the challenge is on and the hub has not been
    // shown.
    if (app::Singleton::FeatureConfig()->WeeklyChallenge.IsEnabled() && Settings::GetInt(FIRST_SHOW_KEY) == 0 &&
        WeeklyChallengeController::CheckFirstOpen())
        ShowTabDot(true);
}

std::string EventChallengeHelper::ClockText(Span left) {
    return Format("{0:D2}:{1:D2}:{2:D2}", left.Hour(), left.Minute(), left.Second());
}

}  // namespace events
