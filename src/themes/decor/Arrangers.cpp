/*
 * Places decorations from fields set in the scene: objects go to the edges of what a camera sees,
 * and copies of a sprite go into a column. The aligner settles on a camera at the start and then
 * computes places afresh whenever the board raises OnLaneSizeCalculated. The arranger builds its
 * column anew at each call, so calls don't add up.
 */
#include "themes/decor/Arrangers.h"

#include "app/LogV2.h"
#include "app/kit/CorHelpers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"

namespace themes {

void Describe(EnumBuilder<ScreenEdge>& e) {
    e.Values<ScreenEdge::Top, ScreenEdge::Bottom, ScreenEdge::Left, ScreenEdge::Right>();
}

void AlignedObject::Describe(TypeBuilder<AlignedObject>& t) {
    t.Fields<&AlignedObject::target, &AlignedObject::edge, &AlignedObject::offset>();
}

void ScreenEdgeAligner::OnStart() {
    if (const auto core = gameplay::GamePlayCore::Instance()) {
        if (!targetCamera) targetCamera = core->cam;
        core->OnLaneSizeCalculated.Add(this, &ScreenEdgeAligner::AlignAll);
    }
    AlignAll();
}

void ScreenEdgeAligner::AlignAll() {
    // The main camera is looked up at each call and not kept, so a later one is followed.
    const auto camera = targetCamera ? targetCamera : Camera::Main();
    if (!camera) return;
    const Vector2 low = camera->WorldBounds().Min(), high = camera->WorldBounds().Max();
    for (const auto& [target, edge, offset] : objects) {
        if (!target) continue;
        // With bounds from -5 to 5 in y, an offset of 1 gives 4 at the top and -4 at the bottom.
        if (edge == ScreenEdge::Top) app::CorHelpers::SetY(target, high.y - offset);
        if (edge == ScreenEdge::Bottom) app::CorHelpers::SetY(target, low.y + offset);
        if (edge == ScreenEdge::Left) app::CorHelpers::SetX(target, low.x + offset);
        if (edge == ScreenEdge::Right) app::CorHelpers::SetX(target, high.x - offset);
    }
}

void ScreenEdgeAligner::Describe(TypeBuilder<ScreenEdgeAligner>& t) {
    t.Base<Component>();
    t.Fields<&ScreenEdgeAligner::targetCamera, &ScreenEdgeAligner::objects>();
}
REGISTER_COMPONENT(ScreenEdgeAligner);

void SpriteArranger::Arrange() {
    if (!spriteTemplate) return app::LogV2::LogWarning("[SpriteArranger] The sprite template is not assigned.");
    // All children go, also those that were not made here.
    for (const auto& child : Object()->Children()) Destroy(child);
    for (int i = 0; i < count; ++i) {
        const auto copy = Instantiate(spriteTemplate, Object());
        copy->drawMode = SpriteDrawMode::Sliced;
        copy->size = spriteSize;
        copy->Object()->SetName(Format("Sprite_{0:D2}", i));
        // Steps above the middle: a count of 3 gives 1, 0, -1, and a count of 4 gives 1.5, 0.5,
        // -0.5, -1.5.
        const float above = static_cast<float>(count - 1) / 2 - static_cast<float>(i);
        copy->Object()->SetLocalPosition(Vector3{0, (spriteSize.y + spacing) * above, 0});
    }
    app::LogV2::Log(Format("[SpriteArranger] Arranged {0} vertical sprites (Sliced Mode).", count));
}

void SpriteArranger::Describe(TypeBuilder<SpriteArranger>& t) {
    using S = SpriteArranger;
    t.Base<Component>();
    t.Fields<&S::spacing, &S::count, &S::spriteSize, &S::spriteTemplate>();
}
REGISTER_COMPONENT(SpriteArranger);

}  // namespace themes
