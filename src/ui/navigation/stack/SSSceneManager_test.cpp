/*
 * Plays whole sessions on an SSSceneManager: small scenes are written first, Begin starts the app,
 * requests are made, and Settle lets them finish before anything is checked. The scenes'
 * controllers and the listeners write what happens to them into one shared record,
 * WitnessScreen::heard, which Heard returns and empties. A scene's second argument sets up its
 * controller, for instance to throw at a planned moment, and its third gives its children. Order,
 * layers, refusals, random input, touches and the loading overlay are each tried this way.
 */
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "ui/navigation/stack/SSApplication.h"
#include "ui/navigation/testing/StackForTests.h"

namespace navigation {

REGISTER_COMPONENT(WitnessScreen);

namespace {

// One that has to move in, so that other things can happen meanwhile.
constexpr auto moving = R"({ "name": "Box", "components": [{ "is": "SSuGUIScaleAnimation" }] })";

// The steps share one stack and build on each other: what is kept from an earlier step decides
// whether a scene is loaded or only woken in a later one. They can't be reordered or run alone.
TEST_F(StackTest, EverybodyHearsOfEverythingInOrder) {
    Scene("F");
    Scene("S");
    Scene("T", R"("IsCache": false)");
    Scene("P", "", moving);
    Begin();
    const auto said = [&](const std::string& what) {
        return SSController::Listener(app->Owner(),
                                      [what](const Ref<SSController>&) { WitnessScreen::heard.push_back(what); });
    };
    // The marks \"@\" and \"to\" go into the same record as the controllers' calls, so the
    // expected texts also fix when the events come between those calls.
    stack->onSceneFocus.Add(app->Owner(), [](const std::string& name) { WitnessScreen::heard.push_back("@" + name); });
    stack->onScreenStartChange.Add(app->Owner(),
                                   [](const std::string& name) { WitnessScreen::heard.push_back("to " + name); });
    const Callback<> closed(app->Owner(), [] { WitnessScreen::heard.push_back("closed"); });

    // P's listeners are heard in the first round only; its second opening passes none, and the old
    // ones must not speak again. Closing at once tells the scenes the same things in the same
    // order as closing with the animation. T comes to the front before F goes, and T alone ends
    // with \"gone\", as it is not kept.
    const std::pair<std::function<void()>, std::string> steps[] = {
        {[&] { stack->Screen("F", 1, said("F active")); },
         "to F, F on, F active, F set 1, F front, F show, @F, F start"},
        {[&] { stack->PopUp("P", "hello", said("P active"), said("P inactive")); },
         "P on, P active, P set hello, P start, P front, P show, @P, F behind"},
        {[&] { stack->Close(false, closed); }, "P behind, P hide, P inactive, P off, F front, @F, closed"},
        // Kept, so it starts as soon as it is active again.
        {[&] { stack->PopUp("P"); }, "P start, P on, P set, P front, P show, @P, F behind"},
        {[&] { stack->Close(true); }, "P behind, P hide, P off, F front, @F"},
        {[&] { stack->AddScreen("S", {}, said("S active")); },
         "S on, S active, F behind, F off, S set, S front, S show, @S, S start"},
        {[&] { stack->Close(); }, "S behind, S hide, S off, F start, F on, F front, @F"},
        {[&] { stack->Screen("T"); }, "to T, T on, T set, T front, T show, @T, F behind, F hide, F off, T start"},
        {[&] { stack->Screen("F", 2); },
         "to F, F start, F on, F set 2, F front, F show, @F, T behind, T hide, T off, T gone"},
    };
    for (const auto& [run, expected] : steps) {
        run();
        // Without this the record would be read in the middle of an animation, and its rest would
        // land in the next step.
        Settle();
        EXPECT_EQ(Heard(), expected);
    }
}

TEST_F(StackTest, AStackIsBuiltAnewOrLeftForItsTopScreen) {
    for (const std::string name : {"Home", "Song", "Above", "Popup"}) Scene(name);
    stack->m_HomeSceneName = "Home";
    Begin();
    stack->Screen("Song");
    stack->AddScreen("Above");
    stack->PopUp("Popup");
    Settle();
    // Throws away what was heard so far, so that the text below can only come from Reset.
    Heard();
    // The stack is Song with Above on it. Reset closes the popup, drops Above together with its
    // scene, and gives Song, the lowest, the new data.
    stack->Reset("again");
    Settle();
    EXPECT_THAT(Heard(), testing::HasSubstr("Song set again"));
    EXPECT_TRUE(stack->IsSceneActive("Song") && !stack->IsSceneActive("Popup") && !stack->GetRoot("Above"));

    stack->PreLoadScene("Above");
    Settle();
    EXPECT_TRUE(stack->GetRoot("Above") && !stack->IsSceneActive("Above"));
    stack->AddScreen("Above");
    Settle();
    // Returns the top screen, not Song, which names the stack. Above is still loaded and showing
    // afterwards, and goes only when Home has been opened.
    EXPECT_EQ(stack->DestroyCurrentStackWithoutDestroyScene(), "Above");
    stack->GoHome();
    Settle();
    EXPECT_TRUE(stack->IsSceneActive("Home") && !stack->IsSceneActive("Above"));
    LogLines lines;
    // Home is already the current screen, so going home once more means leaving the game. It is
    // logged at once, without a turn to wait for.
    stack->GoHome();
    EXPECT_EQ(lines.Count("Quit"), 1);
}

TEST_F(StackTest, LayersAreTenApart) {
    // Low is inactive and High starts at 5. Both must be numbered one after the other, which shows
    // that inactive canvases count and that gaps between the old numbers vanish.
    const std::string canvases =
        R"({ "name": "Camera", "components": [{ "is": "Camera", "backgroundColor": "#102030" }] },
           { "name": "Low", "active": false, "components": [{ "is": "Canvas" }] },
           { "name": "High", "components": [{ "is": "Canvas", "sortingOrder": 5 }] })";
    for (const std::string name : {"Home", "One", "Two", "Three", "Menu", "Above"}) Scene(name, "", canvases);
    Begin();
    stack->Screen("Home");
    stack->LoadMenu("Menu");
    stack->AddScreen("Above");
    for (const std::string name : {"One", "Two", "Three"}) stack->PopUp(name);
    Settle();

