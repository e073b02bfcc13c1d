// The news that come from remote config.
// Stub: there are none; this is what a notification's action tells them.
#pragma once
#include "engine/base/Static.h"
#include "events/Room.h"

namespace events {

class IngamePopupSystem {
public:
    static inline Static<bool> IsReserved{false}, HasShownThisSession{false};
};

}  // namespace events
