#include "content/testing/ContentForTests.h"
#include "engine/data/Compression.h"
#include "engine/data/Cryptography.h"
#include "engine/device/Device.h"
#include "engine/device/Locale.h"
#include "engine/device/RemoteConfiguration.h"

#include <filesystem>

namespace content {
namespace {

// Answers what a test has laid out.
struct CannedService : standin::Service {
    // One handler serves four methods on every path. It reads the answer when a call arrives, so a
    // test may change it between calls without setting up routes again.
    void Routes(standin::Router& r) override {
        for (const char* method : {"GET", "POST", "PUT", "DELETE"})
            r.On(method, "/{all...}", [this](const standin::Call&) { return answer; });
    }
    standin::Answer answer;
};

class ContentSession : public ContentTest {
protected:
    // The name given here is the one by which faults and recorded calls of this service are
    // addressed later.
    ContentSession() : ContentTest({standin::ServiceEntry::Of<CannedService>("canned")}) {}

    // Sends one request and runs the app until its record is complete. The limit of 100 lies above
    // the longest delay in the cases below, 61, so a timeout is reported by the client itself and
    // not by this loop.
    HttpResponse Call(RestType type = RestType::GET, const std::string& json = {}) {
        const auto call = Session().ApiHandlerCaller.AsyncCallApi("https://canned.invalid/x", type, json);
        app->RunUntil([&] { return call.Done(); }, 100, 0.25);
        return call.Result();
    }
    standin::Answer& Canned() { return servers.Get<CannedService>().answer; }
};

TEST_F(ContentSession, SignsInAndIsStillKnownAfterARestart) {
    // The region has to be set before signing in, since it travels in the body of the init
    // request.
    Session().SetRegionCode("eu");
    Sdk()->Initialize();
    // Initialize only starts a routine, so the app must run for a while before there is a request
    // to look at.
    app->RunSeconds(0.5);
    const auto init = servers.Calls("content/v4/init").at(0);
    EXPECT_EQ(
        init.body,
        Json::Object({{"access_key", app::PackagedKey("contentKey")}, {"device_id", Device().id}, {"region", "eu"}})
            .Write());
    // Three headers are joined into one text: 4.2.4 is the client's version, aws the provider when
    // none was chosen, and the rest is the cookie.
    EXPECT_EQ(init.Header("version") + init.Header("cdn-provider") + init.Header("Cookie"),
              "4.2.4awsbundleID=com.lampfall.game");
    // The expression must match the whole header, so a further part after the two ids would fail
    // here.
    EXPECT_THAT(init.Header("traceparent"), testing::MatchesRegex("00-[0-9a-f]{32}-[0-9a-f]{16}"));
    // The product code lampfall gets an a on Android, and the game's name follows it directly.
    EXPECT_EQ(Sdk()->ProductCodeFull() + Sdk()->GameName(), "lampfallaLampfall (stand-in)");
    EXPECT_EQ(LykHelper::GetPreciseLocale(), Locale::Current().Tag());
    EXPECT_EQ(Parameters(Events().back())["media_base_url"], "https://songs.invalid/");
    const auto token = Session().CurrentToken();
    const auto first = Sdk()->FirstInitializedTime();
    EXPECT_GT(first, 0);

    // From here on a new client runs on the old settings. The token, the media address and the
    // sampling value are back, while the region and the access key are gone.
    Restart();
    EXPECT_EQ(Session().CurrentToken(), token);
    EXPECT_EQ(Session().MediaBaseUrl(), "https://songs.invalid/");
    EXPECT_EQ(Session().SamplingValue(SamplingValue_Init), 1);
    EXPECT_EQ(Sdk()->RegionCode(), "");
    EXPECT_EQ(AskFor("habanera").ResultCode, ResultCode::InvalidAccessKey) << "the key is never saved";
    // Lets time pass, so that the second sign-in happens at a later moment than the first. Were
    // the first time written anew, the last comparison would then differ.
    app->RunSeconds(2);
    SignIn();
    EXPECT_EQ(Sdk()->FirstInitializedTime(), first);
}

TEST_F(ContentSession, AnExpiredTokenIsRenewedAndTheCallRepeatedOnce) {
    SignIn();
    // The plain case: the call is refused, one refresh brings a new token, and the same call goes
    // out again.
    Service().ExpireTokens();
    EXPECT_TRUE(AskFor("habanera").IsSuccess);
    EXPECT_EQ(TakeCalls(), "/v4/song/habanera /v4/refresh /v4/song/habanera");

    Service().ExpireTokens();
    // With the game's row gone the refresh does not help, and the client falls back to a full init
    // before it repeats the call.
    Service().Db().Run("DELETE FROM games");
    EXPECT_TRUE(AskFor("habanera").IsSuccess);
    EXPECT_EQ(TakeCalls(), "/v4/song/habanera /v4/refresh /v4/init /v4/song/habanera");

    Service().ExpireTokens();
    // The delay of 40 is well beyond the 15 s that a refresh may take, and it holds for one
    // request, so the init that follows is answered at once.
    servers.Fault("content/v4/refresh", {.delay = 40, .times = 1});
    const double start = Time::Real();
    EXPECT_TRUE(AskFor("habanera", 0.1).IsSuccess);
    // Accepts 15 to 17 s: the 15 s of the abandoned refresh and a little for the other three
    // requests.
    EXPECT_NEAR(Time::Real() - start, 16, 1) << "a refresh is given up after 15 s";
    EXPECT_EQ(TakeCalls(), "/v4/song/habanera /v4/refresh /v4/init /v4/song/habanera");

    // This fault has no count, so the repeated call meets a 401 as well. The client must then give
    // up, not renew the token in a loop.
    servers.Fault("content/v4/song", {.status = 401});
    EXPECT_EQ(AskFor("habanera").ResultCode, ResultCode::NullResponseData);
    EXPECT_EQ(TakeCalls(), "/v4/song/habanera /v4/refresh /v4/song/habanera");
}

TEST_F(ContentSession, EveryWayOfACallEndsInItsRecord) {
    const auto zipped = Gzip("{}");
    // Cuts the 10 bytes of the gzip header and the 8 bytes of checksum and length at the end, 18
    // in all. What remains is a raw deflate stream without any wrapper.
    const auto bare = zipped.substr(10, zipped.size() - 18);
    // Each row pairs an answer and a fault with the record they must end in. Code 1000 means
    // success; 3007 stands in where a failed answer brings no code other than 0. Status 0 means
    // that no usable answer arrived, and the message * accepts any text that is not empty.
    const struct {
        standin::Answer answer;
        standin::Fault fault;
        int status, code;
        std::string message, data;
    } cases[] = {
        {{200, {}, "\xEF\xBB\xBF{}"}, {}, 200, 1000, "", "{}"},
        {{200, {{"Content-Encoding", "GZIP"}}, zipped}, {}, 200, 1000, "", "{}"},
        {{200, {{"Content-Encoding", "deflate"}}, bare}, {}, 200, 1000, "", "{}"},
        {{200, {{"Content-Encoding", "br"}}, "as it is"}, {}, 200, 1000, "", "as it is"},
        {{200, {{"Content-Encoding", "gzip"}}, "rubbish"}, {}, 0, 0, "The answer cannot be unpacked", ""},
        {{201, {}, ""}, {}, 201, 3007, "Server Unknown Error", ""},
        {{403, {}, R"({"error":{"code":7,"message":"no"}})"},
         {},
         403,
         7,
         "no",
         R"({"error":{"code":7,"message":"no"}})"},
        {{500, {}, R"({"error":{"code":0}})"}, {}, 500, 3007, "Server Unknown Error", R"({"error":{"code":0}})"},
        {{502, {}, "<html>"}, {}, 502, 0, "The answer is no JSON object", ""},
        {{200, {}, "{}"}, {.delay = 61}, 0, 408, "Request timeout", ""},
        {{200, {}, "{}"}, {.stall = 1}, 0, 408, "Request timeout", ""},
        {{200, {}, "{}"}, {.delay = 58}, 200, 1000, "", "{}"},
        {{200, {}, "{}"}, {.cut = 1}, 0, 0, "*", ""},
        {{200, {}, "{}"}, {.drop = true}, 0, 0, "*", ""},
    };
    for (const auto& c : cases) {
        // The distance from the start of the array is the row's index, which a failure then
        // prints.
        SCOPED_TRACE(&c - cases);
        Canned() = c.answer;
        // Healing must come before the new fault, or a delay from the row before would still hold.
        servers.Heal();
        servers.Fault("canned", c.fault);
        const auto response = Call();
        EXPECT_EQ(std::tie(response.StatusCode, response.ResponseCode, response.Data),
                  std::tie(c.status, c.code, c.data));
        EXPECT_EQ(response.HasError, c.code != 1000);
        EXPECT_TRUE(c.message == "*" ? !response.ErrorMessage.empty() : response.ErrorMessage == c.message)
            << response.ErrorMessage;
    }

    // Clears the record so that the empty list below proves that without a connection no request
    // is sent at all.
    servers.ForgetCalls();
    Device().reachability = Reachability::None;
    EXPECT_EQ(Call().ErrorMessage, "No internet connection to call api");
    EXPECT_EQ(TakeCalls(), "");
}

TEST_F(ContentSession, HeadersAndBodiesGoOutAsTheyStand) {
    auto& transport = Session().ApiHandlerCaller;
    transport.ClearHeader();
    // Adding keeps the first value of a name, whatever its case, while setting replaces it: a
    // stays 1 and b becomes 2.
    transport.AddHeader("a", "1").AddHeader("A", "2").SetHeader("b", "1").SetHeader("b", "2");
    // A line break in a value would begin a header of its own, so c is refused whole and is
    // missing from the dump. The token is kept but shown as asterisks.
    transport.SetHeader("c", "1\r\nEvil: yes").SetHeader("x-access-token", "secret");
    transport.AddHeader({{"a", {"9"}}, {"x-honeycomb-trace", {"1", "2"}}});
    EXPECT_THAT(transport.DumpHeader(), testing::EndsWith("    x-honeycomb-trace = { 1, 2 }\n"));
    Session().RemoveTracingHeader();
    EXPECT_EQ(transport.DumpHeader(), "Header(3)\n    a = { 1 }\n    b = { 2 }\n    x-access-token = { **** }\n");
    Session().SetContentCompressed(true);

    // The stamp has 16 digits and is cut to its first 13, which are milliseconds. A sampling value
    // that is no number is read as 0.
    Canned().headers = {{"x-honeycomb-timestamp", "1234567890123456"}, {"x-honeycomb-sampling-value", "many"}};
    const auto observed = Call(RestType::POST).observability.value();
    EXPECT_EQ(observed.x_honeycomb_process_timestamp, "1234567890123");
    EXPECT_EQ(observed.x_honeycomb_sampling_value, 0);
    Call(RestType::PUT);
    // A type outside the enum goes out as GET, and its body is dropped, as the text compared below
    // shows.
    Call(RestType(9), "{}");
    std::string sent;
    for (const auto& call : servers.Calls("canned")) sent += call.method + ":" + call.body + call.Header("b") + " ";
    EXPECT_EQ(sent, "POST:2 PUT:2 GET:2 ");
    EXPECT_EQ(servers.Calls("canned").front().Header("Content-Type"), "application/json");
    EXPECT_EQ(servers.Calls("canned").front().Header("Accept-Encoding"), "gzip, deflate");
}

TEST_F(ContentSession, NoKeyOrTokenIsInTheLogOrReadableInTheSettings) {
    Settings::SetText("@Lyk_cached_token@", "an-old-clear-token");
    // Reading a token that was saved in clear also saves it again in another form, which the next
    // line relies on.
    EXPECT_EQ(Session().CurrentToken(), "an-old-clear-token");
    EXPECT_NE(Settings::GetText("@Lyk_cached_token@"), "an-old-clear-token");
    // The log must be on, or finding no secret in it would prove nothing.
    Sdk()->SetDebuggable(true);
    SignIn();
    std::vector secrets{Sdk()->AccessKey(), Session().CurrentToken(), Session().RefreshToken()};
    Service().ExpireTokens();
    ASSERT_TRUE(AskFor("habanera").IsSuccess);
    secrets.push_back(Session().CurrentToken());
    // The text breaks off inside the string, so it cannot be parsed. That is the case where an
    // error message might quote the raw answer, token included.
    Canned().body = R"({"token": "a-token-in-a-damaged-answer)";
    secrets.push_back("a-token-in-a-damaged-answer");
    Sdk()->SubmitSwitching("https://canned.invalid/v4", Sdk()->AccessKey(), {}, {});
    app->RunSeconds(0.5);

