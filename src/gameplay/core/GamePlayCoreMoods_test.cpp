/*
 * Checks how the board follows a map of moods, how it measures loudness, which notes can be
 * collected, how a lost run is watched on, and how the tutorial is skipped. Most tests use a
 * made-up song whose loudness drops at a known time, so that the expected levels can be worked out
 * by hand. The board plays by itself unless a test switches that off in order to lose.
 */
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "battle/client/ServerPlayerView.h"
#include "config/AbtestController.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "gameplay/core/Counter.h"
#include "gameplay/testing/SongScene.h"
#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

class BoardMoods : public testing::Test, protected TestBoard {
protected:
    // A tap each second. The music is at -20 dB until 7 s, then at -40 dB.
    void SetUpMoods(std::vector<Vector2> moods, float scale = 1) {
        // 15000 samples at 1000 a second make 15 s. A constant 0.1 is 20 * log10(0.1) = -20 dB,
        // and 0.01 is -40 dB.
        std::vector<float> samples(15000, 0.01f);
        std::fill_n(samples.begin(), 7000, 0.1f);
        music = AudioClip::FromSamples("song", samples, 1, 1000);
        // Has to be there before SetUpSong, which marks the notes and measures the loudness.
        player::GlobalService::Instance()->moodMapListNew = std::move(moods);
        SetUpSong(Taps(13, 1, 1), scale);
        core->_isAutoPlay = true;
    }
};

TEST_F(BoardMoods, ComeWithTheirNotesAndKnowHowLoudTheSongIs) {
    app::MessageBus::Instance()->Initialize();
    std::vector<int> heard;
    app::MessageBus::Subscribe(app::MessageBusType::MoodChange, {app.Owner(), [&](const app::Message& message) {
                                                                     heard.push_back(message.data.Get<int>(-1));
                                                                 }});
    SetUpMoods({{2, 1}, {6.5f, 2}, {12, 4}}, 1.25f);
    std::map<int, int> marked;
    for (const auto& note : core->noteDatas)
        if (const auto* mood = note->dataDic.Find("moodChangeCode")) marked[note->noteOrder] = mood->Get<int>(-1);
    // The notes stand at 1, 2, 3 and so on, so order 1 is the note at 2 s and order 11 the one at
    // 12 s.
    EXPECT_EQ(marked, (std::map<int, int>{{1, 1}, {11, 4}})) << "the second has no note";
    EXPECT_NEAR(core->CurrengSongAVGdB(), -20, 0.1);

    Start();
    RunTo(1.9f);
    // The 0 is not in the map; it is told before the first change.
    EXPECT_EQ(heard, std::vector{0});
    RunTo(6.9f);
    // The change at 6.5 is heard although no note carries it.
    EXPECT_EQ(heard, (std::vector{0, 1, 2}));
    EXPECT_EQ(core->GetNextMoodValue(), 4);
    // At 6.9 the record at 2 is 4.9 s away and the one at 12 is 5.1 s away. At 7.1 it is the other
    // way round, so the level jumps.
    EXPECT_NEAR(core->GetBGMCurrentAvgdB(), -20, 0.1);
    RunTo(7.1f);
    EXPECT_NEAR(core->GetBGMCurrentAvgdB(), -40, 0.1);
}

TEST_F(BoardMoods, WithoutAnyTheWholeSongIsMeasured) {
    SetUpMoods({});
    // The mean square is (7 * 0.01 + 8 * 0.0001) / 15 = 0.00472, which is -23.26 dB.
    EXPECT_NEAR(core->CurrengSongAVGdB(), -23.26, 0.1);
    EXPECT_EQ(core->GetBGMCurrentAvgdB(), 0);
}

TEST(SongLoudness, IsKnownAlsoWhereTheStretchingPlayerHasTheSamples) {
    SongScene scene("first-light");
    // Set before the scene opens, so that the song is loaded by that player.
    Settings::SetInt("gm_use_superpowered", 1);
    ASSERT_TRUE(scene.Open());
    // 0 means that the samples have not come yet.
    ASSERT_TRUE(scene.app.RunUntil([&] { return scene.core->CurrengSongAVGdB() != 0; }));
    EXPECT_NEAR(scene.core->CurrengSongAVGdB(), -19, 6);
}

