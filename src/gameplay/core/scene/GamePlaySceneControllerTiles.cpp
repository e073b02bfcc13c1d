// Which tiles the run is played with, and how the background follows stars and fever.
#include "analytics/AnalyticsHelper.h"
#include "app/Async.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/kit/ExtendedGameObject.h"
#include "app/registry/OffloadFeaturesManager.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "devtools/GMTool.h"
#include "engine/base/Text.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Container.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/effects/SliceAnim.h"
#include "gameplay/tiles/TileSetItem.h"
#include "gameplay/tiles/start/NewTutorialController.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "themes/ThemeShop.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"
#include "ui/navigation/widgets/layout/ScaleToFill.h"

namespace gameplay {

using analytics::AnalyticsHelper;
using app::MessageBusType;
using config::ConfigABThemeSelection;
using player::GlobalService;

namespace {

// Returns a copy, and a default one while no shop settings exist, so callers can read the fields
// without a null check.
config::ThemeShopConfig ShopConfig() {
    const auto& shop = config::ConfigManager::Instance()->configsFrb->themeShopConfig;
    return shop ? *shop : config::ThemeShopConfig();
}

bool IsChosenByTest() {
    return ConfigABThemeSelection::RunSelectionThemeTiles() || ConfigABThemeSelection::RunSelectionTheme() ||
           ConfigABThemeSelection::RunSelectionThemeV2();
}

// With the feature off or the tutorial done this is a default hint, and MakeStartTile goes by that
// one's type.
config::OnboardingHintConfig HintOfFirstSong() {
    const Ref<app::OffloadFeaturesManager> features = app::Singleton::OffloadFeaturesManager;
    const bool isOn = features && features->IsIncludedAndEnabled(app::OffloadFeatureType::OnboardingHintUIX);
    if (!isOn || player::PlayerDataService::Instance()->isTutorialDone()) return {};
    return app::Singleton::FeatureConfig()->OnboardingHint.Config();
}

// The video stays hidden until the delayed call, which activates the object first and then plays
// the clip with the given index.
void PlaySoon(const Ref<NewVideoTutorial>& video, int index) {
    video->Object()->SetActive(false);
    const auto play = [video, index] {
        video->Object()->SetActive(true);
        video->Play(index);
    };
    app::Async::Call({video, play}, 1);
}

// White stands in when there is no tile or it has no text, so a colour can always be passed on.
Color TextColorOf(const Ref<TileStart>& tile) {
    return tile && tile->textStart ? tile->textStart->color : Color::White;
}

}  // namespace

// --- of the theme

TileSet GamePlaySceneController::GetTileSet() const {
    // Without a cosmetic controller the set is empty; callers therefore test tileStart before they
    // build anything from it.
    return cosmeticController ? cosmeticController->GetTileSet() : TileSet();
}

Ref<themes::ThemeController> GamePlaySceneController::GetCurTheme() const {
    return cosmeticController ? cosmeticController->dataTheme : nullptr;
}

// Picks one of three sources: hint type 1 takes the video lesson, type 2 the lessons' own start
// note, and anything else the theme's tile. Both hints also need the lessons to be present. It
// overwrites startTile without removing the old one, so a caller that has one must call
// RemoveStartTile first.
void GamePlaySceneController::MakeStartTile(const TileSet& tileSet) {
    const auto hint = HintOfFirstSong();
    const auto lessons = NewTutorialController::Instance();
    if (lessons && hint.OnboardingHintType == 1) {
        startTile = app::ExtendedGameObject::Instantiate(lessons->VideoTutorial(), Object());
        startTile->Object()->SetLocalPosition(Vector3());
        PlaySoon(startTile->Object()->GetInChildren<NewVideoTutorial>(true), hint.VideoType);
    } else {
        const auto model = lessons && hint.OnboardingHintType == 2 ? lessons->TutorialStartNote() : tileSet.tileStart;
        // Without a model the method leaves startTile as it was, which may be null.
        if (!model) return;
        startTile = app::ExtendedGameObject::InstantiateWith(_resolver, model, Object());
    }
    startTile->SetCam(cam);
}

void GamePlaySceneController::RemoveStartTile() {
    // The choice is taken out before the comparison below and cleared at the same time, so the
    // same entry can be chosen again later.
    const auto chosen = std::exchange(previousTileSet, nullptr);
    if (chosen) chosen->UnSelect();
    if (!startTile) return;
    startTile->Hide();
    // A start tile that belongs to the chosen entry is only hidden, since the entry's set still
    // points to it and shows it again on the next choice. Any other is destroyed.
    if (!chosen || chosen->_tileSet.tileStart != startTile) Destroy(startTile->Object());
    startTile = nullptr;
}

void GamePlaySceneController::ApplyTiles(const TileSet& tileSet) {
    if (gamePlay) gamePlay->SetTilePrefabs(tileSet.tiles);
    if (loseLogic && tileSet.tileLose) {
        // The previous mark is an instance made here, so it is destroyed before the new one
        // replaces it. A set without a lose mark keeps the old one in use.
        if (loseMark) Destroy(loseMark->Object());
        loseMark = app::ExtendedGameObject::Instantiate(tileSet.tileLose);
        loseLogic->SetSpriteLose(loseMark);
    }
    // Fired last and with the current start tile, so a caller that changes the tile must do so
    // before calling ApplyTiles, as ReloadTileSet does.
    if (_signalBus) _signalBus->Fire(app::TilesetAppliedSignal{startTile});
}

void GamePlaySceneController::setLaneDefault(const TileSet&) {
    // The tile set passed in is not used: the present start tile goes back to lane 2, whatever its
    // look.
    if (startTile) startTile->ShowAtLane(StartLane);
}

// The shop has a start tile of its own, which then takes the colour of the theme's.
void GamePlaySceneController::ShowThemeShop() {
    if (!themeShop) return;
    const auto shop = ShopConfig();
    const bool isOn = shop.themeShopEnable && player::PlayerDataService::Instance()->isTutorialDone();
    themeShop->Object()->SetActive(isOn);
    // Up to here only the shop's visibility has changed; leaving now keeps the theme's start tile
    // in use.
    if (!isOn || !shop.useTapToStartTile || !themeShop->startTile) return;
    // Must be read before RemoveStartTile, which sets startTile to null; afterwards TextColorOf
    // would give white instead of the theme's colour.
    const auto color = TextColorOf(startTile);
    RemoveStartTile();
    startTile = themeShop->startTile;
    startTile->Object()->SetActive(true);
    startTile->SetTextColor(color);
    startTile->SetCam(cam);
    startTile->ShowAtLane(StartLane);
}

void GamePlaySceneController::ReloadTileSet() {
    const auto tileSet = GetTileSet();
    const auto shop = ShopConfig();
    // Three cases. If the shop brings its own start tile, that one stays and only its text colour
    // follows the theme. If the shop is on without one, the start tile is built anew. If the shop
    // is off, the start tile is left alone. The other tiles are applied in each case.
    if (shop.themeShopEnable && shop.useTapToStartTile && themeShop && themeShop->startTile) {
        if (tileSet.tileStart) {
            // The sample exists only to have its text colour read and is destroyed straight away.
            const auto sample = app::ExtendedGameObject::Instantiate(tileSet.tileStart, Object());
            themeShop->startTile->SetTextColor(TextColorOf(sample));
            Destroy(sample->Object());
        }
    } else if (shop.themeShopEnable && tileSet.tileStart) {
        RemoveStartTile();
        MakeStartTile(tileSet);
        startTile->ShowAtLane(StartLane);
    }
    ApplyTiles(tileSet);
}

// --- chosen by the player

// In a test of it; each entry of the panel stands for a set.
void GamePlaySceneController::ShowTileSets() {
    if (!panelSelectTileScrollRect) return;
    const auto& panel = panelSelectTileScrollRect->Object();
    // Outside the tests the panel is hidden, but its entries are still prepared below.
    panel->SetActive(IsChosenByTest());
    for (const auto& item : panel->GetAllInChildren<TileSetItem>()) {
        // An entry that already has a start tile is not set up again, so a repeated call keeps the
        // tiles made before.
        if (!item->_tileSet.tileStart) item->Setup(item->GetComponent<TileSetData>()->tileSet, Object());
        item->OnClick.AddOnce(this, &GamePlaySceneController::ChangeTileSet);
    }
}

void GamePlaySceneController::ChangeTileSet(const Ref<TileSetItem>& item) {
    const auto theme = GetCurTheme();
    // Nothing changes when the theme has its own selection, when there is no entry, or when the
    // entry is the current one.
    if ((theme && theme->isSelectTheme) || !item || item == previousTileSet) return;
    const auto& tileSet = item->_tileSet;
    const Ref<TileStart> chosen = tileSet.tileStart;
    if (!chosen) return;
    // With no start tile yet, the new one appears in lane 2. Otherwise it takes the place of the
    // old one: if that waited in lane 3, so does the new one. While RunSelectionTheme is on,
    // neither tile is hidden or shown here and just the reference moves.
    if (!startTile) {
        chosen->ShowAtLane(StartLane);
    } else if (!ConfigABThemeSelection::RunSelectionTheme()) {
        startTile->Hide();
        chosen->ShowAtLane(startTile->lane);
    }
    startTile = chosen;
    if (ConfigABThemeSelection::RunSelectionThemeV2()) {
        startTile->selectionThemeV2Data = tileSet.selectionThemeV2Data;
        startTile->UpdateUIThemeSelectionV2();
    }
    startTile->SetCam(cam);
    if (gamePlay) {
        // The new models must be set before ReloadTileBase, or the standing tiles would be renewed
        // from the old ones.
        gamePlay->SetTilePrefabs(tileSet.tiles);
        gamePlay->ReloadTileBase();  // those that stand already
    }
    // The set's own mark is handed over as it is. Unlike in ApplyTiles, no instance is made and
    // loseMark is not touched.
    if (loseLogic) loseLogic->SetSpriteLose(tileSet.tileLose);
    if (themeShop) themeShop->OnThemeLoaded.Raise();  // what invites to begin moves to the new start tile
    if (previousTileSet) previousTileSet->UnSelect();
    item->Select();
    // Remembered for two uses: a second tap on the same entry is ignored, and RemoveStartTile
    // learns from it whether the start tile belongs to a set.
    previousTileSet = item;
    if (IsChosenByTest()) AnalyticsHelper::LogNormalAnalytic("theme_selection", "name", Lower(tileSet.name));
    ScrollItemSelectTile(item, false);
}

void GamePlaySceneController::ScrollItemSelectTile(const Ref<TileSetItem>& item, bool delay) {
    RunRoutine(CentreItem(item, delay));
}

Routine GamePlaySceneController::CentreItem(Ref<TileSetItem> item, bool delay) {
    // The positions and widths are read after this wait, so a delayed call works with the layout
    // as it is at the end of the frame.
    if (delay) co_await FrameEnd();
    const auto& panel = panelSelectTileScrollRect;
    if (!panel || !panel->content || !item) co_return;
    const auto view = panel->View();
    // How far the entry lies from the middle of the view, in the view's own coordinates; positive
    // means to the right.
    const float away = view->Object()->ToLocal(item->Object()->Position().XY()).x - view->Rect().Center().x;
    const float way = panel->content->Width() - view->Width();
    // Content no wider than the view cannot scroll, and a width of zero would break the division
    // below.
    if (way <= 0) co_return;
    // The scroll position runs from 0 to 1 over the hidden width. With content of 1000 and a view
    // of 400 that width is 600, so an entry 150 right of the middle moves the position from 0.5 to
    // 0.75. Starting at 0.9 it would be 1.15 and is clamped to 1, so entries near the edges stay
    // off centre.
    panel->ScrollTo({Clamp01(panel->HorizontalPosition() + away / way), panel->VerticalPosition()}, 0.2f);
}

// --- the background

void GamePlaySceneController::onStarChanged(int star, bool) {
    const auto session = GlobalService::Instance();
    const auto mode = session->PlayMode();
    const auto song = session->CurrentSongPlay();
    // The background follows the stars only in the two modes named here, and not for blueprint
    // songs, in the theme test or where the mood changes by other means. Stars 4 and 5 keep the
    // phase reached before.
    if ((mode != player::GAME_PLAY_MODE::NORMAL && mode != player::GAME_PLAY_MODE::TRIALTHEMES) ||
        (song && song->IsBlueprint) || ConfigABThemeSelection::RunSelectionTheme() ||
        session->IsMoodChangeAvailable() || star == 4 || star == 5)
        return;
    // As 4 and 5 have returned above, the sixth star leads to phase 4; stars 0 to 3 are their own
    // phase.
    const int phase = star == 6 ? 4 : star;
    // During fever the new phase is only stored in the animation and no mood change is announced,
    // so the fever background is not overwritten.
    if (abtestFeverMode && gamePlay && gamePlay->IsInFeverMode()) {
        if (sliceAnim) sliceAnim->phaseBkup = phase;
        return;
    }
    app::MessageBus::Announce({MessageBusType::MoodChange, phase});
    if (sliceAnim) sliceAnim->RunPhase(phase);
}

void GamePlaySceneController::OnFeverModeActivate(const app::Message& message) {
    const auto color = message.data.Get<Color>();
    // White stands for the end of fever and any other colour for its start. A message without a
    // colour is ignored.
    if (!ignoreFeverMess && color && sliceAnim) sliceAnim->RunBgFeverMode(*color != Color::White);
}

void GamePlaySceneController::SetAnimSlice(const Ref<SliceAnim>& anim) {
    sliceAnim = anim;
    // Null is allowed and detaches the animation; the methods that use sliceAnim check for it.
    if (!anim) return;
    if (const auto fill = anim->Object()->GetInChildren<navigation::ScaleToFill>(true)) {
        // The camera is assigned before Scale is called, so the background is fitted with this
        // scene's camera in place.
        fill->mainCam = cam;
        fill->Scale();
    }
    // An animation that was initialised elsewhere is not initialised again when it is attached.
    if (!anim->Initialized()) anim->Init();
}

void GamePlaySceneController::CheckAndChangeBGGreen() {
    // Sets the state both ways, so a repeated call also hides the green background once either
    // condition no longer holds.
    if (bgGreenForTest)
        bgGreenForTest->SetActive(player::PlayerDataService::Instance()->IsUseTestSongList() &&
                                  devtools::GMTool::isUseGreenBG);
}

}  // namespace gameplay