    // The number is what lies just below the scene: Above on 4 has its canvases at 5 and 6, the
    // menu on 8 at 9 and 10, and the third popup on 30 at 31 and 32.
    const std::pair<std::string, int> expected[] = {{"Home", 0}, {"Above", 4}, {"Menu", 8}, {"One", 10}, {"Three", 30}};
    for (const auto& [name, below] : expected) {
        const auto root = stack->GetRoot(name);
        EXPECT_EQ(root->FindChild("Low")->GetComponent<Canvas>()->sortingOrder, below + 1) << name;
        EXPECT_EQ(root->FindChild("High")->GetComponent<Canvas>()->sortingOrder, below + 2) << name;
        const auto camera = root->FindChild("Camera")->GetComponent<Camera>();
        EXPECT_EQ(camera->depth, float(below + 1)) << name;
        // Home alone lies on layer 0, so it alone keeps the clearing its scene asks for.
        EXPECT_EQ(camera->clear, name == "Home" ? CameraClear::Color : CameraClear::DepthOnly) << name;
    }
    // The third popup's shield has index 2, which gives 10 * (2 + 1) = 30, one below that popup's
    // first canvas.
    const auto shield = stack->Object()->FindChild("Shields/Shield2");
    EXPECT_EQ(shield->GetInChildren<Canvas>()->sortingOrder, 30);
    EXPECT_EQ(shield->GetInChildren<Camera>()->depth, 30);
    stack->ShieldTopOn(0.5f);
    const auto top = stack->Object()->FindChild("Shields/Shield8");
    EXPECT_EQ(top->GetInChildren<Canvas>()->sortingOrder, 90);
    stack->ShieldTopOff();
    EXPECT_FALSE(top->IsActive());
}

TEST_F(StackTest, WhatCannotOpenLeavesEverythingAsItWas) {
    Scene("Home");
    Scene("Fine");
    Scene("Throws", R"("plan": "set")");
    File("Broken", "{ nothing");
    File("Rootless", "{}");
    Begin();
    stack->Screen("Home");
    stack->AddScreen("Fine");
    Settle();
    Heard();
    int refused = 0;
    // Counts only calls that bring no controller, which is how a refusal is told.
    const SSController::Listener count(app->Owner(), [&](const Ref<SSController>& screen) { refused += !screen; });
    {
        LogLines lines;
        // Three ways to fail: no file, a file that can't be read, and one that can but has no root
        // to show. The last is the one that logs about SSRoot, once for each of the three
        // requests.
        for (const std::string name : {"Missing", "Broken", "Rootless"}) {
            stack->Screen(name, {}, count);
            stack->PopUp(name, {}, count);
            stack->AddScreen(name, {}, count);
        }
        // Fine already lies in the current stack above Home, and Home is a screen in use, so
        // neither can be opened again.
        stack->Screen("Fine", {}, count);
        stack->PopUp("Home", {}, count);
        Settle();
        EXPECT_EQ(lines.Count("no active SSRoot"), 3);
        EXPECT_EQ(lines.Count("This screen was added to stack!"), 1);
        EXPECT_EQ(lines.Count("Can't open popup: Home"), 1);
    }
    // Three names asked for in three ways make 9, and the two scenes already in use make 11.
    EXPECT_EQ(refused, 11);
    // Refusals must not even touch the scenes that are showing: none was sent behind or brought to
    // the front.
    EXPECT_EQ(Heard(), "");
    EXPECT_TRUE(stack->IsSceneActive("Fine") && !stack->IsShieldActive(0) && !stack->M_IsBusy());

    LogLines lines;
    // It throws while it gets its data, yet it opens and counts as a popup: the first Close takes
    // it away, the second takes Fine, and Home is left.
    stack->PopUp("Throws");
    stack->Close();
    stack->Close();
    Settle();
    EXPECT_EQ(lines.Count("as planned"), 1);
    EXPECT_TRUE(stack->IsSceneActive("Home") && !stack->IsSceneActive("Fine") && !stack->M_IsBusy());
}

TEST_F(StackTest, ScreensMayClearUpWhileTheyOpen) {
    for (const std::string name : {"Home", "Tab", "Popup", "Menu"}) Scene(name);
    Scene("GamePlay");
    stack->m_NotAdditiveSceneList = {"GamePlay"};
    Begin();
    stack->Screen("Tab");
    stack->Screen("Home");
    stack->LoadMenu("Menu");
    stack->PopUp("Popup");
    Settle();
    // Clears up from within its own opening, while that turn is still running and the former
    // screen has yet to be put away. It has to name itself to be spared; the menu is not named and
    // goes too.
    stack->Screen("GamePlay", {},
                  {app->Owner(), [&](const Ref<SSController>&) { stack->DestroyInactiveScenes({"GamePlay"}); }});
    Settle();
    EXPECT_TRUE(stack->IsSceneActive("GamePlay") && !stack->IsShieldActive(0));
    for (const std::string name : {"Home", "Tab", "Menu"}) EXPECT_FALSE(stack->GetRoot(name)) << name;
    EXPECT_FALSE(stack->IsSceneActive("Popup"));

    // Destroyed without telling the stack, which still has it under its name. Opening it again
    // must load a new one rather than wake the dead one.
    Destroy(stack->GetRoot("GamePlay"));
    stack->Screen("GamePlay");
    Settle();
    EXPECT_TRUE(stack->IsSceneActive("GamePlay"));
    stack->Screen("Home");
    Settle();
    EXPECT_FALSE(stack->GetRoot("GamePlay")) << "each song has a board of its own";
}

// Presses at random, with scenes that animate, are not kept, or throw: C when it is shown, Q when
// it is hidden. Whatever the order, the stack must come to rest with one screen and no popups.
TEST_F(StackTest, NothingThatIsPressedBlocksIt) {
    const SSSceneManager::Names screens{"A", "B", "C"}, popups{"P", "Q", "R"};
    Scene("A", "", moving);
    Scene("B", R"("IsCache": false)");
    Scene("C", R"("plan": "show")",
          R"({ "name": "Page", "components": [{ "is": "SSuGUIHorizontalSlideAnimation" }] })");
    Scene("P", "", moving);
    Scene("Q", R"("IsCache": false, "plan": "hide")", moving);
    Scene("R");
    Begin();
    stack->Screen("A");
    Settle();
    LogLines lines;
    for (int round = 0; round < 1000; ++round) {
        // The upper bound is excluded: Int(0, 3) gives 0 to 2, the valid indices. In the same way
        // the switch gets 0 to 9, so one press in ten is the back key.
        const auto screen = screens[static_cast<std::size_t>(Random::Int(0, 3))];
        const auto popup = popups[static_cast<std::size_t>(Random::Int(0, 3))];
        switch (Random::Int(0, 10)) {
            case 0:
                stack->Screen(screen);
                break;
            case 1:
                stack->AddScreen(screen);
                break;
            case 2:
                stack->PopUp(Random::Int(0, 10) == 0 ? "Missing" : popup);
                break;
            case 3:
                stack->PopUpNoShield(popup);
                break;
            case 4:
                stack->Close(Random::Int(0, 2) == 0);
                break;
            case 5:
                stack->ClosePopupWithName(popup);
                break;
            case 6:
                stack->CloseAllPopupok();
                break;
            case 7:
                stack->BackToScreen();
                break;
            case 8:
                // Only popups are destroyed, open or not. Destroying a screen could leave none
                // active, and the count below expects exactly one.
                stack->DestroyScene(popup);
                break;
            default:
                app->Back();
                break;
        }
        // Often shorter than an animation, so that the next press falls into a turn that is still
        // running.
        app->RunSeconds(Random::Float(0, 0.3f));
        if (round % 20 != 0) continue;
        // Rounds 0, 20, 40 and so on, 50 in all, are checked. The first Settle ends what was
        // pressed, and the second ends the closing of the popups, which takes a turn of its own.
        Settle();
        stack->CloseAllPopupok();
        Settle();
        ASSERT_FALSE(stack->M_IsBusy()) << round;
        const auto active =
            std::ranges::count_if(screens, [&](const auto& name) { return stack->IsSceneActive(name); });
        ASSERT_EQ(active, 1) << round;
        for (const auto& name : popups) ASSERT_FALSE(stack->IsSceneActive(name)) << name << round;
        for (int shield = 0; shield < 5; ++shield) ASSERT_FALSE(stack->IsShieldActive(shield)) << round;
    }
}

TEST_F(StackTest, APopupKeepsFingersFromWhatLiesBehind) {
    // The button switches itself off when it is tapped, so whether it is still active tells if the
    // finger reached it.
    Scene("Home", "", R"(
        { "name": "Camera", "id": "camera", "components": [{ "is": "Camera" }] },
        { "name": "Canvas", "components": [{ "is": "Canvas", "mode": "Camera", "camera": "@camera" }], "children": [
            { "name": "Play", "id": "play", "components": [{ "is": "Image" },
                { "is": "Button", "onClick": [{ "target": "@play", "call": "SetActive", "argument": false }] }] }] })");
    Scene("Popup");
    Begin();
    stack->Screen("Home");
    stack->PopUp("Popup");
    Settle();
    const auto play = stack->GetRoot("Home")->FindChild("Canvas/Play");
    const Vector2 middle{270, 585};
    app->Tap(middle);
    EXPECT_TRUE(play->IsActive());
    stack->Close();
    Settle();
    // The same spot as before: that it works now proves that the first tap was held back by the
    // popup and did not simply miss.
    app->Tap(middle);
    EXPECT_FALSE(play->IsActive());
}

TEST_F(StackTest, TheLoadingOverlayGoesWithTheLastWhoWaits) {
    stack->m_LoadingSceneName = "Loading";
    Begin();
    // The overlay is a scene too and needs a moment to load. It then lies directly under the
    // manager, not among the screens, and stays hidden until somebody waits.
    app->Step();
    const auto overlay = stack->Object()->FindChild("Loading");
    int timeOuts = 0;
    const Callback<> late(app->Owner(), [&] { ++timeOuts; });
    EXPECT_FALSE(overlay->IsActive());

    stack->ShowLoading(0.5f, 3, late);
    stack->ShowLoading(0.5f, 1, late);
    // Takes back the latest request, the one of 1 second. After 2 seconds nothing has run out;
    // after 3.1 the first request has, which calls late once and removes the overlay.
    stack->HideLoading();
    app->RunSeconds(2);
    EXPECT_TRUE(overlay->IsActive() && timeOuts == 0) << "the one that was hidden has no time-out any more";
    app->RunSeconds(1.1);
    EXPECT_TRUE(!overlay->IsActive() && timeOuts == 1 && !stack->GetIsLoadingShield());

    stack->ShowLoading(0.5f, 1, late);
    stack->ShowLoading(0.5f, 0, late, 0, true);
    EXPECT_TRUE(overlay->GetInChildren<LoadingSceneState>()->lockBG->IsActive());
    // Forced, it ends both requests at once and their time-outs with them, so the count is still 1
    // two seconds later.
    stack->HideLoading(true);
    app->RunSeconds(2);
    EXPECT_TRUE(!overlay->IsActive() && timeOuts == 1);
}

}  // namespace
}  // namespace navigation
