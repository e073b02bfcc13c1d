/*
 * Three separate overlays that share no state. The first builds its fixed text at the start and
 * joins it to fresh figures in each frame, the second moves markers to where fingers are, and the
 * third turns pointer events into log lines. The page of pointer events is also entered among the
 * developers' tools here.
 */
#include "devtools/screens/Overlays.h"

#include <malloc.h>

#include "app/Deployment.h"
#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/GameSettingInitial.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Touches.h"

namespace devtools {

REGISTER_COMPONENT(MemoryControll);
REGISTER_COMPONENT(GMTouchCount);
REGISTER_COMPONENT(TestDrag);

DEVELOPER_ENTRY("Tools/Pointer events", From::Anywhere, [] { ShowPage("developer/pointer_events"); });

void MemoryControll::Describe(TypeBuilder<MemoryControll>& t) {
    t.Base<Component>();
    t.Fields<&MemoryControll::lbShow>();
}

void MemoryControll::OnStart() {
    const auto settings = config::GameSettingInitial::Instance();
    // Put together once, as OnFrame appends it unchanged. Of the two addresses only the part after
    // the last slash is kept, so "a/b/c" shows as "c".
    ids = Format("Services: {0}\nApp name: {1}\nFacebookID: {2}\nFirebaseID: {3}\nConfigURL: {4}\nVersionURL: {5}",
                 Device().appId, app::Singleton::GameConfigManager()->GameInfo()->ProductName(),
                 app::PackagedKey("socialAppId"), app::PackagedKey("analyticsAppId"),
                 Split(settings->configKXURL, '/').back(), Split(settings->gameVersionKXURL, '/').back());
    isShow = true;
}

void MemoryControll::OnFrame() {
    // OnStart sets this last, when ids is ready.
    if (!isShow) return;
    // Moves a tenth of the way to the newest frame time, which keeps the number readable: from
    // 0.020 s, a frame of 0.030 s gives 0.021 s. Unscaled time keeps slow motion or a pause from
    // changing the rate.
    deltaTime += (Time::UnscaledDelta() - deltaTime) * 0.1f;
    // Blocks that the allocator maps separately are counted in hblkhd and not in arena, so they
    // are added to both totals. Shifting by 20 turns bytes into whole megabytes, rounded down.
    const auto heap = mallinfo2();
    lbShow->SetText(Format(
        "FPS: {3}\nTotalAllocatedMemory : {0}mb\nTotalReservedMemory : {1}mb\nTotalUnusedReservedMemory : {2}mb\n{4}",
        (heap.uordblks + heap.hblkhd) >> 20, (heap.arena + heap.hblkhd) >> 20, heap.fordblks >> 20, 1 / deltaTime,
        ids));
}

void GMTouchCount::Describe(TypeBuilder<GMTouchCount>& t) {
    using G = GMTouchCount;
    t.Base<Component>();
    t.Fields<&G::count, &G::touchImgImages, &G::canvas, &G::imageAnchor>();
}

void GMTouchCount::OnFrame() {
    count->SetText(Touches::Count());
    // Fingers beyond the number of markers are counted in the label but get no marker.
    for (int i = 0; i < Touches::Count() && i < std::ssize(touchImgImages); ++i) {
        const auto place = Touches::All()[i].position;
        // Shares of the screen make the place independent of the canvas's units. A touch at 810 of
        // 1080 pixels is 0.75, less the anchor 0.5 is 0.25, which on a canvas 400 wide is 100 from
        // the anchor.
        const Vector2 share{place.x / float(Screen::Width()), place.y / float(Screen::Height())};
        touchImgImages[i]->SetAnchoredPosition((share - imageAnchor) * canvas->Size());
    }
}

void TestDrag::Describe(TypeBuilder<TestDrag>& t) {
    t.Base<Component>();
    t.Operations<&TestDrag::OnMove, &TestDrag::OnCancel>();
}

void TestDrag::Note(const char* what) const { app::LogV2::Log(what + Object()->Name()); }

}  // namespace devtools
