/*
 * Names the fields by which news and their showings are read and written as records, and keeps the
 * list of showings in the settings. A change goes through UpdatePref, which replaces one entry and
 * saves the whole list at once.
 */
#include "events/news/IngamePopup.h"

#include "engine/data/Record.h"
#include "engine/data/Settings.h"

namespace events {

void IngamePopup::Describe(TypeBuilder<IngamePopup>& t) {
    using P = IngamePopup;
    t.Fields<&P::popupId, &P::title, &P::content, &P::contentTextSize, &P::contentTextAlignment, &P::contentTopPadding,
             &P::contentHeight, &P::backgroundImageUrl, &P::priority, &P::limitPerDay, &P::showCloseButton, &P::onClose,
             &P::showConfirmButton, &P::onConfirm, &P::buttonConfirmText, &P::conditionBegin, &P::conditionEnd,
             &P::dateTimeBegin, &P::dateTimeEnd, &P::isRecipientTimeZone, &P::requirePassTutorial>();
}

void IngamePopupPref::Describe(TypeBuilder<IngamePopupPref>& t) {
    t.Fields<&IngamePopupPref::popupId, &IngamePopupPref::lastShowTime, &IngamePopupPref::todayShowCount>();
}

void IngamePopupPrefList::Describe(TypeBuilder<IngamePopupPrefList>& t) {
    t.Field<&IngamePopupPrefList::ingamePopupPrefList>();
}

// The pointer leads into the vector and holds until the next UpdatePref.
const IngamePopupPref* IngamePopupPrefList::FindPrefInList(std::string_view id) const {
    const auto found = std::ranges::find(ingamePopupPrefList, id, &IngamePopupPref::popupId);
    return found == ingamePopupPrefList.end() ? nullptr : &*found;
}

void IngamePopupPrefList::UpdatePref(const IngamePopupPref& newPref) {
    // Erasing first keeps a single entry for an id. newPref must not be an element of this list,
    // since the erasing would move or destroy it before it is added.
    std::erase_if(ingamePopupPrefList, [&](const auto& entry) { return entry.popupId == newPref.popupId; });
    ingamePopupPrefList.push_back(newPref);
    SavePref();
}

void IngamePopupPrefList::SavePref() const {
    Settings::SetText(PREF_INGAME_POPUP, WriteRecord(*this));
    Settings::Flush();
}

}  // namespace events
