/*
 * Derives a size class from the shape of the screen and its diagonal in inches, and sets the scale
 * of listed objects by it. DetectScreenSize measures once when it is created and stays alive
 * across scenes; ScaleForIPad reads the stored class whenever it is enabled.
 */
#include "themes/DetectScreenSize.h"

#include "engine/draw/Screen.h"
#include "engine/draw/ScreenDensity.h"

namespace themes {

namespace {

Vector2 ScreenPixels() { return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}; }
float Inches(Vector2 pixels, float dotsPerInch) {
    // An unknown density gives 0 inches, which fails both size limits in Classify and so ends as
    // FullHD.
    return dotsPerInch > 0 ? std::hypot(pixels.x, pixels.y) / dotsPerInch : 0;
}

}  // namespace

float DetectScreenSize::DeviceDiagonalSizeInInches() { return Inches(ScreenPixels(), ScreenDotsPerInch()); }

// Longer side over shorter, so orientation does not matter. 1920x1080 is 1.78 and FullHD at any
// size. 2048x1536 at 264 dots per inch is 1.33 and 2560 / 264 = 9.7 inches, so Ipad. Ratios
// between 1.8 and 2 are also judged by the last line.
ScaleScreenType DetectScreenSize::Classify(Vector2 pixels, float dotsPerInch) {
    const float ratio = std::max(pixels.x, pixels.y) / std::min(pixels.x, pixels.y);
    const float inches = Inches(pixels, dotsPerInch);
    if (ratio >= 1.7f && ratio <= 1.8f) return ScaleScreenType::FullHD;
    if (ratio >= 2) return inches >= 6 ? ScaleScreenType::Promax : ScaleScreenType::FullHD;
    return inches > 6.5f ? ScaleScreenType::Ipad : ScaleScreenType::FullHD;
}

void DetectScreenSize::OnCreate() {
    Scenes::KeepAcrossScenes(Object());
    scaleScreenType = Classify(ScreenPixels(), ScreenDotsPerInch());
}

void DetectScreenSize::Describe(TypeBuilder<DetectScreenSize>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(DetectScreenSize);

void ScaleForIPad::OnEnable() {
    // Indexed by the value of ScaleScreenType, so the order must follow the enum: FullHD 1.27,
    // Ipad 1.7, Promax 1.05. The scale is set, not multiplied, so enabling again does not add up.
    constexpr float factors[] = {1.27f, 1.7f, 1.05f};
    const auto type = static_cast<std::size_t>(DetectScreenSize::Instance()->GetScreenType());
    const float factor = type < std::size(factors) ? factors[type] : 1;
    for (const auto& object : listScaleObjects)
        if (object) object->SetLocalScale(Vector3{factor, factor, 1});
}

void ScaleForIPad::Describe(TypeBuilder<ScaleForIPad>& t) {
    t.Base<Component>();
    t.Field<&ScaleForIPad::listScaleObjects>();
}
REGISTER_COMPONENT(ScaleForIPad);

}  // namespace themes
