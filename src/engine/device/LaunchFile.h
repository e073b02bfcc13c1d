// How a computer, which has neither tray nor launcher for the game, is told that the player has come by one of them:
// "platform/launch.json" in the save folder, with {"shortcut": id}, {"notification": data} or {"push": {data map}}.
// The stand-ins of these three services look for it at the start and whenever the game regains focus.
#pragma once
#include "engine/data/Json.h"

namespace engine {

class LaunchFile {
public:
    static void Write(std::string_view kind, Json what);
    // Each launch is told once: the file is deleted as soon as it has been read. Null when there is none of this kind.
    static Json Take(std::string_view kind);
};

}  // namespace engine
