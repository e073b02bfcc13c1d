/*
 * Decides whether a newer gameplay rule is open to the player. On the first question a rule's text
 * becomes a NewGameplayCriteria that is kept in a map under the rule's name, while IsEnable
 * compares the current count of its event anew at each call. A changed text, generalEnabled or
 * "GM_" setting therefore has no effect on a rule already asked for until Reset empties the map.
 */
#include "config/remote/NewGameplayConfig.h"

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"

namespace config {

void NewGameplayCriteria::Describe(TypeBuilder<NewGameplayCriteria>& t) {
    t.Fields<&NewGameplayCriteria::enabled, &NewGameplayCriteria::userUniqueSong, &NewGameplayCriteria::checkEvent>();
}

void NewGameplayConfig::Describe(TypeBuilder<NewGameplayConfig>& t) {
    t.Fields<&NewGameplayConfig::useHaptic, &NewGameplayConfig::generalEnabled, &NewGameplayConfig::forceFullMotif,
             &NewGameplayConfig::songUrl, &NewGameplayConfig::companionTile, &NewGameplayConfig::sliderTile,
             &NewGameplayConfig::pitch, &NewGameplayConfig::intensity, &NewGameplayConfig::bigTile,
             &NewGameplayConfig::longDotTile, &NewGameplayConfig::tempoFollow, &NewGameplayConfig::moodChange>();
}

NewGameplayCriteria::NewGameplayCriteria(std::string_view text, bool generalEnabled) {
    const auto parts = Split(text, ',');
    // The spelling must match exactly, and with generalEnabled off none of these words helps.
    enabled = generalEnabled && (parts[0] == "true" || parts[0] == "enable" || parts[0] == "1");
    if (parts.size() < 2) return;
    // Without a colon, front and back are the same part: "disable,0" gives the event "0" and the
    // number 0.
    const auto condition = Split(parts[1], ':');
    checkEvent = condition.front();
    userUniqueSong = ParseInt(condition.back()).value_or(0);
}

const NewGameplayCriteria& NewGameplayConfig::Criteria(const std::string& name, const std::string& text) const {
    // Adding other names to a std::map leaves its entries in place, so a returned reference holds
    // until Reset.
    const auto [found, isNew] = criteria.try_emplace(name);
    if (isNew) {
        const auto forced = Settings::GetText("GM_" + name);
        found->second = NewGameplayCriteria(forced.empty() ? text : forced, generalEnabled);
    }
    return found->second;
}

bool NewGameplayCriteria::IsEnable() const {
    if (!enabled) return false;
    if (checkEvent == "song_start")
        return player::GlobalService::Instance()->GetSongStartTotal(false) >= userUniqueSong;
    if (checkEvent == "unique_song_start")
        return player::PlayerDataService::Instance()->GetTappedCount() >= userUniqueSong;
    // How often each event has happened on this device.
    static constexpr std::pair<std::string_view, std::string_view> counters[] = {
        {"song_result", "song_result"},  {"unique_song_end", "song_end_unique"},
        {"song_end", "song_end_normal"}, {"me_result", "me_result"},
        {"me_start", "me_start"},
    };
    // An event that is neither above nor in this table stays off, even with the number 0.
    for (const auto& [event, counter] : counters)
        if (checkEvent == event) return Settings::GetInt(counter) >= userUniqueSong;
    return false;
}

}  // namespace config
