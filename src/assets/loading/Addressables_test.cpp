/*
 * Tests the loader, the database of labelled assets that is reached through
 * AddressableAssetsDatabase, the avatar prefixes and the batch of loads, with files, packs and
 * server faults that each test sets up for itself. The setting up comes first and Loader() after
 * it, since that call may start the singletons. Callbacks made by Note add their word to the
 * shared text heard, so one comparison checks which of them ran and in what order. Time passes
 * where a test runs the app or finishes a task.
 */
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressableAssetsDatabase.h"
#include "assets/loading/AssetLoadBatch.h"
#include "assets/packs/PackCatalog.h"
#include "assets/testing/LoadingForTests.h"
#include "config/flags/GameConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "ui/navigation/Scenes.h"

namespace assets {
namespace {

class Addressables : public testing::Test, public LoadingForTests {
protected:
    using Labelled = AddressableAssetsDatabase;

    // Starts the singletons at the first call and then returns the one that exists, so a test
    // decides by the place of this call what the loader finds at its start.
    Ref<AddressablesLoader> Loader() {
        if (!app::Singleton::AddressablesLoader) app::Singleton::Instantiate();
        return app::Singleton::AddressablesLoader;
    }
    // Runs the request to its end. A request without a sprite gives "none", which keeps it apart
    // from one that was answered with a fallback picture, as that has a name of its own.
    std::string NameOf(Labelled::Picture picture) {
        const auto sprite = Finish(picture);
        return sprite ? sprite->Name() : "none";
    }
    // Announces the scene without loading it; for these tests the message is all that matters.
    void Enter(navigation::Scenes scene) {
        app::MessageBus::AnnouceHighPriorityMessage({app::MessageBusType::OnSceneLoaded, scene});
    }
    // Only the loader holds it.
    Ref<Sprite> LoadSprite(const std::string& address) {
        Package(address + ".png", Png(3));
        // This reference does not keep the sprite alive, and the Asset passed to the callback is
        // gone after it. So once Assets::Trim has run, the reference tells whether the loader
        // still holds the sprite.
        Ref<Sprite> loaded;
        Finish(
            Loader()->LoadAssetAsync<Sprite>(address, {app->Owner(), [&](Asset<Sprite> sprite) { loaded = sprite; }}));
        return loaded;
    }
};

TEST_F(Addressables, WhatIsPackagedNeverWaitsForAStalledCatalogue) {
    servers.Fault("bundles", {.stall = 1});
    Loader()->Initialize();
    Loader()->LoadAssetAsync<Template>("MessageBoxPopupNew", Note<Asset<Template>>("popup"), Note("failed"),
                                       Note<float>("progress"));
    // No time has run since the call, so the popup was delivered inside it, without a report of
    // progress.
    EXPECT_EQ(heard, "popup ");
    // The two runs bracket the end of the initialization: not yet after 2.9 seconds, but after
    // 3.2, although the server stalls.
    app->RunSeconds(2.9);
    EXPECT_FALSE(Loader()->IsInitialized());
    app->RunSeconds(0.3);
    EXPECT_TRUE(Loader()->IsInitialized());
}

TEST_F(Addressables, WhatASongHasLoadedIsLetGoWithTheBoardAndTheRestWhenReleased) {
    // These are loaded before the song and must outlive it. The address t/a is asked for twice and
    // gives the same sprite.
    const auto byObject = LoadSprite("t/a"), again = LoadSprite("t/a"), byName = LoadSprite("t/b");
    EXPECT_EQ(byObject, again);
    Enter(navigation::Scenes::GamePlay);
    const auto ofSong = LoadSprite("t/c");
    // A second GamePlay in a row does not count as leaving the board, so the sprite of the song
    // has to survive the Trim that follows.
    Enter(navigation::Scenes::GamePlay);
    Assets::Trim();
    EXPECT_TRUE(ofSong);
    Enter(navigation::Scenes::IntroScene);
    Assets::Trim();
    EXPECT_FALSE(ofSong);
    ASSERT_TRUE(byObject && byName);
    // One release is enough for t/a although it was loaded twice: loads are not counted. The other
    // sprite goes by "b", the last part of "t/b".
    Loader()->Release(Asset<Sprite>::To(byObject.Get()));
    Loader()->Release("b");
    Assets::Trim();
    EXPECT_FALSE(byObject || byName);
}

TEST_F(Addressables, ACancelledLoadFailsAndGoesOn) {
    auto pack = LeafPack("rain");
    pack.addresses["Rain"] = "rain";
    Publish({pack});
    // Holds the pack back, so that the load is still under way when it is cancelled.
    servers.Fault("bundles/Assetbundle", {.delay = 1});
    CancelSource source;
    const auto load =
        Loader()->LoadAssetAsync<Template>("Rain", Note<Asset<Template>>("loaded"), Note("failed"), {}, source.Token());
    Loader()->CheckResourcesAvailability("Rain", Note<std::vector<ResourceLocation>>("known"), Note("unknown"));
    Loader()->CheckResourcesAvailability("Snow", Note<std::vector<ResourceLocation>>("known"), Note("unknown"));
    Loader()->PreDownloadDependencies("Snow", Note("there"), Note("missing"));
    // The cancelling brings "failed", and the load that goes on brings "loaded" later, within the
    // two seconds below.
    source.Cancel();
    Finish(load);
    app->RunSeconds(2);
    // The pack came with the load, so "there" is heard without running the app again.
    Loader()->PreDownloadDependencies("Rain", Note("there"), Note("missing"));
    EXPECT_EQ(heard, "known unknown missing failed loaded there ");
}

TEST_F(Addressables, KeysAreMerged) {
    for (const char* name : {"x/1.png", "x/2.png", "x/deeper/3.png", "y/4.png"}) Package(name, Png(1));
    // UseFirst passes over "none", which has no assets, and stops at "x". The folder "x" does not
    // include x/deeper/3. In the Union x/1 is found by two keys but delivered once. An
    // Intersection that leaves nothing counts as a failure, not as an empty success.
    const std::tuple<std::vector<std::string>, MergeMode, std::string> cases[] = {
        {{"none", "x", "y"}, MergeMode::UseFirst, "x/1 x/2 "},
        {{"x", "y", "x/1"}, MergeMode::Union, "x/1 x/2 y/4 "},
        {{"x", "x/2"}, MergeMode::Intersection, "x/2 "},
        {{"x", "y"}, MergeMode::Intersection, "failed "}};
    for (const auto& [keys, mode, names] : cases) {
        heard.clear();
        Finish(Loader()->LoadAssetsAsync<Sprite>(
            keys, mode, {app->Owner(), [&](Asset<Sprite> one) { heard += one->Name() + " "; }}, {}, Note("failed")));
        EXPECT_EQ(heard, names);
    }
}

TEST_F(Addressables, ALabelHoldsWhatIsPackagedAndWhatPacksAddElseItsFallback) {
    Package("genres/rag.png", Png(1));
    // Shares the name of the label but is no picture in its folder, so it must not disturb the
    // lookup.
    Package("genres.tsv", "a table that is called like the label");
    Package("settings/moodchange/Bells.json", R"({ "is": "TextureImportSetting" })");
    auto more = LeafPack("more"), away = LeafPack("away");
    more.labels["genres"] = {"more_leaf"};
    away.labels["theme_icons"] = {"away_leaf"};
    Publish({more, away});
    // Refuses the pack of the added theme icon once, which is enough to send both requests for
    // theme icons below to the fallback.
    servers.Fault("bundles/Assetbundle/Production_Android/unc/Android/away", {.status = 500, .times = 1});
    Loader();

    // The count that does not wait is 0 as long as the label has not been loaded; the asynchronous
    // one further down waits for it.
    EXPECT_EQ(Labelled::GetItemCount(AddressablesLabel::DiscoveryGenreBanners), 0);
    // Ids are the last part of the name and ignore case: "RAG" finds genres/rag. The second comes
    // from a pack under the same label.
    const auto first = Labelled::GetDiscoveryGenreBanner("RAG"),
               second = Labelled::GetDiscoveryGenreBanner("more_leaf");
    EXPECT_EQ(NameOf(first), "genres/rag");
    EXPECT_EQ(NameOf(second), "more_leaf");
    EXPECT_EQ(NameOf(Labelled::GetDiscoveryGenreBanner("no such")), "none");
    EXPECT_GE(Finish(Labelled::GetItemCountAsync(AddressablesLabel::DiscoveryGenreBanners)), 2);

    const auto one = Labelled::GetThemeIcon("away_leaf"), other = Labelled::GetThemeIcon("any");
    EXPECT_EQ(NameOf(other), "ui/no_picture");
    EXPECT_EQ(NameOf(one), "ui/no_picture");

    EXPECT_TRUE(Finish(Labelled::GetMoodchangeSoundConfig("bells")));
    // The label did load here, so an unknown id throws; the fallback is for a label that could not
    // be loaded, as the next test shows.
    EXPECT_THROW(Finish(Labelled::GetMoodchangeSoundConfig("no such")), std::out_of_range);

    // Destroys the sprites behind the database's back. The next request must notice that and load
    // again instead of handing out a dead one.
    first.Result().Destroy();
    Labelled::GetLabelOperationInfo<Sprite>(AddressablesLabel::DiscoveryGenreBanners)->AssetList.front().Destroy();
    EXPECT_EQ(NameOf(Labelled::GetDiscoveryGenreBanner("rag")), "genres/rag") << "loaded again";
}

TEST_F(Addressables, ALabelWhosePackIsLostShowsItsFallback) {
    auto away = LeafPack("away");
    away.labels["moodchange"] = {"away"};
    Publish({away});
    servers.Fault("bundles/Assetbundle", {.status = 500});
    Loader();
    EXPECT_EQ(Finish(Labelled::GetMoodchangeSoundConfig("any"))->Name(), "moodchange/_FallbackMoodchangeSound");
}

TEST_F(Addressables, LanguagesHaveFlagsByTheNamesInTheSettings) {
    Loader();
    // The test packages no flags itself, so a language in the default settings whose picture is
    // not shipped fails here by name.
    for (const auto& [language, flag] : config::GameConfigModel().supportedLanguages)
        EXPECT_EQ(NameOf(Labelled::GetLanguageFlag(flag)), "languages/" + flag) << language;
}

TEST_F(Addressables, AnAvatarsLongestPrefixChoosesItsSet) {
    Package("settings/GameInfo.json", R"({ "is": "GameInfo", "_listAvatarSets": {
        "Default": { "Prefix": "" }, "DozuvEdo": { "Prefix": "z" }, "ZOD": { "Prefix": "zz" } } })");
    for (const char* name : {"avatar_5/cat.png", "avatar_6/cat.png", "avatar_6/dog.png"}) Package(name, Png(1));
    // The settings above have to be in place before the restart for the sets to come from them.
    Restart();
    Loader();
    // "zzcat" matches the prefixes "", "z" and "zz", and the longest wins. "zdog" is looked for as
    // "dog" in set 5 alone and is not found. "dog" has no prefix, is missing in the default set
    // and is then found in set 6.
    const std::pair<std::string, std::string> cases[] = {{"avatar_1", "avatar/avatar_1"}, {"zcat", "avatar_5/cat"},
                                                         {"zzcat", "avatar_6/cat"},       {"zdog", "none"},
                                                         {"dog", "avatar_6/dog"},         {"nobody", "none"}};
    for (const auto& [id, name] : cases) EXPECT_EQ(NameOf(Labelled::GetAvatar(id)), name) << id;
    // Asked for one set by name, the lookup stays in it, although sets 5 and 6 both have a cat.
    EXPECT_EQ(NameOf(Labelled::TryGetAvatarFromSet(AddressablesLabel::Default, "cat")), "none");
    EXPECT_EQ(log.Count("Failed to get avatar 'cat' from set Default"), 1);

