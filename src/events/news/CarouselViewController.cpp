/*
 * Runs a row of news items from Show until the last is closed. Moves only set the target index;
 * OnFrame eases the row towards it and scales the items. Enabling and disabling the object
 * announce the popup, hold the subscriptions and set IsShowing, so every way of hiding it has to
 * go through SetActive. The indicator has its own list of dots, which must change together with
 * the items.
 */
#include "events/news/CarouselViewController.h"

#include "analytics/ScenePopupTracking.h"
#include "app/MessageBus.h"
#include "engine/base/Time.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/task/Wait.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Touches.h"
#include "events/news/CommunicationEventTracking.h"
#include "events/news/IngamePopupItem.h"
#include "events/news/IngamePopupSystem.h"
#include "ui/navigation/tutorials/hints/OnboardingManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace events {

using analytics::ScenePopupTracking;
using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(CarouselViewController);
REGISTER_COMPONENT(CarouselIndicator);

void CarouselViewController::Describe(TypeBuilder<CarouselViewController>& t) {
    using C = CarouselViewController;
    t.Base<Component>();
    t.Fields<&C::itemTemplate, &C::view_window, &C::indicator, &C::image_gap>();
}

// ---- coming and going

void CarouselViewController::Show(std::vector<Shared<IngamePopup>> ingamePopupList) {
    // Items of an earlier call go first. This may also give hints their permission back, which is
    // why it is withdrawn only further down.
    CloseAllPopups();
    if (ingamePopupList.empty()) return;
    // A twelfth of the width: 90 pixels on a screen 1080 wide.
    swipeThrustHold = Screen::Width() / 12;
    // The highest priority comes first, and equal ones keep the order of the list.
    std::ranges::stable_sort(ingamePopupList, std::greater(), [](const auto& popup) { return popup->priority; });
    for (const auto& popup : ingamePopupList)
        ingamePopups.emplace_back(Instantiate(itemTemplate, view_window->Object()))->Initialize(popup);
    GoToIndex(0);
    // A press that began before the news appeared must not move them; a swipe needs a new press.
    canSwipe = false;
    ScenePopupTracking::StoreCurrentPopup(ScenePopupTracking::INGAMEPOPUP);
    indicator->Initialize(PopupsCount(), 0);

    Object()->SetActive(true);
    OnPopupShowAll->Raise();
    navigation::OnboardingManager::SetCanShowOnboarding(false);
    // From here on the next AllowOnboarding gives the permission back, once.
    igPopupInternalSetOnboarding = false;
    IngamePopupSystem::HasShownThisSession = true;
    RunRoutine(LogFirstImpression());
}

void CarouselViewController::OnEnable() {
    MessageBus::Announce({MessageBusType::OnPopupOpen});
    IngamePopupItem::OnPopupClose->AddOnce(this, &CarouselViewController::OnPopupClose);
    MessageBus::Subscribe(MessageBusType::OnChangeScene, {this, &CarouselViewController::OnChangeScene});
    IngamePopupSystem::IsShowing = true;
}

void CarouselViewController::OnDisable() {
    MessageBus::Announce({MessageBusType::OnPopupClose});
    ScenePopupTracking::RemoveCurrentPopup(ScenePopupTracking::INGAMEPOPUP);
    IngamePopupItem::OnPopupClose->Remove(this, &CarouselViewController::OnPopupClose);
    MessageBus::Unsubscribe(MessageBusType::OnChangeScene, {this, &CarouselViewController::OnChangeScene});
    // The flag falls before OnPopupCloseAll is raised, so its listeners already see that nothing
    // is showing.
    IngamePopupSystem::IsShowing = false;
    OnPopupCloseAll->Raise();
}

void CarouselViewController::AllowOnboarding() {
    // Only the first call after a Show has an effect. As the flag starts out true, a call before
    // any Show does nothing.
    if (!std::exchange(*igPopupInternalSetOnboarding, true)) navigation::OnboardingManager::SetCanShowOnboarding(true);
}

void CarouselViewController::OnPopupClose(bool isExecuteAction) {
    isExecuteAction ? CloseAllPopups() : ClosePopup(false);
}

void CarouselViewController::OnKeyBack() {
    const auto item = Current();
    // The back key acts like the item's close button where it has one; an item without one is
    // simply closed.
    item && item->popupData->showCloseButton ? item->ButtonClose_OnClick() : ClosePopup(false);
}

void CarouselViewController::CloseAllPopups() {
    while (!ingamePopups.empty()) ClosePopup(true);
}

void CarouselViewController::ClosePopup(bool isClosingAll) {
    if (ingamePopups.empty()) return;
    const int closed = m_currentIndex;
    if (const auto item = Current()) Destroy(item->Object());
    ingamePopups.erase(ingamePopups.begin() + closed);
    // The next item moves into the gap, and after the last place the row returns to its start. Of
    // three items, closing place 1 stays at 1, while closing place 2 goes to 0.
    GoToIndexSmooth(closed < PopupsCount() ? closed : 0);
    // The dot goes after the move, since it needs both the old place and the new one.
    indicator->RemoveDot(closed, m_currentIndex);
    if (ingamePopups.empty()) {
        Object()->SetActive(false);
        return AllowOnboarding();
    }
    if (PopupsCount() == 1) indicator->Hide();
    // When all are closing, each item becomes current for a moment without being seen, so no
    // impression is logged.
    if (!isClosingAll) LogPopupShow();
}

// ---- moving

Ref<IngamePopupItem> CarouselViewController::Current() const {
    return ingamePopups.empty() ? nullptr : ingamePopups[static_cast<size_t>(m_currentIndex)];
}

float CarouselViewController::Pitch() const { return view_window->Width() + image_gap; }

