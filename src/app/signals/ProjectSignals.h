// Signals that every screen may fire and hear.
#pragma once
#include "app/Room.h"
#include "app/SongResult.h"
#include "engine/base/Vector.h"
#include "engine/scene/Asset.h"

namespace engine {
class Sprite;
}

namespace app {

class LoadingProcessSequence;

enum class ToastPosition { Center, Top, Bottom, Custom };
void Describe(EnumBuilder<ToastPosition>& e);

struct ToastSignal {
    Asset<Sprite> Icon;
    std::string Message;  // may hold tags of pictures
    float Duration = 0;   // seconds; 0 as long as usual
    ToastPosition Position = ToastPosition::Center;
    Vector3 CustomPositon;  // in the world
};

struct LoadingProcessSequenceStartSignal {
    Ref<LoadingProcessSequence> Sequence;
};

struct SongResultProcessedSignal {
    SongResultContext ResultContext;
    SongResultProcessedData ProcessedData;
};

// Switches one effect of the play on or off.
enum class VfxId {
    TextScoreVFX,
    MoodEffect,
    BGEffect,
    SoundWavePerfectLine,
    GlowPerfectLine,
    TapEffect,
    GreatHitEffect,
};
void Describe(EnumBuilder<VfxId>& e);

struct VfxToggleSignal {
    app::VfxId VfxId{};
    bool IsActive = false;
};

struct SongUnlockSignal {
    std::string SongId;
};

}  // namespace app
