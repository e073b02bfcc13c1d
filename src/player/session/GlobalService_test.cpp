/*
 * Runs the session service in a test app and checks what the start of a play sets, what the
 * counters keep and how the server's time is followed. Songs are made by hand and passed to
 * SetSongToPlay, after which the session and the player's profile are read back. Restart destroys
 * both services, so what is read afterwards must come from saved data. The clock tests replace the
 * wall clock and let time pass by command, which separates the device's date from the time that
 * has really run.
 */
#include "player/session/GlobalService.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "devtools/GMTool.h"
#include "engine/data/Settings.h"
#include "engine/device/CloudFunctions.h"
#include "engine/testing/TestApp.h"
#include "gameplay/core/Counter.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"

namespace player {
namespace {

using config::ConfigManager;
using enum GAME_PLAY_MODE;

class GlobalServiceTest : public testing::Test {
protected:
    // Fetched anew on each call, because a reference kept across Restart would still point to the
    // destroyed service.
    static Ref<GlobalService> Session() { return GlobalService::Instance(); }
    static PlayerDataModel& Profile() { return *PlayerDataService::Instance()->GetPlayerData(); }
    static GlobalService::Song Song(int id) {
        auto song = MakeShared<songs::ConfigSongDataItem>();
        song->id = id;
        // The text id follows from the number, so song 7 is "c7", the pair that the test of the
        // last song saves in the profile.
        song->lykID = "c" + ToText(id);
        return song;
    }
    // Both have to go: a profile left alive would still hold values in memory and hide that
    // something was not saved.
    static void Restart() {
        Destroy(Session()->Object());
        Destroy(PlayerDataService::Instance()->Object());
    }

