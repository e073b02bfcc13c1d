// Two people at one machine: two whole games, each a process with its own saves, meet at one server and keep to the
// real clock. They know of each other only through their screens. The two disabled tests are their parts.
#include <filesystem>
#include <thread>

#include "battle/choice/OnlineSelectSongPopup.h"
#include "battle/choice/SongItemChoose.h"
#include "battle/lobby/MutilItemView.h"
#include "battle/match/OnlineHandleManager.h"
#include "engine/base/Random.h"
#include "engine/data/WebRoutes.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/RoomForms.h"
#include "ui/navigation/MessageInviteFriends.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"

namespace app {
namespace {

// The test plays no game itself. It starts its own program twice through the shell, once for each
// disabled test, and then compares what the two have printed.
TEST(TwoGames, MeetInALockedRoomAndAgreeOnTheirPlaces) {
    standin::StandInForTests servers;
    // The exported address leads both games to the server started here, and clearing GAME_SAVES
    // keeps them off a common folder. Host runs in the background while Guest plays. The shell
    // ends with zero only if both have passed.
    const auto printed = servers.Serve(Format("export GAME_STANDIN='{0}'; tests='{1}'", servers.Address(),
                                              std::filesystem::read_symlink("/proc/self/exe").string()) +
                                       R"sh(
        play() { env -u GAME_SAVES "$tests" --gtest_also_run_disabled_tests --gtest_filter="OneOfTwoGames.DISABLED_$1" 2>&1; }
        play Host & host=$!
        play Guest; guest=$?
        wait $host && exit $guest)sh");
    std::vector<std::string> places;
    for (const auto& line : Split(printed, '\n'))
        if (line.starts_with("Places:")) places.push_back(line);
    // Both games must have come to the end of the match. If not, everything they printed is shown,
    // since their failures appear nowhere else in this test.
    ASSERT_EQ(places.size(), 2u) << printed;
    EXPECT_EQ(places[0], places[1]);
}

// Runs inside the started processes. Neither can see into the other, so each step waits on its own
// screen for what the other has done.
class OneOfTwoGames : public testing::Test, protected Phone {
protected:
    static constexpr double Patience = 90;  // the other one may be starting on a loaded machine

    void SetUp() override {
        KnowTheGame();
        WebRoutes::Use(WebRoutes::OfThisInstallation());
        TurnOn();
        // Two processes have different ids, so the two games do not draw the same random numbers.
        Random::Seed(getpid());
        // Makes every wait of the room helpers run frame by frame on the real clock. At full speed
        // one game would use up its patience before the other had acted.
        hands.run = [this](double seconds) {
            for (double time = 0; time < seconds; time += 1.0 / 60) Pace([this] { app->Step(); });
        };
        ASSERT_TRUE(hands.Until([&] { return IsAt("MergeSceneUI_3"); }, Patience));
        hands.run(0.5);
    }

    // The end of the frame is fixed before its work begins, so the work counts within the sixtieth
    // of a second. A frame that takes longer is followed by the next at once.
    static void Pace(const std::function<void()>& frame) {
        const auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(16667);
        frame();
        std::this_thread::sleep_until(next);
    }
    // The text is read before the button is pressed, while the box is still there. Without a box
    // it gives words that no expected text equals, so the comparison fails readably.
    std::string ConfirmBox() {
        if (!hands.Until([&] { return IsAt("MessageInviteFriends"); }, Patience)) return "no box";
        hands.run(0.5);
        const auto box = Scenes::FindFirst<navigation::MessageInviteFriends>();
        const auto text = box->lblMessage->Text();
        hands.Press(box->lblYes->Object());
        return text;
    }
    bool HasCompany() {
        return hands.Until([&] { return bool(hands.Lobby()->listItemView[1]->itemPlayer); }, Patience);
    }
    // Exactly one such line: a message that arrived twice does not count as heard.
    bool Hears(const std::string& line) {
        return hands.Until([&] { return std::ranges::count(hands.Lines(), line) == 1; }, Patience);
    }
    void Join(const std::string& password) {
        // Looks at the list as it stands and refreshes it only if the room is missing, until it
        // appears or five seconds are over.
        ASSERT_TRUE(hands.Until([&] { return hands.Row(true) || (hands.Refresh() && hands.Row(true)); }, 5));
        hands.Press(hands.Row(true)->Object());
        hands.Submit(password);
    }

