// The panel behind the door "Duels": quick match and rooms, the season with its time left, and what a first visit
// explains. The older of its two layouts also lists the season's best hundred.
//
// Its first enabling, which the home shell spends while it makes the panel, does nothing. Every later one is a visit:
// it claims the reward of a season that has ended and then fetches the current one. No button waits for that.
#pragma once
#include "app/MessageBus.h"
#include "battle/Room.h"
#include "rankings/seasons/SeasonList.h"
#include "ui/navigation/MergeSceneType.h"

namespace engine {
class Label;
}
namespace rankings {
class RankingBattleUser;
}

namespace battle {

class ModeMenuController : public Component {
public:
    static constexpr auto LEADERBOARD_CLICK = "battleranking_btn_click";
    static constexpr auto PROMOTION = "promotion", RANK = "rankitem";  // names of rows; "rankitem1" to 3 have medals
    static constexpr auto TUTORIAL_STEP = "PREF_BATTLE_TUT", GUIDELINE_SHOWN = "ShardBattle";  // keys of the settings

    Ref<SceneObject> oldUI, newUI;
    Ref<SceneObject> leaderboardObj;  // all that belongs to the season
    Ref<Label> seasonTxt, countDownTimer, newTimer;
    Ref<RectTransform> rankBtnRect, newRankBtn, newLeaderboardBtn;  // what the tutorial points at
    Ref<SceneObject> SongShardTag, textShard, quickBattleDesc;
    std::vector<Ref<Label>> textPrizes;   // by place
    Ref<SceneObject> MusicNoteGuideline;  // its first child is the sheet
    // Of the older layout.
    Ref<rankings::SeasonList> loopList;
    Ref<SceneObject> loading, fbObj, dataObj;
    Ref<rankings::RankingBattleUser> userUI;

    // The controller's top list, with each band's reward above its first player.
    static rankings::SeasonList::Rows MakeRows();
    static bool useLogin();

    void QuickMatch();
    void CustomMatch();
    void OnBackMenu();
    void OnLeaderboardClicked();
    void ShowInfo();
    void OnClickMusicNoteGuideline(bool isOn);

    // For the home shell.
    void Navigate(const navigation::NavigateData& data);
    void CheckShowMusicNoteGuideline();
    void CheckShowOnboarding() {}

    void ResetStateForUpdateData() { calledFetchSeason = calledGetUserSeason = isLoading = false; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ModeMenuController>& t);

private:
    void ChooseLayout();
    void Listen();
    void ShowPrizes();
    void CheckSongShardAbtest();
    void EnterMatch(bool isCustom);
    void CheckAndShowRankingTut();
    Routine ShowRankingTut();

    // ModeMenuControllerSeason.cpp
    void InitData();
    void CallGetUserSeason();
    void CallFetchSeason();
    void CheckUserData();
    void ShowTimeLeft();
    void Reload();
    void OnPlayerDataSyncFinished(const app::Message&);
    void OnGetSeasonData(const app::Message& message);
    void OnGetTop100(const app::Message&);
    void OnUserRank(const app::Message&) { ResetStateForUpdateData(); }
    void OnUserSeason(const app::Message&);
    void GetUserSeasonReward(const app::Message& message);
    Ref<ListRow> MakeRow(const Shared<rankings::RankingBattleModeModel>& model);

    bool enableRanking = false, abtestNewUI = false, abtestRankIntro = false;
    bool firstCreated = false;
    bool lockClick = false;  // while the tutorial opens
    RoutineHandle checkShowTutorial;

    bool calledFetchSeason = false, calledGetUserSeason = false, isLoading = false;
    bool isSeasonKnown = false;  // a rank that is asked for earlier would be booked on the season before
    bool startTimer = false;
    double timer = 0;      // Time::Real up to which the time left is counted
    int64_t timeLeft = 0;  // milliseconds
};

}  // namespace battle
