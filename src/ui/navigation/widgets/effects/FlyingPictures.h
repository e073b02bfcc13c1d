// A handful of coins or sparks that burst out of one place and fly to another, which may move meanwhile:
//
//     coins->OnArrive.Add(this, &Purse::Bounce);
//     coins->Play(FlyingPictures::PlaceOf(star), purse, 0.8f);
//
// They are copies of its inactive first child, used again and again, and are drawn where this object lies in its
// canvas. Places are pixels of the screen, so both ends may belong to other canvases and cameras.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace navigation {

class FlyingPictures : public Component {
public:
    int count = 8;
    float spread = 150;  // units of the canvas that they swing out

    Event<Ref<SceneObject>> OnArrive;  // for each picture, with its target

    // The last one arrives after so many seconds. Several flights may be under way.
    void Play(Vector2 fromPixels, const Ref<SceneObject>& target, float seconds);
    bool IsFlying() const { return !flights.empty(); }

    static Vector2 PlaceOf(const Ref<SceneObject>& object);
    Vector2 PlaceOf(Vector3 world) const;  // as the camera of this canvas sees it

    void OnLateFrame() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<FlyingPictures>& t);

private:
    struct Flight {
        Ref<SceneObject> picture, target;
        Vector2 from, swing, to;  // in this object's space
        float time = 0;           // below 0 while it waits for its turn
        float seconds = 0;
    };
    Vector2 ToLocal(Vector2 pixels) const;
    void Rest(const Ref<SceneObject>& picture);

    std::vector<Flight> flights;
    std::vector<Ref<SceneObject>> idle;
};

}  // namespace navigation
