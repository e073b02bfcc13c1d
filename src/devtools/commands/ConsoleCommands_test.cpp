/*
 * Checks what a typed line answers, how deep lines may nest, what reaches the log, and how the
 * help and the logger write their texts. The fixture adds a provider of small commands before each
 * test, and most tests then compare the answer of ExecuteCommand with an exact text. Log lines are
 * counted through the fixture's `log`. The last test leaves the console aside and reads what a log
 * provider of its own has collected.
 */
#include "devtools/commands/ConsoleCommands.h"

#include "devtools/commands/GMLogger.h"
#include "engine/testing/TestApp.h"

namespace devtools {
namespace {

struct SampleCommands : CommandProvider {
    std::string ClassName() const override { return "Sample"; }
    void ListCommands(CommandTable& t) override {
        t.Add("Echo", {"text"}, "Says it", [](const std::string& text) { return text; }).detailDescription = "Again";
        // The one command here with state: it adds to the `sum` of the provider it runs on, which
        // tells two instances apart. The overload with two numbers leaves `sum` alone.
        t.Add("add", {"n"}, "", [this](int n) { return sum += n; });
        t.Add("add", {"a", "b"}, "", [](int a, int b) { return a + b; });
        t.Add("not", {"on"}, "", [](bool on) { return !on; });
        t.Add("area", {"size"}, "", [](Vector2 size) { return size.x * size.y; });
        t.Add("count", {"all"}, "", [](const std::vector<int>& all) { return all.size(); });
        t.Add("login", {"name", "key"}, "", [](const std::string&, const std::string&) {}).hasSecrets = true;
        t.Add("fail", {}, "", [] { throw std::logic_error("broken"); });
    }
    int sum = 0;
};

struct ConsoleLines : testing::Test {
    ConsoleLines() { ConsoleCommands::AddCommandProvider(std::make_shared<SampleCommands>()); }
    // The answer expected when the name is known but no overload takes the items. Groups appear in
    // it with their parentheses, as in "(4 x)".
    static std::string NoMatch(const std::string& name, const std::string& items) {
        return "ERROR: Could not find matching parameter list for command \"" + name + "\" with parameters [" + items +
               "].";
    }
    TestApp app{{.game = false}};
    LogLines log;
};

TEST_F(ConsoleLines, BecomeCalls) {
    // Nested lines run from the inside out: [add 1 1] gives 2, [add 1 2] gives 3, {add 2 2} gives
    // 4, and the outer add gives 7. An unclosed quote or bracket stays plain text. A group may
    // fill one parameter, as 2 * 1.5 = 3 for area, or stand for the whole parameter list, as in
    // the line with "dropped".
    const std::pair<std::string, std::string> cases[] = {
        {"   ", ""},
        {"ADD 2   3", "5"},
        {"sample.Add 2 3", "5"},
        {"other.add 2 3", "ERROR: Unknown command \"other.add\""},
        {"(add) 1", "ERROR: Unknown command \"(add)\""},
        {"add", NoMatch("add", "")},
        {"add 1 2 3", NoMatch("add", "1 2 3")},
        {"add one", NoMatch("add", "one")},
        {R"(echo "a \"b\" c")", R"(a "b" c)"},
        {R"(echo "")", ""},
        {"echo \"open", "\"open"},
        {"echo [open", "[open"},
        {"echo a\tb", "a\tb"},
        {"add [add 1 [add 1 1]] {add 2 2}", "7"},
        {"area (2 1.5)", "3"},
        {"area 2 3", NoMatch("area", "2 3")},
        {"count (4 5 6)", "3"},
        {"count (4 x)", NoMatch("count", "(4 x)")},
        {"add (2 3) dropped", "5"},
        {"not TRUE", "False"},
        {"not 1", NoMatch("not", "1")},
    };
    for (const auto& [line, answer] : cases) EXPECT_EQ(ConsoleCommands::ExecuteCommand(line), answer) << line;
    // The log keeps the line as typed, capitals and blanks included.
    EXPECT_EQ(log.Count("Execute:ADD 2   3"), 1);
    EXPECT_THROW(ConsoleCommands::ExecuteCommand("fail"), std::logic_error);

    // This provider is never added; it is only lent to one call. Its sum goes from 40 to 42, while
    // the added provider still starts from 0 and answers 2. That holds because no case above
    // succeeds in calling add with a single number.
    SampleCommands other;
    other.sum = 40;
    EXPECT_EQ(ConsoleCommands::ExecuteCommand("add 2", &other), "42");
    EXPECT_EQ(ConsoleCommands::ExecuteCommand("add 2"), "2");
}

TEST_F(ConsoleLines, NestSixteenLevelsAndNoMore) {
    // Builds one outer echo with `levels` echoes inside: 2 gives "echo [echo [echo x]]".
    const auto nested = [](int levels) {
        std::string line = "echo ";
        for (int i = 0; i < levels; ++i) line += "[echo ";
        return ConsoleCommands::ExecuteCommand(line + "x" + std::string(levels, ']'));
    };
    EXPECT_EQ(nested(16), "x");
    EXPECT_THAT(nested(17), testing::StartsWith("ERROR: "));
    // Far beyond the limit, so that an answer here also shows that the depth is cut off before the
    // stack runs out.
    EXPECT_THAT(nested(20'000), testing::StartsWith("ERROR: "));
}

TEST_F(ConsoleLines, KeepSecrets) {
    // A fitting call, one with an item too many, a nested one and one in parentheses. The answers
    // are logged as well, so the single count of "hush" covers both the log and the answers.
    for (const auto line : {"LOGIN me hush", "login me hush more", "echo [login me hush]", "(login me hush)"})
        Log::Warning(ConsoleCommands::ExecuteCommand(line));
    EXPECT_EQ(log.Count("hush"), 0);
    EXPECT_EQ(log.Count("Execute:LOGIN"), 1);
}

TEST_F(ConsoleLines, HaveHelp) {
    const auto rule = std::string(89, '-') + "\n";
    EXPECT_EQ(ConsoleCommands::GetCommandHelp("echo"), rule + "> Echo (String text)\n> Says it\n> Again\n" + rule);
    EXPECT_EQ(ConsoleCommands::GetCommandHelp("x"), "Command \"x\" not found.");
    // Names are sorted without regard to letter case, so Echo stands between count and fail, while
    // overloads keep the order they were added in. The full list leaves out the detail "Again",
    // which the help for a single command shows.
    EXPECT_THAT(
        ConsoleCommands::GetAllCommandHelps(),
        testing::AllOf(testing::StartsWith(std::string(23, '-') + "\n> add (Int32 n)\n> \n\n> add (Int32 a, Int32 b)"),
                       testing::HasSubstr("> count (Int32[] all)\n> \n\n> Echo (String text)\n> Says it\n\n> fail()")));
}

TEST_F(ConsoleLines, TheLoggerFollowsItsComponent) {
    struct Lines : ILogProvider {
        void Log(GMLogger::LogType, const std::string& text) override { all.push_back(text); }
        std::vector<std::string> all;
    };
    const auto lines = std::make_shared<Lines>();
    GMLogger::providers->push_back(lines);
    const auto object = SceneObject::Make("Logger");
    // Inactive while the component is added, so that the format is already set when the component
    // becomes active.
    object->SetActive(false);
    const auto config = object->AddComponent<LoggerConfig>();
    config->logFormat.datetime = false;
    object->SetActive(true);

    // The change takes hold with the next step, not at once: the warning right after it is still
    // heard, the one after Step is not.
    config->logTypes.warnEnabled = false;
    GMLogger::GetLogger("Board").WarnFormat("{0} left", 3);
    app.Step();
    GMLogger::GetLogger("Board").Warn("unheard");
    EXPECT_THAT(lines->all, testing::ElementsAre("[Board] WARN, 3 left"));
    EXPECT_FALSE(config->logTypes.Equals({}));

    lines->all.clear();
    // Set directly, without the component: only the type is left in front of the text, and an
    // exception counts as ERROR.
    GMLogger::logFormat = GMLogger::Type;
    const auto logger = GMLogger::current();
    logger.Debug("a");
    logger.Info("b");
    logger.Fatal("c");
    logger.Exception(std::runtime_error("d"));
    EXPECT_THAT(lines->all, testing::ElementsAre("DEBUG, a", "INFO, b", "FATAL, c", "ERROR, d"));
}

}  // namespace
}  // namespace devtools
