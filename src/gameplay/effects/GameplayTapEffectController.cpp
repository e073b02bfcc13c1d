/*
 * Chooses, pools and plays the effects for hits on tiles. A new theme rebuilds the table of
 * effects and the pools through Initialize. A press then goes through ChooseEffects, which
 * collects what suits the tile, and everything collected is played together. Effects for held
 * tiles are also kept in a list of their own, because they last beyond the press and have to be
 * ended by a release, a completed tile or the end of the run.
 */
#include "gameplay/effects/GameplayTapEffectController.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/scene/Container.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/tap/LongNoteHoldIdleEffect.h"
#include "gameplay/tiles/long/TileLong.h"
#include "gameplay/tiles/short/TileShort.h"
#include "themes/IThemeManager.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"

namespace gameplay {

using themes::CosmeticController;

namespace {

// Key in a note's data; here it matters whether it is present, not what it holds.
constexpr const char* MoodChange = "moodChangeCode";

}  // namespace

// The hit event and the theme are subscribed before the board is looked up, so they work even when
// there is none yet. The board's events are then left out until the next time this is enabled.
void GameplayTapEffectController::OnEnable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.AddOnce(this, &GameplayTapEffectController::OnTileHit);
    if (_cosmeticController)
        _cosmeticController->OnThemeApplied.AddOnce(this, &GameplayTapEffectController::Initialize);
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    core->OnTile_Setup.AddOnce(this, &GameplayTapEffectController::OnTileSetup);
    core->OnTileHit_PointerUp.AddOnce(this, &GameplayTapEffectController::OnTileReleased);
    core->OnTileHit_Completed.AddOnce(this, &GameplayTapEffectController::OnTileCompleted);
    core->OnEndGame.AddOnce(this, &GameplayTapEffectController::OnRunEnded);
    core->OnLoseGame.AddOnce(this, &GameplayTapEffectController::OnRunEnded);
}

// Mirrors OnEnable; an event added there needs its counterpart here. The hit event is static, so
// it would otherwise keep calling a disabled controller.
void GameplayTapEffectController::OnDisable() {
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Remove(this, &GameplayTapEffectController::OnTileHit);
    if (_cosmeticController) _cosmeticController->OnThemeApplied.Remove(this, &GameplayTapEffectController::Initialize);
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    core->OnTile_Setup.Remove(this, &GameplayTapEffectController::OnTileSetup);
    core->OnTileHit_PointerUp.Remove(this, &GameplayTapEffectController::OnTileReleased);
    core->OnTileHit_Completed.Remove(this, &GameplayTapEffectController::OnTileCompleted);
    core->OnEndGame.Remove(this, &GameplayTapEffectController::OnRunEnded);
    core->OnLoseGame.Remove(this, &GameplayTapEffectController::OnRunEnded);
}

// --- the pools

void GameplayTapEffectController::Initialize() {
    // Both flags are read when a theme is applied and kept until the next one, so a change to the
    // config in between has no effect on them.
    const auto& holdTick = app::Singleton::FeatureConfig()->LongNoteHoldTick;
    explodes = holdTick.IsEnabled() && holdTick.Config().TapExplosionEnabled;
    marksHolds = holdTick.IsEnabled() && holdTick.Config().HoldParticleEnabled;
    // The lists refer to effects in the pool and are emptied before ClearPool destroys those.
    played.clear();
    _tapEffects.clear();
    _holdIdleEffects.clear();
    ClearPool();

    // A fresh table, so that merging does not write into the shared config assets.
    merged = Asset(new GameplayTapEffectConfig);
    excluded.clear();
    // The order decides: the theme's config comes second, so where both have an entry for a type,
    // the theme's replaces the common one. Types in one of them alone are kept.
    std::vector<Asset<GameplayTapEffectConfig>> configs{_config};
    if (_cosmeticController) {
        configs.push_back(_cosmeticController->GetTapEffectConfig());
        // Excluded types stay in the table and get their pooled effect like the others;
        // SpawnNewTapEffect is what holds them back.
        excluded = _cosmeticController->GetExcludedTapEffectTypes();
    }
    for (const auto& config : configs) {
        if (!config) continue;
        for (const auto& [type, data] : config->TapEffectDict) merged->TapEffectDict.Set(type, data);
    }
    // The first hit of a kind must not wait for its effect to be made.
    for (const auto& [type, data] : merged->TapEffectDict)
        if (const auto effect = Obtain(type)) effect->Object()->SetActive(false);
}

void GameplayTapEffectController::ClearPool() {
    for (const auto& [type, effects] : _gameplayTapEffectPool) {
        for (const auto& effect : effects)
            if (effect) Destroy(effect->Object());
    }
    _gameplayTapEffectPool.Clear();
}

