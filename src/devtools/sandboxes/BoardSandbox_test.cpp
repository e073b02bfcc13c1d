#include "devtools/sandboxes/BoardSandbox.h"

#include "devtools/DeveloperEntry.h"
#include "gameplay/testing/SkilledPlayer.h"
#include "gameplay/tiles/drag/LongNoteHoldCut.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "start/testing/Phone.h"

namespace devtools {
namespace {

TEST(BoardSandbox, PlaysItsNotesAgainAndAgainAndBooksNothing) {
    app::Phone phone;
    phone.isDrawing = std::getenv("LOOK");
    phone.KnowTheGame();
    phone.TurnOn();
    ASSERT_TRUE(phone.WaitFor("MergeSceneUI_3"));
    phone.app->RunSeconds(2);
    const auto session = player::GlobalService::Instance();
    const auto song = MakeShared<songs::ConfigSongDataItem>();
    session->SetCurrentSongPlay(song);
    ASSERT_TRUE(RunEntry("Sandboxes/Board"));
    ASSERT_TRUE(phone.WaitFor("BoardSandbox"));
    const auto board = gameplay::GamePlayCore::Instance();
    int rounds = 0;
    board->OnGameEndRound.Add(phone.app->Owner(), [&](int) { ++rounds; });
    board->OnLoseGame.Add(phone.app->Owner(), [] { ADD_FAILURE() << "lost"; });
    for (int round = 1; round <= 2; ++round) {
        ASSERT_TRUE(phone.app->RunUntil([&] { return board->isPlaying; }));
        EXPECT_EQ(Scenes::FindAll<gameplay::LongNoteHoldCut>().size(), 2u);
        gameplay::SkilledPlayer player(*phone.app, board);
        for (int frame = 0; board->isPlaying; ++frame) {
            player.Frame();
            if (phone.isDrawing && round == 1 && frame % 110 == 0)
                phone.app->WritePicture(Format("{0}/sandbox-{1:D4}.png", std::getenv("LOOK"), frame));
        }
        EXPECT_EQ(rounds, round);
        EXPECT_EQ(player::PlayerDataService::Instance()->GetTappedCount(), 0);
        EXPECT_EQ(Scenes::FindAll<gameplay::LongNoteHoldCut>().size(), 1u) << "the one that holds itself has gone";
    }
    phone.app->Back();
    EXPECT_TRUE(phone.WaitFor("MergeSceneUI_3"));
    EXPECT_TRUE(phone.app->RunUntil([&] { return session->CurrentSongPlay() == song; }, 2));
}

}  // namespace
}  // namespace devtools
