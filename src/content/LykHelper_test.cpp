/*
 * Runs the helper of the content service through whole flows inside a test app: choice of key and
 * slots, late sign-in, switching, loading of music, spans and recommendations. The fixture's
 * servers answer the requests; a test can order a fault from them and read back which calls they
 * got. Answers arrive through callbacks, so a test that waits for one lets the app run for a while
 * before it looks at what was heard.
 */
#include "config/ABTestManager.h"
#include "config/remote/RVDConfig.h"
#include "config/remote/ServiceConfig.h"
#include "content/OstinaHelper.h"
#include "content/testing/ContentForTests.h"
#include "engine/device/Device.h"
#include "engine/sound/AudioClip.h"

namespace content {
namespace {

class ContentBridge : public ContentTest {
protected:
    static Ref<LykHelper> Bridge() { return LykHelper::Instance(); }
    // The slot of the song image is expected to be empty unless RVD is in use, so the standard
    // text ends in a slash. Comparing both slots at once shows a switch that changed only one of
    // them.
    static std::string Slots() { return Bridge()->CurrentBGMSlotId + "/" + Bridge()->CurrentSongImgSlotId; }
    static inline const std::string rvdSlots =
        Format("{0}/{1}", LykHelper::BGM_SlotID_RVD, LykHelper::SONG_IMG_SlotID_RVD);
};

// The settings are written after the restart and before the sign-in, because the key is chosen
// before the client is made. The last case turns both settings on and shows that RVD goes before
// approval.
TEST_F(ContentBridge, KeyAndSlotsAreThoseOfTheLastStart) {
    const struct {
        int rvd, approval;
        std::string key, slots;
    } cases[] = {{0, 0, "contentKey", LykHelper::BGM_SlotID + std::string("/")},
                 {0, 1, "contentKeyApproval", LykHelper::BGM_SlotID_Test + std::string("/")},
                 {1, 1, "contentKeyRvd", rvdSlots}};
    for (const auto& c : cases) {
        Restart();
        Settings::SetInt("PREF_USE_RVD", c.rvd);
        Settings::SetInt("gm_tool_approval_process", c.approval);
        SignIn();
        EXPECT_EQ(Sdk()->GameId(), "stand-in " + c.key);
        EXPECT_EQ(Slots(), c.slots);
        EXPECT_EQ(lines.Count(Sdk()->AccessKey()), 0);
    }
}

// The sign-in must outlast the time without a network: the state stays at Entry for three seconds,
// and the search succeeds only after the device has become reachable, with no second call of
// SignIn.
TEST_F(ContentBridge, WhoStartsOfflineIsSignedInOnceThereIsANetwork) {
    Device().reachability = Reachability::None;
    Bridge()->SignIn();
    app->RunSeconds(3);
    EXPECT_EQ(Sdk()->CurrentInitState, InitState::Entry);
    Device().reachability = Reachability::Local;
    app->RunSeconds(3);
    std::string answer;
    const LykHelper::OnSearchSuccessDelegate take(
        app->Owner(),
        [&](LykHelper::Songs songs, int, std::string, std::string) { answer = ToText(int(songs.size())); });
    // The error callback writes into the same text as the success callback, so "1" proves both
    // that the search did not fail and that it found exactly one row.
    Bridge()->SearchSong("habanera", "", {app->Owner(), [&](std::string why) { answer = why; }}, take);
    app->RunSeconds(3);
    EXPECT_EQ(answer, "1");
}

TEST_F(ContentBridge, TheKeyFollowsThePlayersTestThereAndBack) {
    SignIn();
    const auto standard = Slots();
    // Gives the calls that the servers got during this step, then the slots. When no call was made
    // the text begins with a blank, as in the first expectation.
    const auto check = [&](bool isOn) {
        config::ABTestManager::Instance()->ABTestRVD()->enable = isOn;
        Bridge()->CheckSwitchingAccessKey();
        app->RunSeconds(0.3);
        return TakeCalls() + " " + Slots();
    };
    EXPECT_EQ(check(false), " " + standard);
    // The single fault makes the first switch fail: one init is sent and the slots stay as they
    // were. The same check then tries again and succeeds, and a third one sends nothing because
    // the key already fits.
    servers.Fault("content", {.status = 500, .times = 1});
    EXPECT_EQ(check(true), "/v4/init " + standard);
    EXPECT_EQ(check(true), "/v4/init " + rvdSlots);
    EXPECT_EQ(check(true), " " + rvdSlots);
    EXPECT_EQ(check(false), "/v4/init " + standard);
}

TEST_F(ContentBridge, EachLoadOfMusicIsAnsweredToItsOwnCaller) {
    SignIn();
    std::vector<std::string> heard;
    // The name is captured by value since the callbacks run after this lambda has returned. The
    // list is captured by reference and lives until the test ends.
    const auto load = [&](const std::string& path, const std::string& name) {
        LykHelper::GetAudioData(
            path, {app->Owner(), [&, name](std::string why) { heard.push_back(name + " " + why); }},
            {app->Owner(), [&, name](auto clip, auto) { heard.push_back(name + " " + ToText(clip->Length() > 1)); }});
    };
    const auto botched = Utils::ToSavablePath("botched.ogg");
    Files::Write(botched, "no music");
    // All four loads start before the app runs again, so a mix-up of callers would show in the
    // names. The path with a line break is expected to reach neither callback, which is why "odd"
    // is missing below.
    load("", "empty");
    load("a\nb", "odd");
    load(botched, "botched");
    load("file://" + Files::Packaged("sounds/idle.ogg"), "idle");
    app->RunSeconds(1);
    EXPECT_THAT(heard, testing::UnorderedElementsAre("empty Null Path", "botched error = Clip error", "idle True"));
    // A file that could not be read as music is deleted along with the failed load.
    EXPECT_FALSE(Files::Exists(botched));
}

// Without new data "loading_screen" is observed and "other" is not. The flush keeps the updated
// data over the restart. The rates 100 and 0 leave nothing to chance, and 300 tries would very
// likely expose a rate slightly above 0.
TEST_F(ContentBridge, OnlyObservedEventsGetSpans) {
    const auto span = Bridge()->CreateActivity("loading_screen");
    EXPECT_EQ(Bridge()->CreateChildActivity("step", span)->Trace().service_name, "tessaro3");
    EXPECT_FALSE(Bridge()->CreateActivity("other"));
    LykHelper::UpdateObservability(
        MakeShared<config::LykObservability>(config::LykObservability{true, {{"never", 0}, {"other", 100}}}));
    Settings::Flush();
    Restart();
    EXPECT_TRUE(Bridge()->CreateActivity("other"));
    for (int i = 0; i < 300; ++i) ASSERT_FALSE(Bridge()->CreateActivity("never"));

    // Damaged data gives no span even for the event that had one at the beginning, and must not
    // throw.
    Restart();
    Settings::SetText("Observability", "{damaged");
    EXPECT_FALSE(Bridge()->CreateActivity("loading_screen"));
}

TEST_F(ContentBridge, RecommendationsComeOnlyFromAGoodAnswerOfTheWeb) {
    std::vector<std::vector<std::string>> heard;
    const auto ask = [&](const std::string& api, std::vector<std::string> ids) {
        OstinaHelper(api)
            .SetListLykIDs(ids)
            .Set_OnComplete({app->Owner(), [&](auto all) { heard.push_back(all); }})
            .Request(Bridge());
        app->RunSeconds(0.3);
    };
    // The file holds a good answer with an empty list. If it were read, an empty list would be
    // heard, and the expectation of exactly one report would fail.
    Files::Write(Files::Persistent("answer"), R"({"success": true, "data": {"song_ids": []}})");
    ask("file://" + Files::Persistent("answer"), {});
    servers.Fault("recommend", {.garbage = true, .times = 1});
    // The first round gets garbage and stays silent, the second gets the one report that is
    // expected.
    for (int i = 0; i < 2; ++i) ask("https://recommend.invalid/songs?ids=", {"habanera", "a&b=c"});
    EXPECT_EQ(servers.Calls("recommend").back().Query("ids"), "habanera,a&b=c");
    EXPECT_THAT(heard, testing::ElementsAre(testing::Contains("jingle-bells")));
}

}  // namespace
}  // namespace content
