/*
 * Follows score, stars and perfect hits during a run and raises OnQuestCompleted the first time
 * one of them reaches what the current quest still asks for. The set-up of the game copies the
 * quest and works out remainValue; after that the three other handlers hand their totals to Check,
 * which compares them with that copy. Until a quest has been prepared, Check returns at once, so
 * events that come earlier do no harm.
 */
#include "gameplay/effects/hud/DailyQuestReporter.h"

#include "app/kit/CorHelpers.h"
#include "config/tables/ConfigDailyQuest.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/core/IncreaseScoreInGame.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/StarCrownManager.h"
#include "player/PlayModes.h"
#include "player/quests/DailyQuestModel.h"
#include "player/quests/DailyQuestService.h"
#include "player/session/GlobalService.h"

namespace gameplay {

using config::DAILYQUEST_PARAM;
using player::DailyQuestService;
using player::DailyQuestStatus;

// One list serves both directions, so whatever enabling adds, disabling removes. GamePlayCore may
// be absent; then only the set-up goes unheard.
void DailyQuestReporter::Listen(bool on) {
    const auto hear = [&](auto& event, auto method) { on ? event.AddOnce(this, method) : event.Remove(this, method); };
    if (const auto core = GamePlayCore::Instance()) hear(core->OnGameSetUp, &DailyQuestReporter::OnGameSetUp);
    hear(IncreaseScoreInGame::OnScoreChange, &DailyQuestReporter::OnScoreChange);
    hear(StarCrownManager::onStarChange, &DailyQuestReporter::OnStarChange);
    hear(NoteHitPrecisionLogic::OnTileHit_PointerDown, &DailyQuestReporter::OnTileHit);
}

// The session's count goes up at each set-up in whatever mode, so it stands before the returns.
void DailyQuestReporter::OnGameSetUp() {
    ++*DailyQuestService::songPlayedEachSession;
    if (player::GlobalService::Instance()->PlayMode() != player::GAME_PLAY_MODE::DAILY_QUEST) return;
    const auto day = DailyQuestService::Instance()->GetDailyQuest();
    if (day && !day->quest_data.empty() && day->status != DailyQuestStatus::Finished) PrepareQuest();
}

void DailyQuestReporter::PrepareQuest() {
    currentQuest = DailyQuestService::Instance()->GetCurrentQuest();
    const auto questData = currentQuest ? currentQuest->Row() : nullptr;
    if (!questData) return currentQuest.reset();
    // A quest that adds up needs only the rest: with paramValue 50 and value 30, remainValue is
    // 20. In other quests this run has to reach the full 50.
    const bool isAddedUp = questData->GetTypeParam() == config::TYPEPARAM::ADD;
    remainValue = questData->paramValue - (isAddedUp ? currentQuest->value : 0);
    Show(questCompletedAnim, false);
    hasCompleted = false;
}

void DailyQuestReporter::OnScoreChange(int score) { Check(score, DAILYQUEST_PARAM::SCORE); }

void DailyQuestReporter::OnStarChange(int star, bool manualPlay) {
    if (!manualPlay) return;
    Check(star, DAILYQUEST_PARAM::STAR_SONG);
    Check(star, DAILYQUEST_PARAM::PLAY_SONG_STAR);
}

void DailyQuestReporter::OnTileHit(const OnTileHit_PointerDownArgs& args) {
    // Check keeps no sum, so it gets the counter and not a single hit.
    if (args.Hit == HitPrecision::PERFECT) Check(Counter::perfect, DAILYQUEST_PARAM::HIT_PERFECT);
}

void DailyQuestReporter::Check(int value, DAILYQUEST_PARAM kind) {
    if (hasCompleted || !currentQuest || value < remainValue || currentQuest->status != DailyQuestStatus::Running ||
        !currentQuest->Measures(kind))
        return;
    // Set before the event is raised, so that a listener that causes another change cannot
    // complete the quest twice.
    hasCompleted = true;
    if (questCompletedAnim) RunRoutine(ShowCompleted());
    OnQuestCompleted.Raise(*currentQuest);
}

Routine DailyQuestReporter::ShowCompleted() {
    co_await Seconds(0.5);
    // Looked up after the wait, so what counts is which effects are active at that moment. Once
    // isLowered is set it stays so, and later completions do not lower the object by another 100.
    const bool isCovered =
        std::ranges::any_of(activeEffects, [](const auto& effect) { return effect && effect->IsActiveInScene(); });
    if (isCovered && !std::exchange(isLowered, true))
        app::CorHelpers::SetLocalY(questCompletedAnim, questCompletedAnim->LocalPosition().y - 100);
    questCompletedAnim->SetActive(true);
}

void DailyQuestReporter::Describe(TypeBuilder<DailyQuestReporter>& t) {
    t.Base<Component>();
    t.Fields<&DailyQuestReporter::questCompletedAnim, &DailyQuestReporter::activeEffects>();
}
REGISTER_COMPONENT(DailyQuestReporter);

}  // namespace gameplay
