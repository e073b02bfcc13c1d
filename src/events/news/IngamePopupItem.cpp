/*
 * Fills the view of one piece of news and answers its buttons. Initialize keeps the shared data,
 * hides the object until the picture is settled, and sets texts, body and buttons; the handlers
 * and popupId() read that data, so it has to come first. OnFrame then fits the scrolling to the
 * text, frame by frame. Both buttons run their action through ExecuteAction, and its answer is
 * passed on by OnPopupClose.
 */
#include "events/news/IngamePopupItem.h"

#include "app/actions/ActionSystem.h"
#include "devtools/GMTool.h"
#include "devtools/TestIngamePopup.h"
#include "engine/data/Localization.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "events/news/CarouselViewController.h"
#include "events/news/CommunicationEventTracking.h"
#include "ui/navigation/stack/DarezUzadidedaSceneManager.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace events {

REGISTER_COMPONENT(IngamePopupItem);

void IngamePopupItem::Describe(TypeBuilder<IngamePopupItem>& t) {
    using I = IngamePopupItem;
    t.Base<Component>();
    t.Fields<&I::title, &I::content, &I::confirmBtnTxt, &I::contentScroll, &I::contentScrollRect, &I::contentScrollbar,
             &I::backgroundImg, &I::closeBtn, &I::confirmBtn>();
    t.Operations<&I::ButtonClose_OnClick, &I::ButtonConfirm_OnClick>();
}

void IngamePopupItem::Initialize(const Shared<IngamePopup>& popup) {
    popupData = popup;
    SetBackgroundImage(popup->backgroundImageUrl);
    title->SetText(Localization::Get(popup->title));
    SetContentText(*popup);
    SetContentBody(*popup);
    SetButtons(*popup);
}

void IngamePopupItem::SetBackgroundImage(const std::string& url) {
    Object()->SetActive(false);
    backgroundImg->UpdateImageURL(url, {this, [this] {
                                            const auto picture = backgroundImg->GetImage();
                                            // With the default sprite the image is left as it is,
                                            // but the object still appears, so a failed picture
                                            // does not hide the text.
                                            if (picture->sprite != backgroundImg->defaultSprite)
                                                picture->SetEnabled(true);
                                            Object()->SetActive(true);
                                        }});
}

void IngamePopupItem::SetContentText(const IngamePopup& popup) {
    content->SetText(Localization::Get(popup.content));
    // A size of 0 or less keeps the label's own.
    if (popup.contentTextSize > 0) content->fontSize = static_cast<float>(std::min(popup.contentTextSize, 200));
    content->alignment = GetTextAlignmentOption(popup.contentTextAlignment);
}

Alignment IngamePopupItem::GetTextAlignmentOption(int code) {
    static const std::map<int, int> rows{{256, 0}, {512, 1}, {1024, 2}, {2048, 1}, {4096, 1}, {8192, 0}};
    static const std::map<int, int> columns{{1, 0}, {2, 1}, {4, 2}, {8, 0}, {16, 0}, {32, 1}};
    // The low byte is the column, the rest the row. 1028 is 1024 and 4, so row 2 and column 2, and
    // 2 * 3 + 2 = 8, the lower right. 0 or a mix such as 3 is in no map and falls back.
    const auto row = rows.find(code & ~0xFF), column = columns.find(code & 0xFF);
    if (row == rows.end() || column == columns.end()) return Alignment::UpperLeft;
    return static_cast<Alignment>(row->second * 3 + column->second);
}

void IngamePopupItem::SetContentBody(const IngamePopup& popup) {
    const bool isFull = popup.contentHeight <= 0;
    const float padding = isFull ? 0 : popup.contentTopPadding;
    // Padding takes from the full height: 400 under a padding of 100 is cut to 485 - 100 = 385. A
    // padding above 485 would make the height negative, hence the bound of 0 below.
    const float height = isFull ? FULL_CONTENT_HEIGHT : std::min(popup.contentHeight, FULL_CONTENT_HEIGHT - padding);
    contentScrollRect->SetHeight(std::max(height, 0.0f));
    contentScrollRect->SetAnchoredPosition({0, -std::max(padding, 0.0f)});
}

void IngamePopupItem::SetButtons(const IngamePopup& popup) {
    closeBtn->SetActive(popup.showCloseButton);
    confirmBtn->SetActive(popup.showConfirmButton);
    if (!popup.buttonConfirmText.empty()) confirmBtnTxt->SetText(Localization::Get(popup.buttonConfirmText));
}

void IngamePopupItem::OnFrame() {
    const float room = contentScrollRect->Height(), needed = content->PreferredHeight();
    const bool isLong = needed > room;
    contentScroll->content->SetHeight(std::max(room, needed));  // a short text is aligned in all the room
    contentScroll->vertical = isLong;
    contentScrollbar->color = isLong ? Color::White.WithAlpha(128 / 255.0f) : Color{0, 0, 0, 0};
    if (!isLong) return;
    // With a room of 100 and 400 needed, seen is 0.25: the bar spans 0.75 to 1 at position 1, and
    // 0 to 0.25 at position 0. The clamp keeps it on its track when the position runs past an end.
    const float seen = room / needed, below = std::clamp(contentScroll->VerticalPosition(), 0.0f, 1.0f) * (1 - seen);
    contentScrollbar->Transform()->SetAnchors({1, below}, {1, below + seen});
}

// ---- buttons

void IngamePopupItem::ButtonClose_OnClick() {
    CommunicationEventTracking::LogIngamePopupClose(popupId());
    // A preview leads back to the developer tools and does not run onClose.
    if (*devtools::TestIngamePopup::IsTestingPopup) {
        if (const auto stack = Scenes::FindFirst<navigation::DarezUzadidedaSceneManager>()) stack->ShowGM(true);
        devtools::GMTool::ShowTestIngamePopup();
        return OnPopupClose->Raise(false);
    }
    OnPopupClose->Raise(ExecuteAction(popupData->onClose, false));
}

void IngamePopupItem::ButtonConfirm_OnClick() { OnPopupClose->Raise(ExecuteAction(popupData->onConfirm, true)); }

bool IngamePopupItem::ExecuteAction(const std::string& actionJson, bool isConfirm) {
    // The outcome may come when the item has long gone.
    static Tracked lasting;
    // The id is copied and the callback hangs on lasting, so it needs nothing of the item. For the
    // close button it logs nothing, as the handler has already sent that event.
    const auto report = [&](std::string outcome) {
        return Callback<>(&lasting, [id = popupId(), outcome, isConfirm] {
            if (isConfirm) CommunicationEventTracking::LogIngamePopupClick(id, outcome);
        });
    };
    const auto action =
        actionJson.empty() ? nullptr : app::ActionSystem::GenerateAction(actionJson, app::ActionFrom::INGAME_POPUP);
    if (!action) {
        // Reported at once, so a confirm click is logged even when there is no action to run.
        report("action_fail")();
        return false;
    }
    CarouselViewController::AllowOnboarding();
    action->Run(report(action->GetDescription()), report("action_fail"));
    // Tells that an action was started, not that it succeeded.
    return true;
}

}  // namespace events
