/*
 * Tests how fonts of the device are chosen, remembered and lent to the game's fonts, how labels
 * follow the language, and how screens are classified. The fixture writes font files under chosen
 * names and points a loader at them, so the choice depends on the names alone. The tests step the
 * app between their checks, because loading and localizing take several frames.
 */
#include <filesystem>

#include "app/MessageBus.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/draw/FontSet.h"
#include "engine/testing/TestApp.h"
#include "themes/DetectScreenSize.h"
#include "themes/fonts/NewUILocalize.h"
#include "themes/fonts/SystemFontGlobalLoader.h"
#include "themes/fonts/TMPTextReplacement.h"
#include "ui/navigation/widgets/texts/TextCor.h"

namespace themes {
namespace {

class Fonts : public testing::Test {
protected:
    // The app is a member, so it already stands when this body runs.
    Fonts() { app::MessageBus::Instance()->Initialize(); }
    // Files of these names, which all hold a font for Tamil; one with "Broken" in its name holds none.
    Ref<SystemFontGlobalLoader> LoaderOf(const std::vector<std::string>& names) {
        const auto files = FontSet::SystemFiles();
        // The machine must have this font; otherwise every file gets the text "no" and none can be
        // loaded.
        const auto tamil =
            std::ranges::find_if(files, [](const auto& file) { return file.ends_with("NotoSansTamil-Regular.ttf"); });
        const auto loader = SceneObject::Make("Loader")->AddComponent<SystemFontGlobalLoader>();
        // An empty list is not the same as none: with it the loader doesn't look at the machine's
        // own fonts, and only the cache can supply any.
        loader->devicePaths.emplace();
        for (const auto& name : names) {
            const auto path = loader->devicePaths->emplace_back(Files::Persistent(name + ".ttf"));
            Files::Write(path,
                         name.find("Broken") != name.npos || tamil == files.end() ? "no" : Files::Read(*tamil).bytes);
        }
        return loader;
    }
    static std::string Loaded(const Ref<SystemFontGlobalLoader>& loader) {
        std::string names;
        // The suffix becomes a space, which is why the expected lists end in one.
        for (const auto& font : loader->LoadedSystemFonts()) names += Replace(font->Name(), "_SystemFallback", " ");
        return names;
    }
    static void Speak(const std::string& language) {
        Localization::Load("Key,English,Korean\n676,Highscore,최고 점수\n670,Earn a [icon] to go on,\n");
        Localization::Select(language);
        app::MessageBus::Announce(app::MessageBusType::LanguageChanged);
    }

