/*
 * Runs expression texts through IsMatch against one prepared game state, in three groups: those
 * that match, those that do not, and those that throw std::invalid_argument.
 */
#include "config/JsonExpressionEvaluator.h"

#include "analytics/AnalyticsHelper.h"
#include "config/AbtestController.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"

namespace config {
namespace {

TEST(Conditions, MatchThePlayerOrThrow) {
    TestApp game;
    player::PlayerDataService::Instance()->install_day_0h = 3;
    analytics::AnalyticsHelper::SetAccummulatedCount("song_start", 3);  // twice
    AbtestController::Instance()->listAllAbtestModel = {
        MakeShared<AbTestModel>(AbTestModel{.abName = "AB_LOCAL_SONG", .focusOp = 1})};

    // Once the first member of an object matches, the second is not looked at: $daydiff is 3, so
    // the "x" beside it does not throw. An unknown count reads as 0, and a test that is not
    // listed, or is spelt in another case, as -1.
    for (const char* text :
         {"{}", "[]", "7", R"({"$and": []})", R"({"never": 0})", R"({"$ge": {"song_start": 2}})",
          R"({"$le": {"$daydiff": 3}})", R"({"$ab.AB_LOCAL_SONG": 1})", R"({"$ab.ab_local_song": -1})",
          R"({"$daydiff": 3, "song_start": "x"})", R"({"$gt": {"$daydiff": 2.5, "song_start": 9}})",
          R"({"$or": [{"$lt": {"song_start": 5}}, 4]})", R"({"$not": {"$ab.AB_RVD": 0}})"})
        EXPECT_TRUE(JsonExpressionEvaluator::IsMatch(text)) << text;
    for (const char* text : {R"({"$or": []})", R"({"$gt": {"song_start": 2}})", R"({"$lt": {"$daydiff": 3}})",
                             R"({"$ge": {"$daydiff": 4}})", R"({"$and": [{"$daydiff": 0}, {"song_start": "x"}]})"})
        EXPECT_FALSE(JsonExpressionEvaluator::IsMatch(text)) << text;
    // The last text shows that $and stops at the first false: with $daydiff 0, as above, "x" is
    // not reached; with 3 it is, and throws.
    for (const char* text : {"", "[{}]", R"({"$and": {}})", R"({"$or": [{}]})", R"({"$not": 1})", R"({"$ge": 1})",
                             R"({"$and": [{"$daydiff": 3}, {"song_start": "x"}]})"})
        EXPECT_THROW(JsonExpressionEvaluator::IsMatch(text), std::invalid_argument) << text;
}

}  // namespace
}  // namespace config
