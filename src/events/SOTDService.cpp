/*
 * Picks a random song from a short list of locked ones, stores it with the end of its day, and
 * replaces it when that day is over. Three things lead to a new draw: the timer, the clock's
 * new-day event, and GetSOTD when it finds the record stale. They meet in RefreshSOTD, and SetSOTD
 * then saves, sets the next timer and tells the listeners. The model they share is empty until
 * InitializeAsync has loaded it and again after Dispose.
 */
#include "events/SOTDService.h"

#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/device/TimeHelper.h"
#include "config/device/TimeManager.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/task/Wait.h"
#include "engine/task/Worker.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace events {

using assets::GenericSaveLoad;

void SongOfTheDay::Describe(TypeBuilder<SongOfTheDay>& t) {
    // Saved files carry these two names, so renaming them would make old records lose their song.
    t.Field<&SongOfTheDay::id>().Json("Item1");
    t.Field<&SongOfTheDay::lykID>().Json("Item2");
}

void SOTDModel::Describe(TypeBuilder<SOTDModel>& t) {
    t.Fields<&SOTDModel::SongOfTheDayID, &SOTDModel::EndOfSOTD, &SOTDModel::SOTDPosition>();
}

REGISTER_TYPE(SOTDServiceSO);

void SOTDServiceSO::Describe(TypeBuilder<SOTDServiceSO>& t) {
    t.Base<app::KeshGDKServiceSO>();
    t.Field<&SOTDServiceSO::_sotdPoolCount>();
}

void SOTDServiceSO::Initialize() {
    _serviceLogic = MakeShared<SOTDService>(_sotdPoolCount, MakeShared<SOTDLogger>());
    _serviceLogic->Initialize();
}

Routine SOTDService::InitializeAsync() {
    _logger->LogInfo("Initializing SOTDService...");
    const double began = Time::Real();
    // Either sign of a finished tutorial is enough, the cached flag or the profile. The game must
    // have loaded before the singletons are asked.
    co_await Until([] {
        return HasGameLoaded() && config::ConfigManager::Instance()->configSongData() &&
               (player::GlobalService::Instance()->cacheIsTutorialDone ||
                player::PlayerDataService::Instance()->isTutorialDone());
    });
    LoadSOTDData();
    // Filled here as well, because a saved song that is kept never reaches RefreshSOTD, and
    // SOTDPool would stay empty.
    RefreshSOTDPool();
    config::TimeManager::Instance()->OnNewDay.Add(this, &SOTDService::OnNewDay);
    if (IsSOTDExist() && IsOfToday()) {
        TriggerAutoRefreshSOTD();
    } else {
        _logger->LogInfo("SOTDModel is initialized but SongOfTheDayID is null or not exist, refreshing SOTD.");
        RefreshSOTD();
    }
    // Set even when the pool was empty, so an initialized service may still have no song.
    isInitialized = true;
    _logger->LogInfo(Format("SOTDService initialized successful, Initialization time: {0}s", Time::Real() - began));
}

void SOTDService::Dispose() {
    // The routine goes first, or a pending start could still load and subscribe afterwards. Save
    // must come before the reset, since it writes nothing without a model.
    runner.StopRoutines();
    autoRefresh.Cancel();
    Save();
    if (const auto clock = config::TimeManager::GetInstance(false))
        clock->OnNewDay.Remove(this, &SOTDService::OnNewDay);
    sotdModel.reset();
}

bool SOTDService::IsSOTDExist() const {
    return sotdModel && sotdModel->SongOfTheDayID && CatalogueSong(sotdModel->SongOfTheDayID->id);
}

bool SOTDService::IsOfToday() const {
    return sotdModel && config::TimeHelper::Lasts(sotdModel->EndOfSOTD, Span::Days(1), GameTimeNow());
}

std::optional<SongOfTheDay> SOTDService::GetSOTD() {
    if (!sotdModel) return std::nullopt;
    if (!IsOfToday() || !IsSOTDExist()) {
        _logger->LogInfo(
            "GetSOTD: SOTD has expired or doesn't exist in current main songlist, fetching new SOTD data.");
        // With an empty pool this changes nothing, and the old value is returned, which may be
        // none.
        RefreshSOTD();
    }
    return sotdModel->SongOfTheDayID;
}

void SOTDService::RefreshSOTDPool() {
    _sotdPool = LockedSongs();
    // A negative count is raised to zero before the cast, which would turn it into a huge number.
    // With a count of 30, 50 locked songs are cut to 30 and 12 stay 12.
    _sotdPool.resize(std::min(_sotdPool.size(), static_cast<size_t>(std::max(_poolCount, 0))));
}

void SOTDService::RefreshSOTD() {
    _logger->LogInfo("Refresh SOTD");
    RefreshSOTDPool();
    if (_sotdPool.empty()) return _logger->LogWarning("SOTD pool is empty, cannot select a random song.");
    const auto song = Random::Pick(_sotdPool);
    SetSOTD({song->id, song->lykID}, EndOfGameDay());
}

void SOTDService::SetSOTD(SongOfTheDay song, DateTime endOfSOTD) {
    _logger->LogInfo(Format("SOTD Data Set:  {0} EndOfSOTD: {1}", song.id, ToText(endOfSOTD)));
    // An existing model is kept, and with it SOTDPosition.
    if (!sotdModel) sotdModel.emplace();
    sotdModel->SongOfTheDayID = std::move(song);
    sotdModel->EndOfSOTD = endOfSOTD;
    Save();
    TriggerAutoRefreshSOTD();
    OnSOTDSet.Raise();
}

void SOTDService::TriggerAutoRefreshSOTD() {
    // Needs a model, which both callers have made sure of. If the end has already passed, no timer
    // is set.
    autoRefresh.Cancel();
    const auto left = sotdModel->EndOfSOTD - GameTimeNow();
    // The day's last millisecond is waited out too, or the next song would be drawn for this day again.
    if (left >= Span()) autoRefresh = AfterReal(this, (left + Span::Ms(1)).TotalSeconds(), &SOTDService::RefreshSOTD);
}

void SOTDService::LoadSOTDData() {
    // The defaults hold no song, so a first start without a file goes on to draw one.
    sotdModel = SOTDModel{.EndOfSOTD = EndOfGameDay()};
    ReadRecord(GenericSaveLoad::GetStringFromFile(SOTD_SERVICE_DATA), *sotdModel, {.allOrNothing = true});
}

void SOTDService::Save() const {
    if (sotdModel) GenericSaveLoad::SaveObjectToFile(*sotdModel, SOTD_SERVICE_DATA);
}

Task<> SOTDService::SaveAsync() const {
    if (!sotdModel) return ReadyTask();
    // The worker gets its own copy, so the model may change or be reset while the file is written.
    return OnWorker([model = *sotdModel] { GenericSaveLoad::SaveObjectToFile(model, SOTD_SERVICE_DATA); });
}

}  // namespace events
