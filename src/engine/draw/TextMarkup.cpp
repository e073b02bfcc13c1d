/*
 * Reads a text from front to back, taking either a whole tag or one character at each step. Tags
 * only change the state, a count of open bold tags and a stack of colours, except for a sprite,
 * which adds a character of its own. Add combines that state into a look and stores its index
 * beside the character, so characters and lookOf stay equally long.
 */
#include "engine/draw/TextMarkup.h"

#include <unicode/uchar.h>

#include "engine/base/Text.h"

namespace engine {
namespace {

class MarkupReader {
public:
    MarkupReader(std::string_view text, bool bold) : text(text), bold(bold) {}

    TextMarkup Read(bool tags) {
        // A tag that is not accepted leaves the position alone, so its "<" is read as a character
        // and the rest follows as text.
        while (at < text.size())
            if (!tags || text[at] != '<' || !ReadTag()) ReadCharacter();
        return std::move(result);
    }

private:
    bool ReadTag() {
        const size_t end = text.find('>', at);
        if (end == std::string_view::npos) return false;
        const std::string_view tag = text.substr(at + 1, end - at - 1);
        if (!Apply(tag)) return false;
        at = end + 1;
        return true;
    }

    bool Apply(std::string_view tag) {
        if (tag == "b") {
            ++boldTags;
        } else if (tag == "/b") {
            // Stops at 0, so that a stray end does not cancel the next start.
            boldTags = std::max(0, boldTags - 1);
        } else if (tag == "/color") {
            if (!colors.empty()) colors.pop_back();
        } else if (tag.starts_with("color=")) {
            const auto color = Color::FromHtml(Unquoted(tag.substr(6)));
            if (!color) return false;
            colors.push_back(*color);
        } else if (tag.starts_with("sprite name=")) {
            Add(TextMarkup::SpriteCharacter, std::string(Unquoted(tag.substr(12))));
        } else {
            return false;
        }
        return true;
    }

    static std::string_view Unquoted(std::string_view value) {
        // The length is tested so that a single quotation mark does not count as both start and
        // end.
        const bool quoted = value.size() >= 2 && value.front() == value.back() && value.front() == '"';
        return quoted ? value.substr(1, value.size() - 2) : value;
    }

    void ReadCharacter() {
        char32_t character = NextCodePoint(text, at);
        if (character == '\t') character = ' ';
        if (character == 0x2028 || character == 0x2029) character = '\n';
        if (character != '\n' && u_charType(static_cast<UChar32>(character)) == U_CONTROL_CHAR) return;
        // In the result this character marks a sprite, so one typed into the text is dropped.
        if (character == TextMarkup::SpriteCharacter) return;
        Add(character, {});
    }

    void Add(char32_t character, std::string sprite) {
        TextMarkup::Look look{bold || boldTags > 0, {}, std::move(sprite)};
        if (!colors.empty()) look.color = colors.back();
        auto& looks = result.looks;
        // Only the last look is compared: "a<b>b</b>c" stores three, the first and third being
        // equal.
        if (looks.empty() || looks.back() != look) {
            // An index has 16 bits, so 65536 looks are the limit. Beyond it, characters that need
            // another look are dropped, while those that match the last one are still added.
            if (looks.size() > UINT16_MAX) return;
            looks.push_back(std::move(look));
        }
        result.characters += character;
        result.lookOf.push_back(static_cast<uint16_t>(looks.size() - 1));
    }

    std::string_view text;
    const bool bold;
    size_t at = 0;
    int boldTags = 0;
    std::vector<Color> colors;
    TextMarkup result;
};

}  // namespace

TextMarkup ReadMarkup(std::string_view text, bool bold, bool tags) { return MarkupReader(text, bold).Read(tags); }

}  // namespace engine
