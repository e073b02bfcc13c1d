// Four keys do for four fingers, each on its string, beside mouse and touch screen. A finger comes down on the line, or
// on the lamp that waits lower; it follows a ribbon that it holds, and throws a flick the way of its arrow. What is
// touched cannot tell the difference. Where there is no touch screen, their letters are shown.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class WorldText;
}

namespace gameplay {

class GamePlayCore;
class TileBase;

class KeyFingers : public Component {
public:
    Ref<WorldText> letter;  // to copy: what the keys bear is shown while the board waits

    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<KeyFingers>& t);

private:
    struct Finger {
        Vector2 place;       // pixels
        Ref<TileBase> lamp;  // on which it came down
    };

    void OnKey(int lane, bool isDown, float after);
    Vector2 PlaceToPress(int lane) const;
    void LetGo(int lane);
    void Move(int lane, Vector2 place);
    void ShowLetters() const;

    Ref<GamePlayCore> core;
    std::vector<Ref<WorldText>> letters;
    std::array<Finger, 4> fingers;
};

}  // namespace gameplay
