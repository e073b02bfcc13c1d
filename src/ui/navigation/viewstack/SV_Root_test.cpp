/*
 * Runs the view stack on templates written to disk for each test and checks what opens, closes and
 * waits. Its views are WitnessViews, which write the hooks they hear into a shared list and can be
 * told by a plan in their template to fail, close or answer at a given point. The fixture sets up
 * the bus, the scenes and the root, and the tests let time pass with Wait, since loading, showing
 * and hiding take frames. Reading the list with Heard empties it, so a check sees only what came
 * since the last one.
 */
#include "ui/navigation/viewstack/SV_Root.h"

#include "app/MessageBus.h"
#include "app/scopes/SceneScopes.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "engine/base/Random.h"
#include "engine/ui/Canvas.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/testing/StackForTests.h"
#include "ui/navigation/viewstack/SV_Root_EventMediator.h"
#include "ui/navigation/viewstack/ViewLayers.h"

namespace navigation {
namespace {

using app::MessageBus;
using app::MessageBusType;

// Writes down what it is told.
class WitnessView : public SVView {
public:
    std::string plan;  // a hook in which it fails, or "new" to be made anew each time

    void Hear(const std::string& what) {
        WitnessScreen::heard.push_back(Object()->Name() + " " + what);
        if (plan == what) throw std::runtime_error("as planned");
    }
    bool InstantNewWhenGet() const override { return plan == "new"; }
    void OnSet(const Value& opened) override {
        // A plan of "set" matches only a view opened without data, as data makes the text "set 7".
        Hear(opened ? "set " + opened.ToText() : "set");
        if (plan == "nothing to show") OnClose();
        if (plan == "alone") SV_Root::Instance()->CloseAllPopup();
    }
    void OnEnableFS() override { Hear("start"); }
    void Init() override { Hear("init"); }
    Routine OnBeforeShow() override {
        Hear("comes");
        co_return;
    }
    void OnAfterShow() override { Hear("is there"); }
    void OnBeforeHide() override { Hear("goes"); }
    void OnAfterHide() override { Hear("has gone"); }
    void OnHide() override { Hear("ends"); }
    void OnClose() override {
        // The close comes first and the answer after it. When CloseAllView calls this, the view
        // has left the list already and the base does nothing.
        SVView::OnClose();
        if (plan.starts_with("answer")) Hear("answers");
        if (plan == "answer, close all") SV_Root::Instance()->CloseAllView(TypeView::SCREEN);
        if (plan == "answer, open another") SV_Root::Instance()->LoadScreen(PopupID::PasswordPopup);
    }

    static void Describe(TypeBuilder<WitnessView>& t) {
        t.Base<SVView>();
        t.Field<&WitnessView::plan>();
    }
};
REGISTER_COMPONENT(WitnessView);

class ViewStackTest : public StackTest {
protected:
    ViewStackTest() {
        for (const std::string name : {"QuestInfo", "GiftPopUp", "ShopPopup", "PasswordPopup", "QuestNoti"}) View(name);
        // The bus must be ready before the root, which subscribes to it in its OnCreate.
        MessageBus::Instance()->Initialize();
        scenes = SceneManager::Instance();
        scenes->Initialize();
        views = SV_Root::Instance();
    }
    void View(const std::string& name, const std::string& fields = "") {
        // The extra fields go into the WitnessView as they are: the text "plan": "new" becomes one
        // more member of its object. A later call with the same name replaces the template.
        Template(name, R"({ "components": [{ "is": "RectTransform" }, { "is": "WitnessView")" +
                           (fields.empty() ? "" : ", " + fields) + "}] }");
    }
    void Template(const std::string& name, const std::string& text) {
        Files::Write(folder + "/templates/" + name + ".json", text);
        Files::FindPackagedAgain();
    }
    // Half a second covers a hide and a show, 0.2 seconds each.
    void Wait(double seconds = 0.5) { app->RunSeconds(seconds); }
    std::string Open() const { return views->top ? views->CurrentPopup() : ""; }
    // Closes one popup after the other, and answers their names.
    std::string CloseOneByOne() {
        std::string names;
        // Each Wait lets the closing end and the next in the queue open. The loop stops when top
        // is still empty after that, so nothing that could open here waits any more.
        for (Wait(); views->top; Wait()) {
            names += (names.empty() ? "" : ", ") + Open();
            views->Close();
        }
        return names;
    }
    Ref<SceneObject> Dim() const { return views->Layer(TypeView::POPUP)->Fader->Object(); }

