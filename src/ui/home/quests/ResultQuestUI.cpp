/*
 * Slides a note with the progress of the missions into view and takes it away again without help.
 * OnAfterShow starts Transition, which moves the sliders towards the current progress, calls
 * Refresh for the exact values, waits two seconds and calls Leave; Leave slides the note out,
 * announces DoneShowQuestPopup and closes the view. Both work through the one sequence seq and
 * kill it first, so the arrival and the departure never run against each other.
 */
#include "ui/home/quests/ResultQuestUI.h"

#include "app/MessageBus.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/ElementTweens.h"
#include "player/quests/QuestManager.h"
#include "player/quests/QuestRules.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace home {

using player::QuestManager;

namespace {
constexpr float BannerHeight = 0;  // the game shows no banners
}

REGISTER_COMPONENT(ResultQuestUI);

void ResultQuestUI::Describe(TypeBuilder<ResultQuestUI>& t) {
    using R = ResultQuestUI;
    t.Base<SVView>();
    t.Fields<&R::missionProgresses, &R::missionNames, &R::buttonClaim, &R::rectTransform>();
    t.Operations<&R::Transition, &R::ButtonClaim>();
}

void ResultQuestUI::OnCreate() {
    // Each handler captures its own slider, because the callback passes only the new value.
    for (const auto& slider : missionProgresses)
        slider->OnChanged.Add(this, [slider](float) { MissionProgress_OnValueChanged(slider); });
    app::MessageBus::Subscribe(app::MessageBusType::UpdateQuestPack, {this, &ResultQuestUI::OnQuestPackUpdated});
}

void ResultQuestUI::OnSet(const Value& data) {
    SVView::OnSet(data);
    rectTransform->SetAnchoredPosition({0, BannerHeight});
}

void ResultQuestUI::OnAfterShow() {
    SVView::OnAfterShow();
    Transition();
}

void ResultQuestUI::Refresh() {
    const auto pack = QuestManager::Instance()->ListPlayerQuests();
    if (!pack) return;
    // Quests beyond the last slider are not shown, and sliders beyond the last quest keep what
    // they had. The labels are not counted here, so missionNames needs one for each slider in use.
    for (size_t i = 0; i < std::min(pack->quests.size(), missionProgresses.size()); ++i) {
        missionProgresses[i]->Set(player::GetProgress(pack->quests[i]));
        missionNames[i]->SetText(player::GetName(pack->quests[i], false));
    }
    buttonClaim->SetActive(player::IsCompleted(*pack));
}

void ResultQuestUI::Transition() {
    const auto pack = QuestManager::Instance()->ListPlayerQuests();
    QuestManager::Instance()->isChanged = false;
    seq.Kill();
    seq =
        Sequence(this).Append(PivotTo(rectTransform, {0.5f, 1}, 0.5f)).Join(MoveAnchoredYTo(rectTransform, -20, 0.5f));
    for (size_t i = 0; pack && i < std::min(pack->quests.size(), missionProgresses.size()); ++i) {
        const float progress = player::GetProgress(pack->quests[i]);
        missionNames[i]->SetText(player::GetName(pack->quests[i], false));
        // A slider is not run backwards: one that stands at 0.8 while the new progress is 0.2
        // fills up to 1, and the Refresh after it puts it at 0.2. The sliders start together at
        // 0.5 seconds, when the note has arrived.
        seq.Insert(0.5f, SlideTo(missionProgresses[i], progress < missionProgresses[i]->Value() ? 1 : progress, 0.5f));
    }
    seq.Call(this, &ResultQuestUI::Refresh).Wait(2).Call(this, [this] { Leave(0.5f); });
}

void ResultQuestUI::Leave(float seconds) {
    seq.Kill();
    seq = Sequence(this)
              .Append(PivotTo(rectTransform, {0.5f, 0}, seconds))
              .Join(MoveAnchoredYTo(rectTransform, BannerHeight, 0.5f))
              .Call(this, [this] {
                  app::MessageBus::Announce({app::MessageBusType::DoneShowQuestPopup});
                  OnClose();
              });
}

void ResultQuestUI::OnBeginDrag(const PointerEvent& event) {
    if (event.now.screen.y <= event.press.screen.y) return;
    Leave(0.3f);
    // Leave has killed the sequence that would have called Refresh, so it is called here;
    // otherwise a drag during the filling would leave the sliders halfway.
    Refresh();
}

void ResultQuestUI::MissionProgress_OnValueChanged(const Ref<Slider>& slider) {
    const bool isFull = slider->Value() == 1;
    // The complete look follows the value both ways, while the effect is optional and plays only
    // when a change lands on exactly 1.
    slider->Object()->FindChild("Fill Area/CompleteProgress")->SetActive(isFull);
    if (const auto effect = slider->Object()->FindChild("Effect"); effect && isFull)
        effect->GetComponent<ParticleSystem>()->Play(true);
}

void ResultQuestUI::ButtonClaim() {
    const Ref<navigation::SSSceneManager> stack = *navigation::SSSceneManager::m_Instance;
    const bool isAfterSong = stack->IsSceneActive("GamePlayOnline") || stack->IsSceneActive("ResultUI");
    QuestManager::Instance()->ClaimReward(isAfterSong ? "result" : "home");
    // Hidden at once, without waiting for the claim to be reported back; the next Refresh decides
    // again whether it is shown.
    buttonClaim->SetActive(false);
}

}  // namespace home
