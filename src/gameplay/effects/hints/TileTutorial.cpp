/*
 * Drops a practice tile from above the screen to below it and starts over from Setup when a fall
 * completes. The first tap of each fall dims the tile and reports the height of its middle.
 */
#include "gameplay/effects/hints/TileTutorial.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Ease.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Tween.h"
#include "engine/ui/PointerEvents.h"
#include "gameplay/core/GamePlayCore.h"

namespace gameplay {

void TileTutorial::Setup() {
    const auto core = GamePlayCore::Instance();
    app::CorHelpers::SetSize(sprite, core->tileSizeX, core->tileSizeY);
    sprite->SetAlpha(1);
    isHit = false;
    SetLane();
}

void TileTutorial::SetLane() {
    const auto core = GamePlayCore::Instance();
    Object()->SetPosition(Vector3{core->GetXByLane(0), core->top->Position().y + 7, 0});
}

void TileTutorial::Play() {
    const auto core = GamePlayCore::Instance();
    // Ends an earlier fall, so that two tweens never move the tile at once.
    falling.Kill();
    falling = MoveYTo(Object(), core->bottom->Position().y - core->tileSizeY, speedMove)
                  .With(Ease::Linear)
                  .OnComplete(this, &TileTutorial::Loop);
}

void TileTutorial::Loop() {
    // Read when a fall completes, so StopLoop lets the current one run out.
    if (!isloop) return;
    Setup();
    Play();
}

void TileTutorial::Hide() {
    // Further taps are ignored until Setup clears isHit for the next fall.
    if (std::exchange(isHit, true)) return;
    sprite->SetAlpha(0.2f);
    OnTutorialHit.Raise(Object()->Position().y + GamePlayCore::Instance()->tileSizeY / 2);
}

void TileTutorial::Describe(TypeBuilder<TileTutorial>& t) {
    t.Base<Component>();
    t.Fields<&TileTutorial::sprite, &TileTutorial::speedMove>();
}
REGISTER_COMPONENT(TileTutorial);

}  // namespace gameplay
