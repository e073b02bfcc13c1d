/*
 * Sends pictures from one screen place to a target, along a burst that bends into a homing path.
 * Play only queues flights, the later ones with a more negative time; OnLateFrame moves them,
 * follows the target and puts finished pictures back into the idle pool. Places pass through
 * screen pixels on their way into this object's space, which lets ends under different cameras
 * meet.
 */
#include "ui/navigation/widgets/effects/FlyingPictures.h"

#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace navigation {

REGISTER_COMPONENT(FlyingPictures);

namespace {

Ref<Camera> CameraOver(const Ref<SceneObject>& object) {
    const auto canvas = Canvas::Of(object);
    return canvas ? canvas->SeenBy() : nullptr;
}

Vector2 SeenAt(Vector3 world, const Ref<Camera>& camera) {
    // With no camera the world coordinates are taken as pixels already.
    return (camera ? camera->WorldToScreen(world) : world).XY();
}

}  // namespace

void FlyingPictures::Describe(TypeBuilder<FlyingPictures>& t) {
    t.Base<Component>();
    t.Fields<&FlyingPictures::count, &FlyingPictures::spread>();
}

Vector2 FlyingPictures::PlaceOf(const Ref<SceneObject>& object) {
    const auto rect = object->GetComponent<RectTransform>();
    return SeenAt(rect ? WithZ(rect->WorldCenter(), 0) : object->Position(), CameraOver(object));
}

Vector2 FlyingPictures::PlaceOf(Vector3 world) const { return SeenAt(world, CameraOver(Object())); }

Vector2 FlyingPictures::ToLocal(Vector2 pixels) const {
    return GetComponent<RectTransform>()->ScreenToLocal(pixels, CameraOver(Object())).value_or(Vector2());
}

void FlyingPictures::Play(Vector2 fromPixels, const Ref<SceneObject>& target, float seconds) {
    if (!target || !IsActiveAndEnabled()) return;
    constexpr float GoldenAngle = 2.39996f;  // spreads any number evenly, without drawing on the game's chance
    constexpr float Stagger = 0.3f;          // of the time, between the first and the last
    const auto from = ToLocal(fromPixels);
    for (int i = 0; i < count; ++i) {
        // The pool grows only when it is empty, so pictures of finished flights are used first.
        if (idle.empty()) idle.push_back(Instantiate(Object()->Child(0), Object()));
        // share runs from 1/count to 1: of 8 pictures the first waits 0.0375 of seconds and the
        // last 0.3. Each then flies for 0.7 of it, so the last lands when seconds are over.
        const float turn = float(i) * GoldenAngle, share = float(i + 1) / float(count);
        flights.push_back({.picture = idle.back(),
                           .target = target,
                           .from = from,
                           .swing = from + Vector2(std::cos(turn), std::sin(turn)) * (spread * (1 + share)),
                           .to = ToLocal(PlaceOf(target)),
                           .time = -seconds * Stagger * share,
                           .seconds = seconds * (1 - Stagger)});
        idle.pop_back();
    }
}

void FlyingPictures::OnLateFrame() {
    // Gathered here and raised after the erase, since a listener may call Play, which would push
    // into flights while erase_if walks it.
    std::vector<Ref<SceneObject>> reached;
    std::erase_if(flights, [&](Flight& flight) {
        flight.time += Time::Delta();
        if (flight.time >= flight.seconds) {
            Rest(flight.picture);
            reached.push_back(flight.target);
            return true;
        }
        if (flight.time < 0) return false;
        // A lost target leaves its last known place in the flight, so the picture still lands.
        if (flight.target) flight.to = ToLocal(PlaceOf(flight.target));
        // Out quickly, a moment's rest, then ever faster home.
        const float t = flight.time / flight.seconds, out = 1 - (1 - t) * (1 - t) * (1 - t), home = t * t * t;
        // At half time out is 0.875 and home 0.125: the burst has gone 0.525 of the way to swing,
        // and the picture an eighth of the way from there to the target.
        const auto burst = flight.from + (flight.swing - flight.from) * (out * 0.6f);
        flight.picture->SetActive(true);
        flight.picture->SetLocalPosition(burst + (flight.to - burst) * home);
        flight.picture->SetLocalScale(std::min(t * 8, 1.0f) * (1 - 0.3f * home));
        return false;
    });
    for (const auto& target : reached) OnArrive.Raise(target);
}

void FlyingPictures::OnDisable() {
    // The list is emptied before the pictures are hidden, and flights broken off here raise no
    // OnArrive.
    for (const auto& flight : std::exchange(flights, {})) Rest(flight.picture);
}

void FlyingPictures::Rest(const Ref<SceneObject>& picture) {
    Show(picture, false);
    idle.push_back(picture);
}

}  // namespace navigation
