/*
 * Tests the bars of the home screen, their tab buttons and two small pop-ups, by sending messages
 * or clicks, letting app time run and then looking at the scene. Bars builds its objects by hand,
 * while TabButton and SmallScreens write JSON templates or scenes and load them through the
 * navigation test stack. Time has to be run between an action and its check wherever the result is
 * animated or delivered later. Positions, visible parts and logged lines are mostly turned into
 * short strings, so that one comparison covers several of them.
 */
#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "ui/home/bars/HomeTabButton.h"
#include "ui/home/bars/LayoutController.h"
#include "ui/home/bars/levelBarUGUI.h"
#include "ui/home/quests/WeeklyReward.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/testing/StackForTests.h"

namespace home {
namespace {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using navigation::MainMenuState;
using navigation::MergeSceneType;

class Bars : public testing::Test {
protected:
    // The app member is built before this body runs, so the bus is initialized with an app already
    // there.
    Bars() { MessageBus::Instance()->Initialize(); }

    // Shown at 0, hidden at 100.
    Ref<MenuAnimItem> MakeBar() {
        // The bar and both its targets share one parent, so their local positions can be compared
        // directly.
        const auto holder = SceneObject::Make("Bars", app.Owner());
        const auto bar = SceneObject::Make("Bar", holder)->AddComponent<MenuAnimItem>();
        bar->animIn = SceneObject::Make("In", holder);
        bar->animOut = SceneObject::Make("Out", holder);
        bar->animOut->SetLocalPosition(Vector2{0, 100});
        return bar;
    }
    static float Height(const Ref<MenuAnimItem>& bar) { return bar->Object()->LocalPosition().y; }

