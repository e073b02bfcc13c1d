// The panel's screen that overrides from when on each of the newer mechanics appears.
#pragma once
#include "devtools/Room.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"

namespace devtools {

class NewGameplayPanel : public Component {
public:
    Ref<Toggle> generalTogge;
    // Companion, slider, pitch, intensity, big tile, long dot, tempo, mood change.
    std::vector<Ref<Toggle>> toggles;
    std::vector<Ref<InputField>> uniqueSongs;

    void GM_NewGameplayButtonSave();
    void GM_NewGameplayButtonReset();  // what was read in this run stays until the next save or start

    void OnEnable() override;
    static void Describe(TypeBuilder<NewGameplayPanel>& t);
};

}  // namespace devtools
