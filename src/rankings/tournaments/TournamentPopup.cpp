/*
 * Runs the tournament screen: it loads the reward tables and the ranking, shows milestones, own
 * row, list and countdown, and hands out two kinds of reward. Refresh leads through CheckRank to
 * InitUI, which rebuilds the page from the static ranking data and restarts the countdown. A
 * milestone's gift is granted and saved on the tap; the box that follows is display, with
 * idxReward naming the milestone while it is under way and -1 otherwise. The reward for the rank
 * is granted when the server's answer to the claim arrives.
 */
#include "rankings/tournaments/TournamentPopup.h"

#include "app/MessageBus.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Slider.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestRules.h"
#include "player/session/GlobalService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/tournaments/TournamentRewardPopup.h"
#include "rankings/tournaments/TournamentRows.h"
#include "rankings/tournaments/TournamentRules.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/lists/PinnedRow.h"

namespace rankings {

using app::MessageBus;
using app::MessageBusType;
using home::TournamentInfoRewardItemView;
using navigation::PopupID;
using navigation::SV_Root;
using player::GlobalService;

REGISTER_COMPONENT(TournamentPopup);

namespace {

constexpr float AnswerSeconds = 11;  // the ranking client has given up by then

void GrantAndSave(const std::vector<player::QuestReward>& rewards) {
    for (const auto& reward : rewards) player::Reward(reward, "tour");
    player::PlayerDataService::Instance()->ForceSave(true);
}

}  // namespace

void TournamentPopup::Milestone::Describe(TypeBuilder<Milestone>& t) {
    t.Fields<&Milestone::gift, &Milestone::threshold, &Milestone::preview>();
}

void TournamentPopup::Describe(TypeBuilder<TournamentPopup>& t) {
    using T = TournamentPopup;
    t.Base<SVView>();
    t.Fields<&T::textTime, &T::textMilestone, &T::list, &T::rewardItem, &T::milestones, &T::progress, &T::myRank,
             &T::rewardBg, &T::rewardObj, &T::getResultObj, &T::bubbleHolder, &T::page, &T::noConnection,
             &T::rewardAnim, &T::rewardBtn, &T::bubble>();
    t.Operations<&T::OnGiftClick, &T::TapOpenReward, &T::HideGetResult, &T::ShowInfoTournament, &T::Refresh>();
}

// ---- opening and closing

void TournamentPopup::OnEnable() {
    SVView::OnEnable();
    MessageBus::Subscribe(MessageBusType::CloseRewardTournament, {this, &TournamentPopup::OnRewardClosed});
}

void TournamentPopup::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::CloseRewardTournament, {this, &TournamentPopup::OnRewardClosed});
    // Leaving in the middle of the animation returns the box to its gift; the reward itself was
    // granted before the box moved.
    if (Playing() && rewardBg) PutBoxBack();
}

void TournamentPopup::OnSet(const Value&) {
    Object()->SetActive(true);  // an answer may come at once, and starts the countdown
    tournamentState = State::Unknown;
    isClaimOffered = false;
    getResultObj->SetActive(false);
    page->SetActive(false);
    Refresh();
}

void TournamentPopup::Refresh() {
    noConnection->SetActive(false);
    if (!rewards->empty()) return CheckRank();
    const auto scenes = navigation::SceneManager::Instance();
    scenes->SetLoadingVisible(true, AnswerSeconds, {this, [this] { noConnection->SetActive(true); }});
    const auto take = [this, scenes](const std::string& text) {
        if (const auto tables = TournamentResponseData::CreateFronJson(text))
            APIRankingController::Instance()->FilterRewardTournament(*tables);
        scenes->SetLoadingVisible(false);
        CheckRank();
    };
    APIRankingController::Instance()->GetRewardConfig({this, take});
}

void TournamentPopup::CheckRank() {
    const LoadingWait wait(AnswerSeconds);
    // A page that is already up stays as it is; the notice is for a screen with nothing on it.
    const auto fail = [this](const std::string&) { noConnection->SetActive(!page->IsActive()); };
    APIRankingController::Instance()->CheckCurRank(TournamentId(), wait.Then({this, &TournamentPopup::OnRankChecked}),
                                                   wait.Then({this, fail}));
}

// Without a new answer, what was known of the claim still holds.
void TournamentPopup::OnRankChecked(const std::string& text) {
    TakeTournamentAnswer(text);
    InitUI();
}

// A card may have moved on to the next tournament.
void TournamentPopup::OnRewardClosed(const app::Message&) {
    // Not while a box is under way: InitUI would redraw the gifts beneath it, and ShowReward does
    // that at the end anyway.
    if (page->IsActive() && idxReward < 0) InitUI();
}

