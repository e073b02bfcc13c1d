// What data/app.json tells about the game.
#pragma once
#include "engine/scene/Assets.h"

namespace engine {

class AppInfo : public SettingsAsset {
public:
    std::string title;
    std::vector<std::string> scenes;         // by their numbers; 0 is the first to be shown
    std::string projectScope;                // a template: kept for good, made before any scene
    std::vector<std::string> preload;        // settings that must be there when it is made
    std::vector<std::string> sortingLayers;  // the one at the back first
    std::string texts;                       // the table of translated texts to begin with

    static void Describe(TypeBuilder<AppInfo>& t);
};

}  // namespace engine
