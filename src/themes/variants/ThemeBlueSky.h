#pragma once
#include "themes/core/ThemeController.h"

namespace themes {

class ThemeBlueSky : public ThemeController {
public:
    Ref<SceneObject> chim;           // from the first star
    Ref<SceneObject> song, botbien;  // from the third

    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeBlueSky>& t);
};

}  // namespace themes
