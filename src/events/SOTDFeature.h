// The song of the day of the running party.
// Stub: no party sets one yet.
#pragma once
#include "engine/base/Static.h"
#include "events/Room.h"

namespace events {

struct SOTDFeature {
    static inline Static<Shared<SOTDFeature>> Current;
};

}  // namespace events
