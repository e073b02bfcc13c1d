/*
 * Queues the hints that point at buttons of the home screen. Each Execute takes the button's rect
 * and goes through AppendHomeHint, which hands the OnboardingManager a text, a delay and what to
 * do on showing. They differ in how they treat a button that can't be seen: the shop and mission
 * hints are dropped, the battle hint is delayed, and the discover hint is queued regardless.
 */
#include "ui/navigation/tutorials/hints/OnboardingActions.h"

#include "analytics/AnalyticsHelper.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "ui/home/bars/HomeTabButton.h"
#include "ui/navigation/tutorials/hints/OnboardingManager.h"
#include "ui/navigation/widgets/buttons/FilterTab.h"

namespace navigation {

namespace {

using analytics::AnalyticsHelper;

// A missing rect counts as unseen, just like one whose object is inactive.
bool IsSeen(const Ref<RectTransform>& rect) { return rect && rect->Object()->IsActiveInScene(); }

void AppendHomeHint(const Ref<RectTransform>& rect, const char* textKey, float delay, const char* event,
                    const char* shownKey = nullptr) {
    const auto manager = OnboardingManager::Instance();
    // Logging and saving wait until the hint is shown, so one that is queued but never reached
    // leaves no trace. The lambda keeps the bare pointers, not the text, so event and shownKey
    // must outlive the queue, as constants do.
    const auto onShow = [event, shownKey] {
        AnalyticsHelper::LogWithAccumulatedCount(event);
        if (!shownKey) return;
        Settings::SetInt(shownKey, 1);
        Settings::Flush();
    };
    // The text is looked up now, so a change of language while the hint is waiting does not reach
    // it.
    manager->Append({.rect = rect,
                     .text = Localization::Get(textKey),
                     .pos = OnboardingHint::Above,
                     .delay = delay,
                     .dontNotifyHighlightCallback = true,
                     .onShow = {manager, onShow}});
}

}  // namespace

void OnboardingCosmeticShopBottom::Execute(const Ref<RectTransform>& rect) const {
    if (!IsSeen(rect)) return;
    AppendHomeHint(rect, "new.onboarding.home.cosmetic_shop", 0.25f,
                   AnalyticsHelper::EVENT_TUTORIAL_MISSION_SHOP_SHOWN);
}

void OnboardingMissionBottom::Execute(const Ref<RectTransform>& rect) const {
    if (!IsSeen(rect)) return;
    AppendHomeHint(rect, "new.onboarding.home.mission", 0.25f, AnalyticsHelper::EVENT_TUTORIAL_MISSION_BUTTON_SHOWN);
}

void OnboardingBattleBottom::Execute(const Ref<RectTransform>& rect) const {
    // A visible button gives a delay of 0, a hidden or missing one 0.25.
    AppendHomeHint(rect, "new.onboarding.home.battle", IsSeen(rect) ? 0 : 0.25f,
                   AnalyticsHelper::EVENT_TUTORIAL_BATTLE_BUTTON_SHOWN);
}

void OnboardingDiscoverBottom::Execute(const Ref<RectTransform>& rect) const {
    // The one hint here with a shownKey: the home pref becomes 1 as soon as this hint appears,
    // whether or not the others follow.
    AppendHomeHint(rect, "new.onboarding.home.discovery", 0, AnalyticsHelper::EVENT_TUTORIAL_DISCOVER_BUTTON_SHOWN,
                   OnboardingManager::PREF_ONBOARDING_HOME);
}

namespace {

// A door that is switched off has no button; a tab of the song list, or any other button, will do to look at its hint.
Ref<RectTransform> ButtonOfTab(MergeSceneType tab) {
    for (const auto& button : engine::Scenes::FindAll<home::HomeTabButton>(false))
        if (button->SceneType() == tab) return button->GetComponent<RectTransform>();
    if (const auto filter = engine::Scenes::FindFirst<FilterTab>()) return filter->GetComponent<RectTransform>();
    return engine::Scenes::FindFirst<Button>()->GetComponent<RectTransform>();
}

}  // namespace

DEVELOPER_ENTRY("Hints/Four hints at home", From::Home, [] {
    // Both switches are set before anything is queued, and they stay on afterwards. Showing the
    // discover hint from here also writes the real home pref.
    OnboardingManager::ENABLE_ONBOARDING = true;
    OnboardingManager::SetCanShowOnboarding(true);
    OnboardingDiscoverBottom().Execute(ButtonOfTab(MergeSceneType::DISCOVERY));
    OnboardingBattleBottom().Execute(ButtonOfTab(MergeSceneType::ONLINE));
    OnboardingMissionBottom().Execute(ButtonOfTab(MergeSceneType::QUEST));
    OnboardingCosmeticShopBottom().Execute(ButtonOfTab(MergeSceneType::COSMETIC_SHOP));
});

}  // namespace navigation
