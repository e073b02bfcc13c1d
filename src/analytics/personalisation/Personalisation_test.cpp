/*
 * Drives the choice of the result screen's buttons: the fixture puts the request component and the
 * analytics on one object, lets the tests move the clock by hand and gathers the log lines.
 * JoinWith sets the test group whose way of choosing is wanted, and Chosen asks for a choice and
 * reports what came back at once. The tests cover counting and saving, choices by chance and by
 * the model, and the signature of a request.
 */
#include "analytics/VAKTAnalytics.h"
#include "analytics/personalisation/AswPOST.h"
#include "app/Deployment.h"
#include "config/AbtestController.h"
#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Settings.h"
#include "engine/testing/TestApp.h"
#include "standin/testing/StandInForTests.h"

namespace analytics {
namespace {

using Choice = VAKTAnalytics::Choice;

struct Personalisation : testing::Test {
    Personalisation() {
        WallClock::Use({.utcNow = [this] { return now; }});
        const auto object = SceneObject::Make("Personalisation");
        post = object->AddComponent<AswPOST>();
        vakt = object->AddComponent<VAKTAnalytics>();
    }
    ~Personalisation() override { WallClock::Use({}); }

    static void JoinWith(int option) {
        config::AbtestController::Instance()->listAllAbtestModel = {
            MakeShared<config::AbTestModel>(config::AbTestModel{.abName = "AB_VAKT_GROUP", .focusOp = option})};
        config::AbtestController::Instance()->init = true;
        VAKTAnalytics::CheckTimePass();
    }
    void Wait(double hours) { now = now + Span::Hours(hours); }
    std::optional<Choice> Chosen() {
        // The mark {-1} tells a callback that never ran from one that ran without a choice.
        std::optional<Choice> chosen = Choice{-1};  // nobody has answered
        vakt->GetData({vakt, [&](std::optional<Choice> choice) { chosen = choice; }});
        return chosen;
    }

    DateTime now{2024, 1, 31, 23, 59, 59, 0, DateTime::Kind::Utc};
    standin::StandInForTests servers;
    TestApp app;
    LogLines log;
    Ref<AswPOST> post;
    Ref<VAKTAnalytics> vakt;
};

TEST_F(Personalisation, CountsFromTheSecondDayOnAndSavesAtAPause) {
    EXPECT_EQ(Chosen(), Choice{-1});
    JoinWith(2);
    // At 23.9 hours the event must not count yet; the further 0.1 completes the 24 hours.
    Wait(23.9);
    VAKTAnalytics::CountEvent("Song start", {});
    EXPECT_FALSE(Chosen());
    Wait(0.1);
    // Both spellings of Song start land in one counter, which gives 2; Coin_exchange_Life and its
    // package join into one name; unknown has no counter.
    for (const auto name : {"Song start", "Song-start", "Coin_exchange_Life", "unknown"})
        VAKTAnalytics::CountEvent(name, {{"Package", std::string("small")}});
    App::PauseApp(true);
    Wait(5);
    App::PauseApp(false);
    Wait(1);
    App::PauseApp(true);

    const auto text = Files::Read(Files::Persistent("VAKT_DATA_LOCAL")).bytes;
    // 90000 seconds are 25 hours: 24 before the first pause and 1 after it, while the 5 paused
    // hours are left out.
    EXPECT_THAT(text,
                testing::StartsWith(R"({"is_LikeFanpage":0,"sum_engagement_time_sec":90000,"count_coin_spent_2":0,)"));
    const auto saved = ReadJson(text).value();
    EXPECT_EQ(saved.Size(), 74u);
    EXPECT_EQ(saved["count_Song_start"].Int(), 2);
    EXPECT_EQ(saved["count_Coin_exchange_Life_small"].Int(), 1);
    EXPECT_EQ(VAKTModel::FromJson(text)->ToJson(), text);
}

TEST_F(Personalisation, ChanceChoosesEachTimeOrOnce) {
    JoinWith(3);
    std::set<Choice> seen;
    // If all six came equally often, 100 draws would miss one in about 1 of 14 million runs.
    for (int i = 0; i < 100; ++i) seen.insert(Chosen().value());
    EXPECT_EQ(seen.size(), 6u);

    JoinWith(1);
    Wait(24);
    const auto first = Chosen();
    for (int i = 0; i < 10; ++i) EXPECT_EQ(Chosen(), first);
    // A kept choice that is too short, or has a part that is no number, must still give three
    // options.
    for (const auto& [kept, choice] : {std::pair{"2-0-3", Choice{2, 0, 3}}, {"2-0", {2, 0, 3}}, {"2-x-3", {0, 2, 3}}}) {
        Settings::SetText(VAKTAnalytics::VAKT_GROUP_2_DATA, kept);
        EXPECT_EQ(Chosen(), choice) << kept;
    }
    Settings::SetText(VAKTAnalytics::VAKT_GROUP_2_DATA, "1-0-5");
    EXPECT_THAT(Chosen().value(), testing::UnorderedElementsAre(0, 2, 3));
}

TEST_F(Personalisation, TheModelsAnswerCountsAtTheNextCallAndAFailureChangesNothing) {
    // The scores at 1, 5 and 6 are passed over although they are higher; of the rest, 0.8, 0.7 and
    // 0.5 stand at 2, 3 and 0.
    EXPECT_EQ(VAKTAnalytics::GetIndexTop3({0.5f, 0.9f, 0.8f, 0.7f, 0.3f, 0.95f, 1}), (Choice{2, 3, 0}));
    EXPECT_EQ(VAKTAnalytics::GetIndexTop3({1, 1, 1, 1, 1}), (Choice{2, 3, 4}));
    JoinWith(0);
    Wait(24);
    post->secret_key = "wrong";
    EXPECT_FALSE(Chosen());
    app.RunSeconds(0.5);
    EXPECT_EQ(log.Count("AswPOST call www error"), 1);

    post->OnCreate();
    EXPECT_FALSE(Chosen());
    app.RunSeconds(0.5);
    // None of these answers holds scores, so the choice from the good answer has to stay.
    for (const auto answer : {"", "<html>", R"({"outputs": {"output": {}}})"}) vakt->OnCompleteGetDataAws(answer);
    EXPECT_EQ(Chosen(), (Choice{3, 4, 2}));
    EXPECT_EQ(log.Count(post->secret_key) + log.Count(post->access_key), 0);
}

// The signature is that of curl --aws-sigv4 for the same request.
TEST_F(Personalisation, RequestsAreSignedAsOthersDoIt) {
    post->access_key = "ID";
    post->secret_key = "secret";
    EXPECT_EQ(post->Authorization("{}", now),
              "AWS4-HMAC-SHA256 Credential=ID/20240131/us-east-1/sagemaker/aws4_request, "
              "SignedHeaders=content-type;host;x-amz-date, "
              "Signature=f3ab2df33753dc48863956146622c07351683e5fa2ace09277c93181ca86b8e0");
}

}  // namespace
}  // namespace analytics