    Ref<SceneManager> scenes;
    Ref<SV_Root> views;
};

TEST_F(ViewStackTest, APopupHearsOfEverythingInOrder) {
    const auto type = [](MessageBusType message) {
        MessageBus::Subscribe(message,
                              {SV_Root::Instance(), [](const app::Message& heard) {
                                   WitnessScreen::heard.push_back(ToText(heard.messageType) + heard.data.ToText());
                               }});
    };
    type(MessageBusType::OnPopupOpen);
    type(MessageBusType::OnPopupClose);

    views->LoadPopup(PopupID::QuestInfo, 7);
    Wait();
    EXPECT_EQ(Heard(),
              "QuestInfo set 7, QuestInfo init, QuestInfo comes, QuestInfo start, OnPopupOpen, "
              "QuestInfo is there");
    EXPECT_TRUE(views->HavePopup() && Dim()->IsActive());
    const auto view = views->top;
    views->Close();
    // The name has left the list with the first call, so this one does nothing. The view stays on
    // top until the next frame.
    views->Close();
    EXPECT_EQ(views->top, view);
    app->Step();
    EXPECT_EQ(views->top, nullptr);
    Wait();
    EXPECT_EQ(Heard(), "QuestInfo goes, OnPopupCloseQuestInfo, QuestInfo has gone");
    EXPECT_TRUE(!views->HavePopup() && !views->HavePopupOrScreen() && !Dim()->IsActive());
    EXPECT_EQ(view->ViewState, SVState::Hidden);

    views->LoadPopup("QuestInfo");
    Wait();
    EXPECT_EQ(views->top, view) << "it was kept";
    // Init ran the first time only. The start now comes from OnEnable, when the object is switched
    // on, and no longer from OnStart.
    EXPECT_EQ(Heard(), "QuestInfo set, QuestInfo start, QuestInfo comes, OnPopupOpen, QuestInfo is there");
}

TEST_F(ViewStackTest, PopupsWaitForEachOther) {
    using enum PopupID;
    views->LoadPopup(QuestInfo);
    views->LoadPopup(GiftPopUp);
    views->LoadPopup(GiftPopUp, "again");
    views->LoadPopup(ShopPopup, {}, true, 10);
    views->LoadPopup(PasswordPopup, {}, false);
    views->LoadPopup("questinfo");
    // QuestInfo is loading, so the rest meet a busy layer. The second GiftPopUp is a duplicate,
    // PasswordPopup may not wait and "questinfo" is no known name, which leaves GiftPopUp and
    // ShopPopup.
    EXPECT_EQ(views->Layer(TypeView::POPUP)->GetViewQueueCount(), 2);
    EXPECT_EQ(CloseOneByOne(), "QuestInfo, ShopPopup, GiftPopUp");

    views->EnqueuePopupFlow(
        PopupFlowBuilder().Add(GiftPopUp).Add(QuestInfo, 1, 80).Add(GiftPopUp).Add(ShopPopup, 2, 80).Build());
    // A flow keeps both GiftPopUps, and the two at 80 come first in the order in which they were
    // added.
    EXPECT_EQ(CloseOneByOne(), "QuestInfo, ShopPopup, GiftPopUp, GiftPopUp");

    // What comes while a popup closes is never dropped.
    views->LoadPopup(QuestInfo);
    Wait();
    views->Close();
    views->LoadPopup(PasswordPopup, {}, false);
    // After 0.1 of the 0.2 seconds the hide still runs, so QuestInfo waits too although it is not
    // queueable.
    Wait(0.1);
    views->LoadPopup(QuestInfo, {}, false);
    EXPECT_EQ(CloseOneByOne(), "PasswordPopup, QuestInfo");
}

TEST_F(ViewStackTest, PopupsBelongToTheSceneInWhichTheyWereAskedFor) {
    Scene("ModeMenu");
    Scene("Lobby");
    Begin();
    scenes->OpenScene(Scenes::ModeMenu);
    Wait(1);
    views->LoadPopup(PopupID::QuestInfo);
    views->LoadPopup(PopupID::GiftPopUp);
    scenes->OpenScene(Scenes::Lobby);
    Wait(1);
    // GiftPopUp waits in the queue of ModeMenu, so closing QuestInfo in Lobby brings nothing else.
    EXPECT_EQ(CloseOneByOne(), "QuestInfo");
    scenes->OpenScene(Scenes::ModeMenu);
    Wait(1);
    EXPECT_EQ(Open(), "GiftPopUp");

    // On the way to a song all of them go.
    views->LoadPopup(PopupID::ShopPopup);
    MessageBus::Announce({MessageBusType::OnMergeSceneShowLoading});
    EXPECT_EQ(CloseOneByOne(), "");
    views->LoadPopup(PopupID::ShopPopup);
    // That it opens just once shows that the earlier request did not stay in the queue.
    EXPECT_EQ(CloseOneByOne(), "ShopPopup");
}

TEST_F(ViewStackTest, WhatFailsLeavesTheOthersAlive) {
    Template("FeedbackPopup", "{ nothing");
    Template("LevelUpPopUp", "{}");
    View("GiftPopUp", R"("plan": "set")");
    View("ShopPopup", R"("plan": "init")");
    View("PasswordPopup", R"("plan": "nothing to show")");
    View("ProfilePopup", R"("plan": "alone")");
    using enum PopupID;
    LogLines lines;
    for (const auto id :
         {WordHuntInfoPopup, FeedbackPopup, PasswordPopup, ProfilePopup, LevelUpPopUp, GiftPopUp, ShopPopup, QuestInfo})
        views->LoadPopup(id);
    // WordHuntInfoPopup has no template, FeedbackPopup has broken text and LevelUpPopUp has no
    // view: these make the three failures. PasswordPopup and ProfilePopup close themselves in
    // OnSet without a failure. GiftPopUp fails in OnSet and ShopPopup in Init, yet both open.
    EXPECT_EQ(CloseOneByOne(), "GiftPopUp, ShopPopup, QuestInfo");
    EXPECT_EQ(lines.Count("[SV_Root] LoadPopup failed: "), 3);
    EXPECT_EQ(lines.Count("[Popup OnSet Error] GiftPopUp\nas planned"), 1);

    views->LoadPopup(QuestInfo);
    views->LoadPopup(GiftPopUp);
    Wait();
    // OnDestroy closes the view, so the one that waits comes as after any other close.
    Destroy(views->top->Object());
    EXPECT_EQ(CloseOneByOne(), "GiftPopUp");
    EXPECT_FALSE(views->HavePopup() || Dim()->IsActive());

    // The second attempt shows that a failed load clears loadingView; otherwise it would be taken
    // for one still loading and leave no warning.
    for (int attempt = 0; attempt < 2; ++attempt) {
        views->LoadScreen(WordHuntInfoPopup);
        views->LoadOverlay(RewardSongPopup2);
        Wait(0.1);
    }
    EXPECT_EQ(lines.Count("screen not found"), 2);
    EXPECT_EQ(lines.Count("overlay not found: RewardSongPopup2"), 2);
}

TEST_F(ViewStackTest, ScreensComeBackWhenWhatCoversThemCloses) {
    View("TournamentPopup", R"("removeOnClose": true)");
    View("LeaderboardPopup", R"("transitionIndex": 1)");
    views->LoadScreen(PopupID::TournamentPopup, 1);
    Wait();
    views->LoadScreen(PopupID::LeaderboardPopup);
    views->LoadOverlay(PopupID::QuestNoti);
    Wait();
    EXPECT_EQ(views->CurrentScreen(), "LeaderboardPopup");
    Heard();
    ScreenViewCtrl::Close();
    Wait();
    EXPECT_EQ(views->CurrentScreen(), "TournamentPopup");
    // With removeOnClose it was let go when LeaderboardPopup covered it, so ShowWhatIsOpen loads
    // the template again and passes on the data kept in the list, the 1.
    EXPECT_NE(Heard().find("TournamentPopup set 1"), std::string::npos) << "it was made again";
    EXPECT_EQ((*SV_Root::currentScreenView)->ViewState, SVState::Ready);
    views->CloseAllView(TypeView::SCREEN);
    Wait();
    EXPECT_TRUE(!views->HaveScreen() && !views->HavePopupOrScreen());
    EXPECT_EQ(views->Layer(TypeView::OVERLAY)->svview_stack.size(), 1u);
}

// Whatever their answers open or close.
TEST_F(ViewStackTest, WhoClosesAllIsAnsweredOnceByEach) {
    using enum PopupID;
    View("QuestInfo", R"("plan": "answer")");
    View("GiftPopUp", R"("plan": "answer, close all")");
    View("ShopPopup", R"("plan": "answer, open another")");
    for (const auto id : {PasswordPopup, QuestInfo, GiftPopUp, ShopPopup}) {
        views->LoadScreen(id);
        Wait();
    }
    Heard();
    views->CloseAllView(TypeView::SCREEN);
    // PasswordPopup closes silently and QuestInfo answers. GiftPopUp then closes all again from
    // inside, which reaches ShopPopup, whose answer opens PasswordPopup. Back in the outer loop
    // ShopPopup has left the list and is not asked again, and the new PasswordPopup keeps the
    // layer from being cleared.
    EXPECT_TRUE(Heard().starts_with("QuestInfo answers, GiftPopUp answers, ShopPopup answers, PasswordPopup set"));
    Wait();
    EXPECT_EQ(views->CurrentScreen(), "PasswordPopup");
    EXPECT_EQ((*SV_Root::currentScreenView)->ViewState, SVState::Ready);
    EXPECT_FALSE(views->Layer(TypeView::SCREEN)->GetView("ShopPopup")->Object()->IsActive());
}

TEST_F(ViewStackTest, TheBackKeyClosesWhatLiesInFront) {
    Scene("Result");
    Scene("Question");
    for (const auto view : {"LeaderboardPopup", "QuestInfo", "GiftPopUp"}) View(view);
    // With ignoreFade this overlay is passed over by the back key, which closes the popup behind
    // it.
    View("QuestNoti", R"("ignoreFade": true)");
    Begin();
    stack->Screen("Result");
    stack->PopUp("Question");
    Settle();
    views->LoadScreen(PopupID::LeaderboardPopup);
    Wait();
    views->LoadPopup(PopupID::QuestInfo);
    Wait();
    views->LoadOverlay(PopupID::GiftPopUp);
    Wait();
    app->Back();
    Wait();
    EXPECT_TRUE(views->Layer(TypeView::OVERLAY)->svview_stack.empty());
    EXPECT_EQ(views->CurrentPopup(), "QuestInfo");
    views->LoadOverlay(PopupID::QuestNoti);
    Wait();
    app->Back();
    Wait();
    EXPECT_EQ(views->CurrentPopup(), "") << "a note goes by itself";
    EXPECT_TRUE(views->HaveScreen());
    app->Back();
    Wait();
    EXPECT_FALSE(views->HaveScreen());
    EXPECT_TRUE(stack->IsSceneActive("Question"));
    app->Back();
    Wait();
    EXPECT_FALSE(stack->IsSceneActive("Question"));
}

TEST_F(ViewStackTest, AViewMovesAsItsSettingsSay) {
    const auto rect = [&] { return views->top->GetComponent<RectTransform>(); };
    View("QuestInfo", R"("svAnimation": { "time": 1, "show": "Left", "hide": "Bottom", "showEase": "Linear" })");
    views->LoadPopup(PopupID::QuestInfo);
    // Time counts from the frame in which the view gets on top, as it then stands at its start:
    // the saved 0.5, less 1 for Left, is -0.5.
    app->RunUntil([&] { return views->top != nullptr; });
    EXPECT_EQ(rect()->AnchorMin().x, -0.5f);
    Wait(0.5);
    // Half of one second with Linear: halfway from -0.5 to 0.5 is 0.
    EXPECT_NEAR(rect()->AnchorMin().x, 0, 0.05f);
    // It turns round where it is.
    const auto view = views->top;
    views->Close();
    app->Step();
    app->Step();
    // The hide sets out from where the show was stopped and not from the saved place, so x is
    // still near 0.
    EXPECT_NEAR(view->GetComponent<RectTransform>()->AnchorMin().x, 0, 0.05f);
    Wait(1.1);
    // x has reached the saved 0.5, and y has gone from 0.5 down by 1 for Bottom.
    EXPECT_EQ(view->GetComponent<RectTransform>()->AnchorMin(), Vector2(0.5f, -0.5f));
    EXPECT_EQ(view->ViewState, SVState::Hidden);
}

class ScopeWithSignals : public app::SceneLifetimeScope {
    void Configure(ContainerBuilder& builder) override {
        app::RegisterSignalBus(builder);
        SceneLifetimeScope::Configure(builder);
    }
};

TEST_F(ViewStackTest, ASignalClosesAllPopups) {
    const auto object = SceneObject::Make("Root");
    // Inactive until the scope has its installer and the mediator is added, so that nothing starts
    // half set up.
    object->SetActive(false);
    const auto scope = object->AddComponent<ScopeWithSignals>();
    const auto installer = Assets::Load<StateViewSignalInstaller>("StateViewSignalInstaller");
    ASSERT_TRUE(installer);
    scope->SetInstaller({Ref<app::IInstaller>(installer.Get())});
    object->AddComponent<SV_Root_EventMediator>();
    object->SetActive(true);

    views->LoadPopup(PopupID::QuestInfo);
    views->LoadOverlay(PopupID::QuestNoti);
    Wait();
    scope->GetContainer()->Resolve<app::SignalBus>()->Fire(CloseAllPopupSignal());
    Wait();
    EXPECT_TRUE(!views->HavePopup() && !views->top);
    // The mediator closes overlays too, though the signal speaks of popups.
    EXPECT_TRUE(views->Layer(TypeView::OVERLAY)->svview_stack.empty());
}

TEST_F(ViewStackTest, NothingThatIsPressedBlocksIt) {
    Scene("Home");
    View("GiftPopUp", R"("removeOnClose": true, "plan": "goes")");
    View("ShopPopup", R"("plan": "new")");
    View("PasswordPopup", R"("useAinmation": true, "plan": "comes")");
    Begin();
    stack->Screen("Home");
    Settle();
    LogLines lines;
    using enum PopupID;
    const PopupID ids[] = {QuestInfo, GiftPopUp, ShopPopup, PasswordPopup, MessageBoxPopupNew, RateMessagePopup};
    for (int round = 0; round < 1000; ++round) {
        const auto id = ids[Random::Int(0, 6)];
        switch (Random::Int(0, 9)) {
            case 0:
            case 1:
                views->LoadPopup(id, round, Random::Int(0, 2) == 0, Random::Int(0, 3));
                break;
            case 2:
                views->LoadScreen(id);
                break;
            case 3:
                scenes->QuitGame();
                break;
            case 4:
                views->Close();
                break;
            case 5:
                ScreenViewCtrl::Close();
                break;
            case 6:
                if (Random::Int(0, 4) == 0) views->CloseAllPopup();
                if (Random::Int(0, 4) == 0 && views->top) Destroy(views->top->Object());
                break;
            default:
                app->Back();
                break;
        }
        // Up to 0.3 seconds, against 0.2 for a tween, so the next act can meet a view that is
        // still moving.
        Wait(Random::Float(0, 0.3f));
        if (round % 20 != 0) continue;
        CloseOneByOne();
        views->CloseAllView(TypeView::SCREEN);
        Wait();
        ASSERT_FALSE(Dim()->IsActive() || views->HavePopupOrScreen()) << round;
        for (const auto& layer : views->sv_ctrl)
            for (const auto& view : layer->views) ASSERT_FALSE(view && view->Object()->IsActive()) << round;
        // An empty stack is not enough: a flag left set or a layer left busy would keep this popup
        // from coming.
        views->LoadPopup(QuestInfo);
        Wait();
        ASSERT_EQ(Open(), "QuestInfo") << round;
        ASSERT_EQ(views->top->ViewState, SVState::Ready) << round;
    }
}

}  // namespace
}  // namespace navigation
