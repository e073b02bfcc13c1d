// Parties are events that come from afar with pictures, songs and a look for the game. This is where the game hears
// what the running one brings.
// A face: there is never a party.
#pragma once
#include "events/Room.h"

namespace events {

// The look that a party gives the board.
struct ActionPhaseFeature {
    std::string themeBundleName;
    std::string tileBundleName;
    std::string moodBundleName;
};

// And that of the home screen.
struct MainMenuFeature {
    std::string sceneVfxBundle;
    std::string backgroundUrl;
    std::string colorHexCode;
};

class PartyListener {
public:
    static Shared<ActionPhaseFeature> CurrentAPFeature() { return {}; }
    static Shared<MainMenuFeature> CurrentMainMenuFeature() { return {}; }
    static bool IsDataCached(const std::string&) { return false; }
};

}  // namespace events
