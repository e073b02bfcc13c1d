#include "assets/download/AssetDownloader.h"
#include "assets/loading/AddressablesLoader.h"
#include "assets/packs/PackCatalog.h"
#include "assets/testing/LoadingForTests.h"
#include "engine/data/Lzma.h"
#include "engine/draw/SpriteRenderer.h"
#include "ui/navigation/widgets/pictures/LoadABImage.h"

namespace assets {
namespace {

const std::string servedPacks = "standin/bundles/unc/Android/", packCalls = "bundles/Assetbundle/Test/unc/Android/";

class Packs : public testing::Test, public LoadingForTests {
protected:
    // The root of the template must have a SpriteRenderer; a missing template or sprite gives 0.
    static int WidthIn(const Asset<Template>& tree) {
        const auto sprite = tree ? tree->Root()->GetComponent<SpriteRenderer>()->sprite : nullptr;
        return sprite ? int(sprite->PixelSize().x) : 0;
    }
    // Of the picture that the template shows; 0 when it has failed.
    int Width(const std::string& id) {
        const auto request = Finish(Resources2::Load_AssetBundle<Template>(id));
        EXPECT_TRUE(request.isDone()) << id;
        return WidthIn(request.dataT());
    }
    int WidthAt(const std::string& address) {
        const auto loader = app->Owner()->GetOrAddComponent<AddressablesLoader>();
        loader->Initialize();
        // Stays -1 if neither callback runs, which sets a lost answer apart from a reported
        // failure.
        int width = -1;
        Finish(loader->LoadAssetAsync<Template>(address, {loader, [&](Asset<Template> tree) { width = WidthIn(tree); }},
                                                {loader, [&] { width = 0; }}));
        app->RunSeconds(0.1);
        return width;
    }
    static size_t CachedPacks(const std::string& folder = "") {
        // Goes by the length of the name alone, so a short one such as "notes.c" is not counted.
        return std::ranges::count_if(Files::List(Files::Persistent(folder)),
                                     [](const auto& name) { return name.size() == 34; });
    }
};

TEST_F(Packs, ATemplateComesShippedFromTheServerAndFromTheCache) {
    auto shipped = LeafPack("spring", 3);
    shipped.shipped = true;
    Publish({shipped, LeafPack("party/autumn", 5)});
    EXPECT_EQ(Width("spring"), 3);
    EXPECT_EQ(Downloads(packCalls + "spring"), 0u);
    EXPECT_EQ(Width("party/autumn"), 5);
    // What follows the bar names the object within the pack. The pack is already there, so the
    // count below stays at one download.
    EXPECT_EQ(Finish(Resources2::Load_AssetBundle<Sprite>("party/autumn|autumn_leaf")).dataT()->PixelSize().x, 5);
    ASSERT_EQ(Downloads(packCalls + "party/autumn.z"), 1u);
    EXPECT_TRUE(R2_AssetBundle::HasCache(servers.Calls(packCalls + "party")[0].Query("h")));
    // Undoes the server's form step by step, decompressing first and unscrambling with the name
    // second, which leaves a plain ZIP that opens without any manifest.
    auto bare = *UnpackLzma(PublishPacks({LeafPack("bare")}).at(servedPacks + "bare.z"));
    Scramble(bare, "bare");
    EXPECT_TRUE(Finish(Resources2::Load_Web<AssetBundle>(Serve("bare.zip", bare))).dataT());

    Restart();
    GoOffline();
    // In the new run the pack is not mounted yet, so its template cannot be found by name until
    // the request below has opened it from the cache.
    EXPECT_FALSE(Assets::Load<Template>("party/autumn"));
    EXPECT_EQ(Width("party/autumn"), 5);
}

TEST_F(Packs, ABadOneFailsOnceAndHealsAtTheNextRequest) {
    const auto pack = LeafPack("autumn");
    const auto file = servedPacks + "autumn.z", good = PublishPacks({pack}).at(file);
    auto flipped = *UnpackLzma(good);
    flipped[100] ^= 1;
    // The cases break one step after another: half a download, an empty one, a good compression of
    // nothing, one changed bit, and a sound pack whose hash is not the one in the manifest.
    const std::pair<std::string, std::string> cases[] = {
        {good.substr(0, good.size() / 2), "Can not decompress"},
        {"", "Can not decompress"},
        {PackLzma(""), "bytes is null or empty"},
        {PackLzma(flipped), "Loaded AssetBundle is not of type T"},
        {PublishPacks({LeafPack("autumn", 9)}).at(file), "is not of type T"}};
    for (const auto& [bad, why] : cases) {
        // Without the saved files gone, the good pack cached by the case before would be used and
        // the bad one not even downloaded.
        Files::Delete(root + "/saves");
        Restart();
        Publish({pack});
        Package(file, bad);
        EXPECT_THAT(Finish(Resources2::Load_AssetBundle<Template>("autumn")).error(), testing::HasSubstr(why));
        Package(file, good);
        EXPECT_EQ(Width("autumn"), 5) << why;
    }

    // The damaged copy in the cache costs one request and the download that is cut short another;
    // the third one succeeds.
    Files::Write(R2_AssetBundle::GetBundleCachePath(servers.Calls(packCalls + "autumn")[0].Query("h")), "half");
    Restart();
    EXPECT_EQ(Width("autumn"), 0);
    servers.Fault(packCalls + "autumn", {.cut = 50, .times = 1});
    EXPECT_EQ(Width("autumn"), 0);
    EXPECT_EQ(Width("autumn"), 5);
}

TEST_F(Packs, NoneReplacesAFileOfTheGameOrLeavesItsFolder) {
    Package("mine.png", Png(2));
    Package("mine.txt", "mine");
    auto greedy = LeafPack("greedy"), leaving = LeafPack("leaving");
    // The second name differs from the game's file only by a capital, so it also checks that
    // letter case does not let a pack's file get ahead.
    greedy.files.insert(greedy.files.end(), {{"mine.png", Png(9)}, {"Mine.txt", "theirs"}});
    leaving.files.push_back({"../../../persistent/save", "theirs"});
    Publish({greedy, leaving});
    EXPECT_EQ(Width("greedy"), 5);
    EXPECT_EQ(Assets::Load<Sprite>("mine")->PixelSize().x, 2);
    EXPECT_EQ(Files::Read(Files::Packaged("mine.txt")).bytes, "mine");
    // One name that leads outside refuses the whole pack, its good template included.
    EXPECT_EQ(Width("leaving"), 0);
    EXPECT_FALSE(Files::Exists(Files::Persistent("save")));
    EXPECT_EQ(Width("../up:greedy"), 0);
}

TEST_F(Packs, WhatOneNeedsComesWithItAndFiveAtOnceDoNotBlockEachOther) {
    std::vector<PackSource> packs{LeafPack("base", 8), LeafPack("between")};
    // The two need each other, so collecting what is needed must end in spite of the circle.
    packs[1].needs = {"base"};
    packs[0].needs = {"between"};
    for (int i = 0; i < 5; ++i) {
        const auto name = Format("top{0}", i);
        // These carry the template of base but no picture. A width of 8 therefore proves that
        // base, two steps away, was there in time.
        packs.push_back({.name = name,
                         .files = {{"templates/" + name + ".json", packs[0].files[1].bytes}},
                         .objects = {name},
                         .needs = {"between"}});
    }
    Publish(packs);
    servers.Fault(packCalls + "base", {.status = 404, .times = 1});
    // The pack itself arrives, but a need of a need does not, and that fails the request.
    EXPECT_EQ(Width("top0"), 0);

    // Five requests take up all five loaders. If the needed packs had to wait for a free one, none
    // of the five could finish.
    Resources2::Api()->config.maxLoaders = 5;
    for (int i = 0; i < 4; ++i) Resources2::Load_AssetBundle<Template>(Format("top{0}", i));
    EXPECT_EQ(Width("top4"), 8);
}

TEST_F(Packs, TheObjectIsTheOnlyOneOrTheOneThatEndsThePacksName) {
    const auto three = [](std::string name, std::string folder) {
        return PackSource{.name = name,
                          .files = {{folder + "/a.png", Png(1)}, {folder + "/sky.png", Png(2)}},
                          .objects = {folder + "/a", folder + "/sky"}};
    };
    Publish({three("night_sky", "n"), three("day", "d")});
    // Without a bar the pack's name decides: "night_sky" ends with "sky", while "day" ends with
    // neither "a" nor "sky" and has two objects to choose from. With several bars the last part
    // counts, so "day|a|sky" gives the width 2.
    const std::pair<std::string, int> cases[] = {{"night_sky", 2}, {"day", 0}, {"day|A", 1},  {"day|a|sky", 2},
                                                 {"day|moon", 0},  {"|a", 0},  {"unknown", 0}};
    for (const auto& [id, width] : cases) {
        const auto request = Finish(Resources2::Load_AssetBundle<Texture>(id));
        EXPECT_EQ(request.isError() ? 0 : request.dataT()->Width(), width) << id;
    }
    EXPECT_EQ(Finish(Resources2::Load_AssetBundle<AssetBundle>("day")).dataT()->Objects().size(), 2u);
}

TEST_F(Packs, ANewManifestClearsOldPacksAndABadServerLeavesThePackagedOne) {
    Publish({LeafPack("autumn", 5)});
    EXPECT_EQ(Width("autumn"), 5);
    // A server that stalls, sends garbage or answers with an error must not cost the player a pack
    // that is already cached.
    for (const standin::Fault fault : {standin::Fault{.stall = 1}, {.garbage = true}, {.status = 500}}) {
        Restart();
        servers.Fault("bundles", fault);
        EXPECT_EQ(Width("autumn"), 5);
        servers.Heal();
    }

    Files::Write(Files::Persistent("notes.c"), "mine");
    Publish({LeafPack("autumn", 6)}, true);
    Restart();
    EXPECT_EQ(Width("autumn"), 6);
    // The count of one shows that the pack of width 5 was deleted; the file beside it, which is no
    // pack, has to survive that.
    EXPECT_EQ(CachedPacks(), 1u);
    EXPECT_TRUE(Files::Exists(Files::Persistent("notes.c")));

    // This decompresses well and fails only when read as a manifest. The first request reports the
    // failed load, and later ones in the same run a shorter error.
    Package(servedPacks + "Android.z", PackLzma("no manifest"));
    Restart();
    EXPECT_THAT(Finish(Resources2::Load_AssetBundle<Template>("autumn")).error(),
                testing::StartsWith("Load Manifest error <AssetBundle Manifest should not be null! - "));
    EXPECT_THAT(Finish(Resources2::Load_AssetBundle<Template>("autumn")).error(),
                testing::StartsWith("Manifest error ... "));
}

TEST_F(Packs, OneDecompressionBeginsInAFrame) {
    const auto plain = root + "/plain", packed = root + "/packed";
    Files::Write(plain, "lamps");
    EXPECT_TRUE(Finish(Resources2::Compress(plain, packed)));
    const auto first = Resources2::DeCompress(packed, root + "/again");
    // The second call comes in the same frame and gets no task. Once the first has finished,
    // another may begin, and the last line shows that one for a file that is not compressed begins
    // but fails.
    EXPECT_FALSE(Resources2::DeCompress(packed, root + "/again"));
    EXPECT_TRUE(Finish(first.value()));
    EXPECT_EQ(Files::Read(root + "/again").bytes, "lamps");
    EXPECT_FALSE(Finish(Resources2::DeCompress(plain, root + "/again").value()));
}

TEST_F(Packs, AnAddressFollowsTheNewestCatalogueAlsoOffline) {
    const auto theme = [](int width) {
        auto pack = LeafPack("rain", width);
        // The address differs from the name of pack and object, so only the catalogue can lead
        // from one to the other.
        pack.addresses["ThemeOTA/RAIN"] = "rain";
        return pack;
    };
    Publish({theme(5)});
    servers.Fault("bundles/Assetbundle", {.garbage = true, .times = 1});
    // The garbage is sent once: the first load fails, and the second asks for the pack anew.
    EXPECT_EQ(WidthAt("ThemeOTA/RAIN"), 0);
    EXPECT_EQ(WidthAt("ThemeOTA/RAIN"), 5);
    EXPECT_EQ(WidthAt("ThemeOTA/SNOW"), 0);

    Publish({theme(6)}, true);
    Restart();
    EXPECT_EQ(WidthAt("ThemeOTA/RAIN"), 6);
    EXPECT_EQ(CachedPacks("addressables"), 1u);

    Restart();
    // The catalogue cannot be updated now, so the width 6 has to come from the one saved in the
    // run before.
    servers.Fault("bundles", {.stall = 1});
    EXPECT_EQ(WidthAt("ThemeOTA/RAIN"), 6);
}

TEST_F(Packs, FromAnyAddressTheyAreCachedByVersionOrHash) {
    const auto zip = [](int width) {
        return WriteZip(
            {{Format("v{0}.png", width), Png(width)}, {"pack.json", Format("{{\"objects\":[\"v{0}\"]}}", width)}});
    };
    const auto link = Serve("pack", zip(1));
    const auto fetch = [&](int version) {
        // Cleared first, so that a callback that does not come leaves an empty text and not the
        // answer of the last call.
        heard.clear();
        AssetDownloader::Instance()->DownloadAndCacheAssetBundle(
            link, version, {}, Note<std::string>("failed"),
            {app->Owner(), [&](WWW request) { heard = request.assetBundle()->Objects().at(0); }}, 5);
        app->RunSeconds(0.2);
        return heard;
    };
    EXPECT_EQ(fetch(1), "v1");
    Serve("pack", zip(2));
    // The server already has v2, but link and version are the same, so the cached pack answers
    // until it is deleted.
    EXPECT_EQ(fetch(1), "v1");
    AssetDownloader::Instance()->DeleteCachedAsset(link, 1);
    EXPECT_EQ(fetch(1), "v2");

    const auto byHash = [&](std::string hash) {
        return Finish(Resources2::Load_Web<AssetBundle>(link).Set_Hash128(hash)).isComplete();
    };
    // The link now serves the second pack, so asking for the hash of the first must fail rather
    // than give what is there.
    EXPECT_FALSE(byHash(PackHash(zip(1))));
    EXPECT_TRUE(byHash(PackHash(zip(2))));
    Restart();
    GoOffline();
    EXPECT_TRUE(byHash(PackHash(zip(2))));
}

TEST_F(Packs, OneThatIsFetchedAheadIsNotFetchedAgain) {
    Publish({LeafPack("autumn", 5)});
    const auto ahead = app->Owner()->AddComponent<navigation::LoadABScene>();
    ahead->link = "autumn";
    ahead->StaLoadrt();
    // Waits for the download that the component began, so that the request below meets a pack
    // already fetched; the count must then still be one.
    ASSERT_TRUE(app->RunUntil([&] { return Downloads(packCalls + "autumn.z") == 1; }));
    EXPECT_EQ(Width("autumn"), 5);
    EXPECT_EQ(Downloads(packCalls + "autumn.z"), 1u);
}

}  // namespace
}  // namespace assets
