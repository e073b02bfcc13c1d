/*
 * Draws a bar that fills as tiles are removed and lights a star or crown at the end of each
 * segment. Events of StarCrownManager change the counters at once, while the fill and the lighting
 * may follow after a delay. GetPercentByStar turns the counters into a share of the whole, and
 * Fill draws that share. Both depend on LayOut, which finds the width and the number of segments
 * and runs again when lanes or song change. The bar starts hidden and raised; the set-up shows it
 * and the start of the game slides it into place.
 */
#include "gameplay/effects/hud/StarCrownBar.h"

#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ReviveConfig.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/After.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/older/ContinuePopUpAB_Apr1.h"
#include "gameplay/core/scene/UIEndLessModePopup.h"
#include "gameplay/effects/StarCrownManager.h"
#include "notemode/CantivoGameplayData.h"
#include "player/session/GlobalService.h"

namespace gameplay {

namespace {

constexpr int Stars = 3;

const config::GameConfigFirebase& Remote() { return *config::ConfigManager::Instance()->configsFrb; }
bool IsTrialOfThemes() { return player::GlobalService::Instance()->PlayMode() == player::GAME_PLAY_MODE::TRIALTHEMES; }

}  // namespace

void StarCrownBar::OnCreate() {
    // Kept before Init raises the object, because OnGameStart slides back to it.
    place = Object()->LocalPosition();
    const auto core = GamePlayCore::Instance();
    // Returns before any event is added, so in these cases nothing later can show the bar again.
    if (!core || !Remote().enableStarCrownBar || notemode::CantivoGameplayData::IsChallengeMode())
        return SetActive(false);
    StarCrownManager::onTileRemoved.Add(this, &StarCrownBar::OnTileRemoved);
    StarCrownManager::onTileRemovedForSync.Add(this, &StarCrownBar::OnTileRemovedForSync);
    StarCrownManager::onStarChange.Add(this, &StarCrownBar::OnStarChange);
    core->OnGameSetUp.Add(this, &StarCrownBar::OnGameSetUp);
    core->OnLaneSizeCalculated.Add(this, &StarCrownBar::LayOut);
    core->OnGameStart.Add(this, &StarCrownBar::OnGameStart);
    core->OnLoseGame.Add(this, &StarCrownBar::OnLoseGame);
    core->OnEndGame.Add(this, &StarCrownBar::OnEndGame);
    core->OnEndTrialTheme.Add(this, &StarCrownBar::OnEndTrialTheme);
    core->OnContinueGame.Add(this, &StarCrownBar::OnContinueGame);
    ContinuePopUpAB_Apr1::OnContinueFree.Add(this, &StarCrownBar::OnContinueGame);
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &StarCrownBar::OnReplay});
    SetDefaultSprites();
    Init();
}

// --- how it lies

void StarCrownBar::Init() {
    SetActive(false);
    LayOut();
    Object()->SetLocalPosition(place + Vector3{0, _raised, 0});
}

// From the first string to the last.
void StarCrownBar::LayOut() {
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    // The lanes are measured in the world and the parts lie inside this object, hence the
    // division: lanes 6 apart at a scale of 2 give a width of 3.
    width = (core->GetXByLane(GamePlayCore::MAX_LANE - 1) - core->GetXByLane(0)) / Object()->Scale().x;
    const bool hasCrowns = HasMorePasses();
    segments = hasCrowns ? static_cast<int>(StarPoints.size()) : Stars;
    // The extra height leaves half of it at each side for the round ends, to match Fill.
    if (BackgroundProgress) BackgroundProgress->size.x = width + BackgroundProgress->size.y;
    if (TrailProgressEffect) {
        TrailProgressEffect->SetLocalPosition(PlaceOf(1));
        TrailProgressEffect->SetActive(currentStar < static_cast<int>(StarPoints.size()));
    }
    for (int i = 0; i < static_cast<int>(StarPoints.size()); ++i) {
        const auto& star = StarPoints[static_cast<std::size_t>(i)]->Object();
        star->SetActive(i < segments);
        // Each star stands at the end of its segment: with three segments the first is at 1/3 and
        // the third at the right end.
        star->SetLocalPosition(PlaceOf(static_cast<float>(i + 1) / static_cast<float>(segments)));
    }
    DrawStars();
    // The share stays the same, but its length has to follow the new width.
    Fill(progress);
}

