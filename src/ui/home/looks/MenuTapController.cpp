/*
 * Watches the touches in each frame and answers a new one with a sound and a ring taken from a
 * pool. Only the first touch in the list counts, so a second finger put down while the first still
 * rests gets no answer.
 */
#include "ui/home/looks/MenuTapController.h"

#include "engine/motion/After.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Touches.h"
#include "songs/audio/AudioEffectManager.h"

namespace home {

using songs::AudioEffectManager;

REGISTER_COMPONENT(MenuTapController);

void MenuTapController::Describe(TypeBuilder<MenuTapController>& t) {
    using M = MenuTapController;
    t.Base<Component>();
    t.Fields<&M::_tapEffectPref, &M::_touchCamera, &M::_effectScale>();
}

void MenuTapController::OnFrame() {
    if (Touches::Count() > 0 && Touches::All().front().phase == TouchPhase::Began)
        HandleTap(Touches::All().front().position);
}

void MenuTapController::HandleTap(Vector2 pixels) {
    for (const auto& rect : Object()->Parent()->GetAllInChildren<RectTransform>())
        if (rect->Object()->Tag() == "NavigationIcon" && rect->ContainsScreenPoint(pixels, _touchCamera)) return;
    AudioEffectManager::Instance()->PlayButtonClickSound();
    // The pool holds idle rings alone. A ring is out for one second, so three taps within a second
    // need three objects, which later taps then use again.
    if (_tapEffectPool.empty()) _tapEffectPool.push_back(Instantiate(_tapEffectPref, Object()));
    const auto effect = _tapEffectPool.front();
    _tapEffectPool.erase(_tapEffectPool.begin());
    effect->SetActive(true);
    effect->SetPosition(_touchCamera->ScreenToWorld(WithZ(pixels, 0)).XY());
    effect->SetLocalScale(_effectScale);
    After(this, 1, [this, effect] {
        effect->SetActive(false);
        _tapEffectPool.push_back(effect);
    });
}

}  // namespace home
