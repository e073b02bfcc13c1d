// The panel before a song: the player's best on it. When the run begins, the boosts that were chosen for it are used
// up.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "ui/home/Room.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"

namespace home {

class UIBoost : public Component {
public:
    bool isMultiplierSelected = false;
    bool isShieldSelected = false;
    bool isCheckpointSelected = false;

    void InitBoostUI();
    void UseBoost();

    void OnCreate() override;
    static void Describe(TypeBuilder<UIBoost>& t);

private:
    Ref<navigation::MoveTextBox> textSongName, textArtist;
    Ref<Label> textHighscore;
    std::vector<Ref<SceneObject>> stars, crowns;  // the lit ones
    Ref<SceneObject> grayStars, grayCrowns;       // their children lie in the same places
};

}  // namespace home
