// The bars of the menu that stays loaded (MenuSceneUGUI), which has none of its own. An older shell brings them along
// and lends them to it for as long as it is shown; so they are drawn with the shell and cost today's home nothing.
#pragma once
#include "ui/home/bars/MenuSceneUGUI.h"

namespace home {

class OlderMenuBars : public Component {
public:
    void OpenDiamondPopup();
    void OpenCoinPopup();

    void OnEnable() override { RunRoutine(Lend()); }
    void OnDisable() override;
    static void Describe(TypeBuilder<OlderMenuBars>& t);

private:
    Routine Lend();

    Ref<AnimMenuControll> menuAnimator;
    Ref<Label> lbCoin, lbDiamond;
    Ref<navigation::MenuBtnControll> btnSonglistConl, btnSocialConl, btnOnlineConl;
    Ref<navigation::MenuButtonBarX> MenuBarX;
    Ref<MenuSceneUGUI> menu;
};

}  // namespace home