    TestApp game;
};

// ---- a song is handed over

TEST_F(GlobalServiceTest, APlayBeginsAnew) {
    const auto session = Session();
    // Values other than 0 are set first, or the reset by SetSongToPlay could not be seen.
    session->bgIdxMoodChange = session->boxEventInGame = 3;
    *gameplay::Counter::score = 100;
    // The blank after the name is deliberate input: the theme must come out trimmed and in
    // capitals.
    session->SetSongToPlay(Song(5), "moon ", DAILY_QUEST, "dailyquest");
    EXPECT_EQ(session->CurrentSongPlay()->id, 5);
    EXPECT_EQ(session->actionPhaseThemes, "MOON");
    EXPECT_EQ(session->PlayMode(), DAILY_QUEST);
    EXPECT_EQ(session->CurrentSongPlayType, "dailyquest");
    EXPECT_EQ(session->bgIdxMoodChange + session->boxEventInGame + gameplay::Counter::score, 0);
    EXPECT_EQ(Profile().ListSongPlayed().size(), 1u);

    session->SetSongToPlay(Song(6), "moon", TRIALTHEMES, "");
    // The trial is still listed among the songs of this session; it is the profile's list that
    // stays at one.
    EXPECT_EQ(session->ListIdSongPlayed(), (std::vector{5, 6}));
    EXPECT_EQ(Profile().ListSongPlayed().size(), 1u);  // trying a theme is not playing a song
}

TEST_F(GlobalServiceTest, TheThemeIsTheSongsUnlessTheGameHasAnother) {
    const auto flags = app::Singleton::UseCodeDefaults();
    const auto theme = [&](std::string_view asked) {
        Session()->SetSongToPlay(Song(5), asked, NORMAL, "");
        return Session()->actionPhaseThemes;
    };
    // Whatever "default" gives without any configuration is the measure for the cases below, so
    // the test does not depend on its name.
    const auto usual = theme("default");
    flags->SeasonalUIConfig.Set(true, {.SeasonalThemeID = "snow", .EnableDefaultTheme = true});
    // The seasonal theme is switched on already, but has no effect until the tutorial is done.
    EXPECT_EQ(theme("DEFAULT"), usual);
    PlayerDataService::Instance()->SetTutorialDone(true);
    EXPECT_EQ(theme("Default"), "SNOW");
    // A theme asked for by name wins over the season.
    EXPECT_EQ(theme("lake"), "LAKE");

    Settings::SetInt("gm_tool_use_test_song_list", 1);
    flags->SeasonalUIConfig.Set(false, {});
    // "Green" plays the usual theme and turns the green background on. "lake" comes second to show
    // that the next play turns it off again.
    for (const auto& [asked, played] : {std::pair{"Green", usual}, {"lake", "LAKE"}}) {
        EXPECT_EQ(theme(asked), played);
        EXPECT_EQ(*devtools::GMTool::isUseGreenBG, played == usual);
    }
    config::ForcedThemeConfig forced;
    // Forced themes are looked up by the song's id as text, here that of Song(5).
    forced.ForcedSongs.Set("5", "FIRE");
    flags->ForcedTheme.Set(true, forced);
    EXPECT_EQ(theme("default"), "FIRE");
}

TEST_F(GlobalServiceTest, EachPlayHasALabel) {
    const struct {
        GAME_PLAY_MODE mode;
        std::string from, custom, label;
    } cases[] = {{NORMAL, "home", "quick_action", "quick_action"},
                 {NORMAL, "home", " ", "home"},
                 {NORMAL, "", "", "home"},  // that of the play before
                 {WEEKLY_CHALLENGE, "home", "", "weekly_challenge"},
                 {ONLINE, "home", "", "battle_mode"}};
    // A custom label wins over the place, and one made of blanks counts as none. Weekly challenge
    // and online play are labelled by their mode even though a place is given. The cases share one
    // session, so their order matters.
    for (const auto& [mode, from, custom, label] : cases) {
        Session()->SetSongToPlay(Song(5), "", mode, from, custom);
        EXPECT_EQ(Session()->CurrentSongPlayType, label);
    }
}

TEST_F(GlobalServiceTest, AfterAStartTheLastSongIsTheCurrentOne) {
    EXPECT_FALSE(Session()->CurrentSongPlay());
    Profile().SetLastSongPlayNewID({{7, "c7"}});
    // The profile knows the id, but without a catalogue there is no song to give. This empty
    // answer must not be remembered, since the same call has to succeed below.
    EXPECT_FALSE(Session()->CurrentSongPlay());  // nobody knows it yet
    const auto catalogue = MakeShared<songs::ConfigSongData>();
    // Song 6 stands first, so simply taking the first entry would not pass.
    catalogue->SetData({Song(6), Song(7)});
    ConfigManager::Instance()->SetConfigSongData(catalogue);
    ASSERT_TRUE(Session()->CurrentSongPlay());
    EXPECT_EQ(Session()->CurrentSongPlay()->id, 7);
}

// ---- counters

TEST_F(GlobalServiceTest, CountersSurvive) {
    int heard = 0;
    // The bus is initialized before anything subscribes or is sent.
    app::MessageBus::Instance()->Initialize();
    app::MessageBus::Subscribe(app::MessageBusType::SongStartUpdated,
                               {game.Owner(), [&](const app::Message&) { ++heard; }});
    Session()->SetCountSongStart(Session()->CountSongStart() + 1);
    // The count is 1 already, and the one message expected below shows that setting it again is
    // not announced separately.
    Session()->SetCountSongStart(1);
    // With true the total goes up by one, while the false used after the restart just reads it.
    // GetSongStartUniqueNormal counts on each call, hence 2 the second time.
    Session()->GetSongStartTotal(true);
    Session()->GetSongStartUniqueNormal();
    game.Step();
    EXPECT_EQ(heard, 1);
    Restart();
    EXPECT_EQ(Session()->CountSongStart(), 1);
    EXPECT_EQ(Session()->GetSongStartTotal(false), 1);
    EXPECT_EQ(Session()->GetSongStartUniqueNormal(), 2);

    EXPECT_EQ(Session()->GetSongPlayedCount_ID(5, true), 1);  // unknown, and now known
    // The flag works the other way round from GetSongStartTotal: false adds a play and true reads
    // the count.
    EXPECT_EQ(Session()->GetSongPlayedCount_ID(5, false), 2);
    EXPECT_EQ(Session()->GetSongPlayedCount_ID(5, true), 2);
}

TEST_F(GlobalServiceTest, SongsOfTheDayAreCountedUntilMidnight) {
    auto now = DateTime(2025, 12, 31, 23, 0, 0, 0, DateTime::Kind::Utc);
    // The clock reads now by reference, so changing the variable moves the time. An offset of zero
    // keeps midnight independent of the machine's time zone.
    WallClock::Use({.utcNow = [&] { return now; }, .offset = [](DateTime) { return Span(); }});
    Session()->AddSongPlayedInDay();
    Session()->AddSongPlayedInDay();
    EXPECT_EQ(Session()->GetSongsPlayedInDay(), 2);
    // From 23:00 this leads to 01:00 on 1 January, so the day and the year change together.
    now = now.AddHours(2);
    EXPECT_EQ(Session()->GetSongsPlayedInDay(), 0);
    Session()->AddSongPlayedInDay();
    EXPECT_EQ(Settings::GetInt("song_played_day"), 2026001001);
}

TEST_F(GlobalServiceTest, TimeIsAddedUpBetweenSongs) {
    // A total that was never saved reads as 1, which is why 25 seconds of play end at 26 below.
    const auto total = [] { return Settings::GetFloat("INC_TIME_IN_GAME", 1); };
    Session()->SetInGamePlay(true);
    game.RunSeconds(25);
    // Nothing is added while the song runs; the time is booked once play has ended and a step has
    // passed.
    EXPECT_EQ(total(), 1);
    Session()->SetInGamePlay(false);
    game.Step();
    EXPECT_NEAR(total(), 26, 0.1);
}

// ---- the server's clock

class ServerClockTest : public GlobalServiceTest {
protected:
    ServerClockTest() {
        // The lambda looks at device on each call, so a test moves the clock by assigning to it.
        // Local time is 7 hours ahead of UTC.
        WallClock::Use({.utcNow = [this] { return device; }, .offset = [](DateTime) { return Span::Hours(7); }});
    }

