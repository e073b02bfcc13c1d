// The score as a row of sprites, one for each digit. It keeps the row centred by moving its parent, and shows beside it
// the multiplier and the mark of a fever.
#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
class WorldText;
}  // namespace engine
namespace app {
struct Message;
}

namespace gameplay {

class SpriteNumberItem;

class SpriteNumberGeneric : public Component {
public:
    void RenderNumber(int number);  // a million and more is drawn as 0
    void FadeOutScore(float duration);
    void SetUpNumberObject(int numberLenght);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SpriteNumberGeneric>& t);

private:
    void OnScoreChange(int score);
    void OnFeverColor(const app::Message& message);

    Ref<SpriteNumberItem> genaricNumber;  // template of a cell; without it nothing is drawn
    int limitNumberColumn = 9;
    float spaceAmongNumber = 47;
    Vector3 scale{80, 80, 80};
    Ref<SceneObject> x2Fever;  // optional, like the next two
    Ref<SpriteRenderer> multiplier;
    Ref<WorldText> textMultiplier;
    bool showEffect = false;  // the mark follows the fever

    std::vector<Ref<SpriteNumberItem>> numbers;
    Vector3 cachePosition;  // of the parent
};

}  // namespace gameplay
