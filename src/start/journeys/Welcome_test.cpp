// The ways to a first song that the packaged game does not take, and the hints. LOOK=folder writes their pictures.
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/signals/ProjectSignals.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/ViewRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/device/Haptics.h"
#include "engine/device/Permissions.h"
#include "engine/motion/Animator.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/ui/Button.h"
#include "player/session/GlobalService.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/roots/RootScopes.h"
#include "start/testing/Phone.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/tutorials/hints/DailyMixTutorials.h"
#include "ui/navigation/tutorials/hints/OlderMenuHints.h"
#include "ui/navigation/tutorials/hints/OnboardingActions.h"
#include "ui/navigation/tutorials/hints/OnboardingManager.h"
#include "ui/navigation/tutorials/hints/TutorialImprov.h"
#include "ui/navigation/tutorials/hints/TutorialPopup.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/tutorials/welcome/IntroPopup.h"
#include "ui/navigation/tutorials/welcome/SingerList.h"
#include "ui/navigation/tutorials/welcome/SkipTutorial.h"
#include "ui/navigation/tutorials/welcome/TutorialOnboarding.h"
#include "ui/navigation/tutorials/welcome/WelcomeScreens.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/buttons/NavigationButtons.h"
#include "ui/navigation/widgets/lists/SnapScrollView.h"
#include "ui/songs/TutorialSongCardUGUI.h"
#include "ui/songs/legacy/SongListView.h"

namespace app {
namespace {

// Each test gets a fresh fixture, so events starts empty and the app comes from Phone. Tests that
// need a player who is past the welcome begin with GoHome, those about a new player call TurnOn
// directly, and those that need no screens just build the app with emplace.
class Welcome : public testing::Test, protected Phone {
protected:
    using Manager = navigation::SceneManager;
    using Hints = navigation::OnboardingManager;

    // The log is tapped after home has been reached, so start-up events never land in events and a
    // test sees what it caused itself. A failed ASSERT here leaves this helper alone, not the test
    // that called it.
    void GoHome() {
        KnowTheGame();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
        // The subscription belongs to the app's owner, while the lambda writes into the fixture
        // through this.
        LogV2::OnLogCallback.Add(app->Owner(), [this](LogKind, const std::string& tag, const std::string& line) {
            if (tag == LogV2Type::EVENT_ANALYTICS) events.push_back(line);
        });
        LogV2::Init(LogV2::Tags{LogV2Type::EVENT_ANALYTICS}, true);
    }
    // The 0.6 seconds after the scene is found let it settle before the picture is taken and
    // before the test starts to tap.
    void Open(const std::string& scene) {
        (*navigation::SSSceneManager::m_Instance)->Screen(scene);
        ASSERT_TRUE(WaitFor(scene));
        app->RunSeconds(0.6);
        Look(scene);
    }
    // In their order, up to the first colon.
    std::vector<std::string> Events(const std::string& part) const {
        // The part is looked for in the whole line, parameters included, but the name alone is
        // returned. So "from = onboarding" selects by parameter and yields names such as "FN
        // Permission End". A line without a colon is returned whole, since substr takes npos as
        // "to the end".
        std::vector<std::string> names;
        for (const auto& line : events)
            if (line.find(part) != line.npos) names.push_back(line.substr(0, line.find(':')));
        return names;
    }
    // Waiting for the scene alone is not enough: the current song is read after WaitForSong as
    // well.
    void ExpectFirstSong(const std::string& name) {
        ASSERT_TRUE(WaitFor("GamePlay") && WaitForSong());
        EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->songName, name);
        // The key is used exactly as written, leading space and spelling included. Tidying it here
        // would read a different setting.
        EXPECT_EQ(Settings::GetInt(" onboading"), 1);
    }
    static std::string FirstOfCatalogue() { return navigation::FirstSongStart::FirstOfCatalogue()->songName; }
    static void RefusePermission() {
        const auto permissions = std::make_shared<PermissionsStandIn>();
        permissions->answer = PermissionAnswer::Refused;
        Permissions::Use(permissions);
    }
    // Looks for the home screen to find its root canvas, so home must be loaded first, as after
    // GoHome. The button sits directly under that canvas.
    Ref<RectTransform> AddButton(Vector2 place, int* taps = nullptr) {
        const auto canvas = Canvas::Of(Scenes::FindFirst<home::UGUI_Home>()->Object())->Root();
        const auto button = Instantiate("parts/button_round", canvas->Object());
        // The pointer is captured by value, so the count lands in the caller's variable, which has
        // to live as long as the button can be tapped.
        if (taps) button->GetComponent<Button>()->OnClick.Add(app->Owner(), [taps] { ++*taps; });
        button->GetComponent<RectTransform>()->SetAnchoredPosition(place);
        return button->GetComponent<RectTransform>();
    }

