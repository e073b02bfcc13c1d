// The keys that this build is packaged with. The one for charts opens enciphered note files.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"

namespace config {

// On the template "GameKey".
class GameKey : public Component {
public:
    std::string key;
    std::string midiKey;
    std::string gKey;
    static void Describe(TypeBuilder<GameKey>& t);
};

class GlobalKey : public app::SingletonMono<GlobalKey> {
public:
    std::string GetGlobalKey();
    std::string GetMidiKey();
    std::string GetGKey();
    static void Describe(TypeBuilder<GlobalKey>& t);

private:
    const GameKey& Keys();

    Asset<Template> packaged;
    Ref<GameKey> gamekey;
};

}  // namespace config
