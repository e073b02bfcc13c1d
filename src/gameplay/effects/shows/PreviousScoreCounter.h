// Counts the player's record up from 0 in the show before a run, in even steps, and ends exactly on it.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Label;
}

namespace gameplay {

class PreviousScoreCounter : public Component {
public:
    void StartCountingUp(int target);  // nothing for 0 or less

    void OnStart() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<PreviousScoreCounter>& t);

private:
    Routine Count(int target);
    void Write(int score) const;
    void EndSound();

    Ref<Label> _mainText, _borderText;
    float _duration = 1;  // seconds
    float _fps = 30;      // steps a second
    bool isCounting = false;
};

}  // namespace gameplay
