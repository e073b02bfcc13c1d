#include "app/kit/FileUtils.h"
#include "assets/pictures/ResourcesManager.h"
#include "assets/pictures/Texture2DLoader.h"
#include "assets/testing/LoadingForTests.h"
#include "engine/draw/JpegWriter.h"

namespace assets {
namespace {

class WebPictures : public testing::Test, public LoadingForTests {
protected:
    app::FileUtils files;
    // Declared after the file utility because it is built with its address. GoogleTest makes a new
    // fixture for each test, so changed settings and textures in memory do not reach the next one.
    Texture2DLoader loader{&files};
    const Asset<TextureImportSetting> settings{new TextureImportSetting};
};

// Unknown names give the default picture instead of none.
TEST_F(WebPictures, MissingAvatarsAndFlagsHaveDefaults) {
    EXPECT_EQ(ResourcesManager::GetAvatar("nobody")->Name(), "avatar/avatar_1");
    EXPECT_EQ(ResourcesManager::GetCountryFlag("nowhere")->Name(), "flag-Quba/unknown");
    EXPECT_EQ(ResourcesManager::GetLanguageFlag("none")->Name(), "flag-Quba/unknown");
    EXPECT_TRUE(ResourcesManager::GetDefaultAvatarFrame());
}

TEST_F(WebPictures, AFrameIsLoadedAheadAndThenAnswersInsideTheCall) {
    // The frame's number is part of its path: 912 asks for lv912.png.
    const auto link = Serve("Sprites/avatar_frame/lv912.png", Png(6));
    ResourcesManager::LoadAvatarFrame(912);
    ResourcesManager::LoadAvatarFrame(-1, {}, Note<std::string>("error"));
    // Nothing is there yet, since the app has not run since the request.
    EXPECT_FALSE(ResourcesManager::GetCachedAvatarFrame(912));
    app->RunSeconds(0.3);
    EXPECT_TRUE(ResourcesManager::GetCachedAvatarFrame(912));
    // The app does not run between here and the check of `heard`, so the cover must come from what
    // the frame's loading has left in memory. The empty link calls only its error callback.
    SongDataUtilities::LoadCoverImage(link, Note<Asset<Sprite>>("cover"));
    SongDataUtilities::LoadCoverImage("", Note<Asset<Sprite>>("cover"), Note<std::string>("empty"));
    EXPECT_EQ(heard, "error cover empty ");
}

TEST_F(WebPictures, ImportSettingsBoundTheSizeAndKeepTheColour) {
    using enum TextureFormat;
    // Format, size before, size expected. 5 by 1024 gives a width of 2.5, which is rounded to 2.
    // For ETC2_RGBA8, 300 goes down to 256 and 200 up to 256; for DXT1, 3 and 96 are ties and go
    // down to 2 and 64.
    const std::tuple<TextureFormat, int, int, int, int> cases[] = {
        {RGBA32, 1024, 768, 512, 384}, {RGBA32, 300, 200, 300, 200},     {RGBA32, 1, 2000, 1, 512},
        {RGB24, 5, 1024, 2, 512},      {ETC2_RGBA8, 300, 200, 256, 256}, {DXT1, 3, 96, 2, 64},
        {DXT1, 100, 1, 128, 1}};
    for (const auto& [format, width, height, newWidth, newHeight] : cases) {
        Picture picture(width, height);
        // In an even picture each mean is the value itself, so wrong weights in the scaling would
        // show as another number.
        std::ranges::fill(picture.pixels, 200);
        settings->TextureFormat = format;
        settings->ApplyToTexture(picture);
        EXPECT_EQ(std::pair(picture.width, picture.height), std::pair(newWidth, newHeight));
        EXPECT_EQ(picture.pixels.front(), 200);
        // The last byte is the alpha of the last pixel, the one channel that RGB24 overwrites.
        EXPECT_EQ(picture.pixels.back(), format == RGB24 ? 255 : 200);
    }
}

// Enum values are written by name, and the asset is found by its file name without folder or
// ending.
TEST_F(WebPictures, ImportSettingsCanBeWrittenDown) {
    Package("settings/import.json",
            R"({ "is": "TextureImportSetting", "TextureFormat": "BC7", "WrapMode": "Mirror", "FilterMode": "Point" })");
    const auto written = Assets::Load<TextureImportSetting>("import");
    EXPECT_EQ(written->TextureFormat, TextureFormat::BC7);
    EXPECT_EQ(written->WrapMode, TextureWrapMode::Mirror);
    EXPECT_EQ(written->FilterMode, TextureFilterMode::Point);
}

TEST_F(WebPictures, ATextureComesFromTheWebFromMemoryAndFromItsFile) {
    settings->MaxSize = 8;
    for (const std::string name : {"sky.png", "sky.JPG", "sky.jpeg"}) {
        // Downloads are counted for each name separately.
        servers.ForgetCalls();
        const auto link = Serve(name, name == "sky.png" ? Png(16) : WriteJpeg(Picture(16, 4)));
        // Both requests start before either has ended: each downloads, yet both end with the same
        // texture.
        const auto one = loader.LoadTextureAsync(link, settings), other = loader.LoadTextureAsync(link, settings);
        const auto texture = Finish(one);
        EXPECT_EQ(Finish(other), texture);
        // Result is read without running the app, so this answer comes from memory; settings are
        // not needed for it.
        EXPECT_EQ(loader.LoadTextureAsync(link).Result(), texture);
        EXPECT_EQ(SpriteFactory().CreateSprite(texture)->Name(), "sky");
        loader.Dispose();
        // Dispose destroys the texture itself, so the handle held here turns empty as well.
        EXPECT_FALSE(texture);

        // The ending is compared without regard to case, so ".JPG" is stored; ".jpeg" is not.
        const bool isKept = name != "sky.jpeg";
        // No settings are given here. A stored file was scaled before it was written and is 8
        // wide; the other picture is downloaded a third time and keeps its 16.
        EXPECT_EQ(Finish(loader.LoadTextureAsync(link))->Width(), isKept ? 8 : 16);
        EXPECT_EQ(Downloads("media"), isKept ? 2u : 3u);
    }
    loader.ClearFilesCache();
    // Memory cannot answer for this one: the later rounds have emptied it, so only the file
    // counted.
    EXPECT_FALSE(loader.IsCached(Media("sky.png")));
}

// Only the empty address throws. A missing file, bytes that are no picture and a cancelled
// download all end without a texture, and the undecodable bytes are not stored.
TEST_F(WebPictures, ATextureThatCannotBeHadIsNone) {
    EXPECT_THROW(Finish(loader.LoadTextureAsync("")), std::invalid_argument);
    EXPECT_FALSE(Finish(loader.LoadTextureAsync(Media("missing.png"))));
    EXPECT_FALSE(Finish(loader.LoadTextureAsync(Serve("text.png", "no picture"))));
    EXPECT_FALSE(loader.IsCached(Media("text.png")));

    // The stall holds the answer back so that the cancellation comes first.
    servers.Fault("media", {.stall = 1});
    CancelSource source;
    source.CancelAfter(1);
    EXPECT_FALSE(Finish(loader.LoadTextureAsync(Serve("sky.png", Png(4)), {}, source.Token())));
    EXPECT_EQ(log.Count("Texture download cancelled: " + Media("sky.png")), 1);
}

}  // namespace
}  // namespace assets
