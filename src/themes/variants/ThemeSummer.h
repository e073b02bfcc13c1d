#pragma once
#include "themes/variants/ThemeWithLoop.h"

namespace themes {

class CloudsMove;

class ThemeSummer : public ThemeWithLoop {
public:
    Ref<ClipPlayer> ballAnm;  // from the first star, when the clouds hurry, too
    std::vector<Ref<CloudsMove>> clouds;
    float speed_1_star_clouds = 15;    // seconds for a crossing
    Ref<SceneObject> chim;             // from the second
    Color colorClouds = Color::White;  // from the third

    void OnChangeActionPhase(const app::Message& message) override;
    static void Describe(TypeBuilder<ThemeSummer>& t);
};

}  // namespace themes
