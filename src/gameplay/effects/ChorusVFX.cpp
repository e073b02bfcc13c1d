/*
 * Plays particle effects while its object is enabled: some at the start, others at each press.
 * Enabling it also places the edge effects, so the board should have its edges by then; without a
 * board they stay where they are. The press event is static and outlives this component, which is
 * why OnDisable has to unsubscribe.
 */
#include "gameplay/effects/ChorusVFX.h"

#include "engine/draw/ParticleSystem.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

namespace {

// Themes may leave entries unset; these are passed over.
void PlayEach(const std::vector<Ref<ParticleSystem>>& effects) {
    for (const auto& effect : effects)
        if (effect) effect->Play();
}

}  // namespace

void Describe(EnumBuilder<ChorusVFXId>& e) { e.Values<ChorusVFXId::Default, ChorusVFXId::None>(); }

void ChorusVFX::OnCreate() {
    for (const auto& effects : {{_leftEffect, _rightEffect}, _enableEffect, _hitEffect})
        for (const auto& effect : effects)
            if (effect) effect->Clear();
}

void ChorusVFX::OnEnable() {
    if (const auto core = GamePlayCore::Instance()) {
        // Taken anew each time it is enabled, since the edges may have moved since the last
        // chorus.
        if (_leftRoot && core->left) _leftRoot->SetPosition(core->left->Position());
        if (_rightRoot && core->right) _rightRoot->SetPosition(core->right->Position());
    }
    PlayEach({_leftEffect, _rightEffect});
    PlayEach(_enableEffect);
    NoteHitPrecisionLogic::OnTileHit_PointerDown.AddOnce(this, &ChorusVFX::OnTilePressed);
}

void ChorusVFX::OnDisable() { NoteHitPrecisionLogic::OnTileHit_PointerDown.Remove(this, &ChorusVFX::OnTilePressed); }

void ChorusVFX::OnTilePressed(const OnTileHit_PointerDownArgs&) { PlayEach(_hitEffect); }

// Follows after the ordinary frame, so that the content takes the place the root has reached in
// this one. Until a root is set nothing is moved.
void ChorusVFX::OnLateFrame() {
    for (const auto& content : _perfectLineContent)
        if (content && _perfectLineRoot) content->SetPosition(_perfectLineRoot->Position());
}

void ChorusVFX::Describe(TypeBuilder<ChorusVFX>& t) {
    using C = ChorusVFX;
    t.Base<Component>();
    t.Fields<&C::_leftEffect, &C::_rightEffect, &C::_leftRoot, &C::_rightRoot, &C::_enableEffect, &C::_hitEffect,
             &C::_perfectLineContent, &C::_tiles>();
}
REGISTER_COMPONENT(ChorusVFX);

}  // namespace gameplay
