// A count that never falls below 0, and the texts that show its whole part.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class WorldText;
}  // namespace engine

namespace gameplay {

class StreakManager2 : public Component {
public:
    float Value() const { return streakCount; }
    void SetValue(float value);
    void Add(float amount) { SetValue(streakCount + amount); }
    void ResetStreak() { SetValue(0); }
    static void Describe(TypeBuilder<StreakManager2>& t);

private:
    std::vector<Ref<WorldText>> streakTexts;
    float streakCount = 0;
};

}  // namespace gameplay
