/*
 * Writes a value from the wire into the caller's field once its kind and content have been
 * checked. A value of another kind leaves the field as it was. Among the texts, Take shortens what
 * is too long, while TakeSegment and TakeLink do not shorten but put "" in place of what they
 * refuse.
 */
#include "battle/client/WireValues.h"

#include "engine/base/Text.h"
#include "engine/data/WebRoutes.h"

namespace battle::wire {
namespace {

bool HasControl(std::string_view text) {
    // The byte is read as unsigned, since the bytes of non-ASCII UTF-8 characters could be
    // negative as plain char and would then count as control characters.
    return std::ranges::any_of(text, [](unsigned char c) { return c < ' '; });
}

}  // namespace

// The field's present value serves as the default, so a value of another kind writes back what was
// there.
void Take(const Json& value, int& field) { field = value.Int(field); }
void Take(const Json& value, bool& field) { field = value.Bool(field); }

void Take(const Json& value, float& field) {
    // Compared as double before the cast: 1e39 is beyond a float and leaves the field alone, and
    // so does NaN, for which the comparison is false.
    if (const double number = value.Number(field); std::abs(number) <= std::numeric_limits<float>::max())
        field = float(number);
}

void Take(const Json& value, std::string& field, int longest) {
    if (!value.IsText()) return;
    const auto text = value.TextView();
    const auto most = std::size_t(longest);
    constexpr std::size_t bytesOfACharacter = 16;  // one character can carry any number of accents
    // A text of at most "longest" bytes cannot have more characters than that and is copied whole.
    // A longer one is first cut to 16 bytes per character, 1024 for a bound of 64, which limits
    // the work that follows; RepairUtf8 comes next because the cut may split a character.
    field = text.size() <= most ? text : FirstCharacters(RepairUtf8(text.substr(0, most * bytesOfACharacter)), longest);
}

void TakeSegment(const Json& value, std::string& field) {
    if (!value.IsText()) return;
    const auto text = value.TextView();
    const bool isPlain = text.size() <= 128 && !HasControl(text) && text.find_first_of("/\\?#%") == text.npos &&
                         text.find("..") == text.npos;
    // "US" is kept; "a/b", "a..b" or a text of 129 bytes becomes "".
    field = isPlain ? text : "";
}

void TakeLink(const Json& value, std::string& field) {
    if (!value.IsText()) return;
    const auto text = value.TextView();
    const auto scheme = Lower(text.substr(0, 8));
    const bool isWeb = scheme.starts_with("http://") || scheme.starts_with("https://");
    // Another player must not have this game ask servers on its own machine.
    const bool isSafe = text.size() <= 2048 && !HasControl(text) && !WebRoutes::IsLoopback(text);
    field = isWeb && isSafe ? text : "";
}

}  // namespace battle::wire
