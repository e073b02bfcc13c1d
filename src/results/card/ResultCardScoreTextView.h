// The score on a result card. It counts up, with ticks that rise.
#pragma once
#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Label.h"
#include "results/Room.h"

namespace results {

class ResultCardScoreTextView : public Component {
public:
    void SetOutlineColor(Color color) { _scoreText->outlineColor = color; }
    void SetScore(int score);
    Tween GetScoreTweener(int target);  // it runs from now on

    void OnCreate() override { SetScore(0); }
    static void Describe(TypeBuilder<ResultCardScoreTextView>& t);

private:
    Routine Tick();

    Curve _scoreAnimmationCurve = Curve::EaseInOut(0, 0, 1, 1);
    Asset<AudioClip> _scoreTweenSFX;
    float _tweenDuration = 1;
    Ref<Label> _scoreText;
    Tween _scoreTweener;
    int _currentScore = 0;
};

}  // namespace results
