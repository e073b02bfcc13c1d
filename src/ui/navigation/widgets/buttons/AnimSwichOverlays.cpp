/*
 * Fills lObjAnim before an overlay first slides up and then leaves the movement to
 * AnimSwichTabControll. Once a slide down has listed its items, the same ones come up again, so
 * the rules here apply just to an empty list. Some kinds put a callback of their own in place of
 * the caller's.
 */
#include "ui/navigation/widgets/buttons/AnimSwichOverlays.h"

#include "engine/ui/Layout.h"

namespace navigation {

REGISTER_COMPONENT(AnimSwichAnimated);
REGISTER_COMPONENT(AnimSwichSetting);
REGISTER_COMPONENT(AnimSwichChallenge);
REGISTER_COMPONENT(AnimSwichLeaderBoard);
REGISTER_COMPONENT(AnimSwichLvRanking);

namespace {

void EnableGridOf(const Ref<SceneObject>& rows) {
    if (const auto grid = rows ? rows->GetComponent<GridLayout>() : nullptr) grid->SetEnabled(true);
}

}  // namespace

void AnimSwichAnimated::Describe(TypeBuilder<AnimSwichAnimated>& t) {
    t.Base<AnimSwichTabControll>();
    t.Field<&AnimSwichAnimated::animator>();
}

void AnimSwichAnimated::SwichAnimDown() {
    if (animator) animator->SetTrigger("settinghidedown");
    AnimSwichTabControll::SwichAnimDown();
}

void AnimSwichAnimated::SwichAnimUP(Callback<> callbackChange) {
    if (animator) animator->SetTrigger("settingshowup");
    AnimSwichTabControll::SwichAnimUP(callbackChange);
}

void AnimSwichSetting::Describe(TypeBuilder<AnimSwichSetting>& t) {
    t.Base<AnimSwichAnimated>();
    t.Field<&AnimSwichSetting::lDefaultObj>();
}

void AnimSwichSetting::SwichAnimUP(Callback<>) {
    if (lObjAnim.empty()) lObjAnim = lDefaultObj;
    AnimSwichAnimated::SwichAnimUP();
}

void AnimSwichChallenge::SwichAnimUP(Callback<> callbackChange) {
    if (lObjAnim.empty()) ListWhatWaitsBelow();
    AnimSwichAnimated::SwichAnimUP(callbackChange);
}

void AnimSwichLeaderBoard::Describe(TypeBuilder<AnimSwichLeaderBoard>& t) {
    t.Base<AnimSwichAnimated>();
    t.Field<&AnimSwichLeaderBoard::parentContent>();
}

void AnimSwichLeaderBoard::SwichAnimUP(Callback<> callbackChange) {
    if (lObjAnim.empty()) {
        // At most four rows slide in. The grid is switched on after they arrive, and on this first
        // way the caller's callback is replaced by that step; later ways up pass it on.
        ListWhatWaitsBelow(parentContent, 4);
        callbackChange = {this, [this] { EnableGridOf(parentContent); }};
    }
    AnimSwichAnimated::SwichAnimUP(callbackChange);
}

void AnimSwichLeaderBoard::SwichForceAnimUP() {
    // An empty list makes the next way up count as the first, so the rows are chosen anew.
    lObjAnim.clear();
    SwichAnimUP();
}

void AnimSwichLvRanking::SwichAnimUP(Callback<>) {
    if (lObjAnim.empty()) ListWhatWaitsBelow(Object(), 7);
    // The grid is switched on after each way up, not just the first.
    AnimSwichTabControll::SwichAnimUP({this, [this] { EnableGridOf(Object()); }});
}

}  // namespace navigation
