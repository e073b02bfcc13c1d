/*
 * Fits a world-space canvas to the screen and answers taps and graded hits on it. A press on a
 * lane button or a tile hit ends in OnButtonDown, which fades in the rows and starts bounces that
 * spread from the middle of that lane. A graded hit takes a burst from a pool, places it on the
 * line and gives it back after a delay. OnCreate has to copy the configuration before it builds
 * the rows, which read it.
 */
#include "gameplay/effects/bars/VFXBackgroundController.h"

#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/motion/After.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/bars/BarVisual.h"
#include "gameplay/tiles/TileBase.h"
#include "themes/ThemeShop.h"

namespace gameplay {

void VFXBackgroundController::OnCreate() {
    if (app::DeviceIdentifier::IsTablet()) {
        _numberOfBars *= 2;
        if (const auto rect = GetComponent<RectTransform>()) rect->SetWidth(2 * rect->Width());
    }
    const auto core = GamePlayCore::Instance();
    FitCanvas();
    // The tile size may not be known yet, so the canvas is fitted now and again once the lanes are
    // measured.
    if (core) core->OnLaneSizeCalculated.Add(this, &VFXBackgroundController::FitCanvas);
    const auto flags = app::Singleton::FeatureConfig();
    const bool hasBars = flags->TapBarVisualizer.IsEnabled();
    _cachedConfig = flags->TapBarVisualizer.Config();
    BuildPools();
    if (hasBars && core && core->GetVFXState(app::VfxId::SoundWavePerfectLine)) {
        BuildRows();
        SetUpTapAreas();
    }
    // For its whole life: the signal that hides it has to be able to show it again.
    if (_signalBus)
        _signalBus->Subscribe<app::VfxToggleSignal>({this, &VFXBackgroundController::VfxToggleSignalHandler});
    if (flags->PerfectZone.IsEnabled()) return;
    // The buttons turn invisible but still take presses while the bars are on. With the bars off
    // they let pointers through.
    for (const auto& button : _buttons) {
        const auto group = button->Object()->GetOrAddComponent<CanvasGroup>();
        group->alpha = 0;
        group->interactable = group->blocksRaycasts = hasBars;
    }
}

// A unit is a pixel of the screen. On a wide one it ends with the lanes.
void VFXBackgroundController::FitCanvas() {
    const auto canvas = GetComponent<Canvas>();
    const auto core = GamePlayCore::Instance();
    if (!canvas || !core) return;
    canvas->mode = CanvasMode::World;
    canvas->camera = core->cam;
    const auto height = static_cast<float>(Screen::Height());
    // World units per pixel: an orthographic size of 5 shows 10 units, so on 1000 pixels a unit is
    // 0.01, and lanes 5.6 units wide together give a canvas of 560 pixels. Until there is a tile
    // size, the whole screen width is used.
    const float unit = 2 * core->cam->orthographicSize / height;
    const float width =
        core->tileSizeX > 0 ? core->tileSizeX * GamePlayCore::MAX_LANE / unit : static_cast<float>(Screen::Width());
    Object()->SetLocalScale(unit);
    Object()->GetOrAddComponent<RectTransform>()->SetSize({width, height});
}

void VFXBackgroundController::Listen(bool on) {
    using V = VFXBackgroundController;
    const auto hear = [&](auto& event, auto method) { on ? event.AddOnce(this, method) : event.Remove(this, method); };
    hear(NoteHitPrecisionLogic::OnHitPrecisionDetermined, &V::HandleNoteHitPrecision);
    if (const auto core = GamePlayCore::Instance()) hear(core->OnTileHit_PointerDown, &V::HandleTileTap);
    if (_themeShop) hear(_themeShop->OnThemeLoaded, &V::OnThemeApplied);
}

void VFXBackgroundController::VfxToggleSignalHandler(const app::VfxToggleSignal& signal) {
    if (signal.VfxId == app::VfxId::SoundWavePerfectLine) Object()->SetActive(signal.IsActive);
}

// --- the rows

void VFXBackgroundController::BuildRows() {
    _waveRange = _cachedConfig.WaveRange;
    _waveMaxHeight = _cachedConfig.WaveMaxHeight;
    _waveMinHeight = _cachedConfig.WaveMinHeight;
    top = BuildRow(_topBarPrefab, _topBarContainer);
    if (_cachedConfig.EnableBottomBar) {
        bottom = BuildRow(_bottomBarPrefab, _bottomBarContainer);
    } else {
        Show(_bottomBarContainer, false);
    }
}

VFXBackgroundController::Row VFXBackgroundController::BuildRow(const Ref<SceneObject>& bar,
                                                               const Ref<SceneObject>& container) const {
    Row row;
    // Without a prefab or container the row stays empty with a null group, and TriggerEqualizerVFX
    // then skips it.
    if (!bar || !container) return row;
    for (const auto& child : container->Children()) Destroy(child);
    for (int i = 0; i < _numberOfBars; ++i)
        if (const auto visual = Instantiate(bar, container)->GetComponent<BarVisual>()) row.bars.push_back(visual);
    row.group = container->GetOrAddComponent<CanvasGroup>();
    row.group->alpha = _cachedConfig.IdleOpacity;
    // The bars are decoration and must not take presses meant for something else.
    row.group->interactable = row.group->blocksRaycasts = false;
    return row;
}

void VFXBackgroundController::SetUpTapAreas() {
    for (int lane = 0; lane < std::ssize(_buttons); ++lane) {
        const auto& object = _buttons[lane]->Object();
        object->GetOrAddComponent<HitBox>()->size = object->GetComponent<RectTransform>()->Size();
        auto& triggers = object->GetOrAddComponent<EventTrigger>()->triggers;
        if (!triggers.empty()) continue;
        // The call goes by name, so it has to match the operation registered in Describe. The lane
        // travels as its argument.
        triggers = {{PointerEventKind::Down, {{.target = this, .call = "OnButtonDown", .argument = lane}}},
                    {PointerEventKind::Up, {}}};
    }
}

void VFXBackgroundController::HandleTileTap(const Ref<TileBase>& tile, Vector3) { OnButtonDown(tile->lane); }

void VFXBackgroundController::OnButtonDown(int index) {
    TriggerEqualizerVFX(index, EqualizerPosition::Bottom);
    TriggerEqualizerVFX(index, EqualizerPosition::Top);
}

void VFXBackgroundController::TriggerEqualizerVFX(int buttonIndex, EqualizerPosition position) {
    auto& row = position == EqualizerPosition::Top ? top : bottom;
    if (row.group) {
        // A new tap restarts the fade from the current opacity. Two running at once would pull the
        // alpha in different directions.
        row.fading.Stop();
        row.fading = RunRoutine(Fade(row.group));
    }
    if (row.bars.empty() || _buttons.empty()) return;
    // With 32 bars and 4 buttons a lane owns 8, so lane 2 is centred on bar 8 * 2 + 4 = 20. The
    // division drops a remainder: 30 bars give 7 a lane and leave two over at the end.
    const int barsPerLane = _numberOfBars / static_cast<int>(_buttons.size());
    const int centre = barsPerLane * buttonIndex + barsPerLane / 2;
    _cachedConfig.IsWave ? RunWave(row, centre) : RunEqualizer(row, centre);
}

void VFXBackgroundController::RunEqualizer(const Row& row, int centre) const {
    Bounce(row, centre, 0, Random::Float(_minRandomHeight, _maxRandomHeight));
    for (int distance = 1; distance <= _equalizerSpread; ++distance) {
        // Both bars at a distance share one delay but draw their own heights.
        const float delay = Random::Float(0, _maxRandomDelay);
        const float away = static_cast<float>(distance) / static_cast<float>(_equalizerSpread);
        // The cap sinks with distance: with the defaults of 2.5, 1 and 0.5 it is 2.35 next to the
        // centre and 1.75 at distance 5.
        const float cap = Lerp(_maxRandomHeight, _minRandomHeight, away * _falloffFactor);
        for (const int index : {centre - distance, centre + distance})
            Bounce(row, index, delay, Random::Float(_minRandomHeight, cap));
    }
}

void VFXBackgroundController::RunWave(const Row& row, int centre) const {
    Bounce(row, centre, 0, _waveMaxHeight);
    // The smaller bound keeps a long range from looping past the row. A range of 0 skips the loop,
    // and with it the division.
    for (int distance = 1; distance <= std::min(_waveRange, _numberOfBars); ++distance) {
        const float away = static_cast<float>(distance) / static_cast<float>(_waveRange);
        // The added fall-off brings the height to its minimum before the edge. With range 6,
        // fall-off 0.2 and heights from 7 to 1, distance 3 gives 0.5 * 1.2 = 0.6 and so 3.4, while
        // distance 5 is already at 1.
        const float height = Lerp(_waveMaxHeight, _waveMinHeight, away * (_waveHeightFalloff + 1));
        for (const int index : {centre - distance, centre + distance})
            Bounce(row, index, _waveDelayStep * static_cast<float>(distance), height);
    }
}

void VFXBackgroundController::Bounce(const Row& row, int index, float delay, float height) {
    // Callers pass the indices on both sides unchecked, so near an end of the row the pattern is
    // cut off here.
    if (index < 0 || index >= std::ssize(row.bars)) return;
    const auto bar = row.bars[index];
    After(bar, delay, [bar, height] { bar->TriggerBounce(height); });
}

// Brings the group to full opacity, holds it, then lets it sink to the idle opacity. From 0.2 with
// a speed of 5 the rise takes 0.8 / 15, about 0.05 seconds, and the way back 0.16. The group comes
// by value because the coroutine outlives the call that starts it.
Routine VFXBackgroundController::Fade(Ref<CanvasGroup> group) {
    const auto approach = [group](float target, float speed) {
        const float step = speed * Time::Delta();
        group->alpha += Clamp(target - group->alpha, -step, step);
        // Snapping lets the exact comparison below succeed despite rounding.
        if (std::abs(target - group->alpha) <= 0.01f) group->alpha = target;
        return group->alpha == target;
    };
    while (!approach(1, 3 * _fadeOutSpeed)) co_await NextFrame();
    co_await Seconds(_stayVisibleDuration);
    while (!approach(_cachedConfig.IdleOpacity, _fadeOutSpeed)) co_await NextFrame();
}

// --- the bursts

void VFXBackgroundController::BuildPools() {
    for (const auto& entry : _vfxPoolData) {
        auto& data = *_vfxPoolData.Find(entry.first);
        if (!data.Prefab) continue;
        data.Pool.clear();
        for (int i = 0; i < _vfxPoolSize; ++i)
            data.Pool.emplace_back(Instantiate(data.Prefab, Object()))->SetActive(false);
    }
}

void VFXBackgroundController::OnThemeApplied() {
    _ignore = std::ranges::count(_ignoreThemes, *themes::ThemeShop::themeSelected) > 0;
}

void VFXBackgroundController::HandleNoteHitPrecision(int lane, HitPrecision precision) {
    if (app::Singleton::FeatureConfig()->TapAccuracyVFX.IsEnabled() && !_ignore &&
        NoteHitPrecisionLogic::CheckIsPassStreak(precision))
        PlayVFXAtButtonPosition(lane, precision);
}

void VFXBackgroundController::PlayVFXAtButtonPosition(int lane, HitPrecision precision) {
    const auto core = GamePlayCore::Instance();
    // GetVFXFromPool activates what it returns, so it is asked only when there is a line to put
    // the burst on. Otherwise the burst would stay taken.
    const auto burst = core && core->perfectLine ? GetVFXFromPool(precision) : nullptr;
    if (!burst) return;
    const auto line = core->perfectLine->Position();
    burst->SetPosition(Vector3{core->GetXByLane(lane), line.y, line.z});
    burst->SetRotation(0);
    // The burst hangs under the scaled canvas. Dividing by that scale gives it the configured size
    // in the world: 0.6 on a canvas of 0.01 needs a local 60.
    burst->SetLocalScale(app::Singleton::FeatureConfig()->TapAccuracyVFX.Config().Scale / Object()->Scale().y);
    for (const auto& particles : burst->GetAllInChildren<ParticleSystem>()) {
        // A reused burst may still hold particles from its last run.
        particles->StopAndClear(false);
        particles->Play(false);
    }
    After(this, _vfxDuration, [this, burst] { ReturnVFXToPool(burst); });
}

Ref<SceneObject> VFXBackgroundController::GetVFXFromPool(HitPrecision precision) {
    auto* data = _vfxPoolData.Find(precision);
    if (!data) return nullptr;
    const auto free = std::ranges::find_if(data->Pool, [](const auto& burst) { return burst && !burst->IsActive(); });
    if (free == data->Pool.end() && !data->Prefab) return nullptr;
    // When all are in use the pool grows by one, and the new burst stays in it for later hits.
    const auto burst = free != data->Pool.end() ? *free : data->Pool.emplace_back(Instantiate(data->Prefab, Object()));
    burst->SetActive(true);
    return burst;
}

void VFXPoolData::Describe(TypeBuilder<VFXPoolData>& t) { t.Field<&VFXPoolData::Prefab>(); }

void VFXBackgroundController::Describe(TypeBuilder<VFXBackgroundController>& t) {
    using V = VFXBackgroundController;
    t.Base<Component>();
    t.Fields<&V::_buttons, &V::_topBarPrefab, &V::_bottomBarPrefab, &V::_topBarContainer, &V::_bottomBarContainer,
             &V::_numberOfBars, &V::_maxRandomHeight, &V::_minRandomHeight, &V::_equalizerSpread, &V::_maxRandomDelay,
             &V::_falloffFactor, &V::_waveDelayStep, &V::_waveRange, &V::_waveHeightFalloff, &V::_waveMaxHeight,
             &V::_waveMinHeight, &V::_stayVisibleDuration, &V::_fadeOutSpeed, &V::_vfxPoolData, &V::_vfxPoolSize,
             &V::_vfxDuration, &V::_ignoreThemes>();
    t.Operation<&V::OnButtonDown>();
    t.InjectOptional<&V::_themeShop>();
    t.InjectOptional<&V::_signalBus>();
}
REGISTER_COMPONENT(VFXBackgroundController);

}  // namespace gameplay
