// Small numbers on the buttons of the menus.
#pragma once
#include "app/MessageBus.h"
#include "app/Singletons.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "songs/SongTypes.h"
#include "ui/home/Room.h"

namespace home {

// How many rewards wait.
class InboxController : public Component {
public:
    void OnClickInbox() {}

    void OnEnable() override;
    static void Describe(TypeBuilder<InboxController>& t);

private:
    Ref<SceneObject> notification;
    Ref<Label> lblCountNotifi;
};

// Comes with the message ChangeNumberNotification.
struct SonglistNotificationNumber {
    songs::SongListTabType songlistType{};
    int numberNotification = 0;  // 0 hides the badge
};

// How many new songs a tab of the song list has. The badge is the parent of the label.
class NotificationControllerUGUI : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<NotificationControllerUGUI>& t);

private:
    void OnUpdateNofiticationByNumber(const app::Message& message);

    Ref<Label> lblNotifications;
    songs::SongListTabType type{};
};

// On the tab of the favourites; its label stays as its file has it.
class FavoriteController : public app::kit::SingletonMono<FavoriteController> {
public:
    bool IsBought(const std::string& storeID) const;

    static void Describe(TypeBuilder<FavoriteController>& t);

private:
    Ref<Label> lblNotifications;
    songs::SongListTabType type{};
};

}  // namespace home
