/*
 * Turns hits into a fill and earned stars into card animations. Removed tiles are counted from the
 * last star; GetPercentByStar makes a share of the bar from the count, and a short tween shows it
 * from the next frame on. A timed fill goes the other way: it moves the bar and reports the stars
 * it passes to StarCrownManager, whose star change then comes back here. Setup restores the state
 * before play, hidden and raised, on start and on replay.
 */
#include "gameplay/effects/hud/StarCrownBarUI.h"

#include "app/Message.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ReviveConfig.h"
#include "engine/motion/After.h"
#include "engine/motion/Ease.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Tween.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/StarCrownManager.h"
#include "gameplay/effects/hud/StarCrownBarVisualizer.h"
#include "gameplay/effects/hud/StarSongCard.h"
#include "gameplay/tiles/IStarCrownBar.h"
#include "notemode/CantivoGameplayData.h"
#include "player/PlayModes.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace gameplay {
namespace {

constexpr int Slots = 3;

bool HasOverlayRevive() { return config::ConfigManager::Instance()->configsFrb->abReviveUI().IsOverlay; }
bool IsThemeTried() { return player::GlobalService::Instance()->PlayMode() == player::GAME_PLAY_MODE::TRIALTHEMES; }

}  // namespace

void StarCrownBarUI::OnCreate() {
    if (!_visualizer) _visualizer = GetComponent<StarCrownBarVisualizer>();
    _fillRectTransform = FillProgress->GetComponent<RectTransform>();
    _rectTransform = GetComponent<RectTransform>();
    // Kept before Setup lifts the bar, so that each later lift and drop is measured from the same
    // place and replays do not add up.
    _originalPosition = _rectTransform->AnchoredPosition();
}

void StarCrownBarUI::OnStart() {
    using S = StarCrownBarUI;
    if (const auto song = player::GlobalService::Instance()->CurrentSongPlay()) _difficultyTag = song->difficulty;
    const auto core = GamePlayCore::Instance();
    // Leaving before the subscriptions keeps the bar hidden: no start of play reaches it to show
    // it.
    if (!core || !config::ConfigManager::Instance()->configsFrb->enableStarCrownBar ||
        notemode::CantivoGameplayData::IsChallengeMode())
        return SetActive(false);
    _visualizer->ApplyDifficultyStyle(_difficultyTag);
    StarCrownManager::onTileRemoved.Add(this, &S::OnProgressChange);
    StarCrownManager::onTileRemovedForSync.Add(this, &S::OnTileRemovedForSync);
    StarCrownManager::onStarChange.Add(this, &S::OnStarChange);
    core->OnGameStart.Add(this, &S::OnGameStart);
    core->OnLoseGame.Add(this, &S::OnLoseGame);
    core->OnEndTrialTheme.Add(this, &S::OnEndTrialTheme);
    core->OnContinueGame.Add(this, &S::OnContinueGame);
    core->OnEndGame.Add(this, &S::OnEndGame);
    app::MessageBus::Subscribe(app::MessageBusType::GameplayEndlessStart, {this, &S::OnEndlessStart});
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &S::OnReplay});
    Setup();
}

void StarCrownBarUI::Setup() {
    FillProgress->Object()->SetLocalScale(1);
    _fillRectTransform->SetAnchorMin(_fillRectTransform->AnchorMin().WithX(0));
    UpdateProgress(0, false);
    const auto& flag = app::Singleton::FeatureConfig()->NewProgressBar;
    _isNewProgressBarEnabled = flag.IsEnabled();
    InitializeStarCrowns(1.0f / Slots);
    if (_isNewProgressBarEnabled && flag.Config().enableStarsAnimation) StartStarSwingAnimation();
    // A drop still under way is ended first, or it would go on moving the bar after it has been
    // put back up.
    KillTweens(Object());
    _rectTransform->SetAnchoredPosition(_originalPosition + Vector2{0, 200});
    SetActive(false);
}

