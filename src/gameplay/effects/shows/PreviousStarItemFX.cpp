/*
 * Lights one star or crown by scaling its picture to full size and, at the moment it lands, sets
 * off a shockwave and a sound. The landing is read from the scale at each step of the tween, not
 * from its end, and hasLanded lets it count once for each activation.
 */
#include "gameplay/effects/shows/PreviousStarItemFX.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/motion/After.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

namespace {

constexpr float LandingOvershoot = 4;
constexpr float LandingSoundSeconds = 0.3f;

}  // namespace

void PreviousStarItemFX::OnStart() {
    _activeImage->sprite = _activeSprite;
    _backgroundImage->sprite = _backgroundSprite;
    _shockwave = Instantiate(_shockwaveTemplate, Object());
}

bool PreviousStarItemFX::IsLit() const { return _activeImage->Object()->IsActive(); }

void PreviousStarItemFX::ActivateAndTween(bool isLastItem) {
    _isLastItem = isLastItem;
    hasLanded = false;
    const auto picture = _activeImage->Object();
    picture->SetActive(true);
    picture->SetLocalScale(_initialScale);
    // The Back curves are recognised by their place in the Ease order, and only they are given an
    // overshoot.
    const bool overshoots = _easeType >= Ease::InBack && _easeType <= Ease::InOutBack;
    ScaleTo(picture, 1, _duration)
        .With(_easeType, overshoots ? LandingOvershoot : 0)
        .OnStep(this, &PreviousStarItemFX::OnTweenStep);
}

void PreviousStarItemFX::OnTweenStep() {
    // The picture has landed once its scale is no longer above 1. With steps of 2, 1.4 and 0.95
    // that is the third; the swing back to 1 is then ignored.
    if (hasLanded || _activeImage->Object()->LocalScale().x > 1 || !IsActiveAndEnabled()) return;
    hasLanded = true;
    if (_shockwave) _shockwave->Play();
    const auto audio = songs::AudioEffectManager::Instance();
    const int index = Object()->SiblingIndex();
    audio->PlayActionPhaseStarsCrowns(index);
    // The sound of each item but the last is cut after 0.3 seconds, so that the last can ring out.
    // The timer belongs to the audio manager and captures only that and the index, so it needs
    // nothing of this item.
    if (!_isLastItem) After(audio, LandingSoundSeconds, [audio, index] { audio->StopActionPhaseStarsCrowns(index); });
}

void PreviousStarItemFX::Describe(TypeBuilder<PreviousStarItemFX>& t) {
    using P = PreviousStarItemFX;
    t.Base<Component>();
    t.Fields<&P::_activeImage, &P::_backgroundImage, &P::_activeSprite, &P::_backgroundSprite, &P::_shockwaveTemplate,
             &P::_duration, &P::_initialScale, &P::_easeType>();
}
REGISTER_COMPONENT(PreviousStarItemFX);

}  // namespace gameplay
