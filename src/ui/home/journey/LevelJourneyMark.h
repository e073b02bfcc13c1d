// One milestone of the journey: a lamp with its gift, the experience that it takes, and the string that leads up to it.
#pragma once
#include "engine/sound/AudioClip.h"
#include "player/level/PlayerLevelRewardService.h"
#include "ui/home/Room.h"
#include "ui/navigation/widgets/lists/CellView.h"

namespace engine {
class Image;
class Label;
class Slider;
}  // namespace engine
namespace navigation {
class UITutorialStepBinding;
class VisualState;
}  // namespace navigation

namespace home {

enum class JourneyMarkRewardState : int { Locked = 0, Claimed = 1, Unclaimed = 2, ReadyToClaim = 3 };
void Describe(EnumBuilder<JourneyMarkRewardState>& e);

struct LevelJourneyMarkData : navigation::BaseCellData {
    int Level = 0;
    int TotalExpRequirement = 0;  // from level 0
    int Amount = 0;               // of its first reward
    float MarkProgress = 0;       // 0 to 1
    int MarkIndex = 0;            // in the order of the milestones
    int MarkProgressValue = 0;    // all of the player's experience
    JourneyMarkRewardState RewardState = JourneyMarkRewardState::Locked;
    Asset<Sprite> Icon;
};

class LevelJourneyMark : public navigation::CellView {
public:
    void Refresh() override;
    void OnClickButtonCard() override;
    static void Describe(TypeBuilder<LevelJourneyMark>& t);

private:
    Ref<Image> _icon;
    Ref<Label> _amountText, _markValueText, _currentProgressText;
    Ref<Slider> _progressSlider;
    Ref<SceneObject> _markCurrentProgressGroup;
    Ref<navigation::VisualState> _visualState;  // a state for each JourneyMarkRewardState, by its name
    Asset<AudioClip> _clickClaimSFX;
    std::vector<Ref<SceneObject>> _flippedVisuals;  // mirrored on every other mark
    Ref<navigation::UITutorialStepBinding> _tutorialStepBinding;
    Ref<player::PlayerLevelRewardService> _rewardService;
};

}  // namespace home
