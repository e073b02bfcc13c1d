// A song that was played to its last lamp counts once and whole, whatever comes at "Once more, and faster?".
#include "app/actions/ActionSystem.h"
#include "config/ConfigManager.h"
#include "events/challenge/SongChallengeController.h"
#include "events/notes/NoteCollectionService.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "player/quests/DailyQuestService.h"
#include "player/session/FinishedPass.h"
#include "player/wallet/CurrencyService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/roots/RootScopes.h"
#include "start/testing/EventPlayer.h"

namespace app {
namespace {

using player::GAME_PLAY_MODE;

class FinishedSong : public testing::TestWithParam<GAME_PLAY_MODE>, public EventPlayer {
protected:
    static constexpr int song = 6, another = 2;
    // Taken before the clock is moved, so PlayToTheQuestion can set it back and each way is played
    // on the same two days.
    const DateTime begin = now;

    // Ends with the question on the screen, not yet answered. An ASSERT in here leaves only this
    // method, so the caller wraps it in ASSERT_NO_FATAL_FAILURE, or the test would go on without a
    // song.
    void PlayToTheQuestion() {
        starts = 0;  // the same chances each time
        now = begin;
        ASSERT_TRUE(Install());
        Profile().UserFirstPlayDate();
        player::PlayerDataService::Instance()->ForceSave(true);
        now = begin.AddDays(1);  // from then on each song has points for the tournament
        ASSERT_TRUE(ComeHome());
        // Gains reads the told scores and the number of ranking calls from this log, so what the
        // start at home has sent must not count with the run.
        servers.ForgetCalls();
        OpenWeek();
        Play(song, GetParam());
        // Set by hand once the song has begun, so that the run has diamonds to bring and Gains can
        // show whether they were lost or booked twice.
        gameplay::Counter::diamond_collected = 2;
        ASSERT_TRUE(PlayPass());
        app->RunSeconds(2);
        ASSERT_TRUE(Find(Localization::Get("endless.no")));
    }
    void OpenWeek() {
        events::WeeklyChallengeController::Instance()->Init();
        app->RunSeconds(1);
    }
    // What is left to be booked now would be lost with the next song's end.
    void Leave(const std::function<void()>& way) {
        way();
        app->RunSeconds(1);
        // Without the kept pass the next start has nothing left to book, so Gains shows what was
        // booked before the Kill. The deletion has to be flushed first, or that start could find
        // the old pass again.
        Settings::Delete("FINISHED_PASS");
        Settings::Flush();
        app->Step();
        Kill();
    }
    void Play(int id, GAME_PLAY_MODE mode) {
        events::ChallengeSongs::Play(events::ChallengeSongs::Find(id), mode, "home");
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
    }
    // All that the run has brought, as the next start has it.
    std::string Gains() {
        // A method that returns a value can't use ASSERT_TRUE, so a failed start becomes a text of
        // its own, unlike the line of a good run.
        if (!ComeHome()) return "no home";
        OpenWeek();
        const auto root = Scenes::FindFirst<GameRootLifetimeScope>()->GetContainer();
        const auto record = Profile().GetPlayerSongData(ToText(song));
        int quests = 0, told = 0;
        for (const auto& quest : player::DailyQuestService::Instance()->GetDailyQuest()->quest_data)
            quests += quest.value;
        // The highest score told for this song, or 0 if there was none. Told twice, 700 still
        // gives 700, while a second call to updateScore does show, as the last value below is
        // their number.
        for (const auto& call : servers.Calls("cloud/functions/GetEachSongTop100"))
            if (call.JsonBody()["song_id"].Text() == ToText(song))
                told = std::max(told, call.JsonBody()["score"].Int());
        return Format(
            "record {0}; coins {1}, diamonds {2}, experience {3}; quests {4}; week {5}; challenge {6}; notes {7}, "
            "tournament {8}; ranking {9}, points {10}",
            record ? WriteRecord(*record) : "none",
            root->Resolve<player::CurrencyService>()->GetCurrencyBalance(player::CurrencyType::Coin), Profile().ruby,
            root->Resolve<player::PlayerLevelModel>()->GetAccumulatedExp(), quests,
            events::WeeklyChallengeController::Instance()->GetSongScore(song).first,
            events::SongChallengeController::Of(root)->GetPlayerCurrentStar(),
            KeshGDKServiceLoader::GetService<events::NoteCollectionService>()->GetTotalNoteCount(),
            Profile().crownsTournament, told, servers.Calls("ranking/api/updateScore").size());
    }
};

TEST_P(FinishedSong, CountsWhateverComesAtTheQuestion) {
    // "answered" has to stay first, since its gains are the measure for the other five. The last
    // two go through Leave because they must book the run while the app is still on.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"answered", [&] { TapText("endless.no"), WaitFor("ResultUI"), app->RunSeconds(1); }},
        {"killed", [&] { Kill(); }},
        {"closed", [&] { TurnOff(); }},
        {"played on, then killed", [&] { TapText("endless.yes"), app->RunSeconds(4), Kill(); }},
        {"a notification",
         [&] {
             Leave([&] {
                 ActionSystem::ExecuteAction(R"({"type": "Navigate", "param": {"path": "HOME"}})");
                 WaitFor("MergeSceneUI_3");
             });
         }},
        {"a room", [&] {
             Leave([&] {
                 navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::RoomPlayer);
                 WaitFor("RoomPlayer");
             });
         }}};
    std::string whole;
    for (const auto& [name, go] : ways) {
        SCOPED_TRACE(name);
        ASSERT_NO_FATAL_FAILURE(PlayToTheQuestion());
        go();
        const auto gains = Gains();
        if (whole.empty()) whole = gains;
        EXPECT_EQ(gains, whole);
    }
}

