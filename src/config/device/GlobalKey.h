// The key of enciphered note files; like all keys it stands in "settings/deployment.json".
#pragma once
#include "app/Deployment.h"

namespace config {

class GlobalKey {
public:
    static std::string GetMidiKey() { return app::PackagedKey("midiKey"); }
};

}  // namespace config
