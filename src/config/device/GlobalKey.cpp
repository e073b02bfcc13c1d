/*
 * Serves three keys from the GameKey component at the root of the packaged template "GameKey".
 * Keys loads it at the first request and keeps it for later ones.
 */
#include "config/device/GlobalKey.h"

#include "engine/scene/Assets.h"

namespace config {

const GameKey& GlobalKey::Keys() {
    // Returned when the template or its component can't be found; static, so that the reference
    // stays valid.
    static const GameKey none;
    // Until a component is found, each call tries to load again.
    if (!gamekey) {
        packaged = Assets::Load<Template>("GameKey");
        if (packaged) gamekey = packaged->Root()->GetComponent<GameKey>();
    }
    return gamekey ? *gamekey : none;
}

std::string GlobalKey::GetGlobalKey() { return Keys().key; }
std::string GlobalKey::GetMidiKey() { return Keys().midiKey; }
std::string GlobalKey::GetGKey() { return Keys().gKey; }

void GameKey::Describe(TypeBuilder<GameKey>& t) {
    t.Base<Component>();
    t.Fields<&GameKey::key, &GameKey::midiKey, &GameKey::gKey>();
}
REGISTER_COMPONENT(GameKey);

void GlobalKey::Describe(TypeBuilder<GlobalKey>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(GlobalKey);

}  // namespace config
