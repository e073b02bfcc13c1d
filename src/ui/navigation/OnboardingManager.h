// Shows new players where to tap. Stub: there are no hints, so nobody may add one.
#pragma once
#include "ui/navigation/Room.h"

namespace navigation {

class OnboardingManager {
public:
    static bool CanShowOnboarding() { return false; }
};

}  // namespace navigation