    std::vector<std::string> events;
};

TEST_F(Welcome, TheIntroHandsOverToThePlainWelcomeAndThatToTheSong) {
    GoHome();
    // No page of the intro is touched here: without an artist test set up, the scene is expected
    // to move on to the welcome by itself.
    Manager::Instance()->OpenScene(navigation::Scenes::AB_Intro4);
    ASSERT_TRUE(WaitFor("OnBoarding"));
    app->RunSeconds(1);
    Look("OnBoarding");
    // The first Back brings up the question and the second takes it away again. Without the
    // second, the question would still be open when the play card is tapped.
    app->Back(), app->RunSeconds(0.8);
    EXPECT_TRUE(Find(Localization::Get("364"))) << "asks before it quits";
    app->Back(), app->RunSeconds(0.8);
    ASSERT_TRUE(TapText("card.play"));
    ExpectFirstSong(FirstOfCatalogue());
    // The greeting test finds events with this same filter, so the empty result here is about who
    // is playing and not about a filter that matches nothing.
    EXPECT_THAT(Events("from = onboarding"), testing::IsEmpty()) << "a returning player";
    EXPECT_THAT(player::PlayerDataService::Instance()->GetPlayerData()->SyncLocalData()->songFirstPlayed,
                testing::ElementsAre(navigation::FirstSongStart::FirstOfCatalogue()->lykID));
}

// Two attempts at one button: the first is stopped by a refused permission and must leave the
// button usable, the second goes through and must count once however often it is tapped.
TEST_F(Welcome, TheGreetingTakesOneTapButAnotherAfterAPermissionLeftOpen) {
    GoHome();
    ASSERT_TRUE(devtools::RunEntry("Welcome/Greeting") && WaitFor("OnBoardingGreeting"));
    const auto screen = Scenes::FindFirst<navigation::OnBoarding>();
    app->RunSeconds(10.5);
    Look("greeted");
    RefusePermission();
    // Called directly, so this first attempt does not depend on where the button is.
    screen->PlaySong();
    app->RunSeconds(1);
    // The popup is closed if it came up, since it would cover the play card that the second
    // attempt needs.
    if (IsAt("ConfirmPermission")) Manager::Instance()->CloseScene();
    app->RunSeconds(1);
    // A start without an end: the permission step is still open, which is the state the second
    // attempt has to recover from.
    EXPECT_THAT(Events("from = onboarding"), testing::ElementsAre("FN Tutorial Play Click", "FN Permission Start"));

    // ElementsAre compares the complete list, so the first attempt's events must go before the
    // second is checked.
    events.clear();
    Permissions::Use(nullptr);
    // Both taps must find the card, yet the list below holds a single "FN Tutorial Play Click":
    // the second tap has no effect of its own.
    ASSERT_TRUE(TapText("card.play") && TapText("card.play"));
    // The missing first letter is deliberate in effect: "nboarding" matches the event named
    // "Onboarding" as well as the parameter "from = onboarding", which differ in case.
    EXPECT_THAT(Events("nboarding"), testing::ElementsAre("FN Tutorial Play Click", "FN Permission End", "Onboarding",
                                                          "FN Tutorial Call Move GP"));
    ExpectFirstSong(FirstOfCatalogue());
}

TEST_F(Welcome, TheDemonstrationIsWatchedForSixSeconds) {
    GoHome();
    ASSERT_TRUE(devtools::RunEntry("Welcome/Demonstration") && WaitFor("OnBoardingVideo"));
    // A tap right at the start, before the demonstration has run. The empty event list further
    // down shows that it did not count, nor did the tap on "1339".
    TapText("card.play");
    app->RunSeconds(6.6);
    Look("video");
    TapText("1339");
    EXPECT_THAT(Events("onboardingVideo"), testing::IsEmpty());
    // The same tap as at the start, now after 6.6 seconds, and this time it leads to the song.
    TapText("card.play");
    ExpectFirstSong(FirstOfCatalogue());
}

TEST_F(Welcome, AGenreIsChosenAndItsCardStartsTheSong) {
    GoHome();
    auto& catalogue = config::ConfigManager::Instance()->configSongData()->records;
    // The third record becomes plain "Rock" and every other one "Rock;Pop", so the card expected
    // after choosing Rock can be told apart by its genre. The records are changed in place and
    // before the screen opens.
    for (auto& song : catalogue) song->genre = song == catalogue[2] ? "Rock" : "Rock;Pop";
    // The tutorial list holds one song, which is the first card shown before a genre is chosen.
    config::ConfigManager::Instance()->configTutorialSongData->SetData({catalogue[0]});
    Open("OnBoardingGenres");
    const auto screen = Scenes::FindFirst<navigation::TutorialOnboarding>();
    // A function and not a stored list, because choosing a genre replaces the cards and an earlier
    // result would be out of date.
    const auto cards = [&] { return screen->Object()->GetAllInChildren<songcards::TutorialSongCardUGUI>(); };
    EXPECT_EQ(cards().at(0)->ConfigSongModel()->songName, catalogue[0]->songName);
    TapText("EDM / Dance");
    EXPECT_TRUE(cards().empty());
    TapText("Rock");
    app->RunSeconds(0.5);
    // Fatal on purpose, as the lines below index the first card.
    ASSERT_EQ(cards().size(), 1u);
    const auto previews = songs::PlaySongPreviewManager::Instance();
    // The preview is stopped first so that the id seen after PlayPreview must come from that call;
    // -1 is the value with nothing playing.
    cards()[0]->PausePreview();
    EXPECT_EQ(previews->idSongPlay(), -1);
    cards()[0]->PlayPreview();
    EXPECT_EQ(previews->idSongPlay(), catalogue[2]->id);
    Tap(cards()[0]->Object()->FindChild("Play"));
    ExpectFirstSong(catalogue[2]->songName);
    EXPECT_EQ(Events("genre_name = rock").size(), 1u);
}

// Works on the picking functions alone, so the app is built but never turned on, and the tutorial
// list is replaced by six known songs.
TEST_F(Welcome, FourSongsArePickedByGenre) {
    app.emplace();
    const auto catalogue = config::ConfigManager::Instance()->configTutorialSongData =
        MakeShared<songs::ConfigSongData>();
    songs::ConfigSongData::Rows rows;
    // The id is the row's place counted from 1: 1 and 2 are Pop, 3 Rock, 4 Jazz, 5 Rock;Pop, 6
    // Jazz;Pop;Rock. Odd ids get the decade 1980, even ones 1990;2000.
    for (const char* genre : {"Pop", "Pop", "Rock", "Jazz", "Rock;Pop", "Jazz;Pop;Rock"}) {
        const auto song = rows.emplace_back(MakeShared<songs::ConfigSongDataItem>());
        song->id = static_cast<int>(rows.size());
        song->genre = genre;
        song->decade = song->id % 2 ? "1980" : "1990;2000";
    }
    catalogue->SetData(rows);
    // The expected ids fit genres taking turns, each giving its next unused song, up to four.
    // Rock, Pop: 3, 1, then 5 for Rock again and 2 for Pop. Jazz, Rock, Pop: 4, 3, 1, then 6. Rock
    // alone stops at three, as no other song has it. Folk matches nothing and still gets four
    // songs. A decade of 0 does not filter; with 1990, Pop keeps 2 and 6 and loses 1 and 5.
    const std::tuple<std::vector<std::string>, int, const char*> cases[] = {
        {{"Folk"}, 0, "1;3;4;2;"},        {{"Rock"}, 0, "3;5;6;"},
        {{"Rock", "Pop"}, 0, "3;1;5;2;"}, {{"Jazz", "Rock", "Pop"}, 0, "4;3;1;6;"},
        {{"Pop"}, 1990, "2;6;"},
    };
    for (const auto& [genres, age, ids] : cases)
        EXPECT_EQ(navigation::TutorialOnboarding::GetSongsFromGenres(genres, age).SongsIdToString(), ids);
    // Pieces that are empty, not a number or an id outside the catalogue are dropped, and the
    // order of the text is kept: 6 comes before 2.
    EXPECT_EQ(navigation::GenreSongList::FromText("6;;x;99;2").SongsIdToString(), "6;2;");
    EXPECT_EQ(navigation::GenreSongList::FromText("").SongsIdToString(), "1;2;3;4;");
}

TEST_F(Welcome, ThePagesOfTheIntroWantAnArtist) {
    GoHome();
    // The one option names the pages of the intro, joined by colons, and the walk below meets them
    // in that order.
    const auto test = MakeShared<config::AbTestModel>(
        config::AbTestModel{.abName = "AB_CHOOSE_ARTIST", .listData = {"Welcome:HowToPlay:ChooseArtist:Ready"}});
    test->focusOp = 0;
    // Replaces the whole list, so no other test can influence the intro.
    config::AbtestController::Instance()->listAllAbtestModel = {test};
    const auto haptics = std::make_shared<HapticsStandIn>();
    Haptics::Use(haptics);
    RefusePermission();  // which keeps the intro there
    Open("AB_Intro4");
    if (IsAt("ConfirmPermission")) Manager::Instance()->CloseScene();
    // The survey itself is not played through; its end is announced by hand before the pages are
    // used.
    MessageBus::Announce({MessageBusType::DoneWelcomeInappSurvey});
    app->RunSeconds(1);
    const auto pages = Scenes::FindFirst<navigation::SnapScrollView>();
    // The picture is taken before the tap, so it shows the page being left, while the name
    // returned is that of the page reached once the scroll has had 0.8 seconds.
    const auto next = [&] {
        Look("intro-" + pages->GetCurrentPageName());
        TapText("welcome.next");
        app->RunSeconds(0.8);
        return pages->GetCurrentPageName();
    };
    // Drops the calls made while the intro opened, so the count below covers one step forward and
    // one step back.
    haptics->calls.clear();
    EXPECT_EQ(next(), "HowToPlay");
    app->Back(), app->RunSeconds(0.8);
    EXPECT_EQ(haptics->calls.size(), 1u) << "only forwards";
    next();
    EXPECT_EQ(next(), "ChooseArtist");
    // With no artist chosen the page stays and a message appears instead.
    EXPECT_EQ(next(), "ChooseArtist");
    EXPECT_TRUE(Find(Localization::Get("765")));
    // The taps switch the artist on, off and on again. An odd number leaves Satie chosen, and two
    // events for three taps show that switching off is not logged.
    for (int i = 0; i < 3; ++i) TapText("Satie"), app->RunSeconds(0.3);
    EXPECT_EQ(Events("singername = Satie").size(), 2u);
    EXPECT_EQ(next(), "Ready");
    Look("intro-Ready");
    // Back to the first page, to show that skipping jumps straight to the last one.
    pages->SetPage(0, 0);
    Scenes::FindFirst<navigation::IntroPopup>()->ButtonSkip_OnClick();
    EXPECT_EQ(pages->GetCurrentPageName(), "Ready");
    // The refusal has to go before the last button, or the intro would not hand over to the
    // welcome.
    Permissions::Use(nullptr);
    TapText("welcome.begin");
    EXPECT_TRUE(WaitFor("OnBoarding"));
}

// Starts without GoHome, as a new player, who lands in the first song at once.
TEST_F(Welcome, TheSkipLeadsHomeAndSurvivesARestart) {
    TurnOn();
    ASSERT_TRUE(WaitFor("GamePlay") && WaitForSong());
    const auto catalogue = config::ConfigManager::Instance()->configSongData();
    // The rows are taken out and put back around the refused skip, so the same catalogue serves
    // the skip that succeeds.
    const auto rows = std::exchange(catalogue->records, {});
    EXPECT_FALSE(navigation::SkipTutorial::Skip()) << "without a second song";
    catalogue->records = rows;
    ASSERT_TRUE(navigation::SkipTutorial::Skip());
    EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
    // Both songs are held by the test itself and are used again after the restart.
    const auto [first, second] = navigation::SkipTutorial::unlockedSongs();
    EXPECT_EQ(first->songName, "First Light");
    using analytics::AnalyticsHelper;
    // The first pair is spelled out to fix the element type, which lets the others be plain
    // braces.
    for (const auto& [event, count] : {std::pair("song_end", 4), {"song_unlock", 2}, {"FN_Song_60s", 1}})
        EXPECT_EQ(AnalyticsHelper::GetAccumulatedCount(event, 0), count) << event;

    Kill();
    TurnOn();
    EXPECT_TRUE(WaitFor("MergeSceneUI_3"));
    // Asked for after the restart, so the answers come from what was saved. The first song keeps
    // its three stars, while the second is unlocked but not yet earned.
    const auto service = player::PlayerDataService::Instance();
    EXPECT_TRUE(service->isTutorialDone());
    EXPECT_EQ(service->GetNumberOfStars(first), 3);
    EXPECT_EQ(service->GetNumberOfStars(second), 0);
}

TEST_F(Welcome, ToastsAndTutorialStepsAreThereForEveryScreen) {
    GoHome();
    // The bus is taken from the root scope, not from the home screen's, in keeping with signals
    // that must work on any screen.
    const auto bus = Scenes::FindFirst<ScenesRootLifetimeScope>()->GetContainer()->Resolve<SignalBus>();
    const auto button = AddButton({-200, 100})->Object();
    const auto icon = button->FindChild("Icon");
    // Measured before the step starts, because the step moves the icon to another parent.
    const Vector2 place = PlaceOf(icon);
    bus->Fire(navigation::RunTutorialStepSignal{"any", {{.RectTransform = icon->GetComponent<RectTransform>()}}});
    bus->Fire(ToastSignal{
        .Icon = Assets::Load<Sprite>("ui/coin"), .Message = "Not enough coins.", .Position = ToastPosition::Bottom});
    app->RunSeconds(0.5);
    Look("step-and-toast");
    EXPECT_TRUE(Find("Not enough coins."));
    EXPECT_NE(icon->Parent(), button);

    // Opening a popup ends the step: the icon must return to its button and to the same spot,
    // within 0.01.
    Manager::Instance()->OpenPopup(navigation::Scenes::MessageInviteFriends);
    app->RunSeconds(0.5);
    EXPECT_EQ(icon->Parent(), button);
    EXPECT_LT(Distance(PlaceOf(icon), place), 0.01);
}

// Goes through the sources from weakest to strongest: nothing set means disabled, then the remote
// config is used, then the option overrides it although the remote value is still there.
TEST_F(Welcome, TheDecadesComeFromTheOptionElseFromTheRemoteConfig) {
    app.emplace();
    using Decades = config::ABDecadeTutorial;
    EXPECT_FALSE(Decades::GetCurrent().enabled);
    config::ConfigManager::Instance()->configsFrb->decadeTutorial = MakeShared<Decades>(Decades{true, "remote", 1});
    EXPECT_EQ(Decades::GetCurrent().url, "remote");
    config::AbtestController::Instance()->listAllAbtestModel.push_back(MakeShared<config::AbTestModel>(
        config::AbTestModel{.abName = "AB_TUTORIAL_DECADE", .listData = {R"({"url": "option", "urlVersion": 3})"}}));
    // Joins both fields into one comparison: version 3 must come from the option, not the remote
    // 1.
    EXPECT_EQ(Decades::GetCurrent().url + ToText(Decades::GetCurrent().urlVersion), "option3");
}

TEST_F(Welcome, HintsWaitTheirTurnAndCanPassTheTapOn) {
    GoHome();
    int taps = 0, appended = 0;
    const auto button = AddButton({420, 0}, &taps);
    const auto hints = Hints::Instance();
    // The delay of 0.2 leaves a gap in which the hint is accepted but not yet visible; the check
    // at 0.1 seconds falls into it.
    const navigation::OnboardingHint hint{.rect = button,
                                          .text = "Try this one",
                                          .pos = 4,
                                          .lockBackgroundTouch = true,
                                          .delay = 0.2f,
                                          .onAppend = {app->Owner(), [&] { ++appended; }}};
    // Allowing hints has no effect while ENABLE_ONBOARDING is off: the hint is dropped and its
    // onAppend is not called.
    Hints::SetCanShowOnboarding(true);
    hints->Append(hint);
    EXPECT_FALSE(hints->IsTaskRunning() || appended) << "as packaged";

    Hints::ENABLE_ONBOARDING = true;
    Hints::SetCanShowOnboarding(true);
    hints->Append(hint);
    app->RunSeconds(0.1);
    // The touch lock begins while the hint is still waiting, so ClearAll has to release it even
    // though nothing was shown. Otherwise the screen would stay dead.
    EXPECT_FALSE(Pointers::IsEnabled());
    hints->ClearAll();
    EXPECT_TRUE(Pointers::IsEnabled());

    // The quit question serves as the popup that holds back the two hints queued next. Back then
    // removes it and the first hint appears.
    Manager::Instance()->QuitGame();
    hints->Append(hint);
    navigation::OnboardingDiscoverBottom().Execute(button);
    app->RunSeconds(1);
    EXPECT_FALSE(hints->IsShowing()) << "a popup is in the way";
    app->Back(), app->RunSeconds(1);
    Look("hint");
    const auto tooltip = hints->Object()->FindChild("Panel/Tooltip")->GetComponent<RectTransform>();
    EXPECT_NEAR(tooltip->AnchoredPosition().y, 30 + tooltip->Height() / 2 + 60, 0.1);
    EXPECT_NEAR(tooltip->OffsetMax().x, 510, 0.1) << "moved back, and free of the edge";
    // The tap beside the button is swallowed by the locked background and does not close the hint.
    // The tap on the button closes it and also reaches the button, hence one tap counted.
    app->Tap({20, 600});
    Tap(button->Object());
    EXPECT_EQ(taps, 1);

    app->RunSeconds(0.4);
    EXPECT_TRUE(Find(Localization::Get("new.onboarding.home.discovery")));
    EXPECT_EQ(Settings::GetInt(Hints::PREF_ONBOARDING_HOME), 1);
    // The discovery hint takes this tap for itself, so the count stays at 1.
    Tap(button->Object());
    EXPECT_EQ(taps, 1);

    // -1 cannot result from counting taps, so it proves that the exit callback ran.
    hints->AppendWithExit({.rect = button, .haveExit = true}, {app->Owner(), [&] { taps = -1; }});
    navigation::OnboardingMissionBottom().Execute(button);
    app->RunSeconds(0.5);
    TapText("hint.exit");
    EXPECT_EQ(taps, -1);
    // Leaving through the exit also discards the mission hint that was queued behind.
    EXPECT_FALSE(hints->IsShowing() || hints->IsTaskRunning());
}

TEST_F(Welcome, PopupsThatExplainCloseAndAreCounted) {
    GoHome();
    const auto views = navigation::SV_Root::Instance();
    std::string answers;
    // Every callback adds its own letter to one string, so a single comparison at the end checks
    // which ran, how often and in what order.
    const auto note = [&](char answer) { return Callback<>(app->Owner(), [&answers, answer] { answers += answer; }); };
    const auto show = [&](const std::string& name, Value data) {
        views->LoadPopup(name, std::move(data));
        app->RunSeconds(0.7);
        // A popup may rightly stay away, as on the second showing of the main menu one, and then
        // there is nothing to picture.
        if (views->HavePopup()) Look(name);
    };

    const auto button = AddButton({120, 300});
    // The popup puts a copy of the button over the real one. The copy carries this component too,
    // and there it must be switched off while the one on the button stays on.
    const auto helper = button->Object()->AddComponent<navigation::TutorialPopupHelper>();
    show("TutorialPopup", navigation::TutorialPopupData{button, "Go on from here, when you are ready", note('c')});
    const auto popup = Scenes::FindFirst<navigation::TutorialPopup>();
    EXPECT_LT(Distance(PlaceOf(popup->rectObj->Object()), PlaceOf(button->Object())), 0.1);
    EXPECT_TRUE(helper->IsEnabled());
    EXPECT_FALSE(popup->rectObj->GetComponent<navigation::TutorialPopupHelper>()->IsEnabled()) << "on the copy";
    EXPECT_EQ(popup->tooltip->AnchoredPosition(), (Vector2{-144, -150}));
    EXPECT_EQ(navigation::TutorialPopup::CalculateLineHeight(popup->content, "", 360, 100), 100);
    // Tapping the highlighted place closes the popup, which adds the 'c'.
    Tap(button->Object());
    app->RunSeconds(0.5);

    const config::MsgTransformPos tabs{.CallbackYes = note('y'), .ValueString = "4|2|270|15"};
    show("PopupTutorialMainMenu", tabs);
    // Worked from the text above: 270 times 2.5 is 675, 15 more is 690, and half of that is the
    // 345 that PlaceOf must give.
    EXPECT_NEAR(PlaceOf(Scenes::FindFirst<navigation::PopupTutorialMainMenu>()->PosTab->Object()).x, (675 + 15) / 2.0,
                0.1);
    TapText("answer.ok");
    app->RunSeconds(0.5);
    show("PopupTutorialMainMenu", tabs);
    EXPECT_FALSE(views->HavePopup()) << "only once";

    // Unlike the main menu popup, this one comes up again, once for each answer, and its setting
    // counts up to 2.
    for (const char* answer : {"answer.ok", "answer.later"}) {
        show("PopupTutorialResultScreen",
             navigation::MessageBoxDataModel{.OnYesButtonClicked = note('Y'), .OnNoButtonClicked = note('N')});
        TapText(answer);
        app->RunSeconds(0.5);
    }
    EXPECT_EQ(answers, "cyYN");
    EXPECT_EQ(Settings::GetInt("PREF_PASS_TUTORIAL_DAILYMIX_RESULTSCREEN"), 2);

    const auto opener = app->Owner()->AddComponent<navigation::PopupButton>();
    opener->popupScene = navigation::Scenes::MessageInviteFriends;
    opener->OpenSpecifiedPopup();
    ASSERT_TRUE(WaitFor("MessageInviteFriends"));
    // The popup must be closed again before the same scene is opened directly with a message of
    // its own.
    app->RunSeconds(0.6), app->Back(), app->RunSeconds(0.6);
    Manager::Instance()->OpenPopup(opener->popupScene,
                                   navigation::MessageBoxDataModel{.message = "Only the host can choose the song."});
    app->RunSeconds(0.8);
    Look("message");
    TapText("answer.ok");
    app->RunSeconds(0.6);
    EXPECT_FALSE(Manager::Instance()->HasPopup() || Manager::Instance()->IsPopUpShow());
}

TEST_F(Welcome, TheOlderMenusAreGuided) {
    GoHome();
    const auto list = app->Owner()->AddComponent<songcards::SongListView>();
    // Step 1 goes with text 315. The call to setPosPointTutorial further down moves on to step 2
    // and text 316.
    list->currentStep = 1;
    (*navigation::SSSceneManager::m_Instance)->PopUpNoShield("ForceTutorialUI", list);
    app->RunSeconds(0.6);
    EXPECT_TRUE(Find(Localization::Get("315")));
    list->setPosPointTutorial({300, -200}, 2);
    // Back does not close this screen: text 316 is still found afterwards, and CloseScene is
    // needed to leave.
    app->Back(), app->RunSeconds(0.6);
    Look("finger");
    EXPECT_TRUE(Find(Localization::Get("316")));
    Manager::Instance()->CloseScene();

    // The button is made just to reach the canvas it is placed under.
    const auto canvas = AddButton({})->Object()->Parent();
    const auto hand = Instantiate("tutorials/tapping_hand", canvas);
    hand->GetComponent<navigation::OnboadingAnimation>()->PlayAnimation();
    const auto greeting = Instantiate("tutorials/greeting", canvas)->GetComponent<navigation::TutorialScreenShot>();
    bool begins = false;
    greeting->onShowMeStartGame = {app->Owner(), [&] { begins = true; }};
    // Long enough for the greeting to bring its buttons to full opacity, which is checked before
    // one is clicked.
    app->RunSeconds(6.5);
    Look("older-greeting");
    EXPECT_TRUE(hand->GetComponent<Animator>()->IsIn("Tap"));
    EXPECT_EQ(greeting->Object()->FindChild("Buttons")->GetComponent<CanvasGroup>()->alpha, 1);
    greeting->Object()->FindChild("Buttons/Play")->GetComponent<Button>()->Click();
    EXPECT_TRUE(begins && !greeting->Object()->IsActive());
}

TEST_F(Welcome, HintsOverTheBoard) {
    TurnOn();
    ASSERT_TRUE(WaitFor("GamePlay") && WaitForSong());
    const auto tab = app->Owner()->AddComponent<navigation::SceneNavigationButton>();
    tab->navigateTo = navigation::Scenes::MergeSceneUI_3;
    // The checks that follow need the board, so they would fail if this click did change the
    // scene.
    tab->OnClick();  // leads nobody out of a song

    const auto hints = app->Instantiate<navigation::TutorialImprov>("tutorials/board_hints");
    int closed = 0;
    // The state doubles as the number of hints closed so far: 0 in the first round, 1 in the
    // second. The early tap must leave that number alone, and the button adds one after 2.3
    // seconds.
    for (const int state : {0, 1}) {
        hints->ShowTut(state, {app->Owner(), [&] { ++closed; }});
        app->Tap({20, 20});
        EXPECT_EQ(closed, state) << "too early";
        app->RunSeconds(2.3);
        Look("board-" + ToText(state));
        TapText("hint.got_it");
    }
    EXPECT_EQ(closed, 2);
    // Tests the lowest bit alone, whatever else the setting holds.
    EXPECT_EQ(Settings::GetInt("music_tut") & 1, 1);

    // The hand hint needs a real miss, so the song is started and played for three seconds before
    // a tile is let go.
    TapStartTile();
    PlayFor(3);
    ASSERT_TRUE(Miss());
    app->RunSeconds(0.9);
    ASSERT_TRUE(hints->CheckShowHandTut());
    Look("board-missed");
    // Exactly one hand may show; comparing the two flags for inequality says so without fixing the
    // side.
    EXPECT_NE(hints->Object()->FindChild("LeftHand")->IsActive(), hints->Object()->FindChild("RightHand")->IsActive());
    EXPECT_TRUE(Find("You missed the tile, tap to continue"));
    // Raised by hand in place of a real resume, and the hint must go away with it.
    core->OnAudioResume.Raise();
    EXPECT_FALSE(Find("You missed the tile, tap to continue"));
}

}  // namespace
}  // namespace app
