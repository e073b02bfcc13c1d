/*
 * Builds the moving preview of the shop: a background fitted to the camera, with lane lines, and a
 * sample tile that plays its hit effects. The two parts meet in UGUI_Shop::backgroundScale, which
 * InitWithCamera writes and Resize reads, so the background has to be set up before a tile preview
 * is enabled. From then on a routine drives the tile through a short hit and a long one.
 */
#include "themes/shop/ShopPreviews.h"

#include "app/kit/CorHelpers.h"
#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "themes/shop/UGUI_Shop.h"
#include "ui/navigation/widgets/layout/ScaleToFill.h"

namespace themes {

void PreviewThemeShop::InitWithCamera(const Ref<Camera>& camera) const {
    // The camera comes first, then the default size, then the scaling, as the scale read below is
    // the outcome of these steps.
    _scaleToFill->mainCam = camera;
    _scaleToFill->SetupDefaultSize();
    _scaleToFill->Scale();
    UGUI_Shop::backgroundScale = _scaleToFill->GetCurrentScale().x;
    const float left = leftObj->Position().x, right = rightObj->Position().x;
    // Three lines make four lanes of equal width: between -2 and 2 they stand at -1, 0 and 1.
    for (const float share : {0.25f, 0.5f, 0.75f})
        app::CorHelpers::SetX(Instantiate(linePrefab, linePrefab->Parent()), Lerp(left, right, share));
}

void PreviewThemeShop::Describe(TypeBuilder<PreviewThemeShop>& t) {
    using P = PreviewThemeShop;
    t.Base<Component>();
    t.Fields<&P::_scaleToFill, &P::linePrefab, &P::leftObj, &P::rightObj>();
}
REGISTER_COMPONENT(PreviewThemeShop);

void PreviewTileShop::OnEnable() {
    Resize();
    Play();
}

void PreviewTileShop::Play() {
    // The former run is stopped first, or two routines would move the same effects.
    simulate.Stop();
    simulate = RunRoutine(Simulate());
}

void PreviewTileShop::Resize() {
    const float size = Round(*UGUI_Shop::backgroundScale) + 5;
    Object()->SetLocalScale(Vector3{size, size, 0});
    // The exchange stores the new correction and returns the old one, so parts are scaled by the
    // ratio of the two and repeated calls do not add up. From a stored 1, a size of 120 gives 1.2,
    // and the same size again gives 1.
    const float factor = size / 100 / std::exchange(correction, size / 100);
    for (const auto& part : needCorrectScale) part->SetLocalScale(part->LocalScale() * factor);
    for (const auto& child : Object()->Children()) child->SetLocalScale(Vector3{1.05f, 1.05f, 0});
}

Routine PreviewTileShop::Simulate() {
    SetupShort();
    SetupLong();
    // isLoop is read at the end of a pass, so at least one pass runs, and clearing it lets the
    // current one finish with the long tile reset.
    do {
        co_await Seconds(beforeHit1);
        HitShort();
        co_await Seconds(afterHit1);
        SetupShort();
        co_await NextFrame();
        HitLong();
        co_await NextFrame();
        for (float time = 0; time < tweening;) {
            // Time is added before the update, so the last step reaches the full height exactly.
            // With tweening at 0 the loop is skipped and nothing is divided by zero.
            time += Time::Delta();
            UpdateLongTile(Lerp(flame, height, Clamp01(time / tweening)));
            co_await NextFrame();
        }
        co_await Seconds(afterHit2);
        SetupLong();
    } while (isLoop);
}

void PreviewTileShop::SetupShort() const {
    for (const auto& effect : shortEffects) effect.Setup(nullptr);
}

void PreviewTileShop::SetupLong() const {
    for (const auto& effect : longEffects) effect.Setup(nullptr);
    // The length goes back to its starting value here, or the next pass would begin with the tile
    // at full height.
    UpdateLongTile(flame);
}

void PreviewTileShop::HitShort() const {
    for (const auto& effect : shortEffects) effect.Hit(Object()->Position());
}

void PreviewTileShop::HitLong() const {
    for (const auto& effect : longEffects) effect.Hit(Object()->Position());
}

// The sprite's height and the followers' position change together, which keeps the followers at
// the end of the long tile.
void PreviewTileShop::UpdateLongTile(float y) const {
    if (spriteEffect) spriteEffect->size.y = y;
    for (const auto& follower : followEffects) follower->SetLocalPosition(Vector3{0, y, 0});
}

void PreviewTileShop::Describe(TypeBuilder<PreviewTileShop>& t) {
    using P = PreviewTileShop;
    t.Base<Component>();
    t.Fields<&P::shortEffects, &P::longEffects, &P::spriteEffect, &P::followEffects, &P::needCorrectScale,
             &P::beforeHit1, &P::afterHit1, &P::afterHit2, &P::tweening, &P::flame, &P::height, &P::isLoop>();
}
REGISTER_COMPONENT(PreviewTileShop);

}  // namespace themes
