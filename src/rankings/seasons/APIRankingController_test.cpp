#include "rankings/seasons/APIRankingController.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/DefaultConfigParts.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "player/wallet/CurrencyService.h"
#include "rankings/seasons/APIRankingClient.h"
#include "rankings/seasons/RankingLeaderboardScreen.h"
#include "rankings/seasons/SeasonHistory.h"
#include "rankings/songs/RankingRecords.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "rankings/tournaments/TournamentRules.h"
#include "standin/testing/StandInForTests.h"
#include "ui/navigation/SceneManager.h"

namespace rankings {
namespace {

using app::MessageBusType;

// Answers every operation with the same text.
struct CannedRanking : standin::Service {
    // The handler reads text and status when a call comes in, not when the route is made, so the
    // same route can give a new answer for each step of a case.
    void Routes(standin::Router& r) override {
        r.Post("/api/{operation}", [this](const standin::Call&) { return standin::Answer::Text(text, status); });
    }
    std::string text;
    int status = 200;
};

class RankingClient : public testing::Test {
protected:
    RankingClient() {
        app::MessageBus::Instance()->Initialize();
        ranking->Initialize("https://canned.invalid/", "https://canned.invalid/", "the-key");
        using enum MessageBusType;
        for (const auto type : {GetSeasonData, GetTop100, GetUserRank, GetUserSeason, GetUserSeasonReward})
            app::MessageBus::Subscribe(
                type, {app.Owner(), [this](const app::Message& message) { heard.push_back(message); }});
    }
    // Stores the answer and then runs the app for 0.2 seconds, in which the waiting request is
    // served and its callbacks run. The status goes back to 200 unless a case names another, so a
    // failure does not leak into the next step.
    void Answer(std::string text, int status = 200) {
        servers.Get<CannedRanking>().text = std::move(text);
        servers.Get<CannedRanking>().status = status;
        app.RunSeconds(0.2);
    }
    // The payload travels as a string inside the outer JSON, not as a nested object. That lets a
    // case send a well-formed answer whose rawdata is unreadable.
    void AnswerTournament(int code, const std::string& payload) {
        Answer(Json::Object({{"result_code", code}, {"detail", "why"}, {"rawdata", payload}}).Write());
    }
    // Needs at least one call to have arrived, since back() on an empty list is undefined.
    standin::Call LastCall() const { return servers.Calls("canned").back(); }
    static player::PlayerDataModel& Profile() { return *player::PlayerDataService::Instance()->GetPlayerData(); }
    // Writes the history in stored order, so one comparison covers order, rank and claim: "4:40
    // 5:50! " is season 4 at rank 40, unclaimed, and season 5 at rank 50, claimed. Each entry ends
    // with a blank.
    std::string History() const {
        std::string text;
        for (const auto& entry : ranking->RankingData()->history)
            text += Format("{0}:{1}{2} ", entry.season, entry.rank, entry.claimed ? "!" : "");
        return text;
    }

