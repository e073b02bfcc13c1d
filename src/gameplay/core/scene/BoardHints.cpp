/*
 * Picks one hint for the state of the board, fades it in and out, and places it. Events from the
 * board count touches and finished holds; in each late frame Wanted turns those counts, the lamp
 * and the next tile into a text key. The key in shown follows only after the old text has faded,
 * and Place goes by shown, so a fading line is still laid out as itself.
 */
#include "gameplay/core/scene/BoardHints.h"

#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/flick/TileFlick.h"
#include "gameplay/tiles/long/TileLong.h"
#include "player/profile/PlayerDataService.h"

namespace gameplay {

REGISTER_COMPONENT(BoardHints);

void BoardHints::Describe(TypeBuilder<BoardHints>& t) {
    t.Base<Component>();
    t.Fields<&BoardHints::words>();
}

void BoardHints::OnCreate() {
    // The board must exist by now, since its events are used right away.
    core = GamePlayCore::Instance();
    isFirstSong = !player::PlayerDataService::Instance()->isTutorialDone();
    core->OnTileHit_PointerDown.Add(this, [this](const Ref<TileBase>& tile, Vector3) {
        ++touched;
        // Any new touch replaces the tile being held, so a hold counts only if no other tile was
        // touched before it completed.
        holding = tile.As<TileLong>() ? tile : nullptr;
    });
    core->OnTileHit_Completed.Add(this, [this](const Ref<TileBase>& tile) {
        if (tile == holding) ++held, holding = nullptr;
    });
}

Ref<SceneObject> BoardHints::WaitingLamp() const {
    const auto marker = core->noteResume->Object();
    return marker->IsActiveInScene() ? marker : nullptr;
}

std::string_view BoardHints::Wanted() const {
    constexpr int EnoughTouches = 4, EnoughHolds = 2;
    // The lamp comes first and applies in every song; the lessons below are for the first song
    // while it plays.
    if (WaitingLamp()) return core->MarkedTile().As<TileFlick>() ? "song.hint.swipe" : "song.hint.go_on";
    if (!isFirstSong || !core->isPlaying) return {};
    if (touched < EnoughTouches) return "song.hint.touch";
    const auto next = core->NextTile().As<TileLong>();
    // A long tile counts as coming once its position is below the top of the board.
    const bool isComing = next && next->trans->Position().y < core->top->Position().y;
    return held < EnoughHolds && (holding || isComing) ? "song.hint.hold" : "";
}

// One text has faded before the next comes.
void BoardHints::OnLateFrame() {
    if (!core) return Object()->SetActive(false);  // a duel has let go of its board
    const auto wanted = Wanted();
    // The clamp below brings alpha to exactly 0, which this test relies on. The keys are string
    // literals, so the view kept in shown stays valid.
    if (words->color.a == 0 && wanted != shown) {
        shown = wanted;
        if (!shown.empty()) words->SetText(Localization::Get(std::string(shown)));
    }
    const bool stays = !shown.empty() && shown == wanted;
    // Fading in takes 0.2 seconds and fading out 0.125, in unscaled time, so a changed time scale
    // does not alter the fade.
    words->SetAlpha(Clamp01(words->color.a + (stays ? 5.0f : -8.0f) * Time::UnscaledDelta()));
    words->SetEnabled(words->color.a > 0);
    if (words->IsEnabled()) Place();
}

void BoardHints::Place() {
    const float lowest = core->bottom->Position().y + 1.2f;
    const float half = words->LocalBounds().width / 2 + 0.3f;
    const float left = core->left->Position().x, right = core->right->Position().x;
    Vector2 place{(left + right) / 2, lowest + 0.6f};
    if (shown == "song.hint.go_on" || shown == "song.hint.swipe") {
        // If the lamp has gone while its line still fades, the line keeps its last place.
        if (!WaitingLamp()) return;
        const auto lamp = WaitingLamp()->Position();
        float x = lamp.x;
        // Below the lamp, or beside one that has sunk too far.
        if (lamp.y < lowest - 0.6f) x += (x < place.x ? 1.0f : -1.0f) * (core->tileSizeX / 2 + half);
        // Keeps the whole text on the board: with edges at -3 and 3 and a half width of 1, x stays
        // within -2 and 2. A text too wide for the board is aligned to the left edge.
        place = {std::max(left + half, std::min(x, right - half)), std::max(lamp.y + 0.1f, lowest)};
        // The line on the water would strike them through.
        const float line = core->perfectLine->Position().y, apart = words->LocalBounds().height / 2 + 0.15f;
        if (std::abs(place.y - line) < apart) place.y = line - apart;
    }
    words->Object()->SetPosition(place);
}

}  // namespace gameplay
