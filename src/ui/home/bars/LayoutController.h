// Which bars of the home shell are to be seen. The shell sets a state, and others ask for one over the bus
// (SetMainMenuState). New players have no bottom bar: HidesBottomBar is the rule for that, wherever it is needed.
#pragma once
#include "ui/home/bars/MenuAnimItem.h"
#include "ui/navigation/MenuState.h"

namespace app {
struct Message;
}

namespace home {

class LayoutController : public Component {
public:
    using MainMenuState = navigation::MainMenuState;

    Ref<MenuAnimItem> animTop;
    Ref<MenuAnimItem> animBot;
    MainMenuState currentState = MainMenuState::None;

    void InitState(MainMenuState state);
    void RefreshPanelState();  // moves the bars to where currentState wants them

    static bool HidesBottomBar();
    static bool IsHomeHidden();  // too few songs have been started for more than the songs themselves

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<LayoutController>& t);

private:
    void SetState(const app::Message& message);
};

// Where a screen finds its two bars.
class MainMenuGUI : public Component {
public:
    Ref<MenuAnimItem> top;
    Ref<MenuAnimItem> bot;
    static void Describe(TypeBuilder<MainMenuGUI>& t);
};

// Takes the whole bottom bar away from those who have not yet started enough songs.
class HomeBottomBarController : public Component {
public:
    void OnCreate() override;
};

}  // namespace home
