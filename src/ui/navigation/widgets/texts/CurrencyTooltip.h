// A small bubble beside what it speaks of: the coin widget, or a price that cannot be paid. It goes by itself.
#pragma once
#include "engine/base/Color.h"
#include "engine/motion/Tween.h"
#include "ui/navigation/Room.h"

namespace engine {
class CanvasGroup;
class Container;
class Label;
}  // namespace engine

namespace navigation {

class UITweener;

// Where it lies, seen from its parent, and to which side it reaches.
enum class TooltipOrientation : int { TopToLeft = 0, TopToRight = 1, BottomToLeft = 2, BottomToRight = 3 };

class CurrencyTooltip : public Component {
public:
    // A persistent one from the wallet's template; none where there is no wallet.
    static Ref<CurrencyTooltip> Make(const Ref<Container>& resolver);

    const Ref<SceneObject>& ParentObject() const { return Object()->Parent(); }
    void Setup(const Ref<SceneObject>& parent, TooltipOrientation orientation, Vector2 positionOffset = {});
    void SetMessage(const std::string& message, Color textColor);
    void Show();
    void Hide();  // destroys one that is not persistent
    bool IsShowing() const { return _isShowing; }
    void SetPersistent(bool isPersistent) { _isPersistent = isPersistent; }

    void OnCreate() override { Object()->SetActive(false); }
    void OnDisable() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<CurrencyTooltip>& t);

private:
    Ref<CanvasGroup> _canvasGroup;
    Ref<Label> _tooltipText;
    Ref<UITweener> _tooltipAnimation;
    float _displayDuration = 2;  // seconds

    bool _isShowing = false;
    bool _isPersistent = false;
    float _displayElapsedTime = 0;
    Tween fade;
};

}  // namespace navigation
