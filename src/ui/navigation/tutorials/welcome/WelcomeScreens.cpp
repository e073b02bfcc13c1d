/*
 * Leads a new player from a welcome screen to a first song. A tap reaches PlaySong in the header,
 * which passes PlaySongActive to FirstSongStart as a callback; PlaySongActive then puts the song
 * into GlobalService and opens the gameplay scene. The two SSController screens choose their song
 * in OnEnable, keep it in m and share OpenFirstSong, while the video component looks its song up
 * only when play starts and does a shorter version of the same steps.
 */
#include "ui/navigation/tutorials/welcome/WelcomeScreens.h"

#include "analytics/AnalyticsHelper.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/draw/Camera.h"
#include "engine/motion/After.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/navigation/widgets/effects/UITweener.h"

namespace navigation {

using analytics::AnalyticsHelper;
using player::GlobalService;

REGISTER_COMPONENT(OnBoardingUGUI);
REGISTER_COMPONENT(OnBoarding);
REGISTER_COMPONENT(OnboardingVideo);

namespace {

// The song must not be null, because its ActionPhase is read here; both callers check that first.
// The session gets the song and the onboarding flag before the scene is opened, so that gameplay
// can find them there.
void OpenFirstSong(const FirstSongStart& start, const FirstSongStart::Song& song) {
    const auto session = GlobalService::Instance();
    start.LogFunnel(AnalyticsHelper::EVENT_FUNNEL_9_PERMISSION_END);
    FirstSongStart::SaveMarkers();
    session->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "");
    session->onBoardingStep = true;
    SceneManager::Instance()->OpenScene(Scenes::GamePlay);
    start.LogFunnel(AnalyticsHelper::EVENT_FUNNEL_9_OPEN_TO_GAMEPLAY);
}

}  // namespace

// ---- the plain one

void OnBoardingUGUI::Describe(TypeBuilder<OnBoardingUGUI>& t) {
    using O = OnBoardingUGUI;
    t.Base<SSController>();
    t.Operations<&O::PlaySong, &O::LogClickPlayBtn, &O::LogClickOutPlayBtn>();
}

// This can run again for the same object, so start is reset and the song is chosen anew instead of
// being kept from the last visit.
void OnBoardingUGUI::OnEnable() {
    SSController::OnEnable();
    start.Reset();
    const auto session = GlobalService::Instance();
    session->detailedSongLocation = session->GetDetailSongLoc(0, "tutorial");
    AnalyticsHelper::LogOnBoarding("Wellcome Scene");

    const auto holder = config::ConfigManager::Instance();
    const auto& flow = holder->configsFrb->TutorialFlow;
    const auto& tutorials = holder->configTutorialSongData;
    const bool wantsTutorial = flow && flow->newSong1m && !player::PlayerDataService::Instance()->isTutorialDone();
    // The tutorial song needs the flow setting with newSong1m on, a player who has not finished
    // the tutorial, and a list with at least one record, since front() on an empty one is
    // undefined. If one of these fails, the first song of the catalogue is taken.
    m = wantsTutorial && tutorials && !tutorials->IsEmpty() ? tutorials->records.front()
                                                            : FirstSongStart::FirstOfCatalogue();
    RunRoutine(FirstSongStart::TakeOverFromSplash());
}

void OnBoardingUGUI::PlaySongActive() {
    GlobalService::Instance()->CurrentSongPlayType = "tutorial";
    // The catalogue may have had no song when the screen was enabled, so it is asked once more. If
    // there is still none, the screen stays and nothing is logged.
    if (!m) m = FirstSongStart::FirstOfCatalogue();
    if (!m) return;
    OpenFirstSong(start, m);
    AnalyticsHelper::LogSongClick(m, "normal");
    FirstSongStart::NoteAsFirstPlayed(m);
}

void OnBoardingUGUI::LogClickPlayBtn() { AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::TUTORIAL_BTN_PLAY); }
void OnBoardingUGUI::LogClickOutPlayBtn() { AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::TUTORIAL_OUT_PLAY); }
void OnBoardingUGUI::OnKeyBack() { SceneManager::Instance()->QuitGame(); }

// ---- the older one

void OnBoarding::Describe(TypeBuilder<OnBoarding>& t) {
    using O = OnBoarding;
    t.Base<SSController>();
    t.Fields<&O::helloScale, &O::helloAlpha, &O::wcAlpha, &O::pcAlpha, &O::decorAlpha, &O::decorScale, &O::wellcomeAnm,
             &O::lbNameSong, &O::lbNameSong1, &O::abtestObj, &O::fadeout, &O::abObj0, &O::abObj1>();
    t.Operations<&O::PlaySong, &O::AbOp0>();
}

