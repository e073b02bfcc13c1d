// What analytics learn of the note collection. Making one lets its events through the sink's whitelist.
#pragma once
#include "engine/base/Value.h"
#include "events/Room.h"

namespace events {

class NoteCollectionAnalytic : public Tracked {
public:
    static constexpr const char* ACTIVE_SHOW = "notes_collection_active_show";
    static constexpr const char* ACTIVE_CLOSE = "notes_collection_active_close";
    static constexpr const char* ACTIVE_PLAY = "notes_collection_active_play";
    static constexpr const char* ACTIVE_CLAIM = "notes_collection_active_claim";
    static constexpr const char* MILESTONE = "notes_collection_milestone";
    static constexpr const char* POPUP_SHOW = "notes_collection_popup_show";
    static constexpr const char* POPUP_CLAIM = "notes_collection_popup_claim";
    static constexpr const char* POPUP_CLOSE = "notes_collection_popup_close";
    static constexpr const char* REWARD = "notes_collection_reward";

    NoteCollectionAnalytic();

    // The feature's popup, and the counter's claim button; the screen is "home" or "result".
    void LogShowFeaturePopup(const std::string& screen);
    void LogCloseFeaturePopup();
    void LogPlaySongInFeaturePopup();
    void LogShowClaimPopup(const std::string& screen);
    // The reward popup.
    void LogAutoShowClaimPopup();
    void LogClaimReward();
    void LogClosePopupReward();

    void LogMileStoneCompleted(int completedAmount);
    void LogReward(const std::string& rewardType, const Value& idSong, const std::string& idTheme);
    void UpdateUserPropertiesFSAds(bool state);
};

}  // namespace events
