/*
 * Shows the daily gifts as cells in a row and lets the player take the next one. OnSet first has
 * the profile bring its daily state up to date, then ShowDays reads that state together with the
 * reward table and sets the claim button and each gift's cell. Claim records the next day in the
 * profile and draws again through ShowDays. No progress is kept in the popup itself, so the
 * profile must be changed before ShowDays runs.
 */
#include "ui/home/legacy/DailyRewardPopUp.h"

#include "config/ConfigManager.h"
#include "config/tables/RewardTables.h"
#include "devtools/DeveloperEntry.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Assets.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/texts/Caption.h"

namespace home {

using player::PlayerDataService;

REGISTER_COMPONENT(DailyRewardPopUp);

DEVELOPER_ENTRY("Older menus/Daily reward", From::Home,
                [] { navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::DailyRewardPopUp); });

void DailyRewardPopUp::Describe(TypeBuilder<DailyRewardPopUp>& t) {
    using D = DailyRewardPopUp;
    t.Base<SVView>();
    t.Fields<&D::days, &D::dayTemplate, &D::claim>();
    t.Operation<&D::Claim>();
}

void DailyRewardPopUp::OnSet(const Value&) {
    PlayerDataService::Instance()->ResetDailyRewardState();
    ShowDays();
}

void DailyRewardPopUp::ShowDays() {
    const auto table = config::ConfigManager::Instance()->config_daily_reward;
    const auto taken = *PlayerDataService::Instance()->GetUserDailyReward();
    // A gift is due only with a table loaded, nothing claimed yet for now and the loop flag unset.
    // Without a table the button still goes to "Off" before the early return below.
    const bool isDue = table && !taken.claimed && !taken.loop;
    claim->interactable = isDue;
    claim->GetComponent<navigation::VisualState>()->SetState(isDue ? "On" : "Off");
    if (!table) return;
    int place = 0;
    for (const auto& gift : table->GetTotalReward()) {
        // Cells are reused: a new one is made only when the gifts outnumber the children, so
        // drawing again after a claim adds none. The new cell has to become the last child, since
        // it is fetched by place right after.
        if (place == days->ChildCount()) Instantiate(dayTemplate, days);
        const auto cell = days->Child(place++);
        const auto caption = cell->GetComponent<navigation::Caption>();
        const int amount = gift->coin > 0 ? gift->coin : gift->diamond;
        // Coins win over diamonds. A gift with coin 50 shows the coin and "×50", one with coin 0
        // and diamond 5 shows the diamond and "×5", and one with neither shows the gift picture
        // with no number.
        caption->SetSprite(Assets::Load<Sprite>(gift->coin > 0 ? "ui/coin" : amount > 0 ? "ui/diamond" : "ui/gift"));
        caption->SetText(amount > 0 ? "×" + ToText(amount) : "");
        const bool isTaken = taken.loop || gift->day <= taken.currentClaimed;
        // With currentClaimed at 3 and a gift due, days 1 to 3 are "Taken", day 4 is "Today" and
        // the rest are "Ahead". Once the claim is made isDue is false, so no cell is "Today".
        const bool isToday = isDue && gift->day == taken.currentClaimed + 1;
        cell->GetComponent<navigation::VisualState>()->SetState(isTaken ? "Taken" : isToday ? "Today" : "Ahead");
    }
}

void DailyRewardPopUp::Claim() {
    const auto profile = PlayerDataService::Instance();
    profile->UpdateDayClaimDailyReward(profile->GetUserDailyReward()->currentClaimed + 1);
    ShowDays();
}

}  // namespace home
