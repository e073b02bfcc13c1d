// Hints on living screens: the screen grows dark but for a hole over one element, and a bubble says what that is for.
// They wait in a queue, and show one at a time when no popup is in the way.
//
//     OnboardingManager::Instance()->Append({.rect = button, .text = Localization::Get("hint.shop"), .pos = Above});
//
// As packaged it is switched off (ENABLE_ONBOARDING), and whatever is appended is dropped.
#pragma once
#include "app/Singletons.h"
#include "ui/navigation/Room.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
class RectTransform;
class Sprite;
}  // namespace engine

namespace navigation {

class VisualState;

struct OnboardingHint {
    // Where the bubble lies from its target; they can be joined, and 0 is on top of it.
    enum Side { Left = 1, Right = 2, Above = 4, Below = 8 };
    enum class Title { NONE = 0, Titled = 1 };

    Ref<RectTransform> rect;           // seen through the hole
    Ref<RectTransform> targetTooltip;  // what the bubble lies beside; none: rect
    std::string text;
    int pos = 0;
    float fontSize = 30;
    bool lockBackgroundTouch = false;          // a tap beside the hole does not close it
    float delay = 0;                           // seconds before it shows, and between two tries
    bool dontNotifyHighlightCallback = false;  // a tap on the hole only closes it
    float unmaskScale = 1;
    bool haveExit = false;
    Title title = Title::NONE;
    Callback<> onAppend;
    Callback<> onShow;
    Callback<> onHighlightClick;  // before the element itself gets the tap
};

class OnboardingManager : public app::MonoSingleton<OnboardingManager> {
public:
    static inline Static<bool> ENABLE_ONBOARDING{false};

    // Saved as 1 when the hint has been shown.
    static constexpr const char* PREF_ONBOARDING_HOME = "PREF_ONBOARDING_HOME";
    static constexpr const char* PREF_ONBOARDING_BATTLE = "PREF_ONBOARDING_BATTLE";
    static constexpr const char* PREF_ONBOARDING_RESULT = "PREF_TUTORIAL_FAVORITE";
    static constexpr const char* PREF_ONBOARDING_CROWN = "PREF_TUTORIAL_CROWN";
    static constexpr const char* PREF_ONBOARDING_DISCOVERY = "PREF_ONBOARDING_DISCOVERY";
    static constexpr const char* PREF_ONBOARDING_CORMIX = "PREF_ONBOARDING_CORMIX";
    static constexpr const char* PREF_ONBOARDING_CORMIX_GIFT = "PREF_ONBOARDING_CORMIX_GIFT";
    static constexpr const char* PREF_ONBOARDING_KIDMODETOGGLE = "PREF_ONBOARDING_KIDMODETOGGLE";

    // Screens ask for false while they take over, and for true afterwards; nothing changes without ENABLE_ONBOARDING.
    static bool CanShowOnboarding() { return canShow; }
    static void SetCanShowOnboarding(bool status);

    void Append(const OnboardingHint& hint);
    void AppendWithExit(const OnboardingHint& hint, Callback<> onExit);
    void Append(Callback<> action, float delay);
    void ClearAll();  // a hint that shows stays
    bool IsTaskRunning() const { return !tasks.empty(); }
    bool IsShowing() const { return panel && panel->IsActive(); }
    void SetMaskRaycastTarget(bool isEnabled);

    void Highlight_OnClick();
    void Panel_OnClick();
    void ButtonExit_OnClick();

    void OnCreate() override;
    void OnStart() override { RunRoutine(DoTask()); }
    void OnDestroy() override { SetInputLocked(false); }
    static void Describe(TypeBuilder<OnboardingManager>& t);

private:
    struct Entry {
        Callback<> task;
        float delay = 0;
    };

    void Queue(const OnboardingHint& hint, std::optional<Callback<>> onExit);
    Routine DoTask();
    bool IsScreenBusy() const;
    void SetInputLocked(bool isLocked);
    Routine ShowHint(OnboardingHint hint, bool withExit);
    void CutHole(const Ref<RectTransform>& target, float scale);
    void FillTooltip(const OnboardingHint& hint);
    void PlaceTooltip(const OnboardingHint& hint, bool withExit);
    Vector2 PivotOnPanel(const Ref<RectTransform>& rect) const;

    Ref<RectTransform> unmask;
    Ref<SceneObject> panel;
    Ref<SceneObject> exitBtn;
    Ref<RectTransform> tooltip;
    Ref<SceneObject> messageObject;
    float tooltipOffset = 0;
    float widestTooltip = 0;
    Asset<Sprite> plainShape;  // of the hole, for targets without a picture

    std::deque<Entry> tasks;
    Callback<> OnHighlightClick;
    Callback<> onOnboardingExit;
    Ref<SceneObject> clickReceiver;
    bool lockBackgroundTouch = false;
    bool dontNotifyHighlightCallback = false;

    static inline Static<bool> canShow{false};
};

}  // namespace navigation