void CarouselViewController::GoToIndexSmooth(int index) {
    // Steps beyond either end stay at the end. The inner max keeps the upper bound at 0 for an
    // empty row, as clamp needs bounds in order.
    m_currentIndex = std::clamp(index, 0, std::max(PopupsCount() - 1, 0));
    lerpTimer = 0;
}

void CarouselViewController::GoToIndex(int index) {
    GoToIndexSmooth(index);
    // Jumps without easing. Growth 0 places the items but leaves their sizes to the coming frames.
    screenPosition = -Pitch() * static_cast<float>(m_currentIndex);
    PlaceItems(0);
}

void CarouselViewController::Step(int by) {
    GoToIndexSmooth(m_currentIndex + by);
    indicator->SetCurrentDot(m_currentIndex);
    LogPopupShow();
}

void CarouselViewController::OnFrame() {
    // Each frame covers a growing share of the way that is left, and after a third of a second all of it.
    lerpTimer += Time::Delta();
    // At 60 frames a second the first frame covers 0.05 of the way and the second 0.1 of what is
    // left. A new move resets the timer but starts from the present position, so the row does not
    // jump.
    screenPosition =
        std::lerp(screenPosition, -Pitch() * static_cast<float>(m_currentIndex), std::min(lerpTimer * 3, 1.0f));
    DetectSwipe();
    // The sizes follow at their own pace, about a twelfth of the difference per frame at 60 frames
    // a second. The limit keeps a frame longer than 0.2 seconds from overshooting.
    PlaceItems(std::min(Time::Delta() * 5, 1.0f));
}

void CarouselViewController::DetectSwipe() {
    const float x = Touches::PointerPosition().x;
    if (Touches::WasPointerPressed()) {
        canSwipe = true;
        mousePositionStartX = x;
    }
    const float dragAmount = x - mousePositionStartX;
    if (!canSwipe || !Touches::IsPointerHeld() || std::abs(dragAmount) <= static_cast<float>(swipeThrustHold)) return;
    // Without this, every further frame of the same drag would step again. With a threshold of 90,
    // a drag from 500 to 600 steps back by one, and one of exactly 90 does nothing.
    canSwipe = false;
    Step(dragAmount > 0 ? -1 : 1);
}

void CarouselViewController::PlaceItems(float growth) const {
    for (int index = 0; const auto& item : ingamePopups) {
        const auto object = item->Object();
        // With a pitch of 930 and place 1 current, the row rests at -930: item 0 stands at -930,
        // item 1 at 0 and item 2 at 930.
        item->GetComponent<RectTransform>()->SetAnchoredPosition(
            {screenPosition + Pitch() * static_cast<float>(index), 0});
        object->SetLocalScale(std::lerp(object->LocalScale().x, index == m_currentIndex ? 1.2f : 0.7f, growth));
        ++index;
    }
}

// ---- impressions

bool CarouselViewController::IsTargetVisible(const Ref<IngamePopupItem>& item) const {
    const auto screen = GetComponent<RectTransform>()->Corners();
    const float x = item->GetComponent<RectTransform>()->WorldCenter().x;
    // Only the item's centre counts, and only sideways.
    return item->Object()->IsActive() && x >= screen[0].x && x <= screen[2].x;
}

Routine CarouselViewController::LogFirstImpression() {
    const auto first = Current();
    // The first item counts as seen only once its centre is on the screen and no other popup or
    // screen covers it. What is logged afterwards is the item current by then, as the player may
    // have moved on.
    co_await Until([this, first] {
        return !first || (IsTargetVisible(first) && !navigation::SV_Root::Instance()->HavePopupOrScreen());
    });
    LogPopupShow();
}

void CarouselViewController::LogPopupShow() {
    const auto item = Current();
    // The ids are kept across calls of Show, so this object logs an item once however often it
    // comes back.
    if (item && appearedPopupIds.insert(item->popupId()).second)
        CommunicationEventTracking::LogIngamePopupImpression(item->popupId(), "home");
}

// ---- the dots

void CarouselIndicator::Describe(TypeBuilder<CarouselIndicator>& t) {
    using I = CarouselIndicator;
    t.Base<Component>();
    t.Fields<&I::dotTemplate, &I::carouselViewController, &I::dimColor, &I::currentColor>();
    t.Operations<&I::ButtonArrowLeft_OnClick, &I::ButtonArrowRight_OnClick>();
}

void CarouselIndicator::Initialize(int numOfPopups, int currentIndex) {
    for (const auto& dot : std::exchange(dots, {})) Destroy(dot->Object());
    // The dots are gone by now, so with a single item the list stays empty and the other methods
    // find nothing to do.
    if (numOfPopups < 2) return Hide();
    for (int i = 0; i < numOfPopups; ++i)
        dots.emplace_back(Instantiate(dotTemplate, dotTemplate->Object()->Parent()))->Object()->SetActive(true);
    Object()->SetActive(true);
    SetCurrentDot(currentIndex);
}

void CarouselIndicator::SetCurrentDot(int currentIndex) {
    for (int index = 0; const auto& dot : dots) dot->color = index++ == currentIndex ? currentColor : dimColor;
}

void CarouselIndicator::RemoveDot(int removeIndex, int moveToIndex) {
    // This also covers the closing of a single item, which has no dot.
    if (removeIndex < 0 || removeIndex >= std::ssize(dots)) return;
    Destroy(dots[static_cast<size_t>(removeIndex)]->Object());
    dots.erase(dots.begin() + removeIndex);
    // The new place counts in the shortened row: after dot 1 of three is removed, place 1 is the
    // former dot 2.
    SetCurrentDot(moveToIndex);
}

}  // namespace events
