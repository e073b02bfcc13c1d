// Pages side by side, turned by a swipe anywhere on the screen. Each page is a VisualState with three states: left of
// the middle, in the middle, right of it; the view moves them all by one number, `progress`.
//
//     pages->Init({"Welcome", "ChooseArtist"});
//     pages->OnPageChanged.Add(this, &Intro::ShowDots);
#pragma once
#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "ui/navigation/Room.h"

namespace engine {
class ScrollView;
}

namespace navigation {

class VisualState;

class SnapScrollView : public Component {
public:
    Event<float> OnProgressChanged;
    Event<int> OnPageChanged;
    Event<bool> OnDragging;  // whether the finger has gone further than a tap does

    std::vector<Ref<VisualState>> children;  // all that it can show
    std::vector<Ref<VisualState>> activeChildren;
    float progress = 0;     // 1.5 is half way between the second page and the third
    float sensitive = 1;    // how closely the pages follow the finger in short frames
    float amountSwipe = 1;  // pages for the width of the screen
    float minSnap = 20;     // pixels that a swipe back needs
    bool snap = false;      // a swipe goes on to the neighbour, however short; else to the nearest page
    bool allowNext = true;
    bool lockScroll = false;
    bool autoScroll = false;
    float timeAutoScroll = 3;           // seconds
    Ref<ScrollView> scrollableContent;  // around it, if any: stands still during a swipe

    void Init(const std::vector<std::string>& pageNames);  // names of objects; unknown ones are left out
    void AddChild(const Ref<VisualState>& page);
    void SetPage(int page, float tweenTime);
    void SetLock(bool isLock) { lockScroll = isLock; }
    int CurrentPage() const { return RoundToInt(progress); }
    int PageCount() const { return static_cast<int>(activeChildren.size()); }
    std::string GetCurrentPageName() const;
    void KillAllTween();
    void UpdateChildren();

    // Pixels. The view reads the first finger by itself.
    bool BeginDrag(Vector2 position);  // not while pages glide
    void OnDrag(Vector2 position);
    void OnEndDrag(Vector2 position);

    void OnFrame() override;
    void OnFocusApp(bool focused) override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SnapScrollView>& t);

private:
    void ReadTouch();
    void LetGo();
    void EndSwipe();
    void GlideTo(float page, float seconds, bool tellsAtEnd);

    float autoScrollCountdown = 0;
    float prevProgress = -1;
    bool beginDrag = false;  // a finger is followed
    bool isTweening = false;
    bool inited = false;
    std::optional<bool> horz;  // none until the finger has shown its way
    Vector2 prevPosition;
    Vector2 prevPositionBegan;
    Tween tweenProgress;
};

}  // namespace navigation
