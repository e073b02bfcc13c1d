/*
 * Builds the scrolling list of journey marks from the configured milestones and the player's
 * level, and drives the tab's notification dot. Signals of waiting or granted gifts rebuild the
 * list and jump to the next mark, while opening the tab keeps the position and glides there. The
 * marks are computed afresh from the model on each rebuild, so nothing here has to be kept in step
 * with it. The reward service turns taps into grants, and the popup opens on the signal that
 * follows.
 */
#include "ui/home/journey/UGUI_LevelJourney.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "ui/home/journey/LevelJourneyMark.h"
#include "ui/home/journey/LevelJourneyRewardPopup.h"
#include "ui/home/journey/LevelTutorialSystem.h"

namespace home {

REGISTER_COMPONENT(UGUI_LevelJourney);
REGISTER_COMPONENT(LevelJourneyBotButton);

namespace {

std::vector<config::PlayerLevelRewardMilestone> JourneyMilestones() {
    // Works on a copy, so the configuration keeps its empty milestones. Leaving them out here lets
    // the code below take the first reward without a check, and keeps the marks and the search for
    // the next one on the same list.
    auto milestones = app::Singleton::FeatureConfig()->PlayerLevelConfig.Config().RewardMilestones;
    std::erase_if(milestones, [](const auto& milestone) { return milestone.Rewards.empty(); });
    return milestones;
}

}  // namespace

void UGUI_LevelJourney::Describe(TypeBuilder<UGUI_LevelJourney>& t) {
    using J = UGUI_LevelJourney;
    t.Base<Component>();
    t.Fields<&J::_scroller, &J::_rewardPopup, &J::_background, &J::_backgroundTravel>();
    t.InjectOptional<&J::_rewardService>();
    t.InjectOptional<&J::_model>();
    t.InjectOptional<&J::_levelService>();
    t.InjectOptional<&J::_rewardAssetConfig>();
    t.InjectOptional<&J::_tutorialSystem>();
    t.ConstructOptional<&J::Construct>();
    t.Operation<&J::OnOpen>();
}

void UGUI_LevelJourney::Construct(const Ref<app::SignalBus>& signalBus) {
    if (!signalBus || !_model) return;
    signalBus->Subscribe<player::LevelRewardCachedSignal>({this, [this](const auto&) { Refresh(); }});
    signalBus->Subscribe<player::JourneyGrantedRewardSignal>(
        {this, [this](const player::JourneyGrantedRewardSignal& signal) {
             // The marks are brought up to date before the popup opens over them.
             Refresh();
             _rewardPopup->Show(signal.RewardItems);
         }});
}

void UGUI_LevelJourney::OnStart() {
    _scroller->scrollRect->OnScrolled.Add(
        this, [this](Vector2 position) { _background->SetAnchoredPosition({0, -_backgroundTravel * position.y}); });
    // The listener above is added first, so the background can follow the jump that this makes.
    Refresh();
}

void UGUI_LevelJourney::OnOpen() {
    if (!_rewardService) return;
    _rewardService->ValidateMilestoneReward();
    // Keeps the old position, so that the glide in OnOpenAsync starts from where the player left
    // the list.
    ShowMarks(true);  // songs have been played since
    RunRoutine(OnOpenAsync());
}

Routine UGUI_LevelJourney::OnOpenAsync() {
    co_await NextFrame();
    GoToNextMark(0.75f);
    co_await NextFrame();
    // Asked on each opening; LevelTutorialSystem itself decides, and refuses once its key is
    // stored or while the level is 0.
    if (_tutorialSystem) _tutorialSystem->CheckAndPlayTutorial(LevelJourneyTutorialType::JourneyRewardOnboard);
}

void UGUI_LevelJourney::Refresh() {
    ShowMarks(false);
    GoToNextMark(0);
}

void UGUI_LevelJourney::ShowMarks(bool keepPosition) const {
    if (_model) _scroller->SetData(GetJourneyMarkDataList(), keepPosition);
}

void UGUI_LevelJourney::GoToNextMark(float seconds) const {
    const auto& cells = _scroller->Data();
    // Cells are only set while there is a model, so this check also protects NextMarkLevel, which
    // reads the model without testing it.
    if (cells.empty()) return;
    const auto next = std::ranges::find(
        cells, NextMarkLevel(), [](const auto& cell) { return cell.template As<LevelJourneyMarkData>()->Level; });
    const float height = _scroller->scroller->heights(0);
    // When all milestones are reached no cell matches and the list goes to index 0, which is the
    // last milestone because the cells are reversed.
    _scroller->scroller->GoTo(next == cells.end() ? 0 : int(next - cells.begin()), 0.75f * height, seconds);
}

// ---- the marks

int UGUI_LevelJourney::NextMarkLevel() const {
    // Takes the first match in the order of the configuration, so that order has to rise for this
    // to be the nearest milestone. The result is 0 when none is left.
    for (const auto& milestone : JourneyMilestones())
        if (milestone.Level > _model->GetPlayerLevel()) return milestone.Level;
    return 0;
}

uint32_t UGUI_LevelJourney::ExpBetween(int fromLevel, int toLevel) const {
    constexpr int HighestLevel = 100'000;  // of a table that anybody could mean
    uint32_t sum = 0;
    // Adds the cost of each level after fromLevel up to and including toLevel: from 1 to 3 it is
    // the cost of 2 plus that of 3. If toLevel isn't above fromLevel the sum is 0. The cap bounds
    // the loop when a configured level is huge.
    for (int level = fromLevel + 1; level <= std::min(toLevel, HighestLevel); ++level)
        sum += _levelService->GetLevelExpThreshhold(level);
    return sum;
}

JourneyMarkRewardState UGUI_LevelJourney::GetMarkState(int markLevel) const {
    using enum JourneyMarkRewardState;
    // The level is compared first, so a mark above the player's level is locked whatever the model
    // has stored for it.
    if (_model->GetPlayerLevel() < markLevel) return Locked;
    if (_model->IsClaimed(markLevel)) return Claimed;
    if (!_model->IsCached(markLevel)) return Locked;
    // The one that began to wait last, of those that have a mark to tap.
    const auto marks = JourneyMilestones();
    const auto& waiting = _model->GetMilestoneRewardsCached();
    // Searches from the end and passes over levels without a mark. If 3, 5 and 8 wait but 8 has no
    // rewards, 5 is ReadyToClaim and 3 is Unclaimed. The level asked for waits and has a mark
    // itself, so the search finds one; a caller must pass only levels from JourneyMilestones.
    const auto last = std::find_if(waiting.rbegin(), waiting.rend(), [&](uint32_t level) {
        return std::ranges::count(marks, int(level), &config::PlayerLevelRewardMilestone::Level) > 0;
    });
    return *last == uint32_t(markLevel) ? ReadyToClaim : Unclaimed;
}

navigation::ScrollerController::Cells UGUI_LevelJourney::GetJourneyMarkDataList() const {
    navigation::ScrollerController::Cells cells;
    const int level = _model->GetPlayerLevel(), next = NextMarkLevel();
    for (const auto& milestone : JourneyMilestones()) {
        const auto& reward = milestone.Rewards.front();
        const auto mark = MakeShared<LevelJourneyMarkData>();
        mark->Type = navigation::TypeCell::LevelJourneyMark;
        mark->Level = milestone.Level;
        mark->TotalExpRequirement = static_cast<int>(ExpBetween(0, milestone.Level));
        mark->Amount = reward.RewardAmount;
        // Taken before the list is reversed, so index 0 is the first milestone although it ends up
        // last in the list.
        mark->MarkIndex = static_cast<int>(cells.size());
        // The added 1 keeps the divisor above zero when the levels cost nothing, and the test
        // below catches the one sum that would wrap round to 0. With 50 experience and costs of
        // 100 and 149 the way is 250 and the progress 0.2. Marks other than the next one are
        // simply full or empty.
        const uint32_t way = 1 + ExpBetween(level, milestone.Level);
        mark->MarkProgress = milestone.Level == next && way != 0 ? float(_model->GetCurrentExp()) / float(way)
                                                                 : float(level >= milestone.Level);
        mark->MarkProgressValue = static_cast<int>(_model->GetAccumulatedExp());
        mark->RewardState = GetMarkState(milestone.Level);
        if (_rewardAssetConfig) mark->Icon = _rewardAssetConfig->GetRewardItemIcon(reward.RewardType);
        cells.push_back(mark);
    }
    // Puts the highest milestone at the top, so the journey climbs from the bottom of the list.
    std::ranges::reverse(cells);
    return cells;
}

// ---- the tab's button

void LevelJourneyBotButton::Describe(TypeBuilder<LevelJourneyBotButton>& t) {
    t.Base<Component>();
    t.Field<&LevelJourneyBotButton::_notificationDot>();
    t.ConstructOptional<&LevelJourneyBotButton::Construct>();
}

void LevelJourneyBotButton::Construct(const Ref<player::PlayerLevelModel>& model,
                                      const Ref<app::SignalBus>& signalBus) {
    _model = model;
    // Without a model there is nothing to show, so the button doesn't subscribe at all.
    if (!_model) return;
    // Generic in its argument, so that one lambda serves both signals and the message; the dot
    // depends on the model, not on what they carry.
    const auto refresh = [this](const auto&) { Refresh(); };
    signalBus->Subscribe<player::PlayerLevelChangedSignal>({this, refresh});
    signalBus->Subscribe<player::JourneyGrantedRewardSignal>({this, refresh});
    app::MessageBus::Subscribe(app::MessageBusType::SetSceneType, {this, refresh});
}

void LevelJourneyBotButton::Refresh() {
    // The dot stays lit while at least one milestone waits, and goes out when a grant has emptied
    // the list.
    Show(_notificationDot, _model && !_model->GetMilestoneRewardsCached().empty());
}

}  // namespace home
