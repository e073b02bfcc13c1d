// The running party's picture on a popup's own image:
//
//     background->Object()->GetOrAddComponent<events::PartyBackground>()->Refresh();  // at each opening
//
// Popups outlive parties, so the image's own picture is kept, and comes back at the first opening after the party.
#pragma once
#include "engine/scene/Assets.h"
#include "engine/scene/Component.h"
#include "events/Room.h"

namespace engine {
class Sprite;
}

namespace events {

class PartyBackground : public Component {
public:
    void Refresh();
    static void Describe(TypeBuilder<PartyBackground>& t) { t.Base<Component>(); }

private:
    Asset<Sprite> own;
};

}  // namespace events
