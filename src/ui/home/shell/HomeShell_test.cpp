/*
 * Runs the packaged home screen through its start, changes of tab, the back key, failed openings
 * and the end of the loading screen, then tests the prefab loader and the row animation by
 * themselves. The Home fixture sets up the services and records announced tabs in changes; Open
 * waits for the first of them before it fetches screen and tabs. Ask sends a request and lets
 * frames run, and InView then reads from the positions which panel is in the middle. Time passes
 * just through the app's own run calls, so each check depends on the seconds given before it.
 */
#include "app/MessageBus.h"
#include "app/Reflection.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Settings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "ui/home/shell/AnimHorizontal.h"
#include "ui/home/shell/ContentSceneController.h"
#include "ui/home/shell/MergeSceneUI_3.h"
#include "ui/home/shell/PopupSessionController.h"
#include "ui/home/shell/PrefabLoader.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/testing/StackForTests.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {
namespace {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using navigation::MergeSceneType;
using navigation::NavigateData;
using navigation::SceneManager;
using navigation::Scenes;
using navigation::SV_Root;
using enum navigation::MergeSceneType;

// The home screen as it is packaged.
class Home : public navigation::StackTest {
protected:
    // The bus has to be initialized before Subscribe, and the listener has to be there before a
    // screen opens, so that changes holds the first tab too.
    Home() {
        app::Singleton::UseCodeDefaults();
        Instantiate("services/view_stack");
        MessageBus::Instance()->Initialize();
        MessageBus::Subscribe(MessageBusType::OnChangeSceneType,
                              {app->Owner(), [this](const Message& m) { changes += m.data.ToText() + " "; }});
        MakeSplash();
        Begin();
    }
    void MakeSplash() {
        // NavigateIE finds the loading screen through SplashSceneUGUI::me, so that has to point at
        // this object.
        splash = SceneObject::Make("Splash", app->Owner());
        *SplashSceneUGUI::me = splash->AddComponent<SplashSceneUGUI>();
    }
    void Open(Value tab = {}) {
        SceneManager::Instance()->OpenScene(Scenes::MergeSceneUI_3, std::move(tab));
        // BeReady announces the first tab after its panel has loaded, so the screen can be used
        // from here on.
        app->RunUntil([&] { return !changes.empty(); });
        screen = stack->GetRoot("MergeSceneUI_3")->GetComponent<MergeSceneUI_3>();
        tabs = screen->Object()->GetInChildren<ContentSceneController>();
    }
    void Ask(MergeSceneType tab, double seconds = 0.6) {
        MessageBus::Announce({MessageBusType::SetSceneType, tab});
        // The default leaves a slide time to end; shorter values let the next request catch it on
        // its way.
        app->RunSeconds(seconds);
    }
    // What lies in the middle and can be seen.
    std::string InView() const {
        std::string names;
        for (const auto& panel : tabs->listScene) {
            // Loaded content is the first child of its panel. A panel without children has not
            // been loaded and is skipped.
            const auto content = panel->Object()->ChildCount() ? panel->Object()->Child(0) : Ref<SceneObject>();
            if (!content || !content->IsActiveInScene()) continue;
            const auto row = content->Child(0);
            // Names are joined without a gap, so two panels in the middle at once give a text that
            // equals neither name.
            if (std::abs(row->Position().x - tabs->Center->Position().x) < 0.001) names += content->Name();
        }
        return names;
    }

