/*
 * Shows a message bubble for a limited time and then fades it out. Setup() and SetMessage() place
 * and fill it, Show() starts the clock, and OnLateFrame() calls Hide() when the time is up. A
 * persistent bubble is only deactivated after its fade and can be shown again; any other is
 * destroyed by Hide().
 */
#include "ui/navigation/widgets/texts/CurrencyTooltip.h"

#include "engine/base/Time.h"
#include "engine/scene/Container.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "player/wallet/CurrencyServiceInstaller.h"
#include "ui/navigation/widgets/effects/UITweener.h"

namespace navigation {

REGISTER_COMPONENT(CurrencyTooltip);

void CurrencyTooltip::Describe(TypeBuilder<CurrencyTooltip>& t) {
    using T = CurrencyTooltip;
    t.Base<Component>();
    t.Fields<&T::_canvasGroup, &T::_tooltipText, &T::_tooltipAnimation, &T::_displayDuration>();
}

// Returns null without a resolver, a wallet config or a template, so callers must check the
// result.
Ref<CurrencyTooltip> CurrencyTooltip::Make(const Ref<Container>& resolver) {
    const auto assets = resolver ? resolver->TryResolve<player::CurrencyServiceAssetConfig>() : nullptr;
    if (!assets || !assets->CurrencyTooltip) return nullptr;
    const auto tooltip = resolver->Instantiate(assets->CurrencyTooltip->Root())->GetComponent<CurrencyTooltip>();
    tooltip->SetPersistent(true);
    return tooltip;
}

void CurrencyTooltip::Setup(const Ref<SceneObject>& parent, TooltipOrientation orientation, Vector2 positionOffset) {
    // Indexed by the value of TooltipOrientation, so the order here must match the enum.
    static constexpr Vector2 Mirrors[] = {{1, -1}, {-1, -1}, {1, 1}, {-1, 1}};
    const auto mirror = WithZ(Mirrors[static_cast<int>(orientation)], 1);
    Object()->SetParent(parent, Keep::Local);
    Object()->SetAsLastSibling();
    GetComponent<RectTransform>()->SetAnchoredPosition(positionOffset);
    Object()->SetLocalScale(mirror);
    // The text gets the same mirror as its parent, and -1 times -1 is 1, so the letters read
    // normally.
    _tooltipText->Object()->SetLocalScale(mirror);  // and back, to be read
}

void CurrencyTooltip::SetMessage(const std::string& message, Color textColor) {
    _tooltipText->SetText(message);
    _tooltipText->color = textColor;
}

void CurrencyTooltip::Show() {
    // A fade still running would go on lowering the alpha and deactivate the bubble at its end.
    fade.Kill();
    _canvasGroup->alpha = 1;
    _displayElapsedTime = 0;
    _isShowing = true;
    Object()->SetActive(true);
    _tooltipAnimation->Restart();
}

void CurrencyTooltip::Hide() {
    if (!_isPersistent) return Destroy(Object());
    // A second call during the fade stops here, so the fade does not start over.
    if (!std::exchange(_isShowing, false)) return;
    fade = FadeTo(_canvasGroup, 0, 0.2f).OnComplete(this, [this] { Object()->SetActive(false); });
}

// What it speaks of is out of sight; a card of a list comes back as another song's.
void CurrencyTooltip::OnDisable() {
    _isShowing = false;
    fade.Kill();
    // If a parent was switched off, the bubble's own active flag is still set. Clearing it keeps
    // the bubble hidden when the parent comes back.
    Object()->SetActive(false);
}

void CurrencyTooltip::OnLateFrame() {
    if (_isShowing && (_displayElapsedTime += Time::Delta()) >= _displayDuration) Hide();
}

}  // namespace navigation
