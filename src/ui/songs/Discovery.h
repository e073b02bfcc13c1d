// The discovery screen and its list of albums, artists and genres.
// Stub: references to them read as none.
#pragma once
#include "engine/scene/Component.h"
#include "ui/songs/Room.h"

namespace songcards {

class LayoutDiscovery : public Component {
public:
    void PressedBackKey() {}
};

class DiscoveryScrollview : public Component {
public:
    bool Navigate(const std::vector<std::string>&, bool) { return false; }
};

}  // namespace songcards