    standin::StandInForTests servers{{standin::ServiceEntry::Of<CannedRanking>("canned")}};
    TestApp app;
    Ref<APIRankingController> ranking = APIRankingController::Instance();
    std::vector<app::Message> heard;
    LogLines log;
};

// The name with quotes, a backslash and an ampersand has to survive both the JSON and the form
// encoding. Of the frame "gold,star" just the first part is sent. Result code 4 is an expected
// answer to a score and logs nothing, while code 9 logs one error, which must not contain the
// player's id.
TEST_F(RankingClient, RequestsAreFormsWithKeyVersionAndData) {
    Profile().facebook_id = "secret-id";
    Profile().facebook_name = R"(A "b" \ & c)";
    ranking->SetFrame("gold,star");
    ranking->PostScore(50, 1);
    Answer(R"({"result_code": 4})");
    // Joins three values in one comparison: the key from the header, the key from the form and the
    // version.
    EXPECT_EQ(LastCall().Header("accesskey") + LastCall().Form("accessKey") + LastCall().Form("version"),
              "the-keythe-key1.0.3");
    const auto data = *ReadJson(LastCall().Form("data"));
    EXPECT_EQ(data["facebook_name"].Text(), Profile().facebook_name);
    EXPECT_EQ(data["avatarFrameType"].Text(), "gold");
    EXPECT_EQ(log.Count("Ranking Api"), 0);

    ranking->UpdateProfileFull(3, "us", "", "");
    Answer(R"({"result_code": 9})");
    EXPECT_EQ(log.Count("Ranking Api Unexpected error: "), 1);
    EXPECT_EQ(log.Count("secret-id"), 0);

    std::vector<std::string> avatars;
    ranking->GetAllAvatarID({app.Owner(), [&](const std::vector<std::string>& ids) { avatars = ids; }});
    Answer(R"({"data": ["RareEpic"]})");
    // The avatar request has a form of two fields, whereas the reward config below sends an empty
    // object as its data.
    EXPECT_EQ(LastCall().form.size(), 2u);
    EXPECT_EQ(APIRankingController::GetStorageAvatar(avatars.at(0)), "Epic");
    ranking->GetRewardConfig({});
    Answer("{}");
    EXPECT_EQ(LastCall().Form("data"), "{}");
    ranking->UpdateName("Wren", {});
    Answer("{}");
    EXPECT_EQ(LastCall().path, "/api/updateName");
    EXPECT_EQ((*ReadJson(LastCall().Form("data")))["name"].Text(), "Wren");
}

TEST_F(RankingClient, EveryAnswerReachesItsCallback) {
    // Text, HTTP status and the code the callback must get. A page that is no JSON, an array, a
    // success without data and an empty 502 all become -3. A code that the server itself gives,
    // here -102, is passed on even though the status is 500.
    const std::tuple<const char*, int, int> cases[] = {{"<html>", 200, -3},
                                                       {"[1]", 200, -3},
                                                       {R"({"result_code": 1})", 200, -3},
                                                       {"", 502, -3},
                                                       {R"({"result_code": -102})", 500, -102}};
    for (const auto& [text, status, code] : cases) {
        std::optional<ResultDataSession> result;
        ranking->FetchSeasonRanking({app.Owner(), [&](const ResultDataSession& answer) { result = answer; }});
        Answer(text, status);
        ASSERT_TRUE(result) << text;
        EXPECT_EQ(result->result_code, code) << text;
        // The -3 results carry a detail of their own; the -102 answer had none, so its detail
        // stays empty.
        EXPECT_EQ(result->detail.empty(), code != -3) << text;
    }
    // A failed season request reaches its callback but is not announced on the bus, so screens
    // that wait for the message must handle failure in the callback.
    EXPECT_TRUE(heard.empty());
}

// Six rewards become three bands that start at ranks 1, 11 and 51, because the rewards for 10, 50
// and 100 name the last rank of a band. The time left of 2419200000 ms is 28 days of 86400000 ms,
// and the 28 days of duration become the "4 weeks" of the frame. Rare1 and Rare2 are counted
// together as two Rare avatars.
TEST_F(RankingClient, ASeasonBringsItsBandsAndEachRowItsOwn) {
    ranking->FetchSeasonRanking();
    Answer(R"({"result_code": 1, "time_left": 2419200000, "data": {"season": 5, "duration": 28, "season_rewards": [
        {"rank": 1}, {"rank": 2}, {"rank": 3}, {"rank": 10, "rank_frame": "f", "avatar": ["Rare1", "Epic1", "Rare2"], "diamond": 9},
        {"rank": 50}, {"rank": 100}]}})");
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(RankingLeaderboardScreen::TimeLeftText(heard[0].data.Get<int64_t>(0)), "28d 00h left");
    // One millisecond short of a day, so the text changes from days and hours to hours and
    // minutes, both rounded down.
    EXPECT_EQ(RankingLeaderboardScreen::TimeLeftText(86'399'999), "23h 59m left");
    ASSERT_EQ(ranking->promotions.size(), 3u);
    EXPECT_EQ(ranking->promotions[0].content, "- A frame for 4 weeks\n- Rare avatar ×2\n- Epic avatar ×1\n");
    EXPECT_EQ(ranking->promotions[2].title, "Below rank 50");

    // Sixty blank players are enough, as a row takes its rank from its place in the list.
    ranking->listTopUser.emplace(60);
    const auto rows = RankingLeaderboardScreen::MakeRows();
    // Looks at both sides of each border: rank 10 is still in the first band, 11 opens the second,
    // 50 closes it and 51 opens the third. The rows and the lookup by rank must agree.
    for (const auto& [rank, first] : {std::pair{1, 1}, {10, 1}, {11, 11}, {50, 11}, {51, 51}, {60, 51}}) {
        EXPECT_EQ(rows[rank - 1]->promotionData.rank, first) << rank;
        EXPECT_EQ(RankingLeaderboardScreen::GetPromotionData(rank).rank, first) << rank;
    }
}

