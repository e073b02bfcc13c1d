// How the gift and the mission of a shortcut reach the player: as one step in each chain of RuntimeData. That step runs
// a chain of its own, whose steps show what is due; whatever they answer, the screen's chain goes on. Only one screen's
// runs at a time. When a song begins before all is answered, both end, and the next chain shows what is left.
#pragma once
#include "social/Room.h"
#include "ui/navigation/RuntimeData.h"

namespace app {
struct Message;
}

namespace social {

enum class AppShortcutsReturnUIProgressOrder : int {
    ShowFSProgress = 1000,
    ShowGiftRewardPopup = 1001,
    ShowMissionPopup = 1002,
    ShowMissionRewardPopup = 1003,
};

class AppShortcutsReturnUIProgress : public navigation::IUIProgress, public Tracked {
public:
    AppShortcutsReturnUIProgress();
    int Order() const override { return 1000; }
    std::string Name() const override { return "AppShortcutsReturnHomeBeginUIProgress"; }
    void OnProgress(Callback<bool> continueCallback) override;

private:
    void OnSongBegins(const app::Message&);
    void End(bool goesOn);

    std::vector<Shared<navigation::IUIProgress>> steps;
    navigation::UIProgressManager _uiProgressManager;
    Callback<bool> onEnd;  // of the screen's chain
};

class AppShortcutsReturnOpenHomeScreenUIProgress : public AppShortcutsReturnUIProgress {};
class AppShortcutsReturnOpenResultScreenUIProgress : public AppShortcutsReturnUIProgress {};
class AppShortcutsReturnHomeFocusUIProgress : public AppShortcutsReturnUIProgress {};
class AppShortcutsReturnResultFocusUIProgress : public AppShortcutsReturnUIProgress {};

}  // namespace social
