// Dresses the menus for the season that the flag SeasonalUIConfig names: a background and a looping effect, each from
// the template of that season, a moment after the screen has opened.
#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "ui/home/Room.h"

namespace home {

class MenuBackground : public Component {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<MenuBackground>& t);

private:
    Task<> LoadPiece(std::string pattern, std::string what, bool MenuBackground::* isLoaded);
    Task<> Place(Asset<Template> piece);

    Ref<SceneObject> _bg_vfx_container;
    std::string _artbackgroundPath = "mainmenu/prefabs/{0}_art_background";
    std::string _loopParticlePath = "mainmenu/prefabs/{0}_loop_particles";
    bool _isBackgroundLoaded = false, _isEffectLoaded = false;
};

// A decoration of the avatar that stays only at Christmas.
class CustomUIChristmas : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<CustomUIChristmas>& t);
};

}  // namespace home
