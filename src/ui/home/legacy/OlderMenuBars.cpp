/*
 * Lends the bars of an older shell to the menu that stays loaded. Each enabling starts Lend, which
 * fills in the balances, waits for the menu, hands its references over and has the menu register
 * its events. OnDisable has it unregister. The popup taps go through the borrowed menu and do
 * nothing until it is there.
 */
#include "ui/home/legacy/OlderMenuBars.h"

#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "ui/home/legacy/OlderShell.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/widgets/buttons/MenuBtnControll.h"

namespace home {

REGISTER_COMPONENT(OlderMenuBars);

void OlderMenuBars::Describe(TypeBuilder<OlderMenuBars>& t) {
    using B = OlderMenuBars;
    t.Base<Component>();
    t.Fields<&B::menuAnimator, &B::lbCoin, &B::lbDiamond, &B::btnSonglistConl, &B::btnSocialConl, &B::btnOnlineConl,
             &B::MenuBarX>();
    t.Operations<&B::OpenDiamondPopup, &B::OpenCoinPopup>();
}

Routine OlderMenuBars::Lend() {
    const auto profile = player::PlayerDataService::Instance();
    // Written before any waiting, so the labels are right even while the menu still loads.
    lbDiamond->SetText(profile->GetRuby());
    lbCoin->SetText(profile->GetCoin());
    const auto scenes = navigation::SceneManager::Instance();
    if (!scenes->mainMenu) scenes->LoadMenu();
    co_await NextFrame();  // the shell has its tab by then, and the bar knows of a notch
    co_await Until([scenes] { return bool(scenes->mainMenu); });
    menu = scenes->mainMenu;
    // Nothing is awaited from here to the end, so the menu never spends a frame with half of the
    // bars exchanged.
    menu->menuAnimator = menuAnimator;
    menu->lbCoin = lbCoin;
    menu->lbDiamond = lbDiamond;
    menu->btnSonglistConl = btnSonglistConl;
    menu->btnSocialConl = btnSocialConl;
    menu->btnOnlineConl = btnOnlineConl;
    menu->MenuBarX = MenuBarX;
    menu->currentState = navigation::MainMenuState::ShowAll;
    menu->RegisterEvent();
    const auto shell = Object()->GetInParents<OlderShell>();
    // The shell may have marked its tab before the menu had these buttons, so the mark is set
    // again.
    menu->SetMenuBtn(shell->GetCurrenTab());
    // An overlay may have opened during the wait; ShowAll above would bring the bars back over it.
    if (shell->Overlay()) menu->SetMenuState(navigation::MainMenuState::HideAll);
}

// What was lent ends with the shell's scene.
void OlderMenuBars::OnDisable() {
    // Another shell may have lent its own bars by now. The animator tells whose they are, and a
    // newer loan keeps its events.
    if (menu && menu->menuAnimator == menuAnimator) menu->UnRegisterEvent();
}

void OlderMenuBars::OpenDiamondPopup() {
    if (menu) menu->OpenDiamondPopup();
}

void OlderMenuBars::OpenCoinPopup() {
    if (menu) menu->OpenCoinPopup();
}

}  // namespace home
