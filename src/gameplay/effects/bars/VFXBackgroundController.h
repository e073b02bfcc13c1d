// Two answers to taps on a canvas over the board, each behind its feature flag. TapBarVisualizer: rows of bars that
// bounce around the lane that was tapped, at random or as a wave. TapAccuracyVFX: a burst on the line for each hit that
// is GREAT or better.
//
// Its lane buttons keep fingers from the tiles, so they must lie where no tile is pressed.
#pragma once
#include "config/flags/EffectFlags.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"
#include "gameplay/core/HitPrecision.h"

namespace engine {
class Button;
class CanvasGroup;
}  // namespace engine
namespace app {
class SignalBus;
struct VfxToggleSignal;
}  // namespace app
namespace themes {
class ThemeShop;
}  // namespace themes

namespace gameplay {

class BarVisual;
class TileBase;

enum class EqualizerPosition { Top = 0, Bottom = 1 };

struct VFXPoolData {
    Ref<SceneObject> Prefab;
    std::vector<Ref<SceneObject>> Pool;  // an inactive one is free
    static void Describe(TypeBuilder<VFXPoolData>& t);
};

class VFXBackgroundController : public Component {
public:
    void OnButtonDown(int index);  // both rows, for a lane
    void TriggerEqualizerVFX(int buttonIndex, EqualizerPosition position);
    void PlayVFXAtButtonPosition(int lane, HitPrecision precision);
    Ref<SceneObject> GetVFXFromPool(HitPrecision precision);  // none for a grade without a burst
    void ReturnVFXToPool(const Ref<SceneObject>& burst) { Show(burst, false); }

    void OnCreate() override;
    void OnEnable() override { Listen(true); }
    void OnDisable() override { Listen(false); }
    static void Describe(TypeBuilder<VFXBackgroundController>& t);

private:
    struct Row {
        std::vector<Ref<BarVisual>> bars;  // from the left
        Ref<CanvasGroup> group;
        RoutineHandle fading;
    };

    void FitCanvas();
    void BuildPools();
    void BuildRows();
    Row BuildRow(const Ref<SceneObject>& bar, const Ref<SceneObject>& container) const;
    void SetUpTapAreas();
    void Listen(bool on);
    void HandleTileTap(const Ref<TileBase>& tile, Vector3 pos);
    void HandleNoteHitPrecision(int lane, HitPrecision precision);
    void OnThemeApplied();
    void VfxToggleSignalHandler(const app::VfxToggleSignal& signal);
    void RunEqualizer(const Row& row, int centre) const;
    void RunWave(const Row& row, int centre) const;
    static void Bounce(const Row& row, int index, float delay, float height);
    Routine Fade(Ref<CanvasGroup> group);

    std::vector<Ref<Button>> _buttons;  // by lane
    Ref<SceneObject> _topBarPrefab, _bottomBarPrefab;
    Ref<SceneObject> _topBarContainer, _bottomBarContainer;
    int _numberOfBars = 30;  // in a row; twice as many on tablets
    // Heights are multiples of a bar at rest, times are seconds.
    float _maxRandomHeight = 2.5f;
    float _minRandomHeight = 1;
    int _equalizerSpread = 5;
    float _maxRandomDelay = 0.15f;
    float _falloffFactor = 0.5f;
    float _waveDelayStep = 0.05f;
    int _waveRange = 10;
    float _waveHeightFalloff = 0.2f;
    float _waveMaxHeight = 2.5f;
    float _waveMinHeight = 0.5f;
    float _stayVisibleDuration = 0.5f;
    float _fadeOutSpeed = 5;  // opacity a second; it comes three times as fast
    Dictionary<HitPrecision, VFXPoolData> _vfxPoolData;
    int _vfxPoolSize = 5;
    float _vfxDuration = 2;
    std::vector<std::string> _ignoreThemes{"PHONK_SONIC_V2"};  // no bursts in these
    Ref<themes::ThemeShop> _themeShop;
    Ref<app::SignalBus> _signalBus;

    config::TapBarVisualizerConfig _cachedConfig;
    Row top, bottom;
    bool _ignore = false;
};

}  // namespace gameplay
