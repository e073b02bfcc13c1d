/*
 * Draws a bar of stars with a mark at each positive milestone, scaled so that the highest
 * milestone stands at the full length. Init builds the marks, places the slider at the earlier
 * count if one is given, and stores the value the bar should end at. PlayProgressEffect only
 * slides to that stored value, so Init has to come first.
 */
#include "events/challenge/SongChallengeProgressUI.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"

namespace events {

REGISTER_COMPONENT(SongChallengeProgressMark);
REGISTER_COMPONENT(SongChallengeProgressUI);

void SongChallengeProgressMark::Describe(TypeBuilder<SongChallengeProgressMark>& t) {
    using M = SongChallengeProgressMark;
    t.Base<Component>();
    t.Fields<&M::_text, &M::_image, &M::reached>();
}

void SongChallengeProgressMark::Init(int markValue, bool isCompleted) {
    _text->SetText(markValue);
    reached->SetActive(isCompleted);
    // Set in both cases, so that a reached mark does not keep the grey.
    _image->material = isCompleted ? nullptr : Assets::Load<Material>("grey");
    if (isCompleted)
        analytics::AnalyticsHelper::LogNormalAnalytic("song_challenge", "milestone_unlock",
                                                      Format("milestone {0}", Object()->SiblingIndex()));
}

void SongChallengeProgressUI::Describe(TypeBuilder<SongChallengeProgressUI>& t) {
    using P = SongChallengeProgressUI;
    t.Base<Component>();
    t.Fields<&P::_progressMarkContainer, &P::markTemplate, &P::_progressSlider, &P::total, &P::_sliderEffectTime,
             &P::_sliderEffectEase>();
}

void SongChallengeProgressUI::Init(const ProgressBarData& data) {
    auto values = data.StarMilestoneValues;
    // A milestone of 0 or less would stand at or before the bar's start. The erasing works on a
    // copy; the caller's data keeps it.
    std::erase_if(values, [](int value) { return value <= 0; });
    // With no milestones left the scale is 1, which keeps the divisions below from dividing by
    // zero.
    const auto most = static_cast<float>(values.empty() ? 1 : std::ranges::max(values));

    const auto strip = _progressMarkContainer->Object();
    // Removed at once, before new marks are added, so that the sibling index which a mark logs
    // counts only the new ones.
    for (const auto& earlier : strip->Children()) DestroyNow(earlier);
    for (const int value : values) {
        const auto mark = Instantiate(markTemplate, strip);
        mark->Init(value, data.CurrentStarProgress >= value);
        // With milestones 5, 10 and 20 on a strip 400 wide, the marks stand at 100, 200 and 400.
        mark->GetComponent<RectTransform>()->SetAnchoredPosition({_progressMarkContainer->Width() * value / most, 0});
        mark->Object()->SetActive(true);
    }
    total->SetText(data.CurrentStarProgress);
    _currentProgressValue = data.CurrentStarProgress / most;
    // With a highest milestone of 20, 12 stars before and 15 now, the bar starts at 0.6 and later
    // slides to 0.75. Without an earlier count it already stands at its end.
    _progressSlider->Set(data.PreviousStarCount.value_or(data.CurrentStarProgress) / most);
}

void SongChallengeProgressUI::PlayProgressEffect() {
    SlideTo(_progressSlider, _currentProgressValue, _sliderEffectTime).With(_sliderEffectEase);
}

}  // namespace events