void OnBoarding::OnEnable() {
    SSController::OnEnable();
    start.Reset();
    AnalyticsHelper::LogOnBoarding("Wellcome Scene");
    m = FirstSongStart::FirstOfCatalogue();
    for (const auto& label : {lbNameSong, lbNameSong1}) label->SetText(m ? m->songName : "");
    abObj0->SetActive(false);
    abObj1->SetActive(true);
    SmoothSwichScene::Instance()->Show(false, 0.2f);
}

// Turns round what OnEnable set for abObj0 and abObj1, so it has to run after OnEnable. The
// tweener on fadeout is switched off before the greeting starts.
void OnBoarding::AbOp0() {
    abObj0->SetActive(true);
    abObj1->SetActive(false);
    abtestObj->SetActive(true);
    fadeout->GetComponent<UITweener>()->SetEnabled(false);
    RunRoutine(Greet());
}

// The waits add up from the start: hello at 1 s, its fading back and the clip at 2.5 s, pcAlpha at
// 4.5 s and back at 7.5 s together with wcAlpha, the decor at 9.5 s. No step waits for a tween to
// end, so a longer tween would overlap the next one.
Routine OnBoarding::Greet() {
    co_await Seconds(1);
    helloScale->PlayForward();
    helloAlpha->PlayForward();
    co_await Seconds(1.5);
    helloAlpha->PlayReverse();
    wellcomeAnm->Play();
    co_await Seconds(2);
    pcAlpha->PlayForward();
    co_await Seconds(3);
    pcAlpha->PlayReverse();
    wcAlpha->PlayForward();
    co_await Seconds(2);
    decorAlpha->PlayForward();
    decorScale->PlayForward();
}

void OnBoarding::PlaySongActive() {
    if (m && !GlobalService::Instance()->CheckConditionPlaySongWithJapan()) OpenFirstSong(start, m);
}

void OnBoarding::OnKeyBack() { SceneManager::Instance()->QuitGame(); }

// ---- the one that shows the game

void OnboardingVideo::Describe(TypeBuilder<OnboardingVideo>& t) {
    t.Base<Component>();
    t.Field<&OnboardingVideo::onboardingCamera>();
    t.Operation<&OnboardingVideo::PlaySong>();
}

void OnboardingVideo::OnStart() {
    AnalyticsHelper::LogOnBoarding("New Onboarding");
    After(this, 6, [this] { isCanPlay = true; });
}

// Only a touch that begins in this frame counts: a finger held down since before the six seconds
// were over has to be lifted and put down again. Two fingers on targets in one frame still give
// one PlaySong.
void OnboardingVideo::OnFrame() {
    const auto isOnTarget = [&](const Touch& touch) {
        return touch.phase == TouchPhase::Began && IsTargetAt(touch.position);
    };
    if (isCanPlay && std::ranges::any_of(Touches::All(), isOnTarget)) PlaySong();
}

// The touch goes from pixels to world space and then into the local space of the area under test,
// as Contains is given local points. An area the onboarding camera does not see is no target.
bool OnboardingVideo::IsTargetAt(Vector2 pixels) const {
    const Vector2 world = onboardingCamera->ScreenToWorld(WithZ(pixels, 0)).XY();
    return std::ranges::any_of(engine::Scenes::FindAll<HitArea>(false), [&](const Ref<HitArea>& area) {
        return onboardingCamera->Sees(*area->Object()) && area->Contains(area->Object()->ToLocal(world));
    });
}

// Unlike OpenFirstSong, this passes "DEFAULT" in place of the song's own ActionPhase and leaves
// onBoardingStep as it was.
void OnboardingVideo::PlaySongActive() {
    const auto song = FirstSongStart::FirstOfCatalogue();
    if (!song) return;
    FirstSongStart::SaveMarkers();
    GlobalService::Instance()->SetSongToPlay(song, "DEFAULT", player::GAME_PLAY_MODE::NORMAL, "");
    SceneManager::Instance()->OpenScene(Scenes::GamePlay);
    start.LogFunnel(AnalyticsHelper::EVENT_FUNNEL_9_PERMISSION_END);
}

DEVELOPER_ENTRY("Welcome/Plain", From::Home, [] { SceneManager::Instance()->OpenScene(Scenes::OnBoarding); });
DEVELOPER_ENTRY("Welcome/Demonstration", From::Home, [] { devtools::OpenSandbox("OnBoardingVideo"); });
DEVELOPER_ENTRY("Welcome/Greeting", From::Home, [] {
    const auto greet = [](const Ref<SSController>& screen) { screen.As<OnBoarding>()->AbOp0(); };
    SSSceneManager::m_Instance->AddScreen("OnBoardingGreeting", {}, {SceneManager::Instance(), greet});
});

}  // namespace navigation
