/*
 * Checks what the analytics facade sends for its smaller events, and under which conditions it
 * sends nothing. A long table runs log calls on one device and compares the text of what was sent
 * after each case. Two further tests follow the id that ties the steps of a loading together, and
 * the ways by which levels reach attribution and screens reach the crash reports.
 */
#include "ads/TypeReward.h"
#include "analytics/testing/FacadeTest.h"
#include "config/GameSettingInitial.h"
#include "engine/device/CrashReports.h"
#include "engine/device/Device.h"
#include "songs/audio/AudioDeviceDetector.h"

namespace analytics {
namespace {

using OtherEvents = FacadeTest;

// In this order, on one device: counters and remembered places go on from line to line.
TEST_F(OtherEvents, CarryTheirKeysUnderTheirConditions) {
    // Moon stays the current song for the whole table, which is why the reward song event names it
    // without being given it.
    Session()->SetCurrentSongPlay(song);
    // The last part is the season, which the tour reward event below sends as '12'.
    Settings::SetText("old_tournament_id", "world|2031|12");
    // The expected text gives each event's name with its keys; a real number ends in f, a 64-bit
    // one in L, and an empty text means that nothing was sent. Both spellings of the accumulated
    // count are keys as sent, so they must not be made alike. Nor is the text strictly in call
    // order: song_shard_click is logged before crosspromo_click and stands after it.
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[] { A::LogOnline("MP Room", ""); }, "MP Room(MP Room='')"},
        {[] { A::LogBattlePointRange(50, 0), A::LogBattlePointRange(3000, 0), A::LogBattlePointRange(3001, 0); },
         "MP Player Score Range(Song='<50') MP Player Score Range(Song='2000-3000') MP Player Score "
         "Range(Song='3000+')"},
        {[this] {
             // The 4.2 seconds are reported as range 5, and the second step, which follows at
             // once, as range 3.
             A::LogTimeBeginBattle(), game.RunSeconds(4.2), A::LogTimeBeginToMovetoGP(),
                 A::LogTimeMoveToGPToReadySong();
         },
         "MP Step1  Begin To Moveto(Time_Range=5) MP Step2 Moveto To ReadySong(Time_Range=3)"},
        {[] { A::LogBattlePlayerInfo(1, 999); }, ""},
        {[] { A::LogFinish("9"); }, "MP Battle Finish(Finish_Time='9') MP Player New User()"},
        {[] { A::LogEmoSent("wave"); }, "emo_sent(accummulated_count=1 emo_type='wave')"},
        {[] { A::LogFBLoginClick(""), A::LogFBLoginFailed(), A::LogFBLoginSuccess(), A::LogDataSyncPopupShow(true); },
         ""},
        {[] { A::LogFBLoginClick("setting"), A::LogFBLoginFailed(), A::LogDataSyncPopupShow(false); },
         "fb_login_click(accumulated_count=1 location='setting') login_fail_popup_show(accumulated_count=1 "
         "location='setting') data_sync_popup_show(accumulated_count=1 option='local' location='setting')"},
        {[] { A::LogFBLoginSuccess(), A::LogFBInviteClick(true), A::LogFBInviteSuccess(false); },
         "fb_login_success(accumulated_count=1 location='setting') FB Invite Friend Click setting() "
         "Fb Invite Success()"},
        {[] { A::LogAvatarChangeClosed(2, ""), A::LogOpenLeaderBoardClick(""), A::LogOpenShopPopup(""); }, ""},
        {[] { A::LogBattleImpression(), A::LogBattleEngagement(), A::LogBattleEngagement(); },
         "battle_impression(accumulated_count=1) battle_engagement(accumulated_count=1) "
         "battle_engagement(accumulated_count=2)"},
        {[] { A::LogNewUserInstallation("id", std::nullopt, "", std::nullopt); },
         "new_user_installation(appsflyer_id='id' install_time='')"},
        {[] { A::LogNormalSongPurchase("Moon", true, "home", true), A::LogNormalSongPurchase("Sun", true, "", false); },
         "Normal song purchase(song_name='Moon' source='discount' from='home') Normal song purchase(song_name='Sun' "
         "source='Coin')"},
        {[] { A::LogQuestClick(3, 1, "Mainmenu", 0.5f), A::LogQuestCompleted(3); },
         "quest_click(quest_id=3 reward_pack_no=1 category='Mainmenu' progression=0.5f accummulated_count=1) "
         "quest_completed(quest_id=3 reward_pack_no=1 quest_completed_no=0 accummulated_count=1)"},
        {[] { A::LogRewardSongShown("Sun", "1/3"); },
         "is_reward_song_shown(song_name='Moon' reward_song_name='Sun' progress='1/3' accumulated_count=1)"},
        {[] {
             // The pack event keeps its number, while reward_unlock turns song_id 7 into text.
             // DubbleCoin is sent as 'DoubleCoin', and the last call, with false, adds nothing.
             A::LogSongPackRewardAnalyticDic("impression", {{"songs", 3}});
             A::LogRewardUnlockEvent({{"song_id", 7}});
             A::LogAdsRewardStateEvent(true, ads::TypeReward::DubbleCoin);
             A::LogAdsRewardStateEvent(true, ads::TypeReward::DailyReward);
             A::LogAdsRewardStateEvent(false, ads::TypeReward::Ruby);
         },
         "impression(songs=3) reward_unlock(song_id='7') rewarded_started(for='DoubleCoin') "
         "rewarded_started(for='DailyReward')"},
        {[] { A::LogSongShardClick(), A::CrossPromo_Click("spring"); },
         "crosspromo_click(party_id='spring' accumulated_count=1) song_shard_click()"},
        {[] { A::LogAlbumOTALoadStart("a"), A::LogAlbumOTALoadSuccess("a", 2); },
         "album_ota_load_start(url='a' connection='offline') album_ota_load_end(url='a' duration=2f "
         "connection='offline')"},
        {[] { A::LogTourPopupShown(), A::LogTourPopupConfirm(), A::LogTourPopupInfo(); },
         "tour_popup_intro_shown() tour_popup_confirmed() tour_info_shown()"},
        {[] { A::LogTourReward(900, 2, "coins"); },
         "tour_reward_received(season='12' highscore=900 crown_no=0 rank=2 reward_received='coins' "
         "accummulated_count=1)"},
        {[] { A::LogScreenShow("battle", {{"none", Value()}, {"tab", 2}, {"screen", "duel"}}); },
         "screen(screen='duel' tab=2)"},
        {[] { A::LogThemeLoadingFail("themes/", 1, "cut", 0.5f), A::LogThemeLoadingSuccess("lake", 1, "first"); },
         "theme_loading_fail(theme_id='themes/' duration=1f reason='cut' current_percent=0.5f) "
         "theme_loading_success(theme_id='lake' duration=1f status='first')"},
        {[] { A::LogThemeUnlockedEvent("LAKE", 1, "ads", "shop", false); },
         "theme_unlock(theme_id='LAKE' order=1 unlock_type='ads' location='shop' preview_section_loading='fail' "
         "connection='offline' accummulated_count=1)"},
        {[] { A::LogSongListFallback("a", "b", "why", 404); },
         "load_songlist_fallback(failed_url='a' fallback_url='b' connection='offline' reason='why' error_code=404L)"},
        {[] {
             A::LogSongSearch("moon", SearchFinishAction::clear_search_bar, 1, {{"name1", "Moon"}}, {{"id1", "7"}});
             // A blank search sends nothing and leaves the last keyword alone, which is why "moon"
             // is still stored after the table.
             A::LogSongSearch("  ", SearchFinishAction::clear_search_bar, 0, {}, {});
         },
         "song_search(action_after_search='clear_search_bar' search_keywords='moon' number_of_results=1 "
         "connection='offline' mode='normal' id1='7' name1='Moon')"},
        {[] {
             // A button's name serves both as the event and as its key.
             A::LogScreenView("reward_song"), A::LogSearchEvent({{"action", "open"}}), A::LogButtonClick("Rate", "Now");
         },
         "screen_view(screen_view='reward_song') search(action='open') Rate(Rate='Now')"},
        {[this] {
             // The call without a song sends nothing, so the one event comes from the second call.
             A::LogLoadingSongResultTimeOut(nullptr, "", ""), A::LogLoadingSongResultTimeOut(song, "list", "late");
         },
         "loading_song_result_fail(fail_reason='late' song_id='7' song_name='Moon' popup_info='list' "
         "song_mode='normal')"},
        {[] {
             A::LogArtistSelected("Bach", "3"), A::LogArtistDone(1), A::LogGenreSelected("Waltz"), A::LogGenreDone(2);
         },
         "artist_select(artist='Bach' artistid='3') artist_select_done(count=1) genre_select(genre='Waltz') "
         "genre_select_done(count=2)"},
        {[] { A::LogSongRequest("", "Bach"), A::LogPopupRating("end", "later", std::nullopt, ""); },
         "request_submit(request_artist='Bach') popup_rating(action='later' type='end')"},
        {[] {
             // The three events are counted apart, so each starts at 1.
             A::LogTutorialPopupShown(FeatureScreen::create_room),
                 A::LogTutorialButtonClick(FeatureScreen::create_room);
             A::LogTutorialExitClick(FeatureScreen::create_room);
         },
         "tutorial_popup_shown(feature='create_room' accumulated_count=1) "
         "tutorial_button_click(feature='create_room' accumulated_count=1) "
         "tutorial_exit_click(feature='create_room' accumulated_count=1)"},
        {[] {
             // Dropped, because the developer mode is still off. It stays on for the cases after
             // this one, and a=2 goes through.
             A::LogOnlyDevMode("only", {{"a", 1}});
             config::GameSettingInitial::Instance()->bDevMode = true;
             A::LogOnlyDevMode("only", {{"a", 2}});
         },
         "only(a=2)"},
        {[] {
             // Empty text, a list and a blank id are ignored; only the last of the four names a
             // notification.
             for (const char* data : {"", "[1]", R"({"notification_id":" "})", R"({"notification_id":"d1"})"})
                 A::LogNotificationClick(data);
         },
         "ln_click(id='d1' accumulated_count=1)"},
        {[] { A::LogAudioDeviceConnect({songs::AudioDeviceType::Bluetooth, "A2DP", "Buds"}); },
         "extaudio_connect(type='bluetooth' name='Buds' raw_type='A2DP' accumulated_count=1)"},
        {[] { A::forcedAnalyticOption = 0, A::LogAlbumOTACheck(true), A::LogThemePreviewEvent("", 0, "", "", true); },
         ""},
    };
    // Order matters, since cases lean on what earlier calls left behind. A login click with
    // "setting" lends its location to the later failure, popup and success, whereas one with an
    // empty location keeps those that follow silent. A quest's completion takes its reward pack
    // from the click. The last case sets forcedAnalyticOption to 0, which silences its two calls,
    // so a case added after it would have to set the option back.
    for (const auto& [log, expected] : cases) {
        log();
        EXPECT_EQ(Sent(), expected);
    }
    EXPECT_EQ(Settings::GetText("song_search_last_keyword"), "moon");
    EXPECT_EQ(A::GetAccumulatedCount("theme_unlock", 1), 1);
    EXPECT_EQ(A::GetRangeTime(75), 60);
    // Logging a connected Bluetooth device did not make it the current one.
    EXPECT_EQ(A::GetAudioDeviceInfo(), "unknown.Unknown");
    // Each call counts one further and returns the new total, so 1 and 2 add up to 3 in whichever
    // order they are evaluated.
    EXPECT_EQ(A::CountTotalSongRecommendPlayed() + A::CountTotalSongRecommendPlayed(), 3);
}