void TournamentPopup::OnClose() {
    boxCor.Stop();
    // Closing during the animation opens the reward at once. ShowReward also sets idxReward to -1,
    // which leaves OnDisable nothing to put back.
    if (idxReward >= 0) ShowReward();
    SVView::OnClose();
    MessageBus::Announce({MessageBusType::UpdateHomeTournament});
}

void TournamentPopup::ShowInfoTournament() { SV_Root::Instance()->LoadPopup(PopupID::TournamentInfoPopup); }

// ---- what it shows

void TournamentPopup::InitUI() {
    page->SetActive(true);
    noConnection->SetActive(false);
    startTime = SavedTournamentTime(APIRankingController::TOUR_START_TIME).value_or(startTime);
    endTime = SavedTournamentTime(APIRankingController::TOUR_END_TIME).value_or(endTime);
    now = TournamentNow();
    tournamentState = now < startTime ? State::NotStarted : now >= endTime ? State::Ended : State::Running;
    ShowTime();
    ShowMilestones();
    // Must precede the list, because it writes the player's current name and id into ranks, from
    // which MakeRow builds the rows.
    ShowOwnRow();
    list->SetUp(int(ranks->size()), {this, &TournamentPopup::MakeRow});
    // Two rivals stay in sight above him.
    if (const int place = OwnTournamentPlace()) list->GoTo(std::max(place - 3, 0));
    // InitUI runs again on a new answer or a message, and a second routine would tick beside the
    // first.
    countdownCor.Stop();
    countdownCor = RunRoutine(CountDown());
    if (tournamentStatus >= 3 && !isRankRewardClaimed) ShowGetResult();
}

void TournamentPopup::ShowMilestones() {
    const auto& profile = OwnProfile();
    const auto& goals = *personalRewards;
    for (int i = 0; i < std::ssize(milestones); ++i) {
        const auto& [gift, threshold, preview] = milestones[i];
        gift->Object()->SetActive(i < std::ssize(goals));
        if (i >= std::ssize(goals)) continue;
        threshold->SetText(goals[i].totalStar);
        const bool isReached = profile.crownsTournament >= goals[i].totalStar;
        // 0 is not reached, 1 can be claimed, 2 is claimed; OnGiftClick relies on 1.
        // claimedPersonalReward is a count: at 2 the gifts 0 and 1 are claimed, and gift 2 can be
        // claimed once the crowns suffice.
        gift->SetStateWithoutTransition(!isReached ? 0 : i < profile.claimedPersonalReward ? 2 : 1);
        TournamentInfoRewardItemView::ShowAll(goals[i].reward, rewardItem, preview->FindChild("Content"));
    }
    progress->SetQuiet(MilestoneProgress(goals, profile.crownsTournament));
    textMilestone->SetText(Localization::Get("tournament.stars") + ToText(profile.crownsTournament));
}

void TournamentPopup::ShowOwnRow() {
    const int place = OwnTournamentPlace();
    myRank->Object()->SetActive(place > 0);
    if (place == 0) return;
    myRank->GetComponent<navigation::PinnedRow>()->index = place - 1;
    GlobalService::Instance()->tournamentRank = place;
    // A reference, so the changes land in the shared ranking and show in the list as well. Empty
    // profile values leave the entry as it was.
    auto& own = (*ranks)[place - 1];
    const auto& profile = OwnProfile();
    if (!profile.facebook_id.empty()) own.facebook_id = profile.facebook_id;
    if (const auto name = profile.tournamentUsername.value_or(""); !name.empty()) own.name = name;
    myRank->SetRankData(own, BandOf(place), place - 1, {this, &TournamentPopup::ShowBubble});
}

Ref<ListRow> TournamentPopup::MakeRow(int index) {
    if (size_t(index) >= ranks->size()) return nullptr;
    const auto row = list->NewRow("TournamentRank");
    row->GetComponent<TournamentRankItemView>()->SetRankData((*ranks)[index], BandOf(index + 1), index,
                                                             {this, &TournamentPopup::ShowBubble});
    return row;
}

void TournamentPopup::ShowTime() {
    textTime->SetText(tournamentState == State::NotStarted
                          ? Localization::Get(TOUR_START) + TimeLeftText(startTime - now)
                      : tournamentState == State::Running ? Localization::Get(TOUR_END) + TimeLeftText(endTime - now)
                                                          : Localization::Get("tournament.ended"));
}

