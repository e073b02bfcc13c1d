/*
 * Plays through the life of notifications in the whole running game, from scheduling on pause or
 * quit to the song, tab or event that a tap leads to. The fixture installs the game, and its
 * helpers read the list of scheduled notifications and imitate a tap through a launch file. The
 * tests then look at that list, the sent analytics events, the current song and the stored
 * settings. Order matters throughout: a launch file has to be written before the game starts or
 * regains focus, and the settings that decide about scheduling come before the pause or quit. The
 * last test turns to the badges inside the game.
 */
#include "analytics/store/SQLiteTableLocalNotification.h"
#include "analytics/testing/SentEvents.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/device/Device.h"
#include "engine/device/LaunchFile.h"
#include "engine/ui/InputField.h"
#include "player/session/GlobalService.h"
#include "social/badges/NotifiControll.h"
#include "social/notifications/FirebaseMessageService.h"
#include "social/notifications/LocalPushManager.h"
#include "social/notifications/LocalPushRemoteConfig.h"
#include "social/notifications/NotificationDeepLink.h"
#include "social/notifications/NotificationManager.h"
#include "social/notifications/NotificationPages.h"
#include "social/notifications/NotificationsSettingHandler.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/testing/RankedPlayer.h"
#include "ui/navigation/MergeSceneType.h"

namespace social {
namespace {

class Notifications : public testing::Test, public app::RankedPlayer {
protected:
    void SetUp() override { ASSERT_TRUE(Install()); }