TEST_F(OtherEvents, TheStepsOfOneLoadingShareAnId) {
    A::LogLoadingResult(LoadingType::initial_loading, "init", "init", 2, "success");
    // The initial loading goes out under a name of its own and carries no loading_session_id.
    EXPECT_EQ(SentEvents::Shape(sent.Last("FN_loading_result")),
              "loading_type song_id song_name time:f internet_status result sqlite_size_kb:L");
    // Logs one step, gives it a frame to go out and returns the id it carried.
    const auto step = [&] {
        A::LogGameSessionLoadingEvent("get_midi_start", {{"from", "s3"}});
        game.Step();
        return sent.Last("get_midi_start").Get("loading_session_id").ToText();
    };
    const auto id = step();
    EXPECT_EQ(step(), id);
    // Clears the steps sent so far, so that the next comparison sees the loading result alone.
    Sent();
    Device().reachability = Reachability::Mobile;
    A::LogLoadingResult(LoadingType::song_select_loading, "7", "Moon", 1, "fail", "cut");
    EXPECT_EQ(Sent(),
              "loading_result(loading_type='song_select_loading' song_id='7' song_name='Moon' time=1f "
              "internet_status='DataNetwork' result='fail' error_id='cut' loading_session_id='" +
                  id + "')");
    // Ends the shared id; without this call the next step would carry the old one.
    A::ResetGameSessionLoadingEvent();
    EXPECT_NE(step(), id);
}

TEST_F(OtherEvents, LevelsReachAttributionAndScreensTheCrashReports) {
    Destroy(A::Instance());  // and its filter with it
    A::userAppsFlyer = true;
    Player()->GetPlayerData()->country = "de";
    A::LogLevelUp("6");
    // One level gives two attribution events: af_level with its details, and Lvup_6 with the level
    // in its name.
    EXPECT_EQ(Attributed(), R"(af_level {"af_level":"6","af_country":"de","af_time_in_game":"1"} Lvup_6 {})");

    const auto reports = std::make_shared<CrashReportsStandIn>();
    // Put in place after the level has been logged, so the five calls counted below come from
    // opening the scene.
    CrashReports::Use(reports);
    A::LogOpenScene("ResultUI");
    // Lvlup appears here as well because Sent had not been asked since the level was logged.
    EXPECT_EQ(Sent(), "Lvlup(Level='6') Open scene(scene Name='ResultUI')");
    ASSERT_EQ(reports->calls.size(), 5u);
    EXPECT_EQ(reports->calls.front(), "SetKey current_screen ResultUI");
}

}  // namespace
}  // namespace analytics
