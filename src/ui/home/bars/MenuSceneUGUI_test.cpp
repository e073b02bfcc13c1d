/*
 * Checks how the menu shows lives, diamonds and coins, by sending bus messages or changing the
 * player's data and then reading the labels. The fixture gives the menu just the labels that these
 * tests read, so its other parts stay none. Time moves only through the test app, and the moments
 * checked follow from the delays and lengths of the animations.
 */
#include "ui/home/bars/MenuSceneUGUI.h"

#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/SceneManager.h"

namespace home {
namespace {

using app::ChangedData;
using app::MessageBus;
using app::MessageBusType;
using navigation::MainMenuState;
using player::PlayerDataService;

class Menu : public testing::Test {
protected:
    Menu() {
        MessageBus::Instance()->Initialize();
        menu = app.Owner()->AddComponent<MenuSceneUGUI>();
        for (auto* label : {&menu->lbCoin, &menu->lbDiamond, &menu->lblcoinAnim, &menu->lbLifeCountdown2})
            *label = SceneObject::Make("Label", app.Owner())->AddComponent<Label>();
        menu->goLifeCountdown2 = menu->lbLifeCountdown2->Object();
        // The labels have to be in place by now, as the message after this one writes the balances
        // into them.
        menu->RegisterEvent();
        Say(MessageBusType::UserDataChanged, {});
    }
    void Say(MessageBusType type, Value data) {
        MessageBus::Announce({type, std::move(data)});
        app.Step();
    }

    TestApp app;
    Ref<MenuSceneUGUI> menu;
};

TEST_F(Menu, CountsLivesDown) {
    // The second case is longer than an hour: its minutes are held at 59 while the seconds stay
    // true.
    const std::pair<int, std::string> cases[] = {{65, "01:05"}, {3725, "59:05"}, {1, "00:01"}};
    for (const auto& [seconds, text] : cases) {
        Say(MessageBusType::TimeLifeCountDown, seconds);
        EXPECT_TRUE(menu->goLifeCountdown2->IsActive());
        EXPECT_EQ(menu->lbLifeCountdown2->Text(), text);
    }
    Say(MessageBusType::TimeLifeCountDown, 0);
    EXPECT_FALSE(menu->goLifeCountdown2->IsActive());
}

TEST_F(Menu, CountsWhatWasWonWhileItWasHiddenOnceItShows) {
    const int before = PlayerDataService::Instance()->GetRuby();
    // The balance is raised first because the count runs to what the player owns, not to a sum of
    // the messages.
    PlayerDataService::Instance()->GetPlayerData()->SetRuby(before + 30);
    menu->SetMenuState(MainMenuState::HideAll);
    Say(MessageBusType::DiamondChangedDelayForMenuShow, ChangedData{before, before + 10});
    // The second message must not move the start of the count, which stays at the balance before
    // the first.
    Say(MessageBusType::DiamondChangedDelayForMenuShow, ChangedData{before + 10, before + 30});
    menu->SetMenuState(MainMenuState::ShowTopBar);
    // The count waits 0.5 seconds and takes one, so at 0.6 it has just begun and at 1.6 it is
    // over.
    app.RunSeconds(0.6);
    const int counting = std::stoi(menu->lbDiamond->Text());
    EXPECT_TRUE(counting >= before && counting < before + 30) << counting;
    app.RunSeconds(1);
    EXPECT_EQ(menu->lbDiamond->Text(), std::to_string(before + 30));
}

TEST_F(Menu, CoinsWonRiseOverTheResultFirst) {
    // Only on this screen does a gain rise before the coins are counted.
    navigation::SceneManager::Instance()->CurrentScene = navigation::Scenes::ResultUI;
    const int before = PlayerDataService::Instance()->GetCoin();
    PlayerDataService::Instance()->AddCoin(50);
    // The label waits a second and rises for half of one, so at 1.3 it is on its way and the coin
    // count has not begun.
    app.RunSeconds(1.3);
    EXPECT_EQ(menu->lblcoinAnim->Text(), "+50");
    EXPECT_GT(menu->lblcoinAnim->Object()->LocalPosition().y, 0);
    EXPECT_EQ(menu->lbCoin->Text(), std::to_string(before));
    // By 3.3 seconds all is done: 1.5 for the rise, 0.2 of delay and 1 for the count make 2.7.
    app.RunSeconds(2);
    EXPECT_FALSE(menu->lblcoinAnim->Object()->IsActive());
    EXPECT_EQ(menu->lbCoin->Text(), std::to_string(before + 50));
}

}  // namespace
}  // namespace home
