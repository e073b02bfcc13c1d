/*
 * Tests the service list, the JSON and map helpers and the web requests. The services come from
 * templates written to a temporary packaged folder, and the requests go to a local server while
 * the test game runs.
 */
#include "app/sdk/CorSDK.h"

#include "app/sdk/JsonHelper.h"
#include "app/sdk/SdkRecords.h"
#include "app/sdk/WebRequestHelper.h"
#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/draw/Texture.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"

namespace app {
namespace {

class SampleSdkService : public Component, public ICorSDKService {
public:
    bool IsInitialized() const override { return true; }
};
// Registered so that the templates written below can name it under "is".
REGISTER_COMPONENT(SampleSdkService);

TEST(SharedServices, AreMadeFromTheirListAndFoundByKind) {
    TestApp game({.scene = "Empty"});
    // CorSDK makes itself after the first scene, so the game steps before Instance is read.
    game.Step();
    const auto first = *CorSDK::Instance;
    ASSERT_TRUE(first);
    const auto second = SceneObject::Make("CorSDK");
    second->AddComponent<CorSDK>();
    // OnCreate of the second copy destroyed its object, which leaves this reference empty.
    EXPECT_FALSE(second);
    EXPECT_EQ(*CorSDK::Instance, first);
    EXPECT_FALSE(CorSDK::GetService<SampleSdkService>());

    const auto folder = Files::Temporary("services");
    std::vector<std::string> files;
    for (const std::string name : {"Off", "One", "Two"}) {
        files.push_back("templates/" + name + ".json");
        Files::Write(folder + "/" + files.back(),
                     R"({"components": [{"is": "SampleSdkService"}], "name": ")" + name + "\"}");
    }
    AddPackagedRoot(folder, files);
    // Off keeps isEnable at its default of false and Missing has no template file, so both are
    // skipped. One and Two are added in the order of the list, and the lookup below stops at One.
    first->LoadServices(R"([{"name": "Off"}, {"name": "Missing", "isEnable": true},
                            {"name": "One", "isEnable": true}, {"name": "Two", "isEnable": true}])");
    EXPECT_EQ(CorSDK::GetService<SampleSdkService>()->Object()->Name(), "One");
    EXPECT_EQ(first->GetRequiredService(TypeOf<SampleSdkService>()), CorSDK::GetService<SampleSdkService>());
}

TEST(SharedServices, TheirListMayBeBareOrWrapped) {
    const std::string list = R"([{"name": "A", "isEnable": true, "bucketInfo": {"packages": [{"url": "u"}]}}, {}])";
    const auto bare = JsonHelper::FromJsonToArray<sdk::Service>(list);
    ASSERT_EQ(bare.size(), 2u);
    // ToJson wraps a vector in an object under "items", so reading its text back covers the
    // wrapped form.
    const auto again = JsonHelper::FromJsonToArray<sdk::Service>(JsonHelper::ToJson(bare));
    EXPECT_TRUE(again.at(0).isEnable);
    EXPECT_EQ(again[0].bucketInfo.packages.at(0).url, "u");
    EXPECT_THROW(JsonHelper::FromJsonToArray<sdk::Service>("[{"), std::invalid_argument);

    const auto map = ObjectExtensions::AsDictionary(sdk::AdPlacement{"home", "coins", 5});
    EXPECT_EQ(ObjectExtensions::ToObject<sdk::AdPlacement>(map).RewardAmount, 5);
    // The map holds PlacementName, RewardName and RewardAmount; Location has none of them, and an
    // unknown key throws.
    EXPECT_THROW(ObjectExtensions::ToObject<sdk::Location>(map), std::invalid_argument);
}

TEST(SharedServices, RequestsEndOnceWithDataOrAnError) {
    LocalServer server;
    server.Answer("/ok", {.body = "fine"});
    server.Answer("/empty", {.status = 500});
    server.Answer("/told", {.status = 403, .body = R"({"message": "no"})"});
    server.Answer("/picture", {.body = WritePng(Picture(3, 2))});
    TestApp game;
    LogLines lines;
    std::vector<ResponseData> answers;
    const WebRequestHelper::Answered res(game.Owner(), [&](ResponseData answer) { answers.push_back(answer); });
    const auto ask = [&](Routine request) {
        // Emptied for each request, so that a size of 1 below proves that this request answered
        // exactly once.
        answers.clear();
        const auto running = SharedRunner().RunRoutine(std::move(request));
        game.RunUntil([&] { return !running.Running(); });
        EXPECT_EQ(answers.size(), 1u);
        // Data is none exactly when there is an error, so an answer with both or with neither
        // fails here.
        EXPECT_NE(answers.at(0).data.IsNone(), !answers[0].error);
        return answers[0];
    };
    using W = WebRequestHelper;
    EXPECT_EQ(ask(W::Put(server.Address("/ok"), "t", "{}", res)).data, Value("fine"));
    EXPECT_EQ(server.Calls().back().Header("Authorization"), "bearer t");
    // The body holds no record, so the 500 comes from the status of the request itself.
    EXPECT_EQ(ask(W::Post(server.Address("/empty"), "{}", res)).error->statusCode, 500);
    EXPECT_EQ(ask(W::Get(server.Address("/told"), "t", res)).error->message, "no");
    // Names under .invalid never resolve, so this request fails without reaching a server.
    EXPECT_TRUE(ask(W::Get("https://nowhere.invalid/", "t", res)).error);
    // The server answers, but "fine" is no picture: the failed decoding must end as an error too.
    EXPECT_TRUE(ask(W::DownloadImage(server.Address("/ok"), res)).error);
    EXPECT_EQ(ask(W::DownloadImage(server.Address("/picture"), res)).data.Get<Asset<Texture>>()->Width(), 3);
}

}  // namespace
}  // namespace app
