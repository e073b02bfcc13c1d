/*
 * Plans rows of lamps before play, then makes them one row at a time as the board scrolls. Prepare
 * draws the row sizes and fills the pool; OnFrame starts the bonus time at most once in a pass and
 * calls SpawnDueRow until lastLine reaches the last row. Lamps go back and forth between poolTiles
 * and activeTiles and report through the events joined in CreateBonusTile. The bonus time ends
 * when the lamp numbered totalTiles leaves the screen, or when no lamp is left after the last row.
 */
#include "gameplay/core/prizes/EndLoopBonusControl.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/data/Record.h"
#include "engine/scene/Scenes.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/prizes/BonusTile.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/effects/streak/EffectContent.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "themes/UseCurrencyWithConfig.h"

namespace gameplay {

using analytics::AnalyticsHelper;

bool EndLoopBonusControl::IsActiveABBonus() {
    // Read only while the option is still -2. The defaults go in first, and the data of the test
    // option replaces them only if it yields a record.
    if (*bonusTileOption == -2) {
        constexpr auto Test = config::ABName::AB_COIN_FEELING;
        const auto tests = config::AbtestController::Instance();
        if (const auto& defaults = config::ConfigManager::Instance()->configsFrb->defaultConfig)
            *abBonusConfig = defaults->endLoopBonusConfig;
        bonusTileOption = tests->GetOptionAb(Test);
        if (const auto ofOption = ReadRecord<config::EndLoopBonusConfig>(tests->GetDataOptionAb(Test)))
            *abBonusConfig = ofOption;
    }
    // An option of 0 or more switches the bonus on whatever enable says; below that, enable
    // decides.
    return *bonusTileOption >= 0 || (*abBonusConfig && abBonusConfig->enable);
}

void EndLoopBonusControl::OnCreate() {
    core = GamePlayCore::Instance();
    core->OnGameSetUp.Add(this, &EndLoopBonusControl::Prepare);
    core->OnEndGame.Add(this, &EndLoopBonusControl::Prepare);
    core->OnGameStart.Add(this, [this](int) {
        isDue = player::PlayerDataService::Instance()->isTutorialDone() &&
                !themes::UseCurrencyWithConfig::IsRemoveCurrency();
    });
}

// While the board stands still, for making tiles takes its time.
void EndLoopBonusControl::Prepare() {
    EndBonusTime();
    isDue = false;
    while (!activeTiles.empty()) ReturnToPool(activeTiles.back());
    if (IsActiveAndEnabled()) CheckAndInitBonusTiles();
}

void EndLoopBonusControl::OnFrame() {
    if (isDue && core->isPlaying && core->IsLastNoteOfSong()) {
        // Cleared before the time check, so a pass with too little time left isn't asked again in
        // the next frame.
        isDue = false;
        if (HasTimeForRows()) StartBonusTime();
    }
    if (!bonusTime) return;
    if (lastLine + 1 < std::ssize(tilePosition)) return SpawnDueRow();
    if (activeTiles.empty()) EndBonusTime();  // the last one may have been in a row that a slow frame passed over
}

// --- the rows

void EndLoopBonusControl::CheckAndInitBonusTiles() {
    constexpr int MoreThanAnyPassHolds = 1000;
    tilePosition.clear();
    if (!IsActiveABBonus() || !*abBonusConfig) return;
    totalTiles = std::min(abBonusConfig->number, MoreThanAnyPassHolds);
    if (totalTiles < 1) return;
    // A repeated draw moves two on in the round of 1 to 4, so neighbouring rows differ unless the
    // cut to what is left makes them alike. For 8 lamps, draws of 3, 3, 2, 2 give 3, 1, 2 and then
    // 4, cut to 2.
    for (int left = totalTiles; left > 0; left -= tilePosition.back()) {
        int count = Random::Int(1, 4);
        if (!tilePosition.empty() && count == tilePosition.back()) count = (count + 1) % 4 + 1;
        tilePosition.push_back(std::min(count, left));
    }
    for (; std::ssize(poolTiles) > poolCount; poolTiles.pop_back()) Destroy(poolTiles.back()->Object());
    while (bonusTileTemplate && std::ssize(poolTiles) < poolCount) ReturnToPool(CreateBonusTile(-10, 0));
}

double EndLoopBonusControl::FirstRowDue() const {
    const auto& last = *core->curListNote.back();
    // For a last note due at 60 with a length of 1 at scale 2, this is 60 + 0.5 + 2 = 62.5.
    return core->DueTime(last) + last.durationScaleApplied / core->CurrentScale() + 2;
}

// A pass lasts as long as its music and a second more, from its first hit on; one of an excerpt ends with that.
bool EndLoopBonusControl::HasTimeForRows() const {
    const auto& play = core->SceneController();
    const float music = play ? play->GetCurrentAudioDuration() : core->GetAudioLength();
    const double grace = core->IsUsedSongHaveStartEndTime() ? 0 : core->DueTime(*core->curListNote.front()) + 1;
    const double end = music / core->CurrentScale() + grace;
    // Compared as distance, not as seconds: five rows need five tile heights of scrolling.
    return core->ScrolledBetween(FirstRowDue(), end) >= core->tileSizeY * static_cast<float>(tilePosition.size());
}

void EndLoopBonusControl::StartBonusTime() {
    using player::GAME_PLAY_MODE;
    const auto mode = player::GlobalService::Instance()->PlayMode();
    if (mode != GAME_PLAY_MODE::NORMAL && mode != GAME_PLAY_MODE::DAILY_QUEST) return;
    if (!IsActiveABBonus() || bonusTime || !bonusTileTemplate || tilePosition.empty() || core->curListNote.empty())
        return;
    bonusTime = true;
    // How far the board scrolls until the first row is due. With the line at 0, tiles 4 high and
    // 20 ahead, the row starts at 18, so its middle is at 20 and meets the line when that has
    // risen by 20.
    const auto ahead = static_cast<float>(core->ScrolledBetween(core->elapsedTime, FirstRowDue()));
    SetupBonusTiles(core->GetXByLane(0), core->syncLine->Position().y - core->tileSizeY / 2 + ahead);
}

void EndLoopBonusControl::SetupBonusTiles(float startX, float startY) {
    lastLine = -1;
    tileCount = collected = 0;
    startBonusX = startX;
    startBonusY = startY;
    tileLanePosition.clear();
    std::vector lanes = {0, 1, 2, 3};
    while (tileLanePosition.size() < tilePosition.size()) {
        Random::Shuffle(lanes);
        // A row uses as many lanes from the front of its shuffle as it has lamps, so two never
        // share one: {2, 0, 3, 1} with two lamps gives lanes 2 and 0.
        std::ranges::copy(lanes, tileLanePosition.emplace_back().begin());
    }
}

void EndLoopBonusControl::SpawnDueRow() {
    // A row is due once its place is at most one tile height above the top edge. With rows from
    // 18, tiles 4 high and the top at 14, that is row 0; with the top at 12 the quotient is -0.5,
    // which floors to -1, so nothing comes yet.
    const int row = FloorToInt((core->top->Position().y + core->tileSizeY - startBonusY) / core->tileSizeY);
    if (row <= lastLine) return;
    // Rows that a slow frame jumped over are left out. A row past the end is stored too, as it
    // tells OnFrame that nothing more is to be made.
    lastLine = row;
    if (row >= std::ssize(tilePosition)) return;
    startBonusX = core->GetXByLane(0);  // the window may have another shape by now
    for (int i = 0; i < tilePosition[row]; ++i) {
        const auto tile = GetBonusTile();
        tile->Object()->SetActive(true);
        tile->lane = tileLanePosition[row][i];
        tile->Setup(startBonusX + core->tileSizeX * static_cast<float>(tile->lane),
                    startBonusY + core->tileSizeY * static_cast<float>(row), ++tileCount, abBonusConfig->bonus_type);
    }
}

void EndLoopBonusControl::EndBonusTime() {
    // Repeated calls do nothing, and a bonus time that made no lamp isn't logged.
    if (!std::exchange(bonusTime, false) || tileCount == 0) return;
    app::LogV2::Log("-----> END bonusTime");
    AnalyticsHelper::LogNormalAnalytic("freezy_end");
}

// --- the pool

EndLoopBonusControl::Tile EndLoopBonusControl::GetBonusTile() {
    if (poolTiles.empty()) return activeTiles.emplace_back(CreateBonusTile(-10, 0));
    activeTiles.push_back(poolTiles.front());
    poolTiles.erase(poolTiles.begin());
    return activeTiles.back();
}

EndLoopBonusControl::Tile EndLoopBonusControl::CreateBonusTile(float startX, float startY) {
    const auto tile = Instantiate(bonusTileTemplate, Object());
    tile->Setup(startX, startY, 0, abBonusConfig->bonus_type);
    // Joined once for the life of the lamp; joining at each reuse would report one hit several
    // times.
    tile->OnTileHit_Completed.Add(this, &EndLoopBonusControl::OnCollected);
    tile->OnReachSyncLine.Add(this, &EndLoopBonusControl::OnReachSyncLine);
    tile->OnVisibleChanged.Add(this, &EndLoopBonusControl::OnVisibleChanged);
    tile->OnOutOfScreen.Add(this, &EndLoopBonusControl::OnOutOfScreen);
    return tile;
}

// Takes the tile by value, as Prepare passes an element of activeTiles that the erase below
// removes. A null one leaves the list without being pooled, so Prepare's loop still comes to its
// end.
void EndLoopBonusControl::ReturnToPool(Tile tile) {
    std::erase(activeTiles, tile);
    if (!tile) return;
    tile->Object()->SetActive(false);
    poolTiles.push_back(tile);
}

// --- what tiles tell

void EndLoopBonusControl::OnReachSyncLine(const Tile& tile) {
    if (core->isAutoplay()) tile->Hit(core->syncLine->Position());
}

void EndLoopBonusControl::OnVisibleChanged(const Tile& tile, bool isVisible) {
    if (isVisible && tile->globalIndex == 1) AnalyticsHelper::LogNormalAnalytic("freezy_start");
}

void EndLoopBonusControl::OnOutOfScreen(const Tile& tile) {
    ReturnToPool(tile);
    // Numbers run from 1 over the lamps really made, so after a skipped row none reaches
    // totalTiles and OnFrame has to end it.
    if (tile->globalIndex >= totalTiles) EndBonusTime();
}

void EndLoopBonusControl::OnCollected(const Ref<TileBase>&) {
    const auto& type = abBonusConfig->bonus_type;
    if (!bonusTime || (type != "coin" && type != "diamond")) return;
    auto& count = type == "coin" ? *Counter::coin_collected : *Counter::diamond_collected;
    if (++count == 1) AnalyticsHelper::LogNormalAnalytic("freezy_collect_bonustile");
    if (collectedEffect) collectedEffect->OnShowEffect(++collected);
}

void EndLoopBonusControl::Describe(TypeBuilder<EndLoopBonusControl>& t) {
    using E = EndLoopBonusControl;
    t.Base<Component>();
    t.Fields<&E::bonusTileTemplate, &E::poolCount, &E::collectedEffect>();
}
REGISTER_COMPONENT(EndLoopBonusControl);

}  // namespace gameplay
