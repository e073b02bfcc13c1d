#include "gameplay/core/ChangeSyncLineBaseOnTouch.h"

#include "app/MessageBus.h"

namespace gameplay {

void ChangeSyncLineBaseOnTouch::SetPerfectAreaPosition() {
    app::MessageBus::Announce(app::MessageBusType::SyncLineChanged);
}

void ChangeSyncLineBaseOnTouch::Describe(TypeBuilder<ChangeSyncLineBaseOnTouch>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(ChangeSyncLineBaseOnTouch);

}  // namespace gameplay