// Ends after the tick that reaches endTime, whose ShowTime still writes the closing text. For a
// tournament that InitUI finds ended, the loop is not entered.
Routine TournamentPopup::CountDown() {
    while (tournamentState != State::Ended) {
        co_await RealSeconds(1);
        now = TournamentNow();
        if (tournamentState == State::NotStarted && now >= startTime) {
            tournamentState = State::Running;
        } else if (tournamentState == State::Running && now >= endTime) {
            tournamentState = State::Ended;
            ShowGetResult();
        }
        ShowTime();
    }
}

// ---- what a gift holds

void TournamentPopup::HidePreviews() {
    // The list of sequences is empty until a preview has been opened, and from then on as long as
    // milestones, so the index fits both.
    for (size_t i = 0; i < personalRewardAnimSeqs.size(); ++i) {
        if (!personalRewardAnimSeqs[i].IsPlaying()) continue;
        personalRewardAnimSeqs[i].Kill();
        ScaleTo(milestones[i].preview, 0, 0.2f);
    }
}

void TournamentPopup::OpenPersonalReward(int id) {
    if (size_t(id) >= milestones.size()) return;
    bubbleSeq.Kill();
    ScaleTo(bubble->Object(), 0, 0.2f);
    HidePreviews();
    const auto& preview = milestones[id].preview;
    // HidePreviews may just have started to shrink this same preview; that tween would work
    // against the one that opens it.
    KillTweens(preview);
    personalRewardAnimSeqs.resize(milestones.size());
    personalRewardAnimSeqs[id] =
        Sequence(this).Append(ScaleTo(preview, 1, 0.2f)).Wait(2).Append(ScaleTo(preview, 0, 0.2f));
}

// The bubble is measured in units of a screen 588 wide, and shown mirrored.
void TournamentPopup::ShowBubble(std::vector<player::QuestReward> shown, Vector3 position) {
    if (shown.empty()) return;
    HidePreviews();
    TournamentInfoRewardItemView::ShowAll(shown, rewardItem, bubbleHolder);
    const auto object = bubble->Object();
    const auto count = float(shown.size());
    // Three rewards give 74 * 3 + 20 + 4 = 246, one gives 94: the last term adds 2 for each reward
    // after the first.
    bubble->SetWidth(74 * count + 20 + (2 * count - 2));
    object->SetPosition(position);
    // Starts from the position just set and takes off 1.1 widths in x and a tenth of the height in
    // y, so it must follow both SetWidth and SetPosition.
    bubble->SetAnchoredPosition(bubble->AnchoredPosition() - Vector2(1.1f * bubble->Width(), 0.1f * bubble->Height()));
    bubbleSeq.Kill();
    KillTweens(object);
    object->SetLocalScale({0, 0, 1});
    bubbleSeq = Sequence(this)
                    .Append(ScaleTo(object, Vector3(-1, 1, 1), 0.2f))
                    .Wait(2)
                    .Append(ScaleTo(object, Vector3(0, 0, 1), 0.2f));
}

// ---- a milestone's gift

void TournamentPopup::OnGiftClick(int i) {
    milestones.at(i).gift->state() == 1 ? ButtonClaim_OnClick(i) : OpenPersonalReward(i);
}

void TournamentPopup::ButtonClaim_OnClick(int i) {
    auto& profile = OwnProfile();
    const auto& goals = *personalRewards;
    // The range check stands before the crowns, as goals[i] is read there; its cast also refuses a
    // negative i. While a box is under way a further claim is refused, since idxReward and
    // totalRewards serve one at a time.
    if (idxReward >= 0 || i < profile.claimedPersonalReward || size_t(i) >= std::min(goals.size(), milestones.size()) ||
        profile.crownsTournament < goals[i].totalStar)
        return;
    totalRewards.clear();
    // A claim takes the open gifts below it along: with 1 claimed and a tap on index 3, goals 1, 2
    // and 3 are merged and the count becomes 4.
    for (int goal = std::max(profile.claimedPersonalReward, 0); goal <= i; ++goal)
        MergeRewards(totalRewards, goals[goal].reward);
    // Raised before the forced save, so that one save covers the claim together with its rewards.
    profile.claimedPersonalReward = i + 1;
    GrantAndSave(totalRewards);
    idxReward = i;
    rewardBtn->interactable = false;
    boxCor = RunRoutine(BringBox());
}

Ref<SceneObject> TournamentPopup::BoxOf(int milestone) const {
    const auto gift = milestones[milestone].gift->Object();
    return gift->Child(gift->ChildCount() - BOX_ANIM_OFFSET);
}

