/*
 * Draws the numbers of three tiles for a run and puts boxes beside those tiles as they are set up.
 * OnSetupBonusTile starts over: it draws the list, then goes through the tiles that stand already,
 * while later ones come through OnTile_Setup. currBonusIndex points at the one entry being waited
 * for, so the list has to be in ascending order. Moves and removals of tiles are passed on to the
 * boxes; a tapped box is counted first and then flown to the counter.
 */
#include "gameplay/core/prizes/BonusTileManager.h"

#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/prizes/TileBonus.h"
#include "gameplay/effects/StarCrownManager.h"
#include "gameplay/effects/streak/Digits.h"
#include "gameplay/tiles/TileBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "themes/UseCurrencyWithConfig.h"

namespace gameplay {

void BonusTileManager::OnCreate() {
    core = GamePlayCore::Instance();
    for (const auto& box : tileBonus) box->Object()->SetParent(core->Object());
}

void BonusTileManager::OnEnable() {
    using B = BonusTileManager;
    uiCounter->SetActive(false);
    OnTileBonus_Hit.AddOnce(this, &B::OnHit);
    // It comes in the frame after a set-up or a replay, when the stars have their places.
    app::MessageBus::Subscribe(app::MessageBusType::GameplaySetupCompleted, {this, &B::OnSongSetUp});
    core->OnTile_Setup.AddOnce(this, &B::OntileSetupTileEvent);
    core->OnChangePosTileForSync.AddOnce(this, &B::OnTileMoved);
    core->OnRemoveTileForSync.AddOnce(this, &B::OnTileRemoved);
    core->OnEndGame.AddOnce(this, &B::HideBoxes);
}

void BonusTileManager::OnDisable() {
    using B = BonusTileManager;
    // This event is static and outlives the component, so its handler has to go even when there is
    // no core.
    OnTileBonus_Hit.Remove(this, &B::OnHit);
    app::MessageBus::Unsubscribe(app::MessageBusType::GameplaySetupCompleted, {this, &B::OnSongSetUp});
    if (!core) return;
    core->OnTile_Setup.Remove(this, &B::OntileSetupTileEvent);
    core->OnChangePosTileForSync.Remove(this, &B::OnTileMoved);
    core->OnRemoveTileForSync.Remove(this, &B::OnTileRemoved);
    core->OnEndGame.Remove(this, &B::HideBoxes);
}

// --- where they come

void BonusTileManager::OnSetupBonusTile() {
    HideBoxes();
    currBonusIndex = 0;
    cacheIndexRandom.clear();
    isActiveBonusBox = config::ConfigManager::Instance()->configsFrb->isActiveBoxEvent &&
                       player::GlobalService::Instance()->PlayMode() == player::GAME_PLAY_MODE::NORMAL &&
                       player::PlayerDataService::Instance()->isTutorialDone();
    if (!isActiveBonusBox) return;
    ActiveBonusBoxEvent();
    for (const auto& tile : core->activeTiles) OntileSetupTileEvent(tile);
}

void BonusTileManager::ActiveBonusBoxEvent() {
    const auto stars = StarCrownManager::Instance();
    // Without stars the list stays empty, and OntileSetupTileEvent then places nothing.
    if (!stars || stars->totalNote <= 0) return;
    const auto& tiles = stars->pointToNextStar;
    // Each range starts where the one before it ends, which keeps the list ascending. With 40, 80
    // and 120 in entries 3 to 5, the draws go from 5 to 40, from 40 to 80 and from 80 to 120.
    cacheIndexRandom = {Random::Int(5, tiles[3]), Random::Int(tiles[3], tiles[4]), Random::Int(tiles[4], tiles[5])};
}

void BonusTileManager::OntileSetupTileEvent(const Ref<TileBase>& tile) {
    OnTileMoved(tile);  // tiles are set up anew when the window changes its shape
    if (!isActiveBonusBox || currBonusIndex >= std::ssize(cacheIndexRandom)) return;
    if (tile->globalIndex != cacheIndexRandom[currBonusIndex] || themes::UseCurrencyWithConfig::IsRemoveCurrency())
        return;
    // A tile without room beside it gets none, and the later boxes wait for it in vain.
    using enum NoteDataType;
    const auto& note = *tile->noteData;
    if ((note.type != Single && note.type != Multi && note.type != Multi_Sfx) || note.inCompanionPhase ||
        core->IsInHoldTile(tile))
        return;
    const auto box = std::ranges::find_if(tileBonus, [](const auto& each) { return !each->isSetup; });
    if (box == tileBonus.end()) return;
    (*box)->Setup(tile);
    // Moves on only after a box was placed. With 12, 50 and 90 drawn, tile 12 makes 50 the next
    // one awaited, and a renewed set-up of tile 12 brings no second box.
    ++currBonusIndex;
}

void BonusTileManager::OnTileMoved(const Ref<TileBase>& tile) {
    for (const auto& box : tileBonus) box->CheckMeForChangeFos(tile);
}

void BonusTileManager::OnTileRemoved(const Ref<TileBase>& tile) {
    for (const auto& box : tileBonus) box->CheckMeRemove(tile);
}

// A replay takes the camera past the same places again.
void BonusTileManager::HideBoxes() {
    for (const auto& box : tileBonus)
        if (box) box->Hide();
}

// --- one is tapped

void BonusTileManager::OnHit(const Ref<TileBonus>& box) {
    Counter::bonusTileHit = std::min(*Counter::bonusTileHit + 1, MostBoxes);
    // Has to come before ToLocal below: the start of the flight is measured under topAddBonus and
    // would be off if that moved afterwards.
    app::CorHelpers::SetX(topAddBonus, core->right->Position().x - posXWithRatio);
    // While all effects are in flight, a further box still counts but nothing flies for it.
    const auto effect = std::ranges::find_if(tileEffect, [](const auto& each) { return !each->IsActive(); });
    if (effect != tileEffect.end()) Fly(*effect, topAddBonus->ToLocal(box->bonusSprite->Object()->Position().XY()));
}

void BonusTileManager::Fly(const Ref<SceneObject>& effect, Vector2 from) {
    constexpr float Seconds = 1.5f, JumpHeight = 2;
    const Vector2 way = topMove->LocalPosition().XY() - from;
    effect->SetLocalPosition(from);
    effect->SetLocalScale(1);
    effect->SetActive(true);
    // The jump is a parabola on top of the straight way: 0 at both ends, 1.5 at a quarter (4 * 2 *
    // 0.25 * 0.75) and 2 in the middle.
    TweenValue(effect, 0, 1, Seconds, [=](double done) {
        const auto share = static_cast<float>(done);
        effect->SetLocalPosition(from + way * share + Vector2{0, 4 * JumpHeight * share * (1 - share)});
    });
    // Lasts as long as the move, so its end is the landing. It leaves the scale at 0.35, which is
    // why Fly first sets it back to 1.
    ScaleTo(effect, 0.35f, Seconds).OnComplete(this, [this, effect] {
        effect->SetActive(false);
        ShowCounter();
    });
}

void BonusTileManager::ShowCounter() {
    // The count is read at the landing, not at the tap: after two taps within one flight the first
    // landing already shows 2.
    counterSpr->sprite = SpriteAt(numbers, *Counter::bonusTileHit - 1);
    uiCounter->SetLocalPosition(topMove->LocalPosition());
    uiCounter->SetActive(true);
    anim->Play();
}

void BonusTileManager::Describe(TypeBuilder<BonusTileManager>& t) {
    using B = BonusTileManager;
    t.Base<Component>();
    t.Fields<&B::tileBonus, &B::tileEffect, &B::topAddBonus, &B::topMove, &B::uiCounter, &B::anim, &B::numbers,
             &B::counterSpr, &B::posXWithRatio>();
}
REGISTER_COMPONENT(BonusTileManager);

}  // namespace gameplay