    TestApp app;
};

TEST_F(Bars, GoWhereTheyWereLastSent) {
    const auto bar = MakeBar();
    bar->SetActiveLocal(false);
    // At 0.08 seconds the bar hasn't left yet; by 0.38 it is more than halfway out.
    app.RunSeconds(0.08);
    EXPECT_EQ(Height(bar), 0);
    app.RunSeconds(0.3);
    EXPECT_GT(Height(bar), 50);
    // If the way out kept running beside the way back, it would end later and leave the bar at
    // 100.
    bar->SetActiveLocal(true);  // takes less time than the way out has left
    app.RunSeconds(1);
    EXPECT_EQ(Height(bar), 0);

    // The two ways of moving a bar are mixed with no time between them: the later call has to win
    // over the earlier one, whichever method made it.
    bar->SetActive(false);
    bar->SetActiveLocal(true);
    app.RunSeconds(1);
    EXPECT_EQ(Height(bar), 0);

    bar->SetActive(true);
    // With its object inactive the bar must jump, so the height is checked before any time is run.
    bar->Object()->SetActive(false);
    bar->SetActive(false);
    EXPECT_EQ(Height(bar), 100) << "nobody sees it move";
    app.RunSeconds(1);
    EXPECT_EQ(Height(bar), 100);
}

TEST_F(Bars, FindTheirPlaceWhenThePhoneIsTurnedOnTheWay) {
    const auto bar = MakeBar();
    // Member pointers put both methods through the same steps.
    for (const auto slide : {&MenuAnimItem::SetActive, &MenuAnimItem::SetActiveLocal}) {
        (bar.Get()->*slide)(false);
        app.RunSeconds(0.2);
        // The target moves during the slide. Ending at 500 shows that the bar doesn't keep the 100
        // that held when it set out.
        bar->animOut->SetLocalPosition(Vector2{0, 500});
        app.RunSeconds(1);
        EXPECT_EQ(Height(bar), 500);
        (bar.Get()->*slide)(true);
        app.RunSeconds(1);
        // Puts the target back, so the second method starts from the same layout as the first.
        bar->animOut->SetLocalPosition(Vector2{0, 100});
    }
}

TEST_F(Bars, FollowTheStateThatTheShellIsAskedFor) {
    const auto layout = app.Owner()->AddComponent<LayoutController>();
    layout->animTop = MakeBar();
    layout->animBot = MakeBar();
    LogLines lines;
    // Sends a state, lets the slides finish and gives the top height before the bottom one: "0
    // 100" means top shown, bottom hidden.
    const auto ask = [&](Value state) {
        MessageBus::Announce({MessageBusType::SetMainMenuState, std::move(state)});
        app.RunSeconds(1);
        return Format("{0} {1}", Height(layout->animTop), Height(layout->animBot));
    };
    EXPECT_EQ(ask(MainMenuState::HideAll), "100 100");
    EXPECT_EQ(ask(MainMenuState::ShowTopBar), "0 100");
    EXPECT_EQ(ask(MainMenuState::ShowBottomBar), "100 0");
    EXPECT_EQ(ask(MainMenuState::ShowAll), "0 0");
    // This state moves nothing: the bars stay where ShowAll left them and one line is logged.
    EXPECT_EQ(ask(MainMenuState::HideTopBar), "0 0");
    EXPECT_EQ(lines.Count("Fail to set State MainMenu, currentState : HideTopBar"), 1);
    // An empty value carries no state at all, which is logged as a different error.
    ask({});
    EXPECT_EQ(lines.Count("obj null, set state layout error"), 1);
}

TEST_F(Bars, NewPlayersHaveNoBottomBar) {
    const auto flags = app::Singleton::UseCodeDefaults();
    // Two songs started against a SongStart of 3 leaves the player below the limit.
    flags->HideHome.Set(true, {.SongStart = 3});
    player::GlobalService::Instance()->SetCountSongStart(2);
    EXPECT_TRUE(LayoutController::HidesBottomBar());
    const auto bar = SceneObject::Make("Bottom", app.Owner());
    // Adding the controller is enough to switch its object off; no message is sent.
    bar->AddComponent<HomeBottomBarController>();
    EXPECT_FALSE(bar->IsActive());
}

TEST_F(Bars, WhatASongHasBroughtArrivesWhenTheLevelComesIntoView) {
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    app::Singleton::FeatureConfig()->PlayerLevelConfig.Set(false);
    const auto bar = Instantiate("home/top_bar", app.Owner())->FindChild("Level");
    // Reads level, fill of the slider and next level, so "1 0.00 2" is an empty bar on the way
    // from 1 to 2.
    const auto look = [&] {
        const auto labels = bar->GetAllInChildren<Label>();
        return Format("{0} {1:F2} {2}", labels[0]->Text(), bar->GetInChildren<Slider>()->Value(), labels[1]->Text());
    };
    EXPECT_EQ(look(), "1 0.00 2");
    // The profile changes while the bar is out of sight, so the old values are still there to
    // animate from when it returns.
    bar->SetActive(false);
    profile->levelNew = 2;
    // levelNew is set first, so NextLevelXP is asked with the new level in place; half of it gives
    // the 0.50 expected at the end.
    profile->xp = profile->NextLevelXP() / 2;
    bar->SetActive(true);
    EXPECT_EQ(look(), "1 0.00 2");
    // The way goes through a full bar at the old level; only after that do the numbers change to 2
    // and 3 and the fill to one half.
    app.RunSeconds(1.5);
    EXPECT_EQ(look(), "1 1.00 2") << "a moment for the level that has been reached";
    const auto reached = bar->FindChild("Reached");
    EXPECT_TRUE(reached->IsActive());
    app.RunSeconds(1.5);
    EXPECT_EQ(look(), "2 0.50 3");
    EXPECT_FALSE(reached->IsActive());

    // Called directly, the effect shows the same object and takes it away again within a second.
    bar->GetComponent<levelBarUGUI>()->playEccfecLevelUp(7);
    EXPECT_TRUE(reached->IsActive());
    app.RunSeconds(1);
    EXPECT_FALSE(reached->IsActive());
}

class TabButton : public navigation::StackTest {
protected:
    TabButton() {
        MessageBus::Instance()->Initialize();
        // Each tab asked for is added with a space after it, so both the order and the number of
        // requests can be checked.
        MessageBus::Subscribe(MessageBusType::SetSceneType,
                              {app->Owner(), [this](const Message& message) { asked += message.data.ToText() + " "; }});
        button = Make(MergeSceneType::PROFILE);
    }
    Ref<HomeTabButton> Make(MergeSceneType tab) {
        // The tab's name is spliced into the template, and the "@" values point to the children
        // with those ids.
        Files::Write(folder + "/templates/tab.json", R"({ "components": [
                { "is": "Button" },
                { "is": "HomeTabButton", "_sceneType": ")" +
                                                         ToText(tab) + R"(", "_displayText": "@text",
                  "_notificationObject": "@dot", "_iconActive": "@on", "_iconInactive": "@off", "_originalY": 5,
                  "_buttonRect": "@on" }],
            "children": [
                { "name": "Text", "id": "text", "components": [{ "is": "Label" }] },
                { "name": "Dot", "id": "dot", "active": false },
                { "name": "On", "id": "on", "components": [{ "is": "RectTransform" }, { "is": "Image" }] },
                { "name": "Off", "id": "off", "components": [{ "is": "Image" }] }] })");
        // Every call rewrites the same tab.json, so what was found and loaded before is dropped
        // ahead of Instantiate; a stale copy would carry the previous tab.
        Files::FindPackagedAgain();
        Assets::Clear();
        return app->Instantiate<HomeTabButton>("tab");
    }
    void Say(MessageBusType type, Value data) {
        MessageBus::Announce({type, std::move(data)});
        app->RunSeconds(0.5);
    }
    // Which of its parts are to be seen.
    std::string Look() const {
        // Names come in child order with a space after each, hence "Text On ".
        std::string look;
        for (const auto& part : button->Object()->Children())
            if (part->IsActive()) look += part->Name() + " ";
        return look;
    }