Routine TournamentPopup::BringBox() {
    const auto box = BoxOf(idxReward);
    // The animator is off while the tweens drive the box; PutBoxBack turns it on again.
    box->GetComponent<Animator>()->SetEnabled(false);
    box->SetRotation(0);
    MoveTo(box, rewardObj->Position(), 0.65f);
    co_await ScaleTo(box, 1.55f, 0.65f);
    rewardBg->Object()->SetActive(true);
    co_await FadeTo(rewardBg, 1, 0.25f).From(0);
    box->SetActive(false);
    rewardObj->SetActive(true);
    // From here a tap may open the box; without one it opens by itself after a second.
    rewardBtn->interactable = true;
    co_await Seconds(1);
    co_await OpenBox();
}

void TournamentPopup::TapOpenReward() {
    if (idxReward < 0 || !rewardBtn->interactable) return;
    // BringBox may still be in its last wait and would open the box a second time.
    boxCor.Stop();
    boxCor = RunRoutine(OpenBox());
}

Routine TournamentPopup::OpenBox() {
    rewardBtn->interactable = false;
    rewardAnim->SetTrigger("open");
    co_await Seconds(1.2);
    co_await FadeTo(rewardBg, 0, 0.2f);
    ShowReward();
}

void TournamentPopup::ShowReward() {
    // Comes first, as it ends the claim by setting idxReward to -1. The gifts are then redrawn
    // with the new count, and the popup gets rank 0, since this reward is not for a rank.
    PutBoxBack();
    ShowMilestones();
    TournamentRewardPopup::Open(totalRewards, 0);
    if (navigation::SceneManager::Instance()->CurrentScene == navigation::Scenes::ResultUI)
        MessageBus::Announce({MessageBusType::HideTournamentCard});
}

void TournamentPopup::PutBoxBack() {
    if (idxReward < 0) return;
    // Reads the index and clears it in one step, so a second call, for example from OnDisable
    // after OnClose, returns above.
    const auto box = BoxOf(std::exchange(idxReward, -1));
    rewardBg->Object()->SetActive(false);
    rewardObj->SetActive(false);
    // Tweens still moving the box would overwrite the scale and position set below.
    KillTweens(box);
    box->SetLocalScale({0.55f, 0.55f, 1});
    box->GetComponent<RectTransform>()->SetAnchoredPosition({0, 0});
    box->GetComponent<Animator>()->SetEnabled(true);
    box->SetActive(true);
}

// ---- the reward for the rank

void TournamentPopup::ShowGetResult() {
    // Both InitUI and CountDown come here; the flag lets the first show the panel and the next
    // pass by. OnSet and HideGetResult clear it.
    if (std::exchange(isClaimOffered, true)) return;
    getResultObj->SetActive(true);
    KillTweens(getResultObj);
    ScaleTo(getResultObj, 1, 0.2f).From(0);
}

// The server pays once, so its answer is taken whatever has become of the screen.
void TournamentPopup::HideGetResult() {
    // Takes the offer back as it goes, so a double tap sends one claim.
    if (!std::exchange(isClaimOffered, false)) return;
    ScaleTo(getResultObj, 0, 0.2f).OnComplete(this, [this] { getResultObj->SetActive(false); });
    const auto client = APIRankingController::Instance();
    const LoadingWait wait(AnswerSeconds);
    client->ClaimReward(TournamentId(), wait.Then({client, [](const std::string& text) { TakeRankReward(text); }}),
                        wait.Then());
}

void TournamentPopup::TakeRankReward(const std::string& text) {
    const auto answer = ReadJson(text).value_or(Json());
    // Unreadable text has become an empty value and ends here as well. isRankRewardClaimed stays
    // as it was, so InitUI can offer the claim again.
    if (!answer["rank"].IsNumber()) return Log::Error("Tournament Api data error: the claim has no rank");
    isRankRewardClaimed = true;
    const int rank = answer["rank"].Int();
    if (rank < 1) {
        const navigation::MessagePopup::MessagePopupData nothing{.type = navigation::MessagePopupType::Ok,
                                                                 .title = Localization::Get("325"),
                                                                 .content = Localization::Get("1174")};
        return SV_Root::Instance()->LoadPopup(PopupID::MessagePopup, nothing);
    }
    auto won =
        ReadRecord<std::vector<player::QuestReward>>(answer["reward"]).value_or(std::vector<player::QuestReward>());
    // Done before the grant, so that what is granted, kept for the session and shown is one and
    // the same list.
    DropUnusableRewards(won);
    GrantAndSave(won);
    GlobalService::Instance()->tournamentReward = won;
    GlobalService::Instance()->tournamentRank = rank;
    Settings::SetText(APIRankingController::OLD_TOUR_NAME, TournamentName());  // the next one has not begun yet
    TournamentRewardPopup::Open(won, rank);
}

}  // namespace rankings
