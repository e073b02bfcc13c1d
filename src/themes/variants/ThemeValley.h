#pragma once
#include "themes/core/ThemeController.h"

namespace themes {

class ThemeValley : public ThemeController {
public:
    Ref<SceneObject> effectLacay;  // from the first star
    Ref<SceneObject> effectChim;   // from the third

    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeValley>& t);
};

}  // namespace themes
