/*
 * Switches a canvas group's alpha and touch flags together, at once or with a fade, and the
 * object's active state if asked. Both toggles kill the group's running tweens, so the latest call
 * wins.
 */
#include "ui/navigation/widgets/layout/CanvasGroupController.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/RectTransform.h"

namespace navigation {

REGISTER_COMPONENT(CanvasGroupController);

void CanvasGroupController::OnEnable() {
    if (mCanvasGroup) return;
    mCanvasGroup = GetComponent<CanvasGroup>();
    mRectTransform = GetComponent<RectTransform>();
}

void CanvasGroupController::ToggleOnOff(bool isON, bool affectGameObj) {
    if (!mCanvasGroup) return;
    KillTweens(mCanvasGroup);
    mCanvasGroup->alpha = isON ? 1 : 0;
    mCanvasGroup->interactable = mCanvasGroup->blocksRaycasts = isON;
    if (affectGameObj) Object()->SetActive(isON);
}

void CanvasGroupController::ToggleFadeOnOff(bool isON, float timer, bool affectGameObj) {
    if (!mCanvasGroup) return;
    mCanvasGroup->interactable = mCanvasGroup->blocksRaycasts = isON;
    // An earlier fade out would otherwise reach its end and switch the object off after this call
    // to show it.
    KillTweens(mCanvasGroup);
    if (isON && affectGameObj) Object()->SetActive(true);  // or nobody would see it come
    FadeTo(mCanvasGroup, isON ? 1 : 0, timer).OnComplete(this, [=, this] {
        if (affectGameObj) Object()->SetActive(isON);
    });
}

// Goes by the touch flag and not the alpha, so it is true from the start of a fade in and false
// from the start of a fade out.
bool CanvasGroupController::isON() const { return mCanvasGroup && mCanvasGroup->interactable; }
bool CanvasGroupController::isVisible() const { return mCanvasGroup && mCanvasGroup->alpha > 0; }
float CanvasGroupController::CanvasWidth() const { return mRectTransform ? mRectTransform->Width() : 0; }

}  // namespace navigation
