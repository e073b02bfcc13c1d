// Celebrates each star and crown once, as the message ActionPhaseBG tells of it: a row of icons and a sound, and for
// the third star the praise that ends the song.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ClipPlayer;
}  // namespace engine
namespace app {
class SignalBus;
struct Message;
}  // namespace app
namespace themes {
class CosmeticController;
}  // namespace themes
namespace navigation {
class VisualState;
}  // namespace navigation

namespace gameplay {

class EffectSongEnd;
class ReachPointEffect;

class EffectGamePlayController : public Component {
public:
    void PlaySongFinishSound();  // the theme's, else the game's

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<EffectGamePlayController>& t);

private:
    void OnActionPhase(const app::Message& message);
    void Praise();

    Ref<themes::CosmeticController> _cosmeticController;
    Ref<app::SignalBus> _signalBus;
    Ref<ReachPointEffect> reachPointEffect;
    Ref<EffectSongEnd> _effectSongEnd;
    // The praise while the feature flag SongEndEffect is off; state 0 shows none.
    Ref<ClipPlayer> endless;
    Ref<navigation::VisualState> stateUnlockEndlessMode;
    int _star = 0;  // the last one heard of
};

}  // namespace gameplay
