// Shows news side by side: the current one large in the middle, its neighbours smaller, with a dot for each. A flick
// or an arrow moves on by one; the items do not follow the finger. It hides when the last has been closed, when a
// button has run an action, and with a change of scene.
//
// It hides itself when it is made, so its object has to be active in the scene.
#pragma once
#include "app/Message.h"
#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "events/news/IngamePopup.h"

namespace engine {
class Image;
class RectTransform;
}  // namespace engine

namespace events {

class CarouselIndicator;
class IngamePopupItem;

class CarouselViewController : public Component {
public:
    static inline Static<Event<>> OnPopupShowAll, OnPopupCloseAll;

    void Show(std::vector<Shared<IngamePopup>> ingamePopupList);  // by priority
    void ClosePopup(bool isClosingAll);                           // the current one
    void CloseAllPopups();
    void OnKeyBack();

    int CurrentIndex() const { return m_currentIndex; }
    int PopupsCount() const { return static_cast<int>(ingamePopups.size()); }
    Ref<IngamePopupItem> Current() const;  // none when there is none
    void Step(int by);                     // stays within the row
    void GoToIndex(int index);
    void GoToIndexSmooth(int index);

    // Hints wait while news are shown; this ends their wait.
    static void AllowOnboarding();

    void OnCreate() override { Object()->SetActive(false); }
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<CarouselViewController>& t);

private:
    void OnPopupClose(bool isExecuteAction);
    void OnChangeScene(const app::Message&) { CloseAllPopups(); }
    void DetectSwipe();
    void PlaceItems(float growth) const;
    float Pitch() const;
    bool IsTargetVisible(const Ref<IngamePopupItem>& item) const;
    Routine LogFirstImpression();
    void LogPopupShow();

    static inline Static<bool> igPopupInternalSetOnboarding{true};  // hints have their permission back

    Ref<IngamePopupItem> itemTemplate;
    Ref<RectTransform> view_window;  // as wide as an item
    Ref<CarouselIndicator> indicator;
    float image_gap = 30;

    std::vector<Ref<IngamePopupItem>> ingamePopups;
    std::set<std::string> appearedPopupIds;
    int m_currentIndex = 0;
    float lerpTimer = 0;       // seconds since the last move began
    float screenPosition = 0;  // of the row
    int swipeThrustHold = 30;  // pixels
    float mousePositionStartX = 0;
    bool canSwipe = false;  // a press gives one swipe
};

// The dots below the carousel, and its arrows; hidden while there is only one item.
class CarouselIndicator : public Component {
public:
    void Initialize(int numOfPopups, int currentIndex);
    void SetCurrentDot(int currentIndex);
    void RemoveDot(int removeIndex, int moveToIndex);
    void Hide() { Object()->SetActive(false); }
    void ButtonArrowLeft_OnClick() { carouselViewController->Step(-1); }
    void ButtonArrowRight_OnClick() { carouselViewController->Step(1); }

    static void Describe(TypeBuilder<CarouselIndicator>& t);

private:
    Ref<Image> dotTemplate;  // inactive, where the dots belong
    Ref<CarouselViewController> carouselViewController;
    Color dimColor{1, 1, 1, 50 / 255.0f};
    Color currentColor{1, 1, 1, 1};
    std::vector<Ref<Image>> dots;
};

}  // namespace events
