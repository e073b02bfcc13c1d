/*
 * Turns each log line into a coloured entry and redraws one label with the entries joined by line
 * breaks.
 */
#include "app/LogConsole.h"

#include "engine/base/Text.h"
#include "engine/ui/Label.h"

namespace app {

REGISTER_COMPONENT(LogConsole);

void LogConsole::Describe(TypeBuilder<LogConsole>& t) {
    t.Base<Component>();
    t.Field<&LogConsole::shown>();
}

void LogConsole::Log(LogKind kind, const std::string& category, const std::string& text) {
    constexpr int Most = 12, Longest = 200;
    constexpr std::array colors{"red", "red", "yellow", "white", "magenta"};  // by LogKind
    // The oldest goes before the new one comes, so the label shows at most 12 entries.
    if (std::ssize(lines) == Most) lines.pop_front();
    lines.push_back(Format("<color={0}>[{1}]</color> {2}", colors.at(static_cast<std::size_t>(kind)), category,
                           FirstCharacters(text, Longest)));
    shown->SetText(Join(std::vector(lines.begin(), lines.end()), "\n"));
}

}  // namespace app
