// Which newer rules of charts and tiles are on, and from which point of a player's life: "enable,song_start:3".
#pragma once
#include "config/Room.h"

namespace config {

struct NewGameplayCriteria {
    bool enabled = false;
    int userUniqueSong = 0;  // how often it must have happened
    std::string checkEvent;  // what

    NewGameplayCriteria() = default;
    NewGameplayCriteria(std::string_view text, bool generalEnabled);
    bool IsEnable() const;
    static void Describe(TypeBuilder<NewGameplayCriteria>& t);
};

struct NewGameplayConfig {
    bool useHaptic = false;
    bool generalEnabled = false;
    bool forceFullMotif = false;
    std::string songUrl;
    std::string companionTile = "disable,0";
    std::string sliderTile = "disable,0";
    std::string pitch = "disable,0";
    std::string intensity = "disable,0";
    std::string bigTile = "disable,0";
    std::string longDotTile = "disable,0";
    std::string tempoFollow = "disable,0";
    std::string moodChange = "disable,0";

    // Found once; a developer's setting "GM_BigTile" and the like comes first.
    const NewGameplayCriteria& CompanionTile() const { return Criteria("CompanionTile", companionTile); }
    const NewGameplayCriteria& SliderTile() const { return Criteria("SliderTile", sliderTile); }
    const NewGameplayCriteria& Pitch() const { return Criteria("Pitch", pitch); }
    const NewGameplayCriteria& Intensity() const { return Criteria("Intensity", intensity); }
    const NewGameplayCriteria& BigTile() const { return Criteria("BigTile", bigTile); }
    const NewGameplayCriteria& LongDotTile() const { return Criteria("LongDotTile", longDotTile); }
    const NewGameplayCriteria& TempoFollow() const { return Criteria("TempoFollow", tempoFollow); }
    const NewGameplayCriteria& MoodChange() const { return Criteria("MoodChange", moodChange); }
    void Reset() { criteria.clear(); }

    const NewGameplayCriteria& Criteria(const std::string& name, const std::string& text) const;
    mutable std::map<std::string, NewGameplayCriteria> criteria;
    static void Describe(TypeBuilder<NewGameplayConfig>& t);
};

}  // namespace config
