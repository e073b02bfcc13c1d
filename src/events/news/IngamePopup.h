// One piece of news, as its JSON file defines it, and the saved record of how often each has been shown today.
#pragma once
#include "engine/base/DateTime.h"
#include "events/Room.h"

namespace events {

struct IngamePopup {
    std::string popupId;
    std::string title, content;  // keys of texts, or the texts themselves
    // Lengths are units of a screen 588 wide.
    int contentTextSize = 0;
    int contentTextAlignment = 0;  // see IngamePopupItem::GetTextAlignmentOption
    float contentTopPadding = 0;
    float contentHeight = 0;  // 0: all there is
    std::string backgroundImageUrl;
    int priority = 0;  // the highest comes first
    int limitPerDay = 0;
    bool showCloseButton = false, showConfirmButton = false;
    std::string onClose, onConfirm;  // actions, in JSON
    std::string buttonConfirmText;
    std::string conditionBegin, conditionEnd;  // queries on the local database
    std::string dateTimeBegin, dateTimeEnd;
    bool isRecipientTimeZone = false;
    bool requirePassTutorial = false;

    bool isBackgroundLoaded = false;  // not of the file

    static void Describe(TypeBuilder<IngamePopup>& t);
};

struct IngamePopupPref {
    std::string popupId;
    DateTime lastShowTime;
    int todayShowCount = 0;
    static void Describe(TypeBuilder<IngamePopupPref>& t);
};

struct IngamePopupPrefList {
    static constexpr const char* PREF_INGAME_POPUP = "PREF_INGAME_POPUP";

    const IngamePopupPref* FindPrefInList(std::string_view id) const;  // null for none
    // Takes the place of the entry with its id, and is saved.
    void UpdatePref(const IngamePopupPref& newPref);
    void SavePref() const;

    std::vector<IngamePopupPref> ingamePopupPrefList;
    static void Describe(TypeBuilder<IngamePopupPrefList>& t);
};

}  // namespace events
