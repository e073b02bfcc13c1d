/*
 * Runs the intro. OnStart prepares the view and goes straight on through OnClose and ShowTutorial
 * to ask permission, after which PlaySongActive opens the next scene. The pages are a second path,
 * entered by the survey's message: OnSurveyDone lays them out and slides them in. From there the
 * scroll view and the buttons move currentScreen, while AllowNext locks or frees the way on as
 * artists are picked.
 */
#include "ui/navigation/tutorials/welcome/IntroPopup.h"

#include "app/MessageBus.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/device/GeoLocationManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/device/Haptics.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/tutorials/welcome/SingerList.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/lists/SnapScrollView.h"

namespace navigation {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(IntroPopup);

void IntroPopup::Describe(TypeBuilder<IntroPopup>& t) {
    using I = IntroPopup;
    t.Base<SSController>();
    t.Fields<&I::navGroupVS, &I::nextBtnVS, &I::dotsVS, &I::page1ImageVS, &I::dots, &I::nxtBtnAndroid,
             &I::nxtTxtAndroid, &I::welcomeObj, &I::animatorHand, &I::xmasHat, &I::subIntroCanvas, &I::singerList,
             &I::snapScrollView, &I::toastAnimation, &I::toastText>();
    t.Operations<&I::BtnNext_Click, &I::BtnPrevious_Click, &I::ButtonSkip_OnClick, &I::ShowTutorial>();
}

// ---- coming and going

void IntroPopup::OnEnable() {
    SSController::OnEnable();
    MessageBus::Subscribe(MessageBusType::DoneWelcomeInappSurvey, {this, &IntroPopup::OnSurveyDone});
    snapScrollView->OnProgressChanged.Add(this, &IntroPopup::OnProgressChanged);
    snapScrollView->OnPageChanged.Add(this, &IntroPopup::OnPageChanged);
    snapScrollView->OnDragging.Add(this, &IntroPopup::OnSwipe);
    singerList->OnItemSelected.Add(this, &IntroPopup::OnSingerSelected);
    RunRoutine(Appear());
}

void IntroPopup::OnDisable() {
    // Takes off the same five handlers that OnEnable adds. One added there must be removed here
    // too, or it would be added a second time when the popup is enabled again.
    MessageBus::Unsubscribe(MessageBusType::DoneWelcomeInappSurvey, {this, &IntroPopup::OnSurveyDone});
    snapScrollView->OnProgressChanged.Remove(this, &IntroPopup::OnProgressChanged);
    snapScrollView->OnPageChanged.Remove(this, &IntroPopup::OnPageChanged);
    snapScrollView->OnDragging.Remove(this, &IntroPopup::OnSwipe);
    singerList->OnItemSelected.Remove(this, &IntroPopup::OnSingerSelected);
}

Routine IntroPopup::Appear() {
    // The cover and the choice of the first picture wait until the splash has been taken over.
    co_await FirstSongStart::TakeOverFromSplash();
    SmoothSwichScene::Instance()->ShowNow(false);
    // Lowered first, so "JP" and "jp" both give state 1.
    page1ImageVS->SetState(Lower(config::GeoLocationManager::Instance()->GetCountryCode()) == "jp" ? 1 : 0);
}

void IntroPopup::OnStart() {
    SSController::OnStart();
    nxtBtnAndroid->SetActive(true);
    Show(nxtTxtAndroid, false);
    const auto dotsRect = dotsVS->GetComponent<RectTransform>();
    dotsRect->SetAnchoredPosition(dotsRect->AnchoredPosition().WithY(50));
    xmasHat->SetActive(config::ConfigManager::Instance()->configsFrb->showXmasHat2);
    subIntroCanvas->Object()->SetActive(false);
    // Invisible until OnSurveyDone has laid the pages out.
    subIntroCanvas->alpha = 0;
    welcomeObj->SetActive(true);
    Show(animatorHand, false);
    songs::AudioEffectManager::Instance()->SetInIntro(false);
    // Comes last, as it may lead to the permission request and out of this scene.
    OnClose();
}

void IntroPopup::OnClose() {
    SSController::OnClose();
    ShowTutorial();
}

void IntroPopup::ShowTutorial() {
    if (!start.CanPlay()) return;
    const auto& flow = config::ConfigManager::Instance()->configsFrb->TutorialFlow;
    // A missing flow counts as one without genreSelect, so ResetIntro runs in both cases.
    if (!flow || !flow->genreSelect) songs::AudioEffectManager::Instance()->ResetIntro();
    start.AskPermission(this, {this, &IntroPopup::PlaySongActive});
}

void IntroPopup::PlaySongActive() {
    Settings::Flush();
    SceneManager::Instance()->OpenScene(Scenes::OnBoarding);
}

// ---- the pages

namespace {

std::string PagesOfOption() {
    // A negative option means no pages, and so no forced pick either.
    if (IntroPopup::ChooseArtistOption() < 0) return "";
    return config::AbtestController::Instance()->GetDataOptionAb(config::ABName::AB_CHOOSE_ARTIST);
}

}  // namespace

int IntroPopup::ChooseArtistOption() {
    return config::AbtestController::Instance()->GetOptionAb(config::ABName::AB_CHOOSE_ARTIST);
}

bool IntroPopup::IsForcePickSinger() {
    const auto pages = PagesOfOption();
    // The first character alone decides: an empty text, or one that begins with '0', leaves the
    // pick free.
    return !pages.empty() && pages.front() != '0';
}

// Holds the player back only on the ChooseArtist page, and only while the pick is forced and no
// artist is marked.
bool IntroPopup::CanNextPage(std::string_view name) const {
    return !IsForcePickSinger() || name != ChooseArtistPage || singerList->NumberOfPickedItem() > 0;
}

void IntroPopup::OnSurveyDone(const app::Message&) {
    subIntroCanvas->Object()->SetActive(true);
    LayOutPages();
    subIntroCanvas->alpha = 1;
    const auto rect = subIntroCanvas->GetComponent<RectTransform>();
    // A slide still running from an earlier message would pull against this one, which starts one
    // width to the right and arrives after 0.2 + 0.4 = 0.6 seconds.
    KillTweens(rect->Object());
    rect->SetAnchoredPosition({rect->Width(), 0});
    MoveAnchoredXTo(rect, 0, 0.4f).With(Ease::OutQuad).Delay(0.2f);
}

void IntroPopup::LayOutPages() {
    const auto pages = PagesOfOption();
    // "A:B:C" gives three pages and shows three dots; an empty text gives no page and hides all
    // dots.
    activePages = pages.empty() ? std::vector<std::string>() : Split(Trim(pages), ':');
    for (int i = 0; i < std::ssize(dots); ++i) dots[i]->SetActive(i < PageCount());
    snapScrollView->Init(activePages);
    OnPageChanged(0);
}

void IntroPopup::AllowNext(bool isAllowed) {
    snapScrollView->allowNext = isAllowed;
    nextBtnVS->SetState(isAllowed ? 0 : 1);
}

void IntroPopup::OnPageChanged(int index) {
    // The range check comes before the lookup because LayOutPages calls this with 0 even when
    // there is no page to index.
    AllowNext(index < 0 || index >= PageCount() || CanNextPage(activePages[index]));
    currentScreen = index;
    dotsVS->SetState(index);
    // lastScreen takes the new page whichever way it went, so only a step forward is felt: from
    // page 0 to 1 is 2 > 1, while back again is 1 > 2. The first layout is felt too, as 1 > -1.
    if (index + 1 > std::exchange(lastScreen, index + 1)) Haptics::Current().Play(HapticTypes::MediumImpact);
}

void IntroPopup::OnProgressChanged(float progress) {
    if (PageCount() < 2) return;
    // Stays 0 up to the last page but one and reaches 1 on the last. With four pages, a progress
    // of 2.5 gives 0.5.
    const float blend = Clamp01(progress - static_cast<float>(PageCount() - 2));
    navGroupVS->SetState2(blend);
    nxtBtnAndroid->SetActive(blend < 1);
}

void IntroPopup::OnSingerSelected(Ref<SingerItem>) {
    // A pick does not change the page, so OnPageChanged would not free the way. Unmarking the last
    // artist closes it again.
    if (IsForcePickSinger()) AllowNext(singerList->NumberOfPickedItem() > 0);
}

void IntroPopup::BtnNext_Click() {
    // A press that finds isDragged set only clears it and turns no page.
    if (std::exchange(isDragged, false) || currentScreen + 1 >= PageCount()) return;
    if (!CanNextPage(activePages[currentScreen])) return ShowToast("765");
    snapScrollView->SetPage(++currentScreen, 0.5f);
}

void IntroPopup::BtnPrevious_Click() {
    currentScreen = std::max(currentScreen - 1, 0);
    snapScrollView->SetPage(currentScreen, 0.5f);
}

// With no pages the maximum keeps the target at 0 instead of -1. The jump takes no time.
void IntroPopup::ButtonSkip_OnClick() { snapScrollView->SetPage(std::max(PageCount() - 1, 0), 0); }

void IntroPopup::ShowToast(const std::string& key) {
    toastText->SetTextKey(key);
    toastAnimation->Play();
}

DEVELOPER_ENTRY("Welcome/Intro", From::Home, [] { SceneManager::Instance()->OpenScene(Scenes::AB_Intro4); });

}  // namespace navigation
