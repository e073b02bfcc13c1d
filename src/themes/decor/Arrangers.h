// Two components that lay decorations out when their scene starts, and again when they are asked.
#pragma once
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class Camera;
class SpriteRenderer;
}  // namespace engine

namespace themes {

enum class ScreenEdge { Top = 0, Bottom = 1, Left = 2, Right = 3 };
void Describe(EnumBuilder<ScreenEdge>& e);

struct AlignedObject {
    Ref<SceneObject> target;
    ScreenEdge edge = ScreenEdge::Bottom;
    float offset = 0;  // inwards, in world units
    static void Describe(TypeBuilder<AlignedObject>& t);
};

// Puts objects at edges of the screen; their other coordinate stays.
class ScreenEdgeAligner : public Component {
public:
    Ref<Camera> targetCamera;  // else the board's, else the main one
    std::vector<AlignedObject> objects;

    void AlignAll();

    void OnStart() override;
    static void Describe(TypeBuilder<ScreenEdgeAligner>& t);
};

// Replaces its children by a column of sliced sprites around its middle, the first one on top.
class SpriteArranger : public Component {
public:
    float spacing = 0.2f;
    int count = 5;
    Vector2 spriteSize{1, 1};
    Ref<SpriteRenderer> spriteTemplate;

    void Arrange();

    void OnStart() override { Arrange(); }
    static void Describe(TypeBuilder<SpriteArranger>& t);
};

}  // namespace themes
