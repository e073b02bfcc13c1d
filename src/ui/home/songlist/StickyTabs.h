// Keeps the tabs of a list in reach: they lie at the lower end of its header and go up with it, but stay when they have
// come to the top, and the songs fade away behind them. A list that is let go with half a row of doors above them
// glides on until the doors are whole or gone.
#pragma once
#include "engine/scene/Component.h"
#include "ui/home/Room.h"

namespace engine {
class RectTransform;
}
namespace navigation {
class ScrollerController;
}

namespace home {

class StickyTabs : public Component {
public:
    bool IsAtTop() const { return isAtTop; }
    float Height() const;
    void Place();
    void ClearHeader();  // unless all of it is in sight; what lies below stays so

    void OnEnable() override;
    void OnStart() override;
    void OnLateFrame() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<StickyTabs>& t);

private:
    float Way() const;  // that they still have to go to the top
    void GoTo(float way, float seconds = 0);
    void ComeToRest();

    Ref<navigation::ScrollerController> list;
    Ref<RectTransform> clip;  // cuts the songs off
    Ref<RectTransform> view;  // the list's viewport within; it keeps its place
    bool isAtTop = false, isLetGo = false;
    float belowHeader = 0;  // from the lower end of the header to their upper edge
    float clipTop = 0, softTop = 0;
};

}  // namespace home
