/*
 * Runs BakeAll on a small art folder in the temporary directory, and tries AddGrain and Pack on
 * pixels made by hand. The fixture writes a plan and two drawings; a test then overwrites or
 * removes files, bakes again and looks at the fault's message, the groups named or the files made.
 * The folder goes away after each test, so none sees the marks of another.
 */
#include "Bakery.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <random>

#include "Atlas.h"
#include "Grain.h"

namespace pictures {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

std::string Svg(const std::string& body) {
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"10\" height=\"10\">\n" + body + "\n</svg>";
}
// Two pixels stay clear on each side, so that CheckEdges passes even at half scale, where one
// texel is left.
const std::string Square = Svg(R"(<rect x="2" y="2" width="6" height="6" fill="#FF0000" fill-opacity="0.5"/>)");

class Bakery : public testing::Test {
protected:
    Bakery() {
        Write("atlases.json", R"({ "atlases": { "game": ["ui"] }, "pictures": ["covers"], "rules": {} })");
        Write("ui/square.svg", Square);
        Write("covers/song.svg", Square);
    }
    ~Bakery() override { std::filesystem::remove_all(folder); }

    void Write(const std::string& name, const std::string& text) {
        WriteFile(folder + "/art/" + name, text.data(), text.size());
    }
    std::vector<std::string> Bake() { return BakeAll(folder + "/art", folder + "/out", folder + "/marks"); }
    // Without a fault this gives an empty text, which contains none of the messages looked for, so
    // the test fails.
    std::string Fault() {
        try {
            Bake();
        } catch (const std::exception& e) {
            return e.what();
        }
        return "";
    }
    nlohmann::json Sprites() { return nlohmann::json::parse(ReadFile(folder + "/out/atlases/game.json"))["sprites"]; }

    // The process number keeps test programs that run side by side out of each other's folders.
    const std::string folder = std::filesystem::temp_directory_path() / ("bakery-" + std::to_string(getpid()));
};

TEST_F(Bakery, TellsWhereADrawingIsAtFault) {
    // Covers a name that is missing, commented out, in another file or given twice, then an edge
    // that is touched, broken XML and a missing size. For broken XML only the file name is
    // compared, since the rest is the parser's wording.
    const std::pair<std::string, std::string> cases[] = {
        {Svg("\n<rect fill=\"url(#gone)\"/>"), "square.svg:3: nothing here is called \"gone\""},
        {Svg("<use href=\"#gone\"/>"), "square.svg:2: nothing here is called \"gone\""},
        {Svg("<!-- <g id=\"a\"/>\n --><use href=\"#a\"/>"), "square.svg:3: nothing here is called \"a\""},
        {Svg("<use href=\"other.svg#a\"/>"), "square.svg:2: \"other.svg#a\" lies outside"},
        {Svg("<g id=\"a\"/>\n<g id=\"a\"/>"), "square.svg:3: two elements are called \"a\""},
        {Svg("<rect x=\"2\" width=\"8\" height=\"5\"/>"), "\"ui/square\" reaches its upper edge"},
        {Svg("<g>"), "square.svg: "},
        {"<svg xmlns=\"http://www.w3.org/2000/svg\"/>", "needs a width"},
    };
    for (const auto& [drawing, message] : cases) {
        Write("ui/square.svg", drawing);
        EXPECT_THAT(Fault(), HasSubstr(message)) << drawing;
    }
}

TEST_F(Bakery, TellsWhereThePlanIsAtFault) {
    const std::pair<std::string, std::string> cases[] = {
        {R"({ "atlases": { "game": ["gone"] }, "pictures": [], "rules": {} })", "there is no folder"},
        {R"({ "atlases": { "game": ["ui"] }, "pictures": [], "rules": { "ui/gone": {} } })", "fits no picture"},
        {R"({ "atlases": { "game": ["ui"] }, "pictures": [], "rules": { "ui": { "size": 2 } } })",
         "\"size\" is no entry"},
        {R"({ "atlases": { "game": ["ui", "ui"] }, "pictures": [], "rules": {} })",
         "two pictures are called \"ui/square\""},
        {R"({ "atlases": )", "atlases.json"},
    };
    for (const auto& [plan, message] : cases) {
        Write("atlases.json", plan);
        EXPECT_THAT(Fault(), HasSubstr(message)) << plan;
    }
}

TEST_F(Bakery, KeepsSizesWhateverIsBaked) {
    // One source is baked at 5 and at 40 texels, yet both sprites must tell the same size: 10 * 1
    // by 10 * 0.8. The border becomes 3, 2 * 0.8 = 1.6, 3 and 5 * 0.8 = 4.
    Write("atlases.json", R"({ "atlases": { "game": ["ui"] }, "pictures": [], "rules": {
        "ui": { "scale": 0.5, "counts": [1, 0.8], "border": [3, 2, 3, 5] },
        "ui/square": { "pivot": [0.5, 0], "also": { "_large": { "scale": 4 } } } } })");
    Bake();
    const nlohmann::json small = Sprites()["ui/square"], large = Sprites()["ui/square_large"];
    EXPECT_EQ(small["texels"][2], 5);
    EXPECT_EQ(large["texels"][2], 40);
    for (const auto& sprite : {small, large}) {
        EXPECT_EQ(sprite["size"], nlohmann::json({10.0, 8.0}));
        EXPECT_EQ(sprite["border"], nlohmann::json({3.0, 1.6, 3.0, 4.0}));
        EXPECT_EQ(sprite["pivot"], nlohmann::json({0.5, 0.0}));
    }
    const std::string texels = ReadFile(folder + "/out/atlases/game.rgba");
    // Two of the four bytes are enough, as no side exceeds 4096.
    const auto number = [&](size_t at) {
        return static_cast<uint8_t>(texels[at]) + 256 * static_cast<uint8_t>(texels[at + 1]);
    };
    EXPECT_EQ(texels.substr(0, 4), "ATL1");
    EXPECT_EQ(texels.size(), 12u + 4u * static_cast<unsigned>(number(4) * number(8)));
    const int x = large["texels"][0], y = large["texels"][1];
    // 12 bytes of header, then four for each texel; 20 texels in is the middle of 40. Red at half
    // opacity must be stored as 80 hex in both red and alpha.
    const size_t middle = 12 + 4 * static_cast<size_t>((y + 20) * number(4) + x + 20);
    EXPECT_EQ(texels.substr(middle, 4), (std::string{'\x80', 0, 0, '\x80'}));  // multiplied by alpha
}

