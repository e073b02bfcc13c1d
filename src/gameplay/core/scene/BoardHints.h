// One line on the water. Under the lamp of a board that waits, after a loss or a pause, it asks for a tap; in a new
// player's first song it tells when to touch and when to hold, until they have done so a few times.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class WorldText;
}

namespace gameplay {

class GamePlayCore;
class TileBase;

class BoardHints : public Component {
public:
    std::string_view Wanted() const;  // the key of the text that is due, or none

    void OnCreate() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<BoardHints>& t);

private:
    Ref<SceneObject> WaitingLamp() const;
    void Place();

    Ref<WorldText> words;
    Ref<GamePlayCore> core;
    std::string_view shown;
    bool isFirstSong = false;
    int touched = 0, held = 0;
    Ref<TileBase> holding;
};

}  // namespace gameplay
