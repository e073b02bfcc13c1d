// How the gift and the mission of a shortcut reach the player: as one step in each chain of RuntimeData. That step runs
// a chain of its own, whose steps show what is due; whatever comes of it, the screen's chain goes on. Only one screen's
// runs at a time.
#pragma once
#include "social/Room.h"
#include "ui/navigation/RuntimeData.h"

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
    std::vector<Shared<navigation::IUIProgress>> steps;
    navigation::UIProgressManager _uiProgressManager;
};

class AppShortcutsReturnOpenHomeScreenUIProgress : public AppShortcutsReturnUIProgress {};
class AppShortcutsReturnOpenResultScreenUIProgress : public AppShortcutsReturnUIProgress {};
class AppShortcutsReturnHomeFocusUIProgress : public AppShortcutsReturnUIProgress {};
class AppShortcutsReturnResultFocusUIProgress : public AppShortcutsReturnUIProgress {};

}  // namespace social
