/*
 * Shows counts on menu buttons and hides badges with nothing to tell. The inbox works out its
 * count from the settings when it is enabled, while the badge of a song tab listens for messages
 * as long as it is enabled and takes those meant for its tab. The favourites part only answers
 * whether a song was bought. A developer entry opens the screen "HomeWidgets" and puts a song on
 * its card.
 */
#include "ui/home/widgets/Badges.h"

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/songs/SongCardUGUI.h"

namespace home {

using app::LogV2;
using app::Message;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using player::PlayerDataService;

REGISTER_COMPONENT(InboxController);

void InboxController::Describe(TypeBuilder<InboxController>& t) {
    using I = InboxController;
    t.Base<Component>();
    t.Fields<&I::notification, &I::lblCountNotifi>();
    t.Operation<&I::OnClickInbox>();
}

REGISTER_COMPONENT(NotificationControllerUGUI);

void NotificationControllerUGUI::Describe(TypeBuilder<NotificationControllerUGUI>& t) {
    t.Base<Component>();
    t.Fields<&NotificationControllerUGUI::lblNotifications, &NotificationControllerUGUI::type>();
}

REGISTER_COMPONENT(FavoriteController);

void FavoriteController::Describe(TypeBuilder<FavoriteController>& t) {
    t.Base<Component>();
    t.Fields<&FavoriteController::lblNotifications, &FavoriteController::type>();
}

// With a song on its card.
DEVELOPER_ENTRY("Sandboxes/Home widgets", From::Home, [] {
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    const auto& catalogue = ConfigManager::Instance()->configSongData();
    // Captures copies, since the screen may call this after the entry has returned.
    const auto fill = [=](const Ref<navigation::SSController>& screen) {
        const auto card = screen->Object()->GetInChildren<songcards::SongCardUGUI>();
        // The current song comes first, then the first of the catalogue; with neither song nor
        // catalogue the card is given the empty reference.
        card->SetConfigSongModel(song || !catalogue ? song : catalogue->GetAllSongInRecord().front());
    };
    navigation::SSSceneManager::m_Instance->AddScreen("HomeWidgets", {}, {navigation::SceneManager::Instance(), fill});
});

void InboxController::OnEnable() {
    // Both settings count as 1 until they are stored, so a new player sees 1, or 2 with the online
    // challenge on. A stored 0 for the weekly reward with the challenge off gives 0 and hides the
    // badge.
    int count = Settings::GetInt("ChallengeWeeklyReward", 1);
    if (ConfigManager::Instance()->configsFrb->onlineChallenge) count += Settings::GetInt("BattleMode", 1);
    notification->SetActive(count >= 1);
    lblCountNotifi->SetText(count);
}

void NotificationControllerUGUI::OnEnable() {
    MessageBus::Subscribe(MessageBusType::ChangeNumberNotification,
                          {this, &NotificationControllerUGUI::OnUpdateNofiticationByNumber});
}

void NotificationControllerUGUI::OnDisable() {
    // Has to name the same message type and method as OnEnable, or the subscription would outlast
    // the time the badge is enabled.
    MessageBus::Unsubscribe(MessageBusType::ChangeNumberNotification,
                            {this, &NotificationControllerUGUI::OnUpdateNofiticationByNumber});
}

void NotificationControllerUGUI::OnUpdateNofiticationByNumber(const Message& message) {
    using songs::SongListTabType;
    const auto news = message.data.Get<SonglistNotificationNumber>();
    if (!lblNotifications) {
        if (!news) LogV2::LogError("Missing lblNotification");
        return;
    }
    const auto badge = lblNotifications->Object()->Parent();
    // A message that carries no count hides the badge, whichever tab it belongs to.
    if (!news) return badge->SetActive(false);
    // SONGS and NORMAL count as one tab, so a message for either reaches a badge set to the other.
    // Other types match only themselves.
    const auto tab = [](SongListTabType t) { return t == SongListTabType::SONGS ? SongListTabType::NORMAL : t; };
    if (tab(news->songlistType) != tab(type)) return;
    badge->SetActive(news->numberNotification != 0);
    lblNotifications->SetText(news->numberNotification);
}

bool FavoriteController::IsBought(const std::string& storeID) const {
    // Asked anew at each call; nothing is kept here that could fall behind the player's data.
    return PlayerDataService::Instance()->IsSongPurchased(storeID);
}

}  // namespace home
