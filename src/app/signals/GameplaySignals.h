// Signals of a run, heard only while its scene lives.
#pragma once
#include "app/Room.h"
#include "engine/base/Event.h"
#include "engine/base/Vector.h"

namespace gameplay {
// Declared by name only, which is enough for the Ref members below; code that uses the objects
// needs their full types.
class TileBase;
class TileStart;
}  // namespace gameplay
namespace themes {
class ThemeController;
}

namespace app {

// Has no members: that it was fired is all it tells.
struct GameplayReadySignal {};

struct StartCameraZoomSignal {
    // Two floats in a row: swapped in a braced list, they still compile.
    float ZoomInPercentage = 0;
    float Duration = 0;
};
struct StopCameraZoomSignal {
    float Duration = 0;
};

struct SongEndEffectSignal {
    bool IsPlaying = false;
};
struct StageChangedSignal {
    int StageIndex = 0;
};

struct ApplyThemeSignal {
    Ref<themes::ThemeController> ThemeController;
};
struct TilesetAppliedSignal {
    Ref<gameplay::TileStart> TileStart;
};

// --- from a loss to going on or ending

struct PlayerFailSignal {
    Vector3 TileLosePosition;
};
struct CameraLoseProgressCompleteSignal {};
struct ShowReviveAdsPopupSignal {
    Ref<gameplay::TileBase> TileFail;
    Ref<gameplay::TileBase> LowestTile;
    // Held by value, so it stays as it was when the signal was made, even if the tile moves on.
    Vector3 TileFailPosition;
    Callback<> OnReviveAdsTrigger;
    Callback<> OnTimeOutRevive;
};
struct TriggerOldReviveVisualSignal {};
struct ReviveTimeCountdownSignal {
    float CountdownTime = 0;
    float CountdownTimeNormalized = 0;
};
struct ReviveTimeOutSignal {};
struct RevivePurchasedWithCoinsSignal {};
struct ReviveInsufficientCoinsSignal {
    // False unless the sender sets it, so a signal made with empty braces says that the coins
    // suffice.
    bool IsInsufficient = false;
};
struct ReviveSignal {};
struct ReviveContinueSignal {
    Vector3 TileContinuePosition;
};

struct ReplayButtonClickedSignal {};
struct ReplaySignal {};

}  // namespace app
