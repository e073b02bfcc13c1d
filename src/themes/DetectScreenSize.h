// Sorts the device into one of three sizes, once a run; ScaleForIPad enlarges controls by that.
#pragma once
#include "app/Singletons.h"
#include "themes/Room.h"

namespace themes {

enum class ScaleScreenType : int { FullHD = 0, Ipad = 1, Promax = 2 };

class DetectScreenSize : public app::MonoSingleton<DetectScreenSize> {
public:
    ScaleScreenType scaleScreenType = ScaleScreenType::FullHD;

    ScaleScreenType GetScreenType() const { return scaleScreenType; }
    static float DeviceDiagonalSizeInInches();
    static ScaleScreenType Classify(Vector2 pixels, float dotsPerInch);

    void OnCreate() override;
    static void Describe(TypeBuilder<DetectScreenSize>& t);
};

class ScaleForIPad : public Component {
public:
    std::vector<Ref<SceneObject>> listScaleObjects;

    void OnEnable() override;
    static void Describe(TypeBuilder<ScaleForIPad>& t);
};

}  // namespace themes