// A share of 0 is the left end and 1 the right, with the object in the middle: for a width of 6,
// 0.75 lies at 1.5.
Vector2 StarCrownBar::PlaceOf(float share) const { return {width * (share - 0.5f), 0}; }

// Its ends are round, also where nothing is filled.
void StarCrownBar::Fill(double value) {
    progress = static_cast<float>(value);
    if (HeadProgressEffect) HeadProgressEffect->Object()->SetLocalPosition(PlaceOf(progress));
    if (!FillProgress) return;
    FillProgress->size.x = width * progress + FillProgress->size.y;
    // The sprite is placed by its centre, so it goes to half the share. With a width of 6 and a
    // progress of 0.5 it lies at -1.5 and reaches from -3 to 0, without its ends.
    FillProgress->Object()->SetLocalPosition(PlaceOf(progress / 2));
}

void StarCrownBar::SetCustomSprites(const ProgressBarAssets& progressBarAssets) {
    sprites = progressBarAssets;
    if (BackgroundProgress) {
        BackgroundProgress->sprite = sprites.backgroundSprite;
        BackgroundProgress->color = sprites.backgroundColor;
        BackgroundProgress->size.y = sprites.borderRectHeight;
    }
    if (FillProgress) {
        FillProgress->sprite = sprites.fillSprite;
        FillProgress->color = sprites.fillColor;
        FillProgress->size.y = sprites.fillRectHeight;
    }
    if (HeadProgressEffect) HeadProgressEffect->sprite = sprites.headDecor;
    // litStars is untouched, so stars already lit stay lit in the new sprites.
    DrawStars();
}

void StarCrownBar::DrawStars() {
    for (int i = 0; i < static_cast<int>(StarPoints.size()); ++i) {
        const bool isLit = i < litStars;
        StarPoints[static_cast<std::size_t>(i)]->sprite = i < Stars
                                                              ? (isLit ? sprites.starActive : sprites.starNormal)
                                                              : (isLit ? sprites.crownActive : sprites.crownNormal);
    }
}

// --- how it fills

float StarCrownBar::GetPercentByStar(int star) const {
    const auto manager = StarCrownManager::Instance();
    if (!manager || star >= segments || star >= 6) return manager ? 1 : 0;
    const auto& points = manager->pointToNextStar;
    const auto next = static_cast<std::size_t>(star + 1);
    const int tiles = points[next] - points[next - 1];
    const float way = tiles > 0 ? Clamp01(static_cast<float>(totalRemovedTiles) / static_cast<float>(tiles))
                                : static_cast<float>(totalRemovedTiles > 0);
    return (static_cast<float>(star) + way) / static_cast<float>(segments);
}

void StarCrownBar::UpdateProgress(float value, bool tween) {
    // A tween still running would write over the new value. The next one starts at the progress
    // now drawn, so quick tiles do not make the bar jump.
    filling.Kill();
    if (!tween) return Fill(value);
    filling = TweenValue(this, progress, value, 0.1f, &StarCrownBar::Fill);
}

void StarCrownBar::UpdateProgress(float from, float to, float duration) {
    updateProgressTween.Kill();
    UpdateProgress(from, false);
    const auto step = [this](double value) {
        Fill(value);
        // The small addition keeps rounding from losing a star: two thirds times 3 may come out
        // just below 2, and the cast would make that 1.
        const int star = static_cast<int>(value * segments + 0.0001);
        const auto manager = StarCrownManager::Instance();
        if (star != currentStar && manager) manager->UpdateStar(star, false);
    };
    updateProgressTween = TweenValue(this, from, to, duration, step).With(Ease::Linear);
}

