/*
 * Builds the mission panel from the current quest pack and runs its two bubbles, one for the
 * rewards in the gift and one for the description of a mission. Refresh runs at the start and on
 * each UpdateQuest message; it uses the existing rows again and adds those that are lacking. The
 * info button of a row comes back here through showDesc, which leads to ShowTooltip. Each bubble
 * has its own sequence, which is killed before a new one starts, so that two runs don't pull at
 * the same object.
 */
#include "ui/home/quests/UGUI_Quest.h"

#include "app/MessageBus.h"
#include "config/ForcedMissions.h"
#include "devtools/DeveloperEntry.h"
#include "engine/motion/ObjectTweens.h"
#include "player/quests/QuestManager.h"
#include "player/quests/QuestRules.h"
#include "ui/home/quests/QuestInfoPopup.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/tutorials/hints/TutorialPopup.h"

namespace home {

using player::QuestManager;

REGISTER_COMPONENT(UGUI_Quest);
DEVELOPER_ENTRY("Quests/Missions", From::Home, [] {
    // The flag is set before InitQuest, so that the quests are set up with it already in force.
    config::areMissionsForced = true;
    QuestManager::Instance()->InitQuest();
    app::MessageBus::Announce({app::MessageBusType::SetSceneType, navigation::MergeSceneType::QUEST});
});

void UGUI_Quest::Describe(TypeBuilder<UGUI_Quest>& t) {
    using U = UGUI_Quest;
    t.Base<Component>();
    t.Fields<&U::rowTemplate, &U::transformListQuestItems, &U::indicators, &U::headerState, &U::tooltip, &U::arrow,
             &U::tooltipTxt, &U::widthContent, &U::screenBtn, &U::top, &U::rewardTemplate, &U::rewardContainer,
             &U::rewardTooltip>();
    t.Operations<&U::ButtonClaim, &U::ButtonInfo, &U::GiftBox_OnClick, &U::OnScreenClick>();
}

void UGUI_Quest::OnCreate() {
    app::MessageBus::Subscribe(app::MessageBusType::UpdateQuest, {this, &UGUI_Quest::OnUpdateQuest});
}

void UGUI_Quest::Refresh() {
    const auto pack = QuestManager::Instance()->ListPlayerQuests();
    // While missions are off or there is no pack, rows and header stay as they were.
    if (!QuestManager::IsOn() || !pack) return;
    const int count = int(pack->quests.size());
    // Rows are added but not removed, and each new one gets its showDesc once, here. When a pack
    // of 4 quests is followed by one of 3, the fourth row is only hidden.
    while (transformListQuestItems->ChildCount() < count)
        Instantiate(rowTemplate, transformListQuestItems)->showDesc = {this, &UGUI_Quest::ShowTooltip};
    for (int i = 0; i < transformListQuestItems->ChildCount(); ++i) {
        const auto row = transformListQuestItems->Child(i);
        row->SetActive(i < count);
        if (i < count) row->GetComponent<QuestItemView>()->Set(pack->quests[i]);
    }
    SetupHeader(*pack);
}

void UGUI_Quest::SetupHeader(const player::QuestPack& pack) {
    headerState->SetState(player::IsCompleted(pack) ? 2 : 0);
    // The lamps show how many missions are complete, not which: with 2 complete, lamps 0 and 1 are
    // lit, whatever the places of those missions in the list.
    for (int i = 0; i < std::ssize(indicators); ++i) indicators[i]->SetActive(i < player::NumCompleted(pack));
}

void UGUI_Quest::ButtonClaim() { QuestManager::Instance()->ClaimReward("mission"); }

void UGUI_Quest::ButtonInfo() { QuestInfoPopup::Show(); }

// ---- the gift

void UGUI_Quest::GiftBox_OnClick() {
    const auto pack = QuestManager::Instance()->ListPlayerQuests();
    if (!pack) return;
    // Quests whose reward has no quantity are left out. If nothing remains, ShowBubble returns
    // without opening anything.
    std::vector<player::QuestReward> rewards;
    for (const auto& quest : pack->quests)
        if (quest.rewards.quantity > 0) rewards.push_back(quest.rewards);
    ShowBubble(rewards);
}

void UGUI_Quest::ShowBubble(const std::vector<player::QuestReward>& rewards) {
    if (rewards.empty()) return;
    TournamentInfoRewardItemView::ShowAll(rewards, rewardTemplate, rewardContainer);
    sqBubble.Kill();
    rewardTooltip->SetActive(true);
    // A killed sequence leaves the scale wherever it stood, so growth has to start from zero
    // again.
    rewardTooltip->SetLocalScale(0.0f);
    sqBubble = Sequence(this).Append(ScaleTo(rewardTooltip, 1, 0.2f)).Wait(2).Append(ScaleTo(rewardTooltip, 0, 0.2f));
}

// ---- what a mission means

void UGUI_Quest::ShowTooltip(std::string content, Ref<RectTransform> rectObj) {
    sqTooltip.Kill();
    const auto bubble = tooltip->Object();
    // The bubble hangs under the button that asked only while it is being placed, so that the
    // offsets below count from that button. The holder is remembered to take it back afterwards.
    const auto holder = bubble->Parent();
    // An interrupted run may have left the bubble flat, so it gets its full scale before it is
    // measured and placed.
    bubble->SetLocalScale(1.0f);
    bubble->SetParent(rectObj->Object());
    bubble->SetActive(true);
    tooltipTxt->SetText(content);
    tooltip->SetSizeDelta(
        {widthContent, navigation::TutorialPopup::CalculateLineHeight(tooltipTxt, content, widthContent, 100)});
    // With the default width of 460 this is 460 × 0.5 × 0.9 = 207, a little inside the half width
    // of 230. The same amount is taken off the bubble's x below, which makes up for the arrow
    // standing off centre.
    const float arrowX = widthContent * 0.5f * 0.9f;
    arrow->SetAnchors(top);
    arrow->SetPivot(top);
    arrow->SetAnchoredPosition({arrowX, arrow->Height()});
    tooltip->SetAnchoredPosition({-0.8f * rectObj->Width() - arrowX, -(arrow->Height() + rectObj->Height())});
    bubble->SetParent(holder);
    bubble->SetLocalScale({1, 0, 1});
    // The screen button comes on only after the bubble has unfolded, so a tap on it can't cut the
    // unfolding short.
    sqTooltip = Sequence(this)
                    .Append(ScaleYTo(bubble, 1, 0.25f))
                    .Call(this, [this] { screenBtn->SetActive(true); })
                    .Wait(3)
                    .Append(ScaleYTo(bubble, 0, 0.25f))
                    .Call(this, &UGUI_Quest::HideTooltip);
}

void UGUI_Quest::OnScreenClick() {
    // Ends the wait of the running sequence as well; otherwise it would go on to fold and hide the
    // bubble a second time.
    sqTooltip.Kill();
    sqTooltip = Sequence(this).Append(ScaleYTo(tooltip->Object(), 0, 0.25f)).Call(this, &UGUI_Quest::HideTooltip);
}

void UGUI_Quest::HideTooltip() {
    if (tooltip) tooltip->Object()->SetActive(false);
    if (screenBtn) screenBtn->SetActive(false);
}

}  // namespace home
