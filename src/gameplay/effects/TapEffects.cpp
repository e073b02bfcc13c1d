/*
 * Finds the template for a kind of tap effect, unless it is switched off, and plays the sounds of
 * special tiles at a level that follows the song's.
 */
#include "gameplay/effects/TapEffects.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/tap/SimpleTapEffect.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/audio/DSPHelper.h"

namespace gameplay {

void Describe(EnumBuilder<TapEffectType>& e) {
    using enum TapEffectType;
    e.Values<ShortTile, MoodChangeTile, TileFlick, TileStrong, Explosion, LongNoteIdle, TileFever, TileAllLaneStrong,
             TileCollect, Convergence, AllLaneFlick>();
}

void TapEffectData::Describe(TypeBuilder<TapEffectData>& t) {
    t.Fields<&TapEffectData::Template, &TapEffectData::EffectDuration>();
}

// An entry that is switched off gives none silently, as that is a choice; a missing entry is
// logged, since the configuration lacks it.
std::optional<TapEffectData> GameplayTapEffectConfig::TryGetTapEffect(TapEffectType type) const {
    if (const auto* found = TapEffectDict.Find(type))
        return IsTapEffectTemplateEnable(found->Template) ? std::optional(*found) : std::nullopt;
    app::LogV2::LogWarning("[GameplayTapEffectConfig] Can't get tap effect " + ToText(type));
    return {};
}

bool GameplayTapEffectConfig::IsTapEffectTemplateEnable(const Ref<GamePlayTapEffect>& effect) {
    // The flag concerns simple effects alone; any other template counts as enabled as long as it
    // is set.
    return effect && (!effect.As<SimpleTapEffect>() || app::Singleton::FeatureConfig()->SimpleTapEffect.IsEnabled());
}

void GameplayTapEffectConfig::Describe(TypeBuilder<GameplayTapEffectConfig>& t) {
    t.Base<SettingsAsset>();
    t.Field<&GameplayTapEffectConfig::TapEffectDict>();
}
REGISTER_TYPE(GameplayTapEffectConfig);

float MoodChangeTapAudioData::VolumeFor(float targetDB) {
    // The result is kept in the field, so the clip is measured once. A level of 0 stands for "not
    // measured", and stays when there is no clip.
    if (Average_dBs == 0 && Clip) Average_dBs = songs::DSPHelper::CalculateAverageDB(Clip, 0, 0.8f);
    const float gain = songs::DSPHelper::CalculateVolumeAdjustment(Average_dBs, targetDB);
    // The gain is cut to 1, so a sound can be made quieter but never louder than its clip.
    return std::isnan(gain) ? 1 : Clamp01(gain);
}

void MoodChangeTapAudioData::PlayWithSong(float offsetDB) {
    const auto core = GamePlayCore::Instance();
    if (!Clip || !core) return;
    // With a song at -14 dB and an offset of 3, the sound is brought towards -11 dB.
    songs::AudioEffectManager::Instance()->PlaySoundOneShot(Clip, VolumeFor(core->CurrengSongAVGdB() + offsetDB), 1,
                                                            songs::FadeAudioData{0.5f, 0});
}

void MoodChangeTapAudioData::Describe(TypeBuilder<MoodChangeTapAudioData>& t) {
    t.Fields<&MoodChangeTapAudioData::Clip, &MoodChangeTapAudioData::bsOffset, &MoodChangeTapAudioData::Average_dBs>();
}

}  // namespace gameplay
