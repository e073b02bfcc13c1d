#include "battle/seasons/AvatarNotification.h"

#include "app/MessageBus.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "rankings/seasons/APIRankingController.h"

namespace battle {

// The avatars' popup opens over the button that leads to it, which is not enabled again.
void AvatarNotification::OnCreate() {
    app::MessageBus::Subscribe(app::MessageBusType::SetUserAvatar, {this, [this](const app::Message&) { Refresh(); }});
}

void AvatarNotification::Refresh() {
    using rankings::APIRankingController;
    auto seen = Split(Settings::GetText(APIRankingController::AVATAR_NOTIFICATION_PLAYER_PREFS), '|');
    if (seen.empty()) seen.emplace_back();  // an empty text is one entry
    notification->SetActive(id.empty() ? seen.size() < APIRankingController::Instance()->RankingData()->allAvatar.size()
                                       : std::ranges::count(seen, id) == 0);
}

void AvatarNotification::Describe(TypeBuilder<AvatarNotification>& t) {
    t.Base<Component>();
    t.Fields<&AvatarNotification::id, &AvatarNotification::notification>();
}
REGISTER_COMPONENT(AvatarNotification);

}  // namespace battle
