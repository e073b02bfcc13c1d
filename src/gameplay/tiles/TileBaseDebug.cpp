// What developers see on tiles while they look for a touch that went wrong.
#include "engine/draw/LineRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/Assets.h"
#include "engine/ui/HitBox.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

namespace {

// The mark becomes a child of the tile, and each caller makes its mark once and keeps it in a
// field, so a tile that is handed out again uses the same one.
template <class T>
Ref<T> MakeMark(const char* name, const Ref<SceneObject>& tile) {
    const auto mark = SceneObject::Make(name, tile)->AddComponent<T>();
    mark->sortingOrder = 20;
    return mark;
}

}  // namespace

void TileBase::DrawDebugLine() {
    if (!hit_box) return;
    if (!line) line = MakeMark<LineRenderer>("DebugLine", trans);
    const auto& box = hit_box->Object();
    // x and y are -1 or 1: with no offset, a box 2 wide has its corners at -1 and 1. The way leads
    // through the world because the line is drawn in the tile's space, which need not be that of
    // the box.
    const auto corner = [&](float x, float y) {
        const auto place = trans->ToLocal(box->ToWorld(hit_box->offset + Vector2{x, y} * hit_box->size / 2));
        return Vector3{place.x, place.y, 0};
    };
    line->points = {corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)};
    line->loop = true;
}

void TileBase::DrawDebugTileNumber(int noteOrder) {
    if (!tileNumber) {
        tileNumber = MakeMark<WorldText>("TileNumber", trans);
        tileNumber->bold = true;
        tileNumber->fontSize = 80;
        tileNumber->Object()->SetLocalPosition(Vector2{0, tileSizeY / 2});
    }
    // Set at each call, not only when the mark is made, for a pooled tile comes back with another
    // note.
    tileNumber->SetText(noteOrder);
}

void TileBase::ShowDebugHit(Vector3 position) {
    if (!hitDot) {
        hitDot = MakeMark<SpriteRenderer>("HitDot", trans);
        hitDot->sprite = Assets::Load<Sprite>("board/bead");
    }
    hitDot->Object()->SetPosition(position.XY());
}

}  // namespace gameplay
