// The menu that stays between screens: top and bottom bar, and the way from a song back to them. SceneManager holds it
// once it has started. A face: its bars do not move.
#pragma once
#include "ui/home/Room.h"
#include "ui/navigation/MenuState.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/SSController.h"
#include "ui/navigation/Scenes.h"

namespace home {

class MenuSceneUGUI : public navigation::SSController {
public:
    // What the menu is opened with when it stands between a song and the next screen, which it then opens.
    struct Data {
        navigation::Scenes nextScene{};
        Listener onNextSceneLoaded;
        Value data;
    };

    void SetMenuState(navigation::MainMenuState) {}
    void SetMenuBtn(navigation::MergeSceneType) {}
    void SwitchTab(bool) {}
    void SwitchTab(navigation::MergeSceneType) {}
    void ChangeToMainGame() {}
    void ChangeToMainGameReplay() {}
    void OpenLivePopup() {}
    void OpenCoinPopup() {}
    void OpenDiamondPopup() {}

    static void Describe(TypeBuilder<MenuSceneUGUI>& t);
};

}  // namespace home
