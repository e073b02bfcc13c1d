/*
 * Shows where a flicked tile went, with one effect for a single tile and one for a tile across all
 * lanes. Both take a tile as their subject and ignore other kinds. The first holds its height
 * relative to the core's object while its time runs; the second plays the particles of the note's
 * direction and completes when they die.
 */
#include "gameplay/effects/tap/FlickTapEffects.h"

#include "engine/draw/ParticleSystem.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/wide/FlickArrowsScaling.h"
#include "gameplay/tiles/wide/TileAllLaneFlick.h"

namespace gameplay {

void SimpleFlickEffect::SetUp(const TapEffectSubject& subject) {
    const auto* tile = std::get_if<Ref<TileBase>>(&subject);
    if (!tile || !*tile || !(*tile)->noteData) return;
    const auto to = SwipeDetector::GetDirectionVector(GetNoteDirection(*(*tile)->noteData));
    Object()->SetPosition((*tile)->Object()->Position() + Vector3{0, (*tile)->tileSizeY / 2, 0});
    // The picture points up by itself: thrown up is 90 degrees and gives 0, thrown right is 0 and
    // gives -90.
    Object()->SetRotation(Angle(to) - 90);
    if (const auto core = GamePlayCore::Instance()) heightOnScreen = Object()->Position().y - core->trans->Position().y;
}

void SimpleFlickEffect::OnLateFrame() {
    const auto core = GamePlayCore::Instance();
    // Set up at y 12 with the core at 10, the height is 2; when the core reaches 10.5, the effect
    // goes to 12.5.
    if (core) Object()->SetPosition(Object()->Position().XY().WithY(core->trans->Position().y + heightOnScreen));
}
REGISTER_COMPONENT(SimpleFlickEffect);

void AllLaneFlickEffect::SetUp(const TapEffectSubject& subject) {
    const auto* tile = std::get_if<Ref<TileBase>>(&subject);
    if (!tile || !tile->As<TileAllLaneFlick>()) return;
    _currentDirection = GetNoteDirection(*(*tile)->noteData);
    Object()->SetPosition((*tile)->Object()->Position());
    if (_flickArrowsScaling) _flickArrowsScaling->Setup();
}

void AllLaneFlickEffect::ResetState() {
    if (_flickArrowsScaling) _flickArrowsScaling->Reset();
    GamePlayTapEffect::ResetState();
}

Routine AllLaneFlickEffect::Burst() {
    co_await NextFrame();
    // A direction without particles still completes, one frame after PlayEffect.
    const auto* found = _flickEffects.Find(_currentDirection);
    if (const auto burst = found ? *found : nullptr) {
        burst->Play();
        co_await Until([burst] { return !burst || !burst->IsAlive(); });
    }
    Complete();
}

void AllLaneFlickEffect::Describe(TypeBuilder<AllLaneFlickEffect>& t) {
    t.Base<GamePlayTapEffect>();
    t.Fields<&AllLaneFlickEffect::_flickEffects, &AllLaneFlickEffect::_flickArrowsScaling>();
}
REGISTER_COMPONENT(AllLaneFlickEffect);

}  // namespace gameplay
