// The thread of a session's stars, with a gift at each milestone: on the challenge's screen, and on the result, where
// it fills from the stars of before the run. Template: "events/star_progress".
#pragma once
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "events/Room.h"

namespace engine {
class Image;
class Label;
class RectTransform;
class Slider;
}  // namespace engine

namespace events {

class SongChallengeProgressMark : public Component {
public:
    void Init(int markValue, bool isCompleted);
    static void Describe(TypeBuilder<SongChallengeProgressMark>& t);

private:
    Ref<Label> _text;
    Ref<Image> _image;  // grey until it is reached
    Ref<SceneObject> reached;
};

class SongChallengeProgressUI : public Component {
public:
    struct ProgressBarData {
        std::vector<int> StarMilestoneValues;
        int CurrentStarProgress = 0;
        std::optional<int> PreviousStarCount;  // shown until PlayProgressEffect
    };

    void Init(const ProgressBarData& data);
    void PlayProgressEffect();
    static void Describe(TypeBuilder<SongChallengeProgressUI>& t);

private:
    Ref<RectTransform> _progressMarkContainer;
    Ref<SongChallengeProgressMark> markTemplate;
    Ref<Slider> _progressSlider;
    Ref<Label> total;
    float _sliderEffectTime = 0.5f;  // seconds
    Ease _sliderEffectEase = Ease::Linear;
    float _currentProgressValue = 0;
};

}  // namespace events
