/*
 * Runs the note collection from messages and tile hits. Once the player data, remote config and
 * tutorial allow it, the service loads the model and subscribes; each board setup outside a duel
 * then opens a session that tile hits add to, and leaving the board commits its notes to the saved
 * total. Scene loads place the counters and info views on the result and the home. The session
 * outlives the counting so that those screens can show it, while isCounting tells whether its
 * notes still have to be added to the total.
 */
#include "events/notes/NoteCollectionService.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/FeatureRemoteConfig.h"
#include "engine/base/Random.h"
#include "engine/data/Saves.h"
#include "events/notes/NoteCollectionTopUI.h"
#include "events/notes/NoteCollectionViews.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/tiles/TileBase.h"
#include "player/SavedRecord.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "results/ResultSceneController.h"
#include "results/card/HomeUISongResultCardView.h"
#include "ui/home/shell/MergeSceneUI_3.h"
#include "ui/navigation/SceneManager.h"

namespace events {

using app::LogV2;
using app::Message;
using app::MessageBus;
using app::MessageBusType;
using gameplay::NoteHitPrecisionLogic;
using player::GlobalService;
using player::PlayerDataService;

REGISTER_TYPE(NoteCollectionServiceSO);

void NoteCollectionServiceSO::Describe(TypeBuilder<NoteCollectionServiceSO>& t) {
    t.Base<app::KeshGDKServiceSO>();
    t.Field<&NoteCollectionServiceSO::_assetConfigs>();
}

void NoteCollectionServiceSO::Initialize() {
    LogV2::Log("Initializing NoteCollectionServiceSO");
    // The service gets its own copy of the config, so the templates it holds are kept there and
    // not in this object.
    _serviceLogic = MakeShared<NoteCollectionService>(_assetConfigs);
    _serviceLogic->Initialize();
}

config::NoteCollectionConfig NoteCollectionService::Config() {
    return app::Singleton::FeatureConfig()->NoteCollection.Config();
}

Task<> NoteCollectionService::InitializeAsync() {
    co_await Until(
        [] {
            return GlobalService::IsInstanceValid() && PlayerDataService::IsInstanceValid() &&
                   config::FeatureRemoteConfig::IsCompleted();
        },
        life.Token());
    // Leaving here or on the next line keeps isInitialized false and nothing subscribed.
    if (!app::Singleton::FeatureConfig()->NoteCollection.IsEnabled()) co_return;
    if (Config().MileStones.empty()) co_return LogV2::LogError("The note collection has no milestones, and stays off");
    _model.Load(Config().MileStones);
    co_await Until([] { return PlayerDataService::Instance()->isTutorialDone(); }, life.Token());

    Analytic.emplace();
    MessageBus::Subscribe(Listeners());
    isInitialized = true;
    UpdatePropertiesFSAds(PlayerDataService::Instance()->GetPlayerData()->GetTimeNoFs());
    // Scene changes before the subscription went unheard, so the starting scene is read here;
    // OnChangeScene needs it to know which screen is being left.
    lastScene = navigation::SceneManager::Instance()->CurrentScene;
    InitHomeSceneAssets();  // which may have come sooner than the remote config
}

void NoteCollectionService::Dispose() {
    life.Cancel();
    if (isInitialized) MessageBus::Unsubscribe(Listeners());
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Remove(this, &NoteCollectionService::OnTileHit);
    _assetConfigs.ReleaseAll();
}

MessageBus::Listeners NoteCollectionService::Listeners() {
    using N = NoteCollectionService;
    // Built anew for each call, so subscribing and unsubscribing work from the same list.
    return {{MessageBusType::GameplaySetupCompleted, {this, &N::OnGameplaySetupCompleted}},
            {MessageBusType::GameplayEndlessStart, {this, &N::OnGameplayEndlessStart}},
            {MessageBusType::ResultSuggestSongStartInit, {this, &N::OnResultSuggestSongStartInit}},
            {MessageBusType::OnChangeScene, {this, &N::OnChangeScene}},
            {MessageBusType::OnSceneLoaded, {this, &N::OnSceneLoaded}}};
}

std::string NoteCollectionService::ProgressText(int progress) const {
    return Format("{0}/{1}", progress, GetCurrentMileStone().MileStone.NoteCount);
}

float NoteCollectionService::ProgressShare(int progress) const {
    const int goal = GetCurrentMileStone().MileStone.NoteCount;
    // A goal below 1 counts as reached, which also avoids dividing by zero. 32 of 50 gives 0.64.
    return goal < 1 ? 1 : static_cast<float>(progress) / static_cast<float>(goal);
}

// ---- a run

static bool IsDuel() { return GlobalService::Instance()->playmode == player::GAME_PLAY_MODE::ONLINE; }

bool NoteCollectionService::IsEnabledTileOverlay() const { return isInitialized && Config().SpecialNotes && !IsDuel(); }

// Also when the song begins anew on the same board; the notes of the run before are then lost.
void NoteCollectionService::OnGameplaySetupCompleted(const Message&) {
    const auto core = gameplay::GamePlayCore::Instance();
    if (IsDuel() || !core || !core->gamePlaySceneController) return;
    // Setup can come again with no commit in between, so the hooks must not pile up: a tile hooked
    // twice would count as two notes.
    NoteHitPrecisionLogic::OnTileHit_PointerDown.AddOnce(this, &NoteCollectionService::OnTileHit);
    _gameplaySession = {.SessionId = Random::Guid()};
    isCounting = true;
    Saves::OnSaving.AddOnce(this, &NoteCollectionService::SaveRun);
    countsEveryTile = !Config().SpecialNotes;
    // After a restart the counter is still on the board, and the 0 takes it back to the new
    // session's count.
    if (gameplayCounter) return OnNoteCountChanged.Raise(0);
    gameplayCounter =
        _assetConfigs.Make(_assetConfigs._noteCollectionGameplayUI, core->gamePlaySceneController->MaincavasRoot());
}

void NoteCollectionService::OnGameplayEndlessStart(const Message&) {
    // While isCounting is set there is a session: setup makes both, and OnChangeScene commits
    // before it resets the session.
    if (isCounting) _gameplaySession->EndlessMode = true;
}

void NoteCollectionService::OnResultSuggestSongStartInit(const Message&) {
    if (_gameplaySession) std::exchange(_gameplaySession->ResultSceneAction, {})();
}

void NoteCollectionService::OnTileHit(const gameplay::OnTileHit_PointerDownArgs& hit) {
    // With special notes on, a tile counts only if its note data says it can be collected;
    // otherwise every hit counts. The count grows before the event, so listeners get the new
    // number.
    if (countsEveryTile || (hit.Tile && hit.Tile->noteData && hit.Tile->noteData->canCollect))
        OnNoteCountChanged.Raise(++_gameplaySession->NoteCount);
}

void NoteCollectionService::OnChangeScene(const Message& message) {
    using enum navigation::Scenes;
    const auto next = message.data.Get<navigation::Scenes>();
    if (!next) return;
    // Taken before the early return below, so that the screen left is known and its templates are
    // released on the way to GamePlay too.
    const auto previous = std::exchange(lastScene, *next);
    if (previous == ResultUI) _assetConfigs.ReleaseResultSceneAssets();
    if (previous == MergeSceneUI_3) _assetConfigs.ReleaseHomeSceneAssets();
    if (next == GamePlay) return;
    // The commit has to come before the reset, as it reads the session's count.
    if (isCounting) CommitRun();
    if (navigation::IsGamePlay(*next)) _gameplaySession.reset();  // its result must not show the notes of another run
}

// A killed game has the notes of the run, too.
void NoteCollectionService::SaveRun() {
    // The run goes into a copy, so saving repeatedly doesn't add it twice. With a total of 100 and
    // 7 notes in the run, each save writes 107 while the model stays at 100 until CommitRun.
    auto data = _model.Data;
    data.NoteCount = ToInt(double(data.NoteCount) + _gameplaySession->NoteCount);
    player::WriteSaved(data, NoteCollectionModel::SERVICE_DATA);
}

void NoteCollectionService::CommitRun() {
    isCounting = false;
    // Unhooked before the total grows: a later SaveRun would add the same run again, making 114
    // out of 107.
    Saves::OnSaving.Remove(this, &NoteCollectionService::SaveRun);
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Remove(this, &NoteCollectionService::OnTileHit);
    _model.Data.NoteCount = ToInt(double(_model.Data.NoteCount) + _gameplaySession->NoteCount);
    _model.Save();
    _assetConfigs.ReleaseGameplayAssets();
}

// ---- its views in other screens

void NoteCollectionService::OnSceneLoaded(const Message& message) {
    LogV2::Log("NoteCollectionService: OnSceneLoaded called");
    const auto scene = message.data.Get<navigation::Scenes>();
    if (scene == navigation::Scenes::MergeSceneUI_3) InitHomeSceneAssets();
    if (scene == navigation::Scenes::ResultUI && GlobalService::Instance()->cacheIsTutorialDone)
        InitResultSceneAssets();
}

// None when the screen has its counter already.
Ref<NoteCollectionTopUI> NoteCollectionService::PlaceCounter(const Ref<SceneObject>& slot) {
    if (slot->GetInChildren<NoteCollectionTopUI>(true)) return nullptr;
    return _assetConfigs.Make(_assetConfigs._noteCollectionTopUI, slot)->GetComponent<NoteCollectionTopUI>();
}

Ref<SceneObject> NoteCollectionService::PlaceInfo(const Ref<SceneObject>& parent) {
    const auto info = _assetConfigs.Make(_assetConfigs._noteCollectionResultInfoUI, parent);
    info->GetComponent<NoteCollectionInfoController>()->SetData(GetGameplaySessionNoteCount());
    return info;
}

void NoteCollectionService::InitResultSceneAssets() {
    const auto result = results::ResultSceneController::Instance();
    // A counter that is already there ends the method, so the score and info views aren't placed
    // twice either.
    const auto counter = result ? PlaceCounter(result->TopContentRoot->Object()) : nullptr;
    if (!counter) return;
    if (_gameplaySession) {
        result->Sheet()->SetActivePointType(results::ResultSheet::PointType::Bad, false);
        _assetConfigs.Make(_assetConfigs._noteCollectionResultScoreUI, result->Sheet()->GetAccuracyTextContainer());
    }
    const auto info = PlaceInfo(result->SongResultCardContentRoot->Object());
    // Covers both a run without notes and no session at all, which reads as -1. The views stay,
    // but no effect plays.
    if (GetGameplaySessionNoteCount() <= 0) return;
    result->SongResultCardContentRoot->Object()->SetActive(true);
    counter->SetEffectData({info, GetGameplaySessionNoteCount()});
    counter->PlayEffect();
}

Task<> NoteCollectionService::InitHomeSceneAssets() {
    const auto home = Scenes::FindFirst<home::MergeSceneUI_3>();
    // InitializeAsync and OnSceneLoaded may both get here for the same home; the second finds the
    // counter in place and stops.
    const auto counter = home ? PlaceCounter(home->TopUIRoot()->Object()) : nullptr;
    const auto& results = app::Singleton::FeatureConfig()->SongResult;
    if (!counter || !results.IsEnabled() || results.Config().ResultCardLocation != config::ResultCardLocation::Home)
        co_return;
    Ref<results::HomeUISongResultCardView> card;
    // The card may appear later than the home, so it is looked for once a frame. The home's token
    // ends the wait if the home goes first.
    while (!(card = home->RootContent()->Object()->GetInChildren<results::HomeUISongResultCardView>()))
        co_await NextFrame(home->LifeToken());
    const auto info = PlaceInfo(card->Object());
    // Without a session the count is -1, which the effect gets as 0. Unlike on the result, the
    // effect plays even then.
    counter->SetEffectData({info, std::max(GetGameplaySessionNoteCount(), 0)});
    counter->PlayEffect();
}

}  // namespace events
