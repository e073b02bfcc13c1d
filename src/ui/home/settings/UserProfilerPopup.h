// The screen over the home that holds the settings page. It is opened with true for the settings.
// Stub: the player's account and statistics, its other section, are not there; it always shows the settings.
#pragma once
#include "app/MessageBus.h"
#include "ui/home/Room.h"
#include "ui/home/settings/SettingSceneMerge.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class UserProfilerPopup : public navigation::SVView {
public:
    void OnSet(const Value& data) override;
    void OnCreate() override;
    static void Describe(TypeBuilder<UserProfilerPopup>& t);

private:
    void OnUserProfileClose(const app::Message&) { OnClose(); }

    Ref<SettingSceneMerge> settings;
};

}  // namespace home
