/*
 * Keeps a record of each finger on the menus and adds small sparkles at the sides. Each frame
 * OnFrame copies the position and phase of the current touches into the covers that CoverOf finds
 * or makes by finger id, except in the game scene. Apart from that, enabling the component starts
 * a short routine that holds the touch camera at depth 0.
 */
#include "ui/home/legacy/MenuTouchEffect.h"

#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Touches.h"
#include "notemode/CantivoGameplayData.h"
#include "ui/navigation/SceneManager.h"

namespace home {

REGISTER_COMPONENT(MenuTouchEffect);
REGISTER_COMPONENT(DragHomeEffect);

void MenuTouchEffect::Describe(TypeBuilder<MenuTouchEffect>& t) {
    using M = MenuTouchEffect;
    t.Base<Component>();
    t.Fields<&M::touchCamera, &M::triangle, &M::leftSpawnTriangle, &M::rightSpawnTriangle>();
}

void DragHomeEffect::Describe(TypeBuilder<DragHomeEffect>& t) {
    t.Base<Component>();
    t.Operations<&DragHomeEffect::OnDrag, &DragHomeEffect::OnDragEnd>();
}

void MenuTouchEffect::OnEnable() {
    if (touchCamera) RunRoutine(HoldCameraBack());
}

// The scene stack gives a scene's cameras their depths while it arrives.
Routine MenuTouchEffect::HoldCameraBack() {
    // Sets the depth again 30 times at steps of 0.05 seconds, about 1.5 seconds in all, because a
    // single write could be overwritten during the arrival. It ends early if the camera goes away.
    for (int check = 0; check < 30 && touchCamera; ++check) {
        touchCamera->depth = 0;
        co_await Seconds(0.05);
    }
}

notemode::TouchCover& MenuTouchEffect::CoverOf(int finger) {
    // Makes the cover on first use, so the lookup below always finds one. Later touches with the
    // same id share it.
    if (!dicTouchCover.Has(finger)) dicTouchCover.Set(finger, MakeShared<notemode::TouchCover>(finger));
    return **dicTouchCover.Find(finger);
}

void MenuTouchEffect::OnFrame() {
    if (navigation::SceneManager::Instance()->CurrentScene == navigation::Scenes::GamePlay) return;
    // With no touch at all, finger 0 still gets a cover. Its position and phase are left as they
    // were.
    if (Touches::Count() == 0) CoverOf(0);
    for (const auto& touch : Touches::All()) {
        auto& cover = CoverOf(touch.id);
        cover.position = WithZ(touch.position, 0);
        cover.phase = touch.phase;
    }
}

Routine MenuTouchEffect::SpawnTriangles() {
    while (triangle) {
        co_await Seconds(3);
        for (const auto& side : {leftSpawnTriangle, rightSpawnTriangle}) {
            // Each side is decided on its own, so a round can bring none, one or two sparkles. A
            // side without a spawn place is passed over.
            if (!side || Random::Chance(0.5f)) continue;
            const auto sparkle = Instantiate(triangle, side);
            sparkle->SetLocalScale(1);
            sparkle->SetLocalPosition(Vector3{});
            sparkle->SetActive(true);
            if (const auto motion = sparkle->GetComponent<ClipPlayer>()) motion->Play();
            // Each sparkle is removed after 2 to 3 seconds, and the next round is 3 seconds away,
            // so they do not pile up.
            Destroy(sparkle, Random::Float(2.0f, 3.0f));
        }
    }
}

}  // namespace home