// A new season starts at rank 0, and a later rank replaces the earlier one, so 99 gives way to 40
// and then to 50. The last rank is that of season 4, the one before the current season.
TEST_F(RankingClient, TheHistoryKeepsTenSeasonsInOrder) {
    auto& record = *ranking->RankingData();
    EXPECT_TRUE(ranking->CheckIfLastSeasonGetReward().empty());
    for (const int season : {4, 5}) {
        UpdateSeason(record, season);
        EXPECT_EQ(ranking->Rank(), 0);
        for (const int rank : {99, season * 10}) UpdateRank(record, rank);
    }
    EXPECT_EQ(ranking->GetLastRank(), 40);
    // Claiming season 2, which is not in the history, adds it in its place with rank 0. The -1 for
    // season 5 leaves its rank of 50 alone. Season 4 is then the one still to be claimed.
    ClaimReward(record, 2, -1);
    ClaimReward(record, 5, -1);
    EXPECT_EQ(History(), "2:0! 4:40 5:50! ");
    EXPECT_EQ(ranking->CheckIfLastSeasonGetReward(), std::vector{4});
    // Eight more seasons make eleven with 2, 4 and 5, so the oldest, season 2, is dropped and 4 to
    // 13 remain.
    for (int season = 6; season <= 13; ++season) UpdateSeason(record, season), UpdateRank(record, 1);
    EXPECT_EQ(record.history.size(), 10u);
    EXPECT_EQ(record.history.front().season, 4);
    // Going back to season 5 removes 6 to 13 from the history, while the claim on season 5 is
    // kept.
    UpdateSeason(record, 5);
    EXPECT_EQ(History(), "4:40 5:50! ") << "a clock that was ahead has shown seasons that are still to come";
    for (const int points : {30, 12}) AddBattlePoint(record, points);
    EXPECT_EQ(ranking->Point(), 42);
}

// Both sides are parsed before they are compared, so the order of the fields does not matter, but
// their names and values do. In the player's record the 0 that follows the score does not show up:
// scoreMult is written as 3, like the score.
TEST(RankingRecords, KeepTheNamesThatTheServicesKnow) {
    const std::pair<std::string, std::string> cases[] = {
        {WriteRecord(RankCollect{1, 2, 3}), R"({"season":1,"battle_points":2,"rank":3})"},
        {WriteRecord(AvatarCollect{{"a"}, {"f"}}), R"({"avatarTypes":["a"],"avatarFrameTypes":["f"]})"},
        {WriteRecord(InfoPlayerInSong("p", "n", 1, 2, 3, 0, 4, 5, "us")),
         R"({"player_id":"p","player_name":"n","star":2,"crown":1,"score":3,"scoreMult":3,"multiplier":4,"level":5,"country":"us"})"}};
    for (const auto& [written, known] : cases) EXPECT_EQ(*ReadJson(written), *ReadJson(known)) << written;
}

// Asking for season 0 once and for season 3 twice ends in one request and two callbacks, and the
// reward of 20 diamonds and 3 coins is added a single time. The answer names season 3 while season
// 5 is running, so its frame is not put on.
TEST_F(RankingClient, TwoClaimsAtOncePayOnceAndALateOneBringsNoFrame) {
    int answers = 0;
    const Callback<ResultDataUserSeason> count(app.Owner(), [&](const ResultDataUserSeason&) { ++answers; });
    const int diamonds = Profile().ruby, coins = Profile().coin;
    for (const int season : {0, 3, 3}) ranking->GetUserSeason(season, count);
    Answer(R"({"result_code": 2, "season": 3, "current_season": 5, "final_rank": 7,
               "data": {"rank_frame": "f", "avatar": ["Rare1", "", "Rare1"], "diamond": 20, "coin": 3}})");
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(servers.Calls("canned/api/getUserSeason").size(), 1u);
    EXPECT_EQ(std::pair(Profile().ruby - diamonds, Profile().coin - coins), std::pair(20, 3));
    EXPECT_EQ(ranking->Frame(), "");
    // The reward lists Rare1 twice with an empty name between them. After Rare1 is chosen, the
    // setting holds the name exactly once.
    ranking->SetAvatar("Rare1");
    EXPECT_EQ(Settings::GetText(APIRankingController::AVATAR_NOTIFICATION_PLAYER_PREFS), "Rare1");

    // A reward answer without data and an unreadable one must not mark season 4 as claimed, or the
    // player would lose the reward. Code 3 does mark it, with rank 0, as no final rank came with
    // it.
    for (const auto* text : {R"({"result_code": 2})", R"({"result_code": 1})", "rubbish"}) {
        ranking->GetUserSeason(4);
        Answer(text);
    }
    EXPECT_EQ(History(), "3:7! ");
    ranking->GetUserSeason(4);
    Answer(R"({"result_code": 3})");
    EXPECT_EQ(History(), "3:7! 4:0! ");
}

