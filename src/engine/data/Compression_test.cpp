/*
 * Sends text through Gzip and back, and reads short fixed samples of zlib and Brotli data. The
 * second test goes just over the limits and damages or cuts the data, which must give none.
 */
#include "engine/data/Compression.h"

namespace engine {
namespace {

using namespace std::string_literals;

std::string Repeated(std::string_view word, int times) {
    std::string text;
    while (times-- > 0) text += word;
    return text;
}

TEST(Compression, UnpacksEachKind) {
    // 5 * 40,000 makes 200,000 bytes, the number that the limits below are set around.
    const auto plain = Repeated("tile ", 40'000);
    const auto packed = Gzip(plain);
    EXPECT_LT(packed.size(), 1'000u);
    EXPECT_EQ(Gunzip(packed), plain);
    EXPECT_EQ(Gunzip(packed + Gzip("second part")), plain + "second part");
    EXPECT_EQ(Gunzip(Gzip("")), "");

    // Gzip puts 10 bytes before the deflated data and 8 behind it, so this leaves the bare data.
    const auto deflated = packed.substr(10, packed.size() - 18);
    EXPECT_EQ(Inflate(deflated), plain);
    EXPECT_EQ(Inflate("\x78\x9c\x4b\x04\x00\x00\x62\x00\x62"s), "a");
    EXPECT_EQ(Brotli("\x0b\x15\x80The quick brown fox jumps over the lazy dog\x03"s),
              "The quick brown fox jumps over the lazy dog");
    EXPECT_EQ(Brotli("\x5b\x3f\x0d\x83\xdf\x48\xe9\xe6\x4d\xcb\xb2\x34\xba\x02\x61\x8b\xd7\xa2\x80\x7a\x82\x81\x0b"s),
              plain);
}

TEST(Compression, DamagedOrTooLargeDataGivesNone) {
    const auto packed = Gzip(Repeated("tile ", 40'000));
    EXPECT_FALSE(Gunzip(packed, 199'999));
    EXPECT_TRUE(Gunzip(packed, 200'000));
    EXPECT_FALSE(Gunzip(packed.substr(0, packed.size() - 1)));
    EXPECT_FALSE(Gunzip("plain text"));
    EXPECT_FALSE(Gunzip(""));
    auto damaged = packed;
    // The last 8 bytes are the check sum and the length, 4 each, so this hits the check sum.
    damaged[damaged.size() - 6] ^= 1;
    EXPECT_FALSE(Gunzip(damaged)) << "its check sum is wrong";

    EXPECT_FALSE(Inflate("\x78\x9c\x4b\x04\x00\x00\x62\x00\x62"s, 0));
    EXPECT_FALSE(Brotli("\x0b\x15\x80The quick brown fox"));
    // The sentence has 43 bytes, one more than allowed.
    EXPECT_FALSE(Brotli("\x0b\x15\x80The quick brown fox jumps over the lazy dog\x03"s, 42));
}

}  // namespace
}  // namespace engine
