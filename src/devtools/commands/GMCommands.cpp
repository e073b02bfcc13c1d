/*
 * Turns a typed line into a call on the game and logs the answer. Run splits the line, looks up
 * its first two words in a constant table and hands the remaining words to that row's function,
 * which checks them itself and returns its reply as text. A wrong count or format therefore comes
 * back as an ordinary reply, and empty text is not logged.
 */
#include "devtools/commands/GMCommands.h"

#include "ads/AdHelper.h"
#include "analytics/telemetry/FPS.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "notemode/board/DarezUzadidedaGamePlaySyncOp3.h"

namespace devtools {

namespace {

using TerminalWords = std::vector<std::string>;

std::string SetGameSpeed(const TerminalWords& args) {
    if (args.size() != 1) return "Wrong command format, ONE float argument is expected in this command";
    const auto speed = ParseFloat(args[0]);
    if (!speed) return "Wrong float format, some example: 0.01, 0.005, 1.5, 2.8";
    notemode::DarezUzadidedaGamePlaySyncOp3::GMSetGameSpeed(*speed);
    return "Setting game speed to " + args[0];
}

std::string SetGameAutoPlay(const TerminalWords& args) {
    if (args.size() != 1) return "Wrong command format, ONE integer argument is expected in this command";
    const auto value = ParseInt(args[0]);
    if (!value) return "Wrong argument format, use 0 for false, any other value for true";
    // Nonzero means on, so 2 counts as 1 does. The empty reply below makes success silent, since
    // Reply drops it.
    notemode::DarezUzadidedaGamePlaySyncOp3::GMSetAutoPlay(*value != 0);
    return "";
}

std::string IncreaseAchievementProperty(const TerminalWords& args) {
    if (args.size() != 2) return "Wrong command format, need 1 id and 1 value as integer";
    if (!ParseInt(args[1])) return "Wrong argument format, the value must be an integer";
    return "Increasing achievement property by " + args[1];
}

std::string RunFullAds(const char* reply) {
    ads::AdHelper::StartCoroutine_ShowFullAds({}, "", {});
    return reply;
}

std::string ShowFrameRate(bool isShown) {
    analytics::FPS::SetVisible(isShown);
    return isShown ? "FPS is shown" : "FPS is hidden";
}

// Run compares exactly two joined words, so a text of one or three words could not match. The
// lambdas must stay without captures to convert to the plain function pointer.
constexpr struct {
    const char *text, *help;  // each text has two words
    std::string (*run)(const TerminalWords&);
} TerminalCommands[] = {
    {"set gamespeed", "Set tiles running speed, received only 1 float argument ", SetGameSpeed},
    {"set gameautoplay", "Let the game play itself: 1, or not: 0", SetGameAutoPlay},
    {"load ads", "Preload ads", [](const TerminalWords&) { return RunFullAds("Load ads called"); }},
    {"show ads", "Show loaded ads", [](const TerminalWords&) { return RunFullAds("Show ads called"); }},
    {"show fps", "Display current FPS", [](const TerminalWords&) { return ShowFrameRate(true); }},
    {"hide fps", "Hide current FPS", [](const TerminalWords&) { return ShowFrameRate(false); }},
    {"increase achievementproperty", "Increase achievement property", IncreaseAchievementProperty},
};

}  // namespace

void GMCommands::Run(const std::string& line) {
    auto words = Split(Trim(line), ' ');
    // Repeated spaces leave empty words after the split. Without them "set  gamespeed 1.5" is
    // three words, and SetGameSpeed gets just "1.5".
    std::erase(words, "");
    if (words.empty()) return;
    std::string help = "The commands are:";
    for (const auto& command : TerminalCommands) {
        // The size is tested first because words[1] and begin() + 2 need two words. A match
        // returns at once, so the help gathered on the way is used only when no row fits.
        if (words.size() >= 2 && EqualIgnoringCase(words[0] + " " + words[1], command.text))
            return Reply(command.run({words.begin() + 2, words.end()}));
        help += Format("\n{0}: {1}", command.text, command.help);
    }
    Reply(help);
}

void GMCommands::Reply(const std::string& text) {
    if (!text.empty()) Log::Info(text);
}

}  // namespace devtools
