#include "gameplay/effects/TapEffects.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "gameplay/effects/tap/SimpleTapEffect.h"

namespace gameplay {

void Describe(EnumBuilder<TapEffectType>& e) {
    using enum TapEffectType;
    e.Values<ShortTile, MoodChangeTile, TileFlick, TileStrong, Explosion, LongNoteIdle, TileFever, TileAllLaneStrong,
             TileCollect, Convergence, AllLaneFlick>();
}

void TapEffectData::Describe(TypeBuilder<TapEffectData>& t) {
    t.Fields<&TapEffectData::Template, &TapEffectData::EffectDuration>();
}

std::optional<TapEffectData> GameplayTapEffectConfig::TryGetTapEffect(TapEffectType type) const {
    if (const auto* found = TapEffectDict.Find(type))
        return IsTapEffectTemplateEnable(found->Template) ? std::optional(*found) : std::nullopt;
    app::LogV2::LogWarning("[GameplayTapEffectConfig] Can't get tap effect " + ToText(type));
    return {};
}

bool GameplayTapEffectConfig::IsTapEffectTemplateEnable(const Ref<GamePlayTapEffect>& effect) {
    return effect && (!effect.As<SimpleTapEffect>() || app::Singleton::FeatureConfig()->SimpleTapEffect.IsEnabled());
}

void GameplayTapEffectConfig::Describe(TypeBuilder<GameplayTapEffectConfig>& t) {
    t.Base<SettingsAsset>();
    t.Field<&GameplayTapEffectConfig::TapEffectDict>();
}
REGISTER_TYPE(GameplayTapEffectConfig);

void MoodChangeTapAudioData::Describe(TypeBuilder<MoodChangeTapAudioData>& t) {
    t.Fields<&MoodChangeTapAudioData::Clip, &MoodChangeTapAudioData::bsOffset, &MoodChangeTapAudioData::Average_dBs>();
}

}  // namespace gameplay
