// Keeps the frame rate near its target on slow devices: while frames take too long it lets fewer pixels be drawn, a
// step at a time, and more again when there is time to spare. The last scale stays when it is destroyed.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace app {

class MobileDynamicResolution : public Component {
public:
    bool _enableNativeFps = false;  // aim at the display's rate
    int _minTargetFrameRate = 60;
    float _scaleUpThreshold = 0.8f;  // share of the target's frame time below which the scale grows
    float _maxResolutionWidthScale = 1, _maxResolutionHeightScale = 1;
    float _minResolutionWidthScale = 0.5f, _minResolutionHeightScale = 0.5f;
    int _minRawWidth = 640, _minRawHeight = 1136;  // pixels
    float _scaleWidthIncrement = 0.05f, _scaleHeightIncrement = 0.05f;
    float _scaleChangeCooldown = 0.5f;  // seconds of game time
    int _frameAverageCount = 5;
    bool _showDebugInfo = false;
    Ref<Label> _screenText;
    Ref<SceneObject> _debugObject;

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<MobileDynamicResolution>& t);

private:
    void DetermineResolution();
    double AverageFrameTime() const;
    std::string ReadOut() const;

    float _minTargetFrameTime = 16.67f;  // milliseconds, as the other times of frames
    float _widthScale = 1, _heightScale = 1;
    int _frameCount = 0;
    double _gpuFrameTime = 0, _cpuFrameTime = 0;
    double _lastScaleChangeTime = 0;
    std::vector<double> _frameTimeHistory;
    std::size_t _frameTimeIndex = 0;
};

}  // namespace app
