// One piece of news in the carousel: a picture with a title, a text that scrolls when it is long, and up to two
// buttons, each of which may run an action. It is hidden until its picture has come or failed.
#pragma once
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/draw/Alignment.h"
#include "engine/scene/Component.h"
#include "events/news/IngamePopup.h"

namespace engine {
class Image;
class Label;
class RectTransform;
class ScrollView;
}  // namespace engine
namespace navigation {
class LoadWebImage;
}

namespace events {

class IngamePopupItem : public Component {
public:
    static constexpr float FULL_CONTENT_HEIGHT = 485;
    // One of the buttons has been handled; with whether it had an action.
    static inline Static<Event<bool>> OnPopupClose;

    void Initialize(const Shared<IngamePopup>& popup);
    const std::string& popupId() const { return popupData->popupId; }
    void ButtonClose_OnClick();
    void ButtonConfirm_OnClick();

    // The sum of a row (256 top, 512 middle, 1024 bottom, 2048 baseline, 4096 midline, 8192 capline) and a column
    // (1 left, 2 centre, 4 right, 8 justified, 16 flush, 32 geometry). Any other number is the upper left.
    static Alignment GetTextAlignmentOption(int code);

    Ref<Label> title, content, confirmBtnTxt;
    Ref<ScrollView> contentScroll;
    Ref<RectTransform> contentScrollRect;
    Ref<Image> contentScrollbar;
    Ref<navigation::LoadWebImage> backgroundImg;
    Ref<SceneObject> closeBtn, confirmBtn;
    Shared<IngamePopup> popupData;

    void OnFrame() override;
    static void Describe(TypeBuilder<IngamePopupItem>& t);

private:
    void SetBackgroundImage(const std::string& url);
    void SetContentText(const IngamePopup& popup);
    void SetContentBody(const IngamePopup& popup);
    void SetButtons(const IngamePopup& popup);
    bool ExecuteAction(const std::string& actionJson, bool isConfirm);
};

}  // namespace events
