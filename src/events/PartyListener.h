// Parties are events that come from remote config with pictures, songs and a look for the game. This is where the game
// hears what the running one brings.
// Stub: there is never a party.
#pragma once
#include "engine/base/Color.h"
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
    // "#FFC27F", with or without the sign; white for anything else.
    static Color HextoColor(std::string_view code) {
        return Color::FromHtml("#" + std::string(code.substr(code.starts_with('#')))).value_or(Color::White);
    }
    // What a party may name as one of the game's own files.
    static bool IsPlainName(std::string_view name) {
        return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
    }
};

}  // namespace events