    std::string changes;
    Ref<SceneObject> splash;
    Ref<MergeSceneUI_3> screen;
    Ref<ContentSceneController> tabs;
};

TEST_F(Home, OpensOnItsTabAndLoadsOthersOnceWhenTheyAreWanted) {
    Open();
    EXPECT_EQ(changes, "HOME ");
    EXPECT_EQ(InView(), "UGUI_Home");
    const auto panelOf = [&](MergeSceneType tab) {
        return *std::ranges::find_if(tabs->listScene, [&](const auto& panel) { return panel->mySceneType == tab; });
    };
    EXPECT_EQ(tabs->listScene[1]->mySceneType, DISCOVERY);
    EXPECT_FALSE(panelOf(PROFILE)->IsLoaded());

    Ask(PROFILE);
    EXPECT_EQ(InView(), "UGUI_Profile");
    const auto profile = panelOf(PROFILE)->Object()->Child(0);
    Ask(HOME);
    EXPECT_EQ(InView(), "UGUI_Home");
    Ask(PROFILE);
    // The same single child as on the first visit: the content was kept and not made a second
    // time.
    EXPECT_EQ(panelOf(PROFILE)->Object()->ChildCount(), 1);
    EXPECT_EQ(panelOf(PROFILE)->Object()->Child(0), profile);
    // One entry for the start and one for each of the three requests.
    EXPECT_EQ(changes, "HOME PROFILE HOME PROFILE ");
    EXPECT_EQ(config::ConfigManager::Instance()->CurrentSceneType(), PROFILE);
}

TEST_F(Home, ATapSendsALightUpTheNearestString) {
    Open();
    const auto canvas = screen->Object()->FindChild("Canvas");
    const auto button = SceneObject::Make("Button", canvas);
    button->AddComponent<Image>();
    button->AddComponent<Button>();
    app->RunSeconds(1);
    const auto lights = canvas->FindChild("Lights");
    app->Tap({270, 585});
    app->RunSeconds(0.1);
    // One child stays in Lights for good, and the second is the light of this tap; 0.4 s after the
    // tap it is gone. ASSERT is used because Child(1) is read next.
    ASSERT_EQ(lights->ChildCount(), 2);
    EXPECT_EQ(std::abs(lights->Child(1)->GetComponent<RectTransform>()->AnchoredPosition().x), 135);
    app->RunSeconds(0.3);
    EXPECT_EQ(lights->ChildCount(), 1);
}

TEST_F(Home, EndsWhereAnImpatientPlayerWantedToBe) {
    Open();
    // From no pause at all to 0.2 s, so that requests fall into loading as well as into slides.
    // The screen stays open between the rounds, so later ones begin on PROFILE, where the one
    // before ended.
    for (const double pause : {0.0, 0.02, 0.1, 0.2}) {
        for (const auto tab : {PROFILE, HOME, DISCOVERY, PROFILE, HOME}) Ask(tab, pause);
        app->RunSeconds(0.6);
        EXPECT_EQ(InView(), "UGUI_Home") << pause;
        // Ends on another tab than the sequence above, so a screen that is stuck cannot pass both
        // checks.
        for (const auto tab : {DISCOVERY, HOME, PROFILE}) Ask(tab, pause);
        app->RunSeconds(0.6);
        EXPECT_EQ(InView(), "UGUI_Profile") << pause;
    }
}

TEST_F(Home, OpensAlsoWhereATabIsMissingOrEmpty) {
    // The screen has no panel for SONGLIST, so TabFor gives HOME, and HOME is also the first tab
    // announced.
    Open(SONGLIST);
    EXPECT_EQ(changes, "HOME ");
    EXPECT_EQ(InView(), "UGUI_Home");

    const auto object = SceneObject::Make("Tabs", app->Owner());
    // Inactive while it is put together, so that listScene and the tab type are set before the
    // component is enabled.
    object->SetActive(false);
    const auto others = object->AddComponent<ContentSceneController>();
    others->listScene = {SceneObject::Make("No loader", object)->AddComponent<LayoutSceneType>()};
    others->listScene[0]->mySceneType = SHOP;
    object->SetActive(true);
    bool isReady = false;
    // RegisterPanels waits until LoadContent has answered, so isReady also shows that a panel
    // without a loader answers.
    others->InitSceneType(SHOP, {app->Owner(), [&] { isReady = true; }});
    app->RunSeconds(0.2);
    EXPECT_TRUE(isReady);
}

TEST_F(Home, TheBackKeyLeadsHomeAndThenAsks) {
    Open(PROFILE);
    EXPECT_EQ(InView(), "UGUI_Profile");
    // Presses the key, lets a second pass and returns the popup open by then: none after the way
    // home, the question after the next press, and none once a third press has closed it.
    const auto back = [&] {
        app->Back();
        app->RunSeconds(1);
        return SV_Root::Instance()->CurrentPopup();
    };
    EXPECT_EQ(back(), "");
    EXPECT_EQ(InView(), "UGUI_Home");
    EXPECT_EQ(back(), "MessageBoxPopupNew");
    EXPECT_EQ(back(), "");
}

TEST_F(Home, ShowsAgainWhenASongCannotBeOpened) {
    // Makes the opening of the song fail, which is what has to bring the home screen back.
    File("GamePlay", "damaged");
    Open();
    const auto cover = screen->Object()->GetInChildren<MergeSceneUISmoothLoading>(true)->Object();
    SceneManager::Instance()->SetSmoothChangeToMainGame();
    app->RunSeconds(0.2);
    EXPECT_TRUE(cover->IsActive());
    // Pressed while the cover is still up. It must not open the question behind it, and the cover
    // must still go.
    app->Back();
    app->RunSeconds(2);
    EXPECT_FALSE(cover->IsActive());
    EXPECT_EQ(SV_Root::Instance()->CurrentPopup(), "") << "the game asked whether to quit behind the cover";
}

TEST_F(Home, AnswersWhoWantsToAPlaceInsideATab) {
    std::string answers;
    const auto go = [&](MergeSceneType tab, std::vector<std::string> path) {
        // Both callbacks write into the same text, so a request that is answered twice, or in both
        // ways, fails the comparison.
        const NavigateData way{tab, std::move(path), {app->Owner(), [&] { answers += "there "; }}, {app->Owner(), [&] {
                                                                                                        answers +=
                                                                                                            "lost ";
                                                                                                    }}};
        MessageBus::Announce({MessageBusType::OnMergeSceneNavigate, way});
        // Longer than the 0.25 s that NavigateIE waits after a change of tab, so the answer has
        // come before it is read.
        app->RunSeconds(0.5);
        return std::exchange(answers, "");
    };
    Open();
    EXPECT_EQ(go(HOME, {}), "there ");
    EXPECT_EQ(go(PROFILE, {}), "there ");
    EXPECT_EQ(InView(), "UGUI_Profile");
    // Made right before the request that fails, so that its removal can be put down to that
    // failure.
    MakeSplash();
    EXPECT_EQ(go(DISCOVERY, {"ARTIST", "17"}), "lost ");
    EXPECT_FALSE(splash) << "else the player is left on the loading screen";
}

TEST_F(Home, TheLoadingScreenGoesWhateverHappens) {
    Open();
    EXPECT_TRUE(splash);
    app->RunSeconds(1.2);
    EXPECT_TRUE(!splash && *PopupSessionController::firstOpenSongList);

    const auto arrive = [&](bool isTutorialWanted) {
        MakeSplash();
        player::PlayerDataService::Instance()->forceTutorial = isTutorialWanted;
        return SceneObject::Make("Flow", app->Owner())->AddComponent<PopupSessionController>();
    };
    // No frame runs between these two lines: with a tutorial wanted, the loading screen goes as
    // soon as the controller is added.
    arrive(true);
    EXPECT_FALSE(splash);
    const auto interrupted = arrive(false);
    // Without a tutorial the loading screen is still there after 0.5 s. Disabling the controller
    // then removes it at once, so a start that is broken off does not leave it behind.
    app->RunSeconds(0.5);
    EXPECT_TRUE(splash);
    interrupted->Object()->SetActive(false);
    EXPECT_FALSE(splash);
}

TEST_F(Home, AsksForARatingAfterASongUntilThereIsAnAnswer) {
    struct Case {
        Scenes before;
        const char* answer;
        int songs;
        bool asks;
    };
    // Pairs on both sides of a limit: without an answer 1 song is too few and 2 are enough, after
    // LATER 4 are too few and 5 enough. After CLOSED, or on arrival from the splash screen, even 9
    // songs bring no question.
    const Case cases[] = {{Scenes::ResultUI, "", 2, true},      {Scenes::ResultUI, "", 1, false},
                          {Scenes::SplashScreen, "", 9, false}, {Scenes::ResultUI, "LATER", 4, false},
                          {Scenes::ResultUI, "LATER", 5, true}, {Scenes::ResultUI, "CLOSED", 9, false}};
    int tips = 0;
    MessageBus::Subscribe(MessageBusType::ShowToolTip, {app->Owner(), [&](const Message&) { ++tips; }});
    // The limit that applies after LATER, met by the 4 and the 5 in the table.
    Settings::SetInt("NUMSONGSLATER", 5);
    for (const auto& [before, answer, songs, asks] : cases) {
        // Made anew for each case, so that lines from an earlier popup are not counted.
        LogLines lines;
        SceneManager::Instance()->BeforeScene = before;
        Settings::SetText("rating", answer);
        player::GlobalService::Instance()->SetCountSongStart(songs);
        SceneObject::Make("Flow", app->Owner())->AddComponent<PopupSessionController>();
        app->RunSeconds(0.3);
        EXPECT_EQ(lines.Count("RateMessagePopup") > 0, asks) << answer << songs;
        SV_Root::Instance()->CloseAllPopup();
        app->RunSeconds(1);
    }
    // Counted over all six arrivals, so the tip must not come back with each of them.
    EXPECT_EQ(tips, 1);
}

TEST(PrefabLoader, MakesOneObjectForAllWhoAsk) {
    TestApp app;
    LogLines lines;
    struct Case {
        std::string name;
        int made;
        const char* complaint;
    };
    // One prefab that can be made, one that is known but fails to load, and one name without a
    // field.
    const Case cases[] = {{"HOME_TAB_PREFAB", 1, "PrefabLoader is loading: HOME_TAB_PREFAB"},
                          {"GENRE_PREFAB", 0, "Load prefab GENRE_PREFAB error: "},
                          {"NO_SUCH_PREFAB", 0, "Cannot find field: NO_SUCH_PREFAB"}};
    for (const auto& [name, made, complaint] : cases) {
        const auto loader = SceneObject::Make(name, app.Owner())->AddComponent<PrefabLoader>();
        app::Reflection::SetField(loader, "PrefabPathName", name);
        // The loader is its own Parent, so what it makes can be counted among its children.
        app::Reflection::SetField(loader, "Parent", loader->Object());
        int answers = 0;
        const auto ask = [&] {
            // Adds 1 when the object handed over equals Target(). The count of 3 is expected for
            // failed loads too, so they have to answer as well.
            loader->Load({app.Owner(), [&](const Ref<SceneObject>& object) { answers += object == loader->Target(); }});
        };
        // Two requests before loading has ended and one after it. Three answers with one child
        // show that they share the object.
        ask();
        ask();
        app.RunSeconds(0.2);
        ask();
        app.RunSeconds(0.2);
        EXPECT_EQ(answers, 3) << name;
        EXPECT_EQ(loader->Object()->ChildCount(), made) << name;
        EXPECT_GE(lines.Count(complaint), 1) << name;
    }
}

TEST(AnimHorizontal, RowsFollowEachOtherFromTheTopAndTurnWhereTheyAre) {
    TestApp app;
    const auto panel = SceneObject::Make("Panel", app.Owner())->AddComponent<AnimHorizontal>();
    const auto anchor = [&](float x) {
        const auto object = SceneObject::Make("Anchor", app.Owner());
        object->SetPosition(Vector2{x, 100});
        return object;
    };
    panel->leftPos = anchor(-10), panel->centerPos = anchor(0), panel->rightPos = anchor(10);
    // Sets the limit at y 100: the rows at 1 to 4 lie below it and slide, the one at 200 does not.
    panel->topPos = panel->centerPos;
    std::vector<Ref<SceneObject>> rows;
    // Out of order, so that sorting shows: from the top the sliding rows have the indices 3, 1, 2
    // and 0.
    for (const float y : {1, 3, 2, 4, 200}) {
        rows.push_back(SceneObject::Make("Row", panel->Object()));
        rows.back()->SetPosition(Vector2{0, y});
    }
    panel->objActive = panel->Object();
    const auto x = [&](int row) { return rows[row]->Position().x; };

    panel->SwitchTo(AnimHorizontal::PosCache::LEFT);
    // Rows set out 0.03 s apart and the lowest after 0.09 s, so by now all four are moving and row
    // 3 is furthest to the left.
    app.RunSeconds(0.15);
    EXPECT_TRUE(x(3) < x(1) && x(1) < x(2) && x(2) < x(0) && x(0) < 0);
    EXPECT_EQ(x(4), 0) << "it lies above all that slides";

    const float place = x(3);
    panel->SwitchTo(AnimHorizontal::PosCache::CENTER);
    app.Step();
    // The tolerance covers what the row moves around the turn. Without isBetween it would start
    // again from the left anchor at -10.
    EXPECT_NEAR(x(3), place, 1.5);
    // The lowest row arrives after 0.09 + 0.25 = 0.34 s, so 0.4 s is enough for the whole slide
    // and the frame RunPass waits.
    app.RunSeconds(0.4);
    EXPECT_TRUE(panel->activeInScene && x(0) == 0 && x(3) == 0);

    panel->SwitchTo(AnimHorizontal::PosCache::RIGHT);
    app.RunSeconds(0.4);
    // objActive is the panel's own object here, and Arrive hides it when the slide ends at a side.
    EXPECT_FALSE(panel->Object()->IsActive());
    EXPECT_EQ(x(0), 10);
}

}  // namespace
}  // namespace home
