// The score as the player sees it: it runs to each new total instead of jumping there.
#pragma once
#include "engine/base/Curve.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Label;
}

namespace gameplay {

class RollingScore : public Component {
public:
    void SetScore(int targetScore);
    void UpdateScoreText();
    // 1,005,000
    static void AppendThousands(std::string& text, int value);

    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override { UpdateScoreText(); }
    static void Describe(TypeBuilder<RollingScore>& t);

private:
    Routine Count();

    Ref<Label> _scoreText;
    float _scrollSpeed = 3000;   // points a second, as long as that takes
    float _minDuration = 0.05f;  // no less
    float _maxDuration = 0.3f;   // and no more
    Curve _valueCurve = Curve::EaseInOut(0, 0, 1, 1);
    int _actualScore = 0;
    int _displayScore = 0;
    RoutineHandle counting;
};

}  // namespace gameplay
