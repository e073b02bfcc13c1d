/*
 * Adjusts the render scale to hold a target frame time. Each frame DetermineResolution stores the
 * longer of the GPU and CPU times in a ring buffer, and once the cooldown is over it compares the
 * average with the target and takes one step down or up. OnCreate has to run first, as it sizes
 * the buffer and derives the target.
 */
#include "app/kit/components/MobileDynamicResolution.h"

#include "engine/draw/RenderScale.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Label.h"

namespace app {

namespace {
Vector2 WholePicture() { return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}; }
}  // namespace

void MobileDynamicResolution::OnCreate() {
    if (_enableNativeFps) _minTargetFrameRate = ToInt(Screen::FrameRate());
    // In milliseconds: 60 frames a second give about 16.67. The native rate has to be taken over
    // before this.
    _minTargetFrameTime = 1000.0f / static_cast<float>(_minTargetFrameRate);
    // Zeros mark slots not yet measured, which the average leaves out. At least one slot keeps the
    // index's modulo from dividing by zero.
    _frameTimeHistory.assign(std::max(_frameAverageCount, 1), 0);
    // Lets the first change happen without waiting for a cooldown.
    _lastScaleChangeTime = -_scaleChangeCooldown;
    Show(_debugObject, _showDebugInfo);
    if (!_showDebugInfo || !_screenText) return;
    _screenText->SetEnabled(true);
    _screenText->SetText(ReadOut());
}

void MobileDynamicResolution::OnFrame() {
    DetermineResolution();
    if (!_showDebugInfo || !_screenText) return;
    const auto scale = RenderScale::Current();
    _screenText->SetText(ReadOut() + Format("ScaleFactor: {0:F3}x{1:F3}\nGPU: {2:F3} CPU: {3:F3}", scale.x, scale.y,
                                            _gpuFrameTime, _cpuFrameTime));
}

void MobileDynamicResolution::DetermineResolution() {
    // Skips the first two frames; from the third on the counter stays at 3.
    if (_frameCount < 3 && ++_frameCount < 3) return;
    _gpuFrameTime = FrameTiming::Latest().gpuFrameTime;
    _cpuFrameTime = FrameTiming::Latest().cpuFrameTime;
    if (_gpuFrameTime <= 0 && _cpuFrameTime <= 0) return;
    _frameTimeHistory[_frameTimeIndex] = std::max(_gpuFrameTime, _cpuFrameTime);
    _frameTimeIndex = (_frameTimeIndex + 1) % _frameTimeHistory.size();
    // Frames are still recorded during the cooldown; only the change waits.
    if (Time::Game() - _lastScaleChangeTime < _scaleChangeCooldown) return;

    const Vector2 now{_widthScale, _heightScale}, step{_scaleWidthIncrement, _scaleHeightIncrement};
    const double average = AverageFrameTime();
    Vector2 next;
    if (average > _minTargetFrameTime) {
        // By the picture's present size, for a window may have changed it.
        const auto pixels = Vector2{static_cast<float>(_minRawWidth), static_cast<float>(_minRawHeight)};
        // The stricter of both floors holds: a _minRawWidth of 960 on a screen 1920 wide keeps the
        // width scale at 0.5 or more.
        const auto least = Max(Vector2{_minResolutionWidthScale, _minResolutionHeightScale}, pixels / WholePicture());
        next = Max(least, now - step);
    } else if (average < _minTargetFrameTime * _scaleUpThreshold) {
        next = Min(Vector2{_maxResolutionWidthScale, _maxResolutionHeightScale}, now + step);
    } else {
        return;
    }
    // A sum of steps falls a little short of 1.
    const auto bounded = [](float share) { return Near(share, 1) ? 1 : Clamp(share, 0.1f, 1); };
    next = {bounded(next.x), bounded(next.y)};
    // At a bound nothing changes, so the cooldown is not started anew.
    if (Near(next.x, now.x) && Near(next.y, now.y)) return;
    _widthScale = next.x;
    _heightScale = next.y;
    RenderScale::Set(next);
    _lastScaleChangeTime = Time::Game();
}

// Of the frames that have been measured so far.
double MobileDynamicResolution::AverageFrameTime() const {
    double sum = 0, count = 0;
    for (const double time : _frameTimeHistory) {
        sum += time;
        count += time > 0;
    }
    // The count is at least 1, because DetermineResolution stores a time above 0 before it asks.
    return sum / count;
}

std::string MobileDynamicResolution::ReadOut() const {
    const auto pixels = RenderScale::Current() * WholePicture();
    return Format("Scale: {0:F3}x{1:F3}\nResolution: {2}x{3}\n", _widthScale, _heightScale, CeilToInt(pixels.x),
                  CeilToInt(pixels.y));
}

void MobileDynamicResolution::Describe(TypeBuilder<MobileDynamicResolution>& t) {
    using M = MobileDynamicResolution;
    t.Base<Component>();
    t.Fields<&M::_enableNativeFps, &M::_minTargetFrameRate, &M::_scaleUpThreshold, &M::_maxResolutionWidthScale,
             &M::_maxResolutionHeightScale, &M::_minResolutionWidthScale, &M::_minResolutionHeightScale,
             &M::_minRawWidth, &M::_minRawHeight, &M::_scaleWidthIncrement, &M::_scaleHeightIncrement,
             &M::_scaleChangeCooldown, &M::_frameAverageCount, &M::_showDebugInfo, &M::_screenText, &M::_debugObject>();
}
REGISTER_COMPONENT(MobileDynamicResolution);

}  // namespace app
