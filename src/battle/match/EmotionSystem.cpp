/*
 * Picks, shows and times the emoticons of one badge. Chosen ones come straight to ShowEmotion;
 * Tick adds those for leading or trailing once enough time has run up. Either way StartShowEmotion
 * starts the display clock, and Tick2 hides the animator after ShowTime. UpdateSid has to supply
 * player and rank, as Tick goes by them.
 */
#include "battle/match/EmotionSystem.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "config/ABTestManager.h"
#include "config/remote/AbTestRecords.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"

namespace battle {

void EmotionSystem::ShowEmotion(EmotionType type, bool isPass) {
    struct Kind {
        const char *trigger, *logged;
    };
    // Indexed by EmotionType, so the rows must keep its order: Comon is 2 and finds COMON_ID with
    // "comeon".
    static constexpr Kind kinds[] = {{CRY_ID, "sad"}, {SMILE_ID, "happy"}, {COMON_ID, "comeon"}, {ANGRY_ID, "angry"}};

    const auto& animator = emotionGfxComp.animator;
    if (!config::ABTestManager::Instance()->ABTestNextEvolution().isUsingEmoticon)
        return animator->Object()->SetActive(false);
    StartShowEmotion();
    if (const auto index = std::size_t(type); index < std::size(kinds)) {
        // Of two in one frame the later one shows.
        for (const auto& kind : kinds) animator->ResetTrigger(kind.trigger);
        animator->SetTrigger(kinds[index].trigger);
        analytics::AnalyticsHelper::LogEmoSent(kinds[index].logged);
    }
    if (isPass) emotionComp.CurrentPassCooldown = emotionComp.PassCooldown;
}

void EmotionSystem::StartShowEmotion() {
    emotionGfxComp.animator->Object()->SetActive(true);
    isShow = true;
    // A new emoticon gets the full two seconds, even if one is showing.
    CurrentShowTime = 0;
}

void EmotionSystem::ShowDieEmotion() {
    ShowEmotion(Random::Float(0, 1) <= 0.5f ? EmotionType::Angry : EmotionType::Cry, true);
}

void EmotionSystem::UpdateSid(const std::string& Sid, int rank) {
    Rank = rank;
    // The exchange returns the old id: the timer starts anew for another player, but runs on when
    // just the rank changes.
    if (std::exchange(emotionComp.CurrentSid, Sid) != Sid) emotionComp.RankTimer = 0;
}

void EmotionSystem::Tick(float dt) {
    auto& e = emotionComp;
    for (float* cooldown : {&e.CurrentFirstPlaceCD, &e.CurrentPassCooldown, &e.CurrentNotFirstPlaceCD})
        if (*cooldown > 0) *cooldown -= dt;

    const bool leads = Rank == 1;
    // A threshold of 0 turns the automatic emoticon off, as a timer at 0 has already reached it.
    const float due = leads ? e.TimeInFirstPlace : e.TimeNotInFirstPlace;
    float& cooldown = leads ? e.CurrentFirstPlaceCD : e.CurrentNotFirstPlaceCD;
    // One that fell due during its cooldown stays away until the badge has another player or another threshold.
    if (e.RankTimer >= due) return;
    e.RankTimer += dt;
    // With a threshold of 5, a timer at 4.9 and a dt of 0.2 reach 5.1, so it falls due. If the
    // cooldown still runs, the timer stays at 5.1 and the check above stops the following ticks.
    if (e.RankTimer < due || cooldown > 0) return;
    ShowEmotion(leads ? EmotionType::Laughing : EmotionType::Comon, false);
    cooldown = leads ? e.FirstPlaceCooldown : e.NotFirstPlaceCooldown;
    e.RankTimer = 0;
}

void EmotionSystem::Tick2(float dt) {
    if (!isShow) return;
    CurrentShowTime += dt;
    if (CurrentShowTime < ShowTime) return;
    emotionGfxComp.animator->Object()->SetActive(false);
    isShow = false;
}

void Emotes::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::StopAllEmotes, {this, &Emotes::HideAllEmotes});
}

void Emotes::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::StopAllEmotes, {this, &Emotes::HideAllEmotes});
}

void EmotionComponent::Describe(TypeBuilder<EmotionComponent>& t) {
    using E = EmotionComponent;
    // Settings only; the running timers and the id are not described.
    t.Fields<&E::PassCooldown, &E::FirstPlaceCooldown, &E::NotFirstPlaceCooldown, &E::TimeInFirstPlace,
             &E::TimeNotInFirstPlace>();
}

void EmotionGFXComponent::Describe(TypeBuilder<EmotionGFXComponent>& t) { t.Field<&EmotionGFXComponent::animator>(); }

void Emotes::Describe(TypeBuilder<Emotes>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(Emotes);

}  // namespace battle
