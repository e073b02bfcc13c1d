/*
 * Shows on the board where the song was lost and takes that back again. Redden saves the sorting
 * order and, for sprites, the colour of each part of the missed tile and its pair, and the colours
 * of the other active tiles, which a short tween then darkens. Heal puts everything back from
 * those lists, so whatever is changed has to be stored there first.
 */
#include "gameplay/core/revive/MissedLamp.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/flick/TileFlick.h"
#include "gameplay/tiles/long/TileLongDefault.h"
#include "gameplay/tiles/short/TileShort.h"

namespace gameplay {

namespace {

constexpr int BeforeTheWater = 19;
constexpr float ToTheScore = 12;  // the height of one that reaches up there from the line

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
    // Clears an earlier loss first, or the raised order would be saved as the true one: 5 would
    // become 24, and then 43.
    Heal();
    for (const auto& tile : {missed, missed->dual_tile}) {
        // There may be no pair, or one half of it has been hit already.
        if (!tile || tile->isHit) continue;
        for (const auto& renderer : tile->Object()->GetAllInChildren<Renderer>()) {
            Part part{.renderer = renderer, .order = renderer->sortingOrder};
            renderer->sortingOrder += BeforeTheWater;
            if (renderer->Bounds().height > ToTheScore) Show(dusk, true);
            if (const auto sprite = renderer.As<SpriteRenderer>())
                sprite->color = color.WithAlpha(std::exchange(part.color, sprite->color).a);
            parts.push_back(part);
        }
        if (mark && (tile.As<TileShort>() || tile.As<TileFlick>() || tile.As<TileLongDefault>())) Mark(tile);
    }
    // Only remembered here; PutOut does the darkening, from these stored colours.
    for (const auto& tile : GamePlayCore::Instance()->activeTiles) {
        if (!tile || tile == missed || tile == missed->dual_tile) continue;
        for (const auto& sprite : tile->Object()->GetAllInChildren<SpriteRenderer>())
            others.push_back({.renderer = sprite, .order = sprite->sortingOrder, .color = sprite->color});
    }
    goingOut = TweenValue(this, 0, 1, 0.2f, &MissedLamp::PutOut);
}

void MissedLamp::Mark(const Ref<TileBase>& tile) {
    constexpr float StringAbove = 6.2f;  // from the slot's upper edge to the middle of the torn string
    const auto core = GamePlayCore::Instance();
    const auto copy = marks.emplace_back(Instantiate(mark, Object()));
    const float height = tile->GetSizeRender().y;
    copy->SetActive(true);
    copy->SetPosition(Vector2{core->GetXByLane(tile->lane), tile->trans->Position().y});
    app::CorHelpers::SetSize(copy->FindChild("Paper")->GetComponent<SpriteRenderer>(),
                             TileBase::PictureWidth(core->tileSizeX, core->tileSizeY), height);
    // Measured from the tile's own position: a tile 4 high gets its string at 10.2.
    copy->FindChild("String")->SetLocalPosition(Vector2{0, height + StringAbove});
}

// Starts from the stored colour on each call, so steps don't add up, and keeps the current alpha.
// With 0.8 stored, goneOut 0.5 and share 0.5 a channel becomes 0.6.
void MissedLamp::PutOut(double share) {
    for (const auto& part : others)
        if (const auto sprite = part.renderer.As<SpriteRenderer>())
            sprite->color =
                Lerp(part.color, part.color * goneOut, static_cast<float>(share)).WithAlpha(sprite->color.a);
}

void MissedLamp::Heal() {
    goingOut.Kill();
    // Share 0 gives back the stored colours, so this has to come before the list is cleared.
    PutOut(0);
    others.clear();
    Show(dusk, false);
    for (const auto& copy : std::exchange(marks, {})) Destroy(copy);
    for (const auto& part : std::exchange(parts, {})) {
        // A tile may have been removed since.
        if (!part.renderer) continue;
        part.renderer->sortingOrder = part.order;
        if (const auto sprite = part.renderer.As<SpriteRenderer>())
            sprite->color = part.color.WithAlpha(sprite->color.a);
    }
}

void MissedLamp::Describe(TypeBuilder<MissedLamp>& t) {
    t.Base<Component>();
    t.Fields<&MissedLamp::color, &MissedLamp::goneOut, &MissedLamp::mark, &MissedLamp::dusk>();
}
REGISTER_COMPONENT(MissedLamp);

}  // namespace gameplay