// With the currency setting on and the service installed by the scene tree, coins go to the wallet
// and the profile's own count stays as it was. The wallet starts with 100 and the season pays 30,
// so two claims of the same season leave 130, not 160.
TEST_F(RankingClient, CoinsArePaidIntoTheWalletWhereThereIsOne) {
    app::Singleton::FeatureConfig()->CurrencyConfig.Set(true);
    const auto root = BuildTree(*ReadJson(R"({ "components": [
        { "is": "GameRootLifetimeScope", "_installers": ["CurrencyServiceInstaller"] }] })"),
                                "test");
    World::Get().Begin(*root, nullptr);
    const auto wallet = player::CurrencyService::Current();
    ASSERT_TRUE(wallet);
    wallet->ModifyCurrency(player::CurrencyType::Coin, 100, {});
    const int ofProfile = Profile().coin;
    for (int claims = 0; claims < 2; ++claims) {
        ranking->GetUserSeason(3);
        Answer(R"({"result_code": 2, "season": 3, "current_season": 4, "final_rank": 7, "data": {"coin": 30}})");
    }
    EXPECT_EQ(wallet->GetCurrencyBalance(player::CurrencyType::Coin), 130);
    EXPECT_EQ(Profile().coin, ofProfile);
}

TEST_F(RankingClient, AClaimIsReportedOnceTheDiskHasIt) {
    const int diamonds = Profile().ruby;
    // Returns how many setClaimed calls have arrived so far, not how many this claim caused.
    const auto claim = [&] {
        ranking->GetUserSeason(3);
        Answer(R"({"result_code": 2, "season": 3, "current_season": 4, "final_rank": 7, "data": {"diamond": 20}})");
        return servers.Calls("canned/api/setClaimed").size();
    };
    // While the disk pretends to have no room, the server is not told that the reward was claimed.
    // The third claim, made with room again, sends the one report. Over the three claims the 20
    // diamonds are still paid once.
    Files::PretendFree(0);
    EXPECT_EQ(claim(), 0u);
    EXPECT_EQ(claim(), 0u);
    Files::PretendFree(-1);
    EXPECT_EQ(claim(), 1u);
    EXPECT_EQ(Profile().ruby - diamonds, 20);
}

TEST_F(RankingClient, AFrameHasTwoPartsAtMost) {
    // The order of the cases matters. "x,y,z" has three parts and is not taken, so the "a" and "b"
    // of the case before it are still given. "ab" is a frame without a second part, and an empty
    // text clears both.
    for (const auto& [frame, parts] : {std::pair{"a,b", "a|b"}, {"x,y,z", "a|b"}, {"ab", "ab|"}, {"", "|"}}) {
        ranking->RankingData()->curAvatarFrameType = frame;
        EXPECT_EQ(ranking->Frame() + "|" + ranking->SubFrame(), parts);
    }
}

// A gate that names no crowns follows its switch alone. The others also need the player's crowns
// to reach their number.
TEST_F(RankingClient, TheGateCountsCrownsOnce) {
    const auto isOpen = [](config::BattleRankingConfig& gate, bool isOn) {
        return gate.enable.SetValue(isOn), gate.IsEnable();
    };
    config::BattleRankingConfig free, two{.crown = 2}, three{.crown = 3};
    EXPECT_FALSE(isOpen(free, false));
    EXPECT_TRUE(isOpen(free, true));
    // The song's record has to be stored first, because the crowns are then set on the record that
    // the profile gives back.
    const auto win = [](const char* song, int crowns) {
        Profile().SetSongData(song, MakeShared<player::PlayerSongModel>());
        Profile().GetPlayerSongData(song)->crown = crowns;
    };
    // The -1 does not reduce the sum: with 2 crowns from song 71 the gate for two opens, which a
    // sum of 1 would not allow.
    win("70", -1);
    win("71", 2);
    EXPECT_TRUE(isOpen(two, true));
    EXPECT_FALSE(isOpen(three, true));
    // Now the songs hold 5 crowns, yet the gate for three stays closed, because the count made
    // earlier is used again.
    win("72", 3);
    EXPECT_FALSE(isOpen(three, true));
}

