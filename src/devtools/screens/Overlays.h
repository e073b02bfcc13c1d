// What developers lay over the running game to see what it does.
#pragma once
#include "devtools/Room.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"

namespace devtools {

// Frame rate, memory of the heap, and by which ids this build is known.
class MemoryControll : public Component {
public:
    Ref<Label> lbShow;
    bool isShow = false;

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<MemoryControll>& t);

private:
    float deltaTime = 0;  // seconds, evened out
    std::string ids;
};

// How many fingers are down, and a marker under each. One whose finger has gone stays where it was.
class GMTouchCount : public Component {
public:
    Ref<Label> count;
    std::vector<Ref<RectTransform>> touchImgImages;
    Ref<RectTransform> canvas;
    Vector2 imageAnchor{0.5f, 0.5f};  // of the markers, in shares of the screen

    void OnFrame() override;
    static void Describe(TypeBuilder<GMTouchCount>& t);
};

// Logs every pointer event that its object gets.
class TestDrag : public Component,
                 public BeginDragHandler,
                 public DragHandler,
                 public PointerDownHandler,
                 public PointerUpHandler,
                 public PointerEnterHandler,
                 public PointerExitHandler {
public:
    void OnStart() override { Note("start: "); }
    void OnBeginDrag(const PointerEvent&) override { Note("IBeginDragHandler: "); }
    void OnDrag(const PointerEvent&) override { Note("idrag: "); }
    void OnPointerDown(const PointerEvent&) override { Note("itouch: "); }
    void OnPointerUp(const PointerEvent&) override { Note("OnPointerUp: "); }
    void OnPointerEnter(const PointerEvent&) override { Note("ipointterEnter: "); }
    void OnPointerExit(const PointerEvent&) override { Note("OnPointerExit: "); }
    // For data: keys move no selection here, so the engine sends neither.
    void OnMove() { Note("OnMove: "); }
    void OnCancel() { Note("OnCancel: "); }

    static void Describe(TypeBuilder<TestDrag>& t);

private:
    void Note(const char* what) const;
};

}  // namespace devtools
