// The keys of enciphered files; like all keys they stand in "settings/deployment.json". Notes need only the MIDI key.
#pragma once
#include "app/Deployment.h"

namespace config {

class GlobalKey {
public:
    static std::string GetGlobalKey() { return app::PackagedKey("key"); }
    static std::string GetMidiKey() { return app::PackagedKey("midiKey"); }
    static std::string GetGKey() { return app::PackagedKey("gKey"); }
};

}  // namespace config
