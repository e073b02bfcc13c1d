/*
 * Looks up a table of mood change sounds by name and measures the loudness of its clips.
 * GetDataByName reads a list that others fill, while CacheTapSFXAudioVariables writes its results
 * into the table itself, so it has to run before anyone relies on Average_dBs.
 */
#include "gameplay/effects/moods/DynamicMoodchangeDataManager.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "songs/audio/DSPHelper.h"

namespace gameplay {

void DynamicMoodchangeSoundSO::CacheTapSFXAudioVariables() {
    for (std::size_t i = 0; i < SoundStage.Count(); ++i) {
        auto& sound = SoundStage.ValueAt(i);
        sound.Average_dBs = songs::DSPHelper::CalculateAverageDB(sound.Clip, 0, 0.8f);
    }
}

void DynamicMoodchangeSoundSO::Describe(TypeBuilder<DynamicMoodchangeSoundSO>& t) {
    t.Base<SettingsAsset>();
    t.Field<&DynamicMoodchangeSoundSO::SoundStage>();
}
REGISTER_TYPE(DynamicMoodchangeSoundSO);

Asset<DynamicMoodchangeSoundSO> DynamicMoodchangeDataManager::GetDataByName(const std::string& name) const {
    if (DynamicMoodchangeSoundSOs.empty()) {
        Log::Warning("DynamicMoodchangeSoundSOs list is null or empty");
        return nullptr;
    }
    // The wanted name is tried on every table before the fallback gets its turn, so the order of
    // the list cannot let the fallback win.
    for (const auto& wanted : {name, std::string(FallbackName)})
        for (const auto& table : DynamicMoodchangeSoundSOs)
            if (table && Lower(table->Name().substr(table->Name().rfind('/') + 1)) == Lower(wanted)) return table;
    Log::Warning(name.empty() || name == FallbackName
                     ? "Fallback sound '_FallbackMoodchangeSound' not found"
                     : "Sound '" + name + "' not found and fallback sound '_FallbackMoodchangeSound' is also missing");
    return nullptr;
}

}  // namespace gameplay
