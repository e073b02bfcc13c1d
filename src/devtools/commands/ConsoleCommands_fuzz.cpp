// Whatever is typed gives an answer: nothing is thrown, and the stack holds.
#include "devtools/commands/ConsoleCommands.h"

namespace devtools {

// Between them the overloads take a text, a number with a flag, a pair and a list, so random bytes
// can reach each kind of conversion.
class FuzzedCommands : public CommandProvider {
    std::string ClassName() const override { return "c"; }
    void ListCommands(CommandTable& t) override {
        t.Add("a", {"text"}, "", [](const std::string& text) { return text; });
        t.Add("a", {"n", "on"}, "", [](int n, bool on) { return on ? n : 0; }).hasSecrets = true;
        t.Add("b", {"at", "all"}, "", [](Vector2, const std::vector<float>& all) { return all.size(); });
    }
};

}  // namespace devtools

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using devtools::ConsoleCommands;
    // The fuzzer calls this entry again and again in one process, and a provider added twice
    // counts twice, so it is added only while "a" is unknown.
    if (!ConsoleCommands::GetCommand("a"))
        ConsoleCommands::AddCommandProvider(std::make_shared<devtools::FuzzedCommands>());
    // The size goes along because the bytes may hold zeros. The null picks the overload that
    // writes no line to the log.
    ConsoleCommands::ExecuteCommand(std::string(reinterpret_cast<const char*>(data), size), nullptr);
    return 0;
}
