/*
 * Leads the start tile from the set-up to the tap. The set-up puts a copy of the idle effect on
 * the scene's tile and either locks the tile until the show ahead is over or opens it directly; a
 * loaded theme goes through the same steps again. The start of the first pass clears the effect
 * and flashes the tile. The tile is looked up anew at each step, since the scene may have replaced
 * it in between.
 */
#include "gameplay/effects/StartingSceneFXController.h"

#include "app/OffloadFeatureType.h"
#include "app/SignalBus.h"
#include "app/registry/OffloadFeaturesManager.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/effects/StartNoteIdleFX.h"
#include "gameplay/effects/shows/ActionPhaseVFXHandler.h"
#include "gameplay/effects/tap/SimpleTapEffect.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/profile/PlayerDataService.h"
#include "themes/IThemeManager.h"
#include "themes/ThemeShop.h"

namespace gameplay {

namespace {

constexpr float FlashSeconds = 0.3f;
constexpr Color HalloweenFlash{254 / 255.0f, 210 / 255.0f, 0, 1};

bool IsTutorialDone() { return player::PlayerDataService::Instance()->isTutorialDone(); }

// Null when there is no scene controller, or when it has no start tile at present.
Ref<TileStart> StartTileOfScene() {
    const auto scene = GamePlayCore::Instance()->gamePlaySceneController;
    return scene ? scene->startTile : nullptr;
}

}  // namespace

void StartingSceneFXController::OnEnable() {
    if (_themeShop) _themeShop->OnThemeLoaded.AddOnce(this, &StartingSceneFXController::OnThemeLoaded);
    ActionPhaseVFXHandler::OnVisualShown.AddOnce(this, &StartingSceneFXController::OnActionPhaseVisualShown);
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &StartingSceneFXController::OnReplay});
    const auto core = GamePlayCore::Instance();
    // The theme, the show and the replay signal are followed even without a core; only the events
    // below need one.
    if (!core) return;
    core->OnGameSetUp.AddOnce(this, &StartingSceneFXController::OnGameSetUp);
    core->OnGameStart.AddOnce(this, &StartingSceneFXController::OnGameStart);
}

void StartingSceneFXController::OnDisable() {
    if (_themeShop) _themeShop->OnThemeLoaded.Remove(this, &StartingSceneFXController::OnThemeLoaded);
    ActionPhaseVFXHandler::OnVisualShown.Remove(this, &StartingSceneFXController::OnActionPhaseVisualShown);
    if (_signalBus) _signalBus->Unsubscribe<app::ReplaySignal>({this, &StartingSceneFXController::OnReplay});
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    core->OnGameSetUp.Remove(this, &StartingSceneFXController::OnGameSetUp);
    core->OnGameStart.Remove(this, &StartingSceneFXController::OnGameStart);
}

// New players may be shown how to begin in another way.
bool StartingSceneFXController::CanShowStartNote() const {
    // The idle effect and the flash are left out only when three things meet: the tutorial is not
    // done, there is a manager, and it has the onboarding hint included and enabled.
    const Ref<app::OffloadFeaturesManager> features = app::Singleton::OffloadFeaturesManager;
    return IsTutorialDone() || !features || !features->IsIncludedAndEnabled(app::OffloadFeatureType::OnboardingHintUIX);
}

void StartingSceneFXController::OnGameSetUp() {
    _currentTileStart = StartTileOfScene();
    if (!_currentTileStart) return;
    // Even without the idle effect the tile must be opened, or the run could not be started.
    if (!CanShowStartNote()) return _currentTileStart->ToggleInteractableState(true);
    // The copy is a child of the tile and is destroyed along with it. A set-up with a new tile
    // therefore finds none and makes another, while one with the same tile uses the copy again.
    if (!idleFX && _startNoteIdleFX) idleFX = Instantiate(_startNoteIdleFX, _currentTileStart->Object());
    if (idleFX) {
        // `Play` ignores rings that are still moving, so they are cleared here to let it begin
        // afresh.
        idleFX->StopAndClear();
        _currentTileStart->InitIdleFx(idleFX);
    }
    // With a show ahead the tile stays locked until `OnVisualShown` is raised. Otherwise the same
    // handler is called directly, so both ways end in the same steps.
    if (ActionPhaseVFXHandler::IsShowAhead()) {
        _currentTileStart->ToggleInteractableState(false);
    } else {
        OnActionPhaseVisualShown();
    }
}

void StartingSceneFXController::OnThemeLoaded() {
    // Goes before the set-up, so that a picture from the tile of the theme before does not stay.
    if (idleFX) idleFX->ResetIdleStartingText();
    OnGameSetUp();
}

// The strip may have put a start tile of its own in place since the set-up.
void StartingSceneFXController::OnActionPhaseVisualShown() {
    _currentTileStart = StartTileOfScene();
    if (_currentTileStart) _currentTileStart->ToggleInteractableState(true);
    if (idleFX) idleFX->Play();
}

// Later passes begin without a start tile.
void StartingSceneFXController::OnGameStart(int loop) {
    // The first pass has loop 0.
    if (loop > 0 || !CanShowStartNote()) return;
    if (idleFX) idleFX->StopAndClear();
    // Before the tutorial is done the effect is not kept for a replay; the next set-up makes a new
    // copy.
    if (idleFX && !IsTutorialDone()) Destroy(idleFX->Object());
    FlashStartTile();
}

void StartingSceneFXController::OnReplay(const app::ReplaySignal&) {
    if (idleFX) idleFX->StopAndClear();
}

void StartingSceneFXController::FlashStartTile() const {
    if (!_simpleTapEffectTemplate || !_currentTileStart || !_currentTileStart->sprite) return;
    const auto flash = Instantiate(_simpleTapEffectTemplate, _effectParent);
    flash->SetUp(_currentTileStart->sprite);
    if (_themeManager && _themeManager->GetCurrentThemeID() == "HALLOWEEN") flash->SetFlashColor(HalloweenFlash);
    // Each flash is an object of its own and removes itself when it is done. The handler is in
    // place before the effect starts.
    flash->OnComplete = {flash, [](const Ref<GamePlayTapEffect>& done) { Destroy(done->Object()); }};
    flash->PlayEffect(FlashSeconds);
}

void StartingSceneFXController::Describe(TypeBuilder<StartingSceneFXController>& t) {
    using S = StartingSceneFXController;
    t.Base<Component>();
    t.Fields<&S::_startNoteIdleFX, &S::_simpleTapEffectTemplate, &S::_effectParent, &S::_themeShop>();
    // Both may be missing, which is why they are checked before each use.
    t.InjectOptional<&S::_themeManager>();
    t.InjectOptional<&S::_signalBus>();
}
REGISTER_COMPONENT(StartingSceneFXController);

}  // namespace gameplay
