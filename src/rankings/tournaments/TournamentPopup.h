// The tournament's screen: the time that is left, three gifts for the player's stars, the ranking with his own row
// pinned below it, and once it is over the claim of his rank's reward. Rewards are granted and saved before they are
// shown. Its statics are what is known of the tournament while the game runs; they are never saved.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Static.h"
#include "engine/motion/Sequence.h"
#include "rankings/tournaments/TournamentRecords.h"
#include "ui/navigation/viewstack/SVView.h"

namespace app {
struct Message;
}
namespace engine {
class Animator;
class Button;
class Label;
class ListRow;
class ListView;
class Slider;
}  // namespace engine
namespace home {
class TournamentInfoRewardItemView;
}
namespace navigation {
class VisualState;
}

namespace rankings {

class TournamentRankItemView;

class TournamentPopup : public navigation::SVView {
public:
    static inline Static<std::vector<TournamentPlayerRank>> ranks;
    static inline Static<std::vector<TournamentReward>> rewards;
    static inline Static<std::vector<TournamentPersonalReward>> personalRewards;
    static inline Static<int> tournamentStatus;
    static inline Static<bool> isRankRewardClaimed;
    static inline Static<bool> showTourPopup;
    static inline Static<bool> callUpdateScore;      // a gain has been posted since the last result
    static inline Static<bool> needCheckTournament;  // the cloud's profile has brought another player

    struct Milestone {
        Ref<navigation::VisualState> gift;  // ahead, reached, claimed; its box is its last child but one
        Ref<Label> threshold;
        Ref<SceneObject> preview;  // with a child "Content"
        static void Describe(TypeBuilder<Milestone>& t);
    };

    void OnGiftClick(int i);  // claims a gift that is reached, and previews any other
    void ButtonClaim_OnClick(int i);
    void OpenPersonalReward(int id);
    void TapOpenReward();
    void HideGetResult();
    void ShowInfoTournament();
    void ShowBubble(std::vector<player::QuestReward> shown, Vector3 position);
    void Refresh();

    void OnSet(const Value& data) override;
    void OnClose() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<TournamentPopup>& t);

private:
    enum class State { Unknown = -1, NotStarted = 0, Running = 1, Ended = 2 };
    static constexpr auto TOUR_START = "tournament.starts", TOUR_END = "tournament.ends";  // keys of texts
    static constexpr int BOX_ANIM_OFFSET = 2;

    void CheckRank();
    void OnRankChecked(const std::string& text);
    void OnRewardClosed(const app::Message&);
    void InitUI();
    void ShowMilestones();
    void ShowOwnRow();
    Ref<ListRow> MakeRow(int index);
    void ShowTime();
    Routine CountDown();
    void HidePreviews();
    Ref<SceneObject> BoxOf(int milestone) const;
    Routine BringBox();
    Routine OpenBox();
    void ShowReward();
    void PutBoxBack();
    void ShowGetResult();
    static void TakeRankReward(const std::string& text);

    Ref<Label> textTime, textMilestone;
    Ref<ListView> list;
    Ref<home::TournamentInfoRewardItemView> rewardItem;
    std::vector<Milestone> milestones;
    Ref<Slider> progress;
    Ref<TournamentRankItemView> myRank;
    Ref<CanvasGroup> rewardBg;
    Ref<SceneObject> rewardObj, getResultObj, bubbleHolder;
    Ref<SceneObject> page, noConnection;
    Ref<Animator> rewardAnim;
    Ref<Button> rewardBtn;
    Ref<RectTransform> bubble;

    State tournamentState = State::Unknown;
    DateTime startTime, endTime, now;
    RoutineHandle countdownCor, boxCor;
    int idxReward = -1;  // the milestone whose box is on its way
    bool isClaimOffered = false;
    std::vector<player::QuestReward> totalRewards;
    std::vector<Sequence> personalRewardAnimSeqs;
    Sequence bubbleSeq;
};

}  // namespace rankings
