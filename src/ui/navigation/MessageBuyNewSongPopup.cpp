/*
 * Shows one of two labels, depending on the number of new songs it is opened with, and leads to
 * MergeSceneUI_3. OnSet fills the labels; ClickOk then opens that scene, or just closes the popup
 * when it is the current one.
 */
#include "ui/navigation/MessageBuyNewSongPopup.h"

#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "ui/navigation/SceneManager.h"

namespace navigation {

REGISTER_COMPONENT(MessageBuyNewSongPopup);

void MessageBuyNewSongPopup::Describe(TypeBuilder<MessageBuyNewSongPopup>& t) {
    using M = MessageBuyNewSongPopup;
    t.Base<SSController>();
    t.Fields<&M::lbl1, &M::lbl2>();
    t.Operations<&M::ClickOk, &M::Clocse>();
}

void MessageBuyNewSongPopup::OnSet(const Value& data) {
    const int count = data.Get<int>(0);
    // Exactly one label shows: lbl1 from 1 upwards, lbl2 for 0 or less.
    lbl1->Object()->SetActive(count >= 1);
    lbl2->Object()->SetActive(count < 1);
    auto text = Localization::Get("320");
    // The first '-' of the text is the place for the number; a text without one stays as it is.
    if (const auto place = text.find('-'); place != text.npos)
        text.replace(place, 1, "<color=#00A2F4FF><b>" + std::to_string(count) + "</b></color>");
    lbl1->SetText(text);
}

// Over the songs themselves there is nothing to open.
void MessageBuyNewSongPopup::ClickOk() {
    const auto scenes = SceneManager::Instance();
    if (scenes->CurrentScene == Scenes::MergeSceneUI_3) return Clocse();
    scenes->OpenScene(Scenes::MergeSceneUI_3);
}

void MessageBuyNewSongPopup::Clocse() { SceneManager::Instance()->CloseScene(); }

void MessageBuyNewSongPopup::OnKeyBack() { ClickOk(); }

}  // namespace navigation