    TestApp app{{.drawing = std::getenv("LOOK") != nullptr}};
};

TEST_F(Fonts, OneFileIsTakenForEachScriptAndRemembered) {
    // The first file covers Chinese, Japanese and Korean, so the bold one adds nothing, and
    // neither does MiscFont, which has "sc" in its name. ChamThai is excluded by "Cham", and
    // BrokenThai fails to load, which leaves Thai to thonburi. Roboto-Bold is not the exact name
    // that is asked for, and Russian comes after Roboto-Regular has covered Cyrillic.
    const std::vector<std::string> names{
        "NotoSansCJK-Regular", "NotoSansCJK-Bold", "MiscFont", "ChamThai", "BrokenThai", "thonburi",
        "Roboto-Bold",         "Roboto-Regular",   "Russian"};
    const auto loader = LoaderOf(names);
    app.Step();
    // The scan waits a frame after each font it loads, so one step can't bring all three.
    EXPECT_LT(loader->LoadedSystemFonts().size(), 3u);
    app.RunSeconds(1);
    EXPECT_EQ(Loaded(loader), "NotoSansCJK-Regular thonburi Roboto-Regular ");

    Files::Delete(Files::Persistent("thonburi.ttf"));
    // This loader has no files to scan, so its fonts can come only from the remembered paths, and
    // the deleted one is skipped.
    const auto next = LoaderOf({});
    app.Step();
    EXPECT_EQ(Loaded(next), "NotoSansCJK-Regular Roboto-Regular ");
    // Another version number voids the cache, though its paths are still there.
    Settings::SetInt(SystemFontGlobalLoader::CACHE_VERSION_KEY, 2);
    EXPECT_FALSE(LoaderOf({})->TryLoadFromCache());
}

TEST_F(Fonts, AFontOfTheDeviceDrawsWhatAllOthersLack) {
    auto& set = FontSet::Shared();
    // Finding a face is not enough, so the face is also asked whether it really has the letter.
    const auto hasTamil = [&] { return set.Covers(set.FaceFor(set.Faces("", false, "English"), U'அ'), U'அ'); };
    // The name counts as Hindi for the loader, while the file holds the Tamil letters that the
    // test looks for.
    const auto loader = LoaderOf({"Mangal"});
    loader->ApplyFallbacksToFont(FontAsset::Named(""));  // too early, which does not count
    app.RunSeconds(0.2);
    EXPECT_FALSE(hasTamil());
    // The second call must change nothing, as the table size below shows.
    for (int time = 0; time < 2; ++time) loader->ApplyFallbacksToFont(FontAsset::Named(""));
    EXPECT_TRUE(hasTamil());
    EXPECT_EQ(FontAsset::Named("")->fallbackFontAssetTable.size(), 1u);
}

TEST_F(Fonts, ALabelGetsTheLanguagesFontOrIsReplaced) {
    // The first round starts in English and switches to Korean while the scene is open; the second
    // is Korean before the scene loads.
    for (const bool isKoreanFromStart : {false, true}) {
        Speak(isKoreanFromStart ? "Korean" : "English");
        Scenes::Load("TextSandbox");
        app.RunSeconds(0.04);
        // Only the Korean round has to wait for the font asset, and it gives up after a limit.
        app.RunUntil([&] { return !isKoreanFromStart || *TMPFontAssetDownloader::fontAsset; }, 1, 0.001);
        app.RunSeconds(0.5);
        const auto label = [](const std::string& path) {
            return Scenes::Root("TextSandbox")->FindChild("Canvas/" + path)->GetComponent<Label>();
        };
        if (!isKoreanFromStart) {
            if (const char* folder = std::getenv("LOOK")) app.WritePicture(folder + std::string("/text-sandbox.png"));
            EXPECT_EQ(label("Replaced")->fontStyle, FontStyle::Normal);
            EXPECT_EQ(label("Filled")->Text(), "HIGHSCORE 1,200");
            EXPECT_EQ(label("Split/Before")->Text() + "|" + label("Split/After")->Text(), "Earn a | to go on");
            EXPECT_EQ(label("Scaled/Row/Text")->Object()->Parent()->Parent()->LocalScale().x, 1.27f);
            Speak("Korean");
            app.RunSeconds(0.5);
        }
        EXPECT_EQ(label("Filled")->Text(), "최고 점수 1,200");
        // Only a start in Korean replaces the label by another kind and changes its font; its text
        // and size survive in both rounds.
        EXPECT_EQ(!label("Replaced").As<navigation::TextCor>(), isKoreanFromStart);
        EXPECT_EQ(label("Replaced")->font == "font/arialunicode", isKoreanFromStart);
        EXPECT_EQ(label("Replaced")->Text(), "Highscore");
        EXPECT_EQ(label("Replaced")->fontSize, 60);
    }
}

TEST(ScreenSizes, AreToldByShapeAndDiagonal) {
    using enum ScaleScreenType;
    // The diagonal of 1080 by 2400 is about 2632 pixels: 6.6 inches at 400 dpi, which is Promax,
    // but 5.3 at 500, which is FullHD. A dpi of 0 tells no size, and a shape that is Ipad at 264
    // then counts as FullHD.
    struct {
        Vector2 pixels;
        float dpi;
        ScaleScreenType type;
    } cases[] = {{{1080, 1920}, 400, FullHD}, {{1080, 1920}, 200, FullHD}, {{1536, 2048}, 264, Ipad},
                 {{1080, 2400}, 400, Promax}, {{1080, 2400}, 500, FullHD}, {{1800, 1440}, 300, Ipad},
                 {{1536, 2048}, 0, FullHD}};
    for (const auto& [pixels, dpi, type] : cases)
        EXPECT_EQ(DetectScreenSize::Classify(pixels, dpi), type) << pixels.x << " " << dpi;
    const TestApp app;
    EXPECT_EQ(DetectScreenSize::DeviceDiagonalSizeInInches(), 0);  // no display tells how large its pixels are
}

}  // namespace
}  // namespace themes
