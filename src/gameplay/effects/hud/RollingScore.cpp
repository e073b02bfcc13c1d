/*
 * Lets the shown score run to each new total. SetScore keeps the target and starts the routine
 * Count, which moves _displayScore frame by frame and writes it to the label. A target that
 * arrives on the way stops the old routine, and the new one goes on from the number then on
 * display.
 */
#include "gameplay/effects/hud/RollingScore.h"

#include "engine/ui/Label.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/IncreaseScoreInGame.h"

namespace gameplay {

void RollingScore::OnEnable() {
    IncreaseScoreInGame::OnScoreChange.AddOnce(this, &RollingScore::SetScore);
    // Catches up with changes that went unheard while the component was disabled.
    SetScore(Counter::score);
}

void RollingScore::OnDisable() { IncreaseScoreInGame::OnScoreChange.Remove(this, &RollingScore::SetScore); }

void RollingScore::SetScore(int targetScore) {
    _actualScore = targetScore;
    counting.Stop();
    counting = RunRoutine(Count());
}

Routine RollingScore::Count() {
    const int start = _displayScore;
    const double distance = static_cast<double>(_actualScore) - start;
    // With the defaults, 600 points take 0.2 seconds; 30 would take 0.01 and get 0.05, while 3000
    // would take a second and get 0.3.
    const auto duration = std::clamp(static_cast<float>(std::abs(distance)) / _scrollSpeed, _minDuration, _maxDuration);
    for (float elapsed = 0; elapsed < duration; co_await NextFrame()) {
        elapsed += Time::Delta();
        const float way = std::clamp(_valueCurve.At(std::min(elapsed / duration, 1.0f)), 0.0f, 1.0f);
        _displayScore = RoundToInt(start + way * distance);
        UpdateScoreText();
    }
    // Lands exactly on the target, wherever the curve ends.
    _displayScore = _actualScore;
    UpdateScoreText();
}

void RollingScore::UpdateScoreText() {
    if (!_scoreText) return;
    std::string text;
    AppendThousands(text, _displayScore);
    _scoreText->SetText(text);
}

void RollingScore::AppendThousands(std::string& text, int value) {
    // Widened first, because the smallest int has no positive counterpart.
    const std::string digits = std::to_string(std::abs(static_cast<long long>(value)));
    if (value < 0) text += '-';
    for (std::size_t i = 0; i < digits.size(); ++i) {
        // A comma goes where the digits left are a multiple of three: in 1005000 before i = 1 (six
        // left) and i = 4 (three left).
        if (i > 0 && (digits.size() - i) % 3 == 0) text += ',';
        text += digits[i];
    }
}

void RollingScore::Describe(TypeBuilder<RollingScore>& t) {
    t.Base<Component>();
    t.Fields<&RollingScore::_scoreText, &RollingScore::_scrollSpeed, &RollingScore::_minDuration,
             &RollingScore::_maxDuration, &RollingScore::_valueCurve>();
}
REGISTER_COMPONENT(RollingScore);

}  // namespace gameplay