// Sets where each third ends: a segment of 1/3 gives 1/3, 2/3 and 1. With fewer than three cards
// there are fewer ends, which GetPercentByStar allows for.
void StarCrownBarUI::InitializeStarCrowns(float segment) {
    _segmentPercent = segment;
    _percentSegments.clear();
    for (int k = 0; k < Slots && k < std::ssize(StarPoints); ++k) {
        StarPoints[k]->UpdateState(StarStatus::Inactive, _difficultyTag);
        StarPoints[k]->Object()->SetActive(true);
        _percentSegments.push_back(static_cast<float>(k + 1) * segment);
    }
}

void StarCrownBarUI::StartStarSwingAnimation() {
    for (const auto& slot : StarPoints) {
        // Setup runs again on replay, so the old endless swing has to go before a new one begins
        // from -20.
        KillTweens(slot->Object());
        slot->Object()->SetLocalRotation({0, 0, -20});
        RotateTo(slot->Object(), 15, 0.9f).Delay(0.7f).With(Ease::InOutCubic).Loop(-1, Loops::BackAndForth);
    }
}

// --- how it fills

float StarCrownBarUI::GetPercentByStar(int star) const {
    const auto manager = StarCrownManager::Instance();
    if (!manager || star < 0) return 0;
    const auto& points = manager->pointToNextStar;
    // Full when no further point is listed, and from the third star on until endless mode opens
    // the way to the crowns.
    if (star + 1 >= std::ssize(points) || (star >= Slots && !_isEndlessMode)) return 1;
    // Two stars on one note leave no way between them.
    const int tiles = std::max(points[star + 1] - points[star], 1);
    // Extra hits cannot run past the next star, nor can hits taken back fall below the last one:
    // 25 of 10 gives 1, -4 of 10 gives 0.
    const float way = Clamp01(static_cast<float>(_totalRemovedTiles) / static_cast<float>(tiles));
    const int segment = star % Slots;
    const auto& ends = _percentSegments;
    // The first third starts at the bar's left edge, which has no entry among the ends.
    if (segment == 0 || ends.size() < 2) return ends.empty() ? way : way * ends[0];
    // Star 1 with 5 of 10 hits goes from ends[0] to ends[1], halfway from 1/3 to 2/3, so 0.5; star
    // 4 uses the same stretch. The limit keeps before + 1 inside the list when there are fewer
    // cards.
    const auto before = std::min<std::size_t>(segment - 1, ends.size() - 2);
    return Lerp(ends[before], ends[before + 1], way);
}

float StarCrownBarUI::Progress() const { return _fillRectTransform->AnchorMax().x; }

void StarCrownBarUI::Fill(double value) {
    _fillRectTransform->SetAnchorMax(_fillRectTransform->AnchorMax().WithX(static_cast<float>(value)));
}

bool StarCrownBarUI::HasFillParticle() const {
    return _isNewProgressBarEnabled && app::Singleton::FeatureConfig()->NewProgressBar.Config().enableFillBarParticle;
}

void StarCrownBarUI::UpdateProgress(float value, bool tween) {
    // The new tween starts from where the fill stands now, so the earlier one must not go on
    // writing to the same anchor.
    filling.Kill();
    if (!tween) return Fill(Clamp01(value));
    filling = TweenValue(this, Progress(), Clamp01(value), 0.1f, &StarCrownBarUI::Fill).With(Ease::Linear);
    if (HasFillParticle()) _visualizer->TriggerUpdateParticle();
}

void StarCrownBarUI::UpdateProgress(float from, float to, float duration) {
    UpdateProgress(from, false);
    _updateProgressTween.Kill();
    const auto step = [this](double value) {
        UpdateProgress(static_cast<float>(value), false);
        CheckStarUpdate(static_cast<float>(value));
    };
    _updateProgressTween = TweenValue(this, from, to, duration, step).With(Ease::Linear);
}

void StarCrownBarUI::CheckStarUpdate(float progressX) {
    // A share of 0.5 over a third gives 1.5, so star 1. OnStarChange then stores that number,
    // which keeps the following steps from reporting it again.
    const int star = FloorToInt(progressX / _segmentPercent);
    const auto manager = StarCrownManager::Instance();
    if (star != _currentStar && manager) manager->UpdateStar(star, false);
}