// Gives an effect whose object is switched on, or null when the table has none for the type. An
// inactive object counts as free. If all are in use a new one is made and stays in the pool, so
// three overlapping hits of one kind leave three effects there.
GameplayTapEffectController::Effect GameplayTapEffectController::Obtain(TapEffectType type) {
    auto& pool = _gameplayTapEffectPool[type];
    for (const auto& effect : pool) {
        if (effect->Object()->IsActive()) continue;
        effect->Object()->SetActive(true);
        return effect;
    }
    const auto data = merged->TryGetTapEffect(type);
    if (!data) return nullptr;
    // Made through the container where there is one, so that the dependencies of the template's
    // components are filled in.
    const auto effect = _objectResolver ? _objectResolver->Instantiate(data->Template, _parentTransform)
                                        : Instantiate(data->Template, _parentTransform);
    // Resets an effect that has run its time, so that it does not carry its state into its next
    // use.
    effect->OnComplete = {this, [](const Effect& done) { done->ResetState(); }};
    pool.push_back(effect);
    effect->Object()->SetActive(true);
    return effect;
}

// Prepares an effect and notes it for the current hit, but does not play it; OnTileHit does that
// once the choice is complete. Null means excluded or not in the table, which callers may ignore
// unless they want to place the effect.
GameplayTapEffectController::Effect GameplayTapEffectController::SpawnNewTapEffect(TapEffectType type,
                                                                                   const TapEffectSubject& subject) {
    if (std::ranges::count(excluded, type)) return nullptr;
    const auto effect = Obtain(type);
    if (!effect) return nullptr;
    effect->SetUp(subject);
    // The entry is there: the pool is emptied whenever the table is rebuilt, so an effect that
    // Obtain gives belongs to the present table.
    _tapEffects.push_back({effect, merged->TapEffectDict.Find(type)->EffectDuration});
    if (const auto hold = effect.As<LongNoteHoldIdleEffect>()) _holdIdleEffects.push_back(hold);
    return effect;
}

// --- a tile's way

void GameplayTapEffectController::OnTileHit(const OnTileHit_PointerDownArgs& args) {
    // The insertion succeeds at the first press on a tile only, so pressing a held tile again does
    // not stack a second set of effects. The pointers serve as identities and are not followed.
    if (args.Tile && args.Tile->noteData && played.insert(args.Tile.Get()).second) {
        // Forgets the effects of the last hit without stopping them; they go on until their own
        // time is over.
        _tapEffects.clear();
        ChooseEffects(args);
        for (const auto& shown : _tapEffects) shown.effect->PlayEffect(shown.seconds);
    }
    // Outside the condition, so repeated presses reach the hold effects too. At a first press this
    // includes those that were chosen just above.
    for (const auto& effect : _holdIdleEffects) effect->PlayAdditionalEffect();
}

void GameplayTapEffectController::OnTileReleased(const Tile& tile, Vector3) {
    // Letting go of a short tile changes nothing here, as it has no hold to break off.
    if (tile.As<TileLong>()) StopHolding(true);
}

void GameplayTapEffectController::OnTileCompleted(const Tile& tile) {
    // Lets the same tile object show its effects again when it is used for another note.
    played.erase(tile.Get());
    StopHolding(false);
}

// Tiles that were pressed but not completed when the run stopped are forgotten too, and would
// otherwise stay marked in the next run.
void GameplayTapEffectController::OnRunEnded() {
    played.clear();
    StopHolding(false);
}

void GameplayTapEffectController::StopHolding(bool abruptly) {
    // The list is emptied before any effect is told to stop, so whatever that sets off finds no
    // holds left. A release breaks the effects off, while a completed tile or the end of the run
    // resets them.
    for (const auto& effect : std::exchange(_holdIdleEffects, {})) {
        if (!effect) continue;
        abruptly ? effect->StopAbruptly() : effect->ResetState();
    }
}

// --- what is shown for a hit

void GameplayTapEffectController::ChooseEffects(const OnTileHit_PointerDownArgs& args) {
    using enum NoteDataType;
    const auto& tile = args.Tile;
    // This and the collect effect come on top of what the type brings, so one hit can spawn
    // several effects.
    if (tile->noteData->dataDic.Has(MoodChange) && ShowsMoodChange())
        SpawnNewTapEffect(TapEffectType::MoodChangeTile, tile);
    if (tile->noteData->canCollect) SpawnNewTapEffect(TapEffectType::TileCollect, tile);
    // Goes by the type that the tile shows, which need not be the one in its note.
    switch (tile->shownType) {
        case Single:
        case Dual_Single:
        case Red_Tile_Single:
        case Red_Tile_Dual_Single:
            // A mood change goes without the plain flash. The explosion is shown in either case,
            // so this skips ShowTap just when explosions are off and the note has the key.
            if (explodes || !tile->noteData->dataDic.Has(MoodChange)) ShowTap(args);
            break;
        case Multi:
        case Dual_Multi:
        case Hold:
        case Dual_Slide:
        case Red_Tile_Multi:
        case Red_Tile_Dual_Multi:
            ShowHold(args);
            break;
        case Single_Flick:
        case Dual_Single_Flick:
            SpawnNewTapEffect(TapEffectType::TileFlick, tile);
            ShowFlash(args);
            break;
        case Strong:
            ShowMark(TapEffectType::TileStrong, tile);
            ShowFlash(args);
            break;
        case Fever:
            ShowMark(TapEffectType::TileFever, tile);
            // This type occurs on short and long tiles alike, so the class of the tile decides
            // what joins the mark.
            if (tile.As<TileShort>()) ShowTap(args);
            if (tile.As<TileLong>()) ShowHold(args);
            break;
        case All_Lane_Strong:
            SpawnNewTapEffect(TapEffectType::TileAllLaneStrong, tile->sprite);
            break;
        case All_Lane_Flick:
            SpawnNewTapEffect(TapEffectType::AllLaneFlick, tile);
            break;
        default:
            break;
    }
}