    // In milliseconds since 1970, UTC; in this test's zone it is 09:40.
    static constexpr int64_t Told = 1'500'000'000'123;  // 14 July 2017, 02:40
    DateTime device{2025, 1, 1, 0, 0, 0, 0, DateTime::Kind::Utc};
};

TEST_F(ServerClockTest, IsTheDevicesUntilTheServerHasToldItsTime) {
    int heard = 0;
    Session()->OnUpdateTimeServer.Add(game.Owner(), [&] { ++heard; });
    // Zero, a negative time and one too large for a date are all refused: the device's clock stays
    // in use and no listener is called.
    for (const int64_t wrong : {int64_t(0), int64_t(-5), INT64_MAX}) Session()->SaveCurrentTimeServer(wrong);
    EXPECT_EQ(Session()->GetCurrentTimeServer(), DateTime(2025, 1, 1, 7));
    EXPECT_EQ(Session()->GetCurrentUTCTime(), device);
    // Unlike the other clocks this one does not fall back on the device, and stays at the start of
    // 1970 until the server has answered.
    EXPECT_EQ(Session()->GetCurrentUSATimeServer(), DateTime(1970, 1, 1));

    Session()->SaveCurrentTimeServer(Told);
    EXPECT_EQ(heard, 1);
    // The offset is saved in seconds: 7 * 3600 = 25200.
    EXPECT_EQ(Settings::GetInt("time_zone"), 25200);
    device = device.AddDays(100);  // by hand
    // Just these 60 seconds may show in the times below, not the 100 days, because the server's
    // time goes on with the time that has run and not with the device's date.
    game.RunSeconds(60);
    const auto expectNear = [](DateTime time, DateTime wanted) {
        EXPECT_NEAR((time - wanted).TotalSeconds(), 0, 0.1) << ToText(time);
    };
    expectNear(Session()->GetCurrentTime(), DateTime(2017, 7, 14, 9, 41));
    expectNear(Session()->GetCurrentUTCTime(), DateTime(2017, 7, 14, 2, 41));
    expectNear(Session()->GetCurrentServerTimeWithTimeZone(), DateTime(2017, 7, 14, 9, 41));
    // Five hours behind UTC, which falls on the evening before.
    expectNear(Session()->GetCurrentUSATimeServer(), DateTime(2017, 7, 13, 21, 41));

    // Another profile has another idea of the time.
    PlayerDataService::Instance()->SetCurrentGameTimeSyncData(0);
    expectNear(Session()->GetCurrentTimeServer(), DateTime(2017, 7, 14, 9, 41));
    Settings::SetInt("gm_tool_set_localtime", 1);
    // An exact comparison works because the replaced clock stands still between the two calls.
    EXPECT_EQ(Session()->GetCurrentTimeServer(), DateTime::Now());
}

TEST_F(ServerClockTest, IsSetAgainAfterALongPause) {
    // Put in place before Initial, so that a request made during it gets this answer too.
    const auto cloud = std::make_shared<CloudFunctionsStandIn>();
    CloudFunctions::Use(cloud);
    cloud->Answer("GetTimeServer",
                  [](const Json&) { return Json::Object({{"result_code", 1}, {"server_time", Told}}); });
    Session()->Initial();
    const auto pause = [&](double seconds) {
        App::PauseApp(true);
        // Time passes while the app is paused, and the short run after the return gives the
        // service frames in which to notice it.
        game.Spend(seconds);
        App::PauseApp(false);
        game.RunSeconds(0.1);
    };
    // 30 seconds are too short to ask the server again and 61 are enough, so the limit lies
    // between them.
    pause(30);
    EXPECT_FALSE(Session()->CanGetTimeServer());
    pause(61);
    EXPECT_TRUE(Session()->CanGetTimeServer());

    cloud->failing = true;
    // An optional tells no answer from a negative one: a failed call must still report back, or
    // whoever waits for it would wait forever.
    std::optional<bool> answered;
    Session()->SyncTimeServerProcess({game.Owner(), [&](bool ok) { answered = ok; }});
    EXPECT_TRUE(game.RunUntil([&] { return answered.has_value(); }, 1));
    EXPECT_EQ(answered, false);
}

}  // namespace
}  // namespace player
