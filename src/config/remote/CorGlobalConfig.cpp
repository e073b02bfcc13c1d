/*
 * Describes the settings of the whole game and creates their nested theme settings at
 * construction. CorGlobalConfig points to a SelectionThemeV2Config, which in turn holds
 * SelectionThemeV2Data records, so the three descriptions build on each other.
 */
#include "config/remote/CorGlobalConfig.h"

namespace config {

void SelectionThemeV2Data::Describe(TypeBuilder<SelectionThemeV2Data>& t) {
    t.Fields<&SelectionThemeV2Data::type, &SelectionThemeV2Data::name>();
}

void SelectionThemeV2Config::Describe(TypeBuilder<SelectionThemeV2Config>& t) {
    // themePlayed is a pointer that starts empty, so check it before use; the entries of listTheme
    // are held by value.
    t.Fields<&SelectionThemeV2Config::songStartX, &SelectionThemeV2Config::levelX, &SelectionThemeV2Config::listTheme,
             &SelectionThemeV2Config::themePlayed>();
}

void CorGlobalConfig::Describe(TypeBuilder<CorGlobalConfig>& t) {
    // hashAFEvent builds its set from lstEventSendToAF on each call, so the list is all that has
    // to be described.
    t.Fields<&CorGlobalConfig::OnPermissionPopup, &CorGlobalConfig::waittingShowAds,
             &CorGlobalConfig::limit_time_show_ad_tutorial, &CorGlobalConfig::ContinueCloseBtnShowAfterTime,
             &CorGlobalConfig::useSuperpowered_iOS, &CorGlobalConfig::useFacebookLogin_iOS,
             &CorGlobalConfig::turnOnGoogleFeature, &CorGlobalConfig::ab_unlock_endless_mode_win,
             &CorGlobalConfig::beginDistanceBySecond_endless, &CorGlobalConfig::speed_ab_unlock_endless_mode_win,
             &CorGlobalConfig::turnOnPromotionSongList, &CorGlobalConfig::enableMoreGameBtn,
             &CorGlobalConfig::enableRewardVideo, &CorGlobalConfig::ListAlbumIcon, &CorGlobalConfig::enableFlowOpenGM,
             &CorGlobalConfig::passwordGM, &CorGlobalConfig::timeoutLogin, &CorGlobalConfig::special_song_url,
             &CorGlobalConfig::genre_4tabs, &CorGlobalConfig::enable_genre_tab, &CorGlobalConfig::dailyquest_session,
             &CorGlobalConfig::dailyquest_timeeachsession, &CorGlobalConfig::enable_questsongs,
             &CorGlobalConfig::lstEventSendToAF, &CorGlobalConfig::lstNewEventAFV2,
             &CorGlobalConfig::configSelectionThemeV2>();
}

// Creates the theme settings so that configSelectionThemeV2 can be used before anything is read;
// they start with songStartX 0 and levelX -1.
CorGlobalConfig::CorGlobalConfig() : configSelectionThemeV2(MakeShared<SelectionThemeV2Config>()) {}

}  // namespace config
