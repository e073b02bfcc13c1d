// Shows a copy of one element of the screen above the dimming, with a tooltip beside it; a tap on the copy closes it.
//
//     SV_Root::Instance()->LoadPopup(PopupID::TutorialPopup, TutorialPopupData{button, text});
#pragma once
#include "app/MessageBusType.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
class Layout;
}  // namespace engine

namespace navigation {

struct TutorialPopupData {
    Ref<RectTransform> rect;
    std::string content;
    Callback<> OnClose;
};

class TutorialPopup : public SVView {
public:
    Ref<SceneObject> parent;  // fills the screen; holds the copy, and the tooltip while there is none
    Ref<RectTransform> tooltip;
    Ref<RectTransform> arrow;  // its child is the picture, which points down
    Ref<Label> content;
    float widthContent = 360;
    bool shouldCloseWhenEnable = false;
    Ref<RectTransform> rectObj;  // the copy

    void SetToolTipPos();
    // How high this text is in that label's style and a box of that width, but at least minCellHeight.
    static float CalculateLineHeight(const Ref<Label>& textUI, const std::string& textContent, float cellWidth,
                                     float minCellHeight);

    void OnSet(const Value& opened) override;
    void OnClose() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<TutorialPopup>& t);

private:
    void MakeCopy(const Ref<RectTransform>& original);
    void DropCopy();

    Callback<> onClosed;
};

// On an element that the popup may show: what there is to say of it.
class TutorialPopupHelper : public Component {
public:
    int priority = 0;
    std::string contentForPopup;
    std::string contentLocalized;
    app::MessageBusType engageMessage{2121};
    Ref<RectTransform> rect;

    Routine ReEnableLayoutGroup(Ref<Layout> group);

    void OnCreate() override { rect = GetComponent<RectTransform>(); }
    static void Describe(TypeBuilder<TutorialPopupHelper>& t);
};

}  // namespace navigation
