/*
 * Keeps one wish for a tab and announces it whenever MergeSceneUI_3 has loaded. SetUpNavigateData
 * wraps both callbacks, so that either answer ends the wish.
 */
#include "ui/navigation/NavigationService.h"

#include "app/MessageBus.h"
#include "ui/navigation/Scenes.h"

namespace navigation {

void NavigationService::OnInstantiate() {
    app::MessageBus::Subscribe(app::MessageBusType::OnSceneLoaded, {this, &NavigationService::OnSceneLoaded});
}

void NavigationService::SetUpNavigateData(std::optional<NavigateData> data) {
    _pendingNavigateData = std::move(data);
    if (!_pendingNavigateData) return;
    for (auto* answer : {&_pendingNavigateData->onSuccess, &_pendingNavigateData->onFail})
        *answer = {this, [this, own = *answer] {
                       // Cleared before own runs, so that own can set up the next wish without
                       // losing it.
                       _pendingNavigateData.reset();
                       own();
                   }};
}

void NavigationService::OnSceneLoaded(const app::Message& message) {
    // Stays pending after this; unanswered, it goes out again with the next load.
    if (_pendingNavigateData && message.data.Get<Scenes>() == Scenes::MergeSceneUI_3)
        app::MessageBus::Announce({app::MessageBusType::OnMergeSceneNavigate, *_pendingNavigateData});
}

}  // namespace navigation
