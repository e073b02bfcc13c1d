/*
 * Runs two small popups: one pays out rubies when the player collects them, the other has nothing
 * but a way to close it. For the first, OnSet unpacks the data, OpenWeeklyReward stores the amount
 * and shows the matching picture, and OnClickCollect pays what was stored.
 */
#include "ui/home/quests/WeeklyReward.h"

#include "devtools/DeveloperEntry.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/LogActionService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace home {

REGISTER_COMPONENT(WeeklyReward);
REGISTER_COMPONENT(IntroQuests);

DEVELOPER_ENTRY("Quests/Reward of the week", From::Home, [] {
    (*navigation::SSSceneManager::m_Instance)
        ->PopUp("WeeklyReward", DataWeeklyReward{.rubyReward = 50, .type = WeeklyRewardType::skilled});
});
DEVELOPER_ENTRY("Quests/Introduction", From::Home,
                [] { (*navigation::SSSceneManager::m_Instance)->PopUp("IntroQuests"); });

void WeeklyReward::Describe(TypeBuilder<WeeklyReward>& t) {
    using W = WeeklyReward;
    t.Base<SSController>();
    t.Fields<&W::skilledSprite, &W::beginnerSprite, &W::lblRubyReward, &W::rubyReward>();
    t.Operations<&W::OnClickCollect, &W::ClosePopUp>();
}

void WeeklyReward::OnSet(const Value& data) {
    // Data of another kind changes nothing: the amount and the pictures stay as they were.
    if (const auto reward = data.Get<DataWeeklyReward>()) OpenWeeklyReward(reward->type, reward->rubyReward);
}

void WeeklyReward::OpenWeeklyReward(WeeklyRewardType type, int ruby) {
    rubyReward = ruby;
    // Cleared for each new reward; after an earlier payout on the same object, OnClickCollect
    // would otherwise refuse this one.
    isCollected = false;
    skilledSprite->SetActive(type == WeeklyRewardType::skilled);
    beginnerSprite->SetActive(type == WeeklyRewardType::beginner);
    lblRubyReward->SetText(Format("+{0}", ruby));
}

void WeeklyReward::OnClickCollect() {
    // The exchange sets the flag and returns its former value: the first tap gets false and goes
    // on, a second one before the popup has gone gets true and pays nothing.
    if (std::exchange(isCollected, true)) return;
    player::PlayerDataService::Instance()->AddRuby(rubyReward, false);
    ClosePopUp();
    player::LogActionService::Instance()->logRubyReceive(rubyReward, player::RubyReceiveType::From_Challenge);
}

void WeeklyReward::ClosePopUp() { navigation::SceneManager::Instance()->CloseScene(); }

void IntroQuests::Describe(TypeBuilder<IntroQuests>& t) {
    t.Base<SSController>();
    t.Operation<&IntroQuests::CloseScene>();
}

void IntroQuests::CloseScene() { navigation::SceneManager::Instance()->CloseScene(); }

}  // namespace home
