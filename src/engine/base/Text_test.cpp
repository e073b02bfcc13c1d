/*
 * Pins down how texts behave where bytes, code points and visible characters differ, and on broken
 * input.
 */
#include "engine/base/Text.h"

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Text, CaseInEveryScript) {
    EXPECT_EQ(Upper("straße é ж i"), "STRASSE É Ж I");
    EXPECT_EQ(Lower("THEME_01 ÀΩ"), "theme_01 àω");
    EXPECT_TRUE(EqualIgnoringCase("Éclair", "éCLAIR"));
    EXPECT_FALSE(EqualIgnoringCase("a", "b"));
    EXPECT_TRUE(ContainsIgnoringCase("Für Elise", "FÜR"));

    std::vector<std::string> titles{"f", "é", "a", "Zebra", "B"};
    std::ranges::sort(titles, [](auto& a, auto& b) { return CompareForReading(a, b) < 0; });
    // By bytes the capitals would come first and "é" last.
    EXPECT_THAT(titles, ElementsAre("a", "B", "é", "f", "Zebra"));
}

TEST(Text, CutsBetweenCharacters) {
    // Three emoji held together by joiners, 18 bytes, and a letter with a separate accent, 3
    // bytes: one character each.
    const std::string family = "👨‍👩‍👧", accent = "e\u0301";
    const std::string text = family + accent + "한c";
    EXPECT_EQ(CharacterCount(text), 4);
    EXPECT_EQ(FirstCharacters(text, 1), family);
    EXPECT_EQ(FirstCharacters(text, 2), family + accent);
    EXPECT_EQ(FirstCharacters(text, 9), text);
    EXPECT_EQ(FirstCharacters(text, 0), "");
    EXPECT_EQ(Shorten("abcdef", 3), "abc...");
    EXPECT_EQ(Shorten("abc", 3), "abc");
    // One unit each for the first two, and a surrogate pair for the emoji.
    EXPECT_EQ(Utf16Length("a한😀"), 4);
}

TEST(Text, Parts) {
    EXPECT_THAT(Split("a,,b", ','), ElementsAre("a", "", "b"));
    EXPECT_THAT(Split("", ','), ElementsAre(""));
    // A single ":" is only half the separator and stays.
    EXPECT_THAT(Split("a::b:", "::"), ElementsAre("a", "b:"));
    EXPECT_EQ(Replace("aXbX", "X", "yy"), "ayybyy");
    EXPECT_EQ(Trim("\u00a0\u3000 a b\r\n"), "a b");
    EXPECT_TRUE(IsBlank(" \t\u2003"));
    // The blanks lie inside the bad bytes, so nothing may go.
    EXPECT_EQ(Trim("\x80 a \x80"), "\x80 a \x80");
}

TEST(Text, LinesBreakWhereReadersExpectIt) {
    EXPECT_THAT(LineBreaks("go on, now"), ElementsAre(3, 7));
    // Each character takes three bytes; the end at 6 is not reported.
    EXPECT_THAT(LineBreaks("你好"), ElementsAre(3));
    // The first word has six code points of three bytes each.
    EXPECT_THAT(LineBreaks("สวัสดีครับ"), ElementsAre(18));  // two words without a blank
}

TEST(Text, BadBytesDoNoHarm) {
    // FF is never valid; E4 BD lacks its third byte and F0 9F its last two.
    const std::string bad = "a\xff\xe4\xbd z\xf0\x9f";
    EXPECT_FALSE(IsUtf8(bad));
    EXPECT_TRUE(IsUtf8(RepairUtf8(bad)));
    EXPECT_EQ(RepairUtf8("a\xff é"), "a\uFFFD é");
    EXPECT_GT(CharacterCount(bad), 0);
    Upper(bad), FirstCharacters(bad, 2), LineBreaks(bad);

    const std::string text = "aé한😀";
    // The length is given because the bytes contain zeros, at which a plain literal would end.
    EXPECT_EQ(ToUtf16Bytes("é😀"), std::string("\xe9\0\x3d\xd8\0\xde", 6));
    // The "x" makes the number of bytes odd and must vanish.
    EXPECT_EQ(FromUtf16Bytes(ToUtf16Bytes(text) + "x"), text);
    // A high surrogate alone.
    EXPECT_EQ(FromUtf16Bytes(std::string("\x3d\xd8", 2)), "\uFFFD");
}

}  // namespace
}  // namespace engine
