// What analytics hear of a new player.
#include "analytics/testing/SentEvents.h"
#include "engine/device/CrashReports.h"
#include "player/session/GlobalService.h"
#include "results/ResultSceneController.h"
#include "start/testing/Phone.h"

namespace app {
namespace {

using analytics::AnalyticsHelper;
using analytics::SentEvents;

// Plays a new player's first song to its result and compares the analytics events sent on the way
// with what is expected, by name, order, keys and kinds. PlayToResult drives the run and keeps
// what is gone later: the number of notes and the record written at the pause. The collector in
// sent has to be created anew after each TurnOn, before the events of interest. The tests then
// look at the three analytics options, a replay, and a restart in the middle of a song.
constexpr auto ForceCloseRecord = AnalyticsHelper::PREF_FORCE_CLOSE_SONG_RESULT;

// Drives the app as a player would, with one miss that is revived and one pause, so that a single
// run brings out the events for start, failure, revival, end and result.
class FirstSongEvents : public testing::Test, protected Phone {
protected:
    // With one loss, and a pause before it.
    void PlayToResult(int option) {
        TurnOn();
        // Has to be set before the song is loaded, since the first song events go out around then.
        AnalyticsHelper::forcedAnalyticOption = option;
        sent.emplace();
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        PlayFor(6);
        ASSERT_TRUE(Miss());
        // Taken while the run is still on the board. The restart test uses it to work out how far
        // the run had come.
        notes = AnalyticsHelper::GetTotalNotes();
        App::PauseApp(true);
        App::PauseApp(false);
        // Read at once, because the record is removed when the song reaches its result. Without a
        // record this is an empty Json.
        paused = ReadJson(Settings::GetText(ForceCloseRecord)).value_or(Json());
        app->RunSeconds(7);
        // The miss has been revived by now, and the run goes on only when the next tile is
        // touched.
        player->TouchNext();
        ASSERT_TRUE(PlayPass());
        app->RunSeconds(2);
        TapText("endless.no");
        ASSERT_TRUE(WaitFor("ResultUI"));
        app->RunSeconds(1);
    }
    void Begin(const std::string& title) {
        const auto card = Card(title);
        ASSERT_TRUE(card);
        Tap(card->Object()->FindChild("Hanging/Play"));
        ASSERT_TRUE(WaitForSong());
    }
    // The events about the song, each with its keys and their kinds.
    std::vector<std::string> SongEvents() {
        std::vector<std::string> lines;
        for (const auto& [name, parameters] : sent->All()) {
            // Lower case serves only the choice by prefix. The line keeps the name as sent, so
            // Song_ap and song_ap remain two different events.
            const auto lower = Lower(name);
            if (lower.starts_with("song_") || lower.starts_with("unique_") || lower.starts_with("me_") ||
                lower.starts_with("continue"))
                lines.push_back(name + ": " + SentEvents::Shape(parameters));
        }
        return lines;
    }

