// The tables of sounds with which tiles change the mood; a song's row names its own. DynamicMoodchangeLoader brings
// them while the game starts, and until then there are none.
#pragma once
#include <string>
#include <vector>

#include "app/Singletons.h"
#include "engine/base/Dictionary.h"
#include "gameplay/effects/TapEffects.h"

namespace gameplay {

class DynamicMoodchangeSoundSO : public SettingsAsset {
public:
    Dictionary<int, MoodChangeTapAudioData> SoundStage;  // by mood

    void CacheTapSFXAudioVariables();  // measures how loud they begin
    static void Describe(TypeBuilder<DynamicMoodchangeSoundSO>& t);
};

class DynamicMoodchangeDataManager : public app::plain::Singleton<DynamicMoodchangeDataManager> {
public:
    static constexpr const char* FallbackName = "_FallbackMoodchangeSound";

    std::vector<Asset<DynamicMoodchangeSoundSO>> DynamicMoodchangeSoundSOs;

    // By the last part of its path. The fallback for any other name; none, with a warning, when that is missing too.
    Asset<DynamicMoodchangeSoundSO> GetDataByName(const std::string& name) const;
};

}  // namespace gameplay
