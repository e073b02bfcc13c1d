/*
 * Exercises the log through what it leaves behind: lines captured by LogLines, the callback, the
 * settings and the saved file. Each test starts its own TestApp, and Init marks the point where
 * filtering begins, since before it everything passes. The last test goes through LogV2Helper and
 * looks at the label of the console.
 */
#include "app/LogV2Helper.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Label.h"

namespace app {
namespace {

TEST(LogV2, WritesEverythingUntilItIsInitialised) {
    TestApp game;
    LogLines lines;
    std::string heard;
    LogV2::OnLogCallback.Add(game.Owner(), [&](LogKind kind, const std::string& tag, const std::string& mess) {
        heard += std::to_string(static_cast<int>(kind)) + tag + ":" + mess + " ";
    });
    LogV2::Log("ads", "text");  // a tag and a text, not a text and a flag
    LogV2::LogException(std::runtime_error("broken"));
    EXPECT_EQ(lines.Texts()[0], "<b><color=#0000ffff>[ads]               </color></b>text");
    // 3 and 4 are the numbers of Info and Exception; the second line was given no tag and went
    // under "dev".
    EXPECT_EQ(heard, "3ads:text 4dev:broken ");

    lines.Clear();
    LogV2::Init();
    LogV2::Log("ads", "dropped");
    LogV2::Log("kept", true);
    // Only the second is written: Init enabled no tag, and the true marks that line as verbose.
    EXPECT_EQ(lines.Texts().size(), 1u);
}

TEST(LogV2, EnabledTagsLastAndHaveColours) {
    TestApp game;
    LogV2::Init(LogV2::Tags{"a", "b", "c", "d", "e", "f", "g"}, true);
    EXPECT_EQ(Settings::GetText("debug2"), "a:b:c:d:e:f:g");
    // The seven saved tags win, so "other" stays disabled.
    LogV2::Init(LogV2::Tags{"other"});
    LogLines lines;
    LogV2::LogError("b", "two");
    LogV2::LogWarning("g", "seven");
    LogV2::Log("other", "dropped");
    ASSERT_EQ(lines.Texts().size(), 2u);
    // Tag b is at place 1 and gets the second of six colours; g at place 6 wraps round to the
    // first.
    EXPECT_EQ(lines.Texts(LogKind::Error)[0].substr(0, 23), "<b><color=#a52a2aff>[b]");
    EXPECT_EQ(lines.Texts(LogKind::Warning)[0].substr(0, 23), "<b><color=#0000ffff>[g]");
}

TEST(LogV2, KeepsTagsUnderAnotherNameAndTakesMoreColours) {
    const TestApp game;
    LogV2::SetLogV2Prefs("own");
    LogV2::AddLogColor("#123456ff");
    LogV2::Init(LogV2::Tags{"a", "b", "c", "d", "e", "f", "g"}, true);
    EXPECT_EQ(Settings::GetText("own"), "a:b:c:d:e:f:g");
    const LogLines lines;
    LogV2::Log("g", "seven");
    GdkLogger::Log("Kit", "plain");
    // A seventh colour now exists, so place 6 no longer wraps. The kit's line goes past tags and
    // colours.
    EXPECT_EQ(lines.Texts(),
              (std::vector<std::string>{"<b><color=#123456ff>[g]                 </color></b>seven", "[Kit] plain"}));
    EXPECT_EQ((LogV2::LogInfo{.condition = "ab", .stacktrace = "c"}.GetMemoryUsage()), 18);
}

TEST(LogV2, WritesABlockAsOneEntry) {
    TestApp game;
    LogLines lines;
    // Not collected before Init, so the first LogEnd below finds no block and writes nothing.
    LogV2::LogAppend("too early");
    LogV2::Init(LogV2::Tags{"loading_time"});
    LogV2::LogEnd(LogKind::Info, "loading_time");
    EXPECT_TRUE(lines.Texts().empty());
    LogV2::LogAppend("step 1");
    LogV2::LogAppend("step 2", true);
    LogV2::LogEnd(LogKind::Info, "loading_time");
    ASSERT_EQ(lines.Texts().size(), 1u);
    // Five breaks at the end: two from endLine and three that LogEnd adds.
    EXPECT_TRUE(lines.Texts()[0].ends_with("step 1\nstep 2\n\n\n\n\n"));
    LogV2::LogEnd(LogKind::Exception, "loading_time");
    EXPECT_EQ(lines.Texts().size(), 1u);
}

TEST(LogV2, SavesTheLastLines) {
    TestApp game;
    LogV2::Init();
    Log::Warning("a tile without a lane");
    game.Step();
    const auto path = LogV2::SaveLog();
    EXPECT_NE(Files::Read(path).bytes.find("[WARN]a tile without a lane\n"), std::string::npos);
}

TEST(LogV2, IsSeenOverTheGameWhereASceneAsksForIt) {
    for (const bool isAsked : {false, true}) {
        // With LOOK set to a folder the game is drawn and its picture saved there.
        TestApp game({.drawing = std::getenv("LOOK") != nullptr});
        const LogLines lines;
        game.Owner()->AddComponent<LogV2Helper>()->NGTLog = isAsked;
        game.Step();
        LogV2::Log("ads", "dropped");
        for (int line = 0; line < 20; ++line) LogV2::LogWarning("ads", "video " + std::to_string(line), true);
        const auto shown = Scenes::FindFirst<Label>();
        ASSERT_EQ(bool(shown), isAsked);
        if (!isAsked) continue;
        EXPECT_TRUE(shown->Text().ends_with("<color=yellow>[ads]</color> video 19"));
        // Of 20 lines the newest 12 remain, with 11 breaks between them.
        EXPECT_EQ(std::ranges::count(shown->Text(), '\n'), 11);
        game.Step();
        if (const char* folder = std::getenv("LOOK")) game.WritePicture(folder + std::string("/log.png"));
    }
}

}  // namespace
}  // namespace app
