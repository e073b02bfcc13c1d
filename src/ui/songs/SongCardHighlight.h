// With the feature flag SongCardEffect the card of the song whose music is heard in the menus stands in a warm light.
// Its looks are "Rest" and "Lit".
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/songs/Room.h"
#include "ui/songs/SongCardUGUI.h"

namespace songcards {

class SongCardHighlight : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;  // the card may have been given another song
    static void Describe(TypeBuilder<SongCardHighlight>& t);

private:
    Ref<SongCardUGUI> card;
    Ref<navigation::VisualState> look;
};

}  // namespace songcards
