// The badges of the older menus, which show what NotificationsManager counts.
#pragma once
#include "app/MessageBus.h"
#include "social/badges/NotificationsManager.h"
#include "songs/SongTypes.h"

namespace engine {
class Label;
}

namespace social {

// Shows its object while the count of its kind is above 0.
class NotifiControll : public Component {
public:
    NotificationType type = NotificationType::SONG_LIST;
    Ref<SceneObject> notiObj;

    void updateNotifi(NotificationType kind, int count);
    void ActiveObjNotifi(int count) { notiObj->SetActive(count > 0); }

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<NotifiControll>& t);
};

// Also has the social kinds counted when it starts.
class SocialNotifiControll : public NotifiControll {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<SocialNotifiControll>& t) { t.Base<NotifiControll>(); }
};

// How many songs of a tab the player could play and never has. The label's parent is the badge.
class NotificationController : public Component {
public:
    Ref<Label> lblNotifications;
    songs::SongListTabType type = songs::SongListTabType::NORMAL;

    void UpdateNotifications();

    void OnEnable() override;
    void OnDisable() override { app::MessageBus::Unsubscribe(Listeners()); }
    static void Describe(TypeBuilder<NotificationController>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnSongsChanged(const app::Message&) { UpdateNotifications(); }
};

}  // namespace social
