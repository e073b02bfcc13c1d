/*
 * Gives the note collection's popups, milestones and rewards their event names and parameters and
 * hands them to AnalyticsHelper. It keeps no state of its own, but the constructor has to run
 * before the events are logged, since it puts their names on the whitelist. NoteCollectionService
 * makes its instance after the model has loaded and before it subscribes to messages.
 */
#include "events/notes/NoteCollectionAnalytic.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/MyFireBaseAnalytic.h"

namespace events {

using analytics::AnalyticsHelper;

NoteCollectionAnalytic::NoteCollectionAnalytic() {
    // An event name added to the header has to be added here too.
    analytics::MyFireBaseAnalytic::Whitelist->insert({ACTIVE_SHOW, ACTIVE_CLOSE, ACTIVE_PLAY, ACTIVE_CLAIM, MILESTONE,
                                                      POPUP_SHOW, POPUP_CLAIM, POPUP_CLOSE, REWARD});
}

void NoteCollectionAnalytic::LogShowFeaturePopup(const std::string& screen) {
    AnalyticsHelper::LogNormalAnalytic(ACTIVE_SHOW, "screen", screen);
}

void NoteCollectionAnalytic::LogCloseFeaturePopup() { AnalyticsHelper::LogNormalAnalytic(ACTIVE_CLOSE); }

void NoteCollectionAnalytic::LogPlaySongInFeaturePopup() { AnalyticsHelper::LogNormalAnalytic(ACTIVE_PLAY); }

void NoteCollectionAnalytic::LogShowClaimPopup(const std::string& screen) {
    AnalyticsHelper::LogNormalAnalytic(ACTIVE_CLAIM, "screen", screen);
}

void NoteCollectionAnalytic::LogAutoShowClaimPopup() { AnalyticsHelper::LogNormalAnalytic(POPUP_SHOW); }

void NoteCollectionAnalytic::LogClaimReward() { AnalyticsHelper::LogNormalAnalytic(POPUP_CLAIM); }

void NoteCollectionAnalytic::LogClosePopupReward() { AnalyticsHelper::LogNormalAnalytic(POPUP_CLOSE); }

void NoteCollectionAnalytic::LogMileStoneCompleted(int completedAmount) {
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(MILESTONE, {{"milestone_count", completedAmount}});
}

void NoteCollectionAnalytic::LogReward(const std::string& rewardType, const Value& idSong, const std::string& idTheme) {
    // The same three keys go out whatever the reward is, so a caller passes something even for the
    // id that doesn't apply.
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        REWARD, {{"reward", rewardType}, {"song_id", idSong}, {"theme_id", idTheme}});
}

void NoteCollectionAnalytic::UpdateUserPropertiesFSAds(bool state) {
    AnalyticsHelper::AddFirebaseUserProperties("nc_no_fs", state ? "true" : "false");
}

}  // namespace events