    // Gives the winner's name.
    std::string Finish(bool plays) {
        if (!hands.Until([&] { return IsAt("GamePlayOnline"); }, Patience)) return "no match";
        const auto match = Scenes::FindFirst<battle::OnlineHandleManager>();
        core = gameplay::GamePlayCore::Instance();
        player.emplace(*app, core);
        // At most 90 × 60 = 5400 frames. A game that does not play only lets time pass, so the one
        // that does must win.
        for (int frame = 0; frame < Patience * 60 && match->Room()->RoomStatus() != battle::ROOM_STATUS::FINISH;
             ++frame)
            Pace([&] { plays&& IsPlaying() ? player -> Frame() : app->Step(); });
        EXPECT_EQ(match->Room()->RoomStatus(), battle::ROOM_STATUS::FINISH);
        // Begins with a line break so that "Places:" stands at the start of a line, which is how
        // the outer test finds it.
        std::string places = "\nPlaces:";
        for (const auto& one : match->Room()->list_player_view)
            places += Format(" {0}. {1} with {2}", one->rank, one->user_name, one->score);
        std::puts(places.c_str());
        // The output goes to another program and would otherwise be held back in the buffer.
        std::fflush(stdout);
        return match->Room()->list_player_view.front()->user_name;
    }

    // A long one has a place where its line may end.
    std::string NameOnSeat(size_t seat) {
        return Replace(hands.Lobby()->listItemView[seat]->lbName->Text(), "\u200B", "");
    }

    RoomForms hands{*this};
};

// The chat lines are the signals between the two: "Hello" ends the first room, and "Ready" lets
// the match in the second begin.
TEST_F(OneOfTwoGames, DISABLED_Host) {
    ASSERT_TRUE(hands.OpenRooms() && hands.Create("key") && HasCompany());
    EXPECT_THAT(NameOnSeat(1), testing::MatchesRegex("UserId_[0-9]+"));
    ASSERT_TRUE(Hears("Hello"));
    // Leaving closes the room for the guest too, who waits for the box that says so.
    app->Back();

    ASSERT_TRUE(hands.WaitForList() && hands.Create("lamp"));
    const auto lobby = hands.Lobby();
    hands.Press(lobby->changeBtn);
    const auto songs = Scenes::FindFirst<battle::OnlineSelectSongPopup>();
    hands.Write(songs->inputSearchField, "elise");
    hands.Press(songs->songListView->ShownRow(0)->Object());
    ASSERT_TRUE(HasCompany() && Hears("Go on, you *****"));
    hands.OpenChat();
    hands.Say("***** yourself, moron");
    ASSERT_TRUE(Hears("***** yourself, *****") && Hears("Ready"));
    // Read now, because the lobby is left when the match starts.
    const auto name = NameOnSeat(0);
    hands.Press(lobby->playOnlineBtn->Object(), 0);
    EXPECT_EQ(Finish(true), name);
}

// The counterpart to Host. Without the Facebook link he goes by a "UserId_" name, which Host
// checks and which tells the two apart at the end.
TEST_F(OneOfTwoGames, DISABLED_Guest) {
    player::PlayerDataService::Instance()->UnlinkFacebook();
    ASSERT_TRUE(hands.OpenRooms());
    Join("wrong");
    EXPECT_EQ(ConfirmBox(), Localization::Get("819"));
    Join("key");
    ASSERT_TRUE(hands.WaitForLobby());
    hands.OpenChat();
    hands.Say("Hello");
    EXPECT_EQ(ConfirmBox(), Localization::Get("870"));

    ASSERT_TRUE(hands.WaitForList());
    Join("lamp");
    ASSERT_TRUE(hands.WaitForLobby());
    EXPECT_TRUE(hands.Until([&] { return hands.Lobby()->songItem->titleText->Text() == "Für Elise"; }));
    hands.OpenChat();
    hands.Say("Go on, you idiot");
    // Both sides' words must arrive masked, his own as well as the answer.
    ASSERT_TRUE(Hears("Go on, you *****") && Hears("***** yourself, *****"));
    hands.run(1);
    hands.Say("Ready");
    // He does not play, so the winner must be the other one.
    EXPECT_THAT(Finish(false), testing::Not(testing::StartsWith("UserId_")));
}

}  // namespace
}  // namespace app
