/*
 * Splits the target into equal steps and writes one per tick to both labels, with a sound that
 * lasts as long as the count. The isCounting flag ties the two together, so the sound is ended
 * once, by the last step or by the object being disabled.
 */
#include "gameplay/effects/shows/PreviousScoreCounter.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

void PreviousScoreCounter::OnStart() {
    // A count may have begun before this runs, and its number must not be overwritten.
    if (!isCounting) Write(0);
}

void PreviousScoreCounter::OnDisable() { EndSound(); }

void PreviousScoreCounter::StartCountingUp(int target) {
    if (target <= 0) return;
    StopRoutines();
    isCounting = true;
    songs::AudioEffectManager::Instance()->PlayActionPhaseScoreCounter();
    RunRoutine(Count(target));
}

Routine PreviousScoreCounter::Count(int target) {
    // By default there are 30 steps. A target of 1000 gives steps of 34: 29 of them reach 986 and
    // the last adds only 14. A target of 10 goes up by 1 and is done after 10 steps.
    const int step = std::max(CeilToInt(static_cast<double>(target) / (_fps * _duration)), 1);
    for (int current = 0; current < target;) {
        current += std::min(step, target - current);
        Write(current);
        co_await Seconds(1 / _fps);
    }
    EndSound();
}

void PreviousScoreCounter::Write(int score) const {
    for (const auto& label : {_mainText, _borderText}) label->SetText(Format("{0:N0}", score));
}

void PreviousScoreCounter::EndSound() {
    if (!std::exchange(isCounting, false)) return;
    if (const auto audio = songs::AudioEffectManager::Instance()) audio->StopActionPhaseScoreCounter();
}

void PreviousScoreCounter::Describe(TypeBuilder<PreviousScoreCounter>& t) {
    using P = PreviousScoreCounter;
    t.Base<Component>();
    t.Fields<&P::_mainText, &P::_borderText, &P::_duration, &P::_fps>();
}
REGISTER_COMPONENT(PreviousScoreCounter);

}  // namespace gameplay
