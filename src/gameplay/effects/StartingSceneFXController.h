// Dresses the start tile of each run and lets the player tap it. When the game has been set up, the idle effect moves
// onto the tile, and as soon as the show before the run is over the tile can be tapped; with no show that is at once.
// When the run starts, the tile goes in a flash.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app
namespace themes {
class IThemeManager;
class ThemeShop;
}  // namespace themes

namespace gameplay {

class SimpleTapEffect;
class StartNoteIdleFX;
class TileStart;

class StartingSceneFXController : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<StartingSceneFXController>& t);

private:
    void OnGameSetUp();
    void OnThemeLoaded();
    void OnActionPhaseVisualShown();
    void OnGameStart(int loop);
    void OnReplay(const app::ReplaySignal& signal);

    bool CanShowStartNote() const;
    void FlashStartTile() const;

    Ref<StartNoteIdleFX> _startNoteIdleFX;  // template; its copy goes with the tile that it is on
    Ref<SimpleTapEffect> _simpleTapEffectTemplate;
    Ref<SceneObject> _effectParent;
    Ref<themes::ThemeShop> _themeShop;
    Ref<themes::IThemeManager> _themeManager;
    Ref<app::SignalBus> _signalBus;

    Ref<StartNoteIdleFX> idleFX;
    Ref<TileStart> _currentTileStart;
};

}  // namespace gameplay