    ASSERT_TRUE(Settings::Wait());
    const auto saved = Files::Read(Files::Persistent("settings.txt")).bytes;
    // Shows that the file holds the token's entry, so the secrets are not missing merely because
    // nothing was saved.
    EXPECT_THAT(saved, testing::HasSubstr("Lyk_cached_token"));
    EXPECT_GT(lines.Count("Call Api POST"), 2);
    for (const auto& secret : secrets) {
        EXPECT_EQ(lines.Count(secret), 0) << secret;
        EXPECT_EQ(saved.find(secret), saved.npos) << secret;
    }
    // Octal 0600 lets the owner read and write the key file and gives nobody else access.
    EXPECT_EQ(int(std::filesystem::status(Files::Persistent("keys/settings")).permissions()), 0600);

    // Without its key the saved token cannot be read any more, and the client starts with no token
    // at all.
    Files::Delete(Files::Persistent("keys"));
    Restart();
    EXPECT_EQ(Session().CurrentToken(), "");
}

TEST_F(ContentSession, TheLoopOfSignInsEndsBySuccessCountOrTime) {
    // The first row succeeds on its fourth request after three errors, and the second uses up all
    // 20 tries. The third has no key and sends nothing. In the last row each try takes 9 s and a
    // pause of 1 s, so answers come at about 9, 19, 29 and 39 s, and the time limit ends the loop
    // after the fourth.
    const struct {
        standin::Fault fault;
        std::string key;
        size_t requests;
        std::string end;
    } cases[] = {{{.status = 500, .times = 3}, "contentKey", 4, "answer, success"},
                 {{}, "passwordGM", 20, "answer, Access key is invalid"},
                 {{}, "none", 0, "none, Invalid access key"},
                 {{.delay = 9, .status = 500}, "contentKey", 4, "answer, *"}};
    for (const auto& c : cases) {
        Restart();
        servers.Heal();
        servers.ForgetCalls();
        servers.Fault("content", c.fault);
        std::string end;
        Sdk()->SetEndpoint(LykConstant::API_BASE_URL_QC, app::PackagedKey(c.key));
        // The handlers append in the order in which they are called, so the text also proves that
        // the response event comes before success or failure.
        Sdk()->OnResponse_Initialize.Add(app->Owner(), [&](const auto& last) { end += last ? "answer, " : "none, "; });
        Sdk()->OnInitializationSuccess.Add(app->Owner(), [&] { end += "success"; });
        Sdk()->OnInitializationFailure.Add(app->Owner(), [&](std::string why) { end += c.fault.delay ? "*" : why; });
        Sdk()->Initialize();
        app->RunSeconds(60, 0.05);
        EXPECT_EQ(end, c.end);
        EXPECT_EQ(servers.Calls("content-qc/v4/init").size(), c.requests) << c.end;
    }
}

TEST_F(ContentSession, NoSpanIsOpenAfterAThousandCalls) {
    SignIn();
    int answers = 0;
    const auto count = [&](const auto&) { ++answers; };
    // 200 rounds of five calls make the thousand. The three kinds of trouble have different
    // periods, so they meet in changing combinations.
    for (int round = 0; round < 200; ++round) {
        if (round % 20 == 0) Service().ExpireTokens();
        if (round % 7 == 0) servers.Fault("content", {.garbage = true, .times = 2});
        if (round % 9 == 0) servers.Fault("content", {.status = 401, .times = 9});
        Session().GetSong("nobody", count);
        Session().GetSearchSong({.keyword = "nothing"}, "", 5, count);
        Session().SearchArtist({.keyword = "nobody"}, count);
        Session().CheckLicenseBySongIds({"a"}, count);
        Session().DownloadContent("no slot", round % 2 ? "habanera" : "nobody", "", count);
        // Waits for all five replies before the next round; a call that never answers stops the
        // test here.
        ASSERT_TRUE(app->RunUntil([&] { return answers == 5 * (round + 1); }, 30, 0.1));
    }
    EXPECT_EQ(Sdk()->HoneycombManager()->OpenActivities().size(), 0u);
}

TEST_F(ContentSession, SpansFollowTheServersClock) {
    // With 1000 as the client's sending time, 1600 and 1700 from the server and now as the
    // arrival, the offset is ((1600 - 1000) + (1700 - 1300)) / 2 = 500. At 1301 the half of 999 is
    // cut to 499.
    for (const auto [now, offset] : {std::pair{1300, 500}, {1301, 499}}) {
        WallClock::Use({[now] { return DateTime::FromUnixMs(now); }, [](DateTime) { return Span(); }});
        const auto root = Activity::Start("root"), call = root->CreateChild("call"),
                   request = call->CreateChild("request");
        Session().GetObservability(Observability{"", "", true, 7, "1000", "1600", "1700"}, *root, *call,
                                   SamplingValue_Search, request);
        EXPECT_EQ(call->Trace().startTime, now + offset);
        EXPECT_EQ(request->Trace().endTime, 1600);
        EXPECT_EQ(request->Trace().samplingValue, 7);

        // The difference between 1600 and this sending time does not fit into 64 bits. The root
        // must keep the offset of the call before, while the new sampling value is still saved.
        Session().GetObservability(Observability{"", "", true, 8, "-9223372036854775807", "1600", "1700"}, *root, *call,
                                   SamplingValue_Search, {});
        EXPECT_EQ(root->Trace().deltaTimestamp, offset);
        EXPECT_EQ(Settings::GetInt("key_sampling_value_search"), 8);
    }
}

TEST_F(ContentSession, TheMediaAddressIsAlwaysOneOfTheWeb) {
    // The rows build on each other: an empty address leaves the one set before. A scheme other
    // than http or https is taken for part of the host, and a closing backslash counts as a slash.
    for (const auto& [given, kept] : {std::pair{"host/media", "https://host/media/"},
                                      {"", "https://host/media/"},
                                      {"http://host/", "http://host/"},
                                      {"host\\", "https://host\\"},
                                      {"file:///home", "https://file:///home/"}}) {
        Session().SetMediaBaseUrl(given);
        EXPECT_EQ(Session().MediaBaseUrl(), kept);
    }
    EXPECT_EQ(Locale::Read("de_AT.UTF-8").Tag() + Locale::Read("C.UTF-8").Tag(), "de-ATen-US");
}

TEST_F(ContentSession, RemoteConfigChoosesProviderDownloaderAndParameters) {
    SignIn();
    dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current()).values = {
        {"lyk_cdn", "1"},
        {"lyk_engine_downloader", "true"},
        {"lyk_use_libhoney_cs_legacy", "true"},
        {"lyk_override_song_data", ToBase64("lyk_id\tsongName\nhabanera\tCarmen, act 1")}};
    Sdk()->FetchFirebaseConfig();
    // The fetch waits 10 s before it starts, so at 9.5 s it cannot have happened, and at 11.5 s it
    // must be done.
    app->RunSeconds(9.5, 0.1);
    EXPECT_FALSE(Sdk()->IsFirebaseConfigFetched());
    app->RunSeconds(2, 0.1);
    EXPECT_EQ(servers.Calls("content/v4/refresh").at(0).Header("cdn-provider"), "flex");
    // A fetch applies the provider and the downloader by itself; these two parts are read only on
    // request.
    Sdk()->ParseConfig_SongParams();
    Sdk()->ParseConfig_LibHoney();
    EXPECT_EQ(AskFor("habanera").Data.song_params.at(1), (SongParam{"songName", "Carmen, act 1"}));

    Restart();
    EXPECT_TRUE(Sdk()->IsUseEngineDownloader());
    EXPECT_FALSE(Session().UseLibHoneyDotNET());
}

TEST_F(ContentSession, ASecondClientDestroysItself) {
    const auto first = Sdk();
    const auto second = SceneObject::Make("second")->AddComponent<LykSDK>();
    // The second client goes away during this step, after which the handle to it tests false.
    app->Step();
    EXPECT_FALSE(second);
    EXPECT_EQ(Sdk(), first);
    EXPECT_EQ(first->Object()->Name(), "[LykSDK]");
}

}  // namespace
}  // namespace content