    // Starts as ZOD to show that a failed parse still writes its results: the set becomes Default
    // and the id stays whole.
    auto set = config::UserAvatarSet::ZOD;
    std::string id;
    EXPECT_FALSE(AvatarPrefix::TryParse("zcat", set, id)) << "no set declares a prefix itself";
    EXPECT_EQ(ToText(set) + id + AvatarPrefix::GetPrefix(set), "Defaultzcat");
}

TEST_F(Addressables, ABatchReportsItsMeanAndItsOtherLoadsSurviveAFailure) {
    for (const bool fails : {false, true}) {
        heard.clear();
        // Tasks that the test ends by hand, one after the other, to see the progress in between.
        const TaskSource<int> sources[2];
        const auto batch = AssetLoadBatch<std::vector<int>>::Create();
        for (const auto& source : sources)
            batch->AddLoad<int>([=](ProgressReporter report) { return report(0.5f), source.AsTask(); },
                                [](std::vector<int>& target, int value) { target.push_back(value); });
        EXPECT_EQ(ToText(batch->OperationCount()) + Join(batch->OperationDescriptions(), ","), "2int,int");
        const auto target = MakeShared<std::vector<int>>();
        const auto run =
            batch->ExecuteAsync(target, {app->Owner(), [&](float share) { heard += Format("{0} ", share); }});
        fails ? sources[0].Fail(std::runtime_error("torn")) : sources[0].Complete(1);
        app->RunSeconds(0.1);
        EXPECT_EQ(run.Failed(), fails);
        sources[1].Complete(2);
        app->RunSeconds(0.1);
        // Both loads report 0.5 at the start: (0.5 + 0) / 2 = 0.25, then 0.5. A first load that
        // succeeds gives (1 + 0.5) / 2 = 0.75, the second 1, and the batch adds its closing 1. A
        // first load that fails stays at 0.5, so the second brings (0.5 + 1) / 2 = 0.75 and no
        // closing 1 follows.
        EXPECT_EQ(heard, fails ? "0.25 0.5 0.75 " : "0.25 0.5 0.75 1 1 ");
        EXPECT_EQ(target->back(), 2);
    }
    EXPECT_EQ(log.Count("Failed to execute asset loading operation 'int': torn"), 1);
    EXPECT_EQ(log.Count("Asset loading batch failed: torn"), 1);
}

}  // namespace
}  // namespace assets