// Two checks of the same tournament give two texts, an empty one and then the server's detail. The
// next date is stored although the code is a failure.
TEST_F(RankingClient, TournamentAnswersAreMirroredInTheSettings) {
    std::vector<std::string> told;
    const APIRankingController::OnText tell(app.Owner(), [&](const std::string& text) { told.push_back(text); });
    for (int i = 0; i < 2; ++i) ranking->CheckCurRank("t1", tell, tell);
    AnswerTournament(-5, R"({"next_tournament_date": "soon"})");
    EXPECT_EQ(told, (std::vector<std::string>{"", "why"}));
    EXPECT_EQ(Settings::GetText(APIRankingController::NEXT_TOUR_DATE), "soon");

    int moved = 0;
    const Callback<> count(app.Owner(), [&] { ++moved; });
    // The id kept in the settings is the one that the next check asks for, as the request's data
    // shows further down.
    Settings::SetText(APIRankingController::NEXT_TOUR_ID, "t2");
    ranking->CheckNextTournament(count);
    // The outer answer reports success but its payload cannot be read, so the player is not moved
    // and the stored id stays for another try.
    AnswerTournament(1, "rubbish");
    ranking->CheckNextTournament(count);
    AnswerTournament(
        1, R"({"tournament_id": "t2", "status": 2, "season_name": "Week_2", "next_tournament_id": "reg_this_user",
                            "players": [{"name": "Ada"}]})");
    EXPECT_EQ((*ReadJson(LastCall().Form("data")))["tournament_id"].Text(), "t2");
    ranking->CheckNextTournament(count);
    app.RunSeconds(0.2);
    EXPECT_EQ(moved, 1);
    EXPECT_EQ(Profile().tournament_id, "t2");
    EXPECT_EQ(TournamentPopup::ranks->at(0).name, "Ada");
    EXPECT_TRUE(*TournamentPopup::showTourPopup);
    EXPECT_EQ(Settings::GetText(APIRankingController::TOUR_NAME), "Week_2");
    EXPECT_EQ(Settings::GetText(APIRankingController::NEXT_TOUR_DATE), "");
}

TEST_F(RankingClient, StarsBeforeJoiningCountInTheirOwnWeekOnly) {
    // Stars are kept with their day and counted when a tournament is joined. The week from the 4th
    // to the 11th takes the 6th and 7th, which makes 2, and the next week takes the 13th, which
    // makes 1. The 3rd lies before both and is not counted.
    for (const int day : {3, 6, 7, 13}) KeepStarForLater(DateTime(2027, 1, day));
    ranking->UpdateTourData({.tournament_id = "t2", .start_time = "2027-01-04", .end_time = "2027-01-11"});
    EXPECT_EQ(Profile().crownsTournament, 2);
    ranking->UpdateTourData({.tournament_id = "t3", .start_time = "2027-01-11", .end_time = "2027-01-18"});
    EXPECT_EQ(Profile().crownsTournament, 1);
}

// Setting the model raises needUpdate, which is down on a new component.
TEST_F(RankingClient, NewDataOfThePlayerAreMarked) {
    const auto client = app.Owner()->AddComponent<APIRankingClient>();
    EXPECT_FALSE(client->needUpdate);
    client->SetUserRankingData(MakeShared<UserRankingModel>(UserRankingModel{.battle_points = 5}));
    EXPECT_TRUE(client->needUpdate);
    EXPECT_EQ(client->UserRankingData()->battle_points, 5);
}

TEST_F(RankingClient, GiftsOfTheLastTournamentAreFilteredAndPaidOnce) {
    ranking->FilterRewardTournament(*TournamentResponseData::CreateFronJson(R"({"tour_reward": [], "personal_reward": [
        {"totalStar": 5, "reward": [{"type": 4, "quantity": 100}]},
        {"totalStar": 15, "reward": [{"type": 4, "quantity": 1}, {"type": 2, "quantity": 1}]},
        {"totalStar": 40, "reward": [{"type": 4, "quantity": 2}]}, {"totalStar": 80, "reward": [{"type": 4, "quantity": 50}]}]})"));
    // An empty answer must not wipe the rewards that were taken from the one before.
    ranking->FilterRewardTournament({});
    ASSERT_EQ(TournamentPopup::personalRewards->size(), 4u);
    // With 79 stars the steps at 5, 15 and 40 are reached and the one at 80 is missed by one star.
    // The first step counts as paid, so 15 and 40 give 1 + 2 = 3 shields, and the gift of type 2
    // leaves the multiplier at 0.
    Profile().crownsOldTournament = 79;
    Profile().oldClaimedPersonalReward = 1;
    // The first run sets the old stars to 0, so the second finds nothing to pay.
    for (int i = 0; i < 2; ++i) ranking->CheckOldPersonalReward();
    EXPECT_EQ(Profile().Inventory()->boostShield, 3);
    EXPECT_EQ(Profile().Inventory()->boostMultiplier, 0);
    EXPECT_EQ(Profile().crownsOldTournament, 0);
}

}  // namespace
}  // namespace rankings