    // Reads the list back from the file it is kept in, so the tests see what was really written.
    // Text that does not parse gives a default Json instead of stopping the test.
    static Json Scheduled() {
        return ReadJson(Files::Read(Files::Persistent("platform/notifications.json")).bytes).value_or(Json());
    }
    // The action is JSON text inside the outer JSON, so it gets parsed separately. The doubled
    // braces are how Format writes single ones: Playing(3) carries {"type": "PlaySong", "param":
    // {"songID": "3"}}.
    static Json Playing(int song) {
        return Json::Object({{"notification_id", "tapped"},
                             {"action_data", Format(R"({{"type": "PlaySong", "param": {{"songID": "{0}"}}}})", song)}});
    }
    // The launch file is written while the game is out of focus, so that it is already there when
    // focus returns. The short run afterwards gives the game frames in which to act on it.
    void ComeBackBy(const char* kind, Json what) {
        App::FocusApp(false);
        LaunchFile::Write(kind, std::move(what));
        App::FocusApp(true);
        app->RunSeconds(0.2);
    }
    static int CurrentSong() { return player::GlobalService::Instance()->CurrentSongPlay()->id; }
};

TEST_F(Notifications, QuittingSchedulesAndTheStartByOneEmptiesTheListAndPlaysItsSong) {
    App::PauseApp(true);
    EXPECT_EQ(Scheduled().Size(), 0) << "not before the fourth result";
    App::PauseApp(false);

    // Four results are what scheduling waits for; the pause above, with a lower count, left the
    // list empty.
    Settings::SetInt("accumulated_count_song_result", 4);
    App::Quit();
    app->Step();
    const auto left = Scheduled();
    // Groups the fire times by title. Within a title they keep the order of the file, so index 0
    // is the first entry listed.
    std::map<std::string, std::vector<std::string>> times;
    for (const auto& one : left.Items()) times[one["title"].Text()].push_back(one["fireTime"].Text());
    const auto &comeback = times["The lamps are lit"], &newWeek = times["A new week"];
    ASSERT_EQ(comeback.size(), 19) << "the first of twenty is now";
    ASSERT_EQ(newWeek.size(), 20);
    EXPECT_EQ(comeback[0], "2027-01-10T12:00:00");
    EXPECT_EQ(newWeek[0], "2027-01-11T12:00:00");

    // Taps the first comeback notification by handing its own data to the launch file. This has to
    // happen before TurnOn, because the new start is what picks it up.
    for (const auto& one : left.Items())
        if (one["fireTime"].Text() == comeback[0]) LaunchFile::Write("notification", one["data"]);
    TurnOff();
    TurnOn();
    analytics::SentEvents sent;
    // The action from the launch file is held back until the home is there, so the test first
    // waits for it to be pending and only then for the song.
    ASSERT_TRUE(app->RunUntil(NotificationDeepLink::HasDeepLinkAction)) << "it waits for the home";
    ASSERT_TRUE(WaitForSong());
    EXPECT_EQ(CurrentSong(), 2);
    EXPECT_EQ(Scheduled().Size(), 0);
    EXPECT_EQ(sent.Last("PN_click").Get("from").ToText(), "comeback");
    EXPECT_EQ(sent.Last("ln_open").Get("action").ToText(), "ap");
    // 39 is the 19 comeback and 20 weekly notifications counted before the restart.
    EXPECT_EQ(analytics::SQLiteTableLocalNotification::GetAllUnloggedNotification().size(), 39);

    // With song 2 already playing, a tap for song 3 is turned down: the event says so, the song
    // stays, and no action is left pending that could fire later.
    ComeBackBy("notification", Playing(3));
    EXPECT_EQ(sent.Last("ln_open").Get("action").ToText(), "action_fail_ap");
    EXPECT_EQ(CurrentSong(), 2);
    EXPECT_FALSE(NotificationDeepLink::HasDeepLinkAction());
}

TEST_F(Notifications, AtHomeTapsAndLinksActAtOnceAndBadOnesLeadNowhere) {
    analytics::SentEvents sent;
    // A payload that is no JSON object must not even count as a click.
    ComeBackBy("notification", "{ rubbish");
    EXPECT_TRUE(sent.Last("PN_click").Count() == 0);
    // Without action_data the tap merely opens the game, which is reported as "home".
    ComeBackBy("notification", Json::Object({{"notification_id", "plain"}}));
    EXPECT_EQ(sent.Last("ln_open").Get("action").ToText(), "home");
    ComeBackBy("notification", Playing(77777));
    EXPECT_EQ(sent.Last("ln_open").Get("action").ToText(), "action_fail");
    // This way in takes the raw JSON text directly, without a launch file or a change of focus,
    // and ends in the same ln_open event.
    CorvellePushAction::Instance()->OnOpenFromNotification(R"({"notification_id": "told"})");
    app->RunSeconds(0.2);
    EXPECT_EQ(sent.Last("ln_open").Get("id").ToText(), "told");

    NotificationDeepLink::ProcessDeeplinkAction(R"({"type": "Navigate", "param": {"path": "DISCOVERY"}})");
    app->RunSeconds(2);
    EXPECT_EQ(config::ConfigManager::Instance()->CurrentSceneType(), navigation::MergeSceneType::DISCOVERY);

    // The same unplayable song, now waiting before the home is reached. It must be dropped there,
    // leaving neither a pending action nor a different screen.
    LaunchFile::Write("notification", Playing(77777));
    ASSERT_TRUE(ComeHome());
    EXPECT_FALSE(NotificationDeepLink::HasDeepLinkAction());
    EXPECT_TRUE(IsAt("MergeSceneUI_3"));
}

TEST_F(Notifications, OnlyDefinitionsThatAreReadyAreScheduled) {
    // Extra members of a one-time definition, and whether it is then ready. A begin condition
    // passes with 1 and not with 2; an end condition passes with 0, but not without a row or with
    // a statement that is no query. 13:00 at +02:00 is 11:00 UTC and counts as over, while in the
    // recipient's own time zone 13:00 is still ahead of the test's noon.
    const std::pair<const char*, bool> cases[] = {
        {R"("conditionBegin": "select 1", "conditionEnd": "select 0")", true},
        {R"("conditionBegin": "select 2")", false},
        {R"("conditionEnd": "select 0 where 0")", false},
        {R"("conditionEnd": "create table mine as select 0")", false},
        {R"("endTimeStr": "2027-01-07T13:00:00+02:00")", false},
        {R"("endTimeStr": "2027-01-07T13:00:00+02:00", "isRecipientTimeZone": true)", true},
    };
    const auto schedule = LocalPushRemoteConfig::Instance();
    // Broken text must leave the parser able to take the definitions that follow.
    schedule->ParseConfigToList("[rubbish");
    for (const auto& [members, isReady] : cases) {
        const auto before = schedule->GetTargetedPushes().size();
        schedule->ParseConfigToList(R"({"type": "one_time", "fireTimeStr": "2027-02-01", )" + std::string(members) +
                                    "}");
        // Parsing adds to the list, so a ready definition makes it grow by 1 and an unready one by
        // 0, which compares directly with the bool.
        EXPECT_EQ(schedule->GetTargetedPushes().size() - before, isReady) << members;
    }

    LocalPushManager::Instance()->GMPushScreen("Shop");
    App::PauseApp(true);
    const auto left = Scheduled();
    // The push for the screen and the two ready definitions from the table make three.
    ASSERT_EQ(left.Size(), 3);
    EXPECT_EQ(left[0]["fireTime"].Text(), "2027-01-07T12:01:00");
    // The data member is itself JSON text and needs a second parse.
    EXPECT_EQ((*ReadJson(left[0]["data"].Text()))["extra_info"].Text(), "screen:Shop");
    EXPECT_EQ(left[2]["id"].Int(), -3);
    App::PauseApp(false);
    App::FocusApp(true);
    EXPECT_EQ(Scheduled().Size(), 0);

    CorNotificationData hourly(5, DateTime::Now().AddDays(3), "Hourly", "", "");
    hourly.repeatInterval = Span::Hours(1);
    LocalPushManager::Schedule(hourly);
    // The start lies three days ahead, yet with an hourly repeat the listed time is the next full
    // interval from now: 13:00 today, not noon on the 10th.
    EXPECT_EQ(Scheduled()[0]["fireTime"].Text(), "2027-01-07T13:00:00");
    // While local pushes are switched off, Unschedule leaves the list alone, so the entry stays.
    // The switch has to be on again before the list can be emptied below.
    config::ConfigManager::Instance()->configs->ENABLE_LOCALPUSH = false;
    LocalPushManager::Unschedule(5);
    EXPECT_EQ(Scheduled().Size(), 1);

    config::ConfigManager::Instance()->configs->ENABLE_LOCALPUSH = true;
    LocalPushManager::UnscheduleAllNotifications();
    EXPECT_EQ(Scheduled().Size(), 0);

    const auto own = LocalPushManager::Instance();
    own->GMPushRelmo(7, DateTime::Now().AddHours(1), "");
    own->GMPushRelmo(8, DateTime::Now().AddHours(2), "");
    // Number 7 leaves the push list before it is scheduled, so only number 8 reaches the file.
    own->RemoveFromPushList(7);
    own->ScheduleToPushList();
    ASSERT_EQ(Scheduled().Size(), 1);
    EXPECT_EQ(Scheduled()[0]["title"].Text(), "Relmo 8");
    own->UnscheduleToPushList();
    EXPECT_EQ(Scheduled().Size(), 0);
    const auto copies = schedule->GetTargetedPushes();
    LocalPushRemoteConfig::Schedule(copies);
    EXPECT_GT(Scheduled().Size(), 0);
    LocalPushRemoteConfig::Unschedule(copies);
    EXPECT_EQ(Scheduled().Size(), 0);

    NotificationForIOS other;
    other.InitialLocalNotification();
    EXPECT_EQ(Settings::GetText("push_permission_status"), "requested");
    // These three calls have no expectation of their own; they only have to run through.
    other.RegisterNotification(hourly);
    other.CancelNotification(5);
    other.ClearAllShowingNotification();
    EXPECT_EQ(other.CheckFirstTimeAppLaunch(), "");
}

TEST_F(Notifications, ATypedDefinitionTakesThePlaceOfAllOthers) {
    const auto page = app->Instantiate<TestLocalNotification>("developer/test_notification");
    page->inputField->SetText("gone");
    page->ClearConfig();
    EXPECT_EQ(page->inputField->Text(), "");
    page->inputField->SetText("{ half");
    page->CopyConfigToClipboard();
    EXPECT_EQ(Clipboard(), "{ half");
    page->RunTest();
    EXPECT_EQ(page->message->Text(), "config syntax error");
    // Typographic quotes, as phone keyboards insert them, are not valid JSON. RunTest has to
    // accept them all the same, or this would end in the syntax error above.
    page->inputField->SetText("{“title”: “Mine”, “type”: “one_time”, “fireTimeStr”: “2027-02-01”}");
    page->RunTest();
    // An accepted definition quits the game, so it takes effect with the next start.
    ASSERT_TRUE(App::IsQuitting());
    app->Step();

    ASSERT_TRUE(ComeHome());
    Settings::SetInt("accumulated_count_song_result", 4);
    App::PauseApp(true);
    // Four results would otherwise bring the comeback and weekly series; a single entry shows that
    // the typed definition replaced them.
    ASSERT_EQ(Scheduled().Size(), 1);
    EXPECT_EQ(Scheduled()[0]["title"].Text(), "Mine");
}

TEST_F(Notifications, PushHasItsTopicsAlwaysAndTokenAndMessagesOnlyForDevelopers) {
    EXPECT_THAT(dynamic_cast<PushMessagesStandIn&>(PushMessages::Current()).calls,
                testing::ElementsAre("Subscribe ALL_MESSAGE_TYPE", "Subscribe FRIEND_MESSAGE"));
    EXPECT_EQ(FirebaseMessageService::GetToken(), "");

    FirebaseMessageService::Init();
    // The token is empty until messaging is initialised and the permission granted.
    FirebaseMessageService::Instance()->OnRequestedPermission(PermissionAnswer::Granted);
    const auto token = FirebaseMessageService::GetToken();
    EXPECT_EQ(token, "local-" + Device().id);
    EXPECT_EQ(Settings::GetText("Firebase_Push"), token);
    // The failing round comes first, because after a success the setting would already hold the
    // token. The fault lasts for one request, so the second round gets through and stores it.
    for (const bool isDown : {true, false}) {
        if (isDown) servers.Fault("push", {.status = 500, .times = 1});
        FirebaseMessageService::Instance()->SendTokenToServer(token);
        app->RunSeconds(0.2);
        EXPECT_EQ(Settings::GetText("PushedFCMToken"), isDown ? "" : token);
    }

    FirebaseMessageService::UnSubcribe(FirebaseMessageType::FRIEND_MESSAGE);
    EXPECT_THAT(dynamic_cast<PushMessagesStandIn&>(PushMessages::Current()).calls,
                testing::Contains("Unsubscribe FRIEND_MESSAGE"));

    analytics::SentEvents sent;
    const int actions = *app::ActionSystem::actionCount;
    ComeBackBy("push", Playing(3));
    ASSERT_TRUE(WaitForSong());
    EXPECT_EQ(CurrentSong(), 3);
    // A push plays its song as exactly one action more, and without ln_open, the event of local
    // notifications.
    EXPECT_EQ(*app::ActionSystem::actionCount, actions + 1);
    EXPECT_THAT(sent.Names(), testing::Not(testing::Contains("ln_open")));
}

TEST_F(Notifications, ARefusedPermissionLeadsToTheSystemsSettingsOfEachVersion) {
    auto& system = dynamic_cast<PermissionsStandIn&>(Permissions::Current());
    NotificationsSettingHandler::CheckShowNotificationsSettingPopup();
    app->RunSeconds(1);
    EXPECT_FALSE(Find(Localization::Get("1169")));
    system.answer = PermissionAnswer::Refused;
    NotificationsSettingHandler::CheckShowNotificationsSettingPopup();
    app->RunSeconds(1);
    Look("notifications-off");
    const auto own = Device().system;
    // Each version string leads to a different call into the system's settings. The popup has to
    // stay open between rounds, since its button is tapped anew each time.
    for (const auto& [version, part] : {std::pair{"Android OS 4.4 / API-19", "DEFAULT package:com."},
                                        {"Android OS 6 / API-23 (X)", "app_uid"},
                                        {"Android OS 13 / API-33", "extra.APP_PACKAGE"}}) {
        Device().system = version;
        ASSERT_TRUE(TapText("notification.settings"));
        EXPECT_THAT(system.calls.back(), testing::HasSubstr(part));
    }
    Device().system = own;
}

TEST_F(Notifications, BadgesFollowTheirFamiliesAndTheSongsThatWait) {
    using enum NotificationType;
    const auto& songs = config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord();
    for (const int i : {3, 4, 5}) songs[i]->difficulty = "HOT";
    songs[3]->levelUnlock = 0;
    songs[4]->levelUnlock = songs[5]->levelUnlock = 50;
    player::PlayerDataService::Instance()->BuySong(songs[4]->IdToString());
    Profile().ClearPlayerSongs();

    const auto page = Instantiate("developer/badges");
    app->Step();
    const auto manager = NotificationsManager::Instance();
    const auto waiting = page->GetInChildren<NotificationController>();
    // Song 3 is open from level 0 and song 4 was bought, which makes 2. Song 5 still waits for
    // level 50 and counts only once it is bought below.
    EXPECT_EQ(waiting->lblNotifications->Text(), "2");
    waiting->type = songs::SongListTabType::NORMAL;
    waiting->UpdateNotifications();
    EXPECT_EQ(manager->CountNotifi(SONG_LIST), 1);

    player::PlayerDataService::Instance()->BuySong(songs[5]->IdToString());
    waiting->type = songs::SongListTabType::SONGS;
    app::MessageBus::Announce({app::MessageBusType::OnBuySong});
    app->Step();
    EXPECT_EQ(waiting->lblNotifications->Text(), "3");

    const auto dot = page->GetInChildren<SocialNotifiControll>()->notiObj;
    manager->SetNotifi(quest_popular, 5);
    // The 5 set on quest_popular does not enter this sum. The three are online mode, leaderboard
    // and daily reward, which are cleared one after another below until the dot goes out.
    EXPECT_EQ(manager->CountNotifi(SOCIAL), 3);
    for (const auto key : {"PLAY_ONLINE_MODE", "VIEW_LEADERBOARD"}) Settings::SetInt(key, 0);
    for (const auto kind : {G2_onlineMode, G2_leaderBoard}) manager->CheckNotifi(kind);
    EXPECT_TRUE(dot->IsActiveInScene());
    player::PlayerDataService::Instance()->UpdateDayClaimDailyReward(1);
    EXPECT_FALSE(dot->IsActiveInScene());
    // A new day makes the daily reward due again, but the badge is lit only when it is checked.
    now = now.AddDays(1);
    manager->CheckNotifi(G2_dailyReward);
    EXPECT_TRUE(dot->IsActiveInScene());
}

}  // namespace
}  // namespace social
