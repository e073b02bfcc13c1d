// What a run has earned, in a pill below its sheet, and the flight of that to the wallet and the level's thread.
#pragma once
#include "app/SignalBus.h"
#include "engine/scene/Component.h"
#include "results/Room.h"

namespace engine {
class Label;
}

namespace results {

class ResultEarnings : public Component {
public:
    void Present(int experience);  // what is 0, or switched off, is left out

    void OnCreate() override;
    static void Describe(TypeBuilder<ResultEarnings>& t);

private:
    Ref<SceneObject> pill;
    Ref<Label> coinText, experienceText;     // each hides with its parent
    Ref<SceneObject> coinsFrom, sparksFrom;  // the stars, and the bar of the hits
    Ref<app::SignalBus> _signalBus;
    int coins = 0;  // that the wallet got for this run
};

}  // namespace results
