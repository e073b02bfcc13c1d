// A layout element whose least width and height are shares of its parent's.
#pragma once
#include "engine/ui/Layout.h"
#include "ui/navigation/Room.h"

namespace navigation {

class LayoutElementWithPercent : public LayoutElement {
public:
    float minWidthShare = -1, minHeightShare = -1;  // below 0: not said

    Ref<RectTransform> rectParrent() const { return Object()->Parent()->GetComponent<RectTransform>(); }

    void OnEnable() override { OnLateFrame(); }
    void OnLateFrame() override;  // before the frame is laid out
    static void Describe(TypeBuilder<LayoutElementWithPercent>& t);
};

}  // namespace navigation
