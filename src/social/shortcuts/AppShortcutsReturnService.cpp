/*
 * Turns a tap on an app shortcut into a reward or a mission that unlocks a song. Start waits for
 * data and settings, then the pending shortcut is fetched, at launch and again when the app
 * regains focus. The first IsNeedShow query after that writes the flow into the player's record
 * through CheckStartLaunch. OnStartSong counts songs for a mission, UpdateLastSongCountShowInPopup
 * moves the popups forward, and Reward unlocks the song and closes the flow. The record is saved
 * after these changes, so a flow survives a restart.
 */
#include "social/shortcuts/AppShortcutsReturnService.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/kit/CoroutineHandler.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/RemoteConfigManager.h"
#include "engine/device/Shortcuts.h"
#include "player/profile/PlayerDataService.h"
#include "social/shortcuts/ReturnSteps.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/GameInitializer.h"
#include "ui/songs/SongCardUGUI.h"

namespace social {

using app::MessageBus;
using app::MessageBusType;
using player::LaunchedType;
using player::PlayerDataService;
using songcards::SongCardUGUI;

void AppShortcutReturnServiceSO::Initialize() {
    _serviceLogic = MakeShared<AppShortcutsReturnService>();
    _serviceLogic->Initialize();
}

void AppShortcutReturnServiceSO::Describe(TypeBuilder<AppShortcutReturnServiceSO>& t) {
    t.Base<app::KeshGDKServiceSO>();
}
REGISTER_TYPE(AppShortcutReturnServiceSO);

namespace {

const auto& ShortcutsFlag() { return app::Singleton::FeatureConfig()->AppShortcutsReturn; }

void SaveRecord() { PlayerDataService::Instance()->ForceSave(true); }

// The order matters: NextSongWillUnlock takes the first locked song, so the configured list comes
// before the songs of other countries. Without song data, the second list stands alone.
std::vector<AppShortcutsReturnService::Song> Candidates() {
    const auto holder = config::ConfigManager::Instance();
    std::vector<AppShortcutsReturnService::Song> all;
    if (holder->configSongData()) all = holder->configSongData()->GetSongListFilter2("All");
    all.insert(all.end(), holder->listSongsofOtherCountry.begin(), holder->listSongsofOtherCountry.end());
    return all;
}

Routine ReinstallShortcuts() {
    Shortcuts::Current().RemoveAllDynamicShortcut();
    // Removal and adding are kept a frame apart.
    co_await NextFrame();
    Shortcuts::Current().AddDynamicShortcut();
}

}  // namespace

// ---- launches

void AppShortcutsReturnService::Initialize() {
    const auto runtime = navigation::RuntimeData::Instance();
    const Ref<AppShortcutsReturnService> self(this);
    runtime->ApplicationFocusHomeScreenListeners.push_back(self);
    runtime->ApplicationFocusResultScreenListeners.push_back(self);
    // The member holds the four steps, while the runtime is given what Get returns. The order here
    // must match the indices used below.
    steps = {MakeShared<AppShortcutsReturnOpenHomeScreenUIProgress>(),
             MakeShared<AppShortcutsReturnOpenResultScreenUIProgress>(),
             MakeShared<AppShortcutsReturnHomeFocusUIProgress>(),
             MakeShared<AppShortcutsReturnResultFocusUIProgress>()};
    runtime->OpenHomeScreenProgress.AddUIProgress(steps[0].Get());
    runtime->OpenResultScreenProgress.AddUIProgress(steps[1].Get());
    runtime->HomeFocusFromBackgroundProgress.AddUIProgress(steps[2].Get());
    runtime->ResultFocusFromBackgroundProgress.AddUIProgress(steps[3].Get());
    MessageBus::Subscribe(MessageBusType::StartSong, {this, &AppShortcutsReturnService::OnStartSong});
    // The routine runs on the shared static runner, as do the later reinstalls.
    app::CoroutineHandler::GetStaticCoroutineRunner().RunRoutine(Start());
}

void AppShortcutsReturnService::Dispose() {
    MessageBus::Unsubscribe(MessageBusType::StartSong, {this, &AppShortcutsReturnService::OnStartSong});
}

Routine AppShortcutsReturnService::Start() {
    // The flag needs the cached remote settings and the flows need the player's data, so no
    // shortcut is fetched before both are there.
    co_await Until([] {
        return app::GameInitializer::dataProgress() >= 1 && config::RemoteConfigManager::Instance()->HasCached();
    });
    if (!ShortcutsFlag().IsEnabled()) {
        // With the feature off, the shortcuts are taken away and _started stays false, which makes
        // OnAppFocus and FetchMissed do nothing.
        Shortcuts::Current().RemoveAllDynamicShortcut();
        co_return;
    }
    FetchAndHandler();
    _started = true;
}

void AppShortcutsReturnService::OnAppFocus(bool hasFocus) {
    // Focus gained before Start has finished is ignored; Start fetches that shortcut itself.
    if (hasFocus && _started) FetchAndHandler();
}

void AppShortcutsReturnService::FetchAndHandler() {
    // The result is stored even when it is empty, so coming back without a shortcut clears the one
    // used before.
    StoreShortcutData(Shortcuts::Current().GetPendingShortcut());
    LogShortcutAnalyticEvent();
    app::CoroutineHandler::GetStaticCoroutineRunner().RunRoutine(ReinstallShortcuts());
}

void AppShortcutsReturnService::FetchMissed() {
    if (!_started) return;
    auto missed = Shortcuts::Current().GetPendingShortcut();
    // Unlike FetchAndHandler, this keeps the earlier shortcut when nothing is pending, and does
    // not reinstall the shortcuts.
    if (missed.empty()) return;
    StoreShortcutData(std::move(missed));
    LogShortcutAnalyticEvent();
}

void AppShortcutsReturnService::StoreShortcutData(std::string shortcutId) {
    static const std::map<std::string, std::string> analyticValues = {{"get_free_songs", "claim_free_songs"},
                                                                      {"daily_rewards", "daily_rewards"},
                                                                      {"comeback_gifts", "comeback_gifts"},
                                                                      {"fake_uninstall", "uninstall"}};
    const auto known = analyticValues.find(shortcutId);
    // An unknown shortcut gets no analytic value and is not logged, but its ID is still stored and
    // can start a flow.
    _shortcutAnalyticValue = known == analyticValues.end() ? "" : known->second;
    // The move comes last, because the lookup above still needs the text.
    _currentShortcutID = std::move(shortcutId);
}

void AppShortcutsReturnService::LogShortcutAnalyticEvent() const {
    if (_shortcutAnalyticValue.empty()) return;
    app::LogV2::Log("Shortcut <b>analytic</b> value: " + _shortcutAnalyticValue);
    analytics::AnalyticsHelper::LogNormalAnalytic("click_quick_action", "click", _shortcutAnalyticValue);
}

// ---- what is due

player::AppShortcutReturnData& AppShortcutsReturnService::Record() {
    // This is a reference into the player's data, so changes count at once but last only after
    // SaveRecord. The player's data must be loaded before the call.
    return PlayerDataService::Instance()->GetPlayerData()->AppShortcutReturnData;
}

void AppShortcutsReturnService::CheckStartLaunch() const {
    auto& record = Record();
    // A flow already in the record is not replaced by another shortcut. The completed mark is not
    // tested here; IsRunning does that.
    if (record.launchedType != LaunchedType::None || _currentShortcutID.empty()) return;
    const auto settings = ShortcutsFlag().Config();
    if (settings.PopupType == PopupType::REWARD) {
        record.launchedType = LaunchedType::Reward;
    } else if (settings.PopupType == PopupType::MISSION) {
        record.launchedType = LaunchedType::Mission;
        // A mission starts from zero: with a MissionSongCount of 3, the target is 3 and both
        // counters are 0.
        record.currentSongCount = record.lastSongCountShowInPopup = 0;
        record.targetSongToReward = settings.MissionSongCount;
    } else {
        return;
    }
    SaveRecord();
}

bool AppShortcutsReturnService::IsRunning(LaunchedType flow) {
    if (!ShortcutsFlag().IsEnabled()) return false;
    // This query can write: the first call after a shortcut starts the flow and saves it.
    CheckStartLaunch();
    // Either flow needs a song that is still locked, as there would be nothing to give. A mission
    // also needs an unlocked song to suggest.
    return !Record().completed && Record().launchedType == flow && NextSongWillUnlock() &&
           (flow == LaunchedType::Reward || GetSuggestedSongToPlay());
}

bool AppShortcutsReturnService::IsNeedShowGiftRewardPopup() { return IsRunning(LaunchedType::Reward); }

bool AppShortcutsReturnService::IsNeedShowMissionPopup() {
    // The count last shown decides, not the current one. With three songs to play, values 0 to 2
    // show the mission and 3 shows its reward, so the reward waits for
    // UpdateLastSongCountShowInPopup even if three songs have been started.
    return IsRunning(LaunchedType::Mission) && Record().lastSongCountShowInPopup < TotalSongNeedToPlay();
}

bool AppShortcutsReturnService::IsNeedShowMissionRewardPopup() {
    return IsRunning(LaunchedType::Mission) && Record().lastSongCountShowInPopup >= TotalSongNeedToPlay();
}

AppShortcutsReturnService::Song AppShortcutsReturnService::NextSongWillUnlock() {
    for (const auto& song : Candidates())
        if (!SongCardUGUI::CheckSongUnlock(song)) return song;
    return nullptr;
}

AppShortcutsReturnService::Song AppShortcutsReturnService::GetSuggestedSongToPlay() {
    auto open = Candidates();
    std::erase_if(open, [](const Song& song) { return !SongCardUGUI::CheckSongUnlock(song); });
    // The least played unlocked song wins, and a song without a record counts as 0. Among equals
    // the first is taken: counts of 4, 0 and 0 give the second song. If nothing is unlocked, the
    // result is null.
    const auto least = std::ranges::min_element(open, {}, [](const Song& song) {
        const auto record = PlayerDataService::Instance()->GetSongData(song);
        return record ? record->playedCount : 0;
    });
    return least == open.end() ? nullptr : *least;
}

// ---- the record

void AppShortcutsReturnService::OnStartSong(const app::Message&) {
    if (Record().launchedType != LaunchedType::Mission) return;
    // Starting a song counts, whether or not it is finished, and the count may run past the
    // target.
    ++Record().currentSongCount;
    SaveRecord();
}

void AppShortcutsReturnService::UpdateLastSongCountShowInPopup() {
    Record().lastSongCountShowInPopup = Record().currentSongCount;
    SaveRecord();
}

// One save holds both the song and the end of the flow, so that no start finds only one of them.
void AppShortcutsReturnService::Reward(player::UNLOCK_METHOD method) {
    const auto song = NextSongWillUnlock();
    // With no locked song left, the flow is not marked as completed either.
    if (!song) return;
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    // A song that was only tried has a record already.
    if (const auto tried = PlayerDataService::Instance()->GetSongData(song)) {
        // The existing record keeps its unlock type and gets the new method; a song without a
        // record gets a fresh one below.
        profile->SetUnlockMethod(song, method, tried->songUnlockType);
    } else {
        profile->SetSongData(song, true, method);
    }
    MessageBus::Announce({MessageBusType::UnlockNewSong, app::UnlockNewSongEvent{song}});
    CompleteMission();
}

void AppShortcutsReturnService::CompleteMission() {
    // The mark outlasts the flow: while it is set, IsRunning refuses both kinds, even if a
    // shortcut starts one again. ResetData takes it away.
    Record().completed = true;
    Record().launchedType = LaunchedType::None;
    SaveRecord();
}

void AppShortcutsReturnService::ResetData() {
    // The right side is built first, so the old target is read before the record is overwritten.
    // The other fields return to their defaults.
    Record() = {.targetSongToReward = Record().targetSongToReward};
    SaveRecord();
}

}  // namespace social
