/*
 * Shows the length of a long tile as one or two digits with a plus sign, then lets them rise and
 * fade over the scrolling board. AddAndShowScore places and fills the digits and restarts a clock;
 * OnFrame derives height and transparency from that clock. A tile no longer than one slot gets 0
 * and no display, and so does any tile while the flag for the other long-note look is on.
 */
#include "gameplay/core/BonusScoreInLongTile.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Time.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {
namespace {

constexpr float FadeSeconds = 0.6f;
constexpr float RiseSpeed = 0.8f;  // units a second

}  // namespace

int BonusScoreInLongTile::AddAndShowScore(const Ref<TileBase>& tile) {
    const float length = tile->ContentSize().y;
    if (length <= tile->tileSizeY || tile->tileSizeY <= 0) return 0;
    if (app::Singleton::FeatureConfig()->NewUIXLongNote.IsEnabled()) return 0;
    Object()->SetLocalPosition(Vector2{tile->GetPosXofTail(), length + distantWithTop});
    ResetMe(false);
    shownFor = 0;
    if (const auto core = GamePlayCore::Instance()) overBoard = Object()->Position().y - core->trans->Position().y;

    // A slot that is only begun counts in full: length 12 over a slot of 4.8 is 2.5 and gives 3.
    // The cap of 99 keeps the number to two digits.
    const int count = std::min(CeilToInt(length / tile->tileSizeY), 99);
    const auto show = [this](const Ref<SpriteRenderer>& digit, int number) {
        if (digit && number < static_cast<int>(spritesScore.size())) digit->sprite = spritesScore[number];
    };
    if (count >= 10) {
        show(rer1, count / 10);
        show(rer2, count % 10);
    } else {
        show(rer1, count);
        // ResetMe(false) has just switched the parts on, so the unused second digit must go off
        // again.
        if (rer2) rer2->SetEnabled(false);
    }
    return count;
}

void BonusScoreInLongTile::ResetMe(bool isHide) {
    for (const auto& part : {rer1, rer2, rerAdd})
        if (part) part->SetEnabled(!isHide);
}

void BonusScoreInLongTile::OnFrame() {
    const auto core = GamePlayCore::Instance();
    if (!core || !rerAdd || !rerAdd->IsEnabled()) return;
    shownFor += Time::Delta();
    const Vector3 place = Object()->Position();
    Object()->SetPosition(Vector2{place.x, core->trans->Position().y + overBoard + RiseSpeed * shownFor});
    // Half faded after 0.3 s, by then 0.24 units higher; from 0.6 s on the alpha stays at zero.
    for (const auto& part : {rer1, rer2, rerAdd})
        if (part) part->color.a = std::max(0.0f, 1 - shownFor / FadeSeconds);
}

void BonusScoreInLongTile::Describe(TypeBuilder<BonusScoreInLongTile>& t) {
    t.Base<Component>();
    t.Fields<&BonusScoreInLongTile::distantWithTop, &BonusScoreInLongTile::spritesScore, &BonusScoreInLongTile::rer1,
             &BonusScoreInLongTile::rer2, &BonusScoreInLongTile::rerAdd>();
}
REGISTER_COMPONENT(BonusScoreInLongTile);

}  // namespace gameplay
