/*
 * Checks reading and writing of pictures against small arrays built here and against files in the
 * folder `cases`. The files cover deep, interlaced and grey PNG and several kinds of JPEG; the
 * last test feeds bytes that must give no picture.
 */
#include "engine/draw/Picture.h"

#include "engine/data/Files.h"

namespace engine {
namespace {

// Finds the folder beside this source by the path it was compiled under, so the sources must still
// be there when the tests run.
std::string Case(const std::string& name) {
    const std::string file = __FILE__;
    return Files::Read(file.substr(0, file.rfind('/')) + "/cases/" + name).bytes;
}

TEST(Picture, ComesBackFromPng) {
    Picture picture(3, 2);
    // No colour exceeds its alpha and the clear pixel is all zero; otherwise the bytes could not
    // come back exactly.
    const std::array<uint8_t, 24> pixels{255, 0, 0, 255, 0, 128, 0, 128, 0, 0, 0, 0,
                                         1,   2, 3, 255, 0, 0,   9, 9,   7, 0, 0, 255};
    std::copy(pixels.begin(), pixels.end(), picture.pixels.begin());
    const Picture again = ReadPicture(WritePng(picture));
    ASSERT_EQ(again.width, 3);
    EXPECT_EQ(again.pixels, picture.pixels);

    EXPECT_EQ(again.At(0, 1), Color::Red);  // counted from below
    EXPECT_NEAR(again.At(1, 1).g, 1, 0.01);
    EXPECT_NEAR(again.At(1, 1).a, 0.5, 0.01);
    EXPECT_EQ(again.At(3, 0), Color::Clear);
}

TEST(Picture, ReadsPngOfSixteenBitsAndInterlaced) {
    std::vector<uint8_t> ramps;
    // 16 x 16 pixels, red growing to the right and green downwards: number 17 has 16 of both.
    for (int i = 0; i < 256; ++i) ramps.insert(ramps.end(), {uint8_t(i % 16 * 16), uint8_t(i / 16 * 16), 128, 255});
    for (const char* name : {"deep.png", "deep_interlaced.png", "interlaced.png"})
        EXPECT_EQ(ReadPicture(Case(name)).pixels, ramps) << name;
    EXPECT_NEAR(ReadPicture(Case("deep_grey.png")).At(3, 3).b * 255, 128, 0.1);
    // A linear 128 is about 188 on the sRGB curve and 186 with a plain gamma of 2.2; both are near
    // enough.
    EXPECT_NEAR(ReadPicture(Case("deep_linear.png")).At(3, 3).b * 255, 187, 2) << "it says so itself";
}

TEST(Picture, ReadsJpegOfAllKinds) {
    for (const char* name : {"plain.jpg", "grey.jpg", "progressive.jpg", "printed.jpg"}) {
        const Picture picture = ReadPicture(Case(name));
        ASSERT_EQ(picture.width, 16) << name;
        const Color middle = picture.At(4, 12);  // white above on the left, black elsewhere
        EXPECT_GT(middle.g, 0.9) << name;
        EXPECT_LT(picture.At(12, 4).g, 0.1) << name;
        // Alpha must be full for the printed one too, whose fourth byte held black ink.
        EXPECT_EQ(middle.a, 1) << name;
    }
}

TEST(Picture, GivesNoneForWhatIsDamagedOrTooLarge) {
    const std::string jpeg = Case("plain.jpg"), png = WritePng(Picture(40, 40));
    for (const std::string& bytes :
         {std::string(), std::string("GIF89a"), std::string("\x89PNG"), std::string("\xFF\xD8\xFF"),
          png.substr(0, png.size() / 2), jpeg.substr(0, jpeg.size() * 3 / 4)})
        EXPECT_FALSE(ReadPicture(bytes)) << bytes.size();
    // One less than the width of each, so the limit itself is tested.
    EXPECT_FALSE(ReadPicture(png, 39));
    EXPECT_FALSE(ReadPicture(jpeg, 15));
    EXPECT_EQ(WritePng(Picture()), "");
}

}  // namespace
}  // namespace engine