    Ref<HomeTabButton> button;
    std::string asked;
};

TEST_F(TabButton, ShowsWhetherItsTabIsCurrentThereAndNews) {
    Say(MessageBusType::OnChangeSceneType, MergeSceneType::PROFILE);
    EXPECT_EQ(Look(), "Text On ");
    // The current tab's icon is raised by 20 from its _originalY of 5.
    EXPECT_EQ(button->Object()->FindChild("On")->GetComponent<RectTransform>()->AnchoredPosition().y, 25);
    // Clicked while PROFILE is current; the empty request list is checked after HOME has taken
    // over.
    button->GetComponent<Button>()->Click();
    Say(MessageBusType::OnChangeSceneType, MergeSceneType::HOME);
    EXPECT_EQ(Look(), "Off ");
    EXPECT_EQ(asked, "") << "the current tab cannot be asked for again";

    Say(MessageBusType::ShowBotButtomNotification, app::BotItemNotificationData{MergeSceneType::PROFILE, true});
    EXPECT_EQ(Look(), "Dot Off ");
    // The pair is a tab and whether it is visible. The one for HOME must leave this PROFILE button
    // alone.
    Say(MessageBusType::SetVisibilityBotBtn, std::vector<Value>{MergeSceneType::HOME, false});
    EXPECT_TRUE(button->Object()->IsActive());
    Say(MessageBusType::SetVisibilityBotBtn, std::vector<Value>{MergeSceneType::PROFILE, false});
    EXPECT_FALSE(button->Object()->IsActive());
    Say(MessageBusType::SetVisibilityBotBtn, std::vector<Value>{MergeSceneType::PROFILE, true});
    EXPECT_TRUE(button->Object()->IsActive());
    // Only the second message names this button's tab, so exactly one request is expected.
    Say(MessageBusType::LockSongShard, MergeSceneType::HOME);
    Say(MessageBusType::LockSongShard, MergeSceneType::PROFILE);
    EXPECT_EQ(asked, "PROFILE ") << "a locked song that leads to this tab";
}

