/*
 * Shows the score and counts it up, with a sound about every third of a second. Both ways of
 * setting the score end in SetScore, which keeps the number and its text in step. A count
 * therefore starts from whatever is on the label, even if an earlier count was cut short.
 */
#include "results/card/ResultCardScoreTextView.h"

#include "engine/base/Format.h"
#include "songs/audio/AudioEffectManager.h"

namespace results {

using songs::AudioEffectManager;

REGISTER_COMPONENT(ResultCardScoreTextView);

void ResultCardScoreTextView::Describe(TypeBuilder<ResultCardScoreTextView>& t) {
    using R = ResultCardScoreTextView;
    t.Base<Component>();
    t.Fields<&R::_scoreAnimmationCurve, &R::_scoreTweenSFX, &R::_tweenDuration, &R::_scoreText>();
}

void ResultCardScoreTextView::SetScore(int score) {
    _currentScore = score;
    _scoreText->SetText(Format("{0:N0}", score));
}

Tween ResultCardScoreTextView::GetScoreTweener(int target) {
    _scoreTweener.Kill();
    _scoreTweener = TweenValue(this, _currentScore, target, _tweenDuration,
                               [this](double score) { SetScore(static_cast<int>(std::lround(score))); });
    // A target of 0 still gets its tween, but no ticks.
    if (target != 0) RunRoutine(Tick());
    return _scoreTweener.With(_scoreAnimmationCurve);
}

Routine ResultCardScoreTextView::Tick() {
    // Rounded down: the default duration of 1 gives 1 / 0.3 = 3 ticks, whose last argument is 0.5,
    // 0.67 and 0.83. It stays below 1, and a duration under 0.3 gives no tick.
    const int ticks = static_cast<int>(_tweenDuration / 0.3f);
    for (int i = 0; i < ticks; ++i) {
        co_await Seconds(0.3);
        AudioEffectManager::Instance()->PlaySoundOneShot(
            _scoreTweenSFX, 1, 0.5f + 0.5f * static_cast<float>(i) / static_cast<float>(ticks));
    }
}

}  // namespace results
