/*
 * Checks formatting against a table of finished texts, and beside it the number helpers that
 * round, convert and parse. The table's texts are all made before the first comparison, and a
 * mismatch does not stop the cases after it.
 */
#include "engine/base/Format.h"

namespace engine {
namespace {

enum class Mood { Calm, Warm };
// Lists the values that have names; Mood(7) is not among them, so it comes out as 7.
void Describe(EnumBuilder<Mood>& e) { e.Values<Mood::Calm, Mood::Warm>(); }

// -999.999 at two places rounds up to 1,000 and gains a comma, while -0.001 rounds to zero and
// loses its minus. 2.675 lies slightly below the half as a double, yet gives 2.68, so rounding
// cannot go by the exact binary value. Widths count é as one character although it takes two bytes
// in UTF-8, and they stop at 1000: the last case finds its 1 at index 999.
TEST(Format, Patterns) {
    const struct {
        std::string text, expected;
    } cases[] = {
        {Format("{0} of {1:N0}", 3, 12000), "3 of 12,000"},
        {Format("{0:N0}", 1234567), "1,234,567"},
        {Format("{0:N0}|{1:N0}|{2:N0}", -1234.5, 2.5, 0.5), "-1,235|3|1"},
        {Format("{0:N2}", -999.999f), "-1,000.00"},
        {Format("{0:F3}|{0:F0}|{1:F2}", 1.2345f, 2.675), "1.235|1|2.68"},
        {Format("{0:D2}:{1:D2}:{2:D2}", 1, 23, -4), "01:23:-04"},
        {Format("{0:#0.00}KB/s|{1:#0.000s}", 0.004f, 12.5), "0.00KB/s|12.500s"},
        {Format("{0:0.0} ms ({1:0.} fps)", 16.66f, 59.9f), "16.7 ms (60 fps)"},
        {Format("{0:0}%|{1:0%}|{1:P1}", 12.5, 0.125), "13%|13%|12.5%"},
        {Format("{0:000}:{1:00}.{2:##}", 7, 123, 0), "007:123."},
        {Format("{0:#,##0.0#}|{1:#,##0}", 1234567.891, 12), "1,234,567.89|12"},
        {Format("{0:+0;-0;none}|{1:+0;-0;none}|{2:+0;-0;none}", 5, -5, 0.4), "+5|-5|none"},
        {Format("{0:F2}|{0:0.00}", -0.001), "0.00|0.00"},
        {Format("{0:X4}|{0:x}|{1:X}", 0xBEEF, uint8_t{255}), "BEEF|beef|FF"},
        {Format("{0:N0}|{1}", std::numeric_limits<int64_t>::min(), std::numeric_limits<uint64_t>::max()),
         "-9,223,372,036,854,775,808|18446744073709551615"},
        {Format("[{0,5}|{0,-5}|{1,3}]", "é", 1234), "[    é|é    |1234]"},
        {Format("{0} {1} {2} {3}", true, Mood::Warm, Mood(7), std::string("x")), "True Warm 7 x"},
        // What translators get wrong stays readable.
        {Format("{"), "{"},
        {Format("{9} {0} }", 1), "{9} 1 }"},
        {Format("{{0}} {a} {-1} {0", 1), "{0} {a} {-1} {0"},
        {Format("{0,999999999}", 1).substr(999), "1"},
    };
    for (const auto& c : cases) EXPECT_EQ(c.text, c.expected);
}

TEST(Format, NumbersAreAsShortAsTheyCanBe) {
    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(0.1 + 0.2), "0.30000000000000004");
    EXPECT_EQ(ToText(10000000.0f), "10000000");
    EXPECT_EQ(ToText(-0.0f), "0");
    EXPECT_EQ(ToText(1e20), "1E+20");
    EXPECT_EQ(ToText(-1.5e-7f), "-1.5E-07");
    EXPECT_EQ(Format("{0:N0} {1}", NAN, -INFINITY), "NaN -Infinity");
}

TEST(Number, RoundsAndConvertsWithoutSurprises) {
    // Halves go to the even neighbour here, 2.5 to 2 and 3.5 to 4, whereas the format N0 makes 3
    // of 2.5.
    EXPECT_EQ(Round(2.5f), 2);
    EXPECT_EQ(Round(3.5), 4);
    EXPECT_EQ(ToInt(-2.9), -2);
    EXPECT_EQ(ToInt(NAN), 0);
    // What does not fit gives the smallest int, on the upper side too; 2147483647.9 still fits, as
    // its fraction is cut off first.
    for (double beyond : {double(INFINITY), double(-INFINITY), 2147483648.0, -1e300})
        EXPECT_EQ(ToInt(beyond), std::numeric_limits<int>::min());
    EXPECT_EQ(ToInt(2147483647.9), 2147483647);
    EXPECT_EQ(ToLong(0x1p63), std::numeric_limits<int64_t>::min());
    EXPECT_EQ(Repeat(-0.1f, 360), 359.9f);
    EXPECT_EQ(AngleBetween(350, 10), 20);
    // With crossed bounds the lower one wins.
    EXPECT_EQ(Clamp(5, 3, 1), 3);
}

TEST(Number, ReadsWholeTextsOnly) {
    EXPECT_EQ(ParseInt(" +12\t"), 12);
    for (const char* bad : {"", "+", "+-1", "1.5", "12a", "2147483648", "1,234"}) EXPECT_FALSE(ParseInt(bad)) << bad;
    // Commas may group the digits before the point here, while ParseInt refuses them. Too small a
    // number becomes 0, too large a one fails.
    EXPECT_EQ(ParseFloat("1,234.5"), 1234.5f);
    EXPECT_EQ(ParseFloat("-.5e1"), -5);
    EXPECT_EQ(ParseDouble("1e-999"), 0);
    for (const char* bad : {"", "1,5", ",123", "1.5,000", "nan", "inf", "1e999", "0x10"})
        EXPECT_FALSE(ParseFloat(bad)) << bad;
    EXPECT_EQ(ParseBool(" True"), true);
    EXPECT_FALSE(ParseBool("1"));
}

}  // namespace
}  // namespace engine
