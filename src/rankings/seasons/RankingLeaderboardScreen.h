// The current battle season: its time left and its best hundred, pulled down to refresh. Opening it claims the reward
// of a season that has ended. Its list is laid out for a width of 588, under a parent that scales it to the screen.
#pragma once
#include "app/MessageBus.h"
#include "rankings/seasons/SeasonList.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}  // namespace engine

namespace rankings {

class RankingBattleUserNewUI;

class RankingLeaderboardScreen : public navigation::SVView {
public:
    using Rows = SeasonList::Rows;

    static constexpr auto LOG_EXIT = "battleranking_exit";
    static constexpr auto RANK = "rankitem";
    static constexpr float NORMAL_WIDTH = 588;
    static constexpr int64_t MINUTE = 60'000, HOUR = 60 * MINUTE, DAY = 24 * HOUR;

    // Of the controller's top list, each with its band.
    static Rows MakeRows();
    static PromotionText GetPromotionData(int rank);
    static std::string TimeLeftText(int64_t milliseconds);  // "03d 14h remain"

    void RuleClicked();
    void ScreenClicked();
    void Retry();
    void ResetStateForUpdateData();

    void OnCreate() override;
    void OnSet(const Value& data) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnClose() override;
    static void Describe(TypeBuilder<RankingLeaderboardScreen>& t);

private:
    app::MessageBus::Listeners Listeners();
    void InitData();
    void CallFetchSeason();
    void CallGetUserSeason();
    void CallGetTop100();
    void CheckUserData();
    void OnPlayerDataSyncFinished(const app::Message&);
    void OnUserSeason(const app::Message&);
    void OnUserRank(const app::Message&) { ResetStateForUpdateData(); }
    void OnGetSeasonData(const app::Message& message);
    void OnGetTop100(const app::Message&);
    void GetUserSeasonReward(const app::Message& message);
    void OnLoadFailed();

    Ref<ListRow> MakeRow(const Shared<RankingBattleModeModel>& model);
    void Reload();

    Ref<Label> rankTxt, seasonTxt, timeLeftTxt;
    Ref<RankingBattleUserNewUI> userUI;
    Ref<SceneObject> dataObj;
    Ref<SeasonList> loopList;
    Ref<SceneObject> loading, empty, noConnection;
    Ref<RectTransform> rootRect;

    Shared<RankingBattleModeModel> userData;
    double timer = 0;  // Time::Real up to which the time left is counted
    int64_t timeLeft = 0;
    bool calledFetchSeason = false, calledGetUserSeason = false, isLoading = false;
    bool isSeasonKnown = false;  // a rank that is asked for earlier would be booked on the season before
    bool startTimer = false;
};

}  // namespace rankings