TEST(Grain, StripesDissolveAndEdgesStay) {
    Pixels sky{64, 96, std::vector<uint8_t>(size_t{64} * 96 * 4, 255)};
    const auto mean = [&](int row) {
        double sum = 0;
        for (int x = 0; x < sky.width; ++x) sum += sky.At(x, row)[0];
        return sum / sky.width;
    };
    // Rows 0 to 31 are 20, rows 32 to 63 are 21, then a sharp edge to 90.
    for (int y = 0; y < sky.height; ++y)
        for (int x = 0; x < sky.width; ++x) sky.At(x, y)[0] = y < 64 ? static_cast<uint8_t>(20 + y / 32) : 90;
    AddGrain(sky);
    // The window spans rows 14 to 46, of which 15 in 33 are 21: about 20.45 on average.
    EXPECT_NEAR(mean(30), 20.5, 0.25) << "half way from one stripe to the next";
    EXPECT_NEAR(mean(8), 20, 0.25);
    // The next row is 90, far more than a stripe's step, so nothing is evened out across it.
    EXPECT_NEAR(mean(63), 21, 0.25);
    EXPECT_NEAR(mean(64), 90, 0.25);
}

TEST_F(Bakery, BakesOnlyWhatChanged) {
    EXPECT_THAT(Bake(), ElementsAre("game", "covers"));
    EXPECT_THAT(Bake(), IsEmpty());
    Write("covers/second.svg", Square);
    EXPECT_THAT(Bake(), ElementsAre("covers"));
    // No remaining source has changed here; the group's mark differs because one name fewer goes
    // into it.
    std::filesystem::remove(folder + "/art/covers/song.svg");
    EXPECT_THAT(Bake(), ElementsAre("covers"));
    EXPECT_TRUE(std::filesystem::exists(folder + "/out/covers/second.png"));
    EXPECT_FALSE(std::filesystem::exists(folder + "/out/covers/song.png"));
    // Draws nothing, so no edge is touched, but the source differs.
    Write("ui/square.svg", Svg("<rect width=\"0\" height=\"0\"/>"));
    EXPECT_THAT(Bake(), ElementsAre("game"));
    // The marks lie outside this folder and still fit; the missing results alone must cause the
    // bake.
    std::filesystem::remove_all(folder + "/out");
    EXPECT_THAT(Bake(), ElementsAre("game", "covers"));
}

TEST(Packing, PartsPicturesByClearTexelsAndRepeatsFullEdges) {
    std::mt19937 random(5);
    std::vector<Baked> pictures(150);
    for (size_t i = 0; i < pictures.size(); ++i) {
        pictures[i].sprite.rule.fills = i % 2;
        const int width = 1 + static_cast<int>(random() % 90), height = 1 + static_cast<int>(random() % 90);
        // All bytes of picture i are i + 1, at most 150, so 0 can only mean clear and a wrong
        // value names the picture it came from.
        pictures[i].pixels = {
            width, height, std::vector<uint8_t>(static_cast<size_t>(width * height * 4), static_cast<uint8_t>(i + 1))};
    }
    const Atlas atlas = Pack(pictures);
    int used = 0;
    for (size_t i = 0; i < pictures.size(); ++i) {
        const auto [x, y] = atlas.places[i];
        ASSERT_TRUE(x % 2 && y % 2) << "at half the size its rim mixes with the one beside it";
        const Pixels& pixels = pictures[i].pixels;
        used += pixels.width * pixels.height;
        // From -1 up to the size itself, to take in the rim on all four sides.
        for (int v = -1; v <= pixels.height; ++v)
            for (int u = -1; u <= pixels.width; ++u) {
                const bool inside = u >= 0 && v >= 0 && u < pixels.width && v < pixels.height;
                ASSERT_EQ(*atlas.texture.At(x + u, y + v), inside || i % 2 ? i + 1 : 0)
                    << i << " at " << u << ", " << v;
            }
    }
    EXPECT_GT(used, 0.8 * atlas.texture.width * atlas.texture.height);
}

}  // namespace
}  // namespace pictures
