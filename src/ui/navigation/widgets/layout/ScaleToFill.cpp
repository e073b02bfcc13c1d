/*
 * Scales an object so that its pictures fit what a camera sees, and does so again when that view
 * changes. SetupDefaultSize records the pictures' joint size together with the object's scale at
 * that moment; Scale works from this pair and not from the current scale, so it can run repeatedly
 * without drift. A completed run raises OnSizeChanged, on which ScaleEffectFlowScaleFill
 * multiplies the scales of its effects.
 */
#include "ui/navigation/widgets/layout/ScaleToFill.h"

#include "app/LogV2.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"

namespace navigation {

REGISTER_COMPONENT(ScaleToFill);
REGISTER_COMPONENT(ScaleEffectFlowScaleFill);

void Describe(EnumBuilder<ScaleToFillRule>& e) {
    using enum ScaleToFillRule;
    e.Values<Default, FollowScaleX, FollowXFillYUp, FitXY>();
}

void ScaleToFill::Describe(TypeBuilder<ScaleToFill>& t) {
    using S = ScaleToFill;
    t.Base<Component>();
    t.Fields<&S::mainCam, &S::spriteRenderers, &S::scaleRule>();
    t.Operations<&S::SetupDefaultSize, &S::Scale>();
}

namespace {

// A little more than is seen, or its edge would shimmer.
Vector2 ViewPort(const Camera& camera) {
    // orthographicSize is half the height: 10 with an aspect of 0.75 gives 15.1 by 20.1.
    return 2 * camera.orthographicSize * Vector2{camera.Aspect(), 1} + Vector2{0.1f, 0.1f};
}

}  // namespace

void ScaleToFill::OnStart() { RunRoutine(FitAtStart()); }

Routine ScaleToFill::FitAtStart() {
    SetupDefaultSize();
    co_await FrameEnd();
    Scale();
}

void ScaleToFill::OnFrame() {
    // sizeViewPort is zero until Scale has run with a camera, so frames before that do nothing.
    if (mainCam && sizeViewPort != Vector2::Zero && sizeViewPort != ViewPort(*mainCam)) Scale();
}

void ScaleToFill::SetupDefaultSize() {
    std::erase(spriteRenderers, nullptr);
    if (spriteRenderers.empty())
        return app::LogV2::LogError("SetupDefaultSize() should assign some background spriterenderer to array first");
    auto area = spriteRenderers.front()->Bounds();
    for (const auto& picture : spriteRenderers) area = area.Union(picture->Bounds());
    const auto z = static_cast<float>(spriteRenderers.front()->Object()->Z());
    min = WithZ(area.Min(), z);
    max = WithZ(area.Max(), z);
    size = area.Size();
    trans = Object();
    // Belongs to the size taken above, as Scale divides one by the other: a scale of 2 at a width
    // of 21.6 stands for 10.8 unscaled.
    originalScale = trans->LocalScale();
}

void ScaleToFill::Scale() {
    if (!mainCam) return;
    if (!trans) SetupDefaultSize();
    const auto view = mainCam->WorldBounds();
    minCam = WithZ(view.Min(), 0);
    maxCam = WithZ(view.Max(), 0);
    sizeViewPort = ViewPort(*mainCam);
    if (!trans || Dot(size, size) < 1e-10f) return;

    const float wide = originalScale.x * sizeViewPort.x / size.x;
    const float high = originalScale.y * sizeViewPort.y / size.y;
    switch (scaleRule) {
        case ScaleToFillRule::Default:
            trans->SetLocalScale(std::max(wide, high));
            break;
        case ScaleToFillRule::FollowScaleX:
            // In a view of 8.1 by 20.1, pictures drawn 10.8 by 23.4 become 17.55 high. Half of the
            // missing 2.55 is the depth, 1.275; pictures higher than the view give 0.
            LowerTo(std::max(sizeViewPort.y - wide * size.y / originalScale.y, 0.0f) / 2);
            trans->SetLocalScale(wide);
            break;
        case ScaleToFillRule::FollowXFillYUp:
            trans->SetLocalScale(Vector3{wide, originalScale.y, wide});
            break;
        case ScaleToFillRule::FitXY:
            trans->SetLocalScale(Vector3{wide, high, wide});
            break;
    }
    // Listeners read the new scale back from the object, so it has to be set before this.
    OnSizeChanged.Raise();
    if (!spriteRenderers.empty() && spriteRenderers.front())
        bounds = WithZ(spriteRenderers.front()->Bounds().Size(), 0);
}

void ScaleToFill::LowerTo(float depth) {
    if (depth == lowered) return;
    for (const auto& picture : spriteRenderers) {
        const auto place = picture->Object()->LocalPosition();
        // The former depth is taken back first, so depths do not add up: going from 1.275 to 0
        // raises the picture by 1.275.
        picture->Object()->SetLocalPosition(Vector3{place.x, place.y + lowered - depth, 0});
    }
    lowered = depth;
}

// ---- what follows it

void ScaleEffectFlowScaleFill::Describe(TypeBuilder<ScaleEffectFlowScaleFill>& t) {
    using S = ScaleEffectFlowScaleFill;
    t.Base<Component>();
    t.Fields<&S::target, &S::scales>();
}

void ScaleEffectFlowScaleFill::OnCreate() {
    if (target) target->OnSizeChanged.Add(this, &ScaleEffectFlowScaleFill::Follow);
}

// Each change comes on top of the ones before.
void ScaleEffectFlowScaleFill::Follow() {
    const auto factor = target->GetCurrentScale();
    // The background's y goes into the effect's z: a factor of (2, 4) turns a scale of 3 into (6,
    // 1, 12).
    for (const auto& effect : scales) {
        if (!effect) continue;
        const auto scale = effect->LocalScale();
        effect->SetLocalScale(Vector3{factor.x * scale.x, 1, factor.y * scale.z});
    }
}

}  // namespace navigation
