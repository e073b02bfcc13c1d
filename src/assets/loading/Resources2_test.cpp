/*
 * Runs real requests through Resources2, frame by frame, against files that each test packages,
 * caches or serves itself. Listeners made with Note add their word to heard, so its text shows
 * which were called, how often and in which order. Most checks tell the source of an answer by its
 * content: a letter for text, a width for a picture. Faults of the server and counts of downloads
 * show what happens on failure and what is shared.
 */
#include "assets/loading/Resources2.h"

#include "assets/loading/R2_Group.h"
#include "assets/loading/R2_Routine.h"
#include "assets/testing/LoadingForTests.h"

namespace assets {
namespace {

class Requests : public testing::Test, public LoadingForTests {
protected:
    // Its text, or "failed".
    std::string Text(R2_AssetT<std::string> request) {
        // A request that ends with an error and one that does not end in time both read as
        // "failed".
        return Finish(request).isComplete() ? request.dataT() : "failed";
    }
    static std::string Cached(const std::string& name) { return Files::Persistent("web/" + name); }
};

TEST_F(Requests, EachLocationTriesItsPlacesInOrder) {
    using enum R2_AssetLocation;
    // A file holds the letter of its place, so the answer names the place it came from. In the row
    // of Updatable_Resources with "pw" the packaged "p" answers, while the download leaves "w" in
    // the cache for the next time.
    const struct {
        R2_AssetLocation location;
        bool prefersWeb;
        std::string_view there, answer, cachedAfterwards;  // c: cached, p: packaged, w: on the web
    } cases[] = {
        {Resources, false, "cpw", "p", "c"},
        {Resources, false, "cw", "failed", "c"},
        {StreamingAssets, false, "pw", "p", ""},
        {StreamingAssets, false, "w", "failed", ""},
        {Local, false, "cpw", "c", "c"},
        {Local, false, "pw", "failed", ""},
        {Web, false, "cpw", "w", "c"},
        {Web, false, "cp", "failed", "c"},
        {WebCache, false, "cw", "c", "c"},
        {WebCache, false, "pw", "w", "w"},
        {WebCache, false, "p", "failed", ""},
        {WebCache, true, "cw", "w", "w"},
        {WebCache, true, "c", "c", "c"},
        {WebCache, true, "p", "failed", ""},
        {Updatable_Resources, false, "cpw", "c", "c"},
        {Updatable_Resources, false, "pw", "p", "w"},
        {Updatable_Resources, false, "p", "p", ""},
        {Updatable_Resources, false, "w", "w", "w"},
        {Updatable_Resources, false, "", "failed", ""},
        {Updatable_Resources, true, "cp", "c", "c"},
        {Updatable_StreamingAsset, true, "p", "p", ""},
        {Updatable_StreamingAsset, true, "", "failed", ""},
        {Unknown, false, "cpw", "failed", "c"},
    };
    int number = 0;
    for (const auto& [location, prefersWeb, there, answer, cachedAfterwards] : cases) {
        // A name of its own for each case, so that files left by an earlier one cannot answer.
        const auto name = Format("case{0}.txt", number++);
        SCOPED_TRACE(name + " " + ToText(location));
        if (there.find('c') != there.npos) Files::Write(Cached(name), "c");
        if (there.find('p') != there.npos) Package(name, "p");
        if (there.find('w') != there.npos) Serve(name, "w");
        heard.clear();
        auto request =
            Resources2::Load<std::string>(name, location, Note<std::string>("ok"), Note<std::string>("error"));
        // Still in time, since the request is not started before the next frame.
        if (prefersWeb) request.PreferWebContent();
        EXPECT_EQ(heard, "");
        EXPECT_EQ(Text(request), answer);
        // Time for a download that goes on after the answer to reach the cache, and for a second
        // answer, if there were one, to be heard.
        app->RunSeconds(0.2);
        EXPECT_EQ(heard, answer == "failed" ? "error " : "ok ");
        EXPECT_EQ(Files::Read(Cached(name)).bytes, cachedAfterwards);
    }
    EXPECT_EQ(log.Count("Something wrong"), 0);
    // One line for each request, whether it succeeded or failed.
    EXPECT_EQ(R2_Log::logs->size(), std::size(cases));
    EXPECT_THAT(R2_Log::logs->front()->ToString(),
                testing::AllOf(testing::HasSubstr("id=case0.txt] status=COMPLETE"),
                               testing::EndsWith("loader=Resources location=Resources")));
}

TEST_F(Requests, OneMayBringItsOwnAddressAndTexture) {
    const auto link = Serve("other/lamp.png", Png(7));
    auto request = Resources2::Load_Web<Texture>("lamp.png").Set_CustomURL({.webPath = Media("other/")});
    // The second address is refused with a warning and the first one stays, or there would be no
    // picture of width 7.
    EXPECT_EQ(Finish(request.Set_CustomURL({})).dataT()->Width(), 7);
    EXPECT_EQ(log.Count("customURL already set!"), 1);

    Files::Write(Cached("lamp.png"), Png(7));
    const auto local = Resources2::Load_Local<Texture>("lamp.png");
    const auto own = local->CreateTargetTexture(false, 1, 1);
    // The first target wins: a later one is ignored and the call returns the one already set. The
    // picture is then decoded into it, which is why its width goes from 1 to 7.
    EXPECT_EQ(local->SetTargetTexture(Texture::Make(Picture(1, 1))), own);
    EXPECT_EQ(Finish(local).dataT(), own);
    EXPECT_EQ(own->Width(), 7);
    EXPECT_FALSE(local->SetTargetTexture(own)) << "it has ended";
}

TEST(SharedDownloads, AreFoundWhileSomebodyHoldsThem) {
    R2_Cache<int> cache;
    const auto held = std::make_shared<int>(7);
    cache.Add("held", held);
    // Nobody else holds these values, so each dies as soon as its Add returns. Were the cache an
    // owner, "199" would still be found.
    for (int i = 0; i < 200; ++i) cache.Add(ToText(i), std::make_shared<int>(i));
    EXPECT_EQ(cache.Get("held"), held);
    EXPECT_FALSE(cache.Get("199"));
}

TEST_F(Requests, TenForOnePictureMakeOneDownloadAndAllHearOfAFailure) {
    // With an id the ten are joined by their global id; without one each is queued by itself, and
    // still only one download may result.
    for (const bool withId : {true, false}) {
        const auto name = Format("lamp{0}.png", int(withId)), link = Serve(name, Png(7));
        const auto askTen = [&] {
            std::vector<R2_AssetT<Texture>> all;
            for (int i = 0; i < 10; ++i)
                all.push_back(Resources2::Load_WebCache<Texture>(link).Set_GlobalId(withId ? link : ""));
            // Clearing, both before the first frame and while the download runs, must not lose
            // those that wait for it.
            Resources2::ClearGlobalList();
            app->RunSeconds(0.05);
            Resources2::ClearGlobalList();
            app->RunSeconds(0.5);
            return all;
        };
        // Only the first download fails. That one failure answers all ten, and it must not be
        // remembered, for the next ten have to succeed.
        servers.Fault("media", {.status = 500, .times = 1});
        const auto failed = askTen();
        for (const auto& request : failed) EXPECT_EQ(request.error(), "The server answers 500");
        const auto loaded = askTen();
        for (const auto& request : loaded) EXPECT_TRUE(request.dataT() && request.dataT() == loaded[0].dataT());
        // One for the ten that failed and one for the ten that succeeded.
        EXPECT_EQ(Downloads("media/" + name), 2u);
    }
}

TEST_F(Requests, AGlobalIdAnswersFromMemoryUntilItIsCleared) {
    Package("a.png", Png(3));
    const auto first = Finish(Resources2::Load_Resources<Texture>("a.png").Set_GlobalId("id")).dataT();
    // The result is stored under its id when the loading list is next walked, which can be a frame
    // after the request is done.
    app->Step();
    EXPECT_EQ(Resources2::GetLoadedData<Texture>("id"), first);
    // Nothing is served as "other", so only memory can answer. The different name brings a
    // warning, not a refusal; a different type, as below, is an error.
    EXPECT_EQ(Finish(Resources2::Load_Web<Texture>("other").Set_GlobalId("id")).dataT(), first);
    EXPECT_THAT(Finish(Resources2::Load_Web<std::string>("a").Set_GlobalId("id")).error(),
                testing::StartsWith("Type missmatch!"));
    Resources2::ClearGlobalList();
    EXPECT_TRUE(Finish(Resources2::Load_Web<Texture>("other").Set_GlobalId("id")).isError());
}

// A player may have called his picture like a song.
TEST_F(Requests, OnlyLinksToSongsGiveTheirPackagedCovers) {
    // Both pictures are called spring.png, and the width tells them apart: 9 is the packaged
    // cover, 7 the one served.
    Package("covers/spring.png", Png(9));
    EXPECT_EQ(Finish(Resources2::Load_WebCache<Texture>(Serve("avatars/spring.png", Png(7)))).dataT()->Width(), 7);
    EXPECT_EQ(Finish(Resources2::Load_WebCache<Texture>("https://songs.invalid/spring.png")).dataT()->Width(), 9);
}

TEST_F(Requests, ADamagedPictureInTheCacheIsDownloadedAgain) {
    // The cached file is named after the whole link, with scheme, host and query, so another query
    // is another file.
    const auto link = Serve("a/lamp.png", Png(7)) + "?v=2", file = Cached("https/media.invalid/a/lamp.png?v=2");
    // The signature and header of a PNG take 8 + 25 = 33 bytes, so 40 bytes still state a size but
    // hold no pixels. The damage shows only when the picture is decoded.
    Files::Write(file, Png(7).substr(0, 40));
    EXPECT_EQ(Finish(Resources2::Load_WebCache<Texture>(link)).dataT()->Width(), 7);
    Restart();
    // Now only the copy that the download put in place of the damaged one can answer.
    GoOffline();
    const auto target = Texture::Make(Picture(1, 1));
    EXPECT_EQ(Finish(Resources2::Load_WebCache<Texture>(link).Set_TargetTexture(target)).dataT(), target);
    EXPECT_EQ(target->Width(), 7);
    EXPECT_TRUE(Finish(Resources2::Load_Local<Texture>(file)).isComplete());
    EXPECT_EQ(Downloads("media"), 0u);
}

TEST_F(Requests, NoLinkReadsOrWritesOutsideTheCacheAndAFullDiskCostsNothing) {
    Files::Write(Files::Persistent("save"), "mine");
    const auto link = Serve("a.txt", "theirs");
    // %2e is a dot. Taken literally, four steps up from web/https/media.invalid/a.txt? would end
    // in the persistent folder, just where "save" lies.
    EXPECT_EQ(Text(Resources2::Load_WebCache<std::string>(link + "?/%2e%2e/%2e%2e/%2e%2e/%2e%2e/save")), "theirs");
    EXPECT_EQ(Files::Read(Files::Persistent("save")).bytes, "mine");
    Files::Write(root + "/secret", "secret");
    // The same file by address, by whole path and by steps upwards; Load_WebCache must give none
    // of them.
    for (const auto& id : {"file://" + root + "/secret", root + "/secret", std::string("../../../secret")})
        EXPECT_EQ(Text(Resources2::Load_WebCache<std::string>(id)), "failed") << id;

    Files::PretendFree(0);
    // Without the query the link has no cached copy yet, so it is downloaded and answered although
    // it cannot be stored.
    EXPECT_EQ(Text(Resources2::Load_WebCache<std::string>(link)), "theirs");
}

TEST_F(Requests, SlotsGoByPriorityAndWithoutThemStalledOnesHoldNobodyUp) {
    Package("near", "text");
    // With 0 the stalled five do not count against the later request; with 5 they fill every slot,
    // and it has to wait until the server is healed.
    for (const int maxLoaders : {0, 5}) {
        Restart();
        Resources2::Api()->config.maxLoaders = maxLoaders;
        servers.Fault("media", {.stall = 1});
        for (int i = 0; i < 5; ++i) Resources2::Load_Web<std::string>(Serve(Format("far{0}", i), "text"));
        // One frame admits the five before the near one is made, so that they have the slots
        // first.
        app->Step();
        const auto near = Resources2::Load_Resources<std::string>("near");
        app->RunSeconds(4.0 / 60);
        EXPECT_EQ(near.isDone(), maxLoaders == 0);
        servers.Heal();
        EXPECT_EQ(Text(near), "text");
    }
    Resources2::Api()->config.maxLoaders = 1;
    // All three are made between two frames and so are sorted together; with a single slot they
    // are then answered one after another.
    for (const int priority : {1, 3, 2})
        Resources2::Load_Resources<std::string>("near", Note<std::string>(ToText(priority))).Set_Priority(priority);
    app->RunSeconds(1);
    EXPECT_EQ(heard, "3 2 1 ");
}

TEST_F(Requests, ListenersComeOnceInOrderAndTooLateOnesAreRefused) {
    Package("near", "text");
    const auto cache = MakeShared<Dictionary<std::string, std::string>>();
    const auto complete = Note<std::string>("complete");
    // The throwing listener comes first and must not keep the next from being called. The same
    // callback is added twice but is heard once.
    auto request = Resources2::Load_Resources<std::string>("near")
                       .Set_OnComplete({app->Owner(), [](std::string) { throw std::runtime_error("a bad listener"); }})
                       .Set_OnComplete(complete)
                       .Set_OnComplete(complete)
                       .Set_Cache(cache, "key")
                       .Set_OnProgress({app->Owner(), [&](float share) { heard += Format("{0} ", share); }});
    app->Step();
    // The frame before has given the request its updater, so this listener is refused with a
    // warning and "late" is never heard.
    request.Set_OnComplete(Note<std::string>("late"));
    Finish(request);
    EXPECT_THAT(heard, testing::MatchesRegex("0 (1 )+complete "));
    EXPECT_EQ(cache->Get("key"), "text");
    EXPECT_EQ(log.Count("Loader already started, can not change configuration!"), 1);

    // The handle is empty, and a chain of setters on it must still be possible.
    EXPECT_FALSE(Resources2::Load_WebCache<Texture>("").Set_GlobalId("id").Set_OnError(Note<std::string>("none")));
    EXPECT_EQ(log.Count("id to load should not be null or empty !"), 1);
}

TEST_F(Requests, AGroupEndsWithItsLastRequestOrItsFirstFailure) {
    // One slot makes the requests run one after another, so the outer group is open until the last
    // of them.
    Resources2::Api()->config.maxLoaders = 1;
    Package("near", "text");
    const auto outer = R2_Group::BeginGroup("outer");
    Resources2::Load_Resources<std::string>("near");
    Resources2::Load_Web<std::string>(Serve("far", "more")).Set_GlobalId("id");
    const auto inner = R2_Group::BeginGroup("inner");
    const auto missing = Resources2::Load_Resources<std::string>("missing");
    R2_Group::EndGroup("inner");
    R2_Group::AddLoaded("mine", {.bytes = std::make_shared<std::string>("own")});
    R2_Group::EndGroup("outer");
    // The outer group already waits for what was asked inside it, so this would close a circle; it
    // is refused with a warning.
    missing->AddDependency(outer, true);
    EXPECT_TRUE(outer->keepWaiting());
    EXPECT_EQ(log.Count("Circular dependency"), 1);

    ASSERT_TRUE(app->RunUntil([&] { return outer->isDone(); }));
    // The missing file fails the inner group only; the outer one completes all the same.
    EXPECT_TRUE(inner->isError());
    EXPECT_TRUE(outer->isComplete());
    EXPECT_EQ(outer->loadedDict.Get("near").As<std::string>(), "text");
    EXPECT_EQ(outer->loadedDict.Get("mine").As<std::string>(), "own");
    // A request with a global id is filed under that id, one without under the name it was asked
    // by.
    EXPECT_EQ(outer->loadedDict.Get("id").As<std::string>(), "more");
}

TEST_F(Requests, FiveRoutinesOfAClassRunAndATimeOutFreesItsTurn) {
    // Just the first five downloads stall, so the sixth is answered as soon as it gets a turn.
    servers.Fault("media", {.stall = 1, .times = 5});
    const auto link = Serve("far", "text");
    // The time-outs are 1 to 5 seconds, so within this test only the first runs out, and its turn
    // goes to the sixth.
    for (int i = 0; i < 5; ++i) R2_WWW<std::string>::Make(link)->timeout = float(1 + i);
    const auto sixth = R2_WWW<std::string>::Make(link);
    // Zero counts as one frame.
    R2_WaitNFrame::Make(0, Note("frame"));
    app->Step();
    EXPECT_EQ(heard, "frame ");
    app->RunSeconds(0.9);
    // About 0.9 seconds have passed, so all five turns are still taken; 0.3 seconds later the
    // first has been given back.
    EXPECT_TRUE(sixth->keepWaiting());
    app->RunSeconds(0.3);
    EXPECT_EQ(sixth->dataT, "text");
    EXPECT_EQ(log.Count("Error loading dataT : Timeout loading \n" + link), 1);
}

}  // namespace
}  // namespace assets