// The other screen takes its time to come, and the music may end meanwhile.
TEST_P(FinishedSong, CountsOnceWhileItRingsOut) {
    ASSERT_TRUE(Install());
    Play(song, GetParam());
    for (int frame = 0; frame < 60 * 120 && !Settings::Has("FINISHED_PASS"); ++frame) player->Frame();
    // Both must hold, or the case meant here, a change of screen after the pass is kept but before
    // the music ends, would not be tested.
    ASSERT_TRUE(Settings::Has("FINISHED_PASS") && IsPlaying());
    MessageBus::Announce({MessageBusType::OnChangeScene, navigation::Scenes::MergeSceneUI_3});
    app->RunSeconds(7);
    EXPECT_FALSE(Settings::Has("FINISHED_PASS")) << "an empty run would be booked as well";
}

// Should a result never come, the next song must not take its place.
TEST_P(FinishedSong, CountsBeforeAnotherBegins) {
    ASSERT_TRUE(Install());
    // Kept by hand, as if a run of song 6 had ended without a result. Play has to book its 700
    // points under song 6 and still leave song 2, the new mode and a score of 0 for the run that
    // begins.
    player::FinishedPass{.song = song, .star = 2, .score = 700, .notes = 50}.Keep();
    Play(another, GetParam());
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->id, another);
    EXPECT_EQ(player::GlobalService::Instance()->playmode, GetParam());
    EXPECT_EQ(gameplay::Counter::score, 0);
    EXPECT_EQ(Profile().GetPlayerSongData(ToText(song))->score, 700);
}

INSTANTIATE_TEST_SUITE_P(InEachMode, FinishedSong,
                         testing::Values(GAME_PLAY_MODE::NORMAL, GAME_PLAY_MODE::WEEKLY_CHALLENGE,
                                         GAME_PLAY_MODE::SONG_CHALLENGE));

// Songs of the content service have no number, so another of them may come first in the catalogue.
TEST(FinishedSongWithoutNumber, CountsForItself) {
    EventPlayer somebody;
    ASSERT_TRUE(somebody.Install());
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    for (const char* id : {"another", "played"}) {
        const auto row = catalogue->records.front()->Clone();
        // Both copies carry number 0, so a lookup by number can't tell them apart and lykID has to
        // decide.
        row->id = 0;
        row->lykID = id;
        catalogue->SetData({row});
    }
    catalogue->SummarySongID();
    player::FinishedPass{.lykId = "played", .star = 2, .score = 700, .notes = 50}.Keep();
    player::FinishedPass::BookLeftOver();
    EXPECT_FALSE(somebody.Profile().GetPlayerSongData("another"));
    EXPECT_TRUE(somebody.Profile().GetPlayerSongData("played"));
}

}  // namespace
}  // namespace app
