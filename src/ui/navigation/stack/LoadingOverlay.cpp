/*
 * Keeps a list of who still wants the player to wait, and shows the overlay's root while that list
 * is not empty. Show, Hide and TimeOut change the list and then call Refresh, which sets the root
 * and its look by the newest showing.
 */
#include "ui/navigation/stack/LoadingOverlay.h"

namespace navigation {

REGISTER_COMPONENT(LoadingSceneState);

void LoadingSceneState::Describe(TypeBuilder<LoadingSceneState>& t) {
    using L = LoadingSceneState;
    t.Base<Component>();
    t.Fields<&L::circleLoading, &L::blurBG, &L::lockBG>();
}

void LoadingSceneState::SetLocked(bool isLocked) {
    if (circleLoading) circleLoading->SetActive(!isLocked);
    if (blurBG) blurBG->SetActive(!isLocked);
    if (lockBG) lockBG->SetActive(isLocked);
}

void LoadingOverlay::SetRoot(const Ref<SceneObject>& newRoot) {
    root = newRoot;
    Refresh();
}

void LoadingOverlay::Show(float timeOut, const Callback<>& onTimeOut, bool isLocked) {
    const int number = ++lastNumber;
    DelayedCall end;
    if (timeOut > 0) end = After(this, timeOut, [this, number, onTimeOut] { TimeOut(number, onTimeOut); });
    showings.push_back({number, end, isLocked});
    Refresh();
}

void LoadingOverlay::Hide(bool all) {
    while (!showings.empty()) {
        showings.back().timeOut.Cancel();
        showings.pop_back();
        if (!all) break;
    }
    Refresh();
}

void LoadingOverlay::TimeOut(int number, const Callback<>& callback) {
    // Found by its number, since it need not be the newest: if 1 runs out while 2 is there, 2
    // stays and so does the overlay.
    std::erase_if(showings, [&](const Showing& one) { return one.number == number; });
    Refresh();
    callback();
}

void LoadingOverlay::Refresh() {
    // Stands before the check of the root, so that onGone comes also where there is no overlay to
    // hide.
    if (!IsShown()) onGone();
    if (!root) return;
    if (IsShown())
        if (const auto state = root->GetInChildren<LoadingSceneState>(true)) state->SetLocked(showings.back().isLocked);
    root->SetActive(IsShown());
}

}  // namespace navigation
