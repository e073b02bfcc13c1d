/*
 * OnSet clones the given element under parent, hangs the tooltip on the clone and lets it unfold.
 * A tap on one of the clone's buttons leads to OnClose, which destroys the clone and then tells
 * the caller. There is just one tooltip, which moves between parent and clone, so it has to be
 * taken back before a clone is destroyed.
 */
#include "ui/navigation/tutorials/hints/TutorialPopup.h"

#include "devtools/DeveloperEntry.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/buttons/FilterTab.h"
#include "ui/navigation/widgets/layout/ScreenPlace.h"

namespace navigation {

REGISTER_COMPONENT(TutorialPopup);
REGISTER_COMPONENT(TutorialPopupHelper);

void TutorialPopup::Describe(TypeBuilder<TutorialPopup>& t) {
    using P = TutorialPopup;
    t.Base<SVView>();
    t.Fields<&P::parent, &P::tooltip, &P::arrow, &P::content, &P::widthContent>();
}

void TutorialPopup::OnSet(const Value& opened) {
    const auto popupData = opened.Get<TutorialPopupData>();
    // Data without an element changes nothing, not even a copy that is already up.
    if (!popupData || !popupData->rect) return;
    // The popup can be set again while a copy is showing; without this the old one would stay
    // behind.
    DropCopy();
    onClosed = popupData->OnClose;
    MakeCopy(popupData->rect);
    content->SetText(popupData->content);
    SetToolTipPos();
}

void TutorialPopup::MakeCopy(const Ref<RectTransform>& original) {
    rectObj = Instantiate(original, parent);
    const auto copy = rectObj->Object();
    if (const auto helper = copy->GetComponent<TutorialPopupHelper>()) helper->SetEnabled(false);
    // Anchors and pivot go to the middle before size and position are set, since both are read
    // relative to them. The copy then keeps the original's measured size even if that was
    // stretched by its old parent.
    rectObj->SetAnchors({0.5f, 0.5f});
    rectObj->SetPivot({0.5f, 0.5f});
    rectObj->SetSize(original->Size());
    rectObj->SetAnchoredPosition(MiddleSeenFrom(parent, *original));
    copy->SetLocalZ(0);

    auto buttons = copy->GetComponents<Button>();
    // Falls back on the children when the element has no Button of its own, so that a tap on a
    // nested one closes the popup too.
    if (buttons.empty()) buttons = copy->GetAllInChildren<Button>(true);
    for (const auto& button : buttons) button->OnClick.Add(this, &TutorialPopup::OnClose);
}

void TutorialPopup::SetToolTipPos() {
    const auto bubble = tooltip->Object();
    bubble->SetParent(rectObj->Object(), Keep::Local);
    bubble->SetActive(true);
    tooltip->SetSize({widthContent, CalculateLineHeight(content, content->Text(), widthContent, 100)});

    const Vector2 place = rectObj->AnchoredPosition();
    const Vector2 edge{0.5f, place.y > 0 ? 1.0f : 0.0f};
    arrow->SetAnchors(edge);
    arrow->SetPivot(edge);
    arrow->Object()->Child(0)->SetLocalRotation({0, 0, place.y > 0 ? 180.0f : 0.0f});
    const float side = place.x > 0 ? 1 : -1;
    // With widthContent 360 this is 144. Tooltip and arrow are shifted sideways by it in opposite
    // directions, so the arrow stays in line with the copy while the box leans towards the middle
    // of the screen.
    const float aside = widthContent * 0.5f * 0.8f;
    arrow->SetAnchoredPosition(Vector2{aside, arrow->Height()} * side);
    tooltip->SetAnchoredPosition(Vector2{aside, arrow->Height() + rectObj->Height()} * -side);

    // A tween left from an earlier opening would fight over the same scale. The bubble starts flat
    // and unfolds in half a second.
    KillTweens(bubble);
    bubble->SetLocalScale({1, 0, 1});
    ScaleYTo(bubble, 1, 0.5f);
}

// Measures in a layout of its own, without touching the label. A label that does not wrap passes 0
// in place of the width. With a minimum of 100, a height of 64 gives 100 and 140 stays 140.
float TutorialPopup::CalculateLineHeight(const Ref<Label>& textUI, const std::string& textContent, float cellWidth,
                                         float minCellHeight) {
    TextLayout layout;
    layout.SetStyle({.font = textUI->font,
                     .bold = textUI->fontStyle == FontStyle::Bold,
                     .size = textUI->fontSize,
                     .tags = textUI->richText,
                     .letterSpacing = textUI->letterSpacing,
                     .lineSpacing = textUI->lineSpacing});
    layout.SetText(textContent);
    return std::max(layout.PreferredHeight(textUI->wrap ? cellWidth : 0), minCellHeight);
}

void TutorialPopup::DropCopy() {
    tooltip->Object()->SetActive(false);
    // Must come before Destroy, which would take the tooltip along as a child of the copy. Before
    // the first copy there is nothing to destroy.
    tooltip->Object()->SetParent(parent, Keep::Local);
    if (rectObj) Destroy(rectObj->Object());
}

void TutorialPopup::OnClose() {
    SVView::OnClose();
    DropCopy();
    // Emptied before the call, so it runs once, and a callback that opens this popup again does
    // not have its new one wiped.
    std::exchange(onClosed, {})();
}

void TutorialPopup::OnEnable() {
    SVView::OnEnable();
    // The flag is used up by one enabling; the next opening stays open.
    if (std::exchange(shouldCloseWhenEnable, false)) OnClose();
}

void TutorialPopupHelper::Describe(TypeBuilder<TutorialPopupHelper>& t) {
    using H = TutorialPopupHelper;
    t.Base<Component>();
    t.Fields<&H::priority, &H::contentForPopup, &H::contentLocalized, &H::engageMessage>();
}

Routine TutorialPopupHelper::ReEnableLayoutGroup(Ref<Layout> group) {
    co_await Seconds(0.15);
    // The group may have been destroyed during the wait.
    if (group) group->SetEnabled(true);
}

DEVELOPER_ENTRY("Hints/Copy with a tooltip", From::Home, [] {
    const auto tabs = engine::Scenes::FindAll<FilterTab>(false);
    const auto button = tabs.at(tabs.size() / 2)->GetComponent<RectTransform>();
    SV_Root::Instance()->LoadPopup(PopupID::TutorialPopup, TutorialPopupData{button, "Tap here to go on.", {}});
});

}  // namespace navigation
