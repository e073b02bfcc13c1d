// A text taken apart: its characters without tags, and how each is to look. The first step of text layout.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"

namespace engine {

struct TextMarkup {
    struct Look {
        bool bold = false;
        std::optional<Color> color;
        std::string sprite;  // stands in place of the character, which is then SpriteCharacter
        bool operator==(const Look&) const = default;
    };
    static constexpr char32_t SpriteCharacter = 0xFFFC;

    std::u32string characters;     // line breaks are '\n'; no other control characters
    std::vector<uint16_t> lookOf;  // for each character, its place in looks
    std::vector<Look> looks;

    const Look& LookOf(size_t character) const { return looks[lookOf[character]]; }
};

// Takes UTF-8; damaged bytes become the replacement character. Of the tags, <b>, <color=...> and <sprite name=...> are
// known, all else between angle brackets is text. A tag left open ends with the text, an end without a start is
// dropped.
TextMarkup ReadMarkup(std::string_view text, bool bold, bool tags);

}  // namespace engine
