/*
 * Keeps one background of a pool in view and changes it when a MoodChange message or a
 * ReplaySignal arrives. OnMoodChange either snaps through ForceSetBackground or starts the Switch
 * routine through SwitchToBackground. The handlers share two fields: currentIndex is the
 * background in place, and switchingTo is the target while a switch runs. ForceSetBackground stops
 * a running switch before it sets both, and OnDisable uses it to finish one at once.
 */
#include "themes/moods/DynamicBackgroundGroup.h"

#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "themes/core/Indexed.h"

namespace themes {

using app::MessageBus;
using app::MessageBusType;

namespace {

bool AreBackgroundsSwitched() { return app::Singleton::FeatureConfig()->SwitchBackgroundAnim.IsEnabled(); }

}  // namespace

void DynamicBackgroundGroup::OnCreate() {
    if (!AreBackgroundsSwitched()) return Object()->SetActive(false);
    // A pool that is already filled, by the fields or by ApplyAssets, is kept. Otherwise the order
    // of the children decides which index each one answers to.
    if (backgroundPool.empty()) backgroundPool = Object()->Children();
    ShowOnly(backgroundPool, currentIndex);
}

void DynamicBackgroundGroup::OnEnable() {
    MessageBus::Subscribe(MessageBusType::MoodChange, {this, &DynamicBackgroundGroup::OnMoodChange});
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &DynamicBackgroundGroup::OnReplay});
}

void DynamicBackgroundGroup::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::MoodChange, {this, &DynamicBackgroundGroup::OnMoodChange});
    if (_signalBus) _signalBus->Unsubscribe<app::ReplaySignal>({this, &DynamicBackgroundGroup::OnReplay});
    // Left set, switchingTo would make SwitchToBackground refuse every switch after the object is
    // enabled again.
    if (switchingTo) ForceSetBackground(*switchingTo);  // its routine ends with the object
}

void DynamicBackgroundGroup::OnMoodChange(const app::Message& message) {
    const auto index = message.data.Get<int>();
    if (!index || !AreBackgroundsSwitched()) return;
    if (std::exchange(isFirstInit, false)) {
        // When the first mood is the background already in place, nothing is touched and its
        // animator does not start over.
        if (*index != currentIndex) ForceSetBackground(*index);
        return;
    }
    // Sent before the switch is tried, so listeners hear of the index even if SwitchToBackground
    // turns it down.
    MessageBus::Announce({MessageBusType::ChangeSprite, *index});
    SwitchToBackground(*index);
}

void DynamicBackgroundGroup::OnReplay(const app::ReplaySignal&) {
    if (!AreBackgroundsSwitched()) return;
    ForceSetBackground(0);
    isFirstInit = true;
}

void DynamicBackgroundGroup::ForceSetBackground(int index) {
    // An index outside the pool changes nothing, and a switch under way goes on.
    if (!HasIndex(backgroundPool, index)) return;
    // The routine has to end first, or it would go on later, hide a background and set
    // currentIndex to its own target.
    switching.Stop();
    switchingTo.reset();
    ShowOnly(backgroundPool, -1);  // so that its animator begins anew
    ShowOnly(backgroundPool, index);
    currentIndex = index;
}

void DynamicBackgroundGroup::SwitchToBackground(int targetIndex) {
    // With three backgrounds and currentIndex 1, targets 1 and 3 are both ignored, the one as
    // already shown, the other as out of range.
    if (HasIndex(backgroundPool, targetIndex) && targetIndex != currentIndex && !switchingTo)
        switching = RunRoutine(Switch(targetIndex));
}

Routine DynamicBackgroundGroup::Switch(int target) {
    // Set ahead of the first wait, while currentIndex changes after the last one, so in between
    // the two fields name the arriving and the leaving background.
    switchingTo = target;
    if (const auto arriving = EntryAt(backgroundPool, target)) {
        arriving->SetActive(true);
        // With animators expected the arriving one goes underneath, whatever newBackgroundOnTop
        // says, so that the leaving one can play out above it.
        Lay(arriving, !expectAnimator && newBackgroundOnTop);
        const auto animator = arriving->GetComponent<Animator>();
        if (expectAnimator && animator && !introTrigger.empty()) animator->SetTrigger(introTrigger);
    }
    const auto leaving = EntryAt(backgroundPool, currentIndex);
    // Without an animator on the leaving background there is no wait, and the switch is complete
    // in one go.
    if (const auto animator = expectAnimator && leaving ? leaving->GetComponent<Animator>() : nullptr) {
        Lay(leaving, true);
        animator->SetTrigger(outroTrigger);
        co_await Frames(2);  // animators answer later in a frame than routines go on
        while (animator && animator->InTransition()) co_await NextFrame();
        // Once the transition is over, the leaving background stays for the length the animator
        // reports, or for one second if that is zero or the animator has gone during the waits.
        co_await Seconds(animator && animator->Length() > 0 ? animator->Length() : 1);
    }
    Show(leaving, false);
    switchingTo.reset();
    currentIndex = target;
}

void DynamicBackgroundGroup::Lay(const Ref<SceneObject>& background, bool onTop) {
    onTop ? background->SetAsLastSibling() : background->SetAsFirstSibling();
    // The order agrees with the place among the siblings: -148 on top, -149 below. A SortingGroup
    // takes precedence, and the sprite's own order is then left alone.
    const int order = onTop ? onTopOrder : defaultOrder;
    if (const auto group = background->GetComponent<SortingGroup>()) return group->SetSortingOrder(order);
    if (const auto picture = background->GetComponent<SpriteRenderer>()) picture->sortingOrder = order;
}

void DynamicBackgroundGroup::ApplyAssets(const std::vector<Asset<Sprite>>& themeBackgroundSprites) {
    const bool isRebuilt = backgroundPool.empty();
    // This is a copy, so adding to backgroundPool in the loop does not disturb the list being
    // walked.
    const auto backgrounds = isRebuilt ? Object()->Children() : backgroundPool;
    // The shorter list sets the limit: with four backgrounds and three sprites, the fourth keeps
    // its picture.
    for (std::size_t i = 0; i < std::min(backgrounds.size(), themeBackgroundSprites.size()); ++i) {
        if (!backgrounds[i] || !themeBackgroundSprites[i]) continue;
        if (isRebuilt) backgroundPool.push_back(backgrounds[i]);
        for (const auto* name : {"BackgroundStatic", "BackgroundTransition"}) {
            const auto part = backgrounds[i]->FindChild(name);
            if (const auto picture = part ? part->GetComponent<SpriteRenderer>() : nullptr)
                picture->sprite = themeBackgroundSprites[i];
        }
    }
}

void DynamicBackgroundGroup::Describe(TypeBuilder<DynamicBackgroundGroup>& t) {
    using G = DynamicBackgroundGroup;
    t.Base<Component>();
    t.Fields<&G::backgroundPool, &G::expectAnimator, &G::outroTrigger, &G::introTrigger, &G::newBackgroundOnTop>();
    t.InjectOptional<&G::_signalBus>();
}
REGISTER_COMPONENT(DynamicBackgroundGroup);

}  // namespace themes
