#include "gameplay/core/GamePlayCore.h"

#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "app/signals/ProjectSignals.h"
#include "engine/base/Number.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Slider.h"
#include "gameplay/core/ChangeSyncLineBaseOnTouch.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/core/GamePlaySceneController.h"
#include "gameplay/core/ShieldActivation.h"
#include "gameplay/tiles/ITileOverlayProvider.h"
#include "gameplay/tiles/ITileProvider.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void GamePlayCore::OnCreate() {
    if (!cam) return;
    trans = cam->Object();
    initialCameraPosition = trans->Position();
    TileBase::CurrentCamera = cam;
}

void GamePlayCore::OnEnable() {
    AlignTiles();
    if (_signalBus) _signalBus->Subscribe<app::SongEndEffectSignal>({this, &GamePlayCore::OnSongEndEffectSignal});
}

void GamePlayCore::OnDisable() {
    Stop();
    if (_signalBus) _signalBus->Unsubscribe<app::SongEndEffectSignal>({this, &GamePlayCore::OnSongEndEffectSignal});
}

void GamePlayCore::OnSongEndEffectSignal(const app::SongEndEffectSignal& signal) {
    _isEffectPlaying = signal.IsPlaying;
}

void GamePlayCore::SetTilePrefabs(const Tiles& prefabs) {
    if (TileProvider) TileProvider->SetTilePrefabs(prefabs);
}

void GamePlayCore::ReloadTileSet() {
    if (gamePlaySceneController) gamePlaySceneController->ReloadTileSet();
    ReloadTileBase();
}

void GamePlayCore::ReloadTileBase() {
    if (TileOverlayProvider) TileOverlayProvider->InitInitialOverlayTilePool(1);
    indexCurrentNote = firstOrderNode;
    for (const auto& tile : std::exchange(activeTiles, {}))
        if (tile) Destroy(tile->Object());
    SpawnNewTiles();
}

void GamePlayCore::OnSliderChange(float value) {
    modSizeY = tileSizeY * (2 * value - 1);
    if (txtSlider) txtSlider->SetText(Format("{0}", value));
}

void GamePlayCore::SetCurrentScale(float scale) {
    _currentScale = scale;
    OnChangeCurrentScale.Raise(scale);
}

void GamePlayCore::SetCurrentScale(const std::string& text) {
    if (const auto scale = ParseFloat(text)) SetCurrentScale(*scale);
}

bool GamePlayCore::GetVFXState(app::VfxId id) const {
    const auto found = VFXStates.find(id);
    return found == VFXStates.end() || found->second;
}

float GamePlayCore::GetXByLane(int lane) const {
    return left->Position().x + tileSizeX * (static_cast<float>(lane) + 0.5f);
}

GamePlayCore::Tiles GamePlayCore::GetActiveTilesByType(NoteDataType type) const {
    Tiles found;
    for (const auto& tile : activeTiles)
        if (tile && tile->noteData && tile->noteData->type == type) found.push_back(tile);
    return found;
}

bool GamePlayCore::IsInFeverMode() const { return fever && fever->isInfeverMode; }

float GamePlayCore::GetSongCompletionPercentage() const {
    if (Counter::star > 2) return 100;
    if (noteDatas.empty()) return 0;
    return std::ceil(static_cast<float>(Counter::tile_hit) / static_cast<float>(noteDatas.size()) * 100);
}

// --- still to come

void GamePlayCore::OnDestroy() {}
void GamePlayCore::CheckShieldGameplay() {}
void GamePlayCore::Setup(const std::string&, const std::string&, bool, const NoteList& notes,
                         const Asset<AudioClip>& songClip, const Asset<AudioClip>&, const NoteList&, float, float,
                         const Shared<songs::ConfigSongDataItem>&) {
    noteDatas = curListNote = notes;
    clip = songClip;
    OnGameSetUp.Raise();
}
bool GamePlayCore::StartGame() {
    if ((isPlaying && !isEnded) || noteDatas.empty()) return false;
    isPlaying = true;
    isEnded = false;
    OnGameStart.Raise(currentLoop);
    return true;
}
void GamePlayCore::CreateSession() {}
float GamePlayCore::NoteTimeUnit() const { return 250; }

void GamePlayCore::Describe(TypeBuilder<GamePlayCore>& t) {
    t.Base<Component>();
    t.Fields<&GamePlayCore::cam, &GamePlayCore::perfectLine, &GamePlayCore::syncLine, &GamePlayCore::left,
             &GamePlayCore::right, &GamePlayCore::top, &GamePlayCore::bottom, &GamePlayCore::backCollider,
             &GamePlayCore::source, &GamePlayCore::noteResume, &GamePlayCore::shield, &GamePlayCore::fever,
             &GamePlayCore::changeSyncLine, &GamePlayCore::tutorialObj, &GamePlayCore::uiBoost,
             &GamePlayCore::sliderBar, &GamePlayCore::txtSlider, &GamePlayCore::tiles,
             &GamePlayCore::autoCalculateAnchors, &GamePlayCore::countMaxActiveTiles>();
    t.Fields<&GamePlayCore::TileProvider, &GamePlayCore::TileOverlayProvider>();
    t.Operations<&GamePlayCore::OnPointerDown_BackCollider, &GamePlayCore::OnSliderChange, &GamePlayCore::SkipTutorial,
                 &GamePlayCore::StartSpectatorMode, &GamePlayCore::ReplayGame>();
    t.InjectOptional<&GamePlayCore::_signalBus>();
}
REGISTER_COMPONENT(GamePlayCore);

}  // namespace gameplay
