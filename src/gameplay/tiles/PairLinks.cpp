/*
 * Keeps a list of links, each with a line of its own. The setup of a tile claims a free link once
 * both tiles name each other; OnLateFrame then stretches the line or hides it and frees the link.
 * A new line is made only when no link is free.
 */
#include "gameplay/tiles/PairLinks.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void PairLinks::OnCreate() {
    if (const auto core = GamePlayCore::Instance()) core->OnTile_Setup.Add(this, &PairLinks::OnTileSetup);
}

void PairLinks::OnTileSetup(const Ref<TileBase>& tile) {
    const auto& twin = tile->dual_tile;
    if (!line || !twin || twin->dual_tile != tile) return;  // the second one completes the pair
    const auto isSame = [&](const Link& link) { return link.tile && (link.tile == tile || link.tile == twin); };
    // A pair that already has its link gets no second line when one of its tiles is announced
    // again.
    if (std::ranges::any_of(links, isSame)) return;
    auto free = std::ranges::find_if(links, [](const Link& link) { return !link.tile; });
    if (free == links.end()) free = links.insert(free, {.line = Instantiate(line, Object())});
    free->tile = tile;
    free->twin = twin;
}

// Tiles may still change their lanes, so lines follow them.
void PairLinks::OnLateFrame() {
    for (auto& link : links) {
        if (!link.tile) continue;
        const bool isNeeded = link.IsNeeded();
        link.line->Object()->SetActive(isNeeded);
        // A free link is skipped above, so the line has to be hidden before its tiles are let go.
        isNeeded ? link.Span(flameRadius) : void(link.tile = link.twin = nullptr);
    }
}

bool PairLinks::Link::IsNeeded() const {
    // TileBase::Setup clears dual_tile, so a tile that was taken for another note breaks the pair
    // even if neither was hit.
    return twin && tile->Object()->IsActive() && tile->dual_tile == twin && twin->dual_tile == tile && !tile->isHit &&
           !twin->isHit;
}

void PairLinks::Link::Span(float gapAtFlames) const {
    const auto from = tile->trans->Position(), to = twin->trans->Position();
    // With tiles at x 1 and 3 and a gap of 0.25, the line is 2 - 0.5 = 1.5 wide and centred on 2.
    line->size = {std::abs(to.x - from.x) - 2 * gapAtFlames, line->sprite ? line->sprite->Size().y : 0};
    line->Object()->SetPosition(Vector2{(from.x + to.x) / 2, from.y + tile->tileSizeY / 2});
}

void PairLinks::Describe(TypeBuilder<PairLinks>& t) {
    t.Base<Component>();
    t.Fields<&PairLinks::line, &PairLinks::flameRadius>();
}
REGISTER_COMPONENT(PairLinks);

}  // namespace gameplay