    // Optional so that emplace can drop the old collector and start an empty one after a restart.
    std::optional<SentEvents> sent;
    Json paused;
    int notes = 0;
};

TEST_F(FirstSongEvents, GoOutInTheirOrderWithTheirKeysUnderEachOption) {
    // The parts that many events share. A letter after the colon gives the kind of a value, as in
    // song_score:i and song_progress:f.
    const std::string place =
        ": song_id song_name song_unlock_type song_play_type connection location "
        "detailed_song_location accumulated_count:i filter_source";
    const std::string song = place + " cosmetic_id unlock_cost";
    const std::string session = place + " song_session_id cosmetic_id unlock_cost";
    const std::string run = " song_progress:f song_score:i song_playtime:f song_last_note:i";
    // The first two values equal the option numbers, so form and option can be compared directly.
    // Option 2 sends both forms.
    enum Form { Legacy = 0, Standard = 1, Always = 2 };
    // The rows stand in the order of sending, with both forms mixed. By the rule below, option 0
    // expects 9 of the 20 rows, option 1 expects 14 and option 2 all of them.
    const std::pair<Form, std::string> all[] = {
        {Standard, "song_click" + song + " difficulty"},
        {Legacy, "Song_click: song_id song_name difficulty"},  // a list, and so a little later
        {Legacy, "Song_ap: song_id song_name type difficulty No:i genre"},
        {Standard, "song_ap" + session + " genre difficulty"},
        {Legacy, "Song_start_unique: song_id song_name type difficulty No:i genre quantity:i"},
        {Standard, "song_unlock" + song + " difficulty"},
        {Standard, "unique_song_start" + song + " genre"},
        {Standard, "song_start" + session + " genre difficulty theme_id"},
        {Legacy, "song_played: from"},
        {Standard, "song_fail" + session + run +
                       " song_playtime_midi:f obstacle_type able_to_revive revive_type difficulty theme_id"},
        {Always, "song_fail_tutorial: "},
        {Always, "song_revive_impression_free" + song},
        {Always, "song_revive_free" + song + " count:i by song_playtime:f"},
        {Legacy,
         "Me_start: song_id song_name type_song unlock play_type song_mode song_difficulty current_count:i "
         "accumulated_count:i difficulty"},
        {Standard, "me_start" + session + " theme_id difficulty"},
        {Standard, "unique_song_end" + song + " song_playtime:f"},
        {Standard, "song_end" + session + " song_playtime:f difficulty"},
        {Legacy,
         "Song_end: song_id song_name type difficulty tile_count:i perfect_pct:f great_pct:f cool_pct:f score:i "
         "continue_count:i per_streak:i time_played:f achievement:i No:i"},
        {Standard,
         "song_result" + session + run +
             " total_notes:i song_playtime_midi:f accuracy continue_count:i achievement:i theme_id difficulty "
             "best_streak_count:i"},
        {Standard, "me_result" + song + run + " song_playtime_midi:f"}};
    for (const int option : {0, 1, 2}) {
        SCOPED_TRACE(option);
        TurnOff();
        // Without this the second round would meet a player who has already played, and events
        // meant for a first time would be absent.
        Forget();
        ASSERT_NO_FATAL_FAILURE(PlayToResult(option));
        std::vector<std::string> expected;
        for (const auto& [form, line] : all)
            if (form == Always || option == 2 || form == option) expected.push_back(line);
        // Joined into one text, so that a failure shows which line is absent, extra or out of
        // place.
        EXPECT_EQ(Join(SongEvents(), "\n"), Join(expected, "\n"));
    }
}

TEST_F(FirstSongEvents, AReplayFromTheResultIsToldAndIsNoNewSong) {
    ASSERT_NO_FATAL_FAILURE(PlayToResult(1));
    app->RunSeconds(4);
    results::ResultSceneController::Instance()->OnClickReplay();
    ASSERT_TRUE(WaitFor("GamePlay") && WaitForSong());
    EXPECT_EQ(sent->Last("song_click").Get("song_play_type"), Value("recommended_result"));
    for (const char* event : {"Song_replay_result_normal", "Song_replay_3stars_result_normal"})
        EXPECT_EQ(sent->Last(event).Get("id"), Value(1)) << event;
    // The same song again is not a new one, in contrast to the next song in the restart test.
    EXPECT_FALSE(player::GlobalService::Instance()->isPlayingANewSong);
}

TEST_F(FirstSongEvents, TellTheRunAndAreCountedOnAfterARestart) {
    ASSERT_NO_FATAL_FAILURE(PlayToResult(1));
    // Gives -1 when the event lacks the key, which no real value here would be.
    const auto number = [&](const char* event, const char* key) { return sent->Last(event).Get(key).Get<float>(-1); };
    // The cast keeps the fraction. With a last note of 31 out of 120 the share is 0.258, so the
    // progress must be 26, rounded up, and in a song of 40 seconds the failure lies at about 10.3.
    const float share = sent->Last("song_fail").Get("song_last_note").Get<int>(0) / static_cast<float>(notes);
    const float length = number("song_result", "song_playtime_midi");
    EXPECT_GT(length, 20);
    EXPECT_EQ(number("song_fail", "song_progress"), std::ceil(share * 100));
    EXPECT_NEAR(number("song_fail", "song_playtime_midi"), share * length, 0.01);
    EXPECT_EQ(paused["song_id"].Int(), 1);
    EXPECT_EQ(paused["total_notes"].Int(), notes);
    EXPECT_EQ(Settings::GetText(AnalyticsHelper::PREF_FORCE_CLOSE_SCENE_POPUP), "ap");
    EXPECT_FALSE(Settings::Has(ForceCloseRecord)) << "the song has reached its result";
    std::string traces;
    // Takes the first span of a trace, or the trace's own name if it has none, so the text below
    // shows the order of the funnel steps.
    for (const auto& trace : dynamic_cast<CrashReportsStandIn&>(CrashReports::Current()).traces)
        traces += (trace.spans.empty() ? trace.name : trace.spans.front()) + " ";
    EXPECT_EQ(traces, "GamePlay funnel:tutorial:first_open funnel:tutorial:start funnel:tutorial:result ");

    app->RunSeconds(5);
    ASSERT_TRUE(TapPart("ResultUI", "Canvas/Parts/Ways/Home"));
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(2);
    ASSERT_NO_FATAL_FAILURE(Begin("Lullaby"));
    EXPECT_EQ(sent->Last("FN_next_song_after_tutorial").Get("song_id"), Value("14"));
    EXPECT_TRUE(player::GlobalService::Instance()->isPlayingANewSong);

    // Ends the app in the middle of the song and, unlike the option test, does not forget the
    // player, so the counts have to come from what was saved.
    Kill();
    TurnOn();
    sent.emplace();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(2);
    ASSERT_NO_FATAL_FAILURE(Begin("Lullaby"));
    // The first song, Lullaby before the restart and Lullaby after it make three.
    EXPECT_EQ(sent->Last("song_ap").Get("accumulated_count"), Value(3));
    // The collector is new since the restart, so a count of 0 means that these events were not
    // sent a second time.
    for (const char* once : {"FN_loading_result", "FN_next_song_after_tutorial"})
        EXPECT_EQ(std::ranges::count(sent->Names(), once), 0) << once;
}

}  // namespace
}  // namespace app