// However many hits a frame has, one tween begins in the next.
void StarCrownBarUI::OnProgressChange() {
    ++_totalRemovedTiles;
    _pendingProgress = GetPercentByStar(_currentStar);
    // Further hits only overwrite the share; the waiting call reads it when it runs and so shows
    // the latest.
    if (!pendingUpdate.IsPending()) pendingUpdate = AfterReal(this, 0, &StarCrownBarUI::ShowPendingProgress);
}

void StarCrownBarUI::ShowPendingProgress() { UpdateProgress(_pendingProgress, true); }

// --- stars and crowns

void StarCrownBarUI::OnStarChange(int star, bool manual) {
    _currentStar = star;
    _totalRemovedTiles = 0;
    std::erase_if(pendingStars, [](const DelayedCall& call) { return !call.IsPending(); });
    if (star <= Slots) {
        pendingStars.push_back(After(this, 1, [this] { ShowEarned(_currentStar - 1, StarStatus::Active); }));
    } else if (star <= 2 * Slots) {
        // Crowns take the cards in the same order as the stars: star 5 gives (5 - 1) % 3 = 1, the
        // second card.
        pendingStars.push_back(After(this, 1, [this, star] { ShowEarned((star - 1) % Slots, StarStatus::Crown); }));
    }
    // A manual change counts as a hit of its own, so the count is 1 after it, not 0.
    if (manual) OnProgressChange();
}

void StarCrownBarUI::ShowEarned(int slot, StarStatus status) {
    if (slot < 0 || slot >= std::ssize(StarPoints)) return;
    const auto card = StarPoints[slot];
    const Callback<> arrived{this, [this, card, status] {
                                 card->UpdateState(status, _difficultyTag);
                                 if (HasFillParticle()) _visualizer->PlayHeadParticle();
                             }};
    if (status == StarStatus::Active) card->SetupStateForAnimation();
    (status == StarStatus::Active ? card->GetAnimStarAppear(arrived) : card->GetAnimCrownAppear(arrived)).Play();
}

// Number 3 is the third star and also the start towards the first crown: with endless mode on,
// GetPercentByStar puts it at the beginning of the first third instead of at 1.
void StarCrownBarUI::TransitionFromStarsToCrowns() {
    _isEndlessMode = true;
    _currentStar = Slots;
}

void StarCrownBarUI::OnEndlessStart(const app::Message&) {
    _visualizer->ToggleEndlessModeVisuals(true);
    if (!_isNewProgressBarEnabled) return;
    TransitionFromStarsToCrowns();
    UpdateProgress(0, false);
}

// --- when it shows

void StarCrownBarUI::OnGameStart(int currentLoop) {
    SetActive(true);
    // Later passes keep endless mode; loop 0, the first pass, leaves it.
    if (currentLoop == 0) _isEndlessMode = false;
    if (Object()->IsActiveInScene()) MoveAnchoredTo(_rectTransform, _originalPosition, 0.5f).With(Ease::OutBack);
}

void StarCrownBarUI::OnLoseGame() {
    if (IsThemeTried() || HasOverlayRevive()) SetActive(false);
}

void StarCrownBarUI::OnEndTrialTheme() {
    if (IsThemeTried()) SetActive(false);
}

void StarCrownBarUI::OnContinueGame() {
    if (HasOverlayRevive()) SetActive(true);
}

void StarCrownBarUI::OnReplay(const app::ReplaySignal&) {
    _currentStar = _totalRemovedTiles = 0;
    _pendingProgress = 0;
    _isEndlessMode = false;
    // Anything still waiting would otherwise bring an old share or star onto the reset bar.
    pendingUpdate.Cancel();
    for (auto& call : pendingStars) call.Cancel();
    _visualizer->ToggleEndlessModeVisuals(false);
    Setup();
}

void StarCrownBarUI::Describe(TypeBuilder<StarCrownBarUI>& t) {
    using S = StarCrownBarUI;
    t.Base<Component>();
    t.Fields<&S::_visualizer, &S::FillProgress, &S::StarPoints>();
    t.InjectOptional<&S::_signalBus>();
}
REGISTER_COMPONENT(StarCrownBarUI);

}  // namespace gameplay
