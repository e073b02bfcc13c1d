/*
 * Holds the phase reactions that several themes share. React receives a bare phase number and
 * reveals objects, starts loops or fades pictures; numbers without a branch mostly do nothing.
 * Longer effects carry themselves on through delayed calls and tween completions, each scheduling
 * the next step.
 */
#include "notemode/themes/PhaseDecor.h"

#include "engine/draw/DrawTweens.h"
#include "engine/motion/After.h"
#include "engine/motion/ClipPlayer.h"
#include "themes/decor/Motions.h"
#include "themes/decor/SpectrumController.h"
#include "ui/navigation/visualstate/VisualState.h"

// Delayed calls belong to the objects that they drive. Those lie below the theme and go with it, so `this` is safe.
namespace notemode {

namespace {

void Reveal(std::initializer_list<Ref<SceneObject>> objects) {
    for (const auto& object : objects) object->SetActive(true);
}

}  // namespace

// Waits first, then plays and schedules itself again with a fresh random pause, so with 5 and 14
// the first play comes after 5 to 14 seconds, not at once.
void PlayNowAndThen(const Ref<ClipPlayer>& player, float least, float most) {
    AfterReal(player, Random::Float(least, most), [=] {
        player->Play();
        PlayNowAndThen(player, least, most);
    });
}

void CoastDecor::React(int phase) const {
    if (phase == 1) Reveal({chim});
    if (phase == 3) Reveal({song, botbien});
}

void ValleyDecor::React(int phase) const {
    if (phase == 1) Reveal({effectLacay});
    if (phase == 3) Reveal({effectChim});
}

void SummerDecor::React(int phase) const {
    if (phase == 1) LoopBall();
    if (phase == 2) Reveal({chim});
    for (const auto& cloud : clouds) {
        if (phase == 1) {
            cloud->speed = speed_1_star_clouds;
            cloud->randomDelay = speed_1_star_clouds - 5;
        }
        if (phase == 3) cloud->rend->color = colorClouds;
    }
}

void SummerDecor::LoopBall() const {
    if (ballAnm) PlayNowAndThen(ballAnm, 8, 20);
}

void RockDecor::React(int phase) const {
    if (phase == 1) Reveal({fireUp});
    if (phase == 3) Reveal({musicNote1, musicNote2});
}

// Fades one light in over 2 seconds, then the one before it out over 2, and moves on. With three
// lights, step 0 fades out light 2, and step 3 wraps to 0. The old tween is killed first so that
// two rounds never run together.
void RockDecor::PlayEffectAudience(int indexShow) {
    if (effects.empty()) return;
    const auto index = indexShow < std::ssize(effects) ? static_cast<size_t>(indexShow) : 0;
    const auto& light = effects[index];
    tween.Kill();
    tween = Sequence(light);
    tween.Append(FadeTo(light, 1, 2)).Append(FadeTo(index == 0 ? effects.back() : effects[index - 1], 0, 2));
    tween.OnComplete(light, [this, index] { PlayEffectAudience(static_cast<int>(index) + 1); });
}

void RockDecor::Answer(bool touchOn, bool endRoundMidi) const { spectrum->NoteTouch(touchOn, endRoundMidi); }

// The goal plays on every report, whatever the phase, and is stopped and dimmed 5 seconds later;
// only the clouds and smoke depend on the number.
void WorldCupDecor::React(int phase) const {
    goal->Play();
    AfterReal(goal, 5, [this] {
        goal->Stop();
        DimGoal();
    });
    if (phase == 1) Reveal({cloud1, cloud2});
    if (phase == 2) Reveal({smoke1, smoke2});
}

void WorldCupDecor::DimGoal() const { FadeTo(goalRend, 0.1f, 0.1f); }

void PopularDecor::React(int phase) const {
    if (phase == 1 || phase == 2) OnChangeBGPhase(phase);
}

void PopularDecor::HideVeils() const {
    for (const auto& veil : blurEffect) veil->SetEnabled(false);
}

void PopularDecor::OnChangeBGPhase(int phase) const {
    bgVS->SetState(phase);
    for (const auto& veil : blurEffect) {
        veil->SetEnabled(true);
        const auto fade = FadeTo(veil, 0, FADE_DURATION);
        // Only the last veil's fade switches the effects, so that happens once per change. The
        // comparison is by address, so veil must stay a reference; with no veils, the effects are
        // not switched.
        if (&veil == &blurEffect.back()) fade.OnComplete(veil, [this, phase] { OnActiveEffect(phase); });
    }
}

void PopularDecor::OnActiveEffect(int phase) const {
    // The phase is used directly as an index: phase 2 leaves only effectsPhase[2] active. If the
    // list is too short for it, all are switched off.
    for (int index = 0; const auto& effect : effectsPhase) effect->SetActive(index++ == phase);
}

}  // namespace notemode
