/*
 * Keeps badges in step with counts. NotifiControll listens to NotificationsManager and shows or
 * hides its object; NotificationController counts unplayed songs itself, on enabling, after a
 * cloud login and after a purchase. For two of the tabs it hands the result to the manager, whose
 * event can then reach a NotifiControll.
 */
#include "social/badges/NotifiControll.h"

#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"

namespace social {

using songs::SongListTabType;

REGISTER_COMPONENT(NotifiControll);
REGISTER_COMPONENT(SocialNotifiControll);
REGISTER_COMPONENT(NotificationController);

DEVELOPER_ENTRY("Notifications/Badges", From::Home, [] { devtools::ShowPage("developer/badges"); });

void NotifiControll::Describe(TypeBuilder<NotifiControll>& t) {
    t.Base<Component>();
    t.Fields<&NotifiControll::type, &NotifiControll::notiObj>();
}

void NotifiControll::OnEnable() {
    const auto manager = NotificationsManager::Instance();
    manager->_NotifiChange.AddOnce(this, &NotifiControll::updateNotifi);
    // The event tells only of counts being set, so the present one is fetched here.
    updateNotifi(type, manager->CountNotifi(type));
}

void NotifiControll::OnDisable() {
    if (const auto manager = NotificationsManager::Instance())
        manager->_NotifiChange.Remove(this, &NotifiControll::updateNotifi);
}

void NotifiControll::updateNotifi(NotificationType kind, int count) {
    // A total's badge reacts to its members too, and the total that SetNotifi raises next settles
    // it. With G2_dailyReward at 1, a G2_leaderBoard count of 0 hides the SOCIAL badge, then the
    // total of 1 shows it again.
    if (kind == type || NotificationsManager::IsPartOf(kind, type)) ActiveObjNotifi(count);
}

void SocialNotifiControll::OnStart() {
    using enum NotificationType;
    for (const auto kind : {G2_treasureHunt, G2_onlineMode, G2_leaderBoard, G2_dailyReward})
        NotificationsManager::Instance()->CheckNotifi(kind);
}

// ---- songs that wait

void NotificationController::Describe(TypeBuilder<NotificationController>& t) {
    t.Base<Component>();
    t.Fields<&NotificationController::lblNotifications, &NotificationController::type>();
}

app::MessageBus::Listeners NotificationController::Listeners() {
    return {{app::MessageBusType::LogedIntoServer, {this, &NotificationController::OnSongsChanged}},
            {app::MessageBusType::OnBuySong, {this, &NotificationController::OnSongsChanged}}};
}

void NotificationController::OnEnable() {
    UpdateNotifications();
    app::MessageBus::Subscribe(Listeners());
}

namespace {

// At level 5, a song with levelUnlock 3 waits in NORMAL, and in SONGS unless its types name a
// PACK. One with 8 waits only if purchased, and then in SONGS under the same condition but not in
// NORMAL. One with -1 is off the path: it waits in PREMIUM, and in SONGS if no PACK. Stored song
// data or any other difficulty rules a song out.
bool WaitsInTab(const Shared<songs::ConfigSongDataItem>& song, SongListTabType tab) {
    const auto service = player::PlayerDataService::Instance();
    const bool isOffPath = song->levelUnlock < 0;
    const bool isReached = !isOffPath && service->GetPlayerData()->Level() >= song->levelUnlock;
    if (!isOffPath && !isReached && !service->IsSongPurchased(song)) return false;
    if (service->GetSongData(song)) return false;
    if (song->difficulty != "NORMAL" && song->difficulty != "HOT" && song->difficulty != "NEW") return false;
    if (tab == SongListTabType::SONGS) return ToText(song->Types_S()).find("PACK") == std::string::npos;
    return tab == SongListTabType::PREMIUM ? isOffPath : tab == SongListTabType::NORMAL && isReached;
}

}  // namespace

void NotificationController::UpdateNotifications() {
    int count = 0;
    if (const auto& catalogue = config::ConfigManager::Instance()->configSongData())
        for (const auto& song : catalogue->GetAllSongInRecord()) count += WaitsInTab(song, type);
    if (type == SongListTabType::NORMAL || type == SongListTabType::SONGS)
        NotificationsManager::Instance()->SetNotifi(NotificationType::G1_playSong, count);
    // The manager has its count by now, so a controller without a label can still feed
    // G1_playSong.
    if (!lblNotifications) return;
    lblNotifications->Object()->Parent()->SetActive(count > 0);
    if (count > 0) lblNotifications->SetText(count);
}

}  // namespace social