// Reads the counters when it runs, not when the tile fell, so delayed calls aim at the latest
// state.
void StarCrownBar::Grow() { UpdateProgress(GetPercentByStar(currentStar), true); }

void StarCrownBar::GrowSoon() {
    if (_secondsToGrow > 0) {
        After(this, _secondsToGrow, &StarCrownBar::Grow);
    } else {
        Grow();
    }
}

void StarCrownBar::OnTileRemoved() {
    ++totalRemovedTiles;
    GrowSoon();
}

// The tile that brought the star is the first on the way to the next one.
void StarCrownBar::OnStarChange(int star, bool manualPlay) {
    currentStar = star;
    totalRemovedTiles = 0;
    // The star is captured because currentStar may have moved on by the time it lights.
    After(this, _secondsToLight, [this, star] { OnStarLit(star); });
    if (TrailProgressEffect && star >= static_cast<int>(StarPoints.size())) TrailProgressEffect->SetActive(false);
    if (manualPlay) OnTileRemoved();
}

void StarCrownBar::OnStarLit(int star) {
    if (star > currentStar) return;  // the song has begun anew
    litStars = star;
    DrawStars();
    // Star 0 only redraws, and a star beyond the list has no object to enlarge.
    if (star < 1 || star > static_cast<int>(StarPoints.size())) return;
    const auto& lit = StarPoints[static_cast<std::size_t>(star - 1)]->Object();
    // Running tweens end before the scale is read, because the new one returns to that scale: a
    // star of size 1 shrinks from 1.3 back to 1.
    KillTweens(lit, true);
    const float size = lit->LocalScale().x;
    ScaleTo(lit, size, 0.18f).From(size * 1.3f);
    if (!StarLitEffect) return;
    StarLitEffect->SetLocalPosition(lit->LocalPosition());
    // Switched off and on, so that an effect still active from the last star begins again.
    StarLitEffect->SetActive(false);
    StarLitEffect->SetActive(true);
}

// --- when it shows

void StarCrownBar::OnGameSetUp() {
    LayOut();
    SetActive(!notemode::CantivoGameplayData::IsChallengeMode());
}

void StarCrownBar::OnGameStart(int) {
    SetActive(!notemode::CantivoGameplayData::IsChallengeMode());
    // Leaves the slide below as the only tween that moves the bar.
    KillTweens(Object());
    MoveLocalTo(Object(), place, 0.5f).With(Ease::OutCubic);
}

void StarCrownBar::OnLoseGame() {
    if (IsTrialOfThemes()) return SetActive(false);
    // The bar makes way only for a revive screen that is an overlay. OnContinueGame asks the same,
    // so it brings back what was hidden here.
    if (!Remote().abReviveUI().IsOverlay) return;
    SetActive(false);
    if (TargetCamera) TargetCamera->depth = 20;
}

void StarCrownBar::OnContinueGame() {
    if (Remote().abReviveUI().IsOverlay) SetActive(true);
}

void StarCrownBar::OnEndTrialTheme() {
    if (IsTrialOfThemes()) SetActive(false);
}

void StarCrownBar::OnReplay(const app::ReplaySignal&) {
    // Cleared before LayOut, which draws from these values. With currentStar at 0, a lighting
    // still pending from the last run is turned away in OnStarLit.
    currentStar = litStars = totalRemovedTiles = 0;
    UpdateProgress(0, false);
    LayOut();
}

void StarCrownBar::Describe(TypeBuilder<StarCrownBar>& t) {
    using S = StarCrownBar;
    t.Base<Component>();
    t.Fields<&S::BackgroundProgress, &S::FillProgress, &S::HeadProgressEffect, &S::TrailProgressEffect, &S::StarPoints,
             &S::StarLitEffect, &S::TargetCamera, &S::_defaultProgressBar, &S::_raised, &S::_secondsToLight,
             &S::_secondsToGrow>();
    t.InjectOptional<&S::_signalBus>();
}
REGISTER_COMPONENT(StarCrownBar);

}  // namespace gameplay
