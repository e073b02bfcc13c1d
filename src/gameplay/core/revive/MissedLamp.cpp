#include "gameplay/core/revive/MissedLamp.h"

#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

namespace {

constexpr int BeforeTheWater = 19;

}  // namespace

void MissedLamp::OnCreate() {
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    core->OnGameEndTileGoOutOfScreen.Add(this, &MissedLamp::Redden);
    core->OnContinueGame.Add(this, &MissedLamp::Heal);
    core->OnEndGame.Add(this, &MissedLamp::Heal);
    core->OnGameStart.Add(this, [this](int) { Heal(); });
}

void MissedLamp::Redden(const Ref<TileBase>& missed) {
    Heal();
    for (const auto& tile : {missed, missed->dual_tile}) {
        if (!tile || tile->isHit) continue;
        for (const auto& renderer : tile->Object()->GetAllInChildren<Renderer>()) {
            Part part{.renderer = renderer, .order = renderer->sortingOrder};
            renderer->sortingOrder += BeforeTheWater;
            if (const auto sprite = renderer.As<SpriteRenderer>())
                sprite->color = color.WithAlpha(std::exchange(part.color, sprite->color).a);
            parts.push_back(part);
        }
    }
}

void MissedLamp::Heal() {
    for (const auto& part : std::exchange(parts, {})) {
        if (!part.renderer) continue;
        part.renderer->sortingOrder = part.order;
        if (const auto sprite = part.renderer.As<SpriteRenderer>())
            sprite->color = part.color.WithAlpha(sprite->color.a);
    }
}

void MissedLamp::Describe(TypeBuilder<MissedLamp>& t) {
    t.Base<Component>();
    t.Field<&MissedLamp::color>();
}
REGISTER_COMPONENT(MissedLamp);

}  // namespace gameplay
