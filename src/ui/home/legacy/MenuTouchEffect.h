// What the older menus know of fingers: where each one is, and a drag that a panel hands on.
#pragma once
#include "engine/scene/Component.h"
#include "ui/home/Room.h"

namespace engine {
class Camera;
}
namespace notemode {
struct TouchCover;
}

namespace home {

class MenuTouchEffect : public Component {
public:
    Dictionary<int, Shared<notemode::TouchCover>> dicTouchCover;  // by finger

    Routine SpawnTriangles();  // sparkles at both sides, for good; no menu starts them

    void OnEnable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<MenuTouchEffect>& t);

private:
    Routine HoldCameraBack();
    notemode::TouchCover& CoverOf(int finger);

    // Any may be none.
    Ref<Camera> touchCamera;
    Ref<SceneObject> triangle, leftSpawnTriangle, rightSpawnTriangle;
};

class DragHomeEffect : public Component {
public:
    Callback<Vector2> onDrag;
    Callback<> onDragEnd;

    void OnDrag(Vector2 delta) { onDrag(delta); }
    void OnDragEnd() { onDragEnd(); }
    static void Describe(TypeBuilder<DragHomeEffect>& t);
};

}  // namespace home
