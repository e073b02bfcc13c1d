// The small covers around the large one on the loading screen. They are particles whose picture is a grid of covers;
// each gets a cell of its own, and only when there are more of them than cells is one used again.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class UniqueSmallSurroundCovers : public Component {
public:
    void TrySetActive() const;  // where the feature flag wants them
    void RandomUniqueCovers() const;
    static void Describe(TypeBuilder<UniqueSmallSurroundCovers>& t);

private:
    Ref<ParticleSystem> _smallCoversSystem;
    Vector2 _gridSize{1, 1};  // columns and rows
};

}  // namespace gameplay
