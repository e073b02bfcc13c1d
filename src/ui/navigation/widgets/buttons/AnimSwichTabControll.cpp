/*
 * Slides the items of a tab out and in, sideways or down and up, one shortly after another.
 * Sideways, SwichAnimDown and SwichAnimUP first call Begin, which stops the slide before and gives
 * the new one a number. The task then waits a frame, gives up if a newer number exists, and starts
 * a tween for each item in lObjAnim. That list stays after a way out, so the same items come back.
 * The end of the last tween clears the running flags, which are shared through
 * StateSwichAnimControl.
 */
#include "ui/navigation/widgets/buttons/AnimSwichTabControll.h"

#include "engine/motion/ObjectTweens.h"
#include "engine/ui/ScrollView.h"
#include "ui/songs/legacy/SongPack.h"

namespace navigation {

REGISTER_COMPONENT(AnimSwichTabControll);

void AnimSwichTabControll::Describe(TypeBuilder<AnimSwichTabControll>& t) {
    using A = AnimSwichTabControll;
    t.Base<Component>();
    t.Fields<&A::tabtype, &A::scrollView, &A::objTop, &A::objBot, &A::objTest, &A::dragObj, &A::lObjAnimBase,
             &A::duration, &A::delayStep>();
    t.Operations<&A::OpenSetting, &A::Test>();
}

void AnimSwichTabControll::OnCreate() {
    if (!scrollView && Object()->Parent()) scrollView = Object()->Parent()->GetComponent<ScrollView>();
}

void AnimSwichTabControll::OnStart() {
    if (tabtype == MergeSceneType::SOCIAL && objTest)
        objTest->SetLocalPosition(Vector2{Aside, objTest->LocalPosition().y});
}

void AnimSwichTabControll::SetInPlace(bool isInPlace) {
    activeInScene = StateSwichAnimControl::Instance()->activeInScene = isInPlace;
    Show(dragObj, isInPlace);
}

// Clears the flags of the slide that is stopped, so a caller sets its own flag after this. The
// number returned lets a task see after its wait whether it is still the newest.
int AnimSwichTabControll::Begin(bool leavesPlace) {
    if (leavesPlace) SetInPlace(false);
    for (const auto& tween : std::exchange(tweens, {})) tween.Kill();
    if (running) {  // the end of what was stopped would have said so
        const auto state = StateSwichAnimControl::Instance();
        state->docRunning = state->ngangRunning = false;
    }
    if (scrollView) scrollView->StopMovement();
    running = true;
    return ++orders;
}

void AnimSwichTabControll::List(bool isVertical, bool countsPacks) {
    constexpr float PlainCell = 325;
    const bool isSongList = tabtype == MergeSceneType::SONGLIST;
    lObjAnim = lObjAnimBase;
    std::erase_if(lObjAnim, [&](const Ref<SceneObject>& item) { return !item || (isVertical && !item->IsActive()); });
    // Sideways, the items of lObjAnimBase keep their given order and the sort touches only the
    // children found below. Vertically it covers the whole list.
    const auto sortedFrom = isVertical ? 0 : std::ssize(lObjAnim);
    if (objTop && objBot)
        for (const auto& child : Object()->Children()) {
            if (!child->IsActive() || std::ranges::count(lObjAnim, child)) continue;
            float top = objTop->Position().y;
            if (const auto pack = child->GetComponent<songcards::SongPack>(); pack && isSongList && countsPacks)
                top += (pack->_size - PlainCell) * Object()->Scale().y;
            if (const float y = child->Position().y; y > objBot->Position().y && y < top) lObjAnim.push_back(child);
        }
    if (isSongList)
        std::ranges::stable_sort(lObjAnim.begin() + sortedFrom, lObjAnim.end(), {},
                                 [](const Ref<SceneObject>& item) { return -item->Position().y; });
}

void AnimSwichTabControll::ListWhatWaitsBelow(const Ref<SceneObject>& rows, int mostRows) {
    // Adds to lObjAnim without clearing it, so callers come here with an empty list.
    for (const auto& item : lObjAnimBase)
        if (item && item->IsActive() && objBot && item->Position().y < objBot->Position().y) lObjAnim.push_back(item);
    if (!rows) return;
    for (const auto& row : rows->Children()) {
        // Rows skipped here do not use up mostRows, as the count goes down only for a row that
        // gets this far.
        if (!row->IsActive() || row == objTop || row == objBot || std::ranges::count(lObjAnim, row)) continue;
        if (mostRows-- > 0) lObjAnim.push_back(row);
    }
}

// ---- sideways

Tween AnimSwichTabControll::MoveX(const Ref<SceneObject>& item, float x) {
    // Moves x alone, in whole units, and reads y afresh at each step.
    return TweenTo(
        item, x, duration, [](const SceneObject& o) { return o.LocalPosition().x; },
        [](SceneObject& o, float to) { o.SetLocalPosition(Vector2{std::round(to), o.LocalPosition().y}); });
}

void AnimSwichTabControll::Sideways(float xNext, const Ref<SceneObject>& tranParent, bool isRight) {
    // An xNext of 0 means coming in, anything else leaving. Coming in with isRight off is the one
    // case that does not give up the place first.
    const int order = Begin(xNext != 0 || isRight);
    StateSwichAnimControl::Instance()->ngangRunning = true;
    if (tranParent) tranParent->SetLocalPosition(Vector3{});
    // Else they would be seen in place for the one frame before they set out.
    if (xNext == 0)
        for (const auto& item : lObjAnimBase)
            if (item) item->SetLocalPosition(Vector2{isRight ? -Aside : Aside, item->LocalPosition().y});
    RunSideways(xNext, isRight, order);
}

Task<> AnimSwichTabControll::RunSideways(float xNext, bool isRight, int order) {
    co_await NextFrame(LifeToken());
    if (order != orders) co_return;
    const bool comes = xNext == 0;
    std::erase(lObjAnim, nullptr);
    // On the way in the list of what went out is used again; leaving always makes a new one.
    if (lObjAnim.empty() || !comes) List(false, !isRight);
    if (comes && (isRight || !objTop || objTop->LocalPosition().x == 0)) {
        for (const auto& item : lObjAnim)
            item->SetLocalPosition(Vector3{isRight ? -Aside : Aside, item->LocalPosition().y, 0});
        if (!isRight && tabtype == MergeSceneType::SOCIAL && objTest && objTest->LocalPosition().x != 0)
            objTest->SetLocalPosition(Vector3{});
    }
    const int count = static_cast<int>(lObjAnim.size());
    // With three items, a delayStep of 0.1 and isRight off, items come in after 0.25, 0.35 and
    // 0.45 seconds. With isRight on the last item goes first, after 0.15.
    for (int turn = 0; turn < count; ++turn)
        tweens.push_back(MoveX(lObjAnim[isRight ? count - 1 - turn : turn], xNext)
                             .Delay((comes ? 0.15f : 0) + delayStep * static_cast<float>(isRight ? turn : turn + 1)));
    const auto arrive = [this, comes] {
        running = StateSwichAnimControl::Instance()->ngangRunning = false;
        if (!comes) return;
        SetInPlace(true);
        finishActiveInScene.Raise();
    };
    // Without a tween nothing would call arrive, and the running flags would stay on.
    if (tweens.empty()) co_return arrive();
    // The tween added last has the longest delay and the same duration as the others, so its end
    // is the end of the slide.
    tweens.back().OnComplete(this, arrive);
}

void AnimSwichTabControll::Test() {
    // Not kept in tweens, so Begin does not stop it.
    if (objTest) MoveX(objTest, -Aside).Delay(delayStep);
}

// ---- down and up

void AnimSwichTabControll::SwichAnimDown() { RunVertical(false, {}, Begin(true)); }
void AnimSwichTabControll::SwichAnimUP(Callback<> callbackChange) { RunVertical(true, callbackChange, Begin(true)); }

Task<> AnimSwichTabControll::RunVertical(bool isUp, Callback<> callbackChange, int order) {
    // Set before the wait, so that others see the slide from the moment it is ordered.
    StateSwichAnimControl::Instance()->docRunning = true;
    co_await NextFrame(LifeToken());
    if (order != orders) co_return;
    // The way up makes no list: it takes what went down, or what an overlay has put there.
    if (!isUp) List(true, false);
    std::erase(lObjAnim, nullptr);
    const int count = static_cast<int>(lObjAnim.size());
    for (int turn = 0; turn < count; ++turn) {
        // Down goes from the last item to the first, beginning at once. Up goes in list order, and
        // its first item waits one delayStep.
        const auto& item = lObjAnim[isUp ? turn : count - 1 - turn];
        tweens.push_back(MoveLocalYTo(item, item->LocalPosition().y + (isUp ? Below : -Below), duration)
                             .Delay(delayStep * static_cast<float>(isUp ? turn + 1 : turn)));
    }
    const auto arrive = [this, isUp, callbackChange] {
        running = StateSwichAnimControl::Instance()->docRunning = false;
        if (!isUp) return;
        // The tab is marked as in place before the callback and the event, so both find it active.
        SetInPlace(true);
        callbackChange();
        finishActiveInScene.Raise();
    };
    if (tweens.empty()) co_return arrive();
    tweens.back().OnComplete(this, arrive);
}

}  // namespace navigation
