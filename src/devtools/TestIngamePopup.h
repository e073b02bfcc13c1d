// Where developers try a piece of news before it goes out.
// Stub: there is no such page yet; this is what the close button of the news asks of it.
#pragma once
#include "devtools/Room.h"
#include "engine/base/Static.h"

namespace devtools {

class TestIngamePopup {
public:
    static inline Static<bool> IsTestingPopup{false};
};

}  // namespace devtools
