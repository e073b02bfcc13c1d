// The programs `servers` and `lampfall`, run as ./play runs them.
#include <filesystem>

#include "engine/data/FileLock.h"
#include "engine/data/Files.h"
#include "standin/testing/StandInForTests.h"

namespace standin {
namespace {

// A game is played by a shell that holds a shared lock on `players` through descriptor 9 and then
// becomes `sleep`. The lock lasts as long as that process, so killing it looks to the server like
// the end of a game.
TEST(ServersProgram, GamesShareOneWhichEndsWithTheLastOfThem) {
    const auto home = Files::Temporary("servers-home");
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "servers";
    Files::MakeFolder(home);
    Files::Write(home + "/address", "http://127.0.0.1:1");  // of one that was killed
    // The address is printed to "$1.new" and renamed afterwards, so await does not see a
    // half-written file. The last `flock` prints "ended" only if it gets `lock` within 20 seconds.
    const auto printed =
        StandInForTests().Serve(Format("export GAME_SERVERS='{0}'; servers='{1}'", home, program.string()) + R"sh(
        cd "$GAME_SERVERS"
        game() { exec 9>>players; flock --shared 9; "$servers" --join >"$1.new"; mv "$1.new" "$1"; exec sleep 100; }
        await() { until [ -e "$1" ]; do sleep 0.02; done; }
        status() { curl -s -o /dev/null -w '%{http_code}\n' "$(cat first)/geolocation/ip"; }
        game first >/dev/null & first=$!
        await first
        game second >/dev/null & second=$!
        await second
        cmp first second && echo shared
        "$servers" --fault 'geolocation status=503' && status
        "$servers" --heal && status
        kill -9 $first; sleep 1.2; status
        kill -9 $second; flock --wait 20 lock echo ended
        "$servers" --heal 2>/dev/null || echo nobody
    )sh");
    // The second 200 comes 1.2 s after the first game was killed: the other one still keeps the
    // server alive.
    EXPECT_EQ(printed, "shared\nThe fault is on.\n503\nAll faults are gone.\n200\n200\nended\nnobody\n");
    Files::Delete(home);
}

TEST(GameProgram, IsOnlineWithAStandInAndKeepsItsSavesToItself) {
    StandInForTests servers;
    const auto saves = Files::Temporary("program-saves");
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "lampfall";
    Files::Write(saves + "/script", "2 quit\n");
    const auto game = Format("GAME_SAVES='{0}' GAME_STANDIN={1} '{2}' --size 100x200 --script '{0}/script'", saves,
                             servers.Address(), program.string());
    {
        // While the test holds the lock the game has to fail, which the "!" turns into success for
        // the shell. That the folder then lists only "lock" shows that the refused game left no
        // file beside it.
        FileLock another(saves + "/persistent/lock");
        ASSERT_TRUE(another.Take());
        EXPECT_THAT(servers.Serve("! " + game + " 2>&1"), testing::HasSubstr("GAME_SAVES"));
        EXPECT_EQ(Files::List(saves + "/persistent"), std::vector<std::string>{"lock"});
    }
    // The offline run has to come first, since the list of calls must still be empty after it. The
    // run that follows asks for geolocation/ip exactly once.
    servers.Serve(game + " --offline 2>&1");
    EXPECT_TRUE(servers.Calls().empty());
    servers.Serve(game + " 2>&1");
    EXPECT_EQ(servers.Calls("geolocation/ip").size(), 1u);

    EXPECT_THAT(servers.Serve(game + " --offline 2>&1"), testing::Not(testing::HasSubstr("loading_step")));
    // /dev/null is no folder, so no picture can be written below it, and the game has to report
    // that by its exit status.
    EXPECT_EQ(servers.Serve(game + " --offline --picture /dev/null/a.png --after 2 2>/dev/null; echo $?"), "1\n");
    EXPECT_EQ(servers.Serve("GAME_DATA=/nowhere " + game + " 2>/dev/null; echo $?"), "1\n");
    Files::Delete(saves);
}

}  // namespace
}  // namespace standin
