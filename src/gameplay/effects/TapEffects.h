// Which effects a hit tile can have, and the templates that show them. The gameplay scene has a configuration for all
// kinds; a theme may replace single ones.
#pragma once
#include "engine/scene/Assets.h"
#include "engine/sound/AudioClip.h"
#include "gameplay/Room.h"

namespace gameplay {

class GamePlayTapEffect;

enum class TapEffectType : int {
    ShortTile = 0,
    MoodChangeTile = 1,
    TileFlick = 2,
    TileStrong = 3,
    Explosion = 4,
    LongNoteIdle = 5,
    TileFever = 6,
    TileAllLaneStrong = 7,
    TileCollect = 8,
    Convergence = 9,
    AllLaneFlick = 10,
};
void Describe(EnumBuilder<TapEffectType>& e);

struct TapEffectData {
    Ref<GamePlayTapEffect> Template;
    float EffectDuration = 0;  // seconds
    static void Describe(TypeBuilder<TapEffectData>& t);
};

class GameplayTapEffectConfig : public SettingsAsset {
public:
    Dictionary<TapEffectType, TapEffectData> TapEffectDict;

    // None for a kind that is switched off and, with a warning, for one without an entry.
    std::optional<TapEffectData> TryGetTapEffect(TapEffectType type) const;
    static bool IsTapEffectTemplateEnable(const Ref<GamePlayTapEffect>& effect);
    static void Describe(TypeBuilder<GameplayTapEffectConfig>& t);
};

// A sound of a special tile, with its level, so that it can follow that of the song.
struct MoodChangeTapAudioData {
    Asset<AudioClip> Clip;
    float bsOffset = 0;
    float Average_dBs = 0;  // of its first 0.8 s; while it is 0, it is measured at the first use

    // That brings it to such a level, 0 to 1; 1 where a level is not known.
    float VolumeFor(float targetDB);
    // Once, so many decibels above the song that is played, and fading after half a second.
    void PlayWithSong(float offsetDB);
    static void Describe(TypeBuilder<MoodChangeTapAudioData>& t);
};

}  // namespace gameplay
