/*
 * Checks what the song events send, by setting session, record, counters and settings by hand,
 * calling the helper and comparing the text of what went out. Sent and SentNames empty the list
 * they show, so a later check sees just the events logged since. Many tests build up state step by
 * step, and a step can rest on what earlier ones left, so their order matters.
 * forcedAnalyticOption picks the form: 0 gives the legacy one, 1 the full description.
 */
#include "analytics/ScenePopupTracking.h"
#include "analytics/testing/FacadeTest.h"
#include "app/registry/Singleton.h"
#include "config/AbtestController.h"
#include "config/flags/FeatureConfig.h"
#include "config/tables/ConfigCosmeticsShop.h"
#include "engine/base/Time.h"
#include "gameplay/core/Counter.h"
#include "ui/home/songlist/UGUI_Home.h"

namespace analytics {
namespace {

using gameplay::Counter;
using navigation::SceneManager;

class SongEvents : public FacadeTest {
protected:
    std::string Told(const std::string& keys, const std::string& event = "song_click",
                     const std::string& mode = "normal") {
        // Asks for the description directly, without logging an event. An absent key shows as -,
        // while a key with an empty text shows as nothing, which leaves two spaces in a row.
        const auto map = A::InitProductParams(event, song, mode, "", true);
        std::vector<std::string> values;
        for (const auto& key : Split(keys, ' ')) values.push_back(map.Has(key) ? map.Get(key).ToText() : "-");
        return Join(values, " ");
    }
    static void JoinTest(const std::string& name, const std::string& data) {
        const auto model = MakeShared<config::AbTestModel>();
        model->abName = name;
        model->listData = {data};
        model->dataJsonStr = data;
        config::AbtestController::Instance()->listAllAbtestModel.push_back(model);
    }
};

TEST_F(SongEvents, TheFirstRuleThatAppliesTellsHowASongWasUnlocked) {
    // Changes stay in place for the steps after them, so a new label also proves that its rule
    // comes before those already set up: levelUnlock gives way to the record's method, that to
    // songUnlockType, then to multi_diff and to the reward screen.
    const auto types = [&](const char* mode = "normal") { return Told("song_unlock_type song_play_type", "x", mode); };
    Session()->CurrentSongPlayType = "home";
    EXPECT_EQ(types(), "default home");
    song->levelUnlock = -1;
    Session()->detailedSongLocation = "album.3";
    EXPECT_EQ(types(), "ads album");
    // The album above came from the session's location, the text before the dot.
    // BuildSongAnalyticsParams doesn't use it, and a location passed as an argument leaves the
    // session's home in place as well.
    EXPECT_EQ(A::BuildSongAnalyticsParams("x", song, "normal").Get("song_play_type"), Value("home"));
    EXPECT_EQ(A::InitProductParams("x", song, "normal", "album.3").Get("song_play_type"), Value("home"));
    auto& record = Record();
    for (const auto& [method, label] :
         std::map<int, std::string>{{4, "ads"}, {5, "is_reward"}, {13, "coin"}, {14, "level_journey_reward"}}) {
        record.unlockMethod = method;
        EXPECT_EQ(types(), label + " album");
    }
    record.songUnlockType = "chest";
    EXPECT_EQ(types(), "chest album");
    song->SetSubSongIDs({"8"});
    app::Singleton::UseCodeDefaults()->MultiDifficultyConfig.Set(true);
    EXPECT_EQ(types(), "multi_diff multi_diff");
    Session()->isInRewardScreen = true;
    EXPECT_EQ(types() + " " + Told("location"), "is_reward album is_reward_screen");
    // battle_mode brings the unlock type back to default although the reward screen and the chest
    // are still set; the shard below ranks higher still.
    EXPECT_EQ(types("battle_mode"), "default album");
    Player()->GetPlayerData()->song_buy.Set("7", 1);
    Session()->CurrentSongPlayType = "restart";
    EXPECT_EQ(types("battle_mode"), "shard restart");
}

TEST_F(SongEvents, TellWhereASongWasStarted) {
    // The order is the number behind the last dot, or the whole text when there is no dot. Zero, a
    // word and an empty place leave the key out.
    for (const auto& [place, order] :
         std::map<std::string, std::string>{{"a.b.7", "7"}, {"7", "7"}, {"home.0", "-"}, {"home.x", "-"}, {"", "-"}}) {
        Session()->detailedSongLocation = place;
        EXPECT_EQ(Told("song_order"), order) << place;
    }
    EXPECT_EQ(Told("location filter_source accumulated_count"), "home tab_All 1");
    home::UGUI_Home::selectedSongTab = "Pop";
    SceneManager::Instance()->sceneLocation = navigation::SceneLocationForAnalytics::result;
    Session()->CurrentSongPlayType = "tutorial";
    // Asking for the description also changes the session: the play type tutorial becomes
    // recommended_result and is written back, as the next check shows.
    EXPECT_EQ(Told("location filter_source accumulated_count song_play_type"),
              "result_Pop tab_Pop 1 recommended_result");
    EXPECT_EQ(Session()->CurrentSongPlayType, "recommended_result");

    using enum player::GAME_PLAY_MODE;
    Session()->songPlayFrom = "search_bar";
    for (const auto& [mode, label] : std::map<player::GAME_PLAY_MODE, std::string>{{DAILY_QUEST, "search_bar"},
                                                                                   {CHALLENGE_MASTER, "challenge"},
                                                                                   {ONLINE, "online"},
                                                                                   {WEEKLY_CHALLENGE, "normal"}}) {
        Session()->playmode = mode;
        EXPECT_EQ(A::GetModeLog(song), label);
    }
    // Back to the plain mode, so that the song's own traits decide. The recommended flag is set on
    // top of the coin pack and wins over it.
    Session()->playmode = NORMAL;
    song->SetTypes_S(songs::SongTypes::PACK_COIN);
    EXPECT_EQ(A::GetModeLog(song), "album");
    song->IsSongRecommend = true;
    EXPECT_EQ(A::GetModeLog(song), "dailymix");
}

TEST_F(SongEvents, VariantsAddTheirKeysToSomeEvents) {
    JoinTest("AB_NEXT_EVOLUTION", R"({"isUsingMultiplier": true})");
    JoinTest("AB_COSMETIC_SHOP", "{}");
    const auto item = [](int id, int amount) {
        const auto row = MakeShared<config::ConfigCosmeticsShopModel>();
        row->id = id;
        row->amount = amount;
        return row;
    };
    const auto shop = config::ConfigManager::Instance()->CosmeticsShop = MakeShared<config::ConfigCosmeticsShop>();
    shop->TileSets = {item(100, 1), item(101, 2)};
    shop->Themes = {item(205, 3)};
    Session()->boosterUsed = "shield";
    Player()->GetPlayerData()->multiplier = 2;
    Player()->GetPlayerData()->Inventory()->infMultiplier = 1;
    const auto keys = "multi_score booster_use song_session_id cosmetic_id unlock_cost";
    // The event's name decides which keys come along; the cosmetics are in all three lines. The
    // double space in the song_result line is a song_session_id that is there but empty.
    EXPECT_EQ(Told(keys, "song_click"), "2 - - 101_205 2_3");
    EXPECT_EQ(Told(keys, "song_result"), "3 shield  101_205 2_3");
    EXPECT_EQ(Told(keys, "song_impression"), "- - - 101_205 2_3");
}

TEST_F(SongEvents, AStartMovesTheSessionAndKnowsNewSongs) {
    Session()->CurrentSongPlayType = "home";
    Record().score = -1;  // unlocked only
    song->IsSongRecommend = true;
    A::LogSongStart(song, "normal");
    EXPECT_EQ(SentNames(), "song_ap song_unlock Song_start_unique_recommend");
    EXPECT_TRUE(Session()->isPlayingANewSong);

    // A score of 0 counts as played, where -1 didn't. Setting IS_NEW_USER to 2 ends the tutorial,
    // without which the recommended start would be told again.
    Record().score = 0;
    Settings::SetInt("IS_NEW_USER", 2);
    A::LogSongStart(song, "normal");
    EXPECT_EQ(SentNames(), "song_ap");
    EXPECT_FALSE(Session()->isPlayingANewSong);
    EXPECT_EQ(Session()->songStartEachSession, 2);
    EXPECT_EQ(Session()->GetSongStartTotal(false), 2);
    EXPECT_EQ(Session()->lastAP_SongPlayType, "home");
}

TEST_F(SongEvents, AttributionHearsOfTheFirstStartsAndOfTheSeventh) {
    Destroy(A::Instance());  // and its filter with it
    A::userAppsFlyer = true;
    A::LogSongStart(nullptr, "normal");
    // Puts both counters at their edge: the second start sends Song_ap_min_6 and song_start_10,
    // while the third is past both and sends song_ap alone.
    A::SetAccummulatedCount("song_ap", 7);
    Settings::SetInt("pref_song_start_counter", 10);
    A::LogSongStart(nullptr, "normal");
    A::LogSongStart(nullptr, "normal");
    std::string names;
    for (const auto& call : attribution->calls) names += Split(call, ' ')[1] + " ";
    EXPECT_EQ(names, "song_ap song_start_1 Song_ap_min_6 song_ap song_start_10 song_ap ");
    EXPECT_EQ(Settings::GetInt("pref_song_start_counter"), 12);
}

TEST_F(SongEvents, MilestonesAreForTheFirstDays) {
    // The digit behind a name is the play on which it came up, so aha4 is the fourth.
    const std::pair<int, std::string> cases[] = {{1, "aha4 setup5 habit7 "}, {6, "habit7 "}, {7, ""}};
    for (const auto& [day, expected] : cases) {
        Settings::DeleteAll();
        Player()->install_day_0h = day;
        std::string reached;
        for (int play = 1; play <= 8; ++play) {
            A::LogSongClick(song, "normal");
            A::Log_Me_Start(song, "normal");
            for (const auto& name : Split(SentNames(), ' '))
                if (name != "song_click" && name != "me_start") reached += name + ToText(play) + " ";
        }
        EXPECT_EQ(reached, expected);
        // A name in expected ends with a space, so the number of spaces is the number of marks: 3,
        // 1 and 0.
        EXPECT_EQ(Settings::GetInt("SETUP") + Settings::GetInt("AHA") + Settings::GetInt("HABIT"),
                  std::ranges::count(expected, ' '));
    }
}

TEST_F(SongEvents, ReplaysAndThirdStarsDependOnTheRecord) {
    Settings::SetInt("IS_NEW_USER", 2);
    // The index passed is 2 and the song's own is 4, so the numbers sent show which one an event
    // uses.
    const auto log = [&] {
        A::LogSongReplay3StarsMM(song);
        A::LogSongReplay3StarsResult(song);
        A::LogSongEndUnique3Starts(song, "normal");
        A::LogSongStartUnique(false, song);
        A::LogSongReplayMM(true, 2, song);
        A::LogSongReplayResult(false, 2, song);
    };
    log();
    EXPECT_EQ(Sent(), "Song_start_unique_special(quantity=1)");
    Record().star = 2;
    log();
    EXPECT_EQ(SentNames(), "unique_song_end Song_replay_songlist_normal Song_replay_result_special");
    Record().star = 3;
    log();
    EXPECT_EQ(Sent(),
              "Song_replay_3stars_songlist_normal(id=7 no=4) Song_replay_3stars_result_normal(id=7 no=4) "
              "Song_replay_songlist_normal(no=2 id=7) Song_replay_result_special(no=2 id=7)");
}

TEST_F(SongEvents, AFeverIsTimedFromTheSongsStart) {
    A::LogFeverEvent(1);
    EXPECT_EQ(Sent(), "");
    // Moves the clock on before the song starts, so that plain clock times would fail the checks
    // below.
    game.RunSeconds(1);
    A::LogSongTapStart(song, "normal");
    const auto start = static_cast<float>(Time::Real());
    // Two fevers of one song: the second works on the cached parameters that the first has
    // changed. A round lets 2 seconds pass, so they end at 2 and 4.
    for (const float began : {0.5f, 3.0f}) {
        game.RunSeconds(2);
        A::LogFeverEvent(start + began);
        const auto fever = sent.Last("fever_mode");
        EXPECT_NEAR(fever.Get("time_start").Get<float>(0), began, 0.01);
        EXPECT_NEAR(fever.Get("time_end").Get<float>(0), began < 2 ? 2 : 4, 0.05);
        EXPECT_EQ(fever.Get("song_accumulated_count"), Value(1));
        EXPECT_FALSE(fever.Has("accumulated_count") || fever.Has("detailed_song_location"));
    }
}

TEST_F(SongEvents, TheLegacyResultCutsItsSharesOff) {
    A::forcedAnalyticOption = 0;
    Counter::tile_hit = 60;
    Counter::perfect = 40;
    // This count has no part in the expected line: great_pct is good, 15 of 60, so 25. The 1 bad
    // of 60 is 1.666 and is cut to 1.66.
    Counter::great = 4;
    Counter::good = 15;
    Counter::bad = 1;
    A::LogSongResult(song, "normal");
    EXPECT_EQ(Sent(),
              "Song_end(song_id='7' song_name='Moon' type='unlock_by_video' difficulty='Easy' tile_count=60 "
              "perfect_pct=66.66f great_pct=25f cool_pct=1.66f score=0 continue_count=0 per_streak=0 "
              "time_played=0f achievement=0 No=4)");
    EXPECT_EQ(A::GetPct(5, 0), 0);
}

TEST_F(SongEvents, LegacyOffersSayLess) {
    A::forcedAnalyticOption = 0;
    A::LogEventSongAP(song, true);
    A::LogEventSongReviveImpression(song, "normal", "ads");
    // Song_ap is logged first yet shown second, so the order in this text isn't the order of the
    // calls.
    EXPECT_EQ(Sent(), "Continue_show(difficulty='Easy') Song_ap(revive_package='true' difficulty='Easy')");
    A::forcedAnalyticOption = 1;
    A::LogEventSongReviveSafetyNet(song, 1, "normal");
    EXPECT_EQ(sent.Last("song_revive_free").Get("by"), Value("diamond"));
    EXPECT_EQ(sent.Last("song_revive_free").Get("count"), Value(2));
}

TEST_F(SongEvents, ForceCloseRecordsAreToldOnce) {
    Session()->SetCurrentSongPlay(song);
    // A pause outside the game scene leaves no record; once the scene is set below, the same pause
    // stores one with the score of 120.
    App::PauseApp(true);
    App::PauseApp(false);
    EXPECT_FALSE(Settings::Has(A::PREF_FORCE_CLOSE_SONG_RESULT)) << "not in play";
    SceneManager::Instance()->CurrentScene = navigation::Scenes::GamePlay;
    ScenePopupTracking::StoreCurrentScene("GamePlay");
    Counter::score = 120;
    Settings::SetInt("PREF_FORCE_TUTORIAL_STATE", 1);
    App::PauseApp(true);
    App::PauseApp(false);
    Sent();
    // Two calls send two events in total: the first is for the tutorial setting, the last has the
    // song's score. Neither is repeated.
    for (int time = 0; time < 2; ++time) A::LogSongForceClose();
    EXPECT_EQ(sent.Last("song_force_close").Get("song_score"), Value(int64_t{120}));
    EXPECT_EQ(SentEvents::Show(sent.All().at(0).parameters), "accumulated_count=1 song_play_type='tutorial_setting'");
    EXPECT_EQ(SentNames(), "song_force_close song_force_close");
    EXPECT_EQ(A::GetAccumulatedCount("song_force_close", 1), 2);

    // With JSON that breaks off, nothing is sent for the song and the setting is still there at
    // the end. The one event comes from the stored scene, told once for two calls.
    Settings::SetText(A::PREF_FORCE_CLOSE_SONG_RESULT, "{\"song_id\":");
    A::LogSongForceClose();
    for (int time = 0; time < 2; ++time) A::LogSceneForceClose();
    EXPECT_EQ(Sent(), "screen_force_close(screen='ap' accumulated_count=1)");
    EXPECT_TRUE(Settings::Has(A::PREF_FORCE_CLOSE_SONG_RESULT));
}

}  // namespace
}  // namespace analytics
