// Changes the pitch of all sources that play through it, not their speed. A song that its source plays 1.25 times as
// fast keeps its pitch in a group at 0.8.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace engine {

class AudioGroup : public Component {
public:
    float Pitch() const { return pitch; }
    void SetPitch(float newPitch);

    Event<> OnChange;

    static void Describe(TypeBuilder<AudioGroup>& t);

private:
    float pitch = 1;
};

}  // namespace engine
