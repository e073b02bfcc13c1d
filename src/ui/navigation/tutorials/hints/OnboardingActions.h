// The hints for four ways in from home. Each is given the element that it explains, and appends one hint above it.
#pragma once
#include "engine/base/Ref.h"
#include "ui/navigation/Room.h"

namespace engine {
class RectTransform;
}

namespace navigation {

class OnboardingAction {
public:
    virtual ~OnboardingAction() = default;
    virtual void Execute(const Ref<RectTransform>& rect) const = 0;
};

class OnboardingCosmeticShopBottom : public OnboardingAction {
public:
    void Execute(const Ref<RectTransform>& rect) const override;  // only for one that is seen
};

class OnboardingMissionBottom : public OnboardingAction {
public:
    void Execute(const Ref<RectTransform>& rect) const override;  // likewise
};

class OnboardingBattleBottom : public OnboardingAction {
public:
    void Execute(const Ref<RectTransform>& rect) const override;
};

class OnboardingDiscoverBottom : public OnboardingAction {
public:
    void Execute(const Ref<RectTransform>& rect) const override;
};

}  // namespace navigation