// The explosion replaces the flash; the two are not shown together here.
void GameplayTapEffectController::ShowTap(const OnTileHit_PointerDownArgs& args) {
    if (explodes) {
        SpawnNewTapEffect(TapEffectType::Explosion, args);
    } else {
        ShowFlash(args);
    }
}

// The two are independent: a held tile may get both, one or none.
void GameplayTapEffectController::ShowHold(const OnTileHit_PointerDownArgs& args) {
    if (marksHolds) SpawnNewTapEffect(TapEffectType::LongNoteIdle, args);
    if (UsesConvergence()) SpawnNewTapEffect(TapEffectType::Convergence, args);
}

void GameplayTapEffectController::ShowFlash(const OnTileHit_PointerDownArgs& args) {
    const int kind = static_cast<int>(TapEffectType::ShortTile);
    SpawnNewTapEffect(
        TapEffectType::ShortTile,
        TapEffectSetupData{.TargetSprite = args.Tile->sprite,
                           .Color = _cosmeticController ? _cosmeticController->GetTapEffectColor(kind) : Color::White,
                           .OverridePosition = SnapPlace(args)});
}

// Two ends, around the middle of the tile.
void GameplayTapEffectController::ShowMark(TapEffectType type, const Tile& tile) {
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    // The height is handed over so that the two ends fit the tile. The middle is half a height
    // above the tile's position: at y 3 with a height of 2 the mark goes to 4.
    if (const auto mark = SpawnNewTapEffect(type, core->tileSizeY))
        mark->Object()->SetPosition(tile->Object()->Position() + Vector3{0, core->tileSizeY / 2, 0});
}

// Without a theme manager the effect is shown. With one, the theme named here goes without it, and
// so do themes with a dynamic background while the background switch is animated.
bool GameplayTapEffectController::ShowsMoodChange() const {
    if (!_themeManager) return true;
    return _themeManager->GetCurrentThemeID() != "NEW_DEFAULT" &&
           !(_themeManager->IsDynamicBackgroundTheme() &&
             app::Singleton::FeatureConfig()->SwitchBackgroundAnim.IsEnabled());
}

// The theme has the first word and the feature flag the last. If the theme, its config or the
// dissolve part is missing, the flag decides; a mode other than Always or UseFeatureConfig turns
// the effect off even with the flag on.
bool GameplayTapEffectController::UsesConvergence() const {
    const auto theme = _cosmeticController ? _cosmeticController->GetCurTheme() : nullptr;
    const auto config = theme ? theme->ThemeConfig() : nullptr;
    const auto mode = config && config->_tileLongDissolveConfig ? config->_tileLongDissolveConfig->dissolveOverrideMode
                                                                : DissolveOverrideMode::UseFeatureConfig;
    if (mode != DissolveOverrideMode::UseFeatureConfig) return mode == DissolveOverrideMode::Always;
    return app::Singleton::FeatureConfig()->NewUIXLongNote.IsEnabled();
}

// Good hits may be shown at the line, where they were meant.
std::optional<Vector3> GameplayTapEffectController::SnapPlace(const OnTileHit_PointerDownArgs& args) const {
    const auto core = GamePlayCore::Instance();
    const bool isGood = args.Hit == HitPrecision::PERFECT || args.Hit == HitPrecision::GREAT;
    // An empty result leaves the position to the effect. This happens for weaker hits, without a
    // board or line, and with the feature off.
    if (!isGood || !core || !core->perfectLine || !app::Singleton::FeatureConfig()->SnapPerfectZone.IsEnabled())
        return {};
    const auto line = core->perfectLine->Position();
    const auto type = args.Tile->shownType;
    const bool isWide = type == NoteDataType::All_Lane_Strong || type == NoteDataType::All_Lane_Flick;
    // A tile across all lanes has no lane of its own to go by, so it gets the middle between the
    // edges: -2 and 4 give 1. Height and depth come from the line in both cases.
    const float x =
        isWide ? (core->left->Position().x + core->right->Position().x) / 2 : core->GetXByLane(args.Tile->lane);
    return Vector3{x, line.y, line.z};
}

void GameplayTapEffectController::Describe(TypeBuilder<GameplayTapEffectController>& t) {
    using G = GameplayTapEffectController;
    t.Base<Component>();
    t.Fields<&G::_config, &G::_parentTransform>();
    // These three may be missing, and the code above has a way for each case: white flashes and
    // the common config, mood changes shown, and plain instantiation.
    t.InjectOptional<&G::_cosmeticController>();
    t.InjectOptional<&G::_themeManager>();
    t.InjectOptional<&G::_objectResolver>();
}
REGISTER_COMPONENT(GameplayTapEffectController);

}  // namespace gameplay
