// Parts of the display that stand elsewhere in some themes, or on some screens.
#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace themes {
class CosmeticController;
}

namespace gameplay {

// Moves the score by what the theme on the board asks for.
class ScoreIngameOffset : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<ScoreIngameOffset>& t);

private:
    void OnThemeApplied();

    Ref<themes::CosmeticController> _cosmeticController;
    Vector2 applied;  // moving by the difference leaves a rectangle to its anchors
};

// Moves objects once, in one way on a screen with a notch and in another without.
class FixPositionIPX : public Component {
public:
    struct ObjectPositionInfo {
        Ref<SceneObject> Target;
        Vector3 DeltaChange, DeltaChangeForNotch;
        static void Describe(TypeBuilder<ObjectPositionInfo>& t);
    };
    std::vector<ObjectPositionInfo> FixPositonObjects;

    void OnStart() override;
    static void Describe(TypeBuilder<FixPositionIPX>& t);
};

}  // namespace gameplay