TEST_F(BoardMoods, OnlySoManyPlainTapsCanBeCollected) {
    SetUpMoods({{2, 1}});
    // Of 13 notes, the first is now no plain tap and the second changes the mood, which leaves 11.
    // The limits 20, 3 and -1 therefore mark 11, 3 and 0.
    core->noteDatas[0]->type = NoteDataType::Multi;
    for (const auto [most, marked] : {std::pair{20, 11}, {3, 3}, {-1, 0}}) {
        app::Singleton::FeatureConfig()->NoteCollection.Set(true, {.MaximumNotes = most});
        core->SetUpCollectNotes();
        EXPECT_EQ(std::ranges::count_if(core->noteDatas, [](const auto& note) { return note->canCollect; }), marked);
        EXPECT_FALSE(core->noteDatas[0]->canCollect || core->noteDatas[1]->canCollect);
    }
}

TEST_F(BoardMoods, WhoHasLostWatchesTheBoardPlayOnInTime) {
    SetUpMoods({});
    // Nobody takes the tiles now, so the run is lost before 3 s.
    core->_isAutoPlay = false;
    Start();
    RunTo(3);
    ASSERT_TRUE(core->isEnded);
    core->StartSpectatorMode();
    EXPECT_FALSE(core->isInSpectatorMode) << "only in its A/B test";

    const auto test = MakeShared<config::AbTestModel>();
    test->abName = "AB_NEXT_EVOLUTION";
    test->listData = {R"({"isUsingSpectator": true})"};
    config::AbtestController::Instance()->listAllAbtestModel = {test};
    const double lostAt = core->elapsedTime;
    app.RunSeconds(2);
    core->StartSpectatorMode();
    // The clock jumps by the two seconds spent after the loss.
    EXPECT_NEAR(core->elapsedTime, lostAt + 2, 0.05);
    EXPECT_EQ(core->source->Volume(), 0);
    core->inspectedPlayer = MakeShared<battle::ServerPlayerView>(battle::ServerPlayerView{.score = 7});
    core->StartFakeLoading(1, true);
    // Still short of the one second of loading.
    app.RunSeconds(0.9);
    EXPECT_FALSE(core->spectatorReady);
    app.RunSeconds(4);
    EXPECT_TRUE(core->spectatorReady && core->isPlaying);
    EXPECT_EQ(core->source->Volume(), 1);
    EXPECT_NEAR(core->GetAudioTime(), core->elapsedTime, 0.15);
    const auto next = core->NextTile();
    EXPECT_NEAR(next->trans->Position().x, core->GetXByLane(next->lane), 0.01) << "it is in view";
    // The first call counts from 0 and gives the whole score. Nothing is gained before the second.
    EXPECT_EQ(core->GetLastSpectatorScore(), 7);
    EXPECT_EQ(core->GetLastSpectatorScore(), 0);
}

TEST(TutorialPhases, WaitForTheFirstTapAndCanBeSkipped) {
    TestBoard board({}, TestBoard::Source,
                    {R"({ "name": "Nothing" })",
                     [] { config::ConfigManager::Instance()->configsFrb->TutorialFlow->phases = true; }});
    const auto core = board.core;
    const auto silence = AudioClip::FromSamples("song", std::vector<float>(9000), 1, 1000);
    core->Setup("0", "1", false, TestBoard::Taps(8, 2), silence, silence, TestBoard::Taps(3), 1900, 1, board.song);
    board.Start();
    board.RunTo(1.5f);
    // Run to 1.5, the clock has halted at about 1: the board waits for the first tap, neither
    // playing nor lost.
    EXPECT_NEAR(core->elapsedTime, 1, 0.02);
    EXPECT_FALSE(core->isPlaying || core->isEnded || core->lockTap);

    Shared<NoteData> next;
    // The stored step is still 0, so the answer is no, yet the note is filled in.
    EXPECT_FALSE(core->IsTutorial2_Step2(next));
    ASSERT_TRUE(next);
    EXPECT_EQ(next->noteOrder, 0);
    player::PlayerDataService::Instance()->SetTutorial2Step(1);
    EXPECT_TRUE(core->IsTutorial2_Step2(next));
    player::PlayerDataService::Instance()->SetTutorial2Step(0);

    core->SkipTutorial();
    core->_isAutoPlay = true;
    int hits = 0;
    core->OnTileHit_PointerDown.Add(board.app.Owner(), [&](const Ref<TileBase>&, Vector3) { ++hits; });
    board.RunTo(4);
    // The eight taps of the song itself, with none of the tutorial's three.
    EXPECT_EQ(hits, 8);
}

}  // namespace
}  // namespace gameplay
