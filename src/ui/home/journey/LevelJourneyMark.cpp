/*
 * Draws one mark of the level journey from the LevelJourneyMarkData that its cell holds, and
 * claims rewards when it is tapped. Refresh fills in texts, slider, mirroring and visual state;
 * the tap reads the same data again, so what it allows follows the mark's present state.
 */
#include "ui/home/journey/LevelJourneyMark.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/navigation/tutorials/steps/UITutorialStepBinding.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace home {

REGISTER_COMPONENT(LevelJourneyMark);

void Describe(EnumBuilder<JourneyMarkRewardState>& e) {
    using enum JourneyMarkRewardState;
    e.Values<Locked, Claimed, Unclaimed, ReadyToClaim>();
}

void LevelJourneyMark::Describe(TypeBuilder<LevelJourneyMark>& t) {
    using M = LevelJourneyMark;
    t.Base<CellView>();
    t.Fields<&M::_icon, &M::_amountText, &M::_markValueText, &M::_currentProgressText, &M::_progressSlider,
             &M::_markCurrentProgressGroup, &M::_visualState, &M::_clickClaimSFX, &M::_flippedVisuals,
             &M::_tutorialStepBinding>();
    // Optional, so the tap has to check for it.
    t.InjectOptional<&M::_rewardService>();
    t.Operation<&M::OnClickButtonCard>();
}

void LevelJourneyMark::Refresh() {
    const auto mark = data.As<LevelJourneyMarkData>();
    // A cell without such data keeps what it last showed.
    if (!mark) return;
    _icon->sprite = mark->Icon;
    _amountText->SetText(Format("×{0:N0}", mark->Amount));
    _currentProgressText->SetText(Format("{0:N0}", mark->MarkProgressValue));
    _markValueText->SetText(Format("{0:N0}", mark->TotalExpRequirement));
    _progressSlider->SetQuiet(mark->MarkProgress);
    // Only a mark that is partly filled shows the current amount; at exactly 0 or 1 the group is
    // hidden.
    _markCurrentProgressGroup->SetActive(mark->MarkProgress > 0 && mark->MarkProgress < 1);
    for (const auto& part : _flippedVisuals) {
        const auto scale = part->LocalScale();
        // The sign is set outright rather than flipped, so refreshing the cell with another index
        // cannot leave it mirrored wrongly. Odd marks get -1, even ones 1.
        part->SetLocalScale({mark->MarkIndex % 2 ? -1.0f : 1.0f, scale.y, scale.z});
    }
    // The state's text selects the look, so the visual states must be named to match.
    _visualState->SetState(Format("{0}", mark->RewardState));
    _tutorialStepBinding->SetEnabled(mark->RewardState == JourneyMarkRewardState::ReadyToClaim);
}

void LevelJourneyMark::OnClickButtonCard() {
    const auto mark = data.As<LevelJourneyMarkData>();
    if (!mark || mark->RewardState != JourneyMarkRewardState::ReadyToClaim) return;
    // The call names no mark: it grants every reward that the service has cached, not just this
    // one's.
    if (_rewardService) _rewardService->GrantAllCachedReward();
    songs::AudioEffectManager::Instance()->PlaySoundOneShot(_clickClaimSFX);
}

}  // namespace home
