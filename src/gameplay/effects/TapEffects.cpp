#include "gameplay/effects/TapEffects.h"

#include "app/LogV2.h"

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
    if (const auto* found = TapEffectDict.Find(type)) return *found;
    app::LogV2::LogWarning("[GameplayTapEffectConfig] Can't get tap effect " +
                           TypeOf<TapEffectType>().NameOf(static_cast<int>(type)));
    return {};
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
