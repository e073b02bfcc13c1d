/*
 * Checks the reader by writing its result back as plain text, with brackets for the looks, so that
 * a table can set input beside expectation. Damaged input is compared by its characters alone.
 */
#include "engine/draw/TextMarkup.h"

#include "engine/base/Text.h"

namespace engine {
namespace {

// Bold letters in brackets, coloured ones in braces, sprites by name: "[b]{c}(star)".
std::string Told(const TextMarkup& markup) {
    std::string told;
    for (size_t i = 0; i < markup.characters.size(); ++i) {
        const auto& look = markup.LookOf(i);
        if (look.bold) told += '[';
        if (look.color) told += '{';
        if (look.sprite.empty())
            AppendCodePoint(told, markup.characters[i]);
        else
            told += "(" + look.sprite + ")";
        if (look.color) told += '}';
        if (look.bold) told += ']';
    }
    return told;
}

TEST(TextMarkup, TagsBecomeLooksAndStrayOnesDoNoHarm) {
    const struct {
        const char *text, *told;
    } cases[] = {
        {"a<b>b</b>c", "a[b]c"},
        {"<color=red>r<color=#00FF00>g</color>r</color>-", "{r}{g}{r}-"},
        {"win <sprite name=star><sprite name=\"coin\">", "win (star)(coin)"},
        {"</b></color>a<b>b", "a[b]"},
        {"<b>a</b></b><b>b</b>c", "[a][b]c"},
        {"I <3 you > me <", "I <3 you > me <"},
        {"<color=nonsense>x</color>", "<color=nonsense>x"},
        {"<i>x</i><b", "<i>x</i><b"},
    };
    for (const auto& [text, told] : cases) EXPECT_EQ(Told(ReadMarkup(text, false, true)), told) << text;
    EXPECT_EQ(Told(ReadMarkup("<b>x</b>", false, false)), "<b>x</b>");
    // The bold that the caller asks for is not a tag, so the stray end cannot switch it off.
    EXPECT_EQ(Told(ReadMarkup("a</b>b", true, true)), "[a][b]");
}

TEST(TextMarkup, DamagedTextStaysReadable) {
    // The b is written as an escape because it is a hexadecimal digit and would otherwise be taken
    // into the one before it.
    EXPECT_EQ(ReadMarkup("a\xFF\x62", false, true).characters, U"a\uFFFDb");
    EXPECT_EQ(ReadMarkup("\xED\xA0\x80.", false, true).characters.back(), U'.');  // half a surrogate pair
    // An emoji cut off after three of its four bytes. Only the first four characters are compared,
    // which leaves open how many replacements follow.
    EXPECT_EQ(ReadMarkup("end\xF0\x9F\x98", false, true).characters.substr(0, 4), U"end\uFFFD");
    EXPECT_EQ(ReadMarkup("a\r\nb\tc\x01", false, true).characters, U"a\nb c");
}

}  // namespace
}  // namespace engine