TEST_F(TabButton, ATapAsksForTheTabAndTellsWhereThePlayerIs) {
    const auto session = player::GlobalService::Instance();
    // Clicks a fresh button and joins the tab asked for, the session's play type and the logged
    // placements. The 12 skipped characters are the length of "placement = ", and the exchange
    // empties the requests for the next tap.
    const auto tap = [&](MergeSceneType tab) {
        LogLines lines;
        Make(tab)->GetComponent<Button>()->Click();
        app->RunSeconds(0.1);
        std::string placements;
        for (const auto& line : lines.Texts())
            if (const auto at = line.find("placement = "); at != line.npos) placements += line.substr(at + 12);
        return std::exchange(asked, "") + session->CurrentSongPlayType + " " + placements;
    };
    EXPECT_EQ(tap(MergeSceneType::HOME), "HOME home ");
    EXPECT_EQ(tap(MergeSceneType::DISCOVERY), "DISCOVERY discovery search");
    // The shop leaves the play type at "discovery" from the tap before, so the order of these taps
    // matters.
    EXPECT_EQ(tap(MergeSceneType::COSMETIC_SHOP), "COSMETIC_SHOP discovery shop, accumulated_count = 1");
    EXPECT_EQ(navigation::SceneManager::Instance()->SceneLocation(), navigation::SceneLocationForAnalytics::shop);
}

class SmallScreens : public navigation::StackTest {
protected:
    // Opens a pop-up with the given controller over a plain screen and returns that controller, or
    // null if it isn't found.
    template <class T>
    Ref<T> Open(const std::string& controller, const Value& data = {}) {
        MessageBus::Instance()->Initialize();
        // The lower screen has an IntroQuests too, so a search by type alone could return the
        // wrong one.
        File("Below", R"({ "components": [{ "is": "SSRoot" }, { "is": "IntroQuests" }] })");
        File("Small", R"({ "components": [{ "is": "SSRoot" }, )" + controller + R"(], "children": [
            { "name": "Skilled", "id": "skilled" }, { "name": "Beginner", "id": "beginner" },
            { "id": "amount", "components": [{ "is": "Label" }] }] })");
        Begin();
        navigation::SceneManager::Instance()->Initialize();
        stack->Screen("Below");
        Settle();
        stack->PopUp("Small", data);
        Settle();
        // Only the pop-up has a child named Skilled, which tells the two apart.
        for (const auto& screen : engine::Scenes::FindAll<T>(false))
            if (screen->Object()->FindChild("Skilled")) return screen;
        return nullptr;
    }
    // A closed screen may be destroyed or just inactive; both count.
    static bool IsGone(const Ref<Component>& screen) { return !screen || !screen->Object()->IsActive(); }
};

TEST_F(SmallScreens, AWeeksRewardIsPaidOnce) {
    const auto reward = Open<WeeklyReward>(
        R"({ "is": "WeeklyReward", "skilledSprite": "@skilled", "beginnerSprite": "@beginner", "lblRubyReward": "@amount" })",
        DataWeeklyReward{30, WeeklyRewardType::skilled});
    // Stops here on null, since the lines below go through the pointer.
    ASSERT_TRUE(reward);
    EXPECT_EQ(reward->Object()->GetInChildren<Label>()->Text(), "+30");
    EXPECT_TRUE(reward->Object()->FindChild("Skilled")->IsActive());
    EXPECT_FALSE(reward->Object()->FindChild("Beginner")->IsActive());
    const int before = player::PlayerDataService::Instance()->GetRuby();
    // The second click comes before the screen has had time to close; the balance must rise by 30,
    // not 60.
    reward->OnClickCollect();
    reward->OnClickCollect();
    Settle();
    EXPECT_EQ(player::PlayerDataService::Instance()->GetRuby(), before + 30);
    EXPECT_TRUE(IsGone(reward));
}

TEST_F(SmallScreens, TheIntroductionToQuestsCloses) {
    const auto intro = Open<IntroQuests>(R"({ "is": "IntroQuests" })");
    ASSERT_TRUE(intro);
    // Closing takes effect over time, so the check waits for Settle.
    intro->CloseScene();
    Settle();
    EXPECT_TRUE(IsGone(intro));
}

}  // namespace
}  // namespace home
