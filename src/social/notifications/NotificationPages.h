// The developers' pages for notifications, push messages and shortcuts.
#pragma once
#include "engine/scene/Component.h"
#include "social/Room.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace social {

// A definition typed here takes the place of remote config's from the next start on; an empty one gives them back.
class TestLocalNotification : public Component {
public:
    Ref<InputField> inputField;
    Ref<Label> message;

    void Show();
    void Hide() { Object()->SetActive(false); }
    void CopyConfigToClipboard();
    void ClearConfig();
    void RunTest();  // quits the game when it has stored a definition

    static void Describe(TypeBuilder<TestLocalNotification>& t);
};

// Lists what is scheduled, and what would be if the player left now. Its buttons write the stand-ins' LaunchFile, which
// acts at the next start or when the window regains focus.
class ScheduledNotificationsPage : public Component {
public:
    Ref<Label> list;

    void LaunchByNotification();
    void LaunchByPush();
    void LaunchByShortcut();

    void OnStart() override { Refresh(""); }
    static void Describe(TypeBuilder<ScheduledNotificationsPage>& t);

private:
    void Refresh(const std::string& news);
};

}  // namespace social
