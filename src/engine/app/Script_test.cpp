/*
 * Checks the answer of Script::Read: nothing for a text with comments, blank lines and several
 * steps, and the exact message with its line for each mistake.
 */
#include "engine/app/Script.h"

namespace engine {
namespace {

TEST(Script, TellsWhatItCannotRead) {
    const std::pair<const char*, const char*> cases[] = {
        {"1.5 tap 540 1200 // a comment\n\n 2 press 1 1 / 2.4 move 6 9 1 / 2.5 release\n3 picture out/home.png", ""},
        {"1 tap 5 5\ntap 5 5", "line 2 begins with no time"},
        {"1 tap 5", "line 1: \"tap\" is not understood"},
        {"1 quit / 2 dance", "line 1: \"dance\" is not understood"},
    };
    // A fresh Script each time, so no steps carry over.
    for (const auto& [text, problem] : cases) EXPECT_EQ(Script().Read(text), problem) << text;
}

}  // namespace
}  // namespace engine
