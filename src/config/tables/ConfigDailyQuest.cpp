/*
 * Maps quest rows, turns their text cells into enum values on request and lists the quests of a
 * day group by unlock level. The text stays as loaded, so a bad quest name shows only when
 * GetQuestType is called.
 */
#include "config/tables/ConfigDailyQuest.h"

#include "engine/base/Text.h"

namespace config {

void Describe(EnumBuilder<DAILYQUEST_PARAM>& e) {
    using enum DAILYQUEST_PARAM;
    e.Values<PLAY_STAR, FINISH_SONG, COMBO, SONG_RATE, HEADPHONE, HIT_PERFECT, SCORE, STAR_SONG, BATTLE_WIN,
             PLAY_SONG_DIFFERENT, PLAY_SONG_STAR>();
}

void ConfigDailyQuestItem::Describe(TypeBuilder<ConfigDailyQuestItem>& t) {
    using C = ConfigDailyQuestItem;
    t.Fields<&C::dayGroup, &C::id, &C::description, &C::paramEffect, &C::paramValue, &C::typeParam, &C::typeShowUI,
             &C::rubyReward, &C::expReward, &C::levelUnlock>();
    // The last column may be missing from a row altogether.
    t.Field<&C::customData>().Optional();
}

TYPEPARAM ConfigDailyQuestItem::GetTypeParam() const {
    const auto type = Upper(typeParam);
    if (type == "COMPARE") return TYPEPARAM::COMPARE;
    // Other text, even an empty cell, means ADD; case does not matter.
    return type == "GREATER_OR_EQUAL" ? TYPEPARAM::GREATER_OR_EQUAL : TYPEPARAM::ADD;
}

TYPESHOWUI ConfigDailyQuestItem::GetTypeShowUI() const {
    const auto type = Upper(typeShowUI);
    if (type == "ONE") return TYPESHOWUI::ONE;
    return type == "NUMBER" ? TYPESHOWUI::NUMBER : TYPESHOWUI::NONE;
}

DAILYQUEST_PARAM ConfigDailyQuestItem::GetQuestType() const {
    // Unlike the two getters above, this one has no fallback: COMBO is found, COMBOS throws.
    const auto number = TypeOf<DAILYQUEST_PARAM>().NumberOf(paramEffect);
    if (!number) throw std::invalid_argument("no kind of quest: " + paramEffect);
    return static_cast<DAILYQUEST_PARAM>(*number);
}

ConfigDailyQuest::Rows ConfigDailyQuest::GetQuestsByDay(const std::string& dayGroup) const {
    auto quests = FindRecordsByIndex<&ConfigDailyQuestItem::dayGroup>(dayGroup);
    // Sorts a copy, so the records keep their order; quests with equal levels stay in file order.
    std::ranges::stable_sort(quests, {}, [](const Row& quest) { return quest->levelUnlock; });
    return quests;
}

}  // namespace config
